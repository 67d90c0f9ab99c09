/** Whether the player may create somebody in a city, and what there is to choose from. */
import { computed, reactive, ref, shallowRef } from 'vue'
import { useRouter, type RouteLocationRaw } from 'vue-router'
import {
  getRoleCreationTags,
  listRoles,
  type CreationDimension,
  type RoleList,
  type RoleSummary,
} from '@/app/api/roles'
import { getWorldInfo, listWorldCharacters, type WorldCharacterCounts, type WorldInfo } from '@/app/api/worlds'
import { clearWorldEntryRequest } from '@/app/session/kept-invites'
import { gameOf } from '@/app/session/landing'
import { isGuest } from '@/app/session/session'
import { guestHome } from '../shared/guest-home'
import { useComplaint, type Complaint } from '../shared/shown-error'
import { useStaying } from '../shared/still-on-screen'
import { isFull } from '../worlds/full-world'
import type { Invitation } from './invitation'
import type { KeptDraft } from './kept-draft'

const LOADING_WORLD = 'pregame.role_create.ctx_load_world_characters'
const LOADING_ROLES = 'pregame.role_select.ctx_load_roles'

/** They are asked all at once, and judged one after the other. `notice` takes what does not bar the way. */
export function useCreationChecks(worldId: string, invitation: Invitation, kept: KeptDraft, notice: Complaint) {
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

  async function leaveFor(place: RouteLocationRaw): Promise<void> {
    if (isStaying()) await router.replace(place)
  }

  const leaveIfInviteUsed = async (isUsed: Promise<boolean>): Promise<boolean> => {
    if (!(await isUsed)) return false
    await leaveFor({ name: 'worldRoles', params: { worldId } })
    return true
  }

  /** Whether the player may create one more. */
  async function judgeOwnRoles({ roles, creation_blocked_reason: reason }: RoleList): Promise<boolean> {
    ownRoles.value = [...roles] // an answer without them has failed, too
    const made = kept.findMade(roles)
    if (made) {
      kept.forget()
      clearWorldEntryRequest(worldId)
    }
    const home = made ? gameOf(made) : isGuest() && guestHome(roles)
    if (home) await leaveFor(home)
    else if (reason) block.showBackendError(reason)
    return !home && !reason
  }

  async function takeDimensions(tags: ReturnType<typeof getRoleCreationTags>): Promise<void> {
    try {
      dimensions.value = [...(await tags).dimensions]
    } catch {
      notice.showError('pregame.role_create.config_load_failed')
    }
  }

  async function checkEntry(): Promise<void> {
    hasFailed.value = false
    block.clearError()
    notice.clearError()
    const isInviteUsed = invitation.check()
    const [info, roles, tags, count] = [
      getWorldInfo(worldId),
      listRoles(),
      getRoleCreationTags(worldId),
      listWorldCharacters(worldId),
    ]
    for (const answer of [info, roles, tags, count]) answer.catch(() => {}) // each is judged in its turn
    let action = LOADING_WORLD
    try {
      const { name, roles: residents = [] } = await info
      world.value = { name, roles: residents }
      if (await leaveIfInviteUsed(isInviteUsed)) return
      action = LOADING_ROLES
      if (!(await judgeOwnRoles(await roles))) return
    } catch (failure) {
      hasFailed.value = true
      return block.showFailure(failure, action)
    }
    await takeDimensions(tags)
    try {
      counts.value = await count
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
    checkInviteCode: () => leaveIfInviteUsed(invitation.check()),

    /** A second try leaves the player among their choices. */
    loadDimensions(): Promise<void> {
      notice.clearError()
      return takeDimensions(getRoleCreationTags(worldId))
    },
  })
}
