/** What a dish or a garment does for its owner, in words. A missing description in the config throws. */
import { buffKindLabel } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import type { GameConfig } from '@/game/core/stores/game-config'
import type { ItemPresentation } from '@/game/core/stores/item-presentation'
import type { FactItem } from '@/ui-kit/components/PxFactList.vue'

type Config = Partial<GameConfig> | null

function buffTierText(kind: string, tier: number | null | undefined, config: Config): string {
  const text = config?.buff_descriptions?.[kind]?.[String(tier)]
  if (!text) throw new Error(`Missing trait description ${kind}/${tier}`)
  return text
}

export const clothingBuffText = (attribute: ItemPresentation['attribute'] | undefined, config: Config): string =>
  attribute ? buffTierText(attribute.kind, config?.clothing_buff_tier_by_rarity?.[attribute.tier], config) : ''

export const dishEffectFacts = (
  { dish_effects, dish_effect_tier }: Pick<ItemPresentation, 'dish_effects' | 'dish_effect_tier'>,
  config: Config,
): FactItem[] =>
  (dish_effects ?? []).map((kind) => ({
    id: kind,
    label: buffKindLabel(kind),
    value: translate('dossier.food.effect_duration', {
      effect: buffTierText(kind, dish_effect_tier, config),
      hours: config?.dish_effect_duration_hours?.[kind],
    }),
  }))
