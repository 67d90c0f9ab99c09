/** Cuts a packet into what it means for each actor, or for a group that plays together. */
import type { StreamCursor } from '../stream/protocol'
import type { GroupPlayback, GroupSegment, IndependentSegment, VisualPacket } from './records'

/** One segment for every actor that the packet touches. */
export function buildIndependentSegments(
  packet: VisualPacket,
  cursor: StreamCursor,
  receivedAtMs: number,
): IndependentSegment[] {
  const { end_states = {}, actor_commit_states = {}, role_intros = {}, actor_intros = {}, actor_exits = [] } = packet
  const tracks = packet.playback?.kind === 'independent' ? packet.playback.tracks : {}
  const states = [tracks, end_states, actor_commit_states, role_intros, actor_intros]
  const actorIds = new Set([...states.flatMap((byActor) => Object.keys(byActor)), ...actor_exits])
  return [...actorIds].map((actorId) => ({
    kind: 'independent',
    actorId,
    packetEpoch: cursor.epoch,
    packetSeq: cursor.seq,
    tickMarker: packet.tick_marker,
    receivedAtMs,
    beats: tracks[actorId] ?? [],
    endState: end_states[actorId] ?? null,
    commitState: actor_commit_states[actorId] ?? null,
    exit: actor_exits.includes(actorId),
    roleIntros: only(role_intros, actorId),
    actorIntros: only(actor_intros, actorId),
  }))
}

const only = <Value>(byActor: Record<string, Value>, actorId: string): Record<string, Value> => {
  const value = byActor[actorId]
  return value === undefined ? {} : { [actorId]: value }
}

export function buildGroupSegment(
  packet: VisualPacket,
  { participants, steps }: GroupPlayback,
  cursor: StreamCursor,
  receivedAtMs: number,
): GroupSegment {
  const actorIds = new Set(participants)
  const { end_states = {}, actor_commit_states = {}, role_intros = {}, actor_intros = {}, actor_exits = [] } = packet
  const strangers = (ids: string[]) => ids.filter((id) => !actorIds.has(id)).join(',')

  if (participants.length < 2 || actorIds.size < participants.length) {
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
  const states = [end_states, actor_commit_states, role_intros, actor_intros]
  const outsiders = strangers([...new Set([...states.flatMap((byActor) => Object.keys(byActor)), ...actor_exits])])
  if (outsiders) throw new Error(`group 状态 delta 包含非 participant actor: ${outsiders}`)

  return {
    kind: 'group',
    packetEpoch: cursor.epoch,
    packetSeq: cursor.seq,
    tickMarker: packet.tick_marker,
    receivedAtMs,
    participants,
    actorIds,
    steps,
    endStates: end_states,
    commitStates: actor_commit_states,
    exits: new Set(actor_exits),
    roleIntros: role_intros,
    actorIntros: actor_intros,
  }
}
