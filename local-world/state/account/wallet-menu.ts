import type { PlayerShopMenu, WalletGoodsOffer } from '@/app/api/wallet'
import { MARKET } from '../../catalogue/places/places'
import { GIFTS } from '../../catalogue/products'
import { itemOf } from '../../catalogue/things/items'
import type { Locale } from '../../ground/words'
import type { Resident, World } from '../../memory'
import { deliveryMenu } from '../phone/delivery-menu'

export const MOST_HELPINGS = 3

/** An item's index in this list is its `product_id`. */
export const GOODS = [...GIFTS.snacks, ...GIFTS.medicine]

export function addressesOf({ home, job, place }: Resident): PlayerShopMenu['addresses'] {
  const kinds = [
    ['home', home],
    ['work', job?.place],
    ['current', place],
  ] as const
  return [...new Set(kinds.flatMap(([, where]) => where ?? []))].map((destination_id) => ({
    destination_id,
    kinds: kinds.flatMap(([kind, where]) => (where === destination_id ? kind : [])),
  }))
}

export function playerShop(world: World, me: Resident, locale: Locale, withFood: boolean): PlayerShopMenu {
  function offer(item: string): WalletGoodsOffer {
    const { name, description, price } = itemOf(item)
    const shop = GIFTS.snacks.includes(item) && { shop_id: MARKET } // medicine has no shop
    return { product_id: GOODS.indexOf(item), ...shop, name: name[locale], description: description[locale], price }
  }
  return {
    ...(withFood && { food: deliveryMenu(world, locale).menu }),
    snacks: GIFTS.snacks.map(offer),
    medicine: GIFTS.medicine.map(offer),
    addresses: addressesOf(me),
    max_quantity: MOST_HELPINGS,
    food_loading: false,
  }
}
