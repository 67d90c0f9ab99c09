import { dayOf } from '../../ground/game-time'

export const sum = <Row>(rows: Row[], value: (row: Row) => number): number =>
  rows.reduce((total, row) => total + value(row), 0)

export const volumeOf = (lines: { amount: number }[]) => sum(lines, ({ amount }) => Math.abs(amount))

export const piecesOf = (lines: { quantity: number }[]) => sum(lines, ({ quantity }) => Math.abs(quantity))

export const rounded = (value: number, digits = 1) => Number(value.toFixed(digits)) + 0 // never -0

export const shareOf = (part: number, whole: number) => (whole ? part / whole : 0)

export const distinct = <Row>(rows: Row[], key: (row: Row) => unknown) => new Set(rows.map(key)).size

export function groupsOf<Row, Key>(rows: Row[], keyOf: (row: Row) => Key): [Key, Row[]][] {
  const groups = new Map<Key, Row[]>()
  for (const row of rows) {
    const key = keyOf(row)
    if (!groups.get(key)?.push(row)) groups.set(key, [row])
  }
  return [...groups]
}

export const largestFirst = <Row>(rows: Row[], size: (row: Row) => number) => rows.toSorted((a, b) => size(b) - size(a))

export const daysFrom = (first: number, last: number): number[] =>
  Array.from({ length: Math.max(0, last - first + 1) }, (_, index) => first + index)

export const during = <Line extends { at: number }>(lines: Line[], first: number, last: number) =>
  lines.filter(({ at }) => dayOf(at) >= first && dayOf(at) <= last)
