/**
 * The data that the operators' console loads. Days are game days, except in `AdminOverview`. A figure is null if it was
 * not collected or can't be computed.
 */
import type { Compensation } from '@/app/jobs/job-presentation'
import type { EnumValue } from '@/app/labels/enum-labels'
import type { BusinessKind, LossStatus } from './business-records'
import type { InnerLife } from './dossier'
import type { RetirementReason, RoleStatus } from './roles'
import type { ShopOrder } from './shop'

type Count = number | null

export interface AdminWorld {
  world_id: string
  name: string
  health: 'running' | 'paused' | 'delivery_stale'
  game_day: number
  game_datetime: string | null
  role_count: number
  is_paused: boolean
  delivery_updated_at: string | null
  next_execution_time: string | null
  community_group_qr_url: string | null
  community_link_url: string | null
}

export interface AdminOverview {
  generated_at: string // relative times ("5 minutes ago") count from this
  attention: AttentionItem[]
  total_users: number
  users_created_today: number
  users_logged_in_last_7d: number
  users_created_last_7d: number
  total_roles: number
  roles_active_last_24h: number
  recent_users: { user_id: number; email: string | null; created_at: string; role_count: number }[]
}

interface WorldMatter {
  world_id: string
  world_name: string
}

export type AttentionItem =
  | (WorldMatter & { kind: 'world_paused'; game_day: number })
  | (WorldMatter & { kind: 'delivery_stale'; delivery_updated_at: string | null; next_execution_time: string })
  | (WorldMatter & {
      kind: 'census_stale'
      game_day: number
      census_day: number | null
      census_updated_at: string | null
    })
  | (WorldMatter & { kind: 'census_anomalies'; day_number: number; sealed: boolean; messages: string[] })
  | {
      kind: 'billing_webhooks_pending'
      pending_count: number
      latest_event_type: string
      latest_error: string | null
      latest_received_at: string
    }
  | { kind: 'content_reports_open'; open_count: number; oldest_created_at: string }

export interface CityCensusReport {
  snapshot: CitySnapshot | null
  daily: CityDailyRow[] // oldest first
}

export interface CitySnapshot {
  day_number: number
  sealed: boolean // false while the day is still running
  anomalies: { code: string; message: string }[]
  payload: CensusPayload
}

export interface CensusPayload {
  population?: { resident_count?: Count }
  employment?: { employed_count?: Count; known_vacancy_count?: Count }
  housing?: {
    homeless_resident_count?: Count
    occupied_bed_count?: Count
    public_bed_count?: Count
    market_unit_count?: Count
    market_bed_count?: Count
    available_market_unit_count?: Count
    by_compound_id?: Record<
      string,
      { resident_count?: Count; opened_bed_count?: Count; display_names?: { zh?: string; en?: string } }
    >
  }
  geography?: { place_count?: Count; by_place_type?: Partial<Record<EnumValue<'PlaceType'>, number>> }
  mobility?: {
    started_trip_count?: Count
    completed_trip_count?: Count
    cross_district_trip_count?: Count
    travel_game_minutes?: Count
    completed_by_origin_destination?: Record<string, number> // trips by place ids, as "origin>destination"
  }
  role_interaction?: {
    interaction_count?: Count
    unique_role_pair_count?: Count
    by_kind?: Partial<Record<EnumValue<'RoleInteractionKind'>, number>>
  }
  production?: {
    farming_completed_operation_count?: Count
    farming_harvest_item_count?: Count
    fishing_completed_cast_count?: Count
    fishing_catch_item_count?: Count
    farming_completed_operations_by_kind?: Partial<Record<EnumValue<'FarmOperation'>, number>>
  }
  player_activity?: {
    affected_role_count?: Count
    message_count?: Count
    role_reply_count?: Count
    gift_count?: Count
    gift_item_count?: Count
  }
}

export interface CityDailyRow {
  day_number: number
  sealed: boolean
  population: number
  employed_count: number
  homeless_count: number
  farming_harvest_item_count: number
  fishing_catch_item_count: number
  completed_trip_count: number
  role_interaction_count: number
  player_action_count: number
  anomaly_count: number
}

export interface LedgerWindow {
  start_day: number
  end_day: number
  coverage_start_day?: number | null // rows of earlier days are archived
}

export interface MoneyReport {
  window: LedgerWindow
  data_available: boolean
  coverage_notes: string[]
  totals: {
    cash_volume: number
    system_injection: number
    system_absorption: number
    system_net_injection: number
    role_to_role_volume: number
    debt_incurred: number
    debt_settled: number
    rows: number
  }
  daily: { day_number: number; injection: number; absorption: number; volume: number }[]
  economy: {
    day_number: number
    sealed: boolean
    role_cash_total: number
    stock_holdings_total: number | null
    liquid_assets_total: number | null
    trading_account_total: number | null
  } | null
  kinds: LedgerKind[]
  richest: { role_id: string; name: string; money: number }[]
  system_accounts: { account: string; label: string; outflow: number; inflow: number; net: number }[]
  flow_matrix: {
    src_kind: string
    dst_kind: string
    src_label: string
    dst_label: string
    rows: number
    amount: number
  }[]
  recent: MoneyLedgerRow[]
}

interface LedgerKind {
  kind: string
  label: string
  rows: number
  quantity: number
}

interface LedgerRow {
  id: number
  day_number: number
  current_datetime: string
  real_time: string
  kind_label: string
  src_label: string
  dst_label: string
  summary: string
}

export interface MoneyLedgerRow extends LedgerRow {
  flow: string
  flow_label: string
  amount: number
}

export interface ItemLedgerReport {
  window: LedgerWindow
  data_available: boolean
  coverage_notes: string[]
  totals: {
    rows: number
    distinct_templates: number
    minted_quantity: number
    destroyed_quantity: number
    moved_quantity: number
    conversions: number
    active_containers: number
  }
  daily: { day_number: number; minted: number; moved: number; destroyed: number }[]
  top_items: { template_id: string; name: string; rows: number; quantity: number }[]
  kinds: LedgerKind[]
  sources: ItemAccountFlow[] // accounts that make items out of nothing
  sinks: ItemAccountFlow[]
  recent: ItemLedgerRow[]
}

export interface ItemAccountFlow {
  account: string
  label: string
  quantity: number
  top_templates: { name: string; quantity: number }[]
}

export interface ItemLedgerRow extends LedgerRow {
  batch_id: string
  name: string
  quality: EnumValue<'CraftQuality'> | null
  quantity: number
}

export interface ItemLineage {
  found: boolean
  truncated: boolean // `levels` ends before the item's origin
  levels: { depth: number; batches: LineageBatch[] }[] // depth 0 is the requested batch
}

export interface LineageBatch {
  batch_id: string
  name: string
  quality: EnumValue<'CraftQuality'> | null
  minted_via: string
  rows: ItemLedgerRow[]
}

export interface ItemCensusReport {
  start_day: number
  end_day: number
  supermarket: { enabled: boolean; real_stock: boolean }
  flow_covered_days: number
  flows: {
    template_id: string
    name: string
    produced: number
    consumed: number
    shop_supplied: number
    eatery_supplied: number
  }[]
  market: MarketCensus | null
}

/** In `prices`, each `…_history` list has one entry per day in `days`, oldest first. */
export interface MarketCensus {
  day_number: number
  sealed: boolean
  days: number[]
  prices: MarketPriceRow[]
  supermarket_totals: SupermarketStockDay | null
}

export interface MarketPriceRow {
  key: string
  kind: 'stocked' | 'dish' | 'tailored' | 'other'
  template_name: string
  rarity: EnumValue<'CardRarity'> | null
  quality: EnumValue<'CraftQuality'> | null
  unit_price: number | null
  base_price: number
  price_state: 'floating' | 'fixed' | 'unpriced' | 'recipe'
  supply_level?: EnumValue<'MarketSupplyLevel'> // only for floating prices
  supply_days: number | null // for how many days of demand the stock lasts
  at_minimum_price: boolean
  price_history: (number | null)[]
  supply_level_history: (EnumValue<'MarketSupplyLevel'> | null)[]
  supermarket_history: (SupermarketStockDay | null)[] | null
  holdings_history: (MarketHoldingsDay | null)[] | null
}

export interface SupermarketStockDay {
  stock: number
  stocked_in: number
  sold: number
  adjusted: number
  real_stock: boolean
}

export interface MarketHoldingsDay {
  carried: number
  stall: number
  kitchen: number
  supermarket: number | null
  other: number
  daily_demand: number
}

export interface BusinessReport {
  world_id: string
  current: BusinessWindow
  previous: BusinessWindow // a window of the same length, just before
  daily: BusinessReportDay[] // of both windows, oldest first
}

export interface BusinessWindow {
  start_day: number
  end_day: number
  covered_days: number
  expected_days: number
  amounts: BusinessKindAmount[]
}

export interface BusinessKindAmount {
  kind: BusinessKind
  receipts: number
  refunds: number | null
  rent: number | null
  payroll: number | null
  purchases: number | null
  equipment: number | null
}

export interface BusinessReportDay {
  day_number: number
  receipts: Record<BusinessKind, number> | null
  business_orders?: Partial<
    Record<BusinessKind, { orders: number; system_orders: number; system_revenue: number }>
  > | null
}

export interface BusinessShopPage {
  items: BusinessShopRow[]
  has_more: boolean
  snapshot_day: number
  snapshot_at: string
}

export interface BusinessShopRow {
  instance_id: string
  owner_role_id: string
  owner_name: string
  place_id: string
  name: string
  opened_day: number
  daily_summaries: ShopLedgerDay[]
}

export interface ShopLedgerDay {
  day_number: number
  revenue: number
  net_profit: number
  supply_cost: number
  payroll_paid: number
  rent_paid: number
  refund_amount: number
  equipment_spend: number
}

export interface BusinessShopDetail {
  updated_at: string
  business: {
    kind: BusinessKind
    opened_day: number
    loss_status: LossStatus
    consecutive_loss_days: number
    loss_liquidation_days: number
    equipment_investment: number
    detail: ShopInside
  }
  gym_roster: GymRoster | null
}

export type ShopInside =
  | { kind: 'restaurant'; resting: boolean; menu: unknown[]; employees: unknown[]; stock: unknown[] }
  | { kind: 'tailor_studio' | 'workshop'; workstation_count: number; workstations_in_use: number }
  | { kind: 'barbershop'; waiting_count: number; serving_count: number; employees: unknown[] }
  | { kind: 'grocery'; stock: { quantity: number }[] }
  | { kind: 'gym'; coaches: { can_serve: boolean }[] }
  | { kind: 'bar' | 'furniture_workshop' }

export interface GymRoster {
  snapshot_at: string
  snapshot_day: number
  members: {
    role_id: string
    name: string
    membership_expires_day: number | null
    lesson_packs: { coach_role_id: string; coach_name: string; remaining: number }[]
  }[]
}

export type FoodChannel = 'home_cooked' | 'restaurant_personal_cooked' | 'restaurant_dine_in' | 'delivery' | 'canteen'

export interface FoodReport {
  data_available: boolean
  coverage_start_day: number | null
  current_game_day: number
  game_datetime: string | null
  latest_snapshot_at: string | null
  coverage_notes: string[]
  totals: FoodTotals
  daily: {
    day_number: number
    is_closed: boolean
    channels: Record<FoodChannel, number>
    servings: number
    servings_per_role_day: number
    role_net_spend: number
    system_subsidy: number
    restaurant_operating_profit: number
  }[]
  channels: { key: FoodChannel; servings: number; share: number }[]
  dishes: {
    template_id: string
    name: string
    channels: Partial<Record<FoodChannel, number>>
    servings: number
    role_spend: number
  }[]
  frequency: { key: 'high' | 'normal' | 'low' | 'none'; label: string; roles: number; share: number }[]
  restaurants: RestaurantReportRow[]
}

export interface FoodTotals {
  servings: number
  transactions: number
  servings_per_role_day: number
  role_days: number
  role_gross_spend: number
  role_refunds_and_compensation: number
  role_net_spend: number
  restaurant_net_revenue: number
  reference_cogs: number
  wages_paid: number
  wages_owed: number
  rent_paid: number
  operating_profit: number
  procurement_cash: number
  cashflow: number
  profitable_restaurants: number
  losing_restaurants: number
  system_net_injection: number
  dish_subsidy: number
  courier_subsidy: number
  system_restaurant_wages: number
  delivery_compensation: number
}

export interface RestaurantReportRow {
  restaurant_instance_id: string
  restaurant_name: string
  owner_kind: 'player' | 'npc'
  owner_role_id: string | null // null: the city runs it
  owner_name: string | null
  opened_day: number | null
  is_closed: boolean
  closure_reason: string
  is_open_now: boolean
  is_resting_now: boolean
  inventory_mode: 'realistic' | 'system_abundant' | 'unlimited'
  minimum_days_cover: number | null
  inventory_value: number
  stockout_menu_items: number
  pending_orders: number
  orders: number
  dine_in_orders: number
  delivery_orders: number
  revenue: number
  refunds: number
  net_revenue: number
  reference_cogs: number
  procurement_cash: number
  wages_paid: number
  wages_owed: number
  rent_paid: number
  operating_profit: number
  cashflow: number
  operating_margin: number | null
  employees: RestaurantEmployee[]
  menu: RestaurantMenuItem[]
  inventory_items: {
    template_id: string
    name: string
    quantity: number
    average_daily_usage: number
    days_cover: number | null
  }[]
}

export interface RestaurantEmployee {
  role_id: string
  name: string
  title: string
  is_current_employee: boolean
  on_duty: boolean
  pay_scheme: string
  schedule: string
  days_worked: number
  accrued_wage: number
  accrued_owed_wage: number
  latest_attendance_ratio: number | null
}

export interface RestaurantMenuItem {
  template_id: string
  name: string
  available: boolean
  price: number
  reference_price: number
  unit_reference_cost: number
  orders: number
  revenue: number
  ingredients: { template_id: string; name: string; quantity_per_serving: number; stock: number | null }[]
}

export interface JobsReport {
  snapshot_game_datetime: string | null
  days: number
  full_days: number
  covered_days: number
  start_day: number
  end_day: number
  employed_roles: number
  resident_roles: number
  jobs: JobReportRow[]
  daily: { day_number: number; income?: Record<string, number> | null; complete: boolean }[] // income by posting id
}

export interface JobReportRow {
  posting_id: string
  title: string
  period_roles: number
  employed: number
  vacancies: number
  unbounded_openings: boolean
  amounts:
    | (JobAmounts & { settlement_count: number; system_paid: number; employer_paid: number; attendance_hours: number })
    | null
  performance_applicable: boolean
  metrics: JobMetric[]
  demand: { requested: number; system_fallback: number } | null
  customers: number
  service_applicable: boolean
  employee_services: number
  other_services: number
  covered_days: number
  performance_note: string
  demand_note: string
  gaps: string[]
}

interface JobAmounts {
  income: number
  wages_owed: number
  performance_ratio: number | null
}

export interface JobMetric {
  key: string
  label: string
  value: number
  unit: string
}

export interface JobPeoplePage {
  items: {
    employment_id: string
    role_id: string
    name: string
    workplace_id: string | null
    covered_days: number
    amounts: JobAmounts
    metrics: JobMetric[]
    customers: number
  }[]
  has_more: boolean
}

interface AdminAccount {
  user_id: number
  email: string | null
  access_state: 'active' | 'banned' | 'deleted'
  is_admin: boolean
  created_at: string | null
  last_login_time: string | null
  last_role_active_at: string | null
  max_roles: number // 0: no limit
}

export interface AdminUserRow extends AdminAccount {
  roles: {
    role_id: string
    name: string
    world_id: string
    world_name: string
    retirement_reason: RetirementReason | null
  }[]
}

export interface AdminUserDetail extends AdminAccount {
  ban_reason: string | null
  banned_at: string | null
  roles: (AdminUserRow['roles'][number] & {
    status: RoleStatus
    job: { title: string } | null
    last_active_at: string | null
  })[]
}

export interface AdminContentReport {
  report_id: string | number
  status: EnumValue<'ReportStatus'>
  reason: EnumValue<'ReportReason'>
  note: string
  target_kind: EnumValue<'ReportTargetKind'>
  target_role_id: string
  target_role_name: string
  target_user_id: number | null
  reporter_user_id: number
  reporter_email: string
  reporter_role_id: string
  reporter_role_name: string
  world_id: string
  world_name: string
  content_snapshot: string
  created_at: string
  resolved_at: string | null
  resolved_by_user_id: number | null
  resolution_note: string | null
}

export interface AdminRoleState {
  role_id: string
  name: string
  user_id: number | null // null: the role belongs to the city
  user_email: string | null
  world_id: string
  world_name: string
  status: RoleStatus
  retirement_reason: RetirementReason | null
  data_source: 'delivery' | 'recovery_snapshot'
  freshness_at: string
  money: number
  body_state: {
    stamina: number
    full_degree: number
    sick_state: { body_part: string; discomfort: string; symptom: string } | null
    injury: { kind: string } | null
    days_without_bath?: number
  }
  location: { place_id: string }
  current_activity: string
  game_day: number
  game_datetime: string
  titles: string[]
  job: AdminRoleJob | null
}

export interface AdminRoleJob {
  title: string
  level: EnumValue<'JobLevel'>
  days_worked: number
  latest_performance_ratio: number | null
  terms: { engagement: string; compensation: Compensation }
}

export type AdminRoleProfile = InnerLife

export interface AdminLogPage {
  items: AdminLogEntry[] // newest first
  total: number
  retention_notice: string
}

export interface AdminLogEntry {
  id: string | number
  day_number: number
  current_datetime: string
  real_time: string
  record_type: 'decision' | 'narrative' | 'system_notice'
  summary: string
  decision_correlation_id: string | null
  aggregate_id: string | null
}

export interface AdminRoleMemory {
  id: number
  window_end_day_number: number
  memory_type: EnumValue<'RoleMemoryKind'>
  reflection_job_id: string | null
  created_at: string
  content: string
  evidence_json: unknown
}

export interface AdminReflectionTask {
  id: number
  reflection_sequence: number
  window_start_current_datetime: string | null
  window_end_current_datetime: string
  window_end_day_number: number
  status: 'pending' | 'running' | 'completed' | 'failed' | 'skipped'
  attempts: number
  memory_status: 'completed' | 'skipped' | null
  completed_at: string | null
  error: string | null
}

export interface AdminRoleChange {
  id: number
  day_number: number
  summary: Record<string, unknown>
  updated_at: string
}

export interface AdminShopOrder extends ShopOrder {
  user_id: number
  delivered_at: string | null
}

export interface FailedPaymentEvent {
  event_id: string
  type: string
  error: string
}

export interface AdmissionInvitePage {
  items: AdmissionInvite[]
  next_before_id: AdmissionInvite['id'] | null
  public_role_count: number // roles that were admitted without a code
  invited_role_count: number
  total_role_count: number
}

export interface AdmissionInvite {
  id: string | number
  code: string
  status: 'available' | 'used' | 'expired' | 'revoked'
  note: string
  created_at: string
  expires_at: string
  used_role_id: string | null
  used_role_name: string | null
  used_email: string | null
  used_by_user_id: number | null
  used_at: string | null
}

export interface SurveyGateSetting {
  enabled: boolean
}
