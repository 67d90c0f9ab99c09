/** Merges the summaries of several days. Most sums are rounded, so that equal gains and losses give exactly 0. */
import type { DaySummary, JobChange, RoleChanges } from '@/app/api/dossier'
import { roundMoney } from '@/app/format/money'

/**
 * One entry of a daily list. NonNullable is needed because a day may lack the list.
 */
type Change<List extends 'skills' | 'items' | 'debts'> = NonNullable<DaySummary[List]>[number]

export type Period = ReturnType<typeof mergeDays>
/**
 * A later payment replaces the change type, so wasOverdue keeps the fact that the debt was overdue
 * at some point.
 */
export type DebtChange = Change<'debts'> & { wasOverdue: boolean }

/**
 * Anything but a finite number counts as 0: null, NaN, Infinity and also a numeric text such as
 * "12". One bad value therefore cannot spoil a whole sum.
 */
export const finite = (value: unknown): number => (typeof value === 'number' && Number.isFinite(value) ? value : 0)

const sum = (values: unknown[]): number => values.reduce((total: number, value) => total + finite(value), 0)

/**
 * Groups items by key, in the order in which the keys first appear. "First" and "last" follow the
 * order of the input, so callers must pass the items sorted by day.
 */
function groupsOf<Item>(items: Item[], keyOf: (item: Item) => string) {
  const groups = new Map<string, { first: Item; last: Item; all: Item[] }>()
  for (const item of items) {
    const { first = item, all = [] } = groups.get(keyOf(item)) ?? {}
    groups.set(keyOf(item), { first, last: item, all: [...all, item] })
  }
  return [...groups.values()]
}

/** Takes the first "before" and last "after" values, which may be null for "none". Skips missing fields. */
function mergeJob(days: JobChange[]): JobChange {
  // Only undefined is dropped. A null has to survive, because a null title after the change is how
  // a lost job shows up.
  const valuesOf = <Field extends keyof JobChange>(field: Field) =>
    days.map((day) => day[field]).filter((value) => value !== undefined)
  // For the final ratio, null is dropped as well, so ratios of 0.8 and then null still give 0.8.
  return {
    before_job_title: valuesOf('before_job_title')[0],
    before_job_level: valuesOf('before_job_level')[0],
    before_pay: valuesOf('before_pay')[0],
    after_job_title: valuesOf('after_job_title').at(-1),
    after_job_level: valuesOf('after_job_level').at(-1),
    after_pay: valuesOf('after_pay').at(-1),
    performance_delta: roundMoney(sum(valuesOf('performance_delta'))),
    final_ratio: valuesOf('final_ratio')
      .filter((ratio) => ratio !== null)
      .at(-1),
  }
}

/**
 * For a settled debt, the amount before is taken from the settlement, not from the first change.
 * If a debt grows from 50 to 55 and is then settled from 55 to 0, the result says 55, the sum that
 * was actually cleared.
 */
function mergeDebt({ first, last, all }: ReturnType<typeof groupsOf<Change<'debts'>>>[number]): DebtChange {
  const settlement = all.filter(({ change_type }) => change_type === 'settled').at(-1)
  return {
    ...first,
    change_type: last.change_type,
    before_amount: finite((settlement ?? first).before_amount),
    after_amount: finite(last.after_amount),
    wasOverdue: all.some(({ change_type }) => change_type === 'overdue'),
  }
}

export function mergeDays(summaries: Readonly<RoleChanges['summaries']>) {
  // The sorting is done on a copy, as the input is read-only. Every "first" and "last" below
  // depends on this order.
  const days = [...summaries].sort((a, b) => a.day_number - b.day_number).map(({ summary }) => summary)
  // Rounding matters for later comparisons: 0.1 + 0.2 gives 0.30000000000000004, which would not
  // equal 0.3.
  const money = (field: keyof DaySummary & `finance_${string}`) => roundMoney(sum(days.map((day) => day[field])))
  // The fallback to an empty list makes flatMap skip days without work.
  const [work, sideWork] = [days.flatMap((day) => day.work ?? []), days.flatMap((day) => day.side_work ?? [])]
  const skills = days.flatMap((day) => day.skills ?? [])
  const items = days.flatMap((day) => day.items ?? [])
  const debts = days.flatMap((day) => day.debts ?? [])
  const titles = days.flatMap((day) => day.titles ?? [])

  // Wages add up main and side work, while the job changes stay separate. Skills and items keep
  // the "before" values of their first day and take the "after" values of their last. Relationship
  // changes are not grouped, so each one stays visible.
  return {
    cash: money('finance_money_delta'),
    economic: money('finance_economic_delta'),
    stockCost: money('finance_stock_cost_delta'),
    liabilities: money('finance_liability_delta'),
    receivables: money('finance_receivable_delta'),
    wages: roundMoney(sum([...work, ...sideWork].map((day) => day.salary_delta))),
    work: mergeJob(work),
    sideWork: mergeJob(sideWork),
    skills: groupsOf(skills, (skill) => skill.skill_type).map(({ first, last, all }) => ({
      ...first,
      after_level: last.after_level,
      exp_delta: sum(all.map((day) => day.exp_delta)),
    })),
    items: groupsOf(items, (item) => [item.template_id, item.item_type, item.name].join('|')).map(
      ({ first, last, all }) => ({
        ...first,
        after_qty: last.after_qty,
        delta: roundMoney(sum(all.map((day) => day.delta))),
      }),
    ),
    relationships: days.flatMap((day) => day.relationships ?? []),
    titles: groupsOf(titles, ({ title }) => title).map(({ first, all }) => ({
      title: first.title,
      count: sum(all.map((day) => day.count)),
    })),
    debts: groupsOf(debts, (debt) => debt.debt_id).map(mergeDebt),
  }
}
