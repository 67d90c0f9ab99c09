import { validateFurnitureLayout } from '@/game/scene/furniture/layout-rules'
import type { Positions } from '@/game/scene/furniture/pieces'
import { refuse } from '../../ground/refusal'
import type { Stage } from '../../ground/stage'
import type { Resident } from '../../memory'
import { newNumberIn } from '../money/ledger'
import { tellHousing } from '../shown/tell'
import { furnishing, furnitureIn, livingIn } from './furniture-placement'

/** Moves furniture, unless the new positions break the client's rules or are based on an outdated layout. */
export function askToRearrange(stage: Stage, me: Resident, unit: string, revision: number, positions: Positions) {
  const layout = furnishing(stage.world, me) ?? refuse(409, 'There is no home to arrange.', '还没有可以布置的家。')
  const isCurrent = unit === me.home && revision === me.household.revision
  const problem = isCurrent ? validateFurnitureLayout(layout, positions) : 'changed'
  const action_id = newNumberIn(stage.world)
  if (!problem) rearrange(stage, me, positions)
  me.household.layoutResult = { action_id, problem }
  tellHousing(stage, me)
  return action_id
}

/**
 * Moves furniture without any check. Sends the change to the players of the resident's housemates, and of everybody who
 * is in the flat at the moment.
 */
export function rearrange(stage: Stage, me: Resident, positions: Positions): void {
  const housemates = livingIn(stage.world, me.home)
  for (const { household } of housemates) {
    household.revision += 1
    for (const piece of household.furniture) piece.position = positions[piece.id] ?? piece.position
  }
  for (const place_id of [me.home, `${me.home}.${me.bedroom}`]) {
    const furniture = furnitureIn(stage.world, me.home, place_id)
    stage.tell({ kind: 'furniture', payload: { place_id, furniture } }, { scene: me.home })
  }
  for (const other of housemates) if (other !== me) tellHousing(stage, other)
}
