import { onScopeDispose } from 'vue'
import { isNavigationFailure, NavigationFailureType, onBeforeRouteLeave, useRouter } from 'vue-router'

/**
 * Whether the player is still on this screen and on no way out of it. Whatever was waited for asks before it moves
 * them on.
 */
export function useStaying(): () => boolean {
  const router = useRouter()
  let staying = true
  onBeforeRouteLeave(() => {
    staying = false
  })
  const listeners = [
    router.afterEach((to, from, failure) => {
      if (isNavigationFailure(failure, NavigationFailureType.cancelled)) return // a newer way out is under way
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
