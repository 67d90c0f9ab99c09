import { computed, shallowRef, watch } from 'vue'
import { listMarketplace } from '@/app/api/phone'
import { apiErrorText } from '@/app/http/error-text'
import { currentLocale, translate } from '@/app/messages/catalogue'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { useGameStore } from '@/game/core/stores/game-store'
import { mergeClothingTiers, tierPricesAgree } from '../clothing-merge'
import { useMarketStore } from '../market-store'
import type { StallShelf } from './stall-shelf-cache'

const PAGE = 20

/** Loads the market for one merchant's screen. If the merchant has a stall, also loads its goods page by page. */
export function useStallShelf(merchantId: () => string) {
  const [game, market] = [useGameStore(), useMarketStore()]
  const merchant = computed(() => market.data?.merchants.find(({ merchant_id }) => merchant_id === merchantId()))
  const { data: shelf, loading, error, load: loadShelf, reset } = createAsyncResource<StallShelf | null>(null)
  const step = shallowRef<'shelf' | 'more'>('shelf') // whether the last load was for the first page or a further one

  function stampNow(): string {
    const updatedAt = market.data?.catalog_updated_at
    return updatedAt ? `${currentLocale()} ${updatedAt}` : ''
  }

  /** Loads the next page and adds it to those in `held`. If `held` is null, loads the first page. */
  async function fetchPage(roleId: string, held: StallShelf | null): Promise<StallShelf> {
    const stamp = held?.stamp ?? stampNow()
    const filter = { stallId: merchantId(), sort: 'newest', cursor: held?.nextCursor, limit: PAGE }
    const page = await listMarketplace(roleId, filter)
    mergeClothingTiers(page.listings) // only a check: contradictory prices throw here, not while rendering
    const known = new Set(held?.listings.map(({ listing_id }) => listing_id))
    // If new listings have pushed some from the last page onto this page, too, those are not added twice.
    const listings = [...(held?.listings ?? []), ...page.listings.filter(({ listing_id }) => !known.has(listing_id))]
    // If prices disagree, one has changed since the earlier pages were read: start again from the first page.
    return tierPricesAgree(listings) ? { stamp, listings, nextCursor: page.next_cursor } : fetchPage(roleId, null)
  }

  function load(): void {
    const roleId = game.currentRoleId
    const cached = (market.roleId === roleId && market.stallShelves.get(merchantId())) || null
    reset(cached)
    step.value = 'shelf'
    if (!roleId) return
    void loadShelf(async () => {
      await market.loadFor(roleId)
      if (market.failure) throw market.failure
      const isFresh = cached?.stamp && cached.stamp === stampNow()
      return merchant.value?.kind === 'stall' && !isFresh ? fetchPage(roleId, null) : cached
    }, load)
  }

  function loadMore(): void {
    const [roleId, held] = [game.currentRoleId, shelf.value]
    if (loading.value || !roleId || !held?.nextCursor) return
    step.value = 'more'
    void loadShelf(() => fetchPage(roleId, held), load)
  }

  watch(shelf, (now) => now && market.cacheStallShelf(merchantId(), now), { flush: 'sync' })
  load()

  const errorText = computed(() => (error.value ? apiErrorText(error.value, translate('market.load_error')) : ''))
  return { merchant, shelf, step, loading, error: errorText, load, loadMore }
}
