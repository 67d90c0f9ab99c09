import { DAY } from '../../../../local-world/ground/game-time'
import { settledWorld } from '../../../../local-world/life/new-city'
import type { World } from '../../../../local-world/memory'
import { takeCensus } from '../../../../local-world/state/console/census'
import { cook } from '../../../../local-world/state/things/cooking'
import { payShift } from '../../../../local-world/state/work/wages'

/**
 * The local city on its second day. Its life was not simulated: on each day, each resident was only paid for a shift
 * and cooked a meal.
 */
export function smallWorld(): World {
  const { world } = settledWorld('w1', '柳岸', 'zh', 1)
  const stage = { world, tell() {}, refundInteractions() {} }
  for (const time of [DAY / 2, DAY + DAY / 2]) {
    world.time = time
    takeCensus(world)
    for (const me of Object.values(world.residents)) {
      payShift(stage, me, 4, { hourly: 10 })
      cook(stage, me)
    }
  }
  return world
}
