import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { type FakeBackend, grantFor } from '@/app/testing/fake-backend'
import { translate } from '@/app/messages/catalogue'
import { keep, readKept } from '@/app/session/kept'
import { clearStoredSession, storeSessionResponse } from '@/app/session/session'
import { newDevice, openScreen } from '../testing/open-screen'
import GuestEntryView from './GuestEntryView.vue'
import LoginView from './LoginView.vue'

let backend: FakeBackend

beforeEach(async () => {
  backend = await newDevice()
  document.head.innerHTML = '<meta name="app-locale" content="en"><meta name="guest-mode-enabled" content="true">'
})

test.each([
  ['expired', 'pregame.login.notice_session_expired'],
  ['network', 'pregame.login.notice_session_unreachable'],
  ['account', 'pregame.login.notice_account_unavailable'],
  ['guest', 'guest.ended'],
  ['<b>you won</b>', null],
])('a player sent here with the reason "%s" reads why', async (reason, text) => {
  const { screen } = await openScreen(LoginView, `/?reason=${encodeURIComponent(reason)}`)
  const alert = screen.find('[role=alert]')
  expect(alert.exists() ? alert.text() : null).toBe(text && translate(text))
})

test('a guest whose session ends on the way to an account reads that the account may be there', async () => {
  keep('signup_email', 'ann@x.com')
  const { screen } = await openScreen(LoginView, '/?reason=guest')
  expect(screen.get('[role=alert]').text()).toContain('sign in with it')
})

test('an address is sent as it was typed, without the spaces around it; a password as it is', async () => {
  const { fill, submit, screen, path } = await openScreen(LoginView, '/')
  await fill('Email', '  ')
  await fill('Password', ' secret ')
  await submit()
  expect([screen.text(), backend.paths()]).toEqual([expect.stringContaining('enter your email and password'), []])

  await fill('Email', ' Ann@X.com ')
  await submit()
  await submit() // ignored while the first request is running
  const login = await backend.next('/auth/login')
  expect(login.body).toEqual({ email: 'Ann@X.com', password: ' secret ', locale: 'en' })
  login.answer(401, { detail: 'The password is wrong.' })
  await vi.waitFor(() => expect(screen.text()).toContain('The password is wrong.'))
  const typed = (type: string) => screen.get<HTMLInputElement>(`input[type=${type}]`).element.value
  expect([typed('email'), typed('password')], 'what was typed outlives the refusal').toEqual(['Ann@X.com', ' secret '])
  expect([path(), backend.paths()]).toEqual(['/', ['/auth/login']])
})

test.each([
  ['failed', '/?tab=register&redirect=/account', null],
  ['queued', '/?tab=register&redirect=/account', null], // an unknown status counts as failed
  ['sent', '/auth/complete-signup?redirect=/account', 'ann@x.com'],
])('a sign-up whose code was %s', async (delivery, leadsTo, kept) => {
  const complaint = vi.spyOn(console, 'error').mockImplementation(() => {})
  const { fill, submit, screen, path } = await openScreen(LoginView, '/?tab=register&redirect=/account')
  await fill('Email', 'Ann@X.com ')
  await submit()
  await backend.answer('/auth/register', 200, { delivery })
  await vi.waitFor(() => expect(screen.find('button[type=submit]:disabled').exists()).toBe(false))
  expect([path(), readKept('signup_email')]).toEqual([leadsTo, kept])
  expect(screen.text().includes(translate('pregame.auth.send_failed'))).toBe(kept === null)
  expect(complaint).toHaveBeenCalledTimes(delivery === 'queued' ? 1 : 0)
})

test('a code whose answer is lost may have come, unless its address was corrected meanwhile', async () => {
  const paths = ['/?tab=register', '/auth/complete-signup']
  for (const leadsTo of paths) {
    const { fill, submit, path, screen } = await openScreen(LoginView, '/?tab=register')
    await fill('Email', 'ana@x.com')
    await submit()
    if (leadsTo === paths[0]) await fill('Email', 'anna@x.com')
    ;(await backend.next('/auth/register')).breakOff()
    await vi.waitFor(() => expect(screen.find('button[type=submit]:disabled').exists()).toBe(false))
    expect(path()).toBe(leadsTo)
  }
})

test('a code that the backend can not mail now is not asked for', async () => {
  const { fill, submit, path, screen } = await openScreen(LoginView, '/?tab=register')
  await fill('Email', 'ann@x.com')
  await submit()
  await backend.answer('/auth/register', 503, { detail: 'Closed until 18:00.' })
  await vi.waitFor(() => expect(screen.text()).toContain('Closed until 18:00.'))
  expect(path()).toBe('/?tab=register')
})

test('a code that takes 20 s to be mailed is waited for', async () => {
  const { fill, submit, path } = await openScreen(LoginView, '/?tab=register')
  await fill('Email', 'ann@x.com')
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  await submit()
  await vi.advanceTimersByTimeAsync(20_000)
  vi.useRealTimers()
  await backend.answer('/auth/register', 200, { delivery: 'sent' })
  await vi.waitFor(() => expect(path()).toBe('/auth/complete-signup'))
})

test('a guest who was started in another tab is shown, not replaced', async () => {
  const { fill, submit, path } = await openScreen(LoginView, '/')
  await fill('Email', 'ann@x.com')
  await fill('Password', 'secret')
  await storeSessionResponse({ ...grantFor(9), is_guest: true })
  await submit()
  expect([path(), backend.paths()]).toEqual(['/account', []])
})

test('a guest who turns out to be registered already is shown the account, not refused', async () => {
  await storeSessionResponse({ ...grantFor(9), is_guest: true })
  const { fill, submit, path } = await openScreen(LoginView, '/?guest=keep&tab=register')
  await fill('Email', 'ann@x.com')
  await storeSessionResponse(grantFor(9))
  await submit()
  expect([path(), backend.paths()]).toEqual(['/account', []])
})

test('a guest who cannot be started reads why, and may sign in instead', async () => {
  const { fill, screen } = await openScreen(LoginView, '/?play=guest') // in a browser without cross-tab locks
  await vi.waitFor(() => expect(screen.get('[role=alert]').text()).toContain(translate('guest.cookies')))
  await fill('Email', 'ann@x.com')
  expect(screen.get('button[type=submit]').text()).toBe(translate('pregame.login.login_submit'))
})

const role = { role_id: 'r1', world_id: 'w1', pending_deletion: false, retirement_reason: null }
const world = { world_id: 'w1', is_paused: false, public_role_count: 3, max_roles: 4 }

test.each([
  [
    'plays on',
    [
      { ...role, pending_deletion: true },
      { ...role, role_id: 'r2' },
    ],
    [],
    '/world/w1?role_id=r2',
  ],
  ['finds a resident who has retired', [{ ...role, retirement_reason: 'inactive' }], [], '/worlds/w1/roles'],
  [
    'without a resident goes where there is room',
    [{ ...role, retirement_reason: 'banned' }],
    [
      { ...world, is_paused: true },
      { ...world, public_role_count: 4 },
      { ...world, world_id: 'w3' },
    ],
    '/world/w3/create-role',
  ],
  ['waits while every city is full', [], [{ ...world, max_roles: 3 }], '/guest'],
])('a guest %s', async (_, roles, worlds, leadsTo) => {
  await storeSessionResponse({ ...grantFor(9), is_guest: true })
  const { path, screen } = await openScreen(GuestEntryView, '/guest')
  await backend.answer('/role/list', 200, { roles })
  if (worlds.length) await backend.answer('/world/list', 200, { worlds })
  await vi.waitFor(() => expect(path()).toBe(leadsTo))
  if (leadsTo === '/guest') await vi.waitFor(() => expect(screen.text()).toContain(translate('guest.full')))
})

test('a guest without a line goes on with it', async () => {
  await storeSessionResponse({ ...grantFor(9), is_guest: true })
  const { path, screen } = await openScreen(GuestEntryView, '/guest')
  ;(await backend.next('/role/list')).breakOff()
  await vi.waitFor(() => expect(screen.text()).toContain('Network connection failed'))
  window.dispatchEvent(new Event('online'))
  await backend.answer('/role/list', 200, { roles: [role] })
  await vi.waitFor(() => expect(path()).toBe('/world/w1?role_id=r1'))
})

test('a guest who has gone to the account stays there', async () => {
  await storeSessionResponse({ ...grantFor(9), is_guest: true })
  const { path, press } = await openScreen(GuestEntryView, '/guest')
  const roles = await backend.next('/role/list')
  await press('Account')
  roles.answer(200, { roles: [role] })
  await new Promise((resolve) => setTimeout(resolve, 20))
  expect(path()).toBe('/account')
})

test('a sign-in that succeeded is no failure when the next screen does not open', async () => {
  const { fill, submit, screen, cutOff } = await openScreen(LoginView, '/')
  cutOff()
  await fill('Email', 'ann@example.com')
  await fill('Password', 'good-pass-1')
  await submit()
  await backend.answer('/auth/login', 200, grantFor(7))
  await backend.answer('/survey/current', 200, { required: false })
  await vi.waitFor(() => expect(screen.text()).not.toContain('Signing in'))
  expect(screen.find('[role=alert]').exists()).toBe(false)
})

test('a browser that has no room for the session says so, not that the sign-in failed', async () => {
  const { fill, submit, screen } = await openScreen(LoginView, '/')
  await fill('Email', 'ann@example.com')
  await fill('Password', 'good-pass-1')
  await submit()
  const login = await backend.next('/auth/login')
  const setItem = () => {
    throw new DOMException('full', 'QuotaExceededError')
  }
  vi.stubGlobal('localStorage', { getItem: () => null, removeItem() {}, setItem })
  onTestFinished(() => void vi.unstubAllGlobals())
  login.answer(200, grantFor(7))
  await vi.waitFor(() => expect(screen.get('[role=alert]').text()).toContain('no room left to keep you signed in'))
})

test.each([
  ['refuses it', 426, { detail: { code: 'client_version_mismatch' } }, {}],
  ['has moved on', 200, grantFor(7), { 'X-KQR-Protocol-Version': '9999' }],
])(
  'a sign-in for which this client is too old, since the backend %s, is asked for in the newer one',
  async (...facts) => {
    const [, status, answer, headers] = facts
    const { fill, submit, screen } = await openScreen(LoginView, '/')
    await fill('Email', 'ann@example.com')
    await fill('Password', 'good-pass-1')
    await submit()
    await backend.answer('/auth/login', status, answer, headers)
    await vi.waitFor(() => expect(screen.text()).toContain('out of date'))
    const told = async () =>
      (await openScreen(LoginView, '/')).screen.findAll('[role=alert]').map((alert) => alert.text())
    expect([await told(), await told()]).toEqual([[translate('common.error_never_arrived')], []])
  },
)

test('a guest whom another tab has signed out gets the page on which one signs in', async () => {
  const openPage = vi.spyOn(location, 'assign').mockReturnValue()
  await storeSessionResponse({ ...grantFor(9), is_guest: true })
  const { fill, submit } = await openScreen(LoginView, '/?guest=keep&tab=register')
  await fill('Email', 'ann@x.com')
  clearStoredSession()
  await submit()
  expect([openPage.mock.calls, backend.paths()]).toEqual([[['/?reason=guest']], []])
})
