/** A screen that could not be opened, most often because its code did not arrive. Said once, for all routes. */
import { shallowRef } from 'vue'
import { type RouteLocationNormalized, type Router, useRouter } from 'vue-router'
import { environmentKind } from '@/app/telemetry/failures'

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
  fetch('/index.html', { method: 'HEAD', cache: 'no-store' }).then(
    ({ ok }) => ok,
    () => false,
  )

export function watchFailedNavigations(router: Router): void {
  let hasLostCode = false
  let told: unknown
  let newest: RouteLocationNormalized

  router.onError((error, to) => {
    const isLost = environmentKind(error) === 'chunk_load'
    hasLostCode ||= isLost
    told = error
    failedNavigation.value = { path: to.fullPath, text: isLost ? 'common.error_network' : 'common.error_generic' }
  })
  router.afterEach((_to, _from, failure) => {
    if (!failure) failedNavigation.value = null
  })
  // Nobody who sets out for a screen has to catch its failure.
  window.addEventListener('unhandledrejection', (event) => {
    if (told && event.reason === told) event.preventDefault()
  })
  // A page never asks again for a code file that it has failed to get: only a new page does.
  router.beforeEach(async (to) => {
    newest = to
    if (!hasLostCode || !needsCode(to) || !(await serverAnswers()) || newest !== to) return true
    location.assign(to.fullPath)
    return false
  })
}
