import { beforeEach, expect, test, vi } from 'vitest'
import { clearStoredSession, getAccessToken, markSession, storeSessionResponse } from '@/app/session/session'
import { readSurveyGate } from '@/app/session/survey-gate'
import { FakeBackend, grantFor } from '../testing/fake-backend'
import { apiClient, clientFor } from './api-client'
import { runningRequests } from './running-requests'

let backend: FakeBackend
let losses: (string | null)[] // reasons of the session-expired events

beforeEach(async () => {
  localStorage.clear()
  sessionStorage.clear()
  backend = new FakeBackend()
  losses = []
  await storeSessionResponse(grantFor(7, 'old'))
})

window.addEventListener('auth:session-expired', ({ detail }) => losses.push(detail.reason))

const bearer = (path: string) =>
  backend.requests.filter((request) => request.path === path).map(({ headers }) => headers.get('Authorization'))

test.each([
  ['does not wait for a read request (GET)', () => apiClient.get('/a'), 0],
  ['does not wait for a read request (POST)', () => apiClient.readByPost('/a'), 0],
  ['waits for a write request', () => clientFor(markSession()).post('/a'), 1],
  ['waits for a write request without an access token', () => clientFor(markSession()).raw('/a'), 1],
])('the reload into a newer client %s', async (_, send, held) => {
  const answer = send()
  const request = await backend.next('/a')
  expect(runningRequests.size).toBe(held)
  request.answer(200)
  await answer
  expect(runningRequests.size).toBe(0)
})

test('a request sends the protocol version, the access token and the cookies', async () => {
  const [, { headers, credentials }] = await Promise.all([apiClient.get('/a'), backend.answer('/a')])
  expect([Object.fromEntries([...headers].map(([name, value]) => [name.toLowerCase(), value])), credentials]).toEqual([
    { 'x-kqr-protocol-version': '75', authorization: 'Bearer old' },
    'include',
  ])
})

test.each([
  ['a sign-out in another tab reports the session as expired', () => localStorage.clear(), ['expired']],
  ['a sign-out in this tab reports nothing', clearStoredSession, []],
])('a 401 that arrives after %s', async (_, end, reasons) => {
  const answer = expect(apiClient.get('/a')).rejects.toMatchObject({ status: 401 })
  end()
  await backend.answer('/a', 401)
  await answer
  expect([losses, backend.paths()]).toEqual([reasons, ['/a']])
})

test('requests that get a 401 together share one token refresh, and are each retried once', async () => {
  const answers = Promise.all([apiClient.get('/a'), apiClient.readByPost('/b', { n: 1 }), apiClient.get('/late')])
  const late = await backend.next('/late')
  await backend.answer('/a', 401)
  await backend.answer('/b', 401, '') // without a reason
  await backend.answer('/auth/refresh', 200, grantFor(7, 'new'))
  await backend.answer('/a', 200, 'from-a'.length)
  const again = await backend.answer('/b', 200, { done: true })
  late.answer(401) // refuses the old token after the new one has arrived
  await backend.answer('/late', 200, 3)
  expect(await answers).toEqual([6, { done: true }, 3])
  expect(again.body).toEqual({ n: 1 })
  expect(bearer('/a')).toEqual(['Bearer old', 'Bearer new'])
  expect(backend.paths().filter((path) => path === '/auth/refresh')).toHaveLength(1)
})

test.each([
  ['the backend refuses the session', 401, 'signed out', ['expired']],
  ['the account is banned', 403, 'signed out', ['account']],
  ['the backend restarts', 503, 'signed in', []],
  ['the request times out', 408, 'signed in', []],
  ['the client is too old', 426, 'signed in', []],
  ['there are too many requests', 429, 'signed in', []],
  ['a proxy answers with an HTML page', 200, 'signed in', []],
  ['a proxy refuses the request', 403, 'signed in', []],
])('token refresh: if %s (%i), the player is %s afterwards', async (cause, status, state, reasons) => {
  const isFromProxy = cause.startsWith('a proxy')
  const answers = Promise.allSettled(['/a', '/b', '/c'].map((path) => apiClient.get(path)))
  for (const path of ['/a', '/b', '/c']) await backend.answer(path, 401, { detail: 'own' })
  await backend.answer('/auth/refresh', status, isFromProxy ? '<!doctype html>' : { detail: '' })
  for (const answer of await answers) {
    const expected = state === 'signed out' ? { status: 401, detail: 'own' } : { status: isFromProxy ? 502 : status }
    expect(answer).toMatchObject({ status: 'rejected', reason: expected })
  }
  expect(getAccessToken()).toBe(state === 'signed out' ? null : 'old')
  expect(losses).toEqual(reasons)
})

test('losing the session of a guest is reported with the reason "guest"', async () => {
  await storeSessionResponse({ ...grantFor(9), is_guest: true })
  const answer = expect(apiClient.get('/a')).rejects.toMatchObject({ status: 401 })
  for (const path of ['/a', '/auth/refresh']) await backend.answer(path, 401)
  await answer
  expect(losses).toEqual(['guest'])
})

test('requests that still get a 401 after a token refresh end the session once, without another refresh', async () => {
  const answers = Promise.allSettled([apiClient.get('/a'), apiClient.get('/b')])
  for (const path of ['/a', '/b']) await backend.answer(path, 401)
  await backend.answer('/auth/refresh', 200, grantFor(7, 'new'))
  for (const path of ['/a', '/b']) await backend.answer(path, 401)
  expect(await answers).toMatchObject([{ reason: { status: 401 } }, { reason: { status: 401 } }])
  expect(losses).toEqual(['expired'])
  expect(backend.paths()).toEqual(['/a', '/b', '/auth/refresh', '/a', '/b'])
})

test('a write request that still gets a 401 after a token refresh does not sign the player out', async () => {
  const answer = clientFor(markSession()).post('/a', { password: 'mistyped' })
  await backend.answer('/a', 401)
  await backend.answer('/auth/refresh', 200, grantFor(7, 'new'))
  await Promise.all([
    expect(answer).rejects.toMatchObject({ detail: 'The password is wrong.' }),
    backend.answer('/a', 401, { detail: 'The password is wrong.' }),
  ])
  expect([getAccessToken(), losses]).toEqual(['new', []])
})

test('a request without an access token is retried with the token that the refresh brings', async () => {
  localStorage.clear()
  const answer = apiClient.get('/a')
  await backend.answer('/a', 401)
  await backend.answer('/auth/refresh', 200, grantFor(7))
  await backend.answer('/a', 200, 1)
  expect(await answer).toBe(1)
  expect(bearer('/a')).toEqual([null, 'Bearer token-7'])
})

test.each([
  ['/auth/login', 'old', []],
  ['/auth/register', null, ['expired']],
])('a 401 from %s starts no token refresh', async (path, token, reasons) => {
  const answer = expect(apiClient.readByPost(path)).rejects.toMatchObject({ status: 401 })
  await backend.answer(path, 401)
  await answer
  expect([getAccessToken(), losses, backend.paths()]).toEqual([token, reasons, [path]])
})

test('a lost session is reported at most twice until a request succeeds', async () => {
  const lose = async () => {
    const answer = expect(apiClient.readByPost('/auth/register')).rejects.toThrow()
    await backend.answer('/auth/register', 401)
    await answer
  }
  await lose()
  await lose()
  await lose()
  expect(losses).toEqual(['expired', null])
  await Promise.all([apiClient.get('/a'), backend.answer('/a')])
  await lose()
  expect(losses).toHaveLength(3)
})

test('a 428 answer is stored as a required survey, and announced by an event', async () => {
  const announced = vi.fn<() => void>()
  window.addEventListener('survey:required', announced, { once: true })
  const answer = expect(apiClient.get('/a')).rejects.toMatchObject({ status: 428 })
  await backend.answer('/a', 428)
  await answer
  expect(readSurveyGate()).toEqual({ status: 'required' })
  expect(announced).toHaveBeenCalledOnce()
})

test.each([
  ['no protocol version is accepted', {}, true],
  ["the client's own protocol version is accepted", { 'X-KQR-Protocol-Version': '75' }, true],
  ['another protocol version is rejected', { 'X-KQR-Protocol-Version': '76' }, false],
])('a successful answer with %s', async (_, headers, accepted) => {
  const [answer] = await Promise.allSettled([apiClient.get('/a'), backend.answer('/a', 200, 1, headers)])
  expect(answer).toMatchObject(accepted ? { value: 1 } : { reason: { appVersionStale: true } })
})

test('a 426 answer is marked as caused by an outdated client', async () => {
  const body = { detail: { code: 'client_version_mismatch' } }
  const [answer] = await Promise.allSettled([apiClient.get('/a'), backend.answer('/a', 426, body)])
  expect(answer).toMatchObject({ reason: { status: 426, appVersionStale: true } })
})
