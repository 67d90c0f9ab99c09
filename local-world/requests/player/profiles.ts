/** Who a resident is, what it remembers, and the one time that its player may choose its personality anew. */
import type { PrivateProfile, RoleMemory, RoleProfile } from '@/app/api/dossier'
import { refuse } from '../../ground/refusal'
import { readFields } from '../../ground/request-fields'
import { fill } from '../../ground/words'
import type { Account, Resident, World } from '../../memory'
import { cardUntil } from '../../state/account/balances'
import { innerLife, memoriesOf } from '../../state/friends/inner-life'
import { profileOf } from '../../state/friends/profile'
import { tellCore } from '../../state/shown/tell'
import { REQUEST } from '../../texts/people/inner-life'
import { DIMENSIONS } from '../../texts/people/personality'
import { runningOf } from '../../town'
import { DONE, type Operations } from '../operation'

const PAGE = 20
const REQUESTS_KEPT = 3

/** What the player has asked of it can be read while a month card runs. */
function privateProfile(world: World, me: Resident, account: Account): PrivateProfile {
  const until = cardUntil(account, me.id)
  const asked = me.thread.filter(({ fromPlayer, content }) => fromPlayer && content).slice(-REQUESTS_KEPT)
  const requests = asked.map(({ content: words }) => fill(REQUEST, { words })[account.locale]).join('\n')
  const mayRead = until !== null && Date.parse(until) > Date.now()
  return {
    profile: innerLife(world, me, account.locale),
    player_requests: mayRead ? requests : null,
    player_requests_access_until: until,
  }
}

export const profiles: Operations = {
  'GET /game/role-profile': ({ account, query, watched }): RoleProfile => {
    const { world, resident: viewer } = watched(query.text('viewer_role_id'))
    query.oneOf('world_id', [world.id])
    const id = query.text('role_id')
    const me =
      Object.values(world.residents).find((resident) => resident.id === id) ??
      refuse(404, 'Nobody of this name lives here.', '这里没有这个人。')
    const profile = profileOf(world, me, viewer, account.locale)
    return me === viewer ? { ...profile, private: privateProfile(world, me, account) } : profile
  },

  'GET /game/role-memories': ({ account, query, watched }): { items: RoleMemory[]; has_more: boolean } => {
    const all = memoriesOf(watched(query.text('role_id')).resident, account.locale)
    const before = query.wholeOr('before_id', Infinity) // ids grow with the days, so the day of the cursor adds nothing
    const kind = query.textOr('kind', null)
    const older = all.filter((memory) => memory.id < before && (kind === null || memory.kind === kind))
    return { items: older.slice(-PAGE).toReversed(), has_more: older.length > PAGE }
  },

  'POST /game/player/personality-reset': ({ town, body, played }) => {
    const { world, resident } = played(body.text('role_id'))
    const selection = readFields(body.record('selection'))
    const chosen = Object.entries(DIMENSIONS)
      .filter(([, { personality }]) => personality)
      .map(([key, { options }]) => [key, selection.oneOf(key, Object.keys(options))])
    if (resident.redefined) refuse(409, 'You have used this chance already.', '这次机会已经用过了。')
    resident.tags = { ...resident.tags, ...Object.fromEntries(chosen) }
    resident.redefined = 'just now'
    tellCore(runningOf(town, world).stage, resident)
    return DONE
  },
}
