/** What the editor shows around the chosen piece: what it takes up, where it may go, and the arrows that nudge it. */
import type { FurniturePiece } from '@/app/api/home'
import { resolveTokenColor } from '@/ui-kit/tokens/read-tokens'
import type { Size } from '../camera/zoom'
import type { MapPoint, MapRect } from '../map/map-data'
import { templateOf } from './catalogue'
import type { HomeLayout } from './layout-model'
import { pieceCollisionRects, type Positions, supportsFor } from './pieces'
import { clamp, rectsOverlap } from './rectangles'

const GAP = 8

function guidesFor(piece: FurniturePiece, { scene, pieces }: HomeLayout, positions: Positions): MapRect[] {
  if (templateOf(piece).placement !== 'wall_object')
    return supportsFor(piece, pieces, positions).map(({ surface }) => surface)
  return scene.wallAreas.filter(({ room }) => room === piece.room).map(({ bounds }) => bounds)
}

/** `unit`: one pixel of the screen in pixels of the map, so that lines are as thick at every zoom. */
export function drawSelection(
  context: CanvasRenderingContext2D,
  layout: HomeLayout,
  positions: Positions,
  { piece, refused, unit }: { piece: FurniturePiece; refused: boolean; unit: number },
): void {
  function pen(token: string, width: number, dashes: number[] = []): void {
    context.strokeStyle = context.fillStyle = resolveTokenColor(token)
    context.lineWidth = width * unit
    context.setLineDash(dashes.map((dash) => dash * unit))
  }
  function outline({ x, y, width, height }: MapRect, token: string, thickness: number, dashes?: number[]): void {
    pen('--px-border', thickness + 2) // without a dark line below, a light one is lost on a light wall
    context.strokeRect(x, y, width, height)
    pen(token, thickness, dashes)
    context.strokeRect(x, y, width, height)
  }

  context.globalAlpha = 0.65
  for (const guide of guidesFor(piece, layout, positions)) outline(guide, '--px-blue', 1.5, [4, 4])

  for (const taken of pieceCollisionRects(piece, positions)) {
    const { x, y, width, height } = taken
    context.globalAlpha = 1
    outline(taken, refused ? '--px-red' : '--px-blue', 2, refused ? [4, 3] : [])
    if (refused) context.stroke(new Path2D(`M${x} ${y}l${width} ${height}m0 ${-height}l${-width} ${height}`))
    context.globalAlpha = 0.22
    context.fillRect(x, y, width, height)
  }
}

const shared = (from: number, length: number, otherFrom: number, otherLength: number) =>
  Math.max(0, Math.min(from + length, otherFrom + otherLength) - Math.max(from, otherFrom))

/** Beside the piece, where it hides least of it, and clear of the status line; nowhere while the piece is out of sight. */
export function placeNudgePad(box: MapRect, pad: Size, view: Size, statusHeight: number): MapPoint | null {
  if (!rectsOverlap(box, { x: 0, y: 0, ...view })) return null
  const middle = { x: box.x + (box.width - pad.width) / 2, y: box.y + (box.height - pad.height) / 2 }
  const hidden = ({ x, y }: MapPoint) =>
    shared(x, pad.width, box.x, box.width) * shared(y, pad.height, box.y, box.height)
  return [
    { ...middle, x: box.x + box.width + GAP },
    { ...middle, x: box.x - pad.width - GAP },
    { ...middle, y: box.y + box.height + GAP },
    { ...middle, y: box.y - pad.height - GAP },
  ]
    .map(({ x, y }) => ({
      x: clamp(x, GAP, view.width - pad.width - GAP),
      y: clamp(y, GAP, view.height - pad.height - statusHeight - 2 * GAP),
    }))
    .reduce((best, spot) => (hidden(spot) < hidden(best) ? spot : best))
}
