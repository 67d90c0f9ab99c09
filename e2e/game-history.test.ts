/** Address, history and screen agree, however fast the player presses. Needs a real browser, where Back takes time. */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { startServer } from './client'
import { TEXTS } from './entry-player'
import { leaveOutScene, moveIn } from './game-player'
import { button, newcomer, shownScreen, viewIn } from './game-screen'

const server = await startServer()

const CONTROLS = {
  recap: '[data-tab-id=recap]',
  log: '[data-tab-id=log]',
  role: '.dock > :nth-child(1)',
  backpack: '.dock > :nth-child(3)',
  phone: '.dock > :nth-child(4)',
  map: '.top-bar__map',
  bank: '.top-bar__money',
  back: '.game-main [aria-label=Back]',
  menu: '.more',
  wiki: '.menu__items > :nth-child(1)',
  updates: '.menu__items > :nth-child(2)',
}
type Move = keyof typeof CONTROLS | 'browser back' | 'browser forward'

/** Presses quickly, then waits until the history no longer changes. `busyMs`: how long each press blocks the page. */
const hurry = (page: Page, moves: Move[], busyMs = 0) =>
  page.evaluate(
    async ([moves, controls, busyMs]) => {
      const selectors: Record<string, string> = controls
      for (const [turn, move] of moves.entries()) {
        if (move.startsWith('browser')) history.go(move === 'browser back' ? -1 : 1)
        else document.querySelector<HTMLElement>(selectors[move]!)?.click()
        for (const until = performance.now() + busyMs; performance.now() < until;);
        if (turn % 2 || move === 'menu') await new Promise((resolve) => setTimeout(resolve))
      }
      let entry: unknown
      for (let quiet = 0; quiet < 8; quiet = entry === history.state ? quiet + 1 : 0) {
        entry = history.state
        await new Promise((resolve) => setTimeout(resolve, 25))
      }
    },
    [moves, CONTROLS, busyMs] as const,
  )

function screenOf(address: string): string | null {
  const { pathname, searchParams: query } = new URL(address)
  if (!pathname.startsWith('/world/')) return null
  if (query.has('detail')) return `detail.${query.get('detail')}`
  if (query.has('map')) return 'map.city'
  return query.has('phone') ? `phone.${query.get('phone')}` : `surface.${query.get('surface') ?? 'recap'}`
}

async function expectView(page: Page, view: string): Promise<void> {
  await expect.poll(() => viewIn(page.url())).toBe(view)
  await expect.poll(() => shownScreen(page)).toBe(screenOf(page.url()))
}

/** Enters the game as players do: from the list of cities, which stays in the history. */
async function enterFromLobby() {
  const player = await newcomer(server)
  await leaveOutScene(player.page.context())
  await player.page.goto(`${server.origin}/worlds`)
  await player.page.locator('.screen-shell').waitFor()
  await enter(player.page, player.address)
  return player
}

async function enter(page: Page, address: string): Promise<void> {
  await page.evaluate((address) => {
    // more entries, so that going back too far does not leave the page
    for (let room = 0; room < 5; room++) history.pushState(null, '', '/worlds')
    history.pushState(null, '', address)
    dispatchEvent(new PopStateEvent('popstate'))
  }, address)
  await expectView(page, '')
}

test.each<[Move[], string]>([
  [['back', 'back'], 'surface=phone'],
  [['backpack', 'backpack'], 'surface=backpack'],
  [['log', 'role'], 'surface=role'],
])('on a slow phone, quick presses on %j from the bank page never leave the game', async (moves, view) => {
  const { page } = await enterFromLobby()
  await hurry(page, ['bank'])
  await expectView(page, 'surface=phone&phone=bank')
  await hurry(page, moves, 150)
  await expectView(page, view)
})

test("navigation still works after more steps than the browser's history holds", async () => {
  const { page } = await enterFromLobby()
  await hurry(page, Array.from({ length: 30 }, (): Move[] => ['bank', 'map']).flat())
  expect(await page.evaluate(() => history.state.__kqr_ui_nav_depth > history.length)).toBe(true)
  await hurry(page, ['log'])
  await expectView(page, 'surface=log')
  await hurry(page, ['backpack'])
  await expectView(page, 'surface=backpack')
})

test("navigating in a second resident's game never returns to the first resident's game", async () => {
  const { page, role: ann } = await enterFromLobby()
  await hurry(page, ['bank'])
  await expectView(page, 'surface=phone&phone=bank')
  const bo = await moveIn(page.context(), server.origin, server.city.controls)
  const residents = server.city.controls.memory.worlds[bo.world]!.residents
  residents[bo.role]!.owner = residents[ann]!.owner

  for (const words of ['More', 'Back to characters', 'Leave']) await button(page, words).click()
  await button(page, new RegExp(bo.name)).click()
  const entered: string[] = []
  page.on(
    'request',
    (request) => request.url().endsWith('/select-role') && entered.push(request.postDataJSON().role_id),
  )
  await button(page, TEXTS.en.pregame.role_select.enter_game).click()
  await button(page, 'Backpack').click()
  await expectView(page, 'surface=backpack')
  expect([page.url(), new Set(entered)]).toEqual([`${bo.address}&surface=backpack`, new Set([bo.role])])
})

test('after the map is closed, Back still works on the page beneath it', async () => {
  const { page } = await enterFromLobby()
  await hurry(page, ['bank'])
  await hurry(page, ['map'])
  await page.locator('.pin').first().click() // into a district
  await expect.poll(() => viewIn(page.url())).toContain('map_root')
  await hurry(page, ['map'])
  await expectView(page, 'surface=phone&phone=bank')
  await page.goBack()
  await expectView(page, 'surface=phone')
})

test.each([1, 2])(
  'address and screen agree after random quick clicks, Back, Forward and reloads (seed %i)',
  async (seed) => {
    let state = seed * 7919
    const below = (n: number) => (state = (state * 48271) % 2147483647) % n
    const surfaces: Move[] = ['recap', 'log', 'role', 'backpack', 'phone']
    const choices: Move[][] = [
      ...surfaces.map((surface) => [surface]),
      ...(['map', 'map', 'bank', 'bank', 'back', 'back', 'browser back', 'browser forward'] as const).map((move) => [
        move,
      ]),
      ['menu', 'wiki'],
      ['menu', 'updates'],
    ]
    const { page, address, expected } = await enterFromLobby()
    expected.push(/没有可返回的父屏/) // one press too many on Back is reported, and changes nothing
    const done: string[] = []

    for (let round = 0; round < 50; round++) {
      const moves = Array.from({ length: 1 + below(4) }, () => choices[below(choices.length)]!).flat()
      done.push(moves.join(', '))
      await hurry(page, moves, below(3) * 20)
      const usedBrowser = moves.some((move) => move.startsWith('browser'))
      const last = moves.at(-1)!
      if (!usedBrowser && surfaces.includes(last)) await expectView(page, last === 'recap' ? '' : `surface=${last}`)
      await expect
        .poll(async () => (await shownScreen(page)) === screenOf(page.url()), { message: done.join('\n') })
        .toBe(true)

      if (!screenOf(page.url())) {
        expect(usedBrowser, `Presses alone left the game:\n${done.join('\n')}`).toBe(true)
        await enter(page, address)
      } else if (below(8) === 0) {
        const view = viewIn(page.url())
        await page.reload()
        await expectView(page, view)
      }
    }
  },
)
