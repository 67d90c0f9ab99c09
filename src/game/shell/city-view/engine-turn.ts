import { computed, type ComputedRef, shallowRef, watch } from 'vue'
import { useGameStore } from '@/game/core/stores/game-store'
import { useUiStore } from '@/game/navigation/ui-store'
import { isSurfaceOnItsWay } from '../surfaces/lazy-surface'

const LULL_MS = 1500

/**
 * Becomes true when the scene's engine may start: when the player opens the city, or earlier, when nothing else loads.
 * The city's panel lists what residents have said since the engine started. After an early start, the panel already has
 * some lines when the player opens the city.
 */
export function useEngineTurn(): ComputedRef<boolean> {
  const [game, ui] = [useGameStore(), useUiStore()]
  const hadLull = shallowRef(false)
  // The furniture editor counts as busy, because the starting engine blocks the page for a moment.
  const isBusy = () => isSurfaceOnItsWay() || game.logsLoading || ui.assetDetail?.kind === 'furniture'

  watch(
    [isBusy, () => ui.currentScreen],
    ([busy], _, onCleanup) => {
      if (busy || hadLull.value) return
      const lull = setTimeout(() => (hadLull.value = true), LULL_MS)
      onCleanup(() => clearTimeout(lull))
    },
    { immediate: true },
  )

  return computed((before?: boolean) => before || hadLull.value || ui.shouldShowFishtank)
}
