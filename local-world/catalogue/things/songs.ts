/*
 * Holds the songs as bilingual data, together with the lists in which newcomers receive them. The
 * lists name songs by key instead of containing them, so a song can stand in several lists; at
 * present each stands in two. The same keys lead to the imagery in song-notes.ts.
 */
import type { EnumValue } from '@/app/labels/enum-labels'
import { say, type Pair } from '../../ground/words'

/**
 * NOTEBOOKS and IMAGERY refer to these keys as plain strings, so renaming a song here means
 * renaming it there too, without help from the compiler. Lyrics are one string with a line break
 * between verses' lines: four lines in each language, though the Chinese is not always a literal
 * translation. The rarity belongs to the song itself and is the same in whichever notebook it
 * stands.
 */
export const SONGS: Record<string, { title: Pair; rarity: EnumValue<'SongRarity'>; theme: Pair; lyrics: Pair }> = {
  two_bags: {
    title: say('Two Bags', '两个包'),
    rarity: 'refined',
    theme: say('What one takes along, and what follows by itself.', '带走的东西，和自己跟来的东西。'),
    lyrics: say(
      'One bag for the winter,\none bag for the rest.\nWhat I left on the platform\nwas what I knew best.',
      '一个包装冬天，\n一个包装其余。\n留在站台上的，\n是我最熟悉的。',
    ),
  },
  kettle: {
    title: say('Kettle Song', '水壶之歌'),
    rarity: 'common',
    theme: say('The first sound of a new home.', '新家的第一个声音。'),
    lyrics: say(
      'No chair and no curtain,\nno name on the door,\nbut the kettle is singing,\nso who could want more?',
      '没有椅子，没有窗帘，\n门上还没有名字。\n可是水壶在唱歌，\n这就算是日子。',
    ),
  },
  night_bus: {
    title: say('Night Bus', '夜班车'),
    rarity: 'classic',
    theme: say('Lit windows, seen in passing.', '一闪而过的亮着的窗。'),
    lyrics: say(
      'Every window a story,\nevery story a light.\nLeave one on for the stranger\nwho is coming tonight.',
      '每扇窗一个故事，\n每个故事一盏灯。\n请留一盏，\n给今夜要来的人。',
    ),
  },
  soup: {
    title: say('Soup for One', '一人份的汤'),
    rarity: 'refined',
    theme: say('Cooking for oneself, and always too much.', '一个人做饭，总是做多。'),
    lyrics: say(
      'I cook for one person,\nthe pot cooks for four,\nso I have got used to\na crack in the door.',
      '我做一个人的饭，\n锅偏要做四份。\n所以我家那扇门，\n每晚都留条缝。',
    ),
  },
  window_seat: {
    title: say('Window Seat', '靠窗的座位'),
    rarity: 'common',
    theme: say('Waving from a train.', '在火车上冲外面招手。'),
    lyrics: say(
      'The fields ran away\nand the cows stayed behind.\nI waved at a scarecrow,\nwho seemed not to mind.',
      '田野都往后跑，\n牛站着没动。\n我冲稻草人招手，\n它借了一阵风。',
    ),
  },
  umbrella: {
    title: say('Your Umbrella', '你的伞'),
    rarity: 'classic',
    theme: say("A reason to ring somebody's bell.", '去按一个门铃的理由。'),
    lyrics: say(
      "You lent me your umbrella\nand the rain went away.\nNow I wait for a cloud\nso I've something to say.",
      '你借给我一把伞，\n天就晴到今天。\n我天天盼着乌云，\n好有借口去还。',
    ),
  },
}

/** The songs that newcomers bring to the city: each newcomer gets the next list. A list ends with the latest song. */
export const NOTEBOOKS = [
  ['two_bags', 'kettle', 'night_bus'],
  ['soup', 'window_seat', 'umbrella'],
  ['umbrella', 'two_bags', 'window_seat'],
  ['night_bus', 'kettle', 'soup'],
]
