/** All dishes: the recipes that everybody knows, and those that residents invent. */
import type { EnumValue } from '@/app/labels/enum-labels'
import { say, type Pair } from '../../ground/words'
import { shelve, type Goods, type Item } from './item'

export interface Dish {
  name: Pair
  taste: Pair
  price: number
  needs: Goods[]
}

interface Recipe extends Dish {
  level: number // the cooking level that it requires; the lowest is 0
  minutes: number
}

export interface Creation extends Dish {
  rarity: EnumValue<'DishRarity'>
  effects: EnumValue<'BuffKind'>[]
}

/** Reads a list of ingredients: 'egg egg flour' means two eggs and one flour. */
function of(list: string): Goods[] {
  const words = list.split(' ')
  return [...new Set(words)].map((word) => [`tpl:ingredient.${word}`, words.filter((other) => other === word).length])
}

const recipe = (level: number, price: number, needs: string, name: Pair, taste: Pair): Recipe => ({
  name,
  taste,
  price,
  needs: of(needs),
  level,
  minutes: 15 + 10 * level,
})

const KNOWN: Record<string, Recipe> = {
  noodle_soup: recipe(
    0,
    14,
    'flour egg green_onion',
    say('Noodle soup with an egg', '鸡蛋汤面'),
    say('Warm all the way down.', '一路暖到胃里。'),
  ),
  fried_rice: recipe(
    0,
    15,
    'rice egg vegetable',
    say('Fried rice with peas', '豌豆炒饭'),
    say('Every grain on its own.', '粒粒分明。'),
  ),
  dumplings: recipe(
    2,
    22,
    'flour pork vegetable',
    say('Dumplings', '饺子'),
    say('Thin skins, much soup.', '皮薄汁多。'),
  ),
  tomato_stew: recipe(
    1,
    18,
    'tomato tomato potato onion',
    say('Tomato stew', '番茄炖菜'),
    say('Sour first, then sweet.', '先酸后甜。'),
  ),
  mushroom_toast: recipe(
    0,
    14,
    'flour vegetable garlic',
    say('Mushrooms on toast', '蘑菇烤面包'),
    say('Crisp, and a little of the forest.', '脆脆的，有点森林味。'),
  ),
  leek_pancakes: recipe(
    1,
    15,
    'flour green_onion oil',
    say('Leek pancakes', '韭菜饼'),
    say('Best too hot.', '烫嘴的时候最好吃。'),
  ),
  baked_fish: recipe(
    3,
    26,
    'fish garlic salt',
    say('Baked fish with lemon', '柠檬烤鱼'),
    say('Falls off the bone.', '一碰就离骨。'),
  ),
  pumpkin_curry: recipe(
    2,
    20,
    'vegetable rice chili',
    say('Pumpkin curry', '南瓜咖喱'),
    say('Mild, until it is not.', '起初温和，后劲十足。'),
  ),
  porridge: recipe(
    0,
    6,
    'rice',
    say('Rice porridge', '白粥'),
    say('Tastes of being looked after.', '有被人照顾的味道。'),
  ),
  cake: recipe(
    1,
    16,
    'flour egg egg sugar',
    say('Sponge cake', '鸡蛋糕'),
    say('Light as a day off.', '松软得像个休息日。'),
  ),
  mapo_tofu: recipe(
    2,
    19,
    'tofu chili soy_sauce',
    say('Spicy tofu', '麻婆豆腐'),
    say('Asks for more rice.', '特别下饭。'),
  ),
  beef_stew: recipe(
    3,
    32,
    'beef potato onion',
    say('Beef and potato stew', '土豆炖牛肉'),
    say('Better still tomorrow.', '隔夜更香。'),
  ),
}

const creation = (
  rarity: Creation['rarity'],
  price: number,
  needs: string,
  effects: Creation['effects'],
  name: Pair,
  taste: Pair,
): Creation => ({ name, taste, price, needs: of(needs), rarity, effects })

/** The dishes that residents invent, in this order. */
export const CREATIONS: Record<string, Creation> = {
  sunday_noodles: creation(
    'refined',
    24,
    'flour pork green_onion',
    ['stamina_recovery', 'mood_boost'],
    say("Auntie's Sunday Noodles", '姑妈的周日面'),
    say('The broth is begun on Friday.', '汤是周五就熬上的。'),
  ),
  golden_rice: creation(
    'common',
    18,
    'rice egg egg',
    ['satiety_saver'],
    say('Golden Rice', '黄金炒饭'),
    say('Every grain wears a coat of egg.', '每粒米都裹着蛋。'),
  ),
  harbour_pot: creation(
    'exquisite',
    42,
    'shrimp crab tofu',
    ['fishing_luck', 'exp_boost', 'sickness_resist'],
    say('Harbour Pot', '港湾一锅鲜'),
    say('The whole tide in one bowl.', '一碗装下整片潮水。'),
  ),
  cloud_cake: creation(
    'refined',
    22,
    'flour egg sugar',
    ['mood_boost'],
    say('Cloud Cake', '云朵蛋糕'),
    say('Has to be held down with a fork.', '得用叉子按住才不飘走。'),
  ),
  ember_buns: creation(
    'common',
    16,
    'flour chili pork',
    ['stamina_saver'],
    say('Ember Buns', '炭火辣包'),
    say('Quiet outside, loud inside.', '外面安静，里面热闹。'),
  ),
  moon_tart: creation(
    'legendary',
    60,
    'flour egg egg sugar',
    ['dish_research_luck', 'mood_boost'],
    say('Full Moon Tart', '满月挞'),
    say('People stop talking.', '吃的人都不说话了。'),
  ),
}

const FOOD = 'tpl:food.'
export const CREATED = 'tpl:food.custom.'

export const RECIPES = Object.fromEntries(Object.entries(KNOWN).map(([key, known]) => [FOOD + key, known]))

/** The restaurant's dishes. `MENU_NAMES` in the texts of everyday pastimes must have the same order. */
export const MENU = Object.keys(RECIPES).slice(0, 8)

const ON_A_PLATE = ['dumplings', 'mushroom_toast', 'leek_pancakes', 'baked_fish', 'ember_buns']

/**
 * Returns a dish's shop category, by which the client chooses a picture: a snack for `snacks_frozen`, a bowl for
 * `ready_meals`, and a plate if there is no category.
 */
function shelfOf({ needs }: Dish, key: string): string | undefined {
  if (needs.some(([item]) => item === 'tpl:ingredient.sugar')) return 'snacks_frozen'
  return ON_A_PLATE.includes(key) ? undefined : 'ready_meals'
}

const served = (dish: Dish, key: string): Item => ({
  name: dish.name,
  description: dish.taste,
  type: 'food',
  price: dish.price,
  category: shelfOf(dish, key),
  facts: { nutrition: Math.min(60, 15 + dish.price) },
})

export const DISHES = shelve(FOOD, KNOWN, served)

/** The dishes that residents invent. They are missing in the item registry, so the client requests them separately. */
export const OWN_DISHES = shelve(CREATED, CREATIONS, served)
