/** The ways from opening the client to entering the game, by keyboard alone. */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { replaceTexts } from '@/app/testing/replace-texts'
import { startServer } from './client'
import { chooseSomebody, keyboardOn, openPlayer, openVisitor, PASSWORD } from './entry-player'
import { sceneShown } from './scene-watch'

const server = await startServer()
const { memory, codeFor } = server.city.controls

const DOOR = /\/world\/willow_quay\?role_id=/
const residentAt = (page: Page) =>
  memory.worlds.willow_quay!.residents[new URL(page.url()).searchParams.get('role_id')!]

async function enterCode(page: Page, email: string, password: string): Promise<void> {
  const { type, read } = keyboardOn(page)
  await read('Verification code')
  await type('Verification code', codeFor(email))
  await type('New password', password)
  await type('Repeat the password', password)
  await page.keyboard.press('Enter')
}

test('a guest returns to the same resident, and keeps it when registering', async () => {
  const { page } = await openVisitor(server, '/')
  const { press, type } = keyboardOn(page)
  await press('Play as a guest')
  await press('Allow and continue')
  await chooseSomebody(page)
  await press('Create character')
  await page.waitForURL(/role_id=.*surface=fishtank/)
  const resident = residentAt(page)!
  await expect.poll(() => sceneShown(page)).toMatchObject({ scene: 'residential_street' })
  await page.getByRole('navigation').getByRole('button', { name: 'Backpack' }).waitFor()

  await page.goto(server.origin)
  await page.waitForURL(DOOR)
  await press('Register and keep this character') // in the bar above the game
  await type('Email', 'guest@example.com')
  await press('Send code')
  await enterCode(page, 'guest@example.com', PASSWORD)
  await page.locator('.top-bar').waitFor()
  expect([residentAt(page), memory.accounts[resident.owner!]?.email]).toEqual([resident, 'guest@example.com'])
  expect(await page.locator('.guest-bar').count()).toBe(0)
})

test('a visitor whose browser translates the page gets into the game', async () => {
  const { page } = await openVisitor(server, '/')
  await page.evaluate(`new MutationObserver(${replaceTexts}).observe(document, { childList: true, subtree: true })`)
  const { press } = keyboardOn(page)
  await press('Play as a guest')
  await press('Allow and continue')
  for (const gender of ['female', 'male']) await press(gender)
  await chooseSomebody(page)
  await press('Create character')
  await page.locator('.top-bar').waitFor()
})

test('a player registers, makes a resident, signs out, resets the password and picks the resident again', async () => {
  const { page } = await openVisitor(server, '/', { size: 'wide' })
  const { press, type, read, typed } = keyboardOn(page)
  await page.getByRole('toolbar').getByRole('button', { name: 'Sign in' }).press('ArrowRight')
  await page.keyboard.press('Enter')
  await type('Email', 'Wren@Example.com')
  await press('Send code')
  await read('wren@example.com')
  await page.reload() // as when a phone closes the page while the mail is read in another app
  await enterCode(page, 'wren@example.com', PASSWORD)
  await press('Allow and continue')
  await press('Enter the city')
  await press(/Willow Quay/)

  await press(/female/i)
  await page.getByRole('group', { name: 'Hairstyle' }).getByRole('button', { name: 'Previous' }).press('Enter')
  await press('Next')
  for (const group of await page.getByRole('group').all()) await group.getByRole('button').first().press('Space')
  await press('Next')
  await type('Name', ' Wren Alder ')
  for (const group of await page.getByRole('group').all()) await group.getByRole('button').first().press('Space')
  await press('Create character')
  await page.waitForURL(DOOR)
  const door = new RegExp(`role_id=${residentAt(page)?.id}`)
  expect(residentAt(page)).toMatchObject({ name: 'Wren Alder', gender: 'female', appearance: { hair_style: 29 } })

  await page.goBack() // back from the game, the finished form isn't shown again
  await press('Sign out')
  await type('Email', 'wren@example.com')
  await press('Forgot your password?', 'link')
  await read('Reset your password')
  expect(await typed('Email')).toBe('wren@example.com')
  await press('Send code')
  await enterCode(page, 'wren@example.com', 'another-street-7')
  await press('Go to sign-in')
  await type('Password', 'another-street-7')
  await page.keyboard.press('Enter')
  await press(/Willow Quay/)
  await press(/Wren Alder/)
  await press('Enter')
  await page.waitForURL(door)
})

test('choices for a new resident survive Back and a reload, and are cleared once it is created', async () => {
  const { page } = await openPlayer(server, '/worlds')
  const { press, type, read, typed } = keyboardOn(page)
  await press(/Willow Quay/)
  await chooseSomebody(page)
  await type('Name', 'Ida Fenn')
  await page.goBack()
  await read('STEP 2')
  await page.getByRole('button', { name: 'Next' }).dblclick() // the second click hits "Create character"
  await page.reload()
  expect(await typed('Name')).toBe('Ida Fenn')
  await press('Create character')
  await page.waitForURL(DOOR)

  await page.goto(`${server.origin}/world/willow_quay/create-role`)
  await read('STEP 1')
  await press('Next')
  await read('Pick One In Each')
})

test('the choices for a new resident stay in place while the player presses one after the other', async () => {
  const { page } = await openPlayer(server, '/world/willow_quay/create-role', { size: 'wide' })
  await chooseSomebody(page)
  const likes = page.getByRole('group', { name: 'Likes' })
  const chosen = likes.getByRole('button', { pressed: true })
  while (await chosen.count()) await chosen.first().click()
  await page.getByText('Still missing: Likes').waitFor()
  await page.mouse.wheel(0, 2000)
  const before = await likes.boundingBox()
  await likes.getByRole('button').first().click()
  await page.getByRole('button', { name: 'Create character' }).and(page.locator(':enabled')).waitFor()
  expect(await likes.boundingBox()).toEqual(before)
})

test('the preview in the appearance picker walks around and shows each new choice', async () => {
  const { page } = await openPlayer(server, '/world/willow_quay/create-role', {
    options: { reducedMotion: 'no-preference' },
  })
  const photo = () =>
    page.locator('.look-preview__photo canvas').evaluate((canvas: HTMLCanvasElement) => canvas.toDataURL())
  const place = () => page.locator('.look-preview__spot').getAttribute('style')
  const start = await place()
  await expect.poll(place).not.toBe(start)
  const before = await photo()
  await page.getByRole('group', { name: 'Skin' }).getByRole('button').last().click()
  await expect.poll(photo).not.toBe(before)
})

test('an operator creates a city and a resident, then deletes the resident and the account', async () => {
  const { page, email } = await openPlayer(server, '/worlds', { operator: true })
  const { press, type, read } = keyboardOn(page)
  await press('Create world')
  await type('World name', 'Heron Reach')
  await press('English')
  await press('Create world')
  await press(/Heron Reach/)
  await press('Create character')
  await chooseSomebody(page)
  await type('Name', 'Odo Marsh')
  await press('Create character')
  await page.waitForURL(/role_id/)

  await page.goBack()
  await press(/Odo Marsh/)
  await press('Delete')
  await press('Keep')
  await expect.poll(() => page.locator('main :focus').textContent()).toContain('Delete')
  await page.keyboard.press('Enter')
  await type("Character's name", 'Odo Marsh')
  await press('Delete forever')
  await read('No Character to Enter')
  await expect.poll(() => page.locator('main :focus').textContent()).toContain('No Character to Enter')

  await page.goto(`${server.origin}/account`)
  await press('Delete account')
  await type('Password', PASSWORD)
  await press('Delete permanently')
  await press('Back to sign-in')
  await read('Forgot your password?')
  expect(Object.values(memory.accounts).map((account) => account.email)).not.toContain(email)
})
