/** Brings everybody on the active scene in line with the world copy, and gives up when either moves on meanwhile. */
import type { CastScene } from './cast'
import type { SceneCanvasSource } from './scene-deps'
import type { SceneRuntime } from './scene-runtime'

interface CommittedSyncOptions {
  source: SceneCanvasSource
  runtime: SceneRuntime
  getCommittedScene(): CastScene | null
  onActorFailed(actorId: string, error: unknown): void
}

export type CommittedSync = (mode: 'keep' | 'pose') => Promise<void>

export function createCommittedSceneSync(options: CommittedSyncOptions): CommittedSync {
  const { source, getCommittedScene } = options
  const { controller, roleRuntime, actorRuntime } = options.runtime

  return async (mode) => {
    const scene = getCommittedScene()
    if (!scene) return
    const { runId } = controller
    const viewerId = source.currentRoleId
    const isCurrent = () =>
      controller.runId === runId && source.currentRoleId === viewerId && getCommittedScene() === scene

    await roleRuntime.syncRoleActors(source.allRolePresences, scene, mode)
    if (!isCurrent()) return
    await actorRuntime.syncSceneActors(scene, mode, source.allActors)
    const state = source.allRolePresences[viewerId ?? '']
    if (!isCurrent() || !viewerId || !state || source.isVisualLaneBusyFor(viewerId)) return
    // 'pose' has posed the viewer already; after 'keep', this brings a new look.
    await roleRuntime
      .mountRoleActorOnScene(viewerId, scene, { state, respectLane: true })
      .catch((error) => options.onActorFailed(viewerId, error))
  }
}
