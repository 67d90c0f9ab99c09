/** Tells when the player has to wait noticeably long for a screen: for its code, or for the session check. */
import { shallowRef } from 'vue'
import type { RouteLocationNormalized, Router } from 'vue-router'

const NOTICEABLE_MS = 400

export const isScreenLate = shallowRef(false)

/**
 * Installs the guard that starts the timer. It must be the router's first one, so that the time of all others counts.
 * Returns the guard that stops the timer. Install it last: the router's later steps only ask players whether they want
 * to leave.
 */
export function watchLateScreens(router: Router): (to: RouteLocationNormalized) => void {
  let newest: RouteLocationNormalized
  let timer: ReturnType<typeof setTimeout> | undefined

  function end(to: RouteLocationNormalized) {
    if (to !== newest) return // another navigation has started meanwhile
    clearTimeout(timer)
    timer = undefined
    isScreenLate.value = false
  }

  router.beforeEach((to) => {
    newest = to
    timer ??= setTimeout(() => (isScreenLate.value = true), NOTICEABLE_MS)
  })
  router.afterEach(end)
  router.onError((_error, to) => end(to))
  return end
}
