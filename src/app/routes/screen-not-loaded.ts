/** A screen that could not be opened, most often because its code did not arrive. Said once, for all routes. */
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

/** Gives what a "Retry" beside the notice does. */
export function useNavigationRetry(): (path: string) => void {
  const router = useRouter()
  return (path) => {
    failedNavigation.value = null
    void router.push(path)
  }
}

export function watchFailedNavigations(router: Router): void {
  const missing = new Set<unknown>() // screens whose code was lost, or is late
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
  // Nobody who sets out for a screen has to catch its failure.
  window.addEventListener('unhandledrejection', (event) => {
    if (told && event.reason === told) event.preventDefault()
  })
  // The router would wait for a screen's code without an end, so it is loaded before. Some browsers never ask twice for
  // a file that did not arrive: whoever opens such a screen again gets it with a new page. The router itself drops what
  // has been overtaken; `false` would also undo the browser's step back.
  router.beforeEach(async (to) => {
    newest = to
    const screen = to.matched.at(-1)
    if (missing.has(screen) && (await serverAnswers())) {
      if (newest !== to) return true
      location.assign(to.fullPath)
      return new Promise<boolean>(() => {}) // a step in the history would call the new page off
    }
    function offerRetry(): void {
      missing.add(screen)
      if (newest !== to) return // the player has set out for another screen meanwhile
      failedNavigation.value = { path: to.fullPath, text: 'common.error_network' }
      if (document.querySelector('.app-boot')) showStartFailure() // no screen is there yet to show the notice
    }
    try {
      const before = typed
      await loadCode(() => loadRouteLocation(to), offerRetry)
      missing.delete(screen)
      if (newest === to && typed !== before) return false // whoever writes on by now stays
    } catch (error) {
      missing.add(screen)
      if (newest === to) throw error
    }
    return true
  })
}
