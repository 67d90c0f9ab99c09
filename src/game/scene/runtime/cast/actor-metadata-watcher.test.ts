/*
 * Runs the watcher with a plain object in place of a scene and mocks for the sync functions. The
 * active scene is a variable that the test switches from null to the park between two changes of
 * the actors.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { nextTick, shallowReactive } from 'vue'
import { STREET } from '@/game/core/testing/sample-snapshot'
import type { ActorState } from '@/game/core/world/records'
import type { CastScene } from './cast-types'
import { createActorMetadataWatcher } from './actor-metadata-watcher'

const nowhere = { x: 0, y: 0 }
const park: CastScene = {
  mapKey: 'park',
  isShuttingDown: false,
  resetSceneAnimations() {},
  entryData: {},
  anchors: {
    resolveRoleEntryPoint: () => nowhere,
    resolveAnchorStaticPoint: () => null,
    getSpawnPoint: () => nowhere,
  },
}

test('an actor change made while no scene is active is synced once the next scene is active', async () => {
  const state = { place_id: STREET, visual_state: { scene: 'park' } }
  const cat: ActorState = { actor_id: 'cat', display_name: 'Momo', actor_kind: 'pet', ...state }
  // Shallow, so only replacing `allActors` as a whole wakes the watcher, not a change inside it.
  const source = shallowReactive({ allRolePresences: {}, allActors: { cat }, isVisualLaneBusyFor: () => false })
  const sync = vi.fn()
  let scene: CastScene | null = null
  const { stop } = createActorMetadataWatcher({
    source,
    getCommittedScene: () => scene,
    needsRepair: () => false,
    // A constant key, so that the name alone makes the signatures differ: `cat|Momo||||false`
    // becomes `cat|Luna||||false`.
    actorMountKey: () => 'cat',
    syncActorMetadata: vi.fn(),
    sync,
  })
  onTestFinished(stop)
  source.allActors = { cat: { ...cat, display_name: 'Luna' } }
  // Vue runs watchers after a change in a later microtask, so the check has to wait for it.
  await nextTick()
  expect(sync).not.toHaveBeenCalled()

  scene = park
  // A copy with the same contents: it wakes the watcher, but the difference it finds is the rename
  // from before, which shows that the old signatures were kept.
  source.allActors = { ...source.allActors }
  await nextTick()
  // Called without ids, which asks for a sync of everybody, since the cat isn't busy.
  expect(sync).toHaveBeenCalledExactlyOnceWith()
})
