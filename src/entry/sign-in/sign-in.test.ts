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
])('the sign-in page shows a message for known reasons only: ?reason=%s', async (reason, text) => {
  const { screen } = await openScreen(LoginView, `/?reason=${encodeURIComponent(reason)}`)
  const alert = screen.find('[role=alert]')
  expect(alert.exists() ? alert.text() : null).toBe(text && translate(text))
})

test('a guest whose session ended during the registration is told that the account may exist', async () => {
  keep('signup_email', 'ann@x.com')
  const { screen } = await openScreen(LoginView, '/?reason=guest')
  expect(screen.get('[role=alert]').text()).toContain('sign in with it')
})

test('signing in trims the email address, but not the password; an error keeps both in the form', async () => {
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
  expect(screen.find('[inert]').exists(), 'a mistyped password can be corrected before the answer').toBe(false)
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
])('a sign-up continues only if its code was sent (delivery status: %s)', async (delivery, leadsTo, kept) => {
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

test('a sign-up without an answer asks for the code, unless the email address was changed meanwhile', async () => {
  const paths = ['/?tab=register', '/auth/complete-signup']
  for (const leadsTo of paths) {
    const { fill, submit, path, screen } = await openScreen(LoginView, '/?tab=register')
    await fill('Email', 'ana@x.com')
    await submit()
    expect(screen.find('[inert]').exists(), 'a mistyped address can be corrected before the answer').toBe(false)
    if (leadsTo === paths[0]) await fill('Email', 'anna@x.com')
    ;(await backend.next('/auth/register')).breakOff()
    await vi.waitFor(() => expect(screen.find('button[type=submit]:disabled').exists()).toBe(false))
    expect(path()).toBe(leadsTo)
  }
})

test('a sign-up that is rejected with a 503 shows the message of the backend, and asks for no code', async () => {
  const { fill, submit, path, screen } = await openScreen(LoginView, '/?tab=register')
  await fill('Email', 'ann@x.com')
  await submit()
  await backend.answer('/auth/register', 503, { detail: 'Closed until 18:00.' })
  await vi.waitFor(() => expect(screen.text()).toContain('Closed until 18:00.'))
  expect(path()).toBe('/?tab=register')
})

test('a sign-up waits for a code that takes 20 s to be sent', async () => {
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

test('submitting the sign-in form opens the account page if another tab has started a guest session', async () => {
  const { fill, submit, path } = await openScreen(LoginView, '/')
  await fill('Email', 'ann@x.com')
  await fill('Password', 'secret')
  await storeSessionResponse({ ...grantFor(9), is_guest: true })
  await submit()
  expect([path(), backend.paths()]).toEqual(['/account', []])
})

test('"Play as a guest" opens the account page if another tab has signed somebody in', async () => {
  const { press, path } = await openScreen(LoginView, '/')
  await storeSessionResponse(grantFor(9))
  await press('Play as a guest')
  expect([path(), backend.paths()]).toEqual(['/account', []])
})

test('"Play as a guest" opens the account page if the cookie of an earlier session signs in its player', async () => {
  vi.stubGlobal('navigator', {
    languages: ['en'],
    locks: { request: (_name: string, _options: object, job: () => unknown) => job() },
  })
  onTestFinished(() => void vi.unstubAllGlobals())
  const { press, path } = await openScreen(LoginView, '/')
  await press('Play as a guest')
  await backend.answer('/auth/refresh', 200, grantFor(9))
  await vi.waitFor(() => expect(path()).toBe('/account'))
})

test('submitting a guest registration opens the account page if another tab has registered the guest', async () => {
  await storeSessionResponse({ ...grantFor(9), is_guest: true })
  const { fill, submit, path } = await openScreen(LoginView, '/?guest=keep&tab=register')
  await fill('Email', 'ann@x.com')
  await storeSessionResponse(grantFor(9))
  await submit()
  expect([path(), backend.paths()]).toEqual(['/account', []])
})

test('if no guest session can be started, the sign-in page says why and offers the sign-in form', async () => {
  const { fill, screen } = await openScreen(LoginView, '/?play=guest') // in a browser without cross-tab locks
  await vi.waitFor(() => expect(screen.get('[role=alert]').text()).toContain(translate('guest.cookies')))
  await fill('Email', 'ann@x.com')
  expect(screen.get('button[type=submit]').text()).toBe(translate('pregame.login.login_submit'))
})

const role = { role_id: 'r1', world_id: 'w1', pending_deletion: false, retirement_reason: null }
const world = { world_id: 'w1', is_paused: false, public_role_count: 3, max_roles: 4 }

test.each([
  [
    'opens the game of a resident that is not being deleted',
    [
      { ...role, pending_deletion: true },
      { ...role, role_id: 'r2' },
    ],
    [],
    '/world/w1?role_id=r2',
  ],
  [
    "lists the residents if the guest's only resident has retired",
    [{ ...role, retirement_reason: 'inactive' }],
    [],
    '/worlds/w1/roles',
  ],
  [
    'lets a guest whose resident is banned create another in a running city with room',
    [{ ...role, retirement_reason: 'banned' }],
    [
      { ...world, is_paused: true },
      { ...world, public_role_count: 4 },
      { ...world, world_id: 'w3' },
    ],
    '/world/w3/create-role',
  ],
  ['says so if every city is full', [], [{ ...world, max_roles: 3 }], '/guest'],
])('the guest entry page %s', async (_, roles, worlds, leadsTo) => {
  await storeSessionResponse({ ...grantFor(9), is_guest: true })
  const { path, screen } = await openScreen(GuestEntryView, '/guest')
  await backend.answer('/role/list', 200, { roles })
  if (worlds.length) await backend.answer('/world/list', 200, { worlds })
  await vi.waitFor(() => expect(path()).toBe(leadsTo))
  if (leadsTo === '/guest') await vi.waitFor(() => expect(screen.text()).toContain(translate('guest.full')))
})

test('the guest entry page retries when the network is back, and opens the game', async () => {
  await storeSessionResponse({ ...grantFor(9), is_guest: true })
  const { path, screen } = await openScreen(GuestEntryView, '/guest')
  ;(await backend.next('/role/list')).breakOff()
  await vi.waitFor(() => expect(screen.text()).toContain('Network connection failed'))
  window.dispatchEvent(new Event('online'))
  await backend.answer('/role/list', 200, { roles: [role] })
  await vi.waitFor(() => expect(path()).toBe('/world/w1?role_id=r1'))
})

test('a late answer on the guest entry page does not take a guest away from the account page', async () => {
  await storeSessionResponse({ ...grantFor(9), is_guest: true })
  const { path, press } = await openScreen(GuestEntryView, '/guest')
  const roles = await backend.next('/role/list')
  await press('Account')
  roles.answer(200, { roles: [role] })
  await new Promise((resolve) => setTimeout(resolve, 20))
  expect(path()).toBe('/account')
})

test('a successful sign-in shows no error if the next screen does not open', async () => {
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

test('if the browser has no room to store the session, the error says so, not that the sign-in failed', async () => {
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

test("a player can sign in even if the tab's storage is full", async () => {
  const full = vi.spyOn(sessionStorage, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  onTestFinished(() => full.mockRestore())
  const { fill, submit } = await openScreen(LoginView, '/')
  await fill('Email', 'ann@example.com')
  await fill('Password', 'good-pass-1')
  await submit()
  expect((await backend.next('/auth/login')).body).toMatchObject({ email: 'ann@example.com' })
})

test.each([
  ['rejects the client version', 426, { detail: { code: 'client_version_mismatch' } }, {}],
  ['answers with a newer protocol version', 200, grantFor(7), { 'X-KQR-Protocol-Version': '9999' }],
])(
  'if the backend %s, the sign-in page says once after the update that the sign-in was not received',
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

test('submitting a guest registration opens the sign-in page if another tab has signed the guest out', async () => {
  const openPage = vi.spyOn(location, 'assign').mockReturnValue()
  await storeSessionResponse({ ...grantFor(9), is_guest: true })
  const { fill, submit } = await openScreen(LoginView, '/?guest=keep&tab=register')
  await fill('Email', 'ann@x.com')
  clearStoredSession()
  await submit()
  expect([openPage.mock.calls, backend.paths()]).toEqual([[['/?reason=guest']], []])
})
