/** What happens in a world each day and leaves no line in a ledger: talks, trips, messages. */
import { dayOf } from '../life/game-time'
import type { World } from '../memory'
import type { CensusDay } from './records'

const CENSUS_DAYS = 60

/** Today's page; the earlier ones never change again. */
export function takeCensus({ census, residents, time }: World): CensusDay {
  const day = dayOf(time)
  if (census.at(-1)?.day !== day) census.push({ day, people: 0, counts: {} })
  census.splice(0, census.length - CENSUS_DAYS)
  return Object.assign(census.at(-1)!, { people: Object.keys(residents).length })
}

export function tally(world: World, what: string) {
  const { counts } = takeCensus(world)
  counts[what] = (counts[what] ?? 0) + 1
}
