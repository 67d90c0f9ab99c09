import { expect, test } from 'vitest'
import { placePeek } from './peek-placement'

test.each([
  ['near the top it opens below', 200, 40, 800, { side: 'below', left: 80, top: 62, arrowLeft: 120 }],
  ['where it fits it opens above', 200, 300, 800, { side: 'above', top: 78 }],
  ['at the left edge its arrow stays on the card', 5, 700, 800, { left: 12, arrowLeft: 14 }],
  ['at the right edge too', 374, 700, 800, { left: 123, arrowLeft: 226 }],
  ['in a low frame it scrolls, inside the frame', 200, 60, 150, { side: 'below', maxHeight: 96, top: 42 }],
])('%s', (_, x, y, height, expected) => {
  expect(placePeek({ x, y }, { width: 375, height }, 200)).toMatchObject(expected)
})

test.each([
  [400, { side: 'above', top: 78 }],
  [300, { side: 'below', top: 322 }],
])('it does not lie over who stands at %i', (y, expected) => {
  expect(placePeek({ x: 200, y, height: 100 }, { width: 375, height: 800 }, 200)).toMatchObject(expected)
})
