/*
 * Turns the market's figures and codes into the texts that its screens show. The functions hold no
 * state and translate when they are called, so a text follows the language of that moment. Small
 * helpers for units, prices and names are combined into longer texts, and `marketMetrics` builds a
 * row's stock figures from them. A missing figure becomes a dash, which keeps it apart from a real
 * zero.
 */
import type { MarketMerchant, MarketRow, MarketSupplyDay } from '@/app/api/goods-market'
import { capitalized } from '@/app/format/capitalized'
import { dotted } from '@/app/format/dotted'
import { changeDirection } from '@/app/format/market-direction'
import { formatMoney } from '@/app/format/money'
import { craftQualityLabel, enumLabel } from '@/app/labels/enum-labels'
import { wording } from '@/app/labels/wording'
import { translate } from '@/app/messages/catalogue'
import { formatPercentChangeWithArrow } from '@/game/shared/stocks/change-texts'
import { marketStockText, type MarketStockState } from './supermarket-stock'

const NO_RECORD = '—'

const sourceText = wording<MarketRow['price_source']>('market.price_source', {
  current: 'market.price_source.current',
  history: 'market.price_source.history',
  base: 'market.price_source.base',
  unknown: 'market.price_source.unknown',
})
const pricingNote = wording<MarketRow['pricing']>('market.pricing', {
  floating: 'market.pricing_note.floating',
  derived: 'market.pricing_note.derived',
  fixed: 'market.pricing_note.fixed',
})
export const merchantKindText = wording<MarketMerchant['kind']>('market.merchant_kind', {
  stall: 'market.merchant_kind.stall',
  grocery: 'market.merchant_kind.grocery',
  system: 'market.merchant_kind.system',
})

/**
 * Only null counts as missing; 0 is a figure and is shown as 0 units.
 */
export const unitsText = (n: number | null): string =>
  n === null ? NO_RECORD : translate('market.detail.unit_n', { n })
export const priceText = (price: number | null): string => (price === null ? NO_RECORD : formatMoney(price))
export const dayText = (n: number | undefined): string => translate('market.detail.day_n', { n })

/** Lets lines break only after a "·". A narrow row would otherwise separate a figure from its name. */
export const breakingAtDots = (text: string): string => text.replace(/([^·]) /g, '$1\u00A0')

export const categoryText = (category: MarketRow['category']): string =>
  capitalized(enumLabel('MarketCategory', category))

/**
 * Null means that there is nothing to compare with, which is not the same as no change.
 * `changeDirection` decides what counts as flat, so the square and the arrows follow one rule.
 */
export function changeText(change: number | null): string {
  if (change === null) return NO_RECORD
  return changeDirection(change) === 'flat'
    ? `■ ${translate('market.change_flat')}`
    : formatPercentChangeWithArrow(change)
}

export const marketRowName = ({ name, quality }: MarketRow): string =>
  quality ? translate('market.name_with_quality', { name, quality: craftQualityLabel(quality) }) : name

export const priceSourceText = ({ price_source, pricing }: MarketRow): string =>
  dotted(
    sourceText(price_source),
    pricing === 'fixed' ? translate('market.pricing.fixed') : translate('market.window_recent'),
  )

/**
 * The base price is named only for floating prices; otherwise `dotted` receives false in place of
 * that part.
 */
export const pricingText = ({ pricing, base_price, price_source }: MarketRow): string =>
  dotted(
    pricingNote(pricing),
    pricing === 'floating' && translate('market.detail.base_price', { price: formatMoney(base_price) }),
    sourceText(price_source),
  )

/**
 * An `adjusted` of 0 picks the shorter sentence, and a negative one still counts as an adjustment.
 */
export function flowText({ stocked_in, sold, stock, adjusted }: MarketSupplyDay): string {
  const figures = { in: stocked_in, out: sold, left: stock, adjusted }
  return adjusted ? translate('market.detail.day_flow_adjusted', figures) : translate('market.detail.day_flow', figures)
}

interface MarketMetric {
  icon: string
  label: string
  value: string
  /**
   * Set only for the supermarket's figure, and true only when it is sold out.
   */
  alarming?: boolean
}

/** The three places whose stock the market shows: stalls and resident shops, the resident's bag, the supermarket. */
export const metricLabels = () =>
  [
    { icon: 'marketplace', label: translate('market.shelf_stock') },
    { icon: 'backpack', label: translate('market.detail.metric_hand') },
    { icon: 'store', label: translate('market.system_snapshot') },
  ] as const

export function marketMetrics(row: MarketRow, state: MarketStockState): MarketMetric[] {
  // Taken by position, so the order in `metricLabels` must stay: shelves, bag, supermarket.
  const [shelves, bag, supermarket] = metricLabels()
  const sellers = translate('market.merchants_n', { n: row.stall_offers.length + row.grocery_offers.length })
  // With 2 units on stalls, 4 in shops and one offer in all, this gives "6 · 1 seller".
  const metrics = [
    { ...shelves, value: dotted(unitsText(row.stall_quantity + row.grocery_quantity), sellers) },
    { ...bag, value: unitsText(row.hand_quantity) },
  ]
  // A closed supermarket, or one that doesn't stock the item, has no figure at all, so the list
  // has two entries instead of three.
  if (state === 'closed' || !row.stocked) return metrics
  return [...metrics, { ...supermarket, value: marketStockText(row, state), alarming: state === 'sold_out' }]
}
