import { expect, test } from 'vitest'
import type { AdminContentReport } from '@/app/api/admin-records'
import { openConsole } from '../testing/open-console'

const aReport = (report_id: number): AdminContentReport => ({
  report_id,
  status: 'open',
  reason: 'other',
  note: '',
  target_kind: 'role',
  target_role_id: 'r2',
  target_role_name: '',
  target_user_id: 8,
  reporter_user_id: 7,
  reporter_email: '',
  reporter_role_id: 'r1',
  reporter_role_name: '小满',
  world_id: 'w1',
  world_name: '',
  content_snapshot: `内容${report_id}`,
  created_at: '2026-03-07T06:05:00Z',
  resolved_at: null,
  resolved_by_user_id: null,
  resolution_note: null,
})
const LIST = '/admin/reports'

test('a typed note survives filters, errors and page changes; a double click closes only one report', async () => {
  const { view, backend, text, asked, answer, fail, press, go, settle } = await openConsole(LIST)
  const verdict = (detail: number) => view.get('tbody button').trigger('click', { detail }).then(settle)
  const both = { items: [aReport(1), aReport(2)], total: 2 }
  await answer(LIST, both)
  const links = view.findAll('tbody tr:first-child a').map((link) => link.attributes('href'))
  expect(links).toEqual(['/admin/roles/r2', '/admin/users/8', '/admin/users/7', '/admin/roles/r1'])
  await view.get('tbody input').setValue('已警告')
  await press('已驳回')
  await fail(LIST)
  expect(text()).not.toMatch(/2 条|没有已驳回/)
  await go('/admin/users/8')
  await go(LIST)
  await answer(LIST, both)

  await verdict(0)
  await press('驳回')
  expect(asked(`${LIST}/1/resolve`)).toHaveLength(1)
  await fail(`${LIST}/1/resolve`, '现在不行', 403)
  await answer(LIST, both)
  expect(text()).toContain('处理举报 #1：现在不行')
  await press('重新读取')
  await answer(LIST, both)
  const overviews = asked('/admin/overview').length
  await verdict(0)
  expect((await answer(`${LIST}/1/resolve`, {})).body).toEqual({ status: 'reviewed', note: '已警告' })
  await answer(LIST, { items: [aReport(2)], total: 1 })
  await verdict(2)
  expect(backend.paths()).not.toContain(`${LIST}/2/resolve`)
  expect(asked('/admin/overview')).toHaveLength(overviews + 1)
})

test('if closing a report gets no answer, the client searches all pages of the list for its result', async () => {
  const { text, answer, lose, press } = await openConsole(LIST)
  await answer(LIST, { items: [aReport(1)], total: 1 })
  await press('驳回')
  await lose(`${LIST}/1/resolve`)
  const { query } = await answer(LIST, { items: Array.from({ length: 50 }, (_, at) => aReport(60 - at)), total: 51 })
  expect(query).toEqual({ offset: '0', limit: '50' })
  const closed = { ...aReport(1), status: 'dismissed', resolved_by_user_id: 1 }
  expect((await answer(LIST, { items: [closed], total: 51 })).query).toMatchObject({ offset: '50' })
  await answer(LIST, { items: [], total: 0 })
  expect(text()).toMatch(/举报 #1 已结案状态.*没有待处理的举报/)
})

test.each([
  ['已警告', '已处理，备注：已警告状态'],
  [null, '已处理状态'],
])('a report that another operator has closed shows their decision (note: %s)', async (resolution_note, told) => {
  const { view, text, answer, fail, press } = await openConsole(LIST)
  await answer(LIST, { items: [aReport(1)], total: 1 })
  await press('驳回')
  await fail(`${LIST}/1/resolve`, '这条举报已经处理过了。', 409)
  const theirs = { ...aReport(1), status: 'reviewed', resolved_by_user_id: 5, resolution_note }
  await answer(LIST, { items: [theirs], total: 1 })
  await answer(LIST, { items: [], total: 0 })
  expect(text()).toContain(`举报 #1 已由 #5 结案：${told}`)
  expect(view.find('[role=status].text-good').exists()).toBe(false)
})

test('closing the only report of the second page leads back to the first, not to an empty list', async () => {
  const { text, answer, fail, press, reconnect } = await openConsole(LIST)
  await answer(LIST, { items: [aReport(1)], total: 51 })
  await press('下一页')
  await answer(LIST, { items: [aReport(51)], total: 51 })
  await press('驳回')
  expect((await answer(`${LIST}/51/resolve`, {})).body).toEqual({ status: 'dismissed', note: '' })
  await fail(LIST)
  await reconnect()
  await answer(LIST, { items: [], total: 50 })
  expect(text()).not.toContain('没有待处理')
  expect((await answer(LIST, { items: [aReport(1)], total: 50 })).query).toMatchObject({ status: 'open', offset: '0' })
  expect(text()).toContain('第 1–50 条，共 50 条')
})

test('changing the status filter of the reports opens the first page', async () => {
  const { answer, press } = await openConsole(LIST)
  await answer(LIST, { items: [aReport(1)], total: 51 })
  await press('下一页')
  await answer(LIST, { items: [aReport(51)], total: 51 })
  await press('已驳回')
  expect((await answer(LIST, { items: [], total: 0 })).query).toMatchObject({ status: 'dismissed', offset: '0' })
})

test('coming back from an account restores the page and status filter of the reports', async () => {
  const { router, answer, press, go, settle } = await openConsole(LIST)
  await answer(LIST, { items: [], total: 0 })
  await press('已驳回')
  await answer(LIST, { items: [aReport(1)], total: 51 })
  await press('下一页')
  await answer(LIST, { items: [aReport(51)], total: 51 })
  await go('/admin/users/8')
  router.back()
  await settle()
  const { query } = await answer(LIST, { items: [aReport(51)], total: 51 })
  expect(query).toMatchObject({ status: 'dismissed', offset: '50' })
})

test('right after a report has moved up, its buttons ignore clicks, but not the keyboard', async () => {
  const { view, asked, answer, press } = await openConsole(LIST)
  await answer(LIST, { items: [aReport(1), aReport(2)], total: 2 })
  await press('驳回')
  await answer(`${LIST}/1/resolve`, {})
  await answer(LIST, { items: [aReport(2)], total: 1 })
  await view.get('tbody button').trigger('click', { detail: 1 })
  expect(asked(`${LIST}/2/resolve`)).toEqual([])
  await press('驳回') // without `detail`, as from the keyboard
  expect(asked(`${LIST}/2/resolve`)).toHaveLength(1)
})
