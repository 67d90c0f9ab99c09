import { EventEmitter } from 'node:events'
import { afterEach, expect, test, vi } from 'vitest'
import { sceneAssetLoadState, sceneAssetsUsable, watchSceneAssetLoad } from './load-watchdog'

const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms)
afterEach(() => vi.useRealTimers())

/** Watches a scene that has asked for one picture. */
function loading(status = 0) {
  vi.useFakeTimers()
  const [load, events, stop, onFail] = [new EventEmitter(), new EventEmitter(), vi.fn(), vi.fn()]
  const scene = { sys: { settings: { key: 'park' } }, load, events, game: { scene: { stop } } }
  const file = { key: 'bg', src: '/bg.png', xhrLoader: { status, abort: vi.fn() } }
  watchSceneAssetLoad(scene, onFail)
  load.emit('addfile', file.key, 'image', load, file)
  return { scene, load, events, file, stop, onFail }
}

test.each([
  ['a missing file', 404, 'loaderror', { name: 'AssetMissingError' }],
  ['a server error', 502, 'loaderror', { kind: 'asset_download' }],
  ['a file that is not a valid image', 200, 'complete', { kind: 'image_decode' }],
])('%s stops the loading scene and is reported once', async (_, status, event, error) => {
  const { scene, load, file, stop, onFail } = loading(status)
  load.emit(event, file)
  expect(sceneAssetsUsable(scene)).toBe(false)
  await wait(60_000)
  expect(stop).toHaveBeenCalledWith('park')
  expect(onFail).toHaveBeenCalledExactlyOnceWith(expect.objectContaining(error))
})

test('a download counts as stalled after 30 seconds without progress on a visible page', async () => {
  const { load, onFail } = loading()
  const hidden = vi.spyOn(document, 'hidden', 'get')
  await wait(29_000)
  load.emit('fileprogress')
  await wait(29_000)
  for (const [isHidden, ms] of [
    [true, 600_000],
    [false, 29_000],
  ] as const) {
    hidden.mockReturnValue(isHidden)
    document.dispatchEvent(new Event('visibilitychange'))
    await wait(ms)
  }
  expect(onFail).not.toHaveBeenCalled()
  await wait(1000)
  expect(onFail).toHaveBeenCalledOnce()
})

test('stopping a scene cancels its downloads and reports no failure', async () => {
  const { scene, events, file, onFail } = loading()
  events.emit('shutdown')
  await wait(60_000)
  expect(sceneAssetLoadState(scene)).toEqual({ status: 'cancelled' })
  expect([file.xhrLoader.abort.mock.calls.length, onFail.mock.calls.length]).toEqual([1, 0])
})
