/*
 * Shows and changes the furniture layout of a resident's home. The read takes the resident from
 * `watched` and combines its housing with the furniture pieces. The change takes it from `played`,
 * checks the request's fields and passes them to the stage of the running world. Its answer holds
 * only the id of an action, not a new layout.
 */
import type { HomeLayoutRecord } from '@/app/api/furniture'
import { copyPositions, type Positions } from '@/game/scene/furniture/pieces'
import { runningOf } from '../../backend'
import { isRecord, refuseField, type Fields } from '../../ground/request-fields'
import { furnishing } from '../../state/home/furniture-placement'
import { housing } from '../../state/home/housing'
import { askToRearrange } from '../../state/home/rearranging'
import type { Operations } from '../operation'

function readPositions(body: Fields): Positions {
  const positions = Object.entries(body.record('positions')).map(([id, position]) => {
    // An entry that isn't a record is read as `{}`, so it fails the check for its missing `x` and
    // `y`. A missing `supportId` becomes null.
    const { x, y, supportId = null } = isRecord(position) ? position : {}
    const isSound =
      typeof x === 'number' && typeof y === 'number' && (supportId === null || typeof supportId === 'string')
    // A single unsound entry refuses the whole request.
    return isSound ? ([id, { x, y, supportId }] as const) : refuseField('positions')
  })
  return copyPositions(Object.fromEntries(positions))
}

export const home: Operations = {
  'GET /game/home/furniture-layout': ({ query, watched }): HomeLayoutRecord => {
    const { world, resident } = watched(query.text('role_id'))
    const { furniture_layout, address_label, warmth } = housing(world, resident)
    return { furniture_layout, address_label, warmth, furniture: furnishing(world, resident)?.pieces ?? [] }
  },

  'PUT /game/home/furniture-layout': ({ backend, body, played }) => {
    const { world, resident } = played(body.text('role_id'))
    const [unit, revision, positions] = [body.text('unit_id'), body.whole('revision'), readPositions(body)]
    return { action_id: askToRearrange(runningOf(backend, world).stage, resident, unit, revision, positions) }
  },
}
