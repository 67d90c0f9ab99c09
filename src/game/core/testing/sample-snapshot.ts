/** A small world for tests: Mei on the residential street, with Bo and a cat. */
import { PROTOCOL_VERSION } from '@/app/http/protocol-version'
import type { Appearance, RolePresence, TopologyPlace, WorldSnapshot } from '../world/records'

/**
 * The same object is shared by the sample presences and the viewer's basic info, so changing it in
 * place would show in all of them; pass another one through `changes` instead.
 */
const appearance: Appearance = {
  skin: 2,
  eyes: 1,
  hair_style: 9,
  hair_variant: 3,
  outfit_style: 4,
  outfit_variant: 1,
  accessory_style: null,
  accessory_variant: null,
}

/**
 * The part before the last dot, 'place:residential', is the parent that samplePlace derives, and
 * sampleSnapshot lists that place as well.
 */
export const STREET = 'place:residential.street'

/**
 * `changes` is merged only at the top level: a new visual_state drops the default body unless it
 * brings its own. To move somebody, change both `scene` and `visual_state.scene`.
 */
export const samplePresence = (name: string, changes: Partial<RolePresence> = {}): RolePresence => ({
  name,
  appearance,
  location: { place_id: STREET },
  visual_state: { scene: 'residential_street', body: { action: 'idle', at: { kind: 'spawn' } } },
  scene: 'residential_street',
  titles: [],
  ...changes,
})

/**
 * Parent and type come from the dots in the id: 'place:residential.street' is a street under
 * 'place:residential', which has no dot and so becomes a district without a parent. With more dots
 * only the last part is cut off, and the type is still 'street'.
 */
export const samplePlace = (id: string, changes: Partial<TopologyPlace> = {}): TopologyPlace => ({
  id,
  name: { zh: `${id}名`, en: `${id} name` },
  full_name: { zh: `${id}全名`, en: `${id} full name` },
  parent_id: id.includes('.') ? id.slice(0, id.lastIndexOf('.')) : null,
  place_type: id.includes('.') ? 'street' : 'district',
  scene: null,
  scene_asset: null,
  ...changes,
})

/**
 * Parts refer to one another, and `changes` replaces top-level fields whole, so keep them in step:
 * viewer_role_id is a key of role_presences, the digest 'p1' stands in both core and package, and
 * the street's count of 2 matches Mei and Bo, with the cat kept apart under actors. The scripted
 * world counts on from this cursor: after seq 100 its first update has seq 101 and tick marker
 * '0101'.
 */
export const sampleSnapshot = (changes: Partial<WorldSnapshot> = {}): WorldSnapshot => ({
  world_id: 'w1',
  protocol_version: PROTOCOL_VERSION,
  cursor: { epoch: 'e1', seq: 100 },
  tick_marker: '0100',
  viewer_role_id: 'mei',
  feed_head_record_entry_id: 0,
  can_operate: true,
  visual_timeline: {},
  viewer: {
    core: { basic_info: { name: 'Mei', gender: 'female', appearance }, money: 1200, jobs: [], package_digest: 'p1' },
    attributes: {
      sources: [],
      rows: [],
      rates: {
        stamina_cost: 1,
        satiety_cost: 1,
        rest_recovery: 1,
        sleep_recovery: 1,
        mood_gain: 1,
        mood_loss: 1,
        experience: 1,
        production: { cooking: 1, bartending: 1, tailoring: 1 },
        current: {},
      },
    },
    package: { digest: 'p1', package: { items: [] } },
    phone: {
      revision: 1,
      sms: {
        total_unread_count: 0,
        latest_message_row_id: 0,
        player_thread_message_row_id: null,
        player_thread_unread_count: 0,
      },
      delivery: { orders_version: 1, active_order_count: 0 },
    },
    housing: {
      kind: 'homeless',
      kind_display: { zh: '无住处', en: 'Homeless' },
      address_label: '',
      daily_rent: 0,
      furniture: [],
      appliances: [],
      furniture_layout: null,
    },
    farm: null,
  },
  clock: {
    paused: false,
    game_time: {
      current_datetime: '2026-03-02T08:00:00',
      day_number: 2,
      modern_time: '08:00',
      day_of_week: 0,
      day_of_week_name: 'Monday',
      is_weekend: false,
      season: 'spring',
    },
  },
  weather: { weather: 'sunny' },
  market: { cursor: 0, series_origin_cursor: 0, quotes: [] },
  story_flags: { story_flags: [] },
  place_topology: {
    places: { 'place:residential': samplePlace('place:residential'), [STREET]: samplePlace(STREET) },
  },
  place_counts: { place_counts: { [STREET]: 2 } },
  scene_place_runtime_states: [],
  role_public_statuses: { mei: { process_busy_reason: null }, bo: { process_busy_reason: { zh: '忙', en: 'Busy' } } },
  role_presences: { mei: samplePresence('Mei'), bo: samplePresence('Bo') },
  actors: {
    cat: {
      display_name: 'Momo',
      actor_kind: 'pet',
      sprite_kind: 'cat',
      place_id: STREET,
      visual_state: { scene: 'residential_street' },
    },
  },
  ...changes,
})
