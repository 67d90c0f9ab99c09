/** Types for what actors visibly do. A beat is one step: an action, a bubble, a spoken line or a transition. */
import type { RanchAnimal } from '../world/records'
import type { SystemText } from '../world/texts-in-two-languages'

export type Beat = ActionBeat | TransitionBeat

export interface ActionBeat {
  beat_type?: undefined
  scene?: string | null // if missing, the beat belongs to every scene
  body?: BeatBody | null // if missing, the actor goes on with what it was doing
  bubble?: { icon?: string | null; text?: SystemText | null; float_up?: boolean } | null
  dialogue?: SceneDialogue | null
  toast?: { text: SystemText; importance?: string | null } | null
  duration_ms?: number | null
  scene_anim?: SceneObjectState[] | null
}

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

/** The place where an actor does something, or where it goes. */
export type BeatAnchor =
  | { kind: 'current' }
  | { kind: 'target'; id: string }
  | { kind: 'spawn'; room?: string } // `room` is sent only in a `VisualState`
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
      progress?: number // 0 to 1
      remaining_ms?: number
    }

/** Actions without fields of their own. */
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

/** What an actor does between its beats. A fight (`combat`) is never a beat: it lasts until something else begins. */
export type StandingBody =
  | BeatBody
  | {
      action: 'combat'
      opponent_actor_id: string
      mode?: 'reciprocal' | 'one_sided'
      initiative: 'first' | 'second'
      at?: BeatAnchor | null
    }

/** Beats that start together. The next step starts when all of them have ended. */
export interface GroupStep {
  tracks: Record<string, Beat>
}

/** How an actor is shown while it plays no beat. */
export interface VisualState {
  scene?: string | null
  body?: StandingBody | null
  bubble?: { icon?: string | null } | null
  scene_anim?: SceneObjectState[] | null
}

export const isTransitionBeat = (beat: { beat_type?: string }): beat is TransitionBeat =>
  beat.beat_type === 'transition'

export const isMovementBeat = ({ body }: Beat): boolean =>
  body?.action === 'walk' || body?.action === 'run' || body?.action === 'push_cart'

export const beatAnchorAt = (body: StandingBody | null | undefined): BeatAnchor | null =>
  (body && 'at' in body && body.at) || null

export const beatAnchorTo = (body: StandingBody | null | undefined): BeatAnchor | null =>
  (body && 'to_anchor' in body && body.to_anchor) || null

export const isBeatOfScene = (beat: Beat, sceneKey: string): boolean =>
  isTransitionBeat(beat)
    ? beat.from_scene === sceneKey || beat.to_scene === sceneKey
    : !beat.scene || beat.scene === sceneKey

export function filterGroupStepForScene(step: GroupStep, sceneKey: string): GroupStep | null {
  const tracks = Object.entries(step.tracks)
  const kept = tracks.filter(([, beat]) => isBeatOfScene(beat, sceneKey))
  if (kept.length === tracks.length) return step
  return kept.length > 0 ? { tracks: Object.fromEntries(kept) } : null
}

const ANCHOR_FIELDS: Record<BeatAnchor['kind'], readonly string[]> = {
  current: [],
  target: ['id'],
  spawn: [],
  scene_door: ['scene'],
  pose: ['id'],
  actor: ['actor_id'],
  point: ['x', 'y'],
}

export function validateBeat(beat: Beat, context: string): void {
  if (isTransitionBeat(beat)) return
  const duration = beat.duration_ms ?? 0
  if (!Number.isFinite(duration) || duration < 0) {
    throw new Error(`${context} duration_ms 非法: ${JSON.stringify(beat.duration_ms)}`)
  }
  validateAnchor(beatAnchorAt(beat.body), `${context}.body.at`)
  validateAnchor(beatAnchorTo(beat.body), `${context}.body.to_anchor`)
}

function validateAnchor(anchor: BeatAnchor | null, context: string): void {
  if (!anchor) return
  if (!Object.hasOwn(ANCHOR_FIELDS, anchor.kind)) throw new Error(`${context} anchor.kind 非法: ${anchor.kind}`)
  const allowed = ANCHOR_FIELDS[anchor.kind]
  const stray = Object.keys(anchor).find((key) => key !== 'kind' && !allowed.includes(key))
  if (stray) throw new Error(`${context} anchor 字段非法: ${stray}`)
}
