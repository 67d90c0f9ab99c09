/*
 * Turns a merged period into labelled rows for display, each with an icon. Every kind of change
 * has its own function, and summaryRows strings their results together in a fixed order. Changes
 * that come to nothing are left out along the way, so a quiet period can give an empty list.
 * Values without a known label are reported as display gaps, and then either get a general label
 * or no row.
 */
import type { JobChange } from '@/app/api/dossier'
import { compactMoneyText, percentText } from '@/app/jobs/job-settlements'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { bondTypeLabel, jobLevelLabel, proficiencyLevelLabel, skillTypeLabel } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import { roleTitleText } from '@/game/core/world/role-title'
import type { ItemLike } from '@/game/shared/items/item-artwork'
import { formatExp } from '../skills/ladder'
import { skillPresentation } from '../skills/skill-presentation'
import { type DebtChange, finite, type Period } from './merge-days'

interface SummaryRow {
  label: string
  value: string
  icon: string
  item?: ItemLike // its picture, if it has one, is shown instead of the icon
}

/**
 * Message keys by kind of debt. A kind missing here is reported by debtRow and shown under a
 * general label.
 */
const DEBT_KINDS = new Map([
  ['bank_debt', 'dossier.role.summary_debt_bank_debt'],
  ['loan', 'dossier.role.summary_debt_loan'],
  ['personal_payable', 'dossier.role.summary_debt_personal_payable'],
  ['personal_receivable', 'dossier.role.summary_debt_personal_receivable'],
])

/**
 * Zero gets a plus, so callers that don't want "+0" must drop zeros beforehand.
 */
const sign = (value: number): string => (value < 0 ? '-' : '+')
/**
 * The amount is formatted without its sign, which puts the minus before the currency: -50 becomes
 * "-$50".
 */
const signedMoney = (amount: number): string => sign(amount) + compactMoneyText(Math.abs(amount))
const signedNumber = (value: number): string => sign(value) + Math.abs(value)
const fromTo = (before: string, after: string): string => `${before} → ${after}`

/**
 * The change of the financial position is set to 0 if it equals the cash change, as it would only
 * repeat that row. This relies on both sums being rounded. Wages below 0 are raised to 0, and thus
 * not listed either.
 */
function moneyRows({ cash, economic, stockCost, liabilities, receivables, wages }: Period): SummaryRow[] {
  const sums: [label: string, icon: string, amount: number][] = [
    ['dossier.role.summary_cash_delta', 'money', cash],
    ['dossier.role.summary_economic_delta', 'bank', economic === cash ? 0 : economic],
    ['dossier.role.summary_stock_cost_delta', 'stocks', stockCost],
    ['dossier.role.summary_liability_delta', 'credit', liabilities],
    ['dossier.role.summary_receivable_delta', 'exchange', receivables],
    ['dossier.role.summary_work_income', 'jobs', Math.max(0, wages)],
  ]
  // An amount of 0 gives an empty list, which flatMap removes.
  return sums.flatMap(([label, icon, amount]) =>
    amount ? { label: translate(label), icon, value: signedMoney(amount) } : [],
  )
}

function jobRows(job: JobChange): SummaryRow[] {
  const rows: SummaryRow[] = []
  const add = (label: string, value: string) => rows.push({ label: translate(label), value, icon: 'jobs' })
  // A missing or empty title becomes a dash on both sides. Days that report no title therefore
  // compare as equal and give no row, while a lost job reads "Cook → —".
  const [titleBefore, titleAfter] = [job.before_job_title || '—', job.after_job_title || '—']
  const { before_job_level: levelBefore, after_job_level: levelAfter, before_pay, after_pay } = job

  if (titleBefore !== titleAfter) add('dossier.role.summary_job', fromTo(titleBefore, titleAfter))
  // Needs a level on both sides, so getting or losing a job gives no level row besides the title
  // row.
  if (levelBefore && levelAfter && levelBefore !== levelAfter)
    add('dossier.role.summary_job_level', fromTo(jobLevelLabel(levelBefore), jobLevelLabel(levelAfter)))
  // The type checks let a pay of 0 take part in the comparison, which a truthiness test would
  // skip.
  if (typeof before_pay === 'number' && typeof after_pay === 'number' && before_pay !== after_pay)
    add('dossier.role.summary_job_pay', fromTo(compactMoneyText(before_pay), compactMoneyText(after_pay)))
  // A sum of 0 means no net change and gives no row.
  if (job.performance_delta) add('dossier.role.summary_work_performance', signedNumber(job.performance_delta))
  // Unlike the change above, a ratio of 0 is a result worth showing, so only a missing one is
  // skipped.
  if (typeof job.final_ratio === 'number') add('dossier.role.summary_work_final_ratio', percentText(job.final_ratio))
  return rows
}

/**
 * Wraps the finished label of a row, so jobRows can serve main and side jobs without knowing which
 * it handles.
 */
const asSideJob = (row: SummaryRow): SummaryRow => ({
  ...row,
  label: translate('dossier.role.summary_side_job_row', { label: row.label }),
})

/**
 * The level is named once if it stayed the same, and as "before → after" if it changed.
 */
function skillRow({ skill_type, exp_delta, before_level, after_level }: Period['skills'][number]): SummaryRow {
  const reached = proficiencyLevelLabel(after_level)
  const level = before_level === after_level ? reached : fromTo(proficiencyLevelLabel(before_level), reached)
  return {
    label: translate('dossier.role.summary_skill', { name: skillTypeLabel(skill_type) }),
    value: translate('dossier.role.summary_skill_exp', { n: formatExp(exp_delta), level }),
    icon: skillPresentation(skill_type).icon,
  }
}

/**
 * Missing quantities are shown as 0. The item itself goes along so that the row can show its
 * picture.
 */
const itemRow = (item: Period['items'][number]): SummaryRow => ({
  label: translate('dossier.role.summary_item', { name: item.name }),
  value: translate('dossier.role.summary_item_delta', {
    delta: signedNumber(item.delta),
    before: finite(item.before_qty),
    after: finite(item.after_qty),
  }),
  icon: 'misc',
  item,
})

/**
 * Reads the type after the change for a new relationship, but the type before it for a removed
 * one, since that is the one that ended.
 */
function relationshipText({ change_type, before_type, after_type }: Period['relationships'][number]): string {
  switch (change_type) {
    case 'created':
      return translate('dossier.role.summary_relationship_created', { type: bondTypeLabel(after_type ?? '') })
    case 'removed':
      return translate('dossier.role.summary_relationship_removed', { type: bondTypeLabel(before_type ?? '') })
    case 'contact_added':
      return translate('dossier.role.summary_contact_added')
    case 'contact_removed':
      return translate('dossier.role.summary_contact_removed')
    // An empty text tells relationshipRows to leave the change out.
    default:
      reportDisplayGap('role_change_relationship_type', change_type)
      return ''
  }
}

/**
 * Returns a list of one row or none, which lets summaryRows drop unknown changes with flatMap.
 */
function relationshipRows(change: Period['relationships'][number]): SummaryRow[] {
  const value = relationshipText(change)
  const label = translate('dossier.role.summary_relationship', { name: change.target_name })
  return value ? [{ label, value, icon: 'contacts' }] : []
}

const titleRow = ({ title, count }: Period['titles'][number]): SummaryRow => ({
  label: translate('dossier.role.summary_title'),
  value: translate('dossier.role.summary_title_gained', { title: roleTitleText(title), count }),
  icon: 'achievement',
})

/**
 * The order of the checks matters. A settled debt is reported as settled even if it was overdue
 * before. After that, "overdue" wins over the latest change: a debt that is overdue at 55 and then
 * paid down to 20 reads as overdue with 20, not as "55 → 20".
 */
function debtText({ change_type, wasOverdue, before_amount, after_amount }: DebtChange): string {
  const [before, after] = [compactMoneyText(before_amount), compactMoneyText(after_amount)]
  if (change_type === 'settled') return translate('dossier.role.summary_debt_settled', { amount: before })
  if (wasOverdue) return translate('dossier.role.summary_debt_overdue', { amount: after })
  return change_type === 'created'
    ? translate('dossier.role.summary_debt_created', { amount: after })
    : fromTo(before, after)
}

/**
 * An unknown kind is reported but still gets a row, because the amounts are meaningful without it.
 * A missing counterparty is filtered out, so no separator is left dangling.
 */
function debtRow(debt: DebtChange): SummaryRow {
  const kind = DEBT_KINDS.get(debt.debt_kind)
  if (!kind) reportDisplayGap('role_change_debt_kind', debt.debt_kind)
  const label = [translate(kind ?? 'dossier.role.summary_debt_unknown'), debt.counterparty_name]
    .filter(Boolean)
    .join('·')
  return { label, value: debtText(debt), icon: 'credit' }
}

/**
 * Items whose gains and losses cancel out are dropped here: going from 1 egg to 6 and back to 1
 * gives a delta of 0. Skills, titles and debts are listed without such a check.
 */
export const summaryRows = (period: Period): SummaryRow[] => [
  ...moneyRows(period),
  ...jobRows(period.work),
  ...jobRows(period.sideWork).map(asSideJob),
  ...period.skills.map(skillRow),
  ...period.items.filter(({ delta }) => delta !== 0).map(itemRow),
  ...period.relationships.flatMap(relationshipRows),
  ...period.titles.map(titleRow),
  ...period.debts.map(debtRow),
]
