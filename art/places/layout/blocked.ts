/** Finds the ground that nobody can walk on: walls, furniture and ponds. */
import type { CollisionShape, MapRect } from '@/game/scene/map/map-data'
import { WALL } from '../materials'
import type { Box, Place } from '../place'
import { CAP, DOOR_W, floorOf, rect, uncovered } from './geometry'
import { doorPostsOf } from './house-doors'
import type { Standing } from './things'

/** Returns everything that is neither floor nor doorway. */
export function wallsOf({ w, h, rooms = [], doorways = [] }: Place): MapRect[] {
  if (!rooms.length) return []
  const passages = doorways.map((d): Box => [d.x, d.y - WALL - CAP, DOOR_W, WALL + CAP])
  return uncovered(w, h, [...rooms.map(floorOf), ...passages]).map(rect)
}

export function footprintOf({ piece, x, y }: Standing): MapRect | undefined {
  if (!piece.footprint) return undefined
  const [left, width, deep] = piece.footprint
  return { x: x + left, y: y - deep, width, height: deep }
}

function footprintPolygonOf({ piece: { h, footprintPolygon }, x, y }: Standing): CollisionShape | undefined {
  return footprintPolygon && { polygon: footprintPolygon.map(([dx, dy]) => ({ x: x + dx, y: y - h + dy })) }
}

export const collisionsOf = (place: Place, standing: Standing[]): CollisionShape[] => [
  ...(place.blocked ?? []).map(rect),
  ...wallsOf(place),
  ...doorPostsOf(standing),
  ...standing.flatMap((each) => footprintPolygonOf(each) ?? footprintOf(each) ?? []),
]
