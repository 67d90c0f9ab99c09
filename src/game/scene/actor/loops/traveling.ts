/** Moves a traveller across the city's map between two updates from the backend. */
import { mounted } from '../actor-sprite'
import { comeToRest } from '../animation-keys'
import type { BodyOf } from '../body-types'
import { eachFrame, type Stop } from '../each-frame'
import type { SceneActor } from '../scene-actor'

type Journey = BodyOf<'traveling'>

const progressAfter = ({ progress = 0, remaining_ms: remaining = 0 }: Journey, elapsedMs: number): number =>
  remaining > 0 ? Math.min(1, progress + ((1 - progress) * elapsedMs) / remaining) : progress

/** Places the traveller where it is `elapsedMs` after the state in `journey`. Returns whether it is still moving. */
export function placeTraveler(actor: SceneActor, journey: Journey, elapsedMs: number): boolean {
  const progress = progressAfter(journey, elapsedMs)
  const point = actor.scene?.resolveTravelingPosePoint?.({ ...journey, progress }, actor.actorId)
  if (!point) throw new Error(`[SceneActor] ${actor.actorId} 当前场景不能播放 traveling`)
  const isUnderWay = progress < 1 && (journey.remaining_ms ?? 0) > 0
  actor.glideTo(point)
  actor.keepAnim(actor.animKey(isUnderWay ? 'walk' : 'idle', point.direction))
  return isUnderWay
}

export function startTraveling(actor: SceneActor, journey: Journey): Stop {
  const { scene, sprite } = mounted(actor, '播放 traveling')
  let elapsed = 0
  function step(_time: number, delta: number): void {
    elapsed += delta
    if (!placeTraveler(actor, journey, elapsed)) stop()
  }
  placeTraveler(actor, journey, 0)
  const stop = eachFrame(scene, step, { sprite, onStop: () => comeToRest(actor) })
  return stop
}
