/** Finds the ground that nobody can walk on: walls, furniture and ponds. */
import type { CollisionShape, MapRect } from '@/game/scene/map/map-data'
import { WALL } from '../materials'
import type { Box, Place } from '../place'
import { CAP, DOOR_W, floorOf, rect, uncovered } from './geometry'
import { doorPostsOf } from './house-doors'
import type { Standing } from './things'

/** Returns everything that is neither floor nor doorway. Places without rooms have no walls. */
export function wallsOf({ w, h, rooms = [], doorways = [] }: Place): MapRect[] {
  if (!rooms.length) return []
  const passages = doorways.map((d): Box => [d.x, d.y - WALL - CAP, DOOR_W, WALL + CAP])
  return uncovered(w, h, [...rooms.map(floorOf), ...passages]).map(rect)
}

export function footOf({ piece, x, y }: Standing): MapRect | undefined {
  if (!piece.foot) return undefined
  const [left, width, deep] = piece.foot
  return { x: x + left, y: y - deep, width, height: deep }
}

function shoreOf({ piece, x, y }: Standing): CollisionShape | undefined {
  return piece.shore && { polygon: piece.shore.map(([dx, dy]) => ({ x: x + dx, y: y - piece.h + dy })) }
}

export const collisionsOf = (place: Place, standing: Standing[]): CollisionShape[] => [
  ...(place.blocked ?? []).map(rect),
  ...wallsOf(place),
  ...doorPostsOf(standing),
  ...standing.flatMap((each) => shoreOf(each) ?? footOf(each) ?? []),
]
