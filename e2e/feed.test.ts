/** Tests the story in a real browser: scroll position, jumps, receipts, and boosts that end an activity early. */
import type { BrowserContextOptions, Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { at } from '@/game/core/testing/story-fixtures'
import { writeSampleDay } from '@/game/feed/testing/sample-day'
import type { StoryWriter } from '@/game/feed/testing/story-writer'
import type { LogJump } from '@/game/navigation/ui-state'
import { findCutOff, findViolations } from './accessibility'
import { openClient, startServer } from './client'
import { busySince, serveStory, writeErrand } from './story-server'
import { leaveOutScene, moveIn } from './game-player'

const server = await startServer()
const { controls } = server.city

const TODAY = 9
const NOW = at(1290, TODAY)
const LARGE = { viewport: { width: 1920, height: 1080 } } // enlarges the column by a third

function errands(story: StoryWriter): void {
  for (let day = 1; day <= TODAY; day++) for (let hour = 8; hour < 18; hour++) writeErrand(story, day, hour * 60)
}

function everything(story: StoryWriter, role: string): void {
  for (let hour = 8; hour < 18; hour++) writeErrand(story, TODAY - 1, hour * 60)
  writeSampleDay(story, (minute) => at(minute, TODAY), role)
}

async function openStory(
  write: typeof everything,
  size: 'phone' | 'wide' = 'phone',
  options: BrowserContextOptions = {},
) {
  const client = await openClient('about:blank', size, options)
  const { page } = client
  await leaveOutScene(page.context())
  const arrival = await moveIn(page.context(), server.origin, controls)
  const storyServer = await serveStory(page, arrival, NOW, (story) => write(story, arrival.role))
  await page.goto(`${arrival.address}&surface=log`)
  await page.locator('.step').first().waitFor()
  await page.evaluate(() => document.fonts.ready)
  return { ...client, ...storyServer, ...arrival }
}

const card = (page: Page, name: string) => page.locator(`.story-feed [data-aggregate-id="${name}"]`)
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name })
const frames = (page: Page) =>
  page.evaluate(() => new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn))))
const toBottom = (page: Page) =>
  page.locator('.story-feed').evaluate((feed) => feed.scrollHeight - feed.scrollTop - feed.clientHeight)

async function topOf(thing: Locator): Promise<number> {
  await frames(thing.page())
  return thing.evaluate((element) => element.getBoundingClientRect().top)
}

/** Scrolls `thing` to the top of the view. Returns a check that it is still there. */
async function read(thing: Locator): Promise<() => Promise<void>> {
  await frames(thing.page())
  await thing.evaluate((element) => {
    element.scrollIntoView()
    element.closest('.story-feed')?.scrollBy(0, -4)
  })
  const top = await topOf(thing)
  return async () => expect(Math.abs((await topOf(thing)) - top)).toBeLessThan(2)
}

test.each([
  ['a phone', 'phone', {}],
  ['a large window', 'wide', LARGE],
] as const)(
  "on %s, updates, reloads and a language change keep the story's scroll position",
  async (_, size, options) => {
    const { page, story, sendEntries, restart } = await openStory(errands, size, options)
    await expect.poll(() => toBottom(page)).toBeLessThan(2)

    writeErrand(story, TODAY, 1100)
    await sendEntries()
    await card(page, '9-1100').waitFor()
    await expect.poll(() => toBottom(page)).toBeLessThan(2)

    // A jump can't centre the last line, because nothing follows it. New entries must not move the line afterwards.
    const record = (await page.locator('.story-feed [data-record-id]').last().getAttribute('data-record-id'))!
    const lastLine = page.locator(`[data-record-id="${record}"]`)
    await jump(page, { record_ids: [record], fallback_current_datetime: NOW.current_datetime })
    await expect.poll(() => toBottom(page)).toBeLessThan(2)
    const landed = await topOf(lastLine)
    writeErrand(story, TODAY, 1150)
    await sendEntries()
    await card(page, '9-1150').waitFor()
    expect(Math.abs((await topOf(lastLine)) - landed)).toBeLessThan(2)

    // New entries appear below, and in a panel that opens above.
    let isInPlace = await read(card(page, '9-720'))
    writeErrand(story, TODAY, 1200)
    story.event('nap', 'A nap', at(1280, TODAY)).act('RestActivity', 'start', 'Lies down.')
    await sendEntries()
    await button(page, '10 new updates').waitFor() // doesn't count the entries in the panel
    await page.locator('.now-panel').waitFor()
    await isInPlace()

    // The whole story is loaded again after a restart of the backend.
    await restart()
    await card(page, '9-720').waitFor()
    await isInPlace()

    // Earlier days load slowly while the player goes on reading.
    let answer = () => {}
    const slow = new Promise<void>((resolve) => (answer = resolve))
    await page.route('**/logs/recent*', (route) => slow.then(() => route.fallback()))
    await button(page, 'Earlier days').click()
    await button(page, /Day 8/).click()
    isInPlace = await read(card(page, '8-900'))
    answer()
    await button(page, /Day 6/).waitFor()
    await isInPlace()
    expect(await button(page, /Day 7/).getAttribute('aria-expanded')).toBe('false')

    // The language is changed on another device. Chinese texts are shorter, which could shift a view near the end.
    isInPlace = await read(card(page, '9-960'))
    await page.route('**/auth/me', async (route) =>
      route.fulfill({ json: { ...(await (await route.fetch()).json()), locale: 'zh' } }),
    )
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
    await page.getByText('差事 8-900').waitFor()
    await page.evaluate(() => document.fonts.ready)
    await isInPlace()

    // The player opens another surface, and comes back.
    await button(page, '回顾').click()
    await page.locator('.story-feed').waitFor({ state: 'detached' })
    await button(page, /^经历$/).click()
    await card(page, '8-900').waitFor()
    await isInPlace()

    await button(page, '跳到最新').click()
    await expect.poll(() => toBottom(page)).toBeLessThan(2)
    expect(await page.locator('.step').last().locator(':focus').count(), 'the latest entry has the focus').toBe(1)
  },
)

test('opening a day in the story does not move its button', async () => {
  const { page } = await openStory((story) => {
    for (const minute of [480, 540, 600]) writeErrand(story, TODAY - 1, minute)
    writeErrand(story, TODAY, 480)
  })
  const yesterday = button(page, /Day 8/)
  const top = await topOf(yesterday)
  await yesterday.click()
  await card(page, '8-600').waitFor()
  expect(await topOf(yesterday)).toBe(top)
})

test('a failure to load earlier days shows an error and keeps the story; Retry removes the error', async () => {
  const { page, expected } = await openStory(errands)
  expected.push(/logs\/recent/)
  await page.route('**/logs/recent*', (route) =>
    route.fulfill({ status: 400, json: { detail: 'The archive is shut' } }),
  )
  await button(page, 'Earlier days').click()
  await page.getByRole('alert').getByText('The archive is shut').waitFor()
  expect(await card(page, '9-480').count()).toBe(1)
  await button(page, 'Retry').click()
  await page.getByText('The archive is shut').waitFor({ state: 'detached' })
})

/** Opens the story at a record, as the recap and the dossier do. */
const jump = (page: Page, target: Partial<LogJump>) =>
  page.evaluate((fields) => {
    const { config } = Reflect.get(document.querySelector('#app')!, '__vue_app__')
    config.globalProperties.$pinia._s.get('ui').openLogJump(fields)
  }, target)

const offCentre = (thing: Locator) =>
  thing.evaluate((element) => {
    const [box, view] = [element, element.closest('.story-feed')!].map((part) => part.getBoundingClientRect())
    return Math.abs(box!.top + box!.bottom - view!.top - view!.bottom) / 2
  })

const belowPanel = (thing: Locator) =>
  thing.evaluate(
    (element) => element.getBoundingClientRect().top - element.closest('.story-feed')!.getBoundingClientRect().top,
  )

test('a jump to a story record centres the record; a jump to the newest record opens the live panel', async () => {
  const { page, story, role, sendEntries, sendStatus } = await openStory(everything)
  await button(page, 'Recap').click()
  await page.locator('.story-feed').waitFor({ state: 'detached' })
  await jump(page, { record_entry_ids: [22] })
  await expect.poll(() => offCentre(card(page, '8-720'))).toBeLessThan(3)

  const lastWord = page.locator('[data-record-id=last-word]')
  await jump(page, { record_ids: ['last-word'] })
  await expect.poll(() => offCentre(lastWord)).toBeLessThan(3)
  expect(await lastWord.and(page.locator(':focus')).count(), 'screen readers read on from there').toBe(1)
  let landed = NaN
  const isAtRest = async () => landed === (landed = await belowPanel(lastWord)) // the last pixels are scrolled slowly
  await expect.poll(isAtRest, { interval: 200 }).toBe(true)
  await sendStatus(role, busySince(NOW))
  await button(page, 'Speed up').waitFor() // this button makes the panel higher
  await expect.poll(() => belowPanel(lastWord)).toBeCloseTo(landed, 0)

  const isInPlace = await read(lastWord)
  await button(page, 'Recap').click()
  await page.locator('.story-feed').waitFor({ state: 'detached' })
  await button(page, /^Story$/).click()
  await isInPlace()

  await jump(page, { record_entry_ids: [story.entries.length] })
  await page.locator('.now-body').getByText('Weather: Clear skies tomorrow.').waitFor()
  await isInPlace()

  // The open panel scrolls along with new lines.
  const nap = story.event('nap', 'A nap', at(1288, TODAY))
  for (let line = 1; line <= 20; line++) nap.act('RestActivity', line > 1 ? 'tick' : 'start', `Dream ${line}`)
  await sendEntries()
  const latest = page.locator('.now-body').getByText('Dream 20')
  const isInView = () =>
    latest.evaluate((line) => {
      const [box, view] = [line, line.closest('.now-body')!].map((part) => part.getBoundingClientRect())
      return box!.top >= view!.top && box!.bottom <= view!.bottom
    })
  await expect.poll(isInView).toBe(true)
})

test('in a scaled column, a scratch card is scratched exactly where the pointer is', async () => {
  const { page } = await openStory(everything, 'wide', LARGE)
  const ticket = page.locator('.ticket').first()
  await read(ticket)
  const { x, y, width, height } = (await ticket.locator('canvas').boundingBox())!
  async function stroke(share: number) {
    await page.mouse.move(x + 2, y + height * share)
    await page.mouse.down()
    await page.mouse.move(x + width - 2, y + height * share, { steps: 3 })
    await page.mouse.up()
  }
  await stroke(0.83)
  const coated = (canvas: HTMLCanvasElement) =>
    [0.6, 0.83].map(
      (share) => canvas.getContext('2d')!.getImageData(canvas.width / 2, canvas.height * share, 1, 1).data[3],
    )
  expect(await ticket.locator('canvas').evaluate(coated)).toEqual([255, 0])
  await stroke(0.5)
  await stroke(0.17)
  await ticket.getByText('Won +$20').waitFor()
})

test('a scratch card can be scratched open with a finger, without scrolling the story', async () => {
  const { page } = await openStory(everything)
  const ticket = page.locator('.ticket').first()
  const isInPlace = await read(ticket)
  const { x, y, width, height } = (await ticket.locator('canvas').boundingBox())!
  const screen = await page.context().newCDPSession(page)
  for (const share of [0.17, 0.5, 0.83]) {
    for (const along of [0.05, 0.3, 0.6, 0.95])
      await screen.send('Input.dispatchTouchEvent', {
        type: along < 0.1 ? 'touchStart' : 'touchMove',
        touchPoints: [{ x: x + width * along, y: y + height * share }],
      })
    await screen.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  }
  await ticket.getByText('Won +$20').waitFor()
  await isInPlace()
})

test('opening a card in a card-draw receipt shows its Back button, even if the receipt starts above the view', async () => {
  const { page } = await openStory(everything, 'phone', { reducedMotion: 'reduce' })
  const receipt = page.locator('[data-receipt=gacha_draw]').first()
  const lastCard = receipt.getByRole('button').last()
  await read(lastCard)
  await lastCard.tap()
  await button(page, 'Back to the pack').waitFor()
  const viewTop = await topOf(page.locator('.story-feed'))
  expect(await topOf(button(page, 'Back to the pack'))).toBeGreaterThan(viewTop - 2)
})

test('every kind of story card is accessible and can be opened by keyboard', async () => {
  const { page, shot } = await openStory(everything, 'phone', { reducedMotion: 'reduce' })
  const focused = () =>
    page.evaluate(() => document.activeElement?.ariaLabel ?? document.activeElement?.textContent?.trim())

  await button(page, 'View details for Phoenix').press('Enter')
  await page.getByText('Still warm.').first().waitFor()
  await page.keyboard.press('Enter')
  await expect.poll(focused).toBe('View details for Phoenix')
  await page.keyboard.press('Tab')
  await page.keyboard.press('Enter')
  await expect.poll(focused).toMatch(/^Won \+\$20/)
  await button(page, /How the fight went/).press('Enter')
  await page.locator('.now-panel button').press('Enter')
  await shot('feed-every-kind')

  expect(
    await page.evaluate(
      () => document.querySelector('[data-pattern=timeline]')?.getAnimations({ subtree: true }).length,
    ),
  ).toBe(0)
  // On a scratch card, fields that are not scratched yet have a low contrast on purpose.
  expect((await findViolations(page)).filter((found) => !found.includes('is-untouched'))).toEqual([])
  expect(await findCutOff(page)).toEqual([])
})

test.each(['en', 'zh'] as const)(
  'in %s, the story shows every kind of receipt and detail as soon as the server sends it',
  async (locale) => {
    const { page } = await openClient('about:blank')
    await leaveOutScene(page.context())
    const { address, role } = await moveIn(page.context(), server.origin, controls, locale)
    await page.goto(`${address}&surface=log`)
    await page.locator('.step').first().waitFor()
    controls.giveShop(role, 'restaurant') // 'all' includes a shop's report, which only restaurants send
    controls.write(role, 'all')
    controls.write(role, 'groceries') // the story shows notices only after an entry with a decision, like this one
    const kinds = (attribute: string) =>
      page
        .locator(`[${attribute}]`)
        .evaluateAll((all, name) => new Set(all.map((one) => one.getAttribute(name))).size, attribute)
    await expect.poll(() => Promise.all([kinds('data-receipt'), kinds('data-detail')])).toEqual([8, 5])
    await expect.poll(() => toBottom(page)).toBeLessThan(2)
  },
)

test('a boost whose response is lost is sent only once and shown as done', async () => {
  const { page, expected } = await openClient('about:blank')
  await leaveOutScene(page.context())
  const { address, role } = await moveIn(page.context(), server.origin, controls)
  const isBoostable = () => controls.snapshotFor(role).role_public_statuses[role]?.active_activity?.boostable
  for (let second = 0; second < 600 && !isBoostable(); second++) controls.step(1000)
  await page.goto(`${address}&surface=log`)

  let boosts = 0
  expected.push(/shop\/boost/)
  await page.route('**/shop/boost', async (route) => {
    boosts += 1
    await route.fetch()
    await route.abort('connectionreset')
  })
  await button(page, 'Speed up').click()
  const confirm = button(page, /Finish now|Use your/)
  await confirm.click()
  await page.getByText('Sent. Your character will finish shortly.').waitFor()
  await confirm.waitFor({ state: 'detached' })
  expect(boosts).toBe(1)
})
