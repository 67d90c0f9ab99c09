/*
 * Pins down the size and frame numbers of every sheet cut from the source sheet, the packed
 * position of single frames, and the animation name that a suffix resolves to.
 */
import { expect, test } from 'vitest'
import { resolveCityAnimName } from './sheet-keys'
import { bundleFramePosition, bundleSheetLayout, bundleSourceFrames, type Bundle } from './sheet-layout'

/** Writes numbers as ranges: 1, 2, 3, 7, 8 as "1-3 7-8". */
const runsOf = (frames: number[]): string =>
  frames
    .map((frame, i) => (frames[i - 1] !== frame - 1 ? ` ${frame}` : frames[i + 1] === frame + 1 ? '' : `-${frame}`))
    .join('')
    .trim()

// The ranges of `base` hold 24 + 24 + 6 + 12 + 12 = 78 frames. At 32 to a row they need three
// rows, hence 3 × 64 = 192 pixels.
test.each<[Bundle, number, number, string]>([
  ['base', 1024, 192, '56-79 112-135 168-173 224-235 280-291'],
  ['phone', 384, 64, '336-347'],
  ['read', 384, 64, '392-397 406-411'],
  ['push_cart', 768, 64, '448-471'],
  ['pickup', 1024, 128, '504-551'],
  ['gift', 1024, 128, '560-599'],
  ['throw', 1024, 128, '672-727'],
  ['lift', 1024, 128, '616-671'],
  ['combat', 1024, 128, '784-807 840-863 1064-1075'],
  ['renovation', 768, 64, '728-751'],
])('the sprite strip "%s" is %i × %i pixels and holds the frames %s', (bundle, width, height, frames) => {
  expect(bundleSheetLayout(bundle)).toMatchObject({ width, height })
  expect(runsOf(bundleSourceFrames(bundle))).toBe(frames)
})

test('frames are packed on their sprite strip without the gaps of the source sheet', () => {
  // Frame 291 is the last of the 78, at index 77: column 13 of row 2, so 13 × 32 and 2 × 64.
  expect(bundleFramePosition('base', 291)).toEqual({ x: 416, y: 128 })
  expect(bundleFramePosition('combat', 1073)).toEqual({ x: 800, y: 64 })
  // 400 lies in the gap between 397 and 406.
  expect(() => bundleFramePosition('read', 400)).toThrow('city texture bundle read has no source frame 400')
})

test('an animation key is resolved to the longest animation name that matches', () => {
  // `lift_loop_right` also starts with `lift_`, so it resolves correctly only if longer names are
  // tried first.
  const endings = ['lift_loop_right', 'lift_up', 'sit2_left', 'sleep_single', 'phone_away']
  expect(endings.map(resolveCityAnimName)).toEqual(['lift_loop', 'lift', 'sit2', 'sleep', 'phone'])
  expect(() => resolveCityAnimName('liftx')).toThrow('unknown city character animation suffix: liftx')
})
