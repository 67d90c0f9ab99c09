/** For tests: a world whose time passes only when the test advances it, and a new resident who has a player. */
import type { Stage } from '../../ground/stage'
import type { Resident, World } from '../../memory'
import { LOCALS } from '../../texts/people/personas'
import { moveIn } from '../newcomers/moving-in'
import { startDays } from '../passing-time'

export function run(world: World, tell: Stage['tell'] = () => {}) {
  const stage: Stage = { world, tell, refundInteractions() {} }
  const days = startDays(stage, (error) => {
    throw error
  })
  return { stage, days }
}

export function watchNewcomer(world: World, tell?: Stage['tell'], tags: Resident['tags'] = {}) {
  const { stage, days } = run(world, tell)
  const me = moveIn(stage, days, {
    name: 'Sam Fox',
    gender: 'female',
    appearance: LOCALS.mei!.look,
    owner: 1,
    tags,
  })
  return { stage, days, me }
}
