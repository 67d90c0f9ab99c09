import { expect, test } from 'vitest'
import type { AdminUserDetail } from '@/app/api/admin-records'
import { openConsole } from '../testing/open-console'

const aUser = (user_id: number, changes: Partial<AdminUserDetail> = {}): AdminUserDetail => ({
  user_id,
  email: `u${user_id}@example.org`,
  access_state: 'active',
  is_admin: false,
  created_at: null,
  last_login_time: null,
  last_role_active_at: null,
  max_roles: 0,
  ban_reason: null,
  banned_at: null,
  roles: [],
  ...changes,
})

test.each(['0', '2.5', 'x', '1e300', '2&page=3'])('the user list opens page 1 for the wrong ?page=%s', async (page) => {
  const { asked } = await openConsole(`/admin/users?page=${page}`)
  expect(asked('/admin/users').map(({ query }) => query)).toEqual([{ limit: '50', offset: '0' }])
})

test('a page number beyond the end of the user list opens the last page; a failed search hides old data', async () => {
  const { router, text, cells, answer, fail, press, button, go, reconnect } = await openConsole('/admin/users?page=9')
  await fail('/admin/users')
  await reconnect()
  await answer('/admin/users', { items: [], total: 120 })
  expect(router.currentRoute.value.query).toEqual({ page: '3' })
  expect(text()).not.toContain('还没有用户')
  const seen = {
    created_at: '2026-03-01T06:05:00Z',
    last_login_time: '2026-03-02T06:05:00Z',
    last_role_active_at: '2026-03-03T06:05:00Z',
  }
  expect((await answer('/admin/users', { items: [aUser(7, seen)], total: 120 })).query.offset).toBe('100')
  expect(cells('用户').slice(1)).toEqual(['03/01 14:05', '03/02 14:05', '—', '03/03 14:05', '不限'])
  expect(text()).toMatch(/共 120 个用户.*第 101–120 条，共 120 条.*3 \/ 3/)
  expect(button('下一页').element.disabled).toBe(true)
  await press('上一页')
  expect(router.currentRoute.value.query).toEqual({ page: '2' })

  await go('/admin/users?search=ann')
  await fail('/admin/users')
  expect(text()).toContain('用户列表读取失败')
  expect(text()).not.toMatch(/120|u7@/)
})

test('a late answer to an older user search is ignored', async () => {
  const { text, asked, answer, reply, go } = await openConsole('/admin/users?search=a')
  await go('/admin/users?search=b')
  await answer('/admin/users', { items: [], total: 0 })
  await reply(asked('/admin/users')[0]!, { items: [aUser(7)], total: 1 })
  expect(text()).toContain('没有匹配「b」的用户')
})

test('a new user search opens the first page', async () => {
  const { view, router, answer, settle } = await openConsole('/admin/users?search=a&page=3')
  await answer('/admin/users', { items: [aUser(7)], total: 120 })
  await view.get('main input').setValue('b')
  await view.get('main form').trigger('submit').then(settle)
  expect(router.currentRoute.value.query).toEqual({ search: 'b' })
})

test.each<Partial<AdminUserDetail>>([{ is_admin: true }, { access_state: 'deleted' }])(
  'the page of a user with %j does not offer a ban',
  async (changes) => {
    const { text, cells, answer } = await openConsole('/admin/users/7')
    const role = { role_id: 'r1', name: '小满', world_id: 'w1', world_name: '柳岸', retirement_reason: null }
    const now = { status: 'online', job: { title: '店员' }, last_active_at: '2026-03-02T06:05:00Z' } as const
    await answer('/admin/users/7', aUser(7, { ...changes, roles: [{ ...role, ...now }] }))
    expect(cells('名下角色')).toEqual(['小满', '柳岸', '在线', '店员', '03/02 14:05', 'r1'])
    expect(text()).not.toContain('发起封禁')
  },
)

async function beginBan(reason: string) {
  const desk = await openConsole('/admin/users/7')
  await desk.answer('/admin/users/7', aUser(7))
  await desk.press('发起封禁')
  await desk.view.get('main input').setValue(reason)
  return { ...desk, submit: () => desk.view.get('main form').trigger('submit') }
}

test('an open ban form is still open when the operator comes back; a cancelled one stays closed', async () => {
  const { view, text, answer, press, go } = await beginBan('广告')
  async function comeBack(): Promise<void> {
    await go('/admin/users/8')
    await go('/admin/users/7')
    await answer('/admin/users/7', aUser(7))
  }
  await comeBack()
  expect(text()).toContain('确认封禁')
  await press('取消')
  await comeBack()
  expect(text()).not.toContain('确认封禁')
  await press('发起封禁')
  expect(view.get<HTMLInputElement>('main input').element.value).toBe('广告')
})

test('a ban needs a reason, is sent once, and keeps the reason through a failure', async () => {
  const { view, text, asked, answer, fail, submit, press } = await beginBan('  ')
  await submit()
  await view.get('main input').setValue(' 广告 ')
  await submit()
  await submit()
  await fail('/admin/users/7/ban', '现在不行', 403)
  await fail('/admin/users/7') // the client's check whether the user was banned nevertheless fails, too
  expect(asked('/admin/users/7/ban').map(({ body }) => body)).toEqual([{ reason: '广告' }])
  expect(text()).toContain('现在不行')

  await submit()
  expect((await answer('/admin/users/7/ban', {})).body).toEqual({ reason: '广告' })
  await fail('/admin/users/7')
  await press('重新读取')
  expect(text()).not.toMatch(/可访问|发起封禁/) // the state from before the ban is hidden
  await answer('/admin/users/7', aUser(7, { access_state: 'banned' }))
  expect(text()).toMatch(/账号已封禁.*未记录原因/)
})

test.each([403, 503])('a ban that fails late (%i) is not shown as an error of the next user', async (status) => {
  const { view, text, answer, fail, submit, go } = await beginBan('广告')
  await submit()
  await go('/admin/users/8')
  await answer('/admin/users/8', aUser(8))
  await fail('/admin/users/7/ban', '现在不行', status)
  await answer('/admin/users/7', aUser(7)) // the client checks whether the ban took effect nevertheless
  expect(text()).toContain('封禁用户 #7：现在不行')
  expect(view.get('.admin-page').text()).toMatch(/u8@.*发起封禁/)
  expect(view.get('.admin-page').text()).not.toContain('现在不行')
})

test.each([
  ['whose answer was lost', null],
  ['that another operator has made already', 409],
])('a ban %s shows the user as banned, without a second request', async (_, status) => {
  const { text, asked, answer, fail, lose, submit } = await beginBan('广告')
  const banned = aUser(7, { access_state: 'banned', ban_reason: '广告' })
  await submit()
  await (status ? fail('/admin/users/7/ban', '该账号已封禁或已注销。', status) : lose('/admin/users/7/ban'))
  await answer('/admin/users/7', banned) // the client checks whether the ban took effect
  await answer('/admin/users/7', banned)
  expect(text()).toContain('账号已封禁广告')
  expect(text()).not.toMatch(/可访问|确认封禁|知道了/)
  expect(asked('/admin/users/7/ban')).toHaveLength(1)
})
