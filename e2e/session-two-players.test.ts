/** Two people share a browser: after a sign-out, the next player must not get the first player's pages or data. */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { openPage, startServer } from './client'
import { chooseSomebody, keyboardOn, openPlayer, openVisitor, PASSWORD } from './entry-player'
import { addressOf, lobbyShown, signIn } from './session-steps'

const server = await startServer()
const { memory } = server.city.controls
const REFUSED = /status of 40[13]|刷新语言失败|ERR_INTERNET_DISCONNECTED/

const accountOf = (email: string) => Object.values(memory.accounts).find((account) => account.email === email)

async function signOut(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Sign out' }).click()
  await page.getByLabel('Email').waitFor()
}

test("signing out closes the player's pages in every tab; the next player is not led back to them", async () => {
  const { email: next } = await openPlayer(server, '/worlds')
  const ann = await openPlayer(server, '/world/willow_quay/create-role')
  const { page, expected } = ann
  expected.push(REFUSED)
  await chooseSomebody(page)
  await keyboardOn(page).type('Name', 'Ann Alder')
  await keyboardOn(page).press('Create character')
  await page.waitForURL(/role_id=/)
  await page.locator('.top-bar').waitFor()

  const context = page.context()
  const creation = await openPage(await context.newPage(), `${server.origin}/world/willow_quay/create-role`)
  creation.expected.push(REFUSED)
  await chooseSomebody(creation.page)
  await keyboardOn(creation.page).type('Name', 'Half Made')
  const lobby = await openPage(await context.newPage(), page.url())
  lobby.expected.push(REFUSED)
  await lobby.page.locator('.top-bar').waitFor()
  await lobby.page.goto(`${server.origin}/worlds`)
  await lobbyShown(lobby.page)
  await lobby.page.waitForLoadState('networkidle')
  await context.setOffline(true) // so the other tabs can hear of the sign-out only from this tab
  await signOut(lobby.page)
  for (const tab of [page, creation.page]) await tab.getByLabel('Email').waitFor({ timeout: 15_000 })
  await context.setOffline(false)
  expect(await creation.page.evaluate(() => JSON.stringify({ ...sessionStorage }))).not.toContain('Half Made')

  await lobby.page.goBack()
  await lobby.page.getByLabel('Email').waitFor()
  expect(addressOf(lobby.page)).toContain('redirect=/world/willow_quay?role_id=')
  await signIn(lobby.page, next)
  await expect.poll(() => addressOf(lobby.page)).toMatch(/welcome|data-use\?redirect=\/welcome/)
})

test("a guest's e-mail address, language and account data do not carry over to the next player", async () => {
  const { email } = await openPlayer(server, '/worlds')
  const { page, expected } = await openVisitor(server, '/')
  expected.push(REFUSED)
  const { press, type, read } = keyboardOn(page)
  await page.getByRole('combobox').click()
  await page.getByRole('option', { name: '中文' }).click()
  await page.getByRole('combobox').click()
  await page.getByRole('option', { name: 'English' }).click()
  await press('Play as a guest')
  await page.waitForURL(/data-use/)
  await page.goto(`${server.origin}/?guest=keep&tab=register`)
  await type('Email', 'guest-of-this-page@example.com')
  await press('Send code')
  await page.getByLabel('Verification code').waitFor()
  await page.goto(`${server.origin}/account/delete`)
  await press('Delete permanently')
  await press('Keep my account')
  await press('Delete permanently')
  await read('for good?')
  await press('Delete permanently')
  await press('Back to sign-in')
  expect(await page.getByLabel('Email').inputValue()).toBe('')
  expect(await page.evaluate(() => JSON.stringify({ ...sessionStorage }))).not.toContain('guest-of-this-page')

  await signIn(page, email)
  await page.waitForURL(/data-use|welcome/)
  expect(accountOf(email)?.locale).toBe('en')
})

test('after a failed account deletion, no later message claims that the account was deleted', async () => {
  const { email } = await openPlayer(server, '/worlds')
  const { page, expected } = await openPlayer(server, '/account/delete')
  expected.push(REFUSED, /ERR_FAILED/)
  const { press, type, read } = keyboardOn(page)
  await page.route('**/api/auth/delete-account', (route) => route.abort())
  await type('Password', PASSWORD)
  await press('Delete permanently')
  await read('No answer came back')
  await press('Keep my account')
  await press('Sign out')
  await signIn(page, email)
  await page.waitForURL(/data-use|welcome/)
  memory.sessions = {}
  await page.goto(`${server.origin}/account`)
  await read('Your sign-in has expired')
})
