import { expect, test } from 'vitest'
import { distanceToShape, pointInShape } from './collision-shapes'

const box = { x: 10, y: 10, width: 20, height: 10 }
const hook = {
  polygon: [
    [0, 0],
    [20, 0],
    [20, 10],
    [10, 10],
    [10, 20],
    [0, 20],
  ].map(([x, y]) => ({ x: x!, y: y! })),
}

test.each([
  ['on the far corner of a rectangle', box, 30, 20, 0],
  ['off its corner', box, 33, 24, 5],
  ['inside a polygon', hook, 5, 15, 0],
  ['on the edge that closes it', hook, 0, 7, 0],
  ['on its lower edge', hook, 5, 20, 0],
  ['in its notch', hook, 14, 16, 4],
  ['level with a corner', hook, -3, 10, 3],
])('a point %s', (_, shape, x, y, distance) => {
  expect(distanceToShape(shape, x, y)).toBeCloseTo(distance)
  expect(pointInShape(shape, x, y)).toBe(distance === 0)
})
