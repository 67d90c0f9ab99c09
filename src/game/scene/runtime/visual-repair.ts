/** Brings a scene that has drifted back to the world copy, by the gentlest means that will do. */
import type { ActorRegistry } from './actor-registry'
import type { CastScene, Puppetry } from './cast'
import type { CommittedSync } from './committed-sync'
import { findVisualRepairNeed, type RepairNeed } from './repair-need'
import type { RepairReason } from './repair-scheduler'
import type { SceneCanvasSource } from './scene-deps'
import type { SceneRuntime, SceneSwitch } from './scene-runtime'

interface VisualRepairOptions {
  source: SceneCanvasSource
  scenes: SceneSwitch
  registry: ActorRegistry
  puppetry: Puppetry
  runtime: SceneRuntime
  sync: CommittedSync
  lookAgain(reason: RepairReason): void
}

export function createVisualRepair(options: VisualRepairOptions) {
  const { source, scenes, registry, puppetry, runtime, sync } = options
  const { roleRuntime, actorRuntime, timelinePlayer } = runtime

  const findNeed = (scene: CastScene): RepairNeed | null =>
    findVisualRepairNeed({
      source,
      scene,
      displayedRoleIds: roleRuntime.selectDisplayedRoles(source.allRolePresences, scene),
      actors: registry.values(),
      activeBeats: timelinePlayer.activeBeats,
      actorMountKey: actorRuntime.actorMountKey,
      spriteNeedsRepair(actorId) {
        const actor = registry.get(actorId)
        return !actor || puppetry.needsTextureRepair(scene, actor)
      },
    })

  async function repairCommittedScene(reason: RepairReason, force: boolean): Promise<void> {
    const wanted = source.committedScene
    if (!wanted) return
    const scene = scenes.getActiveScene()
    if (scene?.mapKey !== wanted) return scenes.startSceneImmediate(wanted)
    if (source.justHardReset) return // which puts everybody in place
    // Right after a commit, the others of the new place are still on their way: that is no drift.
    if (reason === 'store-commit') return sync('keep')
    // Nor is somebody whose pictures are on their way, and a remount would cut everybody else's beat.
    if (!force && (roleRuntime.isMounting() || actorRuntime.isMounting())) return options.lookAgain(reason)

    const need: RepairNeed | null = force ? { kind: 'sprite', detail: 'forced' } : findNeed(scene)
    if (need?.kind === 'overmount') {
      console.info(`[visualRepair] force 同步 (${reason}): ${need.detail}`)
      await sync('pose')
    } else if (need) {
      console.info(`[visualRepair] 整场重挂 (${reason}): ${need.detail}`)
      await Promise.all([
        roleRuntime.remountSceneRoleActors(source.allRolePresences, scene),
        actorRuntime.syncSceneActors(scene, 'remount', source.allActors),
      ])
    }
  }

  return { findNeed, repairCommittedScene }
}
