/** Light and shadow on the ground: each pixel becomes a lighter or darker tone of its own colour. */
import type { Canvas } from '../../tools/canvas'
import { shade } from '../../tools/palette'
import { isIn, wallHigh } from '../layout/geometry'
import { chance } from '../materials'
import type { Piece, Room } from '../place'

/** Darkens the ground to the lower right of a piece by one tone, and by half a tone at the shadow's edge. */
export function castShadow(c: Canvas, piece: Piece, x: number, y: number, rooms: Room[]): void {
  if (!piece.footprint || piece.shadow === 'none') return
  const [left, w, deep] = piece.footprint
  const reach = Math.min(9, 3 + Math.floor(piece.h / 16))
  const dark = new Set<number>()
  const put = (px: number, py: number, steps: number): void => {
    const key = py * c.w + px
    if (dark.has(key) || (rooms.length && !rooms.some((r) => isIn(r, px, py)))) return
    dark.add(key)
    c.dot(px, py, shade(c.get(px, py), steps))
  }
  const spread = (grow: number, steps: number): void => {
    const x0 = x + left - grow
    const y0 = y - deep - grow
    const sw = w + reach + 2 * grow
    const sh = deep + 3 + 2 * grow
    for (let j = 0; j < sh; j++)
      for (let i = 0; i < sw; i++) {
        if (piece.shadow === 'round') {
          const dx = (i + 0.5) / sw - 0.5
          const dy = (j + 0.5) / sh - 0.5
          if (dx * dx + dy * dy > 0.25) continue
        } else if (Math.min(i, sw - 1 - i) + Math.min(j, sh - 1 - j) < 2 || i - j > sw - reach) continue
        put(x0 + i, y0 + j, steps)
      }
  }
  if (piece.shadow === 'crown') {
    // A tree's shadow: an oval round the trunk, with an uneven edge.
    const [rx, ry] = [piece.w * 0.42, piece.w * 0.17]
    const [cx, cy] = [x + piece.w / 2 + 7, y - 5]
    for (let j = -Math.ceil(ry); j <= ry; j++)
      for (let i = -Math.ceil(rx); i <= rx; i++) {
        const rim = chance(Math.floor((cx + i + (j & 2)) / 4), Math.floor((cy + j) / 2), 71) * 0.3
        if ((i / rx) ** 2 + (j / ry) ** 2 < 1 - rim) put(Math.round(cx + i), Math.round(cy + j), -1)
      }
    return
  }
  spread(0, -1)
  spread(1, -0.5)
}

/** Draws the sunlight that a window throws on the floor: four panes, slanting to the lower right. */
export function daylight(c: Canvas, piece: Piece, x: number, y: number, rooms: Room[]): void {
  const room = rooms.find((r) => r.wall && isIn(r, x, y - 1))
  if (!room) return
  const pane = Math.round((piece.w - 26) / 2)
  for (const [row, high] of [
    [14, 26],
    [43, 22],
  ] as const)
    for (const side of [0, 1]) {
      const left = x + 10 + side * (pane + 4) + row
      c.slant(room.y + wallHigh(room) + row, high, [left, left + pane], [left + high, left + high + pane], (i, j) =>
        isIn(room, i, j) ? shade(c.get(i, j), 1) : 0,
      )
    }
}
