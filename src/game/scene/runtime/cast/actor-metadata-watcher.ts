/**
 * Updates the scene's actors when the client's copy of the world changes. While an actor still has actions to play,
 * only its name and look change. Its place changes afterwards. New names and looks of residents are not noticed here:
 * `syncMetadata` and `syncNamesAndTitles` in residents.ts update them.
 */
import { watch } from 'vue'
import type { ActorState } from '@/game/core/world/records'
import type { SceneCanvasSource } from '../scene-deps'
import type { CastScene } from './cast-types'

interface MetadataWatcherOptions {
  source: Pick<SceneCanvasSource, 'allRolePresences' | 'allActors' | 'isVisualLaneBusyFor'>
  /** Returns the active scene, if it is the one that the world copy describes. */
  getCommittedScene(): CastScene | null
  needsRepair(scene: CastScene): boolean
  actorMountKey(state: ActorState): string | null
  syncActorMetadata(scene: CastScene, actorIds: string[]): void
  sync(actorIds?: ReadonlySet<string>): void
}

export function createActorMetadataWatcher(options: MetadataWatcherOptions) {
  const { source, getCommittedScene } = options
  const deferred = new Set<string>()

  function signatureOf(state: ActorState): string {
    const { display_name, title, sprite_kind, sprite_variant, interactable } = state
    return [options.actorMountKey(state), display_name, title, sprite_kind, sprite_variant, interactable === true].join(
      '|',
    )
  }
  const readSignatures = () => new Map(Object.entries(source.allActors).map(([id, state]) => [id, signatureOf(state)]))
  let signatures = readSignatures()

  function onChange(havePresencesChanged: boolean): void {
    const scene = getCommittedScene()
    if (!scene) return // the signatures stay, so that the next run finds what changed meanwhile
    const before = signatures
    signatures = readSignatures()
    const changed = [...new Set([...before.keys(), ...signatures.keys()])].filter(
      (id) => before.get(id) !== signatures.get(id),
    )
    const busy = changed.filter((id) => source.isVisualLaneBusyFor(id))
    for (const id of busy) deferred.add(id)
    if (busy.length > 0) options.syncActorMetadata(scene, busy)
    if (busy.length < changed.length || (havePresencesChanged && options.needsRepair(scene))) options.sync()
  }

  const stopWatching = watch([() => source.allRolePresences, () => source.allActors], ([now], [before]) =>
    onChange(now !== before),
  )

  return {
    deferActor: (actorId: string): void => void deferred.add(actorId),
    onLaneIdle(actorId: string): void {
      if (deferred.delete(actorId)) options.sync(new Set([actorId]))
    },
    resetDeferred: (): void => deferred.clear(),
    stop(): void {
      stopWatching()
      deferred.clear()
    },
  }
}
