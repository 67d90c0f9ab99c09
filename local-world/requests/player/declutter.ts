/** A player's requests to part with things. */
import type { DeclutterQuota } from '@/app/api/player'
import { refuse } from '../../ground/refusal'
import { refuseField } from '../../ground/request-fields'
import type { Resident } from '../../memory'
import { dayOfUses } from '../../state/account/allowances'
import { askToDeclutter, belongingsOfKind } from '../../state/player/declutter'
import { runningOf } from '../../town'
import type { Operations } from '../operation'

const DECLUTTER = { aDay: 3, targets: 5 }

const requestsLeft = ({ declutters }: Resident) =>
  DECLUTTER.aDay - declutters.filter(({ createdAt }) => dayOfUses(Date.parse(createdAt)) === dayOfUses()).length

export const declutter: Operations = {
  'GET /game/player/declutter-quota': ({ query, watched }): DeclutterQuota => ({
    requests_left_today: requestsLeft(watched(query.text('role_id')).resident),
    max_targets: DECLUTTER.targets,
  }),

  'POST /game/player/declutter': ({ town, body, played }) => {
    const { world, resident } = played(body.text('role_id'))
    const kind = body.oneOf('kind', ['clothing', 'song', 'recipe', 'drink'])
    const targets = [...new Set(body.texts('target_ids'))]
    if (!targets.length || targets.length > DECLUTTER.targets) refuseField('target_ids')
    if (!targets.every((id) => belongingsOfKind(resident, kind).includes(id))) {
      refuse(400, 'Some of these are not theirs any more.', '其中有些已经不是角色的东西了。')
    }
    if (resident.declutters.some(({ answer }) => !answer)) {
      refuse(409, 'Your last request is still waiting for an answer.', '上一个请求还在等答复。')
    }
    if (requestsLeft(resident) <= 0) refuse(429, 'No requests are left for today.', '今天的整理请求已经用完了。')
    return { request_id: askToDeclutter(runningOf(town, world).stage, resident, kind, targets) }
  },
}
