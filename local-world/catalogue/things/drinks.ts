/** The bar's drinks. They are not in the item registry: the client requests each of them when it needs it. */
import type { EnumValue } from '@/app/labels/enum-labels'
import { say, type Pair } from '../../ground/words'
import { shelve } from './item'

/**
 * Only the name, description and price go into the catalogue item. Code that needs the strength,
 * rarity or effects has to read them from DRINKS, by the key without the prefix.
 */
export interface Drink {
  name: Pair
  description: Pair
  strength: Pair
  price: number
  rarity: EnumValue<'DrinkRarity'>
  effects: EnumValue<'DrinkEffectKind'>[]
}

const LIGHT = say('Light', '低度')
const MEDIUM = say('Medium', '中度')

export const DRINKS: Record<string, Drink> = {
  willow_fizz: {
    name: say('Willow Fizz', '柳梢气泡'),
    description: say('Mint, lime and a breeze.', '薄荷、青柠和一阵风。'),
    strength: LIGHT,
    price: 16,
    rarity: 'common',
    effects: ['refreshing'],
  },
  lantern_glow: {
    name: say('Lantern Glow', '灯笼微光'),
    description: say('Red below, gold above.', '下面红，上面金。'),
    strength: MEDIUM,
    price: 22,
    rarity: 'refined',
    effects: ['warming', 'talkative'],
  },
  last_bus: {
    name: say('The Last Bus', '末班车'),
    description: say('Makes you miss it.', '喝了就赶不上了。'),
    strength: say('Strong', '高度'),
    price: 28,
    rarity: 'exquisite',
    effects: ['bold', 'sleepy'],
  },
  plum_rain: {
    name: say('Plum Rain', '梅雨'),
    description: say('Sour, sweet and slow.', '酸酸甜甜，慢慢下。'),
    strength: LIGHT,
    price: 18,
    rarity: 'common',
    effects: ['relaxing'],
  },
}

/**
 * Gives ids such as tpl:drink.willow_fizz. No category is set, and items.ts makes these items
 * available to itemOf without adding them to REGISTERED.
 */
export const GLASSES = shelve('tpl:drink.', DRINKS, ({ name, description, price }) => ({
  name,
  description,
  price,
  type: 'alcohol',
}))

/**
 * Full ids in the order in which DRINKS lists them, from tpl:drink.willow_fizz to
 * tpl:drink.plum_rain.
 */
export const DRINK_LIST = Object.keys(GLASSES)
