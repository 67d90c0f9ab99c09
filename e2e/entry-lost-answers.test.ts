/** Answers to requests are lost. The client doesn't repeat a request by itself, and the player learns the result. */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { startServer } from './client'
import { chooseSomebody, keyboardOn, openPlayer, openVisitor, PASSWORD } from './entry-player'
import { answersTo, lobbyShown, loseAnswers, signIn } from './session-steps'

const server = await startServer()
const { memory, codeFor } = server.city.controls
const residents = (called: string) =>
  Object.values(memory.worlds.willow_quay!.residents).filter(({ name }) => name === called)

const CREATION = '/world/willow_quay/create-role'
const DOOR = /\/world\/willow_quay\?role_id=/
const LOST = /ERR_FAILED/

async function createNamed(page: Page, name: string, before?: () => Promise<unknown>): Promise<void> {
  const { press, type } = keyboardOn(page)
  await chooseSomebody(page)
  await type('Name', name)
  await before?.()
  await press('Create character')
}

test('if creating a resident got no response, a reload opens the game with that resident and creates no second one', async () => {
  const { page, expected } = await openPlayer(server, CREATION)
  expected.push(LOST)
  await loseAnswers(page, '/role/create')
  // without the list, the client can't check whether the resident was created
  await createNamed(page, 'Bo Lark', () => page.route('**/api/role/list', (route) => route.abort()))
  await keyboardOn(page).read('Try again to be sure')
  await page.unrouteAll()
  await page.route('**/api/**', async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 250))
    await route.continue()
  })
  await page.reload()
  await page.waitForURL(DOOR)
  expect(residents('Bo Lark')).toHaveLength(1)
  await page.goto(server.origin + CREATION)
  await keyboardOn(page).read('STEP 1')
})

test('a failed creation of a resident is not repeated if another device has created one meanwhile', async () => {
  const { page, expected, email } = await openPlayer(server, CREATION)
  expected.push(LOST)
  await page.route('**/api/role/create', (route) => route.abort())
  await createNamed(page, 'Ada Wren')
  await keyboardOn(page).read('Try again to be sure')
  await page.goto(`${server.origin}/worlds`)
  await page.unrouteAll()

  const laptop = await openVisitor(server, '/', { size: 'wide' })
  await signIn(laptop.page, email)
  await keyboardOn(laptop.page).press('Allow and continue')
  await keyboardOn(laptop.page).press('Enter the city')
  await keyboardOn(laptop.page).press(/Willow Quay/)
  await createNamed(laptop.page, 'Ada Fenn')
  await laptop.page.waitForURL(DOOR)

  const answers = answersTo(page)
  await page.goto(server.origin + CREATION)
  await keyboardOn(page).read('STEP 3')
  await page.waitForTimeout(6000)
  expect([answers.filter((answer) => answer.includes('create')), residents('Ada Wren')]).toEqual([[], []])
})

test('a sign-up code and a new account work even if the responses to their requests were lost', async () => {
  const { page, expected, shot } = await openVisitor(server, '/?tab=register')
  const { press, type, read, typed } = keyboardOn(page)
  expected.push(LOST)
  const asked: string[] = []
  page.on('request', (request) => request.url().includes('/auth/register') && asked.push(request.url()))
  await loseAnswers(page, '/auth/register')
  await type('Email', 'lost@example.com')
  await press('Send code')
  await read('If a code has come')
  await shot('code-unsure')
  await press('Send a new code')
  await expect.poll(() => asked.length).toBe(2)
  await read('If a code has come')

  await loseAnswers(page, '/auth/complete-signup')
  await type('Verification code', codeFor('lost@example.com'))
  for (const label of ['New password', 'Repeat the password']) await type(label, PASSWORD)
  await press('Create account')
  await read('try your new password')
  await shot('sign-up-unsure')
  await press('← Back to sign-in', 'link')
  expect(await typed('Email')).toBe('lost@example.com')
  await signIn(page, 'lost@example.com')
  await page.waitForURL(/data-use/)
  expect(asked).toHaveLength(2)
})

test('a page reloaded during an account deletion says that the account was deleted', async () => {
  const { page, expected } = await openPlayer(server, '/account/delete')
  expected.push(LOST, /status of 401/, /刷新语言失败/)
  const { press, type, read } = keyboardOn(page)
  await type('Password', PASSWORD)
  let deleted = () => {}
  const isDeleted = new Promise<void>((resolve) => (deleted = resolve))
  await page.route('**/api/auth/delete-account', async (route) => {
    await route.fetch()
    deleted()
  })
  await press('Delete permanently')
  await isDeleted
  await page.reload()
  await read('Your account has been deleted')
})

test('the account deletion page finds out that the account was deleted even if the response was lost', async () => {
  const { page, expected } = await openPlayer(server, '/account/delete')
  expected.push(LOST, /status of 401/)
  await loseAnswers(page, '/auth/delete-account')
  await keyboardOn(page).type('Password', PASSWORD)
  await keyboardOn(page).press('Delete permanently')
  await keyboardOn(page).read('Your account has been deleted')
})

test('a sign-out request that is never answered delays the next sign-in by less than 12 seconds', async () => {
  const { page, email, expected } = await openPlayer(server, '/worlds')
  expected.push(LOST)
  await lobbyShown(page)
  await page.route('**/api/auth/logout', () => {})
  await page.getByRole('button', { name: 'Sign out' }).click()
  await page.getByLabel('Email').waitFor()
  const before = Date.now()
  await signIn(page, email)
  await page.waitForURL((url) => url.pathname !== '/')
  expect(Date.now() - before).toBeLessThan(12_000)
})
