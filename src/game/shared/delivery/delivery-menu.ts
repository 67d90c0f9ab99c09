import type { DeliveryMenuItem } from '@/app/api/phone-records'
import { searchable } from '@/app/format/typed'
import { enumLabelTable, type EnumName } from '@/app/labels/enum-labels'

/** An empty `category`, `taste`, `effect` or `rarity` lets every item through. */
export interface DeliveryFilters {
  query: string
  category: string
  taste: string
  effect: string // `none`, or a category and an effect: `dish:mood_boost`
  rarity: string // a category and a rarity, with a colon between them
  sort: string // default, price_asc or price_desc
  onlyAvailable: boolean
}

export interface FilterOption {
  value: string
  label: string
}

export const defaultDeliveryFilters = (onlyAvailable = false): DeliveryFilters => ({
  query: '',
  category: '',
  taste: '',
  effect: '',
  rarity: '',
  sort: 'default',
  onlyAvailable,
})

export const deliveryItemKey = (
  item: Pick<DeliveryMenuItem, 'restaurant_place_id' | 'food_template_id'> & { drink_id?: string },
): string => `${item.restaurant_place_id}|${item.food_template_id || item.drink_id}`

/** The options of the filters: only values that some item has, in the order of the label tables. */
export function deliveryFilterOptions(items: readonly DeliveryMenuItem[]) {
  type ValuesOf = (item: DeliveryMenuItem) => string[]

  function occurring(table: EnumName, category: string, valuesOf: ValuesOf, prefix = `${category}:`): FilterOption[] {
    const values = new Set(items.filter((item) => item.category === category).flatMap(valuesOf))
    return [...enumLabelTable(table)].flatMap(([value, label]) =>
      values.has(value) ? { value: prefix + value, label } : [],
    )
  }
  const ofBoth = (dishes: EnumName, drinks: EnumName, valuesOf: ValuesOf) => [
    ...occurring(dishes, 'dish', valuesOf),
    ...occurring(drinks, 'alcohol', valuesOf),
  ]

  return {
    tastes: occurring('TastePreference', 'dish', (item) => item.taste_tags ?? [], ''),
    effects: ofBoth('BuffKind', 'DrinkEffectKind', (item) => item.effects ?? []),
    rarities: ofBoth('DishRarity', 'DrinkRarity', (item) => [item.rarity]),
  }
}

const PRICE_ORDERS = new Map([
  ['default', 0],
  ['price_asc', 1],
  ['price_desc', -1],
])

export function filterDeliveryMenu<Item extends DeliveryMenuItem>(
  items: readonly Item[],
  { query, category, taste, effect, rarity, sort, onlyAvailable }: DeliveryFilters,
): Item[] {
  const order = PRICE_ORDERS.get(sort)
  if (order === undefined) throw new Error(`Unknown delivery sort: ${sort}`)
  const words = searchable(query.trim())
  const hasEffect = (item: Item) =>
    effect === 'none' ? !item.effects?.length : item.effects?.some((kind) => effect === `${item.category}:${kind}`)

  return items
    .filter(
      (item) =>
        (!onlyAvailable || item.available) &&
        (!category || category === item.category) &&
        (!taste || item.taste_tags?.some((tag) => tag === taste)) &&
        (!effect || hasEffect(item)) &&
        (!rarity || rarity === `${item.category}:${item.rarity}`) &&
        searchable(`${item.name} ${item.restaurant_name ?? ''}`).includes(words),
    )
    .sort((a, b) => order * (a.total_price - b.total_price))
}
