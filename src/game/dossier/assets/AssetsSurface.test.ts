import { expect, test, vi } from 'vitest'
import type { GroceryTrade } from '@/app/api/business-records'
import { useConfigStore } from '@/game/core/stores/config-store'
import { STREET, sampleSnapshot } from '@/game/core/testing/sample-snapshot'
import { enterScriptedWorld, refusal, wait } from '@/game/core/testing/scripted-world'
import { heldBack, show } from '@/game/core/testing/show'
import type { Housing, RoleCore } from '@/game/core/world/records'
import type { AssetsTab } from '@/game/navigation/pages-and-tabs'
import { useUiStore } from '@/game/navigation/ui-store'
import { sampleDish, sampleDrink, samplePayload, sampleShop } from '@/game/shared/business/testing/sample-shops'
import { CONVERSATION, sampleConversation } from '@/game/shared/items/testing/sample-conversation'
import AssetsSurface from './AssetsSurface.vue'

const BUSINESS = '/game/phone/my-business'
const LINES = '/game/finance/transactions'
const TRADES = '/game/business/grocery/trades'
const STALLS = '/game/phone/apps/marketplace'
const LISTINGS = `${STALLS}/listings`

const held = (...changes: Parameters<typeof samplePayload>) => ({ version: 'v', payload: samplePayload(...changes) })

async function openAssets(tab: AssetsTab, answers: Parameters<typeof enterScriptedWorld>[0] = {}) {
  const world = await enterScriptedWorld({
    '/config': () => ({
      scene_by_place: { [STREET]: 'residential_street' },
      job_postings: [],
      phone_bank: { loan_salary_multiplier: 3, loan_min_credit: 100, max_active_loans: 2 },
      phone_gacha: { card_sets: [] },
      business_wage_support_text: 'The city adds to wages.',
      fishing_catalog: ['carp', 'pike'].map((template_id) => ({ template_id, rarity: 'common' })),
    }),
    [BUSINESS]: () => held(),
    ...answers,
  })
  useConfigStore().setItemCatalogRole('mei')
  const ui = useUiStore()
  ui.openAssets(tab)
  const screen = await show(AssetsSurface)
  return {
    ...world,
    ...screen,
    ui,
    tiles: () => screen.view.findAll('.px-metric-tile strong').map((tile) => tile.text()),
    tellCore: (core: Partial<RoleCore>) =>
      world.tellState({
        part: 'role_core',
        operation: 'replace',
        key: 'mei',
        payload: { ...sampleSnapshot().viewer.core, ...core },
      }),
  }
}

test('net worth is cash plus shares and money lent, minus debts', async () => {
  const { text, tiles, tellCore, view, press } = await openAssets('money')
  expect(text()).toMatch(/Net worth \$1,200.*No loans.*No holdings.*Debt-free/s)
  const between = { creditor_name: 'Bo', debtor_name: 'Bo', created_day: 0, due_day: 999_999 }
  await tellCore({
    stock_portfolio: { positions: { A: { symbol: 'A', quantity: 2, avg_cost: 50 } }, trades: [] },
    finance: {
      debt: 0,
      days_in_debt: 0,
      loans: [{ id: 1, principal: 70, remaining: 70, daily_interest_rate: 0, created_day: 0, due_day: 0 }],
      personal_debts: [
        { ...between, creditor_id: 'mei', debtor_id: 'bo', amount: 9 },
        { ...between, creditor_id: 'bo', debtor_id: 'mei', amount: 5 },
        { ...between, creditor_id: 'bo', debtor_id: 'ada', amount: 300 },
      ],
    },
  })
  expect(text()).toMatch(/Net worth \$1,234.*Loans \$70.*\$75 in debt · Lent out \$9/s)
  expect([tiles(), view.get('.px-list-item.tone-danger').text()]).toEqual([
    ['$100', '$75', '$30'],
    expect.stringContaining('Debt'),
  ])
  await press('Debt Details')
  expect(text()).toMatch(/\d+ days? overdue/i)
})

test('a failed page of transactions shows an error, not an empty list, and keeps the pages already loaded', async () => {
  const line = (id: number, direction: string) => ({
    id,
    direction,
    amount: id,
    kind_label: `Line ${id}`,
    counterparty_label: 'Bo',
  })
  const { text, press, answers, askedFor } = await openAssets('money', { [LINES]: refusal(400, 'No books.') })
  expect([text().includes('No books.'), text().includes('No wallet activity')]).toEqual([true, false])
  answers[LINES] = () => ({
    transactions: [line(9, 'in')],
    has_more: true,
    next_before_datetime: 'T',
    next_before_id: 'k9', // any cursor
  })
  await press('Retry')
  answers[LINES] = refusal(400, 'No more books.')
  await press('Earlier activity')
  expect(text()).toMatch(/\+\$9.*No more books/s)
  answers[LINES] = () => ({
    transactions: [line(8, 'out')],
    has_more: true,
    next_before_datetime: 'T',
    next_before_id: null,
  })
  await press('Retry')
  expect(askedFor(LINES).at(-1)).toEqual({ role_id: 'mei', before_datetime: 'T', before_id: 'k9' })
  expect([/\+\$9.*-\$8/s.test(text()), text().includes('Earlier activity')]).toEqual([true, false])
})

test('shop totals show dashes, not zeros, while the shops are loading or failed to load', async () => {
  const first = heldBack()
  const { text, tiles, press, answers, view } = await openAssets('business', { [BUSINESS]: first.answer })
  expect([tiles(), text().includes('Loading consoles')]).toEqual([['—', '—', '—'], true])
  await first.give(refusal(400, 'No shops today.')())
  expect([tiles(), text().includes('No shops today.'), text().includes('No shops yet')]).toEqual([
    ['—', '—', '—'],
    true,
    false,
  ])
  const businesses = [sampleShop('bar', { net: 30, loss_status: 'imminent' }), sampleShop('gym', { net: -42 })]
  answers[BUSINESS] = () => held({ businesses })
  await press('Retry')
  expect(tiles()).toEqual(['-$12', '2', '1'])
  expect(view.findAll('.px-list-item.tone-danger').map((row) => row.text())).toEqual([
    expect.stringContaining("Mei's bar"),
  ])
  await press("Mei's bar")
  expect(text()).toMatch(/the shop closes down at 7.*The city adds to wages/s)
})

test('opening a shop page directly loads its data; a closed-down shop shows when it can reopen', async () => {
  const terms = { opening_cost: 9, standard_daily_rent: 5, startup_days: 7, reopen_available_day: 999_999 }
  const { ui, text } = await openAssets('money', { [BUSINESS]: () => held({ openable: [{ kind: 'gym', ...terms }] }) })
  ui.openScreen('assets.business-detail', { business: 'gym' })
  await wait()
  expect(text()).toContain('can reopen on day 999999')
})

test('a detail page opens scrolled to the top; going back restores the scroll position of the list', async () => {
  const { view, press, ui } = await openAssets('money')
  const page = view.get('[data-shell-region=body]').element
  page.scrollTop = 120
  await press('Debt Details')
  expect(page.scrollTop).toBe(0)
  ui.navigateBack()
  await wait()
  expect(page.scrollTop).toBe(120)
})

test('shop data is loaded once, and reloaded only after a recipe or a drink was discarded', async () => {
  const { press, ui, askedFor, tellCore } = await openAssets('money')
  const loads = () => askedFor(BUSINESS).length
  const answer = (request_id: string, kind: string, outcome = 'accepted') =>
    tellCore({
      player_declutter: {
        pending: null,
        recent: [{ request_id, kind, outcome, removed_count: 1, skipped_count: 0, cash_refund: 0 }],
      },
    })
  expect(loads()).toBe(0)
  for (const tab of ['Shops', 'Money', 'Collection']) await press(tab)
  await answer('r1', 'recipe', 'declined')
  await answer('r2', 'clothing')
  expect(loads()).toBe(1)
  await answer('r3', 'recipe')
  expect(loads()).toBe(2)
  await press('Money')
  await answer('r4', 'drink')
  expect(loads()).toBe(2)
  ui.openScreen('assets.drinks-detail')
  await wait()
  expect(loads()).toBe(3)
})

test('a recipe missing from the response can be loaded again; declutter mode hides recipe details', async () => {
  const DISHES = '/game/custom-dishes'
  const { press, text, answers } = await openAssets('collection', {
    [BUSINESS]: () => held({ signature_dishes: [sampleDish('Soup')] }),
    [DISHES]: () => ({ payload: { dishes: {} } }),
    '/game/player/declutter-quota': () => ({ requests_left_today: 3, max_targets: 5 }),
  })
  await press('My original recipes')
  await press('Soup')
  expect(text()).toContain('Couldn’t load the recipe.')
  answers[DISHES] = () => ({ payload: { dishes: { soup: { ingredients: [{ template_id: 'new', quantity: 2 }] } } } })
  await press('Retry')
  await press('Declutter')
  await press('Soup')
  expect([text().includes('1/5 selected'), text().includes('Ingredients')]).toEqual([true, false])
  await press('Cancel')
  expect(text()).toContain('Unknown ingredient×2')
})

test('discarding a drink sends a declutter request of the kind "drink"', async () => {
  const { press } = await openAssets('collection', {
    [BUSINESS]: () => held({ signature_drinks: [sampleDrink('Fizz')] }),
    [CONVERSATION]: sampleConversation(),
    '/game/player/declutter': () => ({ request_id: 'r1' }),
    '/game/player/declutter-quota': () => ({ requests_left_today: 3, max_targets: 5 }),
  })
  for (const words of ['Drink book', 'Declutter', 'Fizz']) await press(words)
  const sent = vi.spyOn(globalThis, 'fetch')
  await press('Send')
  const bodies = sent.mock.calls.flatMap(([, request]) => (request?.body ? [JSON.parse(String(request.body))] : []))
  expect(bodies).toMatchObject([{ kind: 'drink', target_ids: ['fizz'] }])
  await wait(4000) // until the toast has disappeared
})

test('the fishing log hides the name of a fish until it is caught', async () => {
  const { press, tellCore, titles } = await openAssets('collection')
  await tellCore({ fishing_log: { pike: 2 } })
  await press('Fishing Log')
  expect(titles().map((title) => title === '???')).toEqual([true, false])
})

test.each([
  ['recipes', 'No original dishes'],
  ['drinks', 'No drinks of their own'],
  ['business', "hasn't opened a gym"],
])('the %s page shows a load error with a retry instead of its empty state', async (page, empty) => {
  const { ui, text, press, answers } = await openAssets('collection', { [BUSINESS]: refusal(400, 'No book.') })
  expect(text()).toMatch(/Recipes unavailable.*Recipes unavailable/s)
  ui.openScreen(`assets.${page}-detail`, { business: 'gym' })
  await wait()
  expect([empty, 'No book.'].map((words) => text().includes(words))).toEqual([false, true])
  answers[BUSINESS] = () => held()
  await press('Retry')
  expect([empty, 'No book.'].map((words) => text().includes(words))).toEqual([true, false])
})

test('data that failed to load is requested again when its tab is reopened', async () => {
  const { text, press, answers } = await openAssets('collection', { [BUSINESS]: refusal(400) })
  answers[BUSINESS] = () => held()
  for (const tab of ['Money', 'Collection']) await press(tab)
  expect(text()).toContain('0 dishes')
})

test("the shops tab shows only the resident's own stall, with its prices; a failed request shows an error", async () => {
  const stall = (owner_role_id: string) => ({
    owner_role_id,
    name: owner_role_id,
    place_name: 'Quay',
    stance: 'pricier',
    price_multiplier: 1.2,
  })
  const hat = {
    listing_id: '1',
    template_id: 'new',
    name: { zh: '帽子', en: 'Hat' },
    unit_price: 10,
    remaining_quantity: 3,
  }
  const { text, press, answers } = await openAssets('business', {
    [LISTINGS]: () => ({ listings: [hat] }),
    [STALLS]: refusal(400, 'No market.'),
  })
  expect([text().includes('No market.'), text().includes('No stall')]).toEqual([true, false])
  answers[STALLS] = () => ({ payload: { stalls: [stall('bo')] } })
  await press('Retry')
  expect([text().includes('No stall set up'), text().includes('Hat')]).toEqual([true, false])
  answers[STALLS] = () => ({ payload: { stalls: [stall('bo'), stall('mei')] } })
  await press('Money')
  await press('Shops')
  expect(text()).toMatch(/1 on the stall.*Hat.*\$12.*Left 3 ·/s)
})

test('grocery trades show signed amounts, load page by page and say which days are archived', async () => {
  const trade = (id: number, direction: GroceryTrade['direction'], counterparty_name: string | null): GroceryTrade => ({
    id,
    direction,
    counterparty_name,
    amount: 6,
    current_datetime: '0001-01-09T10:00:00',
    items: [{ item_name: { zh: '蛋', en: 'Egg' }, quantity: 3, unit_price: 2, amount: 6 }],
  })
  const { press, text } = await openAssets('business', {
    [BUSINESS]: () => held({ businesses: [sampleShop('grocery')] }),
    [TRADES]: ({ before_datetime: before }) => ({
      trades: [before === 'T' ? trade(1, 'bought', null) : trade(2, 'sold', 'Bo')],
      has_more: !before,
      next_before_datetime: 'T',
      retention_real_days: 2,
      coverage_start_day: 4,
    }),
  })
  await press("Mei's grocery")
  expect(text()).not.toContain('archived')
  await press('Earlier trades')
  expect(text()).toMatch(/Sold · Bo.*\+\$6.*Egg ×3.*Bought · a former resident.*-\$6.*before Day 4 is archived/s)
})

test('the home tab shows pests and the stray cat; spectators cannot arrange the furniture', async () => {
  const { text, view, game, tellState, tellCore } = await openAssets('home')
  vi.spyOn(game, 'canOperate', 'get').mockReturnValue(false)
  expect(text()).not.toContain('Tidiness')
  const payload: Housing = {
    ...sampleSnapshot().viewer.housing!,
    kind: 'rented',
    has_pest: true,
    furniture: [{ id: '1', template_id: 'bed', room: 'bedroom', warmth: 1.2000000000000002 }],
    furniture_layout: { unit_id: '4-1', revision: 1, map_key: 'flat', room_keys: {} },
    owned_unit: {
      address_label: '4-1',
      layout_display: 'Small',
      stage: 'finished',
      ordered_day: 1,
      required_hours: 9,
      worked_hours: 9,
      workers_on_site: 0,
      living_there: true,
    },
  }
  await tellState({ part: 'role_housing', operation: 'replace', key: 'mei', payload })
  const fedLongAgo = { satiety: 60, satiety_updated_at: '0001-01-01T00:00:00', satiety_loss_per_hour: 60 }
  await tellCore({
    cat_food_bowl: { food: 0.6, capacity: 4 },
    wild_cat: { name: 'Socks', place_name: 'Yard', reaction: 'shy', ...fedLongAgo },
  })
  expect(text()).toMatch(/bowl food: 0\/4.*Socks · Yard · shy · satiety 0\/100.*\D1\.2 warmth/s)
  expect(view.findAll('.px-callout.tone-warn').map((one) => one.text())).toEqual([expect.stringContaining('pests')])
  expect(text()).not.toMatch(/Arrange|Owned property/)
})

test('the home tab opens when the backend omits the lists of decor and appliances', async () => {
  const { text, view, tellState } = await openAssets('home')
  const furniture_layout = { unit_id: '4-1', revision: 1, map_key: 'flat', room_keys: {} }
  const payload: Housing = { kind: 'rented', kind_display: 'Rented flat', daily_rent: 20, furniture_layout }
  await tellState({ part: 'role_housing', operation: 'replace', key: 'mei', payload })
  expect(text()).toMatch(/Rented flat.*No decor.*No appliances/s)
  expect(view.findAll('button:disabled').map((button) => button.text())).toEqual(['Arrange'])
})

test('the farm appears once its pens are loaded, and stays visible when its report fails to load', async () => {
  const { text, tiles, press, answers, tellState, tellCore, failures } = await openAssets('farm', {
    '/game/farm/report': refusal(400, 'No report.'),
  })
  const plots = ['1', '2'].map((plot_id) => ({ plot_id, visual_stage: 'fallow', crop: null }))
  const payload = { farm_place_id: STREET, owner_role_id: 'mei', plots, pens: [] }
  await tellState({ part: 'farm', operation: 'replace', key: STREET, payload })
  expect(text()).toContain('Only farmers')
  const empty = {
    heads: 0,
    capacity: 4,
    eggs: 0,
    animals: [],
    growth_days: 3,
    trough_days_left: 0,
    trough_feed: 0,
    unfed_days: 0,
  }
  await tellCore({ farm_pens: ['1', '2', '3'].map((pen_id) => ({ ...empty, pen_id, livestock: 'pig' })) })
  expect([text(), failures]).toEqual([expect.stringMatching(/No report\..*At own farm.*Plot 2.*Pig pen/s), []])
  const sales = { sales_income: 9, player_sales_income: 9, system_sales_income: 0, buyback_income: 0 }
  const totals = { ...sales, hourly_sales_income: null, work_hours: 0, produced_quantity: 3, sold_quantity: 3 }
  answers['/game/farm/report'] = () => ({ start_day: 1, end_day: 2, covered_days: 2, full_days: 0, totals })
  await press('Retry')
  expect(tiles()).toEqual(['$9', '—', '0.00', '3'])
})
