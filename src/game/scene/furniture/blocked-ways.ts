/** Checks whether furniture cuts off the entrance, a door, a seat or another point that people must reach. */
import type { MapPoint, MapRect } from '../map/map-data'
import { areaAt, buildWalkGrid, cellCentre, cellSize } from '../map/walk-grid'

interface HomeGround {
  width: number
  height: number
  fixed: MapRect[] // walls and whatever can't be moved
  entrance: MapPoint
  requiredPoints: MapPoint[]
}

const ENTRANCE_REACH = 13 // px; the nearest free cell must be closer to the entrance than this

/** Returns a function that looks up whether a point's cell is covered. It is fast enough for every step of a drag. */
function coveredCells({ width, height }: HomeGround, rects: MapRect[]): (x: number, y: number) => boolean {
  const [columns, rows] = [Math.ceil(width / cellSize), Math.ceil(height / cellSize)]
  const covered = new Uint8Array(columns * rows)
  const first = (edge: number) => Math.max(0, Math.ceil(edge / cellSize - 0.5))
  const beyond = (edge: number, cells: number) => Math.max(0, Math.min(cells, Math.floor(edge / cellSize + 0.5)))
  for (const { x, y, width, height } of rects)
    for (let row = first(y); row < beyond(y + height, rows); row++)
      covered.fill(1, row * columns + first(x), row * columns + beyond(x + width, columns))
  return (x, y) => covered[Math.floor(y / cellSize) * columns + Math.floor(x / cellSize)] !== 0
}

/** Returns the first required point that is cut off; the entrance if nobody gets in; null if nothing is cut off. */
export function cutOffPoint(home: HomeGround, furniture: MapRect[] = []): MapPoint | null {
  const { width, height, fixed, entrance } = home
  const isFixed = coveredCells(home, fixed)
  const grid = buildWalkGrid(width, height, coveredCells(home, [...fixed, ...furniture]))
  let [start, nearest] = [-1, ENTRANCE_REACH]
  const [column, row] = [Math.floor(entrance.x / cellSize), Math.floor(entrance.y / cellSize)]
  for (let j = row - 2; j <= row + 2; j++)
    for (let i = column - 2; i <= column + 2; i++) {
      const [x, y] = [cellCentre(i), cellCentre(j)]
      const distance = Math.hypot(x - entrance.x, y - entrance.y)
      if (distance < nearest && areaAt(grid, x, y) >= 0) [start, nearest] = [areaAt(grid, x, y), distance]
    }
  if (start < 0) return entrance
  // Points within fixed things, such as a sleeper's place in a bed, needn't be reachable.
  return home.requiredPoints.find(({ x, y }) => !isFixed(x, y) && areaAt(grid, x, y) !== start) ?? null
}
