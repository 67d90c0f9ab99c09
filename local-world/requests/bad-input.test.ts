/*
 * Sends requests to one running city and checks how it refuses bad ones: with a status below 500,
 * a reason, and no change to its data. A proxy notes which fields each operation reads, and each
 * of those is then tried with every bad value. The tests share one world, one operator and one
 * resident, so `undo` puts the data back between tries, and `state` turns it into text to compare.
 * The later tests cover missing sessions, other people's residents, and raw requests with odd
 * headers, paths or bodies.
 */
import { randomBytes } from 'node:crypto'
import { request } from 'node:http'
import { afterAll, expect, test, vi } from 'vitest'
import { startCity } from '../city'
import { ask, newResident, PROTOCOL_HEADER, register } from '../visitor'
import { OPEN_OPERATIONS, SIGNED_OPERATIONS } from './all'

/** The names of the fields that an operation reads. Each is then tried with bad values, also in new operations. */
const asked = vi.hoisted(() => new Set<string>())
// Vitest moves this call above the imports, so the set it fills has to come from `vi.hoisted` to
// exist in time.
vi.mock(import('../ground/request-fields'), async (original) => {
  const fields = await original()
  const noting = (source: object) =>
    new Proxy(source, {
      // Runs when code asks whether a field is the object's own, as `Object.hasOwn` does. A plain
      // read such as `source.name` would not be noted, so the tests depend on `readFields` asking
      // in this way.
      getOwnPropertyDescriptor(target, name) {
        asked.add(String(name))
        return Reflect.getOwnPropertyDescriptor(target, name)
      },
    })
  // A proxy can't wrap null or a string, so anything that isn't a record goes to the real function
  // as it is.
  return { ...fields, readFields: (source) => fields.readFields(fields.isRecord(source) ? noting(source) : source) }
})

const email = 'boss@example.org'
const { city, origin, close } = await startCity({ controls: true, operators: [email] })
const { controls } = city
const { memory } = controls
afterAll(close)
vi.setConfig({ testTimeout: 60_000 })

const boss = await register(origin, controls, email)
const bystander = await register(origin, controls, 'bystander@example.org')
const created = await boss.ask<{ role_id: string }>('POST', '/role/create', newResident('willow_quay', { name: 'Sam' }))
const role = created.body.role_id
const world = memory.worlds.willow_quay!
const invitation = controls.invite(world.id)
// `state` and `undo` look into one world only, so this other one is taken out before the tries
// begin.
delete memory.worlds.liu_an
const [neighbour] = Object.keys(world.residents)
// Leaves a report in the books, so that `GOOD_FOR` has one to resolve as number 1.
await boss.ask('POST', '/game/report', {
  reporter_role_id: role,
  target_kind: 'role',
  target_id: neighbour,
  reason: 'hate',
})

/**
 * One good value for each field name, shared by the operations that read it. Many are taken from
 * the living world, so that they point to things that exist. Later entries win over those of
 * `newResident`.
 */
const GOOD: Record<string, unknown> = {
  ...newResident(world.id),
  role_id: role,
  viewer_role_id: role,
  id: world.invites[invitation]!.id,
  email: 'new@example.org',
  password: 'correct-horse',
  code: '123456',
  invite_code: invitation,
  key: randomBytes(32).toString('hex'),
  locale: 'en',
  content: 'Hello',
  gesture: 'hug',
  scope: 'compound',
  thread_id: world.residents[role]!.texts[0]!.from,
  name_confirmation: 'Sam',
  enabled: false,
  limit: 20,
  scene: world.residents[role]!.scene,
  ticket: 'none',
  realtime_epoch: controls.snapshotFor(role).cursor.epoch,
  after_record_entry_id: 0,
  from_game_time: '0001-01-01T00:00:00',
  before_game_time: '0001-01-09T00:00:00',
  answers: {},
  days: 7,
  day_number: 1,
  end_day: 1,
  posting: 'job:service.waiter',
  batch_id: 'batch_1',
  instance_id: `restaurant_${role}_2`,
  selection: { temperament: 'calm', social: 'quiet', conduct: 'bold', voice: 'terse' },
  unit_id: 'flat',
  revision: 1,
  positions: {},
  recipe_ids: 'golden_rice',
  drink_ids: 'plum_rain',
  clothing_id: world.residents[role]!.bag.find(({ id }) => id)!.id,
  activity_id: world.residents[role]!.doing?.id,
  energy: 1,
  operation: 'transfer',
  amount: 10,
  quantity: 1,
  product_id: 'energy_small',
  item_id: 'month_card',
  channel: 'city',
  post_id: world.residents[role]!.posts[0]!.id,
  report_day: 1,
  reporter_role_id: role,
  target_kind: 'newspaper_article',
  target_id: '10',
  reason: 'other',
  symbol: 'TRAM',
  target_ids: ['golden_rice'],
  song_id: 'kettle',
  following: false,
  user_id: boss.user,
  url: 'https://chat.example/willow',
}
/**
 * Good values for operations in which a field means something else than in `GOOD`. With a bad value, the operation
 * would refuse the request before it reads the next fields, and these would go untested.
 */
const GOOD_FOR: Record<string, Record<string, unknown>> = {
  'GET /admin/business/shops': { kind: 'restaurant' },
  'POST /admin/reports/{report_id}/resolve': { report_id: 1, status: 'reviewed' },
  'POST /admin/users/{user_id}/ban': { user_id: bystander.user },
  'POST /game/player/declutter': { kind: 'recipe' },
  'POST /shop/checkout': { channel: 'stripe_alipay' },
}
/**
 * The operation's own values win: a checkout gets the channel 'stripe_alipay', and other
 * operations get 'city'.
 */
const goodFor = (operation: string) => ({ ...GOOD, ...GOOD_FOR[operation] })

const BAD = [
  undefined,
  null,
  '',
  ' ',
  '__proto__',
  'constructor',
  '\0\ud800%',
  'x'.repeat(3000),
  -1,
  0.5,
  1e99,
  true,
  [],
  {},
]

/** All that a request may change, as text. Stories are long and only grow, so their latest number stands for them. */
function state() {
  const residents = Object.values(world.residents).map((resident) => ({ ...resident, story: resident.story.head }))
  return JSON.stringify([
    { ...memory, worlds: Object.keys(memory.worlds) },
    { ...world, residents },
  ])
}

/** Every try begins with the same accounts, residents and books, whatever the one before has done. */
const { accounts, sessions, guests, reports } = structuredClone(memory)
const { invites, ledger } = structuredClone(world)
/**
 * Copies the list but not the residents, so changes inside a resident outlast `undo`, except for
 * the fields it resets by name.
 */
const residents = { ...world.residents }
function undo() {
  // Clones again each time, or the next try would change the kept copy itself.
  Object.assign(memory, structuredClone({ accounts, sessions, guests, reports }), { worlds: { [world.id]: world } })
  Object.assign(world, structuredClone({ invites, ledger }), { residents: { ...residents } })
  Object.assign(residents[role]!, { owner: boss.user, leaving: false, suggestions: [] })
  memory.surveyRequired = false
}

const asText = (value: unknown) => (typeof value === 'string' ? value : (JSON.stringify(value) ?? ''))

/**
 * Puts the fields in the path and the query, and also in the body unless it is a GET, so they
 * arrive wherever the operation looks. With a `user_id` of 7, `/admin/users/{user_id}/ban` becomes
 * `/admin/users/7/ban`. Path values are read back from the query, which has replaced half
 * character pairs by then; `encodeURIComponent` would throw on them.
 */
function send(operation: string, fields: Record<string, unknown>) {
  const [method = '', pattern = ''] = operation.split(' ')
  const given = Object.entries(fields).filter(([, value]) => value !== undefined)
  const query = new URLSearchParams(given.map(([name, value]) => [name, asText(value)]))
  const path = pattern.replaceAll(/\{(\w+)\}/g, (_, name) => encodeURIComponent(query.get(name) ?? ''))
  return boss.ask(method, `${path}?${query}`, method === 'GET' ? undefined : fields)
}

test.each(Object.keys({ ...OPEN_OPERATIONS, ...SIGNED_OPERATIONS }))(
  '%s refuses bad input with a reason, and then changes nothing',
  async (operation) => {
    asked.clear()
    const good = goodFor(operation)
    // The good request comes first to find out which fields the operation reads.
    const first = await send(operation, good)
    // Values written for one operation must really work there, or fields it reads later would go
    // untested.
    if (operation in GOOD_FOR) expect(first.status, JSON.stringify(first.body)).toBe(200)
    const inPath = [...operation.matchAll(/\{(\w+)\}/g)].map(([, name]) => name!)
    undo()
    let before = state()
    // The new set is a fixed copy. `asked` may grow with each request, and a loop over it directly
    // would also visit the names added on the way.
    for (const name of new Set([...asked, ...inPath]))
      for (const value of BAD) {
        const { status, body } = await send(operation, { ...good, [name]: value })
        const what = `${name} = ${asText(value).slice(0, 20)}`
        expect(status, what).toBeLessThan(500)
        // A value from the list may be fine for some fields, such as an optional one left out. The
        // request may then have changed something, so the data is put back and the text to compare
        // is taken afresh.
        if (status < 400) {
          undo()
          before = state()
          continue
        }
        expect(body.detail, what).toBeTruthy()
        // Compares to a boolean, so a failure shows the message and not two long texts.
        expect(state() === before, `${what} was refused, but has changed something`).toBe(true)
      }
  },
)

test('without a token, every operation that needs a session returns 401', async () => {
  // No fields are sent, so the 401 has to come before any complaint about missing ones.
  for (const operation of Object.keys(SIGNED_OPERATIONS)) {
    const [method = '', path = ''] = operation.split(' ')
    expect((await ask(origin, method, path)).status, operation).toBe(401)
  }
})

test.each([
  ['a stranger', false],
  ['an operator', true],
])("%s cannot act for somebody else's resident; only operators may read its data", async (_, operator) => {
  const other = await register(origin, controls, `${operator}@example.org`)
  memory.accounts[other.user]!.operator = operator
  for (const operation of Object.keys(SIGNED_OPERATIONS)) {
    asked.clear()
    const [method = '', pattern = ''] = operation.split(' ')
    const good = goodFor(operation)
    const query = new URLSearchParams(Object.entries(good).map(([name, value]) => [name, asText(value)]))
    const path = pattern.replaceAll(/\{(\w+)\}/g, (_, name) => query.get(name) ?? name)
    // A successful deletion would end the session that the remaining operations need.
    if (/delete-account/.test(path)) continue
    const { status } = await other.ask(method, `${path}?${query}`, method === 'GET' ? undefined : good)
    // Whether an operation is about a resident is told by the fields it has just read, or by its
    // path.
    const isAboutResident = asked.has('role_id') || asked.has('viewer_role_id') || pattern.includes('{role_id}')
    // These two aren't GET requests, but count as looking, so operators may use them for any
    // resident.
    const onlyLooks = method === 'GET' || /select-role|stream-ticket/.test(path)
    if (isAboutResident) expect(status, operation).toBe(operator && onlyLooks ? 200 : 403)
    // An operator's request may still fail for another reason, such as a missing record, so the
    // test only asks whether the status is 403.
    if (path.startsWith('/admin')) expect(status === 403, operation).toBe(!operator)
  }
  undo()
})

interface Raw {
  method?: string
  path?: string
  headers?: Record<string, string>
  body?: string
}

/** Sends a request exactly as given, and returns the status. `fetch` would correct bad ones, or not send them. */
const statusOf = ({ method = 'POST', path = '/api/auth/guest/probe', headers, body = '{}' }: Raw) =>
  new Promise((resolve, reject) => {
    // The given headers come last, so a case can replace the protocol header too. `resume` throws
    // the answer's body away, as only the status matters.
    const sent = request(origin, { method, path, headers: { ...PROTOCOL_HEADER, ...headers } }, (answer) =>
      resolve(answer.resume().statusCode),
    )
    sent.on('error', reject).end(body)
  })

// The last column is the expected status. The nested body is well-formed JSON of about 40 kB and
// the probe reads no fields, so it is the depth that gets it refused. The large body is 2 bytes
// over 1 MiB: 1,048,576 letters and two quotes.
test.each<[string, Raw, number]>([
  ['a request from our own page is accepted', { headers: { Origin: origin } }, 204],
  ['a request from another site is refused', { headers: { Origin: 'https://evil.example' } }, 403],
  ['a request from another port of this machine is refused', { headers: { Origin: 'http://127.0.0.1:1' } }, 403],
  ['a request with the origin "null" is refused', { headers: { Origin: 'null' } }, 403],
  [
    'a request from a foreign domain that points to this server is refused',
    { headers: { Host: 'evil.example', Origin: 'http://evil.example' } },
    403,
  ],
  [
    'a GET request with a foreign Host header is refused',
    { method: 'GET', path: '/api/auth/me', headers: { Host: 'evil.example' }, body: '' },
    403,
  ],
  ['an invalid path is refused', { path: '//' }, 400],
  ['a path with a broken escape is not found', { path: '/api/%E0%A4%A' }, 404],
  ['a truncated JSON body is refused', { body: '{"locale":' }, 400],
  ['an extremely nested JSON body is refused', { body: `{"answers":${'['.repeat(20_000)}${']'.repeat(20_000)}}` }, 400],
  ['a body that is too large is refused', { body: `"${'x'.repeat(2 ** 20)}"` }, 413],
])('%s', async (_, raw, status) => expect(await statusOf(raw)).toBe(status))

// The refresh gets 401 for its missing token, which shows that it got past the version check.
test('requests without a protocol version are rejected with 426, except for the session refresh', async () => {
  const statusWithout = async (path: string) => (await fetch(`${origin}/api${path}`, { method: 'POST' })).status
  expect(await statusWithout('/auth/refresh')).toBe(401)
  for (const path of ['/auth/login', '/shop/energy']) expect(await statusWithout(path), path).toBe(426)
})
