import { watch } from 'vue'
import { useGameStore } from '@/game/core/stores/game-store'
import { useMyBusiness } from '@/game/shared/business/load-my-business'
import { latestAcceptedRequest } from '@/game/shared/declutter/declutter-selection'

/**
 * Loads when it is first needed; again only for another role, once a recipe or a drink has been given up, or when
 * the player comes back to what has failed.
 */
export function useBusinessOnDemand(isNeeded: () => boolean) {
  const game = useGameStore()
  const business = useMyBusiness()
  let isFresh = false

  watch(
    [() => game.currentRoleId, () => latestAcceptedRequest(game.role?.player_declutter, ['recipe', 'drink']), isNeeded],
    ([roleId, request, needed], [roleBefore, requestBefore]) => {
      if (roleId !== roleBefore || (request && request !== requestBefore)) isFresh = false
      if (!needed || (isFresh && !business.error.value)) return
      isFresh = true
      void business.load()
    },
    { immediate: true },
  )

  return business
}
