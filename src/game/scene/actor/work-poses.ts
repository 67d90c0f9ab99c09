/** Poses for work, farm work, fishing and workouts, and the things that actors hold in them. */
import { fnv1a } from '@/app/format/text-hash'
import { workoutAnimation, workStance } from '@/game/sprites/animations/action-animations'
import type { FarmAction } from '@/game/sprites/farm/farm-catalogue'
import { farmToolAnimKey, farmToolOverlayOffset, farmToolSpec } from '@/game/sprites/farm/farm-tools'
import { farmOperationAction, fishingPhaseAction } from '@/game/sprites/farm/farm-work-and-fishing'
import { grainTextureKey } from '../farm/crops-and-livestock'
import { mounted } from './actor-sprite'
import { currentDirection, shownWardrobe } from './animation-keys'
import type { BodyOf } from './body-types'
import { carry } from './decorations/carried-thing'
import { applyPose, moveToAnchor } from './pose'
import type { SceneActor } from './scene-actor'

export function applyWorkPose(actor: SceneActor, body: BodyOf<'work'>): void {
  const { sprite } = mounted(actor, '播放 work')
  const stance = workStance(body.work_kind)
  // The other kinds of work need no variation and use the stance as it is.
  if (stance !== 'renovation') return applyPose(actor, stance, body)

  // Pose and pace differ from worker to worker, so that a crew doesn't hammer in unison.
  const hash = fnv1a(actor.actorId)
  // The pose has to be applied before pace and progress are set, because those act on the
  // animation that is then playing. For a hash of 10 the pose is "renovation", the pace 0.85 + 3 ×
  // 0.05 = 1 and the start 10/97 of the way through. The pace stays between 0.85 and 1.15.
  applyPose(actor, hash % 3 === 0 ? 'play' : 'renovation', body)
  sprite.anims.timeScale = 0.85 + (hash % 7) * 0.05
  sprite.anims.setProgress((hash % 97) / 97)
  // The time scale belongs to the sprite, not to one animation, so without this reset the next
  // pose would keep the worker's pace. The sprite may be gone by then.
  actor.stopRenovationMotion = () => {
    actor.stopRenovationMotion = null
    if (actor.sprite) actor.sprite.anims.timeScale = 1
  }
}

/** Whether the actor only watches: the animal is still walking onto the butcher's block, or is meat already. */
export const watchesAnimal = ({ farm_animal: cue }: BodyOf<'farm_work'>): boolean =>
  cue?.phase === 'meat' || cue?.phase === 'place'

export function applyFarmWorkPose(actor: SceneActor, body: BodyOf<'farm_work'>): void {
  // Returns before any tool is put into the actor's hands.
  if (watchesAnimal(body)) return applyPose(actor, 'idle', { at: body.at, direction: body.direction })
  playFarmAction(actor, body, farmOperationAction(body.operation))
  if (body.operation === 'feed') carry(actor, grainTextureKey, { rule: 'tool', offsetY: -8 }).setOrigin(0, 1)
}

export const applyFishingPose = (actor: SceneActor, body: BodyOf<'fishing'>): void =>
  playFarmAction(actor, body, fishingPhaseAction(body.phase))

/**
 * The wardrobe is checked before the actor is moved, so a wrong one leaves it where it was. The
 * direction comes from the body, else from the anchor, else from where the actor already faces.
 */
function playFarmAction(actor: SceneActor, body: BodyOf<'farm_work' | 'fishing'>, action: FarmAction): void {
  const { scene } = mounted(actor, `播放 ${body.action}`)
  if (shownWardrobe(actor) !== 'farm')
    throw new Error(`[SceneActor] ${actor.actorId} 播放 ${body.action} 时不是 farm wardrobe`)
  const point = moveToAnchor(actor, body.action, body.at)
  const direction = body.direction ?? point?.direction ?? currentDirection(actor)
  actor.playAnim(actor.animKey(action, direction))

  const tool = farmToolSpec(action)
  // Some actions need no tool; the actor's own animation is enough then.
  if (!tool) return
  const animation = farmToolAnimKey(scene, action, direction)
  carry(actor, tool.texture, { rule: 'tool', offsetY: farmToolOverlayOffset(tool.frameSize) }).play(animation)
}

/** The weight plate's y in each frame of the lift, in px from the feet. */
const liftPlateOffsets = [-17, -16, -17, -19, -22, -25, -29, -32, -29, -25, -22, -19, -17, -16] as const

export function applyWorkoutPose(actor: SceneActor, body: BodyOf<'workout'>): void {
  const point = moveToAnchor(actor, 'workout', body.at)
  const direction = body.direction ?? point?.direction ?? 'down'
  const lifts = body.workout_kind === 'weights'
  // The plate's offsets describe the lift only as seen from the front.
  if (lifts && direction !== 'down')
    throw new Error(`[SceneActor] ${actor.actorId} weights workout 只支持 down 朝向: ${direction}`)
  actor.playAnim(actor.animKey(workoutAnimation(body.workout_kind), direction))
  if (lifts) carryWeightPlate(actor)
}

function carryWeightPlate(actor: SceneActor): void {
  const { sprite } = mounted(actor, '绑定杠铃片 overlay')
  // `follow` changes this same object, which is also the one handed to `carry`, so it must not be
  // replaced by a new one for each frame.
  const hold = { rule: 'tool' as const, offsetY: Number(liftPlateOffsets[0]) }
  function follow(): void {
    // Frame indexes start at 1: frame 8 reads entry 7, which is -32, the top of the lift. Without
    // a frame, or beyond the list, the first offset is used.
    hold.offsetY = liftPlateOffsets[(sprite.anims.currentFrame?.index ?? 1) - 1] ?? liftPlateOffsets[0]
    actor.updateDecorations()
  }
  sprite.on('animationupdate', follow)
  // The listener sits on the actor's sprite, which can outlive the plate, so it is removed when
  // the plate is destroyed.
  carry(actor, 'gym_weight_plate', hold)
    .setOrigin(0.5)
    .once('destroy', () => sprite.off('animationupdate', follow))
}
