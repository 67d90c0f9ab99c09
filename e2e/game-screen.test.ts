/** The frame of the game: entering it, using it by keyboard, and what it shows when something doesn't load. */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { findViolations } from './accessibility'
import { startServer } from './client'
import { keyboardOn } from './entry-player'
import { leaveOutScene } from './game-player'
import { button, newcomer, shownScreen, viewIn } from './game-screen'

const server = await startServer()
const { faults } = server.city.controls

/** Finds parts of the bars that reach beyond the window, or have moved into a second row. */
const misfits = (page: Page) =>
  page.evaluate(() =>
    [...document.querySelectorAll('.top-bar > *, .dock > *, .hud > *, .stream')]
      .filter((piece) => {
        const { left, right, top } = piece.getBoundingClientRect()
        const bar = piece.closest('.top-bar')?.getBoundingClientRect()
        return left < 0 || right > innerWidth || (bar && bar.height > 50) || top < 0
      })
      .map(({ className }) => className),
  )

test('on the smallest phone, the live view, texting, the menu and leaving the game work by keyboard', async () => {
  const { page, address, name, shot } = await newcomer(server, 'phone', 'en', { viewport: { width: 320, height: 568 } })
  const { press, type, read } = keyboardOn(page)
  await page.goto(address)
  await expect.poll(() => shownScreen(page)).toBe('surface.recap')
  expect(await findViolations(page)).toEqual([])

  await press('Recap')
  await page.keyboard.press('End')
  await page.keyboard.press('Enter')
  await page.locator('.fishtank__canvas canvas').waitFor()
  await press('View controls')
  await press('Full')
  await type(`Text ${name}…`, 'Go on, the ferns can wait.')
  await press('Send')
  await page.keyboard.type('See you') // the field has the focus again
  await page.getByRole('log', { name: 'Scene' }).getByText('the ferns can wait').waitFor()
  await expect.poll(() => page.getByLabel(`Text ${name}…`).inputValue()).toBe('See you')
  expect([await findViolations(page), await misfits(page)]).toEqual([[], []])
  await shot('game-live-320')

  await press(/^\$/)
  await expect.poll(() => shownScreen(page)).toBe('phone.bank')
  await page.reload()
  await press('Back')
  await expect.poll(() => shownScreen(page)).toBe('surface.phone')

  await press('More')
  expect(await findViolations(page)).toEqual([])
  await press('Updates')
  await expect.poll(() => shownScreen(page)).toBe('detail.changelog')
  await page.goBack()
  await expect.poll(() => shownScreen(page)).toBe('surface.phone')

  const placeInHistory = () => page.evaluate(() => history.state.position)
  const before = await placeInHistory()
  await press('More')
  await press('Account')
  await press('Back')
  await expect.poll(() => shownScreen(page)).toBe('surface.phone')
  expect(await placeInHistory()).toBe(before)

  await press('More')
  await press('Back to characters')
  await read('Leave this character?')
  await page.keyboard.press('Escape')
  await expect.poll(() => page.evaluate(() => document.activeElement?.ariaLabel)).toBe('More')
  for (const words of ['More', 'Back to characters', 'Leave']) await press(words)
  await page.waitForURL(/\/roles$/)
})

const byMouse = { isMobile: false, hasTouch: false }

test.each([
  ['the largest phone', { viewport: { width: 448, height: 998 } }, 59, 59, 998],
  ['a phone whose keyboard takes room from the window', { viewport: { width: 375, height: 480 } }, 0, 0, 480],
  ['a phone on its side', { viewport: { width: 812, height: 375 } }, 0, 16, 560],
  ['a window at 400 % zoom', { viewport: { width: 360, height: 195 }, ...byMouse }, 0, 0, 560],
])(
  'on %s, the top bar is in place, and the dock can be reached by scrolling',
  async (_, options, island, top, height) => {
    const { page, address } = await newcomer(server, 'phone', 'en', options)
    await leaveOutScene(page.context())
    await page.goto(`${address}&surface=player`)
    await page.locator('.top-bar').waitFor()
    await page.addStyleTag({ content: `:root { --safe-area-inset-top: ${island}px }` })
    const [bar, frame] = [page.locator('.top-bar'), page.locator('.px-phone-frame')]
    expect([(await bar.boundingBox())?.y, (await frame.boundingBox())?.height]).toEqual([top, height])
    await page.mouse.move(options.viewport.width / 2, options.viewport.height - 20)
    await expect
      .poll(async () => {
        await page.mouse.wheel(0, 200)
        return page.locator('.dock').evaluate((dock) => dock.getBoundingClientRect().bottom <= innerHeight)
      })
      .toBe(true)
  },
)

test.each([
  ['the arrow to the next hairstyle', '/world/willow_quay/create-role', '.look-row:nth-child(3) button:last-child', 30],
  ["the chat's field", '&surface=player', '.writing textarea', 100],
  ["the wallet's history", '&surface=player&player_page=wallet', '[data-tab-id=history]', 30],
])('%s is wide enough, and inside the window of a phone at 200 % zoom', async (_, place, control, least) => {
  const { page, address } = await newcomer(server, 'phone', 'en', { viewport: { width: 195, height: 422 } })
  await leaveOutScene(page.context())
  await page.goto(place.startsWith('&') ? address + place : new URL(place, address).href)
  const { left, right } = await page.locator(control).evaluate((element) => element.getBoundingClientRect())
  expect([left >= 0, right <= 195, right - left >= least], `from ${left} to ${right}`).toEqual([true, true, true])
})

test('in a wide window, the live city is beside the page; resizing keeps the same game engine', async () => {
  const { page, address, shot } = await newcomer(server, 'wide', 'zh')
  await page.goto(`${address}&surface=fishtank`)
  const canvas = await page.locator('.fishtank__canvas canvas').elementHandle()
  expect(viewIn(page.url())).toBe('')
  await button(page, '背包').click()
  await expect.poll(() => shownScreen(page)).toBe('surface.backpack')
  const [city, column] = [
    await page.locator('.fishtank').boundingBox(),
    await page.locator('.px-phone-frame').boundingBox(),
  ]
  expect(Math.abs(city!.width - column!.x)).toBeLessThan(5)
  expect(await findViolations(page)).toEqual([])
  await shot('game-wide-zh')

  await page.setViewportSize({ width: 900, height: 800 })
  await page.locator('.fishtank').waitFor({ state: 'hidden' })
  await page.locator('[data-tab-id=fishtank]').click()
  await page.setViewportSize({ width: 1440, height: 900 })
  await expect.poll(() => shownScreen(page)).toBe('surface.recap')
  expect(await canvas!.isVisible()).toBe(true)
})

test('entering the game can be retried after an error, and waits for a backend that restarts', async () => {
  const { page, address, expected, shot } = await newcomer(server)
  const { press, read } = keyboardOn(page)
  expected.push(/select-role/)
  faults.requests.push({ path: '/auth/select-role', status: 500, body: {} })
  await page.goto(address)
  await read('CHARACTER NOT LOADED')
  expect(await findViolations(page)).toEqual([])
  await shot('game-not-entered')

  const restart = { path: '/auth/select-role', status: 503, body: {}, times: Infinity }
  faults.requests.push(restart)
  await press('RETRY')
  await read('CITY UPGRADING')
  await shot('game-entering')
  restart.times = 1
  await expect.poll(() => shownScreen(page)).toBe('surface.recap')
})

test.each([
  ['js', ['RETRY']],
  ['css', ['RETRY']],
  ['css', ['Backpack', 'Story']],
])("if the story's %s file fails to load, pressing %j loads it and keeps the typed text", async (kind, presses) => {
  const { page, address, name, expected, shot } = await newcomer(server, 'wide')
  const lost = new RegExp(`StoryFeed.*\\.${kind}`)
  expected.push(lost)
  await page.route(/SceneCanvas.*\.js/, () => {}) // never answered
  await page.route(lost, (route) => route.abort('connectionfailed'))
  await page.goto(`${address}&surface=log`)
  await page.getByText('PANEL ERROR').waitFor()
  await page.getByPlaceholder(`Text ${name}`).fill('Wait for me')
  await shot('game-surface-lost')

  await page.unroute(lost)
  const arrived = page.waitForResponse(lost)
  for (const words of presses) await button(page, words).click()
  await arrived
  await page.locator('[data-group-id]').first().waitFor()
  expect(await page.getByPlaceholder(`Text ${name}`).inputValue()).toBe('Wait for me')
  expect(await page.locator('.fishtank__canvas canvas').count()).toBe(0)
})

test('each kind of view is shown again after a reload, and after going back in the browser history', async () => {
  const { page, address } = await newcomer(server)
  await page.route(/SceneCanvas.*\.js/, () => {}) // leaves out the scene, which this test does not need
  const views = Object.entries({
    'surface=log': 'surface.log',
    'surface=fishtank': 'surface.fishtank',
    'surface=role&role_detail=work': 'role.work-detail',
    'surface=phone&phone=moments&moments_channel=city': 'phone.moments',
    'surface=player&player_page=wallet&wallet_tab=food': 'player.wallet',
    'surface=log&map=1&map_root=place:residential': 'map.place',
    'surface=wiki&detail=wiki:fishing': 'detail.wiki-entry',
  })
  const expectShown = (view: [string, string]) =>
    expect.poll(async () => [viewIn(page.url()), await shownScreen(page)]).toEqual(view)
  for (const view of views) {
    await page.goto(`${address}&${view[0]}`)
    await expectShown(view)
    await page.reload()
    await expectShown(view)
    await button(page, /^\$/).click()
    await expectShown(['surface=phone&phone=bank', 'phone.bank'])
    await page.evaluate(() => history.go(-2))
    await expectShown(view)
  }
})
