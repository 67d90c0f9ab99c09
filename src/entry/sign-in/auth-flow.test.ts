import { beforeEach, describe, expect, test, vi } from 'vitest'
import { type FakeBackend, grantFor } from '@/app/testing/fake-backend'
import { translate } from '@/app/messages/catalogue'
import { fetchMe } from '@/app/session/account-profile'
import { keep, readKept } from '@/app/session/kept'
import { storeSessionResponse } from '@/app/session/session'
import { readSurveyGate } from '@/app/session/survey-gate'
import { newDevice, openScreen } from '../testing/open-screen'
import AuthFlowView from './AuthFlowView.vue'

let backend: FakeBackend

beforeEach(async () => {
  backend = await newDevice()
})

const signUp = (path = '/auth/complete-signup') => {
  keep('signup_email', 'ann@example.com')
  return openScreen(AuthFlowView, path)
}

async function fillIn(
  { fill, submit }: Awaited<ReturnType<typeof signUp>>,
  code: string,
  password: string,
  again = password,
) {
  await fill('Verification code', code)
  await fill('New password', password)
  await fill('Repeat the password', again)
  await submit()
}

test.each([
  ['a code of five digits', '12345', 'good-pass-1', undefined, 'code_rule'],
  ['a code with a letter', '12345a', 'short', undefined, 'code_rule'],
  ['a password of seven characters', '123456', 'seven77', undefined, 'password_rule'],
  ['a password with spaces', '123456', 'good pass 1', undefined, 'password_rule'],
  ['a password with non-ASCII letters', '123456', 'gutes-Paßwort', undefined, 'password_rule'],
  ['a password of 65 characters', '123456', 'a'.repeat(65), undefined, 'password_rule'],
  ['a repeated password that differs', '123456', 'good-pass-1', 'good-pass-2', 'password_mismatch'],
])('%s: refused without asking the backend', async (_, code, password, again, text) => {
  const flow = await signUp()
  await fillIn(flow, code, password, again)
  expect([flow.screen.get('[role=alert]').text(), backend.paths()]).toEqual([
    `!${translate(`pregame.auth.${text}`)}`,
    [],
  ])
})

test.each(['١٢٣٤٥٦', '۱۲۳۴۵۶', '１２３４５６'])('a verification code typed as %s is sent as 123456', async (typed) => {
  const flow = await signUp()
  await fillIn(flow, typed, 'good-pass-1')
  const { body } = await backend.answer('/auth/complete-signup', 400)
  expect(body).toMatchObject({ code: '123456' })
})

test('after a refused code, the form keeps everything that was typed', async () => {
  const flow = await signUp()
  await fillIn(flow, '123456', 'a'.repeat(64))
  const inert = flow.screen.findAll('input').map(({ element }) => element.closest('[inert]') !== null)
  expect(inert, 'only the code can be corrected before the answer').toEqual([false, false, true, true])
  await backend.answer('/auth/complete-signup', 400, { detail: 'This code is not right.' })
  await vi.waitFor(() => expect(flow.screen.text()).toContain('This code is not right.'))
  expect(flow.screen.findAll('input').map(({ element }) => element.value)).toEqual([
    'ann@example.com',
    '123456',
    'a'.repeat(64),
    'a'.repeat(64),
  ])
})

test('"A new code was sent" appears only after the backend has confirmed it', async () => {
  const { fill, press, screen } = await signUp()
  await press('Send a new code')
  await fill('Verification code', '123456') // the mail is faster than the answer
  await backend.answer('/auth/register', 200, { delivery: 'sent' })
  await vi.waitFor(() => expect(screen.text()).toContain('A new code was sent.'))
  expect(screen.findAll('input')[1]?.element.value).toBe('123456')
  await press('Send a new code')
  expect(screen.text()).not.toContain('A new code was sent.')
  await backend.answer('/auth/register', 200, { delivery: 'sent' })
})

describe('submitting the sign-up form', () => {
  test('blocks going back and a second submit until the next screen opens', async () => {
    const flow = await signUp()
    await fillIn(flow, '123456', 'good-pass-1')
    await backend.answer('/auth/complete-signup', 200, grantFor(7))
    const check = await backend.next('/survey/current') // answered late
    await flow.press('Back to sign-in')
    await flow.submit()
    expect([flow.path(), localStorage.getItem('user_id')]).toEqual(['/auth/complete-signup', '7'])
    check.answer(200, { required: false })
    await vi.waitFor(() => expect(flow.path()).toBe('/welcome'))
    expect(backend.paths()).toEqual(['/auth/complete-signup', '/survey/current'])
  })

  test('leads to the welcome page, even if the redirect is to the resident of another player', async () => {
    const flow = await signUp(`/auth/complete-signup?redirect=${encodeURIComponent('/world/w1?role_id=r1')}`)
    await fillIn(flow, '123456', 'good-pass-1')
    await backend.answer('/auth/complete-signup', 200, grantFor(7))
    await backend.answer('/survey/current', 200, { required: false })
    await vi.waitFor(() => expect(flow.path()).toBe('/welcome'))
  })

  test('offers only the sign-in page if the account was created, but its session cannot be stored', async () => {
    const flow = await signUp()
    await fillIn(flow, '123456', 'good-pass-1')
    const broken = { ...grantFor(7), access_token: undefined }
    await backend.answer('/auth/complete-signup', 200, broken)
    await vi.waitFor(() => expect(flow.screen.find('form').exists()).toBe(false))
    expect(flow.screen.get('[role=alert]').text()).toContain('Sign-in failed')
    await flow.press('Go to sign-in')
    await backend.answer('/auth/logout')
    expect(flow.path()).toBe('/')
  })

  test('opens the account page, without a request, if another tab has started a guest session', async () => {
    const flow = await signUp()
    await storeSessionResponse({ ...grantFor(9), is_guest: true })
    await fillIn(flow, '123456', 'good-pass-1')
    expect([flow.path(), backend.paths()]).toEqual(['/account', []])
  })

  test('creates the account, even if another tab has signed in somebody else and the page was reloaded', async () => {
    const other = { user_id: 9, is_guest: false, email: 'bo@example.com', locale: 'en' }
    await storeSessionResponse(grantFor(9))
    const flow = await signUp()
    await backend.answer('/auth/me', 200, other)
    await vi.waitFor(() => expect(flow.screen.find('[inert]').exists()).toBe(false))
    await fillIn(flow, '123456', 'good-pass-1')
    await backend.answer('/auth/me', 200, other)
    await backend.answer('/auth/complete-signup', 200, grantFor(7))
    await backend.answer('/survey/current', 200, { required: false })
    await vi.waitFor(() => expect([flow.path(), localStorage.getItem('user_id')]).toEqual(['/welcome', '7']))
  })

  test('is not offered to a guest whom another tab has registered with another address', async () => {
    await storeSessionResponse(grantFor(9))
    const flow = await signUp('/auth/complete-signup?guest=keep')
    await backend.answer('/auth/me', 200, { user_id: 9, is_guest: false, email: 'bo@example.com', locale: 'en' })
    await vi.waitFor(() => expect(flow.screen.text()).toContain(translate('guest.identity_changed')))
    expect(flow.screen.find('form').exists()).toBe(false)
  })
})

test.each([
  ['without a stored email address', '', '/auth/complete-signup', 'pregame.auth.restart_signup'],
  [
    'for a guest whose session has ended',
    'ann@example.com',
    '/auth/complete-signup?guest=keep',
    'guest.identity_changed',
  ],
])('the second sign-up page %s offers only to sign in', async (_, email, path, text) => {
  if (email) keep('signup_email', email)
  const flow = await openScreen(AuthFlowView, path)
  expect(flow.screen.text()).toContain(translate(text))
  await flow.press('Go to sign-in')
  await backend.answer('/auth/logout')
  expect([flow.path(), readKept('signup_email')]).toEqual(['/', null])
})

test('a guest who goes back from the registration form stays signed in', async () => {
  await storeSessionResponse({ ...grantFor(7), is_guest: true })
  const { press, path } = await signUp('/auth/complete-signup?guest=keep&redirect=/account')
  await press('Send a new code')
  await backend.answer('/auth/guest/register', 200, { delivery: 'sent' })
  await press('Back to sign-up')
  expect([path(), localStorage.getItem('user_id')]).toEqual(['/?guest=keep&tab=register&redirect=/account', '7'])
})

test('a guest who registers can paste a code with spaces, and does not have to take the survey', async () => {
  await storeSessionResponse({ ...grantFor(7), is_guest: true })
  keep('signup_email', 'ann@example.com')
  const { screen, fill, submit, path } = await openScreen(
    AuthFlowView,
    '/auth/complete-signup?guest=keep&redirect=/account',
  )
  await screen.get('[autocomplete=one-time-code]').trigger('paste', { clipboardData: { getData: () => ' 980 390' } })
  for (const label of ['New password', 'Repeat the password']) await fill(label, 'good-pass-1')
  await submit()
  const request = await backend.answer('/auth/guest/complete-signup', 200, grantFor(7))
  await vi.waitFor(() => expect(path()).toBe('/account'))
  expect([request.body, readSurveyGate()]).toMatchObject([{ code: '980390' }, { status: 'passed' }])
})

test('a guest registration whose answer was lost is detected as successful, and opens the next screen', async () => {
  await storeSessionResponse({ ...grantFor(7), is_guest: true })
  const flow = await signUp('/auth/complete-signup?guest=keep&redirect=/account')
  // Still a guest before the registration.
  await backend.answer('/auth/me', 200, { user_id: 7, is_guest: true, locale: 'en' })
  await fillIn(flow, '123456', 'good-pass-1')
  ;(await backend.next('/auth/guest/complete-signup')).breakOff()
  const profile = { user_id: 7, is_guest: false, email: 'Ann@Example.com', locale: 'en' } // as it was typed
  for (const _ of ['the look', 'the new player']) await backend.answer('/auth/me', 200, profile)
  await vi.waitFor(() => expect(flow.path()).toBe('/account'))
  expect([localStorage.getItem('is_guest'), readSurveyGate()]).toEqual(['0', { status: 'passed' }])
})

test('a guest who registers a taken email address sees the error, and is not signed in to that account', async () => {
  await storeSessionResponse({ ...grantFor(7), is_guest: true })
  const flow = await signUp('/auth/complete-signup?guest=keep')
  await fillIn(flow, '123456', 'good-pass-1')
  await backend.answer('/auth/guest/complete-signup', 409, { detail: 'This address has an account.' })
  for (const _ of ['the page', 'the look']) await backend.answer('/auth/me', 200, { is_guest: true, email: '' })
  await vi.waitFor(() => expect(flow.screen.text()).toContain('This address has an account.'))
  expect(backend.paths()).not.toContain('/auth/login')
})

test.each([
  ['sign-up', '/auth/complete-signup', '/auth/complete-signup'],
  ['password reset', '/auth/forgot-password', '/auth/reset-password'],
])('a %s without an answer is not repeated; the player is told to try the password', async (_, path, request) => {
  keep('reset_email', 'ann@example.com')
  const flow = await signUp(path)
  await fillIn(flow, '123456', 'good-pass-1')
  ;(await backend.next(request)).breakOff()
  await vi.waitFor(() => expect(flow.screen.text()).toContain('try your new password'))
  expect([flow.path(), backend.paths()]).toEqual([path, [request]])
})

test('a sign-up that is rejected with a 503 shows the message of the backend', async () => {
  const flow = await signUp()
  await fillIn(flow, '123456', 'good-pass-1')
  await backend.answer('/auth/complete-signup', 503, { detail: 'Closed until 18:00.' })
  await vi.waitFor(() => expect(flow.screen.get('[role=alert]').text()).toBe('!Closed until 18:00.'))
})

test.each([
  ['a new sign-up code', '/auth/complete-signup', '/auth/register', 'Send a new code'],
  ['a password reset code', '/auth/forgot-password', '/auth/forgot-password', 'Send code'],
])('%s can be entered even if the answer to its request was lost', async (_, path, request, button) => {
  const flow = await signUp(path)
  if (button === 'Send code') await flow.fill('Email', 'ann@example.com')
  if (button === 'Send code') await flow.submit()
  else await flow.press(button)
  ;(await backend.next(request)).breakOff()
  await vi.waitFor(() => expect(flow.screen.text()).toContain('If a code has come'))
  await flow.fill('Verification code', '123456')
  expect(backend.paths()).toEqual([request])
})

describe('the password reset', () => {
  async function askForCode() {
    const flow = await openScreen(AuthFlowView, '/auth/forgot-password')
    await flow.fill('Email', 'Ann@Example.com')
    await flow.submit()
    await backend.answer('/auth/forgot-password', 200, { delivery: 'sent' })
    await vi.waitFor(() => expect(flow.screen.text()).toContain('Code sent.'))
    return flow
  }

  test('accepts the mailed code after a reload of the page', async () => {
    await askForCode()
    const flow = await openScreen(AuthFlowView, '/auth/forgot-password')
    await fillIn(flow, '123456', 'good-pass-1')
    const { body } = await backend.answer('/auth/reset-password')
    await vi.waitFor(() => expect(flow.screen.text()).toContain('Password updated.'))
    expect(body).toMatchObject({ email: 'ann@example.com', code: '123456' })
  })

  test.each([
    ['ends the session if it is for the account of the signed-in player', 'ann@example.com', 'this tab', null],
    ['ends the session also if it began in another tab', 'ann@example.com', 'another tab', null],
    ['keeps the session if it is for another account', 'bo@example.com', 'this tab', '7'],
  ])('%s', async (_, email, signedInBy, user) => {
    const user_id = signedInBy === 'this tab' ? 7 : 8 // the profile of user 8 was never loaded
    await storeSessionResponse(grantFor(user_id))
    const me = { user_id, is_guest: false, email: 'ann@example.com', locale: 'en' }
    const answerMe = () => backend.answer('/auth/me', 200, me)
    if (signedInBy === 'this tab') await Promise.all([fetchMe(), answerMe()])
    keep('reset_email', email)
    const flow = await openScreen(AuthFlowView, '/auth/forgot-password')
    await fillIn(flow, '123456', 'good-pass-1')
    if (signedInBy === 'another tab') await answerMe()
    await backend.answer('/auth/reset-password')
    await vi.waitFor(() => expect(flow.screen.text()).toContain('Password updated.'))
    expect(localStorage.getItem('user_id')).toBe(user)
  })

  test('keeps a player signed in who goes back, and starts from the beginning the next time', async () => {
    await storeSessionResponse(grantFor(7))
    const { press, path } = await askForCode()
    await press('Back to sign-in')
    expect([path(), localStorage.getItem('user_id')]).toEqual(['/account', '7']) // it may be another player's account
    expect(backend.paths()).toEqual(['/auth/forgot-password'])
    expect((await openScreen(AuthFlowView, '/auth/forgot-password')).screen.text()).toContain('Send code')
  })
})
