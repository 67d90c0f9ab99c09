/*
 * Checks two things that a player sees: how a resident answers requests to declutter, and whether
 * the books of its businesses agree with the money ledger. `moveIn` creates a new guest and
 * resident for each case, but all of them live in one city with one clock. The tests move that
 * clock through `controls`, then compare the answers to requests with the resident in memory.
 */
import { afterAll, expect, test, vi } from 'vitest'
import type { BusinessKind, GroceryTrade, GroceryTradePage, MyBusinessPayload } from '@/app/api/business-records'
import type { FarmReport } from '@/app/api/dossier'
import type { DeclutterQuota, PlayerConversation } from '@/app/api/player'
import { SHOPS } from '../../catalogue/businesses/shops'
import { startCity } from '../../city'
import { linesOf, sumOf } from '../../state/money/ledger-lines'
import { newResident, visitAsGuest } from '../../visitor'

const { city, origin, close } = await startCity({ controls: true })
const { controls } = city
const world = controls.memory.worlds.willow_quay!
afterAll(close)
// These tests play through hours or days of city life, so they get a minute each.
vi.setConfig({ testTimeout: 60_000 })

/**
 * Moves a new resident in and returns it together with the requests that the tests make for it.
 * The background replaces the one in the default tags; the other tags stay.
 */
async function moveIn(background = 'coast') {
  const { ask } = await visitAsGuest(origin)
  const wish = newResident(world.id)
  const created = await ask<{ role_id: string }>('POST', '/role/create', {
    ...wish,
    tags: { ...wish.tags, background },
  })
  const role = created.body.role_id
  const get = <Body>(path: string, more = '') => ask<Body>('GET', `${path}?role_id=${role}${more}`)
  return {
    role,
    get,
    me: world.residents[role]!,
    business: (more = '') => get<{ version: string; payload: MyBusinessPayload }>('/game/phone/my-business', more),
    declutter: async (kind: string, target_ids: unknown[]) =>
      (await ask('POST', '/game/player/declutter', { role_id: role, kind, target_ids })).status,
    // Undefined as long as the resident hasn't answered any request.
    lastAnswer: () => controls.snapshotFor(role).viewer.core.player_declutter!.recent?.at(-1),
  }
}

/**
 * Rounds to one decimal, because adding fractions leaves small errors: 0.1 + 0.2 gives
 * 0.30000000000000004, which becomes 0.3 here.
 */
const sum = (numbers: number[]) => Math.round(numbers.reduce((a, b) => a + b, 0) * 10) / 10

test('invalid requests to declutter are rejected, and the resident declines every third valid one', async () => {
  const { me, get, declutter, lastAnswer, business } = await moveIn()
  // Things without an id are dropped, as they can't be named as targets.
  const garments = me.bag.flatMap(({ id }) => id ?? [])
  // In order: no target at all, something that isn't a garment in the bag, and the garment being
  // worn.
  const wrong = [[], ['kettle'], [me.wearing.id]].map((targets) => declutter('clothing', targets))
  expect(await Promise.all(wrong)).toEqual([422, 400, 400])

  expect(await declutter('clothing', garments.slice(0, 2))).toBe(200)
  // The first request is still waiting for its answer, so a second one conflicts with it, even for
  // another kind of thing.
  expect([await declutter('song', ['kettle']), lastAnswer()]).toEqual([409, undefined])
  // One of the two garments disappears between the request and the answer. It has to be counted as
  // skipped, and the other one still has to go.
  me.bag = me.bag.filter(({ id }) => id !== garments[1])
  controls.step(20_000)
  expect(lastAnswer()).toMatchObject({ outcome: 'accepted', removed_count: 1, skipped_count: 1 })
  expect(me.bag.some(({ id }) => id === garments[0])).toBe(false)

  await declutter('drink', ['plum_rain'])
  controls.step(40_000)
  // The refund in the answer must also be in the ledger, once.
  expect([lastAnswer()?.cash_refund, sumOf(linesOf(world, me), 'declutter_refund')]).toEqual([2, 2])
  // The third valid request, after clothing and drink, so it is declined and the recipe stays on
  // the menu. The drink from the second request is gone.
  await declutter('recipe', ['golden_rice'])
  controls.step(20_000)
  const { signature_drinks, signature_dishes } = (await business()).body.payload
  expect([lastAnswer()?.outcome, signature_drinks, signature_dishes[1]?.recipe_id]).toEqual([
    'declined',
    [],
    'golden_rice',
  ])

  // The three valid requests have used up the day, hence 429 and not the 409 of a pending request.
  expect(await declutter('song', ['kettle'])).toBe(429)
  expect((await get<DeclutterQuota>('/game/player/declutter-quota')).body.requests_left_today).toBe(0)
  const { declutter_requests } = (await get<PlayerConversation>('/game/player/conversation', '&limit=20')).body
  // The conversation lists the newest request first.
  expect(declutter_requests.map(({ kind }) => kind)).toEqual(['recipe', 'drink', 'clothing'])
})

test('a new dish is on the menu from the next day on, and has no sales before that', async () => {
  const { role, business } = await moveIn()
  controls.giveShop(role, 'restaurant')
  controls.until('20:00')
  controls.write(role, 'dish')
  const cake = async () =>
    (await business()).body.payload.signature_dishes.find(({ dish_name }) => dish_name === 'Cloud Cake')
  expect(await cake()).toMatchObject({ listed: false, sold_7d: 0 })
  // Passes 23:30 today and 23:20 tomorrow, then ends at 23:30 tomorrow, when the dish has been on
  // the menu for a day.
  for (const time of ['23:30', '23:20', '23:30']) controls.until(time)
  expect(await cake()).toMatchObject({ listed: true, sold_7d: expect.toSatisfy((sold: number) => sold > 0) })
})

test("the books of all eight shops and of the farm match the owner's transactions", async () => {
  // The village background brings a farm. The second farmer is there to check at the end that each
  // one sees its own.
  const { role, me, get, business } = await moveIn('village')
  const other = await moveIn('village')
  for (const kind of Object.keys(SHOPS) as BusinessKind[]) controls.giveShop(role, kind)
  // Three mornings later the shops and the farm have something in their books.
  for (let day = 0; day < 3; day += 1) controls.until('07:00')

  const { version, payload } = (await business()).body
  expect((await business(`&known_version=${version}`)).status).toBe(304)
  // The resident owns a shop of each kind, so none is left to open.
  expect([payload.businesses.length, payload.openable, payload.coaching?.students.length]).toEqual([8, [], 8])
  const lines = linesOf(world, me)
  for (const shop of payload.businesses) {
    const { revenue, net_profit } = shop.totals_7d
    // The ledger marks each line of a shop with a party such as `shop:gym`, so their sum is that
    // shop's profit. The second argument names the shop if the check fails.
    expect(net_profit, shop.kind).toBe(sumOf(lines.filter(({ party }) => party === `shop:${shop.kind}`)))
    expect(sum(shop.daily_summaries.map((day) => day.revenue))).toBe(revenue)
    if (shop.kind === 'restaurant') {
      // Each serving sold must be counted under exactly one dish of the menu.
      expect(sum(shop.detail.menu.map(({ sold_7d }) => sold_7d))).toBe(shop.detail.totals_7d.orders_served)
    }
    if (shop.kind === 'gym') {
      const { entry_revenue, membership_revenue, lesson_revenue } = shop.detail.totals_7d
      // The three sources must cover the whole revenue, with nothing counted twice.
      expect(entry_revenue + membership_revenue + lesson_revenue).toBe(revenue)
    }
  }

  const trades: GroceryTrade[] = []
  // Follows the cursor through all pages. An answer without a cursor gives null, which ends the
  // loop.
  for (let before: string | null = ''; before !== null;) {
    const page: GroceryTradePage = (
      await get<GroceryTradePage>('/game/business/grocery/trades', `&before_datetime=${before}`)
    ).body
    trades.push(...page.trades)
    before = page.next_before_datetime ?? null
  }
  const total = (way: string) => sum(trades.flatMap(({ direction, amount }) => (direction === way ? amount : [])))
  const grocery = payload.businesses.find(({ kind }) => kind === 'grocery')!.totals_7d
  // A trade missing or repeated between two pages would make these totals differ from the shop's.
  expect([total('sold'), total('bought')]).toEqual([grocery.revenue, grocery.supply_cost])

  const { totals } = (await get<FarmReport>('/game/farm/report')).body
  // Crops and livestock are separate kinds in the ledger but one sum in the farm report.
  expect(totals?.sales_income).toBe(sumOf(lines, 'crop_sale', 'livestock_sale'))
  expect(totals?.work_hours).toBeGreaterThan(0)
  for (const farmer of [role, other.role]) expect(controls.snapshotFor(farmer).viewer.farm?.owner_role_id).toBe(farmer)
})
