/** Redirects players from screens that aren't open to them, for example because they first have to sign in. */
import type { RouteLocationNormalized, RouteLocationRaw, Router } from 'vue-router'
import { loginRouteFor, sessionRestoreReason } from '@/app/session/login-route'
import { knownRedirect } from '@/app/session/safe-redirect'
import { checkSession, getAccessToken, isAdmin, isGuest, storedUserId } from '@/app/session/session'
import { readSurveyGate } from '@/app/session/survey-gate'
import { takeOverTab } from '@/app/session/tab-contents'
import { ALWAYS_REACHABLE, needsAiDataConsent } from './ai-data-consent'

export function installGuard(router: Router): void {
  router.beforeEach(async (to, from) => {
    const opensPage = !from.matched.length && !to.redirectedFrom
    const target = (opensPage && (await retryUnreachable(to, router))) || (await redirectFor(to))
    return target ? { ...router.resolve(target), replace: true } : true
  })
}

/** Returns where to go instead, or null. The guard then checks the new target, too. */
async function redirectFor(to: RouteLocationNormalized): Promise<RouteLocationRaw | null> {
  const { requiresAuth, requiresAdmin } = to.meta
  if (requiresAuth) {
    const { status } = await checkSession()
    if (status !== 'active') return loginRouteFor(sessionRestoreReason(status), to.fullPath)
  }
  const userId = storedUserId()
  if (requiresAuth && userId) takeOverTab(userId)
  const guest = isGuest()
  if (getAccessToken() && userId) {
    if (!guest && to.name === 'login') return { name: 'worlds' }
    const target = guest && guestRedirect(to)
    if (target) return target
  }
  if (requiresAdmin && !isAdmin()) return { name: 'worlds' }
  const query = { redirect: to.fullPath }
  if (needsAiDataConsent(to, userId)) return { name: 'aiDataUse', query }
  const surveyDue = !guest && readSurveyGate()?.status === 'required'
  if (requiresAuth && surveyDue && to.name !== 'survey' && !ALWAYS_REACHABLE.has(to.name))
    return { name: 'survey', query }
  if (to.name === 'game' && !to.query.role_id) return { name: 'worldRoles', params: { worldId: to.params.worldId } }
  return null
}

/** Redirects guests away from the sign-in screens, unless they are registering to keep their resident. */
export function guestRedirect({
  name,
  query,
}: Pick<RouteLocationNormalized, 'name' | 'query'>): RouteLocationRaw | null {
  const registers = query.guest === 'keep'
  if (name === 'login' && registers)
    return query.tab === 'register' ? null : { name: 'login', query: { ...query, tab: 'register' } }
  if (name === 'login' || name === 'forgotPassword' || (name === 'completeSignup' && !registers))
    return { name: 'guestEntry' }
  return null
}

/** If the sign-in page is reloaded while it says that the server can't be reached, checks whether this is still so. */
async function retryUnreachable(to: RouteLocationNormalized, router: Router): Promise<RouteLocationRaw | null> {
  if (to.name !== 'login' || to.query.reason !== 'network' || getAccessToken()) return null
  const { status } = await checkSession()
  if (status === 'unreachable') return null
  if (status === 'active') return knownRedirect(router, to.query.redirect) ?? { name: 'worlds' }
  const { reason: _, ...query } = to.query
  return { name: 'login', query }
}
