/** Tests a resident's profile, its detail pages and the relationship map in a real browser. */
import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { findCutOff, findViolations } from './accessibility'
import { type SIZES, startServer } from './client'
import { leaveOutScene } from './game-player'
import { button, newcomer, shownScreen } from './game-screen'

const server = await startServer()
const { controls } = server.city

const ON_THE_MAP = /^<(rect|g|circle|path|text|canvas) |class="face / // may be cut off: the map exceeds its frame

/**
 * Brings a newcomer to their own profile page. `world` and `me` are the server's own objects, so a
 * test can change them to prepare data, and can read from them what the page has saved.
 */
async function openDossier(size: keyof typeof SIZES, locale: 'en' | 'zh', options = {}) {
  const player = await newcomer(server, size, locale, options)
  const { page } = player
  const world = controls.memory.worlds[player.world]!
  const me = world.residents[player.role]!
  me.createdAt = new Date(0).toISOString() // a resident that came only today can't get another personality
  await leaveOutScene(page.context())
  await page.goto(`${player.address}&surface=role`)
  await page.locator('.px-hero').waitFor()
  return { ...player, world, me }
}

/**
 * The header lies outside this region, so texts found here come from the content of the profile
 * page itself.
 */
const body = (page: Page) => page.locator('.game-main [data-screen-id*=role] > [data-shell-region=body]')
const tab = (page: Page, id: string) => page.locator(`[data-tab-id=${id}]`)
const row = (page: Page, words: string) => body(page).getByRole('button').filter({ hasText: words }).first()
const enter = (control: Locator) => control.press('Enter')
const scrollTop = (page: Page) => body(page).evaluate((element) => element.scrollTop)
/**
 * Gives undefined while nothing has the focus, so a poll for a text goes on until the focus has
 * arrived.
 */
const focused = (page: Page) => page.evaluate(() => document.querySelector(':focus')?.textContent)

/** Expects the page to show `words`, to have no text key in place of a text, and to be accessible. */
async function expectPage(page: Page, words: RegExp): Promise<void> {
  // Line breaks and runs of spaces become one space, so that a pattern can span several elements
  // of the page.
  await expect.poll(async () => (await body(page).innerText()).replaceAll(/\s+/g, ' ')).toMatch(words)
  // Catches a key such as "Role.skills.title", a placeholder such as "{name}" that was never
  // filled in, and values that were missing when the text was built.
  expect(await body(page).innerText()).not.toMatch(/\b[A-Za-z]+\.[a-z_]+\.[a-z_]+|undefined|NaN|\{\w+\}/)
  const cutOff = (await findCutOff(page)).filter((html) => !ON_THE_MAP.test(html))
  // Both lists are compared at once, so a failure shows the accessibility problems together with
  // the cut-off texts.
  expect([await findViolations(page), cutOff]).toEqual([[], []])
}

test("the tabs and pages of the resident's profile show their data, and work by keyboard on a small phone", async () => {
  const { page, me, shot } = await openDossier('phone', 'en', { viewport: { width: 320, height: 700 } })
  await expectPage(page, /Food .*Unpack .*Wearing .*Willow Court.* Career/)
  await shot('dossier-basics')

  await enter(row(page, 'Character Attributes'))
  await enter(row(page, 'Skill experience'))
  await expectPage(page, /Right now .*Experience Boost .*\+10%/)
  await enter(button(page, 'Close'))
  expect(await focused(page)).toContain('Skill experience')
  await page.goBack()

  // Focusing a row can scroll the page. That has to happen before the position is read, or the
  // comparison after going back would use the wrong number.
  await row(page, 'Career').focus()
  const left = await scrollTop(page)
  await page.keyboard.press('Enter')
  await expectPage(page, /Shops they run .*Job Board .*Wage Ledger/)
  await page.goBack()
  await expect.poll(() => scrollTop(page)).toBe(left)
  await expect.poll(() => focused(page)).toContain('Career')

  await enter(row(page, 'Skill EXP'))
  // The expected value comes from the server's memory: a skill of 12 must be shown as 12/100.
  await expectPage(page, new RegExp(`Cooking .*${me.skills.cooking}/100`))
  await enter(row(page, 'Fitness'))
  await expectPage(page, /Current Combat Stats .*Workout Spots/)
  // A page without buttons is itself the next tab stop after the header.
  await button(page, 'Back').press('Tab')
  await page.keyboard.press('ArrowDown')
  await expect.poll(() => scrollTop(page)).toBeGreaterThan(0)
  await page.goBack()
  await enter(row(page, 'Cooking'))
  await enter(row(page, 'Fill +'))
  // The page is a tab stop of its own only while it has no buttons. This one has some, so the
  // attribute must go, or keyboard users would meet a needless stop.
  await expect.poll(() => body(page).getAttribute('tabindex')).toBeNull()
  await expectPage(page, /Dish Quality Odds .*\(own \d\)/)
  await enter(row(page, 'My original recipes'))
  await expect.poll(() => shownScreen(page)).toBe('assets.recipes-detail')
  // Walks back the way the test came, one history entry per screen. Opening the "Fill +" row in
  // between must not have added an entry.
  for (const screen of ['role.skill-detail', 'role.skills-detail', 'surface.role']) {
    await page.goBack()
    await expect.poll(() => shownScreen(page)).toBe(screen)
  }

  await enter(tab(page, 'personality'))
  await enter(button(page, 'Redefine Character'))
  await enter(button(page, 'Fiery'))
  await expectPage(page, /Pick all four again/)
  await enter(button(page, 'Make It So'))
  await expectPage(page, /once they have slept on it.* Fiery .*Life Story/)
  // The page says that the change needs a night's sleep, but the server has already stored the new
  // value. The tab must also still be the chosen one after the change.
  expect([me.tags.temperament, await page.locator('.dock [aria-pressed=true]').innerText()]).toEqual([
    'fiery',
    'Character',
  ])

  await enter(tab(page, 'memories'))
  await expectPage(page, new RegExp(`About you .*Self-Image .*due on day ${me.finance.loans[0]!.due_day}`))
  await enter(tab(page, 'daily'))
  await expectPage(page, /today The key turned/)
  await enter(tab(page, 'changes'))
  // The space after the amount matters: without it, 500 would also match the beginning of 5000.
  await expectPage(page, new RegExp(`Moved into a flat .*Net cash \\+\\$${me.money} `))
  await enter(row(page, 'Moved into a flat'))
  await page.getByText('steps off the bus').waitFor()
})

test('loading earlier memories keeps the keyboard focus; a link to an unknown resident shows a message', async () => {
  const { page, me, address, expected } = await openDossier('phone', 'en')
  // Makes 45 memories, numbered 0 to 44, which are too many for one load. They must be in place
  // before the tabs are opened.
  me.diary = Array.from({ length: 45 }, (_, id) => ({
    ...me.diary![0]!,
    id,
    content: { en: `Memory ${id}.`, zh: '' },
  }))
  for (const id of ['memories', 'daily']) await enter(tab(page, id))
  // The delay keeps the button in its loading state for a moment, so that a focus lost during
  // loading has time to show.
  controls.faults.requests.push({ path: '/game/role-memories', delayMs: 100 })
  await enter(row(page, 'Earlier memories'))
  await page.getByText('Memory 5.').waitFor()
  await expect.poll(() => focused(page)).toContain('Earlier memories')
  await page.keyboard.press('Enter')
  await page.getByText('Memory 0.').waitFor()
  // Memory 0 is the end of the list, so the button that had the focus is no longer needed. The
  // focus must then go to the tab and not get lost.
  await expect.poll(() => focused(page)).toContain('Daily')

  expected.push(/404/)
  // Plain JavaScript objects inherit a property of this name. A lookup that doesn't check for own
  // properties would find it and take it for a resident.
  await page.goto(`${address}&surface=role&profile=constructor`)
  await expectPage(page, /Nobody of this name lives here/)
})

test('a neighbour can be found on the relationship map, blocked and reported', async () => {
  const { page, me, world, shot } = await openDossier('wide', 'zh')
  const jun = Object.values(world.residents).find(({ persona }) => persona === 'jun')!
  // The view box holds the visible part of the map, so it changes when the map is moved or zoomed.
  const view = () => page.locator('.map svg').first().getAttribute('viewBox')
  await tab(page, 'rels').click()
  await expectPage(page, /人际关系 3 人/)
  await tab(page, 'city').click()

  // A drag that begins on a dot moves the map, and chooses nobody.
  const dot = page.locator('.map').getByRole('button', { name: jun.name, exact: true })
  await dot.hover()
  await page.mouse.down()
  const before = (await dot.boundingBox())!
  // The pointer starts at the middle of the dot and ends 20 pixels to the right. Several small
  // steps make it a drag with movement on the way, and the dot must follow by the same 20 pixels.
  await page.mouse.move(before.x + before.width / 2 + 20, before.y + before.height / 2, { steps: 4 })
  await page.mouse.up()
  await expect.poll(view).not.toBe('0 0 620 760')
  expect(Math.abs((await dot.boundingBox())!.x - before.x - 20)).toBeLessThan(2)
  expect(await page.locator('.map__panel').innerText()).toBe('')
  await dot.click()
  await expectPage(page, /林小俊 .*的小圈子 看档案 常在一起 陶莎 很亲近/)
  const [chosen, panel] = [await dot.boundingBox(), await page.locator('.map__panel').boundingBox()]
  // The lower edge of the chosen dot must lie above the panel, so that the panel doesn't cover the
  // person it describes.
  expect(chosen!.y + chosen!.height).toBeLessThan(panel!.y)
  await shot('dossier-map')

  await page.getByLabel('搜索全城居民').fill('陶莎')
  await page.keyboard.press('Enter')
  await page.locator('.people').getByRole('button', { name: jun.name }).click()
  await button(page, '看档案').click()
  await expectPage(page, /林小俊 .*\+1 .*没有受雇工作/)
  // The header is not part of `body`, so it needs a locator of its own.
  expect(await page.locator('[data-screen-id*=role] > [data-shell-region=header]').innerText()).toContain(jun.name)
  await tab(page, 'rels').click()
  await expectPage(page, /陶莎 恋人 · 第 ?1 ?天/)
  await tab(page, 'basic').click()

  await enter(button(page, '屏蔽'))
  await enter(page.locator('.px-confirm').getByRole('button', { name: '屏蔽' }))
  await expectPage(page, /你已屏蔽 林小俊/)
  // After the confirmation closes, the focus must still be in the safety section, and the server
  // must have blocked this one neighbour and nobody else.
  expect([me.blocked, await page.locator('.safety :focus').count()]).toEqual([[jun.id], 1])
  await enter(button(page, '举报'))
  const sheet = page.getByRole('dialog', { name: '举报 林小俊' })
  await enter(sheet.locator('.reason').first())
  await enter(sheet.locator('.is-primary'))
  await sheet.waitFor({ state: 'detached' })
  expect(JSON.stringify(controls.memory.reports.at(-1))).toContain(jun.id)

  // One step back is enough although two tabs were opened on the profile, so changing tabs must
  // add no history entry. The map must still have the same neighbour chosen.
  await page.goBack()
  await page.locator('.map__panel h3', { hasText: jun.name }).waitFor()
})
