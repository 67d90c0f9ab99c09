import { computed } from 'vue'
import { useGameStore } from '@/game/core/stores/game-store'

/** What our resident is doing. It is the same object while others' statuses come and go, so those redraw nothing. */
export function useViewerActivity() {
  const game = useGameStore()
  return computed(() => game.rolePublicStatuses[game.currentRoleId ?? '']?.active_activity ?? null)
}
