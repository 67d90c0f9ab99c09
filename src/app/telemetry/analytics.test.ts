import { beforeEach, expect, test, vi } from 'vitest'
import { createRouter, createWebHistory } from 'vue-router'
import { FakeBackend } from '../testing/fake-backend'

const captured: { name: string; properties: Record<string, unknown> }[] = []
const calls: string[] = []
const client = {
  register: vi.fn(),
  identify: (id: string) => void calls.push(`identify ${id}`),
  reset: () => void calls.push('reset'),
  capture(name: string, properties: Record<string, unknown>) {
    calls.push(name)
    captured.push({ name, properties })
    return {}
  },
  get_distinct_id: () => 'someone',
  get_session_id: () => 'session',
  has_opted_out_capturing: () => false,
}
const startAnalyticsClient = vi.fn(() => client)
vi.doMock('./analytics-client', () => ({ startAnalyticsClient }))

const router = createRouter({
  history: createWebHistory(),
  routes: [{ path: '/world/:worldId', name: 'game', component: { render: () => null } }],
})
let analytics: typeof import('./analytics')

beforeEach(async () => {
  vi.resetModules()
  vi.clearAllMocks()
  captured.length = calls.length = 0
  localStorage.clear()
  document.head.innerHTML =
    '<meta name="analytics-key" content="key"><meta name="analytics-host" content="https://usage.example">'
  document.body.innerHTML = '<div id="app"></div>'
  analytics = await import('./analytics')
})

async function showFirstScreen() {
  document.querySelector('#app')?.append('a screen')
  await vi.waitFor(() => expect(startAnalyticsClient).toHaveBeenCalled())
}

test('the analytics library is not loaded on a page without an analytics key', async () => {
  document.head.innerHTML = ''
  analytics.initAnalytics(router)
  analytics.trackEvent('auth.landing_visited')
  document.querySelector('#app')?.append('a screen')
  await new Promise((resolve) => setTimeout(resolve, 200))
  expect(startAnalyticsClient).not.toHaveBeenCalled()
})

test('analytics events from before the library has loaded keep their order and their context', async () => {
  localStorage.setItem('user_id', '5')
  history.replaceState(null, '', '/world/world_ab12/x')
  analytics.initAnalytics(router)
  analytics.setAnalyticsSurface('map')
  analytics.trackEvent('wiki.opened', { entry_id: 'work' }) // sent, not counted: there are no cross-tab locks
  analytics.setAnalyticsSurface(null)
  analytics.resetIdentity()
  analytics.trackEvent('game.enter_succeeded') // nobody is signed in
  analytics.identifyUser(7, { is_guest: true })
  analytics.trackEvent('game.enter_succeeded', { world_id: 'w' })
  analytics.trackEvent('game.enter_succeeded', { world_id: 'w' })
  expect(calls).toEqual([])

  await showFirstScreen()
  expect(calls).toEqual(['identify 5', 'wiki.opened', 'reset', 'identify 7', 'game.enter_succeeded'])
  expect(captured.map(({ properties }) => properties)).toMatchObject([
    { route_path: '/world/{world_id}/x', surface: 'map', user_id: '5', entry_id: 'work', usage_measurement: false },
    { surface: null, user_id: '7', distinct_id: '7', $set: { is_guest: true }, entry_reporting: 'daily_first' },
  ])
})

test('frequent analytics events are counted and sent in one summary', async () => {
  const request = async (_name: string, _options: object, job: (lock: object) => unknown) => job({})
  vi.stubGlobal('navigator', { locks: { request } })
  const service = new FakeBackend()
  analytics.initAnalytics(router)
  await showFirstScreen()
  analytics.trackEvent('wiki.opened', { entry_id: 'work' })
  analytics.trackPlayerMessage({ world_id: 'w', role_id: 'r', urgent: true, message_length_bucket: '1-10' })
  const { countComponentError } = await import('./usage-summary')
  countComponentError(new Error('no such row'))
  analytics.resetIdentity()
  const { body } = await service.next('/i/v0/e/')
  expect(body).toMatchObject({
    properties: { panel_counts: { 'wiki.opened': 1 }, urgent_message_count: 1, component_error_count: 1 },
  })
  expect(calls).toEqual(['reset'])
  vi.unstubAllGlobals()
})

test('sampled events are selected by user, and always sent if nobody is signed in', async () => {
  analytics.initAnalytics(router)
  await showFirstScreen()
  analytics.trackSampled('visual.beat_skipped_wrong_scene')
  analytics.identifyUser(42) // whose hash gives 0.7809
  for (const rate of [0, 0.1, 0.79, 1]) analytics.trackSampled('visual.beat_skipped_wrong_scene', {}, rate)
  expect(captured.map(({ properties }) => properties.sample_rate)).toEqual([0.1, 0.79, 1])
})

test('the length of a message is reported as a range', () => {
  const texts = ['          ', 'a'.repeat(10), 'a'.repeat(11), 'a'.repeat(200), 'a'.repeat(201)]
  expect(texts.map(analytics.messageLengthBucket)).toEqual(['empty', '1-10', '11-50', '101-200', '201+'])
})
