import type { ShopPrice, ShopProduct } from '@/app/api/shop'
import { currentLocale, type Locale } from '@/app/messages/catalogue'

export const formatShopPrice = ({ currency, unit_amount }: ShopPrice, locale: Locale, quantity = 1): string =>
  new Intl.NumberFormat(locale, { style: 'currency', currency: currency.toUpperCase() }).format(
    (unit_amount * quantity) / 100,
  )

/** Empty for a product that has no price here. */
export const productPriceText = ({ apple_display_price, prices: [price] }: ShopProduct): string =>
  apple_display_price ?? (price ? formatShopPrice(price, currentLocale()) : '')
