/** Accounts as operators see them, including deleted ones. */
import type { AdminUserDetail } from '@/app/api/admin-records'
import { residentsOf, type Backend } from '../../backend'
import { retire, retiredResident } from '../../departures'
import { refuse } from '../../ground/refusal'
import type { Account } from '../../memory'
import { mostResidents } from '../../state/account/allowances'
import { isOnline, lastActive, latest } from '../../state/player/online'
import { jobTitle } from '../../state/work/jobs'
import { DONE, type Operations } from '../operation'
import { countedPage } from './pages-and-status'

type Role = AdminUserDetail['roles'][number]

/**
 * Leaves out residents with a record of retirement, even if `residentsOf` still returns them.
 * `retiredRoles` lists those, so without the filter they would appear twice.
 */
const rolesInPlay = (backend: Backend, account: Account): Role[] =>
  residentsOf(backend, account)
    .filter(({ resident }) => !retiredResident(backend.memory, resident.id))
    .map(({ world, resident }) => ({
      role_id: resident.id,
      name: resident.name,
      world_id: world.id,
      world_name: world.name,
      retirement_reason: null,
      status: isOnline(backend, resident) ? 'online' : 'offline',
      job: resident.job && { title: jobTitle(resident.job.posting).zh },
      last_active_at: lastActive(backend, resident),
    }))

/**
 * Matches by the user's id instead of an account, so it also works after the account has been
 * deleted.
 */
const retiredRoles = ({ memory }: Backend, user: number): Role[] =>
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

/**
 * Merges the present accounts with the departed ones and builds the full detail of each, with its
 * roles, on each call. The newest accounts come first, and of two created at the same time, the
 * one with the higher id.
 */
export function allUsers(backend: Backend): AdminUserDetail[] {
  const { accounts, departures } = backend.memory
  return [...Object.values(accounts), ...departures.accounts]
    .map(({ id, createdAt, signedInAt }): AdminUserDetail => {
      // Undefined for a departed account. The fields below then fall back to no email, 'deleted'
      // and no ban, and only the retired roles are left.
      const account = accounts[id]
      const roles = [...(account ? rolesInPlay(backend, account) : []), ...retiredRoles(backend, id)]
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
 * An id must match as a whole, with or without '#': '#12' finds user 12 but not user 120. Emails
 * and names match on any part, in any case. An empty search finds everybody, because each string
 * includes the empty one and `names` has at least the email's entry.
 */
function matchesSearch({ user_id, email, roles }: AdminUserDetail, search: string): boolean {
  const wanted = search.trim().toLowerCase()
  const names = [email ?? '', ...roles.map(({ name }) => name)]
  return wanted.replace('#', '') === String(user_id) || names.some((name) => name.toLowerCase().includes(wanted))
}

/**
 * Ids come as text from a path or as numbers from other code, so both sides are compared as text.
 */
const userOf = (backend: Backend, id: string | number) =>
  allUsers(backend).find(({ user_id }) => String(user_id) === String(id)) ??
  refuse(404, 'There is no such user.', '用户不存在。')

/**
 * For operations that change an account. Only an account that is present in memory can be
 * 'active', so the lookup at the end can't miss.
 */
export function activeAccountOf(backend: Backend, id: string | number): Account {
  const { user_id, access_state } = userOf(backend, id)
  if (access_state !== 'active') refuse(409, 'This account is already banned or deleted.', '该账号已封禁或已注销。')
  return backend.memory.accounts[user_id]!
}

export const users: Operations = {
  'GET /admin/users': ({ backend, query }) => {
    const search = query.textOr('search', '', 254)
    // Filtering comes before paging, so `total` counts the matches and not all users.
    const found = allUsers(backend).filter((user) => matchesSearch(user, search))
    return countedPage(found, query)
  },

  'GET /admin/users/{user_id}': ({ backend, path }) => userOf(backend, path.user_id!),

  /**
   * Keeps the account's sessions, although they stop working. So `/auth/refresh` still finds the account, and answers
   * 403 instead of 401. From this, the client knows that it must tell the player about the ban.
   */
  'POST /admin/users/{user_id}/ban': ({ backend, path, body }) => {
    const reason = body.text('reason', 500).trim()
    const account = activeAccountOf(backend, path.user_id!)
    // Both refusals, here and in `activeAccountOf`, come before the first change, so a refused ban
    // leaves the account as it was.
    if (account.operator) refuse(409, 'An operator cannot be banned.', '不能封禁管理员。')
    account.banned = true
    account.ban = { reason, at: new Date().toISOString() }
    // From here on, `retiredRoles` shows these residents and `rolesInPlay` skips them.
    for (const citizen of residentsOf(backend, account)) retire(backend.memory, citizen, 'banned')
    backend.streams.sweep()
    return DONE
  },
}
