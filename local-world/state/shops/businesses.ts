/*
 * Builds what the client is shown about a resident's shops. `businessOf` reads a shop's books
 * once, puts the totals into the record and hands the same days to the entry for that kind in
 * `SHOP_DETAILS`. `myBusiness` does this for each shop that the resident owns, and adds the kinds
 * that can still be opened and the resident's own recipes and drinks.
 */
import type { Business, BusinessKind, BusinessOf, MyBusinessPayload } from '@/app/api/business-records'
import { DISH_LIMIT, FITTINGS, STARTUP_DAYS } from '../../catalogue/businesses/shop-fittings'
import { DAYS_OF_LOSS_ALLOWED, SHOPS } from '../../catalogue/businesses/shops'
import type { Locale } from '../../ground/words'
import type { Resident, World } from '../../memory'
import type { Shop } from '../records'
import { signatureDishes, signatureDrinks, tastedDrinks } from './own-dishes-and-drinks'
import { shopBooks } from './shop-books'
import { SHOP_DETAILS, studentsOf } from './shop-details'
import { rentOf } from './takings'

export function businessOf(world: World, me: Resident, shop: Shop, locale: Locale): Business {
  // `days` is taken out of the books because the record shows them in another form, as
  // `daily_summaries`.
  const { days, ...books } = shopBooks(world, me, shop)
  const visit = { world, me, shop, locale, days }
  // The type parameter ties the record to one kind of shop. With the plain union, TypeScript could
  // not tell that the results of `day` and `detail` belong to the same kind as the rest of the
  // record.
  const record = <Kind extends BusinessKind>(kind: Kind): { [One in Kind]: BusinessOf<One> }[Kind] => ({
    ...books,
    kind,
    name: SHOPS[kind].name[locale],
    opened_day: shop.openedDay,
    daily_rent: rentOf(shop),
    standard_daily_rent: rentOf(shop),
    support_until_day: shop.openedDay,
    loss_liquidation_days: DAYS_OF_LOSS_ALLOWED,
    equipment_investment: FITTINGS[kind].equipment,
    closure_refund: FITTINGS[kind].equipment / 2,
    daily_summaries: days.map((day) => ({
      day_number: day.day,
      revenue: day.revenue,
      net_profit: day.profit,
      detail: SHOP_DETAILS[kind].day(day, visit),
    })),
    detail: SHOP_DETAILS[kind].detail(visit),
  })
  return record(shop.kind)
}

/**
 * A kind that the resident owns is left out of `openable`, and `coaching` is present only for the
 * owner of a gym.
 */
export function myBusiness(world: World, me: Resident, locale: Locale): MyBusinessPayload {
  const owns = (kind: string) => me.shops.some((shop) => shop.kind === kind)
  return {
    businesses: me.shops.map((shop) => businessOf(world, me, shop, locale)),
    openable: (Object.keys(FITTINGS) as BusinessKind[])
      .filter((kind) => !owns(kind))
      .map((kind) => ({
        kind,
        opening_cost: FITTINGS[kind].opening,
        standard_daily_rent: SHOPS[kind].rent,
        startup_days: STARTUP_DAYS,
        reopen_available_day: null,
      })),
    signature_dish_limit: DISH_LIMIT,
    signature_dishes: signatureDishes(world, me, locale),
    signature_drinks: signatureDrinks(world, me, locale),
    tasted_drinks: tastedDrinks(me, locale),
    ...(owns('gym') && { coaching: { gym_name: SHOPS.gym.name[locale], students: studentsOf(world, me) } }),
  }
}
