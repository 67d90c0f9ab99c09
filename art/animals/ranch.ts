/** The livestock of the farm's pens. Rows of their sheets that the farm never plays stay empty. */
import type { Pixels } from '../residents/layer'
import type { Pose } from './animal'
import { CHICK_COLOURS, HEN_COLOURS, drawChicken } from './chicken'
import { COW_COLOURS, drawCow } from './cow'
import { allRound, resting, walking, type AgeGroup, type RanchView, type Shown } from './gaits'
import { PIG_COLOURS, drawPig } from './pig'

interface Livestock {
  size: number
  walkRow: number
  reach: number // of a step, in pixels
  colours: string[]
  draw: (view: RanchView, pose: Pose, ageGroup: AgeGroup, mirrored?: boolean) => Pixels
}

export const RANCH: Record<string, Livestock> = {
  chicken_young: { size: 32, walkRow: 2, reach: 3, colours: CHICK_COLOURS, draw: drawChicken },
  chicken_adult: { size: 32, walkRow: 2, reach: 4, colours: HEN_COLOURS, draw: drawChicken },
  pig_young: { size: 64, walkRow: 2, reach: 2, colours: PIG_COLOURS, draw: drawPig },
  pig_adult: { size: 64, walkRow: 2, reach: 3, colours: PIG_COLOURS, draw: drawPig },
  cow_young: { size: 64, walkRow: 2, reach: 3, colours: COW_COLOURS, draw: drawCow },
  cow_adult: { size: 96, walkRow: 3, reach: 4, colours: COW_COLOURS, draw: drawCow },
}

const IDLE_ROW = 1

/** The frames of each row: facing right, up, left and down. */
export function ranchRows({ walkRow, reach }: Livestock): Shown<RanchView>[][] {
  const rows: Shown<RanchView>[][] = Array.from({ length: walkRow + 1 }, () => [])
  rows[IDLE_ROW] = allRound(resting())
  rows[walkRow] = allRound(walking(reach))
  return rows
}
