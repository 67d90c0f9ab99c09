import { mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import type { AdminLogEntry, AdminReflectionTask, AdminRoleState } from '@/app/api/admin-records'
import { setLocale } from '@/app/messages/catalogue'
import { openConsole } from '../testing/open-console'
import { bodySummary } from './role-texts'
import RoleChanges from './RoleChanges.vue'
import RoleLog from './RoleLog.vue'

afterEach(() => vi.useRealTimers())

const STATE: AdminRoleState = {
  role_id: 'r1',
  name: '小满',
  user_id: null,
  user_email: null,
  world_id: 'w1',
  world_name: '柳岸',
  status: 'online',
  retirement_reason: null,
  data_source: 'delivery',
  freshness_at: '2026-03-07T06:05:00Z',
  money: 80,
  body_state: { stamina: 120, full_degree: 29, sick_state: null, injury: null },
  location: { place_id: 'park' },
  current_activity: '',
  game_day: 12,
  game_datetime: '',
  titles: [],
  job: {
    title: '歌手',
    level: 'entry',
    days_worked: 3,
    latest_performance_ratio: null,
    terms: { engagement: 'self_employed', compensation: { kind: 'audience_support' } },
  },
}

const entry = (id: number): AdminLogEntry => ({
  id,
  day_number: 12,
  current_datetime: `0001-01-12T08:0${id}:00`,
  real_time: '2026-03-07T06:05:00Z',
  record_type: 'decision',
  summary: `<b>决定${id}</b>`,
  decision_correlation_id: `trace-${id}-0123456789`,
  aggregate_id: null,
})
const page = (total: number, ...ids: number[]) => ({ items: ids.map(entry), total, retention_notice: '保留 7 日' })
const DECISIONS = '/admin/roles/r1/decision-logs'

async function openRole() {
  const desk = await openConsole('/admin/roles/r1')
  await desk.answer('/admin/roles/r1/state', STATE)
  await desk.answer(DECISIONS, page(4, 4, 3))
  return desk
}

test('the role page sends its seven requests at once; a tab that failed has its own retry button', async () => {
  const { backend, text, fail, answer, press } = await openRole()
  expect(text()).toMatch(/系统角色.*120.*29.*无伤病.*空闲.*自营.*听众自愿打赏.*<b>决定4<\/b>/)
  await fail('/admin/roles/r1/profile')
  await press('档案')
  expect(backend.paths().filter((path) => path.includes('/roles/'))).toHaveLength(7)
  expect(text()).toContain('档案读取失败')
  await press('重新读取')
  await answer('/admin/roles/r1/profile', { profile: null, updated_at: null })
  expect(text()).toContain('还没有档案')
})

test('retrying a role page that failed to load repeats all its requests', async () => {
  const { backend, text, fail, answer, press } = await openConsole('/admin/roles/r1')
  await fail('/admin/roles/r1/state')
  expect(text()).toContain('角色读取失败')
  await press('重新读取')
  await answer('/admin/roles/r1/state', STATE)
  expect(text()).toContain('小满')
  expect(backend.paths().filter((path) => path.includes('/roles/'))).toHaveLength(14)
})

test('a failed reflection task shows its error; loading older memories continues after the last one shown', async () => {
  const { text, answer, press } = await openRole()
  const failed: AdminReflectionTask = {
    id: 1,
    reflection_sequence: 1,
    window_start_current_datetime: null,
    window_end_current_datetime: '0001-01-12T23:59:00',
    window_end_day_number: 12,
    status: 'failed',
    attempts: 3,
    memory_status: null,
    completed_at: null,
    error: '模型超时',
  }
  await answer('/admin/roles/r1/reflections', { items: [failed] })
  await press('反思任务 1')
  expect(text()).toMatch(/开始 → 01-12 23:59.*失败.*等待中.*模型超时/)

  const memories = { items: [{ id: 8, window_end_day_number: 11, memory_type: 'daily_event' }], total: 2 }
  await answer('/admin/roles/r1/memories', memories)
  await press('长期记忆 2')
  await press('加载更早的记忆')
  const { query } = await answer('/admin/roles/r1/memories', { items: [], total: 2 })
  expect(query).toEqual({ before_day: '11', before_id: '8' })
})

test('loading older log entries continues after the last one shown, also after a failed request', async () => {
  const { text, answer, fail, press, reconnect } = await openRole()
  await press('加载更早的记录')
  await fail(DECISIONS)
  expect(text()).toMatch(/决定3.*后台出错了/)
  await reconnect()
  // A total of 7: the role has written three more entries meanwhile.
  const { query } = await answer(DECISIONS, page(7, 2, 1))
  expect(query).toEqual({ before_datetime: '0001-01-12T08:03:00', before_id: '3' })
  await press('加载更早的记录')
  await answer(DECISIONS, page(7))
  expect(text()).toMatch(/显示最近 4 条，共 7 条.*决定4.*决定1/)
  expect(text()).not.toContain('加载更早')
})

test('a late answer for one role does not appear on the page of the next role', async () => {
  const { text, answer, press, go } = await openRole()
  await press('加载更早的记录')
  await go('/admin/roles/r2')
  await answer('/admin/roles/r2/state', { ...STATE, name: '阿云' })
  await answer(DECISIONS, page(4, 2, 1))
  expect(text()).toMatch(/阿云.*正在读取决策日志…/)
})

test('the tooltip of a copy button shows success or failure for 1.5 s', async () => {
  const { view } = await openRole()
  vi.spyOn(navigator.clipboard, 'writeText').mockResolvedValueOnce().mockRejectedValueOnce(new Error('denied'))
  vi.useFakeTimers()
  const buttons = view.findAll('[aria-label="复制追踪号"]')
  const hintsAfter = async (ms: number) => {
    await vi.advanceTimersByTimeAsync(ms)
    return buttons.map((button) => button.attributes('title'))
  }
  await buttons[0]!.trigger('click')
  expect(await hintsAfter(1000)).toEqual(['已复制', '复制'])
  await buttons[1]!.trigger('click')
  expect(await hintsAfter(1400)).toEqual(['复制', '复制失败，请手动选中'])
  expect(await hintsAfter(100)).toEqual(['复制', '复制'])
})

test("if a role's data come from a recovery snapshot, its illness is described by the symptom only", () => {
  setLocale('zh')
  const sick_state = { body_part: 'head', discomfort: 'mild', symptom: '有点晕' }
  const body_state = { ...STATE.body_state, sick_state, days_without_bath: 3 }
  expect(bodySummary({ body_state, data_source: 'recovery_snapshot' })).toBe('有点晕；久未洗澡，卫生不适')
})

test('the role log starts a new heading whenever the day changes, even back to an earlier one', () => {
  const items = [12, 12, 11, 12].map((day_number, id) => ({ ...entry(id), day_number, decision_correlation_id: null }))
  const older = { offered: false, loading: false, error: '', loadOlderPage: async () => {}, startOver() {} }
  const log = mount(RoleLog, { props: { tab: 'feed', page: { ...page(4), items }, older } })
  expect(log.findAll('h2').map((day) => day.text())).toEqual(['第 12 日', '第 11 日', '第 12 日'])
})

test.each([
  [{ a: 1, b: { c: 2 }, d: null }, 'a: 1 · b: {"c":2} · d: null'],
  [{}, '无结构化变化'],
])('the role changes %j of a day are shown as "%s"', (summary, text) => {
  const changes = [{ id: 1, day_number: 12, summary, updated_at: '' }]
  expect(mount(RoleChanges, { props: { changes } }).get('.summary').text()).toBe(text)
})
