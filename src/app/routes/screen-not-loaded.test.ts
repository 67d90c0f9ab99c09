import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { failedNavigation, watchFailedNavigations } from './screen-not-loaded'

const screen = { render: () => null }
const lost = () => Promise.reject(new TypeError('Failed to fetch dynamically imported module: /assets/a.js'))

let openPage: ReturnType<typeof vi.spyOn>

beforeEach(() => {
  vi.spyOn(console, 'warn').mockReturnValue()
  openPage = vi.spyOn(location, 'assign').mockReturnValue()
})

async function routerThatLostCode() {
  const routes = [
    { path: '/', component: screen },
    { path: '/a', component: lost },
    { path: '/b', component: async () => screen },
  ]
  const router = createRouter({ history: createMemoryHistory(), routes })
  watchFailedNavigations(router)
  await router.push('/')
  await expect(router.push('/a')).rejects.toThrow('dynamically imported')
  expect(failedNavigation.value).toEqual({ path: '/a', text: 'common.error_network' })
  return router
}

test('after a code file was lost, the next screen comes with a new page, and the last one asked for wins', async () => {
  const router = await routerThatLostCode()
  const answers: (() => void)[] = []
  vi.stubGlobal('fetch', () => new Promise((resolve) => answers.push(() => resolve(new Response()))))
  const openings: Promise<unknown>[] = []
  for (const path of ['/a', '/b']) {
    openings.push(router.push(path))
    await vi.waitFor(() => expect(answers).toHaveLength(openings.length))
  }
  for (const answer of answers) answer()
  await Promise.all(openings)
  expect(openPage.mock.calls).toEqual([['/b']])
})

test('a screen whose code never comes can be opened with a new page, unless it still comes', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const arrivals: ((component: typeof screen) => void)[] = []
  const component = () => new Promise<typeof screen>((resolve) => arrivals.push(resolve))
  const routes = ['/', '/a', '/b'].map((path) => ({ path, component: path === '/' ? screen : component }))
  const router = createRouter({ history: createMemoryHistory(), routes })
  watchFailedNavigations(router)
  await router.push('/')
  vi.stubGlobal('fetch', async () => new Response())
  const slow = router.push('/a')
  await vi.advanceTimersByTimeAsync(20_000)
  expect(failedNavigation.value?.path).toBe('/a')
  arrivals[0]?.(screen)
  await slow
  expect([router.currentRoute.value.path, failedNavigation.value]).toEqual(['/a', null])

  void router.push('/b')
  await vi.advanceTimersByTimeAsync(20_000)
  expect(openPage).not.toHaveBeenCalled()
  await router.push('/b')
  expect(openPage.mock.calls).toEqual([['/b']])
})

test('a server that never answers holds no screen back', async () => {
  const router = await routerThatLostCode()
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  vi.stubGlobal('fetch', () => new Promise(() => {}))
  const opening = router.push('/b')
  await vi.advanceTimersByTimeAsync(5000)
  await opening
  expect(router.currentRoute.value.path).toBe('/b')
})

test('without a server the page stays, and what needs no code can still be opened', async () => {
  const router = await routerThatLostCode()
  vi.stubGlobal('fetch', async () => new Response(null, { status: 503 }))
  await expect(router.push('/a')).rejects.toThrow('dynamically imported')
  await router.push('/b')
  expect([openPage.mock.calls, router.currentRoute.value.path, failedNavigation.value]).toEqual([[], '/b', null])
})
