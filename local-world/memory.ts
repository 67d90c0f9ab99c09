/** Everything the city remembers: plain data that goes to the file as it is. */
import type { EnumValue } from '@/app/labels/enum-labels'
import type { StandingBody } from '@/game/core/playback/beats'
import type { LogCard, LogEntry } from '@/game/core/story/log-records'
import type { Appearance, PlaceRuntime, ScenePenState } from '@/game/core/world/records'
import type { Livestock } from '@/game/core/world/role-details'
import type { Departures } from './departures'
import type { Locale, Pair } from './ground/words'
import type { Spending } from './state/account/records'
import type { Picture } from './state/player/reach-records'
import type { Report } from './state/player/reported-content'
import type { Allowances, Books, Holdings } from './state/records'
import type { DiaryEntry } from './state/story/diary'

export interface Memory {
  version: 4
  secret: string // signs access tokens
  accounts: Record<number, Account>
  sessions: Record<string, number> // id of a session → its account
  guests: Record<string, number | null> // digest of a creation key → its guest; null once that guest is gone
  surveyRequired: boolean
  worlds: Record<string, World>
  reports: Report[] // oldest first
  departures: Departures
  grants: { request: string; user: number; energy: number }[] // the operators' latest, lest one is made twice
  failedCallbacks: { id: string; type: string; error: string; receivedAt: string }[] // of the payment service
  nextNumber: number // for accounts, residents and worlds
}

export interface Account extends Allowances, Spending {
  id: number
  email: string | null // a guest has none
  password: Password | null
  locale: Locale
  createdAt: string
  operator: boolean
  banned: boolean
  ban?: { reason: string; at: string }
  signedInAt?: string
  surveyAnswers: Record<string, unknown> | null
  creations: Record<string, string> // request id of a creation → the resident it made
}

export interface Password {
  salt: string
  hash: string
}

export interface World extends Books {
  id: string
  name: string
  locale: Locale // what its residents speak
  createdAt: string
  paused: boolean
  maxRoles: number // more can come by invitation only
  time: number // game seconds since the first midnight
  chance: number // state of the world's dice, so that a day can be told again
  weather: Weather
  storyFlags?: string[] // only the controls raise them
  refitted?: Record<string, PlaceRuntime> // scene → what the controls have put in place of its fittings
  farm?: Farm // once somebody has worked there
  residents: Record<string, Resident>
  invites: Record<string, Invite>
  communityLink?: string // where its players meet, shown to whoever enters
  communityQr?: string // address of a picture that leads there
  nextNumber: number // for cards, records and messages
}

export type Weather = EnumValue<'Weather'>

export interface Farm {
  strips: Strip[] // of both fields
  next: number // counts the jobs done on them
  pens: { livestock: Livestock; animals: ScenePenState['animals']; fed: boolean; eggs: boolean }[]
}

/** `dry` and `wet` strips are growing. */
export type Strip = 'fallow' | 'tilled' | 'dry' | 'wet' | 'mature' | 'dead'

export interface Invite {
  id: number
  note: string // for operators only
  createdAt: string
  revoked: boolean
  account: number | null // who used it
  resident: string | null
}

export interface Resident extends Holdings {
  id: string
  name: string
  gender: EnumValue<'Gender'>
  appearance: Appearance
  persona: string // whose habits and words it has
  tags: Record<string, string | string[]> // what its player chose
  owner: number | null // a resident without a player lives all the same
  reads?: Locale // what its player reads, if not the language of the city
  createdAt: string
  seenAt: string | null // when its player last looked in
  left: { at: number; on: string } | null // when its player last left
  absence?: { since: number; until?: number; minutes: number } // its player's latest: game seconds, and how long it really was
  arrivedAt: number // game second
  leaving: boolean // it packs its things, then it is gone
  home: string // place id of its unit
  bedroom: string // its room there
  place: string // where it is
  scene: string // which draws the place
  body: StandingBody // how it stands there
  hours: { since: number; done: string[] } // what it has done in this part of its day
  plan: Plan | null
  walk: Walk | null
  doing: Doing | null
  aside: Aside | null
  running?: string[] // the machines that run for it
  wardrobe?: 'farm' // while it is dressed for the fields or for fishing
  tour?: number // the next stop of its tour, in the order that suits it
  guest?: string // whom it has asked along
  host?: string // who has asked it along
  asked?: { pastime: string; place: string } // what its host wants next
  turns: Record<string, number> // how often it used a list of lines, so that it takes the next one
  marks: Record<string, number> // when it last did this or that, and what it has done once
  friends: Record<string, number> // how often they talked
  closeSince?: Record<string, number> // the day on which that had become often
  news: number // how far its own little story has come
  moments: Moment[] // what is worth telling after a time away
  story: Story
  thread: Message[] // between the resident and its player
  diary?: DiaryEntry[] // of a newcomer, oldest first
  redefined?: 'just now' | 'slept on' // its player has chosen its personality anew
  blocked: string[] // whom its player does not want to hear
}

/** What a resident has decided to do, until it begins. */
export interface Plan {
  pastime: string
  card: string
  place: string
  latest: number // when it must be over
  stop?: true // on a newcomer's tour; an older file has a number here
  script?: string // what is to be played out, until it has been
  words: Record<string, Pair | string> // what was chosen: the dish, the book
}

/** Where in a resident's story an activity is told. */
export interface Told {
  id: string
  card: string
  phase: string
}

/** The way from one place to another. */
export interface Walk extends Told {
  to: string
}

/** What a resident is busy with. */
export interface Doing extends Told, Pick<Plan, 'pastime' | 'words' | 'stop' | 'script'> {
  played?: true // its script was begun
  subkind?: string // the job in hand, where jobs change
  since: number
  until: number
  pausedUntil: number | null // somebody or something came between
}

/** What came between: a talk, or its player's message. */
export interface Aside {
  type: string // class of activity
  description: Pair
}

export interface Moment {
  series?: 'meetings' | 'friendships' | 'shifts' // of which a recap tells only the latest
  group: EnumValue<'RoleEventGroup'>
  at: number
  text: Pair
  entry: number
}

/** The story of one resident. Times are game seconds; readers get them as full game times. */
export interface Story {
  head: number
  cards: Record<string, KeptCard>
  entries: KeptEntry[] // oldest first
}

type Timed<Kept> = Kept extends unknown ? Omit<Kept, 'game_time'> & { at: number } : never
export type KeptCard = Timed<LogCard>
export type KeptEntry = Timed<LogEntry>

export interface Message {
  id: number
  fromPlayer: boolean
  content: string
  at: number // game second
  createdAt: string
  read: boolean
  gift?: { item_template_id: string; quantity: number }
  picture?: Picture
  urgent?: number // the id of the player's action, if it was sent as urgent
}
