/*
 * Lists the wares of the town with their category, way of pricing and usual price, and says which
 * stall or grocery trades in which of them. `ware` and `food` build the entries, `BY_NAME` holds
 * them under short names, and `wares` turns such names into the lots of `STALLS` and `GROCERY`. It
 * is all built once, when the module loads, so `BY_NAME` must stand above its users. The lists
 * share the same ware objects, and a change to one of them would be seen in each list that
 * contains it.
 */
import type { MarketRow } from '@/app/api/goods-market'
import type { EnumValue } from '@/app/labels/enum-labels'
import { say, type Pair } from '../../ground/words'
import { garment } from '../things/garments'
import { itemOf } from '../things/items'

/**
 * `key` identifies the ware and `item` the thing that is handed over. They are equal except for
 * the fine tomato, whose key ends in `#fine` so that it can have its own row and price beside the
 * plain tomato.
 */
export interface Ware extends Pick<MarketRow, 'key' | 'category' | 'pricing' | 'quality' | 'stocked'> {
  item: string
  base: number // its usual price
  rarity: EnumValue<'CardRarity'> | null // only for garments
}

/**
 * Later spreads win: the item's registered price and the plain defaults hold unless `more`
 * replaces them. The registry is asked even if `more` brings its own `base`, so the item must be
 * known there in any case.
 */
function ware(item: string, category: Ware['category'], pricing: Ware['pricing'], more: Partial<Ware> = {}): Ware {
  const plain = { quality: null, rarity: null, stocked: false }
  return { key: item, item, category, pricing, base: itemOf(item).price, ...plain, ...more }
}

/**
 * Ingredients float in price and are stocked unless told otherwise; the sea bass and the fine
 * tomato switch `stocked` off again.
 */
const food = (category: Ware['category'], name: string, more: Partial<Ware> = {}) =>
  ware(`tpl:ingredient.${name}`, category, 'floating', { stocked: true, ...more })

/** Clothes of one rarity must cost the same, because clients show them as one row. */
const BY_NAME = {
  egg: food('ingredient', 'egg'),
  rice: food('ingredient', 'rice'),
  flour: food('ingredient', 'flour'),
  tofu: food('ingredient', 'tofu'),
  chicken: food('ingredient', 'chicken'),
  pork: food('ingredient', 'pork'),
  beef: food('ingredient', 'beef'),
  fish: food('ingredient', 'fish'),
  bass: food('ingredient', 'sea_bass', { stocked: false }),
  greens: food('crop', 'vegetable'),
  potato: food('crop', 'potato'),
  tomato: food('crop', 'tomato'),
  fineTomato: food('crop', 'tomato', { key: 'tpl:ingredient.tomato#fine', quality: 'fine', base: 5, stocked: false }),
  hoodie: ware(garment(1, 1), 'clothing', 'fixed'),
  kit: ware(garment(7, 1), 'clothing', 'fixed'),
  coat: ware(garment(25, 2), 'clothing', 'floating', { rarity: 'rare' }),
  cotton: ware('tpl:misc.cotton', 'other', 'floating'),
  catFood: ware('tpl:daily_supply.cat_food', 'other', 'fixed', { stocked: true }),
  noodles: ware('tpl:food.noodle_soup', 'dish', 'derived'),
}

/**
 * Follows the order in which `BY_NAME` is written, so moving an entry there moves it here too.
 */
export const WARES: Ware[] = Object.values(BY_NAME)

/**
 * A misspelt name doesn't compile. A repeated name gives the same object again: ines lists the
 * hoodie five times among her 24 lots, so lots must be told apart by position, not by ware.
 */
const wares = (...names: (keyof typeof BY_NAME)[]): Ware[] => names.map((name) => BY_NAME[name])

export type Stance = EnumValue<'PriceStance'>
/**
 * Factors on a price: 10 becomes 9, 10 or 11.5. The result can be a fraction, so rounding is up to
 * the user. A stance added to the enum won't compile until it has a factor here.
 */
export const MARK_UPS: Record<Stance, number> = { cheaper: 0.9, at_market: 1, pricier: 1.15 }

/**
 * The names keep a `{name}` placeholder, which nothing in this module fills in; they aren't ready
 * to be shown as they stand.
 */
interface StallKind {
  name: Pair
  stance: Stance
  lots: Ware[] // in the order of the listings; a ware can occur repeatedly
}

/** The stalls of residents, by the owner's persona. */
export const STALLS: Record<string, StallKind> = {
  tomas: {
    name: say("{name}'s Barrow", '{name}的小推车'),
    stance: 'cheaper',
    lots: wares('fineTomato', 'tomato', 'greens', 'potato', 'egg', 'fish', 'bass', 'cotton'),
  },
  ines: {
    name: say("{name}'s Bits and Bobs", '{name}的百宝摊'),
    stance: 'pricier',
    // prettier-ignore
    lots: wares(
      'coat', 'hoodie', 'noodles', 'kit', 'cotton', 'hoodie', 'catFood', 'coat', 'rice', 'kit', 'flour', 'hoodie',
      'tofu', 'kit', 'fineTomato', 'hoodie', 'egg', 'kit', 'potato', 'hoodie', 'chicken', 'pork', 'beef', 'kit',
    ),
  },
  newcomer: {
    name: say("{name}'s Moving Sale", '{name}的搬家甩卖'),
    stance: 'at_market',
    lots: wares('hoodie', 'rice', 'catFood'),
  },
}

/** What the grocery shops of residents sell and buy: the same goods in each shop. */
export const GROCERY = {
  stance: 'pricier',
  buyback: 'eight_tenths',
  buybackShare: 0.8,
  sells: wares('egg', 'rice', 'flour', 'tofu', 'greens', 'tomato', 'potato', 'catFood'),
  buys: wares('egg', 'fish', 'greens', 'tomato', 'potato'),
} as const
