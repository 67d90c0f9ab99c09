/**
 * Runs the real game store against the local city, while random faults hit everything between them. Whenever the faults
 * pause, both must hold the same world, and nothing may hang. After leaving, no stream, timer or listener may be left.
 */
import { expect, vi } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import { realtimeDebugCounters } from '@/game/core/stores/game/health-counters'
import { expectSamePicture, expectSameStory, expectSameWorld } from './comparison'
import { mountFakeCanvas } from './fake-canvas'
import { openFakePage } from './fake-page'
import { FAULTS, type Trial, until } from './faults'
import { type Happening, HAPPENINGS } from './happenings'
import { openInProcessCity } from './in-process-city'
import { moveIn, openStores } from './player'
import { createChance, FAULTS_PER_SEED } from './seeded-chance'

// seconds for the client to recover, even from a silent stream, slow repairs and a beat that never ends
const PATIENCE = 400

const STILLNESS = 40 // longest stop of the city, in seconds; after a longer one, the client would reconnect

// How many faults come between two comparisons. Often only 1: the repair of a second could hide damage by the first.
const TOGETHER = [1, 1, 1, 1, 2, 3, 4, 6]

const LONGEST_REQUEST = 30_000 // ms after which the page gives up a request

const EXITS = 6 // how often the player leaves right after a fault, without waiting for the client to recover

const LONG_STORY = 3100 // entries; a little more than the client keeps

let cities = 0

interface Outcome {
  course: string[] // the faults, and the game time at each comparison
  sent: Set<string> // the sorts of update that the page got
}

export async function runTrial(seed: number, faults = FAULTS_PER_SEED): Promise<Outcome> {
  const trial = await begin(seed)
  const { chance, player, live } = trial
  const deck = chance.deal(Object.entries(FAULTS))
  const happenings = chance.deal(HAPPENINGS)
  const course: string[] = []
  try {
    for (let left = faults; left > 0;) {
      if (chance.toss()) await untilOnTheWay(trial)
      for (let together = Math.min(left, chance.pick(TOGETHER)); together > 0; together -= 1) {
        const [name, inflict] = deck.next().value
        course.push(name)
        if ((await inflict(trial)) === false) course.push('(had no effect)')
        else left -= 1
        await live(chance.below(chance.pick([200, 200, 5000, 30_000])))
      }
      await calmDown(trial)
      compare(trial)
      await liveUndisturbed(trial, happenings)
      if (player.canvas.answer()) {
        await calmDown(trial)
        compare(trial)
      }
      course.push(`(compared at ${player.game.gameTime?.current_datetime}, packet ${player.game.packetSeq})`)
    }
    course.push('a place whose pictures never load')
    await loseThePlace(trial)
    for (let left = EXITS; left > 0; left -= 1) {
      const [name, inflict] = deck.next().value
      course.push(`leaving after ${name}`)
      await inflict(trial)
      await leave(trial)
      await comeBack(trial)
    }
    course.push('a long story')
    await outgrowTheCache(trial)
    await leave(trial)
  } catch (error) {
    player.leave()
    const replay = `npm run trial -- ${FAULTS_PER_SEED} ${seed}`
    throw new Error(`Seed ${seed} fails; \`${replay}\` repeats it. Its course: ${course.join(', ')}`, { cause: error })
  } finally {
    player.closePage()
    await trial.city.close()
  }
  return { course, sent: trial.city.sent }
}

async function begin(seed: number): Promise<Trial> {
  vi.useFakeTimers({ now: new Date('2030-04-02T08:00:00Z') })
  vi.spyOn(Math, 'random').mockImplementation(createChance(-seed).roll)
  setLocale('en')
  const chance = createChance(seed)
  const city = await openInProcessCity(`city ${++cities}`)
  city.controls.step(chance.below(48 * 60_000)) // starts at a random hour of the game's day
  const stores = openStores()
  const page = openFakePage(city)
  return {
    chance,
    city,
    page,
    player: await moveIn(city, chance, stores),
    async live(ms, { city: cityRuns = true, page: pageRuns = true } = {}) {
      for (let left = ms; left > 0; left -= 1000) {
        const step = Math.min(left, 1000)
        if (cityRuns) city.controls.step(step)
        if (pageRuns) await vi.advanceTimersByTimeAsync(step)
      }
    },
  }
}

/** Checks that updates alone keep the world copy right while nothing fails. A new snapshot would hide wrong updates. */
async function liveUndisturbed(trial: Trial, happenings: Iterator<Happening, never>): Promise<void> {
  const { city, player, chance, live } = trial
  const repairs = () => ({
    snapshots: player.game.hardResetRevision,
    resyncs: realtimeDebugCounters.seqGaps,
    playbackFailures: realtimeDebugCounters.playbackFailures,
    lastPlaybackFailure: realtimeDebugCounters.lastPlaybackFailureMsg,
    logRecoveries: city.requested.filter((url) => url.startsWith('/api/game/logs')).length,
  })
  const before = repairs()
  for (let left = 3; left > 0; left -= 1) {
    await happenings.next().value(trial)
    await live(chance.below(10_000))
  }
  await calmDown(trial)
  expect(repairs(), 'repairs in a stretch without faults').toEqual(before)
  compare(trial)
}

/** Checks that a place whose pictures never load delays neither the world copy nor the change to the next place. */
async function loseThePlace(trial: Trial): Promise<void> {
  const { city, player, chance, live } = trial
  const { game } = player
  const truth = () => city.controls.snapshotFor(player.roleId).role_presences[player.roleId]?.scene
  const lost = truth()
  player.canvas.unmount()
  player.canvas = mountFakeCanvas(game, chance, lost)
  const shown = () => [game.gameState?.scene, player.canvas.picture().scene]
  const isFollowed = () => truth() !== lost && shown().every((scene) => scene === truth())
  const errands = ['tidy', 'groceries'] as const // at home and elsewhere, so that one of them leads away
  for (let waited = 0; waited < PATIENCE && !isFollowed(); waited += 1) {
    if (truth() === lost && waited % 100 === 0) city.controls.begin(player.roleId, errands[(waited / 100) % 2]!)
    await live(1000)
  }
  if (!isFollowed()) expect(shown(), `with ${lost} lost`).toEqual([truth(), truth()])
  player.canvas.unmount()
  player.canvas = mountFakeCanvas(game, chance)
  await calmDown(trial)
}

/** Writes so many entries in one day that the client drops earlier days. Runs last, as it makes comparisons slow. */
async function outgrowTheCache(trial: Trial): Promise<void> {
  const { city, player } = trial
  player.roleId = player.roleIds[0]! // a resident whose story has earlier days
  player.enter()
  await calmDown(trial)
  const today = player.game.currentDay
  city.controls.writeUntold(player.roleId, LONG_STORY)
  await calmDown(trial)
  expectSameStory(player.game, city.controls.storyOf(player.roleId), player.game.currentDay)
  expect(player.game.feedOldestLoadedDay, 'the oldest day after trimming').toBeGreaterThanOrEqual(today)
}

/** Waits until the resident walks to another scene. Most can go wrong then, but walks are rare. */
function untilOnTheWay(trial: Trial): Promise<void> {
  const { game, roleId } = trial.player
  return until(trial, () => game.rolePublicStatuses[roleId]?.active_activity?.activity_type === 'MoveActivity')
}

/** Cancels all planned faults, waits until the client has recovered, then stops the city until all beats are played. */
async function calmDown({ city, player, live }: Trial): Promise<void> {
  const { game } = player
  city.requestTrouble.length = 0
  city.updateTrouble.length = 0
  player.canvas.mishaps.clear()
  const facts = () => ({
    isEntered: player.isEntered(),
    status: game.realtimeDebugState.status,
    notice: game.realtimeDebugState.disruptionNotice,
    error: game.error ?? game.logsError ?? game.packageRefreshError,
    isSilent: [...city.streams].some(({ isSilent }) => isSilent),
    isAnswerDue: city.slowFor() > 0 || city.unanswered() > 0,
    isLoading: game.logsLoading || game.logsRefreshing || game.justHardReset || game.packageRefreshDigest !== null,
    backlog: game.visualBacklogStats().pending,
    busyLanes: player.roleIds.filter((id) => game.isVisualLaneBusyFor(id)).length,
    undrawn: player.canvas.undrawn(),
  })
  const calm = {
    isEntered: true,
    status: 'connected',
    notice: null,
    error: null,
    isSilent: false,
    isAnswerDue: false,
    isLoading: false,
    backlog: 0,
    busyLanes: 0,
    undrawn: [],
  }
  const isCalm = () => JSON.stringify(facts()) === JSON.stringify(calm)
  const isUpToDate = () =>
    JSON.stringify({ ...facts(), backlog: 0, busyLanes: 0, undrawn: [] }) === JSON.stringify(calm)

  // In a busy place some lane always has beats to play. So the city stands still until all lanes are empty.
  for (let waited = 0; waited < PATIENCE; waited += 1) {
    await player.followAdvice()
    await live(1000)
    for (let still = 0; still < STILLNESS && isUpToDate(); still += 5) {
      await live(5000, { city: false })
      if (isCalm()) return
      waited += 5
    }
  }
  expect(facts()).toEqual(calm)
}

function compare({ city: { controls }, player: { game, canvas, roleId } }: Trial): void {
  const truth = controls.snapshotFor(roleId)
  expectSameWorld(game, truth)
  expectSameStory(game, controls.storyOf(roleId), game.currentDay - 1)
  expectSamePicture(canvas, truth)
}

async function leave({ city, page, player }: Trial): Promise<void> {
  city.requestTrouble.length = 0
  player.leave()
  // Long enough for open requests to be answered or given up, and for the canvas's loads to end.
  await vi.advanceTimersByTimeAsync(Math.max(city.slowFor(), city.unanswered() && LONGEST_REQUEST) + 3000)
  expect({ streams: city.streams.size, timers: vi.getTimerCount(), listeners: page.listeners() }).toEqual({
    streams: 0,
    timers: 0,
    listeners: [],
  })
  expect(player.game.gameState).toBeNull()
  expect(player.game.feedEntryCount).toBe(0)
}

async function comeBack(trial: Trial): Promise<void> {
  const { player, chance } = trial
  player.canvas = mountFakeCanvas(player.game, chance)
  player.enter()
  await calmDown(trial)
}
