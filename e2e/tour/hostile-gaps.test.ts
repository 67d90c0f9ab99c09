/** Answers that lack what every one of them has. */
import { expect, test } from 'vitest'
import { openHostileGame } from './hostile-game'
import { WAYS } from './ways'

const open = await openHostileGame()
/**
 * The screens that are opened directly from the phone's home surface.
 */
const APPS = Object.keys(WAYS).filter((name) => WAYS[name]!.from === 'surface.phone')

test('an answer that lacks everything takes down no more than its own surface', async () => {
  const { page, hands, backend, expected } = await open()
  const { press, settle } = hands
  expected.push(/^console: /)
  const back = page.locator('.surface-header button').first()
  for (const app of APPS) {
    // The phone must load completely, or its own gaps would be mistaken for the app's.
    backend.mood = 'well'
    await press('.dock > :nth-child(4)')
    backend.mood = 'incomplete'
    await press(...WAYS[app]!.press)
    // The game's head is no part of the app, so it must outlast the app's failure.
    expect.soft(await page.locator('.game-head').isVisible(), app).toBe(true)
    await back.click()
    await settle()
  }
  // These open with the mood still `incomplete`; the fourth is the phone, which the loop has
  // covered.
  for (const surface of [1, 2, 3, 5]) {
    await press(`.dock > :nth-child(${surface})`)
    expect.soft(await page.locator('.game-head').isVisible(), `surface ${surface}`).toBe(true)
  }
}, 300_000)
