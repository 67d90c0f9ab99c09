/** Calculates how much more money a resident can borrow from the bank. */
import { toFiniteNumber } from '@/app/format/arithmetic'
import { expectedDailyIncome } from '@/app/jobs/job-pay'
import type { JobTerms } from '@/app/jobs/job-presentation'
import type { GameConfig } from '@/game/core/stores/game-config'
import { type Finance, remainingOf } from './debts'

type BankRules = NonNullable<GameConfig['phone_bank']>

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
