import type { ItemPresentation } from '@/game/core/stores/item-presentation'
import type { GachaCard } from '@/game/core/story/receipt-records'
import type { Localized } from '@/game/core/world/texts-in-two-languages'

/** Takes the card's data from the gacha receipt, because the resident may no longer have the card. */
export const drawnCardItem = (id: string, card: Localized<GachaCard>): ItemPresentation => ({
  presentation_id: id,
  instance_id: null,
  template_id: card.template_id,
  item_type: 'card',
  name: card.name,
  description: card.description,
  value: card.value,
  quantity: 1,
  card_set: card.card_set,
  rarity: card.rarity,
  quality: null,
  nutrition: null,
  taste_description: null,
  cleanliness: null,
  durability: null,
  attribute: null,
  drink_id: null,
  strength: null,
  catalog_pending: false,
  catalog_failed: false,
  dish_effects: null,
  dish_effect_tier: null,
  recipe_effects: null,
})
