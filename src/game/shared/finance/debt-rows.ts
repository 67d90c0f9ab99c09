import { toFiniteNumber } from '@/app/format/arithmetic'
import { translate } from '@/app/messages/catalogue'
import { type Fact, fact } from '../rows/rows'
import { formatCompactMoney } from '../stocks/price-texts'
import { daysUntilDue, type DebtViewer, isOwed, type Loan, owes, type PersonalDebt, type summarizeDebts } from './debts'

type Debts = ReturnType<typeof summarizeDebts>

const money = (value: unknown) => formatCompactMoney(toFiniteNumber(value))

export const daysText = (n: number) => translate('dossier.debt.n_days', { n })
export const countText = ({ length }: unknown[]) => translate('dossier.debt.n_items', { n: length })

export function overviewFacts(debts: Debts) {
  const counted = (total: number, list: unknown[]) => `${money(total)} · ${countText(list)}`
  return [
    fact('dossier.debt.system_debt', money(debts.systemDebt)),
    fact('dossier.debt.online_loans', counted(debts.loanTotal, debts.loans)),
    fact('dossier.debt.personal_loans', counted(debts.owedTotal, debts.owed)),
    ...(debts.lent.length ? [fact('dossier.debt.lent_out_total', counted(debts.lentTotal, debts.lent))] : []),
    fact('dossier.debt.days_in_debt', daysText(debts.daysInDebt)),
  ]
}

export const systemDebtFacts = ({ systemDebt, daysInDebt }: Debts) => [
  fact('dossier.debt.system_debt', money(systemDebt)),
  fact('dossier.debt.consecutive', daysText(daysInDebt)),
]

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

function row(debt: Loan | PersonalDebt, amount: number, facts: Fact[], currentDay: number) {
  const days = daysUntilDue(debt, currentDay)
  const term = translate('dossier.debt.term_range', { a: debt.created_day, b: debt.due_day })
  return {
    meta: `${money(amount)} · ${dueStatus(days)}`,
    isOverdue: days < 0,
    facts: [...facts, fact('dossier.debt.term', term), fact('dossier.debt.status', dueStatus(days))],
  }
}

export function loanRow(loan: Loan, { currentDay }: DebtViewer) {
  const rate = `${(toFiniteNumber(loan.daily_interest_rate) * 100).toFixed(2)}%`
  const facts = [fact('dossier.debt.principal', money(loan.principal)), fact('dossier.debt.daily_rate', rate)]
  return {
    key: `loan:${loan.id}`,
    title: translate('dossier.debt.loan_title', { n: loan.created_day }),
    ...row(loan, loan.remaining, facts, currentDay),
  }
}

export function personalDebtRow(debt: PersonalDebt, viewer: DebtViewer) {
  const facts = [fact('dossier.debt.creditor', debt.creditor_name), fact('dossier.debt.debtor', debt.debtor_name)]
  return {
    key: `personal:${debt.id ?? [debt.creditor_id, debt.debtor_id, debt.created_day].join(':')}`,
    title: personalDebtTitle(debt, viewer),
    ...row(debt, debt.amount, facts, viewer.currentDay),
  }
}
