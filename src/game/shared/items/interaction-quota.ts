import { computed } from 'vue'
import { getInteractionQuota, type InteractionQuota } from '@/app/api/player'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { useGameStore } from '@/game/core/stores/game-store'

/** How often the player may still reach in today, and what each way costs. Only the latest load counts. */
export function useInteractionQuota(actionKey = 'chrome.interactions.loading') {
  const game = useGameStore()
  const { data, error, loading, load } = createAsyncResource<InteractionQuota | null>(null)
  return {
    quota: data,
    loading,
    loadError: computed(() => (error.value ? actionErrorText(error.value, translate(actionKey)) : '')),
    async loadQuota(): Promise<void> {
      const roleId = game.currentRoleId
      if (roleId) await load(() => getInteractionQuota(roleId))
    },
  }
}
