/** What the city knows of itself: its newspaper, its market, who is where and who knows whom. */
import type { EnumValue } from '@/app/labels/enum-labels'
import type { Appearance } from '@/game/core/world/records'
import type { SystemText } from '@/game/core/world/system-text'
import { apiClient } from './api-client'
import { apiPath } from './api-path'

export interface NewspaperIssueSummary {
  report_day: number // also the issue's key
  headline: string
  headline_author_role_id: string
  article_count: number
}

export interface NewspaperArticle {
  article_id: number
  title: string
  author_name: string
  author_role_id: string
  paragraphs: string[]
}

/** The goods market. Lists of days are aligned with `days`, oldest first. */
export interface MarketSnapshot {
  day_number: number
  days: number[]
  rows: MarketRow[]
  merchants: MarketMerchant[]
  real_stock: boolean | null // false: the supermarket never runs out; null: not known
  system_supermarket_enabled: boolean
  catalog_updated_at: string
  history_day: number | null
  history_updated_at: string | null
}

export interface MarketRow {
  key: string
  name: string
  quality: EnumValue<'CraftQuality'> | null
  category: EnumValue<'MarketCategory'>
  pricing: 'floating' | 'derived' | 'fixed'
  price_source: 'current' | 'history' | 'base' | 'unknown'
  base_price: number
  unit_price: number | null
  supply_level: EnumValue<'MarketSupplyLevel'> | ''
  stocked: boolean // the supermarket sells it
  supermarket_stock: number | null
  hand_quantity: number // held by the viewed resident
  stall_quantity: number
  grocery_quantity: number
  price_history: (number | null)[]
  supermarket_history: (MarketSupplyDay | null)[] | null
  stall_offers: (MarketOffer & { stall_id: string; stall_name: string })[]
  grocery_offers: (MarketOffer & { instance_id: string; shop_name: string })[]
  grocery_buyers: GroceryBuyer[]
}

export interface MarketSupplyDay {
  stocked_in: number // sold into the supermarket by residents
  sold: number
  stock: number
  adjusted?: number
}

export interface MarketOffer {
  place_name: string
  stance: EnumValue<'PriceStance'>
  quantity: number
  unit_price: number
}

interface GroceryBuyer {
  instance_id: string
  shop_name: string
  place_name: string
  buyback_stance: EnumValue<'BuybackStance'>
  unit_price: number
}

export interface MarketMerchant {
  merchant_id: string // a stall's or a grocery's own id
  kind: 'stall' | 'grocery' | 'system'
  name: string
  place_name: string
  price_multiplier: number
  quantity: number | null
}

export interface StockBar {
  price: number
}

/** What happened while the player was away. */
export interface RecapData {
  anchor_kind: string // "since_leave", or since the resident's arrival
  anchor_game_time: { current_datetime: string; day_number?: number }
  now_game_time: { current_datetime: string }
  clamped: boolean // only the last few days of a longer time
  away_real_minutes: number | null
  timeline: RecapEvent[]
  money_delta?: number
  player_replies: { count: number; latest_content: string; latest_game_time: { current_datetime: string } } | null
}

export interface RecapEvent {
  group: EnumValue<'RoleEventGroup'>
  day_number: number
  time_label: string
  text: SystemText
  log_jump: LogJumpTarget | null
}

/** Where something stands in a resident's story. */
export interface LogJumpTarget {
  record_entry_ids?: number[]
  record_ids?: string[]
  aggregate_ids?: string[]
  fallback_current_datetime?: string | null
}

export interface MapPresence {
  place_id: string
  name: string
  gender: string
}

export interface RelationshipMap {
  roles: RelationshipMapRole[]
  communities: { community_id: string; member_ids: string[]; core_role_ids: string[] }[]
  edges: { role_id_a: string; role_id_b: string; closeness: 'close' | 'frequent' | 'known' }[]
}

export interface RelationshipMapRole {
  role_id: string
  name: string
  gender: string
  appearance: Appearance | null
  community_id: string | null
  connection_ids: string[] // who they see often
}

export const listNewspaperIssues = (roleId: string, beforeDay?: number | null) =>
  apiClient.get<{ issues: NewspaperIssueSummary[]; has_more: boolean; next_before_day?: number | null }>(
    '/game/newspaper/issues',
    { query: { role_id: roleId, before_day: beforeDay } },
  )

export interface NewspaperIssue {
  articles: NewspaperArticle[]
}

export const getNewspaperIssue = async (roleId: string, day: number) =>
  apiClient.get<{ issue: NewspaperIssue }>(apiPath`/game/newspaper/issues/${day}`, {
    query: { role_id: roleId },
  })

export const getMarket = (roleId: string) =>
  apiClient.get<MarketSnapshot>('/game/market', { query: { role_id: roleId } })

export const getMarketBars = (worldId: string, roleId: string, symbol: string) =>
  apiClient.get<{ bars: StockBar[] }>('/game/market/bars', { query: { world_id: worldId, role_id: roleId, symbol } })

export const getRecap = (roleId: string) => apiClient.get<RecapData>('/game/recap', { query: { role_id: roleId } })

export const getMapPresences = (roleId: string) =>
  apiClient.get<{ presences: Record<string, MapPresence> }>('/game/map/presences', { query: { role_id: roleId } })

export const getRelationshipMap = (worldId: string, viewerRoleId: string) =>
  apiClient.get<RelationshipMap>('/game/relationship-map', {
    query: { world_id: worldId, viewer_role_id: viewerRoleId },
  })
