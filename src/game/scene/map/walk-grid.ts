/** Divides a scene's ground into cells, walkable or not, and finds out which of them are connected. */
import { pointInShape } from './collision-shapes'
import type { CollisionShape } from './map-data'

export const cellSize = 8
export const collisionClearance = 12 // px that paths keep from walls and furniture where there is room

export interface WalkGrid {
  columns: number
  rows: number
  areas: Int32Array // for each cell, the number of its connected area; -1 where nobody can walk
  mainArea: number // the number of the largest area; -1 if there is none
}

export const cellCentre = (cell: number): number => cell * cellSize + cellSize / 2

export function buildWalkGrid(
  width: number,
  height: number,
  isBlocked: (x: number, y: number) => boolean = () => false,
): WalkGrid {
  const [columns, rows] = [Math.ceil(width / cellSize), Math.ceil(height / cellSize)]
  const areas = new Int32Array(columns * rows)
  for (let row = 0; row < rows; row++)
    for (let column = 0; column < columns; column++)
      areas[row * columns + column] = isBlocked(cellCentre(column), cellCentre(row)) ? -1 : -2

  const sizes: number[] = []
  for (let start = 0; start < areas.length; start++) {
    if (areas[start] !== -2) continue
    const found: number[] = []
    const visit = (cell: number) => {
      if (areas[cell] !== -2) return
      areas[cell] = sizes.length
      found.push(cell)
    }
    visit(start)
    // Straight steps are enough: diagonal ones are allowed only where two straight ones lead to the same cell.
    for (let i = 0; i < found.length; i++) {
      const cell = found[i]!
      const column = cell % columns
      visit(cell - columns)
      visit(cell + columns)
      if (column > 0) visit(cell - 1)
      if (column < columns - 1) visit(cell + 1)
    }
    sizes.push(found.length)
  }
  return { columns, rows, areas, mainArea: sizes.length ? sizes.indexOf(Math.max(...sizes)) : -1 }
}

export const isInAnyShape = (shapes: CollisionShape[]) => (x: number, y: number) =>
  shapes.some((shape) => pointInShape(shape, x, y))

export function areaAt({ columns, rows, areas }: WalkGrid, x: number, y: number): number {
  const [column, row] = [Math.floor(x / cellSize), Math.floor(y / cellSize)]
  return column < 0 || row < 0 || column >= columns || row >= rows ? -1 : areas[row * columns + column]!
}
