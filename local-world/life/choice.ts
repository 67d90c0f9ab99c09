/** What a resident does next. */
import { next } from '../ground/stage'
import type { Resident, World } from '../memory'
import { ATE, choicesIn, doneIn, favourites, isNearlyOver, stretchOf } from '../readings/hours'
import { pastimes, type PastimeName } from '../texts/personas'

/** What comes next and by when it must be over; null when there is nothing to do. */
export function choose(world: World, me: Resident): { name: PastimeName; until: number } | null {
  const { time } = world
  let stretch = stretchOf(me, Math.max(time, me.hours.since))
  let choices = choicesIn(world, me, stretch)
  if (!choices.length && isNearlyOver(me, stretch, time)) {
    stretch = stretchOf(me, stretch.until) // rather early than idle
    choices = choicesIn(world, me, stretch)
  }
  if (!choices.length) return null
  const name = next(me, `hours ${stretch.pastimes.join()}`, favourites(me, choices))
  me.hours = { since: stretch.since, done: [...doneIn(me, stretch), name] }
  me.marks[`did ${name}`] = time
  if (pastimes[name].type === 'EatFoodActivity') me.marks[ATE] = time
  return { name, until: stretch.until }
}
