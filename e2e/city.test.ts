/** Coming back to the city in a real browser: the recap, the map and the market. */
import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { findCutOff, findViolations } from './accessibility'
import { startServer } from './client'
import { leaveOutScene } from './game-player'
import { newcomer, shownScreen } from './game-screen'
import { typeInto } from './typing'

const server = await startServer()
const { controls } = server.city

const NARROW = { viewport: { width: 320, height: 640 } }

const row = (page: Page, words: string | RegExp) => page.locator('.game-main button', { hasText: words }).first()

async function follow(control: Locator, screen: string): Promise<void> {
  await control.press('Enter')
  await expect.poll(() => shownScreen(control.page())).toBe(screen)
}

async function isUsable(page: Page, drawn: string): Promise<void> {
  await page.locator(drawn).first().waitFor()
  expect(await findViolations(page)).toEqual([])
  const cut = await findCutOff(page)
  expect(cut.filter((html) => !html.includes('px-tabs__'))).toEqual([]) // tabs scroll sideways
}

test('the recap tells a returning player what happened, and links to the story and the market', async () => {
  const { page, shot, address, world: worldId, role } = await newcomer(server, 'phone', 'en', NARROW)
  await leaveOutScene(page.context())
  const world = controls.memory.worlds[worldId]!
  const me = world.residents[role]!
  const purse = me.money
  me.playerLeft = { at: Math.floor(world.time), on: new Date(Date.now() - 135 * 60_000).toISOString() }
  controls.textTo(role, 'Settled in?')
  controls.until('20:00')

  await page.goto(address)
  const hero = await page.locator('.px-hero').innerText()
  expect(hero).toMatch(/You were gone 2 h 1[56] min; Finn lived through 12 h 20 min\./)
  expect(hero).toContain(`${me.money > purse ? 'grew' : 'shrank'} by $${Math.abs(me.money - purse)}.`)
  const { content, picture } = me.thread.at(-1)!
  expect(await page.locator('.letter').innerText()).toContain(content || picture!.postcard!.text.en.split('\n')[0])
  await isUsable(page, '.card .line')
  await shot('recap-narrow')

  await follow(row(page, 'Moved into a flat'), 'surface.log')
  const arrival = page.locator('.story-feed [data-aggregate-id]', { hasText: 'steps off the bus' }).first()
  const isInView = () =>
    arrival.evaluate(
      (card) => card.getBoundingClientRect().bottom > 100 && card.getBoundingClientRect().top < innerHeight,
    )
  await expect.poll(isInView).toBe(true)
  await page.goBack()

  const card = page.locator('.card')
  const placeOfCard = () => card.evaluate((one) => [one.getBoundingClientRect().top, one === document.activeElement])
  await page.locator('.my-circle').waitFor()
  await card.locator('.line').first().waitFor()
  await card.focus()
  const left = await placeOfCard()
  await follow(card, 'detail.market')
  await isUsable(page, '.market-quote')
  await typeInto(page.getByRole('searchbox'), 'cott')
  await expect.poll(() => page.locator('.game-main .px-list-item__title').allInnerTexts()).toEqual(['Cotton'])
  const price = await page.locator('.market-quote .price').innerText()

  await follow(row(page, 'Cotton'), 'detail.market-item')
  expect(await page.getByRole('img', { name: /^Price trend/ }).getAttribute('aria-label')).toContain(
    `${price} on Day 2`,
  )
  await isUsable(page, 'figure .plot')
  const offered = await row(page, 'Bits and Bobs').locator('.price').innerText()

  await follow(row(page, 'Bits and Bobs'), 'detail.market-merchant')
  expect(await row(page, 'Cotton').locator('.price').innerText()).toBe(offered)
  await row(page, 'More items').press('Enter')
  await row(page, 'Beef').waitFor()
  await follow(row(page, 'Beef'), 'detail.market-item')
  await isUsable(page, 'figure .bars')

  for (let step = 0; step < 3; step++) await page.goBack()
  expect(await page.getByRole('searchbox').inputValue()).toBe('cott')
  await page.goBack()
  await expect.poll(placeOfCard).toEqual(left)
})

test('a neighbour can be found on the city map; a link to a missing place opens the whole city', async () => {
  const { page, shot, address, world: worldId } = await newcomer(server, 'wide', 'zh')
  await leaveOutScene(page.context())
  const residents = Object.values(controls.memory.worlds[worldId]!.residents)
  const neighbour = residents.find(({ owner, place, home }) => owner === null && place === home)!

  await page.goto(`${address}&map=1&map_root=place:gone`)
  await page.getByText(`6 片街区 · 全城 ${residents.length} 人`).waitFor()
  await page.waitForFunction(() => document.querySelector<HTMLCanvasElement>('.city-map canvas')?.width !== 300)
  await isUsable(page, '.pin')
  await shot('map-wide')

  await follow(page.locator('.pin', { hasText: '居住区' }), 'map.place')
  await page.locator('[data-tab-id=occupied]').press('Enter')
  const court = row(page, /^\s*柳苑\s*共/)
  if ((await court.getAttribute('aria-expanded')) === 'false') await court.press('Enter')
  if (await row(page, '再看').count()) await row(page, '再看').press('Enter')
  await isUsable(page, '.district-group')

  await follow(row(page, neighbour.name), 'map.place-detail')
  await isUsable(page, '.px-photo')
  await page.goBack()
  // the group that contains the neighbour's flat has the focus
  await expect.poll(() => page.locator(':focus').innerText()).toMatch(/^\s*柳苑\s*共/)
  await page.goForward()
  await row(page, neighbour.name).press('Enter')
  await page.waitForURL((shown) => shown.search.includes(neighbour.id))
})
