/** Traders invest the firm's money. On top of the wage, they get a share of what it gains during their shift. */
import { postingOf } from '../../catalogue/work/jobs'
import { HOUR } from '../../ground/game-time'
import type { Stage } from '../../ground/stage'
import type { Resident, World } from '../../memory'
import { quoteAt } from '../market/share-quotes'
import { earn } from '../money/purse'

const SHARE = 0.5

function accountAt(world: World, { details }: Resident, time: number): number {
  const { cash = 0, portfolio } = details.trading_account ?? {}
  const positions = Object.values(portfolio?.positions ?? {})
  return positions.reduce((sum, { symbol, quantity }) => sum + quantity * quoteAt(world, symbol, time), cash)
}

/** Pays a trader's share of the profit, and adds it to the latest settlement, which must already contain the wage. */
export function payProfitShare(stage: Stage, me: Resident, hours: number, card?: string): number {
  const { job } = me
  const today = job?.settlements.at(-1)
  if (!job || !today || !postingOf(job.posting).sharesProfit) return 0
  const { world } = stage
  const net_value = accountAt(world, me, world.time)
  const share = Math.max(0, Math.round((net_value - accountAt(world, me, world.time - hours * HOUR)) * SHARE))
  const profit_share_pay = Number(today.profit_share_pay ?? 0) + share
  const income = today.income + share
  Object.assign(today, { kind: 'trader', income, profit_share_pay, base_pay: income - profit_share_pay, net_value })
  if (share) earn(stage, me, share, { kind: 'profit_share', party: 'payroll', card })
  return share
}
