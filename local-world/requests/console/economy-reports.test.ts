/** The operators' reports tell the same story as the players' screens. */
import { afterAll, expect, test, vi } from 'vitest'
import * as Admin from '@/app/api/admin-records'
import type { MyBusinessPayload } from '@/app/api/business-records'
import type { RoleChanges } from '@/app/api/dossier'
import type { MarketSnapshot } from '@/app/api/goods-market'
import type { HousingAppPayload, JobsAppPayload } from '@/app/api/phone-records'
import { startCity } from '../../city'
import { DAY } from '../../ground/game-time'
import { businessReport } from '../../state/console/business-report'
import { jobsReport } from '../../state/console/jobs-report'
import { sum } from '../../state/console/sums'
import { forgetOldLines } from '../../state/money/ledger'
import { newResident, register } from '../../visitor'

vi.setConfig({ testTimeout: 60_000 })
const email = 'boss@example.org'
const { city, origin, close } = await startCity({ controls: true, operators: [email] })
const { controls } = city
const world = controls.memory.worlds.liu_an!
// The tests look at liu_an alone, so the other world stands still.
controls.memory.worlds.willow_quay!.paused = true
afterAll(close)

const boss = await register(origin, controls, email)
const player = await register(origin, controls, 'ann@example.org')
const role = (await player.ask<{ role_id: string }>('POST', '/role/create', newResident(world.id))).body.role_id
for (let day = 2; day < 6; day += 1) controls.until('07:40')
controls.until('23:30') // on day 6, after the shops have closed their books
/**
 * Has to agree with the days that pass above; many expected figures are derived from it.
 */
const TODAY = 6

const ask = <Body>(path: string, query: string) => boss.ask<Body>('GET', `/admin/${path}?world_id=${world.id}&${query}`)
/**
 * Seven days is the one period that the census, ledger and job reports all offer, so it can serve
 * as the default.
 */
const report = async <Body>(path: string, query = 'days=7') => (await ask<Body>(path, query)).body
/**
 * What a resident sees in the game. The player asks for their own role, and the operator asks for
 * everybody else's.
 */
const seen = async <Body>(path: string, more = '', who = role) =>
  (await (who === role ? player : boss).ask<Body>('GET', `/game/${path}?role_id=${who}${more}`)).body
/**
 * Taken once, after the clock has been moved, so it still includes the player's resident after the
 * last test has removed it.
 */
const everybody = Object.values(world.residents)

test("the money report's totals equal the cash of all residents", async () => {
  const { totals, economy, richest, ...lists } = await report<Admin.MoneyReport>('money')
  // The world is younger than the seven days asked for, so the window holds its whole history.
  // Only then can the money that flowed in, less the money that flowed out, equal what residents
  // hold now.
  const purses = sum(everybody, ({ money }) => money)
  expect([totals.system_net_injection, economy?.role_cash_total]).toEqual([purses, purses])
  expect(sum(lists.system_accounts, ({ net }) => net)).toBe(purses)
  expect(sum(lists.daily, (day) => day.injection - day.absorption)).toBe(purses)
  // Here amounts are added up whatever their direction, so the sum is the volume and not the net
  // amount.
  expect(sum(lists.flow_matrix, ({ amount }) => amount)).toBe(totals.cash_volume)
  expect(richest[0]!.money).toBe(Math.max(...everybody.map(({ money }) => money)))
  // The newcomer owes the bank 100, has lent 40, and has borrowed 25 and paid them back.
  expect(lists.kinds.find(({ kind }) => kind === 'friend_loan')).toMatchObject({ rows: 2, quantity: 65 })
  // The 165 are 100 from the bank plus the two loans between friends, 40 and 25; of these only the
  // 25 have been settled.
  expect(totals).toMatchObject({ debt_incurred: 165, debt_settled: 25 })
})

test("a job's income in the report equals the wages in its holders' day summaries", async () => {
  const { jobs, daily, ...window } = await report<Admin.JobsReport>('jobs/report')
  // The job report ends yesterday, on day 5, and the world has five full days to offer, although
  // seven were asked for.
  expect(window).toMatchObject({ end_day: TODAY - 1, covered_days: TODAY - 1, resident_roles: everybody.length })
  const posting = 'job:service.cashier'
  // The list of people is told the end day, so that its pages belong to the same period as the
  // report.
  const query = `days=7&end_day=${TODAY - 1}&posting=${posting}&offset=0`
  const { items } = await report<Admin.JobPeoplePage>('jobs/report/people', `${query}&limit=25`)
  expect(items).toHaveLength(2)
  for (const { role_id, amounts } of items) {
    const { summaries } = await seen<RoleChanges>('role-changes', '&days=7', role_id)
    // The player's screens include today and the report does not, so today's summary has to be
    // left out.
    const before = summaries.filter(({ day_number }) => day_number < TODAY)
    expect(amounts.income).toBe(sum(before, ({ summary }) => summary.work?.salary_delta ?? 0))
  }
  const income = sum(items, ({ amounts }) => amounts.income)
  // The same wages are reached in three ways: by holder, by job and by day. Days before the world
  // began have no income at all, which counts as 0 in the last sum.
  expect(jobs.find(({ posting_id }) => posting_id === posting)?.amounts?.income).toBe(income)
  expect(sum(daily, (day) => day.income?.[posting] ?? 0)).toBe(income)
  const farmers = jobs.find(({ posting_id }) => posting_id === 'job:agriculture.farmer')
  expect(farmers).toMatchObject({ period_roles: 2, amounts: { income: 0 } }) // a harvest is no wage
  // Seven days that end on day 5 start on day -1. The world did not exist then, so the income is
  // null and not 0.
  expect(daily[0]).toEqual({ day_number: -1, income: null, complete: false })
  // Jobs that nobody holds have to be listed too, as long as they have vacancies.
  expect(jobs.some(({ employed, vacancies }) => !employed && vacancies)).toBe(true)
  // One of two people fits on the page, so there must be more to fetch.
  expect(await report('jobs/report/people', `${query}&limit=1`)).toEqual({ items: [items[0]], has_more: true })
})

test("a restaurant's figures are the same for its owner, in the shop list and in the food report", async () => {
  const { businesses } = (await seen<{ payload: MyBusinessPayload }>('phone/my-business')).payload
  const own = businesses.find((one) => one.kind === 'restaurant')!
  const { items } = await report<Admin.BusinessShopPage>('business/shops', 'kind=restaurant&limit=50')
  const listed = items.find(({ owner_role_id }) => owner_role_id === role)!
  // Matching arrays must have the same length, so a day that only one side lists fails here, while
  // further fields in the shop list are ignored.
  expect(listed.daily_summaries).toMatchObject(
    own.daily_summaries.map(({ day_number, revenue, net_profit }) => ({ day_number, revenue, net_profit })),
  )

  const food = await report<Admin.FoodReport>('food')
  const row = food.restaurants.find(({ owner_role_id }) => owner_role_id === role)!
  // One dish has run out, which is why the cover is 0 days.
  expect(row).toMatchObject({
    revenue: own.totals_7d.revenue,
    operating_profit: own.totals_7d.net_profit,
    orders: own.detail.totals_7d.orders_served,
    stockout_menu_items: 1,
    minimum_days_cover: 0,
  })
  expect(row.menu.map(({ orders }) => orders)).toEqual(own.detail.menu.map(({ sold_7d }) => sold_7d))
  // Holds because each dish has kept its price during the window; sales at an earlier price would
  // make the product differ from the revenue.
  expect(row.menu.map(({ revenue }) => revenue)).toEqual(own.detail.menu.map((dish) => dish.sold_7d * dish.price))
  expect(sum(food.daily, (day) => day.restaurant_operating_profit)).toBe(food.totals.operating_profit)
  expect(sum(food.channels, ({ servings }) => servings)).toBe(food.totals.servings)

  // The business report ends yesterday.
  const { current, daily } = await report<Admin.BusinessReport>('business')
  // Takes all restaurants from the one page fetched above, so the sum is complete only while there
  // are no more than 50 of them.
  const booked = items.flatMap((shop) => shop.daily_summaries.filter(({ day_number }) => day_number < TODAY))
  const ofTheCity = sum(daily, (day) => day.business_orders?.restaurant?.system_revenue ?? 0)
  // Without orders served by the city itself, the next comparison would not notice if they were
  // left out.
  expect(ofTheCity).toBeGreaterThan(0)
  // Receipts of the restaurant row are those of the residents' shops plus those of the city.
  expect(current.amounts[0]).toMatchObject({ receipts: sum(booked, ({ revenue }) => revenue) + ofTheCity })
})

test('people named in gym and restaurant reports can be looked up; a workshop is reported as making losses', async () => {
  const detailOf = async (kind: string) => {
    // Takes the first shop of the kind, so the world must have at least one gym and one workshop.
    const [shop] = (await report<Admin.BusinessShopPage>('business/shops', `kind=${kind}&limit=50`)).items
    return report<Admin.BusinessShopDetail>('business/shop', `instance_id=${shop!.instance_id}`)
  }
  expect((await detailOf('workshop')).business.loss_status).not.toBe('normal')

  const [member] = (await detailOf('gym')).gym_roster!.members
  const [pack] = member!.lesson_packs
  const staff = (await report<Admin.FoodReport>('food')).restaurants.flatMap(({ employees }) => employees)
  // A gym member, the coach of a lesson pack and all restaurant staff: each id must lead to a
  // resident with the same name and a log that can be opened.
  for (const { role_id, name } of [member!, { role_id: pack!.coach_role_id, name: pack!.coach_name }, ...staff]) {
    expect(await report(`roles/${role_id}/state`)).toMatchObject({ role_id, name })
    expect((await ask(`roles/${role_id}/decision-logs`, '')).status).toBe(200)
  }
})

test('in a world that is over 100 days old, reports on 30 days cover all of them', () => {
  // A copy, because the clock and the ledger are changed here and the other tests still need
  // theirs.
  const old = structuredClone(world)
  old.time += 100 * DAY
  // Drops old ledger lines. Enough must remain for 60 days, as the business report compares its 30
  // days with the 30 before them.
  forgetOldLines(old)
  const { current, previous } = businessReport(old, 30)
  expect([current.covered_days, previous.covered_days, jobsReport(old, 30).full_days]).toEqual([30, 30, 30])
})

test("the console's market prices and stock match the players' market", async () => {
  const { rows } = await seen<MarketSnapshot>('market')
  const { prices } = (await report<Admin.ItemCensusReport>('items/census')).market!
  // Goods without a supermarket history get null for their stock, just as in the players' rows.
  // The filter leaves out goods that are neither stocked nor vary in price, since the census does
  // not list them.
  expect(prices.map((row) => [row.key, row.unit_price, row.supermarket_history?.at(-1)?.stock ?? null])).toEqual(
    rows
      .filter(({ stocked, pricing }) => stocked || pricing !== 'fixed')
      .map((row) => [row.key, row.unit_price, row.supermarket_stock]),
  )
  // The last point of each history is left out of the comparison.
  expect(prices[0]!.price_history.slice(0, -1)).toEqual(rows[0]!.price_history.slice(0, -1))

  // A market screen shows only what its own resident carries, so the city's total needs one
  // request per resident.
  const inBags = await Promise.all(everybody.map(({ id }) => seen<MarketSnapshot>('market', '', id)))
  expect(prices[0]!.holdings_history!.at(-1)).toMatchObject({
    carried: sum(inBags, (market) => market.rows[0]!.hand_quantity),
    stall: rows[0]!.stall_quantity,
  })
})

test("job vacancies and homes for sale in the console match those on a player's phone", async () => {
  const { listings } = (await seen<{ payload: JobsAppPayload }>('phone/apps/jobs')).payload
  // An opening with 1 of 3 places filled adds 2 vacancies; one without a maximum adds none.
  const free = listings.map(({ listing_id, openings }) => ({
    posting_id: listing_id,
    vacancies: sum(openings, ({ filled, max_openings }) => (max_openings === null ? 0 : max_openings - filled)),
  }))
  const { jobs } = await report<Admin.JobsReport>('jobs/report')
  // The report may list more postings than the phone does, but each one on the phone must be there
  // with the same number.
  expect(jobs).toEqual(expect.arrayContaining(free.map((posting) => expect.objectContaining(posting))))

  const homes = (await seen<{ payload: HousingAppPayload }>('phone/apps/housing')).payload
  expect((await report<Admin.CityCensusReport>('city')).snapshot!.payload).toMatchObject({
    employment: { known_vacancy_count: sum(free, ({ vacancies }) => vacancies) },
    housing: { available_market_unit_count: homes.market_count },
  })
})

test('a cooked dish can be traced back to the batches of its ingredients', async () => {
  // A thing with a "from" list was made of other things; the latest of them is traced.
  const dish = world.ledger.things.findLast(({ from }) => from)!
  const { levels, truncated } = await report<Admin.ItemLineage>('items/lineage', `batch_id=batch_${dish.id}`)
  expect(truncated).toBe(false)
  // The first level is the dish itself, and the second has one batch for each ingredient.
  expect(levels.map(({ batches }) => batches.length)).toEqual([1, dish.from!.length])
  for (const { rows } of levels[1]!.batches) expect(rows.map(({ kind_label }) => kind_label)).toContain('下锅')
  expect(await report('items/lineage', 'batch_id=none')).toMatchObject({ found: false })

  const { totals, sources, daily } = await report<Admin.ItemLedgerReport>('items')
  // Every thing ever made falls within the seven days, so the rows can be compared with the whole
  // ledger.
  expect(totals.rows).toBe(world.ledger.things.length)
  expect(sum(sources, ({ quantity }) => quantity)).toBe(sum(daily, ({ minted }) => minted))
})

test("today's census counts recent events; yesterday's census no longer changes", async () => {
  const census = async (day: number) =>
    (await report<Admin.CityCensusReport>('city', `days=30&day_number=${day}`)).snapshot!
  // Read before today's events, to be compared with a second reading after them.
  const yesterday = await census(TODAY - 1)
  for (const content of ['你好', '在吗']) await player.ask('POST', '/game/player/message', { role_id: role, content })
  controls.befall(role, 'homeless')
  const { payload, anomalies, sealed } = await census(TODAY)
  expect(sealed).toBe(false)
  // Two messages come from one role, so roles and messages must be counted separately.
  expect(payload.player_activity).toMatchObject({ affected_role_count: 1, message_count: 2 })
  expect(anomalies.map(({ code }) => code)).toContain('homeless')
  expect(payload.mobility?.cross_district_trip_count).toBeGreaterThan(0)
  expect(payload.role_interaction?.unique_role_pair_count).toBeGreaterThan(0)
  // Today's messages and the lost home must not show up in yesterday's figures.
  expect(await census(TODAY - 1)).toEqual({ ...yesterday, sealed: true })
})

// The first two ask for a period that the report does not offer: 14 days of ledger, 3 days of
// census. The others are well formed but name something that does not exist.
test.each([
  ['money', 'days=14', 422],
  ['business', 'days=3', 422],
  ['city', 'days=30&day_number=99', 404],
  ['business/shop', 'instance_id=gone', 404],
])('the report request %s?%s is refused', async (path, query, status) =>
  expect((await ask(path, query)).status).toBe(status),
)

// Has to stay last, since it deletes the resident whose restaurant the tests above look at.
test("a restaurant's past takings stay when its owner leaves", async () => {
  async function takings() {
    const { restaurants, daily } = await report<Admin.FoodReport>('food')
    // The restaurant is found by its owner's id, so the row must keep that id after the owner has
    // gone.
    const { is_closed, owner_name, revenue, operating_profit } = restaurants.find((one) => one.owner_role_id === role)!
    const row = { is_closed, owner_name, revenue, operating_profit }
    return { row, untilYesterday: daily.slice(0, TODAY - 2).map((day) => day.restaurant_operating_profit) }
  }
  const before = await takings()
  await player.ask('POST', `/role/${role}/delete`, { name_confirmation: world.residents[role]!.name })
  controls.step(180_000)
  expect(world.residents).not.toHaveProperty(role)
  // Being closed is the only change allowed; the owner's name and the takings must remain.
  expect(await takings()).toEqual({ ...before, row: { ...before.row, is_closed: true } })
})
