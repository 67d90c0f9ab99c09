/** Every meal that a resident cooked or paid for, read from the ledgers of things and money. */
import type { FoodChannel } from '@/app/api/admin-records'
import { KITCHENS } from '../../catalogue/businesses/delivery'
import { itemOf } from '../../catalogue/things/items'
import type { World } from '../../memory'
import type { MoneyLine } from '../records'

export interface Meal {
  at: number
  who: string
  channel: FoodChannel
  dish: string | undefined // missing in a canteen, where nobody chooses
  paid: number
}

const CHANNELS: Partial<Record<MoneyLine['kind'], FoodChannel>> = {
  restaurant_meal: 'restaurant_dine_in',
  feast_cost: 'restaurant_dine_in',
  delivery_purchase: 'delivery',
  canteen_meal: 'canteen',
}

const isFood = (item: string) => itemOf(item).type === 'food'

/** Who sold a meal. A delivery is paid to the platform, but it is sold by the kitchen. */
export const sellerOf = ({ kind, party, meal }: MoneyLine): string =>
  (kind === 'delivery_purchase' && KITCHENS.find(({ offers }) => offers.some(({ item }) => item === meal))?.place) ||
  party

export function mealsPaid(lines: MoneyLine[]): Meal[] {
  return lines.flatMap(({ at, who, kind, amount, meal: dish }) => {
    const channel = CHANNELS[kind]
    return channel && amount < 0 && (!dish || isFood(dish)) ? { at, who, channel, dish, paid: -amount } : []
  })
}

export function mealsOf({ ledger }: World): Meal[] {
  const cooked = ledger.things.filter(({ why, item }) => why === 'made' && isFood(item))
  return [
    ...cooked.map(({ at, who, item }): Meal => ({ at, who, channel: 'home_cooked', dish: item, paid: 0 })),
    ...mealsPaid(ledger.money),
  ]
}
