/** Lets residents react to their players, and write to them unasked, even during a walk or a pastime. */
import { MINUTE, PACE } from '../../ground/game-time'
import type { Attempt, Life, Stage } from '../../ground/stage'
import { answerOnTheWay } from './answering'
import { goOnWithCall } from './calls'
import { takeGesture, takeNotes } from './gestures-and-notes'
import { writeUnasked } from './unasked-messages'

const HEEDED = [goOnWithCall, answerOnTheWay, takeGesture, takeNotes, writeUnasked]

export function* heedPlayers(stage: Stage, attempt: Attempt): Life {
  for (;;) {
    const played = Object.values(stage.world.residents).filter(({ owner }) => owner !== null)
    for (const me of played) for (const heed of HEEDED) attempt(() => heed(stage, me))
    yield played.length ? PACE : 2 * MINUTE
  }
}
