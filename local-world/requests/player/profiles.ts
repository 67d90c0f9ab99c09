/*
 * Serves residents' profiles and memories, and lets a player redefine their resident's
 * personality. The two GET operations only read; the reset changes the resident and then tells its
 * stage, so that the new core data is shown.
 */
import type { RoleMemory, RoleProfile } from '@/app/api/dossier'
import { runningOf } from '../../backend'
import { refuse } from '../../ground/refusal'
import { readFields } from '../../ground/request-fields'
import { memoriesOf, privateProfile } from '../../state/people/inner-life'
import { redefine } from '../../state/people/personality-reset'
import { profileOf } from '../../state/people/profile'
import { tellCore } from '../../state/shown/tell'
import { DIMENSIONS } from '../../texts/people/personality'
import { DONE, type Operations } from '../operation'

const PAGE = 20

export const profiles: Operations = {
  'GET /game/role-profile': ({ account, query, watched }): RoleProfile => {
    const { world, resident: viewer } = watched(query.text('viewer_role_id'))
    // The value isn't used: the call refuses a `world_id` other than that of the viewer's world.
    query.oneOf('world_id', [world.id])
    const id = query.text('role_id')
    // Searches the values instead of using `id` as a key, so that an inherited name such as
    // `constructor` finds nobody.
    const me =
      Object.values(world.residents).find((resident) => resident.id === id) ??
      refuse(404, 'Nobody of this name lives here.', '这里没有这个人。')
    const profile = profileOf(world, me, viewer, account.locale)
    return me === viewer ? { ...profile, private: privateProfile(world, me, account) } : profile
  },

  'GET /game/role-memories': ({ account, query, watched }): { items: RoleMemory[]; has_more: boolean } => {
    const all = memoriesOf(watched(query.text('role_id')).resident, account.locale)
    // The client also sends `before_day`. The id is enough, because a later memory always has a higher id.
    const before = query.wholeOr('before_id', Infinity)
    const kind = query.textOr('kind', null)
    const older = all.filter((memory) => memory.id < before && (kind === null || memory.kind === kind))
    // Memories are listed with the oldest first, so the page is cut from the end and then
    // reversed. Of 45, the first page holds the 20 latest, and `has_more` is true.
    return { items: older.slice(-PAGE).toReversed(), has_more: older.length > PAGE }
  },

  'POST /game/player/personality-reset': ({ backend, body, played }) => {
    const { world, resident } = played(body.text('role_id'))
    const selection = readFields(body.record('selection'))
    // Reads a choice for each dimension of personality before `redefine` runs, so an invalid one
    // leaves the resident unchanged.
    const chosen = Object.entries(DIMENSIONS)
      .filter(([, { personality }]) => personality)
      .map(([key, { options }]) => [key, selection.oneOf(key, Object.keys(options))])
    redefine(resident, Object.fromEntries(chosen))
    tellCore(runningOf(backend, world).stage, resident)
    return DONE
  },
}
