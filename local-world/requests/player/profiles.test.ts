/*
 * Checks profiles, the relationship map, personality changes, memories, weekly changes and online
 * status over HTTP, against one city and one resident. The tests share that resident and the
 * city's clock, so their order matters: later ones count on the nights that earlier ones let pass.
 * Where waiting would take too long, a test edits the city's memory directly through `controls`.
 */
import { afterAll, expect, test, vi } from 'vitest'
import type { RoleChanges, RoleMemory, RoleProfile } from '@/app/api/dossier'
import type { RelationshipMap } from '@/app/api/relationship-map'
import { roleConnections } from '@/game/dossier/relationship-map/connections'
import { startCity } from '../../city'
import { CLOSE_AFTER, contactsOf, countTalks } from '../../state/people/friends'
import { newResident, visitAsGuest } from '../../visitor'

const { city, origin, close } = await startCity({ controls: true })
const { controls } = city
afterAll(close)
vi.setConfig({ testTimeout: 60_000 })

const { ask } = await visitAsGuest(origin)
const role = (await ask<{ role_id: string }>('POST', '/role/create', newResident('willow_quay'))).body.role_id
const seen = `world_id=willow_quay&viewer_role_id=${role}`
const profileOf = (id: string) => ask<RoleProfile>('GET', `/game/role-profile?${seen}&role_id=${id}`)
const basics = () => controls.snapshotFor(role).viewer.core.basic_info

test('players see the private part of the profile only for their own resident', async () => {
  const { familiar_contacts: contacts, private: inner } = (await profileOf(role)).body
  // With no profile at all, the fallback `{ none: [] }` has one part without keys, which fails the
  // expectation. An empty fallback would skip the loop and pass.
  for (const part of Object.values(inner?.profile ?? { none: [] })) expect(Object.keys(part)).not.toEqual([])
  expect(inner?.player_requests).toBeNull()
  expect(basics().background_card?.chronicle).toHaveLength(3)

  const neighbour = (await profileOf(contacts[0]!.other_id)).body
  expect(neighbour).toMatchObject({ name: contacts[0]!.other_name, relation_to_viewer: contacts[0]!.label })
  expect(neighbour).not.toHaveProperty('private')
  // `constructor` is a property that plain objects inherit, so looking residents up by key could
  // find something under this name. The answer must still be 404.
  expect((await profileOf('constructor')).status).toBe(404)
})

test('the relationship map has several communities, and shows all bonds as close relationships', async () => {
  const map = (await ask<RelationshipMap>('GET', `/game/relationship-map?${seen}`)).body
  expect(map.communities.length).toBeGreaterThan(3)
  // The resident lives in willow_quay, so a request that names another world must be refused even
  // though the resident itself exists.
  const elsewhere = `/game/relationship-map?world_id=liu_an&viewer_role_id=${role}`
  expect((await ask('GET', elsewhere)).status).toBe(422)
  expect(new Set(map.edges.map(({ closeness }) => closeness)).size).toBe(3)
  for (const { role_id } of map.roles) {
    // `flatMap` filters and maps at once: an empty array drops the connection, a plain id is kept.
    const close = roleConnections(map, role_id).flatMap((other) => (other.closeness === 'close' ? other.role_id : []))
    for (const { other_id } of (await profileOf(role_id)).body.bonds) expect(close).toContain(other_id)
  }
})

test('the personality can be changed only once, and not on the first day', async () => {
  expect(basics().personality_reset_available).toBe(false)
  // Moves the resident's creation to 1970, so that the rule about the first day no longer applies,
  // without a day of waiting.
  controls.memory.worlds.willow_quay!.residents[role]!.createdAt = new Date(0).toISOString()
  const selection = { temperament: 'fiery', social: 'aloof', conduct: 'bold', voice: 'terse' }
  const reset = async (chosen: object) =>
    (await ask('POST', '/game/player/personality-reset', { role_id: role, selection: chosen })).status
  // The elements are awaited from left to right, so the three requests run in order. The invalid
  // voice comes first, which also shows that a refused choice doesn't use up the only change.
  expect([await reset({ ...selection, voice: 'loud' }), await reset(selection), await reset(selection)]).toEqual([
    422, 200, 409,
  ])
  expect(basics()).toMatchObject({ background_card: selection, personality_reset_available: true })
  controls.until('03:00')
  controls.until('11:00')
  expect(basics().personality_reset_available).toBe(false)
})

test("a resident's own letters do not count as messages from the player", async () => {
  // Makes sure that there are letters in the thread; with an empty one, the next expectation would
  // prove nothing.
  expect(controls.memory.worlds.willow_quay!.residents[role]!.thread).not.toEqual([])
  expect((await profileOf(role)).body.private?.profile?.player_stance?.stance).toContain('I wonder if they will write')
})

test.each([
  [
    'en',
    ['Do you like your neighbour?', 'Can you swim?', 'Could you water the plants?', 'I like tea. Eat something warm!'],
    ['Could you water the plants?', 'Eat something warm!'],
  ],
  [
    'zh',
    [
      '能不能多睡一会儿？',
      '我在喝茶。记得吃早饭。',
      '去哪儿都带把伞',
      '你喜欢邻居吗？',
      '去过海边吗',
      '去哪儿了',
      '多大了',
      '你要不要去海边',
      '多喝水了没有',
    ],
    ['能不能多睡一会儿？', '记得吃早饭。', '去哪儿都带把伞'],
  ],
] as const)(
  'in %s, a resident remembers what its player has asked it to do, but not plain questions',
  async (_, said, kept) => {
    const me = controls.memory.worlds.willow_quay!.residents[role]!
    // `until` is the account's own object and not a copy, so the entry set below takes effect in
    // the city and has to be deleted at the end.
    const { until } = controls.memory.accounts[me.owner!]!.monthCards
    const letters = me.thread
    // Hides the letters that the resident already has, so that the thread holds just the texts of
    // this case. They are put back at the end for the tests that follow.
    me.thread = []
    until[role] = new Date(Date.now() + 60_000).toISOString()
    for (const text of said) controls.textTo(role, text)
    // Collects what stands between curly quotation marks. `match` gives null for a text without a
    // quotation, but a missing `player_requests` would give undefined, so `toBeNull` below also
    // demands that there is a text.
    const inMind = async () => (await profileOf(role)).body.private?.player_requests?.match(/(?<=“).*?(?=”)/g)
    expect(await inMind()).toBeNull() // the resident hasn't read the messages yet
    for (const message of me.thread) message.read = true
    expect(await inMind()).toEqual(kept)
    me.thread = letters
    delete until[role]
  },
)

test('a resident gets new memories every night, including one about the player after a message from them', async () => {
  controls.textTo(role, 'Mind the step')
  // Two stops a day take the clock through eight nights.
  for (let night = 0; night < 8; night++) for (const time of ['01:00', '12:00']) controls.until(time)
  const page = async (query = '') =>
    (await ask<{ items: RoleMemory[]; has_more: boolean }>('GET', `/game/role-memories?role_id=${role}${query}`)).body
  const first = await page()
  // Continues from the last item of the first page, which is its oldest, because pages run from
  // new to old.
  const second = await page(`&before_day=${first.items.at(-1)!.day_number}&before_id=${first.items.at(-1)!.id}`)
  const all = [...first.items, ...second.items]
  expect([first.has_more, second.has_more]).toEqual([true, false])
  // Nine days for nine nights: one passed in the personality test and eight in the loop above.
  expect([...new Set(all.map(({ day_number }) => day_number))]).toEqual([10, 9, 8, 7, 6, 5, 4, 3, 2])
  expect(all.filter(({ kind }) => kind === 'player_bond')).toMatchObject([
    { day_number: 3, content: expect.stringContaining('Mind the step') },
  ])
  expect(JSON.stringify(all.map(({ content }) => content))).not.toContain('{')
  expect((await page('&kind=player_bond')).items).toEqual(all.filter(({ kind }) => kind === 'player_bond'))
})

test("a farmer's weekly changes contain no wages, and give a new bond the same date as the profile", async () => {
  controls.until('18:00') // after the first pay, which is told as an event of its own
  const week = async (days: number) =>
    (await ask<RoleChanges>('GET', `/game/role-changes?role_id=${role}&days=${days}`)).body
  const { events, summaries } = await week(7)
  expect(summaries.filter(({ summary }) => summary.work)).toEqual([])
  expect(controls.snapshotFor(role).viewer.core.work_settlements).toEqual([])
  expect(events.filter(({ text }) => JSON.stringify(text).includes('earned'))).toHaveLength(1)

  const world = controls.memory.worlds.willow_quay!
  const me = world.residents[role]!
  // Counts as many talks as a close friendship needs, so that a bond is made now instead of after
  // many days.
  countTalks(world, me, contactsOf(world, me)[0]!.other, CLOSE_AFTER)
  const told = (await week(30)).summaries.flatMap(({ day_number, summary: { relationships = [] } }) =>
    relationships.map(({ target_name }) => [target_name, day_number]),
  )
  const { bonds } = (await profileOf(role)).body
  // Without this, two empty objects would be equal below and the test would pass without a bond.
  expect(bonds).not.toEqual([])
  // Both sides become maps from name to day, so the order in which the bonds are listed doesn't
  // matter.
  expect(Object.fromEntries(told)).toEqual(Object.fromEntries(bonds.map((bond) => [bond.other_name, bond.created_day])))
})

// The pairs enclose the two limits from both sides: 30 minutes for guests, and 600 for players
// with an e-mail address.
test.each([
  [null, 29, 'online'],
  [null, 31, 'offline'],
  ['sam@example.org', 599, 'online'],
  ['sam@example.org', 601, 'offline'],
])(
  'a resident of a player with the e-mail address %s (guests: null), last seen %i minutes ago, is %s',
  async (email, minutes, status) => {
    const me = controls.memory.worlds.willow_quay!.residents[role]!
    controls.memory.accounts[me.owner!]!.email = email
    me.seenAt = new Date(Date.now() - minutes * 60_000).toISOString()
    expect((await ask('GET', '/role/list')).body.roles).toMatchObject([{ status }])
  },
)
