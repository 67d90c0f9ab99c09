/** What the city keeps of accounts and residents that are gone, so that operators can still look them up. */
import type { AdminRoleState } from '@/app/api/admin-records'
import type { RetirementReason } from '@/app/api/roles'
import type { Account, Memory } from './memory'
import { cancelOrder, isPending, settleAccount } from './state/account/shop-orders'
import { historyOf, type RoleHistory } from './state/console/role-history'
import { roleState } from './state/console/role-state'
import type { Citizen } from './town'

const KEPT = 500

export interface Departures {
  accounts: ClosedAccount[] // deleted by their players
  residents: RetiredResident[] // oldest first, like the accounts
}

/** What is kept of a deleted account: not its e-mail address, but its orders, so that payments can be looked up. */
type ClosedAccount = Pick<Account, 'id' | 'createdAt' | 'signedInAt'> & Partial<Pick<Account, 'orders'>>

export interface RetiredResident {
  seenAt: string | null
  last: AdminRoleState // its state when it was told to leave
  history?: RoleHistory // up to that time; kept only if its player was banned
}

/** Makes a resident leave the city after its current activity. Later calls change nothing. */
export function retire({ departures }: Memory, { world, resident }: Citizen, retirement_reason: RetirementReason) {
  if (resident.leaving) return
  resident.leaving = true
  const last = { ...roleState(world, resident), retirement_reason, data_source: 'recovery_snapshot' as const }
  const history = retirement_reason === 'banned' ? { ...historyOf(world, resident) } : undefined
  departures.residents = [...departures.residents, { seenAt: resident.seenAt, last, history }].slice(-KEPT)
}

export function closeAccount({ accounts, departures }: Memory, account: Account) {
  settleAccount(account)
  for (const order of account.orders.filter(isPending)) cancelOrder(account, order)
  const { id, createdAt, signedInAt, orders } = account
  delete accounts[id]
  departures.accounts = [...departures.accounts, { id, createdAt, signedInAt, orders }].slice(-KEPT)
}

export const retiredResident = ({ departures }: Memory, id: string): RetiredResident | undefined =>
  departures.residents.find(({ last }) => last.role_id === id)
