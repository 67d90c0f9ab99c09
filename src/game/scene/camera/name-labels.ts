/** Keeps the names over a scene's actors in place, and at one size on the screen. */
import { refreshActorLabelStyles } from '../actor/decorations/labels'
import type { SceneActor } from '../actor/scene-actor'
import { uiPixels } from '../engine/ui-pixels'
import type { BaseScene } from '../scenes/base-scene'
import { type KeptFree, pickLabelled, stackLabels } from './label-layout'

const labelLift = 70 // map px from an actor's feet to the lowest row
const stackGap = 8 // these three in pixels of the interface
const stackStep = 18
const titleRowHeight = 14
const emoteRoomMs = 3000 // a sleeper has one every few seconds, and the name would hop all night
const glideMs = 60
// From an actor's feet, in map px.
const emotePlace = { x: 0, width: 30, top: -98, bottom: -61 }
const itemPlace = { ...emotePlace, top: -106 }
const badgePlace = { x: 20, width: 24, top: -64, bottom: -38 }
const headPlace = { x: 0, width: 24, top: -50, bottom: -20 }

export class NameLabels {
  private shown: SceneActor[] = []
  private isStale = true
  private readonly emoteRoomUntil = new WeakMap<SceneActor, number>()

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
  layOut(deltaMs: number): void {
    if (this.isStale) this.pickShown()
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

  /** Emotes, also where one was until lately if its owner has stayed; badges; the head of whom the player watches. */
  private keptFree(): KeptFree[] {
    const { now } = this.scene.time
    return this.scene.actors().flatMap((actor) => {
      const { sprite, iconBubble, itemIcon, statusBadge } = actor
      if (!sprite) return []
      if (iconBubble ?? itemIcon) this.emoteRoomUntil.set(actor, now + emoteRoomMs)
      else if (actor.isWalking) this.emoteRoomUntil.delete(actor)
      const places = []
      if (now < (this.emoteRoomUntil.get(actor) ?? 0)) places.push(itemIcon ? itemPlace : emotePlace)
      if (statusBadge) places.push(badgePlace)
      if (actor.actorId === this.scene.deps.world.currentRoleId) places.push(headPlace)
      return places.map(({ x, width, top, bottom }) => ({
        x: sprite.x + x,
        width,
        top: sprite.y + top,
        bottom: sprite.y + bottom,
      }))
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
      actor.nameLabelStackShift = null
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
