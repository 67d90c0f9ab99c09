/**
 * Measures on a phone's slow line how long a new guest waits for each page up to the first street, and how long a known
 * player waits for the street if the browser has no files yet, as after a release.
 */
import type { Page } from 'playwright-core'
import type { Figure } from '../scripts/bench'
import { type BenchClient, fasterHalf, PHONE_DELAY, SOFTWARE_GPU, usePhoneLine, withBenchClient } from './bench-client'
import { chooseSomebody } from './entry-player'

const TRIES = 3
const READING_MS = 4000 // for each page
const STREET = '.fishtank__canvas canvas'

/** The button that is pressed, what must appear then, and the longest allowed wait in round trips. */
const PRESSES = [
  ['Play as a guest', '.data-use', 5],
  ['Allow and continue', '.look-preview:not(.is-waiting)', 3],
  ['Create character', STREET, 8],
] as const

/** Returns the ms from a press until an element appears. */
const timePress = (page: Page, name: string, appears: string): Promise<number> =>
  page.getByRole('button', { name, exact: true }).evaluate(async (button: HTMLElement, appears) => {
    const start = performance.now()
    button.click()
    while (!document.querySelector(appears)) await new Promise(requestAnimationFrame)
    return performance.now() - start
  }, appears)

async function timeGuest({ newcomer }: BenchClient): Promise<number[]> {
  const { page, address } = await newcomer()
  await page.context().clearCookies() // signs out the player for whom the page was opened
  await usePhoneLine(page)
  await page.goto(new URL('/', address).href)
  const times: number[] = []
  for (const [name, appears] of PRESSES) {
    if (name === 'Create character') await chooseSomebody(page)
    await page.waitForTimeout(READING_MS)
    times.push(await timePress(page, name, appears))
  }
  await page.close()
  return times
}

async function timeEmptyCache({ newcomer }: BenchClient): Promise<number> {
  const { page, address } = await newcomer()
  await page.goto(address) // signs in
  await page.locator('.top-bar').waitFor()
  await page.goto('about:blank')
  await usePhoneLine(page)
  const session = await page.context().newCDPSession(page)
  await session.send('Network.clearBrowserCache')
  await page.goto(`${address}&surface=fishtank`, { waitUntil: 'commit' })
  const shown = await page.waitForFunction((street) => document.querySelector(street) && performance.now(), STREET)
  const time = Number(await shown.jsonValue())
  await page.close()
  return time
}

export const measure = (): Promise<Figure[]> =>
  withBenchClient(async (client) => {
    const [guests, known]: [number[][], number[]] = [[], []]
    for (let turn = 0; turn < TRIES; turn++) {
      guests.push(await timeGuest(client))
      known.push(await timeEmptyCache(client))
    }
    const figure = (name: string, times: number[], limit: number): Figure => {
      return { name, value: fasterHalf(times) / PHONE_DELAY, unit: 'round trips', limit }
    }
    return [
      ...PRESSES.map(([name, , limit], press) =>
        figure(
          `a guest's wait after "${name}", on a phone's slow line`,
          guests.map((times) => times[press]!),
          limit,
        ),
      ),
      figure('the same from the address to the street, with an empty cache', known, 35),
    ]
  }, SOFTWARE_GPU)
