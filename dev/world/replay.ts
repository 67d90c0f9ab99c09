/** For the benchmark: records a resident's event stream, then replays it to the real store again and again. */
import { gunzipSync } from 'fflate'
import { createPinia, setActivePinia } from 'pinia'
import { watchEffect } from 'vue'
import { getStreamTicket } from '@/app/api/game-state'
import { useGameStore } from '@/game/core/stores/game-store'
import { realtimeDebugCounters } from '@/game/core/stores/game/health-counters'
import type { RealtimeEnvelope } from '@/game/core/stream/protocol'
import { arriveAsGuest } from './guest'

const UPDATES = 5000
const CLOCKS = 8 // records only every 8th clock update: they are the most frequent and the cheapest
const PIECE = 500 // updates that are timed together
const BURST = 10 // updates that arrive at once, before other tasks can run
const TURNS = 40

setActivePinia(createPinia())
const game = useGameStore()
const { worldId, roleId } = await arriveAsGuest()

// Many values of the store are computed only when they are read. So each is read on its own, as screens do.
const SHOWN = [
  'gameState',
  'role',
  'modernTime',
  'weather',
  'phone',
  'housing',
  'market',
  'places',
  'subtreeRoleCount',
  'allRolePresences',
  'allActors',
  'rolePublicStatuses',
  'feedStream',
  'feedBusyText',
  'feedActivityProgress',
] as const
for (const part of SHOWN) watchEffect(() => void game[part])

async function enter(): Promise<void> {
  game.cleanup()
  await game.initialize(worldId, roleId)
  while (game.feedOldestLoadedDay === null) await nextTask()
}

const channel = new MessageChannel()
channel.port1.start()
function nextTask(): Promise<unknown> {
  channel.port2.postMessage(null)
  return new Promise((resolve) => channel.port1.addEventListener('message', resolve, { once: true }))
}

/** From now on every request gets the answer that it got the first time. */
function rememberAnswers(): void {
  const ask = window.fetch
  const answers = new Map<unknown, Response>()
  window.fetch = async (url, options) => {
    const answer = answers.get(url) ?? (await ask(url, options))
    answers.set(url, answer)
    return answer.clone()
  }
}

/** Records the stream without `scene_state` updates, whose cost is mainly the request that they cause. */
async function record() {
  const { ticket } = await getStreamTicket(worldId, roleId)
  rememberAnswers()
  await enter()
  game.cleanup()
  const stream = new EventSource(`/api/game/stream?world_id=${worldId}&ticket=${ticket}`)
  const snapshot = await new Promise<string>((resolve) =>
    stream.addEventListener('connected', ({ data }) => resolve(data)),
  )
  const updates: RealtimeEnvelope[] = []
  let clocks = 0
  stream.addEventListener('update', ({ data }) => {
    const update: RealtimeEnvelope = JSON.parse(data)
    const isKept = update.kind === 'clock' ? clocks++ % CLOCKS === 0 : update.kind !== 'scene_state'
    if (isKept) updates.push({ ...update, prev: updates.at(-1)?.cursor ?? JSON.parse(snapshot).cursor })
    if (updates.length === UPDATES) stream.close()
  })
  return { snapshot, updates }
}

/** Replaces the page's EventSource. Returns a function that delivers an update. */
function repeatStream(snapshot: string): (data: string) => void {
  const handlers = new Map<string, (event: { data: string }) => void>()
  class Repeated {
    constructor() {
      queueMicrotask(() => handlers.get('connected')?.({ data: snapshot }))
    }
    addEventListener = handlers.set.bind(handlers)
    close(): void {}
  }
  Object.assign(window, { EventSource: Repeated })
  return (data) => handlers.get('update')?.({ data })
}

/** Returns the ms until `take` has handled all items, and the tasks that this has started have run. */
async function time<Item>(items: Item[], take: (item: Item) => unknown): Promise<number> {
  const start = performance.now()
  for (const [index, item] of items.entries()) {
    take(item)
    if (index % BURST === BURST - 1) await nextTask()
  }
  return performance.now() - start
}

const tape = await record()

const utf8 = new TextDecoder()

/** Only unpacks and parses a payload. The benchmark compares the store's time with this. */
function read(payload: string): unknown {
  const binary = atob(payload)
  const bytes = new Uint8Array(binary.length)
  for (let index = 0; index < binary.length; index += 1) bytes[index] = binary.charCodeAt(index)
  return JSON.parse(utf8.decode(gunzipSync(bytes)))
}

/** Counts only the fastest turn of each piece, so that a busy moment of the machine doesn't matter. */
async function compare(): Promise<{ applying: number; reading: number }> {
  const say = repeatStream(tape.snapshot)
  const pieces = Array.from({ length: UPDATES / PIECE }, (_, index) => {
    const updates = tape.updates.slice(index * PIECE, (index + 1) * PIECE)
    const events = updates.map((update) => JSON.stringify(update))
    const payloads = updates.map(({ payload_gz }) => payload_gz ?? '')
    return { events, payloads, applying: Infinity, reading: Infinity, waiting: Infinity }
  })
  for (let turn = 0; turn < TURNS; turn += 1) {
    await enter()
    for (const piece of pieces) {
      piece.applying = Math.min(piece.applying, await time(piece.events, say))
      piece.reading = Math.min(piece.reading, await time(piece.payloads, read))
      piece.waiting = Math.min(piece.waiting, await time(piece.events, () => {})) // what the pauses alone take
    }
    const isApplied = realtimeDebugCounters.seqGaps === 0 && game.visualBacklogStats().pending === 0 && !game.logsError
    if (!isApplied) throw new Error('The updates were not all applied')
  }
  const total = (of: 'applying' | 'reading') => pieces.reduce((sum, piece) => sum + piece[of] - piece.waiting, 0)
  return { applying: total('applying'), reading: total('reading') }
}

const replay = { isRecorded: () => tape.updates.length >= UPDATES, compare }
Object.assign(window, { replay })

export type Replay = typeof replay
