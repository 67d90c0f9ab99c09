/** The parts of a resident's day, and where it spends them. */
import { FISHING_CONTEST } from '../../catalogue/weekly-events'
import { numberOf } from '../../ground/chance'
import { clock, DAY, dayOf, MINUTE } from '../../ground/game-time'
import type { Resident } from '../../memory'
import { singsTonight } from '../../state/phone/singer'
import { isOn } from '../../state/weekly-events'
import { hasBegun } from '../../state/work/shifts'
import { PASTIME_OF_JOB, pastimes, personaOf, STILL_FREE, type PastimeName } from '../../texts/people/personas'

export interface Stretch {
  since: number
  until: number
  pastimes: PastimeName[]
}

/**
 * Returns the part of the resident's day at `time`. Each part begins up to nine minutes early or late, except a
 * newcomer's `shift`.
 */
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
  const isCalledFor = (name: PastimeName) =>
    (name === 'fish' && isOn(FISHING_CONTEST, time)) || (name === 'sing' && singsTonight(me, since))
  const called = names.find(isCalledFor)
  const pastimes: PastimeName[] = called ? [called] : names
  return { since, until: stretches[index + 1]!.since, pastimes }
}

const isHired = ({ job }: Resident, day: number) => !job || hasBegun(job, day * DAY)

export const shiftOf = ({ job }: Resident): PastimeName => PASTIME_OF_JOB[job?.posting ?? ''] ?? 'waiting'

/** Whether so little of this part of the day is left that an idle resident may begin the next part early. */
export const isNearlyOver = (me: Resident, { until }: Stretch, time: number) =>
  until - time < (me.place === me.home ? 30 : 60) * MINUTE

export const doneIn = ({ hours }: Resident, { since }: Stretch) => (hours.since === since ? hours.done : [])

/**
 * Whether a newcomer's tour may go on. On the first day, it may until bedtime. From the second day on, it pauses
 * while the routine leaves no choice, as for meals and work.
 */
export function hasFreeHours(me: Resident, time: number): boolean {
  const [now, soon] = [stretchOf(me, time), stretchOf(me, time + 45 * MINUTE)]
  if (soon.pastimes.includes('sleep')) return false
  const isSet = now.pastimes.length === 1 && !doneIn(me, now).length
  return dayOf(time) === dayOf(me.arrivedAt) || (soon.pastimes.length > 1 && !isSet)
}

/** Whether the resident stops a pastime only for a short break, for example to eat during work. */
export const isBreak = (me: Resident, name: PastimeName, time: number) =>
  stretchOf(me, time + 100 * MINUTE).pastimes.join() === name

export function placeFor(me: Resident, name: PastimeName): string {
  const { at } = pastimes[name]
  return at === 'home' ? me.home : at === 'work' ? workplace(me) : at
}

function workplace(me: Resident): string {
  const names = personaOf(me).week.flatMap(([, ...names]) =>
    names.map((name) => (name === 'shift' ? shiftOf(me) : name)),
  )
  return names.map((name) => pastimes[name]).find(({ wage, at }) => wage && at !== 'home')?.at ?? me.home
}
