/** Shows everybody on the scene who isn't a resident: passers-by, staff and pets. Their number is not limited. */
import { detachActor, type MountResult } from '@/game/core/playback/actor-mounts'
import { beatAnchorAt } from '@/game/core/playback/beats'
import type { CastRuntime, StagePoint, StageScene } from '@/game/core/playback/stage'
import type { ActorState } from '@/game/core/world/records'
import { roomForPlace, worldMapScene } from '@/game/core/world/scene-registry'
import { actorAppearance } from '@/game/sprites/looks/actor-look'
import { type CastActor, type CastScene, isRole, isShownOn } from './cast-types'
import { createMounting, type Placing, type RuntimeOptions } from './mounting'

export function createSceneActorRuntime(options: RuntimeOptions) {
  const { source, registry, puppetry, activeBeats, onActorDeferred } = options
  const mounting = createMounting(options)
  const ownActors = () => registry.values().filter((actor) => !isRole(actor))

  function stateOf(actorId: string): ActorState | null {
    const state = source.allActors[actorId]
    return state && state.actor_kind !== 'role' ? state : null
  }

  /** Returns an actor's scene; null if it is a resident, has no position, travels, or is in a place without a scene. */
  function actorMountKey({ actor_kind, place_id, visual_state }: ActorState): string | null {
    if (actor_kind === 'role' || !beatAnchorAt(visual_state.body)) return null
    try {
      const sceneKey = source.placeToScene(place_id)
      return sceneKey === worldMapScene ? null : sceneKey
    } catch {
      return null
    }
  }

  function ensureActor(state: ActorState): CastActor {
    const { actor_id: actorId, display_name: name, actor_kind: actorKind } = state
    if (!name) throw new Error(`[sceneActorRuntime] ${actorId || 'unknown'} 缺少 display_name`)
    const appearance = actorAppearance(state)
    const actor = registry.get(actorId)
    if (!actor) return registry.add(puppetry.createActor({ actorId, name, actorKind, appearance }))
    actor.setDisplayName(name)
    actor.setAppearance(appearance)
    actor.actorKind = actorKind
    actor.interactable = state.interactable === true
    return actor
  }

  function resolveActorEntry({ anchors }: CastScene, { actor_id, place_id, visual_state }: ActorState): StagePoint {
    const at = beatAnchorAt(visual_state.body)
    return (at && anchors.resolveAnchorStaticPoint(at, actor_id)) ?? anchors.getSpawnPoint(roomForPlace(place_id))
  }

  const forPlayback = {
    sync(scene: CastScene, mode, actorIds) {
      const takesOver = mode === 'take-over' || mode === 'remount'
      const poses = takesOver || mode === 'pose'
      const everybody = () => new Set([...ownActors().map(({ actorId }) => actorId), ...Object.keys(source.allActors)])
      return mounting.forEach(actorIds ?? everybody(), (actorId) => {
        const state = stateOf(actorId)
        const known = registry.get(actorId)
        if (known && isRole(known)) return
        const isBusy = !takesOver && source.isVisualLaneBusyFor(actorId)
        if (!state) return known && (isBusy ? onActorDeferred(actorId) : registry.remove(actorId))

        const belongsHere = actorMountKey(state) === scene.mapKey
        if (!belongsHere && !known) return
        const actor = ensureActor(state)
        if (!belongsHere) return actor.scene && (isBusy ? onActorDeferred(actorId) : detachActor(actor))

        // 'reference' means that another actor is about to walk up to this one. So this actor is added even if beats
        // are queued for it. It only has to wait while one of them is playing.
        const isReference = mode === 'reference' && !actor.scene && !activeBeats.has(actorId)
        if (isBusy && !isReference && (actor.scene !== scene || poses)) return onActorDeferred(actorId, poses)
        if (mode === 'remount' && actor.scene === scene) detachActor(actor)
        const isWanted = () => !isReference || !activeBeats.has(actorId)
        return place(actor, scene, state, { poses, isWanted })
      })
    },

    mountArrivals: (scene: CastScene): Promise<void> =>
      mounting.forEach(activeBeats.keys(), (actorId) => {
        const arrival = mounting.arrivalOf(actorId, scene.mapKey)
        return arrival && forPlayback.mountForPlayback(actorId, scene, arrival.from_scene)
      }),

    async mountForPlayback(actorId, scene: CastScene, fromScene) {
      const state = stateOf(actorId)
      if (!state) return null
      const actor = ensureActor(state)
      if (!fromScene && actorMountKey(state) === scene.mapKey && !isShownOn(actor, scene))
        return place(actor, scene, state, { priority: 'playback' })
      return mounting.enter(actor, scene, () =>
        fromScene ? scene.anchors.resolveRoleEntryPoint(fromScene, actorId, {}) : resolveActorEntry(scene, state),
      )
    },

    hardReset(): void {
      mounting.cancelPending()
      for (const actor of ownActors()) actor.hardReset()
    },
    cancelPendingMounts: mounting.cancelPending,
  } satisfies CastRuntime

  const place = (actor: CastActor, scene: CastScene, state: ActorState, how: Placing): Promise<MountResult> =>
    mounting.place(actor, scene, state, {
      ...how,
      read() {
        const now = stateOf(actor.actorId)
        return now && actorMountKey(now) === scene.mapKey ? now : null
      },
      resolveEntry: (now) => resolveActorEntry(scene, now),
    })

  return {
    ...forPlayback,
    actorMountKey,
    /** Updates names and looks, also of busy actors. */
    syncMetadata: (scene: StageScene, ids: Iterable<string>): Promise<void> =>
      mounting.forEach(ids, (id) => {
        const state = stateOf(id)
        return state && mounting.refreshLook(ensureActor(state), scene)
      }),
  }
}
