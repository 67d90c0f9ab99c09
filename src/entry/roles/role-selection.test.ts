import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { keep } from '@/app/session/kept'
import { storeSessionResponse } from '@/app/session/session'
import { grantFor, type FakeBackend } from '@/app/testing/fake-backend'
import { openScreen, signedInAfresh } from '../testing/open-screen'
import { roleMetaLine, roleStatusPresentation } from './role-card-texts'
import RoleSelectView from './RoleSelectView.vue'
import type { ListedRole } from './world-roles'

let backend: FakeBackend

const role = (name: string, changes: object = {}): ListedRole => ({
  role_id: name.toLowerCase(),
  role_name: name,
  world_id: 'w1',
  can_operate: true,
  ...changes,
})
const city = { world_id: 'w1', name: 'Quay', role_count: 4, public_role_count: 4, max_roles: 9 }

beforeEach(async () => {
  backend = await signedInAfresh()
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllEnvs()
})

test.each([
  [{ status: 'online' }, { label: 'Online', tone: 'good' }, 0],
  [{ status: 'online', retirement_reason: 'inactive' }, { label: 'Retired · Can Return', tone: 'muted' }, 0],
  [{ status: 'offline', retirement_reason: 'banned' }, { label: 'Banned', tone: 'danger' }, 0],
  [{ status: 'asleep' }, { label: 'Offline', tone: 'muted' }, 1],
  [{}, null, 0],
])('the status badge of a resident with %o is %o', (state, badge, gaps) => {
  const reported = vi.spyOn(console, 'error').mockImplementation(() => {})
  expect([roleStatusPresentation(role('Ann', state)), reported.mock.calls.length]).toEqual([badge, gaps])
})

test.each([
  [{ last_active_at: '2026-03-07T01:05:00' }, /^Last active · Today 09:05 · /], // no zone: UTC
  [{ last_active_at: '2026-03-01T09:05:00+08:00', home_name: 'Court 2' }, /^Court 2 · Last active · 3\/1 09:05 · /],
  [{ status: 'offline' }, /^Last active · Never active$/],
  [{ month_card_expires_at: '2027-01-02T00:00:00Z' }, /^Month card until · 2027\/1\/2 08:00$/],
  [{ month_card_expires_at: '2026-01-02T00:00:00Z' }, /^Your character$/],
  [{ can_operate: false, is_player_owned: true }, /^Another player's character$/],
])("in the player's time zone, the details of a resident with %o match %s", (facts, line) => {
  vi.stubEnv('TZ', 'Asia/Shanghai')
  vi.setSystemTime('2026-03-07T04:00:00Z')
  expect(roleMetaLine(role('Ann', facts))).toMatch(line)
})

describe('the list of residents', () => {
  async function openRoles(roles: ListedRole[], summary: object = {}, everybody?: object[]) {
    const list = await openScreen(RoleSelectView, '/worlds/w1/roles')
    if (everybody) await backend.answer('/world/w1/info', 200, { name: 'Quay', roles: everybody })
    await backend.answer('/role/list', 200, { roles, creation_blocked_reason: null })
    await backend.answer('/world/list', 200, { worlds: [{ ...city, ...summary }] })
    await vi.waitFor(() => expect(list.screen.text()).not.toContain('Loading'))
    return { ...list, names: () => list.screen.findAll('li strong').map((name) => name.text()) }
  }

  test('shows only residents of this city, those of the player first', async () => {
    const watched = role('Abe', { can_operate: false, access_level: 'observe' })
    const { names } = await openRoles([watched, role('Bo 10'), role('Far', { world_id: 'w2' }), role('bo 2')])
    expect(names()).toEqual(['bo 2', 'Bo 10', 'Abe'])
  })

  test.each([
    [['Ann'], true],
    [['Ann', 'Bo'], false],
  ])('shows the "Enter" button without a selection only if there is a single resident: %j', async (names, offers) => {
    const { screen } = await openRoles(names.map((name) => role(name)))
    expect(screen.get('li').text().includes('Enter')).toBe(offers)
  })

  test.each([
    [{}, true],
    [{ can_operate: false, access_level: 'observe' }, false],
    [{ is_player_owned: false }, false],
    [{ retirement_reason: 'inactive' }, false],
  ])("offers to delete only the player's own active residents: %o, %s", async (facts, offers) => {
    const { screen } = await openRoles([role('Ann', facts)])
    expect(screen.get('.role-card__actions').text().includes('Delete')).toBe(offers)
  })

  test('deletes the stored draft of a resident that exists by now', async () => {
    keep('role_draft.7.w1', { name: 'Bo' })
    keep('sent_role_draft.7.w1', { name: 'Bo', worldId: 'w1', beside: ['ann'] })
    await openRoles([role('Ann'), role('Bo')])
    expect(Object.keys(sessionStorage)).toEqual([])
  })

  test('is shown even if its city fails to load, and says why no resident can be created', async () => {
    const { screen } = await openScreen(RoleSelectView, '/worlds/w1/roles')
    await backend.answer('/role/list', 200, { roles: [role('Ann')], creation_blocked_reason: 'Enough.' })
    await backend.answer('/world/list', 500)
    await vi.waitFor(() => expect(screen.text()).toMatch(/The server is busy.*Ann.*Enough\./s))
    expect(screen.findAll('button').at(-1)?.attributes('disabled')).toBeDefined()
  })

  test('stops retrying to enter the game when the player leaves the screen', async () => {
    const { press, router } = await openRoles([role('Ann')])
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
    await press('Enter')
    await backend.answer('/auth/select-role', 503, {}, { 'Retry-After': '2' })
    await router.push('/account')
    await vi.advanceTimersByTimeAsync(5000)
    expect(backend.paths().filter((path) => path === '/auth/select-role')).toHaveLength(1)
  })

  test('shows an operator only the residents that the backend lets them play or watch', async () => {
    await storeSessionResponse({ ...grantFor(7), is_admin: true })
    const everybody = ['Abe', 'Cy', 'Zed'].map((name) => role(name, { can_operate: undefined }))
    const { names } = await openRoles([role('Zed')], { observe_role_ids: ['abe'] }, everybody)
    expect(names()).toEqual(['Zed', 'Abe'])
  })

  test.each([
    ['a guest', true, 'Create character', '/worlds/w1/roles'],
    ['a player', false, 'Use an invitation', '/world/w1/create-role'],
  ])('of a full city offers an invitation to players, but not to guests: %s', async (_, is_guest, button, leadsTo) => {
    await storeSessionResponse({ ...grantFor(7), is_guest })
    const { press, path } = await openRoles([], { max_roles: 4 })
    await press(button)
    expect(path()).toBe(leadsTo)
  })

  const entry = { world_id: 'w1', role_id: 'ann' }
  test.each([
    ['the game', 200, entry, '/world/w1?role_id=ann'],
    [
      'the community page, if the city has a community link',
      200,
      { ...entry, community_link_url: 'https://chat.example' },
      '/community-group?world_id=w1&redirect=/world/w1?role_id=ann&source=entry',
    ],
    ['the survey, if it is required first', 428, {}, '/survey?redirect=/worlds/w1/roles'],
  ])('has an "Enter" button that opens %s', async (_, status, answer, leadsTo) => {
    const { press, path } = await openRoles([role('Ann')])
    await press('Ann')
    await press('Enter')
    await backend.answer('/auth/select-role', status, answer)
    await vi.waitFor(() => expect(path()).toBe(leadsTo))
  })

  test('shows that entering the game is being retried, and finally why it failed', async () => {
    const { press, screen } = await openRoles([role('Ann')])
    await press('Ann')
    await press('Enter')
    await backend.answer('/auth/select-role', 503, {}, { 'Retry-After': '0.001' })
    await vi.waitFor(() => expect(screen.text()).toContain('Updating'))
    ;(await backend.next('/auth/select-role')).breakOff()
    await vi.waitFor(() => expect(screen.text()).toContain('CONNECTION LOST'))
    window.dispatchEvent(new Event('online'))
    await backend.answer('/auth/select-role', 409, { detail: 'Ann is moving away.' })
    await vi.waitFor(() => expect(screen.get('[role=alert]').text()).toContain('Ann is moving away.'))
    expect(screen.get('[aria-pressed=true]').attributes('disabled')).toBeUndefined()
  })

  test('marks a resident as being deleted if only the answer to the deletion was lost', async () => {
    const { press, fill, screen } = await openRoles([role('Ann'), role('Bo')])
    await press('Ann')
    await press('Delete')
    await fill("Character's name", 'Ann')
    await press('Delete forever')
    ;(await backend.next('/role/ann/delete')).breakOff()
    const leaving = { roles: [role('Ann', { pending_deletion: true }), role('Bo')] }
    await backend.answer('/role/list', 200, leaving)
    await backend.answer('/role/list', 200, leaving) // the screen reloads its list
    await vi.waitFor(() => expect(screen.get('li').text()).toContain('Deleting'))
  })

  test('marks a resident as being deleted if that is confirmed after the dialog was closed', async () => {
    const { press, fill, screen } = await openRoles([role('Ann'), role('Bo')])
    await press('Ann')
    await press('Delete')
    await fill("Character's name", 'Ann')
    await press('Delete forever')
    for (const path of ['/role/ann/delete', '/role/list']) (await backend.next(path)).breakOff()
    await vi.waitFor(() => expect(screen.text()).toContain('nobody can tell yet'))
    await press('Keep')
    const leaving = { roles: [role('Ann', { pending_deletion: true }), role('Bo')] }
    await vi.waitUntil(() => backend.paths().filter((path) => path === '/role/list').length > 2, { timeout: 4000 })
    for (const _ of ['the look', "the screen's own"]) await backend.answer('/role/list', 200, leaving)
    await vi.waitFor(() => expect(screen.get('li').text()).toContain('Deleting'))
    expect(screen.text()).toContain('Deleting the character Ann: It went through after all.')
  })

  test("tells an operator why another player's resident can not be deleted", async () => {
    await storeSessionResponse({ ...grantFor(7), is_admin: true })
    const { press, fill, screen } = await openRoles([], {}, [role('Abe')])
    await press('Abe')
    await press('Delete')
    await fill("Character's name", 'Abe')
    await press('Delete forever')
    await backend.answer('/role/abe/delete', 409, { detail: 'Not today.' })
    await backend.answer('/role/list', 200, { roles: [] }) // the operator's own residents
    await vi.waitFor(() => expect(screen.text()).toContain('Not today.'))
  })

  test('deletes a resident only if its exact name was typed, and keeps the dialog open after an error', async () => {
    const { press, fill, screen } = await openRoles([role('Ann'), role('Bo')])
    await press('Ann')
    await press('Delete')
    await fill("Character's name", 'ann')
    await press('Delete forever')
    await fill("Character's name", ' Ann ')
    await press('Delete forever')
    await press('Bo') // ignored while the deletion is running
    const refused = await backend.answer('/role/ann/delete', 409, { detail: 'Not today.' })
    await backend.answer('/role/list', 200, { roles: [role('Ann')] }) // the client checks if Ann still exists
    await vi.waitFor(() => expect(screen.text()).toContain('Not today.'))
    expect([refused.body, screen.get('input').element.value]).toEqual([{ name_confirmation: 'Ann' }, ' Ann '])

    await press('Delete forever')
    await backend.answer('/role/ann/delete')
    await backend.answer('/role/list', 200, { roles: [role('Ann', { pending_deletion: true })] })
    await vi.waitFor(() => expect(screen.get('li').text()).toMatch(/Deleting.*Enter$/s))
  })
})
