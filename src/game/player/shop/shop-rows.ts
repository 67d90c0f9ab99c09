import type { ShopOverview, ShopProduct } from '@/app/api/shop'
import { translate } from '@/app/messages/catalogue'
import { itemName, itemSummary, productName } from './shop-words'

export const monthCardItemId = 'month_card'
const shopCategories = ['energy', 'for_role', 'account'] as const

export interface ShopRow {
  key: string
  category: ShopProduct['category']
  product: ShopProduct | null // null: no longer sold
  itemId: string | null // null: an energy pack
  owned: number
}

export const productKey = ({ product_id }: ShopProduct): string => `product:${product_id}`
const itemKey = (itemId: string) => `item:${itemId}`

function productItemId({ items, product_id }: ShopProduct): string | null {
  const [itemId = null, another] = Object.keys(items)
  if (another) throw new Error(`商品只能给出一种道具: ${product_id}`)
  return itemId
}

export const ownedItemCount = ({ items }: ShopOverview, itemId: string | null): number =>
  items.find(({ item_id }) => item_id === itemId)?.owned ?? 0

export const monthCardProduct = ({ products }: ShopOverview): ShopProduct | null =>
  products.find((product) => productItemId(product) === monthCardItemId) ?? null

/** Returns the products, and owned items that are no longer sold. The month card is left out: it has its own panel. */
export function shopRows(overview: ShopOverview): ShopRow[] {
  const sold = overview.products.map((product): ShopRow => {
    const itemId = productItemId(product)
    const owned = ownedItemCount(overview, itemId)
    return { key: productKey(product), category: product.category, product, itemId, owned }
  })
  const delisted = overview.items
    .filter(({ item_id, owned }) => owned > 0 && !sold.some(({ itemId }) => itemId === item_id))
    .map(({ item_id: itemId, target, owned }): ShopRow => {
      const category = target === 'role' ? 'for_role' : 'account'
      return { key: itemKey(itemId), category, product: null, itemId, owned }
    })
  return [...sold, ...delisted].filter(({ itemId }) => itemId !== monthCardItemId)
}

export const groupShopRows = (rows: ShopRow[]) =>
  shopCategories
    .map((category) => ({ category, rows: rows.filter((row) => row.category === category) }))
    .filter((group) => group.rows.length > 0)

export function findShopRow(overview: ShopOverview, key: string): ShopRow | null {
  const listed = shopRows(overview).find((row) => row.key === key)
  if (listed) return listed
  const product = monthCardProduct(overview)
  if (key !== itemKey(monthCardItemId) && key !== (product && productKey(product))) return null
  const owned = ownedItemCount(overview, monthCardItemId)
  return { key, category: 'for_role', product, itemId: monthCardItemId, owned }
}

export const shopRowName = ({ product, itemId }: ShopRow): string =>
  product ? productName(product.product_id) : itemName(itemId ?? '')

export function shopRowSummary({ product, itemId }: ShopRow): string {
  if (!product || product.energy <= 0) return itemSummary(itemId ?? '')
  const hours = Math.floor(product.energy / 60)
  return translate('shop.summary_energy', { n: product.energy, hours }, hours)
}

export const shopRowIcon = ({ itemId }: ShopRow): string =>
  itemId === null ? 'energy' : itemId === monthCardItemId ? 'calendar' : 'gift'
