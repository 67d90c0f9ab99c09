import { reportDisplayGap } from '@/app/labels/display-gaps'

/** Returns the table's row for a value from the backend. A missing row is reported under `scope`, never guessed. */
export function rowOf<Row>(table: Record<string, Row>, key: string | null | undefined, scope: string): Row | undefined {
  if (key && Object.hasOwn(table, key)) return table[key]
  reportDisplayGap(scope, key)
  return undefined
}
