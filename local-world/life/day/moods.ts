/** A resident's mood, and what it says to itself. Both can depend on the personality that its player has chosen. */
import { DAY, HOUR } from '../../ground/game-time'
import { nextFor } from '../../ground/stage'
import { fill, say, type Pair } from '../../ground/words'
import type { Resident } from '../../memory'
import { MOODS } from '../../texts/answers/to-remarks'
import { DIMENSIONS } from '../../texts/people/personality'

/**
 * Tags without a string value, or with one that `DIMENSIONS` doesn't know, add nothing, so the
 * result may be empty.
 */
const characterOf = ({ tags }: Resident) =>
  Object.entries(tags).flatMap(([key, value]) =>
    typeof value === 'string' ? (DIMENSIONS[key]?.options[value]?.card ?? []) : [],
  )

export function moodOf(me: Resident, time: number): Pair {
  const hour = (time % DAY) / HOUR
  const own = characterOf(me).flatMap(({ mood }) => mood ?? [])
  // From 4 to 9 the early moods replace even the personality's own. At 3:30, `hour` is 3.5, which
  // still counts as late.
  const moods = hour >= 4 && hour < 9 ? MOODS.early : [...own, ...(hour >= 9 && hour < 19 ? MOODS.day : MOODS.late)]
  return nextFor(me, 'moods', moods)
}

const TO_NOBODY = say('{name}, to nobody in particular: {quote}', '{name}自言自语：{quote}')

/**
 * `{name}` is filled in with itself, so the placeholder survives for a later `fill`. Without
 * quotes the list is empty, and `whatHappens` picks an ordinary line.
 */
export const mutterings = (me: Resident): Pair[] =>
  characterOf(me).flatMap(({ quotes }) => quotes.map((quote) => fill(TO_NOBODY, { quote, name: '{name}' })))
