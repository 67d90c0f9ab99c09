/** What operators can read of a resident's life, newest first. */
import type {
  AdminLogEntry,
  AdminReflectionTask,
  AdminRoleChange,
  AdminRoleMemory,
  AdminRoleProfile,
} from '@/app/api/admin-records'
import { DAY, dayOf } from '../../ground/game-time'
import type { Resident, World } from '../../memory'
import { innerLife } from '../people/inner-life'
import { isDecision, logEntry, realTimeOf } from './role-logs'
import { changesOf, memoriesOf, reflectionsOf } from './role-nights'

export interface RoleHistory {
  decisions: AdminLogEntry[]
  feed: AdminLogEntry[]
  profile: { profile: AdminRoleProfile | null; updated_at: string | null }
  memories: AdminRoleMemory[]
  reflections: AdminReflectionTask[]
  changes: AdminRoleChange[]
}

export const NO_HISTORY: RoleHistory = {
  decisions: [],
  feed: [],
  profile: { profile: null, updated_at: null },
  memories: [],
  reflections: [],
  changes: [],
}

function logOf(world: World, me: Resident, decisions: boolean): AdminLogEntry[] {
  const entries = me.story.entries.filter((entry) => isDecision(entry) === decisions)
  return entries.toReversed().map((entry) => logEntry(world, me, entry))
}

/** Each part is computed when it is read. A copy made with `...` keeps the values of that moment. */
export const historyOf = (world: World, me: Resident): RoleHistory => ({
  get decisions() {
    return logOf(world, me, true)
  },
  get feed() {
    return logOf(world, me, false)
  },
  get profile() {
    const lastNight = Math.max(me.arrivedAt, (dayOf(world.time) - 1) * DAY)
    return { profile: innerLife(world, me, world.locale), updated_at: realTimeOf(world, lastNight) }
  },
  get memories() {
    return memoriesOf(world, me)
  },
  get reflections() {
    return reflectionsOf(world, me)
  },
  get changes() {
    return changesOf(world, me)
  },
})
