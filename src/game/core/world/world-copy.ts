/** What the client holds of the viewer's world, and how snapshots and updates change it. */
import { isObject } from '../stream/json-checks'
import { type Stamped, writeNewer } from '../stream/newest-wins'
import type { StatePartUpdate, StreamCursor } from '../stream/protocol'
import { readable } from './broken-records'
import type {
  ActorState,
  ClockState,
  FarmState,
  FurnitureItem,
  Housing,
  PlaceRuntime,
  RoleCore,
  RolePhoneState,
  RolePresence,
  SceneSnapshot,
  StockMarketState,
  TopologyPlace,
  ViewerPackage,
  WorldSnapshot,
} from './records'
import type { AttributeEffects } from './role-details'
import { isFarmScene, setScenePlaceIndex } from './scene-registry'
import { localizeOnce } from './texts-in-two-languages'

/** Every record in here is replaced, never changed; only the three tables of places are written in place. */
export interface WorldCopy {
  // the viewer's own
  core: RoleCore | null
  attributes: AttributeEffects | null
  package: ViewerPackage | null
  phone: RolePhoneState | null
  housing: Housing | null
  ownFarm: FarmState | null
  canOperate: boolean
  // the world's
  clock: ClockState | null
  weather: { weather: string } | null
  storyFlags: { story_flags: string[] } | null
  market: StockMarketState | null
  placeCounts: Record<string, number>
  // the viewer's scene
  presences: Record<string, RolePresence>
  actors: Record<string, ActorState>
  sceneFarm: FarmState | null
  // places
  topology: Record<string, TopologyPlace>
  runtimes: Map<string, Stamped<PlaceRuntime | null>>
  furniture: Map<string, Stamped<FurnitureItem[]>>
  placesRevision: number // raised by every write to the three tables
  removedPlace: TopologyPlace | null // the viewer stood in it when it went
  // every farm we were told of; null for one that is gone
  farms: Map<string, Stamped<FarmState | null>>
}

export const emptyWorld = (): WorldCopy => ({
  core: null,
  attributes: null,
  package: null,
  phone: null,
  housing: null,
  ownFarm: null,
  canOperate: false,
  clock: null,
  weather: null,
  storyFlags: null,
  market: null,
  placeCounts: {},
  presences: {},
  actors: {},
  sceneFarm: null,
  topology: {},
  runtimes: new Map(),
  furniture: new Map(),
  placesRevision: 0,
  removedPlace: null,
  farms: new Map(),
})

/** The viewer, and whoever else can be read. */
function readPresences(presences: Record<string, RolePresence>, viewerId: string | null): Record<string, RolePresence> {
  const read = Object.entries(presences).filter(
    ([id, presence]) => id === viewerId || readable(id, presence, checkPresence),
  )
  return Object.fromEntries(read)
}

/** What is read of everybody in the scene. */
export function checkPresence({ appearance, location, visual_state }: RolePresence): void {
  if (![appearance, location, visual_state].every(isObject)) throw new TypeError('角色 presence 不完整')
}

const readActors = (actors: WorldSnapshot['actors']): Record<string, ActorState> =>
  Object.fromEntries(
    Object.entries(actors)
      .filter(([id, actor]) => readable(id, actor, localizeOnce))
      .map(([id, actor]) => [id, { ...actor, actor_id: id }]),
  )

/** A farm scene comes with its own farm, any other without one. */
function checkSceneFarm(payload: string, scene: string | null, farm: FarmState | null | undefined): void {
  if (!scene) {
    if (farm) throw new Error(`${payload} 缺少 scene 却携带 scene_farm_state`)
  } else if (!isFarmScene(scene)) {
    if (farm) throw new Error(`${payload} 的非农场 scene 不应携带 scene_farm_state: ${scene}`)
  } else if (!farm) {
    throw new Error(`${payload} 的农场 scene 缺少 scene_farm_state: ${scene}`)
  } else if (farm.farm_place_id !== scene) {
    throw new Error(`${payload} 的 scene_farm_state 归属错误: scene=${scene}, farm=${farm.farm_place_id}`)
  }
}

/** Everything anew. */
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

/** One scene anew, save what an update has written since the snapshot was taken. `scenePlaces` belong to the scene. */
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

  if (farm && writeNewer(world.farms, farm.farm_place_id, farm, cursor)) takeOwnFarm(world, farm, viewerId)
  world.sceneFarm = farm && (world.farms.get(farm.farm_place_id)?.value ?? null)
  for (const [id, held] of world.farms) {
    const isShown = id === farm?.farm_place_id || id === world.ownFarm?.farm_place_id
    if (!isShown && held.cursor.epoch === cursor.epoch && held.cursor.seq <= cursor.seq) world.farms.delete(id)
  }
}

/** A farm is the viewer's as long as it names the viewer as its owner. */
function takeOwnFarm(world: WorldCopy, farm: FarmState, viewerId: string | null): void {
  if (farm.owner_role_id && farm.owner_role_id === viewerId) world.ownFarm = farm
  else if (world.ownFarm?.farm_place_id === farm.farm_place_id) world.ownFarm = null
}

/** Any part but the public statuses, which are held apart. */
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
      if (update.payload && update.payload.place_id !== update.key) throw mismatch(update.part)
      if (writeNewer(world.runtimes, update.key, update.payload, cursor)) world.placesRevision += 1
      break
    case 'place_topology':
      landPlace(world, update.key, update.payload, viewerId)
      break
  }
}

const mismatch = (part: string) => new Error(`${part} update key 与 payload 不匹配`)

function landFarm(
  world: WorldCopy,
  id: string,
  farm: FarmState | null,
  cursor: StreamCursor,
  viewerId: string | null,
): void {
  if (farm && farm.farm_place_id !== id) throw mismatch('farm')
  if (!writeNewer(world.farms, id, farm, cursor)) return
  if (farm) takeOwnFarm(world, farm, viewerId)
  else if (world.ownFarm?.farm_place_id === id) world.ownFarm = null
  const shown = farm ? viewerId && world.presences[viewerId]?.scene : world.sceneFarm?.farm_place_id
  if (shown === id) world.sceneFarm = farm
}

function landPlace(world: WorldCopy, id: string, place: TopologyPlace | null, viewerId: string | null): void {
  if (place) {
    if (place.id !== id) throw mismatch('place_topology')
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
