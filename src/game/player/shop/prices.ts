import type { ShopOverview, ShopPrice, ShopProduct } from '@/app/api/shop'
import { currentLocale, type Locale } from '@/app/messages/catalogue'
import { appStoreDisplayPrices } from '@/app/native/store-purchases'
import { reportError } from '@/app/telemetry/crash-reports'
import { createAsyncResource } from '@/game/core/stores/async-resource'

export const formatShopPrice = ({ currency, unit_amount }: ShopPrice, locale: Locale, quantity = 1): string =>
  new Intl.NumberFormat(locale, { style: 'currency', currency: currency.toUpperCase() }).format(
    (unit_amount * quantity) / 100,
  )

export const productPriceText = ({ apple_display_price, prices: [price] }: ShopProduct): string =>
  apple_display_price ?? (price ? formatShopPrice(price, currentLocale()) : '')

const appStoreIds = ({ products }: ShopOverview) => products.flatMap(({ apple_product_id }) => apple_product_id || [])

/** Loads the App Store's prices. An App Store product without a price is left out, because it can't be bought. */
export function useAppStorePrices() {
  const { data: prices, error, load } = createAsyncResource<ReadonlyMap<string, string>>(new Map())
  return {
    async askPrices(overview: ShopOverview): Promise<void> {
      const ids = appStoreIds(overview)
      if (!ids.length) return
      await load(() => appStoreDisplayPrices(ids))
      if (error.value) reportError(error.value, { stage: 'apple_catalog', errorClass: 'bug' })
    },

    withPrices(overview: ShopOverview): ShopOverview {
      if (!appStoreIds(overview).length) return overview
      const products = overview.products.flatMap((product) => {
        if (!product.apple_product_id) return product
        const apple_display_price = prices.value.get(product.apple_product_id)
        return apple_display_price ? { ...product, apple_display_price } : []
      })
      return { ...overview, products, purchasable: products.length > 0 }
    },
  }
}
