/** Moves all walkers of one scene along their paths. Time passes only through `advance`. */
import type { Direction, MapPoint } from '../map/map-data'
import type { MapPoints } from '../map/map-points'
import { directionOf } from './direction'
import { Ground } from './ground'
import { doorPathSteps, type WalkStep } from './halts-at-doors'
import { waitsForOther, patienceOf } from './letting-others-first'
import { Doors, type DoorHost } from './open-and-close-doors'
import { walkSpeed } from './walk-speed'
import type { PathWalker, WalkerSprite, WalkOptions } from './walker'

interface PathfinderHost extends DoorHost {
  readonly mapKey: string
  readonly points: Pick<MapPoints, 'doorways'>
  snapToScreen(coordinate: number): number
  /** Called with the errors of walks that have no `onError`. */
  reportFailure(stage: string, error: unknown): void
}

export interface Walk {
  walker: PathWalker
  sprite: WalkerSprite
  actionId: number
  at: MapPoint // the exact position; between steps, the sprite is on whole screen pixels, so that it doesn't shimmer
  steps: WalkStep[] // not yet reached
  heading: Direction | null // towards the first step; null until the walker sets off for it
  waitsFor: number // ms, at a door or behind somebody
  patience: number // how many more times this walker waits for others
  waitsBehind: Walk | null // prevents two walkers from waiting for each other
  done: () => void
  options: WalkOptions
}

const pixelsPerMs = walkSpeed / 1000
const shortestStretch = 2 // px; for a shorter stretch the walker doesn't turn
const isAlive = ({ walker, sprite, actionId, options }: Walk) =>
  walker.actionId === actionId && walker.sprite === sprite && (options.isActive?.() ?? true)

export class ScenePathfinder {
  /** May be replaced at any time: walks go on, and doors stay in use. */
  ground = new Ground(0, 0)
  readonly doors: Doors
  private readonly walks = new Map<PathWalker, Walk>()

  constructor(private readonly host: PathfinderHost) {
    this.doors = new Doors(host)
  }

  /** Walks to (x, y), or as near as one can stand, then calls `done`. Ends the walker's earlier walk. */
  findPathAndWalk(walker: PathWalker, x: number, y: number, done: () => void, options: WalkOptions = {}): void {
    const { sprite } = walker
    if (!sprite) return done()
    this.stopWalk(walker)
    if (options.departure) return this.leavePose(walker, sprite, { x, y }, done, options)

    const { ground } = this
    const [start, goal] = [this.footing(sprite), this.footing({ x, y })]
    const path = ground.isReachablePoint(start.x, start.y, goal.x, goal.y) && ground.findPath(start, goal)
    if (!path) {
      const error = new Error(
        `[pathfinding] no path in ${this.host.mapKey}: ${walker.actorId} -> (${goal.x}, ${goal.y})`,
      )
      if (!options.onError) throw error
      return options.onError(error)
    }
    if (path.length === 1) {
      walker.setPosition(goal.x, goal.y)
      return done()
    }
    if (start.x !== sprite.x || start.y !== sprite.y) walker.setPosition(start.x, start.y)
    this.begin(walker, sprite, doorPathSteps(path, this.host.points.doorways, ground), done, options)
  }

  /** Ends the walk without calling its `done`. */
  stopWalk(walker: PathWalker): void {
    this.walks.delete(walker)
    this.doors.releaseAll(walker)
  }

  advance(ms: number): void {
    this.doors.advance(ms)
    // A copy: a walk that begins during this loop must not move before the next frame.
    for (const walk of Array.from(this.walks.values())) {
      try {
        this.proceed(walk, ms)
      } catch (error) {
        if (this.isCurrent(walk)) this.stopWalk(walk.walker)
        if (walk.options.onError) walk.options.onError(error)
        else this.host.reportFailure('scene_walk', error)
      }
    }
  }

  goalsOfOthers(actorId: string): MapPoint[] {
    return [...this.walks.values()].flatMap(({ walker, steps }) => (walker.actorId !== actorId && steps.at(-1)) || [])
  }

  /** Ends all walks without calling their `done`. */
  reset(): void {
    this.walks.clear()
    this.doors.reset()
  }

  private isCurrent(walk: Walk): boolean {
    return this.walks.get(walk.walker) === walk
  }

  private footing(point: MapPoint): MapPoint {
    const { x, y } = this.ground.clamp(point)
    return this.ground.isWalkablePoint(x, y) ? { x, y } : this.ground.findApproachPoint(x, y)
  }

  /** Starts with a straight step out of the pose, drawn at the pose's depth or a higher one. Then walks on. */
  private leavePose(walker: PathWalker, sprite: WalkerSprite, goal: MapPoint, done: () => void, options: WalkOptions) {
    const { departure, depthFloor: _, ...onward } = options
    if (!departure) return
    const { x, y, depth } = departure
    if (!this.ground.isWalkablePoint(x, y))
      throw new Error(`[pathfinding] blocked pose departure in ${this.host.mapKey}: (${x}, ${y})`)
    const setOff = () => {
      walker.setPosition(x, y)
      this.findPathAndWalk(walker, goal.x, goal.y, done, onward)
    }
    this.begin(walker, sprite, [{ x, y, distance: 0 }], setOff, { ...onward, depthFloor: depth })
  }

  private begin(walker: PathWalker, sprite: WalkerSprite, steps: WalkStep[], done: () => void, options: WalkOptions) {
    const at = { x: sprite.x, y: sprite.y }
    const { actionId } = walker
    const fresh = { heading: null, waitsFor: 0, patience: patienceOf(options), waitsBehind: null }
    const walk: Walk = { walker, sprite, actionId, at, steps, ...fresh, done, options }
    this.walks.set(walker, walk)
    try {
      this.proceed(walk, 0)
    } catch (error) {
      if (this.isCurrent(walk)) this.stopWalk(walker)
      throw error
    }
  }

  /** Moves a walker. Time left over at a corner is spent on the next stretch, so nobody hesitates there. */
  private proceed(walk: Walk, ms: number): void {
    const { walker, at } = walk
    while (this.isCurrent(walk)) {
      if (!isAlive(walk)) return this.stopWalk(walker)
      const waited = Math.min(ms, walk.waitsFor)
      walk.waitsFor -= waited
      ms -= waited
      if (walk.waitsFor > 0) return

      const [step] = walk.steps
      if (!step) {
        this.stopWalk(walker)
        return walk.done()
      }
      const [dx, dy] = [step.x - at.x, step.y - at.y]
      const distance = Math.hypot(dx, dy)
      if (walk.heading || distance >= shortestStretch) {
        if (distance && waitsForOther(walk, { x: dx / distance, y: dy / distance }, this.walks.values())) continue
        if (!walk.heading) this.face(walk, directionOf(dx, dy))
        const stride = ms * pixelsPerMs
        if (stride < distance) {
          at.x += (dx * stride) / distance
          at.y += (dy * stride) / distance
          if (ms) this.place(walk, this.host.snapToScreen(at.x), this.host.snapToScreen(at.y))
          return
        }
        ms -= distance / pixelsPerMs
      }
      this.reach(walk, step)
    }
  }

  private face(walk: Walk, direction: Direction): void {
    const { walker, sprite, options } = walk
    walk.heading = direction
    walk.waitsBehind = null
    sprite.play(walker.animKey(options.animPrefix ?? 'walk', direction), true)
    options.onDirectionChange?.(direction)
  }

  private reach(walk: Walk, { x, y, door }: WalkStep): void {
    const { walker, at, steps } = walk
    steps.shift()
    walk.heading = null
    Object.assign(at, { x, y })
    this.place(walk, x, y)
    if (door?.state === 'closing') this.doors.release(walker, door.name)
    if (door?.state !== 'opening') return
    walk.waitsFor = this.doors.open(walker, door.name)
    const behind = steps.find((step) => step.door?.name === door.name)
    if (walk.waitsFor && behind) walker.standAndWait?.(directionOf(behind.x - x, behind.y - y))
  }

  private place({ walker, sprite, options }: Walk, x: number, y: number): void {
    sprite.x = x
    sprite.y = y
    sprite.setDepth(Math.max(y + (walker.depthBias ?? 0), options.depthFloor ?? -Infinity))
    walker.updateDecorations()
  }
}
