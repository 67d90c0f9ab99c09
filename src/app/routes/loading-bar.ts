/** Tells when the player has to wait noticeably long for a screen: for its code, or for the session check. */
import { shallowRef } from 'vue'
import type { RouteLocationNormalized, Router } from 'vue-router'

const NOTICEABLE_MS = 400

export const isScreenLate = shallowRef(false)

/**
 * Times every navigation. Call this before other guards are installed, so that their time counts. Install the returned
 * guard last: it stops the timer before `onBeforeRouteUpdate`, which may wait for the player's answer to a question.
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
