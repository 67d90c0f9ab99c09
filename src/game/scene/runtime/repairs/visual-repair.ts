/** Corrects a scene that differs from the client's copy of the world. Disturbs the actors as little as possible. */
import { isMountPending } from '@/game/core/playback/actor-mounts'
import type { SyncMode } from '@/game/core/playback/stage'
import type { ActorRegistry } from '../cast/actor-registry'
import type { CastScene, Puppetry } from '../cast/cast-types'
import type { SceneCanvasSource } from '../scene-deps'
import type { SceneRuntime, SceneSwitch } from '../scene-runtime'
import { findVisualRepairNeed, type RepairNeed } from './repair-need'
import type { RepairReason } from './repair-scheduler'

interface VisualRepairOptions {
  source: SceneCanvasSource
  scenes: SceneSwitch
  registry: ActorRegistry
  puppetry: Puppetry
  runtime: SceneRuntime
  sync(mode: SyncMode): Promise<void>
  /** Whether another try to show or pose the actor is planned. */
  isAwaited(actorId: string): boolean
}

export function createVisualRepair(options: VisualRepairOptions) {
  const { source, scenes, registry, puppetry, runtime, sync } = options
  const { roleRuntime, actorRuntime, timelinePlayer } = runtime

  const findNeed = (scene: CastScene): RepairNeed | null =>
    findVisualRepairNeed({
      source,
      scene,
      displayedRoleIds: roleRuntime.selectDisplayedRoles(scene),
      actors: registry.values(),
      activeBeats: timelinePlayer.activeBeats,
      actorMountKey: actorRuntime.actorMountKey,
      spriteNeedsRepair(actorId) {
        const actor = registry.get(actorId)
        if (!actor) return true
        // An actor that is still loading or will be retried needs no repair. A repair interrupts all actors.
        const isComing = !actor.sprite && (isMountPending(actor) || options.isAwaited(actorId))
        return !isComing && puppetry.needsTextureRepair(scene, actor)
      },
    })

  async function repairCommittedScene(reason: RepairReason, force: boolean): Promise<void> {
    const wanted = source.committedScene
    if (!wanted) return
    const scene = scenes.getActiveScene()
    if (scene?.mapKey !== wanted) return scenes.startSceneImmediate(wanted)
    if (source.justHardReset) return // the hard reset places everybody itself
    // 'store-commit' means that the player's resident has just come to this scene. Other actors may still be loading.
    // That needs no repair, so 'keep' only adds the missing actors.
    if (reason === 'store-commit') return sync('keep')
    const need: RepairNeed | null = force ? { kind: 'sprite', detail: 'forced' } : findNeed(scene)
    if (need?.kind === 'overmount') {
      console.info(`[visualRepair] force 同步 (${reason}): ${need.detail}`)
      await sync('pose')
    } else if (need) {
      console.info(`[visualRepair] 整场重挂 (${reason}): ${need.detail}`)
      await sync('remount')
    }
  }

  return { findNeed, repairCommittedScene }
}
