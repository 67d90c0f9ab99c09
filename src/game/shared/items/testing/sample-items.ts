/** For tests: one item for each way in which the item page can look, and the config that they need. */
import { useConfigStore } from '@/game/core/stores/config-store'
import type { ItemFacts, ItemTemplate } from '@/game/core/stores/game-config'
import type { PackageItem } from '@/game/core/world/records'

const template = (id: string, name: string, description: string, facts: ItemFacts = {}): [string, ItemTemplate] => [
  id,
  { id, name, description, item_type: id.replace(/^tpl:|\..*/g, ''), extra_attributes: facts },
]

const OWNED = {
  soup: { template_id: 'tpl:food.soup', quality: 'fine', dish_effects: ['mood_boost'], dish_effect_tier: 2 },
  coat: {
    id: 'coat-1',
    template_id: 'tpl:clothing.coat',
    cleanliness: 87.6,
    durability: 42.4,
    attribute: { kind: 'fishing_luck', tier: 'rare' },
  },
  fox: { template_id: 'tpl:card.beasts.fox' },
  dragon: { template_id: 'tpl:card.beasts.dragon' },
  tomato: { template_id: 'tpl:ingredient.tomato', quantity: 5 },
  drink: { template_id: 'tpl:drink.d1' },
} satisfies Record<string, Omit<PackageItem, 'value'>>

export type SampleItem = keyof typeof OWNED

export function stockSampleItems() {
  const store = useConfigStore()
  store.config = {
    scene_by_place: {},
    ...store.config,
    item_type_display: Object.fromEntries(
      ['food', 'clothing', 'card', 'ingredient', 'alcohol'].map((type) => [type, { icon: 'gift' }]),
    ),
    buff_descriptions: { mood_boost: { 2: 'Mood rises 20% faster' }, fishing_luck: { 2: 'Rare fish bite more often' } },
    clothing_buff_tier_by_rarity: { rare: 2 },
    dish_effect_duration_hours: { mood_boost: 6 },
  }
  store.items = Object.fromEntries([
    template('tpl:food.soup', 'Tomato soup', 'Best on a rainy day.', {
      nutrition: 35,
      taste_description: 'Sweet, sour, and too hot to hurry.',
      dish_effects: ['stamina_recovery', 'mood_boost', 'sickness_resist'],
    }),
    template('tpl:clothing.coat', 'Harbour coat', 'Smells faintly of salt.', { outfit_style: 7, outfit_variant: 2 }),
    template('tpl:card.beasts.fox', 'Card · Fox', 'Knows a short cut.', { card_set: 'Beasts', rarity: 'rare' }),
    template('tpl:card.beasts.dragon', 'Card · Dragon', 'Asleep.', { card_set: 'Beasts', rarity: 'legendary' }),
    template('tpl:ingredient.tomato', 'Tomato', 'Red side up.'),
  ])
  store.recipes = {
    soup: {
      id: 'soup',
      name: 'Tomato soup',
      required_proficiency_level: 0,
      product_template_id: 'tpl:food.soup',
      product_quantity: 1,
      required_equipment: null,
      duration_minutes: 24.6,
      ingredients: [{ template_id: 'tpl:ingredient.tomato', name: 'Tomato', quantity: 3 }],
    },
  }
  return (name: SampleItem, changes: Partial<PackageItem> = {}) =>
    store.resolveItems([{ value: 12, ...OWNED[name], ...changes }])[0]!
}
