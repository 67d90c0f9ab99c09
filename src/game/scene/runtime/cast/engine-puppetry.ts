import { registerActorTexture } from '@/game/sprites/actor-textures'
import { SceneActor } from '../../actor/scene-actor'
import type { BaseScene } from '../../scenes/base-scene'
import { actorNeedsTextureRepair } from '../repairs/broken-figure'
import type { SceneCanvasSource } from '../scene-deps'
import { tapHandlerOf } from '../taps'
import type { Puppetry } from './cast-types'

export function createEnginePuppetry(source: SceneCanvasSource): Puppetry<SceneActor> {
  return {
    createActor(actor) {
      const { actorId, name, actorKind, appearance } = actor
      const onTap = tapHandlerOf(source, actor)
      return new SceneActor(actorId, name, { actorKind, appearance, onTap, interactable: onTap !== undefined })
    },
    registerActorTexture: (scene: BaseScene, look, options) => registerActorTexture(scene, look, options),
    needsTextureRepair: actorNeedsTextureRepair,
  }
}
