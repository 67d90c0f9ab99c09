/**
 * Tests the pages with a backend that is slow, fails, or answers out of order. The reports are those of a young local
 * city.
 */
import { describe, expect, test, vi } from 'vitest'
import { openConsole } from '@/admin/testing/open-console'
import { newWorld } from '../../../local-world/life/new-city'
import { businessReport } from '../../../local-world/state/console/business-report'
import { cityReport } from '../../../local-world/state/console/city-report'
import { foodReport } from '../../../local-world/state/console/food-report'
import { itemCensus } from '../../../local-world/state/console/item-census'
import { itemLedger, itemLineage } from '../../../local-world/state/console/item-ledger'
import { jobPeople, jobsReport } from '../../../local-world/state/console/jobs-report'
import { moneyReport } from '../../../local-world/state/console/money-report'
import { savedNow, shopDetail, shopRow, shopsIn } from '../../../local-world/state/console/shop-list'
import { aBusinessReport, aMarket, aPriceRow, aRestaurant } from './testing/report-fixtures'
import { smallWorld } from './testing/small-world'

vi.setConfig({ testTimeout: 60_000 })

/**
 * Built once and shared by the whole file. The tests alter copies of its reports, never the world
 * itself, so their order does not matter.
 */
const world = smallWorld()
/**
 * A world in which nothing has happened yet, for the empty states.
 */
const unsettled = newWorld('w1', '新城', 'zh')

type Console = Awaited<ReturnType<typeof openConsole>>
const rowsOf = ({ view }: Console, table: string) => view.findAll(`table[aria-label="${table}"] tbody tr`)
const drawerOf = ({ view }: Console) => view.find('[role=dialog]')

/**
 * Opens a row with the Enter key instead of a click, so the keyboard access of the tables is
 * checked along the way. The row must exist, or the call fails.
 */
async function openRow(desk: Console, table: string, index = 0) {
  await rowsOf(desk, table)[index]!.trigger('keydown', { key: 'Enter' })
  await desk.settle()
}

// prettier-ignore
describe.each([
  ['city', '/admin/city', (of = world) => cityReport(of, 30, null), '正在读取城市普查…', '城市普查读取失败', '城市地理', '还没有城市普查'],
  ['money', '/admin/money', (of = world) => moneyReport(of, 3), '正在读取资金账本…', '资金账本读取失败', '系统净注入', '没有资金流水'],
  ['items', '/admin/items', (of = world) => itemLedger(of, 3), '正在读取物品账本…', '物品账本读取失败', '铸造件数', '没有物品流水'],
  ['items', '/admin/items/census', (of = world) => itemCensus(of, 7), '正在读取普查…', '普查读取失败', '异常品种', '还没有行情'],
  ['business', '/admin/business', (of = world) => businessReport(of, 7), '正在读取经营日账…', '经营数据读取失败', '八类经营现金收款', '尚无完整游戏日'],
  ['food', '/admin/food', (of = world) => foodReport(of, 14), '正在汇总餐饮日账…', '餐饮数据读取失败', '餐厅账本', '还没有餐饮结构化数据'],
  ['jobs', '/admin/jobs/report', (of = world) => jobsReport(of, 7), '正在读取职业日账…', '职业报表读取失败', '职业详情', '等待首批职业数据'],
])('the %s page, loaded from %s', (page, path, report, reading, failed, filled, empty) => {
  // Runs once for each request in the table above. The items page makes two requests, so it
  // appears twice, and each part must cope with its own failure.
  test('shows a loading message, then the error; a retry shows the report', async () => {
    const desk = await openConsole(`/admin/${page}`)
    expect(desk.text()).toContain(reading)
    await desk.fail(path, '库连不上')
    // The heading and the backend's message may or may not be separated by a space, depending on
    // the markup.
    expect(desk.text()).toMatch(new RegExp(`${failed} ?库连不上`))
    expect(desk.text()).not.toContain(reading)
    await desk.press('重新读取')
    // Exactly two requests: the failed one and the retry. More would mean that the page also
    // reloads by itself.
    expect(desk.asked(path)).toHaveLength(2)
    await desk.answer(path, report())
    expect(desk.text()).toContain(filled)
    // Finds failure texts that were left standing, and missing values that were printed as words.
    expect(desk.text()).not.toMatch(/失败|NaN|undefined|null/)
    expect(desk.faults).toEqual([])
  })

  test('shows a new world as empty, and ignores a late answer for the previous world', async () => {
    const desk = await openConsole(`/admin/${page}`)
    await desk.go(`/admin/${page}?world=w2`)
    // The first request is still open at this point. The query shows that the answer went to the
    // request for the new world.
    expect((await desk.answer(path, report(unsettled))).query.world_id).toBe('w2')
    // The full report for the previous world arrives last. If the page accepted it, the empty
    // state checked below would disappear.
    await desk.reply(desk.asked(path)[0]!, report())
    expect(desk.text()).toContain(empty)
    expect(desk.text()).not.toMatch(/NaN|undefined|null/)
    expect(desk.faults).toEqual([])
  })
})

describe('problems in a report are highlighted', () => {
  const [city, money, items] = [cityReport(world, 30, null)!, moneyReport(world, 3), itemLedger(world, 3)]
  const [food, jobs] = [foodReport(world, 14), jobsReport(world, 7)]
  // Replaces single fields of the snapshot and keeps the rest of a real report.
  const census = (changes: object) => ({ ...city, snapshot: { ...city.snapshot, ...changes } })
  // The window starts on day 3 but its data only on day 6, so days 3 to 5 must be reported as
  // archived.
  const window = { start_day: 3, end_day: 9, coverage_start_day: 6 }
  // One account with a positive and one with a negative net. The warning is expected on the +9,
  // and as both flows are zero, it must follow from the net figure.
  const pumping = [9, -7].map((net) => ({ account: `${net}`, label: '', outflow: 0, inflow: 0, net }))
  // A ratio of 0.59 must be shown as 59%, with a warning.
  const slack = { ...jobs.jobs[0], amounts: { ...jobs.jobs[0]!.amounts, performance_ratio: 0.59 } }

  // prettier-ignore
  test.each([
    ['city', 'an anomaly in the census', 'city', census({ anomalies: [{ code: 'beds', message: '床不够' }] }), '[data-tone=danger]', /普查异常 1 项.*床不够/s],
    ['city', 'residents without a home', 'city', census({ payload: { housing: { homeless_resident_count: 2 } } }), '[data-tone=warn]', /无房\s*2/],
    ['money', 'days whose data has been archived', 'money', { ...money, window, data_available: false }, '[data-tone=warn]', /第 3–5 日已归档/],
    ['money', 'a system account that pays out more than it receives', 'money', { ...money, system_accounts: pumping }, 'td.text-warn', /^\+9元$/],
    ['items', 'days whose data has been archived', 'items', { ...items, window }, '[data-tone=warn]', /第 3–5 日已归档/],
    ['business', 'days without data', 'business', aBusinessReport([null, [5, 0]]), '[data-tone=warn]', /本期覆盖 1\/.*上期覆盖 0\//],
    ['food', 'too few meals per resident', 'food', { ...food, totals: { ...food.totals, servings_per_role_day: 1.49 } }, '[data-tone=warn]', /1\.49/],
    ['food', 'unpaid wages', 'food', { ...food, totals: { ...food.totals, wages_owed: 8 } }, 'dd.text-danger', /^-8元$/],
    ['jobs', 'a job with low performance', 'jobs/report', { ...jobs, jobs: [slack] }, 'td.text-warn', /^59%/],
  ])('the %s page: %s', async (page, _, path, report, mark, text) => {
    const desk = await openConsole(`/admin/${page}`)
    await desk.answer(`/admin/${path}`, report)
    // Looks up the first element with the given mark and fails if there is none, so the text and
    // its highlighting are checked together.
    expect(desk.view.get(`main ${mark}`).text()).toMatch(text)
  })
})

describe('table rows show the values of their records', () => {
  const city = cityReport(world, 30, null)!
  // Gives each column a different number, so that two swapped columns cannot go unnoticed.
  const cityDay = {
    ...city.daily.at(-1)!,
    population: 11,
    employed_count: 12,
    homeless_count: 13,
    farming_harvest_item_count: 14,
    fishing_catch_item_count: 15,
    completed_trip_count: 16,
    role_interaction_count: 17,
    player_action_count: 18,
    anomaly_count: 19,
  }
  const census = itemCensus(world, 7)
  const flow = { template_id: 'fish', name: '鱼', produced: 1, consumed: 2, shop_supplied: 3, eatery_supplied: 4 }
  // The expected cells follow from these figures: a price that goes from 2 to 4 is +100%, the
  // holdings are 1 + 2 + 3 + 21 + 3 = 30, a demand of 2 a day makes that last 15 days, and 5
  // delivered minus 8 sold is −3. The null entries are a first day without data.
  const egg = aPriceRow([2, 4], {
    supply_days: 6,
    supermarket_history: [null, { stock: 21, stocked_in: 5, sold: 8, adjusted: 0, real_stock: true }],
    holdings_history: [null, { carried: 1, stall: 2, kitchen: 3, supermarket: 21, other: 3, daily_demand: 2 }],
  })
  const jobs = jobsReport(world, 7)
  // The net is the outflow minus the inflow, 9 - 2 = 7, and is expected with a plus sign.
  const account = { account: 'bank', label: '银行', outflow: 9, inflow: 2, net: 7 }

  const posting = { ...jobs.jobs[0], title: '收银员', period_roles: 4, employed: 3, vacancies: 2 }

  // prettier-ignore
  test.each([
    ['city', 'days', 'city', { ...city, daily: [cityDay] }, '逐日', '第 2 日 未封账, 11, 12, 13, 14 / 15, 16, 17, 18, 19'],
    ['money', 'system accounts', 'money', { ...moneyReport(world, 3), system_accounts: [account] }, '谁在注水、谁在抽水', '银行, 9元, 2元, +7元'],
    ['items', 'produced and consumed items', 'items/census', { ...census, flows: [flow] }, '按品种的产耗', '鱼, 1, 2, 3, 4'],
    ['items', 'market prices', 'items/census', { ...census, market: aMarket(egg) }, '行情监控', '鸡蛋 超市货, , 4元, 2元, +100%, +100%, 正常, 6 天, 30, 15 天, 21, 5, 8, −3, , 单日大动'],
    ['jobs', 'jobs', 'jobs/report', { ...jobs, jobs: [posting] }, '每个职业，实际做了什么', '收银员 ↗本期 4 人有任职记录, 3 / 2, 104 元, 47% 2 次结算, 出勤 2 人日结账 0 单, 0 周期内去重'],
  ])('the %s page: the table of %s', async (page, _, path, report, table, said) => {
    const desk = await openConsole(`/admin/${page}`)
    await desk.answer(`/admin/${path}`, report)
    const first = said.split(', ')
    // Compares only the leading cells, so a case need not list the whole row or the rows after it.
    expect(desk.cells(table).slice(0, first.length)).toEqual(first)
  })
})

test('the city page keeps the selected day in its address, and ignores a late answer for another day', async () => {
  const desk = await openConsole('/admin/city?world=w2&day=abc')
  // The invalid day is dropped from the request, and the backend chooses the day.
  expect((await desk.answer('/admin/city', cityReport(world, 30, null))).query).toEqual({ world_id: 'w2', days: '30' })
  // The report shows the last day, so there is no later one to go to.
  expect(desk.button('后一日').element.disabled).toBe(true)
  await desk.press('前一日')
  // The step back from day 2 is written to the address, and the invalid value is gone.
  expect(desk.router.currentRoute.value.query).toEqual({ world: 'w2', day: '1' })
  // The first row of the table is day 2, the latest one. Selecting it leaves two requests open,
  // for day 1 and day 2.
  await openRow(desk, '逐日')
  const [, first, second] = desk.asked('/admin/city')
  expect([first!.query.day_number, second!.query.day_number]).toEqual(['1', '2'])
  await desk.reply(second!, cityReport(world, 30, 2))
  // Day 1 was asked for first but is answered last. Day 2 must remain selected.
  await desk.reply(first!, cityReport(world, 30, 1))
  expect(desk.view.get('tr.is-chosen').text()).toContain('第 2 日')
})

test('the money page shows the old figures while a new time window loads, and keeps the window in other worlds', async () => {
  const desk = await openConsole('/admin/money')
  await desk.answer('/admin/money', moneyReport(world, 3))
  await desk.press('刷新')
  expect((await desk.answer('/admin/money', moneyReport(world, 3))).query.days).toBe('3')
  // A refresh sends one more request for the same window, not several.
  expect(desk.asked('/admin/money')).toHaveLength(2)
  await desk.press('7 日')
  // The old figures stay visible, inside an element that is marked as busy.
  expect(desk.view.get('[aria-busy=true]').text()).toContain('系统净注入')
  // The other windows cannot be selected until the running load ends.
  expect(desk.button('当日').element.disabled).toBe(true)
  await desk.fail('/admin/money')
  // After a failure the old figures must go, because the page now stands for another window.
  expect(desk.text()).not.toContain('系统净注入')

  await desk.go('/admin/money?world=w2')
  // Changing the world keeps the 7 days.
  expect(desk.asked('/admin/money').at(-1)!.query).toEqual({ world_id: 'w2', days: '7' })
  await desk.go('/admin/city')
  await desk.go('/admin/money')
  // Leaving the page forgets the window, so it starts again with 3 days.
  expect(desk.asked('/admin/money').at(-1)!.query.days).toBe('3')
})

test('the drawer of an item batch never shows another batch, and can retry a failed load', async () => {
  const desk = await openConsole('/admin/items')
  const ledger = itemLedger(world, 3)
  // Finds a ledger line with another item than the first line, so the two drawers can be told
  // apart.
  const other = ledger.recent.findIndex(({ name }) => name !== ledger.recent[0]!.name)
  const lineageOf = (index: number) => itemLineage(world, ledger.recent[index]!.batch_id)
  // The census is the page's second request. Its failure must not affect the ledger or the drawer.
  await desk.fail('/admin/items/census')
  await desk.answer('/admin/items', ledger)

  await openRow(desk, '最近流水')
  await openRow(desk, '最近流水', other)
  // The answer for the first batch arrives while the second is open, so the drawer must keep
  // showing that it is loading.
  await desk.reply(desk.asked('/admin/items/lineage')[0]!, lineageOf(0))
  expect(drawerOf(desk).text()).toContain('正在追溯这批物品…')
  await desk.fail('/admin/items/lineage')
  // The retry button inside the drawer must ask for the second batch again, which the query below
  // confirms.
  await drawerOf(desk).get('[role=alert] button').trigger('click')
  const again = await desk.answer('/admin/items/lineage', { ...lineageOf(other), truncated: true })
  expect(again.query.batch_id).toBe(ledger.recent[other]!.batch_id)
  // A truncated lineage must say that the chain was not followed to its start.
  expect(drawerOf(desk).text()).toMatch(/本批.*链条没有追到底/s)

  await openRow(desk, '最近流水')
  // The first batch is selected again but not yet answered, so nothing of the second batch may
  // remain.
  expect(drawerOf(desk).text()).not.toContain('本批')
  expect(rowsOf(desk, '最近流水')[0]!.classes()).toContain('is-chosen')
  // The lineage of an unknown batch id stands for one whose records are no longer there.
  await desk.answer('/admin/items/lineage', itemLineage(world, 'archived'))
  expect(drawerOf(desk).text()).toContain('没有找到这个批次的流水')
})

test('the market monitor keeps its search in a new time window, and closes the drawer of a missing item', async () => {
  const desk = await openConsole('/admin/items')
  // One more item than the table shows before it is expanded.
  const goods = Array.from({ length: 21 }, (_, index) => aPriceRow([2, 2], { template_name: `货${index}` }))
  const censusOf = (prices: typeof goods) => ({ ...itemCensus(world, 7), market: aMarket(...prices) })
  await desk.answer('/admin/items/census', censusOf(goods))
  expect(rowsOf(desk, '行情监控')).toHaveLength(20)
  await desk.press('展开全部 21 种')
  expect(rowsOf(desk, '行情监控')).toHaveLength(21)

  // Matches only the first item, because the other names have another digit right after the
  // character, as in 货10.
  await desk.view.get('main input[type=search]').setValue('货0')
  await openRow(desk, '行情监控')
  expect(drawerOf(desk).text()).toContain('货0')
  await desk.press('14 日')
  await desk.answer('/admin/items/census', censusOf(goods.slice(1)))
  // The new census lacks the item. An empty result shows that the search text is still applied.
  expect(desk.text()).toContain('没有符合条件的品种')
  await desk.press('30 日')
  await desk.answer('/admin/items/census', censusOf(goods))
  // The item is back, but the drawer that closed when it was missing must not open again.
  expect(drawerOf(desk).exists()).toBe(false)
})

test('an unlimited or closed supermarket is labelled as such, instead of showing its stock', async () => {
  const desk = await openConsole('/admin/items')
  const held = { carried: 1, stall: 2, kitchen: 3, other: 4, daily_demand: 1 }
  // Two days that differ only in the supermarket's stock: unknown on the first, 5 on the second.
  const holdings_history = [null, 5].map((supermarket) => ({ ...held, supermarket }))
  const { market, ...census } = itemCensus(world, 7)
  // Keeps the real totals while the items are replaced, so the page has a total that it could show
  // by mistake.
  const { supermarket_totals } = market!
  const answer = (supermarket: typeof census.supermarket) =>
    desk.answer('/admin/items/census', {
      ...census,
      supermarket,
      market: { ...aMarket(aPriceRow([2, 2], { holdings_history })), supermarket_totals },
    })
  // An enabled supermarket without real stock counts as unlimited.
  await answer({ enabled: true, real_stock: false })
  expect(desk.text()).toMatch(/商店供货 ?无限供应/)
  await desk.press('14 日')
  // Real stock is now set but the supermarket is closed. Closing takes precedence, and the total
  // becomes a dash.
  await answer({ enabled: false, real_stock: true })
  expect(desk.text()).toMatch(/商店供货 ?关闭.*超市总库存 ?— ?系统超市已关闭/)
  const hints = rowsOf(desk, '行情监控')[0]!
    .findAll('td[title]')
    .map((cell) => cell.attributes('title'))
  expect(hints).toEqual(expect.arrayContaining([expect.stringContaining('角色身上 1'), '不进超市库存']))
  await openRow(desk, '行情监控')
  // Exactly one column chart is expected in the drawer while the supermarket is closed.
  expect(drawerOf(desk).findAll('.admin-column-chart [role=img]')).toHaveLength(1)
})

describe('the business page', () => {
  const gym = shopsIn(world).find(({ shop }) => shop.kind === 'gym')!
  // Claims that more shops follow, which the tests need to be able to press the button for the
  // next page.
  const gyms = { items: [shopRow(world, gym)], has_more: true, ...savedNow(world) }
  const SHOPS = '/admin/business/shops'

  async function openBusiness() {
    const desk = await openConsole('/admin/business')
    await desk.answer('/admin/business', businessReport(world, 7))
    return desk
  }

  test('compares two or three selected business kinds, in the order of their selection', async () => {
    const desk = await openBusiness()
    const box = (kind: string) => desk.view.get<HTMLInputElement>(`[aria-label=对比${kind}]`)
    const legend = () => desk.view.findAll('.chart-legend li').map((item) => item.text())
    await box('酒吧').setValue(true)
    // A single selected kind has nothing to be compared with, so the chart still shows the two
    // windows.
    expect(legend()).toEqual(['本期收款', '上期同期'])
    for (const kind of ['餐饮', '健身']) await box(kind).setValue(true)
    // Three kinds are selected, and a fourth can no longer be ticked.
    expect(box('家具').element.disabled).toBe(true)
    await desk.press('零售')
    // The tab of one kind shows that kind's windows and sets the selection aside without clearing
    // it.
    expect(legend()).toEqual(['本期收款', '上期同期'])
    await desk.press('全部经营')
    // The bar comes first because it was ticked first; in the order of the tabs it would follow
    // the other two.
    expect(legend()).toEqual(['酒吧', '餐饮', '健身'])
  })

  test('shows the shop orders of the day that was clicked in the chart', async () => {
    const desk = await openConsole('/admin/business')
    await desk.answer('/admin/business', aBusinessReport([null, null, null, [5, 0]]))
    // Before any click, the last day of the window is selected.
    expect(desk.text()).toContain('城市店铺成交 · 第 4 日')
    await desk.view.get('[aria-label^=D3]').trigger('click')
    // Day 3 belongs to the current window but has no record, so the page must say so instead of
    // showing zero orders.
    expect(desk.text()).toMatch(/城市店铺成交 · 第 3 日.*尚无已封日记录/)
  })

  test('marks a shop that makes a loss, and opens the details of every kind of shop', async () => {
    const desk = await openBusiness()
    const [row] = gyms.items
    const loss = { day_number: 1, revenue: 30, net_profit: -4, equipment_spend: 9 }
    // Overwrites the first ledger day of the gym with a loss of 4 and drops the other days.
    const losing = { ...row, daily_summaries: [{ ...row!.daily_summaries[0], ...loss }] }
    await desk.press('健身')
    await desk.answer(SHOPS, { ...gyms, items: [losing] })
    expect(rowsOf(desk, '当前店铺')[0]!.text()).toContain('记录内亏损')
    await desk.press('详情 →')
    await desk.answer('/admin/business/shop', shopDetail(world, gym))
    // These are the figures planted in the list row. The reply for the details was made from the
    // unchanged gym, so the drawer's ledger must come from the row.
    expect(desk.cells('逐日账目')).toEqual(['D1', '¥30', '¥-4', '¥9'])
    await desk.press('关闭')

    const shops = shopsIn(world)
    // Makes sure that the world has a shop of each of the eight kinds; otherwise the loop below
    // could skip one unnoticed.
    expect(new Set(shops.map(({ shop }) => shop.kind)).size).toBe(8)
    // The list still holds only the gym, but each reply describes another shop. This takes the
    // drawer through every kind without loading eight lists.
    for (const shop of shops) {
      await desk.press('详情 →')
      await desk.answer('/admin/business/shop', shopDetail(world, shop))
      // A gym has its own tab for members, where the other kinds show the state of the shop.
      await desk.press(shop.shop.kind === 'gym' ? '会员与履约' : '店内状态')
      expect(drawerOf(desk).text()).not.toMatch(/NaN|undefined/)
      await desk.press('关闭')
    }
    expect(desk.faults).toEqual([])
  })

  test('a refresh keeps the search and page number of the shop list; selecting another kind of shop resets both', async () => {
    const desk = await openBusiness()
    // Answers the open request for the shop list and returns what it asked for. A missing search
    // counts as an empty one.
    const asked = async () => {
      const { kind, query = '', offset } = (await desk.answer(SHOPS, gyms)).query
      return [kind, query, offset]
    }
    await desk.press('健身')
    expect(await asked()).toEqual(['gym', '', '0'])
    await desk.view.get('main input[type=search]').setValue(' 再来 ')
    await desk.view.get('main form').trigger('submit')
    // The search was typed with spaces around it, and they are removed before the request.
    expect(await asked()).toEqual(['gym', '再来', '0'])
    await desk.press('下一页')
    await desk.fail(SHOPS)
    expect(desk.text()).toContain('店铺列表读取失败')
    await desk.press('重新读取')
    // The second page starts at 50. The retry must repeat the failed page, not go back to the
    // first.
    expect(await asked()).toEqual(['gym', '再来', '50'])

    await desk.press('刷新')
    // The export is disabled while the report reloads, so no file can be made from figures that
    // are being replaced.
    expect(desk.button('导出 CSV').element.disabled).toBe(true)
    await desk.answer('/admin/business', businessReport(world, 7))
    // The shop list is loaded again after the report has arrived, with the same search and page.
    expect(desk.text()).toContain('正在读取店铺…')
    expect(await asked()).toEqual(['gym', '再来', '50'])
    await desk.press('14 日')
    await desk.answer('/admin/business', businessReport(world, 14))
    // Another time window keeps the search but returns to the first page.
    expect(await asked()).toEqual(['gym', '再来', '0'])
    await desk.press('酒吧')
    // Another kind of shop clears the search as well.
    expect(await asked()).toEqual(['bar', '', '0'])
  })

  test('keeps tab, search and comparison when the world changes; leaving the page resets them', async () => {
    const desk = await openBusiness()
    for (const kind of ['酒吧', '餐饮']) await desk.view.get(`[aria-label=对比${kind}]`).setValue(true)
    await desk.press('健身')
    await desk.answer(SHOPS, gyms)
    await desk.view.get('main input[type=search]').setValue('再来')
    await desk.view.get('main form').trigger('submit')
    await desk.answer(SHOPS, gyms)
    // Moves to the second page, so that the offset of 0 in the new world is a real reset and not
    // just the starting value.
    await desk.press('下一页')

    await desk.go('/admin/business?world=w2')
    await desk.answer('/admin/business', businessReport(world, 7))
    // Kind and search carry over to the other world, but a page number has no meaning in another
    // list.
    expect(desk.asked(SHOPS).at(-1)!.query).toMatchObject({ world_id: 'w2', kind: 'gym', query: '再来', offset: '0' })
    await desk.press('全部经营')
    // The two ticked kinds were kept, although the gym's tab did not show them.
    expect(desk.text()).toContain('已选 2/3 类')
    expect(desk.text()).not.toContain('当前店铺')

    await desk.go('/admin/city')
    await desk.go('/admin/business')
    await desk.answer('/admin/business', businessReport(world, 7))
    // After a visit to another page, the hint for an empty selection is back.
    expect(desk.text()).toContain('勾选 2–3 类叠加对比')
  })

  test("shows a failed load in a shop's drawer, and lists a gym's coaches even without a member list", async () => {
    const desk = await openBusiness()
    await desk.press('健身')
    await desk.answer(SHOPS, gyms)
    await desk.press('详情 →')
    await desk.fail('/admin/business/shop')
    expect(drawerOf(desk).text()).toContain('店铺详情暂不可用')
    // The error must replace the loading text, not appear beside it.
    expect(drawerOf(desk).text()).not.toContain('正在读取')
    await desk.press('重新读取')
    const { query } = await desk.answer('/admin/business/shop', { ...shopDetail(world, gym), gym_roster: null })
    // A shop is requested by its own id together with that of its owner.
    expect(query).toMatchObject({ instance_id: gym.id, owner_role_id: gym.me.id })
    await desk.press('会员与履约')
    // The coaches are part of the shop's state and not of the member list, so they are shown even
    // if that list was never saved.
    expect(drawerOf(desk).text()).toMatch(/会员名册尚未保存.*具备授课资格/s)

    const lesson_packs = [{ coach_role_id: 'r6', coach_name: '阿力', remaining: 3 }]
    const members = [{ role_id: 'r5', name: '小满', membership_expires_day: 9, lesson_packs }]
    // Closing and opening the drawer again sends a new request, which can then be answered with a
    // member list.
    await desk.press('关闭')
    await desk.press('详情 →')
    await desk.answer('/admin/business/shop', {
      ...shopDetail(world, gym),
      gym_roster: { snapshot_at: '2026-03-07T06:05:00Z', snapshot_day: 2, members },
    })
    await desk.press('会员与履约')
    expect(desk.cells('会员与课包')).toEqual(['小满', 'D9', '阿力 · 3 节'])
  })
})

test('a new food report selects its last day, and keeps the restaurant filter', async () => {
  const desk = await openConsole('/admin/food')
  // One restaurant with a profit, one that breaks even and one with a loss. Only the last belongs
  // under the loss filter, which therefore counts 1.
  const restaurants = [5, 0, -5].map((operating_profit) =>
    aRestaurant({ restaurant_instance_id: `${operating_profit}`, operating_profit }),
  )
  const report = foodReport(world, 14)
  const food = { ...report, restaurants, totals: { ...report.totals, wages_paid: 7, rent_paid: 8 } }
  const chosenDay = () => desk.view.get('.admin-column-chart [aria-pressed=true]').text()
  await desk.answer('/admin/food', food)
  // Selects the first day, so that the later jump to day 2 can only come from the new report.
  await desk.view.get('.admin-column-chart button').trigger('click')
  expect(chosenDay()).toBe('1日')
  await desk.press('亏损 1')
  await desk.press('7 日')
  await desk.answer('/admin/food', food)
  expect(chosenDay()).toBe('2日')
  // Wages and rent are positive in the report but shown as negative amounts, because they are
  // money paid out.
  expect(desk.text()).toMatch(/雇主工资实付 ?-7元.*租金 ?-8元.*游戏时间 第 2 日 12:00 · 现实/)
  // Only the restaurant with the loss is listed, so the filter has survived the new report. A row
  // without a highlighted amount would make the lookup fail.
  expect(rowsOf(desk, '餐厅账本').map((row) => row.get('b.text-danger').text())).toEqual(['-5元'])
})

test('the drawer of a dish returns to the restaurant if a new food report lacks the dish, and closes if it lacks both', async () => {
  const desk = await openConsole('/admin/food')
  const food = foodReport(world, 14)
  // The first restaurant is the one that needs no attention; the filter below must show exactly
  // the others.
  const [city, ...others] = food.restaurants
  await desk.answer('/admin/food', food)
  await desk.press(`需关注 ${others.length}`)
  await desk.go('/admin/food?world=w2')
  await desk.answer('/admin/food', food)
  // The filter still applies after the change of world.
  expect(rowsOf(desk, '餐厅账本')).toHaveLength(others.length)
  await desk.press(`全部 ${food.restaurants.length}`)
  await openRow(desk, '餐厅账本')
  expect(drawerOf(desk).text()).toMatch(/待处理订单 ?0.*可售菜单 ?\d+ \/ \d+.*当前雇员 ?\d+ 人/)
  await openRow(desk, '菜单明细')
  // The drawer now stands for the dish, one level below its restaurant.
  expect(drawerOf(desk).attributes('aria-label')).toBe(city!.menu[0]!.name)

  await desk.press('7 日')
  await desk.answer('/admin/food', { ...food, restaurants: [{ ...city, menu: [] }] })
  // The restaurant is still in the report but its menu is empty, so the drawer goes up one level.
  expect(drawerOf(desk).attributes('aria-label')).toBe(city!.restaurant_name)
  // At the restaurant's level there is nothing to go back to. The lookup throws if a button does
  // not exist.
  expect(() => desk.button('返回上一层')).toThrow('No button')
  await desk.press('30 日')
  await desk.answer('/admin/food', { ...food, restaurants: others })
  // The restaurant is missing from the report just answered, which closes the drawer. The next
  // report contains it again, and the drawer must stay closed.
  await desk.press('14 日')
  await desk.answer('/admin/food', food)
  expect(drawerOf(desk).exists()).toBe(false)
})

test('the job page lists the people of the selected job, which stays selected after a failed reload', async () => {
  const PEOPLE = '/admin/jobs/report/people'
  const desk = await openConsole('/admin/jobs')
  const report = jobsReport(world, 7)
  const [first, second] = report.jobs
  // The same people serve as the answer for both jobs, because the checks are about the requests
  // and the messages.
  const cashiers = { items: jobPeople(world, 'job:service.cashier', 7, 1), has_more: true }
  await desk.answer('/admin/jobs/report', report)
  // The report is there, but the people of the first job are still loading, and that keeps the
  // refresh button disabled.
  expect(desk.button('刷新').element.disabled).toBe(true)
  await desk.press(`${second!.title} ↗`)
  // Selecting another job makes refreshing possible again, even though the new job's people are
  // still being loaded.
  expect(desk.button('刷新').element.disabled).toBe(false)
  const [overtaken] = desk.asked(PEOPLE)
  // The window of 7 days ends with day 1, because day 2 is still in progress.
  expect(overtaken!.query).toMatchObject({ posting: first!.posting_id, days: '7', end_day: '1', limit: '25' })
  await desk.reply(overtaken!, cashiers)
  // The answer belongs to the first job, which is no longer selected, so the second job's list
  // must go on loading.
  expect(desk.text()).toContain('正在读取人员记录…')

  await desk.answer(PEOPLE, cashiers)
  await desk.press('下一页')
  await desk.fail(PEOPLE)
  expect(desk.text()).toMatch(/人员记录读取失败.*第 2 页/)
  await desk.press('重新读取')
  // The second page starts at 25, and the retry asks for it again.
  expect((await desk.answer(PEOPLE, cashiers)).query).toMatchObject({ posting: second!.posting_id, offset: '25' })

  await desk.press('今天')
  // This time the report itself fails. The selected job must outlast both the failure and the
  // retry.
  await desk.fail('/admin/jobs/report')
  await desk.press('重新读取')
  await desk.answer('/admin/jobs/report', jobsReport(world, 1))
  expect(desk.text()).toContain('今天仍在推进')
  // The window for today ends with the running day 2, unlike the longer one. The job is kept, but
  // the list starts again at its first page.
  expect(desk.asked(PEOPLE).at(-1)!.query).toMatchObject({ posting: second!.posting_id, end_day: '2', offset: '0' })
})
