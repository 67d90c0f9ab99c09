/**
 * Lets a resident, the host, invite a neighbour to an activity. The neighbour stays until `host.companion` changes or
 * the host moves away. On a newcomer's tour, the newcomer is the host, and its guide is the companion.
 */
import { way } from '../../catalogue/places/city-plan'
import { PACE } from '../../ground/game-time'
import { nextFor, type Life } from '../../ground/stage'
import type { Resident, World } from '../../memory'
import { stayOf } from '../../state/body/troubles'
import { pastimeOf } from '../../state/shown/visible'
import { isPastime, LOCALS, pastimes } from '../../texts/people/personas'

export function companionOf({ residents }: World, me: Resident): Resident | undefined {
  const companion = residents[me.companion ?? '']
  return companion?.host === me.id ? companion : undefined
}

export function hostOf({ residents }: World, me: Resident): Resident | undefined {
  const host = residents[me.host ?? '']
  return host?.companion === me.id && !host.leaving ? host : undefined
}

const intends = ({ plan }: Resident) => (plan && isPastime(plan.pastime) ? pastimes[plan.pastime] : null)

/** Whether somebody may be invited: a local who has no company yet and isn't at work, in hospital or in prison. */
function isFree(world: World, local: Resident): boolean {
  const busyWith = pastimeOf(local) ?? intends(local)
  const isTied = hostOf(world, local) || companionOf(world, local) || busyWith?.wage || stayOf(local)
  return local.persona in LOCALS && !isTied
}

const isAsleep = (local: Resident) => (pastimeOf(local) ?? intends(local))?.body === 'sleep'

/** Finds a neighbour to invite: free, awake, and in the district of `place` or of the resident. */
export function findNeighbour(world: World, me: Resident, place: string): Resident | undefined {
  const free = Object.values(world.residents).filter(
    (other) => other !== me && isFree(world, other) && !isAsleep(other),
  )
  const near = free.filter((other) => [place, me.place].some((there) => !way(other.place, there).includes(null)))
  return near.length ? nextFor(me, 'friends asked', near) : undefined
}

/** Finds a guide: one of `wished` if awake, else the present guide, else the caretaker, else anybody who is free. */
export function findGuide(world: World, me: Resident, wished: string[] = [], present?: Resident): Resident | undefined {
  const free = Object.values(world.residents).filter((other) => isFree(world, other))
  const awake = free.filter((other) => !isAsleep(other))
  const [best] = wished.flatMap((name) => awake.find(({ persona }) => persona === name) ?? [])
  return (
    best ?? present ?? free.find(({ persona }) => persona === 'hana') ?? findNeighbour(world, me, me.place) ?? free[0]
  )
}

export function ask(me: Resident, companion: Resident | undefined, pastime: string, place: string) {
  const intent =
    companion &&
    (companion.askedByHost ?? companion.plan ?? (companion.doing && { ...companion.doing, place: companion.place }))
  const isAtIt = companion?.id === me.companion && intent?.pastime === pastime && intent.place === place
  me.companion = companion?.id
  if (companion && !isAtIt) Object.assign(companion, { host: me.id, askedByHost: { pastime, place } })
}

/** The companion, once it has arrived and is doing what it was asked to do. */
export function companionHere(world: World, me: Resident): Resident | undefined {
  const companion = companionOf(world, me)
  return companion?.scene === me.scene && companion.doing && !companion.askedByHost ? companion : undefined
}

const PATIENCE = 70 // how many real seconds a host waits for its companion

export function* awaitCompanion(world: World, me: Resident): Life {
  for (let waited = 0; waited < PATIENCE && companionOf(world, me) && !companionHere(world, me); waited++) yield PACE
}
