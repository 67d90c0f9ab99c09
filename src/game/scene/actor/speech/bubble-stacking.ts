/** Where bubbles go so that none covers another. */

export interface BubbleBox {
  left: number
  bottom: number
  width: number
  height: number
}

interface StackingView {
  left: number
  right: number
  top: number
  gap: number // between bubbles, and from the view's edges
}

/** Moves the boxes. The first keeps its place and later ones climb, until the view ends: then they press the rest down. */
export function stackBubbles(boxes: readonly BubbleBox[], { left, right, top, gap }: StackingView): void {
  const placed: BubbleBox[] = [] // lowest first, so that one pass finds the first free height
  for (const box of boxes) {
    const middle = box.left + box.width / 2
    if (middle >= left && middle <= right) box.left = Math.max(left + gap, Math.min(right - gap - box.width, box.left))
    for (const other of placed) if (overlap(box, other)) box.bottom = other.bottom - other.height - gap
    box.bottom = Math.max(box.bottom, top + gap + box.height)
    const higher = placed.findIndex((other) => other.bottom < box.bottom)
    placed.splice(higher < 0 ? placed.length : higher, 0, box)
  }
  const settled: BubbleBox[] = [] // highest first
  for (const box of placed.reverse()) {
    for (const other of settled) if (overlap(box, other)) box.bottom = other.bottom + gap + box.height
    settled.push(box)
  }
}

const overlap = (a: BubbleBox, b: BubbleBox): boolean =>
  a.left < b.left + b.width &&
  b.left < a.left + a.width &&
  a.bottom - a.height < b.bottom &&
  b.bottom - b.height < a.bottom
