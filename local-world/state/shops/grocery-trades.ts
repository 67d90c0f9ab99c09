/** A grocery's individual trades. They are invented, but add up to its lines in the ledger. */
import type { GroceryTrade } from '@/app/api/business-records'
import { GROCERY } from '../../catalogue/businesses/market'
import { nameOf } from '../../catalogue/things/items'
import { numberOf } from '../../ground/chance'
import { DAY, dayOf, gameTime, MINUTE } from '../../ground/game-time'
import type { Resident, World } from '../../memory'
import { groceryOf, warePrice } from '../market/merchants'
import { linesOf, sumOf } from '../money/ledger-lines'
import { shopParty } from '../money/payment-labels'
import type { MoneyLine, Shop } from '../records'

type Goods = { item: string; price: number }[]

const DAYS_KEPT = 7
const BETWEEN_TRADES = 40 * MINUTE

/**
 * Rounds to one decimal place.
 */
const tenths = (amount: number) => Math.round(amount * 10) / 10

/**
 * `me` is left out by identity, so it must be the very object that is stored in `world.residents`.
 */
export const otherLocals = (world: World, me: Resident): Resident[] =>
  Object.values(world.residents).filter((other) => other.persona !== 'newcomer' && other !== me)

/**
 * With `openedDay` 3 and `bookedDay` 12 this is day 6, which makes seven days. A younger shop
 * starts at its opening day.
 */
export const firstTradeDay = ({ openedDay, bookedDay }: Shop) => Math.max(openedDay, bookedDay - DAYS_KEPT + 1)

/** Splits a sum into baskets of at most two goods. The last item costs whatever is left of the sum. */
function baskets({ id, amount }: MoneyLine, goods: Goods): GroceryTrade['items'][] {
  const things: GroceryTrade['items'] = []
  // For example, 20 is left and the price is 3. If 4 are wanted, 20 is not below 15, so 4 are sold
  // for 12. If 2 are wanted next, the remaining 8 is below 9, so this is the last item: 3 pieces
  // for 8, at 2.7 each.
  for (let left = Math.abs(amount); left > 0;) {
    const { item, price } = goods[(id + things.length) % goods.length]!
    const wanted = 2 + (numberOf(`${id} ${things.length}`) % 5)
    const isLast = left < (wanted + 1) * price
    const quantity = isLast ? Math.max(1, Math.round(left / price)) : wanted
    const paid = isLast ? left : tenths(quantity * price)
    things.push({ item_name: nameOf(item), quantity, unit_price: tenths(paid / quantity), amount: paid })
    // Without the rounding, a tiny remainder of the subtraction could keep the loop going.
    left = tenths(left - paid)
  }
  // Five things become baskets of two, two and one.
  return things.flatMap((_, index) => (index % 2 ? [] : [things.slice(index, index + 2)]))
}

/** The trades of one day, newest first, and no two in the same second. */
export function tradesOn(world: World, me: Resident, day: number): GroceryTrade[] {
  const lines = linesOf(world, me).filter(({ party, at }) => party === shopParty('grocery') && dayOf(at) === day)
  // A day can have several lines of one kind, as on the day a shop opens. The amounts are added
  // up, while the last line provides the id and the time.
  const [sales, purchases] = (['business_sales', 'business_stock'] as const).map((kind) => {
    const last = lines.findLast((line) => line.kind === kind)
    return last && { ...last, amount: sumOf(lines, kind) }
  })
  if (!sales) return []
  const shelf = groceryOf(world, me, day)?.lots.map(({ ware, price }) => ({ item: ware.item, price })) ?? []
  const wanted = GROCERY.buys.map((ware) => ({
    item: ware.item,
    price: tenths(warePrice(world, ware, day) * GROCERY.buybackShare),
  }))
  const trades = [
    ...baskets(sales, shelf).map((items, turn) => ({ direction: 'sold' as const, items, turn })),
    ...(purchases ? baskets(purchases, wanted) : []).map((items, turn) => ({
      direction: 'bought' as const,
      items,
      turn,
    })),
  ].toSorted((a, b) => a.turn - b.turn)
  // Trades are spaced so that the earliest still falls on the same day. With the last sale at
  // 22:00 and 40 trades, the pause shrinks from 40 to 33 minutes.
  const pause = Math.max(1, Math.min(BETWEEN_TRADES, Math.floor((sales.at % DAY) / trades.length)))
  const locals = otherLocals(world, me)
  // The newest trade gets the highest id; ids of different days stay apart below 1000 trades a
  // day. One of the possible draws points past the end of `locals` and leaves the trade without a
  // name.
  return trades.map(({ direction, items }, index) => ({
    id: day * 1000 - index,
    direction,
    items,
    amount: tenths(items.reduce((sum, { amount }) => sum + amount, 0)),
    counterparty_name: locals[numberOf(`${sales.id} ${index}`) % (locals.length + 1)]?.name ?? null,
    current_datetime: gameTime(sales.at - index * pause).current_datetime,
  }))
}

export const groceryTrades = (world: World, me: Resident, shop: Shop): GroceryTrade[] =>
  Array.from({ length: shop.bookedDay - firstTradeDay(shop) + 1 }, (_, ago) =>
    tradesOn(world, me, shop.bookedDay - ago),
  ).flat()
