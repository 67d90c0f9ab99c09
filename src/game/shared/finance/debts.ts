/** What a resident owes, is owed, and may still borrow. A figure that is missing counts as 0. */
import { sumBy, toFiniteNumber } from '@/app/format/numbers'
import { expectedDailyIncome, type JobTerms } from '@/app/jobs/job-presentation'
import { translate } from '@/app/messages/catalogue'
import type { GameConfig } from '@/game/core/stores/game-config'
import type { RoleFinance } from '@/game/core/world/role-details'

export type Loan = RoleFinance['loans'][number]
export type PersonalDebt = RoleFinance['personal_debts'][number]
type BankRules = NonNullable<GameConfig['phone_bank']>

type Finance = Partial<RoleFinance> | null | undefined

export interface DebtViewer {
  roleId: string
  roleName: string
  currentDay: number
}

/** Two residents may share a name, so it decides only where an id is missing. */
const isViewer = ({ roleId, roleName }: DebtViewer, id: string, name: string): boolean =>
  id && roleId ? id === roleId : Boolean(name) && name === roleName

const owes = (viewer: DebtViewer, debt: PersonalDebt) => isViewer(viewer, debt.debtor_id, debt.debtor_name)
const isOwed = (viewer: DebtViewer, debt: PersonalDebt) => isViewer(viewer, debt.creditor_id, debt.creditor_name)
const amountOf = (debts: PersonalDebt[]) => sumBy(debts, ({ amount }) => toFiniteNumber(amount))
const remainingOf = (loans: Loan[]) => sumBy(loans, ({ remaining }) => toFiniteNumber(remaining))

export const daysUntilDue = ({ due_day }: { due_day: number }, currentDay: number): number =>
  toFiniteNumber(due_day) - toFiniteNumber(currentDay)

export function dueStatus(days: number): string {
  if (days < 0) return translate('dossier.debt.overdue', { n: -days })
  return days ? translate('dossier.debt.due_in', { n: days }) : translate('dossier.debt.due_today')
}

export function personalDebtTitle(debt: PersonalDebt, viewer: DebtViewer): string {
  if (owes(viewer, debt)) return translate('dossier.debt.borrowed_from', { name: debt.creditor_name })
  return isOwed(viewer, debt)
    ? translate('dossier.debt.lent_to', { name: debt.debtor_name })
    : translate('dossier.debt.personal_generic')
}

export function summarizeDebts(finance: Finance, viewer: DebtViewer) {
  const [loans, personal] = [finance?.loans ?? [], finance?.personal_debts ?? []]
  const owed = personal.filter((debt) => owes(viewer, debt))
  const lent = personal.filter((debt) => !owes(viewer, debt))
  const [systemDebt, loanTotal, owedTotal] = [toFiniteNumber(finance?.debt), remainingOf(loans), amountOf(owed)]
  return {
    total: systemDebt + loanTotal + owedTotal,
    systemDebt,
    daysInDebt: toFiniteNumber(finance?.days_in_debt),
    loans,
    loanTotal,
    personal,
    owed,
    owedTotal,
    lent,
    lentTotal: amountOf(lent),
    receivables: amountOf(personal.filter((debt) => isOwed(viewer, debt))), // unlike what is lent between two others
    overdueCount: [...loans, ...owed].filter((debt) => daysUntilDue(debt, viewer.currentDay) < 0).length,
    hasAny: systemDebt > 0 || loans.length > 0 || personal.length > 0,
  }
}

export function creditLine(
  role: { jobs?: { terms: JobTerms }[]; finance?: Finance } | null | undefined,
  rules: BankRules | undefined,
) {
  if (!rules) throw new Error('配置缺少 phone_bank')
  const loans = role?.finance?.loans ?? []
  const wage = expectedDailyIncome(role?.jobs ?? [])
  const limit = Math.max(wage * rules.loan_salary_multiplier, rules.loan_min_credit)
  const used = remainingOf(loans) + toFiniteNumber(role?.finance?.debt)
  return {
    wage,
    limit,
    floor: rules.loan_min_credit,
    used,
    available: Math.max(0, limit - used),
    loanCount: loans.length,
    maxLoans: rules.max_active_loans,
    atLoanLimit: loans.length >= rules.max_active_loans,
  }
}
