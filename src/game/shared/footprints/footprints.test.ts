import { expect, test } from 'vitest'
import { footprintProgress } from './footprints'

test('an activity counts as tried only if its kind is known and its day is a whole number', () => {
  expect(footprintProgress({ fishing: 12, stocks: 3.5, gacha: null, scratch: 2 })).toEqual({ touched: 1, total: 29 })
  expect(footprintProgress(undefined)).toEqual({ touched: 0, total: 29 })
})
