/** The page is reloaded while the next screen is still loading, or closed while its player is in another app. */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { startServer } from './client'
import { reloadWithoutEvents } from './reload-without-events'
import { chooseSomebody, keyboardOn, openPlayer, openVisitor, PASSWORD } from './entry-player'
import { signIn } from './session-steps'

const server = await startServer()
const { memory, codeFor } = server.city.controls

const CREATION = '/world/willow_quay/create-role'

/** Presses something that opens a screen, and reloads the page before a `file` or answer for that screen arrives. */
async function reloadBefore(page: Page, file: RegExp, press: () => Promise<unknown>): Promise<void> {
  const isAsked = page.waitForRequest(file)
  await page.route(file, () => {})
  await press()
  await isAsked
  await page.unrouteAll()
  await page.reload()
}

async function fillInCode(page: Page, email: string): Promise<void> {
  const { type, press, read } = keyboardOn(page)
  await type('Email', email)
  await press('Send code')
  await read('Your email')
  await type('Verification code', codeFor(email))
  for (const label of ['New password', 'Repeat the password']) await type(label, PASSWORD)
}

test('a reload right after creating a resident opens the game and does not create a duplicate', async () => {
  const { page, expected } = await openPlayer(server, CREATION, { savesData: true })
  expected.push(/ERR_ABORTED|ERR_FAILED/)
  const { press, type, read } = keyboardOn(page)
  await chooseSomebody(page)
  await type('Name', 'Bo Lark')
  await reloadBefore(page, /\/assets\/game-.*\.js/, () => press('Create character'))
  await page.waitForURL(/\/world\/willow_quay\?role_id=/)
  const residents = Object.values(memory.worlds.willow_quay!.residents)
  expect(residents.filter(({ name }) => name === 'Bo Lark')).toHaveLength(1)
  await page.goto(server.origin + CREATION)
  await read('STEP 1')
})

test('a reload right after sign-up continues with the new account', async () => {
  const { page, expected } = await openVisitor(server, '/?tab=register')
  expected.push(/ERR_ABORTED|ERR_FAILED/)
  await fillInCode(page, 'new@example.com')
  await reloadBefore(page, /\/api\/survey/, () => keyboardOn(page).press('Create account'))
  await page.waitForURL(/data-use|welcome/)
})

test('a reload right after a guest has registered continues as the registered player', async () => {
  const { page, expected } = await openVisitor(server, '/?play=guest')
  expected.push(/ERR_ABORTED|ERR_FAILED/)
  const { press } = keyboardOn(page)
  await page.waitForURL(/create-role|data-use/)
  await page.goto(`${server.origin}/?guest=keep&tab=register&redirect=/account`)
  await fillInCode(page, 'kept@example.com')
  await reloadBefore(page, /\/assets\/AccountView-.*\.js/, () => press('Register and keep this character'))
  await page.waitForURL(/\/account/)
  await keyboardOn(page).read('kept@example.com')
})

test('text typed before the session expired is restored after signing in again', async () => {
  const { page, expected, email } = await openPlayer(server, CREATION)
  expected.push(/status of 401|刷新语言失败/)
  const { type, typed, read } = keyboardOn(page)
  await chooseSomebody(page)
  await type('Name', 'Cy Wren')
  memory.sessions = {}
  await page.evaluate(() => document.dispatchEvent(new Event('account:refresh-language')))
  await read('Your sign-in has expired')
  await reloadWithoutEvents(page)
  await signIn(page, email)
  await page.waitForURL(/create-role/)
  expect(await typed('Name')).toBe('Cy Wren')
})
