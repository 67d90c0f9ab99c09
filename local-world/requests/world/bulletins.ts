/*
 * Answers with the city's bulletins, its campaigns and its fishing contest. The bulletins are a
 * fixed list, of which a player sees a part that grows with the days since their resident arrived.
 * The other two are worked out from the world.
 */
import type { Bulletin, CityBulletins } from '@/game/core/stores/bulletin-store'
import { worldOf } from '../../backend'
import { dayOf } from '../../ground/game-time'
import { say } from '../../ground/words'
import { campaigns, fishingContest } from '../../state/weekly-events'
import type { Operations } from '../operation'

/** Newest first. Players see one on the day on which their resident arrives, and one more on each day after it. */
const BULLETINS: Bulletin[] = [
  {
    bulletin_id: 4,
    title: say('Rods out', '钓竿准备好'),
    content: say(
      'The fishing contest is held on Tuesdays and Sundays, from eight to half past one. Boots do not count for much.',
      '钓鱼大赛每周二、周日八点到下午一点半举行。靴子不怎么算分。',
    ),
  },
  {
    bulletin_id: 3,
    title: say('About the rent', '关于房租'),
    content: say('It is collected at midnight, quietly.', '每天半夜扣，不会吵醒大家。'),
  },
  {
    bulletin_id: 2,
    title: say('Lantern evening', '灯笼之夜'),
    content: say(
      'Every Saturday from half past seven in the Pocket Park. Bring a lantern and something to eat.',
      '每周六晚七点半，小公园见。请带一盏灯笼和一点吃的。',
    ),
  },
  {
    bulletin_id: 1,
    title: say('Welcome to Willow Street', '欢迎来到柳树街'),
    content: say('The Corner Market is open day and night.', '街角小超市日夜营业。'),
  },
]

export const bulletins: Operations = {
  'GET /world/{world_id}/bulletins': ({ backend, path, account }): CityBulletins => {
    const world = worldOf(backend, path.world_id!)
    const own = Object.values(world.residents).find(({ owner }) => owner === account.id)
    // Counts changes of the city's date, not full days. An account without a resident in this city
    // gets Infinity and so sees the whole list.
    const day = own ? dayOf(world.time) - dayOf(own.arrivedAt) : Infinity
    // Takes from the end, where the oldest are: day 0 gives slice(-1), the welcome alone, and day
    // 2 gives slice(-3), ids 3, 2 and 1. From day 3 on the list is complete. New bulletins must
    // therefore be added at the top.
    return { bulletins: BULLETINS.slice(-1 - day), campaigns: campaigns(world), fishing_contest: fishingContest(world) }
  },
}
