/*
 * Tries furniture in a small home and checks which point, if any, `cutOffPoint` reports as lost.
 */
import { expect, test } from 'vitest'
import { cutOffPoint } from './blocked-ways'

const [entrance, sleeper, door] = [
  { x: 20, y: 20 },
  { x: 60, y: 8 },
  { x: 110, y: 30 },
]
const bed = { x: 48, y: 0, width: 24, height: 16 }
const home = { width: 120, height: 48, fixed: [bed], entrance, requiredPoints: [sleeper, door] }

test.each([
  ['a point on a bed need not be reachable', [], null],
  ['a wardrobe across the room cuts off the door', [{ x: 80, y: 0, width: 16, height: 48 }], door],
  ['a small stool on the entrance does not block it', [{ x: 18, y: 18, width: 4, height: 4 }], null],
  ['a large table over the entrance blocks it', [{ x: 4, y: 4, width: 32, height: 32 }], entrance],
])('%s', (_, furniture, lost) => {
  // `toBe` compares identity, so the result must be the home's own point object, not a copy with
  // equal coordinates.
  expect(cutOffPoint(home, furniture)).toBe(lost)
})
