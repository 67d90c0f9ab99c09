/** What pets do while no beat plays: a cat strolls about its resting place, the dog runs all over the farm. */
import type { StandingBody } from '@/game/core/playback/beats'
import type { MapPoint } from '../../map/map-data'
import { mounted } from '../actor-sprite'
import { currentDirection, shownWardrobe } from '../animation-keys'
import { eachFrame, type Stop } from '../each-frame'
import { allAlong, distance, firstGood, randomBetween } from '../movement-arithmetic'
import type { SceneActor } from '../scene-actor'
import { stopWalking, walkTo } from '../start-and-stop-walking'

interface Habits {
  gait: 'walk' | 'run'
  firstRestMs: number
  restMs(): number
  pickTarget(from: MapPoint): MapPoint | null
  /** May return how long to rest after this walk; otherwise `restMs()` applies. */
  onArrive(walkedMs: number): number | void
}

/**
 * Stores a cat's resting place, and returns the body to apply. With `keepCatRest`, the cat stays where it has strolled
 * to, if its resting place is the same as before.
 */
export function noteCatRest(actor: SceneActor, body: StandingBody | null, keepCatRest: boolean): StandingBody | null {
  const before = actor.catRestPoint
  actor.catRestPoint = null
  if (shownWardrobe(actor) !== 'cat' || (body?.action !== 'idle' && body?.action !== 'sleep')) return body
  if (body.at?.kind !== 'point') return body
  actor.catRestPoint = body.at
  const isUnchanged = before?.x === body.at.x && before.y === body.at.y
  return keepCatRest && isUnchanged ? { ...body, at: { kind: 'current' } } : body
}

export function startCatRoaming(actor: SceneActor): Stop {
  const { scene, sprite } = mounted(actor, ' roam')
  const { x, y } = actor.catRestPoint ?? sprite // `sprite` may have strolled away from the resting place
  const home = { x, y }
  const rooms = [...scene.points.rooms.values()]
  const roomAt = ({ x, y }: MapPoint) =>
    rooms.find((rects) => rects.some((r) => x >= r.x && x < r.x + r.width && y >= r.y && y < r.y + r.height))
  const room = roomAt(home)
  if (rooms.length > 0 && !room) return () => {} // a cat outside all rooms has nowhere to go
  const isFree = (point: MapPoint) =>
    roomAt(point) === room && scene.pathfinder.ground.hasClearance(point.x, point.y, 16, 0)

  return roam(actor, {
    gait: 'walk',
    firstRestMs: 4000,
    restMs: () => randomBetween(4000, 9000),
    pickTarget(from) {
      const target = { x: home.x + randomBetween(-48, 48), y: home.y + randomBetween(-32, 32) }
      return distance(from, target) >= 16 && allAlong(from, target, 12, isFree) ? target : null
    },
    onArrive() {
      if (Math.random() < 0.3) actor.playAnim(actor.animKey('sit', currentDirection(actor)))
    },
  })
}

export function startFarmDogRoaming(actor: SceneActor): Stop {
  const { scene } = mounted(actor, ' roam')
  const anywhere = () => ({ x: randomBetween(24, scene.mapWidth - 24), y: randomBetween(24, scene.mapHeight - 24) })
  const isWorthARun = (from: MapPoint, to: MapPoint) => {
    const { ground } = scene.pathfinder
    return (
      distance(from, to) >= 96 &&
      ground.isReachablePoint(from.x, from.y, to.x, to.y) &&
      ground.hasClearance(to.x, to.y, 22, 6)
    )
  }

  return roam(actor, {
    gait: 'run',
    firstRestMs: 0,
    restMs: () => randomBetween(3500, 8000),
    pickTarget: (from) => firstGood(16, anywhere, (to) => isWorthARun(from, to)),
    onArrive: (ranMs) => Math.max(1000, ranMs * randomBetween(0.8, 1.2)),
  })
}

function roam(actor: SceneActor, habits: Habits): Stop {
  const { scene, sprite } = mounted(actor, ' roam')
  let restMs = habits.firstRestMs
  let walkedMs = 0
  function step(_time: number, delta: number): void {
    if (actor.isWalking) walkedMs += delta
    else restMs -= delta
    if (actor.isWalking || restMs > 0) return
    restMs = habits.restMs()
    walkedMs = 0
    const target = habits.pickTarget(sprite)
    const arrive = () => (restMs = habits.onArrive(walkedMs) ?? restMs)
    // A blocked path is no error: after its next rest the pet picks another target.
    if (target) walkTo(actor, target, arrive, { animPrefix: habits.gait, onError() {} })
  }
  return eachFrame(scene, step, { sprite, onStop: () => stopWalking(actor) })
}
