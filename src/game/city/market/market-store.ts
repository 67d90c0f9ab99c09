import { defineStore } from 'pinia'
import { computed, shallowRef } from 'vue'
import { getMarket, type MarketRow, type MarketSnapshot } from '@/app/api/goods-market'
import { apiErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { useGameStore } from '@/game/core/stores/game-store'
import { useRoleStores } from '@/game/navigation/role-stores'
import { isBasicClothing, mergeBasicClothingRows } from './clothing-merge'
import { createStallShelfCache } from './merchant/stall-shelf-cache'

/** The goods market as one resident sees it. Not polled: each market screen loads it again when it opens. */
export const useMarketStore = defineStore('market', () => {
  const game = useGameStore()
  const resource = createAsyncResource<MarketSnapshot | null>(null)
  const roleId = shallowRef<string | null>(null)
  const { stallShelves, cacheStallShelf } = createStallShelfCache()
  const boardPages = shallowRef(1) // kept here, so that the list has the same length when the player returns to it

  const data = computed((): MarketSnapshot | null => {
    const held = resource.data.value
    return held && { ...held, rows: mergeBasicClothingRows(held.rows) }
  })

  function reset(): void {
    stallShelves.clear()
    roleId.value = null
    boardPages.value = 1
    resource.reset()
  }

  /** Loads a resident's market. Never rejects: a failure is in `error` afterwards. */
  async function loadFor(role: string): Promise<void> {
    if (role !== roleId.value) reset()
    roleId.value = role
    await resource.load(async () => {
      const { rows, merchants, ...market } = await getMarket(role)
      // Only checks the prices: if they contradict each other, this throws, and the load fails. Without this check,
      // `data` would throw on every screen that uses it.
      mergeBasicClothingRows(rows)
      return { ...market, rows: [...rows], merchants: [...merchants] } // throws if a list is missing, so the load fails
    })
  }

  useRoleStores().register({ reset })

  return {
    data,
    roleId,
    stallShelves,
    cacheStallShelf,
    boardPages,
    loaded: resource.loaded,
    failure: resource.error,
    error: computed(() =>
      resource.error.value ? apiErrorText(resource.error.value, translate('market.load_error')) : null,
    ),
    loadFor,
    reset,

    async refresh(): Promise<void> {
      if (game.currentRoleId) await loadFor(game.currentRoleId)
    },

    /** All basic clothes share one row. */
    rowForVariant(key: string): MarketRow | null {
      const row = resource.data.value?.rows.find((one) => one.key === key)
      return (row && isBasicClothing(row) ? data.value?.rows.find(isBasicClothing) : row) ?? null
    },
  }
})
