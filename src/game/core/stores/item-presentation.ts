import type { PackageItem } from '../world/records'
import type { ItemTemplate } from './game-config'

export interface ItemPresentation {
  presentation_id: string // changes with the quantity and condition; a number at the end tells identical items apart
  instance_id: string | null
  template_id: string
  item_type: string
  shop_category?: string | null
  name: string
  cat_appearance?: string | null
  description: string
  value: number
  quantity: number
  quality: string | null
  nutrition: number | null
  taste_description: string | null
  cleanliness: number | null
  durability: number | null
  attribute: { kind: string; tier: string } | null
  card_set: string | null
  rarity: string | null
  drink_id: string | null
  strength: string | null
  catalog_pending: boolean
  catalog_failed: boolean
  dish_effects: string[] | null
  dish_effect_tier: number | null
  recipe_effects: string[] | null
}

export function presentItems(
  items: readonly PackageItem[],
  templateOf: (templateId: string) => ItemTemplate,
): ItemPresentation[] {
  const seen = new Map<string, number>()
  return items.map((item) => {
    const key = presentationKey(item)
    const twins = seen.get(key) ?? 0
    seen.set(key, twins + 1)
    return present(item, templateOf(item.template_id), `${key}#${twins}`)
  })
}

const presentationKey = (item: PackageItem): string =>
  JSON.stringify([
    item.id ?? null,
    item.template_id,
    item.value,
    item.quantity ?? 1,
    item.quality ?? null,
    item.nutrition ?? null,
    item.cleanliness ?? null,
    item.durability ?? null,
    item.attribute ? `${item.attribute.kind}:${item.attribute.tier}` : null,
    item.dish_effects ?? null,
    item.dish_effect_tier ?? null,
  ])

function present(item: PackageItem, template: ItemTemplate, presentationId: string): ItemPresentation {
  const facts = template.extra_attributes
  return {
    presentation_id: presentationId,
    instance_id: item.id ?? null,
    template_id: item.template_id,
    item_type: template.item_type,
    shop_category: template.shop_category,
    name: item.cat_name ?? template.name,
    cat_appearance: item.cat_appearance,
    description: template.description,
    value: item.value,
    quantity: item.quantity ?? 1,
    quality: item.quality ?? null,
    nutrition: item.nutrition ?? facts.nutrition ?? null,
    taste_description: facts.taste_description ?? null,
    cleanliness: item.cleanliness ?? null,
    durability: item.durability ?? null,
    attribute: item.attribute ?? null,
    card_set: facts.card_set ?? null,
    rarity: facts.rarity ?? null,
    drink_id: facts.drink_id ?? null,
    strength: facts.strength ?? null,
    catalog_pending: facts.catalog_pending ?? false,
    catalog_failed: facts.catalog_failed ?? false,
    dish_effects: item.dish_effects ?? null,
    dish_effect_tier: item.dish_effect_tier ?? null,
    recipe_effects: facts.dish_effects ?? null,
  }
}

const SHELF_ICONS: Record<string, Record<string, string>> = {
  food: { drinks: '🥤', snacks_frozen: '🍦', ready_meals: '🍱' },
  ingredient: { vegetables: '🥬', meat_seafood: '🥩', staple_seasoning: '🧂', fishing_catch: '🐟' },
}

/** The icon of the item's shelf in the shop. If undefined, the item shows the icon of its type. */
export const shelfIcon = (itemType: string, shopCategory: string | null | undefined): string | undefined =>
  SHELF_ICONS[itemType]?.[shopCategory ?? '']
