/** What happens in a world each day and leaves no line in a ledger: talks, trips, messages. */
import type { EnumValue } from '@/app/labels/enum-labels'
import { districtOf } from '../../catalogue/places/city-plan'
import { dayOf } from '../../ground/game-time'
import type { World } from '../../memory'
import type { CensusDay } from '../records'
import { headcount } from './census-pages'

const CENSUS_DAYS = 60

function todaysPage(world: World): CensusDay {
  const { census, time } = world
  const last = census.at(-1)
  if (last?.day === dayOf(time)) return last
  if (last) last.seen = []
  const page = { day: dayOf(time), ...headcount(world), counts: {}, seen: [] }
  census.push(page)
  census.splice(0, census.length - CENSUS_DAYS)
  return page
}

/** Today's page; the earlier ones never change again. */
export const takeCensus = (world: World): CensusDay => Object.assign(todaysPage(world), headcount(world))

export function tally(world: World, what: string, amount = 1) {
  const { counts } = todaysPage(world)
  counts[what] = (counts[what] ?? 0) + amount
}

/** Counts each `who` once a day. */
export function tallyOnce(world: World, what: string, who: string) {
  const { seen } = todaysPage(world)
  if (seen.includes(`${what} ${who}`)) return
  seen.push(`${what} ${who}`)
  tally(world, what)
}

export function tallyMeeting(world: World, kind: EnumValue<'RoleInteractionKind'>, one: string, other: string) {
  tally(world, `met ${kind}`)
  tallyOnce(world, 'pairs', [one, other].toSorted().join(' '))
}

/** By districts: the operators know the name of no home. */
export function tallyArrival(world: World, from: string, to: string, seconds: number) {
  tally(world, 'arrivals')
  tally(world, 'seconds_under_way', Math.round(seconds))
  if (districtOf(from) !== districtOf(to)) tally(world, `rode ${districtOf(from)}>${districtOf(to)}`)
}
