/*
 * Holds the wording shared by the market views: figures with units, signed changes, labels for
 * levels and clothes, and the text on how the supermarket works. Missing figures become a dash at
 * this last step, so calculations can pass null along. The import from market-rows is a type only;
 * that module uses functions from here, and importing a value back would create a cycle at run
 * time.
 */
import { formatCount } from '@/admin/admin-format'
import type { ItemCensusReport, MarketPriceRow } from '@/app/api/admin-records'
import { formatMoney } from '@/app/format/money'
import { enumLabel } from '@/app/labels/enum-labels'
import { oneDecimal } from '../report/numbers'
import type { HoldingsSummary } from './market-rows'

type Figure = number | null | undefined

const BARE_LABELS_FROM = 10 // in a chart of this many days or more, the label of a day is only its number

export const holdingPlaces = [
  { key: 'carried', label: '角色身上' },
  { key: 'stall', label: '摆摊中' },
  { key: 'kitchen', label: '后厨' },
  { key: 'supermarket', label: '超市' },
  { key: 'other', label: '其他' },
] as const

/**
 * Wraps a writer so that it only ever receives a number. Zero is a number and gets written out.
 */
const orDash = (write: (value: number) => string) => (value: Figure) => (typeof value === 'number' ? write(value) : '—')

export const priceText = orDash(formatMoney)
export const daysText = orDash((days) => `${oneDecimal(days)} 天`)
export const piecesText = orDash((pieces) => `${oneDecimal(pieces)} 件`)
/**
 * The sign is chosen here and the count formatted without it, so zero reads ±0 and 1200 reads
 * +1,200.
 */
export const signedCount = orDash(
  (count) => `${count > 0 ? '+' : count < 0 ? '−' : '±'}${formatCount(Math.abs(count))}`,
)

/**
 * No change and an unknown change both get no tone.
 */
export const changeTone = (percent: number | null) => (percent ? (percent > 0 ? 'warn' : 'accent') : undefined)

export const holdingsTooltip = ({ parts, dailyDemand }: HoldingsSummary): string =>
  [
    ...holdingPlaces.map(({ key, label }) => `${label} ${formatCount(parts[key])}`),
    `日需求 ${oneDecimal(dailyDemand)}`,
  ].join(' · ')

export const marketDayLabel = (day: number, dayCount: number): string =>
  dayCount >= BARE_LABELS_FROM ? String(day) : `第${day}日`

export const supplyLevelLabel = (level: string) => enumLabel('MarketSupplyLevel', level)

/**
 * Rarity takes precedence and replaces the name entirely; quality is only appended to it.
 */
export function clothingLabel(name: string, { rarity, quality }: Pick<MarketPriceRow, 'rarity' | 'quality'>): string {
  if (rarity) return `${enumLabel('CardRarity', rarity)}裁缝衣`
  return quality ? `${name}（${enumLabel('CraftQuality', quality)}）` : name
}

/**
 * A base of 0 is treated like a missing one, since no percentage can be taken of it. From 4 to 2.4
 * gives −40.
 */
export const percentChange = (value: number, base: number | null): number | null =>
  base ? ((value - base) / base) * 100 : null

export const formatPercentChange = (percent: number | null): string =>
  percent === null ? '—' : `${percent > 0 ? '+' : ''}${oneDecimal(percent)}%`

/**
 * `real_stock` matters only while the supermarket is enabled, so the closed case is settled first.
 */
export function supplyMode({ enabled, real_stock }: ItemCensusReport['supermarket']) {
  if (!enabled) {
    return { label: '关闭', text: '本服只有角色超市买卖食材和原料。商店供应系统商品并回收其他允许回收的物品。' }
  }
  return real_stock
    ? {
        label: '真实库存',
        text: '系统超市只买卖食材和原料，收购入库、卖完售罄。商店供应系统商品并回收其他允许回收的物品。',
      }
    : {
        label: '无限供应',
        text: '系统超市的食材和原料无限供应，按基准价出售、基准价七成收购；角色超市仍卖真实库存。',
      }
}
