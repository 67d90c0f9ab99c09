/** What is stored of a world and its residents. Only the functions in this folder change it. */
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
import type { Orders } from './phone/order-records'
import type { Picture, Reach } from './player/reach-records'

/** Of a world. */
export interface Books {
  keptUntil: number // the latest half hour that the clockwork has seen to
  ledger: {
    firstDay: number // older lines are summed up in what each resident has `carried`
    money: MoneyLine[] // oldest first, like the things
    things: ThingLine[]
  }
  census: CensusDay[] // oldest first; the last is today's and still counts
}

interface Line {
  id: number
  at: number // game second
  who: string
}

export interface MoneyLine extends Line {
  amount: number // whole; below 0 when it left the purse
  kind: EnumValue<'TransactionKind'>
  party: string // a system account, a place, a resident, `player`, or `shop:` and a kind of business
  on: number // real time, in ms
  meal?: string // the dish, if it was eaten where it was paid for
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

/** A line that adds something is also its batch. */
export interface ThingLine extends Line {
  item: string
  quantity: number // below 0 when it left the bag
  why: Why
  from?: number[] // the batches that it was made of
}

export interface Headcount {
  people: number
  postings: PostingId[] // one for everybody who has a job
  vacancies: number
  homeless: number
  places: Partial<Record<EnumValue<'PlaceType'>, number>>
}

export interface CensusDay extends Headcount {
  day: number
  counts: Record<string, number>
  seen: string[] // who is counted already; only today
}

export type Title = EnumValue<'RoleTitleId'>

/** Of a resident. */
export interface Holdings {
  money: number
  bag: PackageItem[]
  carried: { money: number; things: Record<string, number> } // the sum of its lines that the ledger has forgotten
  wearing: PackageItem // not in the bag meanwhile
  household: Household
  vitals: Vitals
  skills: Partial<Record<Skill, number>> // experience
  practice: { day: number; skill: Skill; exp: number }[] // of the last days
  footprints: Partial<Record<Footprint, number>> // to the day, like the titles
  titles: Partial<Record<Title, number>>
  job: Job | null
  shops: Shop[]
  finance: Required<RoleFinance>
  shares: Required<StockPortfolio>
  dishes: string[] // its own, as keys of the catalogue's creations
  songs: string[]
  drinks: { own: string[]; tasted: string[] }
  declutters: Declutter[] // its player's requests, oldest first; only the last may be waiting
  orders: Orders
  phoneRevision: number // raised by every change on its phone
  reach: Reach
  texts: Text[] // with other residents, oldest first
  posts: Post[]
  suggestions: Suggestion[] // of its player, oldest first; only the last may be waiting
  parcels: Parcel[] // its player's gifts, until they are in the bag
  remittances: Remittance[] // to its player, until the wallet has them
  details: RoleDetails // what no rule here needs; told to the client as it is
}

export interface Household {
  homeless: boolean
  cleanliness: number // percent
  furniture: (Pick<HomeFurniture, 'id' | 'template_id' | 'room'> & { position?: PiecePosition })[] // once its player has moved any
  layoutResult?: Housing['furniture_layout_result']
  revision: number // of how the furniture stands
}

export interface Vitals {
  at: number // when the next three were as they stand here
  satiety: number // from 0 to 100
  stamina: number
  mood: number
  strain: Strain // what has changed them since
  atWork: boolean
  bathedOn: number // a day, like the next two
  exercisedOn: number
  outdoorsOn: number
  glasses: number // drunk since the last sleep
  ailing: (Pick<BodyState, 'sick_state' | 'injury'> & { until: number }) | null
}

export interface Job extends Shift {
  posting: PostingId
  place: string
  firstDay?: number // of who has only just been taken on
  daysWorked: number
  hoursToday: number
  settlements: (WorkSettlement & { income: number; units: number; full_units?: number })[] // of the last days
}

export interface Shop {
  kind: BusinessKind
  openedDay: number
  bookedDay: number // the latest whose takings are in the ledger
  losing: boolean // its customers stay away
  rent?: number // a day, once its landlord has changed it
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
  photo: boolean // a view of the place
  likes: Reaction[]
  comments: (Reaction & { content: Pair; to?: string })[] // `to`: whom it answers
}

export interface Reaction {
  id: number
  at: number // may still lie ahead
  by: string
}

export interface Suggestion {
  action: number
  garment: string // its id in the bag
  item: string
  note: string
  at: number
  createdAt: string
  outcome: EnumValue<'PlayerInteractionOutcome'> | null
}

export interface Declutter {
  id: string
  number: number // from 1
  kind: DeclutterKind
  targets: string[]
  at: number
  createdAt: string
  answer: Omit<DeclutterAnswer, 'request_id' | 'kind'> | null
}

/** Of an account. */
export interface Allowances {
  uses: { day: number; spent: number }
  energy: EnergyEntry[] // oldest first; their sum is all that it has
  answered: string[] // ids of its latest requests that must not be done twice
}
