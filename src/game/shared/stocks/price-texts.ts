import { toFiniteNumber } from '@/app/format/arithmetic'
import { formatMoney, withCommas } from '@/app/format/money'
import { currentLocale, type Locale } from '@/app/messages/catalogue'

export const formatCompactMoney = (value: unknown): string => formatMoney(value, { compact: true })

/** Formats money to the cent. `formatMoney` shows only one decimal. */
export function formatLocalizedMoney(value: unknown, locale: Locale = currentLocale()): string {
  const amount = withCommas(Number(toFiniteNumber(value).toFixed(2)))
  return locale === 'zh' ? `${amount}元` : `$${amount}`
}

/** Formats a share price or a number of shares, with more decimals the smaller it is. */
export function formatStockPrice(value: unknown): string {
  const number = toFiniteNumber(value)
  const isTiny = number > 0 && number < 0.01
  const decimals = number >= 100 ? 0 : isTiny ? Math.min(8, Math.ceil(-Math.log10(number)) + 1) : 2
  return number
    .toFixed(decimals)
    .replace(/(\.\d*?)0+$/, '$1')
    .replace(/\.$/, '')
}
