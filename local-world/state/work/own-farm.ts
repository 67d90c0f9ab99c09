/** What the client shows to a farmer: the pens and plots of the city's only farm, and the farmer's own sales. */
import type { FarmReport } from '@/app/api/dossier'
import type { OwnFarmPen, RoleDetails } from '@/game/core/world/role-details'
import { FIRST_FARM, PRODUCE_PRICE, STRIPS } from '../../catalogue/work/farm'
import { dayOf, gameTime } from '../../ground/game-time'
import type { Farm, Resident, World } from '../../memory'
import { linesOf, sumOf } from '../money/ledger-lines'

const GROWTH_DAYS = 1 // short, so that a new city's adult animals aren't much older than the city
const REPORT_DAYS = 7
const NO_CATTLE: Farm['pens'][number] = { livestock: 'cow', animals: [], fed: false, eggs: false }

export const isFarmer = ({ job }: Resident): boolean => job?.posting === 'job:agriculture.farmer'

export function farmDetails(world: World, me: Resident): Pick<RoleDetails, 'farm_pens' | 'farm_moisture_bands'> {
  if (!isFarmer(me)) return {}
  const { pens, strips } = world.farm ?? FIRST_FARM
  const today = dayOf(world.keptUntil)
  const bandOf = (plot: number) => {
    const own = strips.slice(plot * STRIPS, (plot + 1) * STRIPS)
    return own.includes('dry') && !own.includes('wet') ? 'low' : 'sufficient'
  }
  return {
    farm_moisture_bands: { 1: bandOf(0), 2: bandOf(1) },
    farm_pens: [...pens, NO_CATTLE].map(({ livestock, animals, fed, eggs }, index): OwnFarmPen => ({
      pen_id: String(index + 1),
      livestock,
      heads: animals.length,
      capacity: livestock === 'chicken' ? 6 : 4,
      eggs: eggs ? 2 : 0,
      animals: animals.map(({ stage }) => ({ stocked_day: stage === 'adult' ? today - GROWTH_DAYS : today })),
      growth_days: GROWTH_DAYS,
      trough_days_left: fed ? 2 : 0,
      trough_feed: fed ? 12 : 0,
      unfed_days: 0,
    })),
  }
}

export function farmReport(world: World, me: Resident): FarmReport {
  const end_day = dayOf(world.time)
  const start_day = Math.max(dayOf(me.arrivedAt), end_day - REPORT_DAYS + 1)
  const covered_days = end_day - start_day + 1
  const window = {
    start_day,
    end_day,
    covered_days,
    full_days: Math.max(0, covered_days - (start_day === dayOf(me.arrivedAt) ? 2 : 1)),
    snapshot_game_datetime: gameTime(world.time).current_datetime,
  }
  const lines = linesOf(world, me).filter(({ at }) => dayOf(at) >= start_day)
  const [crops, eggs] = [sumOf(lines, 'crop_sale'), sumOf(lines, 'livestock_sale')]
  if (!isFarmer(me) || !(crops + eggs)) return window
  const hours = me.job!.settlements.reduce((sum, day) => sum + (day.day_number >= start_day ? day.units : 0), 0)
  const quantity = Math.round((crops + eggs) / PRODUCE_PRICE)
  return {
    ...window,
    totals: {
      sales_income: crops + eggs,
      hourly_sales_income: hours ? (crops + eggs) / hours : null,
      work_hours: hours,
      produced_quantity: quantity,
      sold_quantity: quantity,
      player_sales_income: eggs,
      system_sales_income: crops,
      buyback_income: 0,
    },
  }
}
