/** Who is where within a scene, and which spot of its map suits a pastime. */
import type { BeatAnchor, StandingBody } from '@/game/core/playback/records'
import { findTransitionRouteTo } from '@/game/scene/map/transition-routes'
import { workStance } from '@/game/sprites/city-actions'
import type { Resident, World } from '../memory'
import type { Pastime } from '../texts/personas'
import { pick } from './chance'
import { spotsOf, type Spot } from './maps'
import { mapOf } from './places'

export const standsAt = ({ body }: Resident) => ('at' in body ? body.at : null)

const distance = (a: Spot, b: Spot) => Math.hypot(a.x - b.x, a.y - b.y)

/** The point of the map that an anchor of the resident's scene stands for, if the map is drawn and names it. */
export function pointAt(world: World, me: Resident, at = standsAt(me)): Spot | undefined {
  const map = mapOf(world, me.place)
  const named = (kind: Spot['kind'], name = '') => spotsOf(map).find((spot) => spot.kind === kind && spot.name === name)
  switch (at?.kind) {
    case 'pose':
    case 'target':
      return named(at.kind, at.id)
    case 'spawn':
      return named(at.kind)
    case 'scene_door':
      return named('transition', findTransitionRouteTo(me.scene, at.scene, mapOf(world, at.scene), map)?.transition)
    default:
      return undefined
  }
}

/** Maps are drawn anew now and then; whoever stood at a point that is gone is somewhere in the room. */
export function standOnMap(world: World, me: Resident) {
  const at = standsAt(me)
  const isNamed = at?.kind === 'pose' || at?.kind === 'target'
  if (isNamed && !pointAt(world, me)) me.body = { action: 'idle', at: { kind: 'spawn' } }
}

/** It had no map to find a spot on, and now there is one: on a first start the city opens before the maps are drawn. */
export const isAdrift = (world: World, me: Resident) =>
  standsAt(me)?.kind === 'spawn' && freeSpots(world, me).some(({ kind }) => kind === 'target')

const EARSHOT = 320 // px
const isInBedroom = ({ name }: Spot) => name.startsWith('bedroom_')

/** Nobody chats across a park or through a bedroom door. */
export function isWithinEarshot(world: World, me: Resident, other: Resident): boolean {
  const [mine, theirs] = [pointAt(world, me), pointAt(world, other)]
  return !mine || !theirs || (distance(mine, theirs) < EARSHOT && !isInBedroom(mine) && !isInBedroom(theirs))
}

const spotsTaken = (world: World, me: Resident): Spot[] =>
  Object.values(world.residents).flatMap((other) =>
    other !== me && other.scene === me.scene ? (pointAt(world, other) ?? []) : [],
  )

/** What nobody else uses, outside other people's bedrooms. */
function freeSpots(world: World, me: Resident): Spot[] {
  const taken = spotsTaken(world, me)
  const isMine = (spot: Spot) => !isInBedroom(spot) || spot.name.startsWith(`${me.bedroom}.`)
  const isTaken = ({ name, approach }: Spot) =>
    taken.some((other) => other.name === name || other.approach === name || other.name === approach)
  return spotsOf(mapOf(world, me.place)).filter((spot) => isMine(spot) && !isTaken(spot))
}

/** Beds are for sleeping only, and musicians are drawn from the front only. */
function isGoodFor(can: string | undefined, { kind, capabilities, direction }: Spot): boolean {
  if (can === 'stand') return kind === 'target'
  if (capabilities.includes('sleep')) return can === 'sleep'
  return can !== undefined && capabilities.includes(can) && (can !== 'perform' || direction === 'down')
}

const needsFurniture = ({ body }: Pastime) =>
  typeof body === 'string' ? body !== 'idle' : workStance(body.work) === 'sit'

/** Where and how a resident does this here. Where no pose fits it does it standing, or, if that can't be, stands by. */
export function bodyFor(world: World, me: Resident, pastime: Pastime): { at: BeatAnchor; body: StandingBody } {
  const { can, orElse, by, body, quiet } = pastime
  const free = freeSpots(world, me)
  const goodFor = (use?: string) => free.filter((spot) => isGoodFor(use, spot))
  const best = goodFor(can).filter(({ name }) => by?.test(name))
  const openGround = goodFor('stand').filter(({ name }) => name.startsWith('stand_')) // other targets are beside seats
  const choices = [best, goodFor(can), goodFor(orElse), openGround, goodFor('stand')].find(({ length }) => length)
  const spot = choices && pick(world, quiet ? choices : nearest(choices, spotsTaken(world, me)))
  const at: BeatAnchor = spot ? { kind: spot.kind === 'pose' ? 'pose' : 'target', id: spot.name } : { kind: 'spawn' }
  if (spot?.kind === 'target' && needsFurniture(pastime)) return { at, body: { action: 'idle', at } }
  return { at, body: typeof body === 'string' ? { action: body, at } : { action: 'work', work_kind: body.work, at } }
}

/** People like to sit where people are. */
function nearest(choices: Spot[], company: Spot[]): Spot[] {
  if (!company.length) return choices
  const far = (spot: Spot) => Math.min(...company.map((other) => distance(spot, other)))
  return choices.toSorted((a, b) => far(a) - far(b)).slice(0, 3)
}
