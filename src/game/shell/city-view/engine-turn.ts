import { computed, type ComputedRef, shallowRef, watch } from 'vue'
import { useGameStore } from '@/game/core/stores/game-store'
import { useUiStore } from '@/game/navigation/ui-store'
import { isSurfaceOnItsWay } from '../surfaces/lazy-surface'

const LULL_MS = 1500

/**
 * Becomes true when the scene's engine may start: when the player opens the city, or earlier, when nothing else loads.
 * What residents say is only recorded while the engine runs, so after an early start the player finds some text.
 */
export function useEngineTurn(): ComputedRef<boolean> {
  const [game, ui] = [useGameStore(), useUiStore()]
  const hadLull = shallowRef(false)
  // The furniture editor runs an engine of its own, so this one doesn't start beside it.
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
