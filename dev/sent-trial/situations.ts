/** What the player does after the first press. */
import { vi } from 'vitest'
import type { Chance } from '../fault-trial/seeded-chance'
import type { Page } from './page'

const WEEK = 7 * 24 * 3600_000

/** ms that the city may take for a request, plus the time until the page has checked the result. */
export const BUSY = 90_000

export interface PlayerActions {
  page: Page // the page of the first press
  chance: Chance
  open(reloaded?: Page): Promise<Page>
  press(page: Page): void
  touch(page: Page): void // uses this page for something else
  pause(ms: number): Promise<unknown>
  turn(page: Page): void // opens a message to another resident, and types the same text
  handOver(page: Page): Promise<void> // signs out, then somebody else signs in
  moveOn(): void // another device of the player changes what the press has changed
}

export const SITUATIONS: Record<string, (actions: PlayerActions) => unknown> = {
  'gives up'() {},

  async 'goes on'({ page, chance, touch, pause }) {
    await pause(chance.below(30_000))
    touch(page)
  },

  async 'presses again'({ page, chance, press, pause }) {
    for (let left = 1 + chance.below(3); left > 0; left -= 1) {
      await pause(chance.below(chance.pick([100, 10_000, 40_000])))
      press(page)
    }
  },

  async 'presses again minutes later'({ page, chance, press, pause }) {
    await pause(BUSY + chance.below(300_000))
    press(page)
  },

  async 'turns to another resident'({ page, chance, pause, turn }) {
    await pause(chance.below(10_000))
    turn(page)
  },

  async reloads({ page, chance, open, press, pause }) {
    page.close()
    const next = await open(page)
    await pause(chance.below(10_000))
    if (chance.toss()) press(next)
  },

  async 'presses in a second tab'({ chance, open, press, pause }) {
    const other = await open()
    await pause(chance.below(10_000))
    press(other)
  },

  async 'signs out for somebody else'({ page, chance, press, pause, handOver }) {
    await pause(chance.below(10_000))
    if (chance.toss()) press(page)
    await pause(chance.below(5000))
    await handOver(page)
    if (chance.toss()) press(page)
  },

  async 'signs out in another tab for somebody else'({ chance, open, press, pause, handOver }) {
    const other = await open()
    await pause(chance.below(10_000))
    await handOver(other)
    if (chance.toss()) press(other)
  },

  async 'comes back after a week'({ page, chance, open, press, pause }) {
    await pause(chance.below(30_000))
    page.close()
    vi.setSystemTime(Date.now() + WEEK)
    const next = await open()
    await pause(chance.below(10_000))
    if (chance.toss()) press(next)
  },

  async 'changes the same on another device'({ pause, moveOn }) {
    await pause(20_000) // until no request of the press is open any more
    moveOn()
  },
}
