/** The world as one player may see it at this moment. */
import { PROTOCOL_VERSION } from '@/app/http/protocol-version'
import type { StreamCursor } from '@/game/core/stream/protocol'
import type { SceneSnapshot, WorldSnapshot } from '@/game/core/world/records'
import { fittings, topology } from '../catalogue/places/city-plan'
import { FARM } from '../catalogue/places/places'
import { farmState } from '../life/farm'
import { figuresIn } from '../life/moving/regulars-and-pets'
import { clockState } from '../life/passing-time'
import type { Resident, World } from '../memory'
import { attributes } from '../state/body/attributes'
import { furnitureIn } from '../state/home/furniture-placement'
import { housing } from '../state/home/housing'
import { stockMarket } from '../state/market/share-quotes'
import { phoneState } from '../state/phone/phone'
import { core, packageOf } from '../state/shown/role-core'
import { placeCounts, presence, publicStatus } from '../state/shown/visible'
import { isFarmer } from '../state/work/own-farm'

export interface Position {
  cursor: StreamCursor
  tick_marker: string
}

const around = (world: World, scene: string, viewer?: Resident) => {
  const there = Object.values(world.residents).filter((resident) => resident.scene === scene)
  return {
    role_presences: Object.fromEntries(there.map((resident) => [resident.id, presence(resident)])),
    role_public_statuses: Object.fromEntries(there.map((resident) => [resident.id, publicStatus(resident)])),
    actors: figuresIn(world, scene),
    ...(scene === FARM && { scene_farm_state: farmState(world, viewer) }),
  }
}

export function worldSnapshot(world: World, me: Resident, position: Position, isPlayer = true): WorldSnapshot {
  return {
    world_id: world.id,
    protocol_version: PROTOCOL_VERSION,
    ...position,
    viewer_role_id: me.id,
    feed_head_record_entry_id: me.story.head,
    viewer: {
      core: core(world, me),
      attributes: attributes(me),
      package: packageOf(me),
      phone: phoneState(world, me),
      housing: housing(world, me),
      ...(isFarmer(me) && { farm: farmState(world, me) }),
    },
    clock: clockState(world),
    weather: { weather: world.weather },
    market: stockMarket(world),
    story_flags: { story_flags: world.storyFlags ?? [] },
    can_operate: isPlayer,
    place_topology: { places: topology(world) },
    place_counts: { place_counts: placeCounts(world) },
    scene_place_runtime_states: furnished(world, me.scene),
    ...around(world, me.scene, me),
    visual_timeline: {},
  }
}

export const sceneSnapshot = (world: World, scene: string, position: Position, viewer?: Resident): SceneSnapshot => ({
  world_id: world.id,
  ...position,
  scene,
  ...around(world, scene, viewer),
  place_runtimes: furnished(world, scene),
})

const furnished = (world: World, scene: string) =>
  fittings(world, scene).map((place) => ({ ...place, furniture: furnitureIn(world, scene, place.place_id) }))
