/** Where animals stand and may go in a pen, and which of the map's objects show its state. */
import type { RanchAnimal, ScenePenState } from '@/game/core/world/records'
import { allAlong, distance } from '../actor/movement-arithmetic'
import type { MapObject, MapPoint, MapRect } from '../map/map-data'
import { livestockMotion } from './crops-and-livestock'

const HALF_DEPTH = 6 // px of free ground that an animal needs in front of its feet, and as many behind them

/** Returns where the animal with this slot stands at first. A pen has two rows of slots. */
export function penSlotPosition(area: MapRect, livestock: RanchAnimal['livestock'], slot: number): MapPoint {
  const inRow = livestockMotion[livestock].slotsInRow
  return {
    x: area.x + (((slot % inRow) + 0.5) * area.width) / inRow,
    y: area.y + ((Math.floor(slot / inRow) + 0.5) * area.height) / 2,
  }
}

interface PenGround {
  hasClearance(x: number, y: number, halfWidth: number, halfHeight: number): boolean
}

export function penPathClear(
  from: MapPoint,
  to: MapPoint,
  area: MapRect,
  clearance: number,
  ground: PenGround,
): boolean {
  const isFree = ({ x, y }: MapPoint) =>
    x - clearance >= area.x &&
    x + clearance <= area.x + area.width &&
    y - HALF_DEPTH >= area.y &&
    y + HALF_DEPTH <= area.y + area.height &&
    ground.hasClearance(x, y, clearance, HALF_DEPTH)
  return allAlong(from, to, Math.max(1, Math.ceil(distance(from, to) / 4)), isFree)
}

/** Whether to show a map object. The map has objects for every state of a pen, such as a full and an empty trough. */
export function farmPenObjectVisible(object: MapObject, pen: ScenePenState): boolean {
  if ((pen.construction === 'built') !== Boolean(object.farm_pen_built)) return false
  if (!object.farm_pen_resource) return true
  return (object.farm_pen_resource === 'feed' ? pen.feed_filled : pen.eggs_filled) === object.farm_pen_filled
}
