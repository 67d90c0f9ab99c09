/** Checks whether the player may create a resident in a city, and loads the options for it. */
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
import { gameOf } from '@/app/session/landing'
import { isGuest } from '@/app/session/session'
import { guestHome } from '../shared/guest-home'
import { useScreenLoad } from '../shared/screen-load'
import { useErrorMessage, type ErrorMessage } from '../shared/error-message'
import { useStillOnScreen } from '../shared/still-on-screen'
import { isFull } from '../worlds/full-world'
import type { Invitation } from './invitation'
import type { KeptDraft } from './kept-draft'

const LOADING_WORLD = 'pregame.role_create.ctx_load_world_characters'

/**
 * Starts the checks at once. Their requests are sent together, to save time, and the answers are handled one by one.
 * `notice` shows failures that don't keep the player from creating a resident.
 */
export function useCreationChecks(worldId: string, invitation: Invitation, kept: KeptDraft, notice: ErrorMessage) {
  const router = useRouter()
  const isStillOnScreen = useStillOnScreen()
  const block = useErrorMessage()
  const checking = ref(true) // stays true while another screen opens
  // `block` has the reason why the player may not create a resident, `entry` the error if this couldn't be checked.
  const entry = useScreenLoad('pregame.role_select.ctx_load_roles')
  const choices = useScreenLoad(LOADING_WORLD)
  const world = shallowRef<WorldInfo | null>(null)
  const counts = shallowRef<WorldCharacterCounts | null>(null)
  const ownRoles = shallowRef<RoleSummary[]>([])
  const dimensions = shallowRef<CreationDimension[]>([])

  const state = computed(() => {
    if (block.error.value || entry.error.value) return 'blocked'
    if (checking.value) return 'checking'
    return !invitation.accepted && counts.value && isFull(counts.value) ? 'full' : 'open'
  })

  async function leaveFor(place: RouteLocationRaw): Promise<void> {
    if (isStillOnScreen()) await router.replace(place)
  }

  const leaveIfInviteUsed = async (isUsed: Promise<boolean>): Promise<boolean> => {
    if (!(await isUsed)) return false
    await leaveFor({ name: 'worldRoles', params: { worldId } })
    return true
  }

  /**
   * Returns whether the player may create a resident. If not, this shows the reason, or leaves this screen: for the
   * game of a resident that was already created from this draft, or for a guest's `guestHome`.
   */
  async function judgeOwnRoles(list: RoleList): Promise<boolean> {
    const { roles, creation_blocked_reason: reason } = list
    ownRoles.value = [...roles] // throws if the answer lacks the list, so that the load counts as failed
    const made = kept.findMade(list)
    if (made) kept.settle(made.role_name)
    const home = made ? gameOf(made) : isGuest() && guestHome(roles)
    if (home) await leaveFor(home)
    else if (reason) block.showBackendError(reason)
    return !home && !reason
  }

  const loadDimensions = (): Promise<boolean> =>
    choices.read(
      () => getRoleCreationTags(worldId),
      (tags) => (dimensions.value = [...tags.dimensions]),
      loadDimensions,
    )

  async function judgeEntry(): Promise<void> {
    const isInviteUsed = invitation.check()
    const tags = loadDimensions()
    const [info, roles, count] = [getWorldInfo(worldId), listRoles(), listWorldCharacters(worldId)]
    // Avoids unhandled rejections: each promise is awaited only later, or not at all.
    for (const answer of [info, roles, count]) answer.catch(() => {})
    const { name, roles: residents = [] } = await info
    world.value = { name, roles: residents }
    if ((await leaveIfInviteUsed(isInviteUsed)) || !(await judgeOwnRoles(await roles))) return
    await tags
    try {
      counts.value = await count
    } catch (failure) {
      notice.showFailure(failure, LOADING_WORLD) // without the count, the backend decides whether there is room
    }
    checking.value = false
  }
  const checkEntry = () => entry.read(judgeEntry, () => {})
  void checkEntry()

  return reactive({
    state,
    blockedText: computed(() => block.error.value || entry.error.value),
    hasFailed: computed(() => entry.error.value !== ''),
    checkEntry,
    world,
    counts,
    ownRoles,
    dimensions,
    checkInviteCode: () => leaveIfInviteUsed(invitation.check()),
    lacksChoices: computed(() => choices.error.value !== ''),
    loadDimensions, // for a retry that keeps what the player has chosen
  })
}
