import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter, type RouteComponent, type Router } from 'vue-router'
import { isScreenLate, watchLateScreens } from './loading-bar'

const screen = { render: () => null }
let arrivals: { resolve(screen: RouteComponent): void; reject(error: Error): void }[] // one for each screen's code
let router: Router
let endWaiting: ReturnType<typeof watchLateScreens>

beforeEach(async () => {
  vi.useFakeTimers()
  arrivals = []
  const component = () => new Promise<RouteComponent>((resolve, reject) => arrivals.push({ resolve, reject }))
  const late = ['/a', '/b'].map((path) => ({ path, component }))
  router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component: screen }, ...late] })
  endWaiting = watchLateScreens(router)
  await router.push('/')
})
afterEach(() => void vi.useRealTimers())

test('the loading bar appears after a short delay, and stays until the last requested screen has loaded', async () => {
  const first = router.push('/a')
  await vi.advanceTimersByTimeAsync(300)
  expect(isScreenLate.value).toBe(false)
  await vi.advanceTimersByTimeAsync(100)
  expect(isScreenLate.value).toBe(true)
  const second = router.push('/b')
  await vi.advanceTimersByTimeAsync(0)
  arrivals[0]?.resolve(screen)
  await first
  expect(isScreenLate.value).toBe(true)
  arrivals[1]?.resolve(screen)
  await second
  expect(isScreenLate.value).toBe(false)
})

test('the loading bar does not appear for a screen that has failed to load', async () => {
  const opening = expect(router.push('/a')).rejects.toThrow('gone')
  await vi.advanceTimersByTimeAsync(300)
  arrivals[0]?.reject(new Error('gone'))
  await opening
  await vi.advanceTimersByTimeAsync(1000)
  expect(isScreenLate.value).toBe(false)
})

test('the loading bar does not appear while the player is asked whether to leave', async () => {
  router.beforeEach(endWaiting)
  router.beforeResolve(() => new Promise(() => {}))
  void router.push('/?of=another-view')
  await vi.advanceTimersByTimeAsync(1000)
  expect(isScreenLate.value).toBe(false)
})
