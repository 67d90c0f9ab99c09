import { expect, onTestFinished, test, vi } from 'vitest'
import { preloadMainSurfaces } from './preload-surfaces'

const load = vi.hoisted(() => vi.fn())
vi.mock('@/app/messages/game-texts', () => ({ loadSurfaceTexts: () => {} }))
vi.mock('./surface-table', async () => {
  const { lazySurface } = await import('./lazy-surface')
  const [recap, story, profile] = ['recap', 'story', 'profile'].map((name) => lazySurface('city', () => load(name)))
  return { IN_BARS: [recap, story], IN_DOCK: [profile] }
})

test('the main surfaces load one after another until one fails, and not at all with the data saver', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const loaded = () => load.mock.calls.splice(0).flat()

  vi.stubGlobal('navigator', { connection: { saveData: true } })
  await preloadMainSurfaces()
  vi.unstubAllGlobals()
  expect(loaded()).toEqual([])

  const slowly = () => new Promise((resolve) => setTimeout(resolve, 5000, { default: {} }))
  load.mockImplementationOnce(slowly).mockRejectedValue(new TypeError('No line'))
  const end = preloadMainSurfaces()
  await vi.advanceTimersByTimeAsync(4000)
  expect(loaded()).toEqual(['recap'])
  await vi.advanceTimersByTimeAsync(10_000)
  await end
  expect(loaded()).toEqual(['story', 'story']) // all code is requested a second time

  load.mockResolvedValue({ default: {} })
  await preloadMainSurfaces()
  expect(loaded(), 'a failed surface can still be loaded').toEqual(['story', 'profile'])
})
