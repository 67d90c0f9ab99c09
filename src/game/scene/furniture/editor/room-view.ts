/** Which part of a home the editor shows. Screen points are CSS pixels of its canvas. */
import { computed, shallowRef } from 'vue'
import type { HomeRoom } from '@/app/api/furniture'
import { clampAxisCenter, clampZoomTo, type Size, type View, zoomAboutPoint, zoomRange } from '../../camera/zoom'
import type { MapPoint } from '../../map/map-data'
import type { LayoutScene } from '../layout-model'
import { boundingRect } from '../rectangles'

const MARGIN = 16
const STATUS_LINE = 48 // screen pixels below the map, so that the status line hides nothing of it

export type RoomView = ReturnType<typeof useRoomView>

/** Returns the zoom range, and the centre of the first view, which shows the whole room with its walls. */
function roomCameraRange(viewport: Size, scene: LayoutScene, room: HomeRoom) {
  const walls = scene.wallAreas.filter((area) => area.room === room).map(({ bounds }) => bounds)
  const { x, y, width, height } = boundingRect([...(scene.floorAreas[room] ?? []), ...walls])
  const fit = zoomRange(viewport, { width: width + 2 * MARGIN, height: height + 2 * MARGIN }).min
  const whole = zoomRange(viewport, scene)
  return {
    center: { x: x + width / 2, y: y + height / 2 },
    range: { min: Math.min(whole.min, fit), max: Math.max(whole.max, 4 * fit), defaultZoom: fit },
  }
}

export function useRoomView(scene: () => LayoutScene, room: () => HomeRoom) {
  const viewport = shallowRef<Size>({ width: 1, height: 1 })
  const zoomFactor = shallowRef(1) // 1 shows the whole room, also after a resize
  const center = shallowRef<MapPoint | null>(null)

  const frame = computed(() => roomCameraRange(viewport.value, scene(), room()))
  const view = computed((): View => {
    const { x, y } = center.value ?? frame.value.center
    const { range } = frame.value
    const zoom = clampZoomTo(range.defaultZoom * zoomFactor.value, range)
    const [width, height] = [viewport.value.width / zoom, viewport.value.height / zoom]
    return {
      center: {
        x: clampAxisCenter(x, scene().width, width),
        y: clampAxisCenter(y, scene().height + STATUS_LINE / zoom, height),
      },
      zoom,
    }
  })
  const origin = computed(() => ({
    x: viewport.value.width / 2 - view.value.center.x * view.value.zoom,
    y: viewport.value.height / 2 - view.value.center.y * view.value.zoom,
  }))

  return {
    viewport,
    view,
    origin, // the map's upper left corner, on the screen
    canZoomIn: computed(() => view.value.zoom < frame.value.range.max - 0.0001),
    canZoomOut: computed(() => view.value.zoom > frame.value.range.min + 0.0001),
    toMap: ({ x, y }: MapPoint): MapPoint => ({
      x: (x - origin.value.x) / view.value.zoom,
      y: (y - origin.value.y) / view.value.zoom,
    }),
    panTo: (point: MapPoint): void => void (center.value = point),
    zoomAt(wanted: number, anchor: MapPoint, newAnchor?: MapPoint): void {
      const { range } = frame.value
      const zoom = clampZoomTo(wanted, range)
      center.value = zoomAboutPoint(view.value, viewport.value, zoom, anchor, newAnchor)
      zoomFactor.value = zoom / range.defaultZoom
    },
    reset(): void {
      center.value = null
      zoomFactor.value = 1
    },
  }
}
