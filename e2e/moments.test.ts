/** Moments and the news, as a newcomer reads them. */
import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { findCutOff, findViolations } from './accessibility'
import { startServer } from './client'
import { leaveOutScene } from './game-player'
import { button, newcomer, shownScreen } from './game-screen'
import { countHeldPhotos } from './held-photos'
import { typeInto } from './typing'

const server = await startServer()
const { controls } = server.city
controls.until('22:00')

/**
 * The part of the app that scrolls. Its `scrollTop` is the reader's place in the feed.
 */
const feed = (page: Page) => page.locator('.moments-shell > [data-shell-region=body]')

/**
 * Polls, because the focus may move only after the page has drawn its new content.
 */
const hasFocus = (thing: Locator) =>
  expect.poll(() => thing.evaluate((one) => one === document.activeElement)).toBe(true)

async function openApp(app: string, size: 'phone' | 'wide', locale: 'en' | 'zh') {
  const player = await newcomer(server, size, locale)
  const { page } = player
  // The scene, the photo counter and any routes are set up before the page is opened, so that they
  // apply from its first request.
  await leaveOutScene(page.context())
  const photosHeld = await countHeldPhotos(page)
  await page.goto(`${player.address}&surface=phone&phone=${app}`)
  // Takes the picture first, so that it exists even when a check fails. Both checks are joined in
  // one list, and `name` tells which view had the problem.
  async function look(name: string) {
    await player.shot(`${app}-${name}-${size}-${locale}`)
    expect([...(await findViolations(page)), ...(await findCutOff(page))], name).toEqual([])
  }
  return { ...player, look, photosHeld }
}

test('the city’s feed loads older posts without a jump, and a post can be reported by keyboard', async () => {
  const { page, look, photosHeld, role } = await openApp('moments', 'phone', 'en')
  await page.locator('.post img').first().waitFor()
  await look('friends')

  await page.getByRole('button', { name: 'Activity' }).click()
  await page.getByText('Liked your post').first().waitFor()
  await look('activity')
  await page.getByRole('button', { name: /We saw the cat first/ }).click()
  await page.locator('li[aria-current]').waitFor()
  await look('post')
  await page.getByRole('button', { name: /liked$/ }).click()
  await expect.poll(() => shownScreen(page)).toBe('phone.moments.likes')
  await feed(page).locator('.row').first().click()
  await button(page, 'View Character ▸').waitFor()
  await look('profile')
  // Activity, post, likes and profile were opened one after another, so four steps back lead to
  // the feed again.
  for (let step = 0; step < 4; step++) await page.goBack()

  await page.getByText('City', { exact: true }).click()
  const more = page.getByRole('button', { name: 'Older posts' })
  await more.waitFor()
  await expect.poll(photosHeld).toBeGreaterThan(0)
  // Photos load only near the visible part, so fewer are held than there are places for them.
  expect(await photosHeld()).toBeLessThan(await page.locator('.moment-photo').count())
  await more.scrollIntoViewIfNeeded()
  // The tenth post is the last one before the button, and the eleventh exists only once older
  // posts have arrived. The position is read after scrolling, as the scrolling itself would move
  // the post.
  const last = page.locator('[data-post-id]').nth(9)
  const before = await last.boundingBox()
  await more.press('Enter')
  const older = page.locator('[data-post-id]').nth(10)
  // The button was pressed by keyboard, so the focus must go on to the first new post instead of
  // getting lost.
  await hasFocus(older.locator('.name button'))
  expect(await last.boundingBox()).toEqual(before)

  const likes = older.getByRole('button', { name: /liked$/ })
  await likes.press('Enter')
  await button(page, 'Back').press('Enter')
  await hasFocus(likes)

  const photo = button(page, 'Enlarge photo').last()
  await photo.scrollIntoViewIfNeeded()
  const place = await feed(page).evaluate((body) => body.scrollTop)
  // Sends the event without the scrolling that a real click may cause, so `place` is still right
  // when the photo opens.
  await photo.dispatchEvent('click')
  await expect.poll(() => shownScreen(page)).toBe('phone.moments.photo')
  await page.locator('figure img').waitFor()
  await look('photo')
  await button(page, 'Enlarge photo').press('Enter')
  await expect.poll(() => page.locator('.is-zoomed').evaluate((box) => box.scrollLeft)).toBeGreaterThan(100)
  // One step back leaves the enlarged photo and its screen together, and the feed must be where it
  // was.
  await page.goBack()
  await expect.poll(() => feed(page).evaluate((body) => body.scrollTop)).toBe(place)

  const report = button(page, 'Report').last()
  await report.press('Enter')
  // The keys go to whatever has the focus, so this works only if the report form takes the focus
  // when it opens.
  await page.keyboard.press('Space')
  await typeInto(page.getByLabel('Anything else'), 'Too many herons')
  await look('report')
  await page.keyboard.press('Tab')
  await page.keyboard.press('Tab')
  await page.keyboard.press('Enter')
  await page.getByText('Thanks, we received your report').waitFor()
  expect(controls.memory.reports.at(-1)).toMatchObject({ note: 'Too many herons', reporter: { id: role } })
  await hasFocus(report)

  await button(page, 'Phone').first().click()
  // Leaving the app must release every photo, not just those out of sight.
  await expect.poll(photosHeld).toBe(0)
})

test('long texts and markup in posts and news are shown as text and do not break the layout', async () => {
  const { page, look } = await openApp('home', 'phone', 'en')
  await page.setViewportSize({ width: 320, height: 640 })
  // Markup, a word of 300 letters that offers no place to break, an emoji, and a control character
  // that reverses the direction of the text after it.
  const odd = `<img src=x>${'W'.repeat(300)} 🐈\u202E`
  const written = /^(name|content|post_content|place_name|signature|title|headline|author_name)$/
  // Photos are left out, because their answers are images and can't be parsed as JSON.
  await page.route(/\/api\/game\/(moments(?!.*photo)|newspaper)/, async (route) => {
    const text = await (await route.fetch()).text()
    // Replaces a value by its key alone, at any depth and whatever it was, so even a null under
    // one of these names becomes the odd text.
    await route.fulfill({ json: JSON.parse(text, (key, value: unknown) => (written.test(key) ? odd : value)) })
  })
  // Each pair holds what to press and what must then appear. The order matters, as each press
  // needs the screen that the pair before it opened.
  const walk = [
    ['[data-opens=news]', '[data-tab-id=newspaper]'],
    ['[data-tab-id=newspaper]', '.px-disclosure'],
    ['.px-disclosure__trigger', '.story'],
    ['.surface-header button', '[data-opens=moments]'],
    ['[data-opens=moments]', '.post .comments'],
    ['.comments > button', '[data-comment-id]'],
    ['[data-comment-id] .name button', '.person'],
  ] as const
  for (const [press, filled] of walk) {
    await page.locator(press).first().click()
    await page.locator(filled).first().waitFor()
    expect(await findCutOff(page), press).toEqual([])
  }
  // If the markup were parsed, it would become an element and be missing from the text.
  expect(await feed(page).textContent()).toContain('<img src=x>')
  await button(page, 'Read more').first().waitFor()
  await look('odd')
})

test("the news app shows bulletins, yesterday's newspaper and the week's events", async () => {
  const { page, look } = await openApp('news', 'wide', 'zh')
  const unfold = () => page.locator('.px-disclosure__trigger').first().click()
  await unfold()
  await page.getByText('城市快讯').waitFor()
  await look('bulletins')
  await page.getByText('日报', { exact: true }).click()
  await page.getByText('第2天城市日报').click()
  await page.getByText('数一数昨天').waitFor()
  await look('daily')
  await button(page, '举报').first().click()
  await page.getByRole('dialog', { name: '举报这篇报道' }).waitFor()
  // Closes the dialog, so that the tab behind it can be clicked again.
  await page.keyboard.press('Escape')
  await page.getByText('活动', { exact: true }).click()
  await unfold()
  await look('events')
})

test('the newspaper loads older issues, and an issue that is opened stays in place', async () => {
  const { page } = await openApp('news', 'phone', 'en')
  await page.route(/\/api\/game\/newspaper\/issues\?/, (route) => {
    // Without `before_day`, the list starts below day 40: the first page holds days 39 to 28, and
    // the next one 27 to 16. So day 28 is the last row before the button, and day 27 is the first
    // new one.
    const before = Number(new URL(route.request().url()).searchParams.get('before_day') ?? 40)
    const issues = Array.from({ length: 12 }, (_, age) => ({ report_day: before - 1 - age, article_count: 1 }))
    return route.fulfill({ json: { issues, has_more: true, next_before_day: before - 12 } })
  })
  // Thirty paragraphs make an open issue tall, so a row below it would move visibly if the issue
  // folded up.
  const articles = [{ article_id: 1, title: 'Rain', author_name: 'Lena', paragraphs: Array(30).fill('It rained.') }]
  await page.route(/\/api\/game\/newspaper\/issues\/\d/, (route) => route.fulfill({ json: { issue: { articles } } }))
  const issue = (day: number) => button(page, `City Daily, day ${day}`)
  const topOf = async (day: number) => (await issue(day).boundingBox())!.y

  await button(page, 'Daily').click()
  await button(page, 'Older issues').focus()
  // Measured after the focus has moved, because focusing the button can scroll the list.
  const last = await topOf(28)
  await page.keyboard.press('Enter')
  await hasFocus(issue(27))
  expect(await topOf(28)).toBe(last)

  await issue(27).click()
  await page.locator('.story').waitFor()
  // Day 26 is below the open day 27. If that issue folds up when day 26 opens, the page must
  // scroll by the lost height to keep the pressed row in place.
  await issue(26).evaluate((row) => row.scrollIntoView({ block: 'center' }))
  const next = await topOf(26)
  await issue(26).click()
  await page.locator('.story').waitFor()
  // Allows one pixel, because scroll positions can be rounded.
  expect(Math.abs((await topOf(26)) - next)).toBeLessThanOrEqual(1)
})
