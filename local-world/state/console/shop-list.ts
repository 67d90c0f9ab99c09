/** The residents' shops, with the figures that their owners see. */
import type { BusinessShopDetail, BusinessShopRow, GymRoster, ShopInside } from '@/app/api/admin-records'
import type { Business, GymDetail } from '@/app/api/business-records'
import { SHOPS } from '../../catalogue/businesses/shops'
import { SHOPPING_STREET } from '../../catalogue/places/places'
import { dayOf } from '../../ground/game-time'
import type { Resident, World } from '../../memory'
import type { Shop } from '../records'
import { businessOf } from '../shops/businesses'
import { shopDay } from '../shops/shop-books'
import { daysFrom } from './sums'

const DAYS_SHOWN = 14

export interface OwnedShop {
  id: string
  me: Resident
  shop: Shop
}

export const shopsIn = ({ residents }: World): OwnedShop[] =>
  Object.values(residents).flatMap((me) =>
    me.shops.map((shop) => ({ id: `${shop.kind}_${me.id}_${shop.openedDay}`, me, shop })),
  )

export const bookedDays = (world: World, { me, shop }: OwnedShop, first: number, last: number) =>
  daysFrom(first, last).flatMap((day) => shopDay(world, me, shop, day) ?? [])

/** The console shows this as the time of the figures. It is always now, because each request computes them anew. */
export const savedNow = (world: World) => ({ snapshot_day: dayOf(world.time), snapshot_at: new Date().toISOString() })

export function shopRow(world: World, owned: OwnedShop): BusinessShopRow {
  const { id, me, shop } = owned
  return {
    instance_id: id,
    owner_role_id: me.id,
    owner_name: me.name,
    place_id: SHOPPING_STREET,
    name: SHOPS[shop.kind].name.zh,
    opened_day: shop.openedDay,
    daily_summaries: bookedDays(world, owned, shop.bookedDay - DAYS_SHOWN + 1, shop.bookedDay).map((day) => ({
      day_number: day.day,
      revenue: day.revenue,
      net_profit: day.profit,
      supply_cost: day.supplies,
      payroll_paid: day.wages,
      rent_paid: day.rent,
      refund_amount: 0,
      equipment_spend: 0,
    })),
  }
}

function insideOf({ kind, detail }: Business): ShopInside {
  // The compiler needs a case for each type of `detail`. The console shows no details of bars and furniture workshops.
  if (kind === 'restaurant') return { kind, ...detail }
  if (kind === 'tailor_studio' || kind === 'workshop') return { kind, ...detail }
  if (kind === 'barbershop') return { kind, ...detail }
  if (kind === 'grocery') return { kind, ...detail }
  return kind === 'gym' ? { kind, ...detail } : { kind }
}

function rosterOf(world: World, owner: Resident, { members }: GymDetail): GymRoster {
  const idOf = (name: string) => Object.values(world.residents).find((one) => one.name === name)?.id ?? name
  return {
    ...savedNow(world),
    members: members.map((member) => ({
      ...member,
      role_id: idOf(member.name),
      lesson_packs: member.lesson_packs.map((pack) => ({ ...pack, coach_role_id: owner.id })),
    })),
  }
}

export function shopDetail(world: World, { me, shop }: OwnedShop): BusinessShopDetail {
  const business = businessOf(world, me, shop, 'zh')
  return {
    updated_at: new Date().toISOString(),
    business: { ...business, detail: insideOf(business) },
    gym_roster: business.kind === 'gym' ? rosterOf(world, me, business.detail) : null,
  }
}
