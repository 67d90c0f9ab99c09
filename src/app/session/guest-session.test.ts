import { beforeEach, expect, test, vi } from 'vitest'
import { FakeBackend, grantFor } from '@/app/testing/fake-backend'
import { guestModeEnabled, startGuestSession } from './guest-session'
import { getAccessToken, isGuest } from './session'

let backend: FakeBackend

function deploy(locale: string, guests?: string) {
  const setting = guests === undefined ? '' : `<meta name="guest-mode-enabled" content="${guests}">`
  document.head.innerHTML = `<meta name="app-locale" content="${locale}">${setting}`
}

/** A minimal `navigator.locks` for a single tab. */
function createLocks() {
  const ends = new Map<string, Promise<unknown>>()
  return {
    request(name: string, options: unknown, job = options) {
      const run = (ends.get(name) ?? Promise.resolve()).then(() => typeof job === 'function' && job())
      ends.set(
        name,
        run.catch(() => {}),
      )
      return run
    },
  }
}

beforeEach(() => {
  vi.unstubAllGlobals()
  localStorage.clear()
  backend = new FakeBackend()
  deploy('en', 'true')
  vi.stubGlobal('navigator', { locks: createLocks(), languages: ['en'] })
})

/** Starts a guest session up to the request that creates the guest. Returns that request's body, which has the key. */
async function attempt(status: number, answer?: unknown) {
  const start = startGuestSession().catch((error: unknown) => error)
  await backend.answer('/auth/refresh', 401)
  await backend.answer('/auth/guest/probe')
  const { body } = await backend.answer('/auth/guest', status, answer)
  await start
  return JSON.stringify(body)
}

test.each([
  ['en', 'true', true],
  ['en', 'false', false],
  ['en', undefined, false],
  ['zh', 'true', false],
])('with the language %s and the guest setting "%s", guestModeEnabled() returns %s', (locale, setting, enabled) => {
  deploy(locale, setting)
  expect(guestModeEnabled()).toBe(enabled)
})

test('starting two guest sessions at the same time creates one guest', async () => {
  const starts = Promise.all([startGuestSession(), startGuestSession()])
  await backend.answer('/auth/refresh', 401)
  await backend.answer('/auth/guest/probe')
  const creation = await backend.answer('/auth/guest', 200, { ...grantFor(9), is_guest: true })
  await starts
  expect(creation.body).toMatchObject({ key: expect.stringMatching(/^[0-9a-f]{64}$/) })
  expect([isGuest(), backend.requests.length, localStorage.getItem('guest_creation_key')]).toEqual([true, 3, null])
})

test.each([
  ['with a reason', { detail: 'This guest has moved on.' }],
  ['without a reason', ''],
])('a retry of creating a guest sends the same key after a 504, but a new key after a 410 %s', async (_, answer) => {
  const keys = [await attempt(504), await attempt(410, answer), await attempt(504)]
  expect(keys[1]).toBe(keys[0])
  expect(keys[2]).not.toBe(keys[0])
})

test.each([
  ['does not store anything', () => {}],
  [
    'has no storage left',
    () => {
      throw new DOMException('full', 'QuotaExceededError')
    },
  ],
])('in a browser that %s, starting a guest session fails and asks to allow storage', async (_, setItem) => {
  vi.stubGlobal('localStorage', { getItem: () => null, removeItem() {}, setItem })
  const start = expect(startGuestSession()).rejects.toThrow('Allow cookies and browser storage')
  await backend.answer('/auth/refresh', 401)
  await start
  vi.stubGlobal('navigator', { languages: ['en'] })
  await expect(startGuestSession()).rejects.toThrow('Allow cookies and browser storage')
  expect(backend.paths()).toEqual(['/auth/refresh'])
})

test('no guest is created while it is unknown whether an older session exists', async () => {
  const start = expect(startGuestSession()).rejects.toThrow('Could not confirm')
  vi.useFakeTimers()
  for (let tries = 0; tries < 3; tries++) {
    await vi.advanceTimersByTimeAsync(tries * 1000)
    await backend.answer('/auth/refresh', 503)
  }
  vi.useRealTimers()
  await start
  expect(getAccessToken()).toBeNull()
  expect(backend.paths()).not.toContain('/auth/guest')
})
