/** Actors as the engine draws them, and what a tap on one does. */
import { registerActorTexture } from '@/game/sprites/actor-textures'
import { actorNeedsTextureRepair } from '../actor/actor-sprite'
import { SceneActor } from '../actor/scene-actor'
import type { BaseScene } from '../scenes/base-scene'
import type { NewActor, Puppetry } from './cast'
import type { SceneCanvasSource } from './scene-deps'
import { toStageFrame } from './stage-frame'

export function createEnginePuppetry(source: SceneCanvasSource): Puppetry<SceneActor> {
  function peekAt({ actorId, scene, sprite }: SceneActor): void {
    if (!source.canOpenPeek || !sprite || !scene?.isPlaybackRenderable()) return
    const anchor = toStageFrame(scene, sprite, source.stageSelector)
    if (anchor) source.openPeek(actorId, anchor)
  }

  function tapHandlerOf({ actorId, actorKind, appearance }: NewActor) {
    if (actorKind === 'role') return peekAt
    return 'kind' in appearance && appearance.kind === 'cat' ? () => source.openPet(actorId) : undefined
  }

  return {
    createActor(actor) {
      const { actorId, name, actorKind, appearance } = actor
      const onTap = tapHandlerOf(actor)
      return new SceneActor(actorId, name, { actorKind, appearance, onTap, interactable: onTap !== undefined })
    },
    registerActorTexture: (scene: BaseScene, look, options) => registerActorTexture(scene, look, options),
    needsTextureRepair: actorNeedsTextureRepair,
  }
}
