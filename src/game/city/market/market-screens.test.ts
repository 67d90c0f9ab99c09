/*
 * Mounts the market's screens against a scripted server and checks what the player sees. A test
 * hands `enterScriptedWorld` an answer for each path, mounts a component with `show`, presses its
 * buttons and reads its text and titles. An answer can be swapped through `answers` between steps,
 * which is how a load fails first and succeeds later, or the other way round. The screens share
 * the market store, so rows, page counts and cached stall shelves outlive a component that is
 * left, and several tests mount the same screen twice to see what remains.
 */
import { describe, expect, test } from 'vitest'
import type { MarketSnapshot } from '@/app/api/goods-market'
import { currentLocale, setLocale } from '@/app/messages/catalogue'
import { enterScriptedWorld, refusal, wait } from '@/game/core/testing/scripted-world'
import { heldBack, show } from '@/game/core/testing/show'
import { useRoleStores } from '@/game/navigation/role-stores'
import { useUiStore } from '@/game/navigation/ui-store'
import MarketBoard from './board/MarketBoard.vue'
import MarketViewTabs from './board/MarketViewTabs.vue'
import MarketItemDetail from './item/MarketItemDetail.vue'
import { useMarketStore } from './market-store'
import MarketMerchantDetail from './merchant/MarketMerchantDetail.vue'
import { sampleListing, sampleMarket, sampleMerchant, sampleOffer, sampleRow } from './testing/sample-market'

const MARKET = '/game/market'
const LISTINGS = '/game/phone/apps/marketplace/listings'
/**
 * Stands in for any path's answer. Its message reaches the player as it is, whereas an error
 * thrown by the client's own price checks shows the general "Couldn’t load the market".
 */
const failing = refusal(400, 'The market is shut.')

test('the market board shows an error when loading fails, and keeps its rows when a refresh fails', async () => {
  const { answers } = await enterScriptedWorld({ [MARKET]: failing })
  const board = await show(MarketBoard)
  // Anchored at both ends: with no rows held yet, the error and its button are all that the board
  // may show, without a text about an empty list.
  expect(board.text()).toMatch(/^!The market is shut\.\s*Retry$/)

  answers[MARKET] = () => sampleMarket([sampleRow('Rice', [2, 3])])
  await board.press('Retry')
  // The rows live in the store, so they survive leaving the board. Opening it again starts a new
  // load, and that is the refresh which fails here.
  board.leave()
  answers[MARKET] = failing
  const again = await show(MarketBoard)
  expect(again.text()).toContain('The market is shut.')
  expect(again.titles()).toEqual(['Rice'])
  // Filters go on working on the kept rows while the error stands. Rice doesn't pass this one, so
  // the board says that nothing matches.
  await again.press('In their bag')
  expect(again.text()).toContain('No items match.')

  // The market store registers its `reset` with the role stores, so resetting those must empty it
  // too.
  useRoleStores().reset()
  expect(useMarketStore().data).toBeNull()
})

test('the market board reloads its item names when the language changes', async () => {
  // The answer reads the language at the moment of the request. The Chinese name can therefore
  // only appear if the board asks again; drawing the old rows anew would still show "Rice".
  await enterScriptedWorld({ [MARKET]: () => sampleMarket([sampleRow(currentLocale() === 'zh' ? '米' : 'Rice', [2])]) })
  const board = await show(MarketBoard)
  setLocale('zh')
  await wait()
  expect(board.titles()).toEqual(['米'])
})

test('contradictory market prices count as a failed load, which can be retried', async () => {
  // Basic clothes are merged into one row, which needs one price. With 4 and 5 the merge throws
  // inside `loadFor`, so it ends as a failed load and `failures` stays empty; with 4 and 4 the two
  // rows become "Basic clothes".
  const hood = (name: string, price: number) => sampleRow(name, [price], { category: 'clothing', pricing: 'fixed' })
  const { answers } = await enterScriptedWorld({ [MARKET]: () => sampleMarket([hood('Hoodie', 4), hood('Kit', 5)]) })
  const board = await show(MarketBoard)
  expect([board.failures, board.text()]).toEqual([[], expect.stringContaining('Couldn’t load the market')])
  answers[MARKET] = () => sampleMarket([hood('Hoodie', 4), hood('Kit', 4)])
  await board.press('Retry')
  expect(board.titles()).toEqual(['Basic clothes'])
})

test('switching from items to shops clears the market search; the age of the prices updates live', async () => {
  await enterScriptedWorld({
    [MARKET]: () => sampleMarket([sampleRow('Rice', [2])], { catalog_updated_at: new Date().toISOString() }),
  })
  const [tabs, board] = [await show(MarketViewTabs), await show(MarketBoard)]
  expect(board.text()).toContain('Just now')
  // Two minutes in milliseconds. A new request would bring a new timestamp and "Just now" again,
  // so "2m ago" shows that the text follows the clock without a reload.
  await wait(120_000)
  expect(board.text()).toContain('2m ago')

  useUiStore().setMarketFilters({ query: 'rice' })
  // Pressing the tab for items must leave the query alone, which ties the clearing below to the
  // switch to shops and not to just any press of a tab.
  await tabs.press('Items')
  expect(useUiStore().marketFilters.query).toBe('rice')
  await tabs.press('Shops')
  expect(useUiStore().marketFilters.query).toBe('')
})

test('the market board keeps its loaded pages when it is reopened; the search also covers pages not loaded yet', async () => {
  // The rises all differ: "Good 0" goes from 100 to 200 (+100%), "Good 69" from 100 to 131 (+31%).
  const rows = Array.from({ length: 70 }, (_, index) => sampleRow(`Good ${index}`, [100, 200 - index]))
  await enterScriptedWorld({ [MARKET]: () => sampleMarket(rows) })
  const first = await show(MarketBoard)
  await first.press('More items')
  first.leave()
  const board = await show(MarketBoard)
  // One press before leaving raised the store's page count from 1 to 2, and the reopened board
  // starts from that count. Ten of the 70 rows are still not shown.
  expect(board.titles()).toHaveLength(60)
  useUiStore().setMarketFilters({ query: 'good 69' })
  await wait()
  expect(board.titles()).toEqual(['Good 69'])
})

test('a market row shows the weekly price change and the stock; shops can be searched by location', async () => {
  const shelves = { stall_quantity: 2, grocery_quantity: 4, hand_quantity: 1, stall_offers: [sampleOffer('a', 2, 3)] }
  // The week is the last seven of these eight prices, so the change runs from 4 to 5, which is
  // +25%. Counting from the 1 in front would give +400%.
  const prices = [1, 4, 4, 4, 4, 4, 4, 5]
  const rows = [sampleRow('Rice', prices, shelves), sampleRow('Wool', prices, { category: 'other', stocked: false })]
  const merchants = [sampleMerchant('Ines'), sampleMerchant('Bo', { place_name: 'Quay' })]
  await enterScriptedWorld({ [MARKET]: () => sampleMarket(rows, { merchants }) })
  const { view, text, titles, press } = await show(MarketBoard)
  expect(text()).toContain('+25.0%')
  // Rice adds 2 units on stalls and 4 in shops to 6, with one offer and so one seller. Wool isn't
  // stocked by the supermarket, so its row has two figures where Rice has three.
  expect(view.findAll('.metrics > span').map((fact) => `${fact.attributes('title')}: ${fact.text()}`)).toEqual([
    'Shops and stalls: 6 · 1 seller',
    'In their bag: 1',
    'System stock · last record: 5',
    'Shops and stalls: 0 · 0 sellers',
    'In their bag: 0',
  ])
  await press('Other')
  expect(titles()).toEqual(['Wool'])
  // The space and the capitals are deliberate: the search has to ignore both to find "Quay", which
  // is Bo's place and not part of his name.
  useUiStore().setMarketFilters({ view: 'merchants', query: ' QUAY' })
  await wait()
  expect(titles()).toEqual(['Bo'])
})

test('the market item page shows an error when its refresh fails, and links to the shop that sells it', async () => {
  const offer = { instance_id: 'shop-7', shop_name: 'Bo', place_name: '', quantity: 2, unit_price: 7 }
  const rows = [sampleRow('Rice', [2], { grocery_offers: [{ ...offer, stance: 'pricier' }] })]
  const { answers } = await enterScriptedWorld({ [MARKET]: () => sampleMarket(rows) })
  // Fills the store before the page opens, so that the failure below hits a refresh and not the
  // first load.
  await useMarketStore().refresh()
  answers[MARKET] = failing
  const page = await show(MarketItemDetail, { variantKey: 'rice' })
  // The `s` flag lets the dot cross line breaks. The item must still be there, with the error
  // after it.
  expect(page.text()).toMatch(/Rice.*The market is shut\./s)
  // The offer's price is the button, and the offer's `instance_id` becomes the `merchantId` of the
  // page that is requested.
  await page.press('$7')
  expect(useUiStore().detailRequest).toMatchObject({ merchantId: 'shop-7' })
})

test("the market item page shows today's price change and that of the selected range", async () => {
  // Today compares the last two prices: 4 to 5 is +25%. Seven days start at the second price: 2 to
  // 5 is +150%. Thirty days reach back to the first one: 1 to 5 is +400%.
  await enterScriptedWorld({ [MARKET]: () => sampleMarket([sampleRow('Rice', [1, 2, 4, 4, 4, 4, 4, 5])]) })
  const page = await show(MarketItemDetail, { variantKey: 'rice' })
  expect(page.text()).toMatch(/Today▲ \+25\.0%Last 7 days▲ \+150\.0%/)
  await page.press('30 days')
  expect(page.text()).toMatch(/Today▲ \+25\.0%Last 30 days▲ \+400\.0%/)
  expect(page.text()).not.toContain('These shops')
})

// Each case gives the key, the words that must appear and those that must not. "kit" leads to the
// shared row of basic clothes; a dish and an unknown key end in the same message, so the dish's
// name must not show.
test.each([
  ['kit', ['Basic clothes'], ['Price trend', 'Today']],
  ['soup', ['no market price'], ['Soup']],
  ['nothing', ['no market price'], []],
  ['rice', ['Price trend', 'Unlimited supply'], ['end of day']],
])('the market item page of "%s" shows %j and hides %j', async (variantKey, shown, hidden) => {
  const basic = { category: 'clothing', pricing: 'fixed' } as const
  // Hoodie and Kit need equal prices here, or the whole load would fail and no case could pass.
  const rows = [
    sampleRow('Hoodie', [4], basic),
    sampleRow('Kit', [4], basic),
    sampleRow('Soup', [9], { category: 'dish' }),
    sampleRow('Rice', [2]),
  ]
  await enterScriptedWorld({ [MARKET]: () => sampleMarket(rows, { real_stock: false }) })
  const page = await show(MarketItemDetail, { variantKey })
  for (const words of shown) expect(page.text()).toContain(words)
  for (const words of hidden) expect(page.text()).not.toContain(words)
})

describe('the listings of a market stall', () => {
  // Coats count as clothes of one tier, which must agree on a price. Two of them with different
  // prices are how the tests below create a contradiction.
  const coat = (id: string, unit_price: number) => sampleListing(id, { item_type: 'clothing', unit_price })

  async function atTheStall(changes: Partial<MarketSnapshot> = {}) {
    // The same object answers each request for the market, so a test can change it in place, and
    // the next load sees the change.
    const market = sampleMarket([], { merchants: [sampleMerchant('ines', { price_multiplier: 1.15 })], ...changes })
    // The rice is on both pages: a new listing has pushed it onto the second one after the first was read.
    const pages = { first: [sampleListing('Rice')], second: [sampleListing('Rice'), sampleListing('Egg')] }
    // Reads `pages` only when asked, so tests can replace a page after the stall has opened. A
    // request without a cursor gets the first page and the cursor "c"; one with a cursor gets the
    // last page.
    const byPage = ({ cursor }: Record<string, string>) =>
      cursor ? { listings: pages.second, next_cursor: null } : { listings: pages.first, next_cursor: 'c' }
    const world = await enterScriptedWorld({ [MARKET]: () => market, [LISTINGS]: byPage })
    const cursors = () => world.askedFor(LISTINGS).map(({ cursor }) => cursor ?? 'first')
    return { ...world, market, pages, byPage, cursors, visit: () => show(MarketMerchantDetail, { merchantId: 'ines' }) }
  }

  test('are cached with all loaded pages until the market catalogue is updated', async () => {
    const { market, visit, cursors } = await atTheStall()
    const stall = await visit()
    expect(stall.text()).toContain('$11.5')
    await stall.press('More items')
    stall.leave()
    // Served from the cache, with the second page included and Rice listed once although both
    // pages contain it.
    expect((await visit()).titles()).toEqual(['Rice', 'Egg'])
    market.catalog_updated_at = '2026-11-15T08:00:00Z'
    expect((await visit()).titles()).toEqual(['Rice'])
    // The second visit adds no request. The third finds another timestamp, drops both pages and
    // asks for the first one only.
    expect(cursors()).toEqual(['first', 'c', 'first'])
  })

  test('load no further page while the market is being refreshed', async () => {
    const { answers, market, visit, cursors } = await atTheStall()
    await visit()
    const slow = heldBack()
    answers[MARKET] = slow.answer
    const stall = await visit()
    // The cached shelf still has a cursor, so a further page could be loaded, but `loadMore`
    // returns at once while a load is running. When the market then arrives unchanged, the shelf
    // is still fresh and isn't requested again.
    await stall.press('Checking the market')
    await slow.give(market)
    expect(cursors()).toEqual(['first'])
  })

  test('include dishes, which are not links', async () => {
    const { pages, visit } = await atTheStall()
    pages.first = [sampleListing('Soup', { item_type: 'food' })]
    const stall = await visit()
    expect(stall.titles()).toEqual(['Soup'])
    // `press` rejects when it finds no button with that text, so the rejection itself is the proof
    // that the dish can't be clicked.
    await expect(stall.press('Soup')).rejects.toThrow('No button')
  })

  test('are reloaded on every visit when the market catalogue has no timestamp', async () => {
    // Without a timestamp the shelf's stamp is empty, and an empty stamp never counts as fresh,
    // even though it equals the one it is compared with.
    const { visit, cursors } = await atTheStall({ catalog_updated_at: '' })
    await visit()
    await visit()
    expect(cursors()).toEqual(['first', 'first'])
  })

  test('show an error, not an empty list, when loading fails; a failed further page can be retried', async () => {
    const { answers, byPage, visit } = await atTheStall()
    answers[LISTINGS] = failing
    const stall = await visit()
    expect(stall.text()).toContain('The market is shut.')
    expect(stall.text()).not.toContain('No matching items')

    answers[LISTINGS] = byPage
    await stall.press('Retry')
    // The failure leaves the held shelf and its cursor in place, so pressing "More items" again
    // repeats the same request and appends Egg.
    answers[LISTINGS] = failing
    await stall.press('More items')
    expect(stall.text()).toContain('The market is shut.')
    answers[LISTINGS] = byPage
    await stall.press('More items')
    expect(stall.titles()).toEqual(['Rice', 'Egg'])
  })

  test('are reloaded on the next visit if they are outdated, even if a further page was loaded meanwhile', async () => {
    const { answers, market, pages, byPage, visit } = await atTheStall()
    await visit()
    market.catalog_updated_at = '2026-11-15T08:00:00Z'
    pages.first = [sampleListing('Tofu')]
    answers[LISTINGS] = failing
    const stall = await visit()
    answers[LISTINGS] = byPage
    // The further page keeps the stamp of the old first page. If it took the current one, the
    // outdated Rice would pass as fresh, and the next visit would not load Tofu.
    await stall.press('More items')
    expect((await visit()).titles()).toEqual(['Tofu'])
  })

  test('are reloaded from the first page when a price has changed between two pages', async () => {
    const { pages, visit, cursors } = await atTheStall()
    pages.first = [coat('old', 10)]
    const stall = await visit()
    Object.assign(pages, { first: [coat('new', 20)], second: [coat('other', 20)] })
    await stall.press('More items')
    // The coat at 20 on the second page contradicts the held one at 10, so both are dropped and
    // the first page is read again. The price shown is then 20 × 1.15 = 23.
    expect([cursors(), stall.failures]).toEqual([['first', 'c', 'first'], []])
    expect(stall.text()).toContain('$23')
  })

  test('with contradictory prices in one page show an error and are not cached', async () => {
    const { pages, visit } = await atTheStall()
    // Both prices come in one answer, so starting again would only meet the same contradiction.
    // The check on the single page throws instead, and no shelf is set that could be cached.
    pages.first = [coat('a', 10), coat('b', 20)]
    expect((await visit()).text()).toContain('Couldn’t load the market')
    expect(useMarketStore().stallShelves.size).toBe(0)
  })

  test('are discarded when they arrive after the player has left', async () => {
    const { answers, visit } = await atTheStall()
    const late = heldBack()
    answers[LISTINGS] = late.answer
    ;(await visit()).leave()
    await late.give({ listings: [sampleListing('Rice')], next_cursor: null })
    expect(useMarketStore().stallShelves.size).toBe(0)
  })

  test('do not report the stall as closed while the market fails to load', async () => {
    // The merchant is missing both before and after the retry. Only a market that has loaded may
    // turn that into "has closed".
    const { answers, market, visit } = await atTheStall({ merchants: [] })
    answers[MARKET] = failing
    const stall = await visit()
    expect(stall.text()).toContain('The market is shut.')
    answers[MARKET] = () => market
    await stall.press('Retry')
    expect(stall.text()).toContain('has closed')
  })

  test('are cached for the last eight stalls, and cleared when the resident changes', async () => {
    await atTheStall()
    const market = useMarketStore()
    // The role must be set before the cache is filled, because `loadFor` clears the cache when the
    // role changes.
    await market.loadFor('mei')
    // Ten calls for nine stalls. Caching "a" again moves it behind "h", so when "i" makes nine
    // entries, the oldest is "b", and "b" is dropped.
    for (const id of 'abcdefghai') market.cacheStallShelf(id, { stamp: 's', listings: [], nextCursor: null })
    expect([...market.stallShelves.keys()].join('')).toBe('cdefghai')
    await market.loadFor('jun')
    expect(market.stallShelves.size).toBe(0)
  })
})

test('the page of a grocery lists the items that it sells and buys; that of the supermarket lists its stock', async () => {
  const shop = { instance_id: 'bo', shop_name: 'Bo', place_name: '', unit_price: 7 }
  // The rival comes first and has another price, so taking the first offer instead of the one with
  // the shop's own id would show $6.
  const shops = [{ ...shop, instance_id: 'rival', unit_price: 6 }, shop]
  const trade = {
    grocery_offers: shops.map((one) => ({ ...one, stance: 'pricier' as const, quantity: 2 })),
    grocery_buyers: shops.map((one) => ({ ...one, buyback_stance: 'eight_tenths' as const })),
  }
  const rows = [
    sampleRow('Rice', [2], trade),
    sampleRow('Egg', [2]),
    sampleRow('Soup', [9], { ...trade, category: 'dish', stocked: false }),
  ]
  const merchants = [sampleMerchant('bo', { kind: 'grocery' }), sampleMerchant('corner', { kind: 'system' })]
  const { askedFor } = await enterScriptedWorld({ [MARKET]: () => sampleMarket(rows, { merchants }) })
  const { view, titles } = await show(MarketMerchantDetail, { merchantId: 'bo' })
  // First what the shop sells, then what it buys. Soup is a dish, so only the two Rice lines are
  // buttons.
  expect(titles()).toEqual(['Rice', 'Soup', 'Rice', 'Soup'])
  expect(view.findAll('button .px-list-item__title').map((title) => title.text())).toEqual(['Rice', 'Rice'])
  expect(view.findAll('.price').map((price) => price.text())).toEqual(['$7', '$7', '$7', '$7'])
  expect((await show(MarketMerchantDetail, { merchantId: 'corner' })).titles()).toEqual(['Rice', 'Egg'])
  // Neither page belongs to a stall, so both are built from the market's rows alone.
  expect(askedFor(LISTINGS)).toEqual([])
})
