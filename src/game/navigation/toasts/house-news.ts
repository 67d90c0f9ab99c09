import { onScopeDispose, shallowRef, watch } from 'vue'
import { speakNews } from '@/app/sending/news'
import { useNotifyStore } from './notify-store'

/** What became of something sent earlier comes as a notice, as soon as the game is in view and somebody looks at it. */
export function useHouseNews(isInView: () => boolean): void {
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
        speakNews(({ text, isGood }) => pushToast({ text, tone: isGood ? 'green' : 'red', importance: 'high' })),
      )
    },
    { immediate: true },
  )
}
