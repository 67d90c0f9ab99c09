import { expect, test } from 'vitest'
import { percentTone } from './percent-tone'

test('a progress bar warns below thirty percent', () => {
  expect([29, 30, 69, 70].map(percentTone)).toEqual(['cinnabar', 'gold', 'gold', 'jade'])
})
