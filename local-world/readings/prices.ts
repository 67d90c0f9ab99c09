/** Prices are a function of the world and the time: nothing is stored, and the past never changes. */
import type { StockMarketState } from '@/game/core/world/records'
import { itemOf } from '../catalogue/items'
import { STOCKS, SWINGS } from '../catalogue/stocks'
import { numberOf } from '../ground/chance'
import { DAY, gameTime, HOUR } from '../ground/game-time'
import type { World } from '../memory'

const WAVES: [days: number, weight: number][] = [
  [97, 0.4],
  [11.3, 0.3],
  [3.7, 0.25],
  [0.23, 0.05],
]

/** From -1 to 1, and another course for every seed. */
function drift(seed: string, days: number): number {
  const phase = numberOf(seed)
  return WAVES.reduce(
    (sum, [length, weight]) => sum + weight * Math.sin((days / length + phase / length) * 2 * Math.PI),
    0,
  )
}

const rounded = (value: number, digits: number) => Number(value.toFixed(digits)) + 0 // never -0

const REACH = 0.3
const DAYS_BETWEEN_SHOCKS = 15

export const lowestPrice = (usual: number): number => rounded(usual * (1 - REACH), 1)

/** Within 30 % of what is usual for it. For a day now and then, a glut or a shortage throws it to the far end. */
export function floatingPrice({ id }: World, item: string, usual: number, day: number): number {
  const course = drift(`${id} ${item}`, day)
  const isShock = (numberOf(`${id} ${item}`) + day) % DAYS_BETWEEN_SHOCKS === 0
  return rounded(usual * (1 + REACH * (isShock ? -Math.sign(course) : course)), 1)
}

/** Ingredients float; everything else keeps its price. */
export function priceOn(world: World, item: string, day: number): number {
  const { type, price } = itemOf(item)
  return type === 'ingredient' ? floatingPrice(world, item, price, day) : price
}

export function quoteAt({ id }: World, symbol: string, time: number): number {
  const { price, category } = STOCKS[symbol]!
  return rounded(price * (1 + SWINGS[category] * drift(`${id} ${symbol}`, time / DAY)), 2)
}

/** As of the last full hour. */
export function stockMarket(world: World): StockMarketState {
  const cursor = Math.floor(world.keptUntil / HOUR)
  const time = cursor * HOUR
  const { current_datetime } = gameTime(time)
  const quotes = Object.entries(STOCKS).map(([symbol, { name, sector, category }]) => {
    const current_price = quoteAt(world, symbol, time)
    const since = (days: number) => rounded((current_price / quoteAt(world, symbol, time - days * DAY) - 1) * 100, 2)
    const changes = { change_1m_pct: since(30), change_6m_pct: since(180) }
    return { symbol, name, sector: sector[world.locale], category, current_price, ...changes, current_datetime }
  })
  return { cursor, series_origin_cursor: 0, quotes }
}
