import { Capacitor } from '@capacitor/core'
import { beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest'
import { loginAccount } from '@/app/api/auth'
import { apiClient } from '@/app/http/api-client'
import { PUSH_DEVICE_TOKEN } from '@/app/native/secure-storage'
import { rememberNativeBuild } from '@/app/native/shell'
import { FakeBackend, grantFor } from '@/app/testing/fake-backend'
import { checkSession, getAccessToken, logout, sendPendingLogout, storeSessionResponse } from './session'

const shell = vi.hoisted(() => ({ keychain: new Map<string, string>(), setWidget: vi.fn<() => Promise<void>>() }))

vi.mock('@aparajita/capacitor-secure-storage', () => ({
  SecureStorage: {
    get: async (key: string) => shell.keychain.get(key) ?? null,
    set: async (key: string, value: string) => void shell.keychain.set(key, value),
    remove: async (key: string) => shell.keychain.delete(key),
  },
}))
vi.mock('@capacitor/core', async (original) => ({
  ...(await original<typeof import('@capacitor/core')>()),
  registerPlugin: () => ({ setSession: shell.setWidget, clearSession: async () => {} }),
}))

let backend: FakeBackend
const grant = (userId: number, refreshToken: string) => ({ ...grantFor(userId), refresh_token: refreshToken })
const { keychain } = shell
const pending = (refreshToken: string) => JSON.stringify({ refresh_token: refreshToken, push_device_token: null })

beforeEach(() => {
  localStorage.clear()
  keychain.clear()
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true)
  rememberNativeBuild('12')
  shell.setWidget.mockResolvedValue()
  backend = new FakeBackend()
})

test('a sign-out during a token refresh revokes the new refresh token', async () => {
  await storeSessionResponse(grant(7, 'first'))
  const answer = expect(apiClient.get('/a')).rejects.toThrow()
  await backend.answer('/a', 401)
  const refresh = await backend.next('/auth/refresh')
  const done = logout()
  refresh.answer(200, grant(7, 'second'))
  await answer
  const signOut = await backend.answer('/auth/logout')
  await done
  expect([refresh.body, signOut.body]).toMatchObject([{ refresh_token: 'first' }, { refresh_token: 'second' }])
  expect([getAccessToken(), keychain.size]).toEqual([null, 0])
})

test('a sign-out sends the push token to the backend, and deletes it on the device', async () => {
  await storeSessionResponse(grant(7, 'first'))
  localStorage.setItem(PUSH_DEVICE_TOKEN, 'phone')
  const [, { body }] = await Promise.all([logout(), backend.answer('/auth/logout')])
  expect([body, localStorage.getItem(PUSH_DEVICE_TOKEN)]).toEqual([
    { refresh_token: 'first', push_device_token: 'phone' },
    null,
  ])
})

test('signing in sends an event for each new player, but not if the same player signs in again', async () => {
  const announced = vi.fn<() => void>()
  window.addEventListener('auth:native-session-stored', announced)
  for (const userId of [5, 5, 6]) await storeSessionResponse(grant(userId, 'r'))
  expect(announced).toHaveBeenCalledTimes(2)
})

test('if the keychain never answers, the session check returns "unreachable"', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const { SecureStorage } = await import('@aparajita/capacitor-secure-storage')
  vi.spyOn(SecureStorage, 'get').mockReturnValue(new Promise(() => {}))
  const status = checkSession()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(await status).toEqual({ status: 'unreachable' })
})

describe('a sign-out that was stored to be sent later', () => {
  test.each([
    [200, 0],
    [401, 0],
    [429, 1],
    [503, 1],
  ])('is sent, and after a response with status %i, %i sign-outs are left in storage', async (status, left) => {
    keychain.set('pending_logout', pending('old'))
    await Promise.all([sendPendingLogout(), backend.answer('/auth/logout', status)])
    expect(keychain.size).toBe(left)
  })

  test('is sent even if it was stored while another one was being sent', async () => {
    keychain.set('pending_logout', pending('a'))
    const both = Promise.all([sendPendingLogout(), sendPendingLogout()])
    const first = await backend.next('/auth/logout')
    keychain.set('pending_logout', pending('b'))
    first.answer(200)
    const second = await backend.answer('/auth/logout')
    await both
    expect(second.body).toMatchObject({ refresh_token: 'b' })
    expect(keychain.size).toBe(0)
  })

  test('is sent before the next player signs in', async () => {
    keychain.set('pending_logout', pending('old'))
    const login = loginAccount('b@example.com', 'secret')
    await backend.answer('/auth/logout')
    await backend.answer('/auth/login', 200, grant(8, 'new'))
    await login
    expect(backend.paths()).toEqual(['/auth/logout', '/auth/login'])
  })
})

test('without a refresh token in the keychain, nobody is signed in and no request is sent', async () => {
  expect(await checkSession()).toEqual({ status: 'signed_out' })
  expect(backend.paths()).toEqual([])
})

test('the home-screen widget gets each session once, and again after a failure', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  shell.setWidget.mockClear().mockRejectedValueOnce(new Error('busy'))
  for (const userId of [7, 7, 7, 8]) await storeSessionResponse(grant(userId, 'r'))
  expect(shell.setWidget.mock.calls).toMatchObject([[{ userId: 7 }], [{ userId: 7 }], [{ userId: 8 }]])
})

test('signing out while the home-screen widget receives a renewed session leaves the player signed out', async () => {
  keychain.set('refresh_token', 'first')
  let hear = () => {}
  shell.setWidget.mockClear().mockReturnValueOnce(new Promise<void>((heard) => (hear = heard)))
  const session = checkSession()
  await backend.answer('/auth/refresh', 200, grant(7, 'second'))
  await vi.waitFor(() => expect(shell.setWidget).toHaveBeenCalled())
  const done = logout()
  hear()
  await Promise.all([done, backend.answer('/auth/logout')])
  expect(await session).toEqual({ status: 'signed_out' })
})
