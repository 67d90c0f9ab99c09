import { computed } from 'vue'
import { useGameStore } from '@/game/core/stores/game-store'

/** Returns what the player's resident is doing. The object stays the same when only other residents change. */
export function useViewerActivity() {
  const game = useGameStore()
  return computed(() => game.rolePublicStatuses[game.currentRoleId ?? '']?.active_activity ?? null)
}
