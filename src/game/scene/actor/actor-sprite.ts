import type Phaser from 'phaser'
import { catOriginY } from '@/game/sprites/pets/pet-catalogue'
import { isSheetOfCharacter } from '@/game/sprites/sheets/sheet-keys'
import type { MapPoint } from '../map/map-data'
import { removeLabels, showLabels } from '../names/name-and-title'
import type { BaseScene } from '../scenes/base-scene'
import { animationSuffix, currentDirection, shownWardrobe, wardrobeOf } from './animation-keys'
import { clearOverlay } from './decorations/carried-thing'
import { syncStatusBadge } from './decorations/status-badge'
import type { SceneActor } from './scene-actor'

type Sprite = Phaser.GameObjects.Sprite

export function mounted(actor: SceneActor, purpose: string): { scene: BaseScene; sprite: Sprite } {
  const { scene, sprite } = actor
  if (!scene || !sprite) throw new Error(`[SceneActor] ${actor.actorId} 尚未挂载，无法${purpose}`)
  return { scene, sprite }
}

export function mountSprite(actor: SceneActor, scene: BaseScene, { x, y }: MapPoint): Sprite {
  // Throws before the sprite is created, so that no unfinished sprite stays in the scene.
  const idle = actor.animKey('idle', 'down')
  if (!scene.anims.exists(idle)) throw new Error(`[SceneActor] missing animation: ${idle}`)

  const sprite = scene.add.sprite(x, y, actor.sheetKey).setDepth(y).play(idle)
  actor.scene = scene
  actor.sprite = sprite
  applyLook(actor, sprite)
  if (actor.onTap) listenForTaps(actor, scene, sprite)
  showLabels(actor)
  return sprite
}

function applyLook(actor: SceneActor, sprite: Sprite): void {
  actor.shown = { look: actor.appearance, sheetKey: actor.sheetKey }
  sprite.setOrigin(0.5, shownWardrobe(actor) === 'cat' ? catOriginY : 1)
}

function listenForTaps(actor: SceneActor, scene: BaseScene, sprite: Sprite): void {
  sprite.setInteractive({ useHandCursor: actor.interactable || actor.actorKind === 'role' })
  sprite.on('pointerdown', (pointer: Phaser.Input.Pointer) => {
    pointer.event?.stopPropagation() // otherwise `SceneCanvas` takes it for a tap on empty ground
    scene.cameraDirector.actorPointerDown(() => {
      if (actor.sprite === sprite) actor.onTap?.(actor)
    })
  })
}

export function unmountSprite(actor: SceneActor): void {
  const { scene, sprite } = actor
  actor.scene = null
  actor.sprite = null
  actor.shown = null
  sprite?.destroy()
  removeLabels(actor)
  syncStatusBadge(actor, null, null)
  scene?.nameLabels.refreshVisibility()
}

/** Switches the sprite to the actor's latest look. The current animation goes on if the new look has it, too. */
export function showCurrentSheet(actor: SceneActor): void {
  const { scene, sprite, sheetKey } = actor
  if (!scene || !sprite || (actor.shownSheetKey === sheetKey && showsItsSheet(actor, sprite))) return
  if (!scene.textures.exists(sheetKey)) throw new Error(`[SceneActor] missing texture for appearance: ${sheetKey}`)

  const sameWardrobe = shownWardrobe(actor) === wardrobeOf(actor.appearance)
  const resumed = `${sheetKey}_${animationSuffix(actor)}`
  const direction = currentDirection(actor)
  const progress = sprite.anims.getProgress()
  applyLook(actor, sprite)
  if (sameWardrobe && scene.anims.exists(resumed)) {
    sprite.play(resumed).anims.setProgress(progress) // keeps it in step with the animation of a carried tool
  } else {
    clearOverlay(actor)
    actor.playAnim(actor.animKey(actor.isWalking ? 'walk' : 'idle', direction))
  }
}

export const showsItsSheet = ({ shownSheetKey }: SceneActor, { texture }: Sprite): boolean =>
  shownSheetKey !== null && isSheetOfCharacter(texture.key, shownSheetKey)
