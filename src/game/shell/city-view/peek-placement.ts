/** Places a tapped resident's card inside the frame: above the head if it fits there, else where there is more room. */

export const peekCardWidth = 240
const MARGIN = 12 // to the frame's edges
const REACH = 12 + 10 // from the resident to the card: a gap, and the arrow
const LEAST_HEIGHT = 96
const ARROW_INSET = 14

interface PeekPlacement {
  side: 'above' | 'below'
  left: number
  top: number
  maxHeight: number
  arrowLeft: number // from the card's left edge
}

const clamp = (value: number, least: number, most: number) => Math.max(least, Math.min(most, value))

export function placePeek(
  { x, y, height: tall = 0 }: { x: number; y: number; height?: number },
  frame: { width: number; height: number },
  bodyHeight: number,
): PeekPlacement {
  const room = { above: y - tall - MARGIN - REACH, below: frame.height - y - MARGIN - REACH }
  const side = room.above < bodyHeight && room.below > room.above ? 'below' : 'above'
  const maxHeight = Math.max(LEAST_HEIGHT, Math.floor(room[side]))
  const height = Math.min(bodyHeight, maxHeight)
  const left = clamp(x - peekCardWidth / 2, MARGIN, frame.width - MARGIN - peekCardWidth)
  const top = clamp(side === 'below' ? y + REACH : y - tall - REACH - height, MARGIN, frame.height - MARGIN - height)
  return { side, left, top, maxHeight, arrowLeft: clamp(x - left, ARROW_INSET, peekCardWidth - ARROW_INSET) }
}
