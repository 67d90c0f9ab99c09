/*
 * Loads a resident's farm report and turns its totals into labelled figures for display.
 * useFarmEarnings owns the request and its state; tilesOf and buyersOf are pure and take the
 * totals once a report has them.
 */
import { type FarmReport, getFarmReport } from '@/app/api/dossier'
import { formatMoney } from '@/app/format/money'
import { translate } from '@/app/messages/catalogue'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { fact } from '@/game/shared/rows/rows'

/**
 * A report may come without totals. The caller must check for that before it uses the two
 * functions below.
 */
type Totals = NonNullable<FarmReport['totals']>

/**
 * The first load starts at once. The role id is fixed by this call, so another resident needs a
 * new call, while loadReport repeats the request for the same one.
 */
export function useFarmEarnings(roleId: string) {
  const { data: report, error, pending, load } = createAsyncResource<FarmReport | null>(null)
  const loadReport = (): void => void load(() => getFarmReport(roleId))
  loadReport()
  return { report, error, pending, loadReport }
}

/**
 * An hourly income of 0 is shown as money, and only a value that is not a number becomes a dash.
 * Testing for truthiness instead would hide a real zero. Work hours keep two decimals, so 7.5
 * becomes "7.50".
 */
export const tilesOf = ({ sales_income, hourly_sales_income: hourly, work_hours, ...harvest }: Totals) => [
  fact('assets.farm.income', formatMoney(sales_income)),
  fact('assets.farm.hourly', typeof hourly === 'number' ? formatMoney(hourly) : '—'),
  { ...fact('assets.farm.work', work_hours.toFixed(2)), sub: translate('assets.farm.hours') },
  {
    ...fact('assets.farm.produced', String(harvest.produced_quantity)),
    sub: translate('assets.farm.sold', { n: harvest.sold_quantity }),
  },
]

export const buyersOf = (totals: Totals) => [
  fact('assets.farm.player_sales_income', formatMoney(totals.player_sales_income)),
  fact('assets.farm.system_sales_income', formatMoney(totals.system_sales_income)),
  fact('assets.farm.buyback_income', formatMoney(totals.buyback_income)),
]
