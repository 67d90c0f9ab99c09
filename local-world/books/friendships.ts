/** How often two residents have talked, and the day on which that made them close. */
import { dayOf } from '../ground/game-time'
import type { Resident, World } from '../memory'
import { CLOSE_AFTER } from '../readings/circles'

export function countTalks(world: World, me: Resident, other: Resident, talks: number): number {
  if (talks >= CLOSE_AFTER) me.closeSince = { [other.id]: dayOf(world.time), ...me.closeSince }
  return (me.friends[other.id] = talks)
}
