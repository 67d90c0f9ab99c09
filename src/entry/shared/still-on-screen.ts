import { onScopeDispose } from 'vue'
import { isNavigationFailure, NavigationFailureType, onBeforeRouteLeave, useRouter } from 'vue-router'

/**
 * Returns a function that tells whether the player is on this screen, and not leaving it. Code that has waited for
 * something must call it before it opens another screen.
 */
export function useStillOnScreen(): () => boolean {
  const router = useRouter()
  let staying = true
  onBeforeRouteLeave(() => {
    staying = false
  })
  const listeners = [
    router.afterEach((to, from, failure) => {
      // If a newer navigation has replaced this one, the newer one may still leave the screen.
      if (isNavigationFailure(failure, NavigationFailureType.cancelled)) return
      if (failure || to.name === from.name) staying = true
    }),
    router.onError(() => void (staying = true)),
  ]
  onScopeDispose(() => {
    staying = false
    for (const stop of listeners) stop()
  })
  return () => staying
}
