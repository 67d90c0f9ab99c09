/**
 * The four arrows beside the chosen piece of furniture. A click on an arrow moves the piece by a pixel. While the
 * player holds the arrow, the piece keeps moving.
 */
import type { Size } from '../../camera/zoom'
import type { MapPoint, MapRect } from '../../map/map-data'
import { clamp, rectsOverlap } from '../rectangles'

const GAP = 8
const HOLD_MS = 350
const REPEAT_MS = 40

export const ARROWS = [
  { area: 'up', sign: '↑', label: 'dossier.layout.up', dx: 0, dy: -1 },
  { area: 'left', sign: '←', label: 'dossier.layout.left', dx: -1, dy: 0 },
  { area: 'down', sign: '↓', label: 'dossier.layout.down', dx: 0, dy: 1 },
  { area: 'right', sign: '→', label: 'dossier.layout.right', dx: 1, dy: 0 },
]
type Arrow = (typeof ARROWS)[number]

/** Moves the piece on a click, or while an arrow is held. A press alone doesn't move it: it may begin a pinch. */
export function createArrowHold(nudge: (dx: number, dy: number, goesOn: boolean) => void) {
  let held: ReturnType<typeof setTimeout> | undefined
  let hasMoved = false // whether the piece has moved during the latest press

  return {
    press({ dx, dy }: Arrow): void {
      function goOn(): void {
        nudge(dx, dy, hasMoved)
        hasMoved = true
        held = setTimeout(goOn, REPEAT_MS)
      }
      hasMoved = false
      clearTimeout(held)
      held = setTimeout(goOn, HOLD_MS)
    },
    isDown: () => held !== undefined,
    /** Ends the movement, although the arrow is still pressed: a second finger has begun a pinch. */
    stop: () => clearTimeout(held),
    release(): void {
      clearTimeout(held)
      held = undefined
    },
    click({ dx, dy }: Arrow, { detail }: MouseEvent): void {
      const isKey = detail === 0
      if (isKey || !hasMoved) nudge(dx, dy, false)
    },
  }
}

const shared = (from: number, length: number, otherFrom: number, otherLength: number) =>
  Math.max(0, Math.min(from + length, otherFrom + otherLength) - Math.max(from, otherFrom))

/** Places the arrows beside the piece, where they hide least of it. */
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
