/*
 * Builds market data for tests from a few telling values, with plain defaults for the rest. Where
 * a builder takes `changes`, they are spread last and so override any default. Rows are made first
 * and then handed to the market builder, which derives its days from them.
 */
import type { MarketMerchant, MarketRow, MarketSnapshot } from '@/app/api/goods-market'
import type { StallListing } from '@/app/api/phone-records'

/** `prices` has one price for each day. The last one is the price of day 12. */
export const sampleRow = (name: string, prices: (number | null)[], changes: Partial<MarketRow> = {}): MarketRow => ({
  key: name.toLowerCase(),
  name,
  quality: null,
  category: 'ingredient',
  pricing: 'floating',
  price_source: 'current',
  base_price: 10,
  unit_price: prices.at(-1) ?? null,
  supply_level: '',
  stocked: true,
  supermarket_stock: 5,
  hand_quantity: 0,
  stall_quantity: 0,
  grocery_quantity: 0,
  price_history: prices,
  supermarket_history: null,
  stall_offers: [],
  grocery_offers: [],
  grocery_buyers: [],
  ...changes,
})

/**
 * The id doubles as the name, so a test can find the merchant by the text on the page.
 */
export const sampleMerchant = (id: string, changes: Partial<MarketMerchant> = {}): MarketMerchant => ({
  merchant_id: id,
  kind: 'stall',
  name: id,
  place_name: 'Lantern Row',
  price_multiplier: 1,
  quantity: 3,
  ...changes,
})

export function sampleMarket(rows: MarketRow[], changes: Partial<MarketSnapshot> = {}): MarketSnapshot {
  // The first row sets the number of days, so the other rows need a history of the same length.
  // Three prices give days 10, 11 and 12; without rows there is just day 12. Overriding
  // `day_number` doesn't move these days.
  const length = rows[0]?.price_history.length ?? 1
  return {
    day_number: 12,
    days: Array.from({ length }, (_, index) => 13 - length + index),
    rows,
    merchants: [],
    real_stock: true,
    system_supermarket_enabled: true,
    catalog_updated_at: '2026-11-14T08:00:00Z',
    history_day: 12,
    history_updated_at: null,
    ...changes,
  }
}

export const sampleOffer = (stall: string, quantity: number, price: number): MarketRow['stall_offers'][number] => ({
  stall_id: stall,
  stall_name: stall,
  place_name: 'Lantern Row',
  stance: 'at_market',
  quantity,
  unit_price: price,
})

export const sampleListing = (name: string, changes: Partial<StallListing> = {}): StallListing => ({
  listing_id: name,
  template_id: 'tpl:ingredient.rice',
  variant_key: name.toLowerCase(),
  name,
  item_type: 'ingredient',
  unit_price: 10,
  quality: null,
  remaining_quantity: 1,
  expires_at: '0001-01-13T00:00:00',
  ...changes,
})
