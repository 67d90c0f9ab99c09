/** Month cards: an account keeps them until they are used on a resident, and then they run in real time. */
import { MONTH_CARD } from '../../catalogue/products'
import { REAL_DAY } from '../../ground/game-time'
import { refuse } from '../../ground/refusal'
import type { Account } from '../../memory'
import { enterEnergy } from './allowances'

/** When the resident's latest card ends, or has ended. */
export const cardUntil = ({ monthCards }: Account, role: string): string | null => monthCards.until[role] ?? null

/** Adds the cards' daily energy for each day that has begun since the last call. */
export function payCardEnergy(account: Account) {
  const { until, energyDue } = account.monthCards
  for (const [role, end] of Object.entries(until)) {
    for (; energyDue[role]! <= Date.now() && energyDue[role]! < Date.parse(end); energyDue[role]! += REAL_DAY)
      enterEnergy(account, 'month_card_daily', MONTH_CARD.daily_energy, energyDue[role])
  }
}

export function useMonthCard(account: Account, role: string) {
  const cards = account.monthCards
  if (cards.unused < 1) refuse(409, 'You have no month card left.', '你没有可用的月卡了。')
  const from = Math.max(Date.now(), Date.parse(cardUntil(account, role) ?? '') || 0)
  // `energyDue` is the time of the next daily energy. It isn't reset while an older card runs, so no day is skipped.
  if (from <= Date.now()) cards.energyDue[role] = from
  cards.unused -= 1
  cards.until[role] = new Date(from + MONTH_CARD.duration_days * REAL_DAY).toISOString()
  payCardEnergy(account)
}
