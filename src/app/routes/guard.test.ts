import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { createMemoryHistory, type Router } from 'vue-router'
import { keep, readKept } from '@/app/session/kept'
import { takeOverTab } from '@/app/session/tab-contents'
import { grantFor } from '@/app/testing/fake-backend'
import { recordAiDataConsent } from './ai-data-consent'
import { guestRedirect } from './guard'
import { createClientRouter } from './router'
import { routes } from './routes'

// These tests only check where a navigation ends. Compiling the real screens would take seconds.
const screens = [...routes, ...routes.flatMap(({ children = [] }) => children)]
for (const route of screens) if (route.component) route.component = { render: () => null }

type Visitor = 'nobody' | 'player' | 'guest' | 'admin'

function signIn(visitor: Visitor) {
  if (visitor === 'nobody') return
  localStorage.setItem('access_token', 'token')
  localStorage.setItem('user_id', '7')
  if (visitor !== 'player') localStorage.setItem(`is_${visitor}`, '1')
  recordAiDataConsent('7')
}

const refreshAnswers = (status: number, body: unknown = {}) =>
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify(body), { status }))

async function openPage(path: string): Promise<string> {
  const router = createClientRouter(createMemoryHistory())
  await router.push(path)
  return decodeURIComponent(router.currentRoute.value.fullPath)
}

beforeEach(() => {
  localStorage.clear()
  sessionStorage.clear()
  refreshAnswers(401)
  vi.spyOn(console, 'warn').mockReturnValue() // the router warns of a path without a screen
})

test.each<[Visitor, string, string]>([
  ['nobody', '/', '/'],
  ['nobody', '/world/w1?role_id=r1', '/?redirect=/world/w1?role_id=r1'],
  ['player', '/', '/worlds'],
  ['player', '/?guest=keep', '/worlds'],
  ['player', '/admin/users', '/worlds'],
  ['player', '/create-world', '/worlds'],
  ['player', '/world/w1', '/worlds/w1/roles'],
  ['player', '/world/w1?role_id=r1', '/world/w1?role_id=r1'],
  ['admin', '/admin/users', '/admin/users'],
  ['guest', '/', '/guest'],
  ['guest', '/?guest=keep', '/?guest=keep&tab=register'],
  ['guest', '/auth/forgot-password', '/guest'],
  ['guest', '/auth/complete-signup?guest=keep', '/auth/complete-signup?guest=keep'],
])('signed in as %s, opening %s leads to %s', async (visitor, path, screen) => {
  signIn(visitor)
  expect(await openPage(path)).toBe(screen)
})

test.each<[string, Visitor, string, string]>([
  ['the consent', 'player', '/worlds', '/data-use?redirect=/worlds'],
  ['the consent', 'player', '/account/delete', '/account/delete'],
  ['the consent', 'admin', '/admin', '/admin'],
  ['the survey', 'player', '/worlds', '/survey?redirect=/worlds'],
  ['the survey', 'player', '/account', '/account'],
  ['the survey', 'guest', '/worlds', '/worlds'],
])('with %s pending and signed in as %s, opening %s leads to %s', async (missing, visitor, path, screen) => {
  signIn(visitor)
  if (missing === 'the survey') localStorage.setItem('survey_gate_v1', '{"status":"required"}')
  else localStorage.removeItem('ai_data_use.2026-09-19.7')
  expect(await openPage(path)).toBe(screen)
})

test.each([
  ['keeps the draft of the same player', '7', 'Hello'],
  ['deletes the draft of another player', '8', null],
])('opening a screen %s', async (_, writer, left) => {
  takeOverTab(writer)
  keep('message', 'Hello')
  signIn('player')
  await openPage('/worlds')
  expect(readKept('message')).toBe(left)
})

test('without a user id, a refused session refresh opens the sign-in page with the reason', async () => {
  localStorage.setItem('access_token', 'token')
  refreshAnswers(403)
  expect(await openPage('/worlds')).toBe('/?reason=account&redirect=/worlds')
})

test.each([
  ['returns to the requested page', 200, '/account', '/account'],
  ['opens the world list instead of an unknown page', 200, '/old-path', '/worlds'],
  ['removes the network message if nobody is signed in', 401, '/account', '/?redirect=/account'],
])('reloading the sign-in page after a network failure %s', async (_, status, redirect, screen) => {
  recordAiDataConsent('7')
  refreshAnswers(status, grantFor(7))
  expect(await openPage(`/?reason=network&redirect=${redirect}`)).toBe(screen)
})

test('with a full storage, the consent to the AI counts until the page ends', async () => {
  signIn('player')
  localStorage.setItem('user_id', '8')
  expect(await openPage('/worlds')).toBe('/data-use?redirect=/worlds')
  const full = vi.spyOn(localStorage, 'setItem').mockImplementation(() => {
    throw new DOMException('Full', 'QuotaExceededError')
  })
  onTestFinished(() => full.mockRestore())
  recordAiDataConsent('8')
  expect(await openPage('/worlds')).toBe('/worlds')
})

const sessionExpired = (reason: 'expired' | null) =>
  window.dispatchEvent(new CustomEvent('auth:session-expired', { detail: { reason } }))

async function routerAt(path: string): Promise<Router> {
  signIn('player')
  const router = createClientRouter(createMemoryHistory())
  await router.push(path)
  return router
}

test('if several requests report an ended session, the sign-in page opens with the first reason', async () => {
  const router = await routerAt('/worlds')
  localStorage.clear()
  sessionExpired('expired')
  sessionExpired(null)
  await vi.waitFor(() => expect(router.currentRoute.value.fullPath).toBe('/?reason=expired&redirect=/worlds'))
  sessionExpired(null)
  await new Promise((resolve) => setTimeout(resolve))
  expect(router.currentRoute.value.query.reason).toBe('expired')
})

test.each([
  ['/worlds', '/survey?redirect=/worlds'],
  ['/account/delete', '/account/delete'],
])('a survey that becomes due on %s leads to %s', async (path, screen) => {
  const router = await routerAt(path)
  window.dispatchEvent(new Event('survey:required'))
  await new Promise((resolve) => setTimeout(resolve, 20))
  expect(router.currentRoute.value.fullPath).toBe(screen)
})

test.each([
  ['login', {}, { name: 'guestEntry' }],
  ['login', { guest: 'keep' }, { name: 'login', query: { guest: 'keep', tab: 'register' } }],
  ['login', { guest: 'keep', tab: 'register' }, null],
  ['completeSignup', { guest: 'keep' }, null],
  ['completeSignup', {}, { name: 'guestEntry' }],
  ['forgotPassword', { guest: 'keep' }, { name: 'guestEntry' }],
  ['worlds', {}, null],
])('a guest who opens "%s" with the query %o: redirect to %o', (name, query, target) =>
  expect(guestRedirect({ name, query })).toEqual(target),
)
