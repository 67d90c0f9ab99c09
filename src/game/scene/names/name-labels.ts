/** Keeps the names over a scene's actors in place, and at one size on the screen. */
import type { SceneActor } from '../actor/scene-actor'
import { uiPixels } from '../engine/ui-pixels'
import type { BaseScene } from '../scenes/base-scene'
import { refreshActorLabelStyles } from './name-and-title'
import { stackLabels, watchKeptFree } from './names-out-of-the-way'
import { showNames } from './whose-names'

const labelLift = 70 // map px from an actor's feet up to its labels
const stackGap = 8 // UI pixels, as in the next two lines
const stackStep = 18
const titleRowHeight = 14
const glideMs = 60

export class NameLabels {
  private shown: SceneActor[] = []
  private isStale = true
  private readonly keptFree: ReturnType<typeof watchKeptFree>

  constructor(private readonly scene: BaseScene) {
    this.keptFree = watchKeptFree(scene)
  }

  /** Chooses in the next frame whose names are shown, so that an arriving crowd causes only one choice. */
  refreshVisibility(): void {
    this.isStale = true
  }

  /** Call this when the interface's scale or the pixel ratio may have changed. */
  refreshStyles(): void {
    for (const actor of this.scene.actors()) refreshActorLabelStyles(actor)
  }

  /** Call this in every drawn frame. */
  layOut(deltaMs: number): void {
    if (this.isStale) {
      this.isStale = false
      this.shown = showNames(this.scene)
    }
    const labelled = this.shown.flatMap((actor) => {
      const { sprite, nameLabel, titleLabel } = actor
      if (!sprite || !nameLabel || actor.scene !== this.scene) return []
      const width = Math.max(nameLabel.width, titleLabel?.width ?? 0) / this.zoom
      const lift = actor.nameLabelStackShift ?? 0
      return { actor, x: sprite.x, y: sprite.y - labelLift, width, titleHeight: this.titleHeight(actor), lift }
    })
    const lifts = stackLabels(labelled, this.onMap(stackGap), this.onMap(stackStep), this.keptFree())
    const share = Math.exp(-deltaMs / glideMs)
    labelled.forEach(({ actor }, index) => {
      const wanted = lifts[index] ?? 0
      const left = (wanted - (actor.nameLabelStackShift ?? wanted)) * share
      actor.nameLabelStackShift = Math.abs(left) < 0.5 ? wanted : wanted - left
      this.place(actor)
    })
  }

  private place(actor: SceneActor): void {
    const { sprite, nameLabel, titleLabel } = actor
    if (!sprite || !nameLabel) return
    const { cameraDirector: camera } = this.scene
    const x = camera.snapToScreen(sprite.x)
    const y = camera.snapToScreen(sprite.y) - camera.snapToScreen(labelLift + (actor.nameLabelStackShift ?? 0))
    nameLabel.setPosition(x, y - this.titleHeight(actor)).setScale(1 / this.zoom)
    titleLabel?.setPosition(x, y).setScale(1 / this.zoom)
  }

  private get zoom(): number {
    return this.scene.cameraDirector.zoom
  }

  private onMap(px: number): number {
    return uiPixels(this.scene, px) / this.zoom
  }

  private titleHeight({ titleLabel }: SceneActor): number {
    return titleLabel ? this.onMap(titleRowHeight) : 0
  }
}
