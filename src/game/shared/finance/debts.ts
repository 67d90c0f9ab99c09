/** What a resident owes and is owed. A figure that is missing counts as 0. */
import { sumBy, toFiniteNumber } from '@/app/format/arithmetic'
import type { RoleFinance } from '@/game/core/world/role-details'

export type Loan = RoleFinance['loans'][number]
export type PersonalDebt = RoleFinance['personal_debts'][number]
export type Finance = Partial<RoleFinance> | null | undefined

export interface DebtViewer {
  roleId: string
  roleName: string
  currentDay: number
}

/**
 * Whether a debtor's or creditor's `id` and `name` are those of the viewer. Compares the names only if an id is
 * missing, because two residents can have the same name.
 */
const isViewer = ({ roleId, roleName }: DebtViewer, id: string, name: string): boolean =>
  id && roleId ? id === roleId : Boolean(name) && name === roleName

export const owes = (viewer: DebtViewer, debt: PersonalDebt) => isViewer(viewer, debt.debtor_id, debt.debtor_name)
export const isOwed = (viewer: DebtViewer, debt: PersonalDebt) => isViewer(viewer, debt.creditor_id, debt.creditor_name)
const amountOf = (debts: PersonalDebt[]) => sumBy(debts, ({ amount }) => toFiniteNumber(amount))
export const remainingOf = (loans: Loan[]) => sumBy(loans, ({ remaining }) => toFiniteNumber(remaining))

export const daysUntilDue = ({ due_day }: { due_day: number }, currentDay: number): number =>
  toFiniteNumber(due_day) - toFiniteNumber(currentDay)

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
    // Unlike `lentTotal`, without debts between two other residents.
    receivables: amountOf(personal.filter((debt) => isOwed(viewer, debt))),
    overdueCount: [...loans, ...owed].filter((debt) => daysUntilDue(debt, viewer.currentDay) < 0).length,
    hasAny: systemDebt > 0 || loans.length > 0 || personal.length > 0,
  }
}
