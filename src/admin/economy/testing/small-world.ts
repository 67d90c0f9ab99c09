import { takeCensus } from '../../../../local-world/books/census'
import { cook } from '../../../../local-world/books/kitchen'
import { payShift } from '../../../../local-world/books/work'
import { DAY } from '../../../../local-world/ground/game-time'
import { settledWorld } from '../../../../local-world/life/founding'
import type { World } from '../../../../local-world/memory'

/** The local city's residents on their second day. Nobody has lived: each has had a wage and cooked a meal a day. */
export function smallWorld(): World {
  const { world } = settledWorld('w1', '柳岸', 'zh', 1)
  const stage = { world, tell() {} }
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
