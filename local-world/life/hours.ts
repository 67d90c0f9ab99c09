/** What a resident does next, by its routine, the weather and what it did already. */
import type { Resident, World } from '../memory'
import { LOCALS, NEWCOMER, pastimes, type PastimeName, type Persona } from '../texts/personas'
import { clock, DAY, HOUR, MINUTE } from './game-time'
import { next } from './stage'

export const personaOf = ({ persona }: Resident): Persona => LOCALS[persona] ?? NEWCOMER

interface Stretch {
  since: number
  until: number
  pastimes: PastimeName[]
}

/** The part of its day that a resident is in. Nobody is on time to the minute. */
export function stretchOf(me: Resident, time: number): Stretch {
  const { week, free } = personaOf(me)
  const today = Math.floor(time / DAY)
  const stretches = [today - 1, today, today + 1].flatMap((day) => {
    const late = (((day * 7 + me.name.length * 5) % 19) - 9) * MINUTE
    return (day % 7 > 4 ? free : week).map(([from, ...names]) => ({ since: day * DAY + clock(from) + late, names }))
  })
  const index = stretches.findLastIndex(({ since }) => since <= time)
  const { since, names } = stretches[index]!
  return { since, until: stretches[index + 1]!.since, pastimes: names }
}

const AT_HOME: PastimeName[] = ['window', 'phone', 'plants', 'tidy', 'read', 'puzzle', 'letter', 'laundry']

const ATE = 'ate'

/** Null when it isn't worth beginning anything before the next part of the day. */
export function choose(world: World, me: Resident): { name: PastimeName; until: number } | null {
  const { time, weather } = world
  const stretch = stretchOf(me, time)
  if (me.hours.since !== stretch.since) me.hours = { since: stretch.since, done: [] }
  const left = stretch.until - time
  const tempts = (name: PastimeName) => {
    const { minutes, dry, type, every = 6 } = pastimes[name]
    const full = type === 'EatFoodActivity' && time - (me.turns[ATE] ?? -DAY) < 2.5 * HOUR
    const due = stretch.pastimes.length === 1 || time - (me.turns[`did ${name}`] ?? -DAY) > every * HOUR
    return (
      due && !full && !me.hours.done.includes(name) && !(dry && weather === 'rainy') && (!minutes || left > 12 * MINUTE)
    )
  }
  const planned = stretch.pastimes.filter(tempts)
  const choices = planned.length || left < 25 * MINUTE ? planned : AT_HOME.filter(tempts)
  if (!choices.length) return null
  const name = next(me, `hours ${stretch.pastimes.join()}`, choices)
  me.hours.done.push(name)
  me.turns[`did ${name}`] = time
  if (pastimes[name].type === 'EatFoodActivity') me.turns[ATE] = time
  return { name, until: stretch.until }
}

/** Where a resident earns its living; its home if nowhere else. */
export function workplace(me: Resident): string {
  const places = personaOf(me).week.flatMap(([, ...names]) => names.map((name) => pastimes[name]))
  return places.find(({ wage, at }) => wage && at !== 'home')?.at ?? me.home
}
