/** Keeps the names over a scene's actors in place, and at one size on the screen. */
import { refreshActorLabelStyles } from '../actor/decorations/labels'
import type { SceneActor } from '../actor/scene-actor'
import { uiPixels } from '../engine/ui-pixels'
import type { BaseScene } from '../scenes/base-scene'
import { pickLabelled, stackLabels } from './label-layout'

const labelLift = 70 // map px from an actor's feet to the lowest row
const stackGap = 8 // these three in pixels of the interface
const stackStep = 18
const titleRowHeight = 14

export class NameLabels {
  private shown: SceneActor[] = []
  private isStale = true

  constructor(private readonly scene: BaseScene) {}

  /** Decided at the next frame, once for a whole crowd that arrives. */
  refreshVisibility(): void {
    this.isStale = true
  }

  /** After the interface's scale or the pixel ratio may have changed. */
  refreshStyles(): void {
    for (const actor of this.scene.actors()) refreshActorLabelStyles(actor)
  }

  /** Every frame. */
  layOut(): void {
    if (this.isStale) this.pickShown()
    const labelled = this.shown.flatMap((actor) => {
      const { sprite, nameLabel, titleLabel } = actor
      if (!sprite || !nameLabel || actor.scene !== this.scene) return []
      const width = Math.max(nameLabel.width, titleLabel?.width ?? 0) / this.zoom
      return { actor, x: sprite.x, y: sprite.y, width, titleHeight: this.titleHeight(actor) }
    })
    const emotes = this.scene.actors().flatMap((actor) => {
      const hasIcon = actor.iconBubble ?? actor.itemIcon
      return hasIcon && actor.sprite ? [{ x: actor.sprite.x, y: actor.sprite.y }] : []
    })
    const lifts = stackLabels(labelled, this.onMap(stackGap), this.onMap(stackStep), emotes)
    labelled.forEach(({ actor }, index) => {
      actor.nameLabelStackShift = lifts[index] ?? 0
      this.place(actor)
    })
  }

  private place(actor: SceneActor): void {
    const { sprite, nameLabel, titleLabel } = actor
    if (!sprite || !nameLabel) return
    const { cameraDirector: camera } = this.scene
    const x = camera.snapToScreen(sprite.x)
    const y = camera.snapToScreen(sprite.y) - camera.snapToScreen(labelLift + actor.nameLabelStackShift)
    nameLabel.setPosition(x, y - this.titleHeight(actor)).setScale(1 / this.zoom)
    titleLabel?.setPosition(x, y).setScale(1 / this.zoom)
  }

  private pickShown(): void {
    const { world } = this.scene.deps
    const labelled = new Map(this.scene.actors().flatMap((actor) => (actor.nameLabel ? [[actor.actorId, actor]] : [])))
    const picked = pickLabelled(world.currentRoleId, world.nameLabelPriorityRoleIds, (id) => labelled.has(id))
    this.isStale = false
    this.shown = [...picked].flatMap((id) => labelled.get(id) ?? [])
    for (const [id, actor] of labelled) {
      const isShown = picked.has(id)
      if (actor.nameLabel?.visible === isShown && (actor.titleLabel?.visible ?? isShown) === isShown) continue
      actor.nameLabel?.setVisible(isShown)
      actor.titleLabel?.setVisible(isShown)
      actor.nameLabelStackShift = 0
      actor.updateDecorations()
    }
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
