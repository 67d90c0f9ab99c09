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

/** Returns the function for the notice's "Retry" button. */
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
  // Callers of `router.push` need not catch this error: the notice shows it.
  window.addEventListener('unhandledrejection', (event) => {
    if (told && event.reason === told) event.preventDefault()
  })
  // The router would wait for a screen's code for ever, so the code is loaded here first. If that has failed before, a
  // new page is opened instead, because some browsers never request a failed file again. If another navigation has
  // started meanwhile, this returns `true`: the router drops the old one anyway, and `false` would also undo the
  // browser's "back".
  router.beforeEach(async (to) => {
    newest = to
    const screen = to.matched.at(-1)
    if (missing.has(screen) && (await serverAnswers())) {
      if (newest !== to) return true
      location.assign(to.fullPath)
      return new Promise<boolean>(() => {}) // never ends, or the router might cancel the loading of the new page
    }
    function offerRetry(): void {
      missing.add(screen)
      if (newest !== to) return // another navigation has started meanwhile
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
