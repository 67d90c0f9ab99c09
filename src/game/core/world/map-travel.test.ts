/*
 * Checks how a fraction of a path's length becomes a map point with a direction, and how riders at
 * one point are spread. Paths are in percent of the map, expected points in pixels.
 */
import { expect, test } from 'vitest'
import type { MapPoint } from './city-map-layout'
import { jitterPosition, pointAlongPath } from './map-travel'

// prettier-ignore
const corner: MapPoint[] = [[0, 0], [0, 10], [10, 10]] // 112 px down, 160 px to the right

// The corner path is 272 px long, so 0.25 is 68 px down. Reversed, 0.5 is 136 px to the left, from
// 160 to 24.
test.each<[MapPoint[], number, object | null]>([
  [[], 0.5, null],
  [[[10, 20]], 0.5, { x: 160, y: 224, direction: 'down' }],
  [corner, 0.25, { x: 0, y: 68, direction: 'down' }],
  [corner, 2, { x: 160, y: 112, direction: 'right' }],
  [corner, NaN, { x: 0, y: 0, direction: 'down' }],
  [[...corner].reverse(), 0.5, { x: 24, y: 112, direction: 'left' }],
])('the position on the path %j at the fraction %d of its length is %j', (path, fraction, point) => {
  expect(pointAlongPath(path, fraction)).toEqual(point)
})

test('residents on the same ride are shown slightly apart, and within the map', () => {
  // The y of 1120 is just past the last allowed pixel, 1119, so this also tests the clamping.
  const riders = [...'abcdefgh'].map((id) => jitterPosition({ x: 100, y: 1120, direction: 'up' }, `role:${id}`))
  expect(new Set(riders.map(({ x }) => x)).size).toBe(8)
  expect(riders.every(({ x, y, direction }) => Math.abs(x - 100) <= 4 && y <= 1119 && direction === 'up')).toBe(true)
})
