import { computed } from 'vue'
import { useGameStore } from '@/game/core/stores/game-store'

/** Returns what the player's resident is doing. A change to other residents alone doesn't trigger an update. */
export function useViewerActivity() {
  const game = useGameStore()
  return computed(() => game.rolePublicStatuses[game.currentRoleId ?? '']?.active_activity ?? null)
}
