/**
 * The real store against the living city while a random hand breaks whatever can break between them. After every calm
 * moment both must hold the same world, and nothing may be stuck; after leaving, nothing may be left running.
 */
import { expect, vi } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import { createDice, FAULTS_IN_A_LIFE } from './seeded-chance'
import { openFakePage } from './fake-page'
import { FAULTS, type Trial, until } from './faults'
import { mountPaperCanvas } from './fake-canvas'
import { moveIn } from './player'
import { openPocketCity } from './in-process-city'
import { expectSamePicture, expectSameStory, expectSameWorld } from './comparison'

const PATIENCE = 240 // s that everything gets to come back: a silent stream, slow repairs and an endless beat in a row

// So many faults meet before the next calm. Often one alone: what a second one sets off would cover the first one's tracks.
const TOGETHER = [1, 1, 1, 1, 2, 3, 4, 6]

const FAREWELLS = 6 // each in the middle of a fault: nobody waits for calm before leaving

let lives = 0

/** Answers what happened: the faults, and how the world stood at each calm moment. */
export async function liveThrough(seed: number, faults = FAULTS_IN_A_LIFE): Promise<string[]> {
  const trial = await begin(seed)
  const { dice, player, live } = trial
  const deck = dice.deal(Object.entries(FAULTS))
  const diary: string[] = []
  try {
    for (let left = faults; left > 0;) {
      if (dice.toss()) await untilOnTheWay(trial)
      for (let together = Math.min(left, dice.pick(TOGETHER)); together > 0; together -= 1, left -= 1) {
        const [name, inflict] = deck.next().value
        diary.push(name)
        await inflict(trial)
        await live(dice.below(dice.pick([200, 200, 5000, 30_000])))
      }
      await calmDown(trial)
      compare(trial)
      // A snapshot mends everything, also what updates got wrong: so once more, after a stretch of updates alone.
      await live(dice.below(30_000))
      await calmDown(trial)
      compare(trial)
      diary.push(`(right at ${player.game.gameTime?.current_datetime}, packet ${player.game.packetSeq})`)
    }
    for (let left = FAREWELLS; left > 0; left -= 1) {
      const [name, inflict] = deck.next().value
      diary.push(`leaving after ${name}`)
      await inflict(trial)
      await leave(trial)
      if (left > 1) await comeBack(trial)
    }
  } catch (error) {
    player.leave()
    const replay = `npm run trial -- ${FAULTS_IN_A_LIFE} ${seed}`
    throw new Error(`Seed ${seed} fails; \`${replay}\` shows it again. It went: ${diary.join(', ')}`, { cause: error })
  } finally {
    player.closePage()
    await trial.pocket.close()
  }
  return diary
}

async function begin(seed: number): Promise<Trial> {
  vi.useFakeTimers({ now: new Date('2030-04-02T08:00:00Z') })
  vi.spyOn(Math, 'random').mockImplementation(createDice(-seed).roll)
  setLocale('en')
  const dice = createDice(seed)
  const pocket = await openPocketCity(`city ${++lives}`)
  pocket.controls.step(dice.below(48 * 60_000)) // any hour of the game's day
  const page = openFakePage(pocket)
  return {
    dice,
    pocket,
    page,
    player: await moveIn(pocket, dice),
    async live(ms, { city = true, page = true } = {}) {
      for (let left = ms; left > 0; left -= 1000) {
        const step = Math.min(left, 1000)
        if (city) pocket.controls.step(step)
        if (page) await vi.advanceTimersByTimeAsync(step)
      }
    },
  }
}

/** Most can go wrong while the resident goes from scene to scene, and that is little of its day. */
function untilOnTheWay(trial: Trial): Promise<void> {
  const { game, roleId } = trial.player
  return until(trial, () => game.rolePublicStatuses[roleId]?.active_activity?.activity_type === 'MoveActivity')
}

/** Nothing new goes wrong; everything gets the time that it takes to come back, and then a moment of stillness. */
async function calmDown({ pocket, player, live }: Trial): Promise<void> {
  const { game } = player
  pocket.requestTrouble.length = 0
  pocket.updateTrouble.length = 0
  player.canvas.mishaps.clear()
  const facts = () => ({
    status: game.realtimeDebugState.status,
    notice: game.realtimeDebugState.disruptionNotice,
    error: game.error ?? game.logsError,
    isSilent: [...pocket.streams].some(({ isSilent }) => isSilent),
    isLoading: game.logsLoading || game.logsRefreshing || game.justHardReset,
    backlog: game.visualBacklogStats().pending,
    busyLanes: player.roleIds.filter((id) => game.isVisualLaneBusyFor(id)).length,
  })
  const calm = {
    status: 'connected',
    notice: null,
    error: null,
    isSilent: false,
    isLoading: false,
    backlog: 0,
    busyLanes: 0,
  }
  const isCalm = () => JSON.stringify(facts()) === JSON.stringify(calm)

  for (let waited = 0; waited < PATIENCE; waited += 1) {
    await player.followAdvice()
    await live(1000)
    if (!isCalm()) continue
    await live(5000, { city: false })
    if (isCalm()) return
  }
  expect(facts()).toEqual(calm)
}

function compare({ pocket: { controls }, player: { game, canvas, roleId } }: Trial): void {
  const truth = controls.snapshotFor(roleId)
  expectSameWorld(game, truth)
  expectSameStory(game, controls.storyOf(roleId))
  expectSamePicture(canvas, truth)
}

async function leave({ pocket, page, player }: Trial): Promise<void> {
  pocket.requestTrouble.length = 0
  player.leave()
  await vi.advanceTimersByTimeAsync(3000) // requests under way get their answers, and the canvas's loads end
  expect({ streams: pocket.streams.size, timers: vi.getTimerCount(), listeners: page.listeners() }).toEqual({
    streams: 0,
    timers: 0,
    listeners: [],
  })
  expect(player.game.gameState).toBeNull()
  expect(player.game.feedEntryCount).toBe(0)
}

async function comeBack(trial: Trial): Promise<void> {
  const { player, dice } = trial
  player.canvas = mountPaperCanvas(player.game, dice)
  player.enter()
  await calmDown(trial)
}
