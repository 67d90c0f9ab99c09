/*
 * Builds the lines of a merchant's page in one shape, whatever the merchant is. `shelfLines`
 * chooses the source by kind: a stall's own listings, or the market's rows for a grocery and the
 * supermarket, where `listings` is ignored. What a shop buys comes separately from `buybackLines`.
 * Lines keep the order of their source, and nothing is stored between calls.
 */
import type { MarketMerchant, MarketRow, MarketSnapshot } from '@/app/api/goods-market'
import type { StallListing } from '@/app/api/phone-records'
import { dotted } from '@/app/format/dotted'
import { craftQualityLabel, enumLabel } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import { resolveSystemText } from '@/game/core/world/texts-in-two-languages'
import { listingPrice } from '@/game/shared/marketplace/listing-price'
import { mergeClothingTiers } from '../clothing-merge'
import type { PicturedGood } from '../goods-picture'
import { marketRowName, unitsText } from '../market-wording'
import { marketStockText, marketStockState } from '../supermarket-stock'

export interface MerchantShelfRow {
  /**
   * Market rows use their key, listings their `listing_id`. An item that a shop both sells and
   * buys has the same id in both lists.
   */
  id: string
  variantKey: string
  name: string
  dish: boolean // dishes have no page in the market, so their line can't be clicked
  price: number | null
  meta: string
  good: PicturedGood
}

const lineOf = (row: MarketRow, price: number | null, meta: string): MerchantShelfRow => ({
  id: row.key,
  variantKey: row.key,
  name: marketRowName(row),
  dish: row.category === 'dish',
  price,
  meta,
  good: row,
})

/**
 * Listings are merged by tier before the multiplier is applied, so the merge compares the stall's
 * raw prices. A price of 20 with a multiplier of 1.15 is shown as 23.
 */
const stallLines = ({ price_multiplier }: MarketMerchant, listings: StallListing[]): MerchantShelfRow[] =>
  mergeClothingTiers(listings).map((listing) => ({
    id: listing.listing_id,
    variantKey: listing.variant_key,
    name: resolveSystemText(listing.name),
    dish: listing.item_type === 'food',
    price: listingPrice(listing.unit_price, price_multiplier),
    meta: dotted(listing.quality && craftQualityLabel(listing.quality), unitsText(listing.remaining_quantity)),
    good: listing,
  }))

const groceryLines = ({ merchant_id }: MarketMerchant, { rows }: MarketSnapshot): MerchantShelfRow[] =>
  rows.flatMap((row) => {
    // A row can hold offers from several shops. Without one from this merchant it yields an empty
    // array, which `flatMap` drops.
    const offer = row.grocery_offers.find(({ instance_id }) => instance_id === merchant_id)
    return offer ? lineOf(row, offer.unit_price, unitsText(offer.quantity)) : []
  })

const supermarketLines = ({ rows, real_stock }: MarketSnapshot): MerchantShelfRow[] =>
  rows
    .filter(({ stocked }) => stocked)
    .map((row) => {
      const stock = marketStockText(row, marketStockState(row, real_stock, true))
      return lineOf(row, row.unit_price, dotted(translate('market.system_snapshot'), stock))
    })

export function shelfLines(merchant: MarketMerchant, market: MarketSnapshot, listings: StallListing[]) {
  if (merchant.kind === 'stall') return stallLines(merchant, listings)
  return merchant.kind === 'grocery' ? groceryLines(merchant, market) : supermarketLines(market)
}

/**
 * The price is what the shop pays, and its buying stance takes the place of a quantity.
 */
export const buybackLines = (merchantId: string, { rows }: MarketSnapshot): MerchantShelfRow[] =>
  rows.flatMap((row) =>
    row.grocery_buyers
      .filter(({ instance_id }) => instance_id === merchantId)
      .map(({ unit_price, buyback_stance }) => lineOf(row, unit_price, enumLabel('BuybackStance', buyback_stance))),
  )
