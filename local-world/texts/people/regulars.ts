/** People who are always in the same place, passers-by and two pets. They are figures in the scene, not residents. */
import { BUILDING_SITE, STALL } from '../../catalogue/places/city-plan'
import * as at from '../../catalogue/places/places'
import { castAs } from '../../ground/casting'
import { say, type Pair } from '../../ground/words'
import type { Stance } from '../pastimes/pastime'

interface Regular {
  id: string // the client derives the figure's look from it
  name: Pair
  spot: string
  body: Stance['body']
  runs?: RegExp
}

/** The outfits of figures who must wear certain clothes, as `outfit_style` numbers. */
const OUTFITS: Record<string, number[]> = {
  big_wen: [18],
  runner: [18],
  amin: [15],
  warder: [16],
  builder: [17],
  ladle: [6],
  fishmonger: [10],
  granny_gu: [22],
  shaker: [30],
  host: [30],
}

const HAIR: Record<string, string> = { granny_gu: 'Silver' }

const one = (id: string, name: Pair, spot: string, body: Stance['body'], runs?: RegExp): Regular => ({
  id: castAs(`npc_${id}`, OUTFITS[id], HAIR[id]),
  name,
  spot,
  body,
  runs,
})

const CLERK = { work: 'store_clerk' }
const GUEST = say('Guest', '客人')
const SWIMMER = say('Swimmer', '泳客')

export const LUCA = one('luca', say('Luca', '阿卢'), 'barber_1', CLERK)
export const VIVI = one('vivi', say('Vivi', '薇薇'), 'counter_0', CLERK)
export const GRANNY_GU = one('granny_gu', say('Granny Gu', '顾奶奶'), STALL, 'idle')
export const BIG_WEN = one('big_wen', say('Big Wen', '大文'), 'exercise_mat_0', { workout: 'weights' })

export const REGULARS: Record<string, Regular[]> = {
  [at.POOL]: [
    one('flowered_cap', SWIMMER, 'swim_0_2', 'pool'),
    one('slow_lane', SWIMMER, 'swim_2_5', 'pool'),
    one('paddler', SWIMMER, 'water_play_2', 'pool'),
  ],
  [at.MARKET]: [one('fishmonger', say('Fishmonger', '鱼贩'), 'fishmonger_0', CLERK)],
  [at.RESTAURANT]: [
    one('two_spoons', GUEST, 'table_for_two_0', 'eat'),
    one('one_bowl', GUEST, 'table_for_two_1', 'eat'),
    one('host', say('Head waiter', '领班'), 'host_0', CLERK),
  ],
  [at.LODGE]: [one('lodger', say('Lodger', '房客'), 'board_game_0', 'sit')],
  [BUILDING_SITE]: [one('builder', say('Builder', '装修师傅'), 'stack_0', { work: 'renovation' })],
  [at.SHOPPING_STREET]: [GRANNY_GU, one('busker', say('Busker', '街头艺人'), 'buskers_corner_0', { work: 'guitar' })],
  [at.ICE_CREAM]: [one('two_scoops', GUEST, 'table_for_two_6', 'eat')],
  [at.TAILOR]: [one('apprentice', say('Apprentice', '学徒'), 'sewing_machine_5', { work: 'tailoring' })],
  [at.BARBER]: [LUCA, one('under_the_hood', GUEST, 'hood_dryer_0', 'sit')],
  [at.CLOTHING_STORE]: [VIVI, one('undecided', GUEST, 'clothes_rail_9', 'idle')],
  [at.APPLIANCE_STORE]: [one('watt', say('Mr Watt', '老瓦'), 'counter_0', CLERK)],
  [at.WORKSHOP]: [one('miller', say('Miller', '磨坊主'), 'mill_0', { work: 'milling' })],
  [at.GYM]: [BIG_WEN, one('runner', say('Runner', '跑者'), 'treadmill_4', { workout: 'treadmill' })],
  [at.LIBRARY]: [
    one('librarian', say('Librarian', '管理员'), 'counter_0', CLERK),
    one('reader', say('Reader', '读者'), 'armchair_0', 'sit'),
  ],
  [at.HOSPITAL]: [one('amin', say('Dr Amin', '安医生'), 'desk_chair_0', { work: 'doctor' }, /computer/)],
  [at.CANTEEN]: [one('ladle', say('Cook', '大师傅'), 'stove_1', { work: 'chef' })],
  [at.PRISON]: [one('warder', say('Warder', '狱警'), 'counter_0', CLERK)],
  [at.COMPANY]: [
    one('deadline', say('Programmer', '程序员'), 'desk_chair_1', { work: 'programming' }, /computer/),
    one('charts', say('Analyst', '分析师'), 'desk_chair_7', { work: 'trading' }, /computer/),
  ],
  [at.PARK]: [one('duck_friend', say('Duck feeder', '喂鸭人'), 'bench_0', 'sit')],
  [at.BEACH]: [one('sea_gazer', GUEST, 'deck_chair_0', 'sit')],
  [at.BAR]: [
    one('shaker', say('Bartender', '调酒师'), 'behind_bar_0', { work: 'bartending' }),
    one('drummer', say('Drummer', '鼓手'), 'stage_2', { work: 'percussion' }),
    one('front_row', GUEST, 'table_for_two_0', 'eat_drink'),
    one('front_row_too', GUEST, 'table_for_two_1', 'eat_drink'),
  ],
}

export const PASSERS_BY: Pair[] = [
  say('Passer-by', '路人'),
  say('Postman', '邮递员'),
  say('Tourist', '游客'),
  say('Commuter', '赶路的人'),
]

export const MARKET_CAT = say('Parsley', '香菜')
export const FARM_DOG = say('Turnip', '萝卜')
