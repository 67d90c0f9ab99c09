import { expect, test } from 'vitest'
import { footprintProgress } from './footprints'

test('only a whole day under a kind of the table counts as tried', () => {
  expect(footprintProgress({ fishing: 12, stocks: 3.5, gacha: null, scratch: 2 })).toEqual({ touched: 1, total: 29 })
  expect(footprintProgress(undefined)).toEqual({ touched: 0, total: 29 })
})
