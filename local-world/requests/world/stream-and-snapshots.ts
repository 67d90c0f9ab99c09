/** The live copy of the world: the stream, and what is fetched beside it. */
import { refuse } from '../../ground/refusal'
import { newSecret } from '../../ground/secrets'
import { sceneSnapshot, worldSnapshot } from '../../server/snapshots'
import { mayListen, type Viewer } from '../../server/stream'
import { isLive } from '../../sign-in/sessions'
import { packageOf } from '../../state/shown/role-core'
import { worldOf } from '../../town'
import { notModified, type Call, type Operations, type SignedCall, type WholeAnswer } from '../operation'

const TICKET_LIFE = 30_000

/** The resident that the query names, in the world that it names. */
function viewerIn({ town, account, session, query, watched }: SignedCall): Viewer {
  const found = watched(query.text('role_id'))
  if (found.world !== worldOf(town, query.text('world_id'))) {
    refuse(404, 'This resident lives in another city.', '这个角色住在另一座城市。')
  }
  return { ...found, canOperate: found.resident.owner === account.id, isSignedIn: () => isLive(town.memory, session) }
}

export const openStream: Operations<Call> = {
  /** The ticket stands for the player; event streams can't send headers. */
  'GET /game/stream': ({ town, query }): WholeAnswer => {
    const [secret, world] = [query.text('ticket'), query.text('world_id')]
    const { viewer, until = 0 } = town.tickets.get(secret) ?? {}
    town.tickets.delete(secret)
    if (!viewer || until < Date.now() || viewer.world.id !== world || !mayListen(viewer)) {
      return refuse(403, 'This ticket has expired.', '凭证已过期。')
    }
    return (response) => town.streams.open(viewer, response)
  },
}

export const liveState: Operations = {
  'POST /game/stream-ticket': (call) => {
    const { tickets } = call.town
    for (const [old, { until }] of tickets) if (until < Date.now()) tickets.delete(old)
    const secret = newSecret()
    tickets.set(secret, { viewer: viewerIn(call), until: Date.now() + TICKET_LIFE })
    return { ticket: secret }
  },

  'GET /game/state/world': (call) => {
    const { world, resident, canOperate } = viewerIn(call)
    return worldSnapshot(world, resident, call.town.streams.position(world), canOperate)
  },

  'GET /game/state/scene': (call) => {
    const { world, resident } = viewerIn(call)
    const scene = call.query.text('scene')
    const { streams } = call.town
    if (scene === resident.scene) return sceneSnapshot(world, scene, streams.position(world), resident)
    // A screen asks for a scene only when it has played the one before to its end; a refusal would cost it the world.
    const left = streams.sceneAsEntered(resident, Number(call.query.textOr('after_seq', '')))
    return left?.scene === scene
      ? left
      : refuse(409, 'Your resident is somewhere else by now.', '你的角色已经到别处去了。')
  },

  'GET /game/package': ({ query, watched }) => {
    const owned = packageOf(watched(query.text('role_id')).resident)
    return owned.digest === query.textOr('known_digest', null) ? notModified : owned
  },
}
