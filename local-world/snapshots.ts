/** The world as one player may see it at this moment. */
import { PROTOCOL_VERSION } from '@/app/api/protocol-version'
import type { StreamCursor } from '@/game/core/stream/protocol'
import type { AttributeEffects } from '@/game/core/world/role-details'
import type { Housing, SceneSnapshot, WorldSnapshot } from '@/game/core/world/records'
import { clockState } from './life/days'
import { phoneState } from './life/letters'
import { core, PACKAGE_DIGEST } from './life/purse'
import { spotsOf } from './life/maps'
import { addressOf, APPLIANCES, fittings, mapOf, MARKET, sceneOf, topology } from './life/places'
import { placeCounts, presence, publicStatus } from './life/visible'
import type { Resident, World } from './memory'
import { BASE_RATES } from './texts/rules'
import { say } from './words'

export interface Position {
  cursor: StreamCursor
  tick_marker: string
}

const around = (world: World, scene: string) => {
  const there = Object.values(world.residents).filter((resident) => resident.scene === scene)
  return {
    role_presences: Object.fromEntries(there.map((resident) => [resident.id, presence(resident)])),
    role_public_statuses: Object.fromEntries(there.map((resident) => [resident.id, publicStatus(resident)])),
    actors: catsIn(world, scene),
  }
}

/** The grey cat of the Corner Market. */
function catsIn(world: World, scene: string): SceneSnapshot['actors'] {
  if (scene !== sceneOf(MARKET)) return {}
  const corner = spotsOf(mapOf(world, MARKET)).find(({ kind, name }) => kind === 'target' && name.startsWith('stand_'))
  return {
    cat_parsley: {
      display_name: say('Parsley', '香菜')[world.locale],
      actor_kind: 'npc',
      sprite_kind: 'cat',
      sprite_variant: 'truffle',
      interactable: true,
      place_id: MARKET,
      visual_state: {
        scene,
        body: { action: 'idle', at: corner ? { kind: 'target', id: corner.name } : { kind: 'spawn' } },
      },
    },
  }
}

const housing = ({ home }: Resident): Housing => ({
  kind: 'rented',
  kind_display: say('Rented flat', '租的公寓'),
  address_label: addressOf(home),
  daily_rent: 20,
  cleanliness: 90,
  has_pest: false,
  warmth: 40,
  warmth_recovery_bonus: 0.05,
  sellback_price: null,
  public_room: null,
  public_stay_proposals: [],
  furniture: [],
  appliances: APPLIANCES,
  furniture_layout: null,
})

const RATES: AttributeEffects['rates'] = {
  ...BASE_RATES,
  production: { cooking: 1, bartending: 1, tailoring: 1 },
  current: { stamina: -4, satiety: -5, mood: 0 },
}

export const PACKAGE = { digest: PACKAGE_DIGEST, package: { items: [] } } // nobody carries anything

export function worldSnapshot(world: World, me: Resident, position: Position, canOperate = true): WorldSnapshot {
  return {
    world_id: world.id,
    protocol_version: PROTOCOL_VERSION,
    ...position,
    viewer_role_id: me.id,
    feed_head_record_entry_id: me.story.head,
    viewer: {
      core: core(me),
      attributes: { sources: [], rows: [], rates: RATES },
      package: PACKAGE,
      phone: phoneState(me),
      housing: housing(me),
      farm: null,
    },
    clock: clockState(world),
    weather: { weather: world.weather },
    market: { cursor: 0, series_origin_cursor: 0, quotes: [] },
    story_flags: { story_flags: [] },
    can_operate: canOperate,
    place_topology: { places: topology(world) },
    place_counts: { place_counts: placeCounts(world) },
    scene_place_runtime_states: fittings(world, me.scene),
    ...around(world, me.scene),
    visual_timeline: {},
  }
}

export const sceneSnapshot = (world: World, scene: string, position: Position): SceneSnapshot => ({
  world_id: world.id,
  ...position,
  scene,
  ...around(world, scene),
  place_runtimes: fittings(world, scene),
})
