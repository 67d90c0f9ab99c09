import { beforeEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { FakeBackend } from '@/app/testing/fake-backend'
import { openFakeShell } from '@/app/testing/fake-shell'

const shell = openFakeShell({ platform: 'android' })
const { rememberNativeBuild } = await import('@/app/native/shell')
const { handleCheckoutReturn } = await import('./android-return')
const { askForCheckout, leaveForCheckout } = await import('./hosted-checkout')
rememberNativeBuild('12')

const KEY = 'shop:android-checkout:7'
const GAME = '/world/w1?role_id=mei'
const SHOP = `${GAME}&surface=player&player_page=shop`
const LINK = 'https://play.dalmora.example/api/shop/android-return?'

const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/world/:worldId', component: {} }] })
await router.push(GAME)
await handleCheckoutReturn(router)
const leave = vi.fn<(address: string | URL) => void>()

async function checkOut(url = 'https://pay.example/1') {
  const backend = new FakeBackend()
  const wish = { productId: 'month_card', channel: 'stripe_alipay', quantity: 1, roleId: 'mei' } as const
  const left = askForCheckout(wish).then(
    (page) => leaveForCheckout(page.order_id, page.url!, wish.roleId),
    ({ message }: Error) => message,
  )
  await backend.answer('/shop/checkout', 200, { order_id: 'o1', url })
  return left
}

async function arrivalAfter(...events: [event: string, data: object][]): Promise<string> {
  await router.replace(GAME)
  for (const [event, data] of events) shell.emit('App', event, data)
  await new Promise((resolve) => setTimeout(resolve, 10)) // enough: nothing here uses a timer
  return router.currentRoute.value.fullPath
}
const resumed: [string, object] = ['appStateChange', { isActive: true }]
const opened = (query: string): [string, object] => ['appUrlOpen', { url: LINK + query }]

beforeEach(() => {
  localStorage.clear()
  localStorage.setItem('access_token', 'token')
  localStorage.setItem('user_id', '7')
  history.replaceState(null, '', '/world/w1')
  vi.spyOn(location, 'assign').mockImplementation(leave.mockClear())
})

test.each(['http://pay.example/1', '/api/checkout/1', ''])(
  'the checkout URL "%s" is rejected, and nothing is stored',
  async (url) => {
    expect(await checkOut(url)).toBe('Invalid Android Stripe checkout response')
    expect([localStorage.getItem(KEY), leave.mock.calls]).toEqual([null, []])
  },
)

test('after a checkout, only the first app resume opens the shop; a return link still ends the checkout', async () => {
  await checkOut()
  expect([await arrivalAfter(resumed), await arrivalAfter(resumed)]).toEqual([`${SHOP}&checkout=o1`, GAME])
  expect(await arrivalAfter(opened('checkout=o2'))).toBe(GAME)
  expect([await arrivalAfter(opened('checkout=o1')), localStorage.getItem(KEY)]).toEqual([`${SHOP}&checkout=o1`, null])
})

test('a return link that cancels the checkout is not overridden by the app resume that follows it', async () => {
  await checkOut()
  expect(await arrivalAfter(opened('checkout_canceled=o1'), resumed)).toBe(`${SHOP}&checkout_canceled=o1`)
})

test.each([
  [`${SHOP}&checkout=o1`, `${SHOP}&checkout=o1`],
  ['{"path":"https://evil.example/world/w1"}', GAME],
  ['{"path":', GAME],
])('resuming the app with the stored return address %s opens %s', async (stored, address) => {
  localStorage.setItem(KEY, stored)
  expect(await arrivalAfter(resumed)).toBe(address)
})

test('launching the app through the return link also handles the checkout result', async () => {
  await checkOut()
  shell.answers['App.getLaunchUrl'] = { url: `${LINK}checkout_canceled=o1` }
  await handleCheckoutReturn(router)
  await vi.waitFor(() => expect(localStorage.getItem(KEY)).toBeNull())
  expect(router.currentRoute.value.query.checkout_canceled).toBe('o1')
})
