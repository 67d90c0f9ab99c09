/** Clothes of the same tier cost the same, so the market merges them into one line. */
import type { MarketRow } from '@/app/api/goods-market'
import type { StallListing } from '@/app/api/phone-records'
import { cardRarityLabel } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'

export const isBasicClothing = ({ category, pricing }: MarketRow): boolean =>
  category === 'clothing' && pricing === 'fixed'

/** Merges all basic clothes into one row, with the position and the key of the first one. */
export function mergeBasicClothingRows(rows: MarketRow[]): MarketRow[] {
  const basics = rows.filter(isBasicClothing)
  const [first] = basics
  if (!first) return rows
  if (basics.some(({ unit_price }) => unit_price !== first.unit_price)) {
    throw new Error('Basic clothing reference prices must agree')
  }
  const byStall = new Map<string, MarketRow['stall_offers'][number]>()
  for (const offer of basics.flatMap(({ stall_offers }) => stall_offers)) {
    const held = byStall.get(offer.stall_id)
    byStall.set(offer.stall_id, held ? { ...held, quantity: held.quantity + offer.quantity } : offer)
  }
  const merged: MarketRow = {
    ...first,
    name: translate('market.basic_clothing'),
    hand_quantity: basics.reduce((sum, row) => sum + row.hand_quantity, 0),
    stall_quantity: basics.reduce((sum, row) => sum + row.stall_quantity, 0),
    stall_offers: [...byStall.values()].sort(
      (a, b) => a.unit_price - b.unit_price || a.stall_id.localeCompare(b.stall_id),
    ),
  }
  return rows.flatMap((row) => (row === first ? merged : isBasicClothing(row) ? [] : row))
}

const isClothing = ({ item_type }: StallListing) => item_type === 'clothing'
const tierOf = ({ garment_rarity }: StallListing) => garment_rarity ?? null

export function tierPricesAgree(listings: StallListing[]): boolean {
  const clothes = listings.filter(isClothing)
  const prices = new Map(clothes.map((listing) => [tierOf(listing), listing.unit_price]))
  return clothes.every((listing) => prices.get(tierOf(listing)) === listing.unit_price)
}

export function mergeClothingTiers(listings: StallListing[]): StallListing[] {
  if (!tierPricesAgree(listings)) throw new Error('Clothing prices within a tier must agree')
  const tiers = new Map<string | null, StallListing>()
  return listings.flatMap((listing) => {
    if (!isClothing(listing)) return listing
    const tier = tierOf(listing)
    const held = tiers.get(tier)
    if (held) {
      held.remaining_quantity += listing.remaining_quantity
      return []
    }
    const name = tier
      ? translate('market.clothing_tier', { tier: cardRarityLabel(tier) })
      : translate('market.basic_clothing')
    const line = { ...listing, name }
    tiers.set(tier, line)
    return line
  })
}
