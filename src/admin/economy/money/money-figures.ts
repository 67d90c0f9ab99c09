import { formatCount } from '@/admin/admin-format'
import type { MoneyReport } from '@/app/api/admin-records'
import { formatMoney } from '@/app/format/money'
import { NOT_COLLECTED, signedMoney } from '../report/numbers'
import { scaledBars } from '../report/scaled-bars'

const COMPACT = { compact: true }

const tile = (label: string, amount: number, sub: string, write: typeof signedMoney = formatMoney) => ({
  label,
  value: write(amount, COMPACT),
  title: write(amount),
  sub,
})

export function moneyTiles(totals: MoneyReport['totals']) {
  const { system_net_injection: net, debt_incurred: incurred, debt_settled: settled } = totals
  const debts = `新增 ${formatMoney(incurred, COMPACT)} · 减少 ${formatMoney(settled, COMPACT)}`
  return [
    tile('现金流通额', totals.cash_volume, `${formatCount(totals.rows)} 行流水`),
    tile('系统注入', totals.system_injection, '系统科目放出现金'),
    tile('系统回收', totals.system_absorption, '现金回到系统科目'),
    { ...tile('系统净注入', net, '注入 − 回收', signedMoney), tone: net > 0 ? ('warn' as const) : undefined },
    tile('角色间流通', totals.role_to_role_volume, '钱包 → 钱包'),
    tile('债务变动', incurred - settled, debts, signedMoney),
  ]
}

/** A warning if a system account gives out more money than it takes in. */
export const netTone = (net: number) => (net ? (net > 0 ? 'warn' : 'good') : undefined)

export const cashSeries = [
  { key: 'injection', label: '注入' },
  { key: 'absorption', label: '回收' },
  { key: 'volume', label: '流通' },
] as const

export const cashColumns = (daily: MoneyReport['daily']) =>
  daily.map((day) => ({
    key: day.day_number,
    label: `第${day.day_number}日`,
    values: cashSeries.map(({ key }) => day[key]),
  }))

export const cashKindBars = (kinds: MoneyReport['kinds']) =>
  scaledBars(
    kinds,
    ({ quantity }) => quantity,
    ({ kind, label, rows, quantity }) => ({
      key: kind,
      label,
      value: `${formatCount(rows)} 笔 · ${formatMoney(quantity)}`,
    }),
  )

const stockOf = (label: string, amount: number | null) => ({
  label,
  value: typeof amount === 'number' ? formatMoney(amount) : NOT_COLLECTED,
})

export const wealthFacts = (economy: NonNullable<MoneyReport['economy']>) => [
  stockOf('现金总额', economy.role_cash_total),
  stockOf('股票市值', economy.stock_holdings_total),
  stockOf('个人总资产', economy.liquid_assets_total),
  stockOf('交易员公司账户', economy.trading_account_total),
]
