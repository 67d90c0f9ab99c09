/** Whether the player may create somebody in a city, and what there is to choose from. */
import { computed, reactive, ref, shallowRef } from 'vue'
import { useRouter, type RouteLocationRaw } from 'vue-router'
import { getRoleCreationTags, listRoles, type CreationDimension, type RoleSummary } from '@/app/api/roles'
import { getWorldInfo, listWorldCharacters, type WorldCharacterCounts, type WorldInfo } from '@/app/api/worlds'
import { isGuest } from '@/app/session/session'
import { guestHome } from '../shared/guest-home'
import { useComplaint, type Complaint } from '../shared/shown-error'
import { useStaying } from '../shared/still-on-screen'
import { isFull } from '../worlds/full-world'
import type { Invitation } from './invitation'

const LOADING_WORLD = 'pregame.role_create.ctx_load_world_characters'
const LOADING_ROLES = 'pregame.role_select.ctx_load_roles'

/** Each check tells whether the next one is still worth making. `notice` takes what does not bar the way. */
export function useCreationChecks(worldId: string, invitation: Invitation, notice: Complaint) {
  const router = useRouter()
  const isStaying = useStaying()
  const block = useComplaint()
  const checking = ref(true) // stays on while the player is sent elsewhere
  const hasFailed = ref(false) // a check got no answer, which says nothing of the player
  const world = shallowRef<WorldInfo | null>(null)
  const counts = shallowRef<WorldCharacterCounts | null>(null)
  const ownRoles = shallowRef<RoleSummary[]>([])
  const dimensions = shallowRef<CreationDimension[]>([])

  const state = computed(() => {
    if (block.error.value) return 'blocked'
    if (checking.value) return 'checking'
    return !invitation.accepted && counts.value && isFull(counts.value) ? 'full' : 'open'
  })

  async function leaveFor(place: RouteLocationRaw): Promise<false> {
    if (isStaying()) await router.replace(place)
    return false
  }

  function barAfter(failure: unknown, action: string): false {
    hasFailed.value = true
    block.showFailure(failure, action)
    return false
  }

  async function loadWorld(): Promise<boolean> {
    try {
      const { name, roles = [] } = await getWorldInfo(worldId)
      world.value = { name, roles }
      return true
    } catch (failure) {
      return barAfter(failure, LOADING_WORLD)
    }
  }

  async function checkInviteCode(): Promise<boolean> {
    const isUsed = await invitation.check()
    return !isUsed || leaveFor({ name: 'worldRoles', params: { worldId } })
  }

  async function checkOwnRoles(): Promise<boolean> {
    try {
      const { roles, creation_blocked_reason: reason } = await listRoles()
      ownRoles.value = [...roles] // an answer without them has failed, too
      const home = isGuest() && guestHome(roles)
      if (home) return await leaveFor(home)
      if (reason) block.showBackendError(reason)
      return !reason
    } catch (failure) {
      if (checking.value) return barAfter(failure, LOADING_ROLES)
      notice.showFailure(failure, LOADING_ROLES) // a second try leaves the player among their choices
      return false
    }
  }

  async function loadCreationContext(): Promise<boolean> {
    notice.clearError()
    if (!(await checkOwnRoles())) return false
    try {
      dimensions.value = [...(await getRoleCreationTags(worldId)).dimensions]
    } catch {
      notice.showError('pregame.role_create.config_load_failed')
    }
    return true
  }

  async function checkEntry(): Promise<void> {
    hasFailed.value = false
    block.clearError()
    for (const check of [loadWorld, checkInviteCode, loadCreationContext]) if (!(await check())) return
    try {
      counts.value = await listWorldCharacters(worldId)
    } catch (failure) {
      notice.showFailure(failure, LOADING_WORLD) // whether there is room is left to the backend
    }
    checking.value = false
  }
  void checkEntry()

  return reactive({
    state,
    blockedText: block.error,
    hasFailed,
    checkEntry,
    world,
    counts,
    ownRoles,
    dimensions,
    checkInviteCode,
    loadCreationContext,
  })
}
