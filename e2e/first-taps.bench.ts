/** Measures on a phone's slow line how much longer each main screen takes at the first tap than at the second. */
import type { Page } from 'playwright-core'
import type { Figure } from '../scripts/bench'
import { fasterHalf, PHONE_DELAY, SOFTWARE_GPU, usePhoneLine, withBenchClient } from './bench-client'

const PLAYERS = 3
const QUIET_MS = 3000

/** The button of each main screen, and a text that appears once the screen has loaded. */
const SCREENS = [
  ['Story', 'Arriving in'],
  ['Phone', 'Apps'],
  ['Interact', 'No messages yet'],
  ['Character', 'Condition'],
  ['Assets', 'Recent activity'],
  ['Backpack', 'Ingredients'],
  ['Recap', 'City bulletins'],
  ['Map ·', 'Districts'], // the last one, because its many pictures would delay the next screen
] as const

/** Waits until the page has loaded everything that it loads in the background. */
async function untilQuiet(page: Page): Promise<void> {
  let requests = 0
  const count = () => requests++
  page.on('request', count)
  for (let known = -1; known < requests; await page.waitForTimeout(QUIET_MS)) known = requests
  page.off('request', count)
}

/** Opens each main screen once. Returns the ms from each tap until the screen shows its text. */
async function tapEach(page: Page): Promise<number[]> {
  const times: number[] = []
  for (const [name, text] of SCREENS) {
    const time = await page.getByRole('button', { name }).evaluate(async (button: HTMLElement, text) => {
      const start = performance.now()
      button.click()
      while (!document.querySelector('.game-main')?.textContent.includes(text)) await new Promise(requestAnimationFrame)
      return performance.now() - start
    }, text)
    times.push(time)
  }
  return times
}

export const measure = (): Promise<Figure[]> =>
  withBenchClient(async ({ newcomer }) => {
    const added = SCREENS.map(([name]) => ({ name, times: [] as number[] }))
    for (let player = 0; player < PLAYERS; player++) {
      const { page, address } = await newcomer()
      await page.goto(`${address}&surface=fishtank`)
      await page.locator('.fishtank__canvas canvas').waitFor()
      await untilQuiet(page)
      await usePhoneLine(page)
      const first = await tapEach(page)
      await untilQuiet(page)
      const second = await tapEach(page)
      added.forEach(({ times }, screen) => times.push(first[screen]! - second[screen]!))
      await page.close()
    }
    const screens = added.map(({ name, times }) => ({ name, value: fasterHalf(times) / PHONE_DELAY }))
    const { name, value } = screens.reduce((slowest, screen) => (screen.value > slowest.value ? screen : slowest))
    return [
      {
        name: `added by the first tap on a main screen, against the second, on a phone's slow line; slowest: ${name}`,
        value,
        unit: 'round trips',
        limit: 2.5,
      },
    ]
  }, SOFTWARE_GPU)
