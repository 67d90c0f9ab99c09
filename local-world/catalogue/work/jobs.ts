/*
 * Holds the terms of each job by its id: hours, days, hourly rate, needed skill and how it is
 * paid. `satisfies` checks the entries against `Posting` but keeps their exact keys, so
 * `PostingId` covers just the jobs listed here and not the whole enum. A plain string has to pass
 * `isPosting` before `postingOf` accepts it.
 */
import type { EnumValue } from '@/app/labels/enum-labels'
import { say, type Pair } from '../../ground/words'
import type { Skill } from '../activity-effects'

export interface Shift {
  from: number // hour of the day
  to: number // hour of the day; if less than `from`, it is on the next day
  days: EnumValue<'WorkDayPattern'>
}

interface Posting extends Shift {
  description: Pair
  hourly: number
  needs?: [Skill, EnumValue<'ProficiencyLevel'>]
  side?: true // can be held beside a main job
  ownPace?: Pair // only for work without fixed hours: a text that says how it is paid
  paidAs?: EnumValue<'TransactionKind'> // the kind of payment, if it is not a wage
  sharesProfit?: true
}

/**
 * These two are spread into the entries below; a job with other days, such as the renovator's
 * weekends, spells out its shift.
 */
const weekdays = (from: number, to: number): Shift => ({ from, to, days: 'weekdays' })
const daily = (from: number, to: number): Shift => ({ from, to, days: 'every_day' })

export const POSTINGS = {
  'job:service.waiter': {
    ...daily(14, 17),
    hourly: 15,
    description: say('Carry bowls, remember faces.', '端得稳碗，记得住人。'),
  },
  'job:service.cashier': {
    ...weekdays(8, 17),
    hourly: 13,
    description: say('The till, the shelves and the cat.', '管收银、货架和那只猫。'),
  },
  'job:service.chef_morning': {
    ...weekdays(8, 17),
    hourly: 14,
    needs: ['cooking', 'skilled'],
    description: say('First in the kitchen, and through the lunch rush.', '第一个进厨房，撑过午市。'),
  },
  'job:service.chef_evening': {
    ...daily(17, 22),
    hourly: 16,
    needs: ['cooking', 'skilled'],
    description: say('Dinner for the whole street.', '给整条街做晚饭。'),
  },
  'job:office.programmer': {
    ...weekdays(9, 18),
    hourly: 19,
    needs: ['programming', 'skilled'],
    description: say('Make it work, then find out why.', '先让它跑起来，再弄清为什么。'),
  },
  'job:office.trader': {
    ...daily(14, 17),
    hourly: 17,
    sharesProfit: true,
    description: say("Buy and sell with the firm's money.", '用公司的钱买进卖出。'),
  },
  'job:medical.doctor': {
    ...weekdays(8, 16),
    hourly: 26,
    needs: ['medical', 'proficient'],
    description: say('Mostly colds, always gently.', '多半是感冒，总要有耐心。'),
  },
  'job:media.reporter': {
    ...weekdays(9, 17),
    hourly: 11,
    description: say('Find out what happened yesterday.', '弄清楚昨天发生了什么。'),
  },
  'job:fitness.coach': {
    ...daily(9, 18),
    hourly: 15,
    needs: ['fitness', 'skilled'],
    ownPace: say('By the lesson', '按课时计酬'),
    paidAs: 'lesson_fee_earned',
    description: say('Count to ten, slowly.', '慢慢数到十。'),
  },
  'job:agriculture.farmer': {
    ...daily(14, 17),
    hourly: 14,
    ownPace: say('What the harvest brings', '收成多少算多少'),
    paidAs: 'crop_sale',
    description: say('Two fields, three pens and the weather.', '两块地、三个圈，还有天气。'),
  },
  'job:service.restaurant_courier': {
    ...daily(17, 20),
    hourly: 12,
    side: true,
    description: say('Soup across town, and not a drop spilt.', '把汤送过半座城，一滴不洒。'),
  },
  'job:civil.renovator': {
    from: 9,
    to: 13,
    days: 'weekends',
    hourly: 18,
    side: true,
    needs: ['fitness', 'skilled'],
    description: say('Knock it down, build it better.', '先拆掉，再盖得更好。'),
  },
} satisfies Partial<Record<EnumValue<'JobPostingID'>, Posting>>

export type PostingId = keyof typeof POSTINGS

/**
 * The wider return type lets callers read optional fields such as `needs` or `side`, which the
 * exact types of jobs without them lack.
 */
export const postingOf = (id: PostingId): Posting => POSTINGS[id]
/**
 * Counts own keys only, so an inherited name such as `toString` is not taken for a job.
 */
export const isPosting = (id: string): id is PostingId => Object.hasOwn(POSTINGS, id)
/**
 * Adding 24 keeps shifts past midnight positive: 22 to 6 gives (6 - 22 + 24) % 24 = 8, and 8 to 17
 * gives 33 % 24 = 9. Equal hours give 0, not a whole day.
 */
export const hoursOf = ({ from, to }: Shift) => (to - from + 24) % 24
