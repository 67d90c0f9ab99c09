/** A piece of furniture's position, the space that it takes up and its drawing depth, for the scene and the editor. */
import type { PiecePosition } from '@/app/api/furniture'
import type { FurnitureMap, MapPoint, MapRect } from '../map/map-data'
import { templateOf } from './catalogue'
import { fitsInto, offsetRect, rectContains } from './rectangles'

export type Positions = Record<string, PiecePosition> // by the piece's id

interface Piece {
  id: string
  template_id: string
  room: string
}

const RUG_DEPTH = 2 // over the floors of the maps, under everything else

export const samePosition = (a: PiecePosition, b?: PiecePosition | null): boolean =>
  a.x === b?.x && a.y === b.y && (a.supportId || null) === (b.supportId || null)

export const countMovedPieces = (a: Positions, b: Positions): number =>
  Object.entries(a).filter(([id, position]) => !samePosition(position, b[id])).length

const copyPosition = ({ x, y, supportId }: PiecePosition): PiecePosition => (supportId ? { x, y, supportId } : { x, y })

export const copyPositions = (positions: Positions): Positions =>
  Object.fromEntries(Object.entries(positions).map(([id, position]) => [id, copyPosition(position)]))

export const positionsOf = (pieces: readonly { id: string; position: PiecePosition }[]): Positions =>
  Object.fromEntries(pieces.map(({ id, position }) => [id, copyPosition(position)]))

export function positionOf(id: string, positions: Positions): PiecePosition {
  const position = positions[id]
  if (!position) throw new Error(`Furniture ${id} has no position`)
  return position
}

export function absolutePiecePosition(id: string, positions: Positions): MapPoint {
  const { x, y, supportId } = positionOf(id, positions)
  const support = supportId ? positionOf(supportId, positions) : { x: 0, y: 0 }
  return { x: x + support.x, y: y + support.y }
}

/** Returns the space that a piece takes up on the floor, on a wall or on a tabletop. */
export function pieceCollisionRects(piece: Piece, positions: Positions): MapRect[] {
  const template = templateOf(piece)
  const rects =
    'footprint' in template ? template.footprint : ['contact' in template ? template.contact : template.wallBounds]
  const at = absolutePiecePosition(piece.id, positions)
  return rects.map((rect) => offsetRect(rect, at))
}

/** Returns the parts of the floor that the piece blocks. Rugs, pictures and decorations block none. */
export const solidRects = (piece: Piece, positions: Positions): MapRect[] =>
  templateOf(piece).placement === 'floor_object' ? pieceCollisionRects(piece, positions) : []

export function supportSurfaceRect(piece: Piece, positions: Positions): MapRect | null {
  const template = templateOf(piece)
  return 'surface' in template && template.surface
    ? offsetRect(template.surface, positionOf(piece.id, positions))
    : null
}

/** Returns the tabletops in the same room on which a decoration fits. If `piece` isn't a decoration, returns none. */
export function supportsFor<P extends Piece>(piece: Piece, pieces: readonly P[], positions: Positions) {
  const template = templateOf(piece)
  return pieces.flatMap((support) => {
    const surface = support.room === piece.room ? supportSurfaceRect(support, positions) : null
    return surface && 'contact' in template && fitsInto(template.contact, surface) ? [{ support, surface }] : []
  })
}

/**
 * Returns the drawing depth. It is undefined for pictures that aren't completely on a wall. It is also undefined for
 * tabletop decorations, because they are drawn with their table.
 */
export function pieceDepth(piece: Piece, at: MapPoint, wallAreas: FurnitureMap['wallAreas']): number | undefined {
  const template = templateOf(piece)
  if (template.placement === 'ground_cover') return RUG_DEPTH
  if (template.placement === 'floor_object') return at.y + template.sortY
  if (template.placement === 'surface_object') return undefined
  const hung = offsetRect(template.wallBounds, at)
  return wallAreas.find(({ room, bounds }) => room === piece.room && rectContains(bounds, hung))?.depth
}

export const byId = (a: { id: string }, b: { id: string }): number => Number(a.id > b.id) - Number(a.id < b.id)

/** Returns the lower edge of a decoration's base, relative to the piece it stands on. */
export function decorationSortKey(piece: Piece, positions: Positions): number {
  const template = templateOf(piece)
  if (!('contact' in template)) throw new Error(`Furniture ${piece.id} is not a tabletop decoration`)
  return positionOf(piece.id, positions).y + template.contact.y + template.contact.height
}

/** Returns what stands on a piece, from the back to the front. */
export const decorationsOn = <P extends Piece>({ id }: Piece, pieces: readonly P[], positions: Positions): P[] =>
  pieces
    .filter((piece) => positions[piece.id]?.supportId === id)
    .sort((a, b) => decorationSortKey(a, positions) - decorationSortKey(b, positions) || byId(a, b))
