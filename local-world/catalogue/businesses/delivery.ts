/*
 * Describes what can be ordered to the door: kitchens with their menus, the hours and fees of
 * delivery, the couriers, and furniture. An offer names its item by template id and states only
 * what departs from the item's usual data, such as a price of its own or a discount. Food offers
 * are built by `dish`, while the bar's drinks are mapped from bare keys and so have no tastes.
 * `FIRST_ORDERS` refers back to these lists: its meal is on the restaurant's menu and its piece is
 * among the furniture on display, so removing either from its list would leave a first order for
 * something not on offer.
 */
import type { EnumValue } from '@/app/labels/enum-labels'
import { say, type Pair } from '../../ground/words'
import { BAR, COURTYARD, ICE_CREAM, RESTAURANT } from '../places/places'

export interface Offer {
  item: string
  tastes?: EnumValue<'TastePreference'>[]
  price?: number // if it differs from the item's usual price
  discount?: number
  soldOut?: true
}

export interface Kitchen {
  place: string
  name?: Pair // if it differs from the place's name
  address: Pair
  cook?: string // the persona of the local who cooks
  /**
   * The cook's name doesn't tell this: mei cooks both in the courtyard and in the restaurant, but
   * only the courtyard kitchen is marked as her own.
   */
  isCooksOwn?: true
  offers: Offer[]
}

export const DELIVERY_FEE = 3
export const FOOD_HOURS = { from: 6, to: 23 }
/**
 * Both windows close at 23, but drinks open five hours later, so an order at 8 can hold food only.
 */
export const DRINK_HOURS = { from: 11, to: 23 }
/**
 * One entry is `null`, so whoever takes a courier from this list must handle a delivery without a
 * name.
 */
export const COURIERS = [say('Swift Lou', '飞毛腿小陆'), say('Pedal Pat', '单车阿派'), null]

/**
 * `more` comes last and wins over the other fields; left out, it adds nothing. The key may contain
 * dots: `custom.moon_tart` becomes `tpl:food.custom.moon_tart`.
 */
const dish = (key: string, tastes: Offer['tastes'], more?: Partial<Offer>): Offer => ({
  item: `tpl:food.${key}`,
  tastes,
  ...more,
})

export const KITCHENS: Kitchen[] = [
  {
    place: COURTYARD,
    name: say('The Courtyard Table', '院子里的小桌'),
    address: say('Willow Court, by the tree', '柳苑大树下'),
    cook: 'mei',
    isCooksOwn: true,
    offers: [
      dish('custom.ember_buns', ['spicy', 'rich']),
      dish('custom.cloud_cake', ['sweet', 'light']),
      dish('custom.harbour_pot', ['savory', 'rich'], { soldOut: true }),
      dish('custom.moon_tart', ['sweet'], { price: 320 }),
    ],
  },
  {
    place: RESTAURANT,
    address: say('4 Willow Street', '柳树街4号'),
    cook: 'mei',
    offers: [
      dish('noodle_soup', ['savory', 'light']),
      dish('dumplings', ['savory'], { discount: 4 }),
      dish('fried_rice', ['savory']),
      dish('tomato_stew', ['sour', 'sweet']),
      dish('mushroom_toast', ['light']),
      dish('leek_pancakes', ['savory', 'rich']),
      dish('baked_fish', ['sour', 'light']),
      dish('pumpkin_curry', ['spicy', 'rich']),
    ],
  },
  {
    place: ICE_CREAM,
    address: say('9 Lantern Row', '灯笼街9号'),
    cook: 'rosa',
    offers: [dish('ice_cream', ['sweet']), dish('cake', ['sweet', 'light']), dish('lemonade', ['sour', 'sweet'])],
  },
  {
    place: BAR,
    address: say('The edge of Forest Park', '森林公园边'),
    offers: ['willow_fizz', 'plum_rain', 'lantern_glow', 'last_bus'].map((key) => ({ item: `tpl:drink.${key}` })),
  },
]

export const FURNITURE_FEE = 10

/** The Shopping app only displays these pieces. Residents order no furniture but `FIRST_ORDERS.piece`. */
export const FURNITURE_ON_OFFER = [
  'round_plant',
  'floor_lamp',
  'red_rug',
  'decorative_chair',
  'coffee_table',
  'bonsai',
  'display_cabinet',
  'aquarium',
].map((key) => `tpl:furniture.${key}`)

/** What a newcomer has ordered on the way to the city. */
export const FIRST_ORDERS = {
  meal: { restaurant_place_id: RESTAURANT, food_template_id: 'tpl:food.noodle_soup' },
  piece: 'tpl:furniture.round_plant',
}
