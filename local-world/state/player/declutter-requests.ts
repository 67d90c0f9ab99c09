/** A player's requests to part with things, as the conversation and the resident's core tell of them. */
import type { DeclutterRequest } from '@/app/api/player'
import type { PlayerDeclutterState } from '@/game/core/world/role-details'
import type { Resident } from '../../memory'

export const declutterRequests = ({ declutters }: Resident): DeclutterRequest[] =>
  declutters.map(({ id, kind, targets, createdAt }) => ({
    request_id: id,
    kind,
    requested_count: targets.length,
    created_at: createdAt,
    delivered: true,
  }))

export function declutterState({ declutters }: Resident): PlayerDeclutterState {
  const waiting = declutters.find(({ answer }) => !answer)
  return {
    pending: waiting ? { request_id: waiting.id } : null,
    recent: declutters.flatMap(({ id, kind, answer }) => (answer ? { request_id: id, kind, ...answer } : [])),
  }
}
