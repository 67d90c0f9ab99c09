/** Marks the chosen piece in the editor: the space that it takes up, and where it may go. */
import type { FurniturePiece } from '@/app/api/furniture'
import { resolveTokenColor } from '@/ui-kit/tokens/read-tokens'
import type { MapRect } from '../../map/map-data'
import { templateOf } from '../catalogue'
import type { HomeLayout } from '../layout-model'
import { pieceCollisionRects, type Positions, supportsFor } from '../pieces'

function guidesFor(piece: FurniturePiece, { scene, pieces }: HomeLayout, positions: Positions): MapRect[] {
  if (templateOf(piece).placement !== 'wall_object')
    return supportsFor(piece, pieces, positions).map(({ surface }) => surface)
  return scene.wallAreas.filter(({ room }) => room === piece.room).map(({ bounds }) => bounds)
}

/** `unit` is the size of a screen pixel in map pixels. It makes lines equally thick at every zoom. */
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
    pen('--px-border', thickness + 2) // a wider dark line first, so that the coloured line stands out everywhere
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
