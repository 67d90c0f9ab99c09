/** The locals' looks, and the daily routine and news of locals and newcomers. The news of each tells a small story. */
import type { Appearance } from '@/game/core/world/records'
import { say, type Pair } from '../../ground/words'
import type { Resident } from '../../memory'
import { COMPANY_KEPT } from '../pastimes/company'
import { ERRANDS } from '../pastimes/errands'
import { PASTIMES } from '../pastimes/everyday'
import { STAYS } from '../pastimes/hospital-and-prison'
import { OUTINGS } from '../pastimes/outings'
import type { Pastime } from '../pastimes/pastime'
import { SHIFT_WORK } from '../pastimes/shifts'
import { WORK } from '../pastimes/work'

/**
 * Merging the groups gives one table in which a pastime is found by name alone. On equal keys the
 * later spread wins without an error, so a name used in both PASTIMES and STAYS would end up as
 * the one from STAYS; names have to be unique across all seven groups. The constant has no type
 * annotation on purpose of inference: declared as Record<string, Pastime>, its keys would widen to
 * string and the routines below would accept misspelt names.
 */
const ALL = { ...PASTIMES, ...ERRANDS, ...OUTINGS, ...COMPANY_KEPT, ...WORK, ...SHIFT_WORK, ...STAYS }
/**
 * This union is derived from the merged table, so adding a pastime to its group is enough to make
 * the name usable here. Removing or renaming one turns its mentions in the routines, TASTES,
 * STILL_FREE and PASTIME_OF_JOB into type errors, provided the groups keep their literal keys. It
 * exists only while compiling; strings that arrive at run time have to go through isPastime.
 */
export type PastimeName = keyof typeof ALL
/**
 * This is the same object as ALL, not a copy, seen through a wider type. The assignment makes the
 * compiler check that each entry is a Pastime, and it lets callers index with any PastimeName
 * without caring which group the entry came from. The word 'shift' in a routine is a marker and
 * has to be turned into the pastime of a job before a lookup here.
 */
export const pastimes: Record<PastimeName, Pastime> = ALL
/**
 * Object.hasOwn looks only at the table's own keys. With the `in` operator, inherited names such
 * as 'toString' would pass as pastimes, and a lookup would then return a function from
 * Object.prototype. When the result is true, the compiler also narrows the string to PastimeName,
 * so it can index `pastimes` without a cast. The match is exact, including upper and lower case:
 * 'packedLunch' and 'packedlunch' are different names.
 */
export const isPastime = (name: string): name is PastimeName => Object.hasOwn(ALL, name)

/**
 * One part of a day's routine: the time at which this part begins, and the pastimes that the resident may then choose,
 * each of them once. `shift` is the work of the resident's job. If the list has more than one pastime, a newcomer may
 * also choose those of its hobbies (`TASTES`). If no pastime is possible, the resident does something at home, or goes
 * on to the next part early.
 */
type Hours = [from: string, ...pastimes: (PastimeName | 'shift')[]]

/**
 * Gives the meaning of 'shift' for a job: a resident with 'job:agriculture.farmer' gets 'farming',
 * the pastime that greta's routine names directly. Only the values are checked against
 * PastimeName. The keys are plain strings, so a job that is not listed reads as undefined although
 * the type promises a name, and callers have to allow for that. A new job needs an entry here
 * before its 'shift' can stand for anything.
 */
export const PASTIME_OF_JOB: Record<string, PastimeName> = {
  'job:service.waiter': 'waiting',
  'job:office.trader': 'trading',
  'job:agriculture.farmer': 'farming',
}

/**
 * The part that locals and newcomers have in common, so that code which gets one from personaOf
 * can run a day or tell news without asking which kind it has. The routines hold plain data: a
 * part has a start but no end, and it nominally lasts until the next one starts.
 */
export interface Persona {
  /**
   * Parts stand in ascending order of time, written with two digits for hours and minutes, so that
   * they also sort correctly as text. The type is just string and checks neither. For mei at 15:00
   * the latest start already passed is 14:10, so she is cooking until 17:10. The time before the
   * first entry belongs to no part of the same list: at 03:00 only the last part of the evening
   * before can still be running, which for mei is 'sleep' from 22:20.
   */
  week: Hours[]
  /**
   * A complete day of its own, not a set of changes to `week`. Whatever should also happen on
   * these days has to be written again, which is why 'scoop' for rosa, 'nightShop' for felix and
   * 'bartend' for otto appear in both lists. Leaving the work out here gives that resident the
   * weekend off, as with mei and 'cook'.
   */
  free: Hours[] // on weekends
  /**
   * The position in the list is the only thing that identifies an item, so inserting one in the
   * middle moves all later ones along. Lengths differ, from three items for hana to six for mei,
   * and readers have to go by the actual length. The order carries the story: bo's cat has to be
   * named Parsley before it catches a mouse. An answer may address the teller by name, as those to
   * Bo and Kofi do, but the pair does not say who is answering, so the text should fit any
   * listener.
   */
  news: [told: Pair, answer: Pair][] // what the resident tells others, in this order, and what they answer
}

/**
 * Adds what is fixed for a known inhabitant: name, looks and a place to live. The shared NEWCOMER
 * has none of these, because it stands for many residents at once. personaOf returns the narrower
 * Persona, so code that needs these fields has to read them from LOCALS.
 */
interface Local extends Persona {
  /**
   * The Chinese name is a name in its own right rather than a transcription of the English one,
   * and both are repeated inside the news. Renaming bo, for example, means changing "Bo" and "大博"
   * in mei's stories as well as in his own, in both languages; nothing links those texts to this
   * field.
   */
  name: Pair
  gender: 'male' | 'female'
  look: Appearance
  /**
   * Not unique: mei and jun share 0, tomas and rosa share 3. The numbers run from 0 to 10 for
   * thirteen locals. Since 0 is a real home, a test for a missing home must compare with undefined
   * or null and not rely on truthiness.
   */
  home: number
  /**
   * Set for the second person of a shared home, jun and rosa, and left out for everyone else. It
   * is what tells the two apart within one home: without it, jun's entry would point to the same
   * place as mei's. Another person added to home 0 or 3 needs a value that differs from
   * 'bedroom_02'.
   */
  bedroom?: string
}

/**
 * Turns a short positional form into the flat record, keeping each style next to its colour.
 * look(2, 3, [4, 7], [6, 1]) gives skin 2, eyes 3, hair style 4 in variant 7, outfit style 6 in
 * variant 1, and null in both accessory fields. With a fifth argument of [13, 2] these become 13
 * and 2, so they are either both set or both null. The `?? null` turns the undefined of a skipped
 * accessory into null, and unlike `||` it would keep a 0. Swapping two numbers still compiles, so
 * mind the order.
 */
const look = (
  skin: number,
  eyes: number,
  hair: [style: number, colour: number],
  outfit: [style: number, colour: number],
  accessory: [style: number, colour: number] | null = null,
): Appearance => ({
  skin,
  eyes,
  hair_style: hair[0],
  hair_variant: hair[1],
  outfit_style: outfit[0],
  outfit_variant: outfit[1],
  accessory_style: accessory?.[0] ?? null,
  accessory_variant: accessory?.[1] ?? null,
})

/**
 * The start of the weekend for mei, bo, ada, ines, hana and kofi; the other locals write out their
 * own. It has to come first in a list, and the entry after it must start later than 09:40, as bo's
 * 'fish' does at 10:40. Spreading copies the outer list only, so the inner entries are the same
 * arrays for all six, and changing one in place would change it for everybody.
 */
const FREE_MORNING: Hours[] = [
  ['08:10', 'wash'],
  ['08:40', 'breakfast'],
  ['09:40', 'tidy', 'groceries', 'window'],
]
/**
 * Goes after the afternoon, whose last entry must start before 18:10. It stops short of bedtime
 * because that differs: 21:50 for tomas and greta, 23:40 for jun. Each list that uses it therefore
 * has to add its own ending after 19:20, and felix adds 'stars' or 'phone' at 20:40 and
 * 'nightShop' at 22:00. Otto leaves it out, since he tends the bar from 17:00.
 */
const FREE_EVENING: Hours[] = [
  ['18:10', 'dinner'],
  ['19:20', 'lanterns', 'read', 'phone'],
]

/**
 * The key is what a resident's `persona` has to hold, and since keys are plain strings, a renamed
 * key is no type error: personaOf would then quietly treat that resident as a newcomer. Work that
 * must happen at its hour stands alone in its part, while several names leave a choice. Felix is
 * the exception to the usual shape: his lists end with 'nightShop' at 22:00, which runs past
 * midnight until 'breakfast' at 06:40, and his sleep is 'daySleep' at 07:30. Code must not assume
 * that a day ends in 'sleep'.
 */
export const LOCALS: Record<string, Local> = {
  mei: {
    name: say('Mei Lin', '林小梅'),
    gender: 'female',
    look: look(2, 3, [4, 7], [6, 1]),
    home: 0,
    week: [
      ['06:20', 'wash'],
      ['06:50', 'breakfast'],
      ['08:20', 'cook'],
      ['13:40', 'packedLunch'],
      ['14:10', 'cook'],
      ['17:10', 'stroll', 'bench', 'groceries'],
      ['18:50', 'dinner'],
      ['20:00', 'read', 'bake', 'tv', 'bath', 'phone'],
      ['22:20', 'sleep'],
    ],
    free: [
      ...FREE_MORNING,
      ['11:30', 'lunch'],
      ['13:00', 'iceCream', 'mill', 'swim', 'forest', 'stroll'],
      ...FREE_EVENING,
      ['22:50', 'sleep'],
    ],
    news: [
      [
        say("I'm working on a new soup. It isn't right yet.", '我在琢磨一道新汤，还差点意思。'),
        say("You'll know when it is. So will the whole street.", '成了你自己会知道，整条街都会知道。'),
      ],
      [
        say('I tried star anise last night. Far too much.', '昨晚试了八角，放太多了。'),
        say('I could smell it from the courtyard. Bold!', '我在院子里都闻到了，够大胆！'),
      ],
      [
        say('Bo gave me dried orange peel. That may be it.', '大博给了我陈皮，说不定就差这个。'),
        say('Bo has everything in that back room.', '他那后屋里什么都有。'),
      ],
      [
        say('The soup works! Ginger first, orange peel last.', '汤成了！先放姜，最后放陈皮。'),
        say('Then I know where I eat tomorrow.', '那我知道明天去哪儿吃了。'),
      ],
      [
        say('The new soup is on the board from today.', '新汤从今天起上菜单了。'),
        say('Does it have a name?', '有名字了吗？'),
      ],
      [
        say('My soup has a name now: Willow Rain.', '我的汤有名字了，叫“柳雨”。'),
        say("That's lovely. Save me a bowl.", '真好听，给我留一碗。'),
      ],
    ],
  },
  jun: {
    name: say('Jun Lin', '林小俊'),
    gender: 'male',
    look: look(2, 3, [13, 7], [11, 2]),
    home: 0,
    bedroom: 'bedroom_02',
    week: [
      ['07:40', 'wash'],
      ['08:00', 'breakfast'],
      ['09:10', 'study'],
      ['12:10', 'lunch'],
      ['13:20', 'study'],
      ['16:10', 'hoops', 'library', 'groceries', 'bench', 'phone'],
      ['17:40', 'guitar', 'phone'],
      ['18:50', 'dinner'],
      ['20:10', 'study'],
      ['21:40', 'phone', 'tv', 'read'],
      ['23:20', 'sleep'],
    ],
    free: [
      ['09:30', 'wash'],
      ['09:50', 'breakfast'],
      ['11:00', 'windowShopping', 'phone'],
      ['13:00', 'iceCream', 'lunch'],
      ['15:30', 'guitar', 'read'],
      ...FREE_EVENING,
      ['23:40', 'sleep'],
    ],
    news: [
      [
        say("I'm writing a song. It only has a middle.", '我在写一首歌，目前只有中间一段。'),
        say('Play it twice, then it has an end.', '弹两遍，就有结尾了。'),
      ],
      [
        say('My song needs a first line. Any first line.', '我的歌还缺第一句，什么都行。'),
        say('"The lamp on our street is never quite straight."', '“我们街上那盏灯，总有点歪。”'),
      ],
      [
        say('My song begins with the crooked lamp now!', '我的歌，现在从那盏歪路灯唱起！'),
        say('Then the lamp gets a share. One biscuit.', '那路灯得分成，一块饼干。'),
      ],
      [
        say('My exam is next week, so the song is going very well.', '下周考试，所以歌写得特别顺。'),
        say('Naturally. Go and look at a bridge.', '那当然。快去看你的桥吧。'),
      ],
      [
        say('I passed my exam! Bridges hold!', '我考试过了！桥没塌！'),
        say('Tonight you choose the cake.', '今晚蛋糕你来挑。'),
      ],
      [
        say('I sing my song on Saturday, if my hands stay still.', '周六我唱自己写的歌，手别抖就行。'),
        say("We'll clap so loud you won't notice.", '我们鼓掌大声点，你就顾不上抖了。'),
      ],
    ],
  },
  bo: {
    name: say('Bo Carter', '周大博'),
    gender: 'male',
    look: look(5, 1, [6, 4], [10, 1], [13, 2]),
    home: 1,
    week: [
      ['05:50', 'wash'],
      ['06:10', 'breakfast'],
      ['06:50', 'keepShop'],
      ['12:20', 'packedLunch'],
      ['12:50', 'keepShop'],
      ['17:30', 'bench', 'stroll', 'window'],
      ['18:40', 'dinnerOut'],
      ['20:10', 'tv', 'laundry', 'read'],
      ['21:40', 'sleep'],
    ],
    free: [
      ...FREE_MORNING,
      ['10:40', 'fish'],
      ['12:50', 'lunch'],
      ['14:10', 'stroll', 'forest', 'read'],
      ...FREE_EVENING,
      ['22:20', 'sleep'],
    ],
    news: [
      [
        say('A grey cat has moved into my apple crate.', '有只灰猫搬进了我的苹果箱。'),
        say('Does it pay rent?', '它交房租吗？'),
      ],
      [
        say('The cat in my shop ate half a sardine and judged me.', '我店里那只猫吃了半条沙丁鱼，还嫌弃地看我。'),
        say('That means it likes you.', '那就是喜欢你。'),
      ],
      [
        say('I put up a note: whose cat is this? Nobody knows.', '我贴了张条：谁家的猫？没人知道。'),
        say('I think everybody knows by now, Bo.', '我看大家心里都有数了，大博。'),
      ],
      [
        say('I bought cat food. Only because it was on offer.', '我买了猫粮，因为打折而已。'),
        say('You own the shop.', '店是你开的。'),
      ],
      [
        say('The shop cat is called Parsley. It just happened.', '店里的猫叫香菜，不知怎么就叫上了。'),
        say('Welcome to Willow Street, Parsley.', '香菜，欢迎来到柳树街。'),
      ],
      [
        say('Parsley caught a mouse and put it in the till.', '香菜抓了只老鼠，放进了收银机。'),
        say('That is more rent than I pay.', '这房租比我交的还像样。'),
      ],
    ],
  },
  ada: {
    name: say('Ada Novak', '安雅'),
    gender: 'female',
    look: look(1, 5, [7, 6], [14, 3], [15, 1]),
    home: 2,
    week: [
      ['07:50', 'wash'],
      ['08:10', 'breakfast'],
      ['09:00', 'code'],
      ['12:30', 'lunch'],
      ['13:50', 'code'],
      ['17:20', 'swim', 'stroll', 'groceries', 'tidy'],
      ['19:10', 'dinner'],
      ['20:30', 'bake', 'read', 'tv', 'phone'],
      ['23:00', 'sleep'],
    ],
    free: [
      ...FREE_MORNING,
      ['11:50', 'forest', 'gadgets', 'parcel', 'windowShopping', 'read'],
      ['15:20', 'iceCream', 'stroll', 'window'],
      ...FREE_EVENING,
      ['23:20', 'sleep'],
    ],
    news: [
      [
        say("I'm learning to bake bread. The first one is a doorstop.", '我在学烤面包，第一个能当门挡。'),
        say('A handmade doorstop! They cost money.', '手工门挡！那可不便宜。'),
      ],
      [
        say('Bread number two rose, then changed its mind.', '第二个面包发起来了，又反悔了。'),
        say('Mine would too, with the window open.', '开着窗户，换我也反悔。'),
      ],
      [
        say('I keep notes on the bread. Version three is stable.', '我给面包写了记录，第三版很稳定。'),
        say('You would. Does it taste stable?', '像你会干的事。味道也稳定吗？'),
      ],
      [
        say('Somebody at the door said it smelled like a bakery!', '有人在门口说，闻着像面包房！'),
        say('That was me. I had no excuse to knock.', '那是我，没好意思敲门。'),
      ],
      [
        say('I baked two loaves. One is yours.', '我烤了两个，有一个是你的。'),
        say("It's still warm. I could cry.", '还是热的，感动得想哭。'),
      ],
    ],
  },
  tomas: {
    name: say('Tomas Reyes', '陶伯'),
    gender: 'male',
    look: look(4, 2, [14, 5], [22, 1], [12, 3]),
    home: 3,
    week: [
      ['06:00', 'wash'],
      ['06:30', 'breakfast'],
      ['07:40', 'garden', 'read'],
      ['10:00', 'bench', 'checkUp', 'groceries', 'lodge', 'window', 'fish'],
      ['12:00', 'lunch'],
      ['13:20', 'lounge', 'read', 'lodge', 'puzzle', 'window'],
      ['15:10', 'garden', 'bench', 'tidy'],
      ['18:00', 'dinner'],
      ['19:20', 'read', 'letter', 'tv', 'window'],
      ['21:20', 'sleep'],
    ],
    free: [
      ['06:30', 'wash'],
      ['07:00', 'breakfast'],
      ['08:20', 'garden', 'read', 'fish'],
      ['11:40', 'lunch'],
      ['13:10', 'forest', 'window', 'bench'],
      ...FREE_EVENING,
      ['21:50', 'sleep'],
    ],
    news: [
      [
        say('There is a robin in my watering can.', '我的浇水壶里住了只知更鸟。'),
        say('How do you water the roses, then?', '那你怎么浇玫瑰？'),
      ],
      [
        say('I water with a teapot now. The robin has eggs.', '我现在用茶壶浇水，知更鸟下蛋了。'),
        say('A teapot! The roses must feel elegant.', '茶壶！玫瑰一定觉得自己很高雅。'),
      ],
      [
        say('Four eggs. I sit beside them and read aloud.', '四个蛋，我坐在旁边念书给它们听。'),
        say("They'll hatch clever.", '孵出来一定聪明。'),
      ],
      [
        say('They hatched! Four very open mouths.', '孵出来了！四张张得大大的嘴。'),
        say('Like my cousins at lunch.', '跟我表弟们吃饭时一样。'),
      ],
      [
        say('The young robins flew this morning. I waved.', '小知更鸟今早飞走了，我挥了挥手。'),
        say("They'll be back. You read to them.", '会回来的，你给它们念过书。'),
      ],
      [
        say('I got my watering can back. It felt too light.', '浇水壶还给我了，拿着太轻，不习惯。'),
        say('Leave it out. Just in case.', '就放外面吧，万一呢。'),
      ],
    ],
  },
  rosa: {
    name: say('Rosa Reyes', '陶莎'),
    gender: 'female',
    look: look(4, 2, [18, 3], [21, 2]),
    home: 3,
    bedroom: 'bedroom_02',
    week: [
      ['07:30', 'wash'],
      ['07:50', 'breakfast'],
      ['09:00', 'scoop'],
      ['13:00', 'packedLunch'],
      ['13:30', 'scoop'],
      ['17:40', 'bench', 'stroll', 'phone'],
      ['18:50', 'dinner'],
      ['20:10', 'tv', 'letter', 'phone', 'laundry'],
      ['22:40', 'sleep'],
    ],
    free: [
      ['08:30', 'wash'],
      ['09:00', 'breakfast'],
      ['10:30', 'scoop'],
      ['15:30', 'windowShopping', 'read'],
      ...FREE_EVENING,
      ['23:00', 'sleep'],
    ],
    news: [
      [
        say('Pear and pepper. People laughed, then asked for more.', '梨子胡椒味，大家先笑，然后要第二球。'),
        say("I'm people. I asked for more.", '我就是“大家”，我要了第二球。'),
      ],
      [
        say('Next I want to freeze a thunderstorm.', '下次我想把雷雨冻成冰淇淋。'),
        say('Lemon. Thunder is lemon.', '柠檬味。雷声是柠檬味的。'),
      ],
      [
        say('Thunder is lemon with popping sugar! I sold out by noon.', '雷雨味就是柠檬加跳跳糖！中午就卖光了。'),
        say("I'd stand in the rain for that.", '为这个，淋雨我也去。'),
      ],
      [
        say('A newspaper man came and ate six flavours.', '来了个报社的人，一口气吃了六种口味。'),
        say('For the article, surely.', '肯定是为了写文章。'),
      ],
      [
        say('We are in the paper! They spelled my name Rose.', '我们上报了！把我名字写错了。'),
        say("Frame it anyway. I'll bring a nail.", '也要裱起来，我带钉子来。'),
      ],
    ],
  },
  ines: {
    name: say('Ines Duarte', '伊宁'),
    gender: 'female',
    look: look(6, 4, [9, 7], [24, 1]),
    home: 4,
    week: [
      ['07:20', 'wash'],
      ['07:40', 'breakfast'],
      ['08:40', 'sew'],
      ['12:40', 'packedLunch'],
      ['13:10', 'sew'],
      ['17:00', 'stall', 'windowShopping', 'stroll', 'groceries'],
      ['19:00', 'dinnerOut', 'dinner'],
      ['20:30', 'read', 'puzzle', 'letter', 'tv'],
      ['22:50', 'sleep'],
    ],
    free: [
      ...FREE_MORNING,
      ['12:00', 'lunch'],
      ['13:40', 'forest', 'iceCream', 'read'],
      ...FREE_EVENING,
      ['23:10', 'sleep'],
    ],
    news: [
      [
        say("I'm making a coat for the theatre. It has to turn into a bird.", '我在给剧院做大衣，要能变成一只鸟。'),
        say('Of course it has. How?', '那当然。怎么变？'),
      ],
      [
        say('Two hundred feathers, all by hand. I dream of feathers.', '两百根羽毛，全手工，我做梦都是羽毛。'),
        say('Come over, I can glue. Badly.', '我来帮忙粘，就是粘得不好看。'),
      ],
      [
        say('The coat turned into a bird! Then into a pile of feathers.', '大衣变成鸟了！然后变成一堆羽毛。'),
        say('Stronger thread?', '换粗一点的线？'),
      ],
      [
        say('The bird coat holds! Stronger thread did it.', '鸟大衣撑住了！换粗线就行。'),
        say('So that is what holds theatres together.', '原来剧院是靠线撑着的。'),
      ],
      [
        say(
          'The play with my coat opens tonight. I sewed a star inside the collar.',
          '穿我大衣的那出戏今晚首演，我在领子里缝了颗星。',
        ),
        say("I'll be the one who claps for the coat.", '到时候为大衣鼓掌的就是我。'),
      ],
    ],
  },
  felix: {
    name: say('Felix Stone', '石磊'),
    gender: 'male',
    look: look(3, 6, [3, 5], [8, 2], [11, 1]),
    home: 5,
    week: [
      ['06:40', 'breakfast'],
      ['07:30', 'daySleep'],
      ['14:40', 'wash'],
      ['15:10', 'read', 'laundry', 'letter', 'tidy'],
      ['17:10', 'stroll', 'groceries', 'phone'],
      ['19:00', 'dinnerOut'],
      ['20:40', 'stars', 'read'],
      ['22:00', 'nightShop'],
    ],
    free: [
      ['06:40', 'breakfast'],
      ['07:30', 'daySleep'],
      ['14:20', 'wash'],
      ['14:50', 'iceCream', 'read'],
      ...FREE_EVENING,
      ['20:40', 'stars', 'phone'],
      ['22:00', 'nightShop'],
    ],
    news: [
      [
        say("I'm looking for a comet. It's late, or I am.", '我在找一颗彗星，不是它迟到，就是我迟到。'),
        say('What does a comet look like?', '彗星长什么样？'),
      ],
      [
        say('My comet looks like a star smudged with a thumb, they say.', '听说我那颗彗星，像被拇指抹花了的星星。'),
        say("I'll look up tonight, then.", '那我今晚也抬头看看。'),
      ],
      [
        say('Clouds again. I know every cloud by now.', '又是云，我都认识每一朵云了。'),
        say('Clouds need friends too.', '云也需要朋友。'),
      ],
      [
        say(
          'I saw the comet! At four in the morning, over the bakery roof!',
          '我看到彗星了！凌晨四点，就在面包房屋顶上！',
        ),
        say('You should have woken us all!', '你该把我们都叫醒！'),
      ],
      [
        say("My comet comes back in seventy-six years. I've made a note.", '那颗彗星七十六年后再回来，我记下了。'),
        say('Same bench?', '还在这张长椅见？'),
      ],
    ],
  },
  lena: {
    name: say('Lena Moss', '莫莲'),
    gender: 'female',
    look: look(7, 1, [15, 4], [25, 2], [8, 1]),
    home: 6,
    week: [
      ['08:00', 'wash'],
      ['08:20', 'breakfast'],
      ['09:40', 'write'],
      ['12:40', 'lunch'],
      ['13:40', 'sketch', 'lounge', 'stroll', 'window', 'bench'],
      ['15:10', 'write'],
      ['17:30', 'groceries', 'tidy'],
      ['18:40', 'dinner'],
      ['20:00', 'read', 'letter', 'bake', 'window'],
      ['23:30', 'sleep'],
    ],
    free: [
      ['09:00', 'wash'],
      ['09:20', 'breakfast'],
      ['10:40', 'windowShopping', 'tidy'],
      ['13:00', 'lunch'],
      ['14:30', 'deckChair', 'library', 'forest', 'read'],
      ...FREE_EVENING,
      ['23:30', 'sleep'],
    ],
    news: [
      [
        say('My hero refuses to leave his house.', '我的主角死活不肯出门。'),
        say('Is it raining in the book?', '书里在下雨吗？'),
      ],
      [
        say(
          "I took the rain out of the book. Now my hero can't find his shoes.",
          '我把书里的雨删了，现在主角找不到鞋。',
        ),
        say('I believe in this man.', '我相信这个人。'),
      ],
      [
        say('My hero left the house! And met a woman with a ladder.', '我的主角出门了！还遇到一个扛梯子的女人。'),
        say('Why a ladder?', '为什么扛梯子？'),
      ],
      [
        say("There's a ladder in my book, and I don't know why yet.", '我书里有把梯子，我还不知道干什么用。'),
        say('Then write fast, I want to know too.', '那快写，我也想知道。'),
      ],
      [
        say(
          'The ladder in my book was for the moon! Chapter one is done.',
          '我书里的梯子是用来够月亮的！第一章写完了。',
        ),
        say('Read it to us on the bench some evening.', '找个晚上，在长椅上念给我们听。'),
      ],
    ],
  },
  hana: {
    name: say('Hana Berg', '韩秋禾'),
    gender: 'female',
    look: look(3, 4, [11, 3], [19, 1]),
    home: 7,
    week: [
      ['06:50', 'wash'],
      ['07:10', 'breakfast'],
      ['08:10', 'sweep', 'renovate', 'groceries'],
      ['12:20', 'lunch'],
      ['13:40', 'sweep', 'swim', 'lodge', 'bench'],
      ['18:20', 'dinner'],
      ['19:40', 'puzzle', 'tv', 'bath', 'letter'],
      ['22:40', 'sleep'],
    ],
    free: [
      ...FREE_MORNING,
      ['12:00', 'lunch'],
      ['13:20', 'lounge', 'sweep', 'stroll'],
      ...FREE_EVENING,
      ['22:50', 'sleep'],
    ],
    news: [
      [
        say('I have a key that fits nothing in the house.', '我有把钥匙，楼里哪扇门都对不上。'),
        say('Have you tried the other houses?', '别的楼试过吗？'),
      ],
      [
        say('The key fits a hatch behind the boiler!', '那把钥匙能开锅炉后面的小门！'),
        say('And? Treasure?', '然后呢？有宝藏？'),
      ],
      [
        say('Behind the hatch was a box. With a key in it.', '小门后面有个盒子，里面是一把钥匙。'),
        say('Somebody loved you very much, long ago.', '很久以前，有人很懂你。'),
      ],
    ],
  },
  greta: {
    name: say('Greta Holm', '葛麦香'),
    gender: 'female',
    look: look(5, 2, [8, 1], [4, 1]),
    home: 8,
    week: [
      ['06:00', 'wash'],
      ['06:20', 'breakfast'],
      ['07:10', 'pens'],
      ['08:00', 'farming'],
      ['12:30', 'packedLunch'],
      ['13:00', 'farming'],
      ['17:20', 'mill', 'groceries', 'bench'],
      ['19:00', 'dinner'],
      ['20:10', 'bath', 'tv', 'letter'],
      ['21:40', 'sleep'],
    ],
    free: [
      ['06:40', 'wash'],
      ['07:00', 'breakfast'],
      ['08:00', 'pens'],
      ['10:30', 'fish'],
      ['12:40', 'stall', 'lunch'],
      ['14:30', 'deckChair', 'read'],
      ...FREE_EVENING,
      ['21:50', 'sleep'],
    ],
    news: [
      [
        say('One of my hens has stopped laying and started thinking.', '我有只母鸡不下蛋了，改思考了。'),
        say('About what?', '思考什么？'),
      ],
      [
        say('The thinking hen has found the hole in the fence.', '那只爱思考的母鸡找到了篱笆上的洞。'),
        say('So that is what about.', '原来在想这个。'),
      ],
      [
        say('My hen is back, with nine chicks and no explanation.', '母鸡回来了，带着九只小鸡，没作任何解释。'),
        say('Ask no questions.', '别问了。'),
      ],
    ],
  },
  kofi: {
    name: say('Kofi Mensah', '高大山'),
    gender: 'male',
    look: look(4, 1, [2, 7], [18, 1]),
    home: 9,
    week: [
      ['06:30', 'wash'],
      ['06:50', 'breakfast'],
      ['07:30', 'jog', 'hoops', 'swim'],
      ['09:00', 'coach'],
      ['12:40', 'canteen', 'packedLunch'],
      ['13:40', 'coach'],
      ['17:40', 'workout', 'drink'],
      ['19:40', 'dinnerOut'],
      ['21:00', 'tv', 'phone', 'laundry'],
      ['22:30', 'sleep'],
    ],
    free: [
      ...FREE_MORNING,
      ['11:30', 'lunch'],
      ['12:50', 'hoops', 'swim', 'jog', 'renovate'],
      ...FREE_EVENING,
      ['22:40', 'sleep'],
    ],
    news: [
      [
        say('I have taken up knitting. For the grip.', '我开始织毛线了，练握力。'),
        say('Of course. For the grip.', '当然，练握力。'),
      ],
      [
        say('My scarf is four metres long. I cannot stop a set.', '围巾织到四米了，一组没做完我停不下来。'),
        say('Last one, Kofi. Last one.', '最后一针，大山，最后一针。'),
      ],
      [
        say('The punching bags have jumpers now.', '沙袋现在都有毛衣穿了。'),
        say('I could never hit one again.', '那我可再也下不去手了。'),
      ],
    ],
  },
  otto: {
    name: say('Otto Vance', '欧文'),
    gender: 'male',
    look: look(2, 5, [5, 5], [30, 1]),
    home: 10,
    week: [
      ['08:40', 'wash'],
      ['09:00', 'breakfast'],
      ['10:00', 'library', 'lounge', 'groceries', 'read', 'fish'],
      ['12:40', 'lunch'],
      ['14:00', 'fish', 'forest', 'deckChair', 'window'],
      ['17:00', 'bartend'],
      ['22:30', 'sleep'],
    ],
    free: [
      ['09:00', 'wash'],
      ['09:20', 'breakfast'],
      ['10:30', 'stall', 'read'],
      ['13:00', 'lunch'],
      ['14:20', 'sing', 'forest'],
      ['17:00', 'bartend'],
      ['22:40', 'sleep'],
    ],
    news: [
      [
        say('Somebody left a hat at the bar in April. I dust it.', '四月有人把帽子落在吧台，我一直给它掸灰。'),
        say('Does it have a tab?', '它赊账吗？'),
      ],
      [
        say('People have begun to tell the hat their troubles.', '客人开始对着那顶帽子诉苦了。'),
        say('It is a good listener.', '它确实很会听。'),
      ],
      [
        say('The owner came for his hat. We bought it off him.', '帽子的主人来了，我们凑钱把它买下了。'),
        say('You cannot let staff like that go.', '这样的员工可不能放走。'),
      ],
    ],
  },
}

/** What a newcomer does in its free hours, by its hobbies. It prefers these pastimes to those of its routine. */
export const TASTES: Record<string, PastimeName[]> = {
  cooking: ['bake', 'groceries', 'stall'],
  reading: ['read', 'library', 'letter'],
  music: ['drink', 'sing', 'lanterns'],
  plants: ['plants', 'forest', 'sketch'],
  walking: ['forest', 'lanterns', 'windowShopping'],
  cats: ['cat', 'window', 'sketch'],
  fishing: ['fish', 'deckChair'],
  fitness: ['hoops', 'swim', 'workout'],
  card_collecting: ['phone', 'lodge', 'puzzle'],
}

/** What a resident does instead of work on the days before its new job begins. */
export const STILL_FREE: PastimeName[] = ['stroll', 'windowShopping', 'bench', 'iceCream']

/**
 * One persona serves all newcomers, so its news has to be true of any of them and cannot use a
 * name. Work appears as 'shift', from 13:50 to 17:00 in both lists, so a job also goes on at
 * weekends and its pastime has to fit those 190 minutes. Parts with one entry, such as 'shift' and
 * 'sleep', stay closed to hobbies; the others are open to them. At 17:00 on a weekday a newcomer
 * who likes fishing has 'fish' and 'deckChair' besides the six listed. Adding a second name to a
 * part therefore also opens it to TASTES.
 */
export const NEWCOMER: Persona = {
  week: [
    ['07:20', 'wash'],
    ['07:40', 'breakfast'],
    [
      '08:30',
      'groceries',
      'swim',
      'jog',
      'library',
      'fieldWork',
      'workout',
      'stall',
      'pens',
      'fish',
      'parcel',
      'hoops',
      'mill',
      'stroll',
      'checkUp',
    ],
    ['12:50', 'lunch'],
    ['13:15', 'bench', 'groceries'],
    ['13:50', 'shift'],
    ['17:00', 'cat', 'renovate', 'stroll', 'tea', 'bench', 'phone'],
    ['18:30', 'dinner', 'feast', 'dinnerOut'],
    ['19:50', 'drink', 'read', 'bake', 'sing', 'tv', 'lodge', 'bath', 'phone', 'letter'],
    ['22:40', 'sleep'],
  ],
  free: [
    ['08:10', 'wash'],
    ['08:40', 'breakfast'],
    [
      '09:20',
      'haircut',
      'dressmaking',
      'spar',
      'gadgets',
      'makeover',
      'deckChair',
      'iceCream',
      'canteen',
      'windowShopping',
      'forest',
    ],
    ['12:50', 'lunch'],
    ['13:15', 'bench', 'groceries'],
    ['13:50', 'shift'],
    ['17:00', 'cat', 'sketch', 'lounge', 'tidy', 'phone'],
    ['18:20', 'dinner', 'feast'],
    ['19:20', 'lanterns', 'drink', 'sing', 'bath', 'puzzle'],
    ['22:50', 'sleep'],
  ],
  news: [
    [
      say("I've just moved in. Half my life is still in boxes.", '我刚搬来，一半家当还在箱子里。'),
      say('The good half or the other one?', '是好的那一半，还是另一半？'),
    ],
    [
      say('I found my cups! All but one survived.', '我的杯子找到了！只碎了一个。'),
      say('Then you can have four guests and a plant.', '那你可以请四位客人，外加一盆花。'),
    ],
    [
      say('I only got lost twice today.', '今天只迷了两次路。'),
      say("That's a record for the first week.", '头一周能这样，算破纪录了。'),
    ],
    [
      say('I bought a plant. It leans towards your window.', '我买了盆花，它总往你家窗户那边歪。'),
      say('It has good taste. Water it on Mondays.', '它有眼光。记得周一浇水。'),
    ],
    [
      say('The man at the market knew my name today!', '今天超市老板叫出我名字了！'),
      say("That's it. You live here now.", '好了，你现在是这儿的人了。'),
    ],
    [
      say('The last box is empty. I miss it a little.', '最后一个箱子也空了，还有点舍不得。'),
      say('Keep it. Cats love boxes, and we have cats.', '留着吧，猫爱箱子，我们这儿有猫。'),
    ],
  ],
}

/**
 * The fallback is needed although the type of LOCALS claims that each string has an entry: for an
 * unlisted key the lookup gives undefined, and NEWCOMER takes over. So 'mei' yields her own
 * routine and news, and an unlisted id yields the common one instead of an error. The result is
 * the shared object itself, not a copy. Callers should treat it as read-only, because a change to
 * NEWCOMER would reach all newcomers; what differs between them, such as hobbies, job or progress
 * through the news, has to be kept outside it.
 */
export const personaOf = ({ persona }: Resident): Persona => LOCALS[persona] ?? NEWCOMER
