/*
 * Checks that visual packets, furniture and scene snapshots are passed on in stream order. The
 * first tests feed a sequencer by hand and compare a log of what came out, with barriers run on
 * the spot. The last one joins the sequencer to a real packet queue and sends random changes
 * through both. It notes in a map what each sent change must still do, and the queue's and
 * sequencer's callbacks check that map before they strike entries off. Timers are faked, so
 * waiting takes no real time.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { SceneStateSignal, StreamCursor } from '../stream/protocol'
import type { DeliveryContext } from '../stream/updates-in-order'
import { presence } from '../testing/fake-actor'
import { seededRandom } from '../testing/story-fixtures'
import type { SceneSnapshot } from '../world/records'
import { createVisualPacketQueue } from './visual-packet-queue'
import { createSceneSnapshotSequencer } from './scene-snapshot-sequencer'
import type { PlaybackSegment, VisualPacket } from './packets'

/**
 * An empty `roleIds` makes a scene signal count for every viewer; a filled one must name the
 * viewer, or `onSceneState` ignores it.
 */
const context = (seq: number, roleIds: string[] = [], epoch = 'epoch-1'): DeliveryContext => ({
  cursor: { epoch, seq },
  tickMarker: `tick-${seq}`,
  route: { world_id: 'city', broadcast: false, role_ids: roleIds, scenes: ['street'] },
})
/**
 * The packet's own epoch differs from that of the context on purpose: the sequencer compares only
 * the context's cursor. Each actor gets one empty beat.
 */
const packet = (seq: number, actorIds: string[]): VisualPacket => ({
  epoch: 'packets',
  seq,
  tick_marker: `tick-${seq}`,
  playback: { kind: 'independent', tracks: Object.fromEntries(actorIds.map((id) => [id, [{}]])) },
})
const signal: SceneStateSignal = { world_id: 'city', scene: 'street' }
/**
 * `changes` is spread last, so a test can replace any field, such as the scene or the viewer's
 * presence.
 */
const snapshotAt = (seq: number, changes: Partial<SceneSnapshot> = {}): SceneSnapshot => ({
  world_id: 'city',
  scene: 'street',
  cursor: { epoch: 'epoch-1', seq },
  tick_marker: `tick-${seq}`,
  role_public_statuses: {},
  role_presences: { viewer: presence('street') },
  actors: {},
  ...changes,
})

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

/** Barriers run at once; `log` has the updates that were passed on. */
function open(fetchScene: () => Promise<SceneSnapshot>) {
  const log: string[] = []
  const sequencer = createSceneSnapshotSequencer({
    getRoleId: () => 'viewer',
    enqueueVisual: ({ seq }) => void log.push(`packet ${seq}`),
    enqueueBarrier: (_cursor, step) => void step(),
    applyFurniture: async (_update, { cursor }) => void log.push(`furniture ${cursor.seq}`),
    // Logged before the fetch runs, so a fetch that fails leaves its entry too.
    fetchScene: async () => {
      log.push('fetch')
      return fetchScene()
    },
    applyScene: async ({ cursor }) => void log.push(`scene ${cursor.seq}`),
    onFailure: (error) => void log.push(String(error)),
  })
  sequencer.reset({ epoch: 'epoch-1', seq: 5 })
  return { sequencer, log }
}

// Packet 5 is dropped because the baseline is already 5, and signal 9 because it names somebody
// else. Signal 10 starts the fetch, so 11, 12 and 13 are held. The snapshot's cursor moves the
// baseline to 11: packet 11 is dropped as contained, 12 and 13 follow in order.
test('updates after a scene change wait for the scene snapshot, and are dropped if it contains them', async () => {
  const { sequencer, log } = open(async () => snapshotAt(11))
  sequencer.onVisual(packet(5, ['a']), context(5))
  sequencer.onVisual(packet(6, ['a']), context(6))
  sequencer.onSceneState(signal, context(9, ['somebody-else']))
  sequencer.onSceneState(signal, context(10, ['viewer']))
  sequencer.onVisual(packet(11, ['a']), context(11))
  sequencer.onFurniture({ place_id: 'place:here', furniture: [] }, context(12))
  sequencer.onVisual(packet(13, ['a']), context(13))
  await vi.runAllTimersAsync()
  expect(log).toEqual(['packet 6', 'fetch', 'scene 11', 'furniture 12', 'packet 13'])
})

const NOT_COVERED = 'Error: scene snapshot does not cover requested transition'
test.each<[string, () => Promise<SceneSnapshot>, string]>([
  ['is older than the scene change', async () => snapshotAt(9), NOT_COVERED],
  ['is of another scene', async () => snapshotAt(10, { scene: 'home' }), NOT_COVERED],
  [
    'has the viewer in another scene',
    async () => snapshotAt(10, { role_presences: { viewer: presence('home') } }),
    NOT_COVERED,
  ],
  [
    'lacks the appliances of a place',
    async () => snapshotAt(10, { place_runtimes: [{ place_id: 'p' } as never] }),
    NOT_COVERED,
  ],
  ['fails to load', () => Promise.reject(new Error('offline')), 'Error: offline'],
])('a scene snapshot that %s stops all updates until the next world snapshot', async (_, fetchScene, failure) => {
  const { sequencer, log } = open(fetchScene)
  sequencer.onSceneState(signal, context(10))
  sequencer.onVisual(packet(11, ['a']), context(11))
  await vi.runAllTimersAsync()
  sequencer.onVisual(packet(12, ['a']), context(12))
  // Packet 11 was held and is lost with the failure; packet 12 is refused because the sequencer
  // takes nothing until it is reset.
  expect(log).toEqual(['fetch', failure])
  sequencer.reset({ epoch: 'epoch-1', seq: 12 })
  sequencer.onVisual(packet(13, ['a']), context(13))
  expect(log).toEqual(['fetch', failure, 'packet 13'])
})

test('an update from another epoch is a failure, and so are too many waiting updates', () => {
  // This fetch never settles, so everything after the scene signal stays held.
  const { sequencer, log } = open(() => new Promise(() => {}))
  sequencer.onVisual(packet(6, ['a']), context(6, [], 'epoch-2'))
  sequencer.reset({ epoch: 'epoch-1', seq: 5 })
  sequencer.onSceneState(signal, context(6))
  // Sends 7 to 263, which is 257 updates: 256 fit into the waiting list and the last one overflows
  // it.
  for (let seq = 7; seq < 7 + 257; seq++) sequencer.onVisual(packet(seq, ['a']), context(seq))
  expect(log).toEqual([
    'Error: scene snapshot epoch changed',
    'fetch',
    'Error: scene snapshot pending updates overflow',
  ])
})

const actorsOf = (segment: PlaybackSegment) => (segment.kind === 'group' ? segment.participants : [segment.actorId])

/** Sends random changes through sequencer and lanes, and checks at every step that nothing overtakes anything. */
async function runCity(seed: number): Promise<void> {
  const random = seededRandom(seed)
  const below = (limit: number) => Math.floor(random() * limit)
  const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, below(ms)))
  const expected = new Map<number, string[]>() // by seq: who must still play, or 'step' or 'scene'
  const begun = new Set<number>()
  const failed = new Set<PlaybackSegment>() // each fails once at most, in its play or its commit
  const faults: string[] = [] // collected, as the queue would catch errors thrown in the handlers below
  let seq = 0

  const check = (isRight: boolean, fault: string) => {
    if (!isRight) faults.push(fault)
  }
  // Strictly earlier, so a segment's own entry never counts against it.
  const earlier = (limit: number, who: string) =>
    [...expected].some(([other, waiting]) => other < limit && waiting.includes(who))
  // With `a` and `b` waiting at 7, finishing `a` leaves `b`, and finishing `b` removes the entry.
  // An entry that a restart has already cleared is no problem.
  const finish = (at: number, who: string) => {
    const waiting = expected.get(at)?.filter((other) => other !== who) ?? []
    if (waiting.length > 0) expected.set(at, waiting)
    else expected.delete(at)
  }
  const fail = (segment: PlaybackSegment) => {
    failed.add(segment)
    throw new Error('no path')
  }
  const play = async (segment: PlaybackSegment) => {
    begun.add(segment.packetSeq)
    // Checked before the pause, while the map still shows what was open at the start. Different
    // actors may overlap, so another actor's earlier entry is no fault.
    check(!earlier(segment.packetSeq, 'step'), `${segment.packetSeq} overtook a step`)
    for (const id of actorsOf(segment))
      check(!earlier(segment.packetSeq, id), `${id} overtook itself at ${segment.packetSeq}`)
    await pause(40)
    if (random() < 0.1) fail(segment)
    return { status: 'played' as const }
  }
  const commit = async (segment: PlaybackSegment) => {
    // A failing commit strikes nothing off, so the entry stays until a later commit, a scene
    // snapshot or a restart removes it.
    if (segment.kind === 'independent' && !failed.has(segment) && random() < 0.1) fail(segment)
    for (const id of actorsOf(segment)) finish(segment.packetSeq, id)
  }
  // Looks both ways: nothing earlier may still be open, and nothing later may have begun to play.
  const step = (at: number) => {
    check(
      [...expected.keys()].every((other) => other >= at),
      `step ${at} overtook something`,
    )
    check(
      [...begun].every((other) => other < at),
      `something overtook step ${at}`,
    )
    finish(at, 'step')
  }
  // Stands in for loading the world again: everything up to `seq` counts as contained, so nothing
  // sent so far is expected any more. As the sequencer's `onFailure` it also ends the refusal of
  // updates, since `reset` clears the failed state.
  const restart = () => {
    const cursor: StreamCursor = { epoch: 'epoch-1', seq }
    expected.clear()
    begun.clear()
    sequencer.reset(cursor)
    queue.hardReset({})
  }

  const queue = createVisualPacketQueue({
    playSegment: play,
    playGroup: play,
    commitSegment: commit,
    commitGroup: commit,
    onRoleIntros: () => {},
    onActorIntros: () => {},
    onPlaybackFailed: () => {},
    onPlaybackSkipped: () => {},
    onBarrierFailed: restart,
    onBacklogOverflow: restart,
    shouldDrainPriorPackets: (segment) => segment.kind === 'independent' && segment.actorId === 'viewer',
  })
  const sequencer = createSceneSnapshotSequencer({
    getRoleId: () => 'viewer',
    enqueueVisual: (packet, { cursor }) => queue.enqueueRealtimePacket(packet, cursor),
    enqueueBarrier: queue.enqueueOrderedBarrier,
    applyFurniture: async (_update, { cursor }) => step(cursor.seq),
    fetchScene: async (_request, cursor) => {
      await pause(80)
      if (random() < 0.1) throw new Error('offline')
      // Up to two updates ahead of the signal, but never ahead of what was sent. For a signal at
      // 10 with 11 sent last, a draw of 2 gives 11, not 12.
      return snapshotAt(Math.min(seq, cursor.seq + below(3)))
    },
    applyScene: async ({ cursor }) => {
      // The snapshot contains everything up to its cursor, so earlier packets are not played any more.
      const signals = [...expected].filter(([, waiting]) => waiting.includes('scene')).map(([at]) => at)
      // The snapshot's cursor may lie past its signal, so the signal is looked up. Later signals
      // may already be waiting behind it, hence the smallest.
      const at = Math.min(...signals)
      check(
        [...expected.keys()].every((other) => other >= at),
        `scene ${at} overtook something`,
      )
      for (const other of expected.keys()) if (other <= cursor.seq) expected.delete(other)
      // Updates that arrive during this pause must still be held, as the fetch counts as open
      // until `applyScene` is done.
      await pause(20)
    },
    onFailure: restart,
  })

  // Must come after both constants exist, because `restart` uses the queue and the sequencer.
  restart()
  for (let change = 0; change < 60; change++) {
    // Of the draws, 10% pause, 15% resume, 2% restart, 8% send furniture, 7% a scene signal and
    // 58% a visual packet.
    const kind = random()
    if (kind < 0.1) queue.pausePlayback()
    else if (kind < 0.25) queue.resumePlayback()
    else if (kind < 0.27) restart()
    else {
      seq++
      const cast = ['a', 'b', 'c', 'viewer'].filter(() => random() < 0.5)
      const isGroup = cast.length > 1 && random() < 0.4
      if (kind < 0.35) {
        // Noted before sending, here and below, since the handlers may run, or restart everything,
        // within the call.
        expected.set(seq, ['step'])
        sequencer.onFurniture({ place_id: 'place:here', furniture: [] }, context(seq))
      } else if (kind < 0.42) {
        expected.set(seq, ['scene'])
        sequencer.onSceneState(signal, context(seq))
      } else {
        // A packet without actors is still sent, but nobody has to play it.
        if (cast.length > 0) expected.set(seq, cast)
        const sent = packet(seq, cast)
        const tracks = Object.fromEntries(cast.map((id) => [id, {}]))
        if (isGroup) sent.playback = { kind: 'group', participants: cast, steps: [{ tracks }] }
        sequencer.onVisual(sent, context(seq))
      }
    }
    // Often shorter than a play or a fetch, so new changes arrive while earlier ones are under
    // way.
    await vi.advanceTimersByTimeAsync(below(60))
  }
  // The last draw may have left playback paused, and then the entries could not run out.
  queue.resumePlayback()
  await vi.runAllTimersAsync()
  expect(faults, `seed ${seed}`).toEqual([])
  expect([...expected], `seed ${seed}: left behind`).toEqual([])
  expect(queue.backlogStats().pending, `seed ${seed}`).toBe(0)
  expect(['a', 'b', 'c', 'viewer'].filter(queue.isLaneBusyFor), `seed ${seed}: stuck`).toEqual([])
}

test('random updates, pauses and failures never block playback or change its order', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  // The seed stands in each failure message, so a failing run can be found again; `RUNS` sets how
  // many seeds are tried.
  for (let seed = 1; seed <= Number(process.env.RUNS ?? 150); seed++) await runCity(seed)
})
