/**
 * One person or pet in the city's scenes: its state, and the methods that playback and the scene call.
 * Interrupting the actor raises `actionId`; a delayed step does nothing if `actionId` has changed meanwhile.
 */
import type Phaser from 'phaser'
import type { Beat, Direction, StandingBody, VisualState } from '@/game/core/playback/beats'
import type { StageActor } from '@/game/core/playback/stage'
import { appearanceSheetKey, type ActorLook } from '@/game/sprites/looks/actor-look'
import type { FarmAnimalCompanion } from '../farm/led-animal'
import type { MapPoint } from '../map/map-data'
import { renameLabel, showTitle } from '../names/name-and-title'
import type { SceneDeps } from '../runtime/scene-deps'
import type { BaseScene } from '../scenes/base-scene'
import type { PathWalker, PoseDeparture } from '../walk/walker'
import { mountSprite, showCurrentSheet, unmountSprite } from './actor-sprite'
import { animationKey, animationSuffix, comeToRest, standIdle, wardrobeOf } from './animation-keys'
import { dispatchBeat } from './beats/play-beat'
import type { CarriedOverlay } from './decorations/carried-thing'
import { clearBubble, type IconBubble } from './decorations/emote-or-item'
import { clearFloatTexts } from './decorations/float-text'
import { placeDecorations } from './decorations/moving-along'
import { syncStatusBadge, type StatusBadge } from './decorations/status-badge'
import type { Stop } from './each-frame'
import { applyVisualState } from './end-states'
import { interrupt } from './interruption'
import { dismissSpeechBubbles, type SpeechBubbleState } from './speech/speech-bubbles'
import type { HeldObjects } from './taken-seats-and-beds'

type Sprite = Phaser.GameObjects.Sprite
type Text = Phaser.GameObjects.Text

export interface SceneActorOptions {
  appearance: ActorLook
  title?: string | null
  actorKind?: string
  interactable?: boolean
  onTap?: ((actor: SceneActor) => void) | null
}

/** Any file may read these fields. For most of them, a comment says which files may write them. */
export class SceneActor implements StageActor, PathWalker {
  // Who it is. Written by runtime/cast/
  name = ''
  title: string | null
  actorKind: string // "role" for a resident
  interactable: boolean
  onTap: ((actor: SceneActor) => void) | null

  // Its look and its sprite. Written here and in actor-sprite.ts
  appearance: ActorLook
  sheetKey: string
  shown: { look: ActorLook; sheetKey: string } | null = null // what the sprite shows; `appearance` may be newer
  scene: BaseScene | null = null
  sprite: Sprite | null = null
  deps: SceneDeps | null = null // kept when the actor leaves the scene, because later beats may need them

  // Its decorations. Each is written by the file in decorations/, speech/ or names/ that draws it. A reset removes all
  // decorations except the labels and the badge.
  nameLabel: Text | null = null
  titleLabel: Text | null = null
  nameLabelStackShift: number | null = null // how far names/name-labels.ts lifts the name; null until placed
  shownEmote: IconBubble | null = null
  itemIcon: Sprite | null = null
  statusBadge: StatusBadge | null = null
  carriedOverlay: CarriedOverlay | null = null
  speechBubble: SpeechBubbleState | null = null
  thoughtBubble: SpeechBubbleState | null = null
  readonly floatTexts = new Set<Text>()

  // What it does. Written through `setBody`, `setLoop` and `endBubbleWithStep`
  private body: StandingBody | null = null // the latest pose or activity, set by a beat or an end state
  private stopLoop: Stop | null = null
  private hasStepScopedBubble = false
  actionId = 0 // raised only by interruption.ts, to cancel delayed steps
  readonly pendingBeats = new Map<() => void, Beat>() // calling a key ends its beat; written by beats/play-beat.ts

  // What must be undone before the actor does something else. `releaseBody` in interruption.ts does that:
  // add a call there for each new field.
  isWalking = false
  stopRenovationMotion: Stop | null = null
  restoreRecoil: Stop | null = null
  readonly held: HeldObjects = { seat: null, bed: null, blanket: null }

  // What the actor remembers. The file named beside a field sets it. This class resets all three fields.
  poseDeparture: PoseDeparture | null = null // pose.ts: the first step of the next walk, such as out of a bed
  catRestPoint: MapPoint | null = null // loops/pet-roaming.ts
  farmAnimalCompanion: FarmAnimalCompanion | null = null // farm/led-animal.ts

  constructor(
    readonly actorId: string,
    displayName: string,
    { appearance, title, actorKind = 'role', interactable = false, onTap = null }: SceneActorOptions,
  ) {
    this.title = title || null
    this.actorKind = actorKind
    this.interactable = interactable
    this.onTap = onTap
    this.appearance = appearance
    this.sheetKey = appearanceSheetKey(appearance)
    this.setDisplayName(displayName)
  }

  get shownSheetKey(): string | null {
    return this.shown?.sheetKey ?? null
  }

  get isInLoop(): boolean {
    return this.stopLoop !== null
  }

  get hasRenovationVisual(): boolean {
    return this.stopRenovationMotion !== null
  }

  setDisplayName(name: string): void {
    if (!name) throw new Error(`[SceneActor] ${this.actorId} 缺少 display name`)
    if (name === this.name) return
    this.name = name
    renameLabel(this)
  }

  setTitle(title: string | null | undefined): void {
    if ((title || null) === this.title) return
    this.title = title || null
    showTitle(this)
  }

  /** Returns whether the look is new. The sprite shows it after the next `syncTextureToAppearance`. */
  setAppearance(appearance: ActorLook): boolean {
    const sheetKey = appearanceSheetKey(appearance)
    if (sheetKey === this.sheetKey) return false
    this.appearance = appearance
    this.sheetKey = sheetKey
    return true
  }

  syncTextureToAppearance(): void {
    showCurrentSheet(this)
  }

  /**
   * Returns the pose and the animation to load with a new look, so that they can go on. A change between city and farm
   * clothes ends them, so both are null then.
   */
  resumeTextureOptions(): { body: StandingBody | null; animationSuffix: string | null } {
    const carriesOn = this.shown && wardrobeOf(this.shown.look) === wardrobeOf(this.appearance)
    return carriesOn
      ? { body: this.body, animationSuffix: animationSuffix(this) }
      : { body: null, animationSuffix: null }
  }

  setBody(body: StandingBody | null): void {
    this.body = body
  }

  /** `stop` ends the new loop, such as swimming or a pet's roaming. */
  setLoop(stop: Stop | null): void {
    this.stopLoop?.()
    this.stopLoop = stop
  }

  /** If `ends`, the emote's bubble ends with the current step. Otherwise it stays until it is replaced or fades. */
  endBubbleWithStep(ends: boolean): void {
    this.hasStepScopedBubble = ends
  }

  enterScene(scene: BaseScene, point: MapPoint): void {
    if (this.sprite) this.leaveScene()
    this.deps = scene.deps
    mountSprite(this, scene, point).once('destroy', (sprite: Sprite, withScene: boolean) => {
      if (this.sprite !== sprite) return
      // The engine has destroyed the sprite. A scene that is shutting down must not be called any more.
      this.sprite = null
      if (withScene) this.scene = null
      this.leave((beat) => beat.beat_type === 'transition')
    })
    scene.syncStagePerformance(this)
  }

  leaveScene({ settlePendingBeats = true } = {}): void {
    this.leave(() => !settlePendingBeats)
  }

  private leave(staysPending: (beat: Beat) => boolean): void {
    this.poseDeparture = null
    this.catRestPoint = null
    this.body = null
    this.dropAll(staysPending)
    this.scene?.syncStagePerformance(this, false)
    unmountSprite(this)
  }

  private dropAll(staysPending?: (beat: Beat) => boolean): void {
    interrupt(this, staysPending)
    this.farmAnimalCompanion?.destroy()
    this.farmAnimalCompanion = null
    clearFloatTexts(this)
    dismissSpeechBubbles(this)
  }

  hardReset(): void {
    this.catRestPoint = null
    this.body = null
    this.dropAll()
    comeToRest(this, 'down')
  }

  interruptCurrentBeat(): void {
    interrupt(this)
  }

  dispatchBeat(beat: Beat): Promise<void> {
    return dispatchBeat(this, beat)
  }

  applyVisualState(state: VisualState | null | undefined): void {
    if (state) applyVisualState(this, state)
  }

  /** Like `applyVisualState`, but a cat that has strolled away stays there, unless its resting place has changed. */
  applyTimelineEndState(state: VisualState | null | undefined): void {
    if (state) applyVisualState(this, state, { keepCatRest: true })
  }

  clearStepScopedTransient(): void {
    if (this.hasStepScopedBubble) clearBubble(this, { fade: true })
    this.hasStepScopedBubble = false
  }

  syncStatusBadge(iconId: string | null, progress: number | null): void {
    syncStatusBadge(this, iconId, progress)
  }

  setPosition(x: number, y: number, depthBias = 0): void {
    this.poseDeparture = null
    this.sprite?.setPosition(x, y)
    if (this.sprite && this.sprite.depth !== y + depthBias) this.sprite.setDepth(y + depthBias)
    this.updateDecorations()
  }

  /** Like `setPosition`, for a moving actor: rounds to whole screen pixels, so that the sprite doesn't shimmer. */
  glideTo({ x, y }: MapPoint): void {
    if (this.scene) this.setPosition(this.scene.snapToScreen(x), this.scene.snapToScreen(y))
  }

  standAndWait(direction: Direction): void {
    standIdle(this, direction)
  }

  updateDecorations(): void {
    placeDecorations(this)
    this.scene?.syncStagePerformance(this)
  }

  animKey(action: string, direction: Direction = 'down'): string {
    const { look, sheetKey } = this.shown ?? { look: this.appearance, sheetKey: this.sheetKey }
    return animationKey(look, sheetKey, action, direction)
  }

  /** Starts the animation at its first frame, even if it plays already. */
  playAnim(key: string): void {
    if (!this.sprite || !this.scene)
      throw new Error(`[SceneActor] ${this.actorId} 尚未挂载 sprite，无法播放动画 ${key}`)
    if (!this.scene.anims.exists(key)) throw new Error(`[SceneActor] missing animation: ${key}`)
    this.sprite.play(key)
  }

  keepAnim(key: string): void {
    if (this.sprite?.anims.currentAnim?.key !== key) this.playAnim(key)
  }
}
