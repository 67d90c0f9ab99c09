/*
 * Runs the game shell with scripted server answers and checks what the player sees and where
 * navigation leads. Each test opens the game, delivers a snapshot of the world before it expects
 * anything on screen, then acts through `press`, the UI store or raw DOM events. `wait` lets
 * requests, timers and rendering settle between steps. The layout is fixed to the narrow one and
 * the scene canvas is replaced by a mock, shared by all tests, whose text or calls show whether
 * the engine ran.
 */
import { Capacitor } from '@capacitor/core'
import { expect, onTestFinished, test, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import { samplePresence, sampleSnapshot } from '@/game/core/testing/sample-snapshot'
import { wait } from '@/game/core/testing/scripted-world'
import { useUiStore } from '@/game/navigation/ui-store'
import { grant, openGame } from './testing/open-game'

vi.mock('@/ui-kit/layout/wide-layout', async (original) => ({ ...(await original()), useWideLayout: () => ref(false) }))
/**
 * Hoisted because `vi.mock` calls are moved above the imports, and the factory below needs this
 * function.
 */
const drawScene = vi.hoisted(() => vi.fn(() => 'the engine runs'))
vi.mock('@/game/scene/runtime/SceneCanvas.vue', () => ({ default: () => drawScene() }))

const campaign = (active: boolean) => ({ campaign_id: 'fishing_contest', active, timing_text: active ? 'now' : 'soon' })

test('the scene engine starts in the background once the log is loaded and the player stops navigating', async () => {
  // The log answers only after 5 seconds, so the test can look at the shell before and after it
  // has loaded.
  const { screen, snapshot, press } = await openGame({
    '/game/logs/recent': () =>
      new Promise((resolve) =>
        setTimeout(resolve, 5000, { feed_head_record_entry_id: 0, realtime_epoch: sampleSnapshot().cursor.epoch }),
      ),
  })
  async function runsAfter(ms: number): Promise<boolean> {
    await wait(ms)
    // The canvas is loaded by a dynamic import, which must finish before another wait lets it
    // render.
    await vi.dynamicImportSettled()
    await wait()
    return screen.text().includes('the engine runs')
  }
  await snapshot()
  // The array is evaluated in order, so the checks fall at about 4 and 6 seconds: first the log is
  // still loading, then it is there but the quiet period has not passed.
  expect([await runsAfter(4000), await runsAfter(2000)]).toEqual([false, false])
  await press('Backpack')
  // The press starts the quiet period again: one second after it is too early, two are enough.
  expect([await runsAfter(1000), await runsAfter(1000)]).toEqual([false, true])
  // Once started, the engine keeps running through further navigation.
  await press('Assets')
  expect(await runsAfter(0)).toBe(true)
})

test('a city view that failed to render is retried when it is opened, not when it is left', async () => {
  const { snapshot } = await openGame({}, 'role_id=mei&surface=fishtank')
  drawScene.mockImplementation(() => {
    throw new Error('Lost')
  })
  // The mock outlives this test, so its normal result is put back for the tests that follow.
  onTestFinished(() => void drawScene.mockReset().mockReturnValue('the engine runs'))
  async function triesAfterTurningTo(surface: 'log' | 'fishtank'): Promise<number> {
    // Clears the recorded calls but keeps the implementation that throws, so each count covers one
    // turn only.
    drawScene.mockClear()
    useUiStore().setActiveSurface(surface)
    await wait()
    return drawScene.mock.calls.length
  }
  await snapshot()
  await vi.dynamicImportSettled()
  await wait()
  expect(drawScene).toHaveBeenCalled()
  expect([await triesAfterTurningTo('log'), await triesAfterTurningTo('fishtank')]).toEqual([0, 1])
})

test('the contest banner opens the contest; the menu links to the community and closes on a click outside', async () => {
  // The first campaign is inactive, so the banner has to pick the second, whose timing text is
  // `now`.
  const { screen, snapshot, press, path, buttons, router } = await openGame({
    '/auth/select-role': grant({ community_link_url: 'https://group.example/' }),
    '/world/w1/bulletins': () => ({ bulletins: [{ bulletin_id: 1 }], campaigns: [campaign(false), campaign(true)] }),
  })
  const { viewer } = sampleSnapshot()
  // The reset offer is what puts the 1 beside Character in the dock.
  Object.assign(viewer.core.basic_info, { personality_reset_available: true })
  await snapshot({ viewer, weather: { weather: 'cloudy' } })
  expect(screen.get('.top-bar').text()).toMatch(/Mon\s*多云/) // no room for the season
  expect(screen.get('.contest').text()).toContain('· now')
  expect(screen.get('.dock').text()).toMatch(/Character\s*1.*Phone\s*1/)
  await screen.get('.contest').trigger('click')
  await wait()
  expect(path()).toContain('phone=news&news=campaigns')

  // Makes the document look as if it were in full screen through the prefixed properties. They are
  // set directly on `document` and deleted afterwards, or later tests would see them.
  const fullscreen = { webkitFullscreenEnabled: true, webkitFullscreenElement: document.body }
  Object.assign(document, fullscreen)
  onTestFinished(() => Object.keys(fullscreen).forEach((key) => Reflect.deleteProperty(document, key)))
  await press('More')
  expect(buttons()).toEqual(expect.arrayContaining(['Join the community', 'Exit full screen']))
  // This event does not bubble, so a listener above `body` receives it only in the capture phase.
  document.body.dispatchEvent(new Event('pointerdown'))
  await nextTick()
  expect(screen.find('.menu').exists()).toBe(false)
  // In the native app the menu must not offer to leave full screen, even though the document still
  // reports it.
  const shell = vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true)
  await press('More')
  expect(buttons()).not.toContain('Exit full screen')
  // A second press closes the menu, so that the next `More` opens it again.
  await press('More')
  shell.mockRestore()

  // Read before leaving, since the account page must receive this path as its way back.
  const here = path()
  for (const words of ['More', 'Account']) await press(words)
  expect(router.currentRoute.value).toMatchObject({ name: 'account', query: { redirect: here } })
})

test('a pending personality reset hides the dock badge; a later reset offer shows it again', async () => {
  const { screen, snapshot } = await openGame()
  const { viewer } = sampleSnapshot()
  // Changes the one shared viewer and sends a clone, so that an earlier snapshot is not altered by
  // a later call.
  const badgeWhen = async (personality_reset_available: boolean) => {
    Object.assign(viewer.core.basic_info, { personality_reset_available })
    await snapshot({ viewer: structuredClone(viewer) }, 'resync')
    return /Character\s*1/.test(screen.get('.dock').text())
  }
  await snapshot()
  useUiStore().rememberPersonalityResetPending('mei')
  // The first offer is hidden because its reset is pending. The snapshot without an offer ends
  // that state, so the third one counts as new.
  expect([await badgeWhen(true), await badgeWhen(false), await badgeWhen(true)]).toEqual([false, false, true])
})

test('registering returns a guest to the current page; guests see the contest banner only on the recap', async () => {
  const { screen, snapshot, press, path, router } = await openGame({
    '/world/w1/bulletins': () => ({ bulletins: [], campaigns: [campaign(true)] }),
  })
  // Marks the player as a guest before the first snapshot arrives.
  localStorage.setItem('is_guest', '1')
  await snapshot()
  expect(screen.find('.contest').exists()).toBe(true)
  await press('Backpack')
  expect(screen.find('.contest').exists()).toBe(false)
  const here = path()
  await press('Register and keep this character')
  expect(router.currentRoute.value).toMatchObject({ name: 'login', query: { redirect: here } })
})

test('a spectator sees the latest scene messages and resident previews, but cannot send messages', async () => {
  const { screen, snapshot, game, press, path } = await openGame(
    { '/game/blocks': () => ({ roles: [{ role_id: 'bo' }] }) },
    'role_id=mei&surface=fishtank',
  )
  // Martial Champion is second in the list, yet it is the title expected right after the name.
  const bo = samplePresence('Bo', { titles: ['gacha.cats', 'martial.champion'] })
  await snapshot({ can_operate: false, role_presences: { ...sampleSnapshot().role_presences, bo } })
  // Four arrivals for a stream that shows three: the oldest, at A, must drop out.
  for (const place of ['A', 'B', 'C', 'D']) game.recordSceneArrival(place)
  useUiStore().setLiveHudMode('full')
  await wait()
  expect(screen.get('.stream').text().match(/at \w/g)).toEqual(['at B', 'at C', 'at D'])
  // There is no message field at all, whereas the `Interact` button stays visible but disabled.
  expect([screen.find('input').exists(), screen.get('.dock :disabled').text()]).toEqual([false, 'Interact'])

  useUiStore().openScenePeekForRole('bo', { x: 100, y: 400 })
  await wait()
  expect(screen.get('.peek').text()).toMatch(/Bo\s*Martial Champion.*Blocked.*Busy/s)
  await press('View Character ▸')
  expect(path()).toContain('surface=role&profile=bo')
})

test('late content does not move the restored scroll position of the recap until the player scrolls', async () => {
  const { screen, snapshot } = await openGame({}, 'role_id=mei')
  await snapshot()
  const ui = useUiStore()
  const body = () => screen.get('[data-shell-region=body]').element
  // Imitates content that arrives late and shifts the page: it moves the scroll position, adds
  // text, and returns where the body ends up after the shell has reacted.
  async function offsetAfterPushTo(offset: number): Promise<number> {
    body().scrollTop = offset
    body().append('A late part')
    await wait()
    return body().scrollTop
  }
  // Opening the market and going back makes the shell restore this offset.
  body().scrollTop = 700
  ui.openMarket('recap')
  await wait()
  ui.navigateBack()
  await wait()
  // The restored offset is read before the push. The push to 950 is then undone, back to 700.
  expect([body().scrollTop, await offsetAfterPushTo(950)]).toEqual([700, 700])
  // A wheel event counts as the player scrolling, after which the shell no longer holds the
  // position.
  document.dispatchEvent(new Event('wheel'))
  expect(await offsetAfterPushTo(950)).toBe(950)
})

test('a detail page keeps its scroll position until the surface changes', async () => {
  const { screen, snapshot } = await openGame({}, 'role_id=mei&detail=market')
  await snapshot()
  const ui = useUiStore()
  const body = () => screen.get('[data-shell-region=body]').element
  async function offsetAfter(move: () => void): Promise<number> {
    move()
    await wait()
    return body().scrollTop
  }
  body().scrollTop = 120
  // The item is a page of its own and starts at the top; the market's 120 is kept for the return.
  expect(await offsetAfter(() => ui.openMarketItem('tea', 'market'))).toBe(0)
  expect(await offsetAfter(() => ui.openMarket('recap'))).toBe(120)
  // Each change goes through the helper so that it settles before the next. Coming back to the
  // recap does not bring the market's old offset back.
  for (const surface of ['wiki', 'recap'] as const) await offsetAfter(() => ui.setActiveSurface(surface))
  expect(await offsetAfter(() => ui.openMarket('recap'))).toBe(0)
})
