/*
 * Tests the recap from its wording up to the mounted page. The early tests call the wording
 * functions on made-up recaps. The later ones enter a scripted world, boot a resident, open the
 * page and then swap the scripted answers to see what a reload, a refusal or a change of resident
 * does to the visible text. Requests that are held back let a test look at the page while a load
 * is still running.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { RecapData, RecapEvent } from '@/app/api/recap'
import { hasText, setLocale } from '@/app/messages/catalogue'
import { trackEvent } from '@/app/telemetry/analytics'
import { useBulletinStore } from '@/game/core/stores/bulletin-store'
import { samplePresence } from '@/game/core/testing/sample-snapshot'
import { enterScriptedWorld, refusal, wait } from '@/game/core/testing/scripted-world'
import { heldBack, show } from '@/game/core/testing/show'
import { useRoleStores } from '@/game/navigation/role-stores'
import { useUiStore } from '@/game/navigation/ui-store'
import { isKnownIcon } from '@/ui-kit/icons/icon-registry'
import { sampleMarket, sampleRow } from '../market/testing/sample-market'
import { wikiEntries, wikiEntryIds } from '../wiki/wiki-entries'
import { formatRecapDuration, moneyLine, recapTitle, spanLine, summaryLine } from './recap-wording'
import RecapSurface from './RecapSurface.vue'
import { roleSituationFlags, suggestedWikiEntries } from './suggested-articles'

// With `spy` the module keeps its real behaviour and just records the calls, which `tracked`
// reads.
vi.mock('@/app/telemetry/analytics', { spy: true })
beforeEach(() => setLocale('en'))

/**
 * The day also serves as the record id, so a jump to the log shows which event it came from.
 */
const event = (group: RecapEvent['group'], day_number = 2): RecapEvent => ({
  group,
  day_number,
  time_label: '09:00',
  text: { en: `A matter of ${group}`, zh: group },
  log_jump: { record_entry_ids: [day_number] },
})

/**
 * The two times lie one day and 20 seconds apart, and the rounding drops the seconds. One has a
 * final Z and the other doesn't, so both spellings are parsed.
 */
const recapWith = (changes: Partial<RecapData> = {}): RecapData => ({
  anchor_kind: 'since_leave',
  anchor_game_time: { current_datetime: '0001-01-01T08:00:00', day_number: 1 },
  now_game_time: { current_datetime: '0001-01-02T08:00:20Z' },
  clamped: false,
  away_real_minutes: 90,
  timeline: [],
  player_replies: null,
  ...changes,
})

test('recap durations are formatted with at most two units', () => {
  // 0 is raised to 1 minute. From one day on the minutes are dropped, so 1470 is still "1 day",
  // while 2160 is 36 hours and becomes a day and a half.
  expect([0, 59, 60, 61, 1440, 1470, 2160, 2880, 3000].map(formatRecapDuration).join('|')).toBe(
    '1 min|59 min|1 h|1 h 1 min|1 day|1 day|1½ days|2 days|2 d 2 h',
  )
})

// A null absence leaves the span empty rather than showing a wrong one. A recap that is clamped
// doesn't reach back to the arrival, so it can't say how long the resident has been there.
test.each<[Partial<RecapData>, string, string]>([
  [{}, 'While you were away…', 'You were gone 1 h 30 min; Mei lived through 1 day.'],
  [{ away_real_minutes: null }, 'While you were away…', ''],
  [{ anchor_kind: 'since_birth' }, 'Since arriving in the city', 'Mei has been in the city for 1 day.'],
  [{ anchor_kind: 'since_birth', clamped: true }, 'The last few days', ''],
])('for the data %j, the recap title is "%s" and the time span is "%s"', (changes, title, span) => {
  expect([recapTitle(recapWith(changes)), spanLine(recapWith(changes), 'Mei')]).toEqual([title, span])
})

// The phrases follow the order of the summary's own table, not of the events, and a repeated group
// is told once. Mood and routine add no phrase; on their own they give the quiet sentence, but
// just after an absence.
test.each<[RecapEvent['group'][], string, string]>([
  [['mood', 'money', 'work', 'money'], 'since_leave', 'In that time: work changed, a big money moment.'],
  [['routine'], 'since_leave', 'Nothing big happened; life went on as usual.'],
  [['routine'], 'since_birth', ''],
])('for %j events %s, the recap summary is "%s"', (groups, anchor_kind, line) => {
  expect(summaryLine(recapWith({ anchor_kind, timeline: groups.map((group) => event(group)) }))).toBe(line)
})

test.each([
  [{}, 'work campaigns sms'],
  [{ role: { jobs: [{}] }, housing: { kind: 'rented' } }, 'campaigns sms'],
  [
    { role: { jobs: [], body_state: { sick_state: {} } }, housing: { kind: 'homeless' } },
    'health housing work campaigns',
  ],
])('for a resident with %j the recap suggests the wiki entries "%s"', (viewer, entries) => {
  expect(suggestedWikiEntries(roleSituationFlags(viewer)).join(' ')).toBe(entries)
})

test('every wiki entry has an icon and a short description', () => {
  const isWhole = (id: (typeof wikiEntryIds)[number]) =>
    isKnownIcon(wikiEntries[id].icon) && hasText(`wiki.entries.${id}.blurb`)
  // Comparing the list of incomplete ids with an empty one makes a failure name the entries
  // concerned.
  expect(wikiEntryIds.filter((id) => !isWhole(id))).toEqual([])
})

/**
 * The answers must be in place before the resident is booted, because booting sends the first
 * request. `others` is spread last, so a test can replace the market's answer too.
 */
async function comeBack(answer: () => unknown, others: Record<string, () => unknown> = {}) {
  const world = await enterScriptedWorld({ '/game/recap': answer, '/game/market': () => sampleMarket([]), ...others })
  useRoleStores().bootForRole('mei')
  return { ...world, recap: await show(RecapSurface) }
}
const tracked = (name: string) => vi.mocked(trackEvent).mock.calls.filter(([called]) => called === name)

test('the recap is refreshed whenever it opens; only a refused request replaces it with an error', async () => {
  const { recap, answers, askedFor } = await comeBack(() => recapWith({ money_delta: -12.5 }))
  // Booting has already started a load, and the page sees it pending and doesn't send a second
  // one.
  expect(askedFor('/game/recap')).toHaveLength(1)
  expect(recap.text()).toContain('The wallet shrank by $12.5.')
  expect(recap.text()).toContain('Nothing much happened')
  recap.leave()

  // A 503 leaves the loaded recap in place, since it isn't a final refusal.
  answers['/game/recap'] = refusal(503)
  const withoutLine = await show(RecapSurface)
  expect(withoutLine.text()).toContain('While you were away')
  withoutLine.leave()

  // Holding the answer back shows that the older recap stays readable during a reload.
  const refresh = heldBack()
  answers['/game/recap'] = refresh.answer
  const again = await show(RecapSurface)
  expect(again.text()).toContain('While you were away')
  // A 400 counts as final, so the error takes the place of the recap, although one was loaded.
  await refresh.give(refusal(400, 'Not now.')())
  expect(again.text()).toMatch(/^!Not now\.\s*Retry$/)
  // This recap has no `day_number` at its start, and the page then leaves out the market section.
  answers['/game/recap'] = () => recapWith({ anchor_game_time: { current_datetime: '0001-01-01T08:00:00' } })
  await again.press('Retry')
  expect(again.text()).toContain('While you were away')
  expect(again.text()).not.toContain('Town market')
  // The page was shown three times; the retry adds no opening.
  expect(tracked('recap.opened')).toHaveLength(3)
})

test('the recap and its market prices are reloaded when the game returns to the foreground', async () => {
  const { recap, game, answers, snapshot, askedFor } = await comeBack(() => recapWith())
  // Four days after the recap's start, so the text shows that the new answer has arrived.
  const later = { current_datetime: '0001-01-05T08:00:00' }
  answers['/game/recap'] = () => recapWith({ away_real_minutes: 180, now_game_time: later })
  await wait(60_000)
  void game.resyncForeground('native')
  await snapshot()
  expect(recap.text()).toContain('You were gone 3 h; Mei lived through 4 days.')
  // The market was asked again, but the page stayed open and so counts as opened once.
  expect([askedFor('/game/market').length, tracked('recap.opened').length]).toEqual([2, 1])
})

test("switching to another resident hides the previous resident's recap", async () => {
  const { recap, answers } = await comeBack(() => recapWith({ timeline: [event('work')] }))
  // This answer is never given, so the page stays in its loading state. Booting resets the store
  // first, which is why Mei's recap can't linger under Jun's name.
  answers['/game/recap'] = heldBack().answer
  useRoleStores().bootForRole('jun')
  await wait()
  expect(recap.text()).toMatch(/^…Catching up on what happened…$/)
  await wait(120_000) // the request's timeout
})

test('of two quick clicks on recap events, only the first one opens the log', async () => {
  const { recap, game } = await comeBack(() => recapWith({ timeline: [event('work', 1), event('money', 2)] }))
  // Keeps the first click's day loading while the second click arrives.
  const day = heldBack<boolean>()
  const loadDay = vi.spyOn(game, 'loadLogDayForCurrentRole').mockImplementation(day.answer)
  let left = ''
  // Records what the page shows at the very moment the log opens.
  const open = vi.spyOn(useUiStore(), 'openLogJump').mockImplementation(() => void (left = recap.text()))
  await recap.press('A matter of work')
  await recap.press('A matter of money')
  expect(recap.text().match(/Locating…/g)).toHaveLength(1)
  await day.give(true)
  // Day 1 is loaded and opened, day 2 isn't. The jump carries the event's day along with its
  // record ids.
  expect([loadDay.mock.calls, open.mock.calls]).toEqual([[[1]], [[{ record_entry_ids: [1], day_number: 1 }]]])
  // Both clicks are tracked, including the one that opens nothing.
  expect(tracked('recap.jump')).toHaveLength(2)
  expect(left).not.toContain('Locating…') // when the player comes back, the focus finds the event by its text
})

test('the recap header shows the money change and the current activity', async () => {
  const { recap, snapshot } = await comeBack(() => recapWith({ money_delta: 40 }))
  expect(recap.text()).toMatch(/The wallet grew by \$40\..*Now · .*full name · idle/)
  // Floating-point arithmetic leaves a tiny remainder here instead of 0. It must be rounded away,
  // or the recap would report a change of nothing.
  expect(moneyLine(recapWith({ money_delta: 192.3 - 192.1 - 0.2 }))).toBe('')
  const active_activity = { activity_type: 'rest', name: 'Resting', description: 'Dozing on a **bench**' }
  // The description wins over the activity's name and over the busy reason, and loses its Markdown
  // asterisks.
  await snapshot({ role_public_statuses: { mei: { active_activity, process_busy_reason: 'Busy' } } }, 'resync')
  expect(recap.text()).toContain('full name · Dozing on a bench')

  const mei = samplePresence('Mei', { location: { place_id: 'place:new.shop' } })
  await snapshot({ role_presences: { mei } }, 'resync')
  expect(recap.text()).not.toContain('Now ·') // the client doesn't know this place yet
})

test('the market and news sections of the recap show their own errors, each with its own retry', async () => {
  const BULLETINS = '/world/w1/bulletins'
  const { recap, answers } = await comeBack(() => recapWith({ timeline: [event('work')] }), {
    '/game/market': refusal(400, 'No prices.'),
    [BULLETINS]: refusal(400, 'No news.'),
    '/game/relationship-map': () => ({ roles: [], communities: [], edges: [] }),
  })
  // Loads the news by hand, so that its refusal is there for the page to show.
  await useBulletinStore().load('w1')
  await wait()
  // The `s` flag lets the dots match across line breaks. The events stay readable above the two
  // errors.
  expect(recap.text()).toMatch(/A matter of work.*No prices\..*No news\./s)
  // A section that failed to load must not claim to be empty.
  expect(recap.text()).not.toMatch(/Nothing has a market price|No new bulletins/)

  const bulletins = [5, 4, 3, 2, 1].map((id) => ({ bulletin_id: id, title: `News ${id}`, content: '' }))
  answers['/game/market'] = () => sampleMarket([sampleRow('Rice', [2, 4, 3])])
  answers[BULLETINS] = () => ({ bulletins, campaigns: [] })
  // One press for each failed section, as neither retry reloads the other.
  await recap.press('Retry')
  await recap.press('Retry')
  // The change runs from the first price to the last, 2 to 3, and passes over the 4 between them.
  // Day 1 is within the last 30 days, so it isn't moved.
  expect(recap.text()).toMatch(/Day 1 → 12.*Up Rice \+50\.0%/)
  // Three of the five bulletins are shown, in the order of the answer.
  expect(recap.titles().filter((title) => title.startsWith('News'))).toEqual(['News 5', 'News 4', 'News 3'])

  const ui = useUiStore()
  await recap.press('Texts, calls')
  expect(ui.detailRequest).toMatchObject({ entryId: 'sms' })
  await recap.press(`All ${wikiEntryIds.length} entries`)
  expect(ui.activeSurface).toBe('wiki')
  // The replacement never settles, so the test checks the request to open the app without opening
  // it.
  const openApp = vi.spyOn(ui, 'openPhoneApp').mockImplementation(heldBack<never>().answer)
  await recap.press('News 5')
  expect(openApp).toHaveBeenCalledWith('news')
})

test('if the player left on the same in-game day, the recap shows the price changes of the last 7 days', async () => {
  const anchor_game_time = { current_datetime: '0001-01-12T08:00:00', day_number: 12 }
  const { recap } = await comeBack(() => recapWith({ anchor_game_time }), {
    '/game/market': () => sampleMarket([sampleRow('Rice', [2, 4, 3])]),
  })
  // The window starts on day 6. The sample prices cover days 10 to 12, so the full rise from 2 to
  // 3 is still counted.
  expect(recap.text()).toMatch(/Last 7 days.*Up Rice \+50\.0%/)
})

test("a reply in the recap opens the chat; the resident's circle opens the relationship map of the city", async () => {
  const latest_game_time = { current_datetime: '0001-01-02T07:00:00' }
  const { recap, answers } = await comeBack(
    () => recapWith({ player_replies: { count: 1, latest_content: 'All well.', latest_game_time } }),
    { '/game/relationship-map': refusal(400, 'No circle.') },
  )
  // Mei is the sole member of her community, so the circle has its lone form, which still offers
  // the way to the map.
  answers['/game/relationship-map'] = () => ({
    roles: [{ role_id: 'mei', name: 'Mei', community_id: 'c', connection_ids: [] }],
    communities: [{ community_id: 'c', member_ids: ['mei'], core_role_ids: [] }],
    edges: [],
  })
  await recap.press('Retry')
  const ui = useUiStore()
  // A reply is enough to count as news, even with an empty timeline.
  expect(recap.text()).not.toContain('Nothing much happened')
  await recap.press('「All well.」')
  expect(ui.activeSurface).toBe('player')
  await recap.press('See the map')
  expect([ui.activeSurface, ui.roleTabFor('mei'), ui.roleRelationshipMapFor('mei')]).toMatchObject([
    'role',
    'rels',
    { view: 'city', selectedRoleId: 'mei' },
  ])
  // Both ways out of the recap are tracked, told apart by `kind`.
  expect(tracked('recap.jump').map(([, fields]) => fields)).toEqual([{ kind: 'player_chat' }, { kind: 'circle' }])
})
