/*
 * Maps an item id to its frame in the item sheet; an id without an entry is reported as a display
 * gap and drawn as the gift box.
 */
import { reportDisplayGap } from '@/app/labels/display-gaps'

const GIFT_BOX = 139
/** Frames of the sheet "pickup_items". */
const itemIconFrames = new Map([
  ['cabbage', 2],
  ['apple', 16],
  ['meat', 84],
  ['fish', 96],
  ['book', 112],
  ['chips', 112],
  ['gift_box', GIFT_BOX],
  ['tpl:ingredient.fish', 96],
  ['tpl:food.chips', 112],
])

export function itemIconFrame(itemId: string): number {
  const frame = itemIconFrames.get(itemId)
  if (frame === undefined) reportDisplayGap('item.icon_frame', itemId)
  return frame ?? GIFT_BOX
}
