/** The live copy of the world: the stream, and what is fetched beside it. */
import type { Bulletin } from '@/game/core/stores/bulletin-store'
import { newSecret } from '../sign-in'
import { PACKAGE, sceneSnapshot, worldSnapshot } from '../snapshots'
import { residentOf, worldOf, type Ticket } from '../town'
import { refuse } from '../refusal'
import { say } from '../words'
import { notModified, type Call, type Operations, type SignedCall, type WholeAnswer } from './operation'

/**
 * In milliseconds: a ticket must be used within half a minute.
 */
const TICKET_LIFE = 30_000

/** The resident that the query names, in the world that it names. */
function viewer({ town, account, query }: SignedCall) {
  // residentOf is asked first, and its world is then held against the one in the query; the two
  // are compared as objects, not by id. canOperate is true only for the owner.
  const found = residentOf(town, account, query.text('role_id'))
  if (found.world !== worldOf(town, query.text('world_id'))) {
    refuse(404, 'This resident lives in another city.', '这个角色住在另一座城市。')
  }
  return { ...found, canOperate: found.resident.owner === account.id }
}

export const openStream: Operations<Call> = {
  /** The ticket stands for the player; event streams can't send headers. */
  'GET /game/stream': ({ town, query }): WholeAnswer => {
    const ticket = town.tickets.get(query.text('ticket'))
    // Deleted before it is checked, so a ticket works once at most, even if this attempt fails
    // because it is late or names another world. Each new connection needs a new ticket.
    town.tickets.delete(query.text('ticket'))
    if (!ticket || ticket.until < Date.now() || ticket.world.id !== query.text('world_id')) {
      return refuse(403, 'This ticket has expired.', '凭证已过期。')
    }
    const { world, resident, canOperate } = ticket
    // The answer is a function, so the stream gets the raw response to write to instead of a body
    // being sent.
    return (response) => town.streams.open(world, resident, canOperate, response)
  },
}

export const liveState: Operations = {
  'POST /game/stream-ticket': (call) => {
    const { tickets } = call.town
    // Tickets that no stream came for are cleared out here, whenever a new one is issued. A Map
    // allows deleting the current entry while it is being walked.
    for (const [old, { until }] of tickets) if (until < Date.now()) tickets.delete(old)
    const secret = newSecret()
    // viewer does its checks now and the result is stored in the ticket. openStream relies on it
    // and doesn't look at the account again.
    const ticket: Ticket = { ...viewer(call), until: Date.now() + TICKET_LIFE }
    tickets.set(secret, ticket)
    return { ticket: secret }
  },

  'GET /game/state/world': (call) => {
    const { world, resident, canOperate } = viewer(call)
    return worldSnapshot(world, resident, call.town.streams.position(world), canOperate)
  },

  'GET /game/state/scene': (call) => {
    const { world, resident } = viewer(call)
    const scene = call.query.text('scene')
    // A client may still ask for the scene that its resident has just left; it gets a 409 instead
    // of a view of a place where the resident no longer is.
    if (scene !== resident.scene) refuse(409, 'Your resident is somewhere else by now.', '你的角色已经到别处去了。')
    return sceneSnapshot(world, scene, call.town.streams.position(world))
  },

  'GET /game/package': ({ town, account, query }) => {
    // Called only for its check; the resident itself is not needed.
    residentOf(town, account, query.text('role_id'))
    // A client that already holds this digest gets a 304 without a body. One that sends no digest
    // gets the whole package.
    return PACKAGE.digest === query.textOr('known_digest', null) ? notModified : PACKAGE
  },

  'GET /game/blocks': ({ town, account, query }) =>
    blockList(residentOf(town, account, query.text('viewer_role_id')).resident.blocked),

  'POST /game/blocks': ({ town, account, body }) => {
    const { world, resident } = residentOf(town, account, body.text('viewer_role_id'))
    const other = body.text('role_id')
    // hasOwn keeps inherited keys such as 'constructor' from passing as residents.
    if (!Object.hasOwn(world.residents, other)) refuse(404, 'Nobody of this name lives here.', '这里没有这个人。')
    if (other === resident.id) refuse(400, "You can't block your own resident.", '不能屏蔽自己的角色。')
    // Blocking somebody twice leaves one entry and gives the same answer.
    if (!resident.blocked.includes(other)) resident.blocked.push(other)
    return blockList(resident.blocked)
  },

  'DELETE /game/blocks/{role_id}': ({ town, account, query, path }) => {
    const { resident } = residentOf(town, account, query.text('viewer_role_id'))
    // No check that the other still lives here, so a resident who has moved away can be unblocked
    // too. An id that isn't on the list changes nothing.
    resident.blocked = resident.blocked.filter((id) => id !== path.role_id)
    return blockList(resident.blocked)
  },

  'GET /world/{world_id}/bulletins': ({ town, path }) => {
    // Only the check matters; the bulletins are the same in every city.
    worldOf(town, path.world_id!)
    return { bulletins: BULLETINS, campaigns: [], fishing_contest: null }
  },
}

/**
 * This and the bulletins stand below the handlers that use them, which works because handlers run
 * only after the module has loaded.
 */
const blockList = (blocked: string[]) => ({ roles: blocked.map((role_id) => ({ role_id })) })

const BULLETINS: Bulletin[] = [
  {
    bulletin_id: 2,
    title: say('Lantern evening', '灯笼之夜'),
    content: say(
      'Every Saturday from half past seven in the Pocket Park. Bring a lantern and something to eat.',
      '每周六晚七点半，小公园见。请带一盏灯笼和一点吃的。',
    ),
  },
  {
    bulletin_id: 1,
    title: say('Welcome to Willow Street', '欢迎来到柳树街'),
    content: say('The Corner Market is open day and night.', '街角小超市日夜营业。'),
  },
]
