/*
 * Keeps the newest value per key.
 */
import type { StreamCursor } from './protocol'

export interface Stamped<Value> {
  cursor: StreamCursor
  value: Value
}

export function writeNewer<Value>(
  held: Map<string, Stamped<Value>>,
  key: string,
  value: Value,
  cursor: StreamCursor,
): boolean {
  const last = held.get(key)?.cursor
  // An equal seq overwrites; another epoch is refused, as its positions cannot be compared.
  if (last && (last.epoch !== cursor.epoch || last.seq > cursor.seq)) return false
  held.set(key, { cursor, value })
  return true
}
