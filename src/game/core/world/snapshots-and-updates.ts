import { writeNewer } from '../stream/newest-wins'
import type { StatePartUpdate, StreamCursor } from '../stream/protocol'
import { readable, readablePresence } from './broken-records'
import { checkSceneFarm, landFarm, landSceneFarm } from './own-and-shown-farm'
import type { ActorState, RolePresence, SceneSnapshot, TopologyPlace, WorldSnapshot } from './records'
import { setScenePlaceIndex } from './scene-registry'
import { localizeOnce } from './texts-in-two-languages'
import type { WorldCopy } from './world-copy'

function readPresences(presences: Record<string, RolePresence>, viewerId: string | null): Record<string, RolePresence> {
  const read = Object.entries(presences).filter(([id, presence]) => id === viewerId || readablePresence(id, presence))
  return Object.fromEntries(read)
}

const readActors = (actors: WorldSnapshot['actors']): Record<string, ActorState> =>
  Object.fromEntries(
    Object.entries(actors)
      .filter(([id, actor]) => readable(id, actor, localizeOnce))
      .map(([id, actor]) => [id, { ...actor, actor_id: id }]),
  )

export function landWorld(world: WorldCopy, snapshot: WorldSnapshot, viewerId: string | null): void {
  if (!viewerId) throw new Error('world payload 落地时缺少当前角色')
  if (snapshot.viewer_role_id !== viewerId) {
    throw new Error(`world payload viewer_role_id 不匹配: expected=${viewerId}, actual=${snapshot.viewer_role_id}`)
  }
  const presences = readPresences(snapshot.role_presences, viewerId)
  const presence = presences[viewerId]
  if (!presence) throw new Error(`world payload 缺少当前角色 presence: ${viewerId}`)
  const { cursor, viewer } = snapshot
  const sceneFarm = snapshot.scene_farm_state ?? null
  checkSceneFarm('world payload', presence.scene, sceneFarm)

  const runtimes = snapshot.scene_place_runtime_states ?? []
  const ownFarm = viewer.farm ?? null
  Object.assign(world, {
    core: viewer.core,
    attributes: viewer.attributes ?? null,
    package: viewer.package ?? null,
    phone: viewer.phone,
    housing: viewer.housing,
    ownFarm,
    canOperate: snapshot.can_operate,
    clock: snapshot.clock,
    weather: snapshot.weather,
    storyFlags: snapshot.story_flags,
    market: snapshot.market,
    placeCounts: snapshot.place_counts.place_counts,
    presences,
    actors: readActors(snapshot.actors),
    sceneFarm,
    topology: { ...snapshot.place_topology.places },
    runtimes: new Map(runtimes.map((runtime) => [runtime.place_id, { cursor, value: runtime }])),
    furniture: new Map(runtimes.map(({ place_id, furniture = [] }) => [place_id, { cursor, value: furniture }])),
    placesRevision: world.placesRevision + 1,
    removedPlace: null,
    farms: new Map(
      [ownFarm, sceneFarm].filter((farm) => farm !== null).map((farm) => [farm.farm_place_id, { cursor, value: farm }]),
    ),
  } satisfies WorldCopy)
  setScenePlaceIndex(world.topology)
}

/** Replaces the viewer's scene by a snapshot, but keeps newer updates of places, furniture and farms. */
export function landScene(
  world: WorldCopy,
  snapshot: SceneSnapshot,
  cursor: StreamCursor,
  viewerId: string | null,
  scenePlaces: string[],
): void {
  const farm = snapshot.scene_farm_state ?? null
  checkSceneFarm('scene_state payload', snapshot.scene, farm)
  const presences = readPresences(snapshot.role_presences, viewerId)
  const missing = viewerId && !presences[viewerId] && world.presences[viewerId]
  world.presences = missing ? { ...presences, [viewerId]: missing } : presences
  world.actors = readActors(snapshot.actors)

  const sent = new Map((snapshot.place_runtimes ?? []).map((runtime) => [runtime.place_id, runtime]))
  const placeIds = new Set([...scenePlaces, ...sent.keys()])
  for (const table of [world.runtimes, world.furniture]) {
    for (const id of table.keys()) if (!placeIds.has(id)) table.delete(id)
  }
  for (const id of placeIds) {
    const runtime = sent.get(id) ?? null
    writeNewer(world.runtimes, id, runtime, cursor)
    writeNewer(world.furniture, id, runtime?.furniture ?? [], cursor)
  }
  world.placesRevision += 1

  landSceneFarm(world, farm, cursor, viewerId)
}

/** The updates of public statuses are handled in `public-statuses.ts`. */
export type WorldPartUpdate = Exclude<StatePartUpdate, { part: 'role_public_status' }>

export function landPart(
  world: WorldCopy,
  update: WorldPartUpdate,
  cursor: StreamCursor,
  viewerId: string | null,
): void {
  const ofViewer = update.part.startsWith('role_')
  if (ofViewer && update.key !== viewerId) throw new Error(`${update.part} update key 与当前角色不匹配`)
  switch (update.part) {
    case 'role_core':
      world.core = update.payload
      if (!update.payload) world.package = null
      break
    case 'role_attributes':
      world.attributes = update.payload
      break
    case 'role_phone':
      world.phone = update.payload
      break
    case 'role_housing':
      world.housing = update.payload
      break
    case 'weather':
      world.weather = update.payload
      break
    case 'market':
      world.market = update.payload
      break
    case 'story_flags':
      world.storyFlags = update.payload
      break
    case 'place_counts':
      world.placeCounts = { ...update.payload.place_counts }
      break
    case 'farm':
      landFarm(world, update.key, update.payload, cursor, viewerId)
      break
    case 'place_runtime':
      if (update.payload && update.payload.place_id !== update.key)
        throw new Error('place_runtime update key 与 payload 不匹配')
      if (writeNewer(world.runtimes, update.key, update.payload, cursor)) world.placesRevision += 1
      break
    case 'place_topology':
      landPlace(world, update.key, update.payload, viewerId)
      break
    default:
      update satisfies never
  }
}

function landPlace(world: WorldCopy, id: string, place: TopologyPlace | null, viewerId: string | null): void {
  if (place) {
    if (place.id !== id) throw new Error('place_topology update key 与 payload 不匹配')
    world.topology[id] = place
    if (world.removedPlace?.id === id) world.removedPlace = null
  } else {
    const known = world.topology[id]
    if (known && viewerId && world.presences[viewerId]?.location.place_id === id) world.removedPlace = known
    if (world.ownFarm?.farm_place_id === id) world.ownFarm = null
    delete world.topology[id]
    world.runtimes.delete(id)
  }
  world.placesRevision += 1
  setScenePlaceIndex(world.topology)
}
