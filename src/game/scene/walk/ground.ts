/** The walkable ground of a map, and the paths over it. When collision shapes change, a new `Ground` is created. */
import { boundsOf, distanceToShape, segmentHitsShape } from '../map/collision-shapes'
import type { CollisionShape, MapPoint } from '../map/map-data'
import {
  areaAt,
  buildWalkGrid,
  cellCentre,
  cellSize,
  collisionClearance,
  isInAnyShape,
  type WalkGrid,
} from '../map/walk-grid'
import { pathSearch, simplifyPath } from './path-search'

const approachReach = 80 // px
const approachStep = 4
const approachSides = [
  [0, 1],
  [0, -1],
  [-1, 0],
  [1, 0],
  [-1, -1],
  [1, -1],
  [-1, 1],
  [1, 1],
] as const

const cellOf = (pixel: number) => Math.floor(pixel / cellSize)

/** Returns each cell's distance to the nearest shape, in px, but at most `collisionClearance`. */
function measureRoom(columns: number, rows: number, shapes: CollisionShape[]): Float32Array {
  const room = new Float32Array(columns * rows).fill(collisionClearance)
  const span = (from: number, length: number, cells: number) =>
    [
      Math.max(0, cellOf(from - collisionClearance)),
      Math.min(cells - 1, cellOf(from + length + collisionClearance)),
    ] as const
  for (const shape of shapes) {
    const { x, y, width, height } = boundsOf(shape)
    const [left, right] = span(x, width, columns)
    const [top, bottom] = span(y, height, rows)
    for (let row = top; row <= bottom; row++)
      for (let column = left; column <= right; column++) {
        const cell = row * columns + column
        if (room[cell]) room[cell] = Math.min(room[cell], distanceToShape(shape, cellCentre(column), cellCentre(row)))
      }
  }
  return room
}

export class Ground {
  readonly isInsideCollision: (x: number, y: number) => boolean
  private readonly grid: WalkGrid
  private readonly room: Float32Array
  private searchPath: ReturnType<typeof pathSearch> | undefined // made for the first walk

  constructor(
    readonly width: number,
    readonly height: number,
    readonly shapes: CollisionShape[] = [],
  ) {
    const columns = Math.ceil(width / cellSize)
    this.room = measureRoom(columns, Math.ceil(height / cellSize), shapes)
    this.grid = buildWalkGrid(width, height, (x, y) => this.room[cellOf(y) * columns + cellOf(x)] === 0)
    this.isInsideCollision = isInAnyShape(shapes)
  }

  clamp({ x, y }: MapPoint): MapPoint {
    return { x: Math.max(0, Math.min(this.width - 1, x)), y: Math.max(0, Math.min(this.height - 1, y)) }
  }

  isInsideMap(x: number, y: number): boolean {
    return x >= 0 && y >= 0 && x <= this.width - 1 && y <= this.height - 1
  }

  isWalkablePoint(x: number, y: number): boolean {
    return (
      this.isInsideMap(x, y) &&
      this.isInsideMap(cellCentre(cellOf(x)), cellCentre(cellOf(y))) &&
      areaAt(this.grid, x, y) >= 0 &&
      !this.isInsideCollision(x, y)
    )
  }

  isReachablePoint(fromX: number, fromY: number, toX: number, toY: number): boolean {
    return (
      this.isWalkablePoint(fromX, fromY) &&
      this.isWalkablePoint(toX, toY) &&
      areaAt(this.grid, fromX, fromY) === areaAt(this.grid, toX, toY)
    )
  }

  hasClearance(x: number, y: number, halfWidth: number, halfHeight: number): boolean {
    return [-halfWidth, 0, halfWidth].every((dx) =>
      [-halfHeight, 0, halfHeight].every((dy) => this.isWalkablePoint(x + dx, y + dy)),
    )
  }

  isLineBlocked(from: MapPoint, to: MapPoint, shapes = this.shapes): boolean {
    return shapes.some((shape) => segmentHitsShape(shape, from, to))
  }

  /**
   * Returns a walkable point nearby, in the largest connected area of the map. If it finds none, returns the given
   * point (moved into the map), even if that point is blocked.
   */
  findApproachPoint(x: number, y: number): MapPoint {
    const point = this.clamp({ x, y })
    for (let radius = 0; radius <= approachReach; radius += approachStep)
      for (const [dx, dy] of approachSides) {
        const near = { x: point.x + dx * radius, y: point.y + dy * radius }
        if (this.isWalkablePoint(near.x, near.y) && areaAt(this.grid, near.x, near.y) === this.grid.mainArea)
          return near
      }
    return point
  }

  /** Returns a path's corners, including `start` and `goal`. If both are in one cell, returns only `goal`. */
  findPath(start: MapPoint, goal: MapPoint): MapPoint[] | null {
    const { columns } = this.grid
    const [from, to] = [start, goal].map(({ x, y }) => cellOf(y) * columns + cellOf(x))
    if (from === to) return [goal]
    this.searchPath ??= pathSearch(this.grid, this.room)
    const cells = this.searchPath(from!, to!)
    if (!cells) return null
    const centres = cells.map((cell) => ({ x: cellCentre(cell % columns), y: cellCentre(Math.floor(cell / columns)) }))
    return [start, ...simplifyPath(centres).slice(1, -1), goal]
  }
}
