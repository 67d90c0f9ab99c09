/** Inviting a neighbour along. A guest stays as long as its host has the guest's id in `guest`. */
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

/** Whether somebody may be invited: only locals, and not from work, a visit, a hospital or a prison. */
function isFree(world: World, local: Resident): boolean {
  const busyWith = pastimeOf(local) ?? intends(local)
  const isTied = hostOf(world, local) || guestOf(world, local) || busyWith?.wage || stayOf(local)
  return local.persona in LOCALS && !isTied
}

const isAsleep = (local: Resident) => (pastimeOf(local) ?? intends(local))?.body === 'sleep'

/** Finds somebody who is free, awake and near enough to come. */
export function findFriend(world: World, me: Resident, place: string): Resident | undefined {
  const free = Object.values(world.residents).filter(
    (other) => other !== me && isFree(world, other) && !isAsleep(other),
  )
  const near = free.filter((other) => [place, me.place].some((there) => !way(other.place, there).includes(null)))
  return near.length ? next(me, 'friends asked', near) : undefined
}

/**
 * Returns the first of `wished` who is free and awake, or else the present guide. If there is neither, returns the
 * caretaker, even if she is asleep, or somebody else if she is busy.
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

/** The guest, once it has arrived and is doing what it was asked to do. */
export function guestHere(world: World, me: Resident): Resident | undefined {
  const guest = guestOf(world, me)
  return guest?.scene === me.scene && guest.doing && !guest.asked ? guest : undefined
}

const PATIENCE = 70 // seconds

export function* awaitGuest(world: World, me: Resident): Life {
  for (let waited = 0; waited < PATIENCE && guestOf(world, me) && !guestHere(world, me); waited++) yield PACE
}
