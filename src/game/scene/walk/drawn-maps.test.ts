/*
 * Walks one actor through each drawn map, to show that its points, walls and doors fit together.
 * The actor goes from goal to goal without being reset, so every walk starts where the last one
 * ended. After each walk, the path is computed again to check where the actor waits at doors.
 */
import { expect, test } from 'vitest'
import { pointInShape } from '../map/collision-shapes'
import type { MapPoint } from '../map/map-data'
import { drawnMap, tiledAssets } from '../map/testing/drawn-maps'
import { doorPathSteps } from './halts-at-doors'
import { walkerAt, walkYard } from './testing/walk-yard'

const GRAZE = 4 // px of tolerance: the grid tests only the middles of its cells

test.each(tiledAssets)(
  'on the map %s, every pose and exit can be walked to without crossing a wall or a closed door',
  (asset) => {
    const map = drawnMap(asset)
    const { pathfinder, points, doorStates, failures } = walkYard(map, asset)
    const { ground } = pathfinder
    const spawn = points.spawnPoints.get('main')!
    // A pose with an approach is reached through that target, as the seat itself may be blocked.
    const poses = [...points.poses.values()].map((pose) => (pose.approach ? points.targets.get(pose.approach)! : pose))
    const around = ({ x, y }: MapPoint) =>
      [-GRAZE, GRAZE].flatMap((by) => [
        { x: x + by, y },
        { x, y: y + by },
      ])
    // Counts as inside only if the points 4 px away on all four sides are in the same shape too.
    const isInWall = (at: MapPoint) =>
      ground.isInsideCollision(at.x, at.y) &&
      map.collisions.some((shape) => around(at).every(({ x, y }) => pointInShape(shape, x, y)))

    const walker = walkerAt(spawn.x, spawn.y)
    const { sprite } = walker
    for (const goal of [...poses, ...points.transitions, ...points.spawnPoints.values()]) {
      const start = { x: sprite.x, y: sprite.y }
      let isThere = false
      pathfinder.findPathAndWalk(walker, goal.x, goal.y, () => (isThere = true))
      // A failed walk may never call back, so a failure also ends the loop.
      while (!isThere && !failures.length) {
        pathfinder.advance(50)
        if (isInWall(sprite)) throw new Error(`In a wall at ${sprite.x}, ${sprite.y}`)
      }
      expect(Math.hypot(sprite.x - goal.x, sprite.y - goal.y)).toBeLessThan(48)

      const steps = doorPathSteps(ground.findPath(start, sprite)!, points.doorways, ground)
      for (const { door, y, distance } of steps) {
        const foot = map.objects.find(({ name }) => name === door?.name)?.y ?? 0
        // A step of the same door with a smaller y lies higher on the map, so the actor comes from
        // below and must wait below the door's foot.
        const comesFromBelow =
          door?.state === 'opening' && steps.some((step) => step.door?.name === door.name && step.y < y)
        if (comesFromBelow && distance) expect(y, `waiting before ${door.name}`).toBeGreaterThan(foot)
      }
    }
    for (const pose of map.interactions) {
      if (pose.class !== 'pose' || !pose.departure) continue
      const { x, y } = points.targets.get(points.poses.get(pose.name)!.departure!)!
      expect(ground.isReachablePoint(x, y, spawn.x, spawn.y), `leaving ${pose.name}`).toBe(true)
    }
    pathfinder.advance(2000)
    // Maps without doors have no door states and count as idle.
    expect([failures, doorStates.at(-1) ?? 'idle']).toEqual([[], 'idle'])
  },
)
