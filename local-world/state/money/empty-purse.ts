/** The city's fund gives money to residents who can't pay: some earn nothing, and no purse may fall below 0. */
import type { Stage } from '../../ground/stage'
import { fill, inMoney, say } from '../../ground/words'
import type { Resident } from '../../memory'
import { tally } from '../console/census'
import { remember } from '../story/story'
import type { Deal } from './purse'

const HELP = 300

export function helpOut(stage: Stage, me: Resident, lacking: number, give: (sum: number, aid: Deal) => void) {
  const amount = Math.ceil(lacking / HELP) * HELP
  const helped = say(
    "The purse is nearly empty. The city's fund helps out with {sum}.",
    '钱包快空了，城市基金补助了 {sum}。',
  )
  const notice = fill(helped, { sum: inMoney(amount) })
  tally(stage.world, 'empty_purses')
  give(amount, { kind: 'city_subsidy', party: 'city_events', notice })
  remember(stage, me, { group: 'hardship', text: say("The city's fund had to help out", '靠城市基金补助渡过了难关') })
}
