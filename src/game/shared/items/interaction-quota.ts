import { computed } from 'vue'
import { getInteractionQuota, type InteractionQuota } from '@/app/api/player'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { useGameStore } from '@/game/core/stores/game-store'

/** How many interactions with the resident the player has left today, and how many each kind uses up. */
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
