/**
 * The queue of visual packets. Each actor has a lane, which plays its segments one after another; all lanes run at the
 * same time. A group plays when the lanes of all its actors have reached it. A barrier runs a step exactly between two
 * packets. After each segment, the client's copy of the world is updated, even if the animation was skipped or failed.
 */
import { computed, readonly, shallowRef } from 'vue'
import { messageOf } from '../stream/connection-failure'
import type { StreamCursor } from '../stream/protocol'
import {
  buildGroupSegment,
  buildIndependentSegments,
  type ActorIntro,
  type GroupSegment,
  type IndependentSegment,
  type PlaybackSegment,
  type RoleIntro,
  type VisualPacket,
} from './packets'
import type { PlaybackResult } from './stage'

const MOST_PENDING = 256

export interface VisualPacketQueueOptions {
  playSegment(segment: IndependentSegment): Promise<PlaybackResult>
  commitSegment(segment: IndependentSegment): Promise<void>
  playGroup(segment: GroupSegment): Promise<PlaybackResult>
  commitGroup(segment: GroupSegment): Promise<void>
  onRoleIntros(intros: Record<string, RoleIntro>): Promise<void> | void
  onActorIntros(intros: Record<string, ActorIntro>): void
  onPlaybackFailed(message: string, error: unknown): void
  /** Called only for skips that should not happen. */
  onPlaybackSkipped(segment: PlaybackSegment, result: PlaybackResult): void
  onBarrierFailed(error: unknown): void
  onBacklogOverflow(pending: number, most: number): void
  onPacketCommitted?(seq: number): void
  onLaneIdle?(actorId: string): void
  /** Whether the segment must wait until all earlier packets are over. Used when the viewer goes to another scene. */
  shouldDrainPriorPackets?(segment: PlaybackSegment): boolean
}

/** Everything that waits or plays. Clearing the queue replaces this object; loops that hold the old one then stop. */
interface Work {
  lanes: Map<string, LaneItem[]>
  draining: Set<string>
  packets: Set<PacketWork>
  barriers: Set<OrderedWork>
}

interface OrderedWork {
  seq: number
  receivedAtMs: number
  over: Signal
}

interface PacketWork extends OrderedWork {
  remaining: number // lane items that are not over yet
  arrived: Set<string> // for a group: the actors whose lanes have reached this packet
  groupOver: Signal
}

interface LaneItem {
  packet: PacketWork
  segment: PlaybackSegment
}

interface Signal {
  given: Promise<void>
  give(): void
}

const newWork = (): Work => ({ lanes: new Map(), draining: new Set(), packets: new Set(), barriers: new Set() })

export function createVisualPacketQueue(options: VisualPacketQueueOptions) {
  const lastCursor = shallowRef<StreamCursor | null>(null)
  const justHardReset = shallowRef(false) // true until the scene shows the new snapshot
  const hardResetRevision = shallowRef(0)
  let work = newWork()
  let isPaused = false
  let isOverflown = false // packets and barriers are ignored until the next snapshot
  let tickFloor: string | null = null // the last snapshot contains everything up to this tick

  function enqueueRealtimePacket(packet: VisualPacket, cursor: StreamCursor): void {
    const last = lastCursor.value
    if (isOverflown || (last?.epoch === cursor.epoch && cursor.seq <= last.seq)) return
    lastCursor.value = { ...cursor }
    if (tickFloor !== null && packet.tick_marker <= tickFloor) return

    const receivedAtMs = Date.now()
    const items = laneItems(packet, cursor, receivedAtMs)
    if (!admit(items.length)) return
    const mine = work
    const packetWork: PacketWork = {
      seq: cursor.seq,
      receivedAtMs,
      over: createSignal(),
      remaining: items.length,
      arrived: new Set(),
      groupOver: createSignal(),
    }
    mine.packets.add(packetWork)
    if (items.length === 0) finishPacket(packetWork)
    for (const [actorId, segment] of items) {
      const lane = mine.lanes.get(actorId)
      if (lane) lane.push({ packet: packetWork, segment })
      else mine.lanes.set(actorId, [{ packet: packetWork, segment }])
      startLane(actorId)
    }
  }

  /** Runs a step after all earlier packets and barriers, and before all later ones. It may run during a pause. */
  function enqueueOrderedBarrier(cursor: StreamCursor, step: () => Promise<void>): void {
    if (!admit(1)) return
    const barrier: OrderedWork = { seq: cursor.seq, receivedAtMs: Date.now(), over: createSignal() }
    work.barriers.add(barrier)
    void runBarrier(barrier, step)
  }

  async function runBarrier(barrier: OrderedWork, step: () => Promise<void>): Promise<void> {
    const mine = work
    await allBefore(mine.packets, barrier.seq)
    await allBefore(mine.barriers, barrier.seq)
    try {
      if (work === mine) await step()
    } catch (error) {
      if (work === mine) tell(() => options.onBarrierFailed(error))
    }
    mine.barriers.delete(barrier)
    barrier.over.give()
  }

  function pendingCount(): number {
    let count = work.barriers.size
    for (const { remaining } of work.packets) count += remaining
    return count
  }

  function admit(count: number): boolean {
    if (isOverflown) return false
    const pending = pendingCount() + count
    if (pending <= MOST_PENDING) return true
    isOverflown = true
    clear()
    tell(() => options.onBacklogOverflow(pending, MOST_PENDING))
    return false
  }

  function startLane(actorId: string): void {
    const mine = work
    if (isPaused || mine.draining.has(actorId) || !hasPendingWorkFor(actorId)) return
    mine.draining.add(actorId)
    void drainLane(actorId, mine).then(() => {
      if (work !== mine) return
      mine.draining.delete(actorId)
      if (hasPendingWorkFor(actorId)) startLane(actorId)
      else {
        mine.lanes.delete(actorId)
        tell(() => options.onLaneIdle?.(actorId))
      }
    })
  }

  async function drainLane(actorId: string, mine: Work): Promise<void> {
    const lane = mine.lanes.get(actorId) ?? []
    for (let item = lane[0]; item; item = lane[0]) {
      const { packet, segment } = item
      await allBefore(mine.barriers, packet.seq)
      if (options.shouldDrainPriorPackets?.(segment)) await allBefore(mine.packets, packet.seq)
      if (work !== mine || isPaused) return
      lane.shift()
      await (segment.kind === 'group' ? meet(segment, packet, actorId, mine) : playAlone(segment, mine))
      if (work !== mine) return
      packet.remaining--
      if (packet.remaining === 0) finishPacket(packet)
    }
  }

  function finishPacket(packet: PacketWork): void {
    work.packets.delete(packet)
    packet.over.give()
    tell(() => options.onPacketCommitted?.(packet.seq))
  }

  async function playAlone(segment: IndependentSegment, mine: Work): Promise<void> {
    try {
      await introduce(segment)
      if (work !== mine) return
      if (segment.beats.length > 0 || segment.endState) {
        noteResult(segment, await options.playSegment(segment), mine)
        if (work !== mine) return
      }
      await options.commitSegment(segment)
    } catch (error) {
      if (work !== mine) return
      fail(error)
      try {
        await options.commitSegment(segment) // updates the client's copy of the world even if the playback failed
      } catch (error) {
        if (work === mine) console.warn('[visual-queue] 段降级落地失败', segment.actorId, error)
      }
    }
  }

  /** Called by each participant's lane. The last call plays the group; the earlier calls wait until it is over. */
  async function meet(segment: GroupSegment, packet: PacketWork, actorId: string, mine: Work): Promise<void> {
    packet.arrived.add(actorId)
    if (packet.arrived.size === segment.participants.length) {
      await playTogether(segment, mine)
      packet.groupOver.give()
    }
    await packet.groupOver.given
  }

  async function playTogether(segment: GroupSegment, mine: Work): Promise<void> {
    let failure: unknown
    try {
      await introduce(segment)
      if (work !== mine) return
      noteResult(segment, await options.playGroup(segment), mine)
      if (work !== mine) return
    } catch (error) {
      if (work !== mine) return
      failure = error
      fail(error)
    }
    try {
      await options.commitGroup(segment)
    } catch (error) {
      if (work === mine && error !== failure) fail(error)
    }
  }

  function introduce({ roleIntros, actorIntros }: PlaybackSegment): Promise<unknown> | null {
    const steps: (() => unknown)[] = []
    if (Object.keys(roleIntros).length > 0) steps.push(() => options.onRoleIntros(roleIntros))
    if (Object.keys(actorIntros).length > 0) steps.push(() => options.onActorIntros(actorIntros))
    return steps.length > 0 ? Promise.all(steps.map(async (step) => step())) : null
  }

  function noteResult(segment: PlaybackSegment, result: PlaybackResult, mine: Work): void {
    if (work !== mine || result.status !== 'skipped' || !result.unexpected) return
    tell(() => options.onPlaybackSkipped(segment, result))
  }

  function fail(error: unknown): void {
    tell(() => options.onPlaybackFailed(messageOf(error), error))
  }

  /** Drops everything that waits or plays, and resolves all signals, so that no caller waits forever. */
  function clear(): void {
    const old = work
    work = newWork()
    for (const packet of old.packets) {
      packet.over.give()
      packet.groupOver.give()
    }
    for (const barrier of old.barriers) barrier.over.give()
  }

  function startOver(): void {
    clear()
    isOverflown = false
    lastCursor.value = null
  }

  function hardReset(snapshot: { tick_marker?: string }): void {
    startOver()
    tickFloor = snapshot.tick_marker ?? tickFloor
    justHardReset.value = true
    hardResetRevision.value++
  }

  function reset(): void {
    startOver()
    tickFloor = null
    justHardReset.value = false
  }

  function resumePlayback(): void {
    if (!isPaused) return
    isPaused = false
    for (const actorId of work.lanes.keys()) startLane(actorId)
  }

  function pausePlayback(): void {
    isPaused = true
  }

  const hasPendingWorkFor = (actorId: string): boolean => Boolean(work.lanes.get(actorId)?.length)

  return {
    lastPacketSeq: computed(() => lastCursor.value?.seq ?? null),
    justHardReset: readonly(justHardReset),
    hardResetRevision: readonly(hardResetRevision),
    enqueueRealtimePacket,
    enqueueOrderedBarrier,
    hardReset,
    reset,
    resumePlayback,
    pausePlayback,
    isLaneBusyFor: (actorId: string): boolean => work.draining.has(actorId) || hasPendingWorkFor(actorId),
    backlogStats() {
      const times = [...work.packets, ...work.barriers].map(({ receivedAtMs }) => receivedAtMs)
      return { pending: pendingCount(), oldestAgeMs: times.length > 0 ? Date.now() - Math.min(...times) : 0 }
    },
    clearJustHardReset(): void {
      justHardReset.value = false
    },
  }
}

function laneItems(packet: VisualPacket, cursor: StreamCursor, receivedAtMs: number): [string, PlaybackSegment][] {
  const { playback } = packet
  if (playback?.kind === 'group') {
    const segment = buildGroupSegment(packet, playback, cursor, receivedAtMs)
    return segment.participants.map((actorId) => [actorId, segment])
  }
  const kind: string = playback?.kind ?? 'independent'
  if (kind !== 'independent') throw new Error(`未知 visual packet playback.kind: ${kind}`)
  return buildIndependentSegments(packet, cursor, receivedAtMs).map((segment) => [segment.actorId, segment])
}

async function allBefore(works: Iterable<OrderedWork>, seq: number): Promise<void> {
  for (const other of works) if (other.seq < seq) await other.over.given
}

function createSignal(): Signal {
  let give!: () => void
  const given = new Promise<void>((resolve) => {
    give = resolve
  })
  return { given, give }
}

/** Calls a listener and only logs its errors, so that they can't block a lane. */
function tell(call: () => void): void {
  try {
    call()
  } catch (error) {
    console.warn('[visual-queue] 回调失败', error)
  }
}
