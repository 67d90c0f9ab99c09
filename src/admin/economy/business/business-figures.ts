/** The business report's figures. Days without a record have null as receipts, never zero. */
import type { BusinessReport, BusinessReportDay, BusinessWindow } from '@/app/api/admin-records'
import type { BusinessKind } from '@/app/api/business-records'
import { largestFirst, sumOf } from '../report/numbers'
import { adminBusinessKinds, businessKinds, cityShopKinds, kindLabel, type KindTab } from './business-kinds'
import { amountText, growthText, growthTone } from './business-texts'

export type KindOrder = 'receipts' | 'growth'

/**
 * Growth and daily average depend on this, because a sum over fewer days cannot be compared or
 * divided by the full length.
 */
export const isWindowComplete = ({ covered_days, expected_days }: BusinessWindow) => covered_days === expected_days

/**
 * Null if no day of the window is covered. A partly covered window still gives a subtotal of the
 * days it has.
 */
const windowReceipts = ({ covered_days, amounts }: BusinessWindow, tab: KindTab): number | null =>
  covered_days ? sumOf(amounts, ({ kind, receipts }) => (tab === 'all' || tab === kind ? receipts : 0)) : null

/** In percent. */
function receiptsGrowth({ current, previous }: BusinessReport, tab: KindTab): number | null {
  // With 100 before and 120 now, the growth is (120 / 100 - 1) * 100 = 20.
  const [now, before] = [windowReceipts(current, tab), windowReceipts(previous, tab)]
  if (!isWindowComplete(current) || !isWindowComplete(previous) || now === null || before === null) return null
  // Growth from zero has no percentage, so it is null as well.
  return before > 0 ? (now / before - 1) * 100 : null
}

function dailyAverage(window: BusinessWindow, tab: KindTab): number | null {
  const receipts = windowReceipts(window, tab)
  // Null for a window with gaps, whereas the receipts themselves are still shown as a subtotal.
  return receipts !== null && isWindowComplete(window) ? receipts / window.expected_days : null
}

/**
 * One day's receipts for a kind, or the sum over all kinds. The tiles, the trend chart and the CSV
 * export read their days through this function.
 */
export function dayReceipts({ receipts }: BusinessReportDay, tab: KindTab): number | null {
  if (!receipts) return null
  return tab === 'all' ? sumOf(businessKinds, (kind) => receipts[kind]) : receipts[tab]
}

/**
 * The days run from the previous window to the current one, so the current window is at the end of
 * the list.
 */
export const displayedDays = ({ daily, current }: BusinessReport) => daily.slice(-current.expected_days)

function peakDay(report: BusinessReport, tab: KindTab) {
  // Days without a record are dropped before sorting, so they can neither win as a peak nor count
  // as zero.
  const known = displayedDays(report).flatMap((day) => {
    const amount = dayReceipts(day, tab)
    return amount === null ? [] : [{ day: day.day_number, amount }]
  })
  return largestFirst(known, ({ amount }) => amount)[0] ?? null
}

/**
 * Null if the part is unknown or the whole is unknown or zero, which also avoids a division by
 * zero.
 */
const percentOf = (part: number | null, whole: number | null) => (part !== null && whole ? (part / whole) * 100 : null)

/**
 * Builds a row for each kind in the current amounts. The proportion is of the receipts of all
 * kinds, so the rows share one denominator regardless of the selected tab.
 */
export function kindRows(report: BusinessReport, order: KindOrder) {
  const { current } = report
  const rows = current.amounts.map(({ kind }) => {
    const receipts = windowReceipts(current, kind)
    return {
      kind,
      ...adminBusinessKinds[kind],
      receipts,
      proportion: percentOf(receipts, windowReceipts(current, 'all')),
      growth: receiptsGrowth(report, kind),
      average: dailyAverage(current, kind),
    }
  })
  // A missing value gets the lowest finite number and sorts last, even after a loss of 100
  // percent. Subtracting two such numbers gives 0, where two negative infinities would give NaN.
  return largestFirst(rows, (row) => row[order] ?? -Number.MAX_VALUE)
}

/**
 * Any selected kinds take precedence over the tab. Null values stay in the series, so each
 * position still belongs to the same day.
 */
export function trendSeries(report: BusinessReport, tab: KindTab, compared: BusinessKind[]) {
  const valuesOf = (days: BusinessReportDay[], of: KindTab) => days.map((day) => dayReceipts(day, of))
  const shown = displayedDays(report)
  if (compared.length) {
    return compared.map((kind) => ({ ...adminBusinessKinds[kind], dashed: false, values: valuesOf(shown, kind) }))
  }
  // The first days of the report are the previous window, so value n here lies under value n of
  // the current window.
  const before = report.daily.slice(0, report.current.expected_days)
  return [
    { label: '本期收款', color: 'var(--admin-accent)', dashed: false, values: valuesOf(shown, tab) },
    { label: '上期同期', color: 'var(--admin-muted)', dashed: true, values: valuesOf(before, tab) },
  ]
}

/** For each kind with city-run shops: a day's orders in these and in all shops. Empty before the city began. */
export function cityShopRows({ day_number, business_orders }: BusinessReportDay, tab: KindTab) {
  const kinds = cityShopKinds.filter((kind) => day_number > 0 && (tab === 'all' || tab === kind))
  // A record that omits a kind means zero orders, while a day without a record leaves them
  // unknown.
  const unnamed = business_orders ? 0 : null
  return kinds.map((kind) => {
    // The defaults fill in absent fields only. With 8 orders, 2 of them in city-run shops, the
    // share is 25.
    const { orders = unnamed, system_orders = unnamed, system_revenue = unnamed } = business_orders?.[kind] ?? {}
    return { label: kindLabel(kind), orders, system_orders, system_revenue, share: percentOf(system_orders, orders) }
  })
}

export function businessTiles(report: BusinessReport, tab: KindTab) {
  const { current } = report
  // The tiles share these three results. If the window has gaps, total and peak are still shown
  // but labelled as partial, while growth and average turn into dashes.
  const [growth, peak, isWhole] = [receiptsGrowth(report, tab), peakDay(report, tab), isWindowComplete(current)]
  return [
    {
      label: `${tab === 'all' ? '八类经营' : kindLabel(tab)}现金收款`,
      value: amountText(windowReceipts(current, tab)),
      sub: isWhole ? '客户付款总额 · 退款另列' : '仅已覆盖日期的小计',
    },
    {
      label: '较上期',
      value: growthText(growth),
      sub: growth === null ? '数据不完整或上期为零时不计算' : `对比前 ${current.expected_days} 个完整游戏日`,
      tone: growthTone(growth),
    },
    { label: '日均收款', value: amountText(dailyAverage(current, tab)), sub: `按完整 ${current.expected_days} 日计算` },
    {
      label: '收款峰值',
      value: amountText(peak?.amount),
      sub: peak ? `第 ${peak.day} 日${isWhole ? '' : ' · 已覆盖日期中'}` : '尚无已封日记录',
    },
  ]
}

/**
 * Returns no lines, instead of lines with zero, if the window has no covered day or does not list
 * the kind.
 */
export function outflowLines({ covered_days, amounts }: BusinessWindow, of: BusinessKind) {
  const spent = covered_days ? amounts.find(({ kind }) => kind === of) : undefined
  if (!spent) return []
  return [
    { label: '客户退款', value: amountText(spent.refunds) },
    { label: '店铺租金', value: amountText(spent.rent) },
    { label: '工资、提成与课时费', value: amountText(spent.payroll) },
    { label: '收购货款', value: amountText(spent.purchases) },
    { label: '设备添置与升级', value: amountText(spent.equipment) },
  ]
}
