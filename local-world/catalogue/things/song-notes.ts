/** What a newcomer's songs describe, and the concerts that it gave before it moved to the city. */
import { say, type Pair } from '../../ground/words'

/**
 * The keys are those of SONGS in songs.ts, and at present both tables have the same six. The type
 * is a Record over string, so the compiler does not notice a song without an entry here, or an
 * entry without a song; a new or renamed song has to be changed in both places. Each text gives
 * two short images, in both languages.
 */
export const IMAGERY: Record<string, Pair> = {
  two_bags: say('A zip that will not close. A platform clock.', '拉不上的拉链，站台上的钟。'),
  kettle: say('Steam on a bare window. One cup.', '光秃秃的窗上一层水汽，一只杯子。'),
  night_bus: say('Yellow squares sliding by. A forehead on the glass.', '滑过去的黄色方块，贴着玻璃的额头。'),
  soup: say('Steam that finds the stairs. Three clean bowls.', '飘进楼道的热气，三只干净的碗。'),
  window_seat: say('A hole wiped in the fogged glass. An empty sleeve.', '车窗雾气上擦出的一个洞，一只空袖子。'),
  umbrella: say('Something dry by the door. Nothing but blue.', '门边那把干透了的，和蓝得没完没了的天。'),
}

/** The latest concert comes first. */
export const EARLY_SHOWS: [title: Pair, description: Pair][] = [
  [
    say('A farewell at the station', '车站的告别演出'),
    say('Eleven listeners, and the train waited.', '十一位听众，火车都等了一会儿。'),
  ],
  [say("A cousin's wedding", '表姐的婚礼'), say('Paid in cake.', '报酬是蛋糕。')],
  [
    say('Open stage at the tea house', '茶馆的开放舞台'),
    say('Somebody asked for the second song again.', '有人要求把第二首再唱一遍。'),
  ],
  [say('The harvest fair', '丰收集市'), say('Came third, after the geese.', '得了第三名，排在大鹅后面。')],
  [say('Under the bridge', '桥洞下'), say('The echo was the first fan.', '回声是第一位粉丝。')],
]
