/** How a resident gets about: from door to door, and across the city. */
import type { BeatAnchor, StandingBody } from '@/game/core/playback/beats'
import { districtOf, placeName, sceneOf, topology, way } from '../../catalogue/places/city-plan'
import { PARK, STREET } from '../../catalogue/places/places'
import { PACE } from '../../ground/game-time'
import { nextFor, type Life, type Stage } from '../../ground/stage'
import { anchorOf } from '../../ground/stances'
import { callName, fill, say, type Pair } from '../../ground/words'
import type { Resident, Walk, World } from '../../memory'
import { tally, tallyArrival } from '../../state/console/census'
import { tellStatus } from '../../state/shown/tell'
import { presence, visualState, wayTo } from '../../state/shown/visible'
import { newActivityIds, writeActivity, type Lifecycle } from '../../state/story/story'
import {
  ACROSS_TOWN,
  ARRIVALS,
  FIRST_ARRIVALS,
  FIRST_STEPS,
  HOMECOMINGS,
  PASSING,
  SETTING_OUT,
} from '../../texts/story/around'
import { lookAbout } from '../newcomers/tour'
import { hostOf } from '../together/company'
import { act, tellPlaces } from './beats'
import { dress, getUp, walk } from './moves'
import { passBy } from './passers-by'
import { besideOf, pointAt, standsAt, walkingTime } from './spots'

const RIDE = 16 // how long the way across the city map takes, in real seconds
const RIDE_LEG = 2
const DOORWAY = 2.5 * PACE // the shortest wait at a door; the client's transition card usually takes a little less
const HEAD_START = 2 * PACE // the second of two walkers waits this long, or their names would overlap
const LEAVES_DOOR = 'leaves door'

const doorTo = (scene: string): BeatAnchor => ({ kind: 'scene_door', scene })

function* walkOut(stage: Stage, me: Resident, scene: string): Life {
  if (standsAt(me)?.kind === 'scene_door') lookAbout(stage, me)
  passBy(stage, me, walkingTime(stage.world, me, standsAt(me), doorTo(scene)) - PACE)
  yield* walk(stage, me, doorTo(scene))
}

/** Walks to a place door by door, and across the city map between districts. The story tells of it on `card`. */
export function* goTo(stage: Stage, me: Resident, place: string, card: string): Life {
  if (me.place === place && !me.walk) return
  yield* getUp(stage, me)
  dress(stage, me, undefined)
  if (hostOf(stage.world, me)?.scene === me.scene) yield HEAD_START
  const activity = me.walk ?? setOut(stage, me, place, card)
  const [from, since] = [me.place, stage.world.time]
  const steps = way(from, place)
  for (const [index, step] of steps.entries()) {
    const left = me.scene
    if (me.askedByHost && left !== 'world_map') return abandonWay(stage, me)
    if (step === null) {
      yield* walkOut(stage, me, 'world_map')
      writeWalk(stage, me, activity, 'tick', nextFor(me, 'across town', ACROSS_TOWN))
      yield* ride(stage, me, districtOf(steps[index + 1]!))
    } else {
      if (left !== 'world_map') yield* walkOut(stage, me, sceneOf(step))
      changeScene(stage, me, step, sceneOf(step), { action: 'idle', at: entrance(stage.world, me, step) })
      // A story card shows the time of its last line. Without these lines, that time would not move during the walk.
      if (me.owner !== null && step !== place && step !== me.home)
        writeWalk(stage, me, activity, 'tick', nextFor(me, 'passing', PASSING), step)
      yield* waitAtDoor(stage, me, place)
    }
  }
  const arrival =
    place === me.home
      ? nextFor(me, 'homecomings', HOMECOMINGS)
      : nextFor(me, 'arrivals', me.tour ? FIRST_ARRIVALS : ARRIVALS)
  writeWalk(stage, me, activity, 'complete', arrival)
  tallyArrival(stage.world, from, place, stage.world.time - since)
  me.walk = null
  tellStatus(stage, me)
}

/** Waits at the door, so that residents who come in together don't overlap. A companion lets its host go first. */
function* waitAtDoor({ world }: Stage, me: Resident, place: string): Life {
  const isBehind = (host = hostOf(world, me)) =>
    host?.plan?.place === place && host.scene !== me.scene && !way(me.place, place).includes(host.place)
  for (let waited = 0; waited < 2 * DOORWAY && isBehind(); waited += PACE) yield PACE
  const others = Object.values(world.residents).filter((other) => other !== me && other.scene === me.scene)
  // Residents without a player wait for everybody ahead. A player's resident waits only for its own companion.
  const ahead = me.owner === null ? others : others.filter(({ id }) => id === me.companion)
  const behindAll = ahead.map(({ marks }) => (marks[LEAVES_DOOR] ?? 0) + HEAD_START - world.time)
  const wait = Math.min(2 * DOORWAY, Math.max(DOORWAY, ...behindAll)) // limited, so that a crowd doesn't queue
  me.marks[LEAVES_DOOR] = world.time + wait
  yield wait
}

/**
 * Where a resident appears in a new place: at the door. A companion appears beside the door, so that it doesn't overlap
 * with its host.
 */
function entrance(world: World, me: Resident, place: string): BeatAnchor {
  const door = doorTo(me.scene)
  const inside = { ...me, place, scene: sceneOf(place) }
  const beside = hostOf(world, me) && besideOf(world, inside, pointAt(world, inside, door))
  return beside ? anchorOf(beside) : door
}

export function abandonWay(stage: Stage, me: Resident) {
  if (!me.walk) return
  writeWalk(stage, me, me.walk, 'interrupt', say('{name} turns round. Another time.', '{name}掉了个头，改天吧。'))
  me.walk = null
  tellStatus(stage, me)
}

/** Puts a resident into a place at once, without the walk. It stands at the door that leads outside. */
export function transport(stage: Stage, me: Resident, place: string) {
  const outside = way(place, place === STREET ? PARK : STREET)[0]
  act(stage, me, [], { action: 'idle', at: { kind: 'current' } })
  dress(stage, me, undefined)
  changeScene(stage, me, place, sceneOf(place), { action: 'idle', at: doorTo(sceneOf(outside ?? 'world_map')) })
}

function setOut(stage: Stage, me: Resident, to: string, card: string): Walk {
  me.walk = { ...newActivityIds(stage.world, card), to }
  tally(stage.world, 'departures')
  writeWalk(stage, me, me.walk, 'start', nextFor(me, 'setting out', me.tour ? FIRST_STEPS : SETTING_OUT))
  tellStatus(stage, me)
  return me.walk
}

function writeWalk(stage: Stage, me: Resident, activity: Walk, lifecycle: Lifecycle, line: Pair, place = activity.to) {
  const content = fill(line, { name: callName(me.name, stage.world.locale), place: placeName(place) })
  writeActivity(stage, me, { ...activity, title: wayTo(me, activity.to), type: 'MoveActivity' }, lifecycle, content)
}

/** The walk across the city map, sent in short legs: whoever opens the game meanwhile sees where the resident is. */
function* ride(stage: Stage, me: Resident, to: string): Life {
  const from = districtOf(me.place)
  const trip = { action: 'traveling' as const, from_place_id: from, to_place_id: to }
  for (let gone = 0; gone < RIDE; gone += RIDE_LEG) {
    const body = { ...trip, progress: gone / RIDE, remaining_ms: (RIDE - gone) * 1000 }
    if (gone) act(stage, me, [], body)
    else changeScene(stage, me, from, 'world_map', body)
    yield RIDE_LEG * PACE
  }
}

/** Moves a resident to another scene, and tells the players in both. */
function changeScene(stage: Stage, me: Resident, place: string, scene: string, body: StandingBody) {
  const { world, tell } = stage
  const left = me.scene
  Object.assign(me, { place, scene, body })
  const packet = {
    playback: {
      kind: 'independent' as const,
      tracks: { [me.id]: [{ beat_type: 'transition' as const, from_scene: left, to_scene: scene }] },
    },
    end_states: { [me.id]: visualState(me) },
    actor_commit_states: { [me.id]: { scene, location: { place_id: place } } },
  }
  tell({ kind: 'visual', payload: packet }, { scene: left, and: me.id })
  const intro = { [me.id]: { ...presence(me), role_id: me.id } }
  tell({ kind: 'visual', payload: { ...packet, role_intros: intro } }, { scene, except: me.id })
  tell({ kind: 'scene_state', payload: { world_id: world.id, scene } }, { resident: me.id, entering: scene })
  tellStatus(stage, me)
}

/** Walks from the street out of the city. The resident is then removed from the world. */
export function* leaveCity(stage: Stage, me: Resident): Life {
  const { world, tell } = stage
  yield* walk(stage, me, doorTo('world_map'))
  const tracks = { [me.id]: [{ beat_type: 'transition' as const, from_scene: me.scene, to_scene: 'world_map' }] }
  const gone = { [me.id]: { scene: 'world_map', location: { place_id: districtOf(me.place) } } }
  // Players on the city map don't get this: the resident would appear there, and nothing would ever remove it.
  tell(
    { kind: 'visual', payload: { playback: { kind: 'independent', tracks }, actor_commit_states: gone } },
    { scene: me.scene, except: me.id },
  )
  const actor_exits = (me.details.cats ?? []).flatMap(({ actor_id }) => actor_id ?? [])
  tell({ kind: 'visual', payload: { actor_exits } }, { scene: me.home }) // visitors must not see its cats any more
  const before = topology(world)
  delete world.residents[me.id]
  tellPlaces(stage, before)
}
