/** The details of the notices and receipts in a resident's story, as the backend sends them. */
import type { Appearance } from '../world/records'
import type { SystemText } from '../world/texts-in-two-languages'

export interface CommerceLine {
  name: SystemText
  quantity?: number // 0 or absent counts as 1
  subtotal: number // never negative; see `direction`
  direction: 'income' | 'expense'
}

export type SystemNoticeDetail =
  RestaurantDailyReport | WageSettlement | BusinessRentChange | LedgerEntryDetail | PhoneAutoReadDigest

export interface RestaurantDailyReport {
  kind: 'restaurant_daily_report'
  net_profit: number
  revenue: number
  staff_meal_charged: number
  ingredient_cost: number
  wages_paid: number
  rent_paid: number
  refund_amount: number
  orders_served: number
  refund_count: number
  staff_evaluations?: StaffEvaluation[]
}

interface StaffEvaluation {
  posting_id: string // such as `job:player.chef`
  name: SystemText
  piece_count: number // orders completed; for `job:player.buyer`, 0 means that the restocking is not done
  attendance_ratio: number // 0 to 1
}

/** A notice for the employer. */
interface WageSettlement {
  kind: 'wage_settlement'
  employee_name: SystemText
  job_title: SystemText
  amount: number
  system_paid: number
  employer_paid: number
  employer_owed: number
  became_personal_debt: boolean
}

interface BusinessRentChange {
  kind: 'business_rent_change'
  closed_shop_name: SystemText
  shops: RentChangeShop[]
}

interface RentChangeShop {
  shop_name: SystemText
  previous_daily_rent: number
  standard_daily_rent: number
  current_daily_rent: number
  rent_free_until_day: number | null
}

export interface LedgerEntryDetail {
  kind: 'ledger_entry'
  direction: 'income' | 'expense'
  amount: number // never negative; see `direction`
  counterparty: SystemText
  reason: SystemText
  balance_after: number | null
}

interface PhoneAutoReadDigest {
  kind: 'phone_auto_read_digest'
  channels: DigestChannel[]
}

export interface DigestChannel {
  channel: 'direct' | 'notice' | 'group'
  label: SystemText
  senders: SystemText[]
  more_senders: number
  total: number // number of messages
}

/**
 * The result of an action, for a receipt in the story. Card draws and scratch tickets are shown only if the action was
 * done on the phone.
 */
export type ResultDetail =
  | StylingDetail
  | HaircutDetail
  | TailoringDetail
  | DishResearchDetail
  | CombatResultDetail
  | GachaDrawDetail
  | ScratchTicketDetail

export type CardRarity = 'common' | 'rare' | 'epic' | 'legendary'
type DishRarity = 'common' | 'refined' | 'exquisite' | 'legendary'

export interface StylingDetail {
  kind: 'styling'
  before: Appearance
  after: Appearance
  changes: SystemText[]
  fee: number
  duration_minutes: number
  stylist_name: SystemText
  request: SystemText
}

export interface HaircutDetail {
  kind: 'haircut'
  before: Appearance
  after: Appearance
  style_name: SystemText
  color_name: SystemText
  barber_name: SystemText
  request: SystemText
}

export interface TailoringDetail {
  kind: 'tailoring'
  style_name: SystemText
  color_name: SystemText
  garment_name: SystemText
  rarity: CardRarity
  outfit_style: number // numbered from 1, like `outfit_variant`
  outfit_variant: number
  attribute_kind: string // a `BuffKind`
  maker_name: SystemText
  studio_name: SystemText
  leveled_to?: 'apprentice' | 'skilled' | 'proficient' | 'master' | '' | null
  reference_price: number
}

export type DishResearchDetail = DishInvented | DishFlopped

interface DishExperiment {
  kind: 'dish_research'
  technique_label: SystemText
  steps: DishResearchStep[]
}

interface DishInvented extends DishExperiment {
  rarity: DishRarity
  dish_name: SystemText
  effects: string[] // `BuffKind`s
  dish_description: SystemText
  price: number
}

interface DishFlopped extends DishExperiment {
  rarity?: '' | null
  failure_reason: SystemText
}

export interface DishResearchStep {
  ingredient_name: SystemText
  quantity: number
  heat_label: SystemText
}

export type CombatSide = 'first' | 'second'

export interface CombatResultDetail {
  kind: 'combat_result'
  context: 'friendly_spar' | 'tournament_match' | 'police_arrest' | 'victim_encounter' | 'brawl'
  summary: SystemText
  action_count: number // of the whole fight
  winner_side: CombatSide
  actors: CombatActor[] // one for each side
  actions: CombatAction[] // the first ones may be missing
  aftermath: SystemText[]
}

export interface CombatActor {
  side: CombatSide
  name: SystemText
  role_id?: string | null
  hp_remaining: number
  max_hp: number
  damage_dealt: number
}

export interface CombatAction {
  action_index: number // from 1, in the whole fight
  actor_side: CombatSide
  target_side: CombatSide
  skill_name: SystemText
  damage: number
  target_hp_after: number
  outcome: 'miss' | 'hit' | 'critical' | 'decisive'
}

export interface GachaDrawDetail {
  kind: 'gacha_draw'
  cards: GachaCard[] // in the order in which they were drawn
  price: number // of the whole draw
}

export interface GachaCard {
  template_id: string // `card.<set>.<key>`
  name: SystemText
  card_set: SystemText
  rarity: CardRarity
  is_new: boolean
  value: number
  description: SystemText
}

export interface ScratchTicketDetail {
  kind: 'scratch_ticket'
  tickets: ScratchTicket[] // at least one
}

export interface ScratchTicket {
  card_key: string // the kind of ticket, such as `maneki` (lucky cat)
  card_name: SystemText
  theme: SystemText
  price: number
  cells: ScratchCell[] // row by row
  total_win: number
  jackpot_won?: number | null
  lucky_star: boolean
  fragment_name?: SystemText | null
}

export interface ScratchCell {
  kind: 'amount' | 'multiplier' | 'jackpot' | 'cat'
  value: number // shown only if `kind` is 'amount' or 'multiplier'
  win: boolean
  revealed: boolean
}
