import { afterEach, expect, test, vi } from 'vitest'
import type { AttentionItem } from '@/app/api/admin-records'
import { currentLocale } from '@/app/messages/catalogue'
import { describeAttention } from '../home/attention'
import { aWorld, anOverview, openConsole } from '../testing/open-console'

afterEach(() => vi.useRealTimers().unstubAllGlobals())

const paused: AttentionItem = { kind: 'world_paused', world_id: 'w1', world_name: '柳岸', game_day: 30 }

async function withTicks(...given: Parameters<typeof openConsole>) {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  const desk = await openConsole(...given)
  return { ...desk, tick: () => vi.advanceTimersByTimeAsync(30_000).then(desk.settle) }
}

test('worlds that fail to load are shown as an error, not as an empty list', async () => {
  const { text, answer, fail, tick, go } = await withTicks('/admin', null)
  expect(currentLocale()).toBe('zh')
  await answer('/admin/overview', anOverview())
  expect(text()).toContain('正在读取世界列表…')
  await answer('/admin/worlds', {})
  expect(text()).toContain('世界列表读取失败')
  expect(text()).not.toMatch(/还没有世界|0 个世界/)
  await go('/admin/money?world=w1')
  expect(text()).toMatch(/^世界列表读取失败/)

  await go('/admin')
  await answer('/admin/worlds', { items: [aWorld()] })
  await tick()
  await fail('/admin/worlds')
  await fail('/admin/overview')
  await tick() // error messages stay until the next success
  expect(text()).toMatch(/数据停在 14:05:00 · 自动刷新失败.*世界列表刷新失败，下面是上次读到的内容：后台出错了.*运行中/)
  await answer('/admin/worlds', { items: [] })
  await answer('/admin/overview', anOverview({ total_users: 9, users_created_today: 2, users_logged_in_last_7d: 5 }))
  expect(text()).toMatch(
    /数据更新于 14:05:00.*还没有世界.*总用户 ?9 ?今日新增 ?2 ?近 7 日登录 ?5 ?近 7 日新增 ?1.*0（0%）/,
  )
})

test('a late answer to an older automatic refresh is ignored', async () => {
  const { view, asked, reply, answer, tick } = await withTicks('/admin')
  await tick()
  const slow = asked('/admin/overview').at(-1)!
  await tick()
  await answer('/admin/overview', anOverview({ attention: [paused] }))
  await reply(slow, anOverview({ attention: [paused, paused] }))
  expect(view.get('.badge').text()).toBe('1')
})

test('opening the home page reloads an invalid overview; one that arrives while the page is open shows an error', async () => {
  const { text, answer, tick, go } = await withTicks('/admin/money?world=w1')
  const undrawable = anOverview({ attention: [{ ...paused, kind: JSON.parse('"unknown"') }] })
  await tick()
  await answer('/admin/overview', undrawable)
  await go('/admin')
  expect(text()).toContain('正在读取值班台…')
  await answer('/admin/worlds', { items: [aWorld()] })
  await answer('/admin/overview', anOverview())
  expect(text()).toContain('现在没有需要处理的事')
  await tick()
  await answer('/admin/overview', undrawable)
  expect(text()).toContain('页面显示失败')
})

test('the console hides its data when the operator loses access or another user signs in', async () => {
  const { view, router, asked, reply, answer, fail, tick } = await withTicks('/admin')
  expect(view.text()).toContain('ann@example.org')
  await tick()
  await fail('/admin/worlds', '只有管理员可以这样做。', 403)
  await answer('/admin/overview', anOverview({ attention: [paused] }))
  expect(view.find('.badge').exists()).toBe(false)
  expect(view.text()).toContain('没有权限查看运营后台')
  expect(view.text()).not.toMatch(/ann@|柳岸/)

  await tick()
  await answer('/admin/worlds', { items: [aWorld()] })
  await answer('/admin/overview', anOverview())
  // The home page is back and loads again; an ordinary failure does not end the operator's access.
  await fail('/admin/worlds')
  expect(view.text()).toContain('ann@example.org')

  await tick()
  const late = asked('/admin/overview').at(-1)!
  localStorage.setItem('user_id', '2') // another operator, in another tab
  await reply(late, anOverview())
  expect(view.text()).not.toMatch(/ann@|柳岸/)

  localStorage.setItem('is_admin', '0')
  await tick()
  expect(router.currentRoute.value.name).toBe('worlds')
  const sent = asked('/admin/overview').length
  localStorage.setItem('is_admin', '1')
  await tick()
  expect(asked('/admin/overview')).toHaveLength(sent) // the regular refresh has ended with the console
})

test('a 403 on any console page checks at once whether the operator still has access', async () => {
  const { view, answer, fail, press } = await openConsole('/admin/shop-orders')
  await answer('/admin/shop/orders', { orders: [], failed_events: [{ event_id: 'evt_1', type: 'charge', error: '' }] })
  await view.get('main form').trigger('submit')
  await fail('/admin/shop/orders', '不行', 403)
  await answer('/admin/worlds', { items: [aWorld()] })
  expect(view.text()).toMatch(/柳岸.*evt_1.*订单读取失败/) // only this one request was refused

  await press('重新读取')
  await fail('/admin/shop/orders', '不行', 403)
  await fail('/admin/worlds', '不行', 403)
  expect(view.text()).not.toMatch(/柳岸|evt_1/)
})

test('signing in as another user in another tab clears the open console page at once', async () => {
  const { router, text, asked, answer, settle } = await openConsole('/admin/shop-orders')
  const hear = async (key: string, value: string) => {
    localStorage.setItem(key, value)
    dispatchEvent(new StorageEvent('storage', { key }))
    await settle()
  }
  await answer('/admin/shop/orders', { orders: [], failed_events: [{ event_id: 'evt_1', type: 'charge', error: '' }] })
  await hear('user_id', '2')
  expect(text()).not.toContain('evt_1')
  expect(asked('/admin/worlds')).toHaveLength(2)
  await hear('is_admin', '0')
  expect(router.currentRoute.value.name).toBe('worlds')
})

test('the address contains the selected world: links keep it, and the world picker replaces it', async () => {
  const { view, router, text, asked, go, settle } = await openConsole('/admin/city?world=gone&day=5')
  const address = () => router.currentRoute.value.fullPath
  const pickSecond = async () => {
    await view.get('[aria-haspopup]').trigger('click')
    await view.findAll('[role=option]')[1]!.trigger('click')
    await settle()
  }
  expect(text()).toMatch(/找不到网址里的世界 gone.*改看 柳岸/)
  await pickSecond()
  expect(address()).toBe('/admin/city?world=w2')
  await go('/admin/city?world=w1')
  await pickSecond()
  expect(asked('/admin/city').map(({ query }) => query.world_id)).toEqual(['w2', 'w1', 'w2'])
  const links = view.findAll('aside a').map((link) => link.attributes('href'))
  expect(links).toEqual(
    expect.arrayContaining(['/admin/money?world=w2', '/admin/users', '/admin/settings/access?world=w2']),
  )
  await go('/admin/users')
  // The chosen world is remembered.
  expect(view.get('aside a[href^="/admin/money"]').attributes('href')).toBe('/admin/money?world=w2')
  await go('/admin/settings/access?world=w1')
  await pickSecond()
  expect(address()).toBe('/admin/settings/access?world=w2')
  await go('/admin/reports')
  await view.get('[aria-haspopup]').trigger('click')
  await view.get('main').trigger('click')
  expect(view.find('[role=listbox]').exists()).toBe(false)
  await pickSecond()
  expect(address()).toBe('/admin/city?world=w2')
})

test('a page without a world in its address keeps its world if the backend lists another one first', async () => {
  const { text, answer, tick } = await withTicks('/admin/settings/access')
  expect(text()).toContain('柳岸')
  await tick()
  await answer('/admin/worlds', { items: [aWorld({ world_id: 'w3', name: '新城' }), aWorld()] })
  expect(text()).toContain('柳岸')
  expect(text()).not.toContain('新城')
})

test('a narrow screen does not load the user list; widening it loads the page at once', async () => {
  const screen = Object.assign(new EventTarget(), { matches: true })
  vi.stubGlobal('matchMedia', () => screen)
  const { backend, text, tick, settle } = await withTicks('/admin/users', null)
  await tick()
  expect([text(), backend.paths()]).toEqual([expect.stringContaining('打开准入与问卷'), []])
  screen.dispatchEvent(Object.assign(new Event('change'), { matches: false }))
  await settle()
  expect(backend.paths().sort()).toEqual(['/admin/overview', '/admin/users', '/admin/worlds'])
})

test.each([
  ['access', '准入与问卷'],
  ['community', '社区入口'],
])('on a phone, the settings page "%s" loads the worlds, and its tab is marked as current', async (page, tab) => {
  vi.stubGlobal('matchMedia', () => Object.assign(new EventTarget(), { matches: true }))
  const { view, text, answer } = await openConsole(`/admin/settings/${page}`, null)
  await answer('/admin/worlds', { items: [aWorld()] })
  expect(text()).toContain('柳岸')
  expect(view.findAll('[aria-current]').map((link) => link.text())).toEqual([tab])
})

test('the home page marks paused and delayed worlds, and shows no next run for a paused one', async () => {
  const { text } = await openConsole('/admin', [
    aWorld({ health: 'paused', is_paused: true, delivery_updated_at: null }),
    aWorld({ world_id: 'w2', health: 'delivery_stale', delivery_updated_at: '2026-03-07T04:35:00Z' }),
  ])
  expect(text()).toMatch(/已暂停.*没有交付 ?—.*交付过旧.*1 小时前 ?03\/07 14:05/)
})

test('the warning about an outdated census appears only on the pages of its world', async () => {
  const { text, answer, go, tick } = await withTicks('/admin/money')
  await tick()
  const lag: AttentionItem = { ...paused, kind: 'census_stale', census_day: 28, census_updated_at: null }
  await answer('/admin/overview', anOverview({ attention: [lag] }))
  expect(text()).toContain('世界已到第 30 日，最新普查停在第 28 日。')
  await go('/admin/money?world=w2')
  expect(text()).not.toContain('普查未跟上')
})

test('an unknown kind of attention item shows an error on the home page, and is reported', async () => {
  const { text, answer, faults, tick } = await withTicks('/admin')
  await tick()
  await answer('/admin/overview', { ...anOverview(), attention: [{ kind: 'fire', world_id: 'w1', world_name: '' }] })
  expect(text()).toMatch(/页面显示失败.*未覆盖的待处理类型: fire/)
  expect(faults).not.toEqual([])
})

test('attention items on the home page show their age, and link to the page concerned', () => {
  const now = new Date('2026-03-07T06:05:00Z')
  const world = { world_id: 'w2', world_name: '' }
  const stale = (delivery_updated_at: string | null) =>
    describeAttention({ kind: 'delivery_stale', ...world, delivery_updated_at, next_execution_time: '' }, now).title
  expect(['2026-03-07T06:04:30Z', '2026-03-07T04:35:00Z', null].map(stale)).toEqual([
    'w2 交付 不到 1 分钟未更新',
    'w2 交付 1 小时未更新',
    'w2 没有可用交付',
  ])
  expect(
    describeAttention(
      { kind: 'census_anomalies', ...world, day_number: 9, sealed: false, messages: ['甲', '乙'] },
      now,
    ),
  ).toMatchObject({
    detail: 'w2 · 第 9 日（进行中） · 甲；乙',
    to: { query: { world: 'w2', day: '9' } },
  })
  const lag = { kind: 'census_stale', ...world, game_day: 9, census_day: null, census_updated_at: null } as const
  expect(describeAttention(lag, now).detail).toBe('世界第 9 日 · 尚无普查 · 相关报表不是当前数据')
  const reported = { kind: 'content_reports_open', open_count: 2, oldest_created_at: '2026-03-07T04:05:00Z' } as const
  expect(describeAttention(reported, now)).toEqual({
    title: '玩家举报待处理 2 条',
    detail: '最早一条提交于 2 小时前',
    to: { name: 'adminReports' },
  })
  const failed = { pending_count: 3, latest_event_type: 'charge', latest_error: '', latest_received_at: '' }
  expect(describeAttention({ kind: 'billing_webhooks_pending', ...failed }, now).to).toEqual({
    name: 'adminShopOrders',
  })
})
