import type { DeliveryMenuItem } from '@/app/api/phone-records'

export type KnownDrinks = readonly { drink_id: string; effects: string[] }[]

/** Hides the effects of drinks that the resident has neither tasted nor invented. */
export function withKnownEffects(menu: readonly DeliveryMenuItem[], drinks: KnownDrinks): DeliveryMenuItem[] {
  const known = new Map(drinks.map(({ drink_id, effects }) => [drink_id, effects]))
  return menu.map((item) => (item.drink_id ? { ...item, effects: known.get(item.drink_id) ?? [] } : item))
}
