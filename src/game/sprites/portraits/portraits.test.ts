import { mount, type VueWrapper } from '@vue/test-utils'
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { h, ref, type Component } from 'vue'
import { AssetMissingError } from '@/app/telemetry/fault-or-environment'
import type { Appearance } from '@/game/core/world/records'
import { fakeBrowser, filesOn, gate, placesOn, settle, until, type FakeBrowser } from '../testing/browser'
import { lookOf } from '../testing/engine'
import { renderIdlePreview } from './full-body'
import PixelFullBody from './PixelFullBody.vue'
import PixelPortrait from './PixelPortrait.vue'
import { renderPortraitCanvas } from './portraits'

let browser: FakeBrowser
beforeEach(() => {
  browser = fakeBrowser()
})

test('a portrait is composed once, and each caller gets its own canvas', async () => {
  const look = lookOf({ accessory_style: 15, accessory_variant: 2 })
  const [one, other] = await Promise.all([
    renderPortraitCanvas(look),
    renderPortraitCanvas({ ...look, outfit_style: 2 }),
  ])
  expect(one).not.toBe(other)
  expect(browser.asked).toHaveLength(4)
  expect(filesOn(other)).toEqual([
    'PG_Skin_32x32_1.png',
    'PG_Eyes_32x32_01.png',
    'PG_Hairstyle_01_32x32_1.png',
    'PG_Accessory_15_Glasses_32x32_2.png',
  ])
})

test('a portrait leaves out an accessory that is worn on the back', async () => {
  expect(filesOn(await renderPortraitCanvas(lookOf({ accessory_style: 2, accessory_variant: 1 })))).toHaveLength(3)
})

test('a full-body preview shows the first idle frame of every layer', async () => {
  const [front, back] = [await renderIdlePreview(lookOf()), await renderIdlePreview(lookOf(), 'up')]
  expect(placesOn(front)).toEqual(Array.from({ length: 4 }, () => [576, 0, 32, 64, 0, 0, 32, 64]))
  expect(placesOn(back)[0]?.[0]).toBe(192)
})

test('a portrait that is framed to its content is centred and as large as fits', async () => {
  const portrait = mount(PixelPortrait, { props: { appearance: lookOf(), framing: 'content' } })
  await until(() => expect(placesOn(portrait.find('canvas').element)).toEqual([[10, 20, 20, 30, 7, 1, 24, 36]]))
})

test('a portrait is cropped at a default position if the browser returns random pixel data', async () => {
  const { getContext } = HTMLCanvasElement.prototype
  const noise = { data: new Uint8ClampedArray(64 * 64 * 4).fill(7), width: 64 }
  Object.assign(HTMLCanvasElement.prototype, {
    getContext(this: HTMLCanvasElement) {
      return Object.assign(getContext.call(this, '2d')!, { getImageData: () => noise })
    },
  })
  const portrait = mount(PixelPortrait, { props: { appearance: lookOf(), framing: 'content' } })
  await until(() => expect(placesOn(portrait.find('canvas').element)).toEqual([[8, 14, 48, 50, 1, 1, 35, 36]]))
})

test('a portrait is cleared at once when its appearance changes', async () => {
  const portrait = mount(PixelPortrait, { props: { appearance: lookOf({ hair_style: 17 }) } })
  const files = () => filesOn(portrait.find('canvas').element)
  await until(() => expect(files()).not.toEqual([]))
  browser.answer('Hairstyle_18', gate().opened)
  await portrait.setProps({ appearance: lookOf({ hair_style: 18 }) })
  expect(files()).toEqual([])
})

describe.each<[string, Component]>([
  ['a portrait', PixelPortrait],
  ['a full-body picture', PixelFullBody],
])('%s', (_, component) => {
  function show(hair_style: number) {
    const appearance = ref<Appearance | null>(lookOf({ hair_style }))
    const errorHandler = vi.fn()
    const view = mount(() => h('div', h(component, { appearance: appearance.value })), {
      global: { config: { errorHandler } },
    })
    return { appearance, errorHandler, view }
  }
  /** Returns the number of the hair style that is shown, or 'silhouette'. */
  const shownBy = (view: VueWrapper) =>
    view.find('svg').exists() ? 'silhouette' : /Hairstyle_(\d+)/.exec(filesOn(view.find('canvas').element).join())?.[1]

  test.each([
    ['arrives', 10, 'picture'],
    ['fails', 16, 'offline'],
  ])('shows the latest look, even if the image of an earlier look %s afterwards', async (_, earlier, outcome) => {
    const slow = gate()
    browser.answer(
      `Hairstyle_${earlier}`,
      slow.opened.then(() => outcome),
    )
    const { appearance, view } = show(earlier)
    appearance.value = lookOf({ hair_style: 11 })
    await until(() => expect(shownBy(view)).toBe('11'))
    slow.open()
    await settle()
    expect(shownBy(view)).toBe('11')
    appearance.value = null
    await until(() => expect(shownBy(view)).toBe('silhouette'))
  })

  test('is replaced by a silhouette if an image is missing, and drawn again at the next change', async () => {
    browser.answer('Hairstyle_13', 'missing')
    const { appearance, errorHandler, view } = show(12)
    await until(() => expect(shownBy(view)).toBe('12'))
    appearance.value = lookOf({ hair_style: 13 })
    await until(() => expect(shownBy(view)).toBe('silhouette'))
    expect(errorHandler.mock.calls[0]?.[0]).toBeInstanceOf(AssetMissingError)
    appearance.value = lookOf({ hair_style: 14 })
    await until(() => expect(shownBy(view)).toBe('14'))
  })

  test.each([
    ['once the browser is online again', 15, () => window.dispatchEvent(new Event('online'))],
    ['some time after a failure, even if the browser was never offline', 25, () => browser.runOutOfTime()],
  ])('is drawn %s', async (_, hair, pass) => {
    browser.answer(`Hairstyle_${hair}`, 'offline', 3)
    const { errorHandler, view } = show(hair)
    await until(() => expect(errorHandler).toHaveBeenCalled())
    expect(shownBy(view)).toBe('silhouette')
    pass()
    await until(() => expect(shownBy(view)).toBe(String(hair)))
  })
})
