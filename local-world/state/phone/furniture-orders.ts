import type { FurnitureOrder, ShoppingAppPayload } from '@/app/api/phone-records'
import { FURNITURE_FEE, FURNITURE_ON_OFFER } from '../../catalogue/businesses/delivery'
import { addressOf, placeName } from '../../catalogue/places/city-plan'
import { WORKSHOP } from '../../catalogue/places/places'
import { warmthOf } from '../../catalogue/things/furniture'
import { itemOf, nameOf } from '../../catalogue/things/items'
import { MINUTE } from '../../ground/game-time'
import type { Locale } from '../../ground/words'
import type { Resident, World } from '../../memory'
import type { PieceOrder } from './order-records'

const minutesToMake = (item: string) => 60 + 10 * Math.round(itemOf(item).price / 5)

export function timetableOf({ item, at }: PieceOrder): [PieceOrder['status'], number][] {
  const begun = at + 20 * MINUTE
  const made = begun + minutesToMake(item) * MINUTE
  return [
    ['queued', at],
    ['making', begun],
    ['ready', made],
    ['delivering', made + 60 * MINUTE],
    ['delivered', made + 120 * MINUTE],
  ]
}

export const furnitureOrders = ({ time }: World, me: Resident, locale: Locale): FurnitureOrder[] =>
  me.orders.furniture.toReversed().map((order) => {
    const { price, name } = itemOf(order.item)
    const required_seconds = minutesToMake(order.item) * MINUTE
    const begun = new Map(timetableOf(order)).get('making') ?? order.at
    const service_price = Math.round(price * 0.4)
    return {
      id: String(order.id),
      name: name[locale],
      workshop_name: placeName(WORKSHOP)[locale],
      status: order.status,
      destination_name: addressOf(me.home)[locale],
      worked_seconds: Math.min(required_seconds, Math.max(0, Math.floor(time - begun))),
      required_seconds,
      material_price: price - service_price,
      service_price,
      delivery_price: FURNITURE_FEE,
    }
  })

export const furnitureCatalogue = (locale: Locale): ShoppingAppPayload => ({
  furniture: FURNITURE_ON_OFFER.map((template_id) => ({
    template_id,
    name: nameOf(template_id)[locale],
    warmth: warmthOf(template_id),
    production_minutes: minutesToMake(template_id),
  })),
  workshops: [{ place_id: WORKSHOP, name: placeName(WORKSHOP)[locale] }],
  delivery_fee: FURNITURE_FEE,
})
