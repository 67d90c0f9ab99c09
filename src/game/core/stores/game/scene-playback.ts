import { nextTick } from 'vue'
import { getSceneState } from '@/app/api/game-state'
import { createVisualPacketQueue } from '../../playback/visual-packet-queue'
import { leadsViewerAway } from '../../playback/viewer-transition'
import { createSceneSnapshotSequencer } from '../../playback/scene-snapshot-sequencer'
import type { PlaybackSegment } from '../../playback/packets'
import type { PlaybackResult, SegmentPlayer } from '../../playback/stage'
import type { VisualDelta } from '../../world/comings-and-goings'
import type { RolePublicStatuses } from '../../world/public-statuses'
import type { WorldSnapshotState } from '../../world/world-snapshot-state'
import type { PlaybackReports } from './playback-reports'

/** The result while no canvas is running: nothing is played, and only the world copy is updated. */
const UNPLAYED: PlaybackResult = { status: 'skipped', reason: 'player_unavailable', unexpected: false }

interface ScenePlaybackOptions {
  getRoleId(): string | null
  world: WorldSnapshotState
  statuses: RolePublicStatuses
  reports: PlaybackReports
  requestHardResync(reason: string, error?: unknown): void
}

export type ScenePlayback = ReturnType<typeof createScenePlayback>

/** Applies what happens in the viewer's scene to the world copy, and plays it on the canvas if one is running. */
export function createScenePlayback({ getRoleId, world, statuses, reports, requestHardResync }: ScenePlaybackOptions) {
  let segmentPlayer: SegmentPlayer | null = null

  /** Writes the actors' new states to the world copy. Removes the public status of residents who left the scene. */
  function commit(deltas: VisualDelta[], { packetEpoch, packetSeq }: PlaybackSegment): void {
    for (const roleId of world.commitActorVisualDeltas(deltas)) {
      if (roleId !== getRoleId()) statuses.remove(roleId, { epoch: packetEpoch, seq: packetSeq })
    }
  }

  const lanes = createVisualPacketQueue({
    playSegment: async (segment) => segmentPlayer?.playSegment(segment) ?? UNPLAYED,
    async commitSegment(segment) {
      const { actorId, endState, commitState, exit } = segment
      commit([{ actorId, endState, commitState, exit }], segment)
      await segmentPlayer?.commitSegment(segment)
    },
    playGroup: async (group) => segmentPlayer?.playGroup(group) ?? UNPLAYED,
    async commitGroup(group) {
      const { endStates, commitStates, exits } = group
      const deltas = group.participants.map((actorId) => ({
        actorId,
        endState: endStates[actorId] ?? null,
        commitState: commitStates[actorId] ?? null,
        exit: exits.has(actorId),
      }))
      commit(deltas, group)
      await segmentPlayer?.commitGroup(group)
    },
    async onRoleIntros(intros) {
      world.introduceRolePresences(intros)
      await segmentPlayer?.syncRoleMetadata?.(new Set(Object.keys(intros)))
    },
    onActorIntros: world.introduceActors,
    onLaneIdle: (actorId) => segmentPlayer?.onLaneIdle?.(actorId),
    onPlaybackFailed: reports.failed,
    onPlaybackSkipped: reports.skipped,
    onBarrierFailed: (error) => requestHardResync('scene-state-barrier-failed', error),
    onBacklogOverflow: (pending, most) => requestHardResync(`visual-backlog-overflow:${pending}:${most}`),
    shouldDrainPriorPackets: (segment) => leadsViewerAway(segment, getRoleId()),
  })

  const sceneUpdates = createSceneSnapshotSequencer({
    getRoleId,
    enqueueVisual: (packet, { cursor }) => lanes.enqueueRealtimePacket(packet, cursor),
    enqueueBarrier: lanes.enqueueOrderedBarrier,
    async applyFurniture(update, { cursor }) {
      world.applyFurnitureState(update, cursor)
      await nextTick()
    },
    async fetchScene({ world_id, scene }, cursor, signal) {
      const roleId = getRoleId()
      if (!roleId) throw new Error('scene snapshot 缺少 viewer role')
      return getSceneState(world_id, roleId, scene, cursor, signal)
    },
    async applyScene(snapshot) {
      const viewerId = getRoleId()
      if (!viewerId) throw new Error('scene snapshot 落地时缺少 viewer role')
      world.applySceneState(snapshot, snapshot.cursor)
      statuses.reconcileScene(snapshot.role_public_statuses, viewerId, snapshot.cursor)
      await segmentPlayer?.syncSceneSnapshot?.()
    },
    onFailure: (error) => requestHardResync('scene-snapshot-failed', error),
  })

  return {
    lanes,
    sceneUpdates,
    registerSegmentPlayer: (registered: SegmentPlayer | null): void => void (segmentPlayer = registered),
    reset(): void {
      sceneUpdates.reset()
      lanes.reset()
      reports.reset()
    },
  }
}
