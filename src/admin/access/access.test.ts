import { expect, onTestFinished, test, vi } from 'vitest'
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

/** Opens the page with some invitation codes. `create` types a note and submits the form. */
async function openInvites(...given: Parameters<typeof invites>) {
  const desk = await openConsole(PAGE)
  await desk.answer(INVITES, invites(...given))
  const note = () => desk.view.get<HTMLInputElement>('main input').element
  async function create(text: string) {
    await desk.view.get('main input').setValue(text)
    await desk.view.get('main form').trigger('submit')
  }
  return { ...desk, note, create }
}

test('loading more invitation codes appends them to the list; a failed creation keeps the list and the note', async () => {
  const { text, answer, fail, press, note, create } = await openInvites(9, 9)
  await press('加载更多')
  expect((await answer(INVITES, invites(null, 8))).query).toEqual({ world_id: 'w1', before_id: '9' })
  await create('给安')
  expect((await fail(INVITES, '名额已满', 422)).body).toEqual({ world_id: 'w1', note: '给安' })
  await fail(INVITES)
  expect(text()).toMatch(/柳岸生成邀请码：名额已满.*CODE9.*CODE8/)
  expect(note().value).toBe('给安')

  await press('作废')
  await answer(`${INVITES}/9/revoke`, {})
  await answer(INVITES, invites(9, 9))
  expect(text()).toMatch(/CODE9 已作废.*加载更多/)
  expect(text()).not.toMatch(/CODE8|未完成/)
})

test('right after invitation codes have appeared, a click copies one, but revokes none and leaves the switch alone', async () => {
  const { button, text, answer, asked, settle } = await openInvites(null, 9)
  await answer(GATE, { enabled: false })
  for (const name of ['作废', '第 3 天起必须填问卷']) await button(name).trigger('click', { detail: 1 }).then(settle)
  expect([...asked(`${INVITES}/9/revoke`), ...asked(GATE).slice(1)]).toEqual([])
  await button('复制邀请码').trigger('click', { detail: 1 }).then(settle)
  expect(text()).toContain('邀请码已复制。')
})

test('an invitation code whose answer was lost is found in the list, and not created twice', async () => {
  const { text, asked, answer, lose, note, create } = await openInvites(null, 8)
  const created_at = new Date().toISOString()
  const made = { ...invites(null, 9, 8), items: [{ ...anInvite(9), created_at, note: '给安' }, anInvite(8)] }
  await create('给安 ') // the backend trims the note
  await lose(INVITES)
  await answer(INVITES, made)
  await answer(INVITES, made)
  expect(text()).toMatch(/已生成.*CODE9.*CODE8/)
  expect(note().value).toBe('')
  expect(asked(INVITES).filter(({ method }) => method === 'POST')).toHaveLength(1)
})

test('revoking an invitation code that was used meanwhile shows the error, and marks the code as used', async () => {
  const { text, answer, fail, press } = await openInvites(null, 9)
  const used = { ...invites(null), items: [{ ...anInvite(9), status: 'used' as const }] }
  await press('作废')
  await fail(`${INVITES}/9/revoke`, '邀请码已被使用。', 409)
  await answer(INVITES, used) // the client checks whether the code was revoked nevertheless
  await answer(INVITES, used)
  expect(text()).toMatch(/作废邀请码 CODE9：邀请码已被使用。.*CODE9 ?已使用/)
})

test('a double click creates only one invitation code, even if the backend answers in between', async () => {
  const { view, text, asked, answer, button, settle, note } = await openInvites(null)
  const click = (detail: number) => button('生成邀请码').trigger('click', { detail }).then(settle)
  await view.get('main input').setValue('给安')
  await click(1)
  await view.get('main form').trigger('submit')
  await answer(INVITES, {})
  await answer(INVITES, invites(null, 9))
  await click(2)
  expect(asked(INVITES).map(({ method }) => method)).toEqual(['GET', 'POST', 'GET'])
  expect(text()).toMatch(/已生成.*CODE9/)
  expect(note().value).toBe('')
})

test('copying an invitation code says if it failed, or if the code is no longer valid', async () => {
  const { text, answer, press } = await openInvites(null, 9)
  vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValueOnce(new Error('denied')).mockResolvedValueOnce()
  await press('复制邀请码')
  expect(text()).toContain('复制失败')
  await answer(INVITES, invites(null, 9))
  await press('复制邀请码')
  expect(text()).toContain('邀请码已复制。')
  const revoked = { ...invites(null), items: [{ ...anInvite(9), status: 'revoked' as const }] }
  expect((await answer(INVITES, revoked)).query).toEqual({ world_id: 'w1' })
  await answer(INVITES, revoked)
  expect(text()).toMatch(/CODE9 已经不能用了.*CODE9 ?已作废/)
})

test.each([
  ['created', 200, {}, '柳岸的邀请码：已生成'],
  ['rejected', 422, { detail: '名额已满' }, '柳岸生成邀请码：名额已满'],
])('a late message about an invitation (%s) names its world, not the selected world', async (_, status, body, told) => {
  const { view, text, asked, answer, reply, create, go } = await openInvites(null)
  await create('给安')
  await go(`${PAGE}?world=w2`)
  const items = (['used', 'expired', 'revoked'] as const).map((spent, id) => ({ ...anInvite(5 + id), status: spent }))
  await answer(INVITES, { ...invites(null), items })
  await reply(
    asked(INVITES).find(({ method }) => method === 'POST')!,
    body,
    status,
  )
  expect(view.get('.late-news').text()).toContain(told)
  expect(view.get('.admin-page').text()).toMatch(/CODE5.*CODE6.*CODE7/)
  expect(view.findAll('main li button')).toEqual([]) // used, expired and revoked codes have no buttons

  await go(`${PAGE}?world=gone`)
  expect(text()).toContain('请从侧栏选择世界')
  expect(text()).not.toMatch(/CODE5|正在读取邀请|还没有邀请/)
})

test('the note field gets its focus back once the worlds have loaded after a failure', async () => {
  const { view, text, answer, fail } = await openConsole(PAGE)
  await answer(INVITES, invites(null))
  const note = view.get<HTMLInputElement>('main input').element
  note.focus()
  void useAdminWorlds().refreshAdminWorlds()
  await fail('/admin/worlds')
  expect(text()).toContain('世界读取失败')
  expect(note.checkVisibility()).toBe(false)
  note.blur() // browsers take the focus from hidden elements
  void useAdminWorlds().refreshAdminWorlds()
  await answer('/admin/worlds', { items: [aWorld()] })
  expect(document.activeElement).toBe(note)
})

const SWITCH = '第 3 天起必须填问卷'

test.each<[string, 'lost' | number | null, boolean, string]>([
  ['answered', null, false, '已关闭：不再拦截'],
  ['carried out, but not answered', 'lost', false, '已关闭：不再拦截'],
  ['carried out, but answered with an error', 500, false, '已关闭：不再拦截'],
  ['rejected', 403, true, '更新问卷开关 关闭：现在不行'],
])('the survey switch shows the stored value if its request was %s', async (_, mishap, enabled, told) => {
  const { text, answer, fail, lose, press, button } = await openConsole(PAGE)
  const isOn = () => button(SWITCH).attributes('aria-checked')
  await fail(GATE, '读不到')
  expect(button(SWITCH).element.disabled).toBe(true)
  await press('重新读取')
  await answer(GATE, { enabled: true })
  await press(SWITCH)
  expect(isOn()).toBe('true')
  if (mishap === 'lost') await lose(GATE)
  else if (mishap) await fail(GATE, '现在不行', mishap)
  await answer(GATE, { enabled })
  expect(isOn()).toBe(String(enabled))
  expect(text()).toContain(told)
})

test.each([
  ['was stored', 'at the switch', '已关闭：不再拦截', false],
  ['was stored', 'at another field', '更新问卷开关 关闭：其实已经成功了', false],
  ['never arrived', 'at another field', '更新问卷开关 关闭：好像没有送达', true],
])('a late result of the survey switch is shown once: change %s, operator %s', async (_, place, told, enabled) => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  onTestFinished(() => void vi.useRealTimers())
  const { view, text, answer, lose, press, button, settle } = await openConsole(PAGE)
  const wait = () => vi.advanceTimersByTimeAsync(6000).then(settle)
  await answer(GATE, { enabled: true })
  await press(SWITCH)
  await lose(GATE)
  // The client reads the switch twice: to see whether the change took effect, and to update the card.
  for (let looks = 0; looks < 2; looks++) await answer(GATE, { enabled: true })
  expect(text()).toContain('更新问卷开关 关闭：没有收到回应')
  if (place !== 'at the switch') await view.get('main input').setValue('给安')
  for (let looks = enabled ? 15 : 1; looks > 0; looks--) {
    await wait() // the client keeps checking for a minute, because a busy backend may still carry out the request
    await answer(GATE, { enabled })
  }
  expect(text()).toContain(told)
  expect(text().match(/更新问卷开关|已关闭：/g)).toHaveLength(1)
  expect(button(SWITCH).attributes('aria-checked')).toBe(String(enabled))
})
