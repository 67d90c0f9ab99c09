import type { ViewerStory } from '../../story/viewer-story'
import type { RealtimeEnvelopeConsumer } from '../../stream/updates-in-order'
import type { RolePublicStatuses } from '../../world/public-statuses'
import type { RolePhoneState, WorldSnapshot } from '../../world/records'
import type { WorldSnapshotState } from '../../world/world-snapshot-state'
import type { ScenePlayback } from './scene-playback'

interface WorldHolders {
  world: WorldSnapshotState
  statuses: RolePublicStatuses
  playback: ScenePlayback
  story: ViewerStory
  consumer: RealtimeEnvelopeConsumer
  checkPhone(phone: RolePhoneState): void
}

/** Replaces all state of the world with that of a snapshot. */
export function takeOverWorld(
  snapshot: WorldSnapshot,
  { world, statuses, playback, story, consumer, checkPhone }: WorldHolders,
): void {
  const { cursor, viewer, viewer_role_id } = snapshot
  playback.sceneUpdates.reset(cursor)
  playback.lanes.hardReset(snapshot)
  statuses.resetFromSnapshot(snapshot.role_public_statuses, cursor)
  world.applyPayload(snapshot)
  consumer.resetBaseline(cursor, snapshot.protocol_version)
  story.reconcileSnapshotHead(viewer_role_id, cursor.epoch, snapshot.feed_head_record_entry_id)
  checkPhone(viewer.phone)
}
