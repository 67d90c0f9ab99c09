/** What residents visibly do: packets as the backend sends them, the segments cut from them, and who plays those. */
import type { ActorState, RanchAnimal, RolePresence } from '../world/records'
import type { SystemText } from '../world/system-text'

/** The actions and end states of one tick, for the residents and other actors of the viewer's scenes. */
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

/** Every actor plays its own beats, one after another. */
interface IndependentPlayback {
  kind: 'independent'
  tracks: Record<string, Beat[]>
}

/** Several actors play together, step by step. */
export interface GroupPlayback {
  kind: 'group'
  participants: string[]
  steps: GroupStep[]
}

/** Beats that start together; the next step starts when all of them ended. */
export interface GroupStep {
  tracks: Record<string, Beat>
}

export type RoleIntro = RolePresence & { role_id: string }
export type ActorIntro = ActorState

/** How an actor stands when nothing plays. */
export interface VisualState {
  scene?: string | null
  body?: StandingBody | null
  bubble?: { icon?: string | null } | null
  scene_anim?: SceneObjectState[] | null
}

/** Where an actor is after a packet. */
export interface CommitState {
  scene?: string | null
  location?: { place_id: string } | null
  place_id?: string | null
}

export type Beat = ActionBeat | TransitionBeat

export interface ActionBeat {
  beat_type?: undefined
  scene?: string | null // none: any scene
  body?: BeatBody | null // none: only a bubble, a line or a toast
  bubble?: { icon?: string | null; text?: SystemText | null; float_up?: boolean } | null
  dialogue?: SceneDialogue | null
  toast?: { text: SystemText; importance?: string | null } | null
  duration_ms?: number | null
  scene_anim?: SceneObjectState[] | null
}

/** The actor leaves one scene for another. */
export interface TransitionBeat extends Omit<ActionBeat, 'beat_type' | 'body'> {
  beat_type: 'transition'
  from_scene: string
  to_scene: string
  body?: undefined
}

export interface SceneObjectState {
  target: string
  state: string
}

export interface SceneDialogue {
  speaker_id: string // not always the actor of the beat
  text: string
  tone?: 'speech' | 'thought' | 'sms' | null
  audience: { kind: 'place'; place_id: string } | { kind: 'role_ids'; role_ids: string[] }
}

export type Direction = 'up' | 'down' | 'left' | 'right'

/** Where something is done. */
export type BeatAnchor =
  | { kind: 'current' }
  | { kind: 'target'; id: string }
  | { kind: 'spawn'; room?: string } // the room only in standing states
  | { kind: 'scene_door'; scene: string }
  | { kind: 'pose'; id: string }
  | { kind: 'actor'; actor_id: string }
  | { kind: 'point'; x: number; y: number }

export interface FarmAnimalCue {
  phase: 'follow' | 'wait' | 'place' | 'meat'
  animal: RanchAnimal
  at?: BeatAnchor
}

interface Placed {
  at?: BeatAnchor | null
  face_actor_id?: string | null
  direction?: Direction | null
}

/** What an actor does, with what that needs. */
export type BeatBody =
  | { action: 'walk' | 'run'; to_anchor: BeatAnchor; farm_animal?: FarmAnimalCue | null }
  | { action: 'push_cart'; to_anchor: BeatAnchor; cart_state?: string | null }
  | ({ action: PlainAction } & Placed)
  | ({ action: 'eat' | 'eat_drink'; item_id?: string | null } & Placed)
  | ({ action: 'phone'; phone_phase: 'out' | 'loop' | 'away' } & Placed)
  | ({ action: 'pickup'; item_id?: string | null; farm_animal?: FarmAnimalCue | null } & Placed)
  | ({ action: 'gift'; receiver_actor_id: string; item_id?: string | null } & Placed)
  | ({ action: 'read'; book_variant?: string | null } & Placed)
  | ({ action: 'work'; work_kind: string } & Placed)
  | ({ action: 'farm_work'; operation: string; farm_animal?: FarmAnimalCue | null } & Placed)
  | ({ action: 'workout'; workout_kind: string } & Placed)
  | ({ action: 'fishing'; phase: 'throw' | 'wait' | 'pull' | 'caught' } & Placed)
  | ({ action: 'pool'; phase: 'stay' | 'exit' } & Placed)
  | ({ action: 'basketball'; rim: { x: number; y: number }; hoop_depth: number } & Placed)
  | { action: 'jog'; route: BeatAnchor[]; route_offset: number }
  | {
      action: 'traveling'
      from_place_id: string
      to_place_id: string
      progress: number // 0 to 1
      remaining_ms: number
    }

/** Actions that need no more than a place. */
export type PlainAction =
  | 'idle'
  | 'sit'
  | 'sleep'
  | 'bark'
  | 'happy'
  | 'wash'
  | 'bathe'
  | 'soak'
  | 'attack'
  | 'hurt'
  | 'faint'
  | 'punch'
  | 'stab'

/** A fight lasts until the next state, so it is never a beat. */
export type StandingBody =
  | BeatBody
  | {
      action: 'combat'
      opponent_actor_id: string
      mode?: 'reciprocal' | 'one_sided'
      initiative: 'first' | 'second'
      at?: BeatAnchor | null
    }

export type PlaybackSegment = IndependentSegment | GroupSegment

interface SegmentOrigin {
  packetEpoch: string // the cursor of the envelope that brought the packet
  packetSeq: number
  tickMarker: string
  receivedAtMs: number
  roleIntros: Record<string, RoleIntro>
  actorIntros: Record<string, ActorIntro>
}

/** What one packet means for one actor. */
export interface IndependentSegment extends SegmentOrigin {
  kind: 'independent'
  actorId: string
  beats: Beat[]
  endState: VisualState | null
  commitState: CommitState | null
  exit: boolean
}

/** What one packet means for actors that play together. */
export interface GroupSegment extends SegmentOrigin {
  kind: 'group'
  participants: string[]
  actorIds: ReadonlySet<string>
  steps: GroupStep[]
  endStates: Record<string, VisualState>
  commitStates: Record<string, CommitState>
  exits: ReadonlySet<string>
}

export type SkipReason =
  | 'not_ready'
  | 'display_capped'
  | 'off_scene'
  | 'pictures_late'
  | 'actor_not_mounted'
  | 'actor_not_known'
  | 'player_unavailable'

export type PlaybackResult =
  | { status: 'played' }
  | { status: 'skipped'; reason: SkipReason; unexpected: boolean } // the unexpected ones are reported
  | { status: 'cancelled'; reason: 'timeline_replaced' }

/** The city scene, as the game store drives it. Segments of one actor never overlap; those of different actors may. */
export interface SegmentPlayer {
  playSegment(segment: IndependentSegment): Promise<PlaybackResult>
  playGroup(segment: GroupSegment): Promise<PlaybackResult>
  /** The world copy holds the segment's outcome; show it. Follows every play, also a failed or skipped one. */
  commitSegment(segment: IndependentSegment): Promise<void>
  commitGroup(segment: GroupSegment): Promise<void>
  syncSceneSnapshot?(): Promise<void>
  syncRoleMetadata?(roleIds: ReadonlySet<string>): Promise<void>
  onLaneIdle?(actorId: string): void
}
