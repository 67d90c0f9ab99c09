/** Puts an actor at its place, turns it the right way, and shows it in a pose, such as sitting or asleep. */
import type { BeatAnchor, Direction } from '@/game/core/playback/beats'
import { isPerformer } from '@/game/sprites/sheets/sheet-keys'
import type { MapPoint } from '../map/map-data'
import type { Pose } from '../map/map-points'
import { directionOf } from '../walk/direction'
import { mounted } from './actor-sprite'
import { currentDirection, isPet } from './animation-keys'
import type { SceneActor } from './scene-actor'
import { holdObjects, type HeldObjects } from './taken-seats-and-beds'

export interface Placement {
  at?: BeatAnchor | null
  face_actor_id?: string | null
  direction?: Direction | null
}

/** The point of an anchor. For an anchor of kind `pose` it has the pose's details, too. */
export type Spot = MapPoint & Partial<Omit<Pose, 'kind'>>

/**
 * These actions share the rules for sitting in `poseAnimation`, and at an anchor of kind `pose`
 * they occupy the seat in `objectsOfPose`.
 */
const SEATED = new Set(['sit', 'eat', 'eat_drink'])
/**
 * Looked up once, before the check against `directionalPoseAnimations`. An alias whose target is
 * absent from that set would be shown as `idle`.
 */
const poseAnimationAliases = new Map([
  ['wash', 'punch'],
  ['bathe', 'push_cart'],
  ['attack', 'punch'],
  ['faint', 'hurt'],
])
const directionalPoseAnimations = new Set(['renovation', 'play', 'punch', 'stab', 'hurt', 'push_cart'])

/**
 * The place comes first, because the direction towards another actor is measured from where this
 * sprite then stands. An explicit direction wins over the faced actor, and that one over the
 * direction of the pose.
 */
export function applyPose(actor: SceneActor, action: string, placement: Placement): void {
  const { at } = placement
  const point = takePlace(actor, action, at)
  holdObjects(actor, objectsOfPose(actor, action, at, point))
  const facing = placement.direction ?? directionTowards(actor, placement.face_actor_id) ?? point?.direction
  const [animation, direction] = isPet(actor)
    ? [action, facing]
    : poseAnimation(action, point, facing, currentDirection(actor))
  actor.playAnim(actor.animKey(animation, direction))
}

/**
 * Chooses an animation that exists for a person; pets skip this and use the action's own name. An
 * action that no rule covers ends as `idle`, facing down if nothing gives a direction.
 */
function poseAnimation(
  action: string,
  point: Pick<Spot, 'sit_variant'> | null,
  facing: Direction | undefined,
  current: Direction,
): [animation: string, direction: Direction] {
  if (action === 'soak' || isPerformer(action)) {
    // A direction other than down is an error here, whereas `sleep` below ignores it.
    if (facing && facing !== 'down') throw new Error(`[SceneActor] ${action} only supports down: ${facing}`)
    return [action, 'down']
  }
  if (action === 'sleep') return [action, 'down']
  if (SEATED.has(action)) {
    // Without a seat, an actor eats standing.
    if (action !== 'sit' && !point) return ['idle', facing ?? current]
    // Sitting is drawn from the side only. An actor that faces up or down stands instead.
    if (facing === 'up' || facing === 'down') return ['idle', facing]
    // A seat may name its own variant: the chair in the tests gives `sit2`. Without a seat, `sit`
    // faces right by default.
    return [point?.sit_variant ?? 'sit', facing ?? 'right']
  }
  const alias = poseAnimationAliases.get(action) ?? action
  return directionalPoseAnimations.has(alias) ? [alias, facing ?? current] : ['idle', facing ?? 'down']
}

function takePlace(actor: SceneActor, action: string, at: BeatAnchor | null | undefined): Spot | null {
  const { scene } = mounted(actor, `播放 ${action}`)
  const { anchors } = scene
  // Must come before `moveToAnchor`, which throws if an anchor has no point. The null returned
  // here means no pose details, so no seat or bed is taken.
  if (at?.kind === 'actor' && !anchors.resolveAnchorStaticPoint(at, actor.actorId)) {
    // If the other actor isn't in the scene, this one is placed at the room's spawn point.
    const { x, y } = anchors.getSpawnPoint(anchors.roomKeyOfActor(actor.actorId))
    actor.setPosition(x, y)
    return null
  }
  if (at?.kind === 'scene_door') {
    const { x, y } = anchors.resolveWaitingPointAtSceneDoor(at.scene, actor.actorId)
    actor.setPosition(x, y)
    // Only coordinates are returned, so the facing can't come from this spot.
    return { x, y }
  }
  const point = moveToAnchor(actor, action, at)
  if (point?.departure) {
    const departure = anchors.resolveTarget(point.departure)
    if (!departure) throw new Error(`[SceneActor] missing pose departure: ${point.departure}`)
    // Remembers where to step out and the drawing depth to keep meanwhile. For a pose at y 100
    // with a delta of 50, that depth is 150.
    actor.poseDeparture = { x: departure.x, y: departure.y, depth: point.y + (point.delta ?? 0) }
  }
  return point
}

export function moveToAnchor(actor: SceneActor, action: string, at: BeatAnchor | null | undefined): Spot | null {
  const { scene } = mounted(actor, `播放 ${action}`)
  if (!at) return null
  const point: Spot | null = scene.anchors.resolveAnchorStaticPoint(at, actor.actorId)
  if (!point) throw missingPoint(actor, `${action} anchor`, at)
  // An anchor of kind `current` means "stay where you are", so the position and depth are left
  // untouched.
  if (at.kind !== 'current') actor.setPosition(point.x, point.y, point.delta)
  return point
}

/**
 * Names what the pose occupies: a seat by the id of its anchor, or a bed by its base and slot,
 * with an optional blanket. Other actions yield an empty object.
 */
function objectsOfPose(
  actor: SceneActor,
  action: string,
  at: BeatAnchor | null | undefined,
  point: Spot | null,
): Partial<HeldObjects> {
  if (SEATED.has(action) && at?.kind === 'pose') return { seat: at.id }
  if (action !== 'sleep' || !point) return {}
  const { swap: base, swap_slot: slot, sleep_overlay: blanket } = point
  if (base && !slot)
    throw new Error(`[SceneActor] ${actor.actorId} 睡姿 pose 带 swap 但缺 swap_slot（${describePlace(actor)}）`)
  return { bed: base && slot ? { base, slot } : null, blanket }
}

/**
 * Returns null if the other actor has no sprite or is in another scene, and also if both stand
 * within 1 px on both axes, where a direction would mean nothing. `applyPose` then falls back to
 * the direction of the pose.
 */
export function offsetTo({ scene, sprite }: SceneActor, otherId: string | null | undefined): [number, number] | null {
  const other = otherId ? scene?.deps.getActor(otherId) : null
  if (!sprite || !other?.sprite || other.scene !== scene) return null
  const [dx, dy] = [other.sprite.x - sprite.x, other.sprite.y - sprite.y]
  return Math.abs(dx) < 1 && Math.abs(dy) < 1 ? null : [dx, dy]
}

export function directionTowards(actor: SceneActor, otherId: string | null | undefined): Direction | null {
  const offset = offsetTo(actor, otherId)
  return offset && directionOf(...offset)
}

/**
 * Returns the error instead of throwing it, so that the caller's own `throw` ends its control
 * flow.
 */
export const missingPoint = (actor: SceneActor, what: string, anchor: BeatAnchor): Error =>
  new Error(`[SceneActor] ${actor.actorId} 找不到 ${what}: ${describeAnchor(anchor)}（${describePlace(actor)}）`)

const describePlace = ({ scene }: SceneActor) => `scene=${scene?.mapKey ?? '未挂载'}`

function describeAnchor(anchor: BeatAnchor): string {
  switch (anchor.kind) {
    case 'current':
    case 'spawn':
      return anchor.kind
    case 'actor':
      return `actor:${anchor.actor_id}`
    case 'point':
      return `point:${anchor.x},${anchor.y}`
    case 'scene_door':
      return `scene_door:${anchor.scene}`
    // The remaining kinds carry an `id`, which gives texts such as `pose:chair`.
    default:
      return `${anchor.kind}:${anchor.id}`
  }
}
