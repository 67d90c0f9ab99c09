/*
 * Answers how points and line segments lie to a collision shape, either a rectangle or a polygon.
 * Distance and segment tests both start from `pointInShape`, so they agree that a border belongs
 * to the shape.
 */
import type { CollisionShape, MapPoint, MapRect } from './map-data'

const EDGE = 1e-7 // a point this close to an edge lies on it

const edgesOf = (polygon: MapPoint[]) => polygon.map((from, i) => [from, polygon[(i + 1) % polygon.length]!] as const)

function distanceToEdge(x: number, y: number, a: MapPoint, b: MapPoint): number {
  const [dx, dy] = [b.x - a.x, b.y - a.y]
  // An edge of length zero would divide by zero; with `|| 1` the result is the distance to `a`.
  const along = ((x - a.x) * dx + (y - a.y) * dy) / (dx * dx + dy * dy || 1)
  const t = Math.max(0, Math.min(1, along))
  return Math.hypot(x - a.x - t * dx, y - a.y - t * dy)
}

/** Edges count as inside. */
export function pointInShape(shape: CollisionShape, x: number, y: number): boolean {
  if (!('polygon' in shape))
    return x >= shape.x && x <= shape.x + shape.width && y >= shape.y && y <= shape.y + shape.height
  let inside = false
  for (const [a, b] of edgesOf(shape.polygon)) {
    // Must come before the crossing count, which can go either way for a point on the border.
    if (distanceToEdge(x, y, a, b) <= EDGE) return true
    // Counts the edges to the right of the point; an odd number means inside. An end level with
    // the point counts as not below it, so a corner isn't counted twice and horizontal edges,
    // which would divide by zero, are skipped.
    if (a.y > y !== b.y > y && x < a.x + ((y - a.y) * (b.x - a.x)) / (b.y - a.y)) inside = !inside
  }
  return inside
}

export function distanceToShape(shape: CollisionShape, x: number, y: number): number {
  if (pointInShape(shape, x, y)) return 0
  if ('polygon' in shape) return Math.min(...edgesOf(shape.polygon).map(([a, b]) => distanceToEdge(x, y, a, b)))
  const dx = Math.max(shape.x - x, 0, x - shape.x - shape.width)
  const dy = Math.max(shape.y - y, 0, y - shape.y - shape.height)
  return Math.hypot(dx, dy)
}

function cornersOf(shape: CollisionShape): MapPoint[] {
  if ('polygon' in shape) return shape.polygon
  const { x, y } = shape
  const [right, bottom] = [x + shape.width, y + shape.height]
  return [
    { x, y },
    { x: right, y },
    { x: right, y: bottom },
    { x, y: bottom },
  ]
}

export function boundsOf(shape: CollisionShape): MapRect {
  if (!('polygon' in shape)) return shape
  const [xs, ys] = [shape.polygon.map(({ x }) => x), shape.polygon.map(({ y }) => y)]
  const [x, y] = [Math.min(...xs), Math.min(...ys)]
  return { x, y, width: Math.max(...xs) - x, height: Math.max(...ys) - y }
}

const cross = (o: MapPoint, u: MapPoint, w: MapPoint) => (u.x - o.x) * (w.y - o.y) - (u.y - o.y) * (w.x - o.x)

const spansMeet = (a: number, b: number, c: number, d: number) =>
  Math.max(a, b) >= Math.min(c, d) && Math.max(c, d) >= Math.min(a, b)

/** Touching the shape counts as a hit. */
export function segmentHitsShape(shape: CollisionShape, p: MapPoint, q: MapPoint): boolean {
  // Catches a segment that lies wholly inside and so crosses no edge.
  if (pointInShape(shape, p.x, p.y) || pointInShape(shape, q.x, q.y)) return true
  // Each line must have the other's ends on opposite sides or on it. For collinear lines all the
  // products are 0, so the spans decide: x from 0 to 8 misses an edge from 10 to 30.
  return edgesOf(cornersOf(shape)).some(
    ([a, b]) =>
      spansMeet(p.x, q.x, a.x, b.x) &&
      spansMeet(p.y, q.y, a.y, b.y) &&
      cross(p, q, a) * cross(p, q, b) <= 0 &&
      cross(a, b, p) * cross(a, b, q) <= 0,
  )
}
