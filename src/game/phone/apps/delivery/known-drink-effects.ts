import type { DeliveryMenuItem } from '@/app/api/phone-records'

export type KnownDrinks = readonly { drink_id: string; effects: string[] }[]

/** Replaces the effects of each drink with those that the resident knows of. */
export function withKnownEffects(menu: readonly DeliveryMenuItem[], drinks: KnownDrinks): DeliveryMenuItem[] {
  const known = new Map(drinks.map(({ drink_id, effects }) => [drink_id, effects]))
  return menu.map((item) => (item.drink_id ? { ...item, effects: known.get(item.drink_id) ?? [] } : item))
}
