import { computed, onScopeDispose, watch } from 'vue'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { useGameStore } from '@/game/core/stores/game-store'
import type { PlayerContact } from '@/game/core/world/role-details'
import type { Say } from '@/game/navigation/toasts/replacing-toast'
import { useInteractionQuota } from '@/game/shared/items/interaction-quota'
import { fetchMonthCardState, type MonthCardState } from '@/game/shared/month-card/month-card'
import { onReturn } from '../on-return'
import { useShopAccess } from '../shop/shop-access'

const NO_CARD: MonthCardState = { until: null, unused: 0 }

const refundsIn = (contact: PlayerContact | undefined): number[] =>
  [
    ...(contact?.recent_calls ?? []).filter(
      ({ end_reason: why }) => why === 'unreachable' || why === 'player_cancelled',
    ),
    ...(contact?.recent_urgent ?? []).filter(({ outcome }) => outcome === 'downgraded'),
  ].map(({ action_id }) => action_id)

/** Loads how many interactions the player has left today, and the month card, which allows more. */
export function useAllowance(roleId: string, toast: Say) {
  const game = useGameStore()
  const { quota, loading, loadError, loadQuota: ask } = useInteractionQuota('chrome.api.load_interaction_quota')
  const { shopVisible, loadShopAccess } = useShopAccess()
  const { data: monthCard, load: loadCard } = createAsyncResource(NO_CARD)
  let isAlive = true
  let latest: Promise<boolean>

  /** Loads the quota. Returns whether the newest load succeeded. */
  function load(tell?: Say): Promise<boolean> {
    if (!game.canOperate || !isAlive) return Promise.resolve(false)
    const mine: Promise<boolean> = ask().then(() => {
      if (latest !== mine) return latest
      if (loadError.value && isAlive) tell?.(loadError.value)
      return !loadError.value
    })
    return (latest = mine)
  }

  const loadQuota = (): Promise<boolean> => load(toast)

  function loadAll(): void {
    if (!game.canOperate) return
    void loadQuota()
    void loadShopAccess()
    // Until this succeeds, the shop button has no badge, and the resident is treated as having no month card.
    void loadCard(() => fetchMonthCardState(roleId))
  }

  watch(() => game.canOperate, loadAll, { immediate: true })
  // Interactions change these values, even if they come from another tab, or if their requests got no answer.
  watch(
    [
      () => JSON.stringify(game.role?.player_interactions),
      () => game.role?.player_note?.action_id,
      () => Math.max(0, ...(game.role?.player_contact?.recent_urgent ?? []).map(({ action_id }) => action_id)),
    ],
    loadQuota,
  )
  watch(
    () => refundsIn(game.role?.player_contact),
    (refunds, before) => refunds.every((id) => before.includes(id)) || loadQuota(),
  )
  // Before a hard reset, the client may have missed interactions.
  watch([() => game.hardResetRevision, () => game.quotaDay], () => void load())
  onReturn(() => void load())
  onScopeDispose(() => (isAlive = false))

  return {
    quota,
    quotaError: loadError,
    awaitsQuota: computed(() => loading.value && !quota.value),
    monthCard,
    offersShop: computed(() => game.canOperate && shopVisible.value === true),
    loadQuota,
    loadAll,
    /** For use after a failed action, because the quota on the screen may be wrong. */
    reloadQuotaSilently: (): void => void load(),
  }
}
