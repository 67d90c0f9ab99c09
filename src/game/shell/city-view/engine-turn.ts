import { computed, type ComputedRef, shallowRef, watch } from 'vue'
import { useGameStore } from '@/game/core/stores/game-store'
import { useUiStore } from '@/game/navigation/ui-store'
import { isSurfaceOnItsWay } from '../surfaces/lazy-surface'

const LULL_MS = 1500

/**
 * True from the moment the engine may start: when the city is looked at, or else in the first lull, so that the scene's
 * stream has heard what was said by the time the player looks.
 */
export function useEngineTurn(): ComputedRef<boolean> {
  const [game, ui] = [useGameStore(), useUiStore()]
  const hadLull = shallowRef(false)
  // The furniture editor runs an engine of its own.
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
