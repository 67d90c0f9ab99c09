/** What the game's screens do on the backend's bad days. */
import { expect, test, vi } from 'vitest'
import { startServer } from '../client'
import { leaveOutScene } from '../game-player'
import { newcomer } from '../game-screen'
import { handsOn } from './hands'
import { hasRunMarkup, ruleAnswers } from './hostile-answers'
import { settleIn } from './player-tour'
import { createWalker } from './walk'
import { WAYS } from './ways'

// The first test opens the screens one after another, and each failing request may be held for up
// to `PATIENCE`, which is 5 seconds.
vi.setConfig({ testTimeout: 600_000 })
const server = await startServer()
const { controls } = server.city
controls.memory.worlds.liu_an!.paused = true

/** They ask for nothing when they open, or ask before they do and tell the chat. */
const ASK_NOTHING = /\+(report|leave|use)$|^player\.(gesture|note)$|^detail\.changelog/
const APPS = Object.keys(WAYS).filter((name) => WAYS[name]!.from === 'surface.phone')

/**
 * Prepares the world, leaves out the scene and intercepts the answers before the page goes to the
 * game's address, so that the first load there already meets all of this.
 */
async function openGame() {
  const client = await newcomer(server)
  const { page, role } = client
  controls.until('19:30')
  controls.giveShop(role, 'restaurant')
  settleIn(controls, role)
  await leaveOutScene(page.context())
  const hands = handsOn(page, 'en')
  const loading = page.locator('.px-state [role=status], [role=status][aria-label], [aria-busy=true]')
  const backend = await ruleAnswers(page, {
    // `first()` is needed because `isVisible` throws when a locator matches several elements.
    isWaiting: () => loading.locator('visible=true').first().isVisible(),
  })
  await page.goto(client.address)
  await hands.settle()
  return { ...client, ...hands, backend }
}

test('what a screen asks for comes late and fails: it says so, and recovers by its own button', async () => {
  const { page, locale, press, settle, write, backend, expected } = await openGame()
  expected.push(/ERR_FAILED|has a status of 500|^console: /)
  const walker = createWalker({ page, locale, press, settle, write })
  const words = page.locator('[role=alert], .toast').locator('visible=true')
  const retries = page.locator('.px-state.tone-danger button').locator('visible=true')
  const hasFocus = () => page.evaluate(() => document.activeElement !== document.body)

  let waited = 0
  for (const [name, { from }] of Object.entries(WAYS)) {
    if (ASK_NOTHING.test(name)) continue
    backend.mood = 'marked up'
    // The screen before the tested one opens with complete answers, so that only the tested one
    // fails. Screens without a `from` start at `surface.role`, which itself needs another start,
    // or it would already be open.
    await walker.open(from || (name === 'surface.role' ? 'surface.wiki' : 'surface.role'))
    // Also forgets the paths of the screen before.
    backend.begin('failing')
    await walker.open(name)
    const says = await words.count()
    // Only a screen that was seen waiting for a failed request must say something.
    if (backend.awaited.length) {
      waited += 1
      expect.soft(says, `${name} says nothing`).toBeGreaterThan(0)
    }

    backend.mood = 'marked up'
    // Presses as many times as there were buttons at first, each time the last one still there.
    for (let left = await retries.count(); left; left--) {
      await retries.last().press('Enter')
      await settle()
      expect.soft(await hasFocus(), `${name} has lost the focus`).toBe(true)
    }
    // A button that is still there, or has come back, means that a retry with a complete answer
    // did not help.
    expect.soft(await retries.count(), `${name} does not recover`).toBe(0)
    expect.soft(await hasRunMarkup(page), `${name} runs markup`).toBe(false)
  }
  // Keeps the test from passing when `loading` no longer matches anything and `awaited` stays
  // empty.
  expect(waited).toBeGreaterThan(35)
})

test('an answer that lacks everything takes down no more than its own surface', async () => {
  const { page, press, settle, backend, expected } = await openGame()
  expected.push(/^console: /)
  const back = page.locator('.surface-header button').first()
  for (const app of APPS) {
    // The phone itself gets complete answers, so that only the app opened from it lacks its lists
    // and records.
    backend.mood = 'well'
    await press('.dock > :nth-child(4)')
    backend.mood = 'incomplete'
    await press(...WAYS[app]!.press)
    // The head lies outside the app's surface, so it disappears only if the failure spreads.
    expect.soft(await page.locator('.game-head').isVisible(), app).toBe(true)
    await back.click()
    await settle()
  }
  // The mood is still `incomplete` from the last app. The fourth surface is left out because the
  // loop above opened it each time.
  for (const surface of [1, 2, 3, 5]) {
    await press(`.dock > :nth-child(${surface})`)
    expect.soft(await page.locator('.game-head').isVisible(), `surface ${surface}`).toBe(true)
  }
})
