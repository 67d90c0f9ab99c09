import { reportError } from '@/app/telemetry/crash-reports'
import { errorTemplate } from '@/app/telemetry/fingerprints'
import { createReportRateLimiter } from '@/app/telemetry/report-limit'
import { VisualActorMountError } from '../../playback/actor-mounts'
import { isTransitionBeat, type Beat } from '../../playback/beats'
import type { PlaybackSegment } from '../../playback/packets'
import type { PlaybackResult } from '../../playback/stage'
import { visualTransitionFailureContext } from '../../playback/viewer-transition'
import { countPlaybackFailure } from './health-counters'
import type { TrackWorldEvent } from './usage-events'

interface PlaybackReportsOptions {
  viewerScene(): string | null
  viewerId(): string | null
  worldId(): string | null
  canOperate(): boolean
  actorKind(actorId: string): string // "role" for residents, "unknown" if the client has no data on the actor
  justHardReset(): boolean
  lastResyncAtMs(): number | null
  track: TrackWorldEvent
}

const beatsOf = (segment: PlaybackSegment): Beat[] =>
  segment.kind === 'independent' ? segment.beats : segment.steps.flatMap(({ tracks }) => Object.values(tracks))

function actionOf(beat: Beat | undefined): string | null {
  if (!beat) return null
  if (isTransitionBeat(beat)) return 'transition'
  return beat.body?.action ?? (beat.dialogue ? 'dialogue' : beat.bubble ? 'bubble' : 'unknown')
}

export type PlaybackReports = ReturnType<typeof createPlaybackReports>

/** Reports animations that could not be played: failures as errors, unexpected skips as usage events. */
export function createPlaybackReports(options: PlaybackReportsOptions) {
  const skips = createReportRateLimiter()

  function circumstances() {
    const resyncedAt = options.lastResyncAtMs()
    return {
      visibility_state: document.visibilityState,
      just_hard_reset: options.justHardReset(),
      ms_since_foreground_resync: resyncedAt === null ? null : Math.round(performance.now() - resyncedAt),
    }
  }

  return {
    failed(message: string, error: unknown): void {
      countPlaybackFailure(message)
      const transition = visualTransitionFailureContext(error)
      const { ms_since_foreground_resync, ...around } = circumstances()
      reportError(error ?? new Error(message), {
        stage: 'visual_playback',
        errorClass: 'bug',
        fingerprint: ['visual-playback', errorTemplate(error ?? message)],
        tags: {
          mount_failure_reason: error instanceof VisualActorMountError ? error.mountFailureReason : null,
          scene: options.viewerScene(),
          from_scene: transition?.fromScene ?? null,
          to_scene: transition?.toScene ?? null,
          waiting_for: transition?.waitingFor ?? null,
          playback_kind: transition?.playbackKind ?? null,
        },
        extra: {
          message,
          ...around,
          ms_since_foreground_resync: transition?.msSinceForegroundResyncBeforeRecovery ?? ms_since_foreground_resync,
          scene_ready_complete: transition?.sceneReadyComplete ?? null,
          overlay_complete: transition?.overlayComplete ?? null,
          active_scene: transition?.activeScene ?? null,
          committed_scene: transition?.committedScene ?? null,
          packet_seq: transition?.packetSeq ?? null,
          playback_actor_id: transition?.playbackActorId ?? null,
          timeout_ms: transition?.timeoutMs ?? null,
        },
      })
    },

    skipped(segment: PlaybackSegment, result: PlaybackResult): void {
      const viewerId = options.viewerId()
      const actorIds = segment.kind === 'independent' ? [segment.actorId] : segment.participants
      const kinds = new Set(actorIds.map(options.actorKind))
      const beats = beatsOf(segment)
      const facts = {
        playback_kind: segment.kind === 'independent' ? 'segment' : 'group',
        skip_reason: 'reason' in result ? result.reason : null,
        actor_kind: kinds.size === 1 ? [...kinds][0] : 'mixed',
        body_action: actionOf(beats[0]),
        scene: options.viewerScene(),
        viewer_involved: viewerId !== null && actorIds.includes(viewerId),
      }
      if (!skips.shouldSend([options.worldId(), viewerId, ...Object.values(facts)].join(':'))) return
      options.track('visual.playback_skipped', {
        ...facts,
        beat_count: beats.length,
        packet_seq: segment.packetSeq,
        packet_age_ms: Math.max(0, Date.now() - segment.receivedAtMs),
        can_operate: options.canOperate(),
        ...circumstances(),
      })
    },

    reset: skips.reset,
  }
}
