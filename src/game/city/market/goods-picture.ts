import type { MarketMerchant, MarketRow } from '@/app/api/goods-market'
import type { StallListing } from '@/app/api/phone-records'
import type { ItemTemplate } from '@/game/core/stores/game-config'
import { itemArtworkUrl } from '@/game/shared/items/item-artwork'

export type PicturedGood = Pick<MarketRow, 'name' | 'category'> | Pick<StallListing, 'template_id' | 'item_type'>
type Registry = Record<string, ItemTemplate>

export const MERCHANT_ICONS: Record<MarketMerchant['kind'], string> = {
  stall: 'marketplace',
  grocery: 'cart',
  system: 'store',
}

const CATEGORY_ICONS: Record<MarketRow['category'], string> = {
  ingredient: 'cooking',
  crop: 'farm',
  dish: 'meal',
  clothing: 'clothing',
  other: 'misc',
}

const indexes = new WeakMap<Registry, Map<string, ItemTemplate>>()

/** Finds the template of a market row by its name, since a row has no template id. */
function templateNamed(name: string, items: Registry): ItemTemplate | undefined {
  const index = indexes.get(items) ?? new Map(Object.values(items).map((item) => [item.name, item]))
  indexes.set(items, index)
  return index.get(name)
}

export function goodsPicture(good: PicturedGood, items: Registry): { artwork: string | null; icon: string } {
  if ('template_id' in good) {
    const { template_id, item_type } = good
    const shop_category = items[template_id]?.shop_category
    return { artwork: itemArtworkUrl({ template_id, item_type, shop_category }), icon: 'misc' }
  }
  const template = templateNamed(good.name, items)
  const artwork = template ? itemArtworkUrl({ ...template, template_id: template.id }) : null
  return { artwork, icon: CATEGORY_ICONS[good.category] ?? 'misc' }
}
