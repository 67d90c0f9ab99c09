import { formatNumber } from '@/app/format/money'
import { buffKindLabel, cardRarityLabel, craftQualityLabel } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import type { GameConfig, RecipeTemplate } from '@/game/core/stores/game-config'
import type { ItemPresentation } from '@/game/core/stores/item-presentation'
import type { FactItem } from '@/ui-kit/components/PxFactList.vue'
import { clothingBuffText } from './effect-texts'

/** The facts about food, an alcoholic drink or a garment. Other items have none. */
export function itemFacts(item: ItemPresentation, config: GameConfig | null): FactItem[] {
  const { item_type, strength, nutrition, quality, cleanliness, attribute, durability } = item
  const facts: FactItem[] = []
  const tell = (label: string, value: string) => facts.push({ label, value })

  if (item_type === 'alcohol') tell(translate('phone.bar.strength_label'), strength || '—')
  if (item_type === 'food') {
    tell(translate('dossier.item.effect_nutrition'), nutrition === null ? '—' : `+${formatNumber(nutrition)}`)
    if (quality && quality !== 'normal')
      tell(
        translate('dossier.item.effect_quality'),
        translate('dossier.item.effect_quality_value', { quality: craftQualityLabel(quality) }),
      )
  }
  if (item_type === 'clothing') {
    if (cleanliness !== null) tell(translate('dossier.item.effect_clean'), `${Math.round(cleanliness)}/100`)
    if (attribute) {
      const perk = { kind: buffKindLabel(attribute.kind), tier: cardRarityLabel(attribute.tier) }
      tell(
        translate('dossier.item.effect_attribute'),
        `${translate('dossier.item.effect_attribute_value', perk)} · ${clothingBuffText(attribute, config)}`,
      )
    }
    if (durability !== null) tell(translate('dossier.item.effect_durability'), `${Math.round(durability)}%`)
  }
  return facts
}

export function recipeNeeds({ id, ingredients, duration_minutes }: RecipeTemplate, templateId: string): string {
  const ingredient = ingredients.find(({ template_id }) => template_id === templateId)
  if (!ingredient) throw new Error(`菜谱 ${id} 不接受食材 ${templateId}`)
  return translate('dossier.item.recipe_meta', { n: ingredient.quantity, minutes: Math.round(duration_minutes) })
}
