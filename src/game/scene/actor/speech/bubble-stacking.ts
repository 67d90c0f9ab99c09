/** Where bubbles go so that none covers another, nor the people one looks at. */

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
  bottom: number
  gap: number // between all that is shown, and from the view's edges
}

/** Moves each box to the free place that takes least. The first ones choose first; `bodies` stay where they are. */
export function stackBubbles(boxes: readonly BubbleBox[], bodies: readonly BubbleBox[], view: StackingView): void {
  const taken = [...bodies]
  for (const box of boxes) {
    Object.assign(box, findPlace(box, bodies, taken, view))
    taken.push(box)
  }
}

/** Over other bubbles, beside or over people; under them only where the view ends above. */
function findPlace(box: BubbleBox, bodies: readonly BubbleBox[], taken: readonly BubbleBox[], view: StackingView) {
  const { width, height } = box
  const { gap } = view
  const middle = box.left + width / 2
  const isInView = middle >= view.left && middle <= view.right
  const placeAt = (left: number, bottom: number): BubbleBox => ({
    left: isInView ? Math.max(view.left + gap, Math.min(view.right - gap - width, left)) : left,
    bottom: Math.max(view.top + gap + height, bottom),
    width,
    height,
  })
  const lefts = [box.left, ...bodies.flatMap((body) => [body.left - gap - width, body.left + body.width + gap])]
  const bottoms = [box.bottom, ...taken.flatMap((other) => [topOf(other) - gap, other.bottom + gap + height])]

  let best = placeAt(box.left, box.bottom)
  let least = Infinity
  for (const bottom of bottoms) {
    for (const left of lefts) {
      const place = placeAt(left, bottom)
      const effort = effortOf(place.left - box.left, place.bottom - box.bottom)
      if (effort >= least || place.bottom > view.bottom || taken.some((other) => overlap(place, other))) continue
      best = place
      least = effort
    }
  }
  return best
}

/** Words high above their speaker seem to be somebody else's, and those below are looked for last. */
const effortOf = (across: number, down: number): number => Math.abs(across) + (down > 0 ? 4 * down : -2 * down)

const topOf = ({ bottom, height }: BubbleBox): number => bottom - height

const overlap = (a: BubbleBox, b: BubbleBox): boolean =>
  a.left < b.left + b.width && b.left < a.left + a.width && topOf(a) < b.bottom && topOf(b) < a.bottom
