import { roundMoney } from '@/app/format/money'

/** The colour of a profit or loss. Uses the rounded amount, so that floating-point errors don't count as a loss. */
export function profitTone(amount: number): 'good' | 'danger' | 'default' {
  const shown = roundMoney(amount)
  if (shown === 0) return 'default'
  return shown > 0 ? 'good' : 'danger'
}
