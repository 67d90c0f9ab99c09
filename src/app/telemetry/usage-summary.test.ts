import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { FakeBackend } from '../testing/fake-backend'
import { startUsageMeasurement } from './usage-summary'

let service: FakeBackend
const player = { allows: true, plays: true }

function show(visibilityState: DocumentVisibilityState): void {
  Object.defineProperty(document, 'visibilityState', { value: visibilityState, configurable: true })
  document.dispatchEvent(new Event('visibilitychange'))
}

function measure() {
  const usage = startUsageMeasurement({
    identity: () => ({ distinctId: '7', context: {} }),
    isGame: () => player.plays,
    allowed: () => player.allows,
    apiHost: 'https://usage.example',
    token: 'project',
  })
  onTestFinished(usage.stop)
  return usage
}

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-09-19T04:00:00Z') })
  localStorage.clear()
  vi.stubGlobal('navigator', {
    locks: { request: async (_: string, __: object, job: (lock: object) => unknown) => job({}) },
  })
  service = new FakeBackend()
  Object.assign(player, { allows: true, plays: true })
  show('visible')
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('play time counts only while the game is visible', async () => {
  const usage = measure()
  await vi.advanceTimersByTimeAsync(10_000)
  show('hidden')
  await vi.advanceTimersByTimeAsync(20_000)
  player.plays = false
  show('visible')
  await vi.advanceTimersByTimeAsync(20_000)
  usage.changeIdentity()
  expect((await service.next('/i/v0/e/')).body).toMatchObject({ properties: { game_seconds: 10 } })
})

test('play time is reported every 15 minutes', async () => {
  measure()
  await vi.advanceTimersByTimeAsync(16 * 60_000)
  expect((await service.next('/i/v0/e/')).body).toMatchObject({ properties: { game_seconds: 900 } })
})

test('no usage data is sent after the player has opted out, not even what was counted before', async () => {
  const usage = measure()
  await vi.advanceTimersByTimeAsync(10_000)
  player.allows = false
  usage.changeIdentity()
  await vi.advanceTimersByTimeAsync(120_000)
  expect(service.requests).toEqual([])
})
