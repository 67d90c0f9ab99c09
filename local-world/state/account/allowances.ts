/** What a player has to spend: the day's uses, and energy. Both belong to the account, and go by real time. */
import type { InteractionQuota } from '@/app/api/player'
import type { EnergyEntry } from '@/app/api/shop'
import { MONTH_CARD } from '../../catalogue/products'
import { refuse } from '../../ground/refusal'
import type { Account } from '../../memory'
import type { Allowances } from '../records'
import type { Spending } from './records'

export const TERMS: Omit<InteractionQuota, 'uses_left_today'> = {
  interaction_daily_limit: 20,
  gesture_cost: 1,
  urgent_message_cost: 3,
  call_cost: 4,
  sticky_note_cost: 2,
  sticky_note_max_chars: 60,
  sticky_note_valid_days: 3,
  outfit_suggestion_cost: 2,
  outfit_note_max_chars: 60,
}

/** Residents of one account; a guest has one. */
export const mostResidents = ({ email }: Pick<Account, 'email'>) => (email === null ? 1 : 3)

const FIRST_ENERGY = 30
const REQUESTS_KEPT = 200

export function firstAllowances(): Allowances {
  const allowances = { uses: { day: 0, spent: 0 }, energy: [], answered: [] }
  enterEnergy(allowances, 'admin_grant', FIRST_ENERGY)
  return allowances
}

/** A new one begins at 16:00 UTC. */
export const dayOfUses = (time = Date.now()) => Math.floor((time / 3_600_000 + 8) / 24)

const spentToday = ({ uses }: Allowances) => (uses.day === dayOfUses() ? uses.spent : 0)

/** A month card on any of its residents raises it. */
export const dailyLimitOf = ({ monthCards }: Spending): number =>
  Object.values(monthCards.until).some((end) => Date.parse(end) > Date.now())
    ? MONTH_CARD.interaction_limit
    : TERMS.interaction_daily_limit

export const usesLeft = (account: Allowances & Spending): number =>
  Math.max(0, dailyLimitOf(account) - spentToday(account))

export function requireUses(account: Allowances & Spending, cost: number) {
  if (usesLeft(account) < cost) refuse(409, 'Not enough uses are left today.', '今天的互动次数不够了。')
}

export function spendUses(account: Allowances & Spending, cost: number) {
  requireUses(account, cost)
  account.uses = { day: dayOfUses(), spent: spentToday(account) + cost }
}

export function refundUses(account: Allowances, cost: number) {
  account.uses = { day: dayOfUses(), spent: Math.max(0, spentToday(account) - cost) }
}

export function enterEnergy({ energy }: Allowances, kind: EnergyEntry['kind'], delta: number, on = Date.now()) {
  if (delta) energy.push({ id: energy.length + 1, kind, delta, created_at: new Date(on).toISOString() })
}

/** Does what a request asks unless it was done before; one that is refused may come again. */
export function once(account: Allowances, request: string, act: () => void) {
  if (account.answered.includes(request)) return
  act()
  account.answered = [...account.answered, request].slice(-REQUESTS_KEPT)
}
