import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter, NavigationFailureType, type Router } from 'vue-router'
import { failedNavigation, watchFailedNavigations } from './screen-not-loaded'

const screen = { render: () => null }
const lost = () => Promise.reject(new TypeError('Failed to fetch dynamically imported module: /assets/a.js'))

let openPage: ReturnType<typeof vi.spyOn>

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockReturnValue()
  openPage = vi.spyOn(location, 'assign').mockReturnValue()
  vi.stubGlobal('fetch', async () => new Response())
})
afterEach(() => void vi.useRealTimers())

async function routerWith(a: () => Promise<typeof screen>): Promise<Router> {
  const routes = [
    { path: '/', component: screen },
    { path: '/a', component: a },
    { path: '/b', component: async () => screen },
  ]
  const router = createRouter({ history: createMemoryHistory(), routes })
  watchFailedNavigations(router)
  await router.push('/')
  return router
}

async function opensInVain(router: Router): Promise<void> {
  const failed = expect(router.push('/a')).rejects.toThrow('dynamically imported')
  await vi.runAllTimersAsync()
  await failed
  expect(failedNavigation.value).toEqual({ path: '/a', text: 'common.error_network' })
}

test('reopening a screen whose code failed to load reloads the page; opening another screen does not', async () => {
  const router = await routerWith(lost)
  await opensInVain(router)
  await router.push('/b')
  expect([openPage.mock.calls, router.currentRoute.value.path, failedNavigation.value]).toEqual([[], '/b', null])
  let answer = () => {}
  vi.stubGlobal('fetch', () => new Promise((resolve) => (answer = () => resolve(new Response()))))
  const overtaken = router.push('/a')
  await vi.advanceTimersByTimeAsync(1)
  await router.push('/')
  answer()
  expect((await overtaken)?.type).toBe(NavigationFailureType.cancelled) // `aborted` would undo the browser's "back"
  expect(openPage).not.toHaveBeenCalled()
  const ended = vi.fn()
  void router.push('/a').finally(ended)
  await vi.advanceTimersByTimeAsync(1)
  answer()
  await vi.runAllTimersAsync()
  expect(openPage.mock.calls).toEqual([['/a']])
  expect(ended).not.toHaveBeenCalled() // else the router would undo the browser's "back", and so cancel the new page
})

test.each([
  ['a screen opens after a short network failure, without a page reload', [lost]],
  ['a screen opens after a long network failure when the player retries, without a page reload', [lost, lost]],
])('%s', async (_, losses) => {
  const router = await routerWith(() => losses.pop()?.() ?? Promise.resolve(screen))
  if (losses.length > 1) await opensInVain(router)
  vi.stubGlobal('fetch', () => new Promise(() => {})) // a server that never answers doesn't block the navigation
  const opening = router.push('/a')
  await vi.runAllTimersAsync()
  await opening
  expect([openPage.mock.calls, router.currentRoute.value.path, failedNavigation.value]).toEqual([[], '/a', null])
})

test('a screen whose code loads too slowly opens by a page reload on retry, or by itself if the code arrives', async () => {
  let arrive: (component: typeof screen) => void = () => {}
  const router = await routerWith(() => new Promise((resolve) => (arrive = resolve)))
  const slow = router.push('/a')
  await vi.advanceTimersByTimeAsync(20_000)
  expect(failedNavigation.value?.path).toBe('/a')
  void router.push('/a')
  await vi.advanceTimersByTimeAsync(1)
  expect(openPage.mock.calls).toEqual([['/a']])
  void slow

  const another = await routerWith(() => new Promise((resolve) => (arrive = resolve)))
  const late = another.push('/a')
  await vi.advanceTimersByTimeAsync(20_000)
  arrive(screen)
  await late
  expect([another.currentRoute.value.path, failedNavigation.value]).toEqual(['/a', null])
})

test('no network failure is shown while the player is asked whether to leave', async () => {
  const router = await routerWith(async () => screen)
  await router.push('/a')
  let answer: (leaves: boolean) => void = () => {}
  router.beforeResolve(() => new Promise((resolve) => (answer = resolve)))
  const leaving = router.push('/b')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(failedNavigation.value).toBeNull()
  answer(true)
  await leaving
  expect(router.currentRoute.value.path).toBe('/b')
})
