/** How a resident gets about: within a scene, from door to door, and across the city. */
import type { BeatAnchor, StandingBody } from '@/game/core/playback/records'
import type { Resident, Walk } from '../memory'
import { ARRIVALS, HOMECOMINGS, ON_THE_BUS, SETTING_OUT } from '../texts/around'
import type { Pastime } from '../texts/personas'
import { callName, fill, type Pair } from '../words'
import { pathLength } from './paths'
import { districtOf, mapOf, placeName, sceneOf, topology, way } from './places'
import { bodyFor, pointAt, standsAt } from './spots'
import { next, PACE, type Life, type Stage } from './stage'
import { newTold, writeActivity, type Lifecycle } from './story'
import { act, presence, tellPlaces, tellStatus, visualState, wayTo } from './visible'

const SPEED = 60 // px a second, as the scene walks
const UNKNOWN_DISTANCE = 220 // px, while there is no map
const RIDE = 16 // seconds
const RIDE_LEG = 2
const DOORWAY = 2 * PACE

const doorTo = (scene: string): BeatAnchor => ({ kind: 'scene_door', scene })

/** Walks to `to` and stays there, as `then` says. Takes as long as the scene needs to show it. */
function* walk(stage: Stage, me: Resident, to: BeatAnchor, then: StandingBody = { action: 'idle', at: to }): Life {
  const [from, target] = [pointAt(stage.world, me), pointAt(stage.world, me, to)]
  const pixels = (from && target && pathLength(mapOf(stage.world, me.place), from, target)) ?? UNKNOWN_DISTANCE
  act(stage, me, [{ scene: me.scene, body: { action: 'walk', to_anchor: to } }], then)
  yield (1 + pixels / SPEED) * PACE
}

/** Finds a free spot that is good for the pastime, and settles there. */
export function* settle(stage: Stage, me: Resident, pastime: Pastime): Life {
  const { at, body } = bodyFor(stage.world, me, pastime)
  yield* walk(stage, me, at, body)
}

/** Done with it: whoever sat stays seated, anybody else stands beside the bed or the desk. */
export function rise(stage: Stage, me: Resident) {
  const { action } = me.body
  if (action === 'sit' || action === 'idle') return
  const at = standsAt(me)
  if (action === 'eat') return act(stage, me, [], { action: 'sit', at })
  const beside = pointAt(stage.world, me)?.approach
  act(stage, me, [], { action: 'idle', at: beside ? { kind: 'target', id: beside } : at })
}

/** Walks to a place, door by door, and rides where streets don't meet; the way is told on this card. */
export function* goTo(stage: Stage, me: Resident, place: string, card: string): Life {
  if (me.place === place && !me.walk) return
  const told = me.walk ?? setOut(stage, me, place, card)
  const steps = way(me.place, place)
  for (const [index, step] of steps.entries()) {
    const left = me.scene
    if (step === null) {
      yield* walk(stage, me, doorTo('world_map'))
      tellWalk(stage, me, told, 'tick', next(me, 'on the bus', ON_THE_BUS))
      yield* ride(stage, me, districtOf(steps[index + 1]!))
    } else {
      if (left !== 'world_map') yield* walk(stage, me, doorTo(sceneOf(step)))
      change(stage, me, step, sceneOf(step), { action: 'idle', at: doorTo(left) })
      yield DOORWAY
    }
  }
  const arrival = place === me.home ? next(me, 'homecomings', HOMECOMINGS) : next(me, 'arrivals', ARRIVALS)
  tellWalk(stage, me, told, 'complete', arrival)
  me.walk = null
  tellStatus(stage, me)
}

function setOut(stage: Stage, me: Resident, to: string, card: string): Walk {
  me.walk = { ...newTold(stage.world, card), to }
  tellWalk(stage, me, me.walk, 'start', next(me, 'setting out', SETTING_OUT))
  tellStatus(stage, me)
  return me.walk
}

function tellWalk(stage: Stage, me: Resident, told: Walk, lifecycle: Lifecycle, line: Pair) {
  const content = fill(line, { name: callName(me.name, stage.world.locale), place: placeName(told.to) })
  writeActivity(stage, me, { ...told, title: wayTo(me, told.to), type: 'MoveActivity' }, lifecycle, content)
}

/** Told leg by leg: whoever opens the game meanwhile finds the bus where it is, not at its first stop. */
function* ride(stage: Stage, me: Resident, to: string): Life {
  const from = districtOf(me.place)
  const trip = { action: 'traveling' as const, from_place_id: from, to_place_id: to }
  for (let gone = 0; gone < RIDE; gone += RIDE_LEG) {
    const body = { ...trip, progress: gone / RIDE, remaining_ms: (RIDE - gone) * 1000 }
    if (gone) act(stage, me, [], body)
    else change(stage, me, from, 'world_map', body)
    yield RIDE_LEG * PACE
  }
}

/** Leaves one scene and is in the other. */
function change(stage: Stage, me: Resident, place: string, scene: string, body: StandingBody) {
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

/** From the street out of the city, for good. */
export function* leaveCity(stage: Stage, me: Resident): Life {
  const { world, tell } = stage
  yield* walk(stage, me, doorTo('world_map'))
  const tracks = { [me.id]: [{ beat_type: 'transition' as const, from_scene: me.scene, to_scene: 'world_map' }] }
  const gone = { [me.id]: { scene: 'world_map', location: { place_id: districtOf(me.place) } } }
  // Whoever rides through the city just now must not meet it there: nothing would ever take it off their map.
  tell(
    { kind: 'visual', payload: { playback: { kind: 'independent', tracks }, actor_commit_states: gone } },
    { scene: me.scene, except: me.id },
  )
  const before = topology(world)
  delete world.residents[me.id]
  tellPlaces(stage, before)
}
