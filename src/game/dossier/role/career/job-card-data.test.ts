/*
 * Checks what the job card shows for different kinds of work: today's progress, the recent
 * figures, the status and the pay details. A shared helper builds a job and its settlements from
 * defaults plus the few fields a case changes, then passes them to jobCardData. The tables compare
 * joined strings, so one line covers several values at once.
 */
import { beforeEach, expect, test } from 'vitest'
import type { Engagement } from '@/app/jobs/job-presentation'
import { setLocale } from '@/app/messages/catalogue'
import '@/app/testing/all-texts'
import type { ResolvedJob } from '@/game/core/world/records'
import type { ViewerRole } from '@/game/core/world/viewer-state'
import { jobCardData } from './job-card-data'

type Settlement = NonNullable<ViewerRole['work_settlements']>[number]

/**
 * Settlements, status and unpaid wages are all judged relative to this day.
 */
const TODAY = 9

beforeEach(() => setLocale('en'))

/**
 * The posting id goes into both the job and its settlements, so they belong together unless a case
 * overrides it.
 */
function ticket(
  posting_id: string,
  engagement: Engagement,
  changes: Partial<ResolvedJob>,
  days: Partial<Settlement>[],
) {
  const job: ResolvedJob = {
    posting_id,
    title: 'Job',
    terms: {
      engagement,
      window: { kind: 'roster' },
      compensation: { kind: 'base_profit_share', base_daily_amount: 40 },
    },
    days_worked: 1,
    today_units: 2,
    full_units: 8,
    can_work_now: true,
    ...changes,
  }
  // The case's fields are spread last and replace the defaults; an empty object therefore still
  // means a settlement for today with an income of 30.
  const work_settlements = days.map((day): Settlement => ({
    kind: 'performance',
    posting_id,
    day_number: TODAY,
    income: 30,
    ...day,
  }))
  const trading_account = { cash: 12_500, principal: 0 } // an account without shares
  return jobCardData(job, { work_settlements, trading_account }, TODAY)
}

/**
 * Put on both the job and one settlement of the chef case, so that the settlement from another
 * shop, with its 9 pieces, can be told apart and left out.
 */
const STAFF = { staff_posting_id: 'mine' }

// Waiter: 4 of 8 units give 50%, and the ratio 0.6 gives 60%. Courier: settlements with 1 and 3
// orders add up to 4 orders and $60, so $15 each, while today's focus shows the 3 orders and $30
// of the later one. Renovator: 2.25 hours round to 2.3. The last reporter case uses JSON.parse,
// whose result is untyped, to supply the day as the string "9"; it must still count as today.
test.each<[string, string, Engagement, Partial<ResolvedJob>, Partial<Settlement>[], focus: string, metrics: string]>([
  [
    'waiter',
    'job:service.waiter',
    'unit_work',
    {},
    [{ units: 4, full_units: 8, performance_ratio: 0.6 }],
    '2/8',
    '1 day|$30|50%|60%',
  ],
  [
    'police officer after a wrongful arrest',
    'job:service.police',
    'unit_work',
    {},
    [{ wrongful_arrest_count: 1 }],
    '2/8|1 wrongful · pay zeroed today',
    '1 day|$30|—|—',
  ],
  [
    'trader',
    'job:office.trader',
    'unit_work',
    {},
    [{ kind: 'trader', profit_share_pay: 7 }],
    '$12.5k|2/8 h traded · 0 positions',
    '1 day|$30|—|$7',
  ],
  [
    'courier without orders',
    'job:service.restaurant_courier',
    'claimed_task',
    {},
    [],
    '0 orders|Earned $0 · Any time',
    '0 days|0 orders|$0|—',
  ],
  [
    'courier with orders',
    'job:service.restaurant_courier',
    'claimed_task',
    {},
    [1, 3].map((completed_orders) => ({ kind: 'courier', completed_orders })),
    '3 orders|Earned $30',
    '1 day|4 orders|$60|$15',
  ],
  [
    'renovator',
    'job:civil.renovator',
    'claimed_task',
    {},
    [{ kind: 'renovation', worked_hours: 2.25 }],
    '2.3 h|Earned $30',
    '1 day|2.3 h|$30',
  ],
  [
    'chef with unpaid wages',
    'job:player.chef',
    'unit_work',
    STAFF,
    [
      { kind: 'staff', ...STAFF, piece_count: 5, wage_paid: false },
      { kind: 'staff', staff_posting_id: 'another shop', piece_count: 9, wage_paid: true },
    ],
    '2/8 h|5 orders served · Boss still owes part',
    '1 day|$30|—|5',
  ],
  [
    "reporter before today's settlement",
    'job:media.reporter',
    'daily_task',
    {},
    [{ day_number: TODAY - 1 }],
    "|Today's task in progress · ",
    '1 day|$30|—|—',
  ],
  [
    "reporter after today's settlement",
    'job:media.reporter',
    'daily_task',
    {},
    [{ ...JSON.parse(`{ "day_number": "${TODAY}" }`), wage_paid: true }],
    '|Settled for today · Income $30',
    '1 day|$30|—|—',
  ],
])(
  "the job card of a %s shows today's progress and the figures of the last days",
  (_, posting, engagement, job, days, today, figures) => {
    const { focus, metrics } = ticket(posting, engagement, job, days)
    // Only a part has to match, so a case may leave out text it does not care about. The bar
    // separates value from detail, and a leading bar ties the expected text to the start of the
    // detail.
    expect(`${focus.value}|${focus.detail}`).toContain(today)
    // The metrics must match exactly, including their number and order; a dash marks a figure that
    // is not available.
    expect(metrics.map(({ value }) => value).join('|')).toBe(figures)
  },
)

// A daily task is settled only if its last settlement is from today; yesterday's leaves it
// pending. For claimed tasks, task_in_progress decides between delivering and open.
test.each<[Engagement, Partial<ResolvedJob>, string, string]>([
  ['daily_task', { last_settlement_day: TODAY }, 'Settled', 'muted'],
  ['daily_task', { last_settlement_day: TODAY - 1 }, 'Task pending', 'warn'],
  ['claimed_task', { task_in_progress: true }, 'Delivering', 'info'],
  ['claimed_task', {}, 'Open for orders', 'good'],
  ['event_driven', {}, 'Flexible', 'good'],
])('a job of the type %s with %o has the status "%s"', (engagement, job, label, tone) => {
  // The settlement list is empty, so the status has to come from the job's own fields.
  expect(ticket('job:service.waiter', engagement, job, []).status).toEqual({ label, tone })
})

test('the job card shows base pay, unpaid wages and the promotion requirements', () => {
  const promotion = {
    next_level: 'junior',
    days_required: 5,
    min_avg_performance_pct: 80,
    avg_performance_pct: 64.33333333333333,
  }
  // The empty object accepts any first entry but still requires one, since the arrays must have
  // equal length. The average 64.333… is shown with one decimal, and as it is below the required
  // 80 the entry is expected to be strong.
  expect(ticket('job:office.trader', 'unit_work', { promotion, unpaid_wage_day: 8 }, [])).toMatchObject({
    pay: '$40 base',
    unpaid: expect.stringContaining('on day 8'),
    promotion: [
      {},
      { value: expect.stringMatching(/^5 days.*80%$/) },
      { value: expect.stringContaining('64.3%'), strong: true },
    ],
  })
})
