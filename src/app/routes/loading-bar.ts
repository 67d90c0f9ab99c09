/** A screen opens once its code and the session are there. A wait that the player can notice is shown. */
import { shallowRef } from 'vue'
import type { RouteLocationNormalized, Router } from 'vue-router'

const NOTICEABLE_MS = 400

export const isScreenLate = shallowRef(false)

/**
 * Must be the router's first guard: the time that the others take counts too. Gives its last one, after which only the
 * player may be waited for, who is asked whether to leave.
 */
export function watchLateScreens(router: Router): (to: RouteLocationNormalized) => void {
  let newest: RouteLocationNormalized
  let timer: ReturnType<typeof setTimeout> | undefined

  function end(to: RouteLocationNormalized) {
    if (to !== newest) return // the player has set out for another screen meanwhile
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
