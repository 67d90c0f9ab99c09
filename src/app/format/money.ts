import { currentLocale } from '@/app/messages/catalogue'

export interface NumberOptions {
  compact?: boolean
}

const inChinese = () => currentLocale() === 'zh'

/** 1234567 → 1,234,567, in both languages. `toLocaleString` is slow when first called, which would delay the start. */
export const withCommas = (amount: number) => String(amount).replace(/\B(?=(\d{3})+(?!\d))/g, ',')

export function roundMoney(value: unknown): number {
  const amount = Number(value)
  if (!Number.isFinite(amount)) throw new TypeError(`金钱必须是有限数字: ${String(value)}`)
  return Math.round((amount + Math.sign(amount) * Number.EPSILON) * 10) / 10 || 0 // never -0
}

function compactUnit(size: number): [divisor: number, unit: string] {
  if (inChinese()) return size >= 1e8 ? [1e8, '亿'] : [1e4, '万']
  if (size >= 1e9) return [1e9, 'b']
  return size >= 1e6 ? [1e6, 'm'] : [1e3, 'k']
}

export function formatNumber(value: unknown, { compact = false }: NumberOptions = {}): string {
  const amount = roundMoney(value)
  const size = Math.abs(amount)
  if (!compact || size < 10_000) return withCommas(amount)
  const [divisor, unit] = compactUnit(size)
  const scaled = amount / divisor
  return `${unit === '万' && size >= 1e7 ? Math.round(scaled) : roundMoney(scaled)}${unit}`
}

export function formatMoney(value: unknown, options?: NumberOptions): string {
  if (inChinese()) return `${formatNumber(value, options)}元`
  const amount = roundMoney(value)
  return `${amount < 0 ? '-' : ''}$${formatNumber(Math.abs(amount), options)}`
}
