import { createRouter, createWebHistory, type Router, type RouterHistory } from 'vue-router'
import { loginRouteFor } from '@/app/session/login-route'
import { ALWAYS_REACHABLE } from './ai-data-consent'
import { installGuard } from './guard'
import { watchLateScreens } from './loading-bar'
import { routes } from './routes'
import { watchFailedNavigations } from './screen-not-loaded'
import { announceNewScreens } from './announced-screen'

export function createClientRouter(history: RouterHistory = createWebHistory()): Router {
  const router = createRouter({ history, routes })
  const endWaiting = watchLateScreens(router)
  installGuard(router)
  watchFailedNavigations(router)
  router.beforeEach(endWaiting)
  announceNewScreens(router)
  followPageEvents(router)
  return router
}

/** Listens for events by which any part of the client can send the player to the sign-in page or the survey. */
function followPageEvents(router: Router): void {
  let leavingForLogin = false
  window.addEventListener('auth:session-expired', async (event) => {
    const { name, fullPath } = router.currentRoute.value
    if (name === 'login' || leavingForLogin) return // the sign-in page keeps the reason from the first event
    leavingForLogin = true
    try {
      await router.replace(loginRouteFor(event.detail.reason, fullPath === '/' ? null : fullPath))
    } finally {
      leavingForLogin = false
    }
  })
  window.addEventListener('survey:required', () => {
    const { name, fullPath } = router.currentRoute.value
    if (name === 'survey' || ALWAYS_REACHABLE.has(name)) return
    void router.replace({ name: 'survey', query: { redirect: fullPath } })
  })
}
