import { itemOf } from '../../catalogue/things/items'
import { numberOf } from '../../ground/chance'
import { drift, rounded } from '../../ground/drift'
import type { World } from '../../memory'

const REACH = 0.3
const DAYS_BETWEEN_SHOCKS = 15

export const lowestPrice = (usual: number): number => rounded(usual * (1 - REACH), 1)

/**
 * Returns the price on a day, within 30 % of the usual one. Every 15 days there is a shock for one day: a high price
 * falls to the lowest one, or a low price rises to the highest one.
 */
export function floatingPrice({ id }: World, item: string, usual: number, day: number): number {
  const course = drift(`${id} ${item}`, day)
  const isShock = (numberOf(`${id} ${item}`) + day) % DAYS_BETWEEN_SHOCKS === 0
  return rounded(usual * (1 + REACH * (isShock ? -Math.sign(course) : course)), 1)
}

export function priceOn(world: World, item: string, day: number): number {
  const { type, price } = itemOf(item)
  return type === 'ingredient' ? floatingPrice(world, item, price, day) : price
}
