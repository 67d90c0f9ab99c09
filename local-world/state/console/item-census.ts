/** How much of each thing was produced and used, and the city's market as operators see it. */
import type { ItemCensusReport, MarketCensus, MarketPriceRow, SupermarketStockDay } from '@/app/api/admin-records'
import { WARES, type Ware } from '../../catalogue/businesses/market'
import { itemOf, nameOf } from '../../catalogue/things/items'
import { dayOf } from '../../ground/game-time'
import type { World } from '../../memory'
import { isRecorded, supplyDays, supplyLevel } from '../market/goods-market'
import { groceriesIn, quantityOf, stallsIn, warePrice, type Merchant } from '../market/merchants'
import { lowestPrice } from '../market/supermarket-prices'
import type { ThingLine, Why } from '../records'
import { countOf } from '../things/bag'
import { mealsOf } from './meals'
import { daysFrom, during, largestFirst, piecesOf, rounded, sum } from './sums'

/**
 * The week ends the day before the one asked about, so an unfinished day doesn't lower the
 * average.
 */
const DEMAND_DAYS = 7

/** Leaves out fixed-price wares that the supermarket doesn't sell: nothing about them ever changes. */
const WATCHED = WARES.filter(({ pricing, stocked }) => stocked || pricing !== 'fixed')

const PRICE_STATES = { floating: 'floating', fixed: 'fixed', derived: 'recipe' } as const

/**
 * Counts the pieces in those lines whose reason is among the ones given.
 */
const because = (lines: ThingLine[], ...reasons: Why[]) => piecesOf(lines.filter(({ why }) => reasons.includes(why)))

/**
 * Joins two sources: the ledger of things, and the dishes eaten in restaurants. A dish served
 * there is added both as supplied and as consumed, and it gets a row even if no ledger line names
 * it. Bought ingredients show 0 under `shop_supplied`.
 */
function flows(world: World, first: number, last: number): ItemCensusReport['flows'] {
  const lines = during(world.ledger.things, first, last)
  const eatenOut = during(mealsOf(world), first, last).filter(({ channel }) => channel === 'restaurant_dine_in')
  const items = new Set([...lines.map(({ item }) => item), ...eatenOut.flatMap(({ dish }) => dish ?? [])])
  const rows = [...items].map((template_id) => {
    const own = lines.filter(({ item }) => item === template_id)
    const served = eatenOut.filter(({ dish }) => dish === template_id).length
    return {
      template_id,
      name: nameOf(template_id).zh,
      produced: because(own, 'made', 'caught', 'received'),
      consumed: because(own, 'used', 'eaten', 'discarded') + served,
      shop_supplied: itemOf(template_id).type === 'ingredient' ? 0 : because(own, 'bought'),
      eatery_supplied: served,
    }
  })
  // `eatery_supplied` is left out of the sum because the same servings are already in `consumed`.
  // Filtering by this number drops items whose turnover is 0.
  const turnover = (row: (typeof rows)[number]) => row.produced + row.consumed + row.shop_supplied
  return largestFirst(rows.filter(turnover), turnover)
}

/**
 * The order of the tests matters: a stocked ware is `stocked` even if it is a dish or has a
 * rarity, and a dish with a rarity is still a `dish`.
 */
function kindOf({ stocked, category, rarity }: Ware): MarketPriceRow['kind'] {
  if (stocked) return 'stocked'
  return category === 'dish' ? 'dish' : rarity ? 'tailored' : 'other'
}

const onShelves = (merchants: Merchant[], ware: Ware) => sum(merchants, ({ lots }) => quantityOf(lots, ware))

/**
 * Returns how much of a ware there was at the end of a day, and the demand in the week before. For the residents' bags,
 * the ledger stores only the changes. So the bags' contents on that day are computed backwards from their present
 * contents.
 */
function holdingsOn(world: World, ware: Ware, day: number) {
  // The lines are matched by item alone and can't tell qualities apart, so for a ware with a
  // quality the bags count as empty instead of being counted under each quality.
  const lines = ware.quality ? [] : world.ledger.things.filter(({ item }) => item === ware.item)
  const now = ware.quality ? 0 : sum(Object.values(world.residents), (me) => countOf(me, ware.item))
  // Only changes after the day are undone: 12 pieces now and a net gain of 5 since then mean 7 at
  // its end. Lines of people who have left are skipped, because their bags are not in the present
  // count either.
  const since = lines.filter(({ at, who }) => dayOf(at) > day && who in world.residents)
  const week = daysFrom(day - DEMAND_DAYS, day - 1)
  // For stocked wares demand is what the supermarket sold, for others what residents used or ate.
  const demand = ware.stocked
    ? sum(supplyDays(world, ware, week), ({ sold }) => sold)
    : because(during(lines, day - DEMAND_DAYS, day - 1), 'used', 'eaten')
  return {
    carried: now - sum(since, ({ quantity }) => quantity),
    stall: onShelves(stallsIn(world, day), ware),
    kitchen: 0,
    other: onShelves(groceriesIn(world, day), ware),
    daily_demand: rounded(demand / DEMAND_DAYS),
  }
}

/**
 * `days` must run in order and end with today: the histories use a day's index to find its stock,
 * and index -1 is taken to be today.
 */
function priceRow(world: World, ware: Ware, days: number[]): MarketPriceRow {
  const today = dayOf(world.time)
  const floats = ware.pricing === 'floating'
  // `adjusted` stands before the spread, so 0 applies only where a day brings no value of its own.
  // Wares that aren't stocked have null here, which `inStock` reads as 0.
  const stock = ware.stocked
    ? supplyDays(world, ware, days).map((day) => ({ adjusted: 0, ...day, real_stock: true }))
    : null
  const inStock = (index: number) => stock?.at(index)?.stock ?? 0
  const levelOn = (index: number) => (stock ? supplyLevel(inStock(index)) : 'normal')
  // Returns null for each past day that wasn't recorded. Today's value is computed now, so it always exists.
  const history = <Value>(valueOn: (day: number, index: number) => Value) =>
    days.map((day, index) => (day === today || isRecorded(ware, day) ? valueOn(day, index) : null))
  // Today's figures give `supply_days`: 30 on stalls and 40 in the supermarket at a demand of 7 a
  // day last 10 days. Without demand the result is null, which avoids dividing by zero.
  const { stall, daily_demand } = holdingsOn(world, ware, today)
  const unit_price = warePrice(world, ware)
  return {
    key: ware.key,
    kind: kindOf(ware),
    template_name: nameOf(ware.item).zh,
    rarity: ware.rarity,
    quality: ware.quality,
    unit_price,
    base_price: ware.base,
    price_state: PRICE_STATES[ware.pricing],
    ...(floats && { supply_level: levelOn(-1) }),
    supply_days: daily_demand ? rounded((stall + inStock(-1)) / daily_demand) : null,
    at_minimum_price: floats && unit_price <= lowestPrice(ware.base),
    price_history: history((day) => warePrice(world, ware, day)),
    supply_level_history: history((_, index) => (floats ? levelOn(index) : null)),
    supermarket_history: stock && history((_, index) => stock[index]!),
    holdings_history:
      ware.category === 'clothing'
        ? null
        : history((day, index) =>
            day < world.ledger.firstDay ? null : { ...holdingsOn(world, ware, day), supermarket: inStock(index) },
          ),
  }
}

/**
 * Prices every watched ware over the same days, then adds up the supermarket's figures for the
 * last of them.
 */
function marketCensus(world: World, days: number[]): MarketCensus {
  const prices = WATCHED.map((ware) => priceRow(world, ware, days))
  // Takes today's shelf of each ware. Wares without a supermarket history contribute nothing to
  // the totals.
  const shelves = prices.flatMap(({ supermarket_history }) => supermarket_history?.at(-1) ?? [])
  const total = (key: Exclude<keyof SupermarketStockDay, 'real_stock'>) => sum(shelves, (shelf) => shelf[key])
  return {
    day_number: dayOf(world.time),
    sealed: false,
    days,
    prices,
    supermarket_totals: {
      stock: total('stock'),
      stocked_in: total('stocked_in'),
      sold: total('sold'),
      adjusted: total('adjusted'),
      real_stock: true,
    },
  }
}

/**
 * The window ends today and never starts before day 1, so a length of 7 on day 3 covers days 1 to
 * 3. Until the first census page exists, the market is null and no day counts as covered, though
 * the flows are still computed. After that, the covered days start with the ledger's first day if
 * it is later than the window's start.
 */
export function itemCensus(world: World, length: number): ItemCensusReport {
  const end_day = dayOf(world.time)
  const start_day = Math.max(1, end_day - length + 1)
  const isCounted = world.census.length > 0
  return {
    start_day,
    end_day,
    supermarket: { enabled: true, real_stock: true },
    flow_covered_days: isCounted ? end_day - Math.max(start_day, world.ledger.firstDay) + 1 : 0,
    flows: flows(world, start_day, end_day),
    market: isCounted ? marketCensus(world, daysFrom(start_day, end_day)) : null,
  }
}
