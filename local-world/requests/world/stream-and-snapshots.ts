/** How clients get the live state of the world: by the event stream, and by snapshots that they fetch. */
import { worldOf } from '../../backend'
import { refuse } from '../../ground/refusal'
import { newSecret } from '../../ground/secrets'
import { sceneSnapshot, worldSnapshot } from '../../server/snapshots'
import { mayListen, type Watcher } from '../../server/stream'
import { isLive } from '../../sign-in/sessions'
import { packageOf } from '../../state/shown/role-core'
import { notModified, type Call, type Operations, type SignedCall, type WholeAnswer } from '../operation'

const TICKET_LIFE = 30_000

function watcherIn({ backend, account, session, query, watched }: SignedCall): Watcher {
  const found = watched(query.text('role_id'))
  if (found.world !== worldOf(backend, query.text('world_id'))) {
    refuse(404, 'This resident lives in another city.', '这个角色住在另一座城市。')
  }
  return { ...found, isPlayer: found.resident.owner === account.id, isSignedIn: () => isLive(backend.memory, session) }
}

export const openStream: Operations<Call> = {
  /** The ticket replaces the access token, because browsers can't add a header when they load an event stream. */
  'GET /game/stream': ({ backend, query }): WholeAnswer => {
    const [secret, world] = [query.text('ticket'), query.text('world_id')]
    const { watcher, until = 0 } = backend.tickets.get(secret) ?? {}
    backend.tickets.delete(secret)
    if (!watcher || until < Date.now() || watcher.world.id !== world || !mayListen(watcher)) {
      return refuse(403, 'This ticket has expired.', '凭证已过期。')
    }
    return (response) => backend.streams.open(watcher, response)
  },
}

export const liveState: Operations = {
  'POST /game/stream-ticket': (call) => {
    const { tickets } = call.backend
    for (const [old, { until }] of tickets) if (until < Date.now()) tickets.delete(old)
    const secret = newSecret()
    tickets.set(secret, { watcher: watcherIn(call), until: Date.now() + TICKET_LIFE })
    return { ticket: secret }
  },

  'GET /game/state/world': (call) => {
    const { world, resident, isPlayer } = watcherIn(call)
    return worldSnapshot(world, resident, call.backend.streams.position(world), isPlayer)
  },

  'GET /game/state/scene': (call) => {
    const { world, resident } = watcherIn(call)
    const scene = call.query.text('scene')
    const { streams } = call.backend
    if (scene === resident.scene) return sceneSnapshot(world, scene, streams.position(world), resident)
    // The client asks for a scene only when it shows the previous one. If the resident has left the requested scene by
    // then, this returns the scene as it was when the resident entered it. A refusal would make the client reload the
    // whole world.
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
