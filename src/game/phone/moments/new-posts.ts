/** Looks out for new posts: every half minute, and when the player or the network is back. */
import { onBeforeUnmount, onMounted, type Ref, shallowRef } from 'vue'
import type { MomentsContent } from './page-requests'

const CHECK_EVERY_MS = 30_000

export const hasNewPosts = ({ latest, serverLatest }: MomentsContent): boolean => serverLatest !== latest

/** Returns whether the player is offline. */
export function useNewPostChecks(askForNew: () => void, hasFailed: () => boolean): Readonly<Ref<boolean>> {
  const offline = shallowRef(!navigator.onLine)
  let timer: ReturnType<typeof setInterval> | undefined

  function check(): void {
    offline.value = !navigator.onLine
    if (!offline.value && !document.hidden) askForNew()
  }

  onMounted(() => {
    timer = setInterval(() => hasFailed() || check(), CHECK_EVERY_MS)
    window.addEventListener('online', check)
    window.addEventListener('offline', check)
    document.addEventListener('visibilitychange', check)
  })
  onBeforeUnmount(() => {
    clearInterval(timer)
    window.removeEventListener('online', check)
    window.removeEventListener('offline', check)
    document.removeEventListener('visibilitychange', check)
  })

  return offline
}
