/** Remembers a screen that couldn't be opened, mostly because its code didn't load, and lets the player try again. */
import { shallowRef } from 'vue'
import { loadRouteLocation, type RouteLocationNormalized, type Router, useRouter } from 'vue-router'
import { serverAnswers } from '@/app/http/other-requests'
import { showStartFailure } from '@/app/start/start-failure'
import { environmentKind } from '@/app/telemetry/fault-or-environment'
import { loadCode } from '@/app/waiting/code-files'

interface FailedNavigation {
  path: string
  text: 'common.error_network' | 'common.error_generic'
}

export const failedNavigation = shallowRef<FailedNavigation | null>(null)

export function useNavigationRetry(): (path: string) => void {
  const router = useRouter()
  return (path) => {
    failedNavigation.value = null
    void router.push(path)
  }
}

export function watchFailedNavigations(router: Router): void {
  const missing = new Set<unknown>() // screens whose code failed to load, or is late
  let told: unknown
  let newest: RouteLocationNormalized
  let typed = 0
  window.addEventListener('input', () => (typed += 1), true)

  router.onError((error, { fullPath: path }) => {
    told = error
    const isLost = environmentKind(error) === 'chunk_load'
    failedNavigation.value = { path, text: isLost ? 'common.error_network' : 'common.error_generic' }
  })
  router.afterEach((_to, _from, failure) => {
    if (!failure) failedNavigation.value = null
  })
  // If a screen can't be opened, `router.push` also rejects its promise. Its callers need not catch that error, because
  // a notice already tells the player.
  window.addEventListener('unhandledrejection', (event) => {
    if (told && event.reason === told) event.preventDefault()
  })
  // Loads the screen's code here, because the router has no time limit for it.
  router.beforeEach(async (to) => {
    newest = to
    const screen = to.matched.at(-1)
    // Some browsers never request a failed file again, so the second try reloads the whole application.
    if (missing.has(screen) && (await serverAnswers())) {
      // If a newer navigation has started, the router cancels this one. `false` would also undo the browser's "back".
      if (newest !== to) return true
      location.assign(to.fullPath)
      return new Promise<boolean>(() => {}) // never resolves: if it did, the router might cancel the reload
    }
    function offerRetry(): void {
      missing.add(screen)
      if (newest !== to) return
      failedNavigation.value = { path: to.fullPath, text: 'common.error_network' }
      if (document.querySelector('.app-boot')) showStartFailure() // no screen is there yet to show the notice
    }
    try {
      const before = typed
      await loadCode(() => loadRouteLocation(to), offerRetry)
      missing.delete(screen)
      if (newest === to && typed !== before) return false // the player has gone on typing here: stay
    } catch (error) {
      missing.add(screen)
      if (newest === to) throw error
    }
    return true
  })
}
