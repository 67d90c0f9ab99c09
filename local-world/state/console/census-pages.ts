/*
 * Reads the stored census pages of a world and puts a fresh headcount over today's page. The fresh
 * values go into a new object, so reading changes nothing in `world.census`, and that day's
 * `counts` and `seen` are carried over. Pages of past days are handed on as they were stored,
 * because their residents can't be counted again.
 */
import { topology } from '../../catalogue/places/city-plan'
import { isPosting, POSTINGS } from '../../catalogue/work/jobs'
import { dayOf } from '../../ground/game-time'
import type { World } from '../../memory'
import type { CensusDay, Headcount } from '../records'
import { vacanciesOf } from '../work/job-board'
import { sum } from './sums'

/** Oldest first. The clockwork counts heads by the hour; whoever asks gets today's as they are now. */
export const censusPages = (world: World): CensusDay[] =>
  world.census.map((page) => (page.day === dayOf(world.time) ? { ...page, ...headcount(world) } : page))

export function headcount(world: World): Headcount {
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
