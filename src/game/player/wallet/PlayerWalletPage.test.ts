import { beforeEach, expect, test, vi } from 'vitest'
import { h } from 'vue'
import type { DeliveryMenuItem } from '@/app/api/phone-records'
import type { PlayerShopMenu, WalletRequest, WalletState } from '@/app/api/wallet'
import { samplePresence, sampleSnapshot } from '@/game/core/testing/sample-snapshot'
import { wait } from '@/game/core/testing/scripted-world'
import { useUiStore } from '@/game/navigation/ui-store'
import { openMoneyPages } from '../testing/money-pages'
import PlayerWalletPage from './PlayerWalletPage.vue'

const [SYNC, PAY, MENU] = ['/game/player/wallet/sync', '/game/player/wallet/pay', '/game/player/shop']
const KEY = 'player-wallet-payment:w1:mei:1'
const OF_ANOTHER_TAB = { world_id: 'w1', role_id: 'mei', request_id: 'other', operation: 'transfer', amount: 7 }

const spend = (id: number, results: WalletRequest['results'] = []): WalletRequest => ({
  id,
  operation: 'transfer',
  amount: id,
  created_at: `2026-09-19T10:00:${10 + id}Z`,
  results,
})

const wallet = (changes: Partial<WalletState> = {}): WalletState => ({
  balance: 500,
  transfer_fee_percent: 5,
  pending_credit: 0,
  requests: [],
  incoming: [],
  next_before_id: null,
  next_incoming_id: null,
  ...changes,
})

const dish = (n: number): DeliveryMenuItem => ({
  restaurant_place_id: n % 2 ? 'odd' : 'even',
  restaurant_name: n % 2 ? 'Odd Bowls' : 'Even Plates',
  food_template_id: `dish${n}`,
  drink_id: '',
  name: `Dish ${n}`,
  category: 'dish',
  taste_tags: [],
  effects: [],
  rarity: '',
  available: true,
  unavailable_reason: '',
  description: '',
  strength: '',
  list_price: 10 + n,
  customer_price: 10 + n,
  delivery_fee: 2,
  total_price: 12 + n,
})

const menu = (changes: Partial<PlayerShopMenu> = {}): PlayerShopMenu => ({
  food: Array.from({ length: 17 }, (_, n) => dish(n)),
  snacks: [],
  medicine: [],
  addresses: [{ destination_id: 'flat', kinds: ['home'] }],
  max_quantity: 3,
  food_loading: false,
  ...changes,
})

const render = () =>
  h(PlayerWalletPage, { active: useUiStore().playerPage === 'wallet', roleId: 'mei', worldId: 'w1', roleName: 'Mei' })

async function openWallet(query = '', first: WalletState | number = wallet()) {
  const pages = await openMoneyPages(render, `player_page=wallet&${query}`)
  await pages.answer(SYNC, first)
  const number = () => pages.page().get<HTMLInputElement>('input[inputmode=numeric]')
  return {
    ...pages,
    number,
    /** Loses the answer to a payment, and also the request by which the client then checks its outcome. */
    async loseAnswer(outcome: 'lost' | number = 'lost', body?: unknown) {
      await pages.answer(PAY, outcome, body)
      if (outcome === 'lost' || outcome >= 500) await pages.answer(SYNC, 'lost')
    },
    async transfer(amount: string) {
      await number().setValue(amount)
      await pages.press('Continue')
      await pages.press('Pay')
    },
  }
}

beforeEach(() => {
  localStorage.clear()
  sessionStorage.clear()
})

test('only whole amounts within the balance can be paid; changing the amount cancels the confirmation', async () => {
  const { number, text, canPress, press } = await openWallet()
  const cases = [
    ['0', false, 'Enter a whole amount'],
    ['1.5', false, 'Enter a whole amount'],
    ['1.000', false, 'Enter a whole amount'],
    ['1000000001', false, 'Enter a whole amount'],
    ['501', false, 'Insufficient wallet balance'],
    ['1', false, 'The fee would take all of it'],
    ['５００', true, 'Total $500'],
    ['101', true, 'Fee $6 · Recipient gets $95'],
  ] as const
  for (const [amount, isAllowed, words] of cases) {
    await number().setValue(amount)
    expect([canPress('Continue'), text().includes(words)], amount).toEqual([isAllowed, true])
  }
  await press('Continue')
  expect(text()).toContain('Spend $101 for Mei?')
  await number().setValue('102')
  expect(canPress('Pay')).toBe(false)
})

test.each(['lost', 503, 429, 409] as const)(
  'payment response %s: only Retry resends the payment, with the same data, even after a page reload',
  async (fault) => {
    const { transfer, loseAnswer, answer, text, reopen, press, sent, ui } = await openWallet()
    await transfer('101')
    expect(JSON.parse(localStorage.getItem(KEY)!), 'stored before it is answered').toMatchObject(sent(PAY)[0])
    await loseAnswer(fault)
    await answer(SYNC, 'lost')
    expect(text()).toMatch(/Confirming this \$101 payment.*(Payment outcome unknown|busy right now)/s)
    await reopen()
    await answer(SYNC, wallet())
    await wait(60_000)
    expect([sent(PAY).length, text()]).toEqual([1, expect.stringContaining('Confirming this $101 payment')])

    await press('Retry')
    await answer(PAY, 200)
    expect(sent(PAY)).toEqual([sent(PAY)[0], sent(PAY)[0]])
    expect([localStorage.getItem(KEY), ui.playerWalletTab]).toEqual([null, 'history'])
  },
)

test.each([
  ['new entry with the same amount', { id: 5, amount: 101, after: 0 }, true],
  ['same amount, but listed before the payment', { id: 4, amount: 101, after: 0 }, false],
  ['same amount, but created 10 seconds before the payment', { id: 5, amount: 101, after: -10_000 }, false],
  ['same amount, but created 70 seconds after the payment', { id: 5, amount: 101, after: 70_000 }, false],
  ['new entry with another amount', { id: 5, amount: 7, after: 0 }, false],
])(
  'an unanswered payment is resolved only if the wallet lists a matching entry: %s',
  async (_, { id, amount, after }, isOver) => {
    const { transfer, loseAnswer, answer, text, reopen, ui } = await openWallet('', wallet({ requests: [spend(4)] }))
    await transfer('101')
    const spends = [{ ...spend(id), amount, created_at: new Date(Date.now() + after).toISOString() }]
    await loseAnswer()
    await answer(SYNC, 'lost')
    await reopen()
    await answer(SYNC, wallet({ requests: spends }))
    expect([localStorage.getItem(KEY) === null, ui.playerWalletTab]).toEqual([isOver, isOver ? 'history' : 'transfer'])
    if (!isOver) return expect(text()).toContain('Confirming this $101 payment')
    await answer(SYNC, wallet({ requests: spends }))
    expect(text()).toMatch(/^(?!.*(Confirming|unknown)).*−\$101/s)
  },
)

test.each([
  ['is cleared once the payment succeeds', 200, ''],
  ['stays in the form if the payment is refused', 422, '101'],
])('after a page reload, the typed amount %s', async (_, status, left) => {
  const { transfer, answer, press, reopen, number, ui } = await openWallet()
  await transfer('101')
  await reopen()
  await answer(SYNC, wallet())
  await press('Retry')
  await answer(PAY, status)
  ui.setPlayerWalletTab('transfer')
  await answer(SYNC, wallet())
  expect(number().element.value).toBe(left)
})

test('a payment with an unknown outcome shows the error message of the backend', async () => {
  const { transfer, loseAnswer, answer, text } = await openWallet()
  await transfer('101')
  await loseAnswer(503, { detail: 'Closed until 18:00' })
  await answer(SYNC, wallet())
  expect(text()).toMatch(/^(?!.*unknown).*Confirming this \$101 payment.*Closed until 18:00/s)
})

test('paying while offline leaves nothing pending: the form stays filled in and shows the network error', async () => {
  const { transfer, answer, text, number } = await openWallet()
  vi.stubGlobal('navigator', { ...navigator, onLine: false })
  await transfer('101')
  await answer(PAY, 'lost')
  await answer(SYNC, 'lost')
  expect([localStorage.getItem(KEY), number().element.value]).toEqual([null, '101'])
  expect(text()).toMatch(/^(?!.*(Confirming|unknown)).*Network connection failed/s)
  await wait(10_000)
  await answer(SYNC, wallet())
  expect(text(), 'the line is back').not.toContain('Network connection failed')
})

test('a refused payment keeps the form filled in; a successful one clears it and updates the balance', async () => {
  const { transfer, answer, text, number, sent, ui, game } = await openWallet()
  for (const status of [400, 403, 404, 422]) {
    await transfer('101')
    await answer(PAY, status)
    await answer(SYNC, wallet())
    expect([localStorage.getItem(KEY), number().element.value], `${status}`).toEqual([null, '101'])
    expect(text()).not.toContain('outcome unknown')
  }

  await transfer('101')
  await answer(PAY, 200)
  expect(game.sceneStream.at(-1)?.text).toContain('$101')
  await answer(SYNC, wallet({ balance: 399 }))
  ui.setPlayerWalletTab('transfer')
  await wait()
  expect([text().includes('$399'), number().element.value]).toEqual([true, ''])
  expect(new Set(sent(PAY).map(({ request_id }) => request_id)).size).toBe(5)
})

test('screen readers announce an amount above the balance and a refused payment', async () => {
  const { page, number, transfer, answer } = await openWallet()
  const hint = page().get('.actions [role=status]') // announced only if the element is there before its text
  await number().setValue('501')
  expect(hint.text()).toBe('Insufficient wallet balance')
  await transfer('101')
  expect(page().find('[role=alert]').exists()).toBe(false)
  await answer(PAY, 422, { detail: 'Their account is closed.' })
  expect(page().get('[role=alert]').text()).toContain('Their account is closed.')
})

test('Pay is disabled while the balance is loading, and a double click sends only one payment', async () => {
  const { number, press, canPress, answer, page, sent, text } = await openWallet()
  await number().setValue('101')
  await press('Continue')
  await wait(10_000)
  expect(canPress('Pay')).toBe(false)
  await answer(SYNC, wallet())
  for (const _ of ['once', 'again']) page().getComponent({ name: 'PxConfirm' }).vm.$emit('confirm')
  await wait()
  expect([sent(PAY).length, text().includes('Processing')]).toEqual([1, true])
})

test('a press on Pay counts even if it brings the player back from another window', async () => {
  const { number, press, sent } = await openWallet()
  await number().setValue('101')
  await press('Continue')
  window.dispatchEvent(new Event('focus'))
  await wait()
  await press('Pay')
  expect(sent(PAY)).toHaveLength(1)
})

test('keyboard focus stays on the wallet page when the focused Pay button disappears', async () => {
  const { number, press, page } = await openWallet()
  await number().setValue('101')
  await press('Continue')
  page().get<HTMLElement>('.px-confirm .is-primary').element.focus()
  await press('Pay')
  expect(document.activeElement?.className).toContain('body')
})

test("a successful payment does not reopen a closed wallet; reopening it picks up other tabs' payments", async () => {
  const { transfer, answer, text, ui, sent } = await openWallet()
  await transfer('101')
  ui.openScreen('player.shop')
  await wait()
  await answer(PAY, 200)
  expect([ui.playerPage, ui.playerWalletTab]).toEqual(['shop', 'transfer'])
  async function comeBack(): Promise<void> {
    ui.openScreen('player.wallet')
    await answer(SYNC, wallet())
  }
  localStorage.setItem(KEY, JSON.stringify(OF_ANOTHER_TAB))
  await comeBack()
  expect([text(), sent(PAY).length]).toEqual([expect.stringContaining('Confirming this $7 payment'), 1])
  ui.openScreen('player.shop')
  await wait()
  localStorage.removeItem(KEY)
  await comeBack()
  expect(text()).not.toContain('Confirming')
})

test('a refused purchase reloads the products, so that the item can be bought at its new price', async () => {
  const { answer, press, page, text, canPress, reopen, sent } = await openWallet('wallet_tab=snacks')
  const sells = (price: number) => menu({ snacks: [{ product_id: 0, name: 'Bun', price, description: '' }] })
  await answer(MENU, sells(8))
  page().getComponent({ name: 'PxSelect' }).vm.$emit('update:modelValue', '0')
  await reopen()
  await answer(SYNC, wallet())
  await answer(MENU, sells(8))
  await press('Continue')
  await press('Pay')
  await answer(PAY, 422, { detail: 'The price has changed' })
  await answer(SYNC, wallet())
  await answer(MENU, sells(9))
  expect([text(), canPress('Continue')]).toEqual([expect.stringMatching(/The price has changed.*Total \$9/), true])
  expect(sent(PAY)[0].product_id, 'as it came').toBe(0)
})

test('a toast reports how a payment ended if the player has left the wallet', async () => {
  const { transfer, loseAnswer, answer, press, text, toasts, sent, ui, game, backend } = await openWallet()
  async function leaveAfterPaying() {
    await transfer('101')
    ui.navigateBack()
    await wait()
  }
  await leaveAfterPaying()
  await answer(PAY, 422, { detail: 'Too little' })
  expect(toasts()).toEqual(['Payment $101: Too little'])

  ui.openScreen('player.wallet')
  await wait()
  expect(text()).toContain('Too little')
  ui.setPlayerWalletTab('history')
  await wait()
  expect(text()).not.toContain('Too little')

  ui.setPlayerWalletTab('transfer')
  await answer(SYNC, wallet())
  await leaveAfterPaying()
  await loseAnswer()
  expect(toasts()[1]).toBe('Payment $101: Payment outcome unknown. Please retry')
  async function showNothing(): Promise<void> {
    for (const { path, answer: give } of backend.requests) if (path === SYNC) give(200, wallet())
    await wait()
  }
  for (let looks = 0; looks < 5; looks++) {
    await wait(30_000)
    await showNothing()
  }
  expect(toasts()[2]).toMatch(/^Payment \$101: It does not seem to have arrived/)

  ui.openScreen('player.wallet')
  await wait()
  await showNothing()
  expect(text(), 'the filled-in form is back').toMatch(/^(?!.*Confirming).*Total \$101/s)
  await press('Continue')
  await press('Pay')
  expect(sent(PAY)[2], 'the first may still arrive').toMatchObject({ request_id: sent(PAY)[1].request_id })
  game.currentRoleId = 'bo'
  ui.navigateBack()
  await answer(PAY, 200)
  expect(toasts()[3]).toBe('The $101 payment went through.')
})

test('a payment missing from the wallet for over a minute counts as not received, and the form returns', async () => {
  const { transfer, answer, text, reopen, number } = await openWallet()
  await transfer('101')
  await answer(PAY, 409)
  await reopen()
  for (let seconds = 0; seconds < 80; seconds += 10) {
    expect(text()).not.toContain('Total')
    await answer(SYNC, wallet())
    await wait(10_000)
  }
  await answer(SYNC, wallet())
  expect([text(), number().element.value]).toEqual([expect.stringContaining('It does not seem to have arrived'), '101'])
})

test('a retry in another browser tab restarts the wait until a payment counts as not received', async () => {
  const { transfer, loseAnswer, text, backend } = await openWallet()
  await transfer('101')
  await loseAnswer()
  const seen: boolean[] = []
  for (let seconds = 0; seconds < 160; seconds += 10) {
    if (seconds === 50) localStorage.setItem(`${KEY}:left`, String(Date.now()))
    for (const { path, answer: give } of backend.requests) if (path === SYNC) give(200, wallet())
    await wait(10_000)
    if (seconds === 100 || seconds === 150) seen.push(text().includes('Total $101'))
  }
  expect(seen).toEqual([false, true])
})

test('a successful payment does not switch away from another wallet tab, and a toast reports it', async () => {
  const { transfer, answer, toasts, ui } = await openWallet()
  await transfer('101')
  ui.setPlayerWalletTab('snacks')
  await answer(PAY, 200)
  expect([ui.playerWalletTab, toasts()]).toEqual(['snacks', ['The $101 payment went through.']])
})

test('a payment appears in the history before the backend lists it, and only once', async () => {
  const { transfer, answer, text, ui } = await openWallet()
  const seen: unknown[] = []
  async function pay(amount: string, requests: WalletRequest[]): Promise<void> {
    ui.setPlayerWalletTab('transfer')
    await wait()
    await transfer(amount)
    await answer(PAY, 200)
    await answer(SYNC, wallet({ requests }))
    seen.push(text().match(/−\$\d+/g))
  }
  await pay('101', [])
  await pay('101', [spend(101)]) // the wallet shows only the first payment
  await wait(3000)
  await answer(SYNC, wallet({ requests: [{ ...spend(101), id: 102 }, spend(101)] }))
  seen.push(text().match(/−\$\d+/g))
  expect(seen).toEqual([['−$101'], ['−$101', '−$101'], ['−$101', '−$101']])
})

test("another browser tab's unanswered payment blocks a new one, and only Retry resends it", async () => {
  const { transfer, text, press, sent } = await openWallet()
  localStorage.setItem(KEY, JSON.stringify(OF_ANOTHER_TAB))
  await transfer('101')
  expect([sent(PAY), text()]).toEqual([[], expect.stringContaining('Confirming this $7 payment')])
  await press('Retry')
  expect(sent(PAY)).toEqual([OF_ANOTHER_TAB])
})

test('Retry does not resend a payment that another browser tab has resolved, but opens the history', async () => {
  const { transfer, loseAnswer, press, sent, ui } = await openWallet()
  await transfer('101')
  await loseAnswer()
  localStorage.removeItem(KEY)
  await press('Retry')
  expect([sent(PAY).length, ui.playerWalletTab]).toEqual([1, 'history'])
})

test.each(['while this tab checks the outcome', 'after a failed check in this tab'])(
  'the wallet opens the history if another browser tab resolves the payment %s',
  async (when) => {
    const { transfer, loseAnswer, answer, ui, backend } = await openWallet()
    await transfer('101')
    if (when === 'after a failed check in this tab') await loseAnswer()
    else await answer(PAY, 'lost')
    localStorage.removeItem(KEY)
    for (let looks = 0; looks < 3; looks++) {
      for (const { path, answer: give } of backend.requests) if (path === SYNC) give(200, wallet()) // payment missing
      await wait(10_000)
    }
    expect(ui.playerWalletTab).toBe('history')
  },
)

test.each(['this', 'another'])(
  'a payment from %s browser tab that was resolved while the wallet was closed opens the history',
  async (tab) => {
    const { transfer, loseAnswer, reopen, ui } = await openWallet()
    if (tab === 'another') localStorage.setItem(KEY, JSON.stringify(OF_ANOTHER_TAB))
    await transfer('101')
    if (tab === 'this') await loseAnswer()
    localStorage.removeItem(KEY)
    const leadsThere = vi.spyOn(ui, 'showPlayerWalletHistory')
    await reopen()
    expect(leadsThere).toHaveBeenCalledOnce()
  },
)

test("a response to this tab's payment does not delete the pending payment stored by another tab", async () => {
  const { transfer, answer } = await openWallet()
  await transfer('101')
  localStorage.setItem(KEY, JSON.stringify(OF_ANOTHER_TAB))
  await answer(PAY, 200)
  expect(localStorage.getItem(KEY)).toBe(JSON.stringify(OF_ANOTHER_TAB))
})

test("another user's pending payment in the same browser is ignored", async () => {
  localStorage.setItem('player-wallet-payment:w1:mei:another', JSON.stringify(OF_ANOTHER_TAB))
  const { transfer, sent, text } = await openWallet()
  expect(text()).not.toContain('Confirming')
  await transfer('101')
  expect(sent(PAY)).toMatchObject([{ amount: 101 }])
})

test.each([
  '{"amount":',
  'null',
  JSON.stringify({ ...OF_ANOTHER_TAB, amount: 'much' }),
  JSON.stringify({ ...OF_ANOTHER_TAB, role_id: 'bo' }),
])('a stored payment that is invalid or of another resident does not block new payments: %s', async (stored) => {
  localStorage.setItem(KEY, stored)
  const { transfer, sent } = await openWallet()
  await transfer('101')
  expect(sent(PAY)).toMatchObject([{ amount: 101 }])
})

test('a payment that cannot be saved to localStorage is not sent', async () => {
  const { transfer, answer, text, sent, canPress } = await openWallet()
  vi.stubGlobal('localStorage', {
    getItem: localStorage.getItem.bind(localStorage),
    setItem() {
      throw new DOMException('Full', 'QuotaExceededError')
    },
    clear: localStorage.clear.bind(localStorage),
  })
  await transfer('101')
  await answer(SYNC, wallet())
  expect([sent(PAY), text().includes('nothing was sent'), canPress('Pay')]).toEqual([[], true, true])
})

test('syncing keeps the older history pages that were loaded, and pauses while the wallet is closed', async () => {
  const refund = { result: 'refund', credited: false, amount: 3, note: '' } as const
  const first = wallet({ requests: [spend(4), spend(3, [refund])], next_before_id: 3 })
  const { answer, press, page, text, sent, ui } = await openWallet('wallet_tab=history', first)
  const amounts = () =>
    page()
      .findAll('.amount')
      .map((amount) => amount.text())
  await press('↓Earlier')
  await answer(SYNC, wallet({ requests: [spend(3), spend(2)], next_before_id: 2 }))
  expect(text()).toContain('Refund of $3 processing')

  await wait(10_000)
  await answer(SYNC, wallet({ requests: [spend(4), spend(3, [{ ...refund, credited: true }])], next_before_id: 3 }))
  await wait(10_000)
  await answer(SYNC, wallet({ requests: [spend(4), spend(5)], next_before_id: 4 })) // not sorted
  await wait(10_000)
  await answer(SYNC, 503)
  expect([amounts(), text().includes('Refunded $3')]).toEqual([['−$5', '−$4', '−$3', '−$2'], true])

  ui.navigateBack()
  await wait(60_000)
  expect(sent(SYNC)).toHaveLength(5)
})

test('the wallet history is sorted by time and has no gaps when many new payments arrive at once', async () => {
  const first = wallet({ requests: [spend(3), spend(2), spend(1)] })
  const { answer, text, canPress } = await openWallet('wallet_tab=history', first)
  // Payment 2 stays hidden, because not all payments since then are loaded.
  const incoming = [6, 2].map((n) => ({ ...spend(n), role_name: 'Mei', credited: true }))
  const shown = () => [text().match(/[+−]\$\d/g), canPress('↓Earlier')]
  await wait(10_000)
  await answer(SYNC, wallet({ requests: [spend(7), spend(5)], next_before_id: 5, incoming }))
  expect(shown()).toEqual([['−$7', '+$6', '−$5'], true])
  await wait(10_000)
  await answer(SYNC, wallet({ requests: [spend(9), spend(8), spend(7)], next_before_id: 7, incoming }))
  expect(shown()).toEqual([['−$9', '−$8', '−$7', '+$6', '−$5'], true])
})

test('after a payment, the wallet shows "Loading" until a sync that started later has finished', async () => {
  const { transfer, answer, text } = await openWallet()
  await wait(5000)
  await transfer('101')
  await wait(5000)
  await answer(PAY, 200)
  expect(text()).toContain('Loading wallet')
  await answer(SYNC, wallet())
  expect(text()).toMatch(/^(?!.*(No transactions|\$500)).*Loading wallet/s)
  await answer(SYNC, wallet({ balance: 399, requests: [spend(1)] }))
  expect(text()).toMatch(/\$399.*−\$1/s)
})

test('the food menu is requested again while the backend prepares it; a failed request shows an error', async () => {
  const { answer, text, press, page } = await openWallet('wallet_tab=food')
  await answer(MENU, menu({ food_loading: true }))
  expect(text()).toContain('Delivery menus are loading')
  await wait(10_000)
  await answer(MENU, 409)
  expect(text()).toContain('Unable to load wallet')
  await press('Retry')
  await answer(MENU, menu())
  expect(text()).toMatch(/17 items.*Show 10 more/)
  await press('↓Show 10 more')
  await page().get('input[type=search]').setValue('Dish 1')
  expect(text(), 'begun anew').toMatch(/8 items.*Show 2 more/)
})

test('the food menu says why no restaurant takes orders, and when a search finds nothing', async () => {
  const { answer, text, page } = await openWallet('wallet_tab=food')
  await answer(MENU, menu({ food: [{ ...dish(0), available: false, unavailable_reason: 'The kitchens are shut' }] }))
  expect(text()).toContain('The kitchens are shut')
  await page().get('input[type=search]').setValue('Pancake')
  expect(text()).toContain('No matching items')
})

test('the food menu is loaded again every game hour, because restaurants open and close', async () => {
  const { answer, text, snapshot } = await openWallet('wallet_tab=food')
  await answer(MENU, menu({ food: [{ ...dish(0), available: false, unavailable_reason: 'The kitchens are shut' }] }))
  const { clock } = sampleSnapshot()
  await snapshot({ clock: { ...clock, game_time: { ...clock.game_time, modern_time: '09:00' } } })
  await answer(MENU, menu({ food: [], food_loading: true }))
  expect(text(), 'the old menu stays while the backend prepares the new one').toContain('The kitchens are shut')
  await wait(10_000)
  await answer(MENU, menu())
  expect(text()).not.toContain('The kitchens are shut')
})

test('a dish that is sold out or too expensive cannot be ordered, not even through a direct link', async () => {
  const { answer, page, ui, canPress } = await openWallet('wallet_tab=food', wallet({ balance: 13 }))
  await answer(MENU, menu({ food: [{ ...dish(0), available: false }, dish(2)] }))
  await page().get('.px-list-group [aria-expanded]').trigger('click')
  expect([page().text().includes('Choose item'), canPress('Choose item')]).toEqual([true, false])
  ui.openScreen('player.wallet.checkout', { productKey: 'even|dish0' })
  await wait()
  page().getComponent({ name: 'PxSelect' }).vm.$emit('update:modelValue', 'flat')
  await wait()
  expect([page().text().includes('Total $12'), canPress('Continue')]).toEqual([true, false])
})

test('drinks from the same bar are distinguished by drink id, since they have no food template id', async () => {
  const { answer, page, press, sent } = await openWallet('wallet_tab=food&player_food=even%7Cgin')
  const untold = { food_template_id: '', effects: undefined as never }
  const drinks = ['rum', 'gin'].map((drink_id) => ({ ...dish(0), ...untold, drink_id }))
  await answer(MENU, menu({ food: drinks }))
  await page().get('[aria-expanded]').trigger('click')
  expect(page().text()).toContain('$10 per glass')
  page().getComponent({ name: 'PxSelect' }).vm.$emit('update:modelValue', 'flat')
  await wait()
  await press('Continue')
  await press('Pay')
  expect(sent(PAY)).toMatchObject([{ product_id: 'gin' }])
})

test.each([
  ['a new menu is being prepared', { food: [], food_loading: true }],
  ['the dish is taken off the menu', { food: [dish(3)] }],
])('the order form keeps the note that the player is typing when %s', async (_, changes) => {
  const { answer, page, ui } = await openWallet('wallet_tab=food&player_food=odd%7Cdish1')
  await answer(MENU, menu())
  ui.openScreen('player.shop')
  await wait()
  ui.openScreen('player.wallet')
  ui.setPlayerWalletTab('food')
  ui.openScreen('player.wallet.checkout', { productKey: 'odd|dish1' })
  await wait()
  const note = page().get<HTMLInputElement>('input[maxlength="200"]')
  await note.setValue('Enjoy')
  await answer(SYNC, wallet())
  await answer(MENU, menu(changes))
  expect(page().get<HTMLInputElement>('input[maxlength="200"]').element).toBe(note.element)
})

test('a meal for the resident can be paid only with an address and within the quantity limit', async () => {
  const { answer, press, page, text, ui, number, canPress, sent } = await openWallet('wallet_tab=food')
  await answer(MENU, menu())
  await page().get('[data-tab-id=shops]').trigger('click')
  await page().findAll('.px-list-item')[1]?.trigger('click')
  ui.navigateBack()
  await wait()
  expect(text(), 'back among the restaurants').toContain('From $13')
  await page().findAll('.px-list-item')[1]?.trigger('click')
  expect(text()).toMatch(/8 items.*Show 2 more/s)
  await page().get('.px-list-group [aria-expanded]').trigger('click')
  await press('Choose item')
  expect([ui.playerFoodKey, canPress('Continue')]).toEqual(['odd|dish1', false])

  page().getComponent({ name: 'PxSelect' }).vm.$emit('update:modelValue', 'flat')
  await number().setValue('4')
  expect([canPress('Continue'), text().includes('At most 3')]).toEqual([false, true])
  await number().setValue('3')
  await press('Continue')
  await press('Pay')
  expect(sent(PAY)).toMatchObject([
    { operation: 'food', amount: 39, quantity: 3, product_id: 'dish1', shop_id: 'odd', destination_id: 'flat' },
  ])
})

test("a meal ordered to the resident's current place follows them when they move before the payment", async () => {
  const { answer, page, press, snapshot } = await openWallet('wallet_tab=food')
  const addressesAt = (place: string, food_loading = false) =>
    menu({
      food_loading,
      addresses: [
        { destination_id: 'flat', kinds: ['home'] },
        { destination_id: place, kinds: ['current'] },
      ],
    })
  async function walkTo(place_id: string, food_loading = false): Promise<void> {
    await snapshot({ role_presences: { mei: samplePresence('Mei', { location: { place_id } }) } })
    await answer(MENU, addressesAt(place_id, food_loading))
  }
  await answer(MENU, addressesAt('street'))
  await page().get('.px-list-group [aria-expanded]').trigger('click')
  await walkTo('park')
  await press('Choose item') // its card is still open

  const address = page().getComponent({ name: 'PxSelect' })
  for (const [chosen, next, goesTo, food_loading] of [
    ['', 'pool', '', false],
    ['pool', 'cafe', 'cafe', false],
    ['cafe', 'gym', 'gym', true],
    ['flat', 'street', 'flat', false],
  ] as const) {
    address.vm.$emit('update:modelValue', chosen)
    await walkTo(next, food_loading)
    expect(address.props('modelValue'), chosen).toBe(goesTo)
  }
})
