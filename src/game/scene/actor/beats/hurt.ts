/** Being hit: a flash, and a small jolt away from the blow. */
import type { Direction } from '@/game/core/playback/beats'
import { mounted } from '../actor-sprite'
import { currentDirection } from '../animation-keys'
import type { BodyOf } from '../body-types'
import { setBodyEmote } from '../decorations/activity-emote'
import { applyPose, offsetTo } from '../pose'
import type { SceneActor } from '../scene-actor'
import { finishAfter, type BeatPlay } from './beat-end'

const JOLT = 6 // px
/**
 * Unit steps in the direction the actor faces, with y growing downwards. They serve as the blow's
 * origin when the attacker cannot be located.
 */
const AHEAD: Record<Direction, [number, number]> = { right: [1, 0], left: [-1, 0], down: [0, 1], up: [0, -1] }

export function playHurt(actor: SceneActor, body: BodyOf<'hurt'>, play: BeatPlay): void {
  applyPose(actor, 'hurt', body)
  setBodyEmote(actor, body, play.icon, 'beat')
  // Comes after `applyPose`, since the fallback reads the direction the actor faces by then.
  recoil(actor, offsetTo(actor, body.face_actor_id) ?? AHEAD[currentDirection(actor)])
  finishAfter(actor, play, play.durationMs ?? 375, () => actor.restoreRecoil?.())
}

function recoil(actor: SceneActor, [blowX, blowY]: [number, number]): void {
  const { scene, sprite } = mounted(actor, '播放 hurt')
  const { x, y, depth, alpha } = sprite
  // An attacker 30 px to the left gives the offset [-30, 0], so `back` is -6 / 30 = -0.2 and x
  // moves by +6: away from the blow, whatever the distance.
  const back = -JOLT / Math.hypot(blowX, blowY)
  // Used instead of `actor.setPosition`, which clears `poseDeparture`. A seated actor needs that to get up later.
  const follow = () => {
    sprite.setDepth(depth + sprite.y - y)
    actor.updateDecorations()
  }
  const ease = 'Quad.easeOut'
  const to = { x: x + blowX * back, y: y + blowY * back }
  scene.tweens.add({ targets: sprite, ...to, duration: 90, ease, yoyo: true, onUpdate: follow })
  scene.tweens.add({ targets: sprite.setAlpha(0.55), alpha, duration: 120, ease })
  // Clears itself first so that it takes effect once, then stops both tweens and puts back the
  // values saved at the start. A sprite the actor no longer uses is not touched.
  actor.restoreRecoil = () => {
    actor.restoreRecoil = null
    scene.tweens.killTweensOf(sprite)
    if (actor.sprite !== sprite) return
    sprite.setPosition(x, y).setAlpha(alpha)
    follow()
  }
}
