/** How the monitor and its drawer write their figures. */
import { formatCount } from '@/admin/admin-format'
import { formatMoney } from '@/app/format/format'
import { oneDecimal } from '../report/numbers'
import type { HoldingsSummary } from './market-rows'

type Figure = number | null | undefined

const BARE_LABELS_FROM = 10 // days

export const holdingPlaces = [
  { key: 'carried', label: '角色身上' },
  { key: 'stall', label: '摆摊中' },
  { key: 'kitchen', label: '后厨' },
  { key: 'supermarket', label: '超市' },
  { key: 'other', label: '其他' },
] as const

const orDash = (write: (value: number) => string) => (value: Figure) => (typeof value === 'number' ? write(value) : '—')

export const priceText = orDash(formatMoney)
export const daysText = orDash((days) => `${oneDecimal(days)} 天`)
export const piecesText = orDash((pieces) => `${oneDecimal(pieces)} 件`)
export const signedCount = orDash(
  (count) => `${count > 0 ? '+' : count < 0 ? '−' : '±'}${formatCount(Math.abs(count))}`,
)

/** Dearer is the warning here. */
export const changeTone = (percent: number | null) => (percent ? (percent > 0 ? 'warn' : 'accent') : undefined)

export const holdingsTooltip = ({ parts, dailyDemand }: HoldingsSummary): string =>
  [
    ...holdingPlaces.map(({ key, label }) => `${label} ${formatCount(parts[key])}`),
    `日需求 ${oneDecimal(dailyDemand)}`,
  ].join(' · ')

export const marketDayLabel = (day: number, dayCount: number): string =>
  dayCount >= BARE_LABELS_FROM ? String(day) : `第${day}日`
