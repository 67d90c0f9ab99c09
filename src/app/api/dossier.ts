/** Requests for parts of a resident's dossier that the client doesn't get through the event stream. */
import { apiClient } from '@/app/http/api-client'
import type { EnumValue } from '@/app/labels/enum-labels'
import type { Appearance } from '@/game/core/world/records'
import type { SystemText } from '@/game/core/world/texts-in-two-languages'
import type { GroceryTradePage } from './business-records'
import type { PlayerStance } from './player'
import type { LogJumpTarget } from './recap'

export interface RoleProfile {
  name: string
  gender: string
  appearance: Appearance
  titles?: EnumValue<'RoleTitleId'>[]
  condition: string | null
  mood_level: EnumValue<'MoodLevel'> | null
  relation_to_viewer: string
  job_title: string | null
  home_name: string | null
  bonds: (Acquaintance & { bond_type: EnumValue<'BondType'>; created_day?: number })[]
  familiar_contacts: (Acquaintance & { label: string })[]
  private?: PrivateProfile // only if the resident is the viewer itself
}

export interface Acquaintance {
  other_id: string
  other_name: string
  other_gender: string
  other_appearance: Appearance | null
}

export interface PrivateProfile {
  profile: InnerLife | null
  player_requests?: string | null // the resident's notes on the player's requests
  player_requests_access_until?: string | null
}

export interface InnerLife {
  player_stance?: PlayerStance | null
  self_cognition: string[]
  concerns: { item: string; urgency: EnumValue<'ConcernUrgency'>; action: string }[]
  relationships: (PlayerStance & { name: string })[]
  long_term: string[]
}

export interface RoleMemory {
  id: number
  day_number: number
  kind: EnumValue<'RoleMemoryKind'>
  content: string
}

export interface RoleChanges {
  from_day: number
  through_day: number
  events: {
    group: EnumValue<'RoleEventGroup'>
    text: SystemText
    day_number: number
    time_label: string
    log_jump?: LogJumpTarget | null
  }[]
  summaries: { day_number: number; summary: DaySummary }[]
}

/** What a day changed. What stayed the same is absent or 0. */
export interface DaySummary {
  finance_money_delta?: number
  finance_stock_cost_delta?: number
  finance_liability_delta?: number
  finance_receivable_delta?: number
  finance_economic_delta?: number
  work?: JobChange
  side_work?: JobChange
  skills?: { skill_type: EnumValue<'SkillType'>; exp_delta: number; before_level: string; after_level: string }[]
  items?: {
    template_id: string
    item_type: EnumValue<'ItemType'>
    name: string
    delta: number
    before_qty: number
    after_qty: number
  }[]
  debts?: {
    debt_id: string
    debt_kind: string
    counterparty_name: string | null
    change_type: string
    before_amount: number
    after_amount: number
  }[]
  relationships?: {
    change_type: 'created' | 'removed' | 'contact_added' | 'contact_removed'
    target_name: string
    before_type: EnumValue<'BondType'> | null
    after_type: EnumValue<'BondType'> | null
  }[]
  titles?: { title: string; count: number }[]
}

export interface JobChange {
  salary_delta?: number
  before_job_title?: string | null
  after_job_title?: string | null
  before_job_level?: EnumValue<'JobLevel'> | null
  after_job_level?: EnumValue<'JobLevel'> | null
  before_pay?: number | null
  after_pay?: number | null
  performance_delta?: number
  final_ratio?: number | null
}

export interface FinanceTransaction {
  id: string | number
  direction: 'in' | 'out'
  amount: number // never negative
  kind_label: string
  counterparty_label: string
  current_datetime: string
}

export interface FarmReport {
  start_day: number
  end_day: number
  covered_days: number // days that have records
  full_days: number
  snapshot_game_datetime: string
  totals?: {
    sales_income: number
    hourly_sales_income: number | null
    work_hours: number
    produced_quantity: number
    sold_quantity: number
    player_sales_income: number
    system_sales_income: number
    buyback_income: number
  }
}

export const getRoleProfile = (worldId: string, roleId: string, viewerRoleId: string) =>
  apiClient.get<RoleProfile>('/game/role-profile', {
    query: { world_id: worldId, role_id: roleId, viewer_role_id: viewerRoleId },
  })

export const getRoleChanges = (roleId: string, days = 7) =>
  apiClient.get<RoleChanges>('/game/role-changes', { query: { role_id: roleId, days } })

/** A resident's memories, newest first. Pass the oldest one of the list as `before` to get the next page. */
export const getRoleMemories = (
  roleId: string,
  { kind, before }: { kind?: RoleMemory['kind']; before?: Pick<RoleMemory, 'day_number' | 'id'> | null } = {},
) =>
  apiClient.get<{ items: RoleMemory[]; has_more: boolean }>('/game/role-memories', {
    query: { role_id: roleId, kind, before_day: before?.day_number, before_id: before?.id },
  })

export const getFinanceTransactions = (
  roleId: string,
  before?: { beforeDatetime: string; beforeId: string | number } | null,
) =>
  apiClient.get<{
    transactions: FinanceTransaction[]
    has_more: boolean
    next_before_datetime: string | null
    next_before_id: string | number | null
  }>('/game/finance/transactions', {
    query: { role_id: roleId, before_datetime: before?.beforeDatetime, before_id: before?.beforeId },
  })

export const getFarmReport = (roleId: string) =>
  apiClient.get<FarmReport>('/game/farm/report', { query: { role_id: roleId } })

export const getGroceryTrades = (roleId: string, before?: string | null) =>
  apiClient.get<GroceryTradePage>('/game/business/grocery/trades', {
    query: { role_id: roleId, before_datetime: before },
  })
