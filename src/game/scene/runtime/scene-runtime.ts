/** Puts together what plays the world on the scenes: the controller, the timeline, the two runtimes and the cap. */
import { createVisualPlaybackController } from '@/game/core/playback/playback-controller'
import type { Beat, VisualState } from '@/game/core/playback/records'
import type { SceneAssetLoadState, StillFits } from '@/game/core/playback/stage'
import { createTimelinePlayer } from '@/game/core/playback/timeline-player'
import type { ActorRegistry } from './actor-registry'
import { createSceneActorRuntime } from './actor-runtime'
import type { CastScene, Puppetry } from './cast'
import { createDisplayCap } from './display-cap'
import type { RuntimeOptions } from './mounting'
import { createSceneRoleRuntime } from './role-runtime'
import type { SceneCanvasSource } from './scene-deps'

/** Which scene is shown, and the ways to another. */
export interface SceneSwitch {
  getActiveScene(): CastScene | null
  /** Nothing when that scene is shown or loading. */
  startSceneImmediate(sceneKey: string): void
  /** Behind the card of a change of place. */
  startScene(sceneKey: string, onOverlayFinished: () => void): void
  cancelSceneLoad(sceneKey: string): void
  assetLoadState(sceneKey: string): SceneAssetLoadState | null
}

interface SceneRuntimeOptions extends Pick<RuntimeOptions, 'onActorDeferred' | 'onActorFailed'> {
  source: SceneCanvasSource
  scenes: SceneSwitch
  registry: ActorRegistry
  puppetry: Puppetry
  onRoleHiddenFromDisplay(): void
}

export type SceneRuntime = ReturnType<typeof createSceneRuntime>

export function createSceneRuntime(options: SceneRuntimeOptions) {
  const { source, scenes, registry, puppetry } = options
  const displayCap = createDisplayCap({
    getCurrentRoleId: () => source.currentRoleId,
    getPriorityRoleIds: () => source.nameLabelPriorityRoleIds,
  })

  const controller = createVisualPlaybackController({
    world: source,
    getTimelinePlayer: () => timelinePlayer,
    getCast: () => cast,
    getActor: registry.get,
    getActiveScene: scenes.getActiveScene,
    displayCap,
    leaveSceneActors: registry.leaveScene,
    startSceneImmediate: scenes.startSceneImmediate,
    cancelSceneLoad: scenes.cancelSceneLoad,
  })

  /** Loads the sheets that a beat or an end state shows. */
  async function prepareActorBeat(actorId: string, step: Beat | VisualState): Promise<StillFits | undefined> {
    const actor = registry.get(actorId)
    if (!actor?.scene || ('beat_type' in step && step.beat_type)) return undefined
    const { scene, appearance } = actor
    const { runId } = controller
    const stillFits = () =>
      controller.runId === runId &&
      registry.get(actorId) === actor &&
      actor.scene === scene &&
      actor.appearance === appearance
    try {
      const body = step.body ?? null
      await puppetry.registerActorTexture(scene, appearance, { body, priority: 'playback', isActive: stillFits })
    } catch (error) {
      if (stillFits()) throw error
    }
    if (!stillFits()) return () => false
    actor.syncTextureToAppearance()
    return stillFits
  }

  const timelinePlayer = createTimelinePlayer({
    getActor: registry.get,
    getActors: registry.values,
    getRunId: () => controller.runId,
    getTransitionAssetLoad: (actorId, { to_scene }) =>
      actorId === source.currentRoleId ? scenes.assetLoadState(to_scene) : null,
    prepareActorBeat,
    prepareBeatReferences: controller.prepareBeatReferences,
    getBeatSkipReason: controller.getBeatSkipReason,
  })

  const { activeBeats } = timelinePlayer
  const roleRuntime = createSceneRoleRuntime({ ...options, activeBeats, displayCap })
  const actorRuntime = createSceneActorRuntime({ ...options, activeBeats })
  const cast = [roleRuntime, actorRuntime]

  return { controller, displayCap, timelinePlayer, roleRuntime, actorRuntime, cast }
}
