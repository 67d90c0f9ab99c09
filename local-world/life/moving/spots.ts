/** Finds spots on a scene's map: where residents are, which spots are free, and which one suits an activity. */
import type { BeatAnchor } from '@/game/core/playback/beats'
import type { MapPoint } from '@/game/scene/map/map-data'
import { findTransitionRouteTo } from '@/game/scene/map/transition-routes'
import { walkSpeed } from '@/game/scene/walk/walk-speed'
import { mapOf, placeOfScene } from '../../catalogue/places/city-plan'
import { pick } from '../../ground/chance'
import { PACE } from '../../ground/game-time'
import { spotsOf, type Spot } from '../../ground/maps'
import { distance } from '../../ground/stances'
import type { Resident, World } from '../../memory'
import type { Stance } from '../../texts/pastimes/pastime'
import { REGULARS } from '../../texts/people/regulars'
import { isOpenGround, lengthOf, pathBetween } from './paths'

export const standsAt = ({ body }: Resident) => ('at' in body ? body.at : null)

const NOWHERE = { name: '', capabilities: [], direction: null, approach: null, runs: [] }

/** Finds an anchor's spot on the map of the resident's scene. Returns undefined if the map has no such spot. */
export function pointAt(world: World, me: Resident, at = standsAt(me)): Spot | undefined {
  const map = mapOf(world, me.place)
  const named = (kind: Spot['kind'], name = '') => spotsOf(map).find((spot) => spot.kind === kind && spot.name === name)
  switch (at?.kind) {
    case 'pose':
    case 'target':
      return named(at.kind, at.id)
    case 'spawn':
      return named(at.kind)
    case 'point':
      return { ...NOWHERE, ...at }
    case 'scene_door': {
      const beyond = mapOf(world, placeOfScene(at.scene))
      return named('transition', findTransitionRouteTo(me.scene, at.scene, beyond, map)?.transition)
    }
    default:
      return undefined
  }
}

const UNKNOWN_DISTANCE = 220 // px, assumed if no path can be calculated
const SETTING_OFF = 0.4 // real seconds until a resident starts to walk

type Anchor = BeatAnchor | null | undefined

export function pathTo(world: World, me: Resident, from: Anchor, to: Anchor): MapPoint[] | null {
  const [start, goal] = [pointAt(world, me, from ?? null), pointAt(world, me, to ?? null)]
  return start && goal ? pathBetween(mapOf(world, me.place), start, goal) : null
}

/** How long the walk between two anchors takes, in game seconds. */
export function walkingTime(world: World, me: Resident, from: Anchor, to: Anchor): number {
  const path = pathTo(world, me, from, to)
  return (SETTING_OFF + (path ? lengthOf(path) : UNKNOWN_DISTANCE) / walkSpeed) * PACE
}

export function besideOf(world: World, me: Resident, spot: Spot | undefined, reach = 30): Spot | undefined {
  if (!spot) return undefined
  const sides = [reach, -reach].map((side): Spot => ({ ...NOWHERE, kind: 'point', x: spot.x + side, y: spot.y }))
  return sides.find((side) => isOpenGround(mapOf(world, me.place), side))
}

/**
 * Corrects a resident's state after a restart or an error, because the map may have changed. If its spot is gone, the
 * resident moves to the spawn point. Machines that are gone no longer count as running. A fight ends.
 */
export function standOnMap(world: World, me: Resident) {
  const at = standsAt(me)
  const isNamed = at?.kind === 'pose' || at?.kind === 'target'
  if (isNamed && !pointAt(world, me)) me.body = { action: 'idle', at: { kind: 'spawn' } }
  if (me.body.action === 'combat') me.body = { action: 'idle', at }
  me.running = me.running?.filter((machine) => spotsOf(mapOf(world, me.place)).some(({ name }) => name === machine))
}

/** Whether a resident still stands at the spawn point, although its map has free spots by now. */
export const isAdrift = (world: World, me: Resident) =>
  standsAt(me)?.kind === 'spawn' && freeSpots(world, me).some(({ kind }) => kind === 'target')

export const isInBedroom = ({ name }: Spot) => name.startsWith('bedroom_')

const othersSpots = (world: World, me: Resident): Spot[] =>
  Object.values(world.residents).flatMap((other) =>
    other !== me && other.scene === me.scene ? (pointAt(world, other) ?? []) : [],
  )

export function takenSpots(world: World, me: Resident): Spot[] {
  const spots = spotsOf(mapOf(world, me.place))
  const regulars = (REGULARS[me.place] ?? []).flatMap(({ spot }) => spots.find(({ name }) => name === spot) ?? [])
  return [...othersSpots(world, me), ...regulars]
}

const ELBOW_ROOM = 26 // px

function freeSpots(world: World, me: Resident): Spot[] {
  const spots = spotsOf(mapOf(world, me.place))
  const taken = takenSpots(world, me)
  const isMine = (spot: Spot) => !isInBedroom(spot) || (me.place === me.home && spot.name.startsWith(`${me.bedroom}.`))
  const isTaken = (spot: Spot) =>
    taken.some(
      (other) =>
        other === spot ||
        other.approach === spot.name ||
        (other.name === spot.approach && !spot.capabilities.includes('pool')) ||
        (spot.kind === 'target' && distance(spot, other) < ELBOW_ROOM),
    )
  return spots.filter((spot) => isMine(spot) && !isTaken(spot))
}

/** Whether a spot suits a stance. Beds are only for sleeping, the pool only for bathers; musicians face the front. */
function isGoodFor(can: string | undefined, { body }: Stance, { kind, capabilities, direction }: Spot): boolean {
  if (can === 'stand') return kind === 'target'
  if (capabilities.includes('sleep')) return can === 'sleep'
  if (capabilities.includes('pool') !== (body === 'pool')) return false
  return can !== undefined && capabilities.includes(can) && (can !== 'perform' || direction === 'down')
}

const ACROSS_A_TABLE = 100 // px

const turnsItsBack = ({ x, y, direction }: Spot, on: Spot): boolean =>
  (direction === 'left' && on.x > x) ||
  (direction === 'right' && on.x < x) ||
  (direction === 'up' && on.y > y) ||
  (direction === 'down' && on.y < y)

/** Whether the name and words of somebody on the first spot would cover the face of somebody on the other. */
const hides = ({ x, y }: Spot, other: Spot): boolean =>
  Math.abs(x - other.x) < 60 && y > other.y + 10 && y < other.y + 110

/** Finds a free spot that suits the stance, close to `near` if given. If none suits, finds a spot to stand on. */
export function spotFor(world: World, me: Resident, stance: Stance, near?: Resident): Spot | undefined {
  const { can, orElse, by, quiet } = stance
  const free = freeSpots(world, me)
  const goodFor = (use?: string) => free.filter((spot) => isGoodFor(use, stance, spot))
  const best = goodFor(can).filter(({ name }) => by?.test(name))
  // Points whose names begin with `stand_` are on open ground. Others may be beside a seat.
  const openGround = goodFor('stand').filter(({ name }) => name.startsWith('stand_'))
  const good = can === 'stand' && !near ? openGround : goodFor(can)
  const choices = [best, good, goodFor(orElse), openGround, goodFor('stand')].find(({ length }) => length)
  if (!choices) return undefined
  const host = near?.scene === me.scene ? (pointAt(world, near) ?? pointAt(world, me)) : undefined
  if (host) {
    const clear = choices.filter((spot) => spot.kind !== 'target' || !hides(spot, host))
    const opposite = clear.filter(
      (spot) => spot.direction !== host.direction && !turnsItsBack(spot, host) && distance(spot, host) < ACROSS_A_TABLE,
    )
    return nearest(
      [opposite, clear, choices].find(({ length }) => length)!,
      [host],
    )[0]
  }
  return pick(world, quiet ? choices : nearest(choices, othersSpots(world, me)))
}

/** Whether the resident's name covers its host's face, and a better spot is free. */
export function isInTheWay(world: World, me: Resident, stance: Stance, host: Resident | undefined): boolean {
  const [mine, theirs] = [pointAt(world, me), host && pointAt(world, host)]
  if (!host || !mine || !theirs || stance.can !== 'stand' || !hides(mine, theirs)) return false
  const better = spotFor(world, me, stance, host)
  return better !== undefined && !hides(better, theirs)
}

function nearest(choices: Spot[], company: Spot[]): Spot[] {
  if (!company.length) return choices
  const far = (spot: Spot) => Math.min(...company.map((other) => distance(spot, other)))
  return choices.toSorted((a, b) => far(a) - far(b)).slice(0, 3)
}
