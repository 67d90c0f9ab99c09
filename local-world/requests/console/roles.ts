/** An operator looks into one resident. Of one that has moved away only its last state is left. */
import type { AdminLogPage, AdminRoleState } from '@/app/api/admin-records'
import { retiredResident } from '../../departures'
import { DAY, dayOf } from '../../ground/game-time'
import { refuse } from '../../ground/refusal'
import type { Resident, World } from '../../memory'
import { hiredCook } from '../../state/console/hired-cooks'
import { isDecision, logEntry, realTimeOf } from '../../state/console/role-logs'
import { changesOf, memoriesOf, reflectionsOf } from '../../state/console/role-nights'
import { roleState } from '../../state/console/role-state'
import { innerLife } from '../../state/people/inner-life'
import { isOnline } from '../../state/player/online'
import { daysKept } from '../../state/story/story'
import { findResident } from '../../town'
import type { Operations, SignedCall } from '../operation'

const LOG_PAGE = 30
const MEMORY_PAGE = 10

function subjectOf({ town: { memory }, path }: SignedCall) {
  const [living, retired] = [findResident(memory, path.role_id!), retiredResident(memory, path.role_id!)]
  const cook = hiredCook(memory, path.role_id!)
  if (!living && !retired && !cook) refuse(404, 'There is no such resident.', '角色不存在。')
  return { living, retired, cook }
}

function readOr<Value>(call: SignedCall, gone: Value, read: (world: World, me: Resident) => Value): Value {
  const { living } = subjectOf(call)
  return living ? read(living.world, living.resident) : gone
}

/** Ids grow with time, so the time of the cursor adds nothing. */
function logPage(call: SignedCall, decisions: boolean): AdminLogPage {
  const before = call.query.wholeOr('before_id', Infinity)
  const retention_notice = subjectOf(call).cook ? '店里雇的人不是居民，没有自己的记录' : '角色已离城，记录不再保留'
  return readOr<AdminLogPage>(call, { items: [], total: 0, retention_notice }, (world, me) => {
    const all = me.story.entries.filter((entry) => isDecision(entry) === decisions)
    const page = all.filter(({ record_entry_id }) => record_entry_id < before).slice(-LOG_PAGE)
    return {
      items: page.toReversed().map((entry) => logEntry(world, me, entry)),
      total: all.length,
      retention_notice: `只保留最近 ${daysKept(me)} 个游戏日`,
    }
  })
}

export const investigation: Operations = {
  'GET /admin/roles/{role_id}/state': (call): AdminRoleState => {
    const { living, retired, cook } = subjectOf(call)
    if (cook) return cook
    const state = living ? roleState(living.world, living.resident) : retired!.last
    const { user_id, retirement_reason } = retired?.last ?? state
    const status = living && !retired && isOnline(call.town, living.resident) ? 'online' : 'offline'
    const user_email = call.town.memory.accounts[user_id ?? 0]?.email ?? null
    return { ...state, user_id, user_email, retirement_reason, status }
  },

  'GET /admin/roles/{role_id}/decision-logs': (call) => logPage(call, true),

  'GET /admin/roles/{role_id}/feed-logs': (call) => logPage(call, false),

  'GET /admin/roles/{role_id}/profile': (call) => {
    const { world, resident } = subjectOf(call).living ?? {}
    if (!world || !resident) return { profile: null, updated_at: null }
    const lastNight = Math.max(resident.arrivedAt, (dayOf(world.time) - 1) * DAY)
    return { profile: innerLife(world, resident, world.locale), updated_at: realTimeOf(world, lastNight) }
  },

  'GET /admin/roles/{role_id}/memories': (call) => {
    const before = call.query.wholeOr('before_id', Infinity)
    const all = readOr(call, [], memoriesOf)
    return { items: all.filter(({ id }) => id < before).slice(0, MEMORY_PAGE), total: all.length }
  },

  'GET /admin/roles/{role_id}/reflections': (call) => ({ items: readOr(call, [], reflectionsOf) }),

  'GET /admin/roles/{role_id}/changes': (call) => ({ items: readOr(call, [], changesOf) }),
}
