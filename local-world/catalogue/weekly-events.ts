/*
 * Holds three events that recur every week as plain data, with the numbers beside the texts that
 * state them. `weekdays` and `weekdayText` are separate fields, so a change to one needs the same
 * change in the other. The same goes for the discount and the prizes, which `effect` spells out in
 * both languages.
 */
import { clock } from '../ground/game-time'
import { say, type Pair } from '../ground/words'

export interface WeeklyEvent {
  id: string
  title: Pair
  weekdays: number[] // Monday is 0
  weekdayText: Pair
  from: number // seconds after midnight; must be a full or half hour, like `to`
  to: number
  effect: Pair
}

export const LANTERN_HOUR: WeeklyEvent = {
  id: 'gacha_happy_hour',
  title: say('Lantern hour', '灯笼时刻'),
  weekdays: [5],
  weekdayText: say('Saturdays', '每周六'),
  from: clock('19:30'),
  to: clock('21:00'),
  effect: say('Cards cost a fifth less while the lanterns are lit.', '灯笼亮着的时候，抽卡八折。'),
}

/**
 * Must match the text above: 4/5 of the price is the fifth less that `effect` promises.
 */
export const LANTERN_PRICE = { price_numerator: 4, price_denominator: 5 }

export const FISHING_CONTEST: WeeklyEvent = {
  id: 'fishing_contest',
  title: say('Fishing contest', '钓鱼大赛'),
  weekdays: [1, 6],
  weekdayText: say('Tuesdays and Sundays', '每周二、周日'),
  from: clock('08:00'),
  to: clock('13:30'), // the client's texts name this time, too
  effect: say('The three best baskets win 80, 50 and 30.', '渔获前三名分别奖励 80、50、30。'),
}

/**
 * First place comes first.
 */
export const FISHING_PRIZES = [80, 50, 30]

export const TOURNAMENT: WeeklyEvent = {
  id: 'martial_tournament',
  title: say('Martial arts tournament', '武道大会'),
  weekdays: [0, 1, 2],
  weekdayText: say('Mondays to Wednesdays', '每周一至周三'),
  from: clock('19:00'),
  to: clock('20:00'),
  effect: say('One round an evening. Signups are at the weekend.', '每晚一轮，周末报名。'),
}

export const CAMPAIGNS = [FISHING_CONTEST, LANTERN_HOUR, TOURNAMENT]
