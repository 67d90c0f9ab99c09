/** Accounts as operators see them, those that are gone included. */
import type { AdminUserDetail } from '@/app/api/admin-records'
import { retiredResident } from '../../departures'
import type { Account, Resident } from '../../memory'
import { cardUntil } from '../../readings/account'
import { jobTitle } from '../../readings/jobs'
import { residentsOf, type Town } from '../../town'

type Role = AdminUserDetail['roles'][number]

/** Of one account; a guest has one. */
export const mostResidents = ({ email }: Pick<Account, 'email'>) => (email === null ? 1 : 3)

const MINUTE = 60_000
/**
 * A guest's resident stays online for half an hour, that of a registered player for ten hours.
 */
const GOES_ON = { guest: 30 * MINUTE, registered: 600 * MINUTE } // without a visit

/** Its life goes on for a while after its player has left, and for as long as a month card lasts. */
export function isOnline({ streams, memory }: Town, resident: Resident): boolean {
  // A resident without an owner is looked up under NaN, which matches no account, and so counts as
  // online at all times.
  const account = memory.accounts[resident.owner ?? NaN]
  if (!account || streams.isWatched(resident)) return true
  // Date.parse gives NaN for an empty text, and `|| 0` turns that into 1970. A resident that was
  // never seen, or has no card, thus adds nothing to the maximum below.
  const left = Date.parse(lastSeen(resident) ?? '') || 0
  const until = Date.parse(cardUntil(account, resident.id) ?? '') || 0
  // The later of the two ends decides. A guest last seen at 12:00 is online until 12:30, a
  // registered player until 22:00, and a month card that runs longer extends either.
  return Date.now() < Math.max(until, left + GOES_ON[account.email === null ? 'guest' : 'registered'])
}

/**
 * Residents that are already retired are left out because retiredRoles lists them from the
 * departures; otherwise they would appear twice.
 */
const rolesInPlay = (town: Town, account: Account): Role[] =>
  residentsOf(town, account)
    .filter(({ resident }) => !retiredResident(town.memory, resident.id))
    .map(({ world, resident }) => ({
      role_id: resident.id,
      name: resident.name,
      world_id: world.id,
      world_name: world.name,
      retirement_reason: null,
      status: isOnline(town, resident) ? 'online' : 'offline',
      job: resident.job && { title: jobTitle(resident.job.posting).zh },
      last_active_at: lastActive(town, resident),
    }))

/**
 * The times are ISO texts, whose alphabetical order is their order in time. Empty, null and
 * undefined entries may sort to either end, but findLast(Boolean) passes over them, and a list
 * with nothing else gives null.
 */
const latest = (times: (string | null | undefined)[]) => times.toSorted().findLast(Boolean) ?? null

const lastSeen = ({ seenAt, left }: Resident) => latest([seenAt ?? '', left?.on])

/**
 * While somebody is watching, the answer is the present moment, so it moves on with each call.
 */
export const lastActive = ({ streams }: Town, resident: Resident) =>
  streams.isWatched(resident) ? new Date().toISOString() : lastSeen(resident)

/**
 * These rows come from the `last` record kept at departure, not from a living resident, which is
 * why the job is null.
 */
const retiredRoles = ({ memory }: Town, user: number): Role[] =>
  memory.departures.residents
    .filter(({ last }) => last.user_id === user)
    .map(({ last: { role_id, name, world_id, world_name, retirement_reason, status }, seenAt }) => ({
      role_id,
      name,
      world_id,
      world_name,
      retirement_reason,
      status,
      job: null,
      last_active_at: seenAt,
    }))

/** Newest first. */
export function allUsers(town: Town): AdminUserDetail[] {
  // Open and departed accounts go through the same mapping. An id that memory.accounts no longer
  // has becomes 'deleted', with no email and only retired roles. Equal creation times are ordered
  // by the higher id first.
  const { accounts, departures } = town.memory
  return [...Object.values(accounts), ...departures.accounts]
    .map(({ id, createdAt, signedInAt }): AdminUserDetail => {
      const account = accounts[id]
      const roles = [...(account ? rolesInPlay(town, account) : []), ...retiredRoles(town, id)]
      return {
        user_id: id,
        email: account?.email ?? null,
        access_state: account ? (account.banned ? 'banned' : 'active') : 'deleted',
        is_admin: account?.operator ?? false,
        created_at: createdAt,
        last_login_time: signedInAt ?? null,
        last_role_active_at: latest(roles.map(({ last_active_at }) => last_active_at ?? '')),
        max_roles: mostResidents(account ?? { email: null }),
        ban_reason: account?.ban?.reason ?? null,
        banned_at: account?.ban?.at ?? null,
        roles,
      }
    })
    .toSorted((a, b) => b.created_at!.localeCompare(a.created_at!) || b.user_id - a.user_id)
}

/**
 * The number must match whole: '#12' and '12' find user 12 but not 112. Email and role names match
 * on any part, in either case. An empty search finds everybody, since every text includes the
 * empty one.
 */
export function matchesSearch({ user_id, email, roles }: AdminUserDetail, search: string): boolean {
  const wanted = search.trim().toLowerCase()
  const names = [email ?? '', ...roles.map(({ name }) => name)]
  return wanted.replace('#', '') === String(user_id) || names.some((name) => name.toLowerCase().includes(wanted))
}
