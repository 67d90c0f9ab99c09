/** Moves actors at the pool: they swim in lanes, play in shallow water, lie in the sun, get in and out. */
import type { MapPoint } from '../../map/map-data'
import { directionOf } from '../../walk/direction'
import { sheetAnimKey, standIdle } from '../animation-keys'
import type { BeatPlay } from '../beats/beat-end'
import type { BodyOf } from '../body-types'
import { eachFrame, type Stop } from '../each-frame'
import { distance, stepTowards } from '../movement-arithmetic'
import type { SceneActor } from '../scene-actor'
import { playSpot, poolEntryPoint, poolWalkPath, swimLanePoint } from './swimming-lanes'

const WADING_SPEED = 0.13 // px per ms
const AT_THE_EDGE = 40 // px; an actor farther from the approach point doesn't wade in, but appears in the water

/** Starts an actor's movement at the pool. The beat `exit` ends when the actor has left the water or its lounger. */
export function startPoolMotion(actor: SceneActor, { at, phase }: BodyOf<'pool'>, exit?: BeatPlay): Stop {
  const { scene, sprite } = actor
  const poseId = at?.kind === 'pose' ? at.id : ''
  const found = scene?.anchors.resolvePose(poseId)
  const approach = scene?.anchors.resolveAnchorWalkPoint(at, actor.actorId)
  if (!scene || !sprite || !found?.pool || !approach) throw new Error(`pool pose/approach missing: ${poseId}`)
  const pose = { ...found, pool: found.pool }
  const { mode } = pose.pool

  const show = (direction: string) =>
    actor.keepAnim(sheetAnimKey(actor, `pool_${mode === 'lounge' ? 'lounge' : direction}`))
  const ownPlace = (time: number) =>
    mode === 'swim' ? swimLanePoint(pose, time) : { ...playSpot(pose), direction: 'down' }

  if (phase === 'stay' && mode === 'lounge') {
    actor.setPosition(pose.x, pose.y, pose.delta)
    show('lounge')
    return () => {}
  }

  const way: ((time: number) => MapPoint)[] = []
  if (phase === 'exit') way.push(...poolWalkPath(pose, sprite, approach).map((point) => () => point))
  else if (distance(sprite, approach) < AT_THE_EDGE) way.push(() => poolEntryPoint(pose, approach), ownPlace)

  let here: MapPoint = { x: sprite.x, y: sprite.y }
  const wade = (target: MapPoint, delta: number) => {
    if (distance(here, target) > 0.5) show(directionOf(target.x - here.x, target.y - here.y))
    here = stepTowards(here, target, delta * WADING_SPEED)
    actor.glideTo(here)
    if (here === target) way.shift()
  }
  const stay = (time: number) => {
    const place = ownPlace(time)
    actor.glideTo(place)
    show(place.direction)
  }
  function step(time: number, delta: number): void {
    if (way[0]) return wade(way[0](time), delta)
    if (phase === 'stay') return stay(time)
    actor.setPosition(here.x, here.y)
    standIdle(actor, 'down')
    stop()
    exit?.finish()
  }
  if (way.length === 0) stay(scene.time.now)
  const stop = eachFrame(scene, step, { sprite, onError: exit?.fail })
  return stop
}
