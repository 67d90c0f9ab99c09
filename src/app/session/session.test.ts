import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { completeAccountSignup, loginAccount } from '@/app/api/auth'
import { apiClient } from '@/app/http/api-client'
import { currentLocale, savePlayerLocale } from '@/app/messages/catalogue'
import { saveAdmissionInvite } from '@/app/session/kept-invites'
import * as crashReports from '@/app/telemetry/crash-reports'
import { FakeBackend, grantFor } from '@/app/testing/fake-backend'
import { checkSession, getAccessToken, logout, storedUserId, storeSessionResponse } from './session'
import { markSurveyRequired, readSurveyGate } from './survey-gate'
import { takeOverTab } from './tab-contents'

let backend: FakeBackend

beforeEach(() => {
  localStorage.clear()
  sessionStorage.clear()
  backend = new FakeBackend()
})

afterEach(() => vi.useRealTimers())

const signedIn = () => [storedUserId(), getAccessToken()]
const switchUserInAnotherTab = () => {
  localStorage.setItem('user_id', '8')
  localStorage.setItem('access_token', 'token-8')
}

async function startRefresh() {
  await storeSessionResponse(grantFor(7, 'old'))
  const answer = expect(apiClient.get('/a')).rejects.toMatchObject({ status: 401 })
  await backend.answer('/a', 401)
  return { refresh: await backend.next('/auth/refresh'), answer }
}

describe('during a token refresh', () => {
  test('a sign-out is not undone, and is sent after the refresh has ended', async () => {
    const { refresh, answer } = await startRefresh()
    const done = logout()
    refresh.answer(200, grantFor(7, 'new'))
    await answer
    await backend.answer('/auth/logout')
    await done
    expect(signedIn()).toEqual([null, null])
    expect(backend.paths()).toEqual(['/a', '/auth/refresh', '/auth/logout'])
  })

  test.each([
    ['a new token', 200],
    ['a refusal', 401],
  ])('another player who signs in is not affected by %s for the first one', async (_, status) => {
    const { refresh, answer } = await startRefresh()
    switchUserInAnotherTab()
    refresh.answer(status, grantFor(7, 'new'))
    await answer
    expect(signedIn()).toEqual(['8', 'token-8'])
    expect(backend.paths()).toEqual(['/a', '/auth/refresh'])
  })

  test('another player who signs in gets a token refresh of their own', async () => {
    const { refresh, answer } = await startRefresh()
    switchUserInAnotherTab()
    const theirs = apiClient.get('/b')
    await backend.answer('/b', 401)
    refresh.answer(401)
    await backend.answer('/auth/refresh', 200, grantFor(8, 'new'))
    await Promise.all([answer, theirs, backend.answer('/b')])
    expect(signedIn()).toEqual(['8', 'new'])
  })

  const chooseInAnotherTab = (newValue: string) => {
    localStorage.setItem('kqr.player-locale', newValue)
    window.dispatchEvent(new StorageEvent('storage', { key: 'kqr.player-locale', newValue }))
  }

  test.each([
    ['in this tab', savePlayerLocale],
    ['in another tab', chooseInAnotherTab],
  ])('a language chosen %s is not undone by the refresh', async (_, choose) => {
    await storeSessionResponse(grantFor(7, 'old'))
    const answer = apiClient.get('/a')
    await backend.answer('/a', 401)
    const refresh = await backend.next('/auth/refresh')
    choose('zh')
    refresh.answer(200, grantFor(7, 'new'))
    await Promise.all([answer, backend.answer('/a')])
    expect([currentLocale(), getAccessToken()]).toEqual(['zh', 'new'])
  })

  test('a new sign-in of the same player is kept if the refresh is refused', async () => {
    const { refresh, answer } = await startRefresh()
    await storeSessionResponse(grantFor(7, 'anew'))
    refresh.answer(401)
    await answer
    expect(signedIn()).toEqual(['7', 'anew'])
  })

  test('a refusal does not sign the player out if another tab has already renewed the token', async () => {
    await storeSessionResponse(grantFor(7, 'old'))
    const answer = apiClient.get('/a')
    await backend.answer('/a', 401)
    const refresh = await backend.next('/auth/refresh')
    localStorage.setItem('access_token', 'new')
    refresh.answer(401)
    await Promise.all([answer, backend.answer('/a')])
    expect(signedIn()).toEqual(['7', 'new'])
  })

  test('a sign-in waits until the refresh has ended', async () => {
    const { refresh, answer } = await startRefresh()
    const login = loginAccount('b@example.com', 'secret').then(storeSessionResponse)
    refresh.answer(401)
    await answer
    await backend.answer('/auth/login', 200, grantFor(8))
    await login
    expect(signedIn()).toEqual(['8', 'token-8'])
    expect(backend.paths()).toEqual(['/a', '/auth/refresh', '/auth/login'])
  })
})

test('a sign-out deletes all stored data except the language and the id of the last player', async () => {
  await storeSessionResponse(grantFor(7))
  takeOverTab('7')
  saveAdmissionInvite('w1', 'abc')
  sessionStorage.setItem('signup_email', 'ann@example.com')
  localStorage.setItem('guest_creation_key', 'key')
  markSurveyRequired()
  const setReportUser = vi.spyOn(crashReports, 'setReportUser')
  await Promise.all([logout(), backend.answer('/auth/logout')])
  expect([Object.keys(localStorage), Object.keys(sessionStorage)]).toEqual([['kqr.player-locale'], ['tab_player']])
  expect(setReportUser).toHaveBeenLastCalledWith(null)
})

test('a sign-up waits for the sign-out of the previous player, and does not ask for the survey of that player', async () => {
  await storeSessionResponse(grantFor(7))
  const done = logout()
  const signUp = completeAccountSignup({ email: 'b@example.com', code: '123456', password: 'secret-12' })
    .then(() => grantFor(8))
    .then(storeSessionResponse)
  const signOut = await backend.next('/auth/logout')
  await new Promise((resolve) => setTimeout(resolve))
  expect(backend.paths()).toEqual(['/auth/logout'])
  markSurveyRequired()
  signOut.answer(200)
  await Promise.all([done, signUp, backend.answer('/auth/complete-signup', 200, grantFor(8))])
  expect([signedIn(), readSurveyGate()]).toEqual([['8', 'token-8'], null])
})

test.each([
  ['schedules a sign-out, since it may have set a cookie', null, ''],
  ['schedules no sign-out if another player has signed in since', grantFor(9), null],
])('a sign-in without an answer %s', async (_, next, owed) => {
  const failure = loginAccount('b@example.com', 'secret').catch(() => {})
  const login = await backend.next('/auth/login')
  if (next) await storeSessionResponse(next)
  login.breakOff()
  await failure
  expect(localStorage.getItem('sign_out_owed')).toBe(owed)
})

test('a request that gets a 401 after the sign-out starts no token refresh', async () => {
  await storeSessionResponse(grantFor(7))
  const answer = expect(apiClient.get('/a')).rejects.toMatchObject({ status: 401 })
  const request = await backend.next('/a')
  const done = logout()
  request.answer(401)
  await backend.answer('/auth/logout')
  await Promise.all([answer, done])
  expect(backend.paths()).toEqual(['/a', '/auth/logout'])
})

test('a request of one player is never retried with the token of the next', async () => {
  await storeSessionResponse(grantFor(7))
  const answer = expect(apiClient.get('/a')).rejects.toMatchObject({ status: 401 })
  const request = await backend.next('/a')
  switchUserInAnotherTab()
  request.answer(401)
  await answer
  expect(backend.paths()).toEqual(['/a'])
})

test('a token that another tab has renewed is used without another refresh', async () => {
  await storeSessionResponse(grantFor(7, 'old'))
  const answer = apiClient.get('/a')
  const request = await backend.next('/a')
  localStorage.setItem('access_token', 'new')
  request.answer(401)
  const again = await backend.answer('/a', 200, 'done'.length)
  expect(await answer).toBe(4)
  expect(again.headers.get('Authorization')).toBe('Bearer new')
})

describe('after a sign-out that did not reach the backend', () => {
  beforeEach(async () => {
    await storeSessionResponse(grantFor(7))
    const done = expect(logout()).rejects.toMatchObject({ code: 'ERR_NETWORK' })
    ;(await backend.next('/auth/logout')).breakOff()
    await done
  })

  test.each([
    ['fails', 503],
    ['succeeds', 200],
  ])('the remaining cookie signs nobody in when the repeated sign-out %s', async (_, status) => {
    const [session] = await Promise.all([checkSession(), backend.answer('/auth/logout', status)])
    expect(session).toEqual({ status: 'signed_out' })
    expect(backend.paths()).toEqual(['/auth/logout', '/auth/logout'])
  })

  test.each([
    ['when the network is back', () => void window.dispatchEvent(new Event('online'))],
    ['before the next sign-in', () => loginAccount('bo@x.com', 'secret')],
  ])('the sign-out is sent again %s', async (_, happen) => {
    void happen()
    await backend.answer('/auth/logout')
    await vi.waitFor(() => expect(localStorage.getItem('sign_out_owed')).toBeNull())
    expect(backend.paths().slice(0, 2)).toEqual(['/auth/logout', '/auth/logout'])
  })

  test('the repeated sign-out counts as done if it gets a 401', async () => {
    await Promise.all([logout(), backend.answer('/auth/logout', 401)])
    expect(localStorage.getItem('sign_out_owed')).toBeNull()
  })

  test('a new sign-in cancels the unsent sign-out', async () => {
    await storeSessionResponse(grantFor(8))
    localStorage.removeItem('access_token')
    await Promise.all([checkSession(), backend.answer('/auth/refresh', 200, grantFor(8, 'new'))])
    expect(signedIn()).toEqual(['8', 'new'])
  })
})

test('a refused sign-out is repeated later, and does not prevent a new sign-in', async () => {
  const refuse = () => backend.answer('/auth/logout', 403)
  await storeSessionResponse(grantFor(7))
  await Promise.all([logout().catch(() => {}), refuse()])
  const [session] = await Promise.all([checkSession(), refuse()])
  expect(session).toEqual({ status: 'signed_out' })
  const login = loginAccount('bo@x.com', 'secret').then(storeSessionResponse)
  await refuse()
  await Promise.all([login, backend.answer('/auth/login', 200, grantFor(8))])
  expect(signedIn()).toEqual(['8', 'token-8'])
})

describe('checkSession', () => {
  test.each([
    ['restores the session from a cookie alone', null, [200], 'active'],
    ['restores the session if the user id is missing', 'half', [200], 'active'],
    ['retries while the backend restarts', null, [503, 503, 200], 'active'],
    ['returns "unreachable" if the backend stays down', null, [503, 503, 503], 'unreachable'],
    ['returns "expired" if the backend refuses the session', 'half', [401], 'expired'],
    ['returns "account_unavailable" if the account is banned', 'half', [403], 'account_unavailable'],
    ['returns "signed_out" if nobody was signed in', null, [403], 'signed_out'],
  ])('%s', async (_, token, answers, status) => {
    vi.useFakeTimers()
    if (token) localStorage.setItem('access_token', token)
    const session = checkSession()
    for (const [tries, answer] of answers.entries()) {
      await vi.advanceTimersByTimeAsync(tries * 1000)
      expect(backend.requests).toHaveLength(tries + 1)
      await backend.answer('/auth/refresh', answer, grantFor(7))
    }
    expect(await session).toMatchObject({ status })
  })

  test('gives simultaneous callers the same result', async () => {
    localStorage.setItem('access_token', 'half')
    const sessions = Promise.all([checkSession(), checkSession()])
    await backend.answer('/auth/refresh', 401)
    expect(await sessions).toEqual([{ status: 'expired' }, { status: 'expired' }])
  })

  test('returns "unreachable" after a single timeout', async () => {
    vi.useFakeTimers()
    const session = checkSession()
    await vi.advanceTimersByTimeAsync(10_000)
    expect(await session).toEqual({ status: 'unreachable' })
    expect(backend.paths()).toEqual(['/auth/refresh'])
  })
})

test('an invalid sign-in response is rejected, and the current session stays', async () => {
  await storeSessionResponse(grantFor(7))
  await expect(storeSessionResponse({ ...grantFor(8), access_token: '' })).rejects.toThrow('access_token')
  await expect(storeSessionResponse(JSON.parse('{"access_token":"x","user_id":8,"locale":"fr"}'))).rejects.toThrow(
    'Unsupported player locale: fr',
  )
  expect(signedIn()).toEqual(['7', 'token-7'])
  expect(currentLocale()).toBe('en')
})

/** Behaves like `navigator.locks.request` while a frozen tab holds the lock. */
const neverGranted = (_name: string, { signal }: LockOptions) =>
  new Promise((_resolve, reject) => signal?.addEventListener('abort', () => reject(signal.reason)))

test('a lock that another tab never releases does not block the session check', async () => {
  vi.useFakeTimers()
  vi.stubGlobal('navigator', { locks: { request: neverGranted } })
  const session = checkSession()
  await vi.advanceTimersByTimeAsync(12_000)
  await backend.answer('/auth/refresh', 200, grantFor(7))
  vi.unstubAllGlobals()
  expect(await session).toEqual({ status: 'active', token: 'token-7' })
})
