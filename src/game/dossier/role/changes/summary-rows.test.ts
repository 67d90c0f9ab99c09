/*
 * Checks the way from daily summaries to finished rows: each case runs its days through mergeDays
 * and summaryRows and compares the English texts. The small builders at the top create partial
 * summaries with only the fields a case needs. Because both steps run together, a failing case may
 * stem from the merging or from the wording.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { DaySummary } from '@/app/api/dossier'
import { setLocale } from '@/app/messages/catalogue'
import '@/app/testing/all-texts'
import { mergeDays } from './merge-days'
import { summaryRows } from './summary-rows'

// The expected rows are English, so the locale is set before each case. The spy keeps messages to
// console.error out of the test output.
beforeEach(() => {
  setLocale('en')
  vi.spyOn(console, 'error').mockImplementation(() => {})
})

/**
 * By default the financial position changes by the same amount as the cash, which gives no row of
 * its own. A case passes a second amount to make them differ.
 */
const cash = (amount: number, economic = amount) => ({ finance_money_delta: amount, finance_economic_delta: economic })
/**
 * The debt id is the same on each call, so the loans of one case merge into a single debt.
 */
const loan = (change_type: string, before_amount: number, after_amount: number, debt_kind = 'loan') => ({
  debts: [{ debt_id: 'd', debt_kind, counterparty_name: null, change_type, before_amount, after_amount }],
})
/**
 * The delta is worked out from the two quantities, so it cannot contradict them: 6 and then 4 eggs
 * give -2.
 */
const eggs = (before_qty: number, after_qty: number): DaySummary => ({
  items: [
    { template_id: 'egg', item_type: 'ingredient', name: 'Egg', delta: after_qty - before_qty, before_qty, after_qty },
  ],
})
const cooking = (exp_delta: number, before_level: string, after_level: string): DaySummary => ({
  skills: [{ skill_type: 'cooking', exp_delta, before_level, after_level }],
})
/**
 * The type before is null and the type after is set in both variants. Only "created" is expected
 * to mention the close friend; "contact_added" is not.
 */
const met = (change_type: 'created' | 'contact_added'): DaySummary => ({
  relationships: [{ change_type, target_name: 'Bo', before_type: null, after_type: 'close_friend' }],
})

// Each case has a name, the days from oldest to newest, and the expected rows in order. In the
// second case, cash adds up to 0.1 + 0.2 and the financial position to 0.3 + 0, so they match only
// after rounding. In the side job case, 1.5 - 0.25 leaves 1.25, shown as +1.3.
test.each<[string, DaySummary[], string[]]>([
  ['money changes that cancel out are not listed', [cash(12.1), cash(-4.2), cash(-7.9)], []],
  [
    'the change of the financial position is not listed if it equals the cash change',
    [cash(0.1, 0.3), cash(0.2, 0)],
    ['Net cash: +$0.3'],
  ],
  [
    'the change of the financial position is listed if it differs from the cash change',
    [{ ...cash(-50, 5), finance_stock_cost_delta: 55 }],
    ['Net cash: -$50', 'Net financial position: +$5', 'Stock cost basis: +$55'],
  ],
  [
    'a day that reports only wages does not count as a job change',
    [
      { work: { before_job_title: 'Cook', after_job_title: 'Cook', before_pay: 80, after_pay: 90 } },
      { work: { salary_delta: 90 } },
    ],
    ['Wages earned: +$90', 'Daily income rate: $80 → $90'],
  ],
  [
    'a lost side job is listed, with the performance of the last settled day',
    [
      { side_work: { salary_delta: 5, performance_delta: 1.5, final_ratio: 0.8 } },
      { side_work: { before_job_title: 'Cook', after_job_title: null, performance_delta: -0.25, final_ratio: null } },
    ],
    [
      'Wages earned: +$5',
      'Side job · Employment: Cook → —',
      'Side job · On-shift performance: +1.3',
      'Side job · Latest settled performance: 80%',
    ],
  ],
  [
    'skill experience ignores a day whose value is not a number',
    [cooking(NaN, 'apprentice', 'apprentice'), cooking(12.5, 'apprentice', 'skilled')],
    ['Skill · cooking: EXP +12.5 (apprentice → skilled)'],
  ],
  ['items that were gained and partly used show the net change', [eggs(1, 6), eggs(6, 4)], ['Item · Egg: +3 (1 → 4)']],
  ['items that were gained and used up are not listed', [eggs(1, 6), eggs(6, 1)], []],
  [
    'an overdue debt stays marked as overdue after a partial payment',
    [loan('created', 0, 50), loan('overdue', 50, 55), loan('paid', 55, 20)],
    ['Online loan: Overdue $20'],
  ],
  [
    'an overdue debt that is paid off is shown as settled',
    [loan('overdue', 50, 55), loan('settled', 55, 0)],
    ['Online loan: Settled $55'],
  ],
  [
    'a debt of an unknown kind is listed as "Other debt"',
    [loan('paid', 50, 40, 'pawn'), loan('paid', 40, 30, 'pawn')],
    ['Other debt: $50 → $30'],
  ],
  [
    'relationship changes are listed one by one; a title earned several times is listed once, with its count',
    [
      { ...met('contact_added'), titles: [{ title: 'Hero', count: 1 }] },
      { ...met('created'), titles: [{ title: 'Hero', count: 2 }] },
    ],
    [
      'Relationship · Bo: Added to contacts',
      'Relationship · Bo: Added close friend relationship',
      'Title: Earned “Hero” ×3',
    ],
  ],
])('%s', (_, days, rows) => {
  // The days are numbered by their position and then reversed, so a case passes only if mergeDays
  // sorts them itself.
  const newestFirst = days.map((summary, day_number) => ({ day_number, summary })).reverse()
  // Label and value are joined into one text; icons and items are not compared. The order of the
  // rows counts.
  expect(summaryRows(mergeDays(newestFirst)).map(({ label, value }) => `${label}: ${value}`)).toEqual(rows)
})
