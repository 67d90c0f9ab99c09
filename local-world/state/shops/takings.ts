/** Adds the daily income of shops to their owners' money, and subtracts the costs. */
import type { BusinessKind } from '@/app/api/business-records'
import type { RestaurantDailyReport } from '@/game/core/story/receipt-records'
import { SHOPS } from '../../catalogue/businesses/shops'
import { DRINKS } from '../../catalogue/things/drinks'
import { numberOf } from '../../ground/chance'
import { dayOf } from '../../ground/game-time'
import { nextFor, type Stage } from '../../ground/stage'
import type { Resident } from '../../memory'
import { SHOP_REPORT_NOTICES } from '../../texts/story/news'
import { shopParty } from '../money/payment-labels'
import { earn, pay } from '../money/purse'
import type { Shop } from '../records'
import { write } from '../story/story'
import { shopDay } from './shop-books'

export const rentOf = ({ kind, rent = SHOPS[kind].rent }: Shop) => rent

/** Gives the resident a shop. Half a day's takings are booked at once, so that its books are never empty. */
export function takeOverShop(stage: Stage, me: Resident, kind: BusinessKind) {
  if (me.shops.some((shop) => shop.kind === kind)) return
  const today = dayOf(stage.world.time)
  const shop = { kind, openedDay: today, bookedDay: today, losing: false }
  me.shops.push(shop)
  if (kind === 'bar') me.drinks.own = Object.keys(DRINKS)
  me.footprints[`${kind}_owner`] ??= today
  serve(stage, me, shop, Math.ceil(SHOPS[kind].customers / 2))
}

function serve(stage: Stage, me: Resident, { kind }: Shop, customers: number) {
  const { ticket, supplies } = SHOPS[kind]
  const [revenue, party] = [customers * ticket, shopParty(kind)]
  earn(stage, me, revenue, { kind: 'business_sales', party })
  pay(stage, me, Math.round(revenue * supplies), { kind: 'business_stock', party })
}

/** Pays the staff once a day, at the latest when the shop closes. Returns how much this call has paid. */
export function payStaff(stage: Stage, me: Resident, shop: Shop): number {
  const { wage, staff } = SHOPS[shop.kind]
  const isPaid = shopDay(stage.world, me, shop, dayOf(stage.world.time))?.wages
  const due = isPaid ? 0 : wage * staff.length
  pay(stage, me, due, { kind: 'business_wages_paid', party: shopParty(shop.kind) })
  return due
}

export function closeDay(stage: Stage, me: Resident, shop: Shop) {
  const { world } = stage
  const today = dayOf(world.time)
  const { served, rent } = shopDay(world, me, shop, today) ?? { served: 0, rent: 0 }
  if (rent) return // today's rent is paid, so the shop has closed already
  const luck = 0.8 + numberOf(`${me.id} ${shop.kind} ${today}`) / 2000
  const customers = Math.ceil(SHOPS[shop.kind].customers * luck * (shop.losing ? 0.3 : 1))
  serve(stage, me, shop, Math.max(0, customers - served))
  payStaff(stage, me, shop)
  pay(stage, me, rentOf(shop), { kind: 'shop_rent', party: shopParty(shop.kind) })
  shop.bookedDay = today
  if (shop.kind === 'restaurant') sendBooks(stage, me, shop)
}

/**
 * Sends the owner a report about the day. Call this function right after the day's last payment, because the sums in
 * the report must match the ledger at the report's game time.
 */
function sendBooks(stage: Stage, me: Resident, shop: Shop) {
  const day = shopDay(stage.world, me, shop, shop.bookedDay)!
  const {
    name: title,
    staff: [chef, buyer],
  } = SHOPS.restaurant
  const detail: RestaurantDailyReport = {
    kind: 'restaurant_daily_report',
    net_profit: day.profit,
    revenue: day.revenue,
    staff_meal_charged: 0,
    ingredient_cost: day.supplies,
    wages_paid: day.wages,
    rent_paid: day.rent,
    refund_amount: 0,
    orders_served: day.served,
    refund_count: 0,
    staff_evaluations: [
      { posting_id: 'job:player.chef', name: chef!, piece_count: day.served, attendance_ratio: 0.95 },
      { posting_id: 'job:player.buyer', name: buyer!, piece_count: 1, attendance_ratio: 1 },
    ],
  }
  const content = nextFor(me, 'books', SHOP_REPORT_NOTICES)
  write(stage, me, null, { notice: { record_type: 'system_notice', category: 'ledger', title, content, detail } })
}
