/*
 * Runs the operators' console over HTTP against a city started in this process, with the account
 * "boss" as its operator and the state file in a temporary folder. Some tests also reach into the
 * city's memory, to set a scene or to see what is stored. They share one city, so the accounts,
 * reports and orders of one test are still there for the next, and counts such as the two open
 * reports hold only in this order. A restart replaces both the city and the operator's visitor, so
 * helpers look these up at each call.
 */
import { mkdtempSync, readdirSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, test } from 'vitest'
import type {
  AdminContentReport,
  AdminLogPage,
  AdminOverview,
  AdminRoleMemory,
  AdminShopOrder,
  AdminUserRow,
} from '@/app/api/admin-records'
import { startCity } from '../../city'
import { addFirstAccounts } from '../../first-accounts'
import { deliverOrder, placeOrder } from '../../state/account/shop-orders'
import { ask, listen, newResident, PROTOCOL_HEADER, register, visitAsGuest, visitor, type Visitor } from '../../visitor'
import { SIGNED_OPERATIONS } from '../all'

const folder = mkdtempSync(join(tmpdir(), 'desk-'))
const open = () => startCity({ controls: true, file: join(folder, 'city.json'), operators: ['boss@example.org'] })
let running = await open()
let boss = await register(running.origin, running.city.controls, 'boss@example.org')
addFirstAccounts(running.city.controls.memory, running.city.controls.memory.worlds.liu_an!)
afterAll(async () => {
  await running.close()
  rmSync(folder, { recursive: true })
})

/**
 * The old city is closed before another opens the same file. The operator's visitor is rebuilt
 * with its old token, so the sign-in has to outlast the restart too. Other visitors keep the
 * origin they were made with and have to be rebuilt by the test.
 */
async function restart() {
  await running.close()
  running = await open()
  boss = visitor(running.origin, boss.token, boss.user)
}

/**
 * Gives the body without the status, so a refusal shows up as its message; post below gives the
 * status alone.
 */
const read = async <Body>(path: string) => (await boss.ask<Body>('GET', `/admin${path}`)).body
const post = async (path: string, body: object) => (await boss.ask('POST', `/admin${path}`, body)).status

/**
 * The name also forms the e-mail address, so each test uses a name of its own.
 */
async function player(name: string) {
  const me = await register(running.origin, running.city.controls, `${name}@example.org`)
  const { body } = await me.ask<{ role_id: string }>('POST', '/role/create', newResident('liu_an', { name }))
  return { ...me, role: body.role_id }
}

test('players and guests get 403 from everything below /admin', async () => {
  // Keys look like "GET /admin/users"; the space in the search ties the match to the start of the
  // path. A new operation under /admin is covered without a change here. No body is sent, so the
  // 403 has to come before a complaint about missing fields.
  const operations = Object.keys(SIGNED_OPERATIONS).filter((name) => name.includes(' /admin/'))
  for (const stranger of [await player('stranger'), await visitAsGuest(running.origin)])
    for (const [method = '', path = ''] of operations.map((name) => name.split(' ')))
      expect((await stranger.ask(method, path)).status, path).toBe(403)
})

test("error messages of the console are in Chinese, whatever the operator's language", async () => {
  running.city.controls.memory.accounts[boss.user]!.locale = 'en'
  expect(await read('/users/0')).toEqual({ detail: '用户不存在。' })
})

test("the sample accounts fill the console's lists, and get no mail for a password reset", async () => {
  const { items } = await read<{ items: AdminUserRow[] }>('/users')
  // Three different states among the sample accounts, so the list has to show more than active
  // ones.
  expect(new Set(items.map(({ access_state }) => access_state)).size).toBe(3)
  // Offset 2 and limit 2 select the rows at index 2 and 3, while the total still counts all users.
  expect(await read('/users?offset=2&limit=2')).toEqual({
    items: items.slice(2, 4).map(({ user_id }) => expect.objectContaining({ user_id })),
    total: items.length,
  })
  expect(await read('/reports?status=reviewed')).toMatchObject({ items: [{ status: 'reviewed' }], total: 1 })
  const { orders } = await read<{ orders: AdminShopOrder[] }>('/shop/orders')
  // Five is the number of statuses that the order list can be filtered by, so each has a sample
  // order.
  expect(new Set(orders.map(({ status }) => status)).size).toBe(5)
  const { user_id } = orders[0]!
  expect(await read(`/shop/orders?user_id=${user_id}`)).toMatchObject({
    orders: orders.filter((order) => order.user_id === user_id),
  })
  expect(JSON.stringify(orders)).not.toContain('token')
  const { attention, ...figures } = await read<AdminOverview>('/overview')
  expect(figures.roles_active_last_24h).toBe(figures.total_roles) // nobody has stayed away for a day
  // Counts the sample reports only; the next test files another one.
  expect(attention).toContainEqual(expect.objectContaining({ kind: 'content_reports_open', open_count: 2 }))
  for (const { role_id } of items.flatMap(({ roles }) => roles))
    expect(await read(`/roles/${role_id}/state`)).toMatchObject({ role_id })

  await ask(running.origin, 'POST', '/auth/forgot-password', { body: { email: 'momo@example.org' } })
  // The request itself is answered as usual, so the missing code is what shows that no mail went
  // out.
  expect(() => running.city.controls.codeFor('momo@example.org')).toThrow('No mail')
})

test('repeated requests to grant energy or resolve a report take effect only once, even after a restart', async () => {
  const ann = await player('ann')
  const target_id = Object.keys(running.city.controls.memory.worlds.liu_an!.residents)[0]
  await ann.ask('POST', '/game/report', { reporter_role_id: ann.role, target_kind: 'role', target_id, reason: 'hate' })
  // Two sample reports are open as well, so this also checks that the list puts ann's ahead of
  // them.
  const [report] = (await read<{ items: AdminContentReport[] }>('/reports?status=open')).items
  expect(report).toMatchObject({ reporter_email: 'ann@example.org', target_user_id: null })
  const resolve = () => post(`/reports/${report!.report_id}/resolve`, { status: 'dismissed', note: ' ' })
  const grant = (energy: number) => post('/shop/grant-energy', { user_id: ann.user, energy, request_id: 'one' })
  // Both grants carry the request id "one" and are sent together; each is answered with 200, but
  // the energy may be entered only once.
  expect(await Promise.all([resolve(), grant(50), grant(50)])).toEqual([200, 200, 200])
  await restart()
  // In turn: the report is already resolved, the same grant is repeated, the id is reused for
  // another amount, and 0 is below the least grant of 1.
  expect([await resolve(), await grant(50), await grant(51), await grant(0)]).toEqual([409, 200, 409, 422])
  // The 80 contains the 50 once; a second entry would make it 130.
  expect((await visitor(running.origin, ann.token, ann.user).ask('POST', '/shop/energy')).body).toEqual({ energy: 80 })
})

test("a ban closes the player's stream at once, and keeps the resident's history readable", async () => {
  const bob = await player('bob')
  running.city.controls.write(bob.role, 'all')
  const HISTORY = ['decision-logs', 'feed-logs', 'memories', 'reflections', 'changes', 'profile']
  const history = () => Promise.all(HISTORY.map((part) => read<{ total?: number }>(`/roles/${bob.role}/${part}`)))
  const stream = await listen(running.origin, bob, 'liu_an', bob.role)
  const ban = ({ user }: Visitor, reason = '广告') => post(`/users/${user}/ban`, { reason })
  // The elements are awaited one after the other: a blank reason, the operator's own account, the
  // ban itself, and a ban on somebody already banned.
  expect([await ban(bob, ' '), await ban(boss), await ban(bob), await ban(bob)]).toEqual([422, 409, 200, 409])
  // Settles when the stream ends; if the ban left it open, the test would run into its time limit.
  await stream.ended
  const whenBanned = await history()
  // Makes sure that the two logs and the memories hold something, as comparing empty lists later
  // would prove little.
  expect(whenBanned.slice(0, 3).every(({ total }) => total)).toBe(true)
  expect((await bob.ask('GET', '/auth/me')).status).toBe(401)
  expect(await post('/shop/grant-energy', { user_id: bob.user, energy: 1, request_id: 'late' })).toBe(409)

  running.city.controls.step(180_000)
  // The resident has left the world by now, so the answers below must come from what was kept of
  // it.
  expect(running.city.controls.memory.worlds.liu_an!.residents).not.toHaveProperty(bob.role)
  expect(await read('/users?search=BOB')).toMatchObject({
    total: 1,
    items: [{ access_state: 'banned', roles: [{ retirement_reason: 'banned' }] }],
  })
  expect(await read(`/roles/${bob.role}/state`)).toMatchObject({ data_source: 'recovery_snapshot', user_id: bob.user })
  expect(await history()).toEqual(whenBanned)
})

test('a deleted account keeps its orders in the console, but not its e-mail address', async () => {
  const cat = await player('cat')
  const account = running.city.controls.memory.accounts[cat.user]!
  const wish = { product: 'energy_small', quantity: 1, channel: 'stripe_alipay', world: '', role: cat.role } as const
  deliverOrder(account, placeOrder(account, wish))
  placeOrder(account, wish)
  const orders = () => read<{ orders: AdminShopOrder[] }>(`/shop/orders?user_id=${cat.user}`)
  // Orders are listed newest first, so the unpaid one, placed last, leads.
  const [unpaid, paid] = (await orders()).orders
  await cat.ask('POST', '/auth/delete-account', { password: 'correct-horse' })
  const roles = [{ retirement_reason: 'account_deleted' }]
  expect(await read(`/users/${cat.user}`)).toMatchObject({ access_state: 'deleted', email: null, roles })
  // Deleting the account expires the order still waiting for payment and leaves the paid one as it
  // was.
  expect((await orders()).orders).toEqual([{ ...unpaid, status: 'checkout_expired', pending: false }, paid])
  expect(JSON.stringify(running.city.controls.memory)).not.toContain('cat@example.org')
})

test("the decision log and the feed log together contain every entry of a resident's story once", async () => {
  const me = Object.values(running.city.controls.memory.worlds.liu_an!.residents)[0]!
  // All three highlights refer to the same entry, so listing it once per highlight would fail the
  // comparison of ids below.
  me.highlights = [1, 2, 3].map((at) => ({ group: 'routine', at, text: { en: 'Tea', zh: '喝茶' }, entry: 1 }))
  const ids: number[] = []
  for (const log of ['decision-logs', 'feed-logs']) {
    // Each round asks for entries before the last id collected, and an empty page ends the loop.
    // The cursor starts empty for each log, so the feed log does not continue from the decision
    // log's last id.
    for (let cursor = ''; ; cursor = `?before_id=${ids.at(-1)}`) {
      const { items } = await read<AdminLogPage>(`/roles/${me.id}/${log}${cursor}`)
      if (!items.length) break
      expect(items.filter(({ summary }) => !summary)).toEqual([])
      ids.push(...items.map(({ id }) => Number(id)))
    }
  }
  // The ids of two logs are joined, hence the numeric sort. A missing entry and a repeated one
  // both break the equality.
  expect(ids.toSorted((a, b) => a - b)).toEqual(me.story.entries.map(({ record_entry_id }) => record_entry_id))
  expect(await read(`/roles/${me.id}/state`)).toMatchObject({ money: me.money, user_id: null })

  const [newest, ...older] = (await read<{ items: AdminRoleMemory[] }>(`/roles/${me.id}/memories`)).items
  const { items } = await read<{ items: AdminRoleMemory[] }>(`/roles/${me.id}/memories?before_id=${newest!.id}`)
  expect(items[0]?.id).toBe(older[0]!.id)
})

test('an uploaded picture is checked by its first bytes, survives a restart and can be deleted', async () => {
  // Buffer.concat fills up with zeros to the given size, so png(99) has the eight leading bytes
  // and 91 zeros.
  const png = (size: number) => Buffer.concat([Buffer.from('89504e470d0a1a0a', 'hex')], size)
  const path = '/admin/worlds/liu_an/community-group-qr'
  async function upload(bytes: Buffer) {
    const body = new FormData()
    // Name and type are both misleading: the picture must be served as image/png later, and the
    // name must not decide where it is stored.
    body.set('file', new File([new Uint8Array(bytes)], '../city.json', { type: 'image/jpeg' }))
    // No Content-Type is given, because fetch adds it together with the boundary of the form.
    const headers = { ...PROTOCOL_HEADER, Authorization: `Bearer ${boss.token}` }
    return (await fetch(`${running.origin}/api${path}`, { method: 'PUT', body, headers })).status
  }
  const statuses = []
  for (const bytes of [
    Buffer.from('<svg onload=x>'),
    png(5 * 2 ** 20 + 1),
    png(6 * 2 ** 20),
    png(5 * 2 ** 20),
    png(99),
  ])
    statuses.push(await upload(bytes))
  // Exactly 5 MiB is still accepted and one byte more is not. The 99 bytes come last and replace
  // the picture before them.
  expect(statuses).toEqual([400, 413, 413, 200, 200])

  await restart()
  const dan = await player('dan')
  const { body } = await dan.ask('POST', '/auth/select-role', { role_id: dan.role })
  const picture = await fetch(`${running.origin}${body.community_group_qr_url}`)
  expect(Object.fromEntries(picture.headers)).toMatchObject({
    'content-type': 'image/png',
    'x-content-type-options': 'nosniff',
  })
  expect((await picture.arrayBuffer()).byteLength).toBe(99)
  // The state file lies one level above the uploads folder, so the encoded "../" must not lead to
  // it.
  expect((await fetch(`${running.origin}/api/community-pictures/..%2Fcity.json`)).status).toBe(404)
  await boss.ask('DELETE', path)
  // Empty means that the replaced 5 MiB picture is gone as well as the current one.
  expect(readdirSync(join(folder, 'uploads'))).toEqual([])
})

// The second link lacks its slashes; a URL parser would quietly add them, so parsing alone does
// not refuse it.
test.each([
  ['javascript:alert(1)', 400],
  ['https:chat.example/x', 400],
  ['https://chat.example/x', 200],
])('saving the community link %s returns %i', async (url, status) =>
  expect((await boss.ask('PUT', '/admin/worlds/liu_an/community-link', { url })).status).toBe(status),
)

test('a required survey never locks out an operator', async () => {
  const { memory } = running.city.controls
  memory.accounts[boss.user]!.createdAt = new Date(Date.now() - 5 * 24 * 3600_000).toISOString()
  // The request that turns the survey off is sent while it is required, so it succeeds only if the
  // operator is let through.
  for (const enabled of [true, false])
    expect((await boss.ask('PUT', '/admin/survey-gate', { enabled })).body).toEqual({ enabled })
})
