import { expect, onTestFinished, test } from 'vitest'
import type { AdminShopOrder } from '@/app/api/admin-records'
import { setLocale } from '@/app/messages/catalogue'
import { showNewsWith } from '@/app/sending/news'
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

/** Opens the orders page. `grant` fills in and submits the form that grants energy. */
async function openGrants() {
  const desk = await openConsole('/admin/shop-orders')
  const fields = () => desk.view.findAll<HTMLInputElement>('form[aria-label="补偿能量"] input')
  async function grant(userId: string, energy: string) {
    await fields()[0]!.setValue(userId)
    await fields()[1]!.setValue(energy)
    await desk.view.get('form[aria-label="补偿能量"]').trigger('submit')
    await desk.settle()
  }
  return { ...desk, fields, grant }
}

test('an energy grant that is retried after a lost answer repeats the same request, so it counts once', async () => {
  const { text, asked, answer, fail, lose, fields, grant } = await openGrants()
  for (const unfit of ['0', '1.5', '1e21']) await grant('7', unfit)
  expect(asked(GRANT)).toEqual([])

  await grant('7', '50')
  await lose(GRANT)
  expect(text()).toContain('给用户 #7 发放 50 能量：没有收到回应')
  await grant('9', '50')
  await fail(GRANT, '用户不存在。', 404)
  expect(text()).toContain('给用户 #9 发放 50 能量：用户不存在。')
  await grant('7', '50')
  await grant('8', '70') // typed while the request for user 7 is running
  await answer(GRANT, { energy: 80 })
  expect(text()).toContain('已确认，只发放了一次，用户 #7 现有能量 80')
  expect(fields()[1]!.element.value).toBe('70')
  await grant('7', '50')
  await answer(GRANT, { energy: 130 })
  expect(text()).toContain('已发放，用户 #7 现有能量 130')
  expect(fields()[1]!.element.value).toBe('')

  const bodies = asked(GRANT).map(({ body }) => JSON.stringify(body))
  expect(bodies.map((body) => bodies.indexOf(body))).toEqual([0, 1, 0, 3])
})

test.each([
  ['answered', 200, { energy: 80 }, '已发放，用户 #5 现有能量 80'],
  ['not answered', 0, null, '给用户 #5 发放 50 能量：没有收到回应。再试一次就能确认，不会重复生效。'],
])(
  'the result of an energy grant is announced in Chinese even on an English screen (%s)',
  async (_, status, body, told) => {
    const { asked, reply, lose, grant, go } = await openGrants()
    const heard: string[] = []
    await grant('5', '50')
    await go('/worlds')
    onTestFinished(showNewsWith(({ text }) => heard.push(text)))
    setLocale('en')
    await (status ? reply(asked(GRANT)[0]!, body, status) : lose(GRANT))
    expect(heard).toEqual([told])
  },
)

test('a user id can be pasted as the console shows it, even twice, and typed in full-width digits', async () => {
  const { asked, grant, fields } = await openGrants()
  await grant('用户 ID：42', '５')
  expect(asked(GRANT)[0]?.body).toMatchObject({ user_id: 42, energy: 5 })
  await fields()[0]!.setValue('账号 #42')
  await fields()[0]!.trigger('change')
  expect(fields()[0]!.element.value).toBe('42')
})

test('the energy grant form names the user whose id was typed, and drops the name if the id changes', async () => {
  const { text, answer, fail, fields, go } = await openGrants()
  const type = async (id: string) => {
    await fields()[0]!.setValue(id)
    await fields()[0]!.trigger('change')
  }
  await type('7')
  await answer('/admin/users/7', { user_id: 7, email: 'ann@example.org', roles: [{ name: '小满' }] })
  expect(text()).toContain('发给 ann@example.org（小满）')
  await type('8')
  expect(text()).not.toContain('ann@')
  await fail('/admin/users/8', '用户不存在。', 404)
  expect(text()).toContain('用户不存在。')

  await go('/worlds')
  await go('/admin/shop-orders') // the id is still in its field, as after a reload
  await answer('/admin/users/8', { user_id: 8, email: 'bo@example.org', roles: [] })
  expect(text()).toContain('发给 bo@example.org')
})

test('the next page of orders uses the applied filter, not the typed one; a failed load keeps the failed callbacks', async () => {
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
  expect((await fail(ORDERS)).query).toEqual({ offset: '0', limit: '50' })
  expect(text()).toMatch(/evt_1.*等待处理.*订单读取失败/)
})
