/** Counters for the developers' health display, since the page was loaded. */
import { shallowReactive } from 'vue'

export const realtimeDebugCounters = shallowReactive({
  reconnects: 0,
  lastReconnectAt: 0, // from `Date.now()`, 0 for never, like every field that ends in `At`
  seqGaps: 0, // counts calls of `requestHardResync`
  lastSeqGapAt: 0,
  hardResets: 0, // counts snapshots of the world
  lastHardResetAt: 0,
  lastHardResetReason: '',
  playbackFailures: 0,
  lastPlaybackFailureAt: 0,
  lastPlaybackFailureMsg: '',
  packets: 0,
  lastPacketAt: 0,
  invisibleRoles: [] as readonly string[], // names of residents that should be visible, but aren't
})

export function countReconnect(): void {
  realtimeDebugCounters.reconnects++
  realtimeDebugCounters.lastReconnectAt = Date.now()
}

export function countResync(): void {
  realtimeDebugCounters.seqGaps++
  realtimeDebugCounters.lastSeqGapAt = Date.now()
}

export function countHardReset(reason: string): void {
  realtimeDebugCounters.hardResets++
  realtimeDebugCounters.lastHardResetAt = Date.now()
  realtimeDebugCounters.lastHardResetReason = reason
}

export function countPlaybackFailure(message: string): void {
  realtimeDebugCounters.playbackFailures++
  realtimeDebugCounters.lastPlaybackFailureAt = Date.now()
  realtimeDebugCounters.lastPlaybackFailureMsg = message
}

export function countPacket(): void {
  realtimeDebugCounters.packets++
  realtimeDebugCounters.lastPacketAt = Date.now()
}

export function setInvisibleRoles(names: readonly string[]): void {
  realtimeDebugCounters.invisibleRoles = names
}

export const isRecentTimestamp = (time: number, windowMs = 60_000): boolean => time > 0 && Date.now() - time < windowMs
