/** The notice board of a city. */
import type { Bulletin } from '@/game/core/stores/bulletin-store'
import { worldOf } from '../town'
import { say } from '../words'
import type { Operations } from './operation'

/**
 * Texts stay pairs of both languages, because no locale is chosen here. The higher id comes first.
 */
const BULLETINS: Bulletin[] = [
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
  'GET /world/{world_id}/bulletins': ({ town, path }) => {
    // The result is unused: the board is the same for whichever world the path names, and there
    // are never campaigns or a contest.
    worldOf(town, path.world_id!)
    return { bulletins: BULLETINS, campaigns: [], fishing_contest: null }
  },
}
