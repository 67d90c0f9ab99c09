/** Adds payments and income to a player's wallet, and calculates the balance from them. */
import { FEE_PERCENT } from '../../catalogue/products'
import type { Resident } from '../../memory'
import type { Spend, Wallet } from './records'

const LINES_KEPT = 200
const SETTLING = 20_000 // ms until income or a refund counts in the balance

export const hasSettled = ({ on }: Pick<Spend, 'on'>): boolean => on + SETTLING <= Date.now()

export const totalOf = (lines: { amount: number }[]) => lines.reduce((sum, { amount }) => sum + amount, 0)

export const balanceOf = ({ carriedForward, spends, income }: Wallet): number =>
  carriedForward +
  totalOf(income.filter(hasSettled)) -
  totalOf(spends.filter((spend) => !(spend.refunded && hasSettled(spend))))

export const onItsWay = ({ spends, income }: Wallet): number =>
  totalOf([...income, ...spends.filter(({ refunded }) => refunded)].filter((line) => !hasSettled(line)))

export const lessFee = (amount: number): number => amount - Math.ceil((amount * FEE_PERCENT) / 100)

const nextId = (lines: { id: number }[]) => (lines.at(-1)?.id ?? 0) + 1
const takeOld = <Line>(lines: Line[]) => lines.splice(0, lines.length - LINES_KEPT)

export function enterSpend(wallet: Wallet, spend: Omit<Spend, 'id' | 'on'>) {
  wallet.spends.push({ ...spend, id: nextId(wallet.spends), on: Date.now() })
  wallet.carriedForward -= totalOf(takeOld(wallet.spends).filter(({ refunded }) => !refunded))
}

/** Collects the money that residents have sent. Worlds can't access accounts, so the residents store it until then. */
export function collectRemittances(wallet: Wallet, residents: Pick<Resident, 'name' | 'remittances'>[]) {
  const sent = residents.flatMap(({ name: from, remittances }) =>
    remittances.splice(0).map((one) => ({ ...one, from })),
  )
  for (const one of sent.sort((a, b) => a.on - b.on)) wallet.income.push({ ...one, id: nextId(wallet.income) })
  wallet.carriedForward += totalOf(takeOld(wallet.income))
}
