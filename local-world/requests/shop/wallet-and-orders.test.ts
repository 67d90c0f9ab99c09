/*
 * Tests the wallet, the shop's orders and the month card over HTTP, against one city that is
 * started once for all tests here. Each test calls enter, which creates a new guest with a
 * resident, so balances and orders don't mix although the world is shared. Requests go through the
 * helpers that enter returns, while the controls and the resident's own object serve to prepare
 * states and to check results directly. Waiting is replaced in two ways: later moves the real
 * date, for credits, payments and cards, and controls.step moves the city on, for deliveries and
 * meals.
 */
import { randomUUID } from 'node:crypto'
import { afterAll, afterEach, expect, test, vi } from 'vitest'
import type { InteractionQuota, PlayerConversation } from '@/app/api/player'
import type { ShopOrder, ShopOverview } from '@/app/api/shop'
import type { PlayerShopMenu, WalletState } from '@/app/api/wallet'
import { startCity } from '../../city'
import { MARKET } from '../../catalogue/places/places'
import { REAL_DAY } from '../../ground/game-time'
import { GOODS } from '../../state/account/wallet-menu'
import { countOf } from '../../state/things/bag'
import { payShift } from '../../state/work/wages'
import { newResident, visitAsGuest } from '../../visitor'

const { city, origin, close } = await startCity({ controls: true })
const { controls } = city
const world = controls.memory.worlds.willow_quay!
controls.until('12:00')
afterAll(close)
// Tests that call later leave a false date behind, which would otherwise carry over into the next
// test.
afterEach(() => void vi.useRealTimers())
vi.setConfig({ testTimeout: 60_000 })

/**
 * For snacks, the product id is the position in GOODS, not the template name.
 */
const coffee = GOODS.indexOf('tpl:food.coffee')
/**
 * The amount is the total for both cups, so one costs 6.
 */
const COFFEE = { operation: 'snacks', product_id: coffee, shop_id: MARKET, quantity: 2, amount: 12 }

/**
 * Fakes nothing but Date. Real timers keep running, which the HTTP requests of the tests rely on.
 * The date then stands still at the chosen moment.
 */
const later = (ms: number) => vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + ms })

/**
 * Creates a guest account with one new resident in the shared world, and returns helpers bound to
 * both. Post adds the role_id to each body, and a field given by the test takes precedence over
 * it.
 */
async function enter() {
  const { ask, user } = await visitAsGuest(origin)
  const role = (await ask<{ role_id: string }>('POST', '/role/create', newResident(world.id))).body.role_id
  const post = <Body>(path: string, body = {}) => ask<Body>('POST', path, { role_id: role, ...body })
  const get = async <Body>(path: string, more = '') => (await ask<Body>('GET', `${path}?role_id=${role}${more}`)).body
  // Orders two small energy packs unless the wish says otherwise.
  const checkout = (wish = {}) =>
    post<{ order_id: string; url: string }>('/shop/checkout', {
      product_id: 'energy_small',
      channel: 'stripe_managed',
      quantity: 2,
      ...wish,
    })
  // The objects me and account are the city's own records, not copies from a response, so tests
  // can change them to set up a state.
  return {
    role,
    post,
    get,
    checkout,
    me: world.residents[role]!,
    account: controls.memory.accounts[user]!,
    // The sync route reads role_id from the query, so it is given there although post also puts it
    // in the body.
    wallet: async (more = '') => (await post<WalletState>(`/game/player/wallet/sync?role_id=${role}${more}`)).body,
    // Each payment gets a fresh request id unless the wish brings its own, which is how a test
    // repeats a request.
    pay: async (wish: object) =>
      (await post('/game/player/wallet/pay', { world_id: world.id, request_id: randomUUID(), ...wish })).status,
    overview: async () => (await post<ShopOverview>('/shop/overview')).body,
    /** Presses a button of the practice checkout, and returns the address to which that leads. */
    press: async (url: string, outcome: string) =>
      (await fetch(`${origin}${url}/${outcome}`, { method: 'POST', redirect: 'manual' })).headers.get('location'),
  }
}

test('transfers between the player and a resident cost a fee, and a repeated request pays only once', async () => {
  const { me, pay, wallet } = await enter()
  expect(await wallet()).toMatchObject({ balance: 500, pending_credit: 0, incoming: [] })

  const purse = me.money
  const all = { operation: 'transfer', amount: 500, request_id: 'a' }
  // Sent one after another. The first empties the wallet, the repeat of "a" is answered with 200
  // without paying again, and "b" is a new request that finds no money left.
  expect([await pay(all), await pay(all), await pay({ ...all, request_id: 'b' })]).toEqual([200, 200, 422])
  // The fee is a twentieth: 500 - 25 = 475.
  expect(me.money - purse).toBe(475)

  // Pays a shift directly, with stand-alone functions in place of a running city. A tenth of the
  // pay goes to the player, less a fee of a twentieth, rounded up. If the shift paid 160, the
  // tenth would be 16, the fee 1, and 15 would arrive.
  const tenth = Math.floor(payShift({ world, tell() {}, refundInteractions() {} }, me, 8, { hourly: 20 }) / 10)
  const arrives = tenth - Math.ceil(tenth / 20)
  expect(await wallet()).toMatchObject({
    balance: 0,
    pending_credit: arrives,
    incoming: [{ amount: arrives, credited: false }],
  })
  // Twenty seconds later the same amount has moved from the pending credit to the balance.
  later(20_000)
  expect(await wallet()).toMatchObject({ balance: arrives, pending_credit: 0 })
})

test('a gift is shown as pending until it arrives in the bag; invalid gifts are refused', async () => {
  const { me, pay, wallet, get } = await enter()
  // Each change breaks one rule: a total that doesn't match, a position just past the end of
  // GOODS, too many pieces at the correct price (100 × 6 = 600), and a city where the resident
  // doesn't live.
  const wrong = [{ amount: 11 }, { product_id: GOODS.length }, { quantity: 100, amount: 600 }, { world_id: 'liu_an' }]
  expect(await Promise.all(wrong.map((change) => pay({ ...COFFEE, ...change })))).toEqual([422, 404, 422, 404])
  // Set by hand and reset below, because the rest of the test needs a resident who can receive
  // gifts.
  me.leaving = true
  expect(await pay(COFFEE), 'for one who is moving away').toBe(422)
  me.leaving = false

  const conversation = () => get<PlayerConversation>('/game/player/conversation', '&limit=20')
  // Counted beforehand so that coffee the newcomer may already own doesn't distort the result.
  const had = countOf(me, 'tpl:food.coffee')
  await pay({ ...COFFEE, note: 'For the morning' })
  // The price is taken at once, 500 - 12 = 488, while the list of results stays empty until the
  // delivery.
  expect(await wallet()).toMatchObject({ balance: 488, requests: [{ amount: 12, results: [] }] })
  expect((await conversation()).pending_gifts).toMatchObject([{ quantity: 2 }])

  controls.step(8000)
  expect(countOf(me, 'tpl:food.coffee') - had).toBe(2)
  expect((await wallet()).requests).toMatchObject([{ results: [{ result: 'completed' }] }])
  const { pending_gifts, messages } = await conversation()
  // On arrival the gift leaves the pending list and becomes a message that carries the note.
  expect([pending_gifts, messages.filter(({ gift }) => gift)]).toMatchObject([[], [{ content: 'For the morning' }]])
})

test('a meal from the player costs the resident nothing, and is refunded if the resident is asleep', async () => {
  const { me, pay, wallet, get } = await enter()
  // The dishes have to be asked for with include_food.
  const { food = [], addresses } = await get<PlayerShopMenu>('/game/player/shop', '&include_food=true')
  const dish = food.find(({ available }) => available)!
  const treat = {
    operation: 'food',
    product_id: dish.food_template_id,
    shop_id: dish.restaurant_place_id,
    destination_id: addresses[0]!.destination_id,
    quantity: 1,
    amount: dish.total_price,
    note: 'Eat it warm',
  }
  const purse = me.money
  // The unknown destination is refused before any money is taken: the balance below lacks the
  // price of two meals, not three.
  expect([await pay({ ...treat, destination_id: 'place:moon' }), await pay(treat)]).toEqual([422, 200])
  // Asleep, the resident can't receive the second meal. The payment is still accepted, and then
  // returned as a refund.
  me.vitals.strain = 'sleep'
  await pay(treat)
  // The resident's own money is untouched, and just the first of the two meals became an order.
  expect([me.money, me.orders.food.filter(({ paidBy }) => paidBy === 'player').length]).toEqual([purse, 1])
  // Requests are listed newest first, so the refunded meal comes before the one that is on its
  // way.
  const refund = (credited: boolean) => [{ results: [{ result: 'refund', credited }] }, {}]
  // Until the refund is credited, both meals are missing from the balance. Twenty seconds later
  // one price is back.
  expect(await wallet()).toMatchObject({ balance: 500 - 2 * treat.amount, requests: refund(false) })
  later(20_000)
  expect(await wallet()).toMatchObject({ balance: 500 - treat.amount, requests: refund(true) })
  // Awake again, the resident can eat the first meal, which then appears in the story with the
  // player's note.
  me.vitals.strain = 'light'
  controls.step(3 * 60_000)
  expect(JSON.stringify(me.story.entries)).toMatch(/the player's treat: [^"]+ “Eat it warm”/)
  expect(me.thread.map(({ content }) => content).join()).toContain(dish.name)
})

test("the wallet's history has pages, and deleted entries still count in the balance", async () => {
  const { pay, wallet } = await enter()
  // One after another, so that the ids follow the order of payment. 205 payments of 2 take 410 of
  // the 500.
  for (let count = 0; count < 205; count++) await pay({ operation: 'transfer', amount: 2 })
  later(20_000)
  const first = await wallet()
  const second = await wallet(`&before_id=${first.next_before_id}`)
  // With ids counted from 1, the first page runs from 205 down to 186, which is 20 entries, and
  // the second goes on at 185 without a gap or a repeat.
  expect([first.balance, first.requests.at(-1)?.id, second.requests[0]?.id]).toEqual([500 - 410, 186, 185])
})

test('only a pending order can be paid, and it is credited once', async () => {
  const { role, checkout, press, post, overview } = await enter()
  const { body: order } = await checkout()
  // A pending order blocks a new one, but resuming it returns the same id and address.
  expect([(await checkout()).status, (await checkout({ resume_order_id: order.order_id })).body]).toEqual([409, order])
  expect(await (await fetch(origin + order.url)).text()).toMatch(/no real money[^]*Energy pack[^]*\$1\.98/)

  const page = `/world/${world.id}?role_id=${role}`
  expect(await press(order.url, 'back')).toBe(`${page}&checkout_canceled=${order.order_id}`)
  // The first press pays. The second payment and the decline are redirected in the same way but
  // have no effect.
  for (const outcome of ['pay', 'pay', 'decline']) expect(await press(order.url, outcome)).toContain('&checkout=')
  // Canceling comes too late here, and the answer reports the order as paid.
  expect((await post<ShopOrder>('/shop/cancel-checkout', order)).body.status).toBe('paid')
  expect((await checkout({ resume_order_id: order.order_id })).status).toBe(409)
  // A newcomer has 30 energy and each pack adds 120: 30 + 2 × 120 = 270.
  expect(await overview()).toMatchObject({ energy: 270, pending_order: null })

  controls.grantEnergy(role, -200)
  // Takes back one of the two packs. Energy may fall below zero: 270 - 200 - 120 = -50.
  controls.refund(order.order_id, 1)
  expect((await overview()).energy).toBe(-50)
  // A second call of enter gives another account, which can't see this order.
  expect((await (await enter()).post('/shop/refresh', order)).status, "another's order").toBe(404)
})

// The columns are the case, the button pressed, the milliseconds that pass, the route then called,
// and the expected status and energy. Energy is 30 without the two packs and 270 with them.
// Canceling during a slow payment completes the order instead of losing the payment.
test.each([
  ['declined', 'decline', 0, '/shop/refresh', 'payment_failed', 30],
  ['paid, but not confirmed yet', 'slow', 0, '/shop/refresh', 'checkout_pending', 30],
  ['paid and confirmed later', 'slow', 15_000, '/shop/refresh', 'paid', 270],
  ['paid, then canceled before the confirmation', 'slow', 0, '/shop/cancel-checkout', 'paid', 270],
  ['canceled', 'back', 0, '/shop/cancel-checkout', 'checkout_expired', 30],
])('status and energy are correct after an order was %s', async (_, outcome, ms, path, status, energy) => {
  const { checkout, press, post, overview } = await enter()
  const { body: order } = await checkout()
  await press(order.url, outcome)
  // Even with 0 this matters: it stops the date, so a slow payment can't be confirmed while the
  // test runs.
  later(ms)
  expect([(await post<ShopOrder>(path, order)).body.status, (await overview()).energy]).toEqual([status, energy])
})

test('while a payment is being processed, the order and its checkout page say so', async () => {
  const { checkout, press } = await enter()
  const { body: order } = await checkout()
  await press(order.url, 'slow')
  const again = await checkout({ resume_order_id: order.order_id })
  expect(again).toMatchObject({ status: 409, body: { detail: expect.stringContaining('on its way') } })
  expect(await (await fetch(origin + order.url)).text()).toContain('on its way')
})

test('an order that is half an hour old can no longer be paid', async () => {
  const { account, checkout, press, overview } = await enter()
  const { body: order } = await checkout()
  // Moves the creation of the order back by exactly the half hour after which it expires.
  account.orders[0]!.createdAt = new Date(Date.now() - 30 * 60_000).toISOString()
  await press(order.url, 'pay')
  expect(await overview()).toMatchObject({ energy: 30, pending_order: null })
})

test('a month card gives daily energy and extends an active one; a repeated request uses only one card', async () => {
  const { role, account, checkout, press, post, get, overview } = await enter()
  const use = async (request_id: string) =>
    (await post('/shop/items/use', { item_id: 'month_card', request_id })).status
  // Nothing has been bought yet, so "a" uses a card the newcomer already has. Its repeat succeeds
  // without using another, and "b" finds none left.
  expect([await use('a'), await use('a'), await use('b')]).toEqual([200, 200, 409])
  expect(await get<InteractionQuota>('/game/player/interaction-quota')).toMatchObject({ interaction_daily_limit: 40 })

  const card = { product_id: 'month_card', quantity: 1 }
  await press((await checkout(card)).body.url, 'pay')
  // The second purchase is refused, but the card just bought lets "b" succeed, since its earlier
  // refusal did not use up the request id.
  expect([(await checkout(card)).status, await use('b')], 'one in 30 days').toEqual([409, 200])
  const { month_card, energy } = await overview()
  // Two cards of 30 days add up to 60 days. Energy is 30 plus one daily portion of 60, so
  // extending the card gave no second portion that day.
  expect([Math.round((Date.parse(month_card.expires_at!) - Date.now()) / REAL_DAY), energy]).toEqual([60, 90])

  // Moves the month card a hundred days into the past.
  account.monthCards.until[role] = new Date(Date.parse(month_card.expires_at!) - 100 * REAL_DAY).toISOString()
  // The end of the card and the time of its next energy are stored separately, so both have to be
  // moved by the same span.
  account.monthCards.energyDue[role]! -= 100 * REAL_DAY
  // Although a hundred days have passed, energy is given for the card's 60 days, at 60 a day and
  // including the portion already received.
  expect((await overview()).energy).toBe(30 + 60 * 60)
})
