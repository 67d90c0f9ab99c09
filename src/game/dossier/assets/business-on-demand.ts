import { watch } from 'vue'
import { useGameStore } from '@/game/core/stores/game-store'
import { useMyBusiness } from '@/game/shared/business/my-business'
import { latestAcceptedRequest } from '@/game/shared/declutter/declutter-selection'
import { useRepeatedLoad } from '@/game/shared/messages/repeated-load'

/** Loads the resident's shops and recipes when they are first needed, and again after it has deleted a recipe. */
export function useBusinessOnDemand(isNeeded: () => boolean) {
  const game = useGameStore()
  const business = useMyBusiness()
  // The first answers may still contain the deleted recipe. So the data is loaded up to three times.
  const reloadAfterDeclutter = useRepeatedLoad(business.load, () => !isNeeded() || business.error.value !== '')
  let isFresh = false

  watch(
    [() => game.currentRoleId, () => latestAcceptedRequest(game.role?.player_declutter, ['recipe', 'drink']), isNeeded],
    ([roleId, request, needed], [roleBefore, requestBefore]) => {
      if (roleId !== roleBefore || (request && request !== requestBefore)) isFresh = false
      if (!needed || (isFresh && !business.error.value)) return
      isFresh = true
      void (request !== requestBefore && roleId === roleBefore ? reloadAfterDeclutter() : business.load())
    },
    { immediate: true },
  )

  return business
}
