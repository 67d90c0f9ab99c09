/*
 * Pins the routes that `findCommutePath` finds on the real road map, and the percent layout built
 * from them. Ways are listed in map pixels, so moving a node in `worldMapNodes` changes the
 * expected values.
 */
import { expect, test } from 'vitest'
import { type District, findCommutePath, worldMapLayout } from './city-map-layout'

test.each<[District, District, number[][]]>([
  [
    'residential',
    'downtown',
    [
      [290, 900],
      [480, 900],
      [480, 760],
      [810, 760],
    ],
  ],
  [
    'outdoor',
    'agriculture',
    [
      [1000, 1010],
      [1120, 1010],
      [1120, 900],
      [1370, 900],
    ],
  ],
  // Two routes are equally long; the northern one is taken.
  [
    'commercial',
    'outdoor',
    [
      [280, 320],
      [480, 320],
      [1120, 320],
      [1120, 760],
      [1120, 900],
      [1120, 1010],
      [1000, 1010],
    ],
  ],
  [
    'office',
    'residential',
    [
      [1290, 320],
      [1120, 320],
      [480, 320],
      [480, 760],
      [480, 900],
      [290, 900],
    ],
  ],
])('the shortest path between %s and %s is found in both directions', (from, to, way) => {
  expect(findCommutePath(from, to)).toEqual(way)
  // On a tie the way found first is kept. Both directions agree because `ne` is settled before the
  // rival crossing in each: at 840 against 970 px from `commercial`, at 810 against 1010 px from
  // `outdoor`.
  expect(findCommutePath(to, from)).toEqual(way.toReversed())
})

test('the map layout is in percent, and has a path between any two districts', () => {
  expect(worldMapLayout.positions['place:office']).toEqual({ x: 80.625, y: 28.57142857142857, icon: 'office' })
  // Each of the 6 districts has a path to the 5 others, and both directions are stored.
  expect(Object.keys(worldMapLayout.paths)).toHaveLength(30)
  expect(worldMapLayout.paths['place:office-place:downtown']?.at(-1)).toEqual([50.625, 67.85714285714286])
})
