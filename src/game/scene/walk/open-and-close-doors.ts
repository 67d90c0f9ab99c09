/** Opens a door for the first walker, and closes it behind the last one. */
import type { MapObject } from '../map/map-data'
import { frameDuration, resolveObjectAnimation } from '../map/object-states'

export interface DoorHost {
  readonly animatedObjects: ReadonlyMap<string, { obj: MapObject }>
  setObjectState(name: string, state: string): void
}

interface DoorUse {
  users: Set<object> // empty while the door closes
  movesFor: number // ms until the door is open, or shut
}

export class Doors {
  private readonly uses = new Map<string, DoorUse>()

  constructor(private readonly host: DoorHost) {}

  /** Opens the door, if nobody uses it yet. Returns how many ms the walker has to wait. */
  open(walker: object, door: string): number {
    let use = this.uses.get(door)
    if (!use?.users.size) {
      use = { users: new Set(), movesFor: this.duration(door, 'opening') }
      this.duration(door, 'closing') // throws here if this animation is missing, not later in `release`
      this.host.setObjectState(door, 'opening')
      this.uses.set(door, use)
    }
    use.users.add(walker)
    return Math.max(0, use.movesFor)
  }

  release(walker: object, door: string): void {
    const use = this.uses.get(door)
    if (!use?.users.delete(walker) || use.users.size) return
    use.movesFor = this.duration(door, 'closing')
    this.host.setObjectState(door, 'closing')
  }

  releaseAll(walker: object): void {
    for (const door of this.uses.keys()) this.release(walker, door)
  }

  advance(ms: number): void {
    for (const [door, use] of this.uses) {
      use.movesFor -= ms
      if (use.movesFor > 0 || use.users.size) continue
      this.uses.delete(door)
      this.host.setObjectState(door, 'idle')
    }
  }

  /** Forgets who uses the doors, but doesn't open or close any. */
  reset(): void {
    this.uses.clear()
  }

  private duration(door: string, state: 'opening' | 'closing'): number {
    const object = this.host.animatedObjects.get(door)?.obj
    if (!object) throw new Error(`[doorway] unknown animated object: ${door}`)
    const animation = resolveObjectAnimation(object, state)
    if (animation?.kind !== 'simple' || animation.loop || !animation.frames.length)
      throw new Error(`[doorway] expected one-shot ${door}.${state}`)
    return animation.frames.reduce((sum, frame) => sum + frameDuration(frame), 0)
  }
}
