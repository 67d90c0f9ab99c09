import type { BusinessKind, SignatureDish, SignatureDrink, TastedDrink } from '@/app/api/business-records'
import { NEWCOMER_EXTRAS } from '../../catalogue/belongings'
import { DISH_LIMIT, MIXER_COST, MIXES, PANTRY } from '../../catalogue/businesses/shop-fittings'
import { CREATED, CREATIONS } from '../../catalogue/things/dishes'
import { DRINKS } from '../../catalogue/things/drinks'
import { itemOf, nameOf } from '../../catalogue/things/items'
import { dayOf } from '../../ground/game-time'
import type { Locale } from '../../ground/words'
import type { Resident, World } from '../../memory'
import { shopBooks } from './shop-books'

/** Splits a total into `among` whole numbers, and returns the one at `place`. The first ones get the remainder. */
export const shareOut = (total: number, among: number, place: number): number =>
  Math.floor(total / among) + (place < total % among ? 1 : 0)

/** How many customers the resident's shop had in the last seven days. */
function servedIn(world: World, me: Resident, kind: BusinessKind): number | null {
  const shop = me.shops.find((one) => one.kind === kind)
  return shop ? shopBooks(world, me, shop).days.reduce((sum, { served }) => sum + served, 0) : null
}

/** How many of one dish or drink were sold: the customers are split evenly among all that is on sale. */
function salesOf(served: number | null, onSale: string[], key: string): number {
  return served && onSale.includes(key) ? shareOut(served, onSale.length, onSale.indexOf(key)) : 0
}

const servable = (key: string) =>
  Math.min(...CREATIONS[key]!.needs.map(([item, quantity]) => Math.floor((PANTRY[item] ?? 0) / quantity)))

const restaurantOf = ({ shops }: Resident) => shops.find(({ kind }) => kind === 'restaurant')

/** Newcomers start with dishes learnt from their aunt. Locals who own a restaurant can cook these dishes too. */
export const dishesOf = (me: Resident): string[] =>
  me.persona === 'newcomer' || !restaurantOf(me) ? me.dishes : [...new Set([...NEWCOMER_EXTRAS.dishes, ...me.dishes])]

function madeUpOn({ ledger }: World, { id }: Resident, key: string): number {
  if (NEWCOMER_EXTRAS.dishes.includes(key)) return 0
  const first = ledger.things.find(({ who, item, why }) => who === id && item === CREATED + key && why === 'made')
  return first ? dayOf(first.at) : 0
}

export function signatureDishes(world: World, me: Resident, locale: Locale): SignatureDish[] {
  const served = servedIn(world, me, 'restaurant')
  const keys = dishesOf(me)
  // A new dish joins the menu a day later. Otherwise it would show sales as soon as it is invented.
  const lastDay = restaurantOf(me)?.bookedDay ?? 0
  const menu = keys.filter((key) => madeUpOn(world, me, key) < lastDay).slice(0, DISH_LIMIT)
  return keys.map((key) => {
    const { name, taste, price, rarity, effects, needs } = CREATIONS[key]!
    return {
      recipe_id: key,
      dish_name: name[locale],
      description: taste[locale],
      rarity,
      effects,
      price,
      listed: menu.includes(key),
      gross_margin: price - needs.reduce((sum, [item, quantity]) => sum + itemOf(item).price * quantity, 0),
      sold_7d: salesOf(served, menu.filter(servable), key),
      servable: servable(key),
      missing_ingredients: needs
        .map(([item, quantity]) => ({ name: nameOf(item)[locale], quantity: quantity - (PANTRY[item] ?? 0) }))
        .filter(({ quantity }) => quantity > 0),
    }
  })
}

const glassesLeft = (key: string) => Math.floor(MIXES[key]!.spirit.portions / MIXES[key]!.portions)

export function signatureDrinks(world: World, me: Resident, locale: Locale): SignatureDrink[] {
  const served = servedIn(world, me, 'bar')
  return me.drinks.own.map((key) => {
    const { name, description, price, rarity, effects } = DRINKS[key]!
    const { spirit, portions, mixers } = MIXES[key]!
    const short = portions - spirit.portions
    return {
      drink_id: key,
      name: name[locale],
      description: description[locale],
      rarity,
      effects,
      price,
      listed: served !== null,
      recipe: `${spirit.name[locale]} × ${portions} · ${mixers[locale]}`,
      gross_margin: price - MIXER_COST - 2 * portions,
      sold_7d: salesOf(served, me.drinks.own.filter(glassesLeft), key),
      glasses_left: glassesLeft(key),
      missing_spirits: short > 0 ? [{ name: spirit.name[locale], quantity: short }] : [],
    }
  })
}

/** A resident who has tasted a drink knows only the first of its effects. */
export const tastedDrinks = ({ drinks }: Resident, locale: Locale): TastedDrink[] =>
  drinks.tasted.map((key) => ({
    drink_id: key,
    name: DRINKS[key]!.name[locale],
    effects: DRINKS[key]!.effects.slice(0, 1),
  }))
