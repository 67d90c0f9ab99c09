/** For tests: a scene and its walkers without an engine. */
import type { CollisionShape, InteractionPoint, MapObject } from '../../map/map-data'
import { parseInteractionPoints } from '../../map/map-points'
import { Ground } from '../ground'
import { ScenePathfinder } from '../walking'

interface YardMap {
  width: number
  height: number
  collisions?: CollisionShape[]
  interactions?: InteractionPoint[]
  objects?: MapObject[]
}

export function walkYard({ width, height, collisions, interactions = [], objects = [] }: YardMap, mapKey = 'yard') {
  const doorStates: string[] = []
  const failures: unknown[] = []
  const points = parseInteractionPoints(mapKey, interactions)
  const pathfinder = new ScenePathfinder({
    mapKey,
    points,
    animatedObjects: new Map(objects.map((obj) => [obj.name ?? '', { obj }])),
    // Keeps the state but drops the object's name, so the states of several doors would end up
    // mixed in one list.
    setObjectState: (_, state) => void doorStates.push(state),
    snapToScreen: (coordinate) => coordinate,
    reportFailure: (_, error) => void failures.push(error),
  })
  pathfinder.ground = new Ground(width, height, collisions)
  // Advances in frames of 10 ms, the last one shorter if need be: `pass(25)` runs frames of 10, 10
  // and 5 ms.
  function pass(ms: number): void {
    for (let left = ms; left > 0; left -= 10) pathfinder.advance(Math.min(10, left))
  }
  return { pathfinder, points, doorStates, failures, pass }
}

export function walkerAt(x: number, y: number) {
  const played: string[] = []
  const sprite = {
    x,
    y,
    depth: y,
    // Skips a key that repeats the last one, so `played` lists changes of animation, not frames. A
    // key that returns later is added again.
    play: (key: string) => played.at(-1) === key || played.push(key),
    setDepth: (depth: number) => void Object.assign(sprite, { depth }),
  }
  return {
    actorId: 'ada',
    actionId: 0,
    sprite,
    played,
    // Moves the sprite created here, even if a test has since put another one into the walker's
    // `sprite`.
    setPosition: (x: number, y: number) => void Object.assign(sprite, { x, y }),
    animKey: (prefix: string, direction: string) => `${prefix}_${direction}`,
    standAndWait: (direction: string) => void played.push(`idle_${direction}`),
    updateDecorations() {},
  }
}
