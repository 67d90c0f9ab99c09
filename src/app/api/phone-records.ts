/**
 * What the resident's phone shows. The backend may send any text in both languages. `localizeOnce` has already reduced
 * most texts to one language; only a `SystemText` may still come in both.
 */
import type { JobOpening, JobPosting } from '@/app/jobs/job-presentation'
import type { EnumValue } from '@/app/labels/enum-labels'
import type { Appearance } from '@/game/core/world/records'
import type { SystemText } from '@/game/core/world/texts-in-two-languages'

/** If the client sends `version` back with its next request, the backend returns the payload only if it has changed. */
export interface PhoneAppResponse<Payload> {
  version: string | number
  payload: Payload
}

/** The payloads that `getPhoneApp` loads. Some apps also load other data, such as orders. */
export interface PhoneAppPayloads {
  jobs: JobsAppPayload
  housing: HousingAppPayload
  delivery: DeliveryAppPayload
  shopping: ShoppingAppPayload
  martial: MartialAppPayload
  marketplace: MarketplaceAppPayload // not an app on the phone: the assets page shows it
}

export type MessageMedia = PostcardMediaData | { media_type: 'photo'; url: string }

export interface PostcardMediaData {
  media_type: 'postcard'
  media_id?: number
  url: string
  metadata: { text: string; scene_action_label: string; mood_icon: string }
}

export interface SmsThreadSummary {
  thread_id: string
  peer_role_id?: string
  peer_name: string
  peer_gender: string
  peer_appearance: Appearance | null
  unread_count: number
  preview: { message_id: number; from_me: boolean; media_type: string | null; content: string; sent_at: string }
}

export interface SmsMessage {
  message_id: string | number
  from_role_id: string
  from_name: SystemText
  to_role_id: string
  to_name: SystemText
  content: SystemText
  read_at: string | null
  sent_at: string
  media: MessageMedia | null
}

export interface GroupChatMessage {
  message_id?: string | number
  sender_role_id?: string
  sender_name: string
  content: string
  sent_at: string
}

/** The oldest message comes first. */
export interface MessagePage<Message> {
  messages: Message[]
  has_more: boolean
  next_before_message_id: string | number | null
}

export interface PhoneContact {
  role_id: string // "player" for the player
  name: string
  label: string
}

export interface JobsAppPayload {
  listings: { listing_id: string; posting: JobPosting; openings: JobOpening[] }[]
}

export interface HousingAppPayload {
  public_listings: HousingListing[]
  market_listings: HousingListing[]
  public_count: number
  market_count: number
}

export interface HousingListing {
  listing_id: string
  bedroom_id: string // empty when the whole home is offered
  compound_name: string
  layout: string
  address_label: string
  tenure_kind: 'public_room' | 'market_unit'
  bedrooms: number
  daily_rent: number | null // for one person; null if the home is for sale
  purchase_price: number | null
  renovation_hours: number | null // needed before anybody can move in
}

export interface DeliveryAppPayload {
  menu: DeliveryMenuItem[]
  restaurants: DeliveryRestaurant[]
  campaigns: { title: string }[]
  is_open: boolean
  open_hour: number
  close_hour: number
  bar_open_hour: number
  bar_last_order_hour: number
  delivery_fee: number
}

export interface DeliveryRestaurant {
  place_id: string
  name: string
  address: string
  owner_name: string // empty for the city's own restaurants
  player_owned: boolean
  min_price: number | null
  max_price: number | null
  dish_count: number
}

export interface DeliveryMenuItem {
  restaurant_place_id: string
  restaurant_name: string // empty if the order gets its restaurant only at checkout
  food_template_id: string
  drink_id: string
  name: string
  category: 'dish' | 'alcohol'
  taste_tags?: EnumValue<'TastePreference'>[] // only for dishes
  effects?: string[] // values of `BuffKind` (dishes) or `DrinkEffectKind` (drinks); may be missing
  rarity: string // a `DishRarity` or a `DrinkRarity`; may be empty
  available: boolean
  unavailable_reason: string
  description: string
  strength: string
  list_price: number
  customer_price: number
  delivery_fee: number
  total_price: number
}

export interface DeliveryOrder {
  order_id: string
  food_name: string
  status: string // a text for the player
  delivered: boolean
  restaurant_name: string
  cook_name: string
  courier_name: string
}

export interface ShoppingAppPayload {
  furniture: { template_id: string; name: string; warmth: number; production_minutes: number }[]
  workshops: { place_id: string; name: string }[]
  delivery_fee: number
}

export interface FurnitureOrder {
  id: string
  name: string
  workshop_name: string
  status: EnumValue<'FurnitureOrderStatus'>
  destination_name: string
  worked_seconds: number
  required_seconds: number
  material_price: number
  service_price: number
  delivery_price: number
}

export interface MartialAppPayload {
  phase: 'signup' | 'scheduled' | 'concluded' | 'cancelled' | null // null between two tournaments
  entrant_count: number
  entrant_names: string[]
  rounds: MartialRound[]
  default_round_size: number | null
}

export interface MartialRound {
  size: number // identifies the round within its tournament
  label: string
  concluded: boolean
  matches: MartialMatch[]
}

export interface MartialMatch {
  match_id: string
  first_name: string // of the first fighter; empty if not known yet, or if there is none
  second_name: string
  status: 'pending' | 'scheduled' | 'fought' | 'walkover' | 'bye'
  winner_side: 'first' | 'second' | ''
  scheduled_at: string
}

interface MarketplaceAppPayload {
  stalls: MarketplaceStall[]
}

export interface MarketplaceStall {
  owner_role_id: string
  name: string
  place_name: string
  stance: EnumValue<'PriceStance'>
  price_multiplier?: number
}

export interface StallListing {
  listing_id: string
  template_id: string
  variant_key: string // the `key` of the same goods in a `MarketRow`
  name: SystemText
  item_type: EnumValue<'ItemType'>
  unit_price: number
  quality: EnumValue<'CraftQuality'> | '' | null
  remaining_quantity: number
  garment_rarity?: EnumValue<'CardRarity'> | null
  expires_at: string
}
