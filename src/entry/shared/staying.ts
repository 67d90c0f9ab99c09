import { onScopeDispose } from 'vue'
import { onBeforeRouteLeave, useRouter } from 'vue-router'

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
  const stays = [
    router.afterEach((_to, _from, failure) => {
      if (failure) staying = true
    }),
    router.onError(() => void (staying = true)),
  ]
  onScopeDispose(() => {
    staying = false
    for (const stop of stays) stop()
  })
  return () => staying
}
