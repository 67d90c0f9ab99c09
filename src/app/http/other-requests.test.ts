import { expect, onTestFinished, test, vi } from 'vitest'
import { requestWithLimit } from './other-requests'

test.each([
  ['a request that is never answered', () => new Promise(() => {})],
  ['a download that never ends', async () => new Response(new ReadableStream())],
])('%s is aborted at its time limit', async (_, answer) => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const fetch = vi.fn<(url: string, init: RequestInit) => Promise<unknown>>(answer)
  vi.stubGlobal('fetch', fetch)
  const page = requestWithLimit('/index.html', { limitMs: 8000 }, (response) => response.text())
  const end = expect(page).rejects.toThrow('8000 ms')
  await vi.advanceTimersByTimeAsync(8000)
  await end
  expect(fetch.mock.lastCall?.[1].signal?.aborted).toBe(true)
})
