import { roundMoney } from '@/app/format/money'

/** Red for a loss. Uses the rounded amount that is shown, so that floating-point errors don't count as a loss. */
export function profitTone(amount: number): 'good' | 'danger' | 'default' {
  const shown = roundMoney(amount)
  if (shown === 0) return 'default'
  return shown > 0 ? 'good' : 'danger'
}
