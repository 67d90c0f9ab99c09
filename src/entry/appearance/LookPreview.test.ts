/*
 * Mounts the preview on a fake browser and reads back which skin was drawn on its two canvases.
 * The tests delay or fail the body image of one skin, change the `look` prop, and compare what
 * both canvases show.
 */
import { mount } from '@vue/test-utils'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { fakeBrowser, filesOn, gate, settle, until, type FakeBrowser } from '@/game/sprites/testing/browser'
import { newDraft } from '../roles/resident-draft'
import LookPreview from './LookPreview.vue'

let browser: FakeBrowser
beforeEach(() => {
  browser = fakeBrowser()
  vi.stubGlobal('matchMedia', () => ({ matches: true })) // prefers reduced motion: the resident stands still
  vi.spyOn(console, 'error').mockReturnValue()
})

const withSkin = (skin: number) => ({ look: { ...newDraft().appearance, skin } })

function open(skin: number) {
  const preview = mount(LookPreview, { props: withSkin(skin) })
  onTestFinished(() => preview.unmount())
  /** The number of the skin on the walker and on the photograph. */
  const skins = () => preview.findAll('canvas').map(({ element }) => filesOn(element)[0]?.match(/(\d)\.png/)?.[1])
  // `skins` looks up the canvases anew at each call, so it can be repeated while images load; a
  // canvas without files gives undefined.
  return { preview, skins }
}

test('an appearance whose images load late does not replace a newer one in the preview', async () => {
  const slow = gate()
  browser.answer('Body_32x32_02', slow.opened)
  const { preview, skins } = open(2)
  await preview.setProps(withSkin(3))
  await until(() => expect(skins()).toEqual(['3', '3']))
  slow.open()
  // Without this wait, the last check could pass before the late skin 2 had a chance to replace
  // skin 3.
  await settle()
  expect(skins()).toEqual(['3', '3'])
})

test('the preview is empty if an appearance fails to load, and retries when the network is back', async () => {
  const { preview, skins } = open(4)
  // Skin 4 must be drawn first, so that empty canvases later prove that the old picture was
  // removed.
  await until(() => expect(skins()).toEqual(['4', '4']))
  browser.answer('Body_32x32_05', 'offline', 3)
  await preview.setProps(withSkin(5))
  await until(() => expect([skins(), preview.find('button').exists()]).toEqual([[undefined, undefined], true]))
  window.dispatchEvent(new Event('online'))
  await until(() => expect([skins(), preview.find('button').exists()]).toEqual([['5', '5'], false]))
})
