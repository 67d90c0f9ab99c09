/** The furniture of a flat has changed: its residents and whoever looks in are told. */
import type { Positions } from '@/game/scene/furniture/pieces'
import type { Stage } from '../../ground/stage'
import type { Resident } from '../../memory'
import { tellHousing } from '../shown/tell'
import { furnitureIn, livingIn } from './furniture-placement'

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
