/** What is stored of worlds, residents and accounts. A change of `money` or `bag` also needs a line in the ledger. */
import type { BusinessKind } from '@/app/api/business-records'
import type { PiecePosition } from '@/app/api/furniture'
import type { DeclutterKind } from '@/app/api/player'
import type { EnergyEntry } from '@/app/api/shop'
import type { WorkSettlement } from '@/app/jobs/job-settlements'
import type { EnumValue } from '@/app/labels/enum-labels'
import type { HomeFurniture, Housing, PackageItem } from '@/game/core/world/records'
import type {
  BodyState,
  DeclutterAnswer,
  RoleDetails,
  RoleFinance,
  StockPortfolio,
} from '@/game/core/world/role-details'
import type { Footprint, Skill, Strain } from '../catalogue/activity-effects'
import type { PostingId, Shift } from '../catalogue/work/jobs'
import type { Pair } from '../ground/words'
import type { Parcel, Remittance } from './account/records'
import type { PhoneOrders } from './phone/order-records'
import type { Picture, Reach } from './player/reach-records'

/** Stored for each world. */
export interface Books {
  keptUntil: number // game second up to which `clockwork.ts` has run the scheduled events; rises every half hour
  ledger: {
    firstDay: number // the oldest day kept; older lines are added up in each resident's `carriedForward`
    money: MoneyLine[] // oldest first, like `things`
    things: ThingLine[]
  }
  census: CensusDay[] // oldest first; the last is today's and still changes
}

interface Line {
  id: number
  at: number // game second
  who: string
}

export interface MoneyLine extends Line {
  amount: number // a whole number; negative if the resident paid
  kind: EnumValue<'TransactionKind'>
  party: string // the other side: a system account, a place, a resident, `player`, or `shop:` and a kind of business
  on: number // real time, in ms
  meal?: string // item id of the dish or drink; missing in the canteen, the ice cream shop and the bar
}

export type Why =
  | 'brought'
  | 'bought'
  | 'made'
  | 'caught'
  | 'drawn'
  | 'received'
  | 'changed' // clothes, put on or taken off
  | 'used'
  | 'eaten'
  | 'given'
  | 'discarded'

/** The items that a line adds are one batch. The line's id is also the batch's id. */
export interface ThingLine extends Line {
  item: string
  quantity: number // negative if the items left the bag
  why: Why
  from?: number[] // for a cooked dish: the batches of its ingredients
}

export interface Headcount {
  people: number
  postings: PostingId[] // one entry for each resident with a job
  vacancies: number
  homeless: number
  places: Partial<Record<EnumValue<'PlaceType'>, number>>
}

export interface CensusDay extends Headcount {
  day: number
  counts: Record<string, number>
  seen: string[] // what `tallyOnce` has counted already; emptied after the day
}

export type Title = EnumValue<'RoleTitleId'>

/** Stored for each resident. */
export interface Holdings {
  money: number
  bag: PackageItem[]
  carriedForward: { money: number; things: Record<string, number> } // totals of the ledger lines that were deleted
  wearing: PackageItem // not in the bag while it is worn
  household: Household
  vitals: Vitals
  skills: Partial<Record<Skill, number>> // experience points
  practice: { day: number; skill: Skill; exp: number }[] // experience gained per day and skill; old days are deleted
  footprints: Partial<Record<Footprint, number>> // for each activity, the day on which the resident first did it
  titles: Partial<Record<Title, number>> // for each title, the day on which the resident earned it
  job: Job | null
  shops: Shop[]
  finance: Required<RoleFinance>
  shares: Required<StockPortfolio>
  dishes: string[] // the resident's own recipes, as keys of `CREATIONS`
  songs: string[]
  drinks: { own: string[]; tasted: string[] }
  declutters: Declutter[] // its player's requests to part with things, oldest first; only the last may be unanswered
  orders: PhoneOrders
  phoneRevision: number
  reach: Reach
  texts: Text[] // messages with other residents, oldest first
  posts: Post[]
  suggestions: Suggestion[] // its player's ideas of what to wear, oldest first; only the last may be unanswered
  parcels: Parcel[] // its player's gifts, until they are in the bag
  remittances: Remittance[] // money sent to its player that isn't in the player's wallet yet
  details: RoleDetails // sent to the client as it is
}

export interface Household {
  homeless: boolean
  cleanliness: number // percent
  // Pieces have no `position` until the player arranges the furniture.
  furniture: (Pick<HomeFurniture, 'id' | 'template_id' | 'room'> & { position?: PiecePosition })[]
  layoutResult?: Housing['furniture_layout_result']
  revision: number // raised whenever furniture is moved or delivered
}

export interface Vitals {
  at: number // game second at which satiety, stamina and mood had these values
  satiety: number // from 5 to 100, like stamina and mood
  stamina: number
  mood: number
  strain: Strain // how hard its activity is; sets how fast satiety, stamina and mood change
  atWork: boolean
  bathedOn: number // the day of its last bath
  exercisedOn: number
  outdoorsOn: number
  glasses: number // alcoholic drinks since the last sleep
  ailing: (Pick<BodyState, 'sick_state' | 'injury'> & { until: number }) | null
}

export interface Job extends Shift {
  posting: PostingId
  place: string
  firstDay?: number // for a new employee: the day on which work begins
  daysWorked: number
  hoursToday: number
  settlements: (WorkSettlement & { income: number; units: number; full_units?: number })[] // of the latest working days
}

export interface Shop {
  kind: BusinessKind
  openedDay: number
  bookedDay: number // the latest day whose takings are in the ledger
  losing: boolean // most customers stay away, so the shop loses money
  rent?: number // per day; missing until the landlord changes it
}

export interface Text {
  id: number
  at: number
  from: string
  to: string
  content: Pair
  readAt: number | null
  picture?: Picture
}

export interface Post {
  id: number
  at: number
  place: string
  content: Pair
  photo: boolean
  likes: Reaction[]
  comments: (Reaction & { content: Pair; to?: string })[] // `to`: id of the resident whom it answers
}

export interface Reaction {
  id: number
  at: number // may be in the future: the reaction is hidden until then
  by: string
}

export interface Suggestion {
  action: number
  garment: string // the garment's id in the bag
  item: string
  note: string
  at: number
  createdAt: string
  outcome: EnumValue<'PlayerInteractionOutcome'> | null
}

export interface Declutter {
  id: string
  number: number // 1 for the first request that the player sends to the resident, 2 for the second
  kind: DeclutterKind
  targets: string[]
  at: number
  createdAt: string
  answer: Omit<DeclutterAnswer, 'request_id' | 'kind'> | null
}

/** Stored for each account. */
export interface Allowances {
  interactions: { day: number; spent: number }
  energy: EnergyEntry[] // oldest first; their sum is the account's energy
  answered: string[] // ids of the latest requests that were carried out, so that a retry does nothing
}
