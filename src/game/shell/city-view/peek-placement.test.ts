import { expect, test } from 'vitest'
import { placePeek } from './peek-placement'

test.each([
  ['opens below the resident near the top edge', 200, 40, 800, { side: 'below', left: 80, top: 62, arrowLeft: 120 }],
  ['opens above the resident where it fits', 200, 300, 800, { side: 'above', top: 78 }],
  ['keeps its arrow inside the card at the left edge of the window', 5, 700, 800, { left: 12, arrowLeft: 14 }],
  ['keeps its arrow inside the card at the right edge of the window', 374, 700, 800, { left: 123, arrowLeft: 226 }],
  ['has a limited height in a short window', 200, 60, 150, { side: 'below', maxHeight: 96, top: 42 }],
])('the resident preview %s', (_, x, y, height, expected) => {
  expect(placePeek({ x, y }, { width: 375, height }, 200)).toMatchObject(expected)
})

test.each([
  [400, { side: 'above', top: 78 }],
  [300, { side: 'below', top: 322 }],
])('the resident preview does not cover a resident standing at y = %i', (y, expected) => {
  expect(placePeek({ x: 200, y, height: 100 }, { width: 375, height: 800 }, 200)).toMatchObject(expected)
})
