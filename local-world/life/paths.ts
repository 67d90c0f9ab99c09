/** How far it is from one spot of a map to another, round whatever stands between them. */
import { readFileSync } from 'node:fs'
import { buildWalkGrid, cellCentre, cellSize, isInAnyShape, type WalkGrid } from '@/game/scene/map/walk-grid'
import { mapFile, spotsOf, type Spot } from './maps'

interface Ground {
  grid: WalkGrid
  lengths: Map<string, number> // of the paths measured so far
}

const grounds = new WeakMap<Spot[], Ground>() // a map that is drawn anew has new spots

/** In px, along rows and columns: never less than the scene walks, which cuts corners. Null while the map is drawn. */
export function pathLength(map: string, from: Spot, to: Spot): number | null {
  const ground = groundOf(map)
  if (!ground) return null
  const { grid, lengths } = ground
  const cellOf = (spot: Spot) => nearestCell(grid, spotsOf(map).find(({ name }) => name === spot.approach) ?? spot)
  const path = [`${from.x},${from.y}`, `${to.x},${to.y}`].toSorted().join(' ')
  const length = lengths.get(path) ?? steps(grid, cellOf(from), cellOf(to)) * cellSize
  lengths.set(path, length)
  return length
}

/** Whether somebody can walk there and stand. */
export function isOpenGround(map: string, point: Point): boolean {
  const grid = groundOf(map)?.grid
  return grid !== undefined && grid.areas[cellAt(grid, point)] === grid.mainArea
}

type Point = Pick<Spot, 'x' | 'y'>

const cellAt = ({ columns }: WalkGrid, { x, y }: Point) =>
  x < 0 || x >= columns * cellSize ? -1 : Math.floor(y / cellSize) * columns + Math.floor(x / cellSize)

function groundOf(map: string): Ground | null {
  const spots = spotsOf(map)
  const ground = grounds.get(spots) ?? readGround(map)
  if (ground) grounds.set(spots, ground)
  return ground
}

function readGround(map: string): Ground | null {
  try {
    const picture = readFileSync(mapFile(map, 'background.png'))
    const [width, height] = [picture.readUInt32BE(16), picture.readUInt32BE(20)] // as its header says
    const shapes = JSON.parse(readFileSync(mapFile(map, 'collisions.json'), 'utf8'))
    return { grid: buildWalkGrid(width, height, isInAnyShape(shapes)), lengths: new Map() }
  } catch {
    return null
  }
}

function nearestCell(grid: WalkGrid, { x, y }: Point): number {
  const { columns, areas, mainArea } = grid
  if (areas[cellAt(grid, { x, y })] === mainArea) return cellAt(grid, { x, y })
  let [nearest, least] = [0, Infinity]
  for (let cell = 0; cell < areas.length; cell++) {
    const far = (cellCentre(cell % columns) - x) ** 2 + (cellCentre(Math.floor(cell / columns)) - y) ** 2
    if (areas[cell] === mainArea && far < least) [nearest, least] = [cell, far]
  }
  return nearest
}

function steps({ columns, areas, mainArea }: WalkGrid, from: number, to: number): number {
  const far = new Int32Array(areas.length).fill(-1)
  const reached = [from]
  far[from] = 0
  function reach(cell: number, beside: number) {
    if (cell < 0 || cell >= areas.length || areas[cell] !== mainArea || far[cell] !== -1) return
    far[cell] = far[beside]! + 1
    reached.push(cell)
  }
  for (const cell of reached) {
    if (cell === to) break
    const column = cell % columns
    reach(cell - columns, cell)
    reach(cell + columns, cell)
    if (column) reach(cell - 1, cell)
    if (column + 1 < columns) reach(cell + 1, cell)
  }
  return far[to]!
}
