import { onUnmounted, watch } from 'vue'
import { useUiStore } from '@/game/navigation/ui-store'
import { isReturning } from '../surfaces/preload-surfaces'

const PATIENCE_MS = 1000

/**
 * Makes the recap and the panels over the live city wait until the city is drawn, because they would delay it. They wait
 * a second at most, and not on a first visit, when the city's files take long. Returns a function that ends the wait.
 */
export function useCityFirst(): () => void {
  const ui = useUiStore()
  ui.isCityAwaited = ui.shouldShowFishtank && isReturning()
  const endWait = () => void (ui.isCityAwaited = false)
  watch(() => ui.shouldShowFishtank, endWait)
  const patience = setTimeout(endWait, PATIENCE_MS)
  onUnmounted(() => {
    clearTimeout(patience)
    endWait()
  })
  return endWait
}
