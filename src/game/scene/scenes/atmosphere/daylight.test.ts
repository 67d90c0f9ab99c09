/*
 * Checks the tint of a scene and what is derived from it: the light on the picture, the lamps'
 * brightness and the darkness of windows. Plain primary-like colours stand for the tokens, so that
 * a mixed colour can be worked out by hand; an unlisted token is white.
 */
import '../../actor/testing/blank-canvas' // first: the engine draws as soon as it is imported
import { expect, test } from 'vitest'
import { darknessOutside, lightOf, parseClockHours, sceneTint } from './daylight'
import { lampBrightness } from './lamps'

const colours: Record<string, number> = { night: 0x000080, dawn: 0x800000, rain: 0x008000, storm: 0x3a0080 }
const colourOf = (token: string) => colours[token.replace('--px-atmos-', '')] ?? 0xffffff

// At 05:45 the time is halfway between the keyframes at 5 and 6.5, so colour and alpha are the
// means of night and dawn. At 23:00 the storm's share is 0.16 / 0.58, which turns red 0x3a into
// 0x10. 25:00 is past the last keyframe and fog has no tint.
test.each([
  ['00:00', 'sunny', true, 0x000080, 0.42],
  ['05:45', null, true, 0x400040, 0.3],
  ['12:00', 'rainy', true, 0x008000, 0.08],
  ['12:00', 'rainy', false, 0x008000, 0.04],
  ['23:00', 'stormy', true, 0x100080, 0.58],
  ['25:00', 'foggy', true, 0xffffff, 0],
])('the scene has the right tint at %s, weather: %s, outdoors: %s', (clock, weather, outdoor, color, alpha) => {
  expect(sceneTint(parseClockHours(clock)!, weather, outdoor, colourOf)).toEqual({
    color,
    alpha: expect.closeTo(alpha),
  })
})

test('an invalid time of day is parsed as null', () => {
  expect([null, '', '12', '12:xx'].map(parseClockHours)).toEqual([null, null, null, null])
})

test('a white tint does not change the light, and a night tint makes it bluer', () => {
  expect(lightOf({ color: 0xffffff, alpha: 0.1 })).toBe(0xffffff)
  const night = lightOf({ color: 0x232a52, alpha: 0.42 })
  expect((night & 0xff) - (night >> 16)).toBeGreaterThan(40)
})

test('lamps are off on a rainy day, dim in a storm and at dusk, and at full brightness at night', () => {
  const lamps = (hours: number, weather: string) => lampBrightness(sceneTint(hours, weather, true, colourOf))
  const dim = expect.toSatisfy((brightness: number) => brightness > 0.1 && brightness < 0.5)
  // The alphas are 0.08, 0.16, 0.2 and 0.58, which give 0, about 0.19, about 0.31 and, clamped, 1.
  expect([lamps(12, 'rainy'), lamps(12, 'stormy'), lamps(18.5, 'sunny'), lamps(23, 'stormy')]).toEqual([0, dim, dim, 1])
})

test.each([true, false])('windows darken in a storm, at dusk and at night (outdoor scene: %s)', (outdoor) => {
  const dark = (hours: number, weather: string) =>
    darknessOutside(sceneTint(hours, weather, outdoor, colourOf), outdoor)
  const dim = expect.toSatisfy((darkness: number) => darkness > 0.3 && darkness < 0.6)
  expect([dark(12, 'sunny'), dark(12, 'stormy'), dark(18.5, 'sunny'), dark(23, 'stormy')]).toEqual([0, dim, dim, 1])
})
