/*
 * Sends a jogger round a closed route until the loop is stopped. The anchors are resolved once
 * into legs; after that each frame adds to the distance run, and the total alone decides the point
 * and the direction. The route and the start offset are checked before the actor is touched, and
 * stopping restores the animation speed.
 */
import type { Direction, MapPoint } from '../../map/map-data'
import { comeToRest } from '../animation-keys'
import type { BodyOf } from '../body-types'
import { eachFrame, type Stop } from '../each-frame'
import { between, distance } from '../movement-arithmetic'
import type { SceneActor } from '../scene-actor'

const JOG_SPEED = 0.085 // px per ms
const QUICK_LEGS = 1.4

interface JogRoute {
  legs: { from: MapPoint; to: MapPoint; length: number }[] // the last leg leads back to the first point
  length: number
}

function jogRoute(points: MapPoint[]): JogRoute {
  const legs = points.map((from, i) => {
    // The last point leads back to the first. A route of one point gets a leg of length 0 and is
    // refused below.
    const to = points[i + 1] ?? points[0]!
    return { from, to, length: distance(from, to) }
  })
  if (legs.some(({ length }) => length === 0)) throw new Error('jog route contains a zero length segment')
  return { legs, length: legs.reduce((sum, { length }) => sum + length, 0) }
}

/**
 * With legs of 300, 400 and 500 px, a run of 1100 leaves 400 px for the third leg, so the jogger
 * is four fifths along it.
 */
function jogPointAt({ legs, length: round }: JogRoute, run: number): MapPoint & { direction: Direction } {
  let left = run % round
  let index = 0
  // The last leg is never subtracted, so the index stays in range. Exactly at the end of an
  // earlier leg, the jogger is already on the next one.
  while (index < legs.length - 1 && left >= legs[index]!.length) left -= legs[index++]!.length
  const { from, to, length } = legs[index]!
  const [dx, dy] = [to.x - from.x, to.y - from.y]
  // On an exact diagonal, a runner is seen from the side, unlike a walker.
  const direction = Math.abs(dx) >= Math.abs(dy) ? (dx > 0 ? 'right' : 'left') : dy > 0 ? 'down' : 'up'
  return { ...between(from, to, left / length), direction }
}

export function startJogLoop(actor: SceneActor, body: BodyOf<'jog'>): Stop {
  const { scene, sprite } = actor
  if (!scene || !sprite) throw new Error('jog requires a mounted actor')
  const route = jogRoute(
    body.route.map((anchor) => {
      const point = scene.anchors.resolveAnchorStaticPoint(anchor, actor.actorId)
      if (!point) throw new Error(`jog route target missing: ${'id' in anchor ? anchor.id : anchor.kind}`)
      return point
    }),
  )
  let run = body.route_offset
  // Phrased as a negated range so that NaN is refused too.
  if (!(run >= 0 && run < route.length)) throw new Error('jog offset outside route')

  function step(_time: number, delta: number): void {
    run += delta * JOG_SPEED
    const point = jogPointAt(route, run)
    actor.glideTo(point)
    actor.keepAnim(actor.animKey('walk', point.direction))
  }
  function onStop(): void {
    // The time scale belongs to the sprite and would also quicken whatever animation it plays
    // next.
    if (actor.sprite) actor.sprite.anims.timeScale = 1
    comeToRest(actor)
  }
  // Places the jogger at its offset at once; a delta of 0 adds no distance.
  step(0, 0)
  sprite.anims.timeScale = QUICK_LEGS
  return eachFrame(scene, step, { sprite, onStop })
}
