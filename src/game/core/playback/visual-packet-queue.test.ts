import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { StreamCursor } from '../stream/protocol'
import { createVisualPacketQueue, type VisualPacketQueueOptions } from './visual-packet-queue'
import type { Beat } from './beats'
import type { PlaybackSegment, VisualPacket } from './packets'

const cursor = (seq: number): StreamCursor => ({ epoch: 'epoch-1', seq })
const walk: Beat = { body: { action: 'idle' } }

/** A packet in which each of the actors plays a beat. With `together`, they play as a group. */
const packet = (seq: number, actorIds: string[], together = false): VisualPacket => {
  const tracks = Object.fromEntries(actorIds.map((id) => [id, walk]))
  return {
    epoch: 'packets',
    seq,
    tick_marker: `tick-${String(seq).padStart(4, '0')}`,
    playback: together
      ? { kind: 'group', participants: actorIds, steps: [{ tracks }] }
      : { kind: 'independent', tracks: Object.fromEntries(actorIds.map((id) => [id, [walk]])) },
  }
}

const nameOf = (segment: PlaybackSegment) =>
  `${segment.kind === 'group' ? segment.participants.join('+') : segment.actorId}@${segment.packetSeq}`

/** A queue in which a segment plays for as many ms as `lasts` returns; `log` records all that happens. */
function open(lasts: (name: string) => number = () => 10, options: Partial<VisualPacketQueueOptions> = {}) {
  const log: string[] = []
  const play = async (segment: PlaybackSegment) => {
    log.push(`play ${nameOf(segment)}`)
    await new Promise((resolve) => setTimeout(resolve, lasts(nameOf(segment))))
    return { status: 'played' as const }
  }
  const commit = async (segment: PlaybackSegment) => void log.push(`commit ${nameOf(segment)}`)
  const queue = createVisualPacketQueue({
    playSegment: play,
    playGroup: play,
    commitSegment: commit,
    commitGroup: commit,
    onRoleIntros: () => {},
    onActorIntros: () => {},
    onPlaybackFailed: (message) => log.push(`failed ${message}`),
    onPlaybackSkipped: (segment) => log.push(`skipped ${nameOf(segment)}`),
    onBarrierFailed: () => log.push('barrier failed'),
    onBacklogOverflow: (pending, most) => log.push(`overflow ${pending}/${most}`),
    onPacketCommitted: (seq) => log.push(`over ${seq}`),
    ...options,
  })
  const send = (seq: number, actorIds: string[], together = false) =>
    queue.enqueueRealtimePacket(packet(seq, actorIds, together), cursor(seq))
  const barrier = (seq: number) => queue.enqueueOrderedBarrier(cursor(seq), async () => void log.push(`barrier ${seq}`))
  return { queue, log, send, barrier }
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})
afterEach(() => vi.useRealTimers())

test('actors play their segments in parallel, each in order; a group segment waits until all its actors are free', async () => {
  const idle: string[] = []
  const onLaneIdle = (id: string) => void idle.push(id)
  const { log, send } = open((name) => (name === 'a@1' ? 50 : 10), { onLaneIdle })
  send(1, ['a', 'b'])
  send(2, ['a', 'b'], true)
  send(3, ['b'])
  await vi.runAllTimersAsync()
  expect(log).toEqual([
    'play a@1',
    'play b@1',
    'commit b@1',
    'commit a@1',
    'over 1',
    'play a+b@2',
    'commit a+b@2',
    'over 2',
    'play b@3',
    'commit b@3',
    'over 3',
  ])
  expect(idle).toEqual(['a', 'b'])
})

test('a barrier runs after everything before it and before everything after it', async () => {
  const { queue, log, send, barrier } = open()
  queue.pausePlayback()
  barrier(1)
  send(2, ['a'])
  barrier(3)
  send(4, ['b'])
  await vi.runAllTimersAsync()
  expect(log).toEqual(['barrier 1']) // packet 2 is paused, so barrier 3 waits for it
  queue.resumePlayback()
  await vi.runAllTimersAsync()
  expect(log.filter((line) => !line.startsWith('over'))).toEqual([
    'barrier 1',
    'play a@2',
    'commit a@2',
    'barrier 3',
    'play b@4',
    'commit b@4',
  ])
})

test("the viewer's change of scene waits until all earlier segments are done", async () => {
  const { log, send } = open((name) => (name === 'a@1' ? 500 : 10), {
    shouldDrainPriorPackets: (segment) => segment.kind === 'independent' && segment.actorId === 'viewer',
  })
  send(1, ['a'])
  send(2, ['b'])
  send(3, ['viewer'])
  await vi.runAllTimersAsync()
  expect(log.indexOf('play viewer@3')).toBeGreaterThan(log.indexOf('commit a@1'))
})

test('a segment that fails to play is committed anyway, and reported once', async () => {
  const playSegment = vi.fn().mockRejectedValueOnce(new Error('no path'))
  playSegment.mockResolvedValue({ status: 'skipped', reason: 'player_unavailable', unexpected: false })
  const { log, send } = open(undefined, { playSegment, playGroup: () => Promise.reject(new Error('no partner')) })
  send(1, ['a'])
  await vi.runAllTimersAsync()
  expect(log).toEqual(['failed no path', 'commit a@1', 'over 1'])
  send(2, ['a'])
  await vi.runAllTimersAsync()
  expect(log.slice(3)).toEqual(['commit a@2', 'over 2'])
  send(3, ['a', 'b'], true)
  await vi.runAllTimersAsync()
  expect(log.slice(5)).toEqual(['failed no partner', 'commit a+b@3', 'over 3'])
})

const fail = () => {
  throw new Error('listener')
}

test("callbacks that throw don't block the queue", async () => {
  const { queue, log, send } = open(undefined, {
    playSegment: () => Promise.reject(new Error('no path')),
    onPlaybackFailed: fail,
    onPacketCommitted: fail,
    onLaneIdle: fail,
  })
  send(1, ['a'])
  send(2, ['a'])
  await vi.runAllTimersAsync()
  expect(log).toEqual(['commit a@1', 'commit a@2'])
  expect(queue.isLaneBusyFor('a')).toBe(false)
})

test('after a snapshot, only packets with a later tick are played', async () => {
  const { queue, log, send } = open()
  send(1, ['a'])
  send(1, ['a'])
  send(2, ['b', 'c'], true)
  await vi.advanceTimersByTimeAsync(5)
  queue.hardReset({ tick_marker: 'tick-0003' })
  for (const seq of [2, 3, 4]) send(seq, ['a'])
  await vi.runAllTimersAsync()
  expect(log).toEqual(['play a@1', 'play b+c@2', 'play a@4', 'commit a@4', 'over 4'])
  expect(queue.justHardReset.value).toBe(true)
})

test('a backlog over the limit is dropped, as are all packets until the next snapshot', async () => {
  const { queue, log, send } = open()
  for (let seq = 1; seq <= 128; seq++) send(seq, ['a', 'b'])
  expect(queue.backlogStats().pending).toBe(256)
  send(129, ['a'])
  send(130, ['a'])
  expect(log).toEqual(['overflow 257/256'])
  expect(queue.backlogStats()).toEqual({ pending: 0, oldestAgeMs: 0 })
  queue.hardReset({})
  send(131, [])
  expect(log).toEqual(['overflow 257/256', 'over 131'])
})
