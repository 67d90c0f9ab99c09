import { computed, type ComputedRef } from 'vue'
import { backendTime } from '@/app/http/backend-clock'
import { usageDay } from '@/app/telemetry/usage-recorder'
import { useGameStore } from '@/game/core/stores/game-store'

/**
 * Returns the real day for which the backend counts the player's interactions. A new one begins at 16:00 UTC, whatever
 * the time in the city. The day is computed again whenever the city's clock changes, so it needs no timer.
 */
export function useQuotaDay(): ComputedRef<string> {
  const game = useGameStore()
  return computed(() => game.modernTime && usageDay(backendTime()))
}
