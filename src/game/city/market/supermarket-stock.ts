/*
 * Sorts a market row into one of six stock states and turns a state into a translated text. The
 * state is worked out first and then passed on, so that callers can also use it on its own.
 */
import type { MarketRow } from '@/app/api/goods-market'
import { translate } from '@/app/messages/catalogue'

export type MarketStockState = 'closed' | 'not_sold' | 'unlimited' | 'unknown' | 'sold_out' | 'in_stock'

const STOCK_TEXTS: Record<MarketStockState, string> = {
  closed: 'market.stock.closed',
  not_sold: 'market.stock.not_sold',
  unlimited: 'market.stock.unlimited',
  unknown: 'market.stock.unknown',
  sold_out: 'market.stock.sold_out',
  in_stock: 'market.stock.in_stock',
}

export function marketStockState(row: MarketRow, realStock: boolean | null, hasSupermarket: boolean): MarketStockState {
  // The first match wins, so the count matters only for stocked goods with real stock.
  if (!hasSupermarket) return 'closed'
  if (!row.stocked) return 'not_sold'
  if (realStock === false) return 'unlimited'
  if (realStock === null || row.supermarket_stock === null) return 'unknown'
  return row.supermarket_stock === 0 ? 'sold_out' : 'in_stock'
}

export const marketStockText = (row: MarketRow, state: MarketStockState): string =>
  translate(STOCK_TEXTS[state], { n: row.supermarket_stock })
