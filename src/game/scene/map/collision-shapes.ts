import type { CollisionShape, MapPoint } from './map-data'

const EDGE = 1e-7 // a point this close to an edge lies on it

const edgesOf = (polygon: MapPoint[]) => polygon.map((from, i) => [from, polygon[(i + 1) % polygon.length]!] as const)

function distanceToEdge(x: number, y: number, a: MapPoint, b: MapPoint): number {
  const [dx, dy] = [b.x - a.x, b.y - a.y]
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
    if (distanceToEdge(x, y, a, b) <= EDGE) return true
    if (a.y > y !== b.y > y && x < a.x + ((y - a.y) * (b.x - a.x)) / (b.y - a.y)) inside = !inside
  }
  return inside
}

/** 0 inside and on the edge. */
export function distanceToShape(shape: CollisionShape, x: number, y: number): number {
  if (pointInShape(shape, x, y)) return 0
  if ('polygon' in shape) return Math.min(...edgesOf(shape.polygon).map(([a, b]) => distanceToEdge(x, y, a, b)))
  const dx = Math.max(shape.x - x, 0, x - shape.x - shape.width)
  const dy = Math.max(shape.y - y, 0, y - shape.y - shape.height)
  return Math.hypot(dx, dy)
}
