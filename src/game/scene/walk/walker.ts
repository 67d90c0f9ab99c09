import type { Direction, MapPoint } from '../map/map-data'

export interface WalkerSprite extends MapPoint {
  play(animationKey: string, keepIfPlaying: boolean): unknown
  setDepth(depth: number): unknown
}

/** Whoever can be walked across a map. */
export interface PathWalker {
  readonly actorId: string
  readonly actionId: number // a walk ends when this changes
  readonly sprite: WalkerSprite | null
  readonly depthBias?: number // added to y for the depth
  setPosition(x: number, y: number): void
  animKey(prefix: string, direction: Direction): string
  /** Moves along whatever hangs on the sprite. */
  updateDecorations(): void
  /** While a door opens, or somebody goes first; without this the legs go on walking. */
  standAndWait?(direction: Direction): void
}

/** The point to which somebody steps first who leaves a pose, and the depth of that pose. */
export interface PoseDeparture extends MapPoint {
  depth: number
}

export interface WalkOptions {
  departure?: PoseDeparture | null
  depthFloor?: number // the least depth on the way
  animPrefix?: string // "walk" unless given
  /** Once false, the walk ends without calling anything. */
  isActive?(): boolean
  /** Gets "no path", and whatever fails after the walk has begun. Without it these are thrown. */
  onError?(error: unknown): void
  onDirectionChange?(direction: Direction): void
}
