/** All data that the local city stores, except uploaded pictures. It is plain data, so that it can be saved as JSON. */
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
  version: 5
  secret: string // signs access tokens
  accounts: Record<number, Account>
  sessions: Record<string, number> // id of a session → its account
  guests: Record<string, number | null> // hashed guest key → account; null after it was registered or deleted
  surveyRequired: boolean
  worlds: Record<string, World>
  reports: Report[] // oldest first
  departures: Departures
  // The latest gifts of energy from operators. If the same request arrives again, it is found here and gives nothing.
  grants: { request: string; user: number; energy: number }[]
  failedCallbacks: { id: string; type: string; error: string; receivedAt: string }[] // of the payment service
  nextNumber: number // for the ids of accounts, worlds and invites
}

export interface Account extends Allowances, Spending {
  id: number
  email: string | null // a guest has none
  password: Password | null
  locale: Locale
  createdAt: string
  operator: boolean
  banned: boolean
  ban?: { reason: string; at: string } // only operators see the reason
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
  chance: number // state of the world's random numbers, so that a run can be repeated
  weather: Weather
  storyFlags?: string[] // set only by tests
  refitted?: Record<string, PlaceRuntime> // by scene: the machines that a test has put there instead of the usual ones
  farm?: Farm // missing until somebody has worked there
  residents: Record<string, Resident>
  invites: Record<string, Invite>
  communityLink?: string // address of its players' chat group, shown to players who enter
  communityQr?: string // address of a picture with a QR code that leads there
  nextNumber: number // for the ids of residents, story cards, messages and most other things in the city
}

export type Weather = EnumValue<'Weather'>

export interface Farm {
  strips: Strip[] // the first field's strips, then the second field's
  next: number // number of field jobs begun so far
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
  persona: string // 'newcomer', or a local's key such as 'hana'; decides what the resident does and says
  tags: Record<string, string | string[]> // the personality that its player chose
  owner: number | null // account of its player; null for residents without one
  reads?: Locale // its player's language; if missing, the city's
  createdAt: string
  seenAt: string | null // real time when its player last entered the game; updated every minute for guests
  playerLeft: { at: number; on: string } | null // game second and real time when its player left; null after a return
  // Its player's last absence of a game hour or more: start and end in game seconds, length in real minutes.
  absence?: { since: number; until?: number; minutes: number }
  arrivedAt: number // game second
  leaving: boolean // it is about to move away for good
  home: string // place id of its flat
  bedroom: string // key of its room in the flat, such as 'bedroom_01'
  place: string // place id; while the resident crosses the city, the district that it left
  scene: string // the scene that shows `place`; 'world_map' while the resident crosses the city
  body: StandingBody // its pose, and its spot in the scene
  hours: { since: number; done: string[] } // the pastimes done in this part of its day
  plan: Plan | null
  walk: Walk | null
  doing: Doing | null
  aside: Aside | null
  running?: string[] // machines in the scene that it keeps running
  wardrobe?: 'farm' // while it is dressed for farm work or fishing
  tour?: number // index of the next stop on a newcomer's tour of the city
  companion?: string // id of the resident that it has invited to come along
  host?: string // id of the resident that it accompanies
  askedByHost?: { pastime: string; place: string } // what its host wants it to do next, and where
  turns: Record<string, number> // counters by name: most pick the next entry of a list, such as the next answer
  marks: Record<string, number> // other numbers by name, mostly game seconds, such as when it last did a pastime
  friends: Record<string, number> // resident id → how well they know each other, counted mostly in talks
  closeSince?: Record<string, number> // resident id → the day on which they became close
  news: number // how many entries of its `Persona.news` it has told other residents
  highlights: Highlight[] // events to tell of later, for example in a recap
  story: Story
  thread: Message[] // between the resident and its player
  diary?: DiaryEntry[] // of a newcomer, oldest first
  redefined?: 'just now' | 'slept on' // its player gave it a new personality; 'slept on' after its next sleep
  blocked: string[] // ids of the residents that its player has blocked
}

/** What a resident has decided to do, but not begun. */
export interface Plan {
  pastime: string
  card: string
  place: string
  latest: number // game second by which it should be over
  onTour?: true // it is a stop of a newcomer's tour
  script?: string // name of the script to play; deleted from `Doing` when the script has ended
  words: Record<string, Pair | string> // values for the {placeholders} in its texts: names, the chosen dish or book
}

/** The ids of an activity in a resident's story: its own, and those of the card and phase that contain its lines. */
export interface ActivityIds {
  id: string
  card: string
  phase: string
}

export interface Walk extends ActivityIds {
  to: string
}

/** The activity that a resident has begun and not yet ended. */
export interface Doing extends ActivityIds, Pick<Plan, 'pastime' | 'words' | 'onTour' | 'script'> {
  played?: true // its script has begun
  subkind?: string // the current farm job, which the client shows as a badge
  since: number
  until: number
  pausedUntil: number | null // game second until which something interrupts it
}

/** What interrupts a resident's activity, such as a talk with a neighbour or a message from the player. */
export interface Aside {
  type: string // the `activity_type` that the client gets
  description: Pair
}

export interface Highlight {
  /** Highlights of the same series are alike. If there are many of them, a recap tells them in a single line. */
  series?: 'meetings' | 'friendships' | 'shifts'
  group: EnumValue<'RoleEventGroup'>
  at: number
  text: Pair
  entry: number
}

/** Times are game seconds; the client gets them as full game times. */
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
  urgent?: number // if the message was sent as urgent: the id of the player's action
}
