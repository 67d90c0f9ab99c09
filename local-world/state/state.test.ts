/*
 * Plays a week in a real city with three newcomers and checks that money, items, stories, shops
 * and phones tell the same facts as the ledger. The week runs while the module loads, and the
 * tests then read the one world it leaves behind. Story entries are gathered in `told` each
 * morning, and `expectBalanced` compares a resident's belongings with the booked lines. The tests
 * at the end change the trader and the farmer and move the clock on, so they have to stay behind
 * those that rely on the finished week.
 */
import { afterAll, describe, expect, test, vi } from 'vitest'
import type { FinanceTransaction, RoleChanges } from '@/app/api/dossier'
import type { CommerceLine } from '@/game/core/story/receipt-records'
import { HOSPITAL, PRISON } from '../catalogue/places/places'
import { startCity } from '../city'
import { DAY, dayOf } from '../ground/game-time'
import type { KeptEntry, Resident } from '../memory'
import { DIMENSIONS } from '../texts/people/personality'
import { newResident, visitAsGuest } from '../visitor'
import { forgetOldLines, LEDGER_DAYS } from './money/ledger'
import { linesOf, onDay, sumOf } from './money/ledger-lines'
import { shopBooks } from './shops/shop-books'

const { city, origin, close } = await startCity({ controls: true })
const { controls } = city
const world = controls.memory.worlds.willow_quay!
afterAll(close)
vi.setConfig({ testTimeout: 60_000 })

/**
 * Creates a newcomer through the same requests that a client makes. `me` is the live resident from
 * the world's memory and not a copy, so later tests see what the week has done to it.
 */
async function moveIn(background: string, hobbies: string[]) {
  const { ask } = await visitAsGuest(origin)
  const wish = newResident(world.id)
  const tags = { ...wish.tags, background, hobbies }
  const role = (await ask<{ role_id: string }>('POST', '/role/create', { ...wish, tags })).body.role_id
  const get = async <Body>(path: string, more = '') => (await ask<Body>('GET', `${path}?role_id=${role}${more}`)).body
  return { role, get, me: world.residents[role]! }
}

/**
 * The hobbies are split into the first three, the next three and all the rest, so the three
 * newcomers together cover every option.
 */
const hobbies = Object.keys(DIMENSIONS.hobbies!.options)
const waiter = await moveIn('coast', hobbies.slice(0, 3))
const farmer = await moveIn('village', hobbies.slice(3, 6))
const trader = await moveIn('capital', hobbies.slice(6))
/**
 * Has to be taken before the week is played: a later test compares the skills in it with those at
 * the end.
 */
const first = controls.snapshotFor(waiter.role)
// Set before the first morning, so that the whole week of the trader's shop books shows losses.
controls.befall(trader.role, 'losing_shop')

// Collects the story entries every morning, because they are deleted sooner than ledger lines.
const told = new Map<Resident, Map<number, KeptEntry>>(Object.values(world.residents).map((me) => [me, new Map()]))
for (let day = 0; day < 7; day += 1) {
  controls.until('07:40')
  // Entries are stored by id, so one that is still in the story on the next morning replaces its
  // earlier copy and is not counted twice.
  for (const [me, entries] of told) for (const entry of me.story.entries) entries.set(entry.record_entry_id, entry)
}

/**
 * Adds up the quantities of each item and drops those that come to zero. An item that was bought
 * and used up has lines of +2 and -2 in the ledger but is absent from the bag, and the two sides
 * must still be equal.
 */
function count(things: [item: string, quantity: number][]) {
  const counts: Record<string, number> = {}
  for (const [item, quantity] of things) counts[item] = (counts[item] ?? 0) + quantity
  return Object.fromEntries(Object.entries(counts).filter(([, quantity]) => quantity))
}

function expectBalanced(books: typeof world, me: Resident) {
  // `carriedForward` holds what the ledger no longer lists line by line. The equation therefore
  // has to hold both before and after old lines are deleted.
  expect(me.money).toBe(me.carriedForward.money + sumOf(linesOf(books, me)))
  const lines = books.ledger.things.filter(({ who }) => who === me.id)
  expect(count(me.bag.map(({ template_id, quantity = 1 }) => [template_id, quantity]))).toEqual(
    count([
      ...Object.entries(me.carriedForward.things),
      ...lines.map(({ item, quantity }): [string, number] => [item, quantity]),
    ]),
  )
}

/**
 * Income counts as positive and everything else as negative, which is the sign that ledger lines
 * have: an income of 50 and a cost of 20 give 30.
 */
const total = (receipt: CommerceLine[]) =>
  receipt.reduce((sum, { subtotal, direction }) => sum + (direction === 'income' ? subtotal : -subtotal), 0)

/** Every sum of money that an entry shows. */
function sumsIn(entry: KeptEntry): number[] {
  const records = entry.kind === 'standalone' ? [entry.item] : (entry.phase?.items ?? [])
  const receipts = [entry.kind === 'event' ? entry.phase : null, ...records].map((part) => part?.commerce_lines ?? [])
  // A ledger notice has an amount instead of receipt lines. It is wrapped as a receipt with one
  // line, so that `total` can treat both alike.
  const notices = records.flatMap(({ detail }) =>
    detail?.kind === 'ledger_entry' ? [[{ name: '', subtotal: detail.amount, direction: detail.direction }]] : [],
  )
  // Empty receipts are dropped, because their total of 0 would be looked up in the ledger as if it
  // were a payment.
  return [...receipts, ...notices].filter(({ length }) => length).map(total)
}

// The table of cases is read while the tests are being collected, which is why the week must
// already be over at this point.
describe.each([...told].map(([me, entries]) => [me.name, me, entries] as const))(
  'after a week, %s',
  (_, me, entries) => {
    test('has exactly the money and items that the ledger adds up to, and never a negative balance', () => {
      expectBalanced(world, me)
      // Starts at zero and replays the lines in order, so a balance that was below zero only for a
      // moment is found too.
      let purse = 0
      for (const { amount } of linesOf(world, me)) expect((purse += amount)).toBeGreaterThanOrEqual(0)
      // A missing quantity means 1. A stack that is used up has to leave the bag rather than stay
      // there with 0.
      expect(me.bag.filter(({ quantity = 1 }) => quantity < 1)).toEqual([])
    })

    test('has a ledger line for every receipt in its story', () => {
      const receipts = [...entries.values()].flatMap((entry) =>
        sumsIn(entry).map((amount) => ({ at: entry.at, amount })),
      )
      // Without this check a resident with no receipts would pass the loop below without testing
      // anything.
      expect(receipts.length).toBeGreaterThan(6)
      for (const { at, amount } of receipts) {
        const lines = linesOf(world, me).filter((line) => line.at === at)
        // Several lines can be booked at one moment, and a receipt may show one of them or all
        // together: lines of -30 and -12 accept -30, -12 and -42.
        expect([sumOf(lines), ...lines.map((line) => line.amount)], `at ${at}`).toContain(amount)
      }
    })
  },
)

test('payments between residents add up to zero, and debts are paid when due', () => {
  const between = world.ledger.money.filter(({ party }) => party in world.residents)
  // A repayment is booked once for each side, so 12 lines stand for six repayments.
  expect(between.filter(({ kind }) => kind === 'friend_repayment')).toHaveLength(12)
  // What one resident pays, the other receives, so the two lines cancel out. A payment booked on
  // one side only would leave a remainder here.
  expect(sumOf(between)).toBe(0)
  expect(Object.values(world.residents).flatMap(({ finance }) => finance.personal_debts)).toEqual([])
})

test("residents' money and items still match the ledger after old lines were deleted", () => {
  // Works on a deep copy, since deleting lines from the shared world would break the tests that
  // follow.
  const later = structuredClone(world)
  later.time += (LEDGER_DAYS - 4) * DAY
  forgetOldLines(later)
  // The current day counts as one of the days kept. If today is day 8, the clock moves to day
  // `LEDGER_DAYS` + 4, and day 5 is the oldest that remains.
  expect(dayOf(later.ledger.money[0]!.at)).toBe(dayOf(world.time) - 3)
  for (const me of Object.values(later.residents)) expectBalanced(later, me)
})

test("a resident's transactions, day summaries and cash agree", async () => {
  const { get, me } = waiter
  const all: FinanceTransaction[] = []
  // Follows the pages until the server names no next one. `cursor` holds the finished piece of the
  // query, not just the id.
  for (let cursor: string | null = ''; cursor !== null;) {
    type Page = { transactions: FinanceTransaction[]; next_before_id: number | null }
    const page: Page = await get('/game/finance/transactions', cursor)
    all.push(...page.transactions)
    cursor = page.next_before_id === null ? null : `&before_id=${page.next_before_id}`
  }
  // The pages run from the newest to the oldest, the ledger the other way round. Comparing whole
  // lists of ids also reveals a line that is repeated or skipped where two pages meet.
  expect(all.map(({ id }) => id)).toEqual(
    linesOf(world, me)
      .map(({ id }) => id)
      .toReversed(),
  )
  // No opening balance is added, so the money that the newcomer starts with has to be a
  // transaction itself.
  expect(all.reduce((sum, { direction, amount }) => sum + (direction === 'in' ? amount : -amount), 0)).toBe(me.money)
  expect(all.filter(({ counterparty_label }) => /former|undefined/.test(counterparty_label))).toEqual([])

  // Thirty days is more than the newcomer has lived here, so the answer is cut to its whole stay,
  // and the sums below can be compared with its present state.
  const { summaries } = await get<RoleChanges>('/game/role-changes', '&days=30')
  const sum = (key: `finance_${'money' | 'liability' | 'receivable'}_delta`) =>
    summaries.reduce((total, { summary }) => total + (summary[key] ?? 0), 0)
  expect(summaries[0]).toMatchObject({
    day_number: 2,
    summary: { finance_liability_delta: 125, finance_receivable_delta: 40 },
  })
  // The first day adds 125 to the liabilities and 40 to the receivables. The totals of 100 and 0
  // mean that 25 was paid back and that everything lent has returned.
  expect([sum('finance_money_delta'), sum('finance_liability_delta'), sum('finance_receivable_delta')]).toEqual([
    me.money,
    100,
    0,
  ])
  // A later day overwrites an earlier one, so each item keeps the quantity after its last change,
  // which must be the quantity in the bag now.
  const last = new Map(
    summaries.flatMap(({ summary }) => summary.items ?? []).map((item) => [item.template_id, item.after_qty]),
  )
  const changed = me.bag.filter(({ template_id }) => last.has(template_id))
  expect(changed).not.toEqual([])
  // Items whose last quantity is 0 are no longer in the bag; `count` removes them from the left
  // side as well.
  expect(count([...last])).toEqual(count(changed.map(({ template_id, quantity = 1 }) => [template_id, quantity])))
})

test('the books of a shop have one entry per day, and report repeated losses', () => {
  const books = shopBooks(world, farmer.me, farmer.me.shops[0]!)
  expect(books.days.map(({ day }) => day)).toEqual([2, 3, 4, 5, 6, 7, 8])
  const rents = linesOf(world, farmer.me).filter(({ kind }) => kind === 'shop_rent')
  // Rent is due from the first day on, with one line for each shop.
  expect(onDay(rents, 2)).toHaveLength(farmer.me.shops.length)
  expect(books.totals_7d.net_profit).toBeGreaterThan(0)
  expect(shopBooks(world, trader.me, trader.me.shops[0]!)).toMatchObject({
    consecutive_loss_days: 7,
    loss_status: 'imminent',
  })
})

test("the wages, rents and profits in a shop owner's story match the ledger", () => {
  const { me } = waiter
  const notices = [...told.get(me)!.values()].flatMap(({ at, ...entry }) =>
    entry.kind === 'standalone' && entry.item.detail ? [{ at, detail: entry.item.detail }] : [],
  )
  const details = notices.map(({ detail }) => detail)
  const lines = linesOf(world, me)
  // Costs are negative in the ledger but positive in the story, so the sign is turned here and in
  // `then`.
  const booked = (kind: string) => lines.flatMap((line) => (line.kind === kind ? -line.amount : []))
  const then = (at: number, kind: 'business_wages_paid' | 'shop_rent') =>
    -sumOf(
      lines.filter((line) => line.at === at),
      kind,
    )
  // Each pair holds the amount that the story tells and the amount that the ledger has. Wages and
  // rent are looked up at the exact moment of the notice, the net profit over all the restaurant's
  // lines of that day.
  const shown = notices.flatMap(({ at, detail }) => {
    if (detail.kind === 'wage_settlement') return [[detail.employer_paid, then(at, 'business_wages_paid')]]
    if (detail.kind !== 'restaurant_daily_report') return []
    const day = onDay(lines, dayOf(at)).filter(({ party }) => party === 'shop:restaurant')
    return [
      [detail.rent_paid, then(at, 'shop_rent')],
      [detail.net_profit, sumOf(day)],
    ]
  })
  expect(shown.length).toBeGreaterThan(12)
  expect(shown.map(([told]) => told)).toEqual(shown.map(([, paid]) => paid))
  const [rents] = details.flatMap((detail) => (detail.kind === 'business_rent_change' ? detail.shops : []))
  // The first rent booked must be the one before the change, and the last rent the one after it.
  expect([booked('shop_rent')[0], booked('shop_rent').at(-1)]).toEqual([
    rents!.previous_daily_rent,
    rents!.current_daily_rent,
  ])
})

test('a newcomer arrives with pets, a job, loans and belongings, and its skills grow with use', () => {
  const { core, housing } = first.viewer
  const { cats, jobs, finance, stock_portfolio, businesses, life_skill_proficiency: skills } = core
  const { songs, texts, posts } = waiter.me
  const lists = { cats, jobs, loans: finance?.loans, trades: stock_portfolio?.trades, songs, texts, posts }
  // A list that is missing fails here just like an empty one, and the message names it.
  for (const [name, list] of Object.entries({ ...lists, furniture: housing.furniture }))
    expect(list?.length, name).toBeTruthy()
  expect(businesses).toHaveProperty('restaurant')
  const now = controls.snapshotFor(waiter.role).viewer.core
  expect(now.life_skill_proficiency?.cooking?.exp).toBeGreaterThan(skills!.cooking!.exp)
  expect(now.finance?.loans[0]?.remaining).toBeGreaterThan(100)
  for (const { me } of [waiter, farmer, trader]) expect(me.job?.daysWorked, me.job?.posting).toBeGreaterThan(2)
})

test("the profit shares in a trader's daily pay match the ledger", () => {
  const { jobs = [], work_settlements: days = [] } = controls.snapshotFor(trader.role).viewer.core
  expect(jobs[0]!.terms!.compensation).toEqual({ kind: 'base_profit_share', base_daily_amount: 51 })
  const shares = linesOf(world, trader.me).filter(({ kind }) => kind === 'profit_share')
  expect(shares.length).toBeGreaterThan(0)
  // The share is converted with `Number` before adding, so that a text or an absent value can't
  // turn the sum into a joined string.
  expect(days.reduce((sum, day) => sum + Number(day.profit_share_pay), 0)).toBe(sumOf(shares))
})

test('the phone digests in the story count each received text once', () => {
  const { me } = waiter
  const digests = [...told.get(me)!.values()].flatMap((entry) => {
    const detail = entry.kind === 'standalone' ? entry.item.detail : null
    return detail?.kind === 'phone_auto_read_digest'
      ? detail.channels.map(({ total }) => ({ total, at: entry.at }))
      : []
  })
  expect(digests.length).toBeGreaterThan(5)
  // A text belongs to a digest when it was read at the very moment of that digest. Texts that were
  // read in another way are left out.
  const read = me.texts.filter(({ to, readAt }) => to === me.id && digests.some((digest) => digest.at === readAt))
  // Each text is in `read` once, so one that two digests count makes the left side larger, and one
  // that they miss makes it smaller.
  expect(digests.reduce((sum, { total }) => sum + total, 0)).toBe(read.length)
})

test.each([
  ['in_prison', PRISON],
  ['in_hospital', HOSPITAL],
] as const)('a resident who is %s stays there until released', (trouble, place) => {
  const { me, role } = trader
  controls.befall(role, trouble)
  // The last time is in the following night, so the stay is checked across midnight too.
  for (const time of ['12:00', '15:00', '03:00']) {
    controls.until(time)
    expect(me.place, time).toBe(place)
  }
  controls.befall(role, 'none')
  expect(me.place).toBe(me.home)
})

// The cases run in this order on the same farmer. The last one therefore also proves that 'none'
// clears the troubles set before it, back to a rented home.
test.each([
  ['ill', { core: { body_state: { sick_state: { discomfort: 'noticeable' } } } }],
  ['in_prison', { core: { prison_state: { days_served: 0 } } }],
  ['homeless', { housing: { kind: 'homeless' } }],
  ['none', { core: { body_state: { sick_state: null }, prison_state: null }, housing: { kind: 'rented' } }],
] as const)('the test controls can set the trouble of a resident to "%s"', (trouble, viewer) => {
  controls.befall(farmer.role, trouble)
  expect(controls.snapshotFor(farmer.role).viewer).toMatchObject(viewer)
})
