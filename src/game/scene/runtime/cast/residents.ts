/** Manages the actors of the residents in the client's copy of the world. A display cap limits how many are shown. */
import { detachActor, type MountResult } from '@/game/core/playback/actor-mounts'
import type { CastRuntime, StageScene } from '@/game/core/playback/stage'
import type { RolePresence } from '@/game/core/world/records'
import { roleTitleLabel } from '@/game/core/world/role-title'
import { mainRoomId, roomForPlace } from '@/game/core/world/scene-registry'
import { type CastActor, type CastScene, isRole, isShownOn } from './cast-types'
import type { SceneDisplayCap } from './display-cap'
import { createMounting, type Placing, type RuntimeOptions } from './mounting'

interface RoleRuntimeOptions extends RuntimeOptions {
  displayCap: SceneDisplayCap
  onRoleHiddenFromDisplay(): void
}

export function createSceneRoleRuntime(options: RoleRuntimeOptions) {
  const { source, registry, puppetry, activeBeats, displayCap, onActorDeferred } = options
  const mounting = createMounting(options)
  const roleIds = () => registry.roleActors().map(({ actorId }) => actorId)
  const presenceOf = (roleId: string): RolePresence | undefined => source.allRolePresences[roleId]

  function ensureRoleActor(roleId: string, state: RolePresence, updateAppearance = true): CastActor {
    const { name, appearance, titles } = state
    if (!name) throw new Error(`[sceneRoleRuntime] ${roleId} 缺少 role.basic_info.name`)
    const known = registry.get(roleId)
    const actor = known ?? registry.add(puppetry.createActor({ actorId: roleId, name, actorKind: 'role', appearance }))
    const title = titles?.at(-1)
    actor.setDisplayName(name)
    actor.setTitle(title ? roleTitleLabel(title) : null)
    if (updateAppearance) actor.setAppearance(appearance)
    return actor
  }

  function selectDisplayedRoles(scene: StageScene): ReadonlySet<string> {
    const { mapKey } = scene
    const roles = source.allRolePresences
    const belongs = (id: string) => (roles[id]?.scene ?? mapKey) === mapKey || mounting.arrivalOf(id, mapKey)
    const candidates = Object.keys(roles).filter((id) => roles[id]?.scene === mapKey)
    const alreadyOnScene = roleIds().filter((id) => isShownOn(registry.get(id), scene) && belongs(id))
    return displayCap.select(mapKey, candidates, alreadyOnScene)
  }

  const forPlayback = {
    sync(scene: CastScene, mode, actorIds = new Set([...roleIds(), ...Object.keys(source.allRolePresences)])) {
      const poses = mode !== 'keep' && mode !== 'reference'
      const displayed = selectDisplayedRoles(scene)
      return mounting.forEach(actorIds, async (roleId) => {
        const presence = presenceOf(roleId)
        const actor = presence ? ensureRoleActor(roleId, presence, false) : registry.get(roleId)
        if (!actor || !isRole(actor)) return
        const isViewer = roleId === source.currentRoleId
        // The player's resident is added to the scene even while its lane is busy, because the player looks for it.
        const respectsLane = (mode === 'keep' || mode === 'pose') && !(isViewer && !actor.sprite)
        const givesWay = () => respectsLane && source.isVisualLaneBusyFor(roleId)
        if (givesWay()) return onActorDeferred(roleId, poses)
        if (!presence) return registry.remove(roleId)

        const isHere = presence.scene === scene.mapKey
        if (isViewer ? !isHere : !isHere || !displayed.has(roleId)) {
          if (isViewer || actor.scene !== scene) return // the player's resident leaves when its `transition` beat plays
          detachActor(actor)
          if (isHere) options.onRoleHiddenFromDisplay()
          return
        }
        if (mode === 'remount' && actor.scene) detachActor(actor)
        await place(ensureRoleActor(roleId, presence), scene, presence, { poses, isWanted: () => !givesWay() })
        if (givesWay()) onActorDeferred(roleId, poses)
      })
    },

    mountArrivals(scene: CastScene): Promise<void> {
      const generation = mounting.generation()
      return mounting.forEach(roleIds(), async (roleId) => {
        const arrival = mounting.arrivalOf(roleId, scene.mapKey)
        if (!arrival) return
        const result = await forPlayback.mountForPlayback(roleId, scene, arrival.from_scene)
        const reason = result?.cancellationReason
        if (!reason || reason === 'scene_closed' || reason === 'late' || mounting.generation() !== generation) return
        throw new Error(`转场角色挂载被取消: scene=${scene.mapKey}, reason=${reason}`)
      })
    },

    async mountForPlayback(roleId, scene: CastScene, fromScene) {
      const presence = presenceOf(roleId)
      if (!presence) return null
      const actor = ensureRoleActor(roleId, presence)
      // If the resident is already in this scene in the world copy, it appears at its position there, not at the door.
      if (!fromScene && presence.scene === scene.mapKey && !isShownOn(actor, scene))
        return place(actor, scene, presence, { priority: 'playback' })
      const entrance = fromScene ?? scene.entryData.from ?? null
      return mounting.enter(
        actor,
        scene,
        () => scene.anchors.resolveRoleEntryPoint(entrance, roleId, { room: mainRoomId }),
        () => !displayCap.isCapped(roleId),
      )
    },

    hardReset(): void {
      mounting.cancelPending()
      displayCap.reset()
      for (const actor of registry.roleActors()) actor.hardReset()
    },
    cancelPendingMounts: mounting.cancelPending,
  } satisfies CastRuntime

  function place(actor: CastActor, scene: CastScene, presence: RolePresence, how: Placing): Promise<MountResult> {
    const { actorId } = actor
    const { isWanted = () => true } = how
    return mounting.place(actor, scene, presence, {
      ...how,
      read() {
        const now = presenceOf(actorId)
        return now?.scene === scene.mapKey ? now : null
      },
      resolveEntry({ location }) {
        const room = roomForPlace(location.place_id)
        return scene.anchors.resolveRoleEntryPoint(scene.entryData.from ?? null, actorId, { room })
      },
      isWanted: () => isWanted() && !displayCap.isCapped(actorId),
    })
  }

  return {
    ...forPlayback,
    selectDisplayedRoles,

    /** Returns the ids of all residents that a scene shows, or is about to show. */
    getSceneRoleIds(sceneKey: string): string[] {
      const roles = source.allRolePresences
      const ids = new Set([
        ...Object.keys(roles).filter((id) => roles[id]?.scene === sceneKey),
        ...roleIds().filter((id) => registry.get(id)?.scene?.mapKey === sceneKey),
        ...[...activeBeats.keys()].filter((id) => mounting.arrivalOf(id, sceneKey)),
      ])
      return [...ids].filter((id) => !displayCap.isCapped(id)).sort()
    },

    /** Updates names, titles and looks, also of busy residents. */
    syncMetadata: (scene: StageScene | null, ids: Iterable<string>): Promise<void> =>
      mounting.forEach(ids, (id) => {
        const presence = presenceOf(id)
        return presence && mounting.refreshLook(ensureRoleActor(id, presence), scene)
      }),

    /** Updates names and titles, for example after a change of the player's language. */
    syncNamesAndTitles: (): Promise<void> =>
      mounting.forEach(roleIds(), (id) => {
        const presence = presenceOf(id)
        return presence && ensureRoleActor(id, presence, false)
      }),
  }
}
