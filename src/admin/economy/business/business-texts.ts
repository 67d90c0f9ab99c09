/*
 * Formats the business page's amounts, percentages and times, and names the loss states. A missing
 * value becomes a dash, so it cannot be mistaken for zero.
 */
import { BEIJING } from '@/admin/admin-format'
import type { LossStatus } from '@/app/api/business-records'
import { parseServerTime } from '@/app/format/server-time'

const AMOUNT = new Intl.NumberFormat('zh-CN', { maximumFractionDigits: 2 })

export const amountText = (amount: number | null | undefined): string =>
  typeof amount === 'number' ? `¥${AMOUNT.format(amount)}` : '—'

/**
 * Only a rise needs an added sign, because a negative number brings its own: 20 gives "+20.0%", 0
 * gives "0.0%".
 */
export const growthText = (percent: number | null): string =>
  percent === null ? '—' : `${percent > 0 ? '+' : ''}${percent.toFixed(1)}%`

export const growthTone = (percent: number | null): 'warn' | undefined =>
  percent !== null && percent < 0 ? 'warn' : undefined

export const proportionText = (percent: number | null): string => (percent === null ? '—' : `${percent.toFixed(1)}%`)

export const timeText = (time: string): string =>
  parseServerTime(time)?.toLocaleString('zh-CN', { hourCycle: 'h23', timeZone: BEIJING }) ?? '—'

export const lossStatusLabels: Record<LossStatus, string> = {
  normal: '经营中',
  warning: '连亏预警',
  imminent: '临近清算',
}
