import { reportDisplayGap } from '@/app/labels/display-gaps'

/** Looks up a value from the backend. The value may be newer than this client, and missing in the table. */
export function rowOf<Row>(table: Record<string, Row>, key: string | null | undefined, scope: string): Row | undefined {
  if (key && Object.hasOwn(table, key)) return table[key]
  reportDisplayGap(scope, key)
  return undefined
}
