/** Keeps an actor for every resident that the viewer's scene knows, and on the scene those it has room for. */
import { detachActor, type MountPriority, type MountResult } from '@/game/core/playback/actor-mounts'
import type { RoleRuntime, StageScene, SyncMode } from '@/game/core/playback/stage'
import type { RolePresence } from '@/game/core/world/records'
import { roleTitleLabel } from '@/game/core/world/role-title'
import { mainRoomId, roomForPlace } from '@/game/core/world/scene-registry'
import { type CastActor, type CastScene, isRole, isShownOn } from './cast'
import type { SceneDisplayCap } from './display-cap'
import { createMounting, type RuntimeOptions } from './mounting'

type Presences = Record<string, RolePresence>

interface RoleRuntimeOptions extends RuntimeOptions {
  displayCap: SceneDisplayCap
  onRoleHiddenFromDisplay(): void
}

/**
 * How `mount` treats one role. With `applyState`, which is the default, `state` must be given and
 * name the scene being mounted, or `mount` throws.
 */
interface RoleMount {
  state?: RolePresence
  applyState?: boolean // pose the actor as the state says
  /**
   * Without this, an actor that already stood on the scene keeps its pose, and `state` sets the
   * pose only after a fresh mount.
   */
  forceApplyOnAlreadyMounted?: boolean
  fromScene?: string
  respectLane?: boolean // give way when the lane gets work meanwhile
}

export function createSceneRoleRuntime(options: RoleRuntimeOptions) {
  const { source, registry, puppetry, activeBeats, displayCap, onActorDeferred } = options
  const mounting = createMounting(options)
  const roleIds = () => registry.roleActors().map(({ actorId }) => actorId)

  // Finds or creates the actor and brings its name and title up to date. The last title counts: of
  // two titles the second is shown, and an empty list shows none. A state without a name throws,
  // as does an unknown role without a state. With `updateAppearance` false a known actor keeps its
  // look, while a new one gets it on creation.
  function ensureRoleActor(roleId: string, state: RolePresence | undefined, updateAppearance = true): CastActor {
    const known = registry.get(roleId)
    if (known && !state) return known
    if (!state?.name) throw new Error(`[sceneRoleRuntime] ${roleId} 缺少 role.basic_info.name`)
    const { name, appearance, titles } = state
    const actor = known ?? registry.add(puppetry.createActor({ actorId: roleId, name, actorKind: 'role', appearance }))
    const title = titles.at(-1)
    actor.setDisplayName(name)
    actor.setTitle(title ? roleTitleLabel(title) : null)
    if (updateAppearance) actor.setAppearance(appearance)
    return actor
  }

  async function mount(roleId: string, scene: CastScene, priority: MountPriority, how: RoleMount) {
    const { state, applyState = true, fromScene = scene.entryData.from ?? null, respectLane } = how
    if (applyState && state?.scene !== scene.mapKey) {
      const scenes = `state=${state?.scene ?? null}, ready=${scene.mapKey}`
      throw new Error(`[sceneRoleRuntime] ${roleId} committed scene 不匹配: ${scenes}`)
    }
    const committed = applyState ? state : undefined
    const actor = ensureRoleActor(roleId, state)
    const room = committed ? roomForPlace(committed.location.place_id) : mainRoomId
    // A function, because the lane may become busy during the `await` below. It is asked again
    // afterwards, so that the stored pose doesn't replace what has begun to play.
    const givesWay = () => Boolean(respectLane) && source.isVisualLaneBusyFor(roleId)
    const result = await mounting.mount(actor, scene, {
      priority,
      body: committed?.visual_state.body,
      resolveEntry: () => scene.anchors.resolveRoleEntryPoint(fromScene, roleId, { room }),
      isWanted: () => !givesWay() && !displayCap.isCapped(roleId),
    })
    const wantsPose = !result.cancelled && (!result.alreadyMounted || how.forceApplyOnAlreadyMounted)
    if (givesWay()) onActorDeferred(roleId)
    else if (committed && wantsPose) actor.applyVisualState(committed.visual_state)
    return result
  }

  // Offers the cap two lists: roles whose state names this scene, and roles already on it that
  // still belong. A role without a state belongs, and so does one whose state names another scene
  // while it is arriving here.
  function selectDisplayedRoles(roles: Presences, scene: StageScene): ReadonlySet<string> {
    const { mapKey } = scene
    const belongs = (id: string) => (roles[id]?.scene ?? mapKey) === mapKey || mounting.arrivalOf(id, mapKey)
    const candidates = Object.keys(roles).filter((id) => roles[id]?.scene === mapKey)
    const alreadyOnScene = roleIds().filter((id) => isShownOn(registry.get(id), scene) && belongs(id))
    return displayCap.select(mapKey, candidates, alreadyOnScene)
  }

  // Brings the given roles in line with `roles`. 'keep' leaves the pose of mounted actors alone,
  // 'take-over' ignores busy lanes, and any other mode sets poses but defers busy roles. The
  // default ids include roles that have an actor but no state, since those must be removed.
  function syncRoleActors(
    roles: Presences,
    scene: CastScene,
    mode: SyncMode,
    actorIds: ReadonlySet<string> = new Set([...roleIds(), ...Object.keys(roles)]),
  ): Promise<void> {
    const poses = mode !== 'keep'
    const respectLane = mode !== 'take-over'
    // Selected from all of `roles`, not just from `actorIds`, so that syncing a single role
    // respects the same limit as a full sync.
    const displayed = selectDisplayedRoles(roles, scene)
    return mounting.forEach(actorIds, (roleId) => {
      const state = roles[roleId]
      const actor = state ? ensureRoleActor(roleId, state, false) : registry.get(roleId)
      if (!actor || !isRole(actor)) return
      // Must come before the removal, so that a role that is gone from `roles` can finish what it
      // is playing.
      if (respectLane && source.isVisualLaneBusyFor(roleId)) return onActorDeferred(roleId)
      if (!state) return registry.remove(roleId)

      const isHere = state.scene === scene.mapKey
      const how = { state, forceApplyOnAlreadyMounted: poses, respectLane }
      // The viewer's role is mounted without asking `displayed`, and isn't detached here when its
      // state names another scene.
      if (roleId === source.currentRoleId)
        return isHere && (poses || !actor.sprite) && mount(roleId, scene, 'committed', how)
      if (isHere && displayed.has(roleId)) return mount(roleId, scene, 'committed', how)
      if (actor.scene !== scene) return
      detachActor(actor)
      if (isHere) options.onRoleHiddenFromDisplay()
    })
  }

  // `applyState: false` follows the spread and so overrides `how`: no stored pose is set, the
  // scene check is skipped, and the entry point is looked up in the main room.
  function mountRoleActorForPlaybackOnScene(roleId: string, scene: CastScene, how: RoleMount): Promise<MountResult> {
    return mount(roleId, scene, 'playback', { ...how, applyState: false })
  }

  const forPlayback = {
    syncRoleActors,
    mountRoleActorForPlaybackOnScene,
    mountRoleActorOnScene: (roleId: string, scene: CastScene, how: RoleMount) => mount(roleId, scene, 'committed', how),

    mountTransitionRoleActors(scene: CastScene): Promise<void> {
      // Compared again after each mount: a cancelled mount is an error unless the scene was closed
      // or the generation has changed meanwhile.
      const generation = mounting.generation()
      return mounting.forEach(roleIds(), async (roleId) => {
        const arrival = mounting.arrivalOf(roleId, scene.mapKey)
        if (!arrival) return
        const result = await mountRoleActorForPlaybackOnScene(roleId, scene, { fromScene: arrival.from_scene })
        const reason = result.cancellationReason
        if (!reason || reason === 'scene_closed' || mounting.generation() !== generation) return
        throw new Error(`转场角色挂载被取消: scene=${scene.mapKey}, reason=${reason}`)
      })
    },

    async ensureCurrentRoleMountedOnScene(scene: CastScene, applyState: boolean, roles: Presences): Promise<void> {
      const viewer = registry.get(source.currentRoleId ?? '')
      if (!viewer || isShownOn(viewer, scene)) return
      const { actorId } = viewer
      // An arrival under way wins over the stored state: the viewer then enters from the scene it
      // left, without a stored pose. With neither an arrival nor a state for this scene, nothing
      // is mounted.
      const arrival = mounting.arrivalOf(actorId, scene.mapKey)
      const state = roles[actorId]
      if (arrival) await mount(actorId, scene, 'committed', { applyState: false, fromScene: arrival.from_scene })
      else if (state?.scene === scene.mapKey) await mount(actorId, scene, 'committed', { state, applyState })
    },

    // A role counts if its state names the scene, its actor is there, or its active beat brings it
    // there. The set lists it once even if all three hold.
    getSceneRoleIds(sceneKey: string, roles: Presences): string[] {
      const ids = new Set([
        ...Object.keys(roles).filter((id) => roles[id]?.scene === sceneKey),
        ...roleIds().filter((id) => registry.get(id)?.scene?.mapKey === sceneKey),
        ...[...activeBeats.keys()].filter((id) => mounting.arrivalOf(id, sceneKey)),
      ])
      return [...ids].filter((id) => !displayCap.isCapped(id)).sort()
    },

    hardResetRoleActors(): void {
      mounting.cancelPending()
      displayCap.reset()
      for (const actor of registry.roleActors()) actor.hardReset()
    },
    cancelPendingMounts: mounting.cancelPending,
  } satisfies RoleRuntime

  return {
    ...forPlayback,
    selectDisplayedRoles,
    isMounting: mounting.isMounting,

    /** Names, titles and looks, also of those who are busy. */
    syncRoleMetadata: (scene: StageScene | null, ids: Iterable<string>, roles: Presences): Promise<void> =>
      mounting.forEach(ids, (id) => roles[id] && mounting.refreshLook(ensureRoleActor(id, roles[id]), scene)),

    /** Titles are in the player's language. */
    syncRoleTitles: (roles: Presences): Promise<void> =>
      mounting.forEach(roleIds(), (id) => ensureRoleActor(id, roles[id], false)),

    /** Takes everybody off the scene and puts them back as the world copy says, whatever they were playing. */
    remountSceneRoleActors(roles: Presences, scene: CastScene): Promise<void> {
      // Detached first, so that the sync mounts everybody anew. A mode that respects lanes would
      // defer the busy ones and leave them off the scene.
      for (const actor of registry.roleActors()) if (actor.scene) detachActor(actor)
      return syncRoleActors(roles, scene, 'take-over')
    },
  }
}
