import { formatMoney, type NumberOptions } from '@/app/format/money'

const ONE_DECIMAL = new Intl.NumberFormat('zh-CN', { maximumFractionDigits: 1 })

export const NOT_COLLECTED = '未采集'

export const oneDecimal = (value: number): string => ONE_DECIMAL.format(value)

export const signedMoney = (amount: number, options?: NumberOptions): string =>
  `${amount > 0 ? '+' : ''}${formatMoney(amount, options)}`

export const costText = (amount: number): string => signedMoney(-amount)

export const lossTone = (amount: number | null): 'danger' | undefined =>
  amount !== null && amount < 0 ? 'danger' : undefined

export const owedTone = (amount: number): 'danger' | undefined => (amount ? 'danger' : undefined)

export const toneClass = (tone: string | undefined) => tone && `text-${tone}`

/** A sum rounded to the cent, never -0. Otherwise 0.3 − 0.1 − 0.2 would be slightly below zero and look like a loss. */
export const sumOf = <Row>(rows: readonly Row[], value: (row: Row) => number): number =>
  Math.round(rows.reduce((sum, row) => sum + value(row), 0) * 100) / 100 + 0

/** Without rows, the sum is unknown, not zero. */
export const sumOrNull = <Row>(rows: readonly Row[], value: (row: Row) => number): number | null =>
  rows.length ? sumOf(rows, value) : null

export const largestFirst = <Row>(rows: readonly Row[], size: (row: Row) => number): Row[] =>
  [...rows].sort((a, b) => size(b) - size(a))
