/** A screen that could not be opened, most often because its code did not arrive. Said once, for all routes. */
import { shallowRef } from 'vue'
import { type RouteLocationNormalized, type Router, useRouter } from 'vue-router'
import { showStartFailure } from '@/app/start/start-failure'
import { withinLimit } from '@/app/start/time-limit'
import { environmentKind } from '@/app/telemetry/fault-or-environment'

const ANSWER_MS = 5000
const PATIENCE_MS = 20_000 // then there is a way on; the code may still come, over a slow line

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

const needsCode = ({ matched }: RouteLocationNormalized): boolean =>
  matched.some(({ components }) => typeof components?.default === 'function')

export const serverAnswers = (): Promise<boolean> =>
  withinLimit(ANSWER_MS, (signal) => fetch('/index.html', { method: 'HEAD', cache: 'no-store', signal })).then(
    ({ ok }) => ok,
    () => false,
  )

export function watchFailedNavigations(router: Router): void {
  let hasLostCode = false
  let told: unknown
  let newest: RouteLocationNormalized
  let patience: ReturnType<typeof setTimeout> | undefined
  let isStalled = false

  function stopWaiting(to: RouteLocationNormalized): void {
    if (to !== newest) return
    clearTimeout(patience)
    isStalled = false
  }

  function offerRetry({ fullPath: path }: RouteLocationNormalized): void {
    isStalled = true
    failedNavigation.value = { path, text: 'common.error_network' }
    if (document.querySelector('.app-boot')) showStartFailure() // no screen is there yet to show the notice
  }

  router.onError((error, to) => {
    stopWaiting(to)
    const isLost = environmentKind(error) === 'chunk_load'
    hasLostCode ||= isLost
    told = error
    failedNavigation.value = { path: to.fullPath, text: isLost ? 'common.error_network' : 'common.error_generic' }
  })
  router.afterEach((to, _from, failure) => {
    stopWaiting(to)
    if (!failure) failedNavigation.value = null
  })
  // Nobody who sets out for a screen has to catch its failure.
  window.addEventListener('unhandledrejection', (event) => {
    if (told && event.reason === told) event.preventDefault()
  })
  // A page never asks again for a code file that it has failed to get, or still waits for: only a new page does.
  router.beforeEach(async (to) => {
    newest = to
    clearTimeout(patience)
    if ((hasLostCode || isStalled) && needsCode(to) && (await serverAnswers()) && newest === to) {
      location.assign(to.fullPath)
      return false
    }
    if (newest === to) patience = setTimeout(offerRetry, PATIENCE_MS, to)
    return true
  })
}
