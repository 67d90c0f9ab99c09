import { markRaw } from 'vue'
import type { StallListing } from '@/app/api/phone-records'

export interface StallShelf {
  stamp: string // the language and the market's `catalog_updated_at` when the first page was requested
  listings: StallListing[] // as loaded; clothes of one tier are not merged yet
  nextCursor: string | null
}

const stallShelfCacheLimit = 8

export function createStallShelfCache() {
  const stallShelves = markRaw(new Map<string, StallShelf>())
  function cacheStallShelf(merchantId: string, shelf: StallShelf): void {
    stallShelves.delete(merchantId)
    stallShelves.set(merchantId, shelf)
    for (const oldest of [...stallShelves.keys()].slice(0, -stallShelfCacheLimit)) stallShelves.delete(oldest)
  }
  return { stallShelves, cacheStallShelf }
}
