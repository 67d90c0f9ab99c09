import { apiClient } from '@/app/http/api-client'
import type { EnumValue } from '@/app/labels/enum-labels'

/** In `rows`, each `…_history` field has one entry per day in `days`, oldest first. */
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
  stocked_in: number // sold to the supermarket by residents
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
  merchant_id: string // for a stall or a grocery, equal to the `stall_id` or `instance_id` of its offers
  kind: 'stall' | 'grocery' | 'system'
  name: string
  place_name: string
  price_multiplier: number
  quantity: number | null
}

export const getMarket = (roleId: string) =>
  apiClient.get<MarketSnapshot>('/game/market', { query: { role_id: roleId } })
