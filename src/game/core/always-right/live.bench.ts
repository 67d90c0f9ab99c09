/** What it costs to keep the copy: the real store, fed by the living city faster than that lives. */
import { setFlagsFromString } from 'node:v8'
import { runInNewContext } from 'node:vm'
import { builtinEnvironments } from 'vitest/runtime'
import type { Figure } from '../../../../scripts/bench'
import type { RealtimeEnvelope } from '../stream/protocol'

const WORLD = 'willow_quay'

/** A new city with a new resident. What looks at the page is loaded once there is one. */
async function moveIn() {
  const { createGuest } = await import('@/app/api/auth')
  const { submitRoleCreation } = await import('@/app/api/worlds')
  const { storeSessionResponse } = await import('@/app/session/session')
  const { newResident } = await import('../../../../local-world/visitor')
  const { openPocketCity } = await import('./pocket-city')
  const pocket = await openPocketCity({ latency: 0 })
  // Replaced before the guest is created, so that the requests from here on go to the city in
  // memory.
  Object.assign(globalThis, { fetch: pocket.fetch, EventSource: pocket.EventSource })
  await storeSessionResponse(await createGuest('a'.repeat(64)))
  const { role_id } = await submitRoleCreation(newResident(WORLD))
  return { pocket, roleId: role_id }
}

/** Follows a resident; nothing is drawn. */
async function enter(roleId: string) {
  const { createPinia, setActivePinia } = await import('pinia')
  const { useGameStore } = await import('../stores/game-store')
  // A fresh Pinia for each call, so that a later turn doesn't continue with the store of an
  // earlier one.
  setActivePinia(createPinia())
  const game = useGameStore()
  game.resumePacketPlayback()
  await game.initialize(WORLD, roleId)
  // Gives way to timers until the first feed entry is there, so the caller gets a filled game. A
  // recording must therefore contain at least one entry.
  while (game.feedEntryCount === 0) await othersRun()
  return game
}

const othersRun = () => new Promise((resolve) => setTimeout(resolve))
/**
 * Used inside the timed part: `setTimeout` would add at least a millisecond of waiting to each
 * piece.
 */
const lanesRun = () => new Promise((resolve) => setImmediate(resolve))

/** MB in use once everything unused is gone. */
async function heap(): Promise<number> {
  setFlagsFromString('--expose-gc')
  const collect: () => void = runInNewContext('gc')
  for (let turn = 0; turn < 3; turn += 1) {
    await othersRun()
    collect()
  }
  return process.memoryUsage().heapUsed / 2 ** 20
}

async function heapAfter(minutes: number): Promise<number> {
  const { pocket, roleId } = await moveIn()
  const game = await enter(roleId)
  for (let second = 0; second < minutes * 60; second += 1) {
    pocket.controls.step(1000)
    await othersRun()
  }
  await pocket.close() // what the city remembers is not ours
  const used = await heap()
  game.cleanup()
  return used
}

const UPDATES = 5000
/**
 * Must divide UPDATES: 5,000 by 50 gives 100 pieces. With 60 there would be 83, and the last 20
 * updates would be left out.
 */
const PIECE = 50
const TURNS = 60
const CLOCKS = 4 // of so many, one is kept: most of what the city says is the time

/** Hours of what one resident hears, so that it can be heard again and again. */
async function record() {
  const { getStreamTicket } = await import('@/app/api/game-state')
  const { pocket, roleId } = await moveIn()
  const answers = new Map<string, string>()
  const fetch = async (url: string, options: RequestInit = {}) => {
    const answer = await pocket.fetch(url, options)
    // A body can be read only once, so the copy is read here and the game gets the original.
    answers.set(url, await answer.clone().text())
    return answer
  }
  Object.assign(globalThis, { fetch })
  // Entered once just to collect the answers that entering needs. They are given out again in each
  // measured turn.
  const game = await enter(roleId)
  game.cleanup()

  const { ticket } = await getStreamTicket(WORLD, roleId)
  const stream = new pocket.EventSource(`/api/game/stream?world_id=${WORLD}&ticket=${ticket}`)
  const hear = (event: string, take: (data: string) => void) =>
    stream.addEventListener(event, (heard) => heard instanceof MessageEvent && take(heard.data))
  let snapshot = ''
  const updates: RealtimeEnvelope[] = []
  let clocks = 0
  hear('connected', (data) => (snapshot = data))
  hear('update', (data) => {
    const update: RealtimeEnvelope = JSON.parse(data)
    // Of the clock updates, the first, fifth, ninth and so on are kept. The counter rises only for
    // clocks, so other kinds don't shift the choice.
    const isKept = update.kind === 'clock' ? clocks++ % CLOCKS === 0 : update.kind !== 'scene_state' // those are fetched
    // One step can bring more updates than are still needed, so the length is checked here as well
    // as in the loop.
    if (isKept && updates.length < UPDATES) updates.push(update)
  })
  await othersRun()
  while (updates.length < UPDATES) {
    pocket.controls.step(3600_000)
    await othersRun()
  }
  stream.close()
  // Leaving updates out breaks the chain from `prev` to `cursor`, so it is tied anew, starting at
  // the snapshot. If 11, 12 and 13 follow a snapshot at 10 and 12 was dropped, 13 gets 11 as its
  // `prev`.
  let { cursor: prev } = JSON.parse(snapshot)
  for (const update of updates) {
    update.prev = prev
    prev = update.cursor
  }
  return { roleId, answers, snapshot, updates }
}

async function compareWithParsing(): Promise<Figure> {
  const { decodeEnvelopePayload } = await import('../stream/protocol')
  const { roleId, answers, snapshot, updates } = await record()
  // Turned into text before the clock starts, and after the chain is mended, so that the mended
  // `prev` is what gets sent.
  const sent = updates.map((update) => JSON.stringify(update))
  let say: (event: string, data: string) => void = () => {}

  class Repeated {
    private readonly handlers = new Map<string, (event: { data: string }) => void>()
    constructor() {
      // Each new stream takes over `say`, so updates reach the game entered last.
      say = (event, data) => this.handlers.get(event)?.({ data })
      // Delayed by a microtask, so that whoever creates the stream can add its handlers before
      // `connected` arrives.
      queueMicrotask(() => say('connected', snapshot))
    }
    addEventListener(event: string, handle: (event: { data: string }) => void): void {
      this.handlers.set(event, handle)
    }
    close(): void {}
  }
  // Each request gets a new Response, because the same answers are read again in all turns.
  Object.assign(globalThis, { EventSource: Repeated, fetch: async (url: string) => new Response(answers.get(url)) })

  // In small pieces, each at its fastest: a busy moment of the machine then spoils no more than one of them.
  const pieces = Array.from({ length: UPDATES / PIECE }, (_, index) => ({
    sent: sent.slice(index * PIECE, (index + 1) * PIECE),
    applying: Infinity,
    reading: Infinity,
  }))
  for (let turn = 0; turn < TURNS; turn += 1) {
    const game = await enter(roleId)
    for (const piece of pieces) {
      const start = performance.now()
      for (const data of piece.sent) say('update', data)
      // Work that the store puts off until after the handler is waited for, so it counts as
      // applying.
      await lanesRun()
      const applied = performance.now()
      // The yardstick: the same strings are parsed and their payloads decoded, with nothing done
      // to a store.
      for (const data of piece.sent) decodeEnvelopePayload(JSON.parse(data).payload_gz)
      // The two minima are kept apart and may come from different turns. Times of 3, 2 and 9 ms
      // leave 2.
      piece.reading = Math.min(piece.reading, performance.now() - applied)
      piece.applying = Math.min(piece.applying, applied - start)
    }
    // Printed once, outside the timing, to show that the updates really reached the store.
    if (turn === 0) console.error(game.realtimeDebugState, game.feedEntryCount, game.packetSeq)
    game.cleanup()
  }
  // Adds up the fastest time of each piece. If applying comes to 30 ms and reading to 25, the
  // ratio is 1.2, below the limit of 1.5.
  const applying = pieces.reduce((sum, piece) => sum + piece.applying, 0)
  const reading = pieces.reduce((sum, piece) => sum + piece.reading, 0)
  return {
    name: 'live: 5,000 updates applied, against only reading them',
    value: applying,
    unit: 'ms',
    ratio: applying / reading,
    limit: 1.5,
  }
}

export async function measure(): Promise<Figure[]> {
  // The page's globals must exist before `moveIn` loads the modules that look at them, and they
  // are removed even if the measurement throws.
  const { teardown } = await builtinEnvironments['happy-dom'].setup(globalThis, {})
  try {
    return [await compareWithParsing()]
  } finally {
    await teardown(globalThis)
  }
}
