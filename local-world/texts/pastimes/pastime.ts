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
  can: string // what the map's pose must be usable for; `stand` needs no pose
  orElse?: string // used if no free pose is usable for `can`
  by?: RegExp // matches the names of the best spots
  body: PlainAction | Loop | 'eat' | 'eat_drink' | { work: string } | { workout: string }
  runs?: RegExp // the nearest machine with such a name runs meanwhile, as well as those of the pose
  wardrobe?: 'farm' // work clothes, in which nobody can sit, eat or read
  quiet?: true // the resident doesn't talk with neighbours meanwhile
}

type Loop = 'pool' | 'jog' | 'basketball' | 'fishing'

export interface Pastime extends Stance, Effects {
  title: Pair
  now: Pair // shown as the current activity
  subkind?: string // what exactly is done; the client's badge depends on it and `type`
  at: 'home' | 'work' | (string & {}) // or a place id; a guest goes where its host goes
  script?: ScriptName // moves to play; without a script, the resident takes its stance and stays there
  with?: string // invites a neighbour, who does this pastime meanwhile
  asking?: Pair // the invitation, if the story is to mention it
  minutes?: [least: number, most: number] // if missing, it lasts as long as this part of the routine
  weekday?: number // only on this day; Monday is 0
  every?: number // hours until it can be chosen again; 6 by default
  words?: Record<string, Pair[]> // for the {braces} in its texts: one of each list is chosen each time
  why: Pair[] // the resident's reason, as a thought
  start: Pair[]
  along?: Pair[]
  end: Pair[]
  icon?: BubbleEmote // an emote over the head
  forOne?: true // only one resident can do it at a time
  dry?: true // not in the rain
  price?: [least: number, most: number]
  buys?: Goods[] // bought at the end
  paidAs?: MoneyLine['kind'] // the kind of payment in the ledger; a restaurant meal by default
}
