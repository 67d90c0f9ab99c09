/**
 * Handles taps in the city. A tap on a resident opens its card, and a tap on the player's own cat opens the page about
 * the home. A tap on empty ground closes the card.
 */
import type Phaser from 'phaser'
import type { SceneActor } from '../actor/scene-actor'
import type { BaseScene } from '../scenes/base-scene'
import type { NewActor } from './cast/cast-types'
import type { PeekAnchor, SceneCanvasSource } from './scene-deps'

export function tapHandlerOf(source: SceneCanvasSource, { actorId, actorKind, appearance }: NewActor) {
  if (actorKind === 'role') return (actor: SceneActor) => peekAt(source, actor)
  return 'kind' in appearance && appearance.kind === 'cat' ? () => source.openPet(actorId) : undefined
}

export function closePeek(source: SceneCanvasSource): void {
  if (source.peekRoleId) source.closePeek()
}

function peekAt(source: SceneCanvasSource, { actorId, scene, sprite }: SceneActor): void {
  if (!source.canOpenPeek || !sprite || !scene?.isPlaybackRenderable()) return
  const anchor = toStageFrame(scene, sprite, source.stageSelector)
  if (anchor) source.openPeek(actorId, anchor)
}

/** Returns where an actor is in the game screen's stage element. */
function toStageFrame(scene: BaseScene, sprite: Phaser.GameObjects.Sprite, stageSelector: string): PeekAnchor | null {
  const { canvas, scale } = scene.game
  const stage = canvas.closest<HTMLElement>(stageSelector)
  if (!stage) return null
  const [frame, box] = [stage.getBoundingClientRect(), canvas.getBoundingClientRect()]
  const enlarged = frame.width / stage.offsetWidth || 1 // how much the phone column's transform enlarges the stage
  const onCanvas = scene.cameraDirector.worldToScreen(sprite.x, sprite.y)
  return {
    x: (box.left - frame.left + (onCanvas.x * box.width) / scale.width) / enlarged,
    y: (box.top - frame.top + (onCanvas.y * box.height) / scale.height) / enlarged,
    height: (sprite.displayHeight * scene.cameraDirector.view.zoom * box.height) / scale.height / enlarged,
    frameWidth: stage.offsetWidth,
    frameHeight: stage.offsetHeight,
  }
}
