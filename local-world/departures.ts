/** What the city keeps of accounts and residents that are gone, so that operators can still look them up. */
import type { AdminRoleState } from '@/app/api/admin-records'
import type { RetirementReason } from '@/app/api/roles'
import type { Citizen } from './backend'
import type { Account, Memory } from './memory'
import { cancelOrder, isPending, settleAccount } from './state/account/shop-orders'
import { historyOf, type RoleHistory } from './state/console/role-history'
import { roleState } from './state/console/role-state'

const KEPT = 500

export interface Departures {
  accounts: ClosedAccount[] // deleted by their players
  residents: RetiredResident[]
}

/** The orders are kept because operators may have to look up payments. */
type ClosedAccount = Pick<Account, 'id' | 'createdAt' | 'signedInAt'> & Partial<Pick<Account, 'orders'>>

export interface RetiredResident {
  seenAt: string | null
  last: AdminRoleState // its state when it was told to leave
  history?: RoleHistory // its records until it was told to leave; kept only if its player was banned
}

/** Makes a resident end its current activity early and leave the city. Later calls change nothing. */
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
