/** The city's market: daily prices, the merchants' shelves, and the Corner Market's stock. */
import type { MarketMerchant, MarketRow, MarketSnapshot, MarketSupplyDay } from '@/app/api/goods-market'
import { GROCERY, MARK_UPS, WARES, type Ware } from '../../catalogue/businesses/market'
import { placeName } from '../../catalogue/places/city-plan'
import { MARKET, STREET } from '../../catalogue/places/places'
import { nameOf } from '../../catalogue/things/items'
import { numberOf } from '../../ground/chance'
import { DAY, dayOf } from '../../ground/game-time'
import type { Locale } from '../../ground/words'
import type { Resident, World } from '../../memory'
import { countOf } from '../things/bag'
import { buybackPrice, groceriesIn, quantityOf, stallsIn, warePrice, type Merchant } from './merchants'

const HISTORY_DAYS = 30
/**
 * The stock before any trade, and the middle around which evening stocks move. The supply levels
 * are measured against it too.
 */
const USUAL_STOCK = 30

/**
 * Gives the same number whenever a day is computed again, so past figures don't change between
 * calls. `what` keeps the draws for stock, sales and spoilage apart.
 */
const luck = (world: World, ware: Ware, day: number, what: string) => numberOf(`${world.id} ${what} ${day} ${ware.key}`)

/** How much of a day's trade is over, from 0 to 1. There is no trade before the ledger's first line. */
function tradedPart(world: World, day: number): number {
  // Without a money line the opening is Infinity, which makes the difference negative and the
  // result 0.
  const opening = world.ledger.money[0]?.at ?? Infinity
  // Day 4 spans 3 to 4 days of game time. At 3.5 its part is 0.5, or 0.25 if the ledger opened at
  // 3.25; once the day is over, the part no longer changes.
  return Math.max(0, (Math.min(world.time, day * DAY) - Math.max(opening, (day - 1) * DAY)) / DAY)
}

/** The stock if no resident buys anything. It is low when the price is high, and each day one ware sells out early. */
function leftByOthers(world: World, ware: Ware, day: number): number {
  const part = tradedPart(world, day)
  // Ends the recursion below: a day without trade has the usual stock.
  if (!part) return USUAL_STOCK
  const stocked = WARES.filter((one) => one.stocked)
  const runsOut = stocked[(day * 5) % stocked.length] === ware
  const dearness = warePrice(world, ware, day) / ware.base - 1
  // A price 20 % above the base halves the stock to 15, and luck then shifts it by -3 to 3.
  const usual = Math.round(USUAL_STOCK * (1 - 2.5 * dearness)) + (luck(world, ware, day, 'stock') % 7) - 3
  // The ware that runs out reaches 0 after a quarter of a full day. The others approach their
  // evening stock, at least 3, until the day ends.
  const [evening, done] = runsOut ? [0, Math.min(1, 4 * part)] : [Math.max(3, usual), part]
  // A finished day doesn't depend on its morning, so the recursion stops here instead of walking
  // back through the whole history.
  if (done === 1) return evening
  const morning = leftByOthers(world, ware, day - 1)
  // Going from 30 in the morning to 16 in the evening, the stock is 23 when half is done.
  return Math.round(morning + (evening - morning) * done)
}

/** The Corner Market's stock and sales on these days. What residents bought is read from the ledger. */
export function supplyDays(world: World, ware: Ware, days: number[]): MarketSupplyDay[] {
  const bought = new Map<number, number>()
  for (const { item, why, at, quantity } of world.ledger.things) {
    if (item === ware.item && why === 'bought') bought.set(dayOf(at), (bought.get(dayOf(at)) ?? 0) + quantity)
  }
  // Residents' purchases lower the stock of their own day only; the next day's stock is computed
  // without them.
  const stockOn = (day: number) => Math.max(0, leftByOthers(world, ware, day) - (bought.get(day) ?? 0))
  return days.map((day) => {
    const [before, stock] = [stockOn(day - 1), stockOn(day)]
    // If others leave less than there was the day before, the difference counts as sold. Without
    // it, stocked_in could become negative.
    const rush = Math.max(0, before - leftByOthers(world, ware, day))
    const part = tradedPart(world, day)
    const sold = Math.round((3 + (luck(world, ware, day, 'sold') % 8)) * part) + rush + (bought.get(day) ?? 0)
    const adjusted = part === 1 && luck(world, ware, day, 'spoilt') % 9 === 0 ? -2 : 0 // thrown away at night
    // Keeps the day balanced: before + stocked_in - sold + adjusted = stock. With 30 before, 16
    // left by others, 4 bought by residents and 5 ordinary sales, stock is 12, sold is 14 + 5 + 4
    // = 23, and stocked_in is 5.
    return { stocked_in: stock - before + sold - adjusted, sold, stock, adjusted }
  })
}

/**
 * With a usual stock of 30, less than 15 is scarce and more than 42 is a glut; 15 and 42
 * themselves are normal.
 */
export const supplyLevel = (stock: number): 'scarce' | 'normal' | 'glut' =>
  stock < USUAL_STOCK / 2 ? 'scarce' : stock > USUAL_STOCK * 1.4 ? 'glut' : 'normal'

/** False for the few days that are missing in a ware's history. */
export const isRecorded = (ware: Ware, day: number): boolean => (day + 3 * WARES.indexOf(ware)) % 41 !== 0

/**
 * Lists up to 30 days in ascending order: on day 5 these are 1 to 5, on day 40 they are 11 to 40.
 * Today must stay last, because goodsMarket takes the current stock from the last entry.
 */
function marketDays(world: World): number[] {
  const today = dayOf(world.time)
  const length = Math.min(HISTORY_DAYS, today)
  return Array.from({ length }, (_, index) => today - length + 1 + index)
}

/**
 * Merchants without the ware are dropped. Lots are matched by object identity, so `ware` must be
 * the entry of the catalogue itself and not a copy.
 */
function offers(merchants: Merchant[], ware: Ware, locale: Locale) {
  return merchants.flatMap(({ id, name, place, stance, lots }) => {
    const lot = lots.find((one) => one.ware === ware)
    if (!lot) return []
    const offer = { place_name: place[locale], stance, quantity: quantityOf(lots, ware), unit_price: lot.price }
    return { id, name: name[locale], offer }
  })
}

export function goodsMarket(world: World, me: Resident, locale: Locale): MarketSnapshot {
  const days = marketDays(world)
  const [stalls, groceries] = [stallsIn(world), groceriesIn(world)]
  const onShelves = (merchants: Merchant[], ware: Ware) =>
    merchants.reduce((sum, { lots }) => sum + quantityOf(lots, ware), 0)

  const rows = WARES.map((ware): MarketRow => {
    const { key, quality, category, pricing, stocked } = ware
    const supply = stocked ? supplyDays(world, ware, days) : null
    const stock = supply?.at(-1)?.stock ?? null
    const buyback = buybackPrice(world, ware)
    // Puts null in the place of a missing day instead of removing it, so that each index still
    // belongs to the same entry of `days`.
    const recorded = <Value>(values: Value[]) => values.map((one, at) => (isRecorded(ware, days[at]!) ? one : null))
    return {
      key,
      name: nameOf(ware.item)[locale],
      quality,
      category,
      pricing,
      price_source: 'current',
      base_price: ware.base,
      unit_price: warePrice(world, ware),
      supply_level: stock !== null && pricing === 'floating' ? supplyLevel(stock) : '',
      stocked,
      supermarket_stock: stock,
      hand_quantity: quality ? 0 : countOf(me, ware.item),
      stall_quantity: onShelves(stalls, ware),
      grocery_quantity: onShelves(groceries, ware),
      price_history: recorded(days.map((day) => warePrice(world, ware, day))),
      supermarket_history: supply && recorded(supply),
      stall_offers: offers(stalls, ware, locale).map(({ id, name, offer }) => ({
        ...offer,
        stall_id: id,
        stall_name: name,
      })),
      grocery_offers: offers(groceries, ware, locale).map(({ id, name, offer }) => ({
        ...offer,
        instance_id: id,
        shop_name: name,
      })),
      grocery_buyers:
        buyback === null
          ? []
          : groceries.map(({ id, name, place }) => ({
              instance_id: id,
              shop_name: name[locale],
              place_name: place[locale],
              buyback_stance: GROCERY.buyback,
              unit_price: buyback,
            })),
    }
  })

  // Wares that the market doesn't stock have a null stock and add 0 to its quantity.
  const cornerMarket: MarketMerchant = {
    merchant_id: 'corner_market',
    kind: 'system',
    name: placeName(MARKET)[locale],
    place_name: placeName(STREET)[locale],
    price_multiplier: 1,
    quantity: rows.reduce((sum, row) => sum + (row.supermarket_stock ?? 0), 0),
  }
  const listed = (kind: MarketMerchant['kind'], merchants: Merchant[]) =>
    merchants.map(({ id, name, place, stance, lots }) => ({
      merchant_id: id,
      kind,
      name: name[locale],
      place_name: place[locale],
      price_multiplier: MARK_UPS[stance],
      quantity: quantityOf(lots),
    }))

  return {
    day_number: dayOf(world.time),
    days,
    rows,
    merchants: [cornerMarket, ...listed('grocery', groceries), ...listed('stall', stalls)],
    real_stock: true,
    system_supermarket_enabled: true,
    catalog_updated_at: catalogUpdatedAt(world, stalls),
    history_day: dayOf(world.time),
    history_updated_at: new Date().toISOString(),
  }
}

/**
 * Returns the real time of the last midnight or, if that was later, of the latest stall's opening: both change the
 * market's offers. The real time of midnight is taken from the day's first payment.
 */
function catalogUpdatedAt(world: World, stalls: Merchant[]): string {
  // Uses `on`, the real time of a booking, because `at` is game time. If nothing was paid today, 0
  // lets the openings decide.
  const midnight = world.ledger.money.find(({ at }) => dayOf(at) === dayOf(world.time))?.on ?? 0
  // The world's own creation is in the list, so there is a sensible date even without stalls or
  // payments.
  const openings = [world, ...stalls.map(({ owner }) => owner)].map(({ createdAt }) => Date.parse(createdAt))
  return new Date(Math.max(midnight, ...openings)).toISOString()
}
