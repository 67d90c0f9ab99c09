/** The songs in a newcomer's notebook. */
import type { EnumValue } from '@/app/labels/enum-labels'
import { say, type Pair } from '../../ground/words'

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
}
