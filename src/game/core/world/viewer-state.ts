import { type ComputedRef, computed } from 'vue'
import type { VisualState } from '../playback/beats'
import type {
  ActiveActivity,
  FarmState,
  GameTime,
  Housing,
  JobContract,
  ResolvedJob,
  RoleCore,
  RolePackage,
  RolePhoneState,
  RolePublicStatus,
} from './records'
import type { AttributeEffects } from './role-details'
import { type Localized, localizeOnce } from './texts-in-two-languages'
import type { WorldCopy } from './world-copy'

export interface ViewerRole extends Omit<Localized<RoleCore>, 'jobs'> {
  jobs: ResolvedJob[]
  attribute_effects: Localized<AttributeEffects>
  package: RolePackage
  location: { place_id: string }
}

export interface RoleGameState {
  role: ViewerRole
  game_time: GameTime
  weather: string
  location: { place_id: string }
  active_events: Localized<ActiveActivity>[]
  process: string | null // why the resident is busy
  is_paused: boolean
  story_flags: string[]
  can_operate: boolean
  phone: Localized<RolePhoneState>
  housing: Localized<Housing>
  visual_state: VisualState
  scene: string | null
  farm_state: FarmState | null
}

export interface ViewerStateOptions {
  getCurrentRoleId(): string | null
  getRolePublicStatus(roleId: string): Localized<RolePublicStatus> | null
  resolveJob(contract: JobContract): ResolvedJob
}

/** The value is null until all parts of the state have arrived. */
export function createViewerState(
  world: WorldCopy,
  { getCurrentRoleId, getRolePublicStatus, resolveJob }: ViewerStateOptions,
): ComputedRef<RoleGameState | null> {
  // One `computed` for each part, so that a part is computed again only when its own data changes.
  const core = computed(
    () => world.core && { ...localizeOnce(world.core), jobs: (world.core.jobs ?? []).map(resolveJob) },
  )
  const presence = computed(() => {
    const viewerId = getCurrentRoleId()
    return (viewerId && world.presences[viewerId]) || null
  })
  const location = computed(() => presence.value?.location ?? null)
  const status = computed(() => {
    const viewerId = getCurrentRoleId()
    return viewerId ? getRolePublicStatus(viewerId) : null
  })

  const role = computed((): ViewerRole | null => {
    const { attributes, package: owned } = world
    if (!core.value || !location.value || !attributes || !owned) return null
    const attribute_effects = localizeOnce(attributes)
    return { ...core.value, attribute_effects, package: owned.package, location: location.value }
  })

  return computed(() => {
    const { phone, housing, clock, weather, storyFlags } = world
    if (!role.value || !presence.value || !phone || !housing || !clock || !weather || !storyFlags) return null
    const { location, visual_state, scene } = presence.value
    const activity = status.value?.active_activity
    return {
      role: role.value,
      game_time: clock.game_time,
      weather: weather.weather,
      location,
      active_events: activity ? [activity] : [],
      process: status.value?.process_busy_reason ?? null,
      is_paused: clock.paused,
      story_flags: storyFlags.story_flags,
      can_operate: world.canOperate,
      phone: localizeOnce(phone),
      housing: localizeOnce(housing),
      visual_state,
      scene: scene ?? null,
      farm_state: world.ownFarm,
    }
  })
}
