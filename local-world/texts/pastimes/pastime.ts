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
  can: string // the use that the spot should have in the map, such as `sleep`; `stand` means any point to stand on
  orElse?: string // the second choice, if no spot for `can` is free
  by?: RegExp // matches the names of the best spots
  body: PlainAction | Loop | 'eat' | 'eat_drink' | { work: string } | { workout: string }
  runs?: RegExp // also switches on the nearest machine with such a name
  wardrobe?: 'farm' // work clothes, in which nobody can sit, eat or read
  quiet?: true // no chance talks with neighbours meanwhile, so the spot needn't be near them
}

type Loop = 'pool' | 'jog' | 'basketball' | 'fishing'

export interface Pastime extends Stance, Effects {
  title: Pair
  now: Pair // shown as the current activity
  // Distinguishes activities of the same `type`. For example, farm work of the subkind `water` shows a watering can
  // above the resident's head.
  subkind?: string
  at: 'home' | 'work' | (string & {}) // or a place id; an invited neighbour goes where its host goes
  script?: ScriptName // what the resident does step by step; without it, the resident takes its stance and stays there
  // Name of another pastime, which an invited neighbour does meanwhile. If it is missing, nobody is invited, except on
  // a newcomer's tour: see `Stop.guide`.
  with?: string
  asking?: Pair // the invitation, if the story is to mention it
  minutes?: [least: number, most: number] // if missing, the pastime lasts until the next part of the daily routine
  weekday?: number // only on this day; Monday is 0
  every?: number // hours until it can be chosen again, unless the routine leaves no choice; 6 by default
  // Choices for the {braces} in the texts. Each time, {dish} is replaced by the next entry of `words.dish`.
  words?: Record<string, Pair[]>
  why: Pair[] // the resident's reason, as a thought
  start: Pair[]
  along?: Pair[]
  end: Pair[]
  icon?: BubbleEmote
  forOne?: true // not chosen while another resident does it
  dry?: true // not in rain or snow, except on a newcomer's tour
  price?: [least: number, most: number]
  buys?: Goods[] // bought at the end
  paidAs?: MoneyLine['kind'] // the kind of payment in the ledger; a restaurant meal by default
}
