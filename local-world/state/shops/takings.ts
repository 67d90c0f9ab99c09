/** Shops book their days in their owner's ledger. */
import type { BusinessKind } from '@/app/api/business-records'
import { SHOPS } from '../../catalogue/businesses/shops'
import { DRINKS } from '../../catalogue/things/drinks'
import { numberOf } from '../../ground/chance'
import { dayOf } from '../../ground/game-time'
import type { Stage } from '../../ground/stage'
import type { Resident } from '../../memory'
import { shopParty } from '../money/payment-labels'
import { earn, pay } from '../money/purse'
import type { Shop } from '../records'

export const rentOf = ({ kind, rent = SHOPS[kind].rent }: Shop) => rent

/** It comes with today's takings, so that its books are never empty. */
export function takeOverShop(stage: Stage, me: Resident, kind: BusinessKind) {
  if (me.shops.some((shop) => shop.kind === kind)) return
  const today = dayOf(stage.world.time)
  const shop = { kind, openedDay: today, bookedDay: 0, losing: false }
  me.shops.push(shop)
  if (kind === 'bar') me.drinks.own = Object.keys(DRINKS)
  me.footprints[`${kind}_owner`] ??= today
  closeDay(stage, me, shop)
}

export function closeDay(stage: Stage, me: Resident, shop: Shop) {
  const today = dayOf(stage.world.time)
  if (shop.bookedDay >= today) return
  shop.bookedDay = today
  const { customers, ticket, supplies, wage, staff } = SHOPS[shop.kind]
  const luck = 0.8 + numberOf(`${me.id} ${shop.kind} ${today}`) / 2000
  const revenue = Math.ceil(customers * luck * (shop.losing ? 0.3 : 1)) * ticket
  const party = shopParty(shop.kind)
  earn(stage, me, revenue, { kind: 'business_sales', party })
  pay(stage, me, Math.round(revenue * supplies), { kind: 'business_stock', party })
  pay(stage, me, wage * staff.length, { kind: 'business_wages_paid', party })
  pay(stage, me, rentOf(shop), { kind: 'shop_rent', party })
}
