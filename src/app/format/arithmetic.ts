export function toFiniteNumber(value: unknown): number {
  const number = Number(value)
  return Number.isFinite(number) ? number : 0
}

export const sumBy = <Item>(list: readonly Item[], getter: (item: Item) => number): number =>
  list.reduce((sum, item) => sum + getter(item), 0)

export const percentOf = (part: number, whole: number): number => (whole > 0 ? (part / whole) * 100 : 0)

export const roundToDecimals = (value: number, count: number): number => Number(value.toFixed(count))
