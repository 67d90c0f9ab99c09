/** Whether somebody can still walk everywhere in a home once its furniture stands. */
import type { MapPoint, MapRect } from './map-data'
import { areaAt, buildWalkGrid, cellCentre, cellSize, isInAnyShape } from './walk-grid'

export interface HomeGround {
  width: number
  height: number
  fixed: MapRect[] // walls and whatever can't be moved
  entrance: MapPoint
  requiredPoints: MapPoint[]
}

const ENTRANCE_REACH = 13 // px from the entrance to the first free cell

/** The first required point that is cut off, the entrance itself when nobody gets in, else null. */
export function cutOffPoint(home: HomeGround, furniture: MapRect[] = []): MapPoint | null {
  const { width, height, fixed, entrance } = home
  const bare = buildWalkGrid(width, height, isInAnyShape(fixed))
  const grid = buildWalkGrid(width, height, isInAnyShape([...fixed, ...furniture]))
  let [start, nearest] = [-1, ENTRANCE_REACH]
  const [column, row] = [Math.floor(entrance.x / cellSize), Math.floor(entrance.y / cellSize)]
  for (let j = row - 2; j <= row + 2; j++)
    for (let i = column - 2; i <= column + 2; i++) {
      const [x, y] = [cellCentre(i), cellCentre(j)]
      const distance = Math.hypot(x - entrance.x, y - entrance.y)
      if (distance < nearest && areaAt(grid, x, y) >= 0) [start, nearest] = [areaAt(grid, x, y), distance]
    }
  if (start < 0) return entrance
  // What lies within fixed things, such as a sleeper on a bed, is not walked to.
  return home.requiredPoints.find(({ x, y }) => areaAt(bare, x, y) >= 0 && areaAt(grid, x, y) !== start) ?? null
}
