/*
 * Checks that the supermarket's computed trade follows the clock, by adding up what supplyDays
 * reports for the stocked wares at chosen moments.
 */
import { expect, test } from 'vitest'
import { WARES } from '../../catalogue/businesses/market'
import { DAY } from '../../ground/game-time'
import { newWorld, settledWorld } from '../../life/new-city'
import { sum } from '../console/sums'
import { supplyDays } from './goods-market'

test("the supermarket has no trade before the first resident arrives, and about half of the day's trade by noon", () => {
  const tradeOf = (world = newWorld('w1', '新城', 'zh'), day = 1) =>
    sum(
      WARES.filter(({ stocked }) => stocked).flatMap((ware) => supplyDays(world, ware, [day])),
      ({ sold, stocked_in }) => sold + stocked_in,
    )
  // An empty ledger has no opening time, so the traded part of day 1 is 0.
  expect(tradeOf()).toBe(0)

  const { world } = settledWorld('w1', '柳岸', 'zh', 3)
  const at = (time: number, day: number) => tradeOf(Object.assign(world, { time }), day)
  expect(at(3 * DAY, 2)).toBe(0)
  // Day 4 runs from 3 to 4 days of game time, so 3.5 is its noon.
  const [early, noon, whole] = [3.01, 3.5, 4].map((days) => at(days * DAY, 4))
  expect(early! / whole!).toBeLessThan(0.1)
  expect(noon! / whole!).toBeGreaterThan(0.3)
  expect(noon! / whole!).toBeLessThan(0.7)
})
