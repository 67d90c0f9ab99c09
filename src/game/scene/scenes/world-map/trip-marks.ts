/** Marks the viewer's trip on the city map: the route, a ring under the viewer, and an arrow over the destination. */
import type * as Phaser from 'phaser'
import { colorTokenToInt, readTokenNumber } from '@/ui-kit/tokens/read-tokens'
import { depths } from '../../engine/depths'
import type { MapPoint } from '../../map/map-data'

const arrivedAt = 0.98 // share of the way after which the arrow is hidden

export interface TripMarks {
  showRoute(points: MapPoint[]): void
  /** Call every frame. `at` is null while the viewer isn't on the map. */
  showViewer(at: MapPoint | null, progress: number): void
}

export function createTripMarks(scene: Phaser.Scene): TripMarks {
  const gold = colorTokenToInt('--px-yellow')
  const outline = { width: readTokenNumber('--px-line-8'), colour: colorTokenToInt('--px-map-world-panel') }
  const core = { width: readTokenNumber('--px-line-4'), colour: colorTokenToInt('--px-art-focus') }
  const route = scene.add.graphics().setDepth(depths.background)
  const ring = scene.add.graphics().setVisible(false)
  const arrow = scene.add.graphics().setDepth(depths.mapLabels).setVisible(false)

  for (const { width, colour } of [outline, core]) ring.lineStyle(width, colour).strokeEllipse(0, 0, 30, 12)
  for (const [width, colour] of [
    [outline.width, outline.colour], // without an outline, gold is hard to see on sand
    [core.width, gold],
  ] as const)
    arrow.lineStyle(width, colour).strokeCircle(0, 0, 10).strokeTriangle(-7, -28, 7, -28, 0, -18)
  arrow.fillStyle(gold).fillTriangle(-7, -28, 7, -28, 0, -18)

  return {
    showRoute(points) {
      route.clear()
      for (const { width, colour } of [outline, core]) {
        route.lineStyle(width, colour).beginPath()
        for (const { x, y } of points) route.lineTo(x, y)
        route.strokePath()
      }
      const end = points.at(-1)
      arrow.setPosition(end?.x, end?.y)
    },
    showViewer(at, progress) {
      ring.setVisible(at !== null)
      arrow.setVisible(at !== null && progress < arrivedAt)
      if (at) ring.setPosition(at.x, at.y).setDepth(at.y - 1) // behind the viewer, whose feet stand in it
    },
  }
}
