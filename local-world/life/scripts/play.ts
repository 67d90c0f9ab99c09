/** Scripts play out a pastime step by step. They are generators, and may be stopped for good at any `yield`. */
import { PACE } from '../../ground/game-time'
import type { Life, Stage } from '../../ground/stage'
import { fill, type Pair } from '../../ground/words'
import type { Doing, KeptCard, Resident, World } from '../../memory'
import type { Pastime, Stance } from '../../texts/pastimes/pastime'
import { writeDoing } from '../day/pauses'
import { takeSpot } from '../moving/moves'

export interface Play {
  stage: Stage
  world: World
  me: Resident
  doing: Doing
  pastime: Pastime
  card: KeptCard
  hurried: boolean // true while the rest of the script runs at once, without waiting at any `yield`
}

export type Script = (play: Play) => Life

export const seconds = (real: number) => real * PACE

/** What is left of the pastime, in real seconds. The player may shorten it at any time. */
export const timeLeft = ({ world, doing }: Play) => (doing.until - world.time) / PACE

export const narrate = ({ stage, me, doing }: Play, line: Pair) =>
  writeDoing(stage, me, 'tick', fill(line, doing.words))

export function* linger(play: Play, share: number, least = 5): Life {
  const until = play.world.time + seconds(Math.max(least, timeLeft(play) * share))
  while (play.world.time < until && !play.hurried) yield Math.min(seconds(3), until - play.world.time)
}

export const inTurn = (...stances: Stance[]): Script =>
  function* (play) {
    for (const [index, stance] of stances.entries()) {
      yield* takeSpot(play.stage, play.me, stance)
      yield* linger(play, 1 / (stances.length - index), index ? 6 : 9)
    }
  }
