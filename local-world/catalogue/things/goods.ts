/*
 * Turns tables of plain rows into the catalogue's everyday items, from vegetables to appliances.
 * Each table has its own id prefix, item type and, for ingredients, shop category; shelve builds
 * the ids and itemsOf turns the rows into items. Some rows carry extra values at their end, which
 * the common conversion ignores and other code here picks out by position: the rarity and weight
 * of seafood for the list of catches, the nutrition and category of snacks for their items.
 */
import type { EnumValue } from '@/app/labels/enum-labels'
import { say, type Pair } from '../../ground/words'
import { shelve, type Item } from './item'

/**
 * The part that all tables share. Longer rows begin with the same three values, so itemsOf can
 * read any of them.
 */
type Row = [price: number, name: Pair, description: Pair]

/**
 * The recipes in dishes.ts name ingredients by these keys, in plain strings that the compiler does
 * not compare with the tables. A key renamed here, or in the other ingredient tables, has to be
 * renamed there as well.
 */
const VEGETABLES: Record<string, Row> = {
  vegetable: [3, say('Greens', '青菜'), say('Picked this morning, or so the sign says.', '牌子上说是今早摘的。')],
  tomato: [3, say('Tomato', '番茄'), say('Still smells of the vine.', '还带着藤的味道。')],
  potato: [2, say('Potato', '土豆'), say('Patient, and good at everything.', '耐放，怎么做都行。')],
  onion: [2, say('Onion', '洋葱'), say('A good excuse for tears.', '想哭时的好借口。')],
  green_onion: [1, say('Spring onion', '葱'), say('The last thing to go into the bowl.', '最后撒进碗里的那一把。')],
  garlic: [1, say('Garlic', '蒜'), say('One clove means three.', '说放一瓣，其实是三瓣。')],
  chili: [2, say('Chili', '辣椒'), say('The small ones mean it.', '越小的越认真。')],
}

/**
 * All rows get the category meat_seafood, including egg and tofu.
 */
const MEAT: Record<string, Row> = {
  egg: [2, say('Egg', '鸡蛋'), say('Half of every breakfast.', '半顿早饭就靠它。')],
  chicken: [8, say('Chicken', '鸡肉'), say('Enough for two, or one and a cat.', '够两个人吃，或一人一猫。')],
  pork: [9, say('Pork', '猪肉'), say('Three parts lean, one part joy.', '三分肥，七分瘦。')],
  beef: [14, say('Beef', '牛肉'), say('Wants a slow fire and a free afternoon.', '要小火，还要一个闲下午。')],
  tofu: [3, say('Tofu', '豆腐'), say('Agrees with any sauce.', '跟什么酱都合得来。')],
}

/**
 * The key sugar has a second use: dishes.ts puts each dish that needs tpl:ingredient.sugar into
 * snacks_frozen.
 */
const STAPLES: Record<string, Row> = {
  rice: [2, say('Rice', '大米'), say('Rinse it twice.', '记得淘两遍。')],
  flour: [2, say('Flour', '面粉'), say('Gets everywhere.', '总会沾得到处都是。')],
  oil: [2, say('Cooking oil', '食用油'), say('Pressed down the road.', '街那头的作坊榨的。')],
  salt: [1, say('Salt', '盐'), say('From the pans by the beach.', '海边盐田晒的。')],
  sugar: [2, say('Sugar', '糖'), say('For cakes and bad days.', '做蛋糕用，心情不好也用。')],
  soy_sauce: [2, say('Soy sauce', '酱油'), say('A summer in the sun, bottled.', '晒足了一个夏天。')],
}

/**
 * Adds its two values after those of a Row, so that the positions of price, name and description
 * stay the same.
 */
type Catch = [...Row, rarity: EnumValue<'CatchRarity'>, kg: number]

const SEAFOOD: Record<string, Catch> = {
  fish: [7, say('Fish', '鱼'), say('It was bigger in the water.', '在水里的时候更大。'), 'common', 0.8],
  kelp: [2, say('Kelp', '海带'), say('Put up quite a fight.', '拉上来还挺费劲。'), 'common', 0.4],
  shrimp: [8, say('Shrimp', '虾'), say('Mostly whiskers.', '大半是须。'), 'common', 0.1],
  sea_bass: [16, say('Sea bass', '海鲈鱼'), say('Silver, and knows it.', '一身银光，很是得意。'), 'uncommon', 2],
  crab: [18, say('Crab', '螃蟹'), say('Caught the hook, it says.', '它说是它夹住了钩。'), 'uncommon', 0.6],
  squid: [15, say('Squid', '鱿鱼'), say('Signs everything in ink.', '走到哪儿都留墨宝。'), 'uncommon', 0.9],
  yellow_croaker: [
    40,
    say('Yellow croaker', '大黄鱼'),
    say('Gold, if caught at night.', '夜里钓的才金黄。'),
    'rare',
    1.5,
  ],
  lobster: [60, say('Lobster', '龙虾'), say('Came in full armour.', '披挂整齐地来了。'), 'rare', 1.2],
  bluefin_tuna: [
    220,
    say('Bluefin tuna', '蓝鳍金枪鱼'),
    say('Nobody will believe it.', '说出去没人信。'),
    'legendary',
    60,
  ],
}

/**
 * Must match the key broken_boot in ODDS_AND_ENDS and the prefix tpl:misc. in GOODS; otherwise
 * itemOf throws for this catch.
 */
export const OLD_BOOT = 'tpl:misc.broken_boot'

/**
 * Takes only the fourth and fifth value of each seafood row and adds the item's id, so fish
 * becomes tpl:ingredient.fish, common, 0.8 kg. The prefix must be the one under which GOODS
 * shelves the seafood. The boot is added by hand because it is not an ingredient and its row has
 * no rarity or weight. Without as const, its rarity would widen to string.
 */
export const CATCHES = [
  ...Object.entries(SEAFOOD).map(([key, [, , , rarity, kg]]) => ({ item: `tpl:ingredient.${key}`, rarity, kg })),
  { item: OLD_BOOT, rarity: 'common' as const, kg: 0.7 },
]

/**
 * Here the category stands in the row, since drinks and frozen snacks share one table.
 */
const SNACKS: Record<string, [...Row, nutrition: number, category: string]> = {
  coffee: [6, say('Coffee', '咖啡'), say('The morning, in a cup.', '一杯装着的早晨。'), 4, 'drinks'],
  lemonade: [4, say('Lemonade', '柠檬汽水'), say('With a marble in the neck.', '瓶口有颗弹珠。'), 4, 'drinks'],
  ice_cream: [9, say('Ice cream', '冰淇淋'), say('Will not wait.', '它可不等人。'), 10, 'snacks_frozen'],
  chips: [5, say('Crisps', '薯片'), say('Half air, all gone.', '半袋空气，一会儿就没。'), 10, 'snacks_frozen'],
  biscuits: [5, say('Biscuits', '饼干'), say('For guests, in theory.', '理论上是留给客人的。'), 12, 'snacks_frozen'],
}

const MEDICINE: Record<string, Row> = {
  cold_remedy: [12, say('Cold remedy', '感冒药'), say('With warm water and an early night.', '温水送服，早点睡。')],
  stomach_drops: [10, say('Stomach drops', '胃药'), say('For the day after hot pot.', '火锅第二天用得上。')],
}

const SUPPLIES: Record<string, Row> = {
  cat_food: [6, say('Cat food', '猫粮'), say('The bag can be heard from two streets.', '袋子一响，隔两条街都听得见。')],
  soap: [3, say('Soap', '肥皂'), say('Smells of clean sheets.', '有晒过的床单味。')],
  pesticide: [8, say('Bug spray', '杀虫剂'), say('For lodgers who pay no rent.', '专治不交房租的住户。')],
}

const APPLIANCES: Record<string, Row> = {
  tv: [600, say('Television', '电视'), say('Forty channels and the weather.', '四十个频道，外加天气预报。')],
  washing_machine: [500, say('Washing machine', '洗衣机'), say('Keeps one sock as its fee.', '每次收一只袜子当工钱。')],
  computer: [900, say('Computer', '电脑'), say('For work, it was said.', '买的时候说是为了工作。')],
  air_conditioner: [800, say('Air conditioner', '空调'), say('Spring at the push of a button.', '一按就是春天。')],
  vacuum_cleaner: [200, say('Vacuum cleaner', '吸尘器'), say("The cat's oldest enemy.", '猫的宿敌。')],
  robot_vacuum: [450, say('Robot vacuum', '扫地机器人'), say('Lives under the sofa.', '常住沙发底下。')],
}

/**
 * The boot is sold as an item from here, while its rarity and weight as a catch stand in CATCHES.
 */
const ODDS_AND_ENDS: Record<string, Row> = {
  cotton: [4, say('Cotton', '棉花'), say('A shirt, eventually.', '总有一天会是件衬衫。')],
  indigo: [5, say('Indigo', '蓝草'), say('Green leaves, blue hands.', '叶子是绿的，手是蓝的。')],
  broken_boot: [1, say('Old boot', '破靴子'), say('The other one is still out there.', '另一只还在海里。')],
}

/**
 * The first call fixes what a whole table has in common, and the function that it returns converts
 * one row at a time. The unknown rest in the parameter type admits the longer rows of seafood and
 * snacks. Without a category argument, the item's category is undefined.
 */
const itemsOf =
  (type: Item['type'], category?: string) =>
  ([price, name, description]: [...Row, ...unknown[]]): Item => ({ name, description, type, price, category })

/**
 * Four tables share the prefix tpl:ingredient., so a key may stand in only one of them: a later
 * spread would silently replace the earlier item. Snacks share tpl:food. with the dishes, which
 * items.ts spreads after these goods. For snacks, row[4] is the category and row[3] the nutrition:
 * coffee gets drinks and 4.
 */
export const GOODS: Record<string, Item> = {
  ...shelve('tpl:ingredient.', VEGETABLES, itemsOf('ingredient', 'vegetables')),
  ...shelve('tpl:ingredient.', MEAT, itemsOf('ingredient', 'meat_seafood')),
  ...shelve('tpl:ingredient.', STAPLES, itemsOf('ingredient', 'staple_seasoning')),
  ...shelve('tpl:ingredient.', SEAFOOD, itemsOf('ingredient', 'fishing_catch')),
  ...shelve('tpl:food.', SNACKS, (row) => ({ ...itemsOf('food', row[4])(row), facts: { nutrition: row[3] } })),
  ...shelve('tpl:medicine.', MEDICINE, itemsOf('medicine')),
  ...shelve('tpl:daily_supply.', SUPPLIES, itemsOf('daily_supply')),
  ...shelve('tpl:appl.', APPLIANCES, itemsOf('appliance')),
  ...shelve('tpl:misc.', ODDS_AND_ENDS, itemsOf('misc')),
}
