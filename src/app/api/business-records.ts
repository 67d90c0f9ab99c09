/**
 * A resident's shops as their owner sees them. `localizeOnce` has already reduced most texts to one language; only a
 * `SystemText` may still come in both. Days are game days.
 */
import type { EnumValue } from '@/app/labels/enum-labels'
import type { SystemText } from '@/game/core/world/texts-in-two-languages'

export interface MyBusinessPayload {
  businesses: Business[] // at most one of each kind
  openable?: OpenableBusiness[]
  signature_dish_limit: number
  signature_dishes: SignatureDish[]
  signature_drinks: SignatureDrink[]
  tasted_drinks: TastedDrink[]
  coaching?: { gym_name: string; students: { name: string; remaining: number }[] }
}

export type Business = { [Kind in BusinessKind]: BusinessOf<Kind> }[BusinessKind]
export type BusinessKind = EnumValue<'BusinessKind'>
export type LossStatus = 'normal' | 'warning' | 'imminent'

export interface BusinessOf<Kind extends BusinessKind> {
  kind: Kind
  name: string
  opened_day: number
  daily_rent: number
  standard_daily_rent: number // without the start-up support
  support_until_day: number // no rent is due before this day
  loss_status: LossStatus
  consecutive_loss_days: number
  loss_liquidation_days: number // after this number of loss days in a row, the shop is closed
  equipment_investment: number
  closure_refund: number
  totals_7d: BusinessTotals
  daily_summaries: { day_number: number; revenue: number; net_profit: number; detail: DayCounters[Kind] }[]
  detail: BusinessDetails[Kind]
}

export interface BusinessTotals {
  revenue: number
  refund_amount: number
  supply_cost: number
  payroll_paid: number
  rent_paid: number
  equipment_spend: number // not deducted from `net_profit`
  net_profit: number
}

export interface DayCounters {
  restaurant: { orders_served: number }
  gym: { entries_count: number; memberships_sold: number; lessons_taught: number }
  tailor_studio: { garments_made: number }
  barbershop: { haircuts: number }
  workshop: { batches_done: number }
  grocery: { items_sold: number; items_bought: number }
  bar: { drinks_served: number }
  furniture_workshop: { pieces_made: number }
}

export interface BusinessDetails {
  restaurant: RestaurantDetail
  gym: GymDetail
  tailor_studio: TailorStudioDetail
  barbershop: BarbershopDetail
  workshop: WorkshopDetail
  grocery: GroceryDetail
  bar: BarDetail
  furniture_workshop: FurnitureWorkshopDetail
}

export interface OpenableBusiness {
  kind: BusinessKind
  opening_cost: number
  standard_daily_rent: number
  startup_days: number // days without rent after the opening
  reopen_available_day: number | null
}

interface StockEntry {
  name: string
  quantity: number
}

interface Staff {
  staff_postings: { label: string; filled: boolean }[]
}

interface Employer extends Staff {
  employees: ShopEmployee[]
}

export interface ShopEmployee {
  name: string
  on_duty: boolean
  shift: string
  hourly_wage: number
  hours_today: number
  evaluated_days_7d?: number
  attendance_pct_7d: number | null
  piece_count_7d: number
}

export interface RestaurantDetail extends Employer {
  resting: boolean // nobody is in the kitchen
  menu: SignatureDish[]
  stock: StockEntry[]
  totals_7d: {
    orders_served: number
    refund_count: number
    staff_meal_charged: number
    staff_meal_cash_received: number
  }
}

export interface GymDetail extends Staff {
  member_count: number
  members: {
    name: string
    membership_expires_day: number | null
    lesson_packs: { coach_name: string; remaining: number }[]
  }[]
  coaches: { name: string; level_label: string; can_serve: boolean }[]
  totals_7d: {
    entry_revenue: number
    entries_count: number
    membership_revenue: number
    memberships_sold: number
    lesson_revenue: number
    lesson_packs_sold: number
    lessons_taught: number
    commissions_paid: number
    lesson_fees_paid: number
  }
}

interface MachineShop<Machine> {
  workstation_count: number
  max_machines: number
  workstations_in_use: number
  machine_purchase_cost: number
  machines: (Machine & { workstation_key: string; number: number; in_use: boolean })[]
}

export interface WorkshopDetail extends MachineShop<unknown> {
  processing_fee: number // per batch
  batch_minutes: number
}

export type TailorStudioDetail = MachineShop<{
  level: EnumValue<'SewingMachineLevel'>
  fee: number // per garment
  minutes: number
  signature_kind: EnumValue<'BuffKind'> | null
  upgrade_cost: number | null // null: highest level
}>

export interface BarbershopDetail extends Employer {
  serving_count: number
  waiting_count: number
}

export interface GroceryDetail {
  instance_id: string
  stock: {
    template_id: string
    name: string
    category_label: string
    quantity: number
    sell_price: number
    buyback_price: number
  }[]
  price_stance: EnumValue<'PriceStance'>
  buyback_stance: EnumValue<'BuybackStance'>
  buying_goods: { name: string; buying: boolean }[]
  cash_floor: number
}

export interface BarDetail extends Employer {
  drinks: SignatureDrink[]
  stock: StockEntry[]
  concerts: { concert_id: string; singer_name: string; starts_at: string; closes_at: string }[]
  pending_agreements: string[]
  totals_7d: { drinks_served: number; refund_count: number; mixer_spend: number }
}

export interface FurnitureWorkshopDetail extends Employer {
  free_bench_count: number
  bench_count: number
  max_benches: number
  bench_purchase_cost: number
  pending_order_count: number
  material_price_multiplier: number
  self_service_hourly_fee: number
  commission_hourly_fee: number
  stock: StockEntry[]
}

export interface SignatureDish {
  recipe_id: string
  dish_name: string
  rarity: EnumValue<'DishRarity'>
  listed: boolean // on the restaurant's menu
  price: number
  effects?: EnumValue<'BuffKind'>[]
  description: string
  gross_margin: number
  sold_7d: number
  servable: number // 0 or less: sold out
  missing_ingredients: StockEntry[]
}

export interface TastedDrink {
  drink_id: string
  name: string
  effects: EnumValue<'DrinkEffectKind'>[] // of a drink that others invented, only those that the resident has felt
}

export interface SignatureDrink extends TastedDrink {
  rarity: EnumValue<'DrinkRarity'>
  description: string
  price: number
  listed: boolean // on the bar's menu
  glasses_left: number
  recipe: string
  gross_margin: number
  sold_7d: number
  missing_spirits: StockEntry[]
}

export interface GroceryTrade {
  id: number
  direction: EnumValue<'GroceryTradeDirection'>
  counterparty_name: string | null // null: has left the city
  amount: number
  current_datetime: string
  items: { item_name: SystemText; quantity: number; unit_price: number; amount: number }[]
}

export interface GroceryTradePage {
  trades: GroceryTrade[] // newest first
  has_more: boolean
  next_before_datetime?: string | null
  retention_real_days: number
  coverage_start_day?: number | null // trades before this day are archived, and can't be loaded
}
