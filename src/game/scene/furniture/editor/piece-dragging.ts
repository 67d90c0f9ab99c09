/** Drags pieces of furniture. Dragging the floor moves the view of the room instead, and two fingers zoom. */
import { computed, shallowReactive, shallowRef } from 'vue'
import type { PiecePosition } from '@/app/api/furniture'
import { dragThreshold, type GesturePointer, PanZoomGestures } from '../../camera/pan-zoom-gestures'
import type { MapPoint } from '../../map/map-data'
import type { HomeLayout } from '../layout-model'
import { validateFurnitureLayout } from '../layout-rules'
import { absolutePiecePosition, type Positions, samePosition } from '../pieces'
import type { RoomView } from './room-view'
import { snapFurniturePosition } from './snapping'

interface DragHost {
  layout(): HomeLayout
  positions(): Positions
  pick(onMap: MapPoint): string | null
  select(id: string | null): void
  move(id: string, position: PiecePosition): void
}

interface Drag {
  id: string
  press: GesturePointer
  grip: MapPoint // the piece's corner relative to the pointer, in map pixels
  candidate?: PiecePosition // where the piece is now; missing until it has moved
}

export function usePieceDragging(room: RoomView, host: DragHost) {
  const pointers = shallowReactive(new Set<number>())
  const drag = shallowRef<Drag | null>(null)
  const gestures = new PanZoomGestures({
    zoomEnabled: () => true,
    panAvailable: () => !drag.value,
    pixelRatio: () => 1,
    view: () => room.view.value,
    panTo: room.panTo,
    zoomAt: room.zoomAt,
  })

  const livePositions = computed(() =>
    drag.value?.candidate ? { ...host.positions(), [drag.value.id]: drag.value.candidate } : host.positions(),
  )

  function takeHold(press: GesturePointer): Drag | null {
    const onMap = room.toMap(press)
    const id = host.pick(onMap)
    if (!id) return null
    host.select(id)
    const corner = absolutePiecePosition(id, host.positions())
    return { id, press, grip: { x: corner.x - onMap.x, y: corner.y - onMap.y } }
  }

  function cancel(): void {
    pointers.clear()
    gestures.cancel()
    drag.value = null
  }

  return {
    livePositions,
    pressed: computed(() => pointers.size > 0),
    ruleError: computed(() =>
      drag.value?.candidate ? validateFurnitureLayout(host.layout(), livePositions.value) : null,
    ),
    cancel,

    down(pointer: GesturePointer): void {
      if (pointers.size >= 2) return
      pointers.add(pointer.id)
      drag.value = pointers.size === 1 ? takeHold(pointer) : null
      gestures.down(pointer)
      if (!drag.value) gestures.queueTap(() => host.select(null))
    },
    move(pointer: GesturePointer): void {
      if (!pointers.has(pointer.id)) return
      gestures.move({ ...pointer, isDown: true })
      if (!drag.value) return
      const { id, press, grip, candidate } = drag.value
      if (!candidate && Math.hypot(pointer.x - press.x, pointer.y - press.y) < dragThreshold) return
      const { x, y } = room.toMap(pointer)
      const snapped = snapFurniturePosition(host.layout(), host.positions(), id, { x: x + grip.x, y: y + grip.y })
      if (!samePosition(snapped, candidate)) drag.value = { ...drag.value, candidate: snapped }
    },
    up({ id }: GesturePointer): void {
      if (!pointers.delete(id)) return
      if (drag.value?.candidate) host.move(drag.value.id, drag.value.candidate)
      drag.value = null
      gestures.up({ id })
    },
    lose({ id }: GesturePointer): void {
      if (pointers.has(id)) cancel()
    },
    wheel(point: MapPoint, deltaY: number): void {
      if (!deltaY) return
      cancel()
      gestures.wheel(point, deltaY)
    },
  }
}
