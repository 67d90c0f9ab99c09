/** Chooses a resident's next pastime by its routine, the weather, its hobbies, and what it has done lately. */
import { way } from '../../catalogue/places/city-plan'
import { numberOf } from '../../ground/chance'
import { DAY, gameTime, HOUR, MINUTE } from '../../ground/game-time'
import { nextFor } from '../../ground/stage'
import type { Resident, World } from '../../memory'
import { GUIDE_LEAVES, TOUR } from '../../texts/newcomers/tour'
import { pastimes, TASTES, type PastimeName } from '../../texts/people/personas'
import { isWet } from '../weather'
import { doneIn, isNearlyOver, placeFor, shiftOf, stretchOf, type Stretch } from './hours'

const AT_HOME: PastimeName[] = ['window', 'phone', 'plants', 'tidy', 'read', 'puzzle', 'letter', 'laundry']

const ATE = 'ate'

function choicesIn(world: World, me: Resident, stretch: Stretch): PastimeName[] {
  const { time } = world
  if (stretch.pastimes[0] === shiftOf(me) && isBeforeHours(me, time)) return []
  const left = stretch.until - time
  const tempts = (name: PastimeName) => {
    const { minutes, dry, type, weekday, forOne, every = 6 } = pastimes[name]
    if (doneIn(me, stretch).includes(name) || (dry && isWet(world))) return false
    const isSet = stretch.pastimes.length === 1 && stretch.pastimes[0] === name
    const isTaken = (other: Resident) =>
      (other.plan ?? other.doing)?.pastime === name || (!isSet && awaitsTour(other, name))
    if (forOne && Object.values(world.residents).some(isTaken)) return false
    if (weekday !== undefined && weekday !== gameTime(time).day_of_week) return false
    if (type === 'EatFoodActivity' && time - (me.marks[ATE] ?? -DAY) < 2.5 * HOUR) return false
    const isDue = !awaitsTour(me, name) && time - (me.marks[`did ${name}`] ?? -DAY) > every * HOUR
    return isSet || (isDue && left > journey(me.place, placeFor(me, name)) + (minutes?.[0] ?? 0) * MINUTE)
  }
  const isFree = stretch.pastimes.length > 1
  const planned = [...new Set([...stretch.pastimes, ...(isFree ? tastesOf(me) : [])])].filter(tempts)
  return planned.length || isNearlyOver(me, stretch, time) ? planned : AT_HOME.filter(tempts)
}

const tastesOf = ({ tags }: Resident) => [tags.hobbies ?? []].flat().flatMap((hobby) => TASTES[hobby] ?? [])

function favourites(me: Resident, choices: PastimeName[]): PastimeName[] {
  const liked = choices.filter((name) => tastesOf(me).includes(name))
  return liked.length ? liked : choices
}

/**
 * Whether this pastime is still to come on a newcomer's tour of the city. Until then, the newcomer chooses it only if
 * its routine leaves no choice. The tour's last stops, quiet ones at home, don't count.
 */
const awaitsTour = ({ marks, tour }: Resident, name: PastimeName) =>
  tour !== undefined && !marks[`did ${name}`] && TOUR.slice(0, GUIDE_LEAVES).some(({ pastime }) => pastime === name)

/** Whether the resident would arrive too early if it left for work now. */
const isBeforeHours = (me: Resident, time: number) =>
  me.job !== null && (time % DAY) + journey(me.place, me.job.place) < me.job.from * HOUR

/** Estimates how many game seconds the way takes. */
const journey = (from: string, to: string) =>
  way(from, to).reduce((sum, step) => sum + (step === null ? 14 : 6) * MINUTE, 4 * MINUTE)

/** Chooses the next pastime. `until` is when the resident's routine goes on to something else. */
export function choose(world: World, me: Resident): { name: PastimeName; until: number } | null {
  const { time } = world
  // `hours.since` is in the future if the resident has begun this part of its day early.
  let stretch = stretchOf(me, Math.max(time, me.hours.since))
  let choices = choicesIn(world, me, stretch)
  if (!choices.length && isNearlyOver(me, stretch, time)) {
    stretch = stretchOf(me, stretch.until) // rather begin the next part of the day early than be idle
    choices = choicesIn(world, me, stretch)
  }
  if (!choices.length) return null
  const name = nextFor(me, `hours ${stretch.pastimes.join()}`, favourites(me, choices))
  me.hours = { since: stretch.since, done: [...doneIn(me, stretch), name] }
  me.marks[`did ${name}`] = time
  if (pastimes[name].type === 'EatFoodActivity') me.marks[ATE] = time
  return { name, until: stretch.until }
}

/** What the resident would choose at that time, if nothing else changes until then. */
export function intention(world: World, me: Resident, time: number): PastimeName | undefined {
  const stretch = stretchOf(me, time)
  const choices = favourites(me, choicesIn({ ...world, time }, me, stretch))
  const list = `hours ${stretch.pastimes.join()}`
  return choices[(me.turns[list] ?? numberOf(`${me.id} ${list}`)) % choices.length]
}
