import type { Direction, MapPoint } from '../map/map-data'

export interface WalkerSprite extends MapPoint {
  play(animationKey: string, keepIfPlaying: boolean): unknown
  setDepth(depth: number): unknown
}

export interface PathWalker {
  readonly actorId: string
  readonly actionId: number // a walk ends when this changes
  readonly sprite: WalkerSprite | null
  readonly depthBias?: number // the sprite's depth is its y plus this number
  setPosition(x: number, y: number): void
  animKey(prefix: string, direction: Direction): string
  /** Called whenever the sprite has moved, so that its icons and badges can follow. */
  updateDecorations(): void
  /** Called when the walker starts to wait for a door or another walker. Without it, the walking animation goes on. */
  standAndWait?(direction: Direction): void
}

/** Where an actor steps first when it leaves a pose, and the depth of that pose. */
export interface PoseDeparture extends MapPoint {
  depth: number
}

export interface WalkOptions {
  departure?: PoseDeparture | null
  depthFloor?: number // minimum depth; set only for the step out of a pose, such as a bed
  animPrefix?: string // "walk" unless given
  /** As soon as this returns false, the walk ends without a callback. */
  isActive?(): boolean
  /**
   * Called if there is no path, or if the walk fails later. Without this function, `findPathAndWalk` throws if there is
   * no path, and the scene reports later errors.
   */
  onError?(error: unknown): void
  onDirectionChange?(direction: Direction): void
}
