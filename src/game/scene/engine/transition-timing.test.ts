/*
 * Runs the card's timing in steps of 20 ms until it is over, and records when it covered the
 * canvas and whether it reported waiting.
 */
import { expect, test } from 'vitest'
import { advanceTiming, startTiming } from './transition-timing'

// A target that is ready at once lets the card leave at 300 + 1500 = 1800 ms, so it is gone at
// 2100. Otherwise it leaves at 5000 and is gone at 5300.
test.each([
  ['ready at once', 0, { covered: [300], waited: false, over: 2100 }],
  ['ready after 5 seconds', 5000, { covered: [300], waited: true, over: 5300 }],
])('the transition card covers the canvas until the new scene is ready (%s)', (_, readyAt, expected) => {
  const timing = startTiming()
  const seen = { covered: new Array<number>(), waited: false, over: 0 }
  for (let now = 20; !seen.over; now += 20) {
    const { alpha, hasJustCovered, waitingMs, isOver } = advanceTiming(timing, 20, now >= readyAt)
    if (hasJustCovered) seen.covered.push(now)
    if (waitingMs !== null) seen.waited = true
    if (isOver) seen.over = now
    expect(alpha === 1).toBe(now >= 300 && now <= expected.over - 300)
  }
  expect(seen).toEqual(expected)
})
