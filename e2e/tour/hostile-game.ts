/** The game's screens when the backend's answers fail, have gaps, or contain markup. */
import { expect, test } from 'vitest'
import { startServer } from '../client'
import { leaveOutScene } from '../game-player'
import { newcomer } from '../game-screen'
import { SMALL_WINDOW } from '../left-open/long-visit'
import { hurryScenes } from '../scene-watch'
import { actionsOn } from './page-actions'
import { hasRunMarkup, controlAnswers } from './hostile-answers'
import { settleIn } from './player-tour'
import { createWalker } from './walk'
import { WAYS } from './ways'

/** Screens of `WAYS` that send requests when they are opened. */
export const ASKING = {
  surfaces: [
    'surface.recap',
    'detail.market-merchant',
    'surface.role',
    'surface.role+personality',
    'surface.role+memories',
    'surface.role+changes',
    'role.other-profile',
    'surface.role+city',
    'surface.assets',
    'assets.holding-detail',
    'surface.assets+business',
    'assets.furniture-layout',
    'surface.assets+farm',
    'assets.songs-detail',
    'assets.songs-detail+declutter',
    'surface.player',
    'player.outfit',
    'player.shop',
    'player.shop-orders',
    'player.energy-entries',
    'player.wallet',
    'player.wallet+snacks',
    'player.wallet+food',
  ],
  phone: [
    'phone.comms',
    'phone.comms.thread',
    'phone.comms+contacts',
    'phone.comms+unitGroup',
    'phone.comms+compoundGroup',
    'phone.jobs',
    'phone.housing',
    'phone.my_business', // must come first: `phone.delivery` loads the same data, and repeats a failed load by itself
    'phone.delivery',
    'phone.shopping',
    'phone.singer',
    'phone.martial',
    'phone.news+newspaper',
    'phone.news+article',
    'phone.moments',
    'phone.moments.post',
    'phone.moments.profile',
    'phone.moments.likes',
    'phone.moments.photo',
    'phone.moments.activity',
  ],
  // These show their cached data while they load.
  refreshing: [
    'detail.market',
    'detail.market-item',
    'map.city',
    'surface.assets+collection',
    'phone.martial+bracket',
    'phone.news',
    'player.gesture',
    'player.note',
    'player.call',
    'player.wallet+medicine',
  ],
}

/**
 * Starts one server and returns a function that opens a new client on it with each call. Await it
 * outside the test, so that the start does not count towards the test's time.
 */
export async function openHostileGame() {
  const server = await startServer()
  const { controls } = server.city
  controls.memory.worlds.liu_an!.paused = true

  return async function open({ withScene = false } = {}) {
    const client = withScene ? await newcomer(server, 'wide', 'en', SMALL_WINDOW) : await newcomer(server)
    const { page, role } = client
    // The world, the scene and the interception are all set up before `goto`, because the first
    // load must already meet them.
    controls.until('19:30')
    controls.giveShop(role, 'restaurant')
    settleIn(controls, role)
    if (withScene) await hurryScenes(page, 8)
    else await leaveOutScene(page.context())
    const actions = actionsOn(page, 'en')
    const loading = page.locator('.px-state [role=status], [role=status][aria-label], [aria-busy=true]')
    const backend = await controlAnswers(page, {
      // `isVisible` throws when several elements match, so only the first visible sign is asked
      // for.
      isWaiting: () => loading.locator('visible=true').first().isVisible(),
    })
    await page.goto(client.address)
    // `settle` is content when no request is open and no sign of loading is in view, which can be
    // true before the game is drawn. The dock shows that it has been.
    await page.locator('.dock').waitFor()
    await actions.settle()
    return { ...client, actions, backend }
  }
}

/** `names`: screens of `WAYS` that send requests when they are opened. */
export async function failAndRecover(names: string[]): Promise<void> {
  const open = await openHostileGame()

  test('game screens show an error when their requests fail, and recover on Retry', async () => {
    const { page, actions, backend, expected } = await open()
    expected.push(/ERR_FAILED|has a status of 500|^console: /)
    const walker = createWalker(actions)
    const words = page.locator('[role=alert], .toast').locator('visible=true').first()
    const retries = page.locator('.px-state.tone-danger button').locator('visible=true')
    const hasFocus = () => page.evaluate(() => document.activeElement !== document.body)

    for (const name of names) {
      backend.begin('marked up')
      // A screen without a `from` is opened from `surface.role`, and `surface.role` from
      // `surface.wiki`, because a screen that is already open would send no new requests.
      await walker.open(WAYS[name]!.from || (name === 'surface.role' ? 'surface.wiki' : 'surface.role'))
      // Empties `awaited`, so that the next check sees only requests made from here on.
      backend.begin('failing')
      await walker.open(name)
      // Stricter than a check for an error alone: a screen that requests nothing, or only paths in
      // `UNSEEN`, fails here and does not belong in `names`.
      expect.soft(backend.awaited, `${name} does not show that it is loading`).not.toEqual([])
      // Turns a timeout into `false`, so that a missing error is noted for this screen and the
      // loop goes on.
      const says = words.waitFor({ timeout: 30_000 }).then(
        () => true,
        () => false,
      )
      expect.soft(await says, `${name} shows no error`).toBe(true)

      backend.begin('marked up')
      // The count is taken once and the last button is looked up for each press, so three errors
      // get three presses, from the bottom up.
      for (let left = await retries.count(); left; left--) {
        await retries.last().press('Enter')
        await actions.settle()
        // A pressed button disappears when its data arrives, and the focus would fall to the body
        // if the screen did not place it elsewhere.
        expect.soft(await hasFocus(), `${name} has lost the focus`).toBe(true)
      }
      // Since the answers are complete again, a remaining button means that a retry had no effect.
      expect.soft(await retries.count(), `${name} does not recover`).toBe(0)
      expect.soft(await hasRunMarkup(page), `${name} runs markup`).toBe(false)
    }
  })
}
