import type { DeliveryAppPayload, DeliveryMenuItem, DeliveryRestaurant } from '@/app/api/phone-records'
import {
  DELIVERY_FEE,
  DRINK_HOURS,
  FOOD_HOURS,
  KITCHENS,
  type Kitchen,
  type Offer,
} from '../../catalogue/businesses/delivery'
import { placeName } from '../../catalogue/places/city-plan'
import { CREATED, CREATIONS } from '../../catalogue/things/dishes'
import { DRINKS } from '../../catalogue/things/drinks'
import { itemOf } from '../../catalogue/things/items'
import { DAY, HOUR } from '../../ground/game-time'
import { say, type Locale } from '../../ground/words'
import type { World } from '../../memory'

const DRINK = 'tpl:drink.'
const SOLD_OUT = say('Sold out for today', '今天已售罄')
const CLOSED = say('Not taking orders at this hour', '现在不在接单时间')

const isWithin = ({ from, to }: typeof FOOD_HOURS, time: number) => time % DAY >= from * HOUR && time % DAY < to * HOUR

export const kitchenName = ({ name, place }: Kitchen) => name ?? placeName(place)

export const cookOf = ({ residents }: World, { cook }: Kitchen): string =>
  Object.values(residents).find(({ persona }) => persona === cook)?.name ?? ''

function offered(world: World, kitchen: Kitchen, offer: Offer, locale: Locale): DeliveryMenuItem {
  const { name, description, price } = itemOf(offer.item)
  const drinkId = offer.item.startsWith(DRINK) ? offer.item.slice(DRINK.length) : ''
  const [drink, creation] = [DRINKS[drinkId], CREATIONS[offer.item.replace(CREATED, '')]]
  const isOpen = isWithin(drink ? DRINK_HOURS : FOOD_HOURS, world.time)
  const hindrance = isOpen ? offer.soldOut && SOLD_OUT : CLOSED
  const list_price = offer.price ?? price
  const customer_price = list_price - (offer.discount ?? 0)
  return {
    restaurant_place_id: kitchen.place,
    restaurant_name: kitchenName(kitchen)[locale],
    food_template_id: offer.item,
    drink_id: drinkId,
    name: name[locale],
    category: drink ? 'alcohol' : 'dish',
    taste_tags: offer.tastes ?? [],
    effects: creation?.effects ?? [], // a drink's effects are known only after tasting it
    rarity: (drink ?? creation)?.rarity ?? '',
    available: !hindrance,
    unavailable_reason: hindrance?.[locale] ?? '',
    description: description[locale],
    strength: drink?.strength[locale] ?? '',
    list_price,
    customer_price,
    delivery_fee: DELIVERY_FEE,
    total_price: customer_price + DELIVERY_FEE,
  }
}

function restaurant(world: World, kitchen: Kitchen, menu: DeliveryMenuItem[], locale: Locale): DeliveryRestaurant {
  const prices = menu.flatMap((item) => (item.restaurant_place_id === kitchen.place ? item.total_price : []))
  const owner_name = kitchen.isCooksOwn ? cookOf(world, kitchen) : ''
  return {
    place_id: kitchen.place,
    name: kitchenName(kitchen)[locale],
    address: kitchen.address[locale],
    owner_name,
    player_owned: Boolean(owner_name),
    min_price: Math.min(...prices),
    max_price: Math.max(...prices),
    dish_count: prices.length,
  }
}

export function deliveryMenu(world: World, locale: Locale): DeliveryAppPayload {
  const menu = KITCHENS.flatMap((kitchen) => kitchen.offers.map((offer) => offered(world, kitchen, offer, locale)))
  return {
    menu,
    restaurants: KITCHENS.map((kitchen) => restaurant(world, kitchen, menu, locale)),
    campaigns: [],
    is_open: isWithin(FOOD_HOURS, world.time),
    open_hour: FOOD_HOURS.from,
    close_hour: FOOD_HOURS.to,
    bar_open_hour: DRINK_HOURS.from,
    bar_last_order_hour: DRINK_HOURS.to,
    delivery_fee: DELIVERY_FEE,
  }
}

export const menuItem = (world: World, locale: Locale, placeId: string, foodTemplateId: string) =>
  deliveryMenu(world, locale).menu.find(
    (item) => item.restaurant_place_id === placeId && item.food_template_id === foodTemplateId,
  )
