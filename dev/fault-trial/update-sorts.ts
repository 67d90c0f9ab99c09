/** What a comparison is worth depends on what was sent before it; so the trial keeps count. */
import { isObject } from '@/game/core/stream/json-checks'
import {
  decodeEnvelopePayload,
  type EnvelopeKind,
  type RealtimeEnvelope,
  type StateParts,
  validateStateUpdate,
} from '@/game/core/stream/protocol'

const PACKET_FIELDS = ['role_intros', 'actor_intros', 'actor_exits'] as const

export const EVERY_SORT = [
  ...(['visual', 'furniture', 'scene_state', 'clock', 'log_delta', 'log_resync'] satisfies EnvelopeKind[]),
  ...(['role_core', 'role_attributes', 'role_public_status', 'role_phone', 'role_housing'] satisfies Part[]),
  ...(['weather', 'market', 'story_flags', 'place_counts', 'farm', 'place_runtime', 'place_topology'] satisfies Part[]),
  'place_runtime removed',
  'place_topology removed',
  ...PACKET_FIELDS,
  'group',
]

type Part = keyof StateParts

export function sortsOf({ kind, payload_gz }: RealtimeEnvelope): string[] {
  if (kind !== 'state' && kind !== 'visual') return [kind]
  const payload = decodeEnvelopePayload(payload_gz)
  const update = kind === 'state' && validateStateUpdate(payload)
  if (update) return [update.operation === 'remove' ? `${update.part} removed` : update.part]
  if (!isObject(payload)) return []
  const isGroup = isObject(payload.playback) && payload.playback.kind === 'group'
  return [kind, ...PACKET_FIELDS.filter((field) => payload[field]), ...(isGroup ? ['group'] : [])]
}
