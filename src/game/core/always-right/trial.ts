/**
 * The real store against the living city while a random hand breaks whatever can break between them. After every calm
 * moment both must hold the same world, and nothing may be stuck; after leaving, nothing may be left running.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, vi } from 'vitest'
import { createGuest } from '@/app/api/auth'
import { submitRoleCreation } from '@/app/api/worlds'
import { getAccessToken, storeSessionResponse } from '@/app/session/session'
import { newResident } from '../../../../local-world/visitor'
import type { IndependentSegment, PlaybackResult, SegmentPlayer } from '../playback/records'
import { localizeDisplayTree } from '../stores/localize-display-tree'
import { useGameStore } from '../stores/game-store'
import { deriveFeed } from '../story/feed'
import type { LogCard } from '../story/log-records'
import { openPocketCity } from './pocket-city'

const WORLD = 'willow_quay'
const PATHS = [
  '/game/stream-ticket',
  '/game/state/scene',
  '/game/state/world',
  '/game/logs',
  '/game/package',
  '/config',
  '/registry',
  '/game/blocks',
]

/** The same numbers for the same seed, from 0 up to 1. */
function dice(seed: number): () => number {
  // The state is cut to 32 bits at each step and the result made unsigned before the division, so
  // 1 itself is never reached and an index made from it stays within its list.
  let state = seed
  return () => {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state)
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32
  }
}

/** Lets time pass until something is done. */
async function meanwhile<Result>(work: Promise<Result>): Promise<Result> {
  // The page's clock moves only when told to, so awaiting the work directly would hang on the
  // first delay of the pocket city. The empty catch quiets only the side promise; the caller still
  // gets the rejection through the returned work.
  let isOver = false
  void work.finally(() => (isOver = true)).catch(() => {})
  while (!isOver) await vi.advanceTimersByTimeAsync(50)
  return work
}

/**
 * Needs vitest's fake timers to be running already. Groups of faults alternate with calm, and an
 * error is thrown again with the seed and the faults since the last comparison that held.
 */
export async function liveThrough({ seed, faults }: { seed: number; faults: number }): Promise<void> {
  // Every choice of fault, pause and playing time draws from this one sequence, so one more or one
  // fewer draw anywhere changes all that follows for the same seed.
  const roll = dice(seed)
  const below = (limit: number) => Math.floor(roll() * limit)
  const pick = <Choice>(choices: readonly Choice[]) => choices[below(choices.length)] as Choice

  const pocket = await openPocketCity({ file: `city ${seed}` })
  vi.stubGlobal('fetch', pocket.fetch)
  if (!process.env.VERBOSE)
    for (const level of ['warn', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {})
  vi.stubGlobal('EventSource', pocket.EventSource)
  // Random numbers drawn elsewhere in this process come from a sequence of their own, so they
  // repeat too but do not shift the choice of faults.
  vi.spyOn(Math, 'random').mockImplementation(dice(seed + 1))
  // Must come before the store is made and entered, since listeners added earlier are not
  // recorded.
  const listening = watchListeners()
  const visibility = vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('visible')
  const onLine = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(true)

  /** So much time passes for city and page alike. */
  async function live(ms: number, { city = true, page = true } = {}): Promise<void> {
    // Both clocks advance in turn by at most a second, so they never drift far apart: 2500 ms
    // become 1000, 1000 and 500. A duration of 0 does nothing.
    for (let left = ms; left > 0; left -= 1000) {
      const step = Math.min(left, 1000)
      if (city) pocket.controls.step(step)
      if (page) await vi.advanceTimersByTimeAsync(step)
    }
  }

  async function signIn(): Promise<number> {
    const grant = await meanwhile(createGuest('a'.repeat(64)))
    await storeSessionResponse(grant)
    return grant.user_id
  }

  const account = await signIn()
  const own = await meanwhile(submitRoleCreation(newResident(WORLD, { name: 'Sam', request_id: 'r' })))
  const { memory } = pocket.controls
  const residents = Object.values(memory.worlds[WORLD]?.residents ?? {})
  for (const resident of residents) resident.owner = account // so that all can be looked after

  setActivePinia(createPinia())
  const game = useGameStore()
  const player = clumsyPlayer(roll)
  game.registerSegmentPlayer(player)
  game.resumePacketPlayback()
  let roleId = own.role_id
  let visits = 0
  // Compared with `visits`, so that visit 2 failing late, while visit 3 is under way, is no reason
  // to enter again.
  let refused = 0 // the last visit whose beginning failed

  function enter(next = roleId): void {
    game.cleanup()
    roleId = next
    const visit = ++visits
    // Not awaited, because the beginning needs time that only `live` lets pass.
    game.initialize(WORLD, roleId).catch(() => (refused = visit))
    game.resumePacketPlayback()
  }

  function breakStream(): void {
    const ways = ['cut', 'skip', 'double', 'swap', 'late', 'garble'] as const
    for (let left = 1 + below(3); left > 0; left -= 1) pocket.controls.faults.stream.push(pick(ways))
  }

  /** So many minutes pass in the city at once; everybody is told all of it, and then the whole world anew. */
  function skipTo(minutes: number): void {
    // Before any game time is known, the count starts from midnight.
    const [hour = 0, minute = 0] = game.gameTime?.modern_time.split(':').map(Number) ?? []
    // The date is thrown away and serves only to carry over midnight: 23:50 and 30 minutes become
    // minute 80 of hour 23, which is read back as 00:20.
    const then = new Date(Date.UTC(2030, 0, 1, hour, minute + minutes))
    pocket.controls.until(then.toISOString().slice(11, 16))
  }

  // Keys are drawn with equal chance, so the four names for `breakStream` make it 4 of 19. Adding
  // or moving a key changes what a given seed plays.
  const breaking: Record<string, () => void | Promise<void>> = {
    stream: breakStream,
    streamAgain: breakStream,
    streamOften: breakStream,
    streamAlways: breakStream,
    // Waits in the list until a request with this path comes, which may be several faults later.
    // Half of the delay falls before the city is asked and half after: 10000 ms give 5020 each
    // way.
    slowRequest: () => void pocket.trouble.push({ path: pick(PATHS), delay: below(15_000) }),
    failedRequest: () => void pocket.trouble.push({ path: pick(PATHS), status: pick([408, 429, 500, 502, 503]) }),
    // The city has carried out the request, though to the page it looks like a network failure.
    lostAnswer: () => void pocket.trouble.push({ path: pick(PATHS), lost: true }),
    expiredToken: () => pocket.controls.expireTokens(),
    clumsiness: () => void (player.next = pick(['fail', 'skip', 'dawdle'])),
    async hiddenPage() {
      // Replacing the getter fires nothing, so the event is sent by hand after each change. The
      // page's timers go on while it is hidden.
      visibility.mockReturnValue('hidden')
      document.dispatchEvent(new Event('visibilitychange'))
      await live(below(60_000))
      visibility.mockReturnValue('visible')
      document.dispatchEvent(new Event('visibilitychange'))
    },
    async frozenPage() {
      document.dispatchEvent(new Event('freeze'))
      pocket.setFrozen(true)
      // Only the city lives on. Its events pile up in the streams and are delivered once the page
      // thaws and its clock moves again.
      await live(below(120_000), { page: false })
      pocket.setFrozen(false)
      document.dispatchEvent(new Event('resume'))
    },
    async sleepingMachine() {
      pocket.setFrozen(true) // nobody told the page
      await live(below(120_000), { page: false })
      pocket.setFrozen(false)
    },
    async lostNetwork() {
      onLine.mockReturnValue(false)
      // Ends every open stream with an error and makes requests fail, whether or not the page
      // hears the `offline` event below.
      pocket.setOnline(false)
      if (roll() < 0.5) window.dispatchEvent(new Event('offline'))
      await live(below(40_000))
      // Set before the event, so that a handler reading `navigator.onLine` already finds it true.
      onLine.mockReturnValue(true)
      pocket.setOnline(true)
      window.dispatchEvent(new Event('online'))
    },
    async restart() {
      await pocket.close()
      // The city must not be stepped here: `pocket.controls` throws while it is closed. Requests
      // are answered with 503 meanwhile.
      await live(below(20_000), { city: false })
      await pocket.reopen()
    },
    snapshot: () => skipTo(10 + below(50)),
    switchRole: () => enter(pick(residents).id),
    enterAgain: () => enter(),
    async restingLanes() {
      game.pausePacketPlayback()
      await live(5000)
      // Playback is paused, so the packets heap up. A stream whose last event was not an update
      // adds none.
      if (roll() < 0.5) for (const stream of pocket.streams) stream.crowd(roleId, 300) // more than the lanes can hold
      await live(5000)
      game.resumePacketPlayback()
    },
    async lostCanvas() {
      game.registerSegmentPlayer(null)
      if (roll() < 0.5) game.resumePacketPlayback()
      await live(below(20_000))
      game.registerSegmentPlayer(player)
      game.resumePacketPlayback()
    },
  }

  // A connection alone is not enough: packets may still wait to be played and logs may still be
  // loading.
  const isSettled = () =>
    game.realtimeDebugState.status === 'connected' &&
    game.visualBacklogStats().pending === 0 &&
    !game.logsLoading &&
    !game.logsRefreshing

  const told: string[] = []
  try {
    enter()
    // The inner loop does the counting, so a group of up to six faults also stops when the total
    // is reached.
    for (let fault = 0; fault < faults;) {
      for (let together = 1 + below(6); together > 0 && fault < faults; together -= 1, fault += 1) {
        const kind = pick(Object.keys(breaking))
        told.push(kind)
        await breaking[kind]?.()
        // Often shorter than a fault's effects last, so that faults overlap.
        await live(below(pick([200, 5000, 30_000])))
      }
      // Faults that nothing has met yet would otherwise strike during the calm. The arrays are
      // emptied in place because the city's side holds the same ones.
      pocket.trouble.length = 0
      pocket.controls.faults.stream.length = 0
      player.next = null
      await calmDown()
      compare()
      told.length = 0
    }
    await leave()
    expect(pocket.streams.size).toBe(0)
    expect(vi.getTimerCount()).toBe(0)
    expect(listening()).toEqual([])
  } catch (error) {
    // Leaving comes first, so that a failed run does not keep its timers and listeners going.
    await leave()
    throw new Error(`seed ${seed}, after ${told.join(', ')}`, { cause: error })
  }

  async function leave(): Promise<void> {
    game.cleanup()
    // A dawdling segment waits 20 seconds, far longer than the moment allowed below, and would be
    // counted as a timer left running.
    player.stop()
    await vi.advanceTimersByTimeAsync(100)
  }

  /** Gives everything the time that it takes to come back, and then a moment in which nothing happens. */
  async function calmDown(): Promise<void> {
    // At least four seconds pass before `isSettled` counts, since it may still show the state from
    // before a fault was noticed. After 120 rounds the checks below decide.
    for (let waited = 0; waited < 120 && !(waited > 3 && isSettled()); waited += 1) {
      // What the player would do:
      const isSignedOut = getAccessToken() === null
      if (isSignedOut) await signIn()
      // `isSignedOut` was read before signing in; asked again now, the token would be there and
      // the visit would not be renewed.
      if (isSignedOut || refused === visits) enter()
      await live(1000)
    }
    if (game.logsError) await meanwhile(game.refreshLogsNow()) // the player is asked to
    // The city stands still while its last messages arrive, so that both sides are compared at the
    // same moment.
    await live(5000, { city: false })
    expect(game.error).toBeNull()
    expect(game.realtimeDebugState).toMatchObject({ status: 'connected', disruptionNotice: null })
    expect(game.visualBacklogStats().pending).toBe(0)
  }

  function compare(): void {
    const truth = pocket.controls.snapshotFor(roleId)
    // Between arriving and beginning the city says nothing new of a resident.
    const world = pocket.controls.memory.worlds[WORLD]
    // The city decides for both sides who is busy, so a status that the page still shows for an
    // idle resident is not compared.
    const isBusy = ([id]: [string, unknown]) => world?.residents[id]?.doing || world?.residents[id]?.bound
    const busy = (statuses: object) => Object.fromEntries(Object.entries(statuses).filter(isBusy))
    const { viewer } = truth
    // `jobs` is left out, and the role is matched loosely below, so the store may hold more fields
    // than the city tells.
    const { jobs: _, ...core } = viewer.core
    expect({
      clock: game.gameTime,
      weather: game.weather,
      counts: game.placeCounts,
      places: Object.keys(game.places).toSorted(),
      presences: game.allRolePresences,
      actors: game.allActors,
      statuses: busy(game.rolePublicStatuses),
      phone: game.phone,
      housing: game.housing,
      role: game.role,
      farm: game.sceneFarmState,
      package: game.packageRefreshDigest,
    }).toEqual({
      clock: truth.clock.game_time,
      weather: truth.weather.weather,
      counts: truth.place_counts.place_counts,
      places: Object.keys(truth.place_topology.places).toSorted(),
      presences: truth.role_presences,
      actors: localizeDisplayTree(
        Object.fromEntries(Object.entries(truth.actors).map(([id, actor]) => [id, { ...actor, actor_id: id }])),
      ),
      statuses: localizeDisplayTree(busy(truth.role_public_statuses)),
      phone: localizeDisplayTree(viewer.phone),
      housing: localizeDisplayTree(viewer.housing),
      role: expect.objectContaining(localizeDisplayTree(core)),
      farm: null,
      package: null,
    })
    const story = pocket.controls.storyOf(roleId)
    // The page loads its story back to a certain day only. With 3 as the oldest day, entries of
    // day 2 are left out; with none loaded, Infinity leaves no entries and an empty feed is
    // expected.
    const oldestDay = game.feedOldestLoadedDay ?? Infinity
    const cards = new Map(story.cards.map((card) => [card.card_id, card]))
    const entries = story.entries.filter((entry) => entry.game_time.day_number >= oldestDay)
    const { stream } = deriveFeed((id) => cards.get(id) as LogCard, entries)
    expect(game.logsError).toBeNull()
    expect(game.feedStream).toEqual(stream)
  }
}

/** Answers what still listens to the page. */
function watchListeners(): () => string[] {
  const added: { event: string; handler: unknown; signal?: AbortSignal }[] = []
  for (const target of [window, document]) {
    // Taken before the spies replace them, or the replacements would call themselves.
    const { addEventListener, removeEventListener } = target
    vi.spyOn(target, 'addEventListener').mockImplementation((...args: Parameters<typeof addEventListener>) => {
      const [event, handler, options] = args
      added.push({ event, handler, signal: typeof options === 'object' ? options.signal : undefined })
      return addEventListener.apply(target, args)
    })
    vi.spyOn(target, 'removeEventListener').mockImplementation((...args: Parameters<typeof removeEventListener>) => {
      const gone = added.findIndex(({ event, handler }) => event === args[0] && handler === args[1])
      if (gone >= 0) added.splice(gone, 1)
      return removeEventListener.apply(target, args)
    })
  }
  // Aborting a signal removes its listener without a call to `removeEventListener`, so those are
  // left out here.
  return () => added.filter(({ signal }) => !signal?.aborted).map(({ event }) => event)
}

/** Plays everything at once, unless told to be clumsy. */
function clumsyPlayer(roll: () => number) {
  // Kept so that `stop` can clear them; a segment stopped this way never finishes.
  const timers = new Set<ReturnType<typeof setTimeout>>()
  const player = {
    next: null as 'fail' | 'skip' | 'dawdle' | null,
    stop: () => timers.forEach(clearTimeout),
    playSegment: (_segment: IndependentSegment) => play(),
    playGroup: () => play(),
    commitSegment: async () => {},
    commitGroup: async () => {},
  } satisfies SegmentPlayer & Record<string, unknown>

  async function play(): Promise<PlaybackResult> {
    const mood = player.next
    // Cleared before anything is awaited, so one mood spoils one playback only.
    player.next = null
    if (mood === 'fail') throw new Error('stumbled')
    if (mood === 'skip') return { status: 'skipped', reason: 'not_ready', unexpected: true }
    const time = mood === 'dawdle' ? 20_000 : roll() * 500
    await new Promise<void>((resolve) => {
      const timer = setTimeout(() => {
        timers.delete(timer)
        resolve()
      }, time)
      timers.add(timer)
    })
    return { status: 'played' }
  }
  return player
}
