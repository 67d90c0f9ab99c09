/** Choosing a city and making a resident, as players see it. */
import { expect, test } from 'vitest'
import { findCutOff, findViolations } from './accessibility'
import { startServer } from './client'
import { openPlayer, type PlayerSettings } from './entry-player'

const server = await startServer()
const { memory } = server.city.controls

test.each<[NonNullable<PlayerSettings['size']>, NonNullable<PlayerSettings['locale']>]>([
  ['phone', 'en'],
  ['wide', 'zh'],
  ['phone', 'zh'],
  ['wide', 'en'],
])('everyone can use them: %s, %s', async (size, locale) => {
  const { page, shot } = await openPlayer(server, '/worlds', { size, locale })
  // Looked up anew on each screen, so the same locator finds the buttons of whichever step is
  // open.
  const actions = page.locator('[data-block=actions] button')
  // The name is part of the comparison, so a failure tells which screen had the problem. Waiting
  // for a quiet network keeps half-loaded pictures and texts out of the check.
  const look = async (name: string) => {
    await page.waitForLoadState('networkidle')
    await shot(`entry-city-${name}-${size}-${locale}`)
    expect([name, await findViolations(page), await findCutOff(page)]).toEqual([name, [], []])
  }

  await page.locator('.world-card').first().waitFor()
  await look('worlds')
  await page.locator('.world-card').first().click()
  await actions.first().click()
  await look('appearance')
  await actions.last().click()
  await look('personality')
  await actions.last().click()
  await look('profile')
  await actions.last().click()
  await page.waitForURL(/role_id/)

  const { pathname } = new URL(page.url())
  // The address of the game names the city that was joined: /world/x becomes /worlds/x/roles, the
  // list of the player's residents there.
  await page.goto(`${server.origin}${pathname.replace('/world/', '/worlds/')}/roles`)
  await page.locator('.role-card button').first().click()
  await look('roles')
  await page.locator('.role-card__delete').click()
  await look('role-delete')

  // Takes a city other than the one just joined, whose id is part of the address.
  const [world] = Object.values(memory.worlds).filter(({ id }) => !pathname.includes(id))
  const { maxRoles } = world!
  // With a limit of 1 the city counts as full, and the page asks for an invitation.
  world!.maxRoles = 1
  await page.goto(`${server.origin}/world/${world!.id}/create-role`)
  await page.locator('.invite-entry').waitFor()
  await look('full')
  // The four cases share one server, so the old limit must return, or later cases would find this
  // city full.
  world!.maxRoles = maxRoles
})
