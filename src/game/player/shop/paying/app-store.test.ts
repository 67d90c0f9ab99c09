import { beforeEach, expect, test } from 'vitest'
import { openFakeShell } from '@/app/testing/fake-shell'
import { CARD, order, overview, product } from '../testing/sample-shop'

const shell = openFakeShell({ platform: 'ios' })
const { rememberNativeBuild } = await import('@/app/native/shell')
const { loadPurchaseFlows } = await import('@/app/native/purchase-flows')
const { installAppStoreRecovery } = await import('@/app/native/uncredited-purchases')
const { wait } = await import('@/game/core/testing/scripted-world')
const { openShop } = await import('../testing/open-shop')
const flows = await loadPurchaseFlows()
rememberNativeBuild('12')
await installAppStoreRecovery(flows)

const [OVERVIEW, RESERVE] = ['/shop/overview', '/shop/apple/checkout']
const [SUBMIT, RELEASE, CANCEL] = ['/shop/apple/transaction', '/shop/apple/cancel', '/shop/cancel-checkout']
const BUY = 'Buy with Apple · 0,99 €'
const RESERVED = { order_id: 'o1', apple_product_id: 'energy.s' }
const transaction = { transactionId: 't1', signedTransaction: 'signed' }
const products = [product({ apple_product_id: 'energy.s' })]
const awaitingPayment = overview({ products, pending_order: order('checkout_pending', { channel: 'app_store' }) })

const callsOf = (method: string) =>
  shell.calls.filter(({ name }) => name === `StoreKitBridge.${method}`).map(({ options }) => options)

async function openItem(first = overview({ products })) {
  const shop = await openShop('player_page=shop-item&player_item=product:energy_small')
  await shop.answer(OVERVIEW, first)
  return shop
}

beforeEach(() => {
  localStorage.clear()
  shell.calls.length = 0
  shell.answers['StoreKitBridge.products'] = { products: [{ id: 'energy.s', displayPrice: '0,99 €' }] }
  shell.answers['StoreKitBridge.purchase'] = { status: 'purchased', transaction }
  shell.answers['StoreKitBridge.unfinished'] = { transactions: [] }
})

test('an App Store transaction is finished only once the backend has it; until then Buy is disabled', async () => {
  const { press, answer, text, canPress, sent, onChanged } = await openItem()
  await press(BUY)
  await answer(RESERVE, RESERVED)
  expect(callsOf('purchase')).toEqual([{ productId: 'energy.s', appAccountToken: 'o1' }])
  await answer(SUBMIT, 'lost')
  await answer(OVERVIEW, overview({ products }))
  expect([callsOf('finish'), text().includes('Apple is still confirming'), canPress(BUY)]).toEqual([[], true, false])

  for (const _ of ['once', 'again']) shell.emit('StoreKitBridge', 'transaction', transaction)
  await answer(SUBMIT, { belongs_to_current_user: true })
  expect([sent(SUBMIT).length, callsOf('finish')]).toEqual([2, [{ transactionId: 't1' }]])
  for (const _ of ['once', 'again']) await answer(OVERVIEW, overview({ products }))
  expect([canPress(BUY), onChanged.mock.calls.length > 0]).toEqual([true, true])
})

test('a purchase succeeds once the backend has the transaction, even if the App Store never finishes it', async () => {
  shell.answers['StoreKitBridge.finish'] = () => new Promise(() => {})
  const { press, answer, text, canPress } = await openItem()
  await press(BUY)
  await answer(RESERVE, RESERVED)
  await answer(SUBMIT, { belongs_to_current_user: true })
  await answer(OVERVIEW, overview({ products }))
  expect([text().includes('Payment received.'), canPress(BUY)]).toEqual([true, true])
  shell.answers['StoreKitBridge.finish'] = undefined
})

test('buying again after a lost answer reuses the reservation, even if its order fills the quota', async () => {
  const { press, answer, sent, text } = await openItem()
  const full = products.map((one) => ({ ...one, quota: { ...one.quota, max_per_order: 0 } }))
  await press(BUY)
  await answer(RESERVE, 'lost')
  await answer(
    OVERVIEW,
    overview({ products: full, pending_order: order('checkout_pending', { channel: 'app_store' }) }),
  )
  await press(BUY)
  await answer(RESERVE, 409)
  await answer(OVERVIEW, overview({ products }))
  await press(BUY)
  await answer(RESERVE, RESERVED)
  await answer(SUBMIT, { belongs_to_current_user: true })
  const ids = sent(RESERVE).map(({ request_id }) => request_id)
  expect([ids.map((id) => ids.indexOf(id)), text().includes('Payment received.')]).toEqual([[0, 0, 2], true])
})

test('an order awaiting payment can be canceled, and the next purchase creates a new order', async () => {
  const { press, answer, sent } = await openItem()
  await press(BUY)
  await answer(RESERVE, 'lost')
  await answer(OVERVIEW, awaitingPayment)
  await press('Cancel checkout')
  await answer(CANCEL, order('checkout_expired', { channel: 'app_store' }))
  await answer(OVERVIEW, overview({ products }))
  await press(BUY)
  expect(new Set(sent(RESERVE).map(({ request_id }) => request_id)).size).toBe(2)
})

test('an order is canceled only after the backend has received a transaction left on the phone', async () => {
  const { press, answer, sent, text } = await openItem()
  await press(BUY)
  await answer(RESERVE, RESERVED)
  await answer(SUBMIT, 'lost')
  await answer(OVERVIEW, awaitingPayment)
  shell.answers['StoreKitBridge.unfinished'] = { transactions: [transaction] }
  await press('Cancel checkout')
  await answer(SUBMIT, 503)
  await answer(OVERVIEW, awaitingPayment)
  expect([sent(CANCEL), text()]).toEqual([[], expect.stringContaining('Cancel checkout failed')])
  await press('Cancel checkout')
  await answer(SUBMIT, { belongs_to_current_user: true })
  await answer(CANCEL, order('paid', { channel: 'app_store' }))
  expect(text()).toContain('Payment received.')
})

test('an unanswered month card reservation can be resumed from the main page of the shop', async () => {
  const { answer, press, canPress } = await openShop()
  localStorage.setItem(`shop:apple-reservation:${localStorage.getItem('user_id')}:month_card`, 'kept')
  const card = { ...CARD, apple_product_id: 'energy.s', quota: { ...CARD.quota, remaining: 0, max_per_order: 0 } }
  const pending_order = order('checkout_pending', { channel: 'app_store', product_id: 'month_card' })
  await answer(OVERVIEW, overview({ products: [card], pending_order }))
  await press('Buy')
  expect(canPress(BUY)).toBe(true)
})

test.each([
  [{ status: 'cancelled' }, true, 'Checkout canceled.'],
  [{ status: 'unavailable' }, true, 'Purchases are not available'],
  [Object.assign(new Error('No sheet'), { code: 'PURCHASE_NOT_STARTED' }), true, 'Checkout failed'],
  [new Error('Who knows'), false, 'Checkout failed'],
  [{ status: 'deferred' }, false, 'Apple is still confirming'],
])('the App Store answers %o; the reserved order is released: %s', async (outcome, isReleased, words) => {
  const { press, answer, text, sent } = await openItem()
  shell.answers['StoreKitBridge.purchase'] = outcome
  await press(BUY)
  await answer(RESERVE, RESERVED)
  if (isReleased) await answer(RELEASE, 200)
  for (const _ of sent(OVERVIEW).slice(1)) await answer(OVERVIEW, overview({ products }))
  expect([text().includes(words), sent(RELEASE).length]).toEqual([true, Number(isReleased)])
})

test.each([200, 409])('canceling an unpaid order is retried until the backend answers with %i', async (end) => {
  shell.answers['StoreKitBridge.purchase'] = { status: 'cancelled' }
  const { press, answer, text, canPress, sent } = await openItem()
  const pending_order = order('checkout_pending', { channel: 'app_store' })
  await press(BUY)
  await answer(RESERVE, RESERVED)
  await answer(RELEASE, 'lost')
  await answer(OVERVIEW, overview({ products, pending_order }))
  expect([text().includes('Apple is still'), text().includes('Canceling checkout'), canPress(BUY)]).toEqual([
    false,
    true,
    false,
  ])
  await wait(2000)
  await answer(RELEASE, 401)
  await answer('/auth/refresh', 503)
  shell.emit('App', 'appStateChange', { isActive: true })
  await answer(RELEASE, end)
  await answer(OVERVIEW, overview({ products }))
  await wait(60_000)
  expect([sent(RELEASE), canPress(BUY)]).toEqual([Array.from({ length: 3 }, () => ({ order_id: 'o1' })), true])
})

test('a purchase credited to another account is not shown as received', async () => {
  const { press, answer, text } = await openItem()
  await press(BUY)
  await answer(RESERVE, RESERVED)
  await answer(SUBMIT, { belongs_to_current_user: false })
  expect([text().includes('Payment received.'), callsOf('finish').length]).toEqual([false, 1])
})

test('the order list in the iOS app offers no actions for an order started on the web', async () => {
  const { answer, text, canPress } = await openShop('player_page=shop-orders')
  await answer('/shop/orders', [order()])
  expect(text()).toContain('Awaiting payment')
  expect([canPress('Pay'), canPress('Cancel checkout')]).toEqual([false, false])
})

test('nothing is bought or settled for a player who is no longer signed in', async () => {
  const { press, answer, sent } = await openItem()
  await press(BUY)
  localStorage.removeItem('user_id')
  await answer(RESERVE, RESERVED)
  expect([await flows.settleAppStoreTransaction(transaction), callsOf('purchase'), sent(SUBMIT)]).toEqual([
    false,
    [],
    [],
  ])
})

test('an owned month card can be used without waiting for the App Store prices', async () => {
  const { press, answer, text, sent } = await openShop()
  await answer(OVERVIEW, overview({ products }))
  let price: (answer: object) => void = () => {}
  shell.answers['StoreKitBridge.products'] = () => new Promise((resolve) => (price = resolve))
  for (const _ of ['ask', 'confirm']) await press('Use')
  await answer(OVERVIEW, overview({ products }))
  expect([sent('/shop/items/use').length, text()]).toEqual([1, expect.stringContaining('0,99 €')])
  price({ products: [] })
})

test('products without an App Store price are not for sale, and no web checkout is offered instead', async () => {
  shell.answers['StoreKitBridge.products'] = new Error('Offline')
  const { text, ui, answer, canPress } = await openItem()
  expect(text()).toContain('Purchases are not available')
  ui.navigateBack()
  await wait()
  await answer(OVERVIEW, overview({ pending_order: order() }))
  expect([canPress('Continue to payment'), canPress('Cancel checkout')]).toEqual([false, true])
})
