/*
 * Checks how the picker steps through options, which looks can be drawn at random, when
 * neighbouring looks are preloaded, and how the preview walks. Looks start from a new draft's
 * appearance and go through rows that `lookRows` builds from the real catalogue. Both preload
 * functions are mocks, and the timer test reads the calls that one of them recorded.
 */
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { savePlayerLocale } from '@/app/messages/catalogue'
import type { Appearance } from '@/game/core/world/records'
import { hairstyleLabel } from '@/game/sprites/looks/hairstyle-label'
import { preloadPortraitLayers } from '@/game/sprites/portraits/portraits'
import { newDraft } from '../roles/resident-draft'
import AppearancePickerStepper from './AppearancePickerStepper.vue'
import { isOfferedLook, lookRows, neighbourLooks, stepLook } from './look-rows'
import { randomLook } from './random-look'
import { strollPose } from './stroll'

vi.mock('@/game/sprites/portraits/full-body', async (importOriginal) => ({
  ...(await importOriginal<object>()),
  preloadBaseLayers: vi.fn(async () => {}),
}))
vi.mock('@/game/sprites/portraits/portraits', async (importOriginal) => ({
  ...(await importOriginal<object>()),
  preloadPortraitLayers: vi.fn(async () => {}),
}))

const plain = newDraft().appearance
/**
 * A row keeps the index of the look it was built from, so it has to be built anew after a step.
 */
const rowOf = (look: Appearance, part: keyof Appearance) => lookRows(look).find((row) => row.part === part)!

beforeEach(() => savePlayerLocale('en'))
afterEach(() => vi.useRealTimers())

test.each<[string, keyof Appearance, Partial<Appearance>, 1 | -1, Partial<Appearance>, string]>([
  ['a step back from the first option selects the last one', 'skin', {}, -1, { skin: 9 }, '09 / 9'],
  ['a step forward from the last option selects the first one', 'eyes', { eyes: 7 }, 1, {}, '01 / 7'],
  ['a new outfit gets its first colour', 'outfit_style', { outfit_variant: 2 }, 1, { outfit_style: 2 }, '02 / 31'],
  ['outfits 31 and 32 are not offered', 'outfit_style', { outfit_style: 30 }, 1, { outfit_style: 33 }, '31 / 31'],
  ['accessories end with "None"', 'accessory_style', { accessory_style: 19, accessory_variant: 2 }, 1, {}, 'None / 19'],
])('appearance picker: %s', (_, part, from, by, to, value) => {
  const before = { ...plain, ...from }
  // In the first case, the index goes from 0 to (0 - 1 + 9) % 9 = 8, which is skin 9.
  const after = stepLook(before, rowOf(before, part), by)
  expect([after, rowOf(after, part).value]).toEqual([{ ...plain, ...to }, value])
})

test('a random appearance has only options that the picker offers, also after one more step in the picker', () => {
  const looks = Array.from({ length: 200 }, randomLook)
  expect([...looks, ...looks.flatMap(neighbourLooks)].filter((look) => !isOfferedLook(look))).toEqual([])
  // Eight rows in two directions give 16 neighbours. Without an accessory, its colour row has no
  // options, which leaves 7 * 2 = 14. Among 200 looks, both kinds are practically certain to
  // occur.
  expect(new Set(looks.map((look) => neighbourLooks(look).length))).toEqual(new Set([14, 16]))
})

test('a hairstyle or hair colour without a label throws an error', () => {
  expect(() => hairstyleLabel(99, 1)).toThrow('Unknown hairstyle 99')
  expect(() => hairstyleLabel(1, 99)).toThrow('Unknown hair color 1/99')
})

test('the appearance picker preloads the neighbouring options only 80 ms after the last click', async () => {
  vi.useFakeTimers()
  const picker = mount(AppearancePickerStepper, {
    props: {
      modelValue: Object.freeze(plain),
      gender: 'male',
      'onUpdate:modelValue': (look: Appearance): Promise<void> => picker.setProps({ modelValue: look }),
    },
    global: { stubs: { LookPreview: true, LayerSwatch: true } },
  })
  expect(picker.findAll('[aria-label="Accessory colour"] button:disabled')).toHaveLength(2)
  // Each press restarts the 80 ms timer, so waits of 79 ms never let it fire. Three presses
  // forward lead from skin 1 to skin 4.
  for (let presses = 0; presses < 3; presses++) {
    await picker.findAll('[aria-label=Skin] button')[1]?.trigger('click')
    await vi.advanceTimersByTimeAsync(79)
  }
  expect(preloadPortraitLayers).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  const loaded = vi.mocked(preloadPortraitLayers).mock.calls.map(([look]) => look)
  expect(loaded).toEqual(neighbourLooks({ ...plain, skin: 4 }))
})

test('the walk animation of the preview loops without a jump', () => {
  // 600 ticks of 1/20 s cover 30 s, and a round takes 12 s, so the seam is crossed twice. At 38
  // pixels a second, a tick moves 1.9 pixels, which rounding turns into at most 2.
  const places = Array.from({ length: 600 }, (_, tick) => strollPose(tick / 20).x)
  const strides = places.slice(1).map((x, tick) => Math.abs(x - places[tick]!))
  expect(Math.max(...strides)).toBe(2)
})
