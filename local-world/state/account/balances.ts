/** What an account has, from the lines that are kept of it. */
import type { ProductId } from '@/app/api/shop'
import { REAL_DAY } from '../../ground/real-time'
import type { Account } from '../../memory'
import type { Allowances } from '../records'
import type { Income, Order, Spend, Wallet } from './records'

/** The end of the resident's latest card, which may be past. */
export const cardUntil = ({ monthCards }: Account, role: string): string | null => monthCards.until[role] ?? null

export const energyOf = ({ energy }: Allowances): number => energy.reduce((sum, { delta }) => sum + delta, 0)

const SETTLING = 20_000 // ms until money that comes in, or back, has arrived

export const hasSettled = ({ on }: Spend | Income): boolean => on + SETTLING <= Date.now()

export const sumOf = (lines: { amount: number }[]) => lines.reduce((sum, { amount }) => sum + amount, 0)

export const balanceOf = ({ carried, spends, income }: Wallet): number =>
  carried + sumOf(income.filter(hasSettled)) - sumOf(spends.filter((spend) => !(spend.refunded && hasSettled(spend))))

export const onItsWay = ({ spends, income }: Wallet): number =>
  sumOf([...income, ...spends.filter(({ refunded }) => refunded)].filter((line) => !hasSettled(line)))

const QUOTA_WINDOW = 30 * REAL_DAY

export const isPending = ({ status }: Order): boolean => status === 'checkout_pending'

/** How many units of the last 30 days count against the limit, and when the oldest of them stops counting. */
export function recentPurchases({ orders }: Account, product: ProductId) {
  const endOf = ({ paidAt }: Order) => Date.parse(paidAt ?? '') + QUOTA_WINDOW
  const recent = orders.filter(
    (order) => order.product === product && order.status === 'paid' && endOf(order) > Date.now(),
  )
  return {
    units: recent.reduce((sum, { quantity, refundedUnits }) => sum + quantity - refundedUnits, 0),
    freedAt: recent[0] ? new Date(endOf(recent[0])).toISOString() : null,
  }
}
