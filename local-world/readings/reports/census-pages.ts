import { headcount } from '../../books/census'
import type { CensusDay } from '../../books/records'
import { dayOf } from '../../life/game-time'
import type { World } from '../../memory'

/** Oldest first. The clockwork counts heads by the hour; whoever asks gets today's as they are now. */
export const censusPages = (world: World): CensusDay[] =>
  world.census.map((page) => (page.day === dayOf(world.time) ? { ...page, ...headcount(world) } : page))
