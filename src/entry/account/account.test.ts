import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { isDeletionAsked } from '@/app/api/account-deletion'
import { grantFor, type FakeBackend } from '@/app/testing/fake-backend'
import { clearStoredSession, storeSessionResponse } from '@/app/session/session'
import { openScreen, signedInAfresh } from '../testing/open-screen'
import LoginView from '../sign-in/LoginView.vue'
import AccountDeleteView from './AccountDeleteView.vue'
import AccountView from './AccountView.vue'

let backend: FakeBackend

const profileOf = (user_id: number, email: string) => ({
  user_id,
  email,
  is_guest: !email,
  created_at: '2026-09-19T22:30:00', // without a zone: UTC
  locale: 'en',
})

beforeEach(async () => {
  backend = await signedInAfresh()
})

async function openAccount(path = '/account') {
  const opened = await openScreen(AccountView, path)
  await backend.answer('/auth/me', 200, profileOf(7, 'ann@x.com'))
  await vi.waitFor(() => expect(opened.screen.text()).toContain('ann@x.com'))
  return opened
}

const openDeletion = async () => {
  const opened = await openScreen(AccountDeleteView, '/account/delete')
  await opened.fill('Password', 'secret')
  return opened
}

/** Submits the form, and answers the request for the player's profile. */
async function sendDeletion({ submit }: Awaited<ReturnType<typeof openScreen>>) {
  await submit()
  await backend.answer('/auth/me', 200, profileOf(7, 'ann@x.com'))
}

test.each([
  ['a player', false],
  ['a registered player whose session still says "guest"', true],
])('signing out leads %s to the sign-in page, even if the request fails', async (_, is_guest) => {
  await storeSessionResponse({ ...grantFor(7), is_guest })
  const { press, path } = await openAccount()
  await press('Sign out')
  await backend.answer('/auth/logout', 500)
  await vi.waitFor(() => expect(path()).toBe('/'))
  expect(localStorage.getItem('user_id')).toBeNull()
})

test('a rejected language change keeps the old language, and the account data on screen', async () => {
  const { screen } = await openAccount()
  await screen.get('[role=combobox]').trigger('click')
  const option = [...document.querySelectorAll<HTMLElement>('[role=option]')].find((item) => item.innerText === '中文')
  option?.click()
  await backend.answer('/auth/me/preferences', 403, { detail: 'Not now.' })
  await vi.waitFor(() => expect(screen.get('[role=alert]').text()).toContain('Not now.'))
  expect([screen.get('[role=combobox]').text(), screen.text()]).toEqual([
    expect.stringContaining('English'),
    expect.stringContaining('ann@x.com'),
  ])
})

test.each([
  ['/world/w1?role_id=r1', '/world/w1?role_id=r1'],
  ['//evil.example', '/worlds'],
  ['https://evil.example', '/worlds'],
])('the back button of the account screen with ?redirect=%s leads to %s', async (redirect, leadsTo) => {
  const { screen, path } = await openAccount(`/account?redirect=${encodeURIComponent(redirect)}`)
  await screen.get('button').trigger('click')
  await vi.waitFor(() => expect(path()).toBe(leadsTo))
})

test.each([
  ['Register and keep', '/?guest=keep&tab=register&redirect=/world/w1'],
  ['Delete guest data', '/account/delete?redirect=/world/w1'],
])('"%s" on the guest account screen keeps the return address after a failed load', async (button, leadsTo) => {
  await storeSessionResponse({ ...grantFor(9), is_guest: true })
  const { press, path, screen } = await openScreen(AccountView, '/account?redirect=/world/w1')
  await backend.answer('/auth/me', 500)
  await vi.waitFor(() => expect(screen.get('[role=alert]').text()).toContain('server is busy'))
  await press('Retry')
  await backend.answer('/auth/me', 200, profileOf(9, ''))
  await vi.waitFor(() => expect(screen.text()).toContain('Guest'))
  await press(button)
  expect(path()).toBe(leadsTo)
})

test('no account is deleted after an outage or a wrong password, and the password stays in its field', async () => {
  const opened = await openDeletion()
  const { screen } = opened
  await opened.submit()
  await backend.answer('/auth/me', 503)
  await vi.waitFor(() => expect(screen.get('[role=alert]').text()).toContain('The server is busy'))
  await sendDeletion(opened)
  await opened.submit() // a second press sends nothing more
  const back = screen.get<HTMLElement>('header button').element
  back.focus()
  const deletion = await backend.answer('/auth/delete-account', 403, { detail: 'The password is wrong.' })
  expect(deletion.body).toEqual({ password: 'secret', confirm_guest_deletion: false, locale: 'en' })
  await vi.waitFor(() => expect(screen.get('[role=alert]').text()).toContain('The password is wrong.'))
  expect([screen.get('input').element.value, localStorage.getItem('user_id')]).toEqual(['secret', '7'])
  expect(document.activeElement, 'Enter on "Back" must not delete the account').toBe(back)
  expect(backend.paths()).toEqual(['/auth/me', '/auth/me', '/auth/delete-account'])
})

test('an account deletion without an answer is polled until the account is gone; then the session ends', async () => {
  const lost = vi.fn()
  window.addEventListener('auth:session-expired', lost)
  const opened = await openDeletion()
  await sendDeletion(opened)
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  await backend.next('/auth/delete-account')
  for (const ms of [10_000, 2000, 5000]) {
    await vi.advanceTimersByTimeAsync(ms)
    await backend.answer('/auth/me', 200, profileOf(7, 'ann@x.com'))
  }
  await vi.waitFor(() => expect(opened.screen.text()).toMatch(/nobody can tell yet.*Back$/s))
  await vi.advanceTimersByTimeAsync(10_000)
  for (const path of ['/auth/me', '/auth/refresh']) await backend.answer(path, 401)
  await vi.waitFor(() => expect(lost).toHaveBeenCalled())
  const deletions = backend.paths().filter((path) => path.includes('delete'))
  expect([localStorage.getItem('user_id'), deletions, isDeletionAsked()]).toEqual([
    null,
    ['/auth/delete-account'],
    true,
  ])
})

test('after a reload, the sign-in page confirms an account deletion, for a day and only to that player', async () => {
  document.head.innerHTML = '<meta name="app-locale" content="en">'
  const readReason = async () => (await openScreen(LoginView, '/?reason=expired')).screen.get('[role=alert]').text()
  vi.useFakeTimers({ toFake: ['Date'] })
  onTestFinished(() => void vi.useRealTimers())
  for (const next of ['nobody', 'a day', grantFor(8)] as const) {
    sessionStorage.clear()
    await storeSessionResponse(grantFor(7))
    const opened = await openDeletion()
    await sendDeletion(opened)
    await backend.next('/auth/delete-account')
    opened.screen.unmount()
    clearStoredSession() // as happens when the next request is refused
    if (next === 'a day') vi.advanceTimersByTime(24 * 3600_000)
    else if (next !== 'nobody') await storeSessionResponse(next)
    expect(await readReason()).toContain(next === 'nobody' ? 'Your account has been deleted' : 'has expired')
  }
})

test('an account deletion that never reached the backend shows an error, and is no longer pending', async () => {
  const opened = await openDeletion()
  await sendDeletion(opened)
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  ;(await backend.next('/auth/delete-account')).breakOff()
  const lives = () => backend.answer('/auth/me', 200, profileOf(7, 'ann@x.com'))
  for (const ms of [0, 2000, 5000, 10_000, 30_000, 30_000]) {
    await vi.advanceTimersByTimeAsync(ms)
    await lives()
  }
  await vi.waitFor(() => expect(opened.screen.get('[role=alert]').text()).toContain('not seem to have arrived'))
  expect(isDeletionAsked()).toBe(false)
})

test('an account deletion that is confirmed after the player has left its screen still ends the session', async () => {
  const opened = await openDeletion()
  await sendDeletion(opened)
  const deletion = await backend.next('/auth/delete-account')
  const lost = vi.fn()
  window.addEventListener('auth:session-expired', lost)
  await opened.router.push('/account')
  deletion.answer(200, { queued_active_roles: 1 })
  await vi.waitFor(() => expect(localStorage.getItem('user_id')).toBeNull())
  await flushPromises()
  expect([lost.mock.calls.length, isDeletionAsked()]).toEqual([1, true])
})

test('no account is deleted if another player signs in while the session is being checked', async () => {
  const opened = await openDeletion()
  await opened.submit()
  const profile = await backend.next('/auth/me')
  await storeSessionResponse({ ...grantFor(9), is_guest: true })
  profile.answer(200, profileOf(7, 'ann@x.com'))
  await flushPromises()
  expect(backend.paths()).toEqual(['/auth/me'])
})

test('a guest, who has no password, must confirm before the account is deleted', async () => {
  await storeSessionResponse({ ...grantFor(9), is_guest: true })
  const { press, submit, screen } = await openScreen(AccountDeleteView, '/account/delete')
  expect(screen.find('input').exists()).toBe(false)
  await submit()
  await press('Keep my account')
  await submit()
  expect(backend.paths()).toEqual([])
  await press('Delete permanently')
  await backend.answer('/auth/me', 200, profileOf(9, ''))
  const deletion = await backend.answer('/auth/delete-account', 200, { queued_active_roles: 1 })
  expect(deletion.body).toEqual({ password: null, confirm_guest_deletion: true, locale: 'en' })
  await vi.waitFor(() => expect(screen.text()).toContain('Your account has been deleted'))
  await press('Back to sign-in')
  expect(localStorage.getItem('user_id')).toBeNull()
})
