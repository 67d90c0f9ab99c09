/** The short texts and tones of market figures. */
import { formatMoney, withCommas } from '@/app/format/format'
import { marketDirection, type MarketDirection } from '@/app/format/market-direction'
import { toFiniteNumber } from '@/app/format/numbers'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { currentLocale, type Locale, translate } from '@/app/messages/catalogue'

/**
 * Both tables are keyed by the result of `marketDirection`, so a new direction needs an entry in
 * each.
 */
const ARROWS = { up: '▲', down: '▼', flat: '■' }
const SIGNS = { up: '+', down: '-', flat: '' }

const directionOf = (value: unknown) => marketDirection(toFiniteNumber(value))
/**
 * The size drops the sign because `SIGNS` supplies it; formatting the raw value would show the
 * minus twice.
 */
const sizeOf = (value: unknown) => Math.abs(toFiniteNumber(value))

export const formatCompactMoney = (value: unknown): string => formatMoney(value, { compact: true })

/** To the cent, which other money is not. */
export function formatLocalizedMoney(value: unknown, locale: Locale = currentLocale()): string {
  // `Number` drops the trailing zeros that `toFixed` adds, so 12.5 gives `12.5元` and not `12.50元`,
  // while 1234.567 gives `$1,234.57`.
  const amount = withCommas(Number(toFiniteNumber(value).toFixed(2)))
  return locale === 'zh' ? `${amount}元` : `$${amount}`
}

const formatSignedCompactMoney = (value: unknown): string =>
  SIGNS[directionOf(value)] + formatCompactMoney(sizeOf(value))

/** What rounds to nothing has no sign. */
export function formatSignedPercent(value: unknown): string {
  const size = sizeOf(value).toFixed(1)
  // The test is on the rounded text, not on the value, so -0.04 gives `0.0%` without a minus.
  return `${Number(size) ? SIGNS[directionOf(value)] : ''}${size}%`
}

const changeArrow = (value: unknown): string => ARROWS[directionOf(value)]

export const formatSignedChangeWithArrow = (value: unknown): string =>
  `${changeArrow(value)} ${formatSignedCompactMoney(value)}`

export const formatPercentChangeWithArrow = (value: unknown): string =>
  `${changeArrow(value)} ${formatSignedPercent(value)}`

/** A price or a quantity, with more decimals the smaller it is. */
export function formatStockPrice(value: unknown): string {
  const number = toFiniteNumber(value)
  // Zero and negative numbers are kept out, since the logarithm below has no finite result for
  // them; they get two decimals.
  const isTiny = number > 0 && number < 0.01
  // A tiny number keeps about two significant digits: for 0.0042, -log10 is 2.38, rounded up to 3,
  // plus 1 makes 4 decimals. The limit of 8 means that still smaller values can end up as `0`.
  const decimals = number >= 100 ? 0 : isTiny ? Math.min(8, Math.ceil(-Math.log10(number)) + 1) : 2
  // Zeros are cut only after a decimal point, so `100` stays whole while `12.50` becomes `12.5`.
  // The second replacement removes a point left bare, as when 99.999 becomes `100.00` and then
  // `100.`.
  return number
    .toFixed(decimals)
    .replace(/(\.\d*?)0+$/, '$1')
    .replace(/\.$/, '')
}

export const marketDirectionClass = (change: number) => `is-${marketDirection(change)}` as const

export function tradeSideMeta(side: string): { label: string; tone: MarketDirection } {
  if (side === 'BUY') return { label: translate('phone.stock.side.BUY'), tone: 'up' }
  if (side === 'SELL') return { label: translate('phone.stock.side.SELL'), tone: 'down' }
  reportDisplayGap('stock.trade_side', side)
  return { label: translate('phone.stock.side.other'), tone: 'flat' }
}

const CATEGORIES = new Map([
  ['blue_chip', 'phone.stock.category.blue_chip'],
  ['growth', 'phone.stock.category.growth'],
  ['speculative', 'phone.stock.category.speculative'],
  ['cyclical', 'phone.stock.category.cyclical'],
])

export function stockCategoryLabel({ category, sector }: { category?: string | null; sector?: string | null }): string {
  if (!category) return sector || translate('phone.stock.sector_fallback')
  // The report does not end the call; an unknown category still gets the `other` label below.
  if (!CATEGORIES.has(category)) reportDisplayGap('stock.category', category)
  return translate(CATEGORIES.get(category) ?? 'phone.stock.category.other')
}
