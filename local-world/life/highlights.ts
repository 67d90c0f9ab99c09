/** What of an ordinary day is worth a line in the recap. */
import type { Resident } from '../memory'
import { COMPANY_KEPT } from '../texts/company'
import { OUTINGS } from '../texts/outings'
import { fill, say, type Pair } from '../words'
import { dayOf } from './game-time'
import type { Stage } from './stage'
import { remember } from './story'

const A_DAY = 3

function rememberEveryday(stage: Stage, me: Resident, text: Pair) {
  // Counts by game day, so the limit starts afresh at midnight. Moments of other groups don't use
  // it up.
  const today = me.moments.filter(({ group, at }) => group === 'routine' && dayOf(at) === dayOf(stage.world.time))
  // Residents without a player keep no such moments.
  if (me.owner !== null && today.length < A_DAY) remember(stage, me, { group: 'routine', text })
}

export function rememberOuting(stage: Stage, me: Resident, pastime: string, title: Pair) {
  if (pastime in OUTINGS || pastime in COMPANY_KEPT) rememberEveryday(stage, me, title)
}

/** Only the first day of a job is news. */
export function rememberShift(stage: Stage, me: Resident, title: Pair, wage: number) {
  const words = { title, wage: String(wage) }
  // The first wages go into the work group and so don't count towards the three a day. Without a
  // job, from the second day on, or when the last settlement shows another sum, the shift is an
  // ordinary line under that limit.
  if (me.job?.daysWorked === 1 && me.job.settlements.at(-1)?.income === wage) {
    const text = fill(say('The first wages from the new job: {wage}', '新工作的第一笔工钱：{wage}'), words)
    remember(stage, me, { group: 'work', text })
  } else rememberEveryday(stage, me, fill(say('{title}: earned {wage}', '{title}，挣了 {wage}'), words))
}
