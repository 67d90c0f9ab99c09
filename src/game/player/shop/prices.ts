import type { ShopOverview, ShopPrice, ShopProduct } from '@/app/api/shop'
import { currentLocale, type Locale } from '@/app/messages/catalogue'
import { appStoreDisplayPrices } from '@/app/native/store-purchases'
import { reportError } from '@/app/telemetry/crash-reports'

export const formatShopPrice = ({ currency, unit_amount }: ShopPrice, locale: Locale, quantity = 1): string =>
  new Intl.NumberFormat(locale, { style: 'currency', currency: currency.toUpperCase() }).format(
    (unit_amount * quantity) / 100,
  )

/** Empty for a product that has no price here. */
export const productPriceText = ({ apple_display_price, prices: [price] }: ShopProduct): string =>
  apple_display_price ?? (price ? formatShopPrice(price, currentLocale()) : '')

/** What the App Store does not price cannot be bought there. */
export async function withAppStorePrices(overview: ShopOverview, onLost: () => void): Promise<ShopOverview> {
  const ids = overview.products.flatMap(({ apple_product_id }) => apple_product_id || [])
  if (!ids.length) return overview
  const prices = await appStoreDisplayPrices(ids).catch((error: unknown) => {
    reportError(error, { stage: 'apple_catalog', errorClass: 'bug' })
    onLost()
    return new Map<string, string>()
  })
  const products = overview.products.flatMap((product) => {
    if (!product.apple_product_id) return product
    const apple_display_price = prices.get(product.apple_product_id)
    return apple_display_price ? { ...product, apple_display_price } : []
  })
  return { ...overview, products, purchasable: products.length > 0 }
}
