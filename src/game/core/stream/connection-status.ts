import { shallowReactive } from 'vue'
import { setRealtimeContext } from '@/app/telemetry/crash-reports'
import type { Disruption } from './connection-failure'
import { createDisruptionNotice } from './disruption-notice'

type RealtimeStatus =
  | 'idle'
  | 'initializing'
  | 'connecting'
  | 'connected'
  | 'stale' // what we hold can no longer be trusted
  | 'resyncing'
  | 'disconnected' // the connection is coming back by itself
  | 'fatal' // nothing comes back by itself

export type SnapshotReason = 'sse-connected' | 'sse-resync' | 'http-foreground-fallback'

interface RealtimeDebugState {
  status: RealtimeStatus
  lastSnapshotReason: SnapshotReason | null
  lastResyncAtMs: number | null // on the page's monotonic clock
  lastError: string | null
  disruptionNotice: Disruption | null // what the player is told
}

export type RealtimeStatusBoard = ReturnType<typeof createRealtimeStatusBoard>

/** How the live connection is, for the player, for reports and for whoever brings it back. */
export function createRealtimeStatusBoard(isVisible: () => boolean) {
  const state = shallowReactive<RealtimeDebugState>({
    status: 'idle',
    lastSnapshotReason: null,
    lastResyncAtMs: null,
    lastError: null,
    disruptionNotice: null,
  })
  const notice = createDisruptionNotice({
    isVisible,
    shown: () => state.disruptionNotice,
    show: (kind) => (state.disruptionNotice = kind),
  })

  return {
    state,
    notice,

    /** Without an error, the last one stays. */
    setStatus(status: RealtimeStatus, error?: string | null): void {
      state.status = status
      if (error !== undefined) state.lastError = error
      if (status === 'connected' || status === 'fatal') notice.clear()
      const context = { status, last_error: state.lastError, last_snapshot_reason: state.lastSnapshotReason }
      setRealtimeContext(context, `status → ${status}`)
    },

    reset(): void {
      notice.clear()
      Object.assign(state, { status: 'idle', lastSnapshotReason: null, lastResyncAtMs: null, lastError: null })
    },
  }
}
