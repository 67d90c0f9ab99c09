/** The collectible cards: six sets of six, from common to legendary. Each card has a picture in art/cards/. */
import type { EnumValue } from '@/app/labels/enum-labels'
import { say, type Locale, type Pair } from '../../ground/words'

/**
 * The key becomes the last part of the card's template_id, after the key of its set, so it has to
 * be unique within its set but not across sets. Both texts hold English and Chinese.
 */
type Card = [key: string, name: Pair, description: Pair]

/**
 * A card's rarity comes from its place in its set, not from its own row. In cats, the first three
 * cards (ginger, parcel, calico) are common, night_watch is rare, duke is epic and lucky is
 * legendary. Swapping two rows can therefore change rarities, and with them the prices in
 * items.ts. A seventh card in a set would get undefined as its rarity, and items.ts would throw on
 * loading when it looks up the price.
 */
const RARITIES: EnumValue<'CardRarity'>[] = ['common', 'common', 'common', 'rare', 'epic', 'legendary']

/**
 * The order of the sets, and of the cards in each, is the order in which cardSets returns them.
 * Both keys are built into the template ids, so a changed key makes a different item.
 */
const SETS: [key: string, name: Pair, cards: Card[]][] = [
  [
    'cats',
    say('Cats', '猫咪'),
    [
      ['ginger', say('Ginger', '大橘'), say('The wool started it.', '是毛线先动的手。')],
      ['parcel', say('Special Delivery', '箱中猫'), say('If it fits, it is his.', '装得下，就是他的。')],
      ['calico', say('Calico', '三花'), say('Has not seen any fish.', '没见过什么鱼。')],
      ['night_watch', say('Night Watch', '守夜猫'), say('Knows every roof in town.', '全城的屋顶都认得。')],
      ['duke', say('The Duke', '公爵'), say('Dresses for dinner, four times a day.', '每天盛装用餐四次。')],
      ['lucky', say('Lucky Cat', '招财猫'), say('Waves, and the money comes in.', '招招手，钱就来了。')],
    ],
  ],
  [
    'dogs',
    say('Dogs', '狗狗'),
    [
      ['shiba', say('Shiba', '柴犬'), say('Heard you. Thinking about it.', '听见了，正在考虑。')],
      ['beagle', say('Beagle', '比格'), say('Buried the other one somewhere.', '另一根不知埋在哪儿了。')],
      ['pug', say('Pug', '巴哥'), say('Worried about the ball.', '很担心那个球。')],
      ['husky', say('Husky', '哈士奇'), say('Sings from the first snow on.', '从初雪起就开始唱歌。')],
      ['dalmatian', say('Fire Chief', '消防队长'), say('First at every barbecue.', '哪里烧烤，哪里有他。')],
      ['poodle', say('Her Majesty', '女王陛下'), say('Takes you for a walk at five.', '五点钟准时遛你。')],
    ],
  ],
  [
    'wardrobe',
    say('Wardrobe', '衣橱'),
    [
      ['straw_hat', say('Straw Hat', '草帽'), say('Still smells of last summer.', '还有去年夏天的味道。')],
      ['rain_boots', say('Rain Boots', '雨靴'), say('Never walk round a puddle again.', '再也不用绕开水坑。')],
      ['jumper', say("Grandma's Jumper", '奶奶的毛衣'), say('You will grow into it.', '长长就合身了。')],
      ['tailcoat', say('Tailcoat', '燕尾服'), say('Conducts by itself.', '自己就会指挥。')],
      ['silk_robe', say('Silk Robe', '锦袍'), say('Three winters at the loom.', '织了整整三个冬天。')],
      ['starlight_gown', say('Starlight Gown', '星光礼裙'), say('To be back by midnight.', '午夜之前须归还。')],
    ],
  ],
  [
    'birds',
    say('Birds', '鸟类'),
    [
      ['sparrow', say('Sparrow', '麻雀'), say('Are you finishing that?', '那个你还吃吗？')],
      ['robin', say('Robin', '知更鸟'), say('Up before the baker.', '起得比面包师还早。')],
      ['kingfisher', say('Kingfisher', '翠鸟'), say('A blue streak over the river.', '河面上的一道蓝光。')],
      ['owl', say('Owl', '猫头鹰'), say('Has read the whole library.', '图书馆的书都读完了。')],
      ['crane', say('Crane', '丹顶鹤'), say('Has another leg, somewhere.', '另一条腿也是有的。')],
      ['peacock', say('Peacock', '孔雀'), say('Oh, this old thing?', '随便穿穿而已。')],
    ],
  ],
  [
    'midnight_bites',
    say('Midnight Bites', '夜宵'),
    [
      ['skewers', say('Skewers', '烤串'), say('Just one more, three times.', '最后一串，说了三遍。')],
      ['buns', say('Steamed Buns', '小笼包'), say('Mind the soup inside.', '小心里面的汤。')],
      ['milk_tea', say('Milk Tea', '珍珠奶茶'), say('The last pearl never comes.', '最后一颗总吸不上来。')],
      ['noodles', say('Noodles', '深夜拉面'), say('Tastes best after the last bus.', '末班车之后最好吃。')],
      ['pudding', say('Pudding', '布丁'), say("It had somebody else's name on it.", '上面写着别人的名字。')],
      ['hot_pot', say('Hot Pot', '鸳鸯锅'), say('Nobody goes home before dawn.', '不到天亮不散席。')],
    ],
  ],
  [
    'beasts',
    say('Beasts', '异兽'),
    [
      ['moon_rabbit', say('Moon Rabbit', '玉兔'), say('Works nights.', '常年上夜班。')],
      [
        'tortoise',
        say('Mountain Tortoise', '驮山龟'),
        say('The hill was elsewhere last year.', '那座山去年不在这儿。'),
      ],
      ['sky_whale', say('Sky Whale', '鲲'), say('Where the rain comes from.', '雨就是这么来的。')],
      ['fox', say('Nine-tailed Fox', '九尾狐'), say('One tail for every secret.', '一条尾巴一个秘密。')],
      ['phoenix', say('Phoenix', '凤凰'), say('Always starts again on Monday.', '每逢周一重新开始。')],
      ['dragon', say('River Dragon', '青龙'), say('The city was built round his nap.', '这座城是绕着他的午觉建的。')],
    ],
  ],
]

/**
 * Flattens the sets into one list, in which each card knows its set. For example, the fifth row of
 * cats has place 4 and becomes card.cats.duke with the rarity epic. Names and descriptions stay in
 * both languages here; cardSets picks one of them later.
 */
export const CARDS = SETS.flatMap(([set, setName, cards]) =>
  cards.map(([key, name, description], place) => ({
    template_id: `card.${set}.${key}`,
    set,
    setName,
    rarity: RARITIES[place]!,
    name,
    description,
  })),
)

/**
 * The rarer the card, the higher its price and the lower its odds: from 8 and 10 for common to 200
 * and 1 for legendary. The Record type makes the compiler ask for an entry for each rarity.
 * items.ts takes the price of a card's item from here.
 */
export const BY_RARITY: Record<EnumValue<'CardRarity'>, { price: number; odds: number }> = {
  common: { price: 8, odds: 10 },
  rare: { price: 25, odds: 6 },
  epic: { price: 70, odds: 3 },
  legendary: { price: 200, odds: 1 },
}

/**
 * Larger numbers cost less apiece: 1 for 20, 3 for 55 (about 18.3 each) and 10 for 180 (18 each).
 * Only these three keys exist, so a lookup with another number gives undefined.
 */
export const DRAW_PRICES: Record<number, number> = { 1: 20, 3: 55, 10: 180 }

/**
 * Groups the flat card list by set again and reduces each text to the given locale. Cards are
 * matched by the set's key, so two sets with the same key would each show the cards of both. The
 * filter keeps the order of the cards, from common to legendary.
 */
export const cardSets = (locale: Locale) =>
  SETS.map(([key, title]) => ({
    key,
    name: title[locale],
    cards: CARDS.filter(({ set }) => set === key).map(({ template_id, rarity, name, description }) => ({
      template_id,
      rarity,
      name: name[locale],
      description: description[locale],
    })),
  }))
