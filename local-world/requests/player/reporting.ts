/*
 * Records a player's report about a post, a comment, an article or a resident, in the name of one
 * of their residents.
 */
import { ReportReason } from '@/app/labels/data/player'
import { keysOf } from '@/app/labels/keys-of'
import { report } from '../../state/player/reported-content'
import type { Operations } from '../operation'

export const reporting: Operations = {
  'POST /game/report': ({ backend, account, body, played }) => {
    const reporter = played(body.text('reporter_role_id'))
    const isNew = report(backend.memory, reporter, account, {
      kind: body.oneOf('target_kind', ['moment_post', 'moment_comment', 'newspaper_article', 'role']),
      target: body.text('target_id'),
      reason: body.oneOf('reason', keysOf(ReportReason)),
      note: body.textOr('note', '', 500),
    })
    // `report` tells whether the report is new; the client is told the opposite.
    return { already_reported: !isNew }
  },
}
