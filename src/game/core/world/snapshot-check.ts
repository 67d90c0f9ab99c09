import { PROTOCOL_VERSION } from '@/app/http/protocol-version'
import { RealtimeFailure } from '../stream/connection-failure'
import { type JsonObject, isFilledText, isObject, isWhole } from '../stream/json-checks'
import { type SceneStateSignal, type StreamCursor, isCursor } from '../stream/protocol'
import type { SceneSnapshot, WorldSnapshot } from './records'

const has = (value: unknown, ...fields: string[]): boolean =>
  isObject(value) && fields.every((field) => value[field] !== null && value[field] !== undefined)

const inside = (snapshot: JsonObject, field: string): JsonObject => {
  const value = snapshot[field]
  return isObject(value) ? value : {}
}

const required: [fault: string, holds: (snapshot: JsonObject, viewerId: string | null) => boolean][] = [
  ['缺少 world_id', (snapshot) => isFilledText(snapshot.world_id)],
  ['protocol_version 不匹配', (snapshot) => snapshot.protocol_version === PROTOCOL_VERSION],
  ['缺少 cursor', (snapshot) => isCursor(snapshot.cursor)],
  [
    'viewer_role_id 不匹配',
    (snapshot, viewerId) => isFilledText(snapshot.viewer_role_id) && snapshot.viewer_role_id === viewerId,
  ],
  ['缺少 feed_head_record_entry_id', (snapshot) => isWhole(snapshot.feed_head_record_entry_id)],
  ['缺少 viewer business state', (snapshot) => has(snapshot.viewer, 'core', 'phone', 'housing')],
  ['缺少 world business state', (snapshot) => has(snapshot, 'clock', 'weather', 'market', 'story_flags')],
  [
    '缺少 place projection',
    (snapshot) => has(snapshot.place_topology, 'places') && has(snapshot.place_counts, 'place_counts'),
  ],
  ['缺少 scene role projection', (snapshot) => has(snapshot, 'role_public_statuses', 'role_presences')],
  ['缺少 viewer presence', (snapshot, viewerId) => Object.hasOwn(inside(snapshot, 'role_presences'), String(viewerId))],
  ['缺少 visual projection', (snapshot) => has(snapshot, 'actors', 'visual_timeline')],
]

export function checkWorldSnapshot(snapshot: unknown, viewerId: string | null): asserts snapshot is WorldSnapshot {
  const sent = isObject(snapshot) ? snapshot : {}
  const fault = required.find(([, holds]) => !holds(sent, viewerId))?.[0]
  if (!fault) return
  throw new RealtimeFailure(`snapshot payload ${fault}`, { appVersionStale: fault.startsWith('protocol_version') })
}

const isPlaceRuntime = (value: unknown): boolean =>
  isObject(value) && isFilledText(value.place_id) && Array.isArray(value.installed_appliances)

function isSceneSnapshot(value: unknown): value is SceneSnapshot {
  if (!isObject(value)) return false
  const runtimes = value.place_runtimes ?? []
  return (
    [value.world_id, value.scene, value.tick_marker].every(isFilledText) &&
    isCursor(value.cursor) &&
    [value.role_public_statuses, value.role_presences, value.actors].every(isObject) &&
    Array.isArray(runtimes) &&
    runtimes.every(isPlaceRuntime)
  )
}

export function validateSceneSnapshot(
  value: unknown,
  { world_id, scene }: SceneStateSignal,
  signalled: StreamCursor,
  viewerId: string | null,
): SceneSnapshot | null {
  if (!isSceneSnapshot(value) || value.world_id !== world_id || value.scene !== scene) return null
  const { cursor, role_presences } = value
  if (cursor.epoch !== signalled.epoch || cursor.seq < signalled.seq) return null
  return viewerId === null || role_presences[viewerId]?.scene === scene ? value : null
}
