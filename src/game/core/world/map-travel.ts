/** The position on the city map of residents who are on the way from one district to another. */
import { fnv1a } from '@/app/format/text-hash'
import type { Direction } from '../playback/beats'
import { worldMapHeight, worldMapWidth, type MapPoint } from './city-map-layout'

interface WorldPoint {
  x: number
  y: number
}

export interface TravelPoint extends WorldPoint {
  direction: Direction
}

export const mapPercentToWorld = ([x, y]: MapPoint): WorldPoint => ({
  x: (x / 100) * worldMapWidth,
  y: (y / 100) * worldMapHeight,
})

const clamp = (value: number, most: number) => Math.min(most, Math.max(0, value))

const clampUnit = (value: number): number => (Number.isFinite(value) ? clamp(value, 1) : 0)

function segmentDirection(dx: number, dy: number): Direction {
  if (Math.abs(dx) > Math.abs(dy)) return dx >= 0 ? 'right' : 'left'
  return dy >= 0 ? 'down' : 'up'
}

/** The point at a fraction of a line's length, and the line's direction there. Null for a line without points. */
export function pointAlongLine(line: readonly WorldPoint[], fraction: number): TravelPoint | null {
  const segments = line.slice(1).map((to, index) => {
    const from = line[index]!
    const [dx, dy] = [to.x - from.x, to.y - from.y]
    return { from, dx, dy, length: Math.hypot(dx, dy) }
  })
  let left = clampUnit(fraction) * segments.reduce((sum, { length }) => sum + length, 0)
  for (const [index, { from, dx, dy, length }] of segments.entries()) {
    if (left <= length || index === segments.length - 1) {
      const part = length ? Math.min(1, left / length) : 0
      return { x: from.x + dx * part, y: from.y + dy * part, direction: segmentDirection(dx, dy) }
    }
    left -= length
  }
  return line[0] ? { ...line[0], direction: 'down' } : null
}

/** Like `pointAlongLine`, but for a path in percent of the map. Returns map pixels. */
export const pointAlongPath = (path: readonly MapPoint[] | null | undefined, fraction: number): TravelPoint | null =>
  pointAlongLine((path ?? []).map(mapPercentToWorld), fraction)

/** Moves a point by up to 4 px in x and y, always the same for one id, so that travellers rarely share a position. */
export function jitterPosition<Point extends WorldPoint>(point: Point, id: string | null | undefined): Point {
  if (!id) return point
  const hash = fnv1a(id)
  const aside = (bits: number) => ((bits & 0xffff) / 0xffff - 0.5) * 8
  return {
    ...point,
    x: clamp(point.x + aside(hash >>> 16), worldMapWidth - 1),
    y: clamp(point.y + aside(hash), worldMapHeight - 1),
  }
}
