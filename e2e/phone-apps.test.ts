/** A newcomer looks through the apps of its resident's phone, in the built client. */
import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { findCutOff, findViolations } from './accessibility'
import { startServer } from './client'
import { leaveOutScene } from './game-player'
import { button, newcomer, shownScreen } from './game-screen'

const server = await startServer()
const { controls } = server.city

/** For each app, its pages in turn: what is pressed to get there, and what then shows that it is filled. */
const WALK: Record<string, [press: string | null, filled: string][]> = {
  jobs: [
    [null, '.px-list-item'],
    ['[data-tab-id=current]', '.px-list-item .tone-good'],
    ['.px-list-item', '.px-list-item.tone-info'],
  ],
  bank: [['.px-disclosure button', '.px-disclosure dd']],
  housing: [
    [null, '.terms'],
    ['[data-tab-id=market]', '.px-load-more'],
  ],
  delivery: [
    ['.dish button', '.dish .description'],
    ['[data-tab-id=orders]', '.provenance'],
    ['[data-tab-id=shops]', '.offer'],
    ['.px-list-item', '.dish'],
  ],
  shopping: [
    [null, '.window img'],
    ['[data-tab-id=orders]', '.order'],
  ],
  stocks: [
    [null, '.px-list-item time'],
    ['[data-tab-id=market]', '.px-load-more'],
    ['.px-list-item', '.px-disclosure'],
  ],
  gacha: [[null, '.strip img[title]']],
  singer: [
    ['.px-disclosure button', '.lyrics'],
    ['.px-section:last-child > .px-disclosure > button', '.history li'],
  ],
  martial: [
    [null, '.px-callout.tone-info'],
    ['[data-tab-id=bracket]', '.result'],
  ],
}

async function openPhone(...setting: Parameters<typeof newcomer> extends [unknown, ...infer Rest] ? Rest : never) {
  const client = await newcomer(server, ...setting)
  await leaveOutScene(client.page.context())
  await client.page.goto(`${client.address}&surface=phone`)
  return client
}

const body = (page: Page) => page.locator('[data-screen-id^="phone."] > [data-shell-region=body]')
const tile = (page: Page, app: string) => page.locator(`[data-opens=${app}]`)
const hasFocus = (thing: Locator) =>
  expect.poll(() => thing.evaluate((one) => one === document.activeElement)).toBe(true)

async function backToLauncher(page: Page): Promise<void> {
  for (let screen = await shownScreen(page); screen !== 'surface.phone'; screen = await shownScreen(page)) {
    await page.locator('[data-screen-id^="phone."] .surface-header button').first().press('Enter')
    await expect.poll(() => shownScreen(page)).not.toBe(screen)
  }
}

test.each([
  ['phone', 'en', { viewport: { width: 320, height: 640 } }],
  ['wide', 'zh', {}],
] as const)('on a %s screen in %s, every phone app and its pages show their data', async (size, locale, options) => {
  const { page, shot } = await openPhone(size, locale, options)
  await tile(page, 'delivery').locator('.px-badge').waitFor()
  await shot(`phone-launcher-${size}`)
  const defects = await findViolations(page)

  for (const [app, pages] of Object.entries(WALK)) {
    await tile(page, app).press('Enter')
    for (const [press, filled] of pages) {
      if (press) await body(page).locator(press).first().press('Enter')
      await body(page).locator(filled).first().waitFor()
      expect(await body(page).innerText()).not.toMatch(/\b(phone|dossier|common)\.\w|undefined|NaN|\{\w+\}/)
      if (size === 'phone') defects.push(...(await findCutOff(page)))
    }
    if (size === 'phone') defects.push(...(await findViolations(page)))
    await shot(`phone-${app}-${size}`)
    await backToLauncher(page)
    await hasFocus(tile(page, app))
  }
  expect(defects).toEqual([])
})

test('the job board keeps its scroll position, and a delivery order updates while it is watched', async () => {
  const { page } = await openPhone()
  const offset = () => body(page).evaluate((box) => box.scrollTop)
  await tile(page, 'jobs').click()
  const doctor = button(page, /^Doctor/)
  await doctor.evaluate((row) => row.scrollIntoView())
  const left = await offset()
  await doctor.press('Enter')
  await page.getByText('Not yet').waitFor()
  await page.locator('.surface-header button').first().press('Enter')
  await hasFocus(doctor)
  expect([left > 0, await offset()]).toEqual([true, left])

  await backToLauncher(page)
  await tile(page, 'delivery').click()
  await button(page, /Show 10 more/).press('Enter')
  await hasFocus(page.locator('.dish').nth(6).locator('button').first())
  await button(page, /^Orders/).click()
  await page.getByText('On the way', { exact: true }).waitFor()
  controls.step(60_000)
  await page.getByText('Delivered', { exact: true }).waitFor()
})

test('long texts and markup in phone apps are shown as text and do not break the layout', async () => {
  const { page } = await openPhone('phone', 'en', { viewport: { width: 320, height: 640 } })
  const odd = `<img src=x>${'W'.repeat(90)} 🐈\u202E`
  const written = new Set([
    'name',
    'title',
    'lyrics',
    'description',
    'address',
    'first_name',
    'compound_name',
    'food_name',
  ])
  await page.route(/\/api\/game\/(phone\/(apps|singer|delivery|shopping)|music)/, async (route) => {
    const answer = await route.fetch()
    if (answer.status() === 304) return route.fulfill({ status: 304 })
    const json: unknown = JSON.parse(await answer.text(), (key, value: unknown) => (written.has(key) ? odd : value))
    await route.fulfill({ json })
  })

  for (const app of ['jobs', 'housing', 'delivery', 'shopping', 'singer', 'martial']) {
    await tile(page, app).click()
    for (const [press, filled] of WALK[app] ?? []) {
      if (press) await body(page).locator(press).first().click()
      await body(page).locator(filled).first().waitFor()
      expect(await findCutOff(page)).toEqual([])
    }
    expect(await body(page).textContent()).toContain('<img src=x>')
    await backToLauncher(page)
  }
})
