/*
 * Creates bank loans and loans between residents, and settles both at midnight. A bank loan is
 * stored with its debtor only and grows by interest; a private debt is stored as a copy with both
 * sides and stays the same. The money itself moves through the purse, which also books the other
 * side if that is a resident.
 */
import { dayOf } from '../../ground/game-time'
import type { Stage } from '../../ground/stage'
import { say } from '../../ground/words'
import type { Resident } from '../../memory'
import { tallyMeeting } from '../console/census'
import { newNumberIn } from './ledger'
import { earn, pay } from './purse'

const DAILY_INTEREST = 0.005

export const LOAN_TERMS = { loan_salary_multiplier: 8, loan_min_credit: 300, max_active_loans: 2 }

export function takeLoan(stage: Stage, me: Resident, principal: number, days: number) {
  const today = dayOf(stage.world.time)
  const terms = { daily_interest_rate: DAILY_INTEREST, created_day: today, due_day: today + days }
  me.finance.loans.push({ id: newNumberIn(stage.world), principal, remaining: principal, ...terms })
  // Keeps the day of the first loan when more follow.
  me.footprints.bank_loan ??= today
  earn(stage, me, principal, { kind: 'bank_loan', party: 'bank' })
}

export function lend(stage: Stage, creditor: Resident, debtor: Resident, amount: number, days: number) {
  const today = dayOf(stage.world.time)
  const debt = {
    id: newNumberIn(stage.world),
    creditor_id: creditor.id,
    creditor_name: creditor.name,
    debtor_id: debtor.id,
    debtor_name: debtor.name,
    amount,
    created_day: today,
    due_day: today + days,
  }
  // Each side gets its own object, because serveDebts removes the copies separately, in each
  // resident's own run.
  for (const { finance } of [creditor, debtor]) finance.personal_debts.push({ ...debt })
  tallyMeeting(stage.world, 'borrow', creditor.id, debtor.id)
  // One payment is enough: `party` is a resident's id, so the purse also credits the debtor.
  pay(stage, creditor, amount, { kind: 'friend_loan', party: debtor.id })
}

/** Runs every midnight: adds interest, and pays what is due. Debts with somebody who has moved away are deleted. */
export function serveDebts(stage: Stage, me: Resident, now: number) {
  const { residents } = stage.world
  const { loans, personal_debts } = me.finance
  // Includes overdue debts, so one whose midnight was missed is still settled in the next run.
  const isDue = ({ due_day }: { due_day: number }) => due_day <= dayOf(now)
  // Interest compounds and is rounded: 1000 becomes 1005, then 1010. It is added before the due
  // loans are paid, so the last day counts too.
  for (const loan of loans) loan.remaining += Math.round(loan.remaining * loan.daily_interest_rate)
  const debts = personal_debts.filter(({ creditor_id, debtor_id }) => residents[creditor_id] && residents[debtor_id])
  // Due debts leave the lists before the payments, because each payment sends an update to the
  // client.
  me.finance.loans = loans.filter((loan) => !isDue(loan))
  me.finance.personal_debts = debts.filter((debt) => !isDue(debt))
  for (const { principal, remaining } of loans.filter(isDue)) {
    pay(stage, me, remaining - principal, { kind: 'bank_interest', party: 'bank' })
    const notice = say('The loan is paid off.', '贷款还清了。')
    pay(stage, me, principal, { kind: 'bank_repayment', party: 'bank', notice })
  }
  for (const { amount, creditor_id, creditor_name } of debts.filter(isDue)) {
    const notice = say(`${creditor_name} has the money back.`, `欠${creditor_name}的钱还上了。`)
    // In the creditor's own run the copy just disappears; the debtor's payment brings the money.
    if (creditor_id !== me.id) pay(stage, me, amount, { kind: 'friend_repayment', party: creditor_id, notice })
  }
}
