/** Keeps an actor for everybody who is no resident: passers-by, staff and pets. They have no display cap. */
import { detachActor, type MountResult } from '@/game/core/playback/actor-mounts'
import { beatAnchorAt } from '@/game/core/playback/beats'
import type { ActorRuntime, StagePoint, StageScene, SyncMode } from '@/game/core/playback/stage'
import type { ActorState } from '@/game/core/world/records'
import { roomForPlace, worldMapScene } from '@/game/core/world/scene-registry'
import { actorAppearance } from '@/game/sprites/actor-look'
import { type CastActor, type CastScene, isRole } from './cast'
import { createMounting, type RuntimeOptions } from './mounting'

type States = Record<string, ActorState>

export function createSceneActorRuntime(options: RuntimeOptions) {
  const { source, registry, puppetry, activeBeats, onActorDeferred } = options
  const mounting = createMounting(options)
  // The registry also holds the residents, so work on this runtime's own actors has to start from
  // this filtered list. `hardReset` on a resident isn't this runtime's business.
  const ownActors = () => registry.values().filter((actor) => !isRole(actor))

  /** The scene that shows an actor. None does one that stands nowhere, travels, or is in a place without a scene. */
  function actorMountKey({ actor_kind, place_id, visual_state }: ActorState): string | null {
    // An actor whose body yields no beat anchor has no spot to stand on, so it gets no scene,
    // whatever its place is.
    if (actor_kind === 'role' || !beatAnchorAt(visual_state.body)) return null
    try {
      const sceneKey = source.placeToScene(place_id)
      // The world map is a scene key too, but no actor is mounted there, so it counts as no scene.
      return sceneKey === worldMapScene ? null : sceneKey
    } catch {
      // A place that `placeToScene` throws on is treated like one without a scene, so the caller
      // takes the actor off instead of failing.
      return null
    }
  }

  // Looks the actor up and creates it if needed. It only updates the registry's entry and puts
  // nobody on a scene; the mount functions do that.
  function ensureActor(state: ActorState): CastActor {
    const { actor_id: actorId, display_name: name, actor_kind: actorKind } = state
    // Thrown before the registry is touched, so a state without a name neither adds an actor nor
    // changes a known one.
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
    // Both a body without an anchor and an anchor that the scene can't resolve end at the spawn
    // point of the place's room.
    return (at && anchors.resolveAnchorStaticPoint(at, actor_id)) ?? anchors.getSpawnPoint(roomForPlace(place_id))
  }

  /** A reference is somebody whom a beat walks up to; it is brought in only as long as it plays nothing itself. */
  async function mountCommitted(state: ActorState, scene: CastScene, poses: boolean, isReference: boolean) {
    const actor = ensureActor(state)
    // Looks and name are brought up to date first, so the mount works with the new appearance.
    const result = await mounting.mount(actor, scene, {
      priority: 'committed',
      body: state.visual_state.body,
      resolveEntry: () => resolveActorEntry(scene, state),
      // Asked of a reference because the world may move on during the mount: a replaced state
      // object or a beat of its own makes the mount unwanted. Identity is compared, so even an
      // equal copy of the state counts as a change.
      isWanted: () => !isReference || (source.allActors[state.actor_id] === state && !activeBeats.has(state.actor_id)),
    })
    // Without `poses`, an actor that was already here keeps its present pose, and only one who has
    // just come in takes the committed one. A cancelled mount changes no pose.
    if (!result.cancelled && (poses || !result.alreadyMounted)) actor.applyVisualState(state.visual_state)
  }

  // Unlike `mountCommitted`, this applies no visual state, because the beats decide the pose. With
  // `fromScene` the actor comes in at the entry point for that scene, otherwise where its state
  // puts it.
  async function mountForPlayback(state: ActorState, scene: CastScene, fromScene?: string): Promise<MountResult> {
    return mounting.mount(ensureActor(state), scene, {
      priority: 'playback',
      resolveEntry: () =>
        fromScene
          ? scene.anchors.resolveRoleEntryPoint(fromScene, state.actor_id, {})
          : resolveActorEntry(scene, state),
    })
  }

  // Brings this runtime's actors in line with `states`. The default ids join known actors with
  // those in `states`, because an actor that is missing from `states` must still be visited to be
  // removed.
  function syncSceneActors(
    scene: CastScene,
    mode: SyncMode | 'reference' | 'remount', // as 'take-over', but everybody comes in anew
    states: States,
    actorIds: ReadonlySet<string> = new Set([...ownActors().map(({ actorId }) => actorId), ...Object.keys(states)]),
  ): Promise<void> {
    const takesOver = mode === 'take-over' || mode === 'remount'
    const poses = takesOver || mode === 'pose'
    return mounting.forEach(actorIds, (actorId) => {
      const state = states[actorId]
      const known = registry.get(actorId)
      // Either sign of a resident is enough to skip it, as the state may be missing or the
      // registry may not know it yet.
      if (state?.actor_kind === 'role' || (known && isRole(known))) return
      // Taking over ignores beats that are still to be played. In the other modes a busy actor is
      // handed to `onActorDeferred` instead of being removed, detached or posed in the middle of
      // them.
      const isBusy = !takesOver && source.isVisualLaneBusyFor(actorId)
      if (!state) return known && (isBusy ? onActorDeferred(actorId) : registry.remove(actorId))

      const belongsHere = actorMountKey(state) === scene.mapKey
      // Somebody who stands elsewhere and was never needed here isn't created. A known actor goes
      // on, so that its name and look stay current even off the scene.
      if (!belongsHere && !known) return
      const actor = ensureActor(state)
      if (!belongsHere) return actor.scene && (isBusy ? onActorDeferred(actorId) : detachActor(actor))

      const isReference = mode === 'reference' && !actor.scene && !activeBeats.has(actorId)
      // A busy actor gets past this line in two cases: as a reference, or if it is already on this
      // scene and the mode doesn't pose. In the second case `mountCommitted` leaves its pose
      // alone.
      if (isBusy && !isReference && (actor.scene !== scene || poses)) return onActorDeferred(actorId)
      // Detached first, because the mount would otherwise find the actor already in place.
      if (mode === 'remount' && actor.scene === scene) detachActor(actor)
      return mountCommitted(state, scene, poses, isReference)
    })
  }

  /** Does something for each of these ids that names an actor of ours. */
  const forStates = (ids: Iterable<string>, states: States, work: (state: ActorState) => unknown): Promise<void> =>
    mounting.forEach(ids, (id) => states[id] && states[id].actor_kind !== 'role' && work(states[id]))

  const forPlayback = {
    // Creates or updates the actors without mounting them, so beats can refer to somebody who is
    // on no scene yet.
    ensureActors: (states: States): void => void forStates(Object.keys(states), states, ensureActor),
    syncSceneActors,
    mountActorForPlaybackOnSceneResult: (state: ActorState, scene: CastScene, { fromScene }: { fromScene?: string }) =>
      mountForPlayback(state, scene, fromScene),
    mountTransitionActors: (scene: CastScene): Promise<void> =>
      forStates(activeBeats.keys(), source.allActors, (state) => {
        // Only actors with a recorded arrival in this scene are brought in; others with active
        // beats are passed over.
        const arrival = mounting.arrivalOf(state.actor_id, scene.mapKey)
        return arrival && mountForPlayback(state, scene, arrival.from_scene)
      }),
    hardResetActors(): void {
      // Pending mounts go first, so that none of them carries on with an actor that has just been
      // reset.
      mounting.cancelPending()
      for (const actor of ownActors()) actor.hardReset()
    },
    cancelPendingMounts: mounting.cancelPending,
  } satisfies ActorRuntime

  return {
    ...forPlayback,
    actorMountKey,
    isMounting: mounting.isMounting,
    /** Names and looks, also of those who are busy. */
    syncActorMetadata: (scene: StageScene, ids: Iterable<string>): Promise<void> =>
      forStates(ids, source.allActors, (state) => mounting.refreshLook(ensureActor(state), scene)),
  }
}
