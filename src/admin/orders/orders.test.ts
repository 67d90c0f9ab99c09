import { expect, test } from 'vitest'
import type { AdminShopOrder } from '@/app/api/admin-records'
import { openConsole } from '../testing/open-console'

const [ORDERS, GRANT] = ['/admin/shop/orders', '/admin/shop/grant-energy']

const anOrder = (id: number): AdminShopOrder => ({
  order_id: `o${id}`,
  user_id: 42,
  product_id: 'energy_small',
  quantity: 3,
  channel: 'app_store',
  status: 'paid',
  pending: false,
  refunded_units: 1,
  created_at: '2026-03-07T06:05:00Z',
  delivered_at: null,
})

test('a grant whose answer was lost goes out again under the same id; any other gets a new one', async () => {
  const { view, text, asked, answer, fail, settle } = await openConsole('/admin/shop-orders')
  const form = view.get('form[aria-label="补偿能量"]')
  const [user, amount] = form.findAll('input')
  async function grant(userId: string, energy: string) {
    await user!.setValue(userId)
    await amount!.setValue(energy)
    await form.trigger('submit')
    await settle()
  }
  for (const unfit of ['0', '1.5', '1e21']) await grant('7', unfit)
  expect(asked(GRANT)).toEqual([])

  await grant('7', '50')
  await fail(GRANT)
  for (const [userId, energy] of [
    ['7', '60'],
    ['9', '50'],
  ] as const) {
    await grant(userId, energy)
    await fail(GRANT, '用户不存在。', 404)
  }
  await grant('7', '50')
  await grant('8', '70') // typed while the grant runs
  await answer(GRANT, { energy: 80 })
  expect(text()).toContain('没有重复发放，用户 #7 现有能量 80')
  expect(amount!.element.value).toBe('70')
  await grant('7', '50')
  await answer(GRANT, { energy: 130 })
  expect(text()).toContain('已发放，用户 #7 现有能量 130')
  expect(amount!.element.value).toBe('')

  const bodies = asked(GRANT).map(({ body }) => JSON.stringify(body))
  expect(bodies.map((body) => bodies.indexOf(body))).toEqual([0, 1, 2, 0, 4])
})

test('a grant without an answer keeps its id while the operator looks at another page, not for the next one', async () => {
  const { view, fail, go } = await openConsole('/admin/shop-orders')
  async function grant() {
    const form = view.get('form[aria-label="补偿能量"]')
    for (const field of form.findAll('input')) await field.setValue('5')
    await form.trigger('submit')
    return (await fail(GRANT)).body
  }
  const first = await grant()
  await go('/admin/users/5')
  await go('/admin/shop-orders')
  expect(await grant()).toEqual(first)
  localStorage.setItem('user_id', '2')
  await go('/admin/users/5')
  await go('/admin/shop-orders')
  expect(await grant()).not.toEqual(first)
})

test('orders page without a total, under the filter that was applied; failed callbacks outlast a failure', async () => {
  const { view, text, cells, answer, fail, press, button } = await openConsole('/admin/shop-orders')
  const failed_events = [{ event_id: 'evt_1', type: 'charge', error: '' }]
  const full = { orders: Array.from({ length: 50 }, (_, id) => anOrder(id)), failed_events }
  await answer(ORDERS, full)
  const filter = view.get('form[aria-label="筛选订单"]')
  await filter.get('input').setValue('42')
  await filter.get('select').setValue('paid')
  await press('下一页')
  expect((await answer(ORDERS, { orders: [], failed_events })).query).toEqual({ offset: '50', limit: '50' })
  expect(text()).toMatch(/全部订单.*这一页没有订单了/)
  expect(button('下一页').element.disabled).toBe(true)

  await filter.trigger('submit')
  expect((await answer(ORDERS, full)).query).toEqual({ offset: '0', limit: '50', user_id: '42', status: 'paid' })
  expect(text()).toContain('用户 #42 · 已到账')
  expect(cells('订单')).toEqual(['#42', '能量包 × 3', 'App Store', '已到账 已退 1/3', '03/07 14:05', '未到账', 'o0'])
  await press('清空')
  await fail(ORDERS)
  expect(text()).toMatch(/evt_1.*等待处理.*订单读取失败/)
})
