import type { ShopOverview } from '@/app/api/shop'
import { translate } from '@/app/messages/catalogue'
import { fact } from '@/game/shared/rows/rows'
import { monthCardItemId, type ShopRow } from '../shop-rows'

function usageFacts(overview: ShopOverview, { product, itemId }: ShopRow, name: string) {
  if (product && product.energy > 0)
    return [
      fact('shop.fact_content', translate('shop.product_energy', { n: product.energy })),
      fact('shop.fact_how', translate('shop.how_energy')),
      fact('shop.fact_energy_balance', translate('shop.product_energy', { n: overview.energy })),
    ]
  const item = overview.items.find(({ item_id }) => item_id === itemId)
  if (!item) return []
  return [
    fact('shop.fact_target', translate(item.target === 'role' ? 'shop.target_role' : 'shop.target_account', { name })),
    fact('shop.fact_how', translate('shop.how_use_here')),
    fact('shop.fact_stack', translate(item.stackable ? 'shop.stack_yes' : 'shop.stack_no')),
  ]
}

function saleFact({ product, itemId }: ShopRow) {
  if (!product) return fact('shop.fact_sale', translate('shop.delisted'))
  const left = translate('shop.quota_left', { n: product.quota.remaining, limit: product.quota.limit })
  return fact('shop.quota_label', itemId === monthCardItemId ? `${translate('shop.quota_per_role')} · ${left}` : left)
}

export const shopItemFacts = (overview: ShopOverview, row: ShopRow, roleName: string) => [
  ...usageFacts(overview, row, roleName),
  ...(row.itemId ? [fact('shop.fact_owned', String(row.owned))] : []),
  saleFact(row),
]
