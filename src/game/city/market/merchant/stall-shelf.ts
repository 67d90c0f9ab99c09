import { computed, onScopeDispose, shallowRef, watch } from 'vue'
import { listMarketplace } from '@/app/api/phone'
import { apiErrorText } from '@/app/http/error-text'
import { currentLocale, translate } from '@/app/messages/catalogue'
import { useGameStore } from '@/game/core/stores/game-store'
import { createLanguageNote } from '@/game/core/stores/language-loads'
import { tierPricesAgree } from '../clothing-merge'
import { useMarketStore } from '../market-store'
import type { StallShelf } from './stall-shelf-cache'

const PAGE = 20

/** Keeps the market fresh for one merchant's screen and, if that is a stall, reads its shelf page by page. */
export function useStallShelf(merchantId: () => string) {
  const [game, market] = [useGameStore(), useMarketStore()]
  const merchant = computed(() => market.data?.merchants.find(({ merchant_id }) => merchant_id === merchantId()))
  const shelf = shallowRef<StallShelf | null>(null)
  const step = shallowRef<'shelf' | 'more'>('shelf') // what is loading, or what has failed
  const loading = shallowRef(true)
  const failure = shallowRef<unknown>(null)
  const noteLanguage = createLanguageNote()
  let generation = 0

  function stampNow(): string {
    const updatedAt = market.data?.catalog_updated_at
    return updatedAt ? `${currentLocale()} ${updatedAt}` : ''
  }

  async function attempt(what: typeof step.value, work: (isCurrent: () => boolean) => Promise<void>): Promise<void> {
    const turn = (generation += 1)
    const isCurrent = () => turn === generation
    step.value = what
    loading.value = true
    failure.value = null
    try {
      await work(isCurrent)
    } catch (error) {
      if (isCurrent()) failure.value = error
    } finally {
      if (isCurrent()) loading.value = false
    }
  }

  /** The page after those held; without any, the first. */
  async function fetchPage(roleId: string, held: StallShelf | null, isCurrent: () => boolean): Promise<void> {
    const stamp = held?.stamp ?? stampNow()
    const filter = { stallId: merchantId(), sort: 'newest', cursor: held?.nextCursor, limit: PAGE }
    const page = await listMarketplace(roleId, filter)
    if (!isCurrent()) return
    const listings = [...(held?.listings ?? []), ...page.listings]
    const isSound = tierPricesAgree(listings)
    if (held && !isSound && tierPricesAgree(page.listings)) {
      // A price has changed since the earlier pages were read.
      market.stallShelves.delete(merchantId())
      shelf.value = null
      step.value = 'shelf'
      return fetchPage(roleId, null, isCurrent)
    }
    shelf.value = { stamp, listings, nextCursor: page.next_cursor }
    if (isSound) market.cacheStallShelf(merchantId(), shelf.value)
  }

  async function load(): Promise<void> {
    const roleId = game.currentRoleId
    noteLanguage(load)
    if (!roleId) return void (generation += 1)
    const cached = (market.roleId === roleId && market.stallShelves.get(merchantId())) || null
    shelf.value = cached
    await attempt('shelf', async (isCurrent) => {
      await market.loadFor(roleId)
      if (!isCurrent()) return
      if (market.error) throw new Error(market.error)
      const isFresh = cached?.stamp && cached.stamp === stampNow()
      if (merchant.value?.kind === 'stall' && !isFresh) await fetchPage(roleId, null, isCurrent)
    })
  }

  async function loadMore(): Promise<void> {
    const [roleId, held] = [game.currentRoleId, shelf.value]
    if (loading.value || !roleId || !held?.nextCursor) return
    await attempt('more', (isCurrent) => fetchPage(roleId, held, isCurrent))
  }

  watch([merchantId, () => game.currentRoleId], load, { immediate: true })
  onScopeDispose(() => (generation += 1))

  const error = computed(() => (failure.value ? apiErrorText(failure.value, translate('market.load_error')) : ''))
  return { merchant, shelf, step, loading, error, load, loadMore }
}
