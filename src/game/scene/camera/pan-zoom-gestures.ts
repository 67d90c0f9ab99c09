/** Tells drags, pinches and taps apart, without the engine or the page. Pointer positions are in screen pixels. */
import type { MapPoint } from '../map/map-data'
import { wheelZoomFactor, type View } from './zoom'

interface PanZoomHost {
  zoomEnabled(): boolean // without zoom, a drag only pans sideways, and a tap acts when the press begins
  panAvailable(): boolean
  pixelRatio(): number
  view(): View
  panTo(center: MapPoint): void
  zoomAt(zoom: number, anchor: MapPoint, newAnchor?: MapPoint): void
}

export interface GesturePointer extends MapPoint {
  id: number
}

export const dragThreshold = 8 // CSS px; a pointer that moves less is a tap

const distance = (a: MapPoint, b: MapPoint) => Math.hypot(a.x - b.x, a.y - b.y)
const midpoint = (a: MapPoint, b: MapPoint) => ({ x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 })

export class PanZoomGestures {
  private readonly pointers = new Map<number, MapPoint>()
  private start: MapPoint = { x: 0, y: 0 } // where the drag began: at the press, or when a second finger was lifted
  private panFrom: MapPoint | null = null // the view's centre when the drag began; null if the drag doesn't pan
  private moved = false
  private pendingTap: (() => void) | null = null

  constructor(private readonly host: PanZoomHost) {}

  down({ id, x, y }: GesturePointer): void {
    const most = this.host.zoomEnabled() ? 2 : 1
    if (this.pointers.size >= most && !this.pointers.has(id)) return
    this.pointers.set(id, { x, y })
    if (this.pointers.size === 2) {
      this.noTap()
      this.dropPan()
    } else {
      this.moved = false
      this.beginPan({ x, y })
    }
  }

  move({ id, x, y, isDown }: GesturePointer & { isDown: boolean }): void {
    const before = this.pointers.get(id)
    if (!before) return
    if (!isDown) return this.cancel() // the pointer was lifted outside the canvas
    const now = { x, y }
    this.pointers.set(id, now)
    const other = [...this.pointers.values()].find((point) => point !== now)
    if (other) this.pinch(other, before, now)
    else this.drag(now)
  }

  up(pointer?: { id: number; cancelled?: boolean }): void {
    if (pointer?.cancelled || (!pointer && !this.host.zoomEnabled())) return this.cancel()
    if (!pointer || !this.pointers.delete(pointer.id)) return
    const tap = this.moved ? null : this.pendingTap
    this.pendingTap = null
    this.dropPan()
    const [left] = this.pointers.values()
    if (left) this.beginPan(left)
    else this.moved = false
    tap?.()
  }

  /** Runs `tap` when the pointer is lifted, but not after a drag or a pinch. If zoom is disabled, runs it at once. */
  queueTap(tap: () => void): void {
    if (!this.host.zoomEnabled()) tap()
    else if (this.pointers.size < 2) this.pendingTap = tap
  }

  wheel(point: MapPoint, deltaY: number): void {
    if (deltaY) this.host.zoomAt(this.host.view().zoom * wheelZoomFactor(deltaY), point)
  }

  dropPan(): void {
    this.panFrom = null
  }

  cancel(): void {
    this.pointers.clear()
    this.dropPan()
    this.pendingTap = null
    this.moved = false
  }

  private beginPan(at: MapPoint): void {
    this.start = at
    this.panFrom = this.host.panAvailable() ? { ...this.host.view().center } : null
  }

  private noTap(): void {
    this.moved = true
    this.pendingTap = null
  }

  private drag(to: MapPoint): void {
    const dx = to.x - this.start.x
    const dy = this.host.zoomEnabled() ? to.y - this.start.y : 0
    if (!this.moved && Math.hypot(dx, dy) < dragThreshold * this.host.pixelRatio()) return
    this.noTap()
    if (!this.panFrom) return
    const { zoom } = this.host.view()
    this.host.panTo({ x: this.panFrom.x - dx / zoom, y: this.panFrom.y - dy / zoom })
  }

  private pinch(still: MapPoint, before: MapPoint, now: MapPoint): void {
    const spread = distance(still, before)
    if (!spread) return
    const zoom = (this.host.view().zoom * distance(still, now)) / spread
    this.host.zoomAt(zoom, midpoint(still, before), midpoint(still, now))
  }
}
