/** What a resident may do next, by its routine, the weather and what it did already. */
import { FISHING_CONTEST } from '../catalogue/campaigns'
import { way } from '../catalogue/city-plan'
import { numberOf } from '../ground/chance'
import { clock, DAY, dayOf, gameTime, HOUR, MINUTE } from '../ground/game-time'
import type { Resident, World } from '../memory'
import { pastimes, personaOf, SHIFTS, STILL_FREE, TASTES, type PastimeName } from '../texts/personas'
import { GUIDE_LEAVES, TOUR } from '../texts/tour'
import { isOn } from './campaigns'
import { hasBegun } from './jobs'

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
    const late = ((numberOf(`${me.id} ${day}`) % 19) - 9) * MINUTE
    return (day % 7 > 4 ? free : week).map(([from, ...names]) => ({
      since: day * DAY + clock(from) + (names[0] === 'shift' ? 0 : late),
      names: names.flatMap((name) => (name !== 'shift' ? name : isHired(me, day) ? shiftOf(me) : STILL_FREE)),
    }))
  })
  const index = stretches.findLastIndex(({ since }) => since <= time)
  const { since, names } = stretches[index]!
  // A contest without anglers would be a pity.
  const pastimes: PastimeName[] = names.includes('fish') && isOn(FISHING_CONTEST, time) ? ['fish'] : names
  return { since, until: stretches[index + 1]!.since, pastimes }
}

const isHired = ({ job }: Resident, day: number) => !job || hasBegun(job, day * DAY)

const shiftOf = ({ job }: Resident): PastimeName => SHIFTS[job?.posting ?? ''] ?? 'waiting'

const AT_HOME: PastimeName[] = ['window', 'phone', 'plants', 'tidy', 'read', 'puzzle', 'letter', 'laundry']

export const isWet = ({ weather }: World) => weather !== 'sunny' && weather !== 'cloudy'

export const ATE = 'ate'

/** Too little time to fill, and much too little to go home for. */
export const isNearlyOver = (me: Resident, { until }: Stretch, time: number) =>
  until - time < (me.place === me.home ? 30 : 60) * MINUTE

/** What it would choose at that time, as things stand now. */
export function intention(world: World, me: Resident, time: number): PastimeName | undefined {
  const stretch = stretchOf(me, time)
  const choices = favourites(me, choicesIn({ ...world, time }, me, stretch))
  const list = `hours ${stretch.pastimes.join()}`
  return choices[(me.turns[list] ?? numberOf(`${me.id} ${list}`)) % choices.length]
}

export const doneIn = ({ hours }: Resident, { since }: Stretch) => (hours.since === since ? hours.done : [])

export function choicesIn(world: World, me: Resident, stretch: Stretch): PastimeName[] {
  const { time } = world
  if (stretch.pastimes[0] === shiftOf(me) && isBeforeHours(me, time)) return []
  const left = stretch.until - time
  const tempts = (name: PastimeName) => {
    const { minutes, dry, type, weekday, forOne, every = 6 } = pastimes[name]
    if (doneIn(me, stretch).includes(name) || (dry && isWet(world))) return false
    if (forOne && Object.values(world.residents).some(({ plan, doing }) => (plan ?? doing)?.pastime === name))
      return false
    if (weekday !== undefined && weekday !== gameTime(time).day_of_week) return false
    if (type === 'EatFoodActivity' && time - (me.marks[ATE] ?? -DAY) < 2.5 * HOUR) return false
    const isSet = stretch.pastimes.length === 1 && stretch.pastimes[0] === name
    const isDue = !awaitsTour(me, name) && time - (me.marks[`did ${name}`] ?? -DAY) > every * HOUR
    return isSet || (isDue && left > journey(me.place, placeFor(me, name)) + (minutes?.[0] ?? 0) * MINUTE)
  }
  const isFree = stretch.pastimes.length > 1
  const planned = [...new Set([...stretch.pastimes, ...(isFree ? tastesOf(me) : [])])].filter(tempts)
  return planned.length || isNearlyOver(me, stretch, time) ? planned : AT_HOME.filter(tempts)
}

const tastesOf = ({ tags }: Resident) => [tags.hobbies ?? []].flat().flatMap((hobby) => TASTES[hobby] ?? [])

/** What it likes, if there is any of that to choose. */
export function favourites(me: Resident, choices: PastimeName[]): PastimeName[] {
  const liked = choices.filter((name) => tastesOf(me).includes(name))
  return liked.length ? liked : choices
}

/** What a guide is still to show is no news if the newcomer went there alone this morning. */
const awaitsTour = ({ marks, tour }: Resident, name: PastimeName) =>
  tour !== undefined && !marks[`did ${name}`] && TOUR.slice(0, GUIDE_LEAVES).some(({ pastime }) => pastime === name)

/** Whoever set off for work now would be there before it begins. */
const isBeforeHours = (me: Resident, time: number) =>
  me.job !== null && (time % DAY) + journey(me.place, me.job.place) < me.job.from * HOUR

/** About how long it takes to get there. */
const journey = (from: string, to: string) =>
  way(from, to).reduce((sum, step) => sum + (step === null ? 14 : 6) * MINUTE, 4 * MINUTE)

/** Whether a newcomer's tour may go on: on the first day until bedtime, later where nothing is set. */
export function hasFreeHours(me: Resident, time: number): boolean {
  const [now, soon] = [stretchOf(me, time), stretchOf(me, time + 45 * MINUTE)]
  if (soon.pastimes.includes('sleep')) return false
  const isSet = now.pastimes.length === 1 && !doneIn(me, now).length
  return dayOf(time) === dayOf(me.arrivedAt) || (soon.pastimes.length > 1 && !isSet)
}

/** The same work goes on after a meal. */
export const isBreak = (me: Resident, name: PastimeName, time: number) =>
  stretchOf(me, time + 100 * MINUTE).pastimes.join() === name

export function placeFor(me: Resident, name: PastimeName): string {
  const { at } = pastimes[name]
  return at === 'home' ? me.home : at === 'work' ? workplace(me) : at
}

/** Where a resident earns its living; its home if nowhere else. */
function workplace(me: Resident): string {
  const names = personaOf(me).week.flatMap(([, ...names]) =>
    names.map((name) => (name === 'shift' ? shiftOf(me) : name)),
  )
  return names.map((name) => pastimes[name]).find(({ wage, at }) => wage && at !== 'home')?.at ?? me.home
}
