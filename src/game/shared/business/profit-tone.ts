import { roundMoney } from '@/app/format/money'

/** Red for a loss. Of the amount as it is shown: a sum of tenths that misses 0 by a hair breaks even. */
export function profitTone(amount: number): 'good' | 'danger' | 'default' {
  const shown = roundMoney(amount)
  if (shown === 0) return 'default'
  return shown > 0 ? 'good' : 'danger'
}
