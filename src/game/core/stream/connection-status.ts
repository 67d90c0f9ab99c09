import { shallowReactive } from 'vue'
import { setRealtimeContext } from '@/app/telemetry/crash-reports'
import type { Disruption } from './connection-failure'
import { createDisruptionNotice } from './disruption-notice'

type RealtimeStatus =
  | 'idle'
  | 'initializing'
  | 'connecting'
  | 'connected'
  | 'stale' // our copy of the world may be out of date
  | 'resyncing'
  | 'disconnected' // the connection is being retried, unless the player is signed out
  | 'fatal' // the connection has given up until the page is shown again, or the network returns

export type SnapshotReason = 'sse-connected' | 'sse-resync' | 'http-foreground-fallback'

interface RealtimeDebugState {
  status: RealtimeStatus
  lastSnapshotReason: SnapshotReason | null
  lastResyncAtMs: number | null // from `performance.now()`
  lastError: string | null
  disruptionNotice: Disruption | null // the cause that the notice names
}

export type RealtimeStatusBoard = ReturnType<typeof createRealtimeStatusBoard>

/** The status of the live connection, for the player's notice, crash reports and the recovery. */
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
