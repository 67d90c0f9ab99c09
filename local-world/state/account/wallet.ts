/** A player's wallet. Only its lines are kept; the balance is their sum. */
import { FEE_PERCENT } from '../../catalogue/products'
import type { Resident } from '../../memory'
import { sumOf } from './balances'
import type { Spend, Spending, Wallet } from './records'

const FIRST_MONEY = 500
const LINES_KEPT = 200

export const firstSpending = (): Spending => ({
  wallet: { carried: FIRST_MONEY, spends: [], income: [] },
  orders: [],
  monthCards: { unused: 1, until: {}, energyDue: {} },
})

export const lessFee = (amount: number): number => amount - Math.ceil((amount * FEE_PERCENT) / 100)

const nextId = (lines: { id: number }[]) => (lines.at(-1)?.id ?? 0) + 1
const takeOld = <Line>(lines: Line[]) => lines.splice(0, lines.length - LINES_KEPT)

export function enterSpend(wallet: Wallet, spend: Omit<Spend, 'id' | 'on'>) {
  wallet.spends.push({ ...spend, id: nextId(wallet.spends), on: Date.now() })
  wallet.carried -= sumOf(takeOld(wallet.spends).filter(({ refunded }) => !refunded))
}

/** A world knows nothing of accounts: what a resident has sent waits with it until the wallet is opened. */
export function collectRemittances(wallet: Wallet, me: Resident) {
  for (const sent of me.remittances.splice(0)) wallet.income.push({ ...sent, id: nextId(wallet.income), from: me.name })
  wallet.carried += sumOf(takeOld(wallet.income))
}
