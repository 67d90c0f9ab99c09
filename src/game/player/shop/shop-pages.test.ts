import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { keep, readKept } from '@/app/session/kept'
import { repeatFailedLoads } from '@/game/core/stores/failed-loads'
import { wait } from '@/game/core/testing/scripted-world'
import { fetchMonthCardState } from '@/game/shared/month-card/month-card'
import { monthCardExpiryAfterUse } from './month-card-expiry'
import { CHOSEN_QUANTITY } from './paying/hosted-checkout'
import { useShopAccess } from './shop-access'
import { useShopOverview } from './shop-overview'
import { findShopRow, groupShopRows, shopRows } from './shop-rows'
import { openShop } from './testing/open-shop'
import { CARD, cards, order, overview, product } from './testing/sample-shop'

const [OVERVIEW, USE, ORDERS] = ['/shop/overview', '/shop/items/use', '/shop/orders']
const [CHECKOUT, REFRESH, CANCEL] = ['/shop/checkout', '/shop/refresh', '/shop/cancel-checkout']
const ENERGY_PAGE = 'player_page=shop-item&player_item=product:energy_small'
const ADDRESS = { order_id: 'o1', url: 'https://pay.example/1' }
const awaitingPayment = overview({ pending_order: order() })

const leave = vi.fn<(address: string | URL) => void>()
beforeEach(() => void vi.spyOn(location, 'assign').mockImplementation(leave))

async function openLoaded(query?: string, first = overview()) {
  const shop = await openShop(query)
  await shop.answer(OVERVIEW, first)
  return shop
}

test('the shop list contains products for sale and owned items, but not the month card', () => {
  const items = [1, 0].map((owned) => ({ item_id: `hat${owned}`, owned, target: 'account', stackable: false }) as const)
  const shop = overview({ items: [...items, ...cards(2).items] })
  const groups = groupShopRows(shopRows(shop)).map(({ category, rows }) => [category, ...rows.map(({ key }) => key)])
  expect(groups).toEqual([
    ['energy', 'product:energy_small'],
    ['account', 'item:hat1'],
  ])
  expect(findShopRow(shop, 'item:month_card')).toMatchObject({ product: CARD, owned: 2 })
  expect(() => shopRows(overview({ products: [product({ items: { a: 1, b: 1 } })] }))).toThrow('商品只能给出一种道具')
})

test.each([
  ['2026-01-09T00:00:00Z', '2026-02-09'],
  ['2026-01-20T00:00:00', '2026-02-19'],
])('on January 10, using a month card changes the expiry date from %s to %s', (expires_at, day) => {
  const terms = { ...overview().month_card, expires_at }
  expect(monthCardExpiryAfterUse(terms, Date.parse('2026-01-10T00:00:00Z'))).toBe(`${day}T00:00:00.000Z`)
})

test('a month card request without a response is repeated only by the player, and keeps its request id', async () => {
  const { use, press, answer, sent, text, roleId } = await openLoaded()
  await use()
  expect(text()).toContain('Use a month card on Mei? It will last until')
  await answer(USE, 'lost')
  await answer(OVERVIEW, overview())
  expect(text()).toContain('it counts only once')
  await press('Never mind')
  await answer(OVERVIEW, overview())
  expect([sent(USE).length, text()]).toEqual([1, expect.not.stringContaining('counts only once')])

  for (const outcome of [503, 409, 200]) {
    if (outcome === 503) await use()
    else {
      await press('Use')
      await answer(OVERVIEW, overview())
    }
    await answer(USE, outcome)
    await answer(OVERVIEW, overview())
  }
  const ids = sent(USE).map(({ request_id }) => request_id)
  expect(ids.map((id) => ids.indexOf(id))).toEqual([0, 0, 0, 3])
  expect(sent(USE)[0]).toMatchObject({ item_id: 'month_card', role_id: roleId })
})

test('confirming the use of a month card sends nothing if the number of cards has changed meanwhile', async () => {
  const { use, sent, text, toasts } = await openLoaded()
  await use(overview(cards(1)))
  expect([sent(USE), toasts()]).toEqual([[], [expect.stringContaining('changed meanwhile')]])
  expect(text()).toMatch(/^(?!.*It will last).*You have 1/s)
})

test('leaving the page after confirming sends nothing if the number of cards has changed meanwhile', async () => {
  const { press, answer, sent, toasts, ui } = await openLoaded()
  ui.openScreen('player.shop-item', { key: 'item:month_card' })
  await wait()
  for (const _ of ['ask', 'confirm']) await press('Use')
  ui.navigateBack()
  await answer(OVERVIEW, overview(cards(1)))
  expect([sent(USE), toasts()]).toEqual([[], [expect.stringContaining('changed meanwhile')]])
})

test.each([
  ['is used even if the player leaves the shop right after confirming', '1', 1],
  ["isn't used if another tab has signed in somebody else meanwhile", '2', 0],
])('a month card %s', async (_, player, uses) => {
  localStorage.setItem('user_id', '1')
  const { press, page, answer, sent } = await openLoaded()
  for (const _ of ['ask', 'confirm']) await press('Use')
  page().unmount()
  localStorage.setItem('user_id', player)
  await answer(OVERVIEW, overview())
  expect(sent(USE)).toHaveLength(uses)
})

test('if the shop data shows that an unanswered month card request succeeded, the next one gets a new id', async () => {
  const { use, answer, backend, sent, text } = await openLoaded()
  await use()
  ;(await backend.next(USE)).breakOff()
  for (const _ of ['look', 'done']) await answer(OVERVIEW, overview(cards(1)))
  expect(text()).toMatch(/^(?!.*(counts only once|It will last)).*You have 1/s)
  await use()
  expect(new Set(sent(USE).map(({ request_id }) => request_id)).size).toBe(2)
})

test('the "no answer" message about a month card disappears once the shop data shows that the card was used', async () => {
  const { use, answer, text, ui } = await openLoaded()
  ui.openScreen('player.shop-item', { key: 'item:month_card' })
  await wait()
  await use()
  await answer(USE, 'lost')
  await answer(OVERVIEW, 'lost')
  ui.navigateBack()
  await wait()
  expect(text()).toContain('counts only once')
  await wait(2000)
  for (const _ of ['look', 'moved', 'done']) await answer(OVERVIEW, overview(cards(1)))
  expect(text()).toMatch(/^(?!.*counts only once).*You have 1/s)
})

test('the reason for refusing a month card is shown on the shop page, or in a toast if the player has left', async () => {
  const { use, answer, ui, text, toasts } = await openLoaded()
  const refuse = async (left: number) => {
    await answer(USE, 409, { detail: 'You have no month card left.' })
    await answer(OVERVIEW, overview(cards(left)))
  }
  await use()
  await refuse(1)
  expect(text()).toMatch(/You have 1.*You have no month card left\./s)
  await use()
  ui.navigateBack()
  await refuse(0)
  expect(toasts()).toEqual(['Use: You have no month card left.'])
})

test('focusing the window reloads the shop and shows that another device has used a month card', async () => {
  const { answer, press, text } = await openLoaded()
  await press('Use')
  window.dispatchEvent(new Event('focus'))
  await answer(OVERVIEW, overview(cards(1)))
  expect(text()).toMatch(/^(?!.*It will last).*You have 1/s)
})

test('if the shop fails to reload after a month card was used, the old number of cards is not shown', async () => {
  const { use, answer, text, canPress } = await openLoaded()
  await use()
  await answer(USE, 200)
  await answer(OVERVIEW, 'lost')
  expect([text().includes('You have 2'), canPress('Use'), canPress('Try again')]).toEqual([false, false, true])
})

test('using a month card makes the chat and the dossier reload the month card state', async () => {
  const { use, answer, roleId } = await openLoaded()
  const unused = async (unused_month_cards: number) => {
    const state = fetchMonthCardState(roleId)
    await answer('/shop/month-card', { month_card_expires_at: null, unused_month_cards })
    return (await state).unused
  }
  await unused(2)
  await use()
  await answer(USE, 200)
  expect(await unused(1)).toBe(1)
})

test('after a month card was used, Buy and Use are disabled in the whole shop until its data has reloaded', async () => {
  const { press, use, answer, canPress, ui } = await openLoaded()
  await press('Buy')
  await use()
  await answer(USE, 200)
  expect(canPress('Card')).toBe(false)
  ui.navigateBack()
  await wait()
  expect(canPress('Use')).toBe(false)
  await answer(OVERVIEW, overview(cards(1)))
  expect(canPress('Use')).toBe(true)
})

test('shop data is not cached while no shop page is open', async () => {
  const { reopen, answer, text } = await openLoaded(ENERGY_PAGE)
  await reopen()
  await answer(OVERVIEW, overview({ energy: 12 }))
  expect(text()).toContain('12 energy')
})

test('an account without shop access is offered no purchase', async () => {
  const { answer, text, canPress } = await openLoaded()
  async function signIn(user: number, shop_enabled: boolean) {
    localStorage.setItem('user_id', String(user))
    void useShopAccess().loadShopAccess()
    await answer('/auth/me', { user_id: user, locale: 'en', shop_enabled })
    return [canPress('Buy'), text().includes('Purchases are not available')]
  }
  expect(await signIn(2, false)).toEqual([false, true])
  expect(await signIn(1, true)).toEqual([true, false])
})

test('shop data that was requested before a month card was used is discarded', async () => {
  const { use, answer, backend, text, ui } = await openLoaded()
  ui.navigateBack()
  await wait()
  ui.openScreen('player.shop')
  const slow = await backend.next(OVERVIEW)
  await use()
  await answer(USE, 200)
  await answer(OVERVIEW, overview(cards(1)))
  slow.answer(200, overview())
  await wait()
  expect(text()).toContain('You have 1')
})

test('an item page shows a failed load as an error, not as "not available", and can be retried', async () => {
  const { answer, text, press } = await openShop(ENERGY_PAGE)
  expect(text()).toContain('Loading')
  await answer(OVERVIEW, 503)
  expect(text()).not.toContain('not available')
  await press('Try again')
  await answer(OVERVIEW, 'lost')
  repeatFailedLoads() // as when the live connection is back
  await answer(OVERVIEW, overview())
  expect(text()).toContain('90 energy, enough to speed up 1 hour')
})

test('cached shop data is not shown to another account on the same device', async () => {
  const { roleId } = await openLoaded()
  function seen() {
    const page = effectScope()
    const energy = page.run(() => useShopOverview(roleId, () => {}).overview.value?.energy)
    page.stop()
    return energy
  }
  expect(seen()).toBe(30)
  localStorage.setItem('user_id', 'another')
  expect(seen()).toBeUndefined()
})

test.each([
  ['restored from the browser cache', () => window.dispatchEvent(new Event('pageshow'))],
  ['visible again', () => document.dispatchEvent(new Event('visibilitychange'))],
])('a shop page that is %s after a checkout offers only to pay the pending order', async (_, comeBack) => {
  const { press, answer, canPress, sent, text } = await openLoaded(ENERGY_PAGE)
  for (const _ of [2, 3, 4]) await press('One more')
  await press('Card & more · $59.97')
  await answer(CHECKOUT, ADDRESS)
  expect([sent(CHECKOUT)[0].quantity, leave.mock.calls, canPress('Card')]).toEqual([3, [[ADDRESS.url]], false])

  comeBack()
  await wait()
  expect(canPress('Card'), 'with the overview from before the checkout').toBe(false)
  for (const _ of sent(OVERVIEW).slice(1)) await answer(OVERVIEW, awaitingPayment)
  expect(text()).not.toContain('$59.97')
  await press('Continue to payment')
  await answer(CHECKOUT, ADDRESS)
  expect(sent(CHECKOUT)[1]).toMatchObject({ resume_order_id: 'o1', quantity: 5 })
})

test('the chosen quantity survives a page reload, and is cleared once it has been ordered', async () => {
  keep(CHOSEN_QUANTITY, ['energy_small', 3]) // as stored before the reload
  const { press, answer } = await openLoaded(ENERGY_PAGE)
  await press('Card & more · $59.97')
  await answer(CHECKOUT, ADDRESS)
  expect(readKept(CHOSEN_QUANTITY)).toBeNull()
})

test('the stored quantity of one product is not applied to another product', async () => {
  keep(CHOSEN_QUANTITY, ['energy_large', 3])
  const { canPress } = await openLoaded(ENERGY_PAGE)
  expect(canPress('Card & more · $19.99')).toBe(true)
})

test('an order whose checkout response was lost is found again and can be paid', async () => {
  const { press, answer, backend, sent, text, toasts } = await openLoaded(ENERGY_PAGE)
  await press('Card')
  ;(await backend.next(CHECKOUT)).breakOff()
  const pending_order = order('checkout_pending', { quantity: 1 })
  await answer(ORDERS, [pending_order])
  ;(await backend.next(CHECKOUT)).breakOff()
  await answer(OVERVIEW, overview({ pending_order }))
  expect(text()).not.toContain('Network connection failed')
  await press('Continue to payment')
  await answer(CHECKOUT, ADDRESS)
  await wait(10_000)
  expect([sent(CHECKOUT)[2].resume_order_id, leave.mock.lastCall, toasts()]).toEqual(['o1', [ADDRESS.url], []])
})

test('the network error of a purchase disappears once the shop data has reloaded', async () => {
  const { press, answer, backend, text } = await openLoaded(ENERGY_PAGE)
  vi.stubGlobal('navigator', { ...navigator, onLine: false })
  await press('Card')
  ;(await backend.next(CHECKOUT)).breakOff()
  await answer(OVERVIEW, 'lost')
  expect(text()).toContain('Network connection failed')
  repeatFailedLoads()
  await answer(OVERVIEW, overview())
  expect(text()).toMatch(/^(?!.*Network connection failed).*Card & more/s)
})

test('an unanswered checkout is shown as unclear until the order list shows that it never arrived', async () => {
  const { press, answer, text } = await openLoaded(ENERGY_PAGE)
  await press('Card')
  await answer(CHECKOUT, 'lost')
  await answer(OVERVIEW, overview())
  expect(text()).toContain('nobody can tell')
  for (const pause of [2000, 5000, 10_000, 30_000, 30_000]) {
    await wait(pause)
    await answer(ORDERS, [])
  }
  await answer(OVERVIEW, overview())
  expect(text()).toMatch(/^(?!.*nobody can tell).*It does not seem to have arrived/s)
})

test.each([{ url: 'javascript:alert(1)' }, { url: undefined }, { order_id: '' }, { url: 'http://pay.example/1' }])(
  'an invalid checkout response %j opens no page and shows an error',
  async (change) => {
    const { press, answer, text, canPress } = await openLoaded(ENERGY_PAGE)
    await press('Card')
    await answer(CHECKOUT, { ...ADDRESS, ...change })
    await answer(OVERVIEW, overview())
    expect([leave.mock.calls, text().includes('Checkout failed'), canPress('Card')]).toEqual([[], true, true])
  },
)

test('if the payment page does not open, checkout is enabled again, with a quantity within the new quota', async () => {
  const { press, answer, canPress } = await openLoaded(ENERGY_PAGE)
  await press('One more')
  await press('Card')
  await answer(CHECKOUT, ADDRESS)
  await answer(OVERVIEW, overview())
  await wait(10_000)
  await answer(OVERVIEW, overview({ products: [product({ quota: { ...CARD.quota, max_per_order: 1 } })] }))
  expect(canPress('Card & more · $19.99')).toBe(true)
})

test.each([
  ['is typing', () => document.body.dispatchEvent(new Event('input', { bubbles: true }))],
  ['has opened another page', () => history.pushState(null, '', '/elsewhere')],
  ['has switched accounts', () => localStorage.setItem('user_id', 'another')],
])('a late checkout response does not redirect a player who %s', async (_, change) => {
  const { press, answer } = await openLoaded(undefined, awaitingPayment)
  await press('Continue to payment')
  change()
  await answer(CHECKOUT, ADDRESS)
  expect(leave).not.toHaveBeenCalled()
})

test.each([
  ['shop', 'player_page=shop'],
  ['item', ENERGY_PAGE],
])('the %s page says if canceling an order has failed or the order was already paid', async (_, query) => {
  const { press, answer, text, onChanged } = await openLoaded(query, awaitingPayment)
  await press('Cancel checkout')
  await answer(CANCEL, 409)
  await answer(OVERVIEW, awaitingPayment)
  expect(text()).toContain('Cancel checkout failed')
  await press('Cancel checkout')
  await answer(CANCEL, order('paid'))
  await answer(OVERVIEW, overview())
  expect([text().includes('Payment received.'), onChanged.mock.calls.length]).toEqual([true, 2])
})

test.each([
  ['shop', 'player_page=shop', 0],
  ['item', ENERGY_PAGE, 0],
  ['order list', 'player_page=shop-orders', 2], // loads again, and once more when the overview shows the change
])('canceling an order by keyboard leaves the focus on the %s page', async (_, query, listLoads) => {
  const { press, answer, page } = await openShop(query)
  if (listLoads) await answer(ORDERS, [order()])
  await answer(OVERVIEW, awaitingPayment)
  const buttons = page().findAll('button')
  const cancel = buttons.find((button) => button.text() === 'Cancel checkout')?.element
  cancel?.focus()
  await press('Cancel checkout')
  cancel?.blur() // as browsers do with a disabled button
  await answer(CANCEL, order('checkout_expired'))
  await answer(OVERVIEW, overview())
  for (let load = 0; load < listLoads; load++) await answer(ORDERS, [order('checkout_expired')])
  expect([cancel?.isConnected, document.activeElement === document.body]).toEqual([false, false])
})

test.each([
  ['checkout=o1&checkout=o2', REFRESH, [order(), order('paid')], 'Payment received.'],
  ['checkout=o1', REFRESH, [order('payment_failed')], 'nothing was charged'],
  ['checkout=o1', REFRESH, ['lost', 404], 'has not been confirmed yet'],
  ['checkout_canceled=o1', CANCEL, [order('checkout_expired')], 'Checkout canceled.'],
  ['checkout_canceled=o1', CANCEL, [order('paid')], 'Payment received.'],
  ['checkout_canceled=o1', CANCEL, [503], 'has not been confirmed yet'],
] as const)('returning from checkout with "%s" shows the message $3', async (query, path, outcomes, words) => {
  const { answer, text, router, sent, onChanged } = await openLoaded(`player_page=shop&${query}`, awaitingPayment)
  expect([text().includes('Checking payment…'), text().includes('Continue to payment')]).toEqual([true, false])
  for (const outcome of outcomes) {
    await wait(3000)
    await answer(path, outcome)
  }
  expect(text()).toContain(words)
  expect([sent(path)[0], sent(OVERVIEW).length, onChanged.mock.calls.length]).toEqual([{ order_id: 'o1' }, 2, 1])
  expect(router.currentRoute.value.fullPath).not.toContain('checkout')
})

test('returning from checkout keeps the shop open, even if the address names no shop page', async () => {
  const { answer, text, router } = await openLoaded()
  await router.push('/world/w1?role_id=mei&checkout=o1')
  await answer(REFRESH, order('paid'))
  expect(text()).toContain('Payment received.')
  expect(router.currentRoute.value.fullPath).toBe('/world/w1?role_id=mei&surface=player&player_page=shop')
})

test('if the cancel request after a checkout is lost, the order is still shown as awaiting payment', async () => {
  const { answer, text } = await openLoaded('player_page=shop&checkout_canceled=o1', awaitingPayment)
  await answer(CANCEL, 'lost')
  await answer(OVERVIEW, awaitingPayment)
  expect(text()).toMatch(/^(?!.*not been confirmed).*Awaiting payment.*Cancel checkout/s)
})

test('closing the shop stops the payment check, and the reopened shop shows the payment as unconfirmed', async () => {
  const { answer, text, reopen, sent } = await openLoaded('player_page=shop&checkout=o1', awaitingPayment)
  await answer(REFRESH, order())
  await reopen()
  await wait(3000)
  await answer(OVERVIEW, awaitingPayment)
  expect([sent(REFRESH).length, text()]).toEqual([
    1,
    expect.stringMatching(/^(?!.*Checking payment).*before paying again/s),
  ])
  const page = effectScope()
  expect(page.run(() => useShopOverview('as after a reload', () => {}).orderInDoubt.value)).toBe('o1')
  page.stop()
})

test('once the order list shows an order as paid, the shop also shows the payment as received', async () => {
  const { answer, text, press, ui } = await openLoaded('player_page=shop&checkout_canceled=o1', awaitingPayment)
  await answer(CANCEL, 'lost')
  await answer(OVERVIEW, awaitingPayment)
  await press('My orders')
  await answer(ORDERS, [order('paid'), order('paid', { order_id: 'o0', refunded_units: 2 })])
  await answer(OVERVIEW, overview({ energy: 480 }))
  expect(text()).toContain('2 of 5 refunded')
  ui.navigateBack()
  await wait()
  expect(text()).toMatch(/480.*Payment received\./s)
})

test('the order list updates when a payment arrives late', async () => {
  const { answer, text } = await openShop('player_page=shop-orders')
  await answer(ORDERS, [order()])
  await answer(OVERVIEW, awaitingPayment)
  expect(text()).toContain('Awaiting payment')
  await wait(10_000)
  await answer(OVERVIEW, overview({ energy: 480 }))
  await answer(ORDERS, [order('paid')])
  expect(text()).toMatch(/^(?!.*Awaiting payment).*Delivered/s)
})

test('the "not confirmed" message disappears once the order is no longer pending', async () => {
  const { answer, text, ui } = await openLoaded('player_page=shop&checkout_canceled=o1', awaitingPayment)
  await answer(CANCEL, 'lost')
  ui.openScreen('player.shop-item', { key: 'product:energy_small' })
  await wait()
  expect(text(), 'on the page with the button too').toMatch(/before paying again.*before paying again/s)
  await answer(OVERVIEW, overview({ energy: 480 }))
  await answer(REFRESH, order('paid'))
  expect(text()).toContain('Payment received.')
})

test('the open shop checks regularly for the payment of an order, without removing error messages', async () => {
  const { press, answer, text, sent, ui } = await openLoaded(undefined, awaitingPayment)
  await press('Cancel checkout')
  await answer(CANCEL, 409)
  await answer(OVERVIEW, awaitingPayment)
  await wait(10_000)
  await answer(OVERVIEW, awaitingPayment)
  expect(text()).toMatch(/Awaiting payment.*Cancel checkout failed/s)
  await wait(10_000)
  await answer(OVERVIEW, overview({ energy: 480 }))
  expect(text()).toMatch(/^(?!.*Awaiting payment).*480/s)
  const asked = sent(OVERVIEW).length
  await wait(60_000)
  expect([sent(OVERVIEW).length, ui.playerPage]).toEqual([asked, 'shop'])
})

test('while the payment check keeps failing, its error message stays, so that it is announced only once', async () => {
  const { answer, page } = await openLoaded(undefined, awaitingPayment)
  await wait(10_000)
  await answer(OVERVIEW, 'lost')
  const message = page().get('.callout [role=status]').element // an alert would interrupt a screen reader
  for (const outcome of ['lost', awaitingPayment] as const) {
    await wait(10_000)
    expect(message.isConnected).toBe(true)
    await answer(OVERVIEW, outcome)
  }
  expect(message.isConnected).toBe(false)
  await wait(10_000)
  await answer(OVERVIEW, overview())
})

test('a refused load does not end the check for a payment', async () => {
  const { answer } = await openLoaded(undefined, awaitingPayment)
  for (const outcome of [409, overview()]) {
    await wait(10_000)
    await answer(OVERVIEW, outcome)
  }
})

test('an order awaiting payment is not polled while the shop is closed', async () => {
  const { sent, ui } = await openLoaded(undefined, awaitingPayment)
  ui.navigateBack()
  const asked = sent(OVERVIEW).length
  await wait(30_000)
  expect(sent(OVERVIEW).length).toBe(asked)
})

test('a payment check without a response does not override the result found by the order list', async () => {
  const { answer, text, press } = await openLoaded('player_page=shop&checkout_canceled=o1', awaitingPayment)
  await press('My orders')
  await answer(ORDERS, [order('paid')])
  await answer(CANCEL, 'lost')
  expect(text()).toContain('Payment received.')
})

test('the order list reports that a canceled order was already paid, even if reloading the list fails', async () => {
  const { answer, text, press } = await openShop('player_page=shop-orders')
  await answer(ORDERS, [order()])
  await press('Cancel checkout')
  await answer(CANCEL, order('paid'))
  await answer(ORDERS, 409)
  expect(text()).toMatch(/Load your items failed.*Payment received\./s)
})

test.each([
  [{ purchasable: false }, 'Purchases are not available'],
  [{ pending_order: order('checkout_pending', { channel: 'app_store' }) }, 'Apple is still confirming'],
  [
    { products: [product({ quota: { ...CARD.quota, max_per_order: 0, available_again_at: '2026-10-01T00:00:00Z' } })] },
    'buy again from',
  ],
])('an item page on which nothing can be bought shows the reason: $1', async (changes, words) => {
  const { text, canPress } = await openLoaded(ENERGY_PAGE, overview(changes))
  expect([text().includes(words), canPress('Card'), canPress('Continue')]).toEqual([true, false, false])
})

test('an open order can still be paid while purchases are disabled', async () => {
  const { canPress } = await openLoaded(undefined, { ...awaitingPayment, purchasable: false })
  expect(canPress('Continue to payment')).toBe(true)
})

test('the shop explains an energy balance below zero', async () => {
  const { text } = await openLoaded(undefined, overview({ energy: -50 }))
  expect(text()).toMatch(/-50.*below zero/s)
})

test('the energy history keeps its entries when a further page fails', async () => {
  const { answer, text, press, backend } = await openShop('player_page=energy-entries')
  const entry = (id: number, delta: number) => ({ id, kind: 'boost', delta, created_at: '2026-09-19T10:00:00Z' })
  await answer('/shop/entries', { entries: [entry(2, 30)], next_entry_before_id: 2 })
  await press('↓More')
  await answer('/shop/entries', 409)
  expect(text()).toMatch(/\+30.*failed/s)
  await press('↓More')
  await answer('/shop/entries', { entries: [entry(1, -30)], next_entry_before_id: null })
  expect([/\+30.*-30$/s.test(text()), backend.requests.at(-1)?.query]).toEqual([true, { before_id: '2' }])
})
