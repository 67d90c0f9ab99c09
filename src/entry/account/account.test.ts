import { beforeEach, expect, test, vi } from 'vitest'
import { grantFor, type FakeBackend } from '@/app/testing/fake-backend'
import { clearStoredSession, storeSessionResponse } from '@/app/session/session'
import { openScreen, signedInAfresh } from '../testing/open-screen'
import AiDataUseView from '../welcome/AiDataUseView.vue'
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

/** Presses the button, and lets the backend know the player. */
async function sendDeletion({ submit }: Awaited<ReturnType<typeof openScreen>>, email = 'ann@x.com') {
  await submit()
  await backend.answer('/auth/me', 200, profileOf(7, email))
}

test.each([
  ['Sign out', openAccount],
  ['Delete permanently', openDeletion],
  ['Decline and sign out', () => openScreen(AiDataUseView, '/data-use')],
])('"%s" is not for the guest whom another tab has started', async (button, open) => {
  const { press, screen, path } = await open()
  await storeSessionResponse({ ...grantFor(9), is_guest: true })
  if (button === 'Delete permanently') await screen.get('form').trigger('submit')
  else await press(button)
  await vi.waitFor(() => expect(path()).toBe('/account'))
  expect([localStorage.getItem('user_id'), backend.paths().filter((path) => path !== '/auth/me')]).toEqual(['9', []])
})

test.each([
  ['a player', false],
  ['a guest who has registered, but never got the answer', true],
])('signing out leads %s to the sign-in page, whatever becomes of the request', async (_, is_guest) => {
  await storeSessionResponse({ ...grantFor(7), is_guest })
  const { press, path } = await openAccount()
  await press('Sign out')
  await backend.answer('/auth/logout', 500)
  await vi.waitFor(() => expect(path()).toBe('/'))
  expect(localStorage.getItem('user_id')).toBeNull()
})

test('a refused change of language keeps the old one, and the page', async () => {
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
])('back from the account with the way back %s', async (redirect, leadsTo) => {
  const { screen, path } = await openAccount(`/account?redirect=${encodeURIComponent(redirect)}`)
  await screen.get('button').trigger('click')
  await vi.waitFor(() => expect(path()).toBe(leadsTo))
})

test.each([
  ['Register and keep', '/?guest=keep&tab=register&redirect=/world/w1'],
  ['Delete guest data', '/account/delete?redirect=/world/w1'],
])('"%s" remembers the game that a guest came from, also after a load that failed', async (button, leadsTo) => {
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

test('neither an outage nor a wrong password deletes anything, and what was typed stays in its field', async () => {
  const opened = await openDeletion()
  const { screen } = opened
  await opened.submit()
  await backend.answer('/auth/me', 503)
  await vi.waitFor(() => expect(screen.get('[role=alert]').text()).toContain('The server is busy'))
  await sendDeletion(opened)
  await opened.submit() // once is enough
  const deletion = await backend.answer('/auth/delete-account', 403, { detail: 'The password is wrong.' })
  expect(deletion.body).toEqual({ password: 'secret', confirm_guest_deletion: false, locale: 'en' })
  await vi.waitFor(() => expect(screen.get('[role=alert]').text()).toContain('The password is wrong.'))
  expect([screen.get('input').element.value, localStorage.getItem('user_id')]).toEqual(['secret', '7'])
  expect(backend.paths()).toEqual(['/auth/me', '/auth/me', '/auth/delete-account'])
})

const backOnline = () => window.dispatchEvent(new Event('online'))

test.each([
  ['waits', () => backOnline(), '/account/delete', 'Your account has been deleted'],
  ['sends it again', ({ submit }) => submit(), '/account/delete', 'Your account has been deleted'],
  ['has gone back', ({ router }) => router.push('/account').then(backOnline), '/', ''],
] satisfies [string, (opened: Awaited<ReturnType<typeof openScreen>>) => unknown, string, string][])(
  'a deletion whose answer is lost is told as what is known, and found out when the player %s',
  async (_, goOn, leadsTo, text) => {
    const opened = await openDeletion()
    const { screen, path } = opened
    await sendDeletion(opened)
    for (const path of ['/auth/delete-account', '/auth/refresh']) (await backend.next(path)).breakOff()
    await vi.waitFor(() => expect(screen.get('[role=alert]').text()).toContain('it may have gone through'))
    void goOn(opened)
    await backend.answer('/auth/refresh', 401)
    await vi.waitFor(() => expect(path()).toBe(leadsTo))
    await vi.waitFor(() => expect(screen.text()).toContain(text))
    const deletions = backend.paths().filter((path) => path.includes('delete'))
    const stillComplains = screen.find('[role=alert]').exists()
    expect([localStorage.getItem('user_id'), deletions, stillComplains]).toEqual([
      null,
      ['/auth/delete-account'],
      false,
    ])
  },
)

test('a session that is refused while its deletion is unanswered has not merely expired', async () => {
  const opened = await openDeletion()
  await sendDeletion(opened)
  for (const path of ['/auth/delete-account', '/auth/refresh']) (await backend.next(path)).breakOff()
  await vi.waitFor(() => expect(opened.screen.text()).toContain('it may have gone through'))
  clearStoredSession() // as the next refused request does
  document.head.innerHTML = '<meta name="app-locale" content="en">'
  const { screen } = await openScreen(LoginView, '/?reason=expired')
  expect(screen.get('[role=alert]').text()).toContain('Your account has been deleted')
  expect((await openScreen(LoginView, '/?reason=expired')).screen.text()).toContain('has expired')
})

test('a deletion that the browser has sent twice is no expired session, though the second finds nobody', async () => {
  const opened = await openDeletion()
  await sendDeletion(opened)
  for (const path of ['/auth/delete-account', '/auth/refresh']) await backend.answer(path, 401)
  await vi.waitFor(() => expect(opened.screen.text()).toContain('Your account has been deleted'))
  await opened.press('Back to sign-in')
  expect(opened.path()).toBe('/')
})

test('a guest deletes without a password', async () => {
  await storeSessionResponse({ ...grantFor(9), is_guest: true })
  const opened = await openScreen(AccountDeleteView, '/account/delete')
  const { press, screen } = opened
  expect(screen.find('input').exists()).toBe(false)
  await sendDeletion(opened, '')
  const deletion = await backend.answer('/auth/delete-account', 200, { queued_active_roles: 1 })
  expect(deletion.body).toEqual({ password: null, confirm_guest_deletion: true, locale: 'en' })
  await vi.waitFor(() => expect(screen.text()).toContain('Your account has been deleted'))
  await press('Back to sign-in')
  expect(localStorage.getItem('user_id')).toBeNull()
})
