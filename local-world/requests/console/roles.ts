/** What operators can read about a resident, also after it has moved away, and about the hired cook of a restaurant. */
import type { AdminLogPage, AdminRoleState } from '@/app/api/admin-records'
import { findResident } from '../../backend'
import { retiredResident } from '../../departures'
import { refuse } from '../../ground/refusal'
import { hiredCook } from '../../state/console/hired-cooks'
import { historyOf, NO_HISTORY, type RoleHistory } from '../../state/console/role-history'
import { roleState } from '../../state/console/role-state'
import { isOnline } from '../../state/player/online'
import { daysKept } from '../../state/story/story'
import type { Operations, SignedCall } from '../operation'

const LOG_PAGE = 30
const MEMORY_PAGE = 10

/**
 * The three lookups are independent, and the callers allow for `living` and `retired` being set
 * together. Refuses only if all three find nothing, so the callers can count on at least one.
 */
function subjectOf({ backend: { memory }, path }: SignedCall) {
  const [living, retired] = [findResident(memory, path.role_id!), retiredResident(memory, path.role_id!)]
  const cook = hiredCook(memory, path.role_id!)
  if (!living && !retired && !cook) refuse(404, 'There is no such resident.', '角色不存在。')
  return { living, retired, cook }
}

/** After a resident has moved away, its history is kept only if its player was banned. */
function readHistory(call: SignedCall): RoleHistory {
  // The history kept at retirement comes before that of the living resident. A cook has neither
  // and gets `NO_HISTORY`, as does a resident who is gone without a kept history.
  const { living, retired } = subjectOf(call)
  return retired?.history ?? (living ? historyOf(living.world, living.resident) : NO_HISTORY)
}

/**
 * The order of the checks matters: a kept history must be noticed before `living`, because
 * `readHistory` prefers it too. Otherwise the notice would describe other records than those in
 * the list.
 */
function retentionOf(call: SignedCall): string {
  const { living, retired, cook } = subjectOf(call)
  if (cook) return '店里雇的人不是居民，没有自己的记录'
  if (retired?.history) return '封禁时的记录，不会删除'
  return living ? `只保留最近 ${daysKept(living.resident)} 个游戏日` : '角色已离城，记录不再保留'
}

/** Returns the next older rows, whose ids are below `before_id`. The time that clients also send isn't needed. */
function pageBefore<Row extends { id: string | number }>({ query }: SignedCall, all: Row[], length: number) {
  // Without `before_id`, each numeric id is below Infinity, so the first page starts at the top.
  // The rows must come newest first, since the page is cut from the front. `total` counts older
  // and newer rows alike.
  const before = query.wholeOr('before_id', Infinity)
  return { items: all.filter(({ id }) => Number(id) < before).slice(0, length), total: all.length }
}

const logPage = (call: SignedCall, log: 'decisions' | 'feed'): AdminLogPage => ({
  ...pageBefore(call, readHistory(call)[log], LOG_PAGE),
  retention_notice: retentionOf(call),
})

export const investigation: Operations = {
  'GET /admin/roles/{role_id}/state': (call): AdminRoleState => {
    const { living, retired, cook } = subjectOf(call)
    if (cook) return cook
    // `retired` must be set here if `living` isn't: `subjectOf` has refused unknown ids, and cooks
    // have returned above.
    const state = living ? roleState(living.world, living.resident) : retired!.last
    // The record of a retirement decides on the owner and the reason, even if the resident is
    // still found in a world.
    const { user_id, retirement_reason } = retired?.last ?? state
    const status = living && !retired && isOnline(call.backend, living.resident) ? 'online' : 'offline'
    const user_email = call.backend.memory.accounts[user_id ?? 0]?.email ?? null
    return { ...state, user_id, user_email, retirement_reason, status }
  },

  'GET /admin/roles/{role_id}/decision-logs': (call) => logPage(call, 'decisions'),

  'GET /admin/roles/{role_id}/feed-logs': (call) => logPage(call, 'feed'),

  'GET /admin/roles/{role_id}/profile': (call) => readHistory(call).profile,

  'GET /admin/roles/{role_id}/memories': (call) => pageBefore(call, readHistory(call).memories, MEMORY_PAGE),

  'GET /admin/roles/{role_id}/reflections': (call) => ({ items: readHistory(call).reflections }),

  'GET /admin/roles/{role_id}/changes': (call) => ({ items: readHistory(call).changes }),
}
