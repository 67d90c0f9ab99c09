import { reportDisplayGap } from '@/app/labels/display-gaps'

/** Returns the table's row for a key from the backend. Reports a missing row: the key may be newer than this client. */
export function rowOf<Row>(table: Record<string, Row>, key: string | null | undefined, scope: string): Row | undefined {
  if (key && Object.hasOwn(table, key)) return table[key]
  reportDisplayGap(scope, key)
  return undefined
}
