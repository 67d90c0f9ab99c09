/** Accounts as operators see them, including deleted ones. */
import type { AdminUserDetail } from '@/app/api/admin-records'
import { retire, retiredResident } from '../../departures'
import { refuse } from '../../ground/refusal'
import type { Account } from '../../memory'
import { mostResidents } from '../../state/account/allowances'
import { isOnline, lastActive, latest } from '../../state/player/online'
import { jobTitle } from '../../state/work/jobs'
import { residentsOf, type Town } from '../../town'
import { DONE, type Operations } from '../operation'
import { countedPage } from './pages-and-status'

type Role = AdminUserDetail['roles'][number]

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

/** All accounts, newest first, including recently deleted ones. */
export function allUsers(town: Town): AdminUserDetail[] {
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

function matchesSearch({ user_id, email, roles }: AdminUserDetail, search: string): boolean {
  const wanted = search.trim().toLowerCase()
  const names = [email ?? '', ...roles.map(({ name }) => name)]
  return wanted.replace('#', '') === String(user_id) || names.some((name) => name.toLowerCase().includes(wanted))
}

const userOf = (town: Town, id: string | number) =>
  allUsers(town).find(({ user_id }) => String(user_id) === String(id)) ??
  refuse(404, 'There is no such user.', '用户不存在。')

export function openAccountOf(town: Town, id: string | number): Account {
  const { user_id, access_state } = userOf(town, id)
  if (access_state !== 'active') refuse(409, 'This account is closed already.', '该账号已封禁或已注销。')
  return town.memory.accounts[user_id]!
}

export const users: Operations = {
  'GET /admin/users': ({ town, query }) => {
    const search = query.textOr('search', '', 254)
    const found = allUsers(town).filter((user) => matchesSearch(user, search))
    return countedPage(found, query)
  },

  'GET /admin/users/{user_id}': ({ town, path }) => userOf(town, path.user_id!),

  /** Refuses the account's sessions, but doesn't delete them, so that its client can tell the player about the ban. */
  'POST /admin/users/{user_id}/ban': ({ town, path, body }) => {
    const reason = body.text('reason', 500).trim()
    const account = openAccountOf(town, path.user_id!)
    if (account.operator) refuse(409, 'An operator cannot be banned.', '不能封禁管理员。')
    account.banned = true
    account.ban = { reason, at: new Date().toISOString() }
    for (const citizen of residentsOf(town, account)) retire(town.memory, citizen, 'banned')
    town.streams.sweep()
    return DONE
  },
}
