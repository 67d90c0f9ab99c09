/*
 * Checks distances and hits on a rectangle and on an L-shaped polygon, whose notch lies inside its
 * bounding box but outside the shape.
 */
import { expect, test } from 'vitest'
import { distanceToShape, pointInShape, segmentHitsShape } from './collision-shapes'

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

// Expected distances are worked out by hand: (33, 24) is 3 right of and 4 below the corner (30,
// 20), hence 5.
test.each([
  ['on the far corner of a rectangle', box, 30, 20, 0],
  ['off the corner of a rectangle', box, 33, 24, 5],
  ['inside a polygon', hook, 5, 15, 0],
  ['on the closing edge of a polygon', hook, 0, 7, 0],
  ['on the lower edge of a polygon', hook, 5, 20, 0],
  ['in the notch of a polygon', hook, 14, 16, 4],
  ['beside a polygon, level with a corner', hook, -3, 10, 3],
])('distance and hit test are right for a point %s', (_, shape, x, y, distance) => {
  expect(distanceToShape(shape, x, y)).toBeCloseTo(distance)
  expect(pointInShape(shape, x, y)).toBe(distance === 0)
})

// The first line has both ends outside the hook, since (15, 15) lies in the notch, so the hit must
// come from crossing edges.
test.each([
  ['through a polygon hits it', hook, [-5, 15, 15, 15], true],
  ['through the notch of a polygon does not hit it', hook, [12, 25, 25, 12], false],
  ['that touches a corner hits the shape', box, [20, 30, 40, 10], true],
  ['that is level with an edge but ends before the shape does not hit it', box, [0, 10, 8, 10], false],
] as const)('hit test of a shape: a line %s', (_, shape, [x, y, toX, toY], hits) => {
  expect(segmentHitsShape(shape, { x, y }, { x: toX, y: toY })).toBe(hits)
})
