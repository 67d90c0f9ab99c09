/**
 * Creates and connects the parts that show the world's events in a scene: the playback of events, one runtime for
 * residents and one for all other actors, and the limit on how many residents are shown.
 */
import { createTimelinePlayer } from '@/game/core/playback/timeline-player'
import { createVisualPlaybackController } from '@/game/core/playback/playback-controller'
import type { SceneAssetLoadState } from '@/game/core/playback/stage'
import { createBeatPictures } from './beat-pictures'
import type { ActorRegistry } from './cast/actor-registry'
import type { CastScene, Puppetry } from './cast/cast-types'
import { createDisplayCap } from './cast/display-cap'
import type { RuntimeOptions } from './cast/mounting'
import { createSceneActorRuntime } from './cast/passers-by-and-pets'
import { createSceneRoleRuntime } from './cast/residents'
import type { SceneCanvasSource } from './scene-deps'

export interface SceneSwitch {
  getActiveScene(): CastScene | null
  /** Starts a scene without the transition card. Does nothing if that scene is shown or loading. */
  startSceneImmediate(sceneKey: string): void
  /** Starts the scene behind the transition card. */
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

  const timelinePlayer = createTimelinePlayer({
    getActor: registry.get,
    getActors: registry.values,
    getRunId: () => controller.runId,
    getTransitionAssetLoad: (actorId, { to_scene }) =>
      actorId === source.currentRoleId ? scenes.assetLoadState(to_scene) : null,
    prepareActorBeat: createBeatPictures({ registry, puppetry, getRunId: () => controller.runId }),
    prepareBeatReferences: controller.prepareBeatReferences,
    getBeatSkipReason: controller.getBeatSkipReason,
  })

  const { activeBeats } = timelinePlayer
  const roleRuntime = createSceneRoleRuntime({ ...options, activeBeats, displayCap })
  const actorRuntime = createSceneActorRuntime({ ...options, activeBeats }) // for everybody but residents
  const cast = [roleRuntime, actorRuntime]

  return { controller, displayCap, timelinePlayer, roleRuntime, actorRuntime, cast }
}
