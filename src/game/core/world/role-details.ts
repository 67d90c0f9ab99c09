/** Details of the player's resident. A field can be missing until the resident has used that part of the game. */
import type { WorkSettlement } from '@/app/jobs/job-settlements'
import type { SystemText } from './texts-in-two-languages'

export interface RoleDetails {
  gameplay_footprints?: Record<string, number> // such as { fishing: 12 }: first went fishing on game day 12

  body_state?: BodyState
  mood?: { text: SystemText; set_at: string } | null
  drinking?: { level: string; hangover_min_sleep_hours?: number | null; tolerance?: string } | null
  combat_loadout?: { attack: number; defense: number; hp: number; speed: number; skills?: string[] }
  wearing?: WornClothes | null
  taste_preference?: SystemText | null
  favorite_dishes?: { name: SystemText }[]
  life_skill_proficiency?: Record<string, { level?: string; exp: number }>
  gym_membership?: { gym_name?: SystemText | null; expires_day: number } | null
  gym_lesson_packs?: { coach_name: string; level_label: SystemText; remaining: number }[]
  fishing_log?: Record<string, number> // by the fish's item template: how many were caught
  fishing_max_weight_kg?: Record<string, number>
  fishing_session?: object | null

  tasks?: RoleTask[]
  offense?: { place_name: SystemText; victim_name: string; until_text: SystemText } | null
  prison_state?: { days_served: number; sentence_days: number; reason: SystemText } | null
  hospital_state?: { discharge_at: string; reason: SystemText } | null
  pending_relationship_requests?: { request_id: number; from_role_name: string; target_bond_type: string }[]

  work_settlements?: WorkSettlement[]
  /** By a job's `reapply_key`: the first game day on which the resident may apply for this job again. */
  job_reapply_available_days?: Record<string, number>
  businesses?: Record<string, object>
  finance?: RoleFinance
  stock_portfolio?: StockPortfolio
  trading_account?: TradingAccount | null
  gacha_draw_quota_day_number?: number
  gacha_draw_quota_used?: number
  gacha_spend_day_number?: number
  gacha_spend_used?: number

  cats?: Cat[]
  wild_cat?: (Satiety & { name: string; place_name: SystemText; reaction: SystemText }) | null
  cat_food_bowl?: { food: number; capacity: number } | null
  farm_pens?: OwnFarmPen[]
  farm_moisture_bands?: Record<string, 'critical' | 'low' | 'sufficient'> // by plot

  player_interactions?: {
    gesture_action_id: number | null
    outfit_action_id: number | null
    recent: { action_id: number; outcome: string }[]
  }
  player_note?: { action_id: number; content: string; valid_through_day: number } | null
  player_contact?: PlayerContact
  player_declutter?: PlayerDeclutterState
}

export interface BodyState {
  full_degree: number
  stamina: number
  mood_score: number
  mood_level: string
  sick_state?: { body_part: string; discomfort: string } | null
  injury?: { kind: string } | null
  days_without_bath: number
  bathed_today: boolean
  days_without_exercise: number
  exercised_today: boolean
  went_outdoors_today: boolean
}

export interface WornClothes {
  template_id: string
  attribute: { kind: string; tier: string } | null
  cleanliness: number // percent
  durability: number
}

export interface RoleTask {
  task_id: string
  title: SystemText
  description: SystemText
  issuer_name: SystemText
  remaining_days: number | null
  progress_lines: SystemText[]
}

export interface RoleFinance {
  debt?: number
  loans: {
    id: number
    principal: number
    remaining: number
    daily_interest_rate: number
    created_day: number
    due_day: number
  }[]
  personal_debts: {
    id?: number
    creditor_id: string
    creditor_name: string
    debtor_id: string
    debtor_name: string
    amount: number
    created_day: number
    due_day: number
  }[]
  days_in_debt: number
}

export interface StockPortfolio {
  positions?: Record<string, { symbol: string; quantity: number; avg_cost: number }>
  trades?: StockTrade[] // oldest first
}

export interface StockTrade {
  timestamp: string
  symbol: string
  side: 'BUY' | 'SELL'
  notional: number
}

/** The account of a resident who trades for a firm. */
export interface TradingAccount {
  cash: number
  principal: number
  portfolio?: StockPortfolio
}

interface Satiety {
  satiety: number // the value at `satiety_updated_at`
  satiety_updated_at: string
  satiety_loss_per_hour: number
}

export interface Cat extends Satiety {
  id: string
  name: string
  appearance: string
  listed: boolean // offered for sale
  actor_id?: string
}

export type Livestock = 'chicken' | 'pig' | 'cow'

export interface OwnFarmPen {
  pen_id: string
  livestock: Livestock
  heads: number
  capacity: number
  eggs: number
  animals: { stocked_day: number }[]
  growth_days: number
  trough_days_left: number
  trough_feed: number
  unfed_days: number
}

export interface PlayerContact {
  call: { action_id: number; phase: 'ringing' | 'talking' | 'ended'; last_speaker: 'player' | 'role' | null } | null
  pending: { kind: string; action_id: number } | null
  recent_calls: { action_id: number; end_reason: string | null }[]
  recent_urgent: { action_id: number; outcome: string }[]
  transcripts_digest: string // changes whenever a call's transcript does
}

export interface PlayerDeclutterState {
  pending: { request_id: string } | null
  recent?: DeclutterAnswer[] // oldest first
}

export interface DeclutterAnswer {
  request_id: string
  kind: string
  outcome: string
  removed_count: number
  skipped_count: number
  cash_refund: number
}

/** What changes the resident's attributes, and the resulting rates. In `values` and `value`, 0.125 is 12.5 % more. */
export interface AttributeEffects {
  sources: {
    key: string
    name?: SystemText | null
    permanent?: boolean
    expires_at?: string | null
    values?: Record<string, number>
    definition_tier?: number
  }[]
  rows: { kind: string; scope: string; value: number; limited: boolean; sources: number[] }[]
  rates: {
    stamina_cost: number // this and the next three: points per game hour
    satiety_cost: number
    rest_recovery: number
    sleep_recovery: number
    mood_gain: number // this and the next two: a factor on the base value
    mood_loss: number
    experience: number
    production: Record<'cooking' | 'bartending' | 'tailoring', number>
    current: Partial<Record<'stamina' | 'satiety' | 'mood', number>>
  }
}
