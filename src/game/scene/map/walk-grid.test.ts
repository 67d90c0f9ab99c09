import { expect, test } from 'vitest'
import { buildWalkGrid } from './walk-grid'

const gridOf = (...rows: string[]) =>
  buildWalkGrid(rows[0]!.length * 8, rows.length * 8, (x, y) => rows[Math.floor(y / 8)]![Math.floor(x / 8)] === '#')

test.each([
  ['nobody squeezes past a corner', ['.#.', '#..'], [0, -1, 1, -1, 1, 1], 1],
  ['of two areas of one size the first is the main one', ['.#.'], [0, -1, 1], 0],
  ['without ground there is no main area', ['##'], [-1, -1], -1],
])('%s', (_, rows, areas, mainArea) => {
  const grid = gridOf(...rows)
  expect([...grid.areas]).toEqual(areas)
  expect(grid.mainArea).toBe(mainArea)
})
