/**
 * Decides which pastimes, shifts and successes get a line in the recap. For other events, the code that handles them
 * calls `remember` itself: `purse.ts`, for example, for large purchases.
 */
import { HOUR } from '../../ground/game-time'
import type { Stage } from '../../ground/stage'
import { fill, inMoney, say, type Pair } from '../../ground/words'
import type { Resident } from '../../memory'
import { COMPANY_KEPT } from '../../texts/pastimes/company'
import { ERRANDS } from '../../texts/pastimes/errands'
import { OUTINGS } from '../../texts/pastimes/outings'
import { remember } from './story'

/** An outing gets no line if the last routine line is newer than this. Else a few busy hours would fill the recap. */
const APART = 2 * HOUR

/** Does nothing for the pastimes in `everyday.ts`, such as buying groceries. */
export function rememberOuting(stage: Stage, me: Resident, pastime: string, text: Pair) {
  if (me.owner === null || ![OUTINGS, ERRANDS, COMPANY_KEPT].some((table) => pastime in table)) return
  if (pastime === 'sing') return // `rememberShow` writes the line about singing
  const last = me.highlights.findLast(({ group }) => group === 'routine')
  if (!last || stage.world.time - last.at >= APART) remember(stage, me, { group: 'routine', text })
}

/** The first pay of a new job always gets a line in the recap. Of the later shifts, only the latest can get one. */
export function rememberShift(stage: Stage, me: Resident, title: Pair, wage: number) {
  const words = { title, wage: inMoney(wage) }
  if (me.job?.daysWorked === 1 && me.job.settlements.at(-1)?.income === wage) {
    const text = fill(say('The first pay from the new job: {wage}', '新工作的第一笔收入：{wage}'), words)
    remember(stage, me, { group: 'work', text })
  } else if (me.owner !== null) {
    const text = fill(say('{title}: earned {wage}', '{title}，挣了 {wage}'), words)
    remember(stage, me, { group: 'routine', series: 'shifts', text })
  }
}

export const rememberShow = (stage: Stage, me: Resident) =>
  remember(stage, me, { group: 'achievement', text: say('Sang on the stage of the Firefly', '在萤火虫登台唱了歌') })

export const rememberDish = (stage: Stage, me: Resident, dish: Pair) =>
  remember(stage, me, {
    group: 'achievement',
    text: fill(say('Made up a dish: {dish}', '自创了一道菜：{dish}'), { dish }),
  })

export function rememberAnglersPrize(stage: Stage, me: Resident, prize: number) {
  const text = say('Won {prize} in the fishing contest', '钓鱼大赛得了奖，奖金 {prize}')
  remember(stage, me, { group: 'achievement', text: fill(text, { prize: inMoney(prize) }) })
}
