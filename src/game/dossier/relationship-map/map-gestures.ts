import { onScopeDispose, shallowRef } from 'vue'
import { clampViewport, heightFor, relationshipMapZoomBounds, type RelationshipViewport, WHOLE_CITY } from './viewport'

type Point = { x: number; y: number }
type Gesture =
  { kind: 'pan'; start: Point; last: Point } | { kind: 'pinch'; distance: number; width: number; anchor: Point }

const DRAG_PX = 4 // a press that moves no further is a tap
const WHEEL = { in: 0.82, out: 1.18 }
const MIDDLE = { x: 0.5, y: 0.5 }

const pointOf = ({ clientX, clientY }: MouseEvent): Point => ({ x: clientX, y: clientY })
const between = (a: Point, b: Point): Point => ({ x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 })
const distance = (a: Point, b: Point): number => Math.max(1, Math.hypot(a.x - b.x, a.y - b.y))

export function useMapGestures(canvas: () => HTMLElement | null) {
  const viewport = shallowRef(WHOLE_CITY)
  const visibleFraction = shallowRef(1) // the share of the canvas's height that `MapPanel` doesn't cover
  const hasMoved = shallowRef(false) // still true during the click that ends a drag, so that it doesn't count as a tap
  const pointers = new Map<number, Point>()
  let gesture: Gesture | null = null
  let timer: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => clearTimeout(timer))

  const moveTo = (wanted: RelationshipViewport): void =>
    void (viewport.value = clampViewport(wanted, visibleFraction.value))

  /** Converts a point of the screen into a position on the canvas, from 0 to 1 in x and in y. */
  function spotOf({ x, y }: Point): Point {
    const box = canvas()?.getBoundingClientRect()
    return box?.width && box.height ? { x: (x - box.left) / box.width, y: (y - box.top) / box.height } : MIDDLE
  }

  function shownAt(spot: Point): Point {
    const { x, y, width, height } = viewport.value
    return { x: x + spot.x * width, y: y + spot.y * height }
  }

  /** Moves and zooms the viewport so that a point of the map (`anchor`) is at this spot of the canvas. */
  function place(anchor: Point, spot: Point, wantedWidth: number): void {
    const { minWidth, maxWidth } = relationshipMapZoomBounds
    const width = Math.min(maxWidth, Math.max(minWidth, wantedWidth))
    const height = heightFor(width)
    moveTo({ x: anchor.x - spot.x * width, y: anchor.y - spot.y * height, width, height })
  }

  const zoom = (factor: number, spot = MIDDLE): void => place(shownAt(spot), spot, viewport.value.width * factor)

  function beginGesture(): void {
    const [first, second] = pointers.values()
    if (!first) gesture = null
    else if (!second) gesture = { kind: 'pan', start: first, last: first }
    else {
      const anchor = shownAt(spotOf(between(first, second)))
      gesture = { kind: 'pinch', distance: distance(first, second), width: viewport.value.width, anchor }
    }
  }

  /** Captures the pointers of a drag or a pinch, but not of a tap: its click must reach the resident's dot. */
  function capture(): void {
    hasMoved.value = true
    for (const id of pointers.keys()) canvas()?.setPointerCapture(id)
  }

  function press(event: PointerEvent): void {
    if (event.button !== 0) return
    if (event.isPrimary) pointers.clear() // forgets pointers that were released outside the canvas
    clearTimeout(timer)
    pointers.set(event.pointerId, pointOf(event))
    if (pointers.size > 1) capture()
    else hasMoved.value = false
    beginGesture()
  }

  function release({ pointerId }: PointerEvent): void {
    if (!pointers.delete(pointerId)) return
    beginGesture()
    if (!pointers.size) timer = setTimeout(() => (hasMoved.value = false))
  }

  function move(event: PointerEvent): void {
    if (!pointers.has(event.pointerId)) return
    if (event.pointerType === 'mouse' && event.buttons === 0) return release(event)
    const at = pointOf(event)
    pointers.set(event.pointerId, at)
    const [first = at, second = at] = pointers.values()
    if (gesture?.kind === 'pinch') {
      place(
        gesture.anchor,
        spotOf(between(first, second)),
        (gesture.width * gesture.distance) / distance(first, second),
      )
    } else if (gesture) {
      const { start, last } = gesture
      if (!hasMoved.value && Math.abs(at.x - start.x) + Math.abs(at.y - start.y) > DRAG_PX) capture()
      place(shownAt(spotOf(last)), spotOf(at), viewport.value.width)
      gesture.last = at
    }
  }

  function wheel(event: WheelEvent): void {
    event.preventDefault()
    zoom(event.deltaY < 0 ? WHEEL.in : WHEEL.out, spotOf(pointOf(event)))
  }

  return {
    viewport,
    visibleFraction,
    hasMoved,
    moveTo,
    zoom,
    listeners: { pointerdown: press, pointermove: move, pointerup: release, pointercancel: release, wheel },
  }
}
