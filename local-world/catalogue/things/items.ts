/*
 * Joins the items of all the catalogue's tables and finds them by id. The tables are merged once,
 * on loading, and a later table wins if two share an id.
 */
import { fill, say, type Pair } from '../../ground/words'
import { BY_RARITY, CARDS } from './cards'
import { DISHES, OWN_DISHES } from './dishes'
import { GLASSES } from './drinks'
import { FURNITURE } from './furniture'
import { CLOTHES } from './garments'
import { GOODS } from './goods'
import type { Item } from './item'

/**
 * Cards carry no price of their own; it follows from the rarity, so a legendary card costs 200.
 */
const cards = CARDS.map(({ template_id, name, description, rarity }): [string, Item] => [
  template_id,
  {
    name: fill(say('Card · {name}', '卡牌·{name}'), { name }),
    description,
    type: 'card',
    price: BY_RARITY[rarity].price,
    facts: { rarity },
  },
])

export const REGISTERED: Record<string, Item> = {
  ...GOODS,
  ...DISHES,
  ...CLOTHES,
  ...FURNITURE,
  ...Object.fromEntries(cards),
}

/**
 * Wider than REGISTERED: residents' dishes and drinks can be looked up too.
 */
const ITEMS = new Map(Object.entries({ ...REGISTERED, ...OWN_DISHES, ...GLASSES }))

/**
 * Throws on an unknown id, so callers never have to handle a missing item.
 */
export function itemOf(id: string): Item {
  const item = ITEMS.get(id)
  if (!item) throw new Error(`The catalogue has no ${id}`)
  return item
}

export const nameOf = (id: string): Pair => itemOf(id).name
