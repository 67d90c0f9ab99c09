/** The rules for a furniture layout. The backend checks saved layouts by the same rules, with the same names. */
import type { FurniturePiece } from '@/app/api/furniture'
import type { MapRect } from '../map/map-data'
import { cutOffPoint } from './blocked-ways'
import { templateOf } from './catalogue'
import type { HomeLayout } from './layout-model'
import { pieceCollisionRects, positionOf, type Positions, samePosition, solidRects, supportSurfaceRect } from './pieces'
import { floorCovers, rectContains, rectsOverlap } from './rectangles'

export type LayoutError =
  'changed' | 'permission' | 'room' | 'support' | 'surface_overlap' | 'wall' | 'overlap' | 'door' | 'fixed' | 'path'

type Rule = (piece: FurniturePiece, model: HomeLayout, positions: Positions) => LayoutError | null

const hits = (rect: MapRect, others: readonly MapRect[]) => others.some((other) => rectsOverlap(rect, other))

/** Checks that the player was allowed to move the piece, and that decorations, but nothing else, stand on tabletops. */
const standsRight: Rule = (piece, model, positions) => {
  const position = positionOf(piece.id, positions)
  if (!piece.editable && !samePosition(position, model.positions[piece.id])) return 'permission'
  if (!Number.isFinite(position.x) || !Number.isFinite(position.y)) return 'room'
  if (templateOf(piece).placement !== 'surface_object') return position.supportId ? 'support' : null

  const support = model.pieces.find(({ id, room }) => id === position.supportId && room === piece.room)
  const surface = support && !positions[support.id]?.supportId ? supportSurfaceRect(support, positions) : null
  return surface && pieceCollisionRects(piece, positions).every((base) => rectContains(surface, base))
    ? null
    : 'support'
}

/** Checks that the piece has free space in its room. A rug may lie under a table: their placements differ. */
const hasRoom: Rule = (piece, { pieces, scene }, positions) => {
  const { placement } = templateOf(piece)
  const isItsLike = (other: FurniturePiece) =>
    other !== piece &&
    templateOf(other).placement === placement &&
    (positions[other.id]?.supportId || null) === (positions[piece.id]?.supportId || null)
  const taken = pieces.filter(isItsLike).flatMap((other) => pieceCollisionRects(other, positions))

  for (const rect of pieceCollisionRects(piece, positions)) {
    if (placement === 'wall_object') {
      if (!scene.wallAreas.some(({ room, bounds }) => room === piece.room && rectContains(bounds, rect))) return 'wall'
    } else if (placement !== 'surface_object') {
      const isSolid = placement === 'floor_object'
      if (!floorCovers(scene.floorAreas[piece.room] ?? [], rect)) return 'room'
      if (isSolid && hits(rect, scene.doors)) return 'door'
      if (hits(rect, scene.walls) || (isSolid && hits(rect, scene.obstacles))) return 'fixed'
    }
    if (hits(rect, taken)) return placement === 'surface_object' ? 'surface_overlap' : 'overlap'
  }
  return null
}

/** Returns the first broken rule. Only `validateFurnitureLayout` also does the slow check for blocked paths. */
export function furnitureLayoutError(model: HomeLayout, positions: Positions): LayoutError | null {
  const { pieces } = model
  if (Object.keys(positions).length !== pieces.length || pieces.some(({ id }) => !positions[id])) return 'changed'
  for (const rule of [standsRight, hasRoom])
    for (const piece of pieces) {
      const broken = rule(piece, model, positions)
      if (broken) return broken
    }
  return null
}

function blocksAWay({ pieces, scene }: HomeLayout, positions: Positions): boolean {
  const furniture = pieces.flatMap((piece) => solidRects(piece, positions))
  return cutOffPoint({ ...scene, fixed: [...scene.walls, ...scene.obstacles] }, furniture) !== null
}

export const validateFurnitureLayout = (model: HomeLayout, positions: Positions): LayoutError | null =>
  furnitureLayoutError(model, positions) ?? (blocksAWay(model, positions) ? 'path' : null)
