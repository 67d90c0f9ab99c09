import { expect, test, vi } from 'vitest'
import type { AdmissionInvite, AdmissionInvitePage } from '@/app/api/admin-records'
import { useAdminWorlds } from '../state/shared-state'
import { aWorld, openConsole } from '../testing/open-console'

const [PAGE, INVITES, GATE] = ['/admin/settings/access', '/admin/admission-invites', '/admin/survey-gate']

const anInvite = (id: number): AdmissionInvite => ({
  id,
  code: `CODE${id}`,
  status: 'available',
  note: '',
  created_at: '2026-03-07T06:05:00Z',
  expires_at: '2026-04-06T06:05:00Z',
  used_role_id: null,
  used_role_name: null,
  used_email: null,
  used_by_user_id: null,
  used_at: null,
})
const invites = (next_before_id: number | null, ...ids: number[]): AdmissionInvitePage => ({
  items: ids.map(anInvite),
  next_before_id,
  public_role_count: 24,
  invited_role_count: 1,
  total_role_count: 25,
})

test('more codes are appended, a revoke reads the first page anew, a failure keeps codes and note', async () => {
  const { view, text, answer, fail, press } = await openConsole(PAGE)
  await answer(INVITES, invites(9, 9))
  await press('加载更多')
  expect((await answer(INVITES, invites(null, 8))).query).toEqual({ world_id: 'w1', before_id: '9' })
  await view.get('main input').setValue('给安')
  await view.get('main form').trigger('submit')
  expect((await fail(INVITES)).body).toEqual({ world_id: 'w1', note: '给安' })
  expect(text()).toMatch(/邀请操作未完成.*CODE9.*CODE8/)
  expect(view.get<HTMLInputElement>('main input').element.value).toBe('给安')

  await press('作废')
  await answer(`${INVITES}/9/revoke`, {})
  await answer(INVITES, invites(9, 9))
  expect(text()).toContain('加载更多')
  expect(text()).not.toMatch(/CODE8|未完成/)
})

test('hurried presses make one code, however fast the backend is; a copy says how it went', async () => {
  const { view, text, press, asked, answer, button, settle } = await openConsole(PAGE)
  const click = (detail: number) => button('生成邀请码').trigger('click', { detail }).then(settle)
  await answer(INVITES, invites(null))
  await view.get('main input').setValue('给安')
  await click(1)
  await view.get('main form').trigger('submit')
  await answer(INVITES, {})
  await answer(INVITES, invites(null, 9))
  await click(2)
  expect(asked(INVITES).map(({ method }) => method)).toEqual(['GET', 'POST', 'GET'])
  expect(text()).toMatch(/已生成.*CODE9/)
  expect(view.get<HTMLInputElement>('main input').element.value).toBe('')

  vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValueOnce(new Error('denied'))
  await press('复制邀请码')
  expect(text()).toContain('复制失败')
})

test('what was begun for one world is not told of another, or of none', async () => {
  const { view, text, asked, answer, reply, go } = await openConsole(PAGE)
  await answer(INVITES, invites(null))
  await view.get('main form').trigger('submit')
  await go(`${PAGE}?world=w2`)
  await reply(asked(INVITES)[1]!, { detail: '名额已满' }, 409)
  expect(text()).toContain('柳岸：名额已满')

  await go(`${PAGE}?world=gone`)
  await answer(INVITES, invites(null, 5))
  expect(text()).toContain('请从侧栏选择世界')
  expect(text()).not.toMatch(/CODE5|正在读取邀请|还没有邀请|名额已满/)
})

test("a code made for one world leaves the next world's note and list alone; a spent code offers nothing", async () => {
  const { view, text, asked, answer, reply, go } = await openConsole(PAGE)
  await answer(INVITES, invites(null))
  await view.get('main form').trigger('submit')
  await go(`${PAGE}?world=w2`)
  const items = (['used', 'expired', 'revoked'] as const).map((status, id) => ({ ...anInvite(5 + id), status }))
  await answer(INVITES, { ...invites(null), items })
  await reply(asked(INVITES)[1]!, {})
  expect(asked(INVITES)).toHaveLength(3)
  expect(text()).toMatch(/CODE5.*CODE6.*CODE7/)
  expect(text()).not.toContain('已生成')
  expect(view.findAll('main li button')).toEqual([])
})

test('worlds that could not be read anew take the keyboard from the note for no longer than that', async () => {
  const { view, text, answer, fail } = await openConsole(PAGE)
  await answer(INVITES, invites(null))
  const note = view.get<HTMLInputElement>('main input').element
  note.focus()
  void useAdminWorlds().refreshAdminWorlds()
  await fail('/admin/worlds')
  expect(text()).toContain('世界读取失败')
  expect(note.checkVisibility()).toBe(false)
  note.blur() // as a browser does with what is hidden
  void useAdminWorlds().refreshAdminWorlds()
  await answer('/admin/worlds', { items: [aWorld()] })
  expect(document.activeElement).toBe(note)
})

test('the switch moves with the answer', async () => {
  const { text, answer, press } = await openConsole(PAGE)
  await answer(GATE, { enabled: true })
  await press('第 3 天起必须填问卷')
  await answer(GATE, { enabled: false })
  expect(text()).toMatch(/已关闭 ?已关闭：不再拦截/)
})

test.each([
  ['was stored all the same', true, '已开启：第 3 天起'],
  ['was not stored', false, '后台出错了'],
])('a switch whose answer failed, and %s', async (_, enabled, told) => {
  const { text, answer, fail, press, button } = await openConsole(PAGE)
  const isOn = () => button('第 3 天起必须填问卷').attributes('aria-checked')
  await fail(GATE, '读不到')
  expect(button('第 3 天起必须填问卷').element.disabled).toBe(true)
  await press('重新读取')
  await answer(GATE, { enabled: false })
  await press('第 3 天起必须填问卷')
  expect(isOn()).toBe('false')
  expect((await fail(GATE)).body).toEqual({ enabled: true })
  await answer(GATE, { enabled })
  expect(isOn()).toBe(String(enabled))
  expect(text()).toContain(told)
})
