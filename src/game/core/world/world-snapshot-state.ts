import { computed, shallowReactive } from 'vue'
import { backendDay, backendTime } from '@/app/http/backend-clock'
import type { ActorIntro, RoleIntro } from '../playback/packets'
import { writeNewer } from '../stream/newest-wins'
import type { FurnitureUpdate, StreamCursor } from '../stream/protocol'
import { type VisualDelta, commitVisualDeltas, introduceActors, introduceRoles } from './comings-and-goings'
import { createPlaceViews } from './places-and-head-counts'
import type {
  ActorState,
  Appearance,
  ClockState,
  JobContract,
  SceneSnapshot,
  ViewerPackage,
  WorldSnapshot,
} from './records'
import { setScenePlaceIndex } from './scene-registry'
import { type WorldPartUpdate, landPart, landScene, landWorld } from './snapshots-and-updates'
import { type Localized, localizeOnce } from './texts-in-two-languages'
import { type RoleGameState, type ViewerStateOptions, createViewerState } from './viewer-state'
import { emptyWorld } from './world-copy'

interface WorldStateOptions extends ViewerStateOptions {
  sceneToPlaceIds(scene: string): string[]
}

const ROLE_COLORS = ['var(--px-red)', 'var(--px-blue)', 'var(--px-yellow)', 'var(--px-green)'] as const

export type WorldSnapshotState = ReturnType<typeof createWorldSnapshotState>

/**
 * The client's copy of the viewer's world. Applies what the backend sends, and offers `views` for screens to read. If
 * an `apply…` function throws because the data is inconsistent, the whole world must be fetched again.
 */
export function createWorldSnapshotState(options: WorldStateOptions) {
  const { getCurrentRoleId, resolveJob, sceneToPlaceIds } = options
  const world = shallowReactive(emptyWorld())
  const gameState = createViewerState(world, options)
  const currentLocation = computed(() => gameState.value?.location ?? null)
  const viewingPlaceId = computed(() => currentLocation.value?.place_id ?? null)
  const placeViews = createPlaceViews(world, () => viewingPlaceId.value)
  const gameTime = computed(() => world.clock?.game_time ?? null)

  /** Throws for records that no screen can show. If they were stored, every screen that reads them would fail. */
  function checkTexts(records: object[], jobs: JobContract[] = []): void {
    records.forEach((record) => localizeOnce(record))
    jobs.forEach(resolveJob)
  }

  const getRoleColor = (roleId: string): string =>
    ROLE_COLORS[Object.keys(world.presences).indexOf(roleId) % ROLE_COLORS.length] ?? ROLE_COLORS[0]

  const getRoleAppearance = (roleId: string): Appearance | null =>
    allRoleStates.value[roleId]?.role.basic_info.appearance ?? world.presences[roleId]?.appearance ?? null

  function getRoleName(roleId: string): string {
    const name = allRoleStates.value[roleId]?.role.basic_info.name ?? world.presences[roleId]?.name
    if (name === undefined) throw new Error(`[gameStore] ${roleId} 缺少 role.basic_info.name`)
    return name
  }

  const allRoleStates = computed((): Record<string, RoleGameState> => {
    const viewerId = getCurrentRoleId()
    return viewerId && gameState.value ? { [viewerId]: gameState.value } : {}
  })

  /** Pets, passers-by and staff in the viewer's scene. Residents are in `presences`. */
  const allActors = computed((): Record<string, Localized<ActorState>> =>
    Object.fromEntries(Object.entries(world.actors).map(([id, actor]) => [id, localizeOnce(actor)])),
  )

  return {
    applyPayload(snapshot: WorldSnapshot): void {
      const { core, attributes, phone, housing } = snapshot.viewer
      checkTexts([core, attributes ?? {}, phone, housing, ...Object.values(snapshot.place_topology.places)], core.jobs)
      landWorld(world, snapshot, getCurrentRoleId())
    },
    applySceneState(snapshot: SceneSnapshot, cursor: StreamCursor): void {
      landScene(world, snapshot, cursor, getCurrentRoleId(), sceneToPlaceIds(snapshot.scene))
    },
    applyStateUpdate(update: WorldPartUpdate, cursor: StreamCursor): void {
      const { part, payload } = update
      const isShown = part.startsWith('role_') || part === 'place_topology'
      if (payload && isShown) checkTexts([payload], part === 'role_core' ? payload.jobs : [])
      landPart(world, update, cursor, getCurrentRoleId())
    },
    applyFurnitureState({ place_id, furniture }: FurnitureUpdate, cursor: StreamCursor): void {
      if (writeNewer(world.furniture, place_id, furniture, cursor)) world.placesRevision += 1
    },
    applyClock(clock: ClockState): void {
      world.clock = clock
    },
    applyViewerPackage(owned: ViewerPackage): void {
      world.package = owned
    },
    introduceRolePresences: (intros: Record<string, RoleIntro>): void => introduceRoles(world, intros),
    introduceActors: (intros: Record<string, ActorIntro>): void => introduceActors(world, intros),
    commitActorVisualDeltas: (deltas: VisualDelta[]): string[] => commitVisualDeltas(world, deltas, getCurrentRoleId()),
    reset(): void {
      Object.assign(world, emptyWorld(), { placesRevision: world.placesRevision + 1 })
      setScenePlaceIndex({})
    },

    announcedPackageDigest: () => world.core?.package_digest ?? null,
    heldPackageDigest: () => world.package?.digest ?? null,

    views: {
      ...placeViews,
      gameState,
      allRoleStates,
      allRolePresences: computed(() => world.presences),
      allActors,
      placeCounts: computed(() => world.placeCounts),
      nameLabelPriorityRoleIds: computed(() => world.core?.name_label_priority_role_ids ?? []),
      sceneFarmState: computed(() => world.sceneFarm),
      role: computed(() => gameState.value?.role ?? null),
      currentLocation,
      viewingPlaceId,
      gameTime,
      modernTime: computed(() => gameTime.value?.modern_time ?? ''),
      currentDay: computed(() => gameTime.value?.day_number ?? 1),
      /** The real day, for which the backend counts the player's interactions. A new one begins at 16:00 UTC. */
      quotaDay: computed(() => gameTime.value && backendDay(backendTime())), // computed again with every game time
      isPaused: computed(() => world.clock?.paused ?? false),
      weather: computed(() => world.weather?.weather ?? null),
      market: computed(() => world.market && localizeOnce(world.market)), // stock market; for goods: `useMarketStore`
      canOperate: computed(() => world.canOperate),
      phone: computed(() => world.phone && localizeOnce(world.phone)),
      housing: computed(() => world.housing && localizeOnce(world.housing)),
      getRoleName,
      getRoleAppearance,
      getRoleColor,
    },
  }
}
