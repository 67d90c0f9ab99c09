import { onUnmounted, watch } from 'vue'
import { useUiStore } from '@/game/navigation/ui-store'
import { isReturning } from '../surfaces/preload-surfaces'

const PATIENCE_MS = 300 // so short that nobody presses where a panel is still missing

/**
 * Makes the recap and the panels over the live city wait until the city is drawn, because they would delay it. If that
 * takes long, as on a first visit, they appear first. Returns a function that ends the wait.
 */
export function useCityFirst(): () => void {
  const ui = useUiStore()
  ui.isCityAwaited = ui.shouldShowFishtank && isReturning()
  const endWait = () => void (ui.isCityAwaited = false)
  const patience = setTimeout(endWait, PATIENCE_MS)
  watch(() => ui.shouldShowFishtank, endWait)
  onUnmounted(() => {
    clearTimeout(patience)
    endWait()
  })
  return endWait
}
