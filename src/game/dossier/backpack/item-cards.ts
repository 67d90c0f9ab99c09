import { capitalized } from '@/app/format/capitalized'
import { formatNumber } from '@/app/format/money'
import { cardRarityLabel, craftQualityLabel } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import type { ItemPresentation } from '@/game/core/stores/item-presentation'
import { itemArtworkUrl } from '@/game/shared/items/item-artwork'

interface ItemCardProps {
  title: string
  artwork: string
  label: string
  side?: string
  effects?: string[]
  emptyEffect?: string
  meta?: string
}

export function packageItemCardProps(item: ItemPresentation): ItemCardProps {
  const { name, attribute, quality, durability, nutrition, strength } = item
  const card = { title: name, artwork: itemArtworkUrl(item) ?? '', label: capitalized(craftQualityLabel(quality)) }
  const heap = { ...card, side: `×${item.quantity}` }
  switch (item.item_type) {
    case 'clothing':
      return {
        ...card,
        label: attribute ? cardRarityLabel(attribute.tier) : card.label,
        effects: attribute ? [attribute.kind] : [],
        emptyEffect: translate('dossier.clothing.no_attribute'),
        meta: durability === null ? '' : `${translate('dossier.item.effect_durability')} ${Math.round(durability)}%`,
      }
    case 'food':
      return {
        ...heap,
        effects: item.dish_effects ?? [],
        emptyEffect: translate('dossier.food.no_effect'),
        meta: nutrition === null ? '' : translate('dossier.skill.nutrition_plus', { n: formatNumber(nutrition) }),
      }
    case 'alcohol':
      return { ...heap, meta: translate('phone.bar.strength', { strength: strength ?? '—' }) }
    default:
      return heap
  }
}
