/** Where a player lands after signing in. */
import type { RouteLocationRaw, Router } from 'vue-router'
import { listRoles, type RoleSummary } from '@/app/api/roles'
import { refreshSurveyGate } from '@/app/api/survey'
import { knownRedirect } from './safe-redirect'
import { hasSeenNewUserGuide, rememberNewUserGuideUser } from './seen-new-user-guide'
import { takeOverTab } from './tab-contents'

export async function landAfterLogin(router: Router, userId: number, redirect: unknown, isNew = false): Promise<void> {
  rememberNewUserGuideUser(userId)
  // A resident in the redirect may belong to the tab's last player, or to a friend who sent the link to a new player.
  const isTheirs = (takeOverTab(userId) && !isNew) || !String(redirect).includes('role_id')
  const target =
    knownRedirect(router, isTheirs ? redirect : null) ?? (hasSeenNewUserGuide(userId) ? '/worlds' : '/welcome')
  const survey = await refreshSurveyGate().catch(() => null) // if the survey is due, a later 428 opens it
  await router.replace(survey?.required ? { name: 'survey', query: { redirect: target } } : target)
}

export async function landAfterAuthFlow(router: Router, redirect: unknown): Promise<void> {
  const target = knownRedirect(router, redirect) ?? (await findGame().catch(() => null))
  await router.replace(target ?? '/worlds')
}

/** The first role that can still be played; one that was retired for inactivity comes back when it is entered. */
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
