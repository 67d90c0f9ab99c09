/** Shows, hides and animates the objects on a scene's map. The animations only move on when `advance` is called. */
import type { AnimationFrame, MapObject } from '../../map/map-data'
import { framesOf, resolveObjectAnimation } from '../../map/object-states'
import { playFrames } from './frame-player'
import { isConditional, isObjectShown, occupy, sleepVariants, type ObjectSituation } from './which-objects-show'

/**
 * What is needed of a sprite. `MapObjects` neither creates nor destroys pictures; that stays with
 * the caller of `add`.
 */
interface ObjectPicture {
  setFrame(file: string): unknown
  setVisible(visible: boolean): unknown
}

interface PlacedObject<Picture> {
  sprite: Picture
  obj: MapObject
  room: string
  /**
   * Either `idle` or the last other state that `setState` accepted.
   */
  state: string
}

interface ObjectsHost extends Pick<ObjectSituation, 'equipmentOf'> {
  hasPicture(file: string): boolean
}

export class MapObjects<Picture extends ObjectPicture> {
  /**
   * Keyed by name: a later animated object with the same name takes the place of the earlier one.
   */
  readonly animated = new Map<string, PlacedObject<Picture>>()
  /**
   * Objects outside this list never have their visibility changed here.
   */
  private readonly conditional: PlacedObject<Picture>[] = []
  /**
   * Holds at most one animation per object, since starting another replaces the entry.
   */
  private readonly playing = new Map<PlacedObject<Picture>, (ms: number) => void>()
  private readonly situation: ObjectSituation

  constructor(private readonly host: ObjectsHost) {
    this.situation = {
      seats: new Map(),
      overlays: new Map(),
      swaps: new Map(),
      // Looked up afresh at each refresh. An unknown name gives `false`, so it counts as not idle.
      isIdle: (name) => this.animated.get(name)?.state === 'idle',
      equipmentOf: (room) => host.equipmentOf(room),
    }
  }

  add(sprite: Picture, obj: MapObject, room: string): void {
    const placed = { sprite, obj, room, state: 'idle' }
    if (obj.class === 'animated' && obj.name) this.animated.set(obj.name, placed)
    // An `animated` object waits for `setState`, while others start looping as soon as they are
    // added.
    if (obj.class !== 'animated' && obj.animation?.length) this.play(placed, [], obj.animation)
    if (isConditional(obj)) this.conditional.push(placed)
  }

  advance(ms: number): void {
    for (const moveOn of this.playing.values()) moveOn(ms)
  }

  refreshVisibility(): void {
    for (const { sprite, obj, room } of this.conditional) sprite.setVisible(isObjectShown(obj, room, this.situation))
  }

  /** If the state can't be shown, this throws and leaves the object as it was. */
  setState(name: string, state: string): void {
    const placed = this.animated.get(name)
    if (!placed) throw new Error(`[scene_anim] unknown animated object: ${name} -> ${state}`)
    const animation = resolveObjectAnimation(placed.obj, state)
    if (!animation) throw new Error(`[scene_anim] no frames defined: ${name} -> ${state}`)
    // States are often set again without a change. That must not restart a looped animation.
    if (placed.state === state && (animation.kind !== 'simple' || animation.loop)) return

    // Checked before anything changes, because `play` would pass over a missing picture without an
    // error.
    const missing = framesOf(animation).find(({ file }) => !this.host.hasPicture(file))
    if (missing) throw new Error(`[scene_anim] missing texture: ${missing.file}`)
    if (animation.kind === 'idle') {
      // Otherwise the next `advance` could put an animation frame over the idle picture.
      this.playing.delete(placed)
      placed.sprite.setFrame(placed.obj.file)
    } else {
      // A nested animation needs frames in its body even if it has an intro, because the body is
      // what repeats.
      const frames = animation.kind === 'nested' ? animation.body : animation.frames
      if (!frames.length) throw new Error(`[scene_anim] empty frames: ${name}`)
      if (animation.kind === 'nested') this.play(placed, animation.intro ?? [], frames)
      else if (animation.loop) this.play(placed, [], frames)
      else this.play(placed, frames, [])
    }
    // A state that resolves to idle, whatever its name, is stored as `idle`, so that `isIdle`
    // recognises it. This has to come before the refresh, which reads it.
    placed.state = animation.kind === 'idle' ? 'idle' : state
    if (placed.obj.hidden_when_idle) this.refreshVisibility()
  }

  resetToIdle(): void {
    for (const name of this.animated.keys()) this.setState(name, 'idle')
  }

  setSwappableSleep(base: string, slot: 'left' | 'right', occupied: boolean): void {
    // Exactly one of the four variants is shown at a time. If one were missing, the bed would
    // disappear whenever its turn came.
    for (const variant of sleepVariants) this.mustHave('swappable', base + variant)
    occupy(this.situation.swaps, base, slot, occupied)
    this.refreshVisibility()
  }

  setSleepOverlay(name: string, actorId: string, occupied: boolean): void {
    this.mustHave('sleep_overlay', name)
    // Holders are kept by actor, so the blanket stays until the last one has left.
    occupy(this.situation.overlays, name, actorId, occupied)
    this.refreshVisibility()
  }

  setSeatPoseOccupied(pose: string, actorId: string, occupied: boolean): void {
    occupy(this.situation.seats, pose, actorId, occupied)
    // Unlike beds and blankets, a pose without any object is accepted. It is still recorded, but
    // there is nothing to refresh.
    if (this.conditional.some(({ obj }) => obj.seat_pose === pose)) this.refreshVisibility()
  }

  private mustHave(kind: MapObject['class'], name: string): void {
    if (!this.conditional.some(({ obj }) => obj.class === kind && obj.name === name))
      throw new Error(`[${kind}] unknown object: ${name}`)
  }

  private play(placed: PlacedObject<Picture>, once: AnimationFrame[], loop: AnimationFrame[]): void {
    const show = ({ file }: AnimationFrame) => {
      // With a missing picture the previous frame stays up, while the time of the missing one
      // still runs.
      if (this.host.hasPicture(file)) placed.sprite.setFrame(file)
    }
    this.playing.set(placed, playFrames(once, loop, show))
  }
}
