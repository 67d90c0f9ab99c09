/*
 * Checks how job postings, openings and settlements turn into texts, states and totals, by calling
 * the real functions on small made-up records. The builders termsOf, posting, opening, held and
 * day fill in what a case does not care about, so each row shows only the facts that decide its
 * result. Texts are registered once before the tests. Where an expected text is a bare message
 * key, no text was registered for it and the key itself comes back.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { addTexts, setLocale } from '@/app/messages/catalogue'
import { buildJobListings } from './job-listings'
import { expectedDailyIncome, jobPayText } from './job-pay'
import {
  jobScheduleText,
  jobWorkStatus,
  type JobOpening,
  type JobPosting,
  type JobTerms,
  type RoleJob,
} from './job-presentation'
import { dailyWorkState, summarizeSettlements, type WorkSettlement } from './job-settlements'
import { postingMode } from './work-modes'

// Vitest moves this call above the imports, so the modules under test load with the stub in place
// of the real crash reporter.
vi.mock('@/app/telemetry/crash-reports', () => ({ reportMessage: vi.fn() }))

beforeAll(() => {
  // Short patterns that show the computed values directly. Messages left out, such as
  // settle_trader_detail, are expected as their keys.
  const job = {
    pay_per_shift: '{amount}/shift',
    pay_per_hour: '{amount}/hour',
    schedule_fixed: '{days} {hours}',
    schedule_roster: 'roster',
    places_full: 'full',
    settle_trader_headline: '{units}/{full} h · {share}',
    settle_courier_headline: '{n} orders',
    settle_courier_detail: '{avg} each',
    settle_staff_headline: '{hours}/{window} h · {n}',
  }
  // The nesting has to match keys such as 'dossier.job.places_full'. list_sep sits beside job and
  // joins the place names in 'Noodle bar, Diner'.
  addTexts('en', { dossier: { list_sep: ', ', job } })
  setLocale('en')
})

/**
 * Eight hours, so 20 an hour makes 160 for one shift.
 */
const shift = { start_hour: 9, end_hour: 17 }
/**
 * The spread comes last, so a case replaces whole fields: a new window drops the default days and
 * segments rather than merging with them.
 */
const termsOf = (terms: Partial<JobTerms>): JobTerms => ({
  engagement: 'unit_work',
  window: { kind: 'fixed', days: 'weekdays', segments: [shift] },
  tier: 'primary',
  ...terms,
})
const hourly = termsOf({ compensation: { kind: 'hourly', hourly_amount: 20 } })
/**
 * Spreading hourly keeps its pay, so only the days differ from the weekday case.
 */
const weekends = termsOf({ ...hourly, window: { kind: 'fixed', days: 'weekends', segments: [shift] } })
const roster = termsOf({ compensation: { kind: 'performance_daily', daily_amount: 100 }, window: { kind: 'roster' } })
const posting = (terms: JobTerms): JobPosting => ({ id: 'job:service.waiter', title: 'Waiter', terms })

// The weekend job expects 64, two fifths of the 160 that the same shift gives on weekdays. The
// roster job expects 70 from a daily amount of 100.
test.each([
  ['paid by the hour', hourly, '$20/hour', 'weekdays 9:00-17:00', 160],
  ['on weekends', weekends, '$20/hour', 'weekends 9:00-17:00', 64],
  ['with a roster', roster, '$100/shift', 'roster', 70],
])('a job %s shows the right pay, schedule and expected daily income', (_, terms, pay, schedule, income) => {
  expect(jobPayText(posting(terms))).toBe(pay)
  expect(jobScheduleText(posting(terms))).toBe(schedule)
  expect(expectedDailyIncome([{ terms }])).toBe(income)
})

// Commission has no fixed amount to print, so the posting must bring its own pay_text, which is
// then shown unchanged.
test('a job paid by commission throws if it has no pay text of its own', () => {
  const commission = posting(termsOf({ compensation: { kind: 'commission' } }))
  expect(() => jobPayText(commission)).toThrow('提成或自营岗位缺少薪酬文案: job:service.waiter')
  expect(jobPayText({ ...commission, pay_text: 'by the sale' })).toBe('by the sale')
})

test('an unknown kind of job gets the default work mode', () => {
  // The second id is reported as a gap before the default is used; the spy keeps console.error
  // quiet during the test.
  vi.spyOn(console, 'error').mockImplementation(() => {})
  expect([postingMode('job:office.trader'), postingMode('job:space.pilot')]).toEqual(['trader', 'performance'])
})

/**
 * A null place stands for the whole city. A null max_openings means no limit: such a place stays
 * open but adds nothing to vacancies, as the first case below shows.
 */
const opening = (place: string | null, max_openings: number | null, filled = 0, staff?: string): JobOpening => ({
  place_id: place,
  max_openings,
  filled,
  staff_posting_id: staff,
})
/**
 * Defaults to the same posting as the listed job, so that only the place or the shop decides
 * whether it is the current one.
 */
const held = (facts: Partial<RoleJob>): RoleJob => ({ posting_id: 'job:service.waiter', terms: hourly, ...facts })
/**
 * One place has a full_name and the other only a name, so the label is tested with both.
 */
const places = { a: { full_name: 'Noodle bar' }, b: { name: 'Diner' } }

// Each row lists only the fields it is about. The label stops at two places while vacancies still
// counts all three, and a full place is still the current one for the resident who works there.
test.each<[string, JobOpening[], RoleJob[], object]>([
  [
    'names only places that still have openings',
    [opening('a', 2, 2), opening('b', null)],
    [],
    { isOpen: true, vacancies: 0, placesLabel: 'Diner' },
  ],
  [
    'names two places at most',
    ['a', 'b', 'c'].map((id) => opening(id, 1)),
    [],
    { vacancies: 3, placesLabel: 'Noodle bar, Diner' },
  ],
  [
    'is closed and marked as full if no openings are left',
    [opening('a', 1, 1)],
    [],
    { isOpen: false, placesLabel: 'full' },
  ],
  ['names no place if it is for the whole city', [opening(null, 1)], [], { isOpen: true, placesLabel: '' }],
  [
    'is marked as the current one at the place where the resident works',
    [opening('a', 1, 1)],
    [held({ work_place_id: 'a' })],
    { isCurrent: true, slotHolder: null },
  ],
  [
    'names the job that it would replace, if the resident works elsewhere',
    [opening('a', 1)],
    [held({ work_place_id: 'b' })],
    { isCurrent: false, slotHolder: { work_place_id: 'b' } },
  ],
  [
    "is not marked as the current one if it is in another player's shop",
    [opening('a', 1, 0, 's1')],
    [held({ work_place_id: 'a', staff_posting_id: 's2' })],
    { isCurrent: false },
  ],
])('a listed job %s', (_, openings, jobs, row) => {
  const listing = { listing_id: 'l', posting: posting(hourly), openings }
  // toMatchObject ignores extra fields in the row but requires exactly one row.
  expect(buildJobListings([listing], { jobs }, places)).toMatchObject([row])
})

const day = (day_number: number, facts: Partial<WorkSettlement>): WorkSettlement => ({
  kind: 'courier',
  day_number,
  posting_id: 'job:service.restaurant_courier',
  income: 0,
  ...facts,
})

// The count '0' is a text on purpose, to show that it fails the day just as the number 0 would.
test.each([
  ['without a settlement is still to do', null, 'pending', 'income'],
  ['without a single delivery counts as not done', day(1, { piece_count: '0' }), 'failed', 'income'],
  ['whose wage is paid is done', day(1, { piece_count: 1, wage_paid: true }), 'done', 'income'],
  ['whose wage is unpaid is marked as owed', day(1, { piece_count: 1, wage_paid: false }), 'done_owed', 'received'],
])('a work day %s', (_, settlement, state, payment) => {
  expect(dailyWorkState(settlement)).toEqual({
    state: `dossier.job.daily_state_${state}`,
    paymentText: `dossier.job.daily_${payment}`,
  })
})

// Being able to work now wins even at 8 of 8 units. Otherwise the status is capped only once
// today's units reach the full amount, and a null full amount never caps.
test.each([
  [{ can_work_now: true, full_units: 8, today_units: 8 }, 'can_work'],
  [{ can_work_now: false, full_units: 8, today_units: 8 }, 'capped'],
  [{ can_work_now: false, full_units: 8, today_units: 7 }, 'off_window'],
  [{ can_work_now: false, full_units: null, today_units: 0 }, 'off_window'],
])('the work progress %o gives the status "%s"', (progress, status) => expect(jobWorkStatus(progress)).toBe(status))

test.each([
  [0, 'dossier.job.settle_police_detail'],
  [2, 'dossier.job.settle_police_wrongful'],
])('a police work summary mentions wrongful arrests only if there were any (%i)', (wrongful_arrest_count, detail) => {
  // The current day is 1 as well, so the settlement falls inside the window.
  const { recent } = summarizeSettlements([day(1, { kind: 'police', arrest_count: 3, wrongful_arrest_count })], 1)
  expect(recent).toMatchObject([{ detail }])
})

test('the work summary covers the last four days, and accepts settlements with missing fields', () => {
  // On day 10 the window starts at day 7, so the 900 of day 6 is left out. Income is 30 + 0 + 50 +
  // 20 = 100, on the three separate days 7, 9 and 10.
  const summary = summarizeSettlements(
    [
      day(6, { income: 900, completed_orders: 9 }), // too old
      day(7, { income: '30', completed_orders: '4' }),
      day(10, { completed_orders: 0 }),
      day(10, {
        kind: 'trader',
        income: 50,
        units: 3,
        full_units: 4,
        profit_share_pay: 12.5,
        performance_ratio: '0.5',
      }),
      day(9, { kind: 'staff', income: 20, worked_hours: 0, window_hours: 0, piece_count: 2 }),
    ],
    10,
  )
  expect(summary).toMatchObject({ days: 3, income: 100, orders: 4, staffPieces: 2, profitShare: 12.5 })
  // Only the trader day has a full amount above 0, so the completion is 3/4 = 0.75. It is also the
  // only one with a performance ratio.
  expect([summary.averageCompletion, summary.averagePerformance]).toEqual([0.75, 0.5])
  // Newest day first; the two settlements of day 10 keep their input order. The last line is 30 /
  // 4 = 7.5 for each order.
  expect(summary.recent.map(({ headline, detail }) => `${headline} ${detail}`)).toEqual([
    '0 orders $0 each',
    '3/4 h · $12.5 dossier.job.settle_trader_detail',
    '0/0 h · 2 dossier.job.wage_owed',
    '4 orders $7.5 each',
  ])
})
