import type { StreamCursor } from './protocol'

/** A value under the cursor that wrote it. */
export interface Stamped<Value> {
  cursor: StreamCursor
  value: Value
}

/** Writes unless something newer is held, or something of another epoch; says whether it did. */
export function writeNewer<Value>(
  held: Map<string, Stamped<Value>>,
  key: string,
  value: Value,
  cursor: StreamCursor,
): boolean {
  const last = held.get(key)?.cursor
  if (last && (last.epoch !== cursor.epoch || last.seq > cursor.seq)) return false
  held.set(key, { cursor, value })
  return true
}
