import { getWorldState } from '@/app/api/game-state'
import type { ViewerStory } from '../../story/viewer-story'
import type { SnapshotReason } from '../../stream/connection-status'
import { createRealtimeLifecycleWatcher } from '../../stream/lifecycle-watcher'
import type { LogDelta, StatePartUpdate, StreamCursor } from '../../stream/protocol'
import { createRealtimeEnvelopeConsumer } from '../../stream/updates-in-order'
import { createRealtimeSession } from '../../stream/realtime-session'
import type { RolePublicStatuses } from '../../world/public-statuses'
import type { RolePhoneState } from '../../world/records'
import { checkWorldSnapshot } from '../../world/snapshot-check'
import type { WorldSnapshotState } from '../../world/world-snapshot-state'
import { countHardReset, countPacket, countReconnect, countResync } from './health-counters'
import type { ScenePlayback } from './scene-playback'
import { takeOverWorld } from './take-over-world'
import type { TrackWorldEvent } from './usage-events'
import { createVersionWatch } from './version-watch'

interface LiveConnectionOptions {
  getWorldId(): string | null
  getRoleId(): string | null
  world: WorldSnapshotState
  statuses: RolePublicStatuses
  playback: ScenePlayback
  story: ViewerStory
  checkPhone(phone: RolePhoneState): void
  onStoryEntries(delta: LogDelta): void
  /** Called after a snapshot was applied. `isNewEpoch`: the backend has restarted since the last snapshot. */
  onSnapshot(isNewEpoch: boolean): void
  setError(message: string | null): void
  track: TrackWorldEvent
}

const LOG_TRIGGERS = {
  'sse-connected': 'snapshot_sse_connected',
  'sse-resync': 'snapshot_sse_resync',
  'http-foreground-fallback': 'snapshot_http_foreground_fallback',
} as const satisfies Record<SnapshotReason, string>

/** Updates the world copy from the event stream, and fetches the whole world again if the copy may be wrong. */
export function createLiveConnection(options: LiveConnectionOptions) {
  const { getWorldId, getRoleId, world, statuses, playback, story, track } = options
  let epoch: string | null = null // from the last snapshot; it changes when the backend restarts

  const lifecycle = createRealtimeLifecycleWatcher({
    markTransportStale: () => session.markTransportStale(),
    resyncForeground: (trigger) => void session.resyncForeground(trigger),
  })

  const session = createRealtimeSession({
    getWorldId,
    getRoleId,
    isProducerPaused: () => world.views.isPaused.value,
    isVisible: lifecycle.isVisible,
    restoreSnapshot,
    consumeUpdate: (data) => void consumer.consumeEnvelope(data),
    onRealtimeReconnect: countReconnect,
    refreshAfterSnapshotRestore: (roleId, reason) => story.refreshLogsAfterSnapshot(roleId, LOG_TRIGGERS[reason]),
    fetchWorldSnapshot: getWorldState,
    onForegroundRecovery({ trigger, outcome, snapshotSource, durationMs, errorStage }) {
      if (outcome === 'sse-snapshot') return
      track('realtime.foreground_recovery', {
        trigger,
        outcome,
        snapshot_source: snapshotSource,
        duration_ms: durationMs,
        error_stage: errorStage,
      })
    },
    onAppVersionStale: () => void version.noteStale(),
    setError: options.setError,
  })
  const version = createVersionWatch(session.failFatal)

  const consumer = createRealtimeEnvelopeConsumer({
    getWorldId,
    onHardResync: (error) => requestHardResync('delivery-chain-invalid', error),
    onState: (update, { cursor }) => landState(update, cursor),
    // These three go through `scene-snapshot-sequencer.ts`, which keeps them waiting while a scene's state is fetched.
    onFurniture: playback.sceneUpdates.onFurniture,
    onVisual(packet, context) {
      countPacket()
      playback.sceneUpdates.onVisual(packet, context)
    },
    onSceneState: playback.sceneUpdates.onSceneState,
    onClock: world.applyClock,
    onLogDelta(delta) {
      story.handleDelta(delta)
      options.onStoryEntries(delta)
    },
    onLogCatchUp: story.recoverRoleLogs,
  })

  /** Applies an update at once. So a status badge may change while the scene still plays earlier beats. */
  function landState(update: StatePartUpdate, cursor: StreamCursor): void {
    if (update.part === 'role_public_status') {
      if (update.payload) statuses.replace(update.key, update.payload, cursor)
      else statuses.remove(update.key, cursor)
      return
    }
    world.applyStateUpdate(update, cursor)
    if (update.part === 'role_phone' && update.payload) options.checkPhone(update.payload)
  }

  function restoreSnapshot(snapshot: unknown, reason: SnapshotReason): void {
    checkWorldSnapshot(snapshot, getRoleId())
    countHardReset(reason)
    takeOverWorld(snapshot, { ...options, consumer })
    version.reset()
    options.setError(null)
    options.onSnapshot(epoch !== null && epoch !== snapshot.cursor.epoch)
    epoch = snapshot.cursor.epoch
  }

  /** Fetches the world again after an inconsistency. The old copy stays on screen until the new snapshot arrives. */
  function requestHardResync(reason: string, error?: unknown): void {
    countResync()
    playback.sceneUpdates.reset()
    consumer.awaitSnapshot()
    console.warn(`实时状态需要重新同步: ${reason}`, error ?? '')
    track('realtime.cursor_resync', { reason })
    session.repair(reason)
  }

  return {
    session,
    requestHardResync,
    appVersionOutdated: version.appVersionOutdated,
    start: lifecycle.start,
    stop(): void {
      lifecycle.stop()
      session.reset()
      version.reset()
      consumer.clearBaseline()
      epoch = null
    },
  }
}
