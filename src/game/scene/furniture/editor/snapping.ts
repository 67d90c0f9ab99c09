/** Moves a dropped piece to the nearby wall, corner or tabletop where it was meant to go. */
import type { FurniturePiece, PiecePosition } from '@/app/api/furniture'
import type { MapPoint, MapRect } from '../../map/map-data'
import { templateOf } from '../catalogue'
import { type HomeLayout, pieceById } from '../layout-model'
import { furnitureLayoutError } from '../layout-rules'
import { byId, positionOf, type Positions, supportsFor } from '../pieces'
import { clampRectInto, fitsInto, offsetRect } from '../rectangles'

const REACH = 8 // px within which a piece snaps to a wall or a tabletop

const distance = (a: MapPoint, b: MapPoint) => Math.hypot(a.x - b.x, a.y - b.y)

const nearestWithin = <Spot extends MapPoint>(reach: number, spots: Spot[], to: MapPoint): Spot | undefined =>
  spots.filter((spot) => distance(spot, to) <= reach).sort((a, b) => distance(a, to) - distance(b, to))[0]

/** Returns the x and the y positions at which a piece would touch an edge of the room, or a wall that is near `at`. */
function flushPositions(foot: MapRect, at: MapPoint, room: MapRect, walls: MapRect[]) {
  const xs = [room.x - foot.x, room.x + room.width - foot.x - foot.width]
  const ys = [room.y - foot.y, room.y + room.height - foot.y - foot.height]
  const { x, y, width, height } = offsetRect(foot, at)
  for (const wall of walls) {
    if (y < wall.y + wall.height + REACH && y + height > wall.y - REACH)
      xs.push(wall.x - foot.x - width, wall.x + wall.width - foot.x)
    if (x < wall.x + wall.width + REACH && x + width > wall.x - REACH)
      ys.push(wall.y - foot.y - height, wall.y + wall.height - foot.y)
  }
  return { xs, ys }
}

/** Returns the best position that the rules allow: in a nearby corner, else against one wall, else `at`. */
function againstWalls(model: HomeLayout, positions: Positions, piece: FurniturePiece, feet: MapRect[], at: MapPoint) {
  const room = model.scene.rooms[piece.room]
  const flush = room ? feet.map((foot) => flushPositions(foot, at, room, model.scene.walls)) : []
  const near = (value: number, others: number[]) =>
    [...new Set([value, ...others])].filter((other) => Math.abs(other - value) <= REACH)
  const xs = near(
    at.x,
    flush.flatMap(({ xs }) => xs),
  )
  const ys = near(
    at.y,
    flush.flatMap(({ ys }) => ys),
  )
  const axesMoved = ({ x, y }: MapPoint) => Number(x !== at.x) + Number(y !== at.y)
  return xs
    .flatMap((x) => ys.map((y) => ({ x, y })))
    .sort((a, b) => axesMoved(b) - axesMoved(a) || distance(a, at) - distance(b, at))
    .find((spot) => !furnitureLayoutError(model, { ...positions, [piece.id]: spot }))
}

/** Returns the position for a piece dropped at a point of the map. On a tabletop, it is relative to the piece below. */
export function snapFurniturePosition(
  model: HomeLayout,
  positions: Positions,
  pieceId: string,
  dropped: MapPoint,
  snap = true,
): PiecePosition {
  const piece = pieceById(model, pieceId)
  const template = templateOf(piece)
  const at = { x: Math.round(dropped.x), y: Math.round(dropped.y) }

  if (template.placement === 'surface_object') {
    const spots = supportsFor(piece, model.pieces, positions)
      .map(({ support, surface }) => ({ id: support.id, ...clampRectInto(at, template.contact, surface) }))
      .sort(byId)
    const spot = nearestWithin(snap ? REACH : 0, spots, at)
    if (!spot) return at
    const support = positionOf(spot.id, positions)
    return { x: spot.x - support.x, y: spot.y - support.y, supportId: spot.id }
  }
  if (!snap) return at
  if (template.placement !== 'wall_object') return againstWalls(model, positions, piece, template.footprint, at) ?? at
  const spots = model.scene.wallAreas
    .filter(({ room, bounds }) => room === piece.room && fitsInto(template.wallBounds, bounds))
    .map(({ bounds }) => clampRectInto(at, template.wallBounds, bounds))
  return nearestWithin(REACH, spots, at) ?? at
}

export function centerDecorationOnSupport(model: HomeLayout, pieceId: string, supportId: string): PiecePosition {
  const [decoration, support] = [templateOf(pieceById(model, pieceId)), templateOf(pieceById(model, supportId))]
  if (!('contact' in decoration) || !('surface' in support) || !support.surface)
    throw new Error('Invalid decoration support')
  const [contact, surface] = [decoration.contact, support.surface]
  return {
    x: surface.x + (surface.width - contact.width) / 2 - contact.x,
    y: surface.y + (surface.height - contact.height) / 2 - contact.y,
    supportId,
  }
}
