/** Asking a neighbour along. The host names its guest; the guest stays for as long as it does. */
import { way } from '../../catalogue/places/city-plan'
import { PACE } from '../../ground/game-time'
import { next, type Life } from '../../ground/stage'
import type { Resident, World } from '../../memory'
import { stayOf } from '../../state/body/troubles'
import { pastimeOf } from '../../state/shown/visible'
import { isPastime, LOCALS, pastimes } from '../../texts/people/personas'

export function guestOf({ residents }: World, me: Resident): Resident | undefined {
  const guest = residents[me.guest ?? '']
  return guest?.host === me.id ? guest : undefined
}

export function hostOf({ residents }: World, me: Resident): Resident | undefined {
  const host = residents[me.host ?? '']
  return host?.guest === me.id && !host.leaving ? host : undefined
}

const intends = ({ plan }: Resident) => (plan && isPastime(plan.pastime) ? pastimes[plan.pastime] : null)

/** Nobody with a player is ordered about, and nobody is fetched from work, a ward or a cell. */
function isFree(world: World, local: Resident): boolean {
  const busyWith = pastimeOf(local) ?? intends(local)
  const isTied = hostOf(world, local) || guestOf(world, local) || busyWith?.wage || stayOf(local)
  return local.persona in LOCALS && !isTied
}

const isAsleep = (local: Resident) => (pastimeOf(local) ?? intends(local))?.body === 'sleep'

/** Somebody who is awake and near enough to come. */
export function findFriend(world: World, me: Resident, place: string): Resident | undefined {
  const free = Object.values(world.residents).filter(
    (other) => other !== me && isFree(world, other) && !isAsleep(other),
  )
  const near = free.filter((other) => [place, me.place].some((there) => !way(other.place, there).includes(null)))
  return near.length ? next(me, 'friends asked', near) : undefined
}

/**
 * The first of those wished for who is free and awake; else who is with it already. The caretaker gets up for a newcomer
 * at any hour; if she is taken, somebody else does.
 */
export function findGuide(world: World, me: Resident, wished: string[] = [], present?: Resident): Resident | undefined {
  const free = Object.values(world.residents).filter((other) => isFree(world, other))
  const awake = free.filter((other) => !isAsleep(other))
  const [best] = wished.flatMap((name) => awake.find(({ persona }) => persona === name) ?? [])
  return best ?? present ?? free.find(({ persona }) => persona === 'hana') ?? findFriend(world, me, me.place) ?? free[0]
}

export function ask(me: Resident, guest: Resident | undefined, pastime: string, place: string) {
  const intent = guest && (guest.asked ?? guest.plan ?? (guest.doing && { ...guest.doing, place: guest.place }))
  const isAtIt = guest?.id === me.guest && intent?.pastime === pastime && intent.place === place
  me.guest = guest?.id
  if (guest && !isAtIt) Object.assign(guest, { host: me.id, asked: { pastime, place } })
}

/** The guest, if it is here and has nothing else to see to. */
export function guestHere(world: World, me: Resident): Resident | undefined {
  const guest = guestOf(world, me)
  return guest?.scene === me.scene && guest.doing && !guest.asked ? guest : undefined
}

const PATIENCE = 70 // seconds

export function* awaitGuest(world: World, me: Resident): Life {
  for (let waited = 0; waited < PATIENCE && guestOf(world, me) && !guestHere(world, me); waited++) yield PACE
}
