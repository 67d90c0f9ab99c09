import type { MapPoint, MapRect } from '../map/map-data'

const right = ({ x, width }: MapRect) => x + width
const bottom = ({ y, height }: MapRect) => y + height

/** Rectangles that only touch don't overlap. */
export const rectsOverlap = (a: MapRect, b: MapRect): boolean =>
  a.x < right(b) && right(a) > b.x && a.y < bottom(b) && bottom(a) > b.y

export const rectContains = (outer: MapRect, inner: MapRect): boolean =>
  inner.x >= outer.x && inner.y >= outer.y && right(inner) <= right(outer) && bottom(inner) <= bottom(outer)

export const fitsInto = (inner: MapRect, outer: MapRect): boolean =>
  inner.width <= outer.width && inner.height <= outer.height

export const offsetRect = (rect: MapRect, by: MapPoint): MapRect => ({ ...rect, x: rect.x + by.x, y: rect.y + by.y })

/** If `low` is above `high`, the result is `low`. */
export const clamp = (value: number, low: number, high: number): number => Math.max(low, Math.min(high, value))

/** Returns the offset that moves `inner` into `outer`. If several offsets do, returns the one nearest to (x, y). */
export const clampRectInto = ({ x, y }: MapPoint, inner: MapRect, outer: MapRect): MapPoint => ({
  x: clamp(x, outer.x - inner.x, right(outer) - right(inner)),
  y: clamp(y, outer.y - inner.y, bottom(outer) - bottom(inner)),
})

export function boundingRect(rects: readonly MapRect[]): MapRect {
  const [x, y] = [Math.min(...rects.map(({ x }) => x)), Math.min(...rects.map(({ y }) => y))]
  return { x, y, width: Math.max(...rects.map(right)) - x, height: Math.max(...rects.map(bottom)) - y }
}

/** Whether the areas together cover the rectangle, which may lie across their seams. Checks vertical strips. */
export function floorCovers(areas: readonly MapRect[], rect: MapRect): boolean {
  const edges = [rect, ...areas].flatMap((area) => [area.x, right(area)]).map((x) => clamp(x, rect.x, right(rect)))
  const cuts = [...new Set(edges)].sort((a, b) => a - b)
  return cuts.slice(1).every((to, strip) => {
    const across = areas.filter((area) => area.x <= cuts[strip]! && right(area) >= to).sort((a, b) => a.y - b.y)
    const reach = across.reduce((reach, area) => (area.y > reach ? reach : Math.max(reach, bottom(area))), rect.y)
    return reach >= bottom(rect)
  })
}
