/** Arranges the pictures of all of a place's objects on one sheet. */
import type { MapLayers, SheetBox } from '@/game/scene/map/map-data'
import { fileOf } from './names'
import { framesOf, type Thing } from './things'

export const RIM = 1 // px round each picture: texture smoothing reads that far beyond its edge
const WIDTHS = { from: 256, to: 2048, step: 32 } // px; the oldest phones hold no larger texture

export function sheetOf(things: Thing[]): MapLayers['objects'] {
  const sizes = new Map<string, [width: number, height: number]>()
  for (const { piece, front, object } of things)
    for (const file of [object.file, ...(piece && !front ? framesOf(piece).map((frame) => fileOf(piece, frame)) : [])])
      sizes.set(file, [object.width, object.height])
  const tallestFirst = [...sizes].sort(([, [w, h]], [, [otherW, otherH]]) => otherH - h || otherW - w)

  let best: Sheet | undefined
  for (let width = WIDTHS.from; width <= WIDTHS.to; width += WIDTHS.step) {
    const sheet = fillRows(tallestFirst, width)
    if (sheet && (!best || sheet.area < best.area)) best = sheet
  }
  if (!best) throw new Error("the pictures of the place's objects don't fit on one sheet")
  return Object.fromEntries(best.boxes)
}

interface Sheet {
  boxes: [file: string, SheetBox][]
  area: number
}

function fillRows(sizes: [file: string, [width: number, height: number]][], width: number): Sheet | undefined {
  let [x, y, rowHeight] = [0, 0, 0]
  const boxes: Sheet['boxes'] = []
  for (const [file, [w, h]] of sizes) {
    const [across, down] = [w + 2 * RIM, h + 2 * RIM]
    if (across > width) return undefined
    if (x + across > width) [x, y, rowHeight] = [0, y + rowHeight, 0]
    boxes.push([file, [x + RIM, y + RIM, w, h]])
    x += across
    rowHeight = Math.max(rowHeight, down)
  }
  return y + rowHeight <= WIDTHS.to ? { boxes, area: width * (y + rowHeight) } : undefined
}
