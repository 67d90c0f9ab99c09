/** What an account may use: residents, energy, and daily interactions. Days are real days, not game days. */
import type { InteractionQuota } from '@/app/api/player'
import type { EnergyEntry } from '@/app/api/shop'
import type { Citizen } from '../../backend'
import { MONTH_CARD } from '../../catalogue/products'
import { refuse } from '../../ground/refusal'
import { say, type Pair } from '../../ground/words'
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

export const mostResidents = ({ email }: Pick<Account, 'email'>) => (email === null ? 1 : 3)

export function whyNoMore(account: Account, mine: Citizen[]): Pair | null {
  const most = mostResidents(account)
  if (mine.filter(({ resident }) => !resident.leaving).length < most) return null
  return account.email === null
    ? say('A guest has one resident. Register to have more.', '游客只能有一个角色，注册后可以有更多。')
    : say(`You have ${most} residents already.`, `你已经有 ${most} 个角色了。`)
}

const FIRST_ENERGY = 30
const FIRST_MONEY = 500
const FIRST_MONTH_CARDS = 1

export function firstAllowances(): Allowances & Spending {
  const allowances = {
    interactions: { day: 0, spent: 0 },
    energy: [],
    answered: [],
    wallet: { carriedForward: FIRST_MONEY, spends: [], income: [] },
    orders: [],
    monthCards: { unused: FIRST_MONTH_CARDS, until: {}, energyDue: {} },
  }
  enterEnergy(allowances, 'admin_grant', FIRST_ENERGY)
  return allowances
}

/** The number of the day for which interactions are counted. A new day begins at 16:00 UTC. */
export const dayOfInteractions = (time = Date.now()) => Math.floor((time / 3_600_000 + 8) / 24)

const spentToday = ({ interactions }: Allowances) => (interactions.day === dayOfInteractions() ? interactions.spent : 0)

export const dailyLimitOf = ({ monthCards }: Spending): number =>
  Object.values(monthCards.until).some((end) => Date.parse(end) > Date.now())
    ? MONTH_CARD.interaction_limit
    : TERMS.interaction_daily_limit

export const interactionsLeft = (account: Allowances & Spending): number =>
  Math.max(0, dailyLimitOf(account) - spentToday(account))

export function requireInteractions(account: Allowances & Spending, cost: number) {
  if (interactionsLeft(account) < cost) refuse(409, 'Not enough uses are left today.', '今天的互动次数不够了。')
}

export function spendInteractions(account: Allowances & Spending, cost: number) {
  requireInteractions(account, cost)
  account.interactions = { day: dayOfInteractions(), spent: spentToday(account) + cost }
}

export function refundInteractions(account: Allowances, cost: number) {
  account.interactions = { day: dayOfInteractions(), spent: Math.max(0, spentToday(account) - cost) }
}

export const energyOf = ({ energy }: Allowances): number => energy.reduce((sum, { delta }) => sum + delta, 0)

export function enterEnergy({ energy }: Allowances, kind: EnergyEntry['kind'], delta: number, on = Date.now()) {
  if (delta) energy.push({ id: energy.length + 1, kind, delta, created_at: new Date(on).toISOString() })
}

const REQUESTS_KEPT = 200

/** If `act` throws, the request isn't recorded, so that it can be sent again. */
export function once(account: Allowances, request: string, act: () => void) {
  if (account.answered.includes(request)) return
  act()
  account.answered = [...account.answered, request].slice(-REQUESTS_KEPT)
}
