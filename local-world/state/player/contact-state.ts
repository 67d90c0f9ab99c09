/** A player's gestures, notes, calls and requests to its resident, as the client reads them. */
import type { DeclutterRequest } from '@/app/api/player'
import type { PlayerDeclutterState, RoleDetails } from '@/game/core/world/role-details'
import { dayOf } from '../../ground/game-time'
import type { Resident, World } from '../../memory'
import type { Note, PhoneCall } from './reach-records'

const RECENT = 3 // at most this many entries in each list whose name begins with `recent`

/**
 * A pending call counts as open too. At most one call can match, since only the last call in the
 * list may be unfinished.
 */
export const openCall = ({ reach }: Resident): PhoneCall | undefined =>
  reach.calls.find(({ phase }) => phase !== 'ended')

/**
 * As a type guard, this also narrows the outcome for callers: after a false result, the type
 * checker knows that neither refunded outcome is left.
 */
export const isRefunded = (outcome: string | null): outcome is 'unavailable' | 'expired' =>
  outcome === 'unavailable' || outcome === 'expired'

/**
 * The latest delivered note decides alone. If its content is null, the player has cleared the
 * note, and the search does not fall back to an older one. A newer note that is still undelivered
 * leaves the previous one up. The last day is included: with throughDay 7 the note shows on day 7
 * and is gone on day 8.
 */
export function noteUp({ keptUntil }: World, { reach }: Resident): (Note & { content: string }) | null {
  const note = reach.notes.findLast(({ delivered }) => delivered)
  return note?.content && note.throughDay >= dayOf(keptUntil) ? { ...note, content: note.content } : null
}

/**
 * Changes when a call is added or the last call gains a line, so comparing two digests shows
 * whether there is more to read. A last call with action 41 and three lines gives "41.3"; no calls
 * give "0.0".
 */
export const transcriptsDigest = ({ reach }: Resident): string =>
  `${reach.calls.at(-1)?.action ?? 0}.${reach.calls.at(-1)?.lines.length ?? 0}`

export function reachState(world: World, me: Resident): RoleDetails {
  const { gestures, calls, urgent } = me.reach
  // The open call is split further down by its phase: a pending one appears under `pending`, one
  // in a later phase under `call`, so the two are never filled together.
  const [call, note] = [openCall(me), noteUp(world, me)]
  // Finds the oldest action without an outcome, or null if everything has been answered.
  const waiting = (actions: { action: number; outcome: string | null }[]) =>
    actions.find(({ outcome }) => !outcome)?.action ?? null
  // The `recent` lists drop unfinished entries before they are cut, so a waiting action takes no
  // place in them. Gestures and suggestions must be sorted together first: answered gestures 4 and
  // 9 with answered suggestions 6 and 12 give 6, 9, 12.
  return {
    player_interactions: {
      gesture_action_id: waiting(gestures),
      outfit_action_id: waiting(me.suggestions),
      recent: [...gestures, ...me.suggestions]
        .toSorted((a, b) => a.action - b.action)
        .flatMap(({ action, outcome }) => (outcome ? { action_id: action, outcome } : []))
        .slice(-RECENT),
    },
    player_note: note && { action_id: note.action, content: note.content, valid_through_day: note.throughDay },
    player_contact: {
      pending: call?.phase === 'pending' ? { kind: 'call', action_id: call.action } : null,
      call:
        call && call.phase !== 'pending'
          ? { action_id: call.action, phase: call.phase, last_speaker: call.lines.at(-1)?.speaker ?? null }
          : null,
      recent_calls: calls
        .flatMap(({ action, endReason }) => (endReason ? { action_id: action, end_reason: endReason } : []))
        .slice(-RECENT),
      recent_urgent: urgent.slice(-RECENT),
      transcripts_digest: transcriptsDigest(me),
    },
  }
}

/**
 * The count covers everything that was asked for, including things that have since gone.
 */
export const declutterRequests = ({ declutters }: Resident): DeclutterRequest[] =>
  declutters.map(({ id, kind, targets, createdAt }) => ({
    request_id: id,
    kind,
    requested_count: targets.length,
    created_at: createdAt,
    delivered: true,
  }))

export function declutterState({ declutters }: Resident): PlayerDeclutterState {
  // There is at most one such request, because a new one is refused while another waits.
  const waiting = declutters.find(({ answer }) => !answer)
  return {
    pending: waiting ? { request_id: waiting.id } : null,
    recent: declutters
      .flatMap(({ id, kind, answer }) => (answer ? { request_id: id, kind, ...answer } : []))
      .slice(-RECENT),
  }
}
