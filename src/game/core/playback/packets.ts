/** Splits the backend's visual packets into segments: one for each actor, or one for a group that plays together. */
import type { StreamCursor } from '../stream/protocol'
import type { ActorState, RolePresence } from '../world/records'
import type { Beat, GroupStep, VisualState } from './beats'

/** What one or more actors in the viewer's scene do, and their state afterwards. */
export interface VisualPacket {
  epoch: string
  seq: number
  tick_marker: string
  playback?: IndependentPlayback | GroupPlayback | null
  end_states?: Record<string, VisualState> | null
  actor_commit_states?: Record<string, CommitState> | null
  role_intros?: Record<string, RoleIntro> | null
  actor_intros?: Record<string, ActorIntro> | null
  actor_exits?: string[] | null
}

/** The actors play at the same time, and none waits for another. */
interface IndependentPlayback {
  kind: 'independent'
  tracks: Record<string, Beat[]>
}

export interface GroupPlayback {
  kind: 'group'
  participants: string[]
  steps: GroupStep[]
}

export type RoleIntro = RolePresence & { role_id: string }
export type ActorIntro = ActorState

/** Where an actor is after a packet. */
export interface CommitState {
  scene?: string | null
  location?: { place_id: string } | null
  place_id?: string | null
}

export type PlaybackSegment = IndependentSegment | GroupSegment

interface SegmentOrigin {
  packetEpoch: string // with `packetSeq`: the packet's position in the stream
  packetSeq: number
  tickMarker: string
  receivedAtMs: number
  roleIntros: Record<string, RoleIntro>
  actorIntros: Record<string, ActorIntro>
}

export interface IndependentSegment extends SegmentOrigin {
  kind: 'independent'
  actorId: string
  beats: Beat[]
  endState: VisualState | null
  commitState: CommitState | null
  exit: boolean
}

export interface GroupSegment extends SegmentOrigin {
  kind: 'group'
  participants: string[]
  actorIds: ReadonlySet<string>
  steps: GroupStep[]
  endStates: Record<string, VisualState>
  commitStates: Record<string, CommitState>
  exits: ReadonlySet<string>
}

function outcomeOf(packet: VisualPacket) {
  const endStates = packet.end_states ?? {}
  const commitStates = packet.actor_commit_states ?? {}
  const roleIntros = packet.role_intros ?? {}
  const actorIntros = packet.actor_intros ?? {}
  const exits = packet.actor_exits ?? []
  const keys = Object.keys
  const touched = keys(endStates).concat(keys(commitStates), keys(roleIntros), keys(actorIntros), exits)
  return { endStates, commitStates, roleIntros, actorIntros, exits, touched }
}

/** Returns a segment for every actor that the packet mentions, even for those without beats. */
export function buildIndependentSegments(
  packet: VisualPacket,
  cursor: StreamCursor,
  receivedAtMs: number,
): IndependentSegment[] {
  const { endStates, commitStates, roleIntros, actorIntros, exits, touched } = outcomeOf(packet)
  const tracks = packet.playback?.kind === 'independent' ? packet.playback.tracks : {}
  return [...new Set(Object.keys(tracks).concat(touched))].map((actorId) => ({
    kind: 'independent',
    actorId,
    packetEpoch: cursor.epoch,
    packetSeq: cursor.seq,
    tickMarker: packet.tick_marker,
    receivedAtMs,
    beats: tracks[actorId] ?? [],
    endState: endStates[actorId] ?? null,
    commitState: commitStates[actorId] ?? null,
    exit: exits.includes(actorId),
    roleIntros: only(roleIntros, actorId),
    actorIntros: only(actorIntros, actorId),
  }))
}

const only = <Value>(byActor: Record<string, Value>, actorId: string): Record<string, Value> => {
  const value = byActor[actorId]
  return value === undefined ? {} : { [actorId]: value }
}

export function buildGroupSegment(
  packet: VisualPacket,
  playback: GroupPlayback,
  cursor: StreamCursor,
  receivedAtMs: number,
): GroupSegment {
  const { touched, exits, ...outcome } = outcomeOf(packet)
  checkGroup(playback, touched)
  return {
    kind: 'group',
    packetEpoch: cursor.epoch,
    packetSeq: cursor.seq,
    tickMarker: packet.tick_marker,
    receivedAtMs,
    participants: playback.participants,
    actorIds: new Set(playback.participants),
    steps: playback.steps,
    exits: new Set(exits),
    ...outcome,
  }
}

/**
 * Throws for an invalid group. When a group starts, other actors may still be busy with earlier packets. So a group
 * must not animate or change anybody but its participants.
 */
function checkGroup({ participants, steps }: GroupPlayback, touched: string[]): void {
  const members = new Set(participants)
  const strangers = (ids: string[]) => [...new Set(ids)].filter((id) => !members.has(id)).join(',')

  if (participants.length < 2 || members.size < participants.length) {
    throw new Error(`group participants 必须是至少两个不重复 actor: ${participants.join(',')}`)
  }
  if (steps.length === 0) throw new Error('group steps 不能为空')
  for (const [index, step] of steps.entries()) {
    const ids = Object.keys(step.tracks)
    if (ids.length === 0) throw new Error(`group steps[${index}].tracks 不能为空`)
    if (strangers(ids)) throw new Error(`group steps[${index}].tracks 包含非 participant actor: ${strangers(ids)}`)
  }
  const idle = participants.filter((id) => !steps.some((step) => Object.hasOwn(step.tracks, id)))
  if (idle.length > 0) throw new Error(`group participant 未出现在任何 step: ${idle.join(',')}`)
  if (strangers(touched)) throw new Error(`group 状态 delta 包含非 participant actor: ${strangers(touched)}`)
}
