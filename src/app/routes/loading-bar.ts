/** Tells when the player has to wait noticeably long for a screen: for its code, or for the session check. */
import { shallowRef } from 'vue'
import type { RouteLocationNormalized, Router } from 'vue-router'

const NOTICEABLE_MS = 400

export const isScreenLate = shallowRef(false)

/**
 * Call this before any other guard is installed, so that the timer measures them all. Install the returned guard last.
 * It stops the timer, because a component may then ask whether to leave the screen. The player's answer can take long.
 */
export function watchLateScreens(router: Router): (to: RouteLocationNormalized) => void {
  let newest: RouteLocationNormalized
  let timer: ReturnType<typeof setTimeout> | undefined

  function end(to: RouteLocationNormalized) {
    if (to !== newest) return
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
