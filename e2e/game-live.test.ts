/** The live view inside the game's frame, on a phone, where it is hidden most of the time. */
import { expect, test } from 'vitest'
import { findViolations } from './accessibility'
import { startServer } from './client'
import { button, newcomer, shownScreen } from './game-screen'
import { hurryScenes, placeOfActor, sceneFaults, sceneShown } from './scene-watch'

const server = await startServer()
const { controls } = server.city
const PATIENCE = { timeout: 60_000 }

test(
  'the scene starts behind the story and hears what is said; a tap on the resident opens their card',
  { timeout: 180_000 },
  async () => {
    const { page, address, role, name, shot } = await newcomer(server, 'phone', 'en', { deviceScaleFactor: 1 })
    const { job } = controls.memory.worlds.willow_quay!.residents[role]!
    Object.assign(job!, { posting: 'job:service.waiter', from: 0, to: 23, days: 'every_day', hoursToday: 14 })
    await hurryScenes(page, 8)
    const storyWasDrawn = page
      .waitForRequest(/SceneCanvas.*\.js/, PATIENCE)
      .then(() => page.locator('[data-group-id]').count())
    await page.goto(`${address}&surface=log`)
    expect(await storyWasDrawn).toBeGreaterThan(0)
    await expect.poll(() => sceneShown(page), PATIENCE).not.toBeNull()
    await expect.poll(() => sceneFaults(page), PATIENCE).toEqual([])
    controls.step(3000)
    await expect.poll(() => sceneFaults(page), PATIENCE).toEqual([])

    for (const words of ['Live', 'View controls', 'Full']) await button(page, words).tap()
    await page.getByRole('log', { name: 'Scene' }).getByText(`${name} thinks`).waitFor()
    expect(await page.getByRole('progressbar').getAttribute('aria-valuenow')).toBe('61')
    await shot('game-live-full')
    await button(page, 'Compact').tap()
    await page.keyboard.press('Escape')

    // The camera may still be on its way to the resident.
    await expect
      .poll(async () => {
        const { x, y } = await placeOfActor(page, role)
        if (!(await page.locator('.peek').count())) await page.touchscreen.tap(x, y)
        return page.locator('.peek').allInnerTexts()
      }, PATIENCE)
      .toEqual([expect.stringContaining(name)])
    await shot('game-live-peek')
    expect(await findViolations(page)).toEqual([])
    await button(page, /View Character/).tap()
    await expect.poll(() => shownScreen(page)).toBe('surface.role')
    await page.goBack()
    await expect.poll(() => shownScreen(page)).toBe('surface.fishtank')
    expect(await page.locator('.peek').count()).toBe(0)
  },
)
