/** When the city refuses something, the screen shows the reason and keeps the player's input. */
import type { Locator } from 'playwright-core'
import { afterEach, expect, test } from 'vitest'
import { startServer } from './client'
import { chooseSomebody, keyboardOn, openPlayer, openVisitor, PASSWORD } from './entry-player'

const server = await startServer()
const { memory, faults, invite, codeFor, expireCodes, expireTokens } = server.city.controls
const world = memory.worlds.willow_quay!
const { maxRoles } = world

const CREATION = '/world/willow_quay/create-role'
const DOOR = /\/world\/willow_quay\?role_id=/

/** Whether the middle of an element is inside the window, and not covered. */
const isInSight = (thing: Locator): Promise<boolean> =>
  thing.evaluate((element) => {
    const { x, y, width, height } = element.getBoundingClientRect()
    return element.contains(document.elementFromPoint(x + width / 2, y + height / 2))
  })

afterEach(() => {
  for (const city of Object.values(memory.worlds)) city.maxRoles = maxRoles
  memory.surveyRequired = false
})

test('a wrong password or an already registered address shows the reason and keeps the input', async () => {
  const { email } = await openPlayer(server, '/account')
  const { page, expected } = await openVisitor(server, '/')
  const { press, type, read, typed } = keyboardOn(page)
  expected.push(/auth\/login .*401/, /auth\/register .*409/)
  await type('Email', email.toUpperCase())
  await type('Password', 'not-the-one')
  await page.keyboard.press('Enter')
  await read('The e-mail address or the password is wrong.')
  expect([await typed('Email'), await typed('Password')]).toEqual([email.toUpperCase(), 'not-the-one'])

  await page.getByRole('button', { name: 'Sign up' }).click()
  await press('Send code')
  await read('This e-mail address already has an account.')
  const focused = () => page.evaluate(() => document.activeElement?.textContent?.trim())
  await expect.poll(focused, { message: 'the focused button' }).toBe('Send code')
  await page.getByRole('button', { name: 'Sign in' }).click()
  await type('Password', PASSWORD)
  await page.keyboard.press('Enter')
  await page.waitForURL(/data-use/)
})

test('a wrong, expired or used verification code shows the reason and keeps the input', async () => {
  const { page, email, expected } = await openPlayer(server, '/auth/forgot-password')
  const { press, type, read, typed } = keyboardOn(page)
  expected.push(/reset-password .*400/)
  async function tryCode(code: string, answer: string): Promise<void> {
    await type('Verification code', code)
    await page.keyboard.press('Enter')
    await read(answer)
    await expect.poll(() => page.locator('input:focus').count(), { message: 'number of focused fields' }).toBe(1)
    expect([await typed('Verification code'), await typed('Repeat the password')]).toEqual([code, 'another-street-7'])
  }
  async function resend(): Promise<string> {
    await press('Send a new code')
    await read('A new code was sent.')
    return codeFor(email)
  }

  await type('Email', email)
  await press('Send code')
  await type('New password', 'another-street-7')
  await type('Repeat the password', 'another-street-7')
  await tryCode(codeFor(email) === '000000' ? '111111' : '000000', 'This code is not right.')
  expireCodes()
  await tryCode(codeFor(email), 'This code was used or has expired.')

  const code = await resend()
  await page.request.post(`${server.origin}/api/auth/reset-password`, { data: { email, code, password: PASSWORD } })
  await tryCode(code, 'This code was used or has expired.')

  await type('Verification code', await resend())
  await press('Set new password')
  await read('Password updated.')
})

test('a mistyped password or code does not sign the player out, even if it is refused with a 401', async () => {
  const { page, expected } = await openPlayer(server, '/account/delete')
  const { press, type, read } = keyboardOn(page)
  expected.push(/status of 401/)
  expireTokens()
  await type('Password', 'not-the-one')
  await press('Delete permanently')
  await read('The password is wrong.')
  await type('Password', PASSWORD)
  await press('Delete permanently')
  await read('Your account has been deleted')

  const visitor = await openVisitor(server, '/?play=guest')
  const guest = keyboardOn(visitor.page)
  visitor.expected.push(/status of 401/)
  await guest.press('Allow and continue')
  await guest.read('STEP 1')
  await visitor.page.goto(`${server.origin}/?guest=keep&tab=register`)
  await guest.type('Email', 'once-a-guest@example.com')
  await guest.press('Send code')
  for (const label of ['New password', 'Repeat the password']) await guest.type(label, PASSWORD)
  await guest.type('Verification code', '000000')
  faults.requests.push({
    path: '/auth/guest/complete-signup',
    status: 401,
    body: { detail: 'Not this one.' },
    times: 2,
  })
  await guest.press('Register and keep this character')
  await guest.read('Not this one.')
  await guest.type('Verification code', codeFor('once-a-guest@example.com'))
  await guest.press('Register and keep this character')
  await visitor.page.waitForURL(/worlds/)
})

test('a full city can be entered only with a valid invitation for that city', async () => {
  world.maxRoles = 1
  const { page, expected } = await openPlayer(server, CREATION)
  const { press, type, read, typed } = keyboardOn(page)
  expected.push(/admission-invites\/check .*(404|410)/)
  const revoked = invite('willow_quay')
  world.invites[revoked]!.revoked = true

  await read('Willow Quay is full. An invitation for this city lets you continue.')
  for (const [code, answer] of [
    ['nobody-knows', 'This invitation does not exist.'],
    [revoked, 'This invitation is no longer valid.'],
    [invite('liu_an'), 'This invitation is for another world'],
  ] as const) {
    await type('Invitation code', code)
    await page.keyboard.press('Enter')
    await read(answer)
    expect([await typed('Invitation code'), await page.locator('input:focus').count()]).toEqual([code, 1])
  }
  await type('Invitation code', ` ${invite('willow_quay').toLowerCase()}`)
  await press('Continue')
  await read('You are invited to Willow Quay.')
  await page.reload()
  await chooseSomebody(page)
  await press('Create character')
  await page.waitForURL(DOOR)
})

test('a guest is told when every city is full, and can retry', async () => {
  for (const city of Object.values(memory.worlds)) city.maxRoles = 1
  const { page } = await openVisitor(server, '/?play=guest')
  const { press, read } = keyboardOn(page)
  await press('Allow and continue')
  await read('No city can accept new residents right now.')
  world.maxRoles = maxRoles
  await press('Retry')
  await read('STEP 1')
})

test('a refused name or a full city keeps the input; a lost response creates no second resident', async () => {
  const laptop = { viewport: { width: 1280, height: 640 } } // the form is longer than its window
  const { page, expected } = await openPlayer(server, CREATION, { size: 'wide', options: laptop })
  const { press, type, read, typed } = keyboardOn(page)
  expected.push(/role\/create/)
  async function tryName(name: string, answer: string): Promise<void> {
    await type('Name', name)
    await press('Create character')
    await read(answer)
    expect([await typed('Name'), await isInSight(page.getByRole('alert'))]).toEqual([name, true])
  }

  await chooseSomebody(page)
  await tryName('Admin', 'Please choose another name.')
  world.maxRoles = 1
  await tryName('Fern Ashdown', 'This city is full. You need an invitation.')
  world.maxRoles = maxRoles
  faults.requests.push({ path: '/role/create', lost: true, times: Infinity }) // the browser repeats it by itself
  await press('Create character')
  await page.waitForURL(DOOR)
  faults.requests.length = 0
  expect(Object.values(world.residents).filter(({ name }) => name === 'Fern Ashdown')).toHaveLength(1)
})

test('a survey that becomes required while a resident is created keeps all choices made so far', async () => {
  const { page, expected, email } = await openPlayer(server, `/survey?redirect=${CREATION}`)
  const { press, type, read, typed } = keyboardOn(page)
  expected.push(/role\/create .*428/)
  await read('The survey gate is currently closed.')
  await press('Continue')
  await chooseSomebody(page)
  await type('Name', 'Tam Rowan')

  memory.surveyRequired = true
  server.city.controls.age(email, 2)
  await press('Create character')
  await press('A video')
  await press('Submit')
  await read('Some required questions are still unanswered')
  await press('The story')
  await press('4')
  await press('Submit')
  await read('STEP 3')
  expect(await typed('Name')).toBe('Tam Rowan')
  await press('Create character')
  await page.waitForURL(DOOR)
})
