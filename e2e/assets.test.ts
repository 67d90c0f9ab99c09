/** The pages about what a resident owns, and a player's requests to part with some of it. */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { BusinessKind } from '@/app/api/business-records'
import { SHOPS } from '../local-world/catalogue/businesses/shops'
import { findCutOff, findViolations } from './accessibility'
import { startServer } from './client'
import { leaveOutScene } from './game-player'
import { button, newcomer, shownScreen } from './game-screen'

/**
 * Both tests share this server and its city, but each moves in a newcomer of its own.
 */
const server = await startServer()
const { controls } = server.city

const NARROW = { viewport: { width: 320, height: 640 } }

/** Words that only this kind of shop shows. */
const OWN_WORDS: Record<BusinessKind, string> = {
  restaurant: '1 dish sold out',
  gym: 'Member roster',
  tailor_studio: 'Top-grade',
  barbershop: 'In the shop',
  furniture_workshop: 'Pine boards',
  workshop: 'Machine #3',
  grocery: 'Earlier trades',
  bar: 'The Last Bus',
}

const main = (page: Page) => page.locator('.game-main')
/**
 * Several elements may hold the same words, and a locator that matches more than one would throw,
 * hence `first()`.
 */
const sees = (page: Page, words: string | RegExp) => main(page).getByText(words).first().waitFor()
/**
 * Pressing a key on a locator focuses it first, so tabs and rows are used here without a pointer.
 */
const tab = (page: Page, id: string) => main(page).locator(`[data-tab-id="${id}"]`).press('Enter')
const row = (page: Page, name: string) => main(page).getByRole('button', { name }).first()

/**
 * Going back takes effect only after the call returns, so the screen is polled until it is the
 * expected one.
 */
async function back(page: Page, to: string) {
  await page.evaluate(() => history.back())
  await expect.poll(() => shownScreen(page)).toBe(to)
}

/** Expects the page to be accessible, and nothing to be cut off except tabs, which scroll sideways. */
async function expectUsable(page: Page) {
  // The pattern sees only the first 120 characters of each element, which is where `findCutOff`
  // cuts the markup.
  const cut = (await findCutOff(page)).filter((html) => !/px-tabs__|px-badge px-frame-small is-/.test(html))
  expect([...(await findViolations(page)), ...cut]).toEqual([])
}

test('every tab, collection and shop of the assets page shows its data, by keyboard on a small phone', async () => {
  const { page, role, world, address, shot } = await newcomer(server, 'phone', 'en', NARROW)
  // This is the city's own record of the resident, so the expected money and the cat's name are
  // read from it instead of being written out.
  const me = controls.memory.worlds[world]!.residents[role]!
  const kinds = Object.keys(OWN_WORDS) as BusinessKind[]
  // The shops and the cat are handed out before the page is opened, so that its first load can
  // already contain them.
  for (const kind of kinds) controls.giveShop(role, kind)
  controls.befall(role, 'stray_cat')
  await leaveOutScene(page.context())
  await page.goto(`${address}&surface=assets`)

  await sees(page, 'Earlier activity')
  expect(await main(page).locator('.px-hero__title').innerText()).toBe(`$${me.money.toLocaleString('en')}`)
  await expectUsable(page)
  await row(page, 'Debt Details').press('Enter')
  await sees(page, /^Lent to/)
  await back(page, 'surface.assets')
  await row(page, 'Portfolio').press('Enter')
  await row(page, 'TRAM').press('Enter')
  await sees(page, 'Your holdings')
  await main(page).locator('[data-shell-region=header]').getByText('City Transit').waitFor()
  // Two screens were opened on top of each other, the holdings and then one of them, so it takes
  // two steps back.
  await back(page, 'assets.holdings')
  await back(page, 'surface.assets')

  await tab(page, 'business')
  await sees(page, '3 on the stall')
  await expectUsable(page)
  for (const kind of kinds) {
    const shop = row(page, SHOPS[kind].name.en)
    await shop.press('Enter')
    await sees(page, OWN_WORDS[kind])
    if (kind === 'restaurant') {
      await tab(page, 'menu')
      await row(page, 'Harbour Pot').press('Enter')
      await sees(page, 'Crab × 1')
    }
    if (kind === 'restaurant' || kind === 'grocery') await expectUsable(page)
    // One step back is enough even for the restaurant: neither its menu tab nor the opened dish
    // may add a step to the history.
    await back(page, 'surface.assets')
    // Coming back must put the focus on the row that was pressed, or a keyboard user would have to
    // start again from the top.
    await expect.poll(() => shop.evaluate((pressed) => pressed === document.activeElement)).toBe(true)
  }

  await tab(page, 'home')
  await Promise.all([sees(page, me.details.cats![0]!.name), sees(page, 'Befriending Smudge')])
  await expectUsable(page)
  await tab(page, 'farm')
  await Promise.all([sees(page, 'Chicken coop'), sees(page, 'Recent farm activity')])

  await tab(page, 'collection')
  // Each line names a collection, a row to open inside it, and words to expect then. With an empty
  // second value the words must show in the collection itself.
  for (const [collection, inner, words] of [
    ['My album', 'Cats', 'Night Watch'],
    ['Fishing Log', '', 'Best 2.3 kg'],
    ['My original recipes', 'Golden Rice', /Egg×2 \(own \d+\)/],
    ['Original songs', '', 'Kettle Song'],
    ['Drink book', 'Plum Rain', 'Plum wine'],
  ] as const) {
    await row(page, collection).press('Enter')
    if (inner) await row(page, inner).press('Enter')
    await sees(page, words)
    await expectUsable(page)
    await shot(`assets-${collection.toLowerCase().replaceAll(' ', '-')}`)
    await back(page, 'surface.assets')
  }
})

test('a player can ask the resident to part with clothes and a recipe, and sees the answer', async () => {
  const { page, address, shot } = await newcomer(server, 'wide', 'zh')
  await leaveOutScene(page.context())
  await page.goto(`${address}&surface=backpack`)
  const things = main(page).locator('[data-block=rows] button')
  const toolbar = main(page).locator('.declutter-toolbar')

  await things.first().press('Enter')
  await sees(page, '物品详情')
  await back(page, 'surface.backpack')
  await tab(page, 'clothing')
  await expect.poll(() => things.count()).toBe(5)

  // Asks the resident to part with the first `count` things in the list. It waits until the
  // toolbar shows its blocked state before it moves the city on, so the request has been made by
  // the time the answer can come.
  async function askFor(count: number) {
    // Measures where the rows begin, to show that opening the toolbar's choice doesn't push them
    // down.
    const top = async () => (await main(page).locator('[data-block=rows]').boundingBox())?.y
    const before = await top()
    // Before the choice opens, the toolbar must have exactly one button, or this locator would
    // throw. Later its last button sends the request.
    await toolbar.getByRole('button').press('Enter')
    await sees(page, '0/5')
    expect(await top(), 'the rows stay in place').toBe(before)
    expect(await toolbar.evaluate((bar) => bar.contains(document.activeElement))).toBe(true)
    for (let at = 0; at < count; at += 1) await things.nth(at).press('Space')
    await expectUsable(page)
    await shot(`assets-declutter-${count}`)
    await toolbar.getByRole('button').last().press('Enter')
    await toolbar.locator('.is-blocked').waitFor()
    controls.step(20_000)
  }

  await askFor(2)
  // Two of the five clothes are gone once the resident has agreed.
  await expect.poll(() => things.count()).toBe(3)
  await page.goto(`${address}&surface=assets`)
  await tab(page, 'collection')
  await row(page, '我的原创菜谱').press('Enter')
  await askFor(1)
  await sees(page, '2 道')

  await button(page, /互动/).click()
  // Counts answers, not things: one for the two clothes and one for the recipe, so 2 and not 3.
  await expect
    .poll(() =>
      main(page)
        .getByText(/已同意/)
        .count(),
    )
    .toBe(2)
})
