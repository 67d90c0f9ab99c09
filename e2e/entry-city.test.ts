/** From the address to the game's door, with a resident of one's own. */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { openClient, startServer } from './client'
import { openPlayer, PASSWORD } from './entry-player'

const server = await startServer()
const { memory, invite } = server.city.controls

const DOOR = /\/world\/willow_quay\?role_id=/

/** Everything here works by keyboard: the button takes the focus, and Enter presses it. */
const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).first().press('Enter')

/** Random choices, then as far as the name. */
async function chooseSomebody(page: Page): Promise<void> {
  await press(page, 'Random')
  await press(page, 'Next')
  await press(page, 'Next')
}

test('a newcomer plays within a minute, without an account', async () => {
  const { page, expected } = await openClient(server.origin)
  expected.push(/401/)
  await press(page, 'Play as a guest')
  await press(page, 'Allow and continue')
  await chooseSomebody(page)
  await press(page, 'Create character')
  await page.waitForURL(/role_id=.*surface=fishtank/)
})

test('a player leaves and comes back to the same resident', async () => {
  const { page, email, expected } = await openPlayer(server, '/worlds')
  expected.push(/401/)
  await press(page, /Willow Quay/)
  await chooseSomebody(page)
  await page.getByLabel('Name').fill('Wren Alder')
  await press(page, 'Create character')
  await page.waitForURL(DOOR)
  const door = page.url()

  await page.goto(`${server.origin}/worlds`)
  await press(page, 'Sign out')
  await page.getByLabel('Email').fill(email)
  await page.getByLabel('Password').fill(PASSWORD)
  await page.getByLabel('Password').press('Enter')
  await press(page, 'Enter the city')
  await press(page, /Willow Quay/)
  await press(page, /Wren Alder/)
  await page.getByRole('button', { name: 'Enter', exact: true }).press('Enter')
  await page.waitForURL(door)
})

test('whatever the city refuses, it says why, and nothing is lost', async () => {
  const world = memory.worlds.willow_quay!
  const neighbour = Object.values(world.residents)[0]!
  world.maxRoles = 1
  const { page, expected } = await openPlayer(server, '/world/willow_quay/create-role')
  expected.push(/40[049]/)
  const says = (text: string) => page.getByText(text).first().waitFor()

  await says('Willow Quay is full. An invitation for this city lets you continue.')
  const code = page.getByLabel('Invitation code')
  await code.fill('nobody-knows')
  await press(page, 'Continue')
  await says('This invitation does not exist.')
  expect(await code.inputValue()).toBe('nobody-knows')
  await code.fill(invite('liu_an'))
  await press(page, 'Continue')
  await says('This invitation is for another world')
  await code.fill(` ${invite('willow_quay').toLowerCase()}`)
  await press(page, 'Continue')
  await says('You are invited to Willow Quay.')

  await chooseSomebody(page)
  const name = page.getByLabel('Name')
  await name.fill(neighbour.name)
  await press(page, 'Create character')
  await says(`Somebody called ${neighbour.name} lives here already.`)
  await page.goBack()
  await says('STEP 2')
  await press(page, 'Next')
  expect(await name.inputValue()).toBe(neighbour.name)
  await name.fill('Fern Ashdown')
  await press(page, 'Create character')
  await page.waitForURL(DOOR)
})
