/** Rearranging the furniture. The client's own rules judge it. */
import type { HomeLayoutRecord } from '@/app/api/furniture'
import { validateFurnitureLayout } from '@/game/scene/furniture/layout-rules'
import { copyPositions, type Positions } from '@/game/scene/furniture/pieces'
import { refuse } from '../../ground/refusal'
import { isRecord, refuseField, type Fields } from '../../ground/request-fields'
import { furnishing } from '../../state/home/furniture-placement'
import { housing } from '../../state/home/housing'
import { rearrange } from '../../state/home/rearranging'
import { tellHousing } from '../../state/shown/tell'
import { newNumber, runningOf } from '../../town'
import type { Operations } from '../operation'

function readPositions(body: Fields): Positions {
  const positions = Object.entries(body.record('positions')).map(([id, position]) => {
    const { x, y, supportId = null } = isRecord(position) ? position : {}
    const isSound =
      typeof x === 'number' && typeof y === 'number' && (supportId === null || typeof supportId === 'string')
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

  'PUT /game/home/furniture-layout': ({ town, body, played }) => {
    const { world, resident: me } = played(body.text('role_id'))
    const [unit, revision, positions] = [body.text('unit_id'), body.whole('revision'), readPositions(body)]
    const layout = furnishing(world, me) ?? refuse(409, 'There is no home to arrange.', '还没有可以布置的家。')
    const isCurrent = unit === me.home && revision === me.household.revision
    const problem = isCurrent ? validateFurnitureLayout(layout, positions) : 'changed'

    const { stage } = runningOf(town, world)
    const action_id = newNumber(town.memory)
    if (!problem) rearrange(stage, me, positions)
    me.household.layoutResult = { action_id, problem }
    tellHousing(stage, me)
    return { action_id }
  },
}
