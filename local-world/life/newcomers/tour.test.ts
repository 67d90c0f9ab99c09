/** What a newcomer's player sees and reads, and what the tests' controls do. */
import { expect, test, vi } from 'vitest'
import { deriveFeedExperience } from '@/game/core/story/feed'
import type { FeedRecord } from '@/game/core/story/log-records'
import { districtOf, mapOf } from '../../catalogue/places/city-plan'
import { DAY, HOUR, MINUTE, PACE } from '../../ground/game-time'
import type { Audience, Change } from '../../ground/stage'
import type { Resident, World } from '../../memory'
import { relationships } from '../../state/people/relationship-map'
import { asLogEntry, cardsOf } from '../../state/story/story'
import { fishingContest } from '../../state/weekly-events'
import { TOUR } from '../../texts/newcomers/tour'
import { isOnItsWay } from '../moving/moves'
import { isInPicture } from '../moving/paths'
import { pointAt } from '../moving/spots'
import { livedInWorld, newWorld } from '../new-city'
import { beginNow, writeNow } from '../steering'
import { beatsOf, faultsOf } from '../testing/scene-rules'
import { run, watchNewcomer } from '../testing/watch'
import { companionHere } from '../together/company'
import { moveIn } from './moving-in'

// The tests simulate whole days of a city at full speed, which can take far longer than Vitest's
// default limit of five seconds for a test.
vi.setConfig({ testTimeout: 120_000 })

/**
 * Half an hour in front of the screen, in game seconds: PACE is the number of game seconds per
 * real second. Not to be confused with HOUR / 2, which is half an hour on the city's clock.
 */
const HALF_AN_HOUR = 30 * 60 * PACE
const TWO_DAYS = 2 * DAY // the tour rests at night, and on the second day for meals and work
const lived = livedInWorld('w', 'Testburg', 'en')

/**
 * Each caller gets its own clone, because the simulation changes the world in place and `lived` is
 * shared by the tests. Days count from zero, so `cityAt(8)` runs until 8:00 on day 2.
 */
function cityAt(hour: number): World {
  const world = structuredClone(lived)
  run(world).days.until(2 * DAY + hour * HOUR)
  return world
}

/** The kinds of things in a story, as the feed derives them. */
function kindsIn({ story }: Resident): string[] {
  // The feed asks for cards by id, so all cards of the story are indexed first.
  const cards = new Map(cardsOf(story, story.entries).map((card) => [card.card_id, card]))
  const { items, nowCard, pendingNotices } = deriveFeedExperience(
    (id) => cards.get(id)!,
    story.entries.map(asLogEntry),
  ).stream
  // Turns one record into labels from several of its fields. Those that don't apply come out as
  // false, null or undefined and are dropped at the end. A researched dish adds a label for its
  // outcome: with a rarity it is a success, without one a flop.
  const ofRecord = ({
    record_type,
    category,
    detail,
    result_detail: result,
    lifecycle,
    status,
    guide_key,
  }: FeedRecord) => [
    record_type,
    category,
    detail?.kind,
    result?.kind,
    result?.kind === 'dish_research' && (result.rarity ? 'success' : 'flop'),
    lifecycle,
    status,
    guide_key && 'guide',
  ]
  // The card of the present activity and the pending notices lie outside `items`, so they are
  // added here. Otherwise, kinds that show only there would count as missing.
  const kinds = [...items, ...(nowCard ? [nowCard] : []), ...pendingNotices].flatMap((item) => {
    if (item.kind === 'standalone') return ofRecord(item.item)
    const blocks = item.timeline_blocks.flatMap((block) => {
      if (block.kind !== 'phase') return [block.kind, ...(block.kind === 'notice' ? ofRecord(block.item) : [])]
      const { context_type, interaction_type, items: lines, commerce_lines = [] } = block.phase
      // Long variants get labels of their own: a conversation counts as long from 8 lines, and a
      // receipt from 3.
      const sizes = [
        context_type === 'conversation' && lines.length > 7 && 'long_talk',
        commerce_lines.length > 2 && 'long_receipt',
      ]
      return [context_type, interaction_type, ...sizes, ...lines.flatMap(ofRecord)]
    })
    return [item.viewer_role, ...blocks]
  })
  return [...new Set(kinds.filter((kind) => typeof kind === 'string'))]
}

/**
 * The words come from different fields of a record, but share one flat list. Each must equal a
 * string that `kindsIn` can return, or the tests report it as missing.
 */
const STORY_KINDS = `
  initiator participant observer decision notice embedded_card start tick pause resume complete interrupt
  conversation long_talk invite_out accepted declined feast give sparring store long_receipt kitchen phone guide
  event_output main_decision system ledger announcement
  ledger_entry phone_auto_read_digest restaurant_daily_report wage_settlement business_rent_change
  gacha_draw scratch_ticket success flop combat_result tailoring haircut styling`
  .trim()
  .split(/\s+/)

/**
 * The result keeps the order of STORY_KINDS, on which a test that compares the whole list relies.
 */
const missingIn = (me: Resident) => STORY_KINDS.filter((kind) => !kindsIn(me).includes(kind))

/**
 * Names with a colon are an action and its phase, as `kindsOf` joins them. `shared_ride` comes
 * from no single change: the test of the tour adds it when newcomer and companion are on the city
 * map together.
 */
const SCENE_KINDS = `
  transition speech thought emote float toast running switched_off group passer_by stranger_speaks farm_update
  wardrobe shared_ride
  walk run push_cart pickup gift read phone idle sit sleep eat eat_drink bathe soak traveling bark happy
  pool:stay pool:exit jog basketball treadmill weights punching_bag attack hurt punch stab faint combat
  farm_work follow place wait meat fishing:throw fishing:wait fishing:pull fishing:caught
  singing guitar renovation tailoring chef computer cleaning`
  .trim()
  .split(/\s+/)

/**
 * Of the state changes, only those of the farm count. Clock updates and the like yield nothing.
 */
function kindsOf({ kind, payload }: Change): unknown[] {
  if (kind === 'state') return [payload.part === 'farm' && 'farm_update']
  if (kind !== 'visual') return []
  const beats = beatsOf(payload).map(([, beat]) => beat)
  // End states are searched for bodies as well as beats, since a pose may occur in either. An
  // animated thing that goes idle is called `switched_off`, so that it can't pass for a resident's
  // own `idle`.
  const bodies = [...beats, ...Object.values(payload.end_states ?? {})].flatMap(({ body, scene_anim }) => [
    scene_anim?.map(({ state }) => (state === 'idle' ? 'switched_off' : state))[0],
    body && ('phase' in body ? `${body.action}:${body.phase}` : body.action),
    body && ('work_kind' in body ? body.work_kind : 'workout_kind' in body && body.workout_kind),
    body && 'farm_animal' in body && body.farm_animal?.phase,
  ])
  return [
    payload.playback?.kind,
    payload.actor_exits && 'passer_by',
    Object.values(payload.role_intros ?? {})[0]?.appearance.wardrobe && 'wardrobe',
    ...beats.flatMap(({ beat_type, dialogue, bubble, toast }) => [
      beat_type,
      dialogue?.tone,
      dialogue?.speaker_id.startsWith('npc_') && 'stranger_speaks',
      bubble?.icon && 'emote',
      bubble?.float_up && 'float',
      toast && 'toast',
    ]),
    ...bodies,
  ]
}

/**
 * True for what is sent to the newcomer's scene or to the newcomer itself. Messages to everybody
 * don't count.
 */
const hears = (me: Resident, to: Audience) =>
  'scene' in to ? to.scene === me.scene || to.and === me.id : 'resident' in to && to.resident === me.id

/** Whether a phone that follows the host shows its guide, too. */
function isOnPhone(world: World, me: Resident): boolean {
  const guide = companionHere(world, me)
  const [mine, theirs] = [pointAt(world, me), guide && pointAt(world, guide)]
  // Without a guide, or if either has no point on the map, there is nothing to hide, so the answer
  // is true.
  return !mine || !theirs || isInPicture(mapOf(world, me.place), mine, theirs)
}

test.each([2, 8, 13, 19, 23])(
  'a newcomer who arrives at %i o’clock has seen every kind of event by the second night',
  (hour) => {
    const world = cityAt(hour)
    const seen = new Set<unknown>()
    const faults: string[] = []
    // `last` is the time of the latest visible change, and `longestStill` is in real seconds.
    let [last, longestStill, isAsleep] = [world.time, 0, false]
    const { days, me } = watchNewcomer(world, (change, to) => {
      // The outer `me` has no value until `watchNewcomer` returns, and changes may be told before
      // that. So the newcomer is looked up as the resident added last. As long as that is somebody
      // without an owner, the change is ignored.
      const me = Object.values(world.residents).at(-1)!
      if (me.owner === null || !hears(me, to)) return
      for (const kind of kindsOf(change)) seen.add(kind)
      // Kinds are collected until the second night, but the rules below hold only during the tour.
      if (change.kind !== 'visual' || me.tour === undefined) return
      faults.push(...faultsOf(world, change.payload))
      const speakers = beatsOf(change.payload).flatMap(([, { dialogue }]) =>
        dialogue?.tone === 'speech' ? dialogue.speaker_id : [],
      )
      // Only speech counts here, as thoughts were left out above.
      const isSpokenTo = speakers.some((id) => id === me.companion)
      if (isSpokenTo && !isOnPhone(world, me))
        faults.push(`at ${me.place}, the guide talks outside the picture on a phone`)
      if ((isSpokenTo || speakers.includes(me.id)) && isOnItsWay(world, me))
        faults.push(`at ${me.place}, the newcomer walks during a talk`)
      // Without a companion, the lookup gives undefined, which equals no scene.
      const isWithCompanion = world.residents[me.companion!]?.scene === me.scene
      if (isWithCompanion && me.scene === 'world_map') seen.add('shared_ride')
      if (isWithCompanion && me.doing?.pastime === 'unpack')
        faults.push('the companion arrives while the newcomer still unpacks')
      // The gap after a change that finds the newcomer asleep is skipped, so a quiet night doesn't
      // count. That is why `isAsleep` is updated only after this comparison.
      if (!isAsleep) longestStill = Math.max(longestStill, (world.time - last) / PACE)
      last = world.time
      isAsleep = me.body.action === 'sleep'
      const isOnlyASign = beatsOf(change.payload).some(([, { bubble, body }]) => bubble && !body)
      if (isOnlyASign && change.payload.end_states) faults.push('a bubble is sent with an end state')
    })
    days.until(world.time + TWO_DAYS)
    expect(me.tour).toBeUndefined()
    expect(faults).toEqual([])
    // Comparing a filtered list with an empty one makes a failure name the kinds that are missing.
    expect(SCENE_KINDS.filter((kind) => !seen.has(kind))).toEqual([])
    expect(missingIn(me)).toEqual([])
    const circle = relationships(world, me).communities.find(({ member_ids }) => member_ids.includes(me.id))
    // The newcomer is itself in the circle, so two members mean one friend.
    expect(circle?.member_ids.length, 'it has made friends').toBeGreaterThan(1)
    expect(longestStill, 'most seconds without a visible change').toBeLessThan(40)
    expect(
      Object.values(world.residents).filter(({ host }) => host === me.id),
      'its guide has gone home',
    ).toEqual([])
  },
)

test.each([
  ['fitness', 'place:downtown'],
  ['plants', 'place:agriculture'],
  ['fishing', 'place:outdoor'],
])('a newcomer who likes %s is taken to %s first, sleeps at night, and is at work on time', (hobby, district) => {
  const world = cityAt(17)
  const { days, me } = watchNewcomer(world, undefined, { hobbies: [hobby] })
  const isOut = () => districtOf(me.place) !== districtOf(me.home)
  // Small steps stop the clock within a minute of leaving the home district, so `place` is still
  // in the first district visited.
  while (!isOut()) days.until(world.time + MINUTE)
  expect(me.place).toContain(district)
  days.until(3 * DAY + 2 * HOUR)
  expect(me.doing?.pastime).toBe('sleep')
  // At 14:18 the newcomer must be waiting, and must have begun after 13:48: neither late nor far
  // too early.
  days.until(3 * DAY + 14.3 * HOUR)
  expect(me.doing?.pastime).toBe('waiting')
  expect(me.doing!.since).toBeGreaterThan(3 * DAY + 13.8 * HOUR)
})

/** What a player reads of the first day: whom the newcomer meets, where it goes, what is said. */
function firstDay(tags: Resident['tags']) {
  // Each first day starts from a fresh copy of the same city, and only the tags passed in differ.
  const { days, me } = watchNewcomer(cityAt(8), undefined, tags)
  days.until(3 * DAY)
  const lines = me.story.entries.flatMap((entry) => (entry.kind === 'event' && entry.phase?.items) || [])
  const said = lines.flatMap(({ speech_content }) => speech_content ?? [])
  // Everybody else who speaks in the story counts, not only appointed guides.
  const guides = lines.flatMap(({ speaker_name: name }) => (name && name !== me.name ? name : []))
  const outings = Object.values(me.story.cards).flatMap(({ title }) => (typeof title === 'string' ? [] : title.en))
  // Leaves out the first four titled cards and compares the next eight, at indexes 4 to 11.
  return { said, guides: new Set(guides), outings: outings.slice(4, 12) }
}

test('newcomers with different traits have different first days', () => {
  const days = [
    { temperament: 'sunny', social: 'open', hobbies: ['music'] },
    { temperament: 'calm', social: 'aloof', hobbies: ['reading', 'cats'] },
    { temperament: 'anxious', social: 'quiet', hobbies: ['plants'] },
    { temperament: 'restless', social: 'teasing', hobbies: ['fitness', 'fishing'] },
  ].map(firstDay)
  for (const [index, one] of days.entries()) {
    // Starts after `index`, so four days give six pairs and no day meets itself.
    for (const other of days.slice(index + 1)) {
      const repeated = one.said.filter((line) => other.said.includes(line))
      // The share refers to the shorter day: 15 repeated lines out of 40 and 100 give 15 / 40 =
      // 0.375, which passes. Two days without any lines would give NaN and fail.
      expect(repeated.length / Math.min(one.said.length, other.said.length), 'lines heard before').toBeLessThan(0.5)
      expect(one.outings).not.toEqual(other.outings)
      // Sets are compared without regard to order, so at least one guide must differ. For the
      // outings, another order is enough.
      expect(one.guides).not.toEqual(other.guides)
    }
  }
})

test.each([1, 6])('on day %i of the week, the fishing contest has several participants', (weekday) => {
  const world = structuredClone(lived)
  run(world).days.until(weekday * DAY + 14 * HOUR)
  world.keptUntil = world.time
  expect(fishingContest(world).leaderboard.length).toBeGreaterThan(1)
})

test('the guide does not cover the newcomer in the scene, and the story has no long gaps', () => {
  const world = cityAt(8)
  const setOff = new Map<unknown, number>() // door → when somebody last left it
  const justIn = new Map<string, string>() // who has just come in → from which scene
  let [closest, longestSilence] = [Infinity, 0]
  const { days, me } = watchNewcomer(world, (change) => {
    const me = Object.values(world.residents).at(-1)!
    if (change.kind !== 'visual' || me.owner === null) return
    // Counts only while the newcomer walks: the game time since its latest story entry.
    if (me.walk) longestSilence = Math.max(longestSilence, world.time - me.story.entries.at(-1)!.at)
    for (const [id, beat] of beatsOf(change.payload)) {
      const { scene, body } = beat
      if (beat.beat_type === 'transition') justIn.set(id, beat.from_scene)
      const door = `${justIn.get(id)} > ${scene}`
      // The order matters. `delete` is true only for somebody who has just come in, and it forgets
      // the entry, so later steps in the same scene don't count. It comes before the check of who
      // it is, so that other residents' entries are cleared, too.
      const isPassing = body?.action === 'walk' && justIn.delete(id) && [me.id, me.companion].includes(id)
      if (!isPassing || !world.residents[id]!.walk) continue
      // For a door that nobody has used yet, the difference is Infinity and changes nothing.
      closest = Math.min(closest, world.time - (setOff.get(door) ?? -Infinity))
      setOff.set(door, world.time)
    }
  })
  let hidden = 0 // minutes in which the guide's name and words cover the newcomer
  for (const end = world.time + HALF_AN_HOUR; world.time < end; days.until(world.time + MINUTE)) {
    const guide = companionHere(world, me)
    const [front, back] = [guide && pointAt(world, guide), pointAt(world, me)]
    if (!front || !back || me.walk) continue
    // The guide stands in front if its y is larger. A guide at (120, 260) covers a newcomer at
    // (100, 200): 20 px aside and 60 px lower. At (120, 210) it is only 10 px lower and doesn't
    // count.
    if (Math.abs(front.x - back.x) < 50 && front.y - back.y > 20 && front.y - back.y < 100) hidden += 1
  }
  expect(hidden).toBeLessThan(5)
  // This limit is in real seconds, as a player sees it, while the next one is in game minutes.
  expect(closest / PACE, 'seconds, also under a card that stays too long').toBeGreaterThan(1.5)
  expect(longestSilence / MINUTE, 'one street, end to end').toBeLessThan(15)
})

test('a newcomer without a guide still gets every kind of story entry that needs no neighbour', () => {
  const world = newWorld('w', 'Testburg', 'zh')
  const { stage, days, me } = watchNewcomer(world)
  // The others take over the first newcomer's details, except for name and owner.
  const others = [2, 3, 4].map((owner) => moveIn(stage, days, { ...me, name: `小${owner}`, owner }))
  days.until(world.time + TWO_DAYS)
  const takesALocal = ['conversation', 'long_talk', 'declined']
  for (const newcomer of [me, ...others]) {
    const hasRestaurant = newcomer.shops.some(({ kind }) => kind === 'restaurant')
    const missing = hasRestaurant ? takesALocal : [...takesALocal, 'restaurant_daily_report']
    // The listed kinds may be missing, but don't have to be.
    expect(missingIn(newcomer).filter((kind) => !missing.includes(kind))).toEqual([])
  }
  // Looks for unfilled placeholders such as `{name}` and for failed values inside texts. JSON
  // itself can't cause a match: its keys are quoted, NaN becomes null, and undefined properties
  // are dropped.
  expect(JSON.stringify(world.residents)).not.toMatch(/\{\w+\}|undefined|NaN/)
})

test("no pastime appears twice on a newcomer's tour", () => {
  // `stopOf` finds a stop by its pastime alone, so a second stop with the same one would get the
  // first one's words.
  expect(new Set(TOUR.map(({ pastime }) => pastime)).size).toBe(TOUR.length)
})

test('a tour interrupted by many restarts still ends, and pays for nothing twice', () => {
  let world = cityAt(9)
  // Only the id is kept, because each restart replaces the world and all its objects.
  const { id } = watchNewcomer(world).me
  for (let restarts = 0; world.residents[id]!.tour !== undefined; restarts++) {
    // Keeps a tour that never ends from looping forever: 150 rounds of 23 minutes are 57.5 hours.
    expect(restarts).toBeLessThan(150)
    // What can't be written as JSON is lost here, so the tour has to go on from stored state
    // alone.
    world = JSON.parse(JSON.stringify(world))
    run(world).days.until(world.time + 23 * MINUTE)
  }
  const paid = world.ledger.money.filter(({ who }) => who === id).map(({ kind }) => kind)
  for (const kind of ['card_draw', 'haircut_fee', 'grocery_purchase', 'feast_cost', 'city_subsidy']) {
    expect(paid.filter((other) => other === kind).length, kind).toBeLessThan(2)
  }
  expect(Object.values(world.residents[id]!.story.cards).length).toBeGreaterThan(TOUR.length)
})

test('the test controls write every kind of story entry at once, except the progress and end of an activity', () => {
  const world = cityAt(9)
  const { stage, days, me } = watchNewcomer(world)
  beginNow(stage, days, me, 'tv', { there: true })
  days.until(world.time + 10 * MINUTE)
  expect(me.doing?.pastime).toBe('tv')
  writeNow(stage, me, 'all')
  // An exact comparison: it also fails if one of these two is written, or if a kind is added to
  // STORY_KINDS that `writeNow` doesn't write.
  expect(missingIn(me)).toEqual(['tick', 'complete'])
})

function underWay(pastime: Parameters<typeof beginNow>[3]) {
  const world = cityAt(10)
  world.weather = 'sunny'
  const { stage, days, me } = watchNewcomer(world)
  beginNow(stage, days, me, pastime, { there: true })
  // Steps of one real second, so the activity has hardly begun when the test gets it.
  while (!me.doing) days.until(world.time + PACE)
  return { world, days, me, doing: me.doing }
}

test.each([
  ['stroll', true],
  ['swim', true],
  ['library', false],
] as const)('a storm interrupts an activity only if it needs dry weather: %s', (pastime, ends) => {
  const { world, days, me, doing } = underWay(pastime)
  days.until(world.time + 5 * MINUTE)
  world.weather = 'stormy'
  days.until(world.time + 12 * MINUTE)
  // Compares objects, not names: a new activity is a new object, even with the same pastime.
  expect(me.doing !== doing).toBe(ends)
  expect(kindsIn(me).includes('interrupt')).toBe(ends)
})

test('a haircut that is boosted to its end is over at once, and the hair is cut', () => {
  const { world, days, me, doing } = underWay('haircut')
  const before = me.appearance.hair_style
  days.until(world.time + MINUTE)
  // `doing` is the very object that the resident holds, so this moves the running activity's end
  // to now.
  doing.until = world.time
  days.until(world.time + 5 * MINUTE)
  expect(me.doing).not.toBe(doing)
  expect(me.appearance.hair_style).not.toBe(before)
})
