/** What the city keeps of accounts and residents that are gone, so that operators can still look them up. */
import type { AdminRoleState } from '@/app/api/admin-records'
import type { RetirementReason } from '@/app/api/roles'
import type { Account, Memory } from './memory'
import { roleState } from './state/console/role-state'
import type { Citizen } from './town'

const KEPT = 500

export interface Departures {
  accounts: Pick<Account, 'id' | 'createdAt' | 'signedInAt'>[] // deleted by their players; no address is kept
  residents: RetiredResident[] // oldest first, like the accounts
}

export interface RetiredResident {
  seenAt: string | null
  last: AdminRoleState // as it was when it began to pack
}

/** It finishes what it is doing, packs and goes. Only the first reason counts. */
export function retire({ departures }: Memory, { world, resident }: Citizen, retirement_reason: RetirementReason) {
  if (resident.leaving) return
  resident.leaving = true
  const last = { ...roleState(world, resident), retirement_reason, data_source: 'recovery_snapshot' as const }
  departures.residents = [...departures.residents, { seenAt: resident.seenAt, last }].slice(-KEPT)
}

export function closeAccount({ accounts, departures }: Memory, { id, createdAt, signedInAt }: Account) {
  delete accounts[id]
  departures.accounts = [...departures.accounts, { id, createdAt, signedInAt }].slice(-KEPT)
}

export const retiredResident = ({ departures }: Memory, id: string): RetiredResident | undefined =>
  departures.residents.find(({ last }) => last.role_id === id)
