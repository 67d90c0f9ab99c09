/** Some of what `npm run trial -- pages` does to every screen. */
import { availableParallelism } from 'node:os'
import { expect, test } from 'vitest'
import { allScreens } from '../dev/page-trial/screens'
import { runPageTrial } from '../dev/page-trial/trial'
import { openClient, startServer } from './client'
import { openPlayer } from './entry-player'
import { moveIn } from './game-player'
import { settleIn } from './tour/player-tour'

const { MISHAPS, SEED, ONLY } = process.env

/** Cases that have failed in the past. */
const FEW = {
  screens: ['start-at-chat', 'start-at-chat+scene', 'map.city', 'phone.moments.post', 'detail.wiki-entry+catalogue'],
  only: /\/index-.*js is never|street_stall|SceneCanvas-.*css is refused|lily|StylingCatalog-.*js is never|the connection/,
}

const server = await startServer()
const { controls } = server.city

async function signIn() {
  const { page } = await openClient('about:blank')
  const { world, role, address } = await moveIn(page.context(), server.origin, controls)
  controls.until('19:30') // when the resident is at home
  controls.giveShop(role, 'restaurant')
  settleIn(controls, role)
  await page.goto(address)
  await page.locator('.dock').waitFor()
  const operator = await openPlayer(server, '/admin', { size: 'wide', operator: true })
  await operator.page.locator('.admin-sidebar').waitFor()
  const sessions = {
    stranger: { cookies: [], origins: [] },
    player: await page.context().storageState(),
    operator: await operator.page.context().storageState(),
  }
  const userId = await page.evaluate(() => localStorage.user_id)
  return { sessions, screens: allScreens(server.origin, { worldId: world, roleId: role, userId }) }
}

test(
  'if a file or response is missing, a screen works without it or offers a way to continue',
  { timeout: 7_200_000 },
  async () => {
    const { sessions, screens } = await signIn()
    const names = MISHAPS ? ONLY?.split(',') : FEW.screens
    const extent = MISHAPS
      ? { most: Number(MISHAPS), seed: Number(SEED), browserCount: availableParallelism(), tell: console.log }
      : { only: FEW.only, browserCount: 3 }
    const wanted = screens.filter(({ name }) => names?.includes(name) ?? true)
    expect(await runPageTrial({ sessions, screens: wanted, ...extent })).toEqual([])
  },
)
