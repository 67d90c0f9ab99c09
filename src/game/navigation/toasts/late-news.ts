import { onScopeDispose, shallowRef, watch } from 'vue'
import { showNewsWith } from '@/app/sending/news'
import { useNotifyStore } from './notify-store'

/** Shows the late results of earlier requests as toasts, as soon as the game is on screen and the page is visible. */
export function useLateNews(isInView: () => boolean): void {
  const { pushToast } = useNotifyStore()
  const isWatched = shallowRef(!document.hidden)
  const look = () => void (isWatched.value = !document.hidden)
  document.addEventListener('visibilitychange', look)
  onScopeDispose(() => document.removeEventListener('visibilitychange', look))

  watch(
    () => isWatched.value && isInView(),
    (isHeard, _, onCleanup) => {
      if (!isHeard) return
      onCleanup(
        showNewsWith(({ text, isGood }) => pushToast({ text, tone: isGood ? 'green' : 'red', importance: 'high' })),
      )
    },
    { immediate: true },
  )
}
