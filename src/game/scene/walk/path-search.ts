/** A* over the walk grid. Cells are numbered row by row. */
import type { MapPoint } from '../map/map-data'
import { collisionClearance, type WalkGrid } from '../map/walk-grid'

const straightCost = 10
const diagonalCost = 14
const nearCollisionCost = 8
const turnCost = 6 // without it, paths would often switch between straight and diagonal steps

const stepsX = [0, 0, -1, 1, -1, 1, -1, 1]
const stepsY = [-1, 1, 0, 0, -1, -1, 1, 1]

function push(heap: number[], value: number): void {
  let at = heap.length
  for (let parent = (at - 1) >> 1; at > 0 && heap[parent]! > value; parent = (at - 1) >> 1) {
    heap[at] = heap[parent]!
    at = parent
  }
  heap[at] = value
}

function pop(heap: number[]): number {
  const least = heap[0]!
  const value = heap.pop()!
  if (!heap.length) return least
  let at = 0
  for (let child = 1; child < heap.length; child = 2 * at + 1) {
    if (child + 1 < heap.length && heap[child + 1]! < heap[child]!) child++
    if (heap[child]! >= value) break
    heap[at] = heap[child]!
    at = child
  }
  heap[at] = value
  return least
}

/**
 * Returns, for each cell, a bit mask of the steps allowed from it. Diagonal steps must not cut a corner. The first walk in
 * a place waits for this, so it uses plain loops and creates no array for a cell.
 */
function stepsFrom({ columns, rows, areas }: WalkGrid): Uint8Array {
  const steps = new Uint8Array(areas.length)
  for (let cell = 0; cell < areas.length; cell++) {
    const column = cell % columns
    const row = (cell - column) / columns
    for (let step = 0; step < stepsX.length; step++) {
      const toColumn = column + stepsX[step]!
      const toRow = row + stepsY[step]!
      if (toColumn < 0 || toRow < 0 || toColumn >= columns || toRow >= rows) continue
      const isFree =
        areas[toRow * columns + toColumn]! >= 0 &&
        areas[row * columns + toColumn]! >= 0 &&
        areas[toRow * columns + column]! >= 0
      if (isFree) steps[cell]! |= 1 << step
    }
  }
  return steps
}

/**
 * Creates the tables for a map once, and returns a function that searches the path for each walk. The path consists of
 * the cells from `start` to `goal`, both included. It avoids cells near walls and furniture, unless the detour
 * would be long. `room` is each cell's distance to them, in px.
 */
export function pathSearch(grid: WalkGrid, room: Float32Array) {
  const { columns, areas } = grid
  const cells = areas.length
  const steps = stepsFrom(grid)
  const costs = new Uint32Array(cells)
  const cameBy = new Int8Array(cells) // the step that led into a cell
  const settled = new Uint8Array(cells)

  return (start: number, goal: number): number[] | null => {
    if (areas[start]! < 0 || areas[start] !== areas[goal]) return null
    const [goalColumn, goalRow] = [goal % columns, Math.floor(goal / columns)]
    const open = [start] // each entry is estimated cost × cells + cell, so the cheapest comes first
    costs.fill(-1) // a Uint32Array turns -1 into its largest number, which means that a cell is not reached yet
    settled.fill(0)
    costs[start] = 0

    while (open.length && !settled[goal]) {
      const cell = pop(open) % cells
      if (settled[cell]) continue
      settled[cell] = 1
      for (let step = 0; step < stepsX.length; step++) {
        const next = cell + stepsY[step]! * columns + stepsX[step]!
        if (!(steps[cell]! & (1 << step)) || settled[next]) continue
        const cost =
          costs[cell]! +
          (step < 4 ? straightCost : diagonalCost) +
          (room[next]! < collisionClearance ? nearCollisionCost : 0) +
          (cell === start || cameBy[cell] === step ? 0 : turnCost)
        if (cost >= costs[next]!) continue
        costs[next] = cost
        cameBy[next] = step
        const across = Math.abs(goalColumn - (next % columns))
        const down = Math.abs(goalRow - Math.floor(next / columns))
        const rest = straightCost * Math.max(across, down) + (diagonalCost - straightCost) * Math.min(across, down)
        push(open, (cost + rest) * cells + next)
      }
    }

    const path = [goal]
    for (let cell = goal; cell !== start; path.push(cell))
      cell -= stepsY[cameBy[cell]!]! * columns + stepsX[cameBy[cell]!]!
    return path.reverse()
  }
}

/** Removes the points at which a path goes straight on. `points` must have one point for each cell of the path. */
export function simplifyPath(points: MapPoint[]): MapPoint[] {
  return points.filter((point, index) => {
    const [before, after] = [points[index - 1], points[index + 1]]
    if (!before || !after) return true
    return point.x - before.x !== after.x - point.x || point.y - before.y !== after.y - point.y
  })
}
