/** Number forms and sums that several reports share. */
import { formatMoney, type NumberOptions } from '@/app/format/money'

const ONE_DECIMAL = new Intl.NumberFormat('zh-CN', { maximumFractionDigits: 1 })

export const NOT_COLLECTED = '未采集'

/** Grouped, with a decimal only where there is one. */
export const oneDecimal = (value: number): string => ONE_DECIMAL.format(value)

export const signedMoney = (amount: number, options?: NumberOptions): string =>
  `${amount > 0 ? '+' : ''}${formatMoney(amount, options)}`

/** What was spent reads with a minus. */
export const costText = (amount: number): string => signedMoney(-amount)

export const lossTone = (amount: number | null): 'danger' | undefined =>
  amount !== null && amount < 0 ? 'danger' : undefined

export const owedTone = (amount: number): 'danger' | undefined => (amount ? 'danger' : undefined)

/** The class that writes a figure in that tone. */
export const inkOf = (tone: string | undefined) => tone && `text-${tone}`

/** To the cent, and never -0: 0.3 less 0.1 less 0.2 computes as a hair below zero, which would be marked as a loss. */
export const sumOf = <Row>(rows: readonly Row[], value: (row: Row) => number): number =>
  Math.round(rows.reduce((sum, row) => sum + value(row), 0) * 100) / 100 + 0

/** A sum of nothing is unknown, not zero. */
export const sumOrNull = <Row>(rows: readonly Row[], value: (row: Row) => number): number | null =>
  rows.length ? sumOf(rows, value) : null

/** Equal ones keep their order. */
export const largestFirst = <Row>(rows: readonly Row[], size: (row: Row) => number): Row[] =>
  [...rows].sort((a, b) => size(b) - size(a))
