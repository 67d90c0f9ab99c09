/** What others see of a resident: how it looks, where it stands, what it is busy with, and how it gets about. */
import type { Beat, BeatAnchor, StandingBody, VisualState } from '@/game/core/playback/records'
import type { RolePresence, RolePublicStatus, TopologyPlace } from '@/game/core/world/records'
import { findTransitionRouteTo } from '@/game/scene/map/transition-routes'
import type { Resident, World } from '../memory'
import { pastimes, isPastime, type Pastime } from '../texts/personas'
import { fill, say } from '../words'
import { between, pick } from './chance'
import { gameTime } from './game-time'
import { spotsOf, type Spot } from './maps'
import { districtOf, mapOf, placeName, sceneOf, topology, way } from './places'
import { here, PACE, type Life, type Stage } from './stage'

export const visualState = ({ scene, body }: Resident): VisualState => ({ scene, body })

export const presence = (me: Resident): RolePresence => ({
  name: me.name,
  gender: me.gender,
  appearance: me.appearance,
  titles: [],
  scene: me.scene,
  location: { place_id: me.place },
  visual_state: visualState(me),
})

export const pastimeOf = ({ doing }: Resident): Pastime | null =>
  doing && isPastime(doing.pastime) ? pastimes[doing.pastime] : null

const ASLEEP = say('Asleep', '睡着了')

export function publicStatus(world: World, me: Resident): RolePublicStatus {
  const { doing, bound } = me
  const pastime = pastimeOf(me)
  const asleep = pastime?.body === 'sleep' ? ASLEEP : null
  const status = { process_busy_reason: null, process_type: null, process_aggregate_id: null }
  const reachable = { call_block_reason: asleep, gesture_block_reason: asleep }
  if (!doing || !pastime) {
    const home = say('On the way home', '正在回家')
    const away = say('On the way to {place}', '正在去{place}')
    const walking = bound && {
      activity_type: 'MoveActivity',
      description: bound === me.home ? home : fill(away, { place: placeName(bound) }),
    }
    return { ...status, ...reachable, active_activity: walking || null }
  }
  const company = doing.company ? world.residents[doing.company] : undefined
  return {
    ...status,
    ...reachable,
    active_activity: company
      ? {
          activity_type: 'SpeakActivity',
          description: fill(say('Talking with {you}', '正在和{you}聊天'), { you: company.name }),
        }
      : {
          activity_type: pastime.type,
          subkind: pastime.subkind ?? null,
          description: fill(pastime.now, {}),
          activity_id: doing.id,
          boostable: false,
          progress_anchor_game_time: gameTime(doing.since).current_datetime,
          progress_elapsed_seconds: 0,
          duration_seconds: Math.round(doing.until - doing.since),
        },
  }
}

export const tellStatus = ({ world, tell }: Stage, me: Resident) =>
  tell(
    {
      kind: 'state',
      payload: { part: 'role_public_status', operation: 'replace', key: me.id, payload: publicStatus(world, me) },
    },
    here(me),
  )

/** Plays beats before everybody in the scene; afterwards the resident stands as `body` says. */
export function act({ tell }: Stage, me: Resident, beats: Beat[], body = me.body) {
  me.body = body
  tell(
    {
      kind: 'visual',
      payload: {
        playback: { kind: 'independent', tracks: { [me.id]: beats } },
        end_states: { [me.id]: visualState(me) },
      },
    },
    here(me),
  )
}

/** How many residents are in each place. */
export function placeCounts(world: World): Record<string, number> {
  const counts: Record<string, number> = {}
  for (const { place } of Object.values(world.residents)) counts[place] = (counts[place] ?? 0) + 1
  return counts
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

/** Tells which places came and went with a resident's home. */
export function tellPlaces({ world, tell }: Stage, before: Record<string, TopologyPlace>) {
  const now = topology(world)
  const part = 'place_topology'
  for (const place of Object.values(now)) {
    if (place.id in before) continue
    tell({ kind: 'state', payload: { part, operation: 'replace', key: place.id, payload: place } }, { everybody: true })
  }
  for (const id of Object.keys(before)) {
    if (id in now) continue
    tell({ kind: 'state', payload: { part, operation: 'remove', key: id, payload: null } }, { everybody: true })
  }
}

/** From the street out of the city, for good. */
export function* leaveCity(stage: Stage, me: Resident): Life {
  const { world } = stage
  yield* walk(stage, me, { kind: 'scene_door', scene: 'world_map' })
  change(stage, me, districtOf(me.place), 'world_map', { action: 'idle' })
  const before = topology(world)
  delete world.residents[me.id]
  tellPlaces(stage, before)
}

const RIDE = 16 * PACE
const DOORWAY = 2 * PACE

/** Walks to a place, door by door, and rides through the city where streets don't meet. */
export function* goTo(stage: Stage, me: Resident, place: string): Life {
  if (me.place === place) return
  me.bound = place
  tellStatus(stage, me)
  const steps = way(me.place, place)
  for (const [index, step] of steps.entries()) {
    const left = me.scene
    if (step === null) {
      yield* walk(stage, me, { kind: 'scene_door', scene: 'world_map' })
      yield* ride(stage, me, districtOf(steps[index + 1]!))
      continue
    }
    const scene = sceneOf(step)
    if (left !== 'world_map') yield* walk(stage, me, { kind: 'scene_door', scene })
    change(stage, me, step, scene, { action: 'idle', at: { kind: 'scene_door', scene: left } })
    yield DOORWAY
  }
  me.bound = null
}

function* ride(stage: Stage, me: Resident, to: string): Life {
  const from = districtOf(me.place)
  const trip = { action: 'traveling' as const, from_place_id: from, to_place_id: to }
  change(stage, me, from, 'world_map', { ...trip, progress: 0, remaining_ms: (RIDE / PACE) * 1000 })
  yield RIDE
}

/** The point of the map that an anchor of this scene stands for, if the map is drawn and names it. */
function pointAt(world: World, { place, scene }: Resident, at: BeatAnchor | null | undefined): Spot | undefined {
  const map = mapOf(world, place)
  const named = (kind: Spot['kind'], name = '') => spotsOf(map).find((spot) => spot.kind === kind && spot.name === name)
  switch (at?.kind) {
    case 'pose':
    case 'target':
      return named(at.kind, at.id)
    case 'spawn':
      return named(at.kind)
    case 'scene_door':
      return named('transition', findTransitionRouteTo(scene, at.scene, mapOf(world, at.scene), map)?.transition)
    default:
      return undefined
  }
}

/** Maps are drawn anew now and then; whoever stood at a point that is gone is somewhere in the room. */
export function standOnMap(world: World, me: Resident) {
  const at = standsAt(me)
  const isNamed = at?.kind === 'pose' || at?.kind === 'target'
  if (isNamed && !pointAt(world, me, at)) me.body = { action: 'idle', at: { kind: 'spawn' } }
}

const standsAt = ({ body }: Resident) => ('at' in body ? body.at : null)

/** Walks to `to` and stays there, as `then` says. */
export function* walk(stage: Stage, me: Resident, to: BeatAnchor, then?: StandingBody): Life {
  const from = pointAt(stage.world, me, standsAt(me))
  const target = pointAt(stage.world, me, to)
  const pixels = from && target ? Math.hypot(from.x - target.x, from.y - target.y) : 220
  act(stage, me, [{ scene: me.scene, body: { action: 'walk', to_anchor: to } }], then ?? { action: 'idle', at: to })
  yield (1 + (pixels * 1.4) / 60) * PACE
}

/** Finds a free spot that is good for the pastime, and settles there. */
export function* settle(stage: Stage, me: Resident, pastime: Pastime): Life {
  const { world } = stage
  if (pastime.icon) act(stage, me, [{ bubble: { icon: pastime.icon }, duration_ms: 1500 }])
  yield between(world, 1, 2) * PACE
  const others = Object.values(world.residents).filter((other) => other !== me && other.scene === me.scene)
  const taken = new Set(others.map((other) => pointAt(world, other, standsAt(other))?.name))
  const free = spotsOf(mapOf(world, me.place)).filter((spot) => isMine(me, spot) && !taken.has(spot.name))
  const room = free.filter(({ kind }) => kind === 'target')
  const fitting = pastime.can === 'stand' ? room : free.filter((spot) => isGoodFor(pastime, spot))
  const spot = pick(world, fitting.length ? fitting : room)
  const at: BeatAnchor = spot ? anchorOf(spot) : { kind: 'spawn' }
  const isDrawn = spotsOf(mapOf(world, me.place)).length > 0
  const standing: StandingBody = fitting.length || !isDrawn ? pose(pastime, at) : { action: 'idle', at }
  yield* walk(stage, me, at, standing)
}

const anchorOf = ({ kind, name }: Spot): BeatAnchor =>
  kind === 'pose' || kind === 'target' ? { kind, id: name } : { kind: 'spawn' }

/** Nobody lies down in somebody else's room. */
const isMine = ({ bedroom }: Resident, { name }: Spot) => !name.startsWith('bedroom_') || name.startsWith(`${bedroom}.`)

/** Musicians are drawn from the front only. */
const isGoodFor = ({ can }: Pastime, { capabilities, direction }: Spot) =>
  capabilities.includes(can) && (can !== 'perform' || direction === 'down')

function pose({ body }: Pastime, at: BeatAnchor): StandingBody {
  return typeof body === 'string' ? { action: body, at } : { action: 'work', work_kind: body.work, at }
}
