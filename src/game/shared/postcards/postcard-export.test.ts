/*
 * Tests a postcard from the screen to the exported file: the retries of its photo, the layout of
 * its text, the file name, and the ways an export can end. Native plugins, drawing and crash
 * reports are replaced, while the export's own steps and errors run for real. Tests steer the
 * replacements through `device`, which is set up anew before each test. An export resolves to true
 * or false, so the details of a failure are read from the call to `reportError`.
 */
import '@/app/testing/all-texts'
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { reportError } from '@/app/telemetry/crash-reports'
import { postcardOf } from './postcard'
import { exportPostcard, postcardFileName } from './postcard-export'
import { fitWithEllipsis, postcardLayout } from './postcard-layout'
import PostcardMedia from './PostcardMedia.vue'

/**
 * Hoisted, because `vi.mock` is moved above the imports and its factories refer to this object.
 */
const device = vi.hoisted(() => ({ native: false, png: null as Blob | null, writeFile: vi.fn(), share: vi.fn() }))
vi.mock('@/app/telemetry/crash-reports')
vi.mock('@/app/native/shell', () => ({ isNativeApp: () => device.native, absoluteUrl: (url: string) => url }))
// Whichever plugin is registered, it gets this one object, so `writeFile` and `share` are both
// found on it.
vi.mock('@capacitor/core', () => ({ registerPlugin: () => device }))
vi.mock('./postcard-drawing', () => ({
  postcardFonts: () => ({ label: '', body: '' }),
  drawPostcard: () => ({ toBlob: (give: BlobCallback) => give(device.png) }),
}))

/**
 * Plain objects inherit a member called `constructor`. As a mood it must not be found by accident;
 * a test below expects the stamp of `note` instead.
 */
const metadata = { text: '', scene_action_label: '', mood_icon: 'constructor' }
const card = postcardOf({ media_type: 'postcard', url: '/photo', metadata }, 'Bo')
/**
 * Makes a function that rejects with a new error at each call; `more` adds fields such as `name`
 * or `code`.
 */
const failing =
  (message: string, more = {}) =>
  () =>
    Promise.reject(Object.assign(new Error(message), more))

/**
 * Reports a picture as loaded without loading it. The event waits for a microtask, so a listener
 * added right after `src` is set still hears it.
 */
class LoadingImage extends EventTarget {
  removeAttribute(): void {}
  set src(_: string) {
    queueMicrotask(() => this.dispatchEvent(new Event('load')))
  }
}

beforeEach(() => {
  vi.clearAllMocks()
  Object.assign(device, { native: false, png: new Blob(['png']) })
  device.writeFile.mockResolvedValue({ uri: 'file:///card.png' })
  Object.defineProperty(document, 'fonts', { value: { load: async () => [] }, configurable: true })
  vi.stubGlobal('Image', LoadingImage)
  vi.stubGlobal('fetch', async () => new Response('photo'))
  Object.assign(URL, { createObjectURL: () => 'blob:card', revokeObjectURL() {} })
})
afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

test('a postcard photo that failed to load is requested again', async () => {
  vi.useFakeTimers()
  const media = { media_type: 'postcard', url: '/photo', metadata } as const
  const postcard = mount(PostcardMedia, { props: { media } })
  const first = postcard.get('img')
  await first.trigger('error')
  await vi.advanceTimersByTimeAsync(2000)
  const second = postcard.get('img')
  // A different element means that the photo was requested again. The cover stays until the second
  // one has loaded.
  expect([second.element === first.element, postcard.find('.cover').exists()]).toEqual([false, true])
  await second.trigger('load')
  expect(postcard.find('.cover').exists()).toBe(false)
  postcard.unmount()
})

test('a postcard photo that keeps failing is requested five times at most', async () => {
  vi.useFakeTimers()
  const postcard = mount(PostcardMedia, { props: { media: { media_type: 'postcard', url: '/photo', metadata } } })
  const asked = new Set<Element>()
  // Nine failures, each followed by a minute for the timer, are more than the limit allows: the
  // first request and four retries make five.
  for (let failures = 0; failures < 9; failures++) {
    asked.add(postcard.get('img').element)
    await postcard.get('img').trigger('error')
    await vi.advanceTimersByTimeAsync(60_000)
  }
  expect(asked.size).toBe(5)
  postcard.unmount()
})

test('a postcard grows with its lines of text; long words are wrapped and long names shortened', () => {
  // Counts an emoji as one character, 47 wide, although it takes two UTF-16 units. Splitting one
  // in half would show up in the lines below.
  const measure = (text: string) => Array.from(text).length * 47
  expect(['', '\n\n', '😀😀😀😀😀'].map((text) => postcardLayout(text, measure).height)).toEqual([260, 260, 306])
  expect(postcardLayout('😀😀😀😀😀\n\nb', measure).lines).toEqual(['😀😀😀😀', '😀', 'b'])
  // Three characters take 141 of the 176, but four need 188, so `abcd…` shrinks to `ab…`.
  expect(['abc', 'abcd…'].map((text) => fitWithEllipsis(text, 176, measure))).toEqual(['abc', 'ab…'])
  // The slash and the colon turn into `_`, and the name is cut to 32 characters: five and then 27
  // times `b`.
  expect(postcardFileName(`../a:${'b'.repeat(40)}`, 3)).toBe(`postcard-.._a_${'b'.repeat(27)}-3.png`)
  expect(postcardFileName('')).toBe('postcard-role-image.png')
  expect(card.stamp).toEqual(
    postcardOf({ media_type: 'postcard', url: '', metadata: { ...metadata, mood_icon: 'note' } }, '').stamp,
  )
})

test.each([
  ['shares the file if the browser can', { share: async () => {} }, 0],
  ['downloads nothing when the share dialog is dismissed', { share: failing('No', { name: 'AbortError' }) }, 0],
  ['downloads the file when sharing fails', { share: failing('No', { name: 'NotAllowedError' }) }, 1],
  ['downloads the file when the browser refuses to share it', { share: async () => {}, canShare: () => false }, 1],
  ['downloads the file when the browser has no share function', {}, 1],
])('a postcard export %s', async (_, browser, downloads) => {
  // Replaces the whole navigator, so a case has just the share functions that it lists.
  vi.stubGlobal('navigator', browser)
  const saved = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => {})
  // A download is a click on a link. The result is true in all cases: dismissing the dialog is no
  // failure, and a refused share ends in a download.
  expect([await exportPostcard(card), saved.mock.calls.length]).toEqual([true, downloads])
  expect(reportError).not.toHaveBeenCalled()
})

test('a postcard export succeeds when the native share dialog is dismissed', async () => {
  device.native = true
  // This error has no code and no special name; only its message tells that the dialog was
  // dismissed.
  device.share.mockImplementation(failing('Share Canceled'))
  expect(await exportPostcard(card)).toBe(true)
})

test.each([
  ['photo', 'environment', 'unknown', () => vi.stubGlobal('fetch', async () => new Response('', { status: 404 }))],
  ['encode', 'bug', 'unknown', () => (device.png = null)],
  ['file_write', 'environment', 'unknown', () => device.writeFile.mockImplementation(failing('Full', { code: 'a b' }))],
  [
    'file_write',
    'bug',
    'UNIMPLEMENTED',
    () => device.writeFile.mockImplementation(failing('No', { code: 'UNIMPLEMENTED' })),
  ],
  ['native_share', 'bug', 'E-1', () => device.share.mockImplementation(failing('No', { code: 'E-1' }))],
])('a postcard export that fails at "%s" is reported with error class %s', async (stage, errorClass, code, harm) => {
  device.native = true
  harm()
  expect(await exportPostcard(card)).toBe(false)
  // The error class depends on the code as well as on the stage: `UNIMPLEMENTED` makes a failed
  // write a bug. A code with a space, such as `a b`, is reported as `unknown`.
  expect(vi.mocked(reportError).mock.calls[0]?.[1]).toMatchObject({
    errorClass,
    fingerprint: ['postcard-export', stage, code],
  })
})

test('a postcard export fails when its photo does not load within 15 seconds', async () => {
  vi.useFakeTimers()
  let request: AbortSignal | undefined
  // Never settles, like a server that doesn't answer, and keeps the signal so that the test can
  // see it aborted.
  vi.stubGlobal('fetch', (_: string, { signal }: { signal: AbortSignal }) => new Promise(() => (request = signal)))
  const exported = exportPostcard(card)
  await vi.advanceTimersByTimeAsync(15_000)
  // No timer may be left over once the time limit has struck.
  expect([await exported, request?.aborted, vi.getTimerCount()]).toEqual([false, true, 0])
  expect(vi.mocked(reportError).mock.calls[0]?.[1]).toMatchObject({
    stage: 'postcard_photo',
    tags: { failure: 'timeout' },
  })
})

test('a failed postcard export shows an error; a double click on Share exports only once', async () => {
  // Without a PNG the encoding fails, so this first export never reaches the share dialog.
  Object.assign(device, { native: true, png: null })
  device.share.mockResolvedValue({})
  const shown = mount(PostcardMedia, { props: { media: { media_type: 'postcard', url: '/photo', metadata } } })
  const share = shown.get('button').element
  share.click()
  await expect.poll(() => shown.text()).toContain("Couldn't export")
  device.png = new Blob(['png'])
  share.click()
  // Comes while the export from the click before is still running, and must not start another.
  share.click()
  // The text ends with the button's label again once the export is over and the error is gone.
  await expect.poll(() => shown.text()).toMatch(/Share$/)
  expect(device.share).toHaveBeenCalledOnce()
})
