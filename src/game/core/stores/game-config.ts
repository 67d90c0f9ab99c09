/**
 * The game's fixed content, as the backend sends it in the player's language. If an optional field is missing, some
 * screens fail with an error, and others show less.
 */
import type { JobPosting } from '@/app/jobs/job-presentation'

type Labels = Record<string, string>
type Rates = Record<string, number>

export interface GameConfig {
  scene_by_place: Record<string, string> // place id → scene key, for scenes that the city has only once

  season_display?: Record<string, { icon: string; short: string }>
  weather_display?: Record<string, { icon: string; short: string }>
  gameplay_guides?: { key: string; title: string; content_md: string }[]
  business_wage_support_text?: string

  item_type_display?: Record<string, { icon: string }>
  item_categories?: { value: string; label: string }[]

  job_postings?: JobPosting[]
  proficiency_exp_thresholds?: Record<string, Rates> // by skill, then by level
  craft_quality_rates?: Record<string, { quality: string; probability: number }[]>
  craft_quality_multipliers?: Rates
  recipe_exp_rewards?: Rates
  fitness_venues?: { venue: string; exp_per_session: number; stamina_per_hour: number; satiety_per_hour: number }[]
  fitness_combat_stats?: Record<
    string,
    { attack: number; defense: number; hp: number; speed: number; skills: string[] }
  >
  fishing_catalog?: { template_id: string; rarity: string }[]

  attribute_base_rates?: Rates
  effect_labels?: Labels
  effect_scope_labels?: Labels
  effect_source_labels?: Labels
  effect_source_meanings?: Labels
  effect_source_values?: Record<string, Rates[]> // by source, then by tier
  buff_descriptions?: Record<string, Labels> // by kind, then by tier
  clothing_buff_tier_by_rarity?: Rates
  dish_effect_duration_hours?: Rates

  phone_apps?: PhoneAppEntry[]
  phone_bank?: { loan_salary_multiplier: number; loan_min_credit: number; max_active_loans: number }
  phone_gacha?: GachaConfig
}

export interface PhoneAppEntry {
  id: string
  icon: string
  title: string
  required_footprint: string | null // an activity that the resident must have tried before the app appears
}

export interface GachaConfig {
  card_sets: {
    key: string
    name: string
    cards: { template_id: string; rarity: string; name: string; description: string }[]
  }[]
  base_price_by_count: Rates // price of a draw, by the number of cards
  daily_draw_limit: number
  daily_spend_limit: number
  happy_hour: {
    title: string
    active_weekdays: number[]
    start_minute: number
    end_minute: number
    price_numerator: number
    price_denominator: number
  }
}

export interface ItemTemplate {
  id: string
  name: string
  description: string
  item_type: string
  shop_category?: string | null
  extra_attributes: ItemFacts
}

export interface ItemFacts {
  nutrition?: number | null
  taste_description?: string | null
  card_set?: string | null
  rarity?: string | null
  drink_id?: string | null
  strength?: string | null
  dish_effects?: string[] | null
  outfit_style?: number | null // how a garment looks when it is worn
  outfit_variant?: number | null
  catalog_pending?: boolean // for invented drinks: true until their name and description have loaded
  // True if an invented drink's name can't be loaded: the request failed, or the backend doesn't know the drink.
  catalog_failed?: boolean
}

export interface RecipeTemplate {
  id: string
  name: string
  required_proficiency_level: number
  product_template_id: string
  product_quantity: number
  required_equipment: string | null
  duration_minutes: number
  ingredients: { template_id: string; name: string; quantity: number }[]
}
