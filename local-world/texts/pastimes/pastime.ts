/** What a pastime is made of: where, in which pose, for how long, and how the story tells it. */
import type { PlainAction } from '@/game/core/playback/beats'
import type { BubbleEmote } from '@/game/sprites/animations/bubbles-and-cart'
import type { Effects } from '../../catalogue/activity-effects'
import type { Goods } from '../../catalogue/things/item'
import type { Pair } from '../../ground/words'
import type { ScriptName } from '../../life/scripts/all'
import type { MoneyLine } from '../../state/records'

/** A spot to look for, and what to do on it. */
export interface Stance {
  can: string // what a pose of the map must be good for; `stand` needs none
  orElse?: string // where no pose is good for that
  by?: RegExp // the names of the spots that suit it best
  body: PlainAction | Loop | 'eat' | 'eat_drink' | { work: string } | { workout: string }
  runs?: RegExp // the nearest machine of this name runs meanwhile, beside those of the pose
  wardrobe?: 'farm' // no sitting, eating or reading in it
  quiet?: true // nobody is spoken to meanwhile
}

type Loop = 'pool' | 'jog' | 'basketball' | 'fishing'

export interface Pastime extends Stance, Effects {
  title: Pair
  now: Pair // while it lasts
  subkind?: string // of its class of activity; the client draws a badge for both
  at: 'home' | 'work' | (string & {}) // or a place id; whoever is asked along goes where the host goes
  script?: ScriptName // what is played out; without one the resident takes its stance and stays
  with?: string // the pastime of somebody who is asked along
  asking?: Pair // in these words, if the story is to tell
  minutes?: [least: number, most: number] // without: as long as its hours last
  weekday?: number // only then; Monday is 0
  every?: number // hours until it tempts again; 6 unless given
  words?: Record<string, Pair[]> // one of each is chosen and stays the same in all its lines
  why: Pair[] // thought by the resident
  start: Pair[]
  along?: Pair[]
  end: Pair[]
  icon?: BubbleEmote // an emote over the head
  forOne?: true // its place has room for one
  dry?: true // not in the rain
  price?: [least: number, most: number]
  buys?: Goods[] // at the end
  paidAs?: MoneyLine['kind'] // in the ledger; a meal unless given
}
