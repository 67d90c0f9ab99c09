import { reportDisplayGap } from '@/app/labels/display-gaps'

/** The row for a value that the backend sent. A value without one is reported under `scope`, never guessed. */
export function rowOf<Row>(table: Record<string, Row>, key: string | null | undefined, scope: string): Row | undefined {
  if (key && Object.hasOwn(table, key)) return table[key]
  reportDisplayGap(scope, key)
  return undefined
}
