import type { MarketMerchant, MarketRow } from '@/app/api/goods-market'
import { searchable } from '@/app/format/typed'
import type { MarketFilters } from '@/game/navigation/pages-and-tabs'
import { marketRowName } from '../market-wording'
import { compareMarketSeriesByChange, type MarketSeries } from '../price-changes'

const marketCategoryOrder = ['ingredient', 'crop', 'clothing', 'other'] as const

export const presentMarketCategories = (rows: MarketRow[]) =>
  marketCategoryOrder.filter((category) => rows.some((row) => row.category === category))

function searchFor(query: string): (words: () => string[]) => boolean {
  const wanted = searchable(query.trim())
  return (words) => !wanted || searchable(words().join(' ')).includes(wanted)
}

export function filterMarketRows(
  all: MarketSeries[],
  { category, mineOnly, query }: Omit<MarketFilters, 'view'>,
): MarketSeries[] {
  const mentions = searchFor(query)
  return all
    .filter(({ row }) => (category === 'all' || row.category === category) && (!mineOnly || row.hand_quantity > 0))
    .filter(({ row }) =>
      mentions(() => [
        marketRowName(row),
        ...row.stall_offers.map(({ stall_name }) => stall_name),
        ...row.grocery_offers.map(({ shop_name }) => shop_name),
      ]),
    )
    .sort(compareMarketSeriesByChange)
}

export function filterMerchants(merchants: MarketMerchant[], query: string): MarketMerchant[] {
  const mentions = searchFor(query)
  return merchants.filter(({ name, place_name }) => mentions(() => [name, place_name]))
}
