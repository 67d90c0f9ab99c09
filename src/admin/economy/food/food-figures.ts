/** The food report's figures for its charts and tables. A missing channel throws. */
import { formatCount, formatRatioPercent } from '@/admin/admin-format'
import type { FoodChannel, FoodReport } from '@/app/api/admin-records'
import { largestFirst } from '../report/numbers'

/**
 * The order matters: dayColumns emits its values in this order and channelRows numbers its colours
 * by it. Delivery, at index 3, gets --admin-chart-4, so inserting a channel before it shifts its
 * colour.
 */
export const foodChannels: { key: FoodChannel; label: string; short: string; note: string }[] = [
  { key: 'home_cooked', label: '自己做饭', short: '自制', note: '在家成功做出食物' },
  { key: 'restaurant_personal_cooked', label: '店内自用', short: '店内自用', note: '在店内做出自用食物' },
  { key: 'restaurant_dine_in', label: '堂食', short: '堂食', note: '堂食扣款下单' },
  { key: 'delivery', label: '外卖', short: '外卖', note: '外卖扣款下单' },
  { key: 'canteen', label: '食堂', short: '食堂', note: '食堂成功发餐' },
]

const frequencyBuckets = ['high', 'normal', 'low', 'none']
const TOO_FEW_SERVINGS = 1.5 // per resident and day

/**
 * The return type never lets a call stand after ??, so the expression keeps the type of the found
 * value without a cast.
 */
function broken(message: string): never {
  throw new Error(message)
}

export const countText = (value: number): string => formatCount(Math.round(value))
/**
 * Only a missing ratio gives 暂无; a ratio of 0 is still formatted as a percentage.
 */
export const ratioText = (ratio: number | null): string => (ratio == null ? '暂无' : formatRatioPercent(ratio))
/**
 * The limit itself passes: 1.5 gets no tone, 1.49 gets warn.
 */
export const servingsTone = (perRoleDay: number): 'warn' | undefined =>
  perRoleDay < TOO_FEW_SERVINGS ? 'warn' : undefined

/** With 30 days, there is only room for the days' numbers as labels. */
export const dayColumns = (daily: FoodReport['daily'], windowDays: number) =>
  daily.map(({ day_number, channels }) => ({
    key: day_number,
    label: windowDays === 30 ? String(day_number) : `${day_number}日`,
    values: foodChannels.map(({ key }) => channels[key] ?? broken(`餐饮日账缺少渠道: ${key}`)),
  }))

/**
 * Rows follow foodChannels, not the order of the input. The share is spread after the channel, so
 * its fields win where names coincide.
 */
export const channelRows = (shares: FoodReport['channels']) =>
  foodChannels.map((channel, index) => ({
    ...channel,
    ...(shares.find(({ key }) => key === channel.key) ?? broken(`餐饮汇总缺少渠道: ${channel.key}`)),
    color: `var(--admin-chart-${index + 1})`,
  }))

/**
 * A share of 0.25 becomes a percent of 25. The none group turns to danger only once somebody is in
 * it.
 */
export const frequencyRows = (buckets: FoodReport['frequency']) =>
  buckets.map(({ key, label, roles, share }) => ({
    key: frequencyBuckets.includes(key) ? key : broken(`未覆盖的角色频率分档: ${key}`),
    label,
    value: `${countText(roles)} 人 · ${formatRatioPercent(share)}`,
    percent: share * 100,
    tone: key === 'none' && roles > 0 ? ('danger' as const) : ('accent' as const),
  }))

/**
 * Sorted by servings, so delivery 1 and home_cooked 4 read 自制 / 外卖.
 */
export const dishChannelMix = ({ channels }: FoodReport['dishes'][number]): string =>
  largestFirst(Object.entries(channels), ([, servings]) => servings)
    .map(([key]) => foodChannels.find((channel) => channel.key === key)?.short ?? broken(`未覆盖的餐饮渠道: ${key}`))
    .join(' / ')
