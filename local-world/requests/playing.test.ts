/*
 * Plays through the requests of the game screen over HTTP and compares the answers with the city's
 * own state, which `controls` exposes. Most tests share the resident `me`, whose clock is first
 * moved to noon of day 3; tests that need another world or a fresh conversation create their own
 * guest. Story pages are collected one after another and must add up to exactly the entries that
 * the city holds.
 */
import { existsSync } from 'node:fs'
import { afterAll, expect, test, vi } from 'vitest'
import type { PlayerConversation } from '@/app/api/player'
import type { RecapData } from '@/app/api/recap'
import type { RelationshipMap } from '@/app/api/relationship-map'
import type { GameConfig } from '@/game/core/stores/game-config'
import {
  validateCatchUpPage,
  type LogCatchUpPage,
  type LogEntry,
  type RecentLogsPage,
} from '@/game/core/story/log-records'
import { startCity } from '../city'
import { newResident, visitAsGuest } from '../visitor'

const { city, origin, close } = await startCity({ controls: true })
const { controls } = city
afterAll(close)
vi.setConfig({ testTimeout: 60_000 })

async function enter(world = 'willow_quay') {
  const { ask } = await visitAsGuest(origin)
  const role = (await ask<{ role_id: string }>('POST', '/role/create', newResident(world))).body.role_id
  async function get<Body>(path: string, query: Record<string, string | number> = {}): Promise<Body> {
    // Sends the three ids with every request, since the operations name the resident differently.
    // `query` is spread last, so a test can override any of them.
    const all = Object.entries({ role_id: role, viewer_role_id: role, world_id: world, ...query })
    const search = new URLSearchParams(all.map(([name, value]) => [name, String(value)]))
    const { status, body } = await ask<Body>('GET', `${path}?${search}`)
    // A failed request stops the test here, with its path in the message, so callers can use the
    // body without checking the status.
    expect(status, path).toBe(200)
    return body
  }
  return { ask, role, get }
}

const me = await enter()
// The expectations below depend on these two steps: day 3 in the market and 12:00 in the recap.
controls.until('07:00')
controls.until('12:00')

test.each([
  ['/game/blocks', { roles: [] }],
  ['/world/willow_quay/bulletins', { bulletins: expect.any(Array), campaigns: expect.any(Array) }],
  ['/game/player/interaction-quota', { uses_left_today: 20, outfit_note_max_chars: 60 }],
  ['/game/player/stance', { player_stance: { feelings: ['curious about you'] } }],
  ['/game/market', { day_number: 3, rows: expect.any(Array) }],
  ['/game/recap', { anchor_kind: 'since_birth', now_game_time: { modern_time: '12:00' } }],
  ['/shop/month-card', { month_card_expires_at: null, unused_month_cards: 1 }],
])("the backend answers the game screen's automatic request for %s", async (path, least) => {
  expect(await me.get(path)).toMatchObject(least)
})

test('the config lists each shared scene once, and only icons that exist', async () => {
  const config = await me.get<Required<GameConfig>>('/config', { locale: 'zh' })
  const places = Object.values(controls.snapshotFor(me.role).place_topology.places)
  // Leaves out places without a scene, and scenes that start with `place:`, which aren't shared.
  const shared = places.flatMap(({ id, scene }) => (scene && !scene.startsWith('place:') ? [[id, scene]] : []))
  expect(config.scene_by_place).toEqual(Object.fromEntries(shared))
  // As many different scenes as pairs means that no scene is listed for two places.
  expect(new Set(Object.values(config.scene_by_place)).size).toBe(shared.length)
  expect(config.weather_display.sunny?.short).toBe('晴')
  const icons = Object.values({ ...config.season_display, ...config.weather_display }).map(({ icon }) => icon)
  expect(icons.filter((icon) => !existsSync(`src/ui-kit/assets/icons/${icon}.png`))).toEqual([])
})

test("working hours are in the player's language, whichever city the resident lives in", async () => {
  const { ask } = await visitAsGuest(origin)
  const waiter = { tags: { ...newResident('liu_an').tags, background: 'coast' } }
  const { role_id } = (await ask<{ role_id: string }>('POST', '/role/create', newResident('liu_an', waiter))).body
  // Takes a new snapshot on each call. No time passes between the two expectations, so only the
  // changed preference can account for the new language.
  const hours = () => controls.snapshotFor(role_id).viewer.core.jobs?.[0]?.window_text
  expect(hours()).toMatch(/^From tomorrow/)
  await ask('PATCH', '/auth/me/preferences', { locale: 'zh' })
  expect(hours()).toMatch(/^明天起/)
})

test('the relationship map lists every member of its communities, and has an edge for every contact', async () => {
  const { roles, communities, edges } = await me.get<RelationshipMap>('/game/relationship-map')
  const named = communities.flatMap(({ member_ids, core_role_ids }) => [...member_ids, ...core_role_ids])
  expect(roles.map(({ role_id }) => role_id)).toEqual(expect.arrayContaining(named))
  // Each pair of ids is sorted, so an edge from A to B also matches the contact that B has with A.
  const lines = edges.map(({ role_id_a, role_id_b }) => [role_id_a, role_id_b].toSorted())
  const contacts = roles.flatMap(({ role_id, connection_ids }) => connection_ids.map((id) => [role_id, id].toSorted()))
  // `arrayContaining` accepts anything if its list is empty, so the contacts must be shown to
  // exist first.
  expect(contacts).not.toEqual([])
  expect(lines).toEqual(expect.arrayContaining(contacts))
})

test('the pages of recent story entries contain all entries, and each page exactly the cards of its own events', async () => {
  const day = { before_game_time: '0001-01-03T00:00:00', limit: 7 }
  const entries: LogEntry[] = []
  // The first page starts at a game time, and later ones at the end of the page before. The loop
  // replaces `from` as a whole, so the two kinds of start are never sent together.
  let from: Record<string, string | number> | null = { from_game_time: '0001-01-02T12:00:00' }
  while (from) {
    const page: Required<RecentLogsPage> = await me.get('/game/logs/recent', { ...day, ...from })
    const needed = page.entries.flatMap(({ kind, card_id }) => (kind === 'event' ? card_id : []))
    // The set keeps the order of first use, so a card that several events share must come once, in
    // the place of its first event.
    expect(page.card_upserts.map(({ card_id }) => card_id)).toEqual([...new Set(needed)])
    entries.push(...page.entries)
    from = page.has_more
      ? { since_game_time: page.updated_until_game_time!, since_record_entry_id: page.page_end_record_entry_id! }
      : null
  }
  // The same range as the requests: from 12:00 on day 2, included, to the start of day 3,
  // excluded.
  const isAsked = ({ game_time }: LogEntry) => game_time.day_number === 2 && game_time.modern_time >= '12:00'
  // With at most 7 entries a page, more than 20 take at least three pages, so the paging is really
  // tried.
  expect(entries.length).toBeGreaterThan(20)
  expect(entries).toEqual(controls.storyOf(me.role).entries.filter(isAsked))
})

test('catch-up pages contain all missed story entries while new ones are added; an unknown epoch requires a reset', async () => {
  // `head` is fixed before the loop. Entries added later lie beyond it and must not turn up in the
  // pages.
  const { cursor, feed_head_record_entry_id: head } = controls.snapshotFor(me.role)
  const catchUp = (query: object) =>
    me.get<LogCatchUpPage>('/game/logs/catch-up', { realtime_epoch: cursor.epoch, limit: 9, ...query })
  const entries: LogEntry[] = []
  // The clock moves on by 20 seconds after each page, so that the city can write new entries while
  // the client is catching up.
  for (let after = 3; after < head; controls.step(20_000)) {
    // The first request names no target, because spreading the 0 of an empty list adds nothing.
    // Later ones name the head, which keeps the end of the range in place.
    const page = await catchUp({
      after_record_entry_id: after,
      ...(entries.length && { target_record_entry_id: head }),
    })
    validateCatchUpPage(page, after, head)
    entries.push(...page.entries)
    after = page.next_record_entry_id
  }
  // Entry ids count from 1, so the entries after id 3 begin at index 3.
  expect(entries).toEqual(controls.storyOf(me.role).entries.slice(3, head))
  const reset = await catchUp({ realtime_epoch: 'gone', after_record_entry_id: 3 })
  expect(reset).toMatchObject({ outcome: 'reset_required', realtime_epoch: cursor.epoch, entries: [], has_more: false })
})

test.each([
  ['willow_quay', 'What are you doing?', /I'm /],
  ['liu_an', '你在干嘛？', /正在/],
])('a resident of %s answers its player after a while', async (world, content, answer) => {
  const { ask, role, get } = await enter(world)
  const thread = async () => (await get<PlayerConversation>('/game/player/conversation', { limit: 20 })).messages
  await ask('POST', '/game/player/message', { role_id: role, content })
  // No game time has passed since the message was sent, so it must be the only one, and unread.
  expect(await thread()).toMatchObject([{ direction: 'player_to_role', content, read_by_role: false }])
  controls.step(120_000)
  const [question, reply] = await thread()
  expect([question?.read_by_role, reply?.content]).toEqual([true, expect.stringMatching(answer)])
  // The reply must also reach the phone, the story and the recap, not only the conversation.
  expect(controls.snapshotFor(role).viewer.phone.sms!.player_thread_message_row_id).toBe(reply?.id)
  expect(JSON.stringify(controls.storyOf(role))).toContain(reply?.content)
  expect((await get<RecapData>('/game/recap')).player_replies).toMatchObject({ latest_content: reply?.content })
})

test('`city.controls` throws if the city was started without controls', async () => {
  // Starts a second city, because the shared one has controls. It needs its own `close`, as
  // `afterAll` closes only the first.
  const free = await startCity()
  expect(() => free.city.controls).toThrow('without controls')
  await free.close()
})
