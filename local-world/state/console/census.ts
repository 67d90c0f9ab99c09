/** Daily statistics of a world for the operators' console: people, jobs, places, and counts of talks and trips. */
import type { EnumValue } from '@/app/labels/enum-labels'
import { districtOf, topology } from '../../catalogue/places/city-plan'
import { isPosting, POSTINGS } from '../../catalogue/work/jobs'
import { dayOf } from '../../ground/game-time'
import type { World } from '../../memory'
import type { CensusDay, Headcount } from '../records'
import { vacanciesOf } from '../work/job-board'
import { sum } from './sums'

/**
 * Today's page is one of the 60.
 */
const CENSUS_DAYS = 60

/**
 * `flatMap` with an empty list drops residents who have no job or no posting, so the length of
 * `postings` is the number of employed people.
 */
function headcount(world: World): Headcount {
  const everybody = Object.values(world.residents)
  const places: Headcount['places'] = {}
  for (const { place_type } of Object.values(topology(world))) places[place_type] = (places[place_type] ?? 0) + 1
  return {
    people: everybody.length,
    postings: everybody.flatMap(({ job }) => job?.posting ?? []),
    vacancies: sum(Object.keys(POSTINGS).filter(isPosting), (id) => vacanciesOf(world, id).vacancies),
    homeless: everybody.filter(({ household }) => household.homeless).length,
    places,
  }
}

/**
 * Returns the stored page itself, not a copy, so callers can change it in place. The first caller
 * on a new day creates the page, whether that is the hourly census or a tally.
 */
function todaysPage(world: World): CensusDay {
  const { census, time } = world
  const last = census.at(-1)
  if (last?.day === dayOf(time)) return last
  // `seen` serves only to count things once within a day, so the finished page no longer needs it.
  if (last) last.seen = []
  const page = { day: dayOf(time), ...headcount(world), counts: {}, seen: [] }
  census.push(page)
  // With 60 pages or fewer the count is zero or negative and nothing is removed; with 61, the
  // oldest page goes.
  census.splice(0, census.length - CENSUS_DAYS)
  return page
}

/**
 * Overwrites the headcount on the stored page but keeps its `counts` and `seen`.
 */
export const takeCensus = (world: World): CensusDay => Object.assign(todaysPage(world), headcount(world))

/** Today's headcount is computed now: the stored one may be an hour old. */
export const censusPages = (world: World): CensusDay[] =>
  world.census.map((page) => (page.day === dayOf(world.time) ? { ...page, ...headcount(world) } : page))

/**
 * A name may have two parts divided by a space, such as `met` and a kind. The city report finds
 * all names with the same first word, so that form must be kept.
 */
export function tally(world: World, what: string, amount = 1) {
  const { counts } = todaysPage(world)
  counts[what] = (counts[what] ?? 0) + amount
}

export function tallyOnce(world: World, what: string, who: string) {
  const { seen } = todaysPage(world)
  if (seen.includes(`${what} ${who}`)) return
  seen.push(`${what} ${who}`)
  tally(world, what)
}

/**
 * The two ids are sorted, so a meeting of A with B and one of B with A are the same pair in
 * `seen`.
 */
export function tallyMeeting(world: World, kind: EnumValue<'RoleInteractionKind'>, one: string, other: string) {
  tally(world, `met ${kind}`)
  tallyOnce(world, 'pairs', [one, other].toSorted().join(' '))
}

/** Counts trips by district, not by place, because the operators' console can't name homes. */
export function tallyArrival(world: World, from: string, to: string, seconds: number) {
  // Trips within one district are counted here but get no `rode` entry.
  tally(world, 'arrivals')
  tally(world, 'seconds_under_way', Math.round(seconds))
  if (districtOf(from) !== districtOf(to)) tally(world, `rode ${districtOf(from)}>${districtOf(to)}`)
}
