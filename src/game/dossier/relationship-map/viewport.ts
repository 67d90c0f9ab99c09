/** Calculates which part of the relationship map is on the screen. */
import { type LaidOutCommunity, relationshipMapCanvasSize } from '@/game/shared/relations/layout'

export interface RelationshipViewport {
  x: number
  y: number
  width: number
  height: number
}

export const WHOLE_CITY: RelationshipViewport = { x: 0, y: 0, ...relationshipMapCanvasSize }
export const relationshipMapZoomBounds = { minWidth: 100, maxWidth: 1440 } as const

const CANVAS = relationshipMapCanvasSize
const OVERSCROLL = 48
const CIRCLE_MARGIN = 24
const HEADROOM = 36 // above a circle, for its name
const NARROWEST_FIT = 220

export const heightFor = (width: number): number => (width * CANVAS.height) / CANVAS.width

function clampViewportAxis(position: number, size: number, length: number): number {
  const last = length + OVERSCROLL - size
  return last < -OVERSCROLL ? (length - size) / 2 : Math.min(last, Math.max(-OVERSCROLL, position))
}

/** Stops panning near the map's edges. `visibleFraction` is the share of the viewport that no panel covers. */
export const clampViewport = (viewport: RelationshipViewport, visibleFraction = 1): RelationshipViewport => ({
  ...viewport,
  x: clampViewportAxis(viewport.x, viewport.width, CANVAS.width),
  y: clampViewportAxis(viewport.y, viewport.height * visibleFraction, CANVAS.height),
})

/**
 * Returns the viewport that shows a community's circle just above the panel that covers the lower part of the map. If
 * the city has only one community, its circle may be too large to be shown whole.
 */
export function fitCommunityViewport(
  { centerX, centerY, radius }: Pick<LaidOutCommunity, 'centerX' | 'centerY' | 'radius'>,
  visibleFraction = 0.55,
): RelationshipViewport {
  const diameter = 2 * (radius + CIRCLE_MARGIN)
  const toShowItsHeight = (diameter + HEADROOM) / heightFor(visibleFraction)
  const width = Math.min(CANVAS.width, Math.max(NARROWEST_FIT, diameter, toShowItsHeight))
  const height = heightFor(width)
  const y = centerY + radius + CIRCLE_MARGIN - height * visibleFraction
  return clampViewport({ x: centerX - width / 2, y, width, height }, visibleFraction)
}
