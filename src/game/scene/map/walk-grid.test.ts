/*
 * Draws small grids as text and compares the connected areas built from them.
 */
import { expect, test } from 'vitest'
import { buildWalkGrid } from './walk-grid'

/**
 * One character is one cell of 8 px. Cells are probed at their centre: column 1 at x = 12, and
 * floor(12 / 8) = 1.
 */
const gridOf = (...rows: string[]) =>
  buildWalkGrid(rows[0]!.length * 8, rows.length * 8, (x, y) => rows[Math.floor(y / 8)]![Math.floor(x / 8)] === '#')

test.each([
  ['cells of the walk grid that touch only at a corner are not connected', ['.#.', '#..'], [0, -1, 1, -1, 1, 1], 1],
  ['the first of two equally large areas of the walk grid is the main area', ['.#.'], [0, -1, 1], 0],
  ['a walk grid without free cells has no main area', ['##'], [-1, -1], -1],
])('%s', (_, rows, areas, mainArea) => {
  const grid = gridOf(...rows)
  expect([...grid.areas]).toEqual(areas)
  expect(grid.mainArea).toBe(mainArea)
})
