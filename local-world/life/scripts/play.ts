/** What a script is given. It is written like a stage direction; the resident's life may break it off at any `yield`. */
import type { Doing, KeptCard, Resident, World } from '../../memory'
import type { Pastime } from '../../texts/pastime'
import { fill, type Pair } from '../../words'
import { tellDoing } from '../pauses'
import { PACE, type Life, type Stage } from '../stage'

export interface Play {
  stage: Stage
  world: World
  me: Resident
  doing: Doing
  pastime: Pastime
  card: KeptCard
  hurried: boolean // no time passes at a `yield` any more
}

export type Script = (play: Play) => Life

export const seconds = (real: number) => real * PACE

/** In real seconds; a boost may shorten it at any time. */
export const timeLeft = ({ world, doing }: Play) => (doing.until - world.time) / PACE

export const narrate = ({ stage, me, doing }: Play, line: Pair) => tellDoing(stage, me, 'tick', fill(line, doing.words))

/** Stays as it is for this share of the time that is left. */
export function* linger(play: Play, share: number, least = 5): Life {
  const until = play.world.time + seconds(Math.max(least, timeLeft(play) * share))
  while (play.world.time < until && !play.hurried) yield Math.min(seconds(3), until - play.world.time)
}
