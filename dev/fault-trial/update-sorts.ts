/** The sorts of stream update that the city can send. The fault trial must receive each of them at least once. */
import { isObject } from '@/game/core/stream/json-checks'
import {
  decodeEnvelopePayload,
  type EnvelopeKind,
  type RealtimeEnvelope,
  validateStateUpdate,
} from '@/game/core/stream/protocol'
import { CHECKS } from './comparison'

const PACKET_FIELDS = ['role_intros', 'actor_intros', 'actor_exits'] as const

/**
 * `satisfies` demands a key for each envelope kind but `state`, which `sortsOf` names by its
 * updated part instead.
 */
const KINDS = {
  visual: true,
  furniture: true,
  scene_state: true,
  clock: true,
  log_delta: true,
  log_resync: true,
} satisfies Record<Exclude<EnvelopeKind, 'state'>, true>

/**
 * These strings must match what `sortsOf` returns, letter for letter.
 */
export const EVERY_SORT = [
  ...Object.keys(KINDS),
  ...Object.keys(CHECKS),
  'place_runtime removed',
  'place_topology removed',
  ...PACKET_FIELDS,
  'group',
]

export function sortsOf({ kind, payload_gz }: RealtimeEnvelope): string[] {
  if (kind !== 'state' && kind !== 'visual') return [kind]
  const payload = decodeEnvelopePayload(payload_gz)
  const update = kind === 'state' && validateStateUpdate(payload)
  // Removing `place_runtime` gives 'place_runtime removed', a sort apart from its other updates.
  if (update) return [update.operation === 'remove' ? `${update.part} removed` : update.part]
  if (!isObject(payload)) return []
  const isGroup = isObject(payload.playback) && payload.playback.kind === 'group'
  // One packet can count as several sorts: a visual one with `actor_exits` and a group playback
  // gives visual, actor_exits and group. An empty array in a field counts too, as it is truthy.
  return [kind, ...PACKET_FIELDS.filter((field) => payload[field]), ...(isGroup ? ['group'] : [])]
}
