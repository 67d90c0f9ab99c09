import { TakenPlaces, type BubbleBox } from './taken-places'

type Place = Pick<BubbleBox, 'left' | 'bottom'>

export interface BubbleToPlace extends BubbleBox {
  before?: Place | null
}

export interface StackingView {
  left: number
  right: number
  top: number
  bottom: number
  gap: number // distance from a box that was in the way, and least distance from the view's edges
}

/** Where the lower left corner of a box may be. */
interface Room {
  left: number
  right: number
  top: number
  bottom: number
}

/**
 * Places speech bubbles (`boxes`) so that they cover neither each other nor the actors (`bodies`). Each bubble gets the
 * first of these places that is free: its own place above the speaker, the place where it was `before` (moving words
 * are hard to read), or the nearest free place. If there is none, it stays above the speaker.
 */
export function stackBubbles(boxes: readonly BubbleToPlace[], bodies: readonly BubbleBox[], view: StackingView): void {
  const taken = new TakenPlaces(bodies)
  const crowdedOut: BubbleBox[] = []
  for (const box of boxes) {
    const { width, height, before } = box
    const room = roomFor(box, view)
    const own = { left: Math.max(room.left, Math.min(room.right, box.left)), bottom: Math.max(room.top, box.bottom) }
    let place = [own, before].find((at) => at && isWithin(room, at) && !taken.findAt(at.left, at.bottom, width, height))
    // Skips the slow search if a smaller box has found no free place: this box probably wouldn't either.
    if (!place && !crowdedOut.some((other) => other.width <= width && other.height <= height)) {
      place = findPlace(box, own.left, room, taken, view.gap)
      if (!place) crowdedOut.push(box)
    }
    Object.assign(box, place ?? own)
    taken.add(box)
  }
}

function roomFor({ left, bottom, width, height }: BubbleBox, view: StackingView): Room {
  const middle = left + width / 2
  const isInView = middle >= view.left && middle <= view.right
  return {
    left: isInView ? view.left + view.gap : -Infinity,
    right: isInView ? view.right - view.gap - width : Infinity,
    top: view.top + view.gap + height,
    bottom: Math.max(view.bottom, bottom),
  }
}

const isWithin = (room: Room, { left, bottom }: Place): boolean =>
  left >= room.left && left <= room.right && bottom >= room.top && bottom <= room.bottom

function findPlace(box: BubbleBox, start: number, room: Room, taken: TakenPlaces, gap: number): Place | undefined {
  const { width, height } = box
  let best: Place | undefined
  let least = Infinity
  /** Searches a row to the left and to the right of `start`, until no place there can be better than `best`. */
  function tryRow(bottom: number, from: number, to: number): void {
    if (bottom < room.top || bottom > room.bottom) return
    for (const way of ['left', 'right']) {
      let left = Math.max(from, Math.min(to, start))
      while (left >= Math.max(room.left, from) && left <= Math.min(room.right, to)) {
        const effort = effortOf(box, left, bottom)
        if (effort >= least) break
        const other = taken.findAt(left, bottom, width, height)
        if (!other) {
          best = { left, bottom }
          least = effort
          break
        }
        left = way === 'left' ? other.left - gap - width : other.left + other.width + gap
      }
    }
  }
  tryRow(Math.max(room.top, box.bottom), room.left, room.right)
  // In other rows, the best place is just above or below a taken one. The boxes added last are probably the nearest, so
  // they are tried first.
  for (const other of [...taken.all].reverse()) {
    const [from, to] = [other.left - gap - width, other.left + other.width + gap]
    tryRow(other.bottom - other.height - gap, from, to)
    tryRow(other.bottom + gap + height, from, to)
  }
  return best
}

/**
 * Returns the cost of moving a bubble to a place. Moves down or far to the side cost most, because the words would then
 * seem to be somebody else's.
 */
function effortOf(box: BubbleBox, left: number, bottom: number): number {
  const [across, down] = [Math.abs(left - box.left), bottom - box.bottom]
  return across + 2 * Math.max(0, across - box.width / 2) + (down > 0 ? 4 * down : -2 * down)
}
