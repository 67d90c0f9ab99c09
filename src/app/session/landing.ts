import type { RouteLocationRaw, Router } from 'vue-router'
import { listRoles, type RoleSummary } from '@/app/api/roles'
import { refreshSurveyGate } from '@/app/api/survey'
import { knownRedirect } from './safe-redirect'
import { hasSeenNewUserGuide, rememberNewUserGuideUser } from './seen-new-user-guide'
import { takeOverTab } from './tab-contents'

/** Opens the first screen after a sign-in or a sign-up. For a guest who has registered, use `landAfterAuthFlow`. */
export async function landAfterLogin(router: Router, userId: number, redirect: unknown, isNew = false): Promise<void> {
  rememberNewUserGuideUser(userId)
  // Ignore a link to a resident if the account is new or another player used this tab: it is probably not theirs.
  const isTheirs = (takeOverTab(String(userId)) && !isNew) || !String(redirect).includes('role_id')
  const target =
    knownRedirect(router, isTheirs ? redirect : null) ?? (hasSeenNewUserGuide(userId) ? '/worlds' : '/welcome')
  // If this check fails, the survey opens later, as soon as the backend answers a request with status 428.
  const survey = await refreshSurveyGate().catch(() => null)
  await router.replace(survey?.required ? { name: 'survey', query: { redirect: target } } : target)
}

/** Opens the next screen after a guest has registered: by default, the game of the resident that the guest keeps. */
export async function landAfterAuthFlow(router: Router, redirect: unknown): Promise<void> {
  const target = knownRedirect(router, redirect) ?? (await findGame().catch(() => null))
  await router.replace(target ?? '/worlds')
}

/**
 * Returns the first role that the player can still enter. Roles that were retired for inactivity count, too, because
 * such a role becomes active again when the player enters it.
 */
export const findActiveRole = (roles: RoleSummary[]): RoleSummary | undefined =>
  roles.find(
    ({ pending_deletion, retirement_reason: retired }) => !pending_deletion && (!retired || retired === 'inactive'),
  )

export const gameOf = ({ world_id: worldId, role_id }: RoleSummary): RouteLocationRaw => ({
  name: 'game',
  params: { worldId },
  query: { role_id },
})

async function findGame(): Promise<RouteLocationRaw | null> {
  const { roles } = await listRoles()
  const role = findActiveRole(roles)
  return role ? gameOf(role) : null
}
