import { beforeEach, expect, test, vi } from 'vitest'
import type { DaySummary } from '@/app/api/dossier'
import { setLocale } from '@/app/messages/catalogue'
import '@/app/testing/all-texts'
import { mergeDays } from './merge-days'
import { summaryRows } from './summary-rows'

beforeEach(() => {
  setLocale('en')
  vi.spyOn(console, 'error').mockImplementation(() => {})
})

const cash = (amount: number, economic = amount) => ({ finance_money_delta: amount, finance_economic_delta: economic })
const loan = (change_type: string, before_amount: number, after_amount: number, debt_kind = 'loan') => ({
  debts: [{ debt_id: 'd', debt_kind, counterparty_name: null, change_type, before_amount, after_amount }],
})
const eggs = (before_qty: number, after_qty: number): DaySummary => ({
  items: [
    { template_id: 'egg', item_type: 'ingredient', name: 'Egg', delta: after_qty - before_qty, before_qty, after_qty },
  ],
})
const cooking = (exp_delta: number, before_level: string, after_level: string): DaySummary => ({
  skills: [{ skill_type: 'cooking', exp_delta, before_level, after_level }],
})
const met = (change_type: 'created' | 'contact_added'): DaySummary => ({
  relationships: [{ change_type, target_name: 'Bo', before_type: null, after_type: 'close_friend' }],
})

test.each<[string, DaySummary[], string[]]>([
  ['sums that cancel out are no change', [cash(12.1), cash(-4.2), cash(-7.9)], []],
  ['a position that is the cash is told once', [cash(0.1, 0.3), cash(0.2, 0)], ['Net cash: +$0.3']],
  [
    'a position of its own',
    [{ ...cash(-50, 5), finance_stock_cost_delta: 55 }],
    ['Net cash: -$50', 'Net financial position: +$5', 'Stock cost basis: +$55'],
  ],
  [
    'a day of wages only says nothing of the job',
    [
      { work: { before_job_title: 'Cook', after_job_title: 'Cook', before_pay: 80, after_pay: 90 } },
      { work: { salary_delta: 90 } },
    ],
    ['Wages earned: +$90', 'Daily income rate: $80 → $90'],
  ],
  [
    'a lost job does, and the last settled day keeps its ratio',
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
    'a skill, with a first day that is no number',
    [cooking(NaN, 'apprentice', 'apprentice'), cooking(12.5, 'apprentice', 'skilled')],
    ['Skill · cooking: EXP +12.5 (apprentice → skilled)'],
  ],
  ['things that came and partly went', [eggs(1, 6), eggs(6, 4)], ['Item · Egg: +3 (1 → 4)']],
  ['things that came and went', [eggs(1, 6), eggs(6, 1)], []],
  [
    'a debt that was late once',
    [loan('created', 0, 50), loan('overdue', 50, 55), loan('paid', 55, 20)],
    ['Online loan: Overdue $20'],
  ],
  ['a late debt that is paid', [loan('overdue', 50, 55), loan('settled', 55, 0)], ['Online loan: Settled $55']],
  ['a debt of a new kind', [loan('paid', 50, 40, 'pawn'), loan('paid', 40, 30, 'pawn')], ['Other debt: $50 → $30']],
  [
    'people and titles',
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
  const newestFirst = days.map((summary, day_number) => ({ day_number, summary })).reverse()
  expect(summaryRows(mergeDays(newestFirst)).map(({ label, value }) => `${label}: ${value}`)).toEqual(rows)
})
