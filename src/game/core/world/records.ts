/** The records of the live world, as the backend sends them and the client holds them. */
import type { FurnitureLayout } from '@/app/api/furniture'
import type { JobPosting, RoleJob } from '@/app/jobs/job-presentation'
import type { VisualState } from '../playback/beats'
import type { StreamCursor } from '../stream/protocol'
import type { AttributeEffects, Livestock, RoleDetails } from './role-details'
import type { SystemText } from './texts-in-two-languages'

export interface GameTime {
  current_datetime: string // such as 2026-03-02T08:00:00
  day_number: number // the first day is 1
  modern_time: string // such as 08:00
  day_of_week: number
  day_of_week_name: string
  is_weekend: boolean
  season: string
}

export interface ClockState {
  game_time: GameTime
  paused: boolean // the world stands still, so the backend may send no updates for a long time
}

/** The numbers stand for entries of the appearance catalogue. */
export interface Appearance {
  skin: number
  eyes: number
  hair_style: number
  hair_variant: number
  outfit_style: number
  outfit_variant: number
  accessory_style: number | null
  accessory_variant: number | null
  wardrobe?: 'city' | 'farm' | null
}

export interface RolePresence {
  name: string
  gender?: string
  appearance: Appearance
  location: { place_id: string }
  visual_state: VisualState
  scene: string | null
  titles?: string[] | null // oldest first
}

/** A figure of the scene that is no resident: a cat, a shopkeeper. */
export interface ActorState {
  actor_id: string // snapshots have it only as the actor's key, so the client adds it
  display_name: string
  actor_kind: string
  sprite_kind?: string | null
  sprite_variant?: string | null
  title?: string | null
  interactable?: boolean
  place_id: string
  visual_state: VisualState
}

export interface ActiveActivity {
  activity_type: string
  description: SystemText
  name?: SystemText
  subkind?: string | null
  activity_id?: string
  boostable?: boolean
  progress_anchor_game_time?: string | null
  progress_elapsed_seconds?: number | null
  duration_seconds?: number | null
}

export interface RolePublicStatus {
  process_busy_reason?: SystemText | null
  call_block_reason?: SystemText | null
  gesture_block_reason?: SystemText | null
  active_activity?: ActiveActivity | null
  process_type?: string | null
  process_aggregate_id?: string | null // `aggregate_id` of the story card about what the resident is doing
}

export interface FurnitureItem {
  id: string
  template_id: string
  position: { x: number; y: number; supportId?: string | null }
}

export type PlaceType = 'district' | 'compound' | 'building' | 'street' | 'courtyard' | 'venue' | 'unit' | 'bedroom'

export interface TopologyPlace {
  id: string
  name: SystemText
  full_name: SystemText
  parent_id: string | null
  place_type: PlaceType
  scene: string | null
  scene_asset: string | null
  is_default?: boolean
  bed_capacity?: number
  owner_ids?: string[]
  interactables?: Record<string, { id: string; name?: SystemText }>
  npcs?: string[]
}

export interface PlaceRuntime {
  place_id: string
  installed_appliances: { template_id: string }[]
  active_workstations?: string[]
  street_stalls?: { x: number; y: number }[]
  fitout_stage?: string | null
  furniture?: FurnitureItem[]
}

/** A place as screens read it: its texts in the player's language, with its furniture and equipment. */
export interface WorldPlace extends Omit<TopologyPlace, 'name' | 'full_name' | 'interactables'> {
  name: string
  full_name: string
  interactables?: Record<string, { id: string; name?: string }>
  furniture: FurnitureItem[]
  installed_appliances?: PlaceRuntime['installed_appliances']
  active_workstations?: PlaceRuntime['active_workstations']
  street_stalls?: PlaceRuntime['street_stalls']
  fitout_stage?: PlaceRuntime['fitout_stage']
}

export interface FarmState {
  farm_place_id: string // also the key of its scene
  owner_role_id?: string | null
  plots: FarmPlot[]
  pens: ScenePenState[]
}

export interface FarmPlot {
  plot_id: string
  visual_stage: string
  crop: string | null
  wet?: boolean
  cells?: FarmCell[]
}

export interface FarmCell {
  cell_index: number
  column: number
  row: number
  visual_stage: string
  crop: string | null
  wet: boolean
}

export interface ScenePenState {
  pen_id: string
  construction: string
  livestock: Livestock | null
  heads: number
  animals: { animal_id: string; slot: number; stage: RanchAnimal['stage'] }[]
  feed_filled: boolean
  eggs_filled: boolean
}

export interface RanchAnimal {
  animal_id: string
  livestock: Livestock
  stage: 'young' | 'adult'
}

export interface JobContract extends RoleJob {
  dynamic_posting?: Partial<JobPosting> | null // only for jobs in residents' shops; the config has the other postings
  days_worked?: number | null
  level?: string | null
  task_in_progress?: boolean
  last_settlement_day?: number | null
  today_units?: number
  full_units?: number
  can_work_now?: boolean
  unpaid_wage_day?: number | null
  promotion?: {
    next_level: string
    days_required: number
    min_avg_performance_pct: number
    avg_performance_pct: number
  } | null
  has_legacy_performance?: boolean
}

export type ResolvedJob = Omit<JobPosting, 'id' | keyof JobContract> & Omit<JobContract, 'dynamic_posting'>

/** A resident's character and past. The first four fields are its personality, which the player can change once. */
export interface BackgroundCard {
  temperament?: string | null
  social?: string | null
  conduct?: string | null
  voice?: string | null
  spending?: string | null
  hobbies?: string[]
  chronicle?: SystemText[] // the resident's life story
}

/** The player's resident. */
export interface RoleCore extends RoleDetails {
  basic_info: {
    name: string
    gender: string
    appearance: Appearance
    background_card?: BackgroundCard | null
    personality_reset_available?: boolean
  }
  titles?: string[]
  money: number
  jobs?: JobContract[]
  package_digest: string // digest of the current possessions; if it changes, the client loads them again
  name_label_priority_role_ids?: string[] // residents whose names the scene may show, the most important first
}

/** An item that the resident owns. Its template in the item registry says what it is. */
export interface PackageItem {
  id?: string | null
  template_id: string
  value: number
  quantity?: number
  quality?: string | null
  nutrition?: number | null
  cleanliness?: number | null
  durability?: number | null
  attribute?: { kind: string; tier: string } | null // a garment's perk
  dish_effects?: string[] | null
  dish_effect_tier?: number | null
  cat_name?: string | null
  cat_appearance?: string | null
}

export interface RolePackage {
  items?: PackageItem[]
}

export interface ViewerPackage {
  digest: string
  package: RolePackage
}

export interface GroupChatState {
  label: SystemText
  message_count: number
  last_message_id: string | number | null
}

export interface RolePhoneState {
  revision: number
  sms?: {
    total_unread_count: number
    latest_message_row_id: string | number
    player_thread_message_row_id?: number | null // the newest message between the resident and the player
    player_thread_unread_count?: number
  }
  group_chat?: GroupChatState | null
  compound_group_chat?: GroupChatState | null
  delivery?: { orders_version: number; active_order_count: number }
}

export interface Housing {
  kind: string // "homeless" if the resident has no home
  kind_display: SystemText
  address_label?: SystemText | null
  daily_rent: number
  sellback_price?: number | null
  cleanliness?: number // percent
  has_pest?: boolean
  warmth?: number
  warmth_recovery_bonus?: number // 0.1 is 10 %
  furniture?: HomeFurniture[]
  appliances?: { template_id: string; room: 'shared' | 'bedroom' }[]
  furniture_layout?: FurnitureLayout | null
  furniture_layout_result?: { action_id: number; problem?: string | null } | null // of the latest rearrangement
  owned_unit?: OwnedUnit | null
  public_room?: { residents: string[]; capacity: number } | null
  public_stay_proposals?: SystemText[]
}

export interface HomeFurniture {
  id: string
  template_id: string
  room: 'shared' | 'bedroom'
  warmth: number
  maker_name?: string | null
  workshop_name?: string | null
}

export interface OwnedUnit {
  address_label: SystemText
  layout_display: SystemText
  stage: 'bare' | 'renovating' | 'finished'
  ordered_day: number
  required_hours: number
  worked_hours: number
  workers_on_site: number
  living_there: boolean
}

export interface StockMarketState {
  cursor: number
  series_origin_cursor: number
  quotes?: StockQuote[]
}

export interface StockQuote {
  symbol: string
  name: SystemText
  sector: string
  category: string
  current_price: number
  change_1m_pct: number
  change_6m_pct: number
  current_datetime: string
}

/** The whole world as the viewer may see it, at one position in the stream. */
export interface WorldSnapshot {
  world_id: string
  protocol_version: number
  cursor: StreamCursor
  tick_marker: string
  viewer_role_id: string
  feed_head_record_entry_id: number
  viewer: {
    core: RoleCore
    attributes?: AttributeEffects | null
    package?: ViewerPackage | null
    phone: RolePhoneState
    housing: Housing
    farm?: FarmState | null
  }
  clock: ClockState
  weather: { weather: string }
  market: StockMarketState
  story_flags: { story_flags: string[] }
  can_operate: boolean
  place_topology: { places: Record<string, TopologyPlace> }
  place_counts: { place_counts: Record<string, number> }
  scene_place_runtime_states?: PlaceRuntime[]
  scene_farm_state?: FarmState | null
  role_public_statuses: Record<string, RolePublicStatus>
  role_presences: Record<string, RolePresence>
  actors: Record<string, Omit<ActorState, 'actor_id'>>
  visual_timeline: unknown
}

export interface SceneSnapshot {
  world_id: string
  cursor: StreamCursor
  tick_marker: string
  scene: string
  role_public_statuses: Record<string, RolePublicStatus>
  role_presences: Record<string, RolePresence>
  actors: Record<string, Omit<ActorState, 'actor_id'>>
  place_runtimes?: PlaceRuntime[] | null
  scene_farm_state?: FarmState | null
}
