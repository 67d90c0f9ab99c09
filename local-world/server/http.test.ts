/*
 * Tests accounts, sessions, invitations and the making of residents and cities through real
 * requests to one server, which starts before the tests and is shared by them. Visitors act as
 * clients do, while `controls` reaches into the server's memory to read e-mailed codes, expire
 * tokens, inject faults or move time on. Because state carries over from test to test, accounts
 * mostly get random addresses, and a test that changes a shared setting sets it back at its end.
 */
import { randomBytes, randomUUID } from 'node:crypto'
import { afterAll, beforeEach, describe, expect, test, vi } from 'vitest'
import type { AdmissionInvite, AdmissionInvitePage } from '@/app/api/admin-records'
import { HobbyTag, SocialTag, SpendingTag, TemperamentTag } from '@/app/labels/data/residents'
import { ConductTag, VoiceTag } from '@/app/labels/data/unshown'
import { startCity } from '../city'
import { DIMENSIONS } from '../texts/people/personality'
import { ask, newResident, register as signUp, visitAsGuest, visitor, type Answer, type Visitor } from '../visitor'

/**
 * The operator named here is the account that founds a city in the last test. Other operators are
 * appointed through `controls`.
 */
const { city, origin, close } = await startCity({ controls: true, operators: ['boss@example.org'] })
const { controls } = city
afterAll(close)
vi.setConfig({ testTimeout: 60_000 })

/**
 * Sends a request without signing in; requests of a signed-in player go through a visitor's own
 * `ask`.
 */
const post = (path: string, body: unknown, headers?: Record<string, string>) =>
  ask(origin, 'POST', path, { body, headers })

const register = (email: string) => signUp(origin, controls, email)
const inWillowQuay = (changes = {}) => newResident('willow_quay', changes)
/**
 * A new address each time keeps locks, codes and limits of one test from touching another.
 */
const anybody = () => `${randomUUID()}@example.org`

describe('refused requests', () => {
  let ann: Visitor
  // Each case gets a new account, so the one that counts residents starts from none.
  beforeEach(async () => {
    ann = await register(anybody())
  })
  // Each row holds a name, the expected status and a function that prepares the situation and
  // returns the answer to judge. The functions run only inside the test, when `beforeEach` has
  // already set `ann`.
  const refusals: [name: string, status: number, refused: () => Promise<Answer>][] = [
    [
      'a wrong password',
      401,
      async () => {
        // The account must exist here. Otherwise this would repeat the next case, which has the
        // same status.
        const email = anybody()
        await register(email)
        return post('/auth/login', { email, password: 'wrong-horse', locale: 'en' })
      },
    ],
    [
      'signing in to an unknown account',
      401,
      () => post('/auth/login', { email: anybody(), password: 'whatever1', locale: 'en' }),
    ],
    [
      'signing up with an e-mail address that has an account',
      409,
      async () => {
        const email = anybody()
        await register(email)
        // Spaces and capitals around the same address must not make it a new one.
        return post('/auth/register', { email: ` ${email.toUpperCase()} `, locale: 'en' })
      },
    ],
    [
      'an e-mailed code that was already used',
      400,
      async () => {
        const email = anybody()
        await register(email)
        await post('/auth/forgot-password', { email, locale: 'en' })
        // The code is read once and sent twice. The first reset has to succeed, so that the second
        // can fail only because the code is used up.
        const change = { email, code: controls.codeFor(email), password: 'new-horse-1', locale: 'en' }
        expect((await post('/auth/reset-password', change)).status).toBe(200)
        return post('/auth/reset-password', change)
      },
    ],
    [
      'a newly e-mailed code after ten wrong ones',
      429,
      async () => {
        const email = anybody()
        const signup = { email, password: 'correct-horse', locale: 'en' }
        // Each round sends a wrong code and then asks for a new one. The wrong tries must stay
        // counted in spite of the new codes, so even the right code is refused with 429
        // afterwards.
        for (let tries = 0; tries < 10; tries += 1) {
          await post('/auth/complete-signup', { ...signup, code: 'wrong!' })
          await post('/auth/register', { email, locale: 'en' })
        }
        return post('/auth/complete-signup', { ...signup, code: controls.codeFor(email) })
      },
    ],
    [
      'an e-mailed code that has expired',
      400,
      async () => {
        const email = anybody()
        await post('/auth/register', { email, locale: 'en' })
        // The code itself is right, so its age is the only reason for the refusal.
        const code = controls.codeFor(email)
        controls.expireCodes()
        return post('/auth/complete-signup', { email, code, password: 'correct-horse', locale: 'en' })
      },
    ],
    [
      'a short password',
      400,
      () => post('/auth/complete-signup', { email: anybody(), code: '123456', password: 'short', locale: 'en' }),
    ],
    ['signing in as a guest with an invalid key', 422, () => post('/auth/guest', { key: 'abc', locale: 'en' })],
    ['a body that is not JSON', 400, () => ask(origin, 'POST', '/auth/login', { body: [] })],
    ['an operation that does not exist', 404, () => ann.ask('GET', '/world/nowhere')],
    ['a city that does not exist', 404, () => ann.ask('GET', '/world/__proto__/info')],
    [
      'creating a city without being an operator',
      403,
      () => ann.ask('POST', '/world/create', { name: 'Annville', locale: 'en' }),
    ],
    [
      "entering with somebody else's resident",
      403,
      () => ann.ask('POST', '/auth/select-role', { role_id: 'role_willow_quay_1' }),
    ],
    [
      'creating a resident with a reserved name',
      400,
      () => ann.ask('POST', '/role/create', inWillowQuay({ name: 'Admin' })),
    ],
    [
      'creating a resident with an invisible name',
      400,
      () => ann.ask('POST', '/role/create', inWillowQuay({ name: '\u3164' })),
    ],
    [
      'creating a resident with an unknown appearance',
      422,
      () => ann.ask('POST', '/role/create', inWillowQuay({ appearance: { skin: 99 } })),
    ],
    [
      'creating a resident with an incomplete personality',
      400,
      () => ann.ask('POST', '/role/create', inWillowQuay({ tags: { voice: 'plain' } })),
    ],
    ['an unknown invitation', 404, () => ann.ask('POST', '/admission-invites/check', { code: 'nope' })],
    [
      'creating a fourth resident with one account',
      409,
      async () => {
        // Three residents are allowed. Each call must carry a request id of its own, because a
        // repeated id would only lead back to the first resident and the limit would never be
        // reached.
        for (let count = 0; count < 3; count += 1) await ann.ask('POST', '/role/create', inWillowQuay())
        return ann.ask('POST', '/role/create', inWillowQuay())
      },
    ],
    [
      'deleting a resident without confirming its name',
      400,
      async () => {
        // The resident belongs to the player, so only the wrong name stands in the way of deleting
        // it.
        const { body } = await ann.ask('POST', '/role/create', inWillowQuay())
        return ann.ask('POST', `/role/${body.role_id}/delete`, { name_confirmation: 'Somebody' })
      },
    ],
    [
      'deleting the account with a wrong password',
      401,
      () => ann.ask('POST', '/auth/delete-account', { password: 'wrong-horse' }),
    ],
    [
      'a client of another version',
      426,
      () => ask(origin, 'GET', '/config', { headers: { 'X-KQR-Protocol-Version': '74' } }),
    ],
  ]
  // Besides the status, each refusal must carry a `detail` for the client to show.
  test.each(refusals)('%s is refused with status %i', async (_, status, refused) => {
    const answer = await refused()
    expect(answer).toMatchObject({ status, body: { detail: expect.anything() } })
  })
})

test("error messages are in the player's language", async () => {
  // Nobody is signed in, so the language can come only from the `locale` in the request.
  const { body } = await post('/auth/login', { email: anybody(), password: 'whatever1', locale: 'zh' })
  expect(body.detail).toBe('邮箱或密码不正确。')
})

test('ten wrong passwords lock an account until its owner sets a new password', async () => {
  const email = anybody()
  await register(email)
  const login = async (password: string) => (await post('/auth/login', { email, password })).status
  // The 14 guesses are sent at once, so that they overlap. Exactly ten may be answered as wrong
  // passwords; a count that was taken too late would let more through.
  const guesses = await Promise.all(Array.from({ length: 14 }, (_, index) => login(`horse-${index}`)))
  expect(guesses.filter((status) => status === 401)).toHaveLength(10)
  // While the account is locked, the right password is refused as well, so the answer doesn't tell
  // a guesser that it was right.
  expect(await login('correct-horse')).toBe(429)
  await post('/auth/forgot-password', { email })
  // Setting a new password by e-mail lifts the lock at once.
  await post('/auth/reset-password', { email, code: controls.codeFor(email), password: 'new-horse-1' })
  expect(await login('new-horse-1')).toBe(200)
})

test('an invitation lets exactly one resident into a full city', async () => {
  const world = controls.memory.worlds.willow_quay!
  const room = world.maxRoles
  // With room for nobody, the city is full whoever lives there. The old number is put back at the
  // end, because later tests create residents here.
  world.maxRoles = 0
  const [ann, bob] = [await register(anybody()), await register(anybody())]
  expect(await ann.ask('POST', '/role/create', inWillowQuay())).toMatchObject({ status: 409 })
  const invite_code = controls.invite('willow_quay')
  // Players may type the code in small letters and with spaces around it.
  const check = () => ann.ask('POST', '/admission-invites/check', { code: ` ${invite_code.toLowerCase()} ` })
  expect((await check()).body).toEqual({ world_id: 'willow_quay', world_name: 'Willow Quay', used_role_id: null })
  const { body } = await ann.ask('POST', '/role/create', inWillowQuay({ invite_code }))
  // The player who used the invitation can still check it, and now sees the resident it brought
  // in.
  expect((await check()).body).toMatchObject({ used_role_id: body.role_id })
  // The second player is refused like somebody without an invitation.
  expect(await bob.ask('POST', '/role/create', inWillowQuay({ invite_code }))).toMatchObject({ status: 409 })
  world.maxRoles = room
})

test('creating a resident again after a lost response creates no second one', async () => {
  const ann = await register(anybody())
  const request = inWillowQuay()
  // The server carries out the request, but its answer never arrives, so `ask` rejects. The fault
  // is used up by one request, and the repeat gets through.
  controls.faults.requests.push({ path: '/role/create', lost: true })
  await expect(ann.ask('POST', '/role/create', request)).rejects.toThrow()
  // The repeat has the same request id but names another city. It must still lead to the first
  // resident; if the id were ignored, the list below would hold two.
  const again = await ann.ask('POST', '/role/create', { ...request, world_id: 'liu_an' })
  const { body } = await ann.ask<{ roles: { role_id: string }[] }>('GET', '/role/list')
  expect(body.roles.map(({ role_id }) => role_id)).toEqual([again.body.role_id])
})

test('a guest can sign in again with its key until it registers', async () => {
  // The key is 32 random bytes, written as 64 hexadecimal digits.
  const guest = { key: randomBytes(32).toString('hex'), locale: 'en' }
  const first = await post('/auth/guest', guest)
  const second = await post('/auth/guest', guest)
  expect(second.body.user_id).toBe(first.body.user_id)
  const me = visitor(origin, String(second.body.access_token), 0)
  const email = anybody()
  await me.ask('POST', '/auth/guest/register', { email, locale: 'en' })
  const code = controls.codeFor(email)
  const registered = await me.ask('POST', '/auth/guest/complete-signup', { email, code, password: 'correct-horse' })
  // Registering keeps the same account, so the guest's `user_id` stays and only its kind changes.
  expect(registered.body).toMatchObject({ user_id: first.body.user_id, is_guest: false })
  // From now on the key is refused as gone, and the player signs in with the password.
  expect(await post('/auth/guest', guest)).toMatchObject({ status: 410 })
})

test('an expired access token can be renewed with the session cookie, but not after a sign-out', async () => {
  const { body, cookie } = await post('/auth/guest', { key: randomBytes(32).toString('hex'), locale: 'en' })
  // Access tokens expire here, but the session behind the cookie lives on, which is what the
  // renewal relies on.
  controls.expireTokens()
  const old = visitor(origin, String(body.access_token), 0)
  expect(await old.ask('GET', '/auth/me')).toMatchObject({ status: 401 })
  const session = { Cookie: cookie! }
  const renewed = await post('/auth/refresh', undefined, session)
  expect(renewed.cookie, 'its life begins again').toBe(cookie)
  // The same cookie is refused as soon as the request names the app as its client.
  const asApp = await post('/auth/refresh', undefined, { ...session, 'X-KQR-Client': 'ios' })
  expect(asApp.status, 'a script must not be told what the cookie holds').toBe(401)
  const me = visitor(origin, String(renewed.body.access_token), 0)
  expect(await me.ask('GET', '/auth/me')).toMatchObject({ status: 200 })
  await post('/auth/logout', undefined, session)
  // This token worked a moment ago and hasn't expired. It fails because the sign-out ended its
  // session, and the cookie can't renew it either.
  expect(await me.ask('GET', '/auth/me')).toMatchObject({ status: 401 })
  expect(await post('/auth/refresh', undefined, session)).toMatchObject({ status: 401 })
})

test('a required survey blocks the game from the third day on, but never for guests', async () => {
  const email = anybody()
  const [ann, guest] = [await register(email), await visitAsGuest(origin)]
  controls.memory.surveyRequired = true
  // The third day begins after two full days: at 1.9 days the game is still open, at 2 it is
  // blocked.
  controls.age(email, 1.9)
  expect(await ann.ask('GET', '/world/list')).toMatchObject({ status: 200 })
  controls.age(email, 2)
  // The guest's account is made far older than two days, so only being a guest can keep it from
  // being blocked.
  controls.memory.accounts[guest.user]!.createdAt = '2020-01-01T00:00:00Z'
  expect(await ann.ask('GET', '/world/list')).toMatchObject({ status: 428 })
  expect(await guest.ask('GET', '/world/list')).toMatchObject({ status: 200 })
  // The survey itself must stay within reach while the rest is blocked, or nobody could get out of
  // it.
  expect((await ann.ask('GET', '/survey/current')).body).toMatchObject({ required: true })
  const submit = (answers: unknown) => ann.ask('POST', '/survey/current/submit', { answers })
  // An incomplete set of answers is refused; only the complete one opens the game again.
  expect(await submit({ found: 'friend' })).toMatchObject({ status: 400 })
  expect(await submit({ found: 'friend', enjoys: ['story'], care: 4 })).toMatchObject({ status: 200 })
  expect(await ann.ask('GET', '/world/list')).toMatchObject({ status: 200 })
  // The switch applies to all accounts, so it is turned off again for the tests that follow.
  controls.memory.surveyRequired = false
})

test('deleting an account removes its residents, too', async () => {
  const email = anybody()
  const ann = await register(email)
  const { body } = await ann.ask('POST', '/role/create', inWillowQuay())
  // The account goes at once, but its resident is only queued to leave, and the answer counts
  // those in the queue.
  expect((await ann.ask('POST', '/auth/delete-account', { password: 'correct-horse' })).body).toEqual({
    queued_active_roles: 1,
  })
  expect(await ann.ask('GET', '/auth/me')).toMatchObject({ status: 401 })
  expect(await post('/auth/login', { email, password: 'correct-horse', locale: 'en' })).toMatchObject({ status: 401 })
  // Time has to move on before the resident is really gone from the city.
  controls.step(120_000)
  expect(controls.memory.worlds.willow_quay!.residents).not.toHaveProperty(String(body.role_id))
})

test('operators can create and revoke invitations, and switch the required survey on and off', async () => {
  const email = anybody()
  // The address is appointed before the account exists, so the account is an operator's from its
  // first request.
  controls.appoint(email)
  const boss = await register(email)
  const ann = await register(anybody())
  const invites = async () => {
    const { body } = await boss.ask<AdmissionInvitePage>('GET', '/admin/admission-invites?world_id=willow_quay')
    return body.items
  }
  expect(await ann.ask('GET', '/admin/admission-invites?world_id=willow_quay')).toMatchObject({ status: 403 })
  await boss.ask('POST', '/admin/admission-invites', { world_id: 'willow_quay', note: 'for Ann' })
  // An earlier test has already made an invitation in this city, so this relies on the newest one
  // coming first.
  const [{ code, id }] = (await invites()) as [AdmissionInvite]
  expect((await ann.ask('POST', '/admission-invites/check', { code })).body).toMatchObject({ used_role_id: null })
  await boss.ask('POST', `/admin/admission-invites/${id}/revoke`)
  // A revoked code is answered with 410, unlike an unknown one, which gets 404.
  expect(await ann.ask('POST', '/admission-invites/check', { code })).toMatchObject({ status: 410 })
  expect(await invites()).toContainEqual(expect.objectContaining({ id, note: 'for Ann', status: 'revoked' }))
  // The survey is asked for only from the third day on, so the new account has to be made older.
  // The operator's account stays new and isn't blocked.
  controls.memory.accounts[ann.user]!.createdAt = '2020-01-01T00:00:00Z'
  await boss.ask('PUT', '/admin/survey-gate', { enabled: true })
  expect(await ann.ask('GET', '/world/list')).toMatchObject({ status: 428 })
  // This proves that the switch works both ways, and also leaves it off for later tests.
  await boss.ask('PUT', '/admin/survey-gate', { enabled: false })
  expect(await ann.ask('GET', '/world/list')).toMatchObject({ status: 200 })
})

test('the client has a name for every trait that a player can choose for a resident', () => {
  const labels = {
    temperament: TemperamentTag,
    social: SocialTag,
    conduct: ConductTag,
    voice: VoiceTag,
    spending: SpendingTag,
    hobbies: HobbyTag,
  }
  // The labels may hold more names than there are options, but no option may lack one. A trait
  // added to `DIMENSIONS` without a label fails here.
  for (const [key, known] of Object.entries(labels))
    expect(Object.keys(known)).toEqual(expect.arrayContaining(Object.keys(DIMENSIONS[key]!.options)))
})

test('an operator can create a city, but not under a name that is taken', async () => {
  const boss = await register('boss@example.org')
  await boss.ask('POST', '/world/create', { name: 'Annville', locale: 'en' })
  // The second name differs only in its capitals and the second city has another language, yet the
  // name counts as taken.
  expect(await boss.ask('POST', '/world/create', { name: 'annville', locale: 'zh' })).toMatchObject({
    status: 409,
    body: { detail: 'There is a city of this name.' }, // in the founder's language; `locale` is the new city's
  })
  const { body } = await boss.ask<{ worlds: { name: string; world_id: string }[] }>('GET', '/world/list')
  const { world_id } = body.worlds.find(({ name }) => name === 'Annville')!
  // A new city must take in residents straight away, without a restart of the server.
  expect(await boss.ask('POST', '/role/create', newResident(world_id))).toMatchObject({ status: 200 })
})
