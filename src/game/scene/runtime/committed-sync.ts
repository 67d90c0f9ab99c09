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

/** `force`: also pose those who are in place. */
export type CommittedSync = (force: boolean) => Promise<void>

export function createCommittedSceneSync(options: CommittedSyncOptions): CommittedSync {
  const { source, getCommittedScene } = options
  const { controller, roleRuntime, actorRuntime } = options.runtime

  return async (force) => {
    const scene = getCommittedScene()
    if (!scene) return
    const { runId } = controller
    const viewerId = source.currentRoleId
    const isCurrent = () =>
      controller.runId === runId && source.currentRoleId === viewerId && getCommittedScene() === scene

    await roleRuntime.syncRoleActors(source.allRolePresences, scene, force)
    if (!isCurrent()) return
    await actorRuntime.syncSceneActors(scene, force, source.allActors)
    const state = source.allRolePresences[viewerId ?? '']
    if (!isCurrent() || !viewerId || !state || source.isVisualLaneBusyFor(viewerId)) return
    // A forced sync has posed the viewer already; this brings a new look after one that was not.
    await roleRuntime
      .mountRoleActorOnScene(viewerId, scene, { state, respectLane: true })
      .catch((error) => options.onActorFailed(viewerId, error))
  }
}
