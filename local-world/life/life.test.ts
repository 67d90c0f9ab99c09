/*
 * Lives a whole city through nine game days and checks what comes out: stories, statuses, money,
 * routes, texts and the size of the saved state. The city is made and lived in once, when the
 * module loads, and its changes are gathered in one list that the tests read. Tests that let more
 * time pass do so on a copy, so the shared city stays at the end of the ninth day. The last tests
 * check routes and dates, which need little or nothing of that city.
 */
import { expect, test, vi } from 'vitest'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { activityBadgeFor } from '@/game/core/playback/activity-badges'
import { deriveFeedExperience } from '@/game/core/story/feed'
import { findTransitionRouteTo } from '@/game/scene/map/transition-routes'
import { mapOf, sceneOf, topology, way } from '../catalogue/places/city-plan'
import { FAR_PLACES } from '../catalogue/places/city-map-details'
import { clock, DAY, gameTime, HOUR, MINUTE, secondOf } from '../ground/game-time'
import type { Change, Stage } from '../ground/stage'
import type { Resident, World } from '../memory'
import { publicStatus } from '../state/shown/visible'
import { asLogEntry, cardsOf } from '../state/story/story'
import { LOCALS, NEWCOMER, pastimes } from '../texts/people/personas'
import { TALKS } from '../texts/people/talks'
import { livedInWorld } from './new-city'
import { moveIn } from './newcomers/moving-in'
import { startDays } from './passing-time'

// Vitest moves this above the imports and replaces the module's functions with silent spies, which
// lets the badge test ask whether a gap was ever reported.
vi.mock('@/app/labels/display-gaps')

// A single test may live through as much as two weeks of city time, which takes longer than the
// default limit allows.
vi.setConfig({ testTimeout: 60_000 })

/**
 * Every stage from open adds to this list, so the later tests also see the changes from the
 * restarts and the bus rides.
 */
const changes: Change[] = []

function fail(error: unknown) {
  throw error
}

function open(world: World) {
  const stage: Stage = { world, tell: (change) => changes.push(change), refundInteractions() {} }
  return { stage, days: startDays(stage, fail) }
}

const world = livedInWorld('w', 'Testburg', 'en')
const { stage, days } = open(world)
// Joins at 07:40 on the second day, where livedInWorld stops, and is the one resident here with a
// player.
moveIn(stage, days, { name: 'Sam Fox', gender: 'female', appearance: LOCALS.mei!.look, owner: 1, tags: {} })
days.until(9 * DAY)

/** The activities that the story has begun and not ended. */
function runningIn({ story }: Resident): string[] {
  // Replays the lifecycle in order. Start, pause, resume leaves the activity running; a complete
  // after that removes it. A paused activity counts as not running.
  const running = new Set<string>()
  for (const entry of story.entries) {
    if (entry.kind !== 'event' || !entry.phase?.activity_id) continue
    const lifecycle = entry.phase.items[0]?.lifecycle
    if (lifecycle === 'start' || lifecycle === 'resume') running.add(entry.phase.activity_id)
    if (lifecycle === 'complete' || lifecycle === 'pause' || lifecycle === 'interrupt')
      running.delete(entry.phase.activity_id)
  }
  return [...running]
}

function expectOneStory(me: Resident) {
  const { active_activity: activity } = publicStatus(me)
  const when = `${me.name} after entry ${me.story.head}`
  // Compares whole lists, so two activities running at once fail, as does one that the status
  // doesn't name.
  expect(runningIn(me), when).toEqual(activity?.activity_id ? [activity.activity_id] : [])
  // A sleeper with a plan is left out, because a plan means that it is already turning to its next
  // pastime.
  if (me.body.action === 'sleep' && !me.plan) expect(activity?.activity_type, when).toBe('SleepActivity')
}

test("nine days of every resident's story can be shown by the feed", () => {
  for (const { story, name, money } of Object.values(world.residents)) {
    const cards = new Map(cardsOf(story, story.entries).map((card) => [card.card_id, card]))
    const { stream } = deriveFeedExperience((id) => cards.get(id)!, story.entries.map(asLogEntry))
    expect(stream.items.length, name).toBeGreaterThan(15)
    const running = stream.items.filter((item) => item.kind === 'event' && item.open)
    expect(running, `${name} does one thing at a time`).toEqual([])
    expect(money, name).toBeGreaterThanOrEqual(0)
  }
})

test('throughout a day, stream updates, status and story agree on what each resident does', () => {
  const today = structuredClone(world)
  // Holds the last status told for each resident, as a stream of updates would leave it with a
  // client.
  const told = new Map<string, unknown>()
  const days = startDays(
    {
      world: today,
      tell({ kind, payload }) {
        if (kind === 'state' && payload.part === 'role_public_status') told.set(payload.key, payload.payload)
      },
      refundInteractions() {},
    },
    fail,
  )
  while (today.time < world.time + DAY) {
    days.until(today.time + 3 * MINUTE)
    for (const me of Object.values(today.residents)) {
      expectOneStory(me)
      // A resident whose status hasn't been told since the copy was made has nothing to compare
      // yet.
      if (told.has(me.id)) expect(told.get(me.id)).toEqual(publicStatus(me))
    }
  }
})

test("a resident's status names an activity before the story's first entry about it is sent", () => {
  // The changes are replayed in the order they were sent, so this holds what a client would know
  // at each log entry.
  const busyWith = new Map<string, unknown>()
  const late = new Set<string>() // cards whose story began before their resident's status named them
  const begun = new Set<string>()
  for (const { kind, payload } of changes) {
    if (kind === 'state' && payload.part === 'role_public_status')
      busyWith.set(payload.key, payload.payload?.process_aggregate_id)
    if (kind !== 'log_delta') continue
    for (const entry of payload.entries ?? []) {
      if (entry.kind !== 'event') continue
      const { card_id, source_aggregate_id, decision, phase } = entry
      // The decision is the story's first word on a card. If the latest status doesn't name the
      // same aggregate at that moment, the card is late.
      if (decision && busyWith.get(payload.role_id) !== source_aggregate_id) late.add(card_id)
      if (phase?.is_viewer_activity) begun.add(card_id)
    }
  }
  // Without enough activities the next line would pass on an empty list and prove nothing.
  expect(begun.size).toBeGreaterThan(100)
  // Cards that are late but never became an activity are let through.
  expect([...begun].filter((card) => late.has(card))).toEqual([])
})

test('after a restart at any moment, residents continue what they had begun', () => {
  let kept = world
  while (kept.time < world.time + DAY) {
    // Passing through JSON leaves just what is saved: a generator's place in its code is lost. It
    // also makes a copy before anything runs, so the shared city isn't touched.
    kept = JSON.parse(JSON.stringify(kept))
    // Steps of 23 minutes don't divide the hour evenly, so the restarts fall on many different
    // minutes, about 63 times in the day.
    open(kept).days.until(kept.time + 23 * MINUTE)
    for (const me of Object.values(kept.residents)) expectOneStory(me)
  }
  for (const { story, name } of Object.values(kept.residents)) {
    const done = new Set(story.entries.flatMap((entry) => (entry.kind === 'event' && entry.phase ? entry.card_id : [])))
    // A card with a decision but no phase was planned and not begun. The last hour is left out, as
    // such a plan may still be under way.
    const dropped = Object.values(story.cards).filter(({ card_id, at }) => !done.has(card_id) && at < kept.time - HOUR)
    expect(dropped, name).toEqual([])
  }
})

test('a bus ride reports its progress along the way', () => {
  const today = structuredClone(world)
  const { days } = open(today)
  // Gathers distinct values from all rides together, and the loop stops at the fourth or after
  // seven days.
  const seen = new Set<number>()
  while (today.time < world.time + 7 * DAY && seen.size < 4) {
    days.until(today.time + MINUTE)
    for (const { body } of Object.values(today.residents)) if (body.action === 'traveling') seen.add(body.progress!)
  }
  expect(seen.size).toBeGreaterThanOrEqual(4)
})

test("the city's saved state hardly grows over two more weeks", () => {
  const later = structuredClone(world)
  startDays({ world: later, tell() {}, refundInteractions() {} }, fail).until(world.time + 14 * DAY)
  // Leaves out the ledger and the census, which grow for two months before they drop old lines.
  const weigh = (kept: World) => JSON.stringify({ ...kept, ledger: null, census: null }).length
  // A state of 1,000,000 characters may grow to just under 1,100,000.
  expect(weigh(later) / weigh(world)).toBeLessThan(1.1)
})

test("less than a third of a day's story repeats texts from the day before", () => {
  const told = Object.values(world.residents).map(({ story }) => {
    const texts = (day: number) =>
      story.entries.flatMap((entry) =>
        entry.kind === 'event' && entry.decision && Math.floor(entry.at / DAY) === day ? entry.decision.reason : [],
      )
    // Days count from zero here, so these are the eighth and the ninth, the last two that were
    // lived in full.
    const [yesterday, today] = [texts(7), texts(8)]
    // Three repeated texts out of twelve give 0.25 and pass; four give 0.33 and fail. The resident
    // who repeats most decides.
    return today.filter((text) => yesterday.includes(text)).length / today.length
  })
  expect(Math.max(...told)).toBeLessThan(0.3)
})

test('generated texts have no unfilled placeholders, and none is empty in either language', () => {
  const texts = JSON.stringify([world.residents, changes])
  // Finds a placeholder such as {name}; JSON's own braces don't match, since a quote or a closing
  // brace follows them. The words undefined and NaN can only come from inside a text, because JSON
  // writes neither as a value.
  expect(texts).not.toMatch(/\{\w+\}|undefined|NaN/)
  expect(JSON.stringify([pastimes, TALKS, LOCALS, NEWCOMER])).not.toMatch(/"(en|zh)":""/)
})

test('the client has a badge for every activity', () => {
  const me = Object.values(world.residents)[0]!
  for (const pastime of Object.keys(pastimes)) {
    // A made-up activity lets each pastime be tried, even those that nobody chose in nine days.
    const doing = { id: 'a', card: 'c', phase: 'p', since: 0, until: 9, pausedUntil: null, words: {} }
    const status = publicStatus({ ...me, walk: null, aside: null, doing: { ...doing, pastime } })
    activityBadgeFor(status)
  }
  for (const change of changes)
    if (change.kind === 'state' && change.payload.part === 'role_public_status')
      activityBadgeFor(change.payload.payload)
  expect(reportDisplayGap).not.toHaveBeenCalled()
})

// The steps leave out the starting place and end with the goal. A null is the stretch between two
// scenes, where the traveller is in no place.
test.each([
  ['next door', 'place:residential.mini_market', 'place:residential.street', ['place:residential.street']],
  [
    'across the street',
    'place:residential.garden',
    'place:residential.mini_market',
    ['place:residential.street', 'place:residential.mini_market'],
  ],
  [
    'across the city',
    'place:residential.garden',
    'place:commercial.ice_cream_shop',
    ['place:residential.street', null, 'place:commercial.street', 'place:commercial.ice_cream_shop'],
  ],
])('a trip %s leads through the expected places', (_, from, to, steps) => expect(way(from, to)).toEqual(steps))

test('the client knows every door on every route', () => {
  const places = Object.values(topology(world)).filter(
    ({ id, scene, place_type }) => scene && place_type !== 'bedroom' && !(id in FAR_PLACES), // no way leads there
  )
  const doors = places.flatMap(({ id: from }) =>
    places.flatMap(({ id: to }) => {
      // Each stop becomes a pair of scene and map, with the world map standing in for a null step.
      const stops = [from, ...way(from, to)].map((place) => [
        place ? sceneOf(place) : 'world_map',
        place ? mapOf(world, place) : 'world_map',
      ])
      // Joins each stop to the one before it: stops A, B, C give A to B and B to C.
      return stops.slice(1).map((next, index) => [...stops[index]!, ...next] as [string, string, string, string])
    }),
  )
  // Steps that start on the world map or stay within a scene need no door.
  const missing = doors.filter(
    ([scene, map, next, nextMap]) =>
      scene !== 'world_map' && !findTransitionRouteTo(scene, next, nextMap, map) && scene !== next,
  )
  expect([...new Set(missing.map((door) => door.join(' ')))]).toEqual([])
})

test('a game time that is converted to a date and back stays the same', () => {
  // Seven days on is the start of day 8, a Monday, so the first day of a city is a Monday too.
  const monday = gameTime(7 * DAY + clock('09:05'))
  expect(monday).toMatchObject({ day_number: 8, modern_time: '09:05', day_of_week: 0, is_weekend: false })
  expect(secondOf(monday.current_datetime)).toBe(7 * DAY + clock('09:05'))
})
