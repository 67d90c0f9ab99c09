/*
 * Translates the codes of trade sides and stock categories into labels. An unknown code is
 * reported as a display gap and still gets a generic label, so the caller has something to show.
 */
import type { MarketDirection } from '@/app/format/market-direction'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { translate } from '@/app/messages/catalogue'

export function tradeSideMeta(side: string): { label: string; tone: MarketDirection } {
  if (side === 'BUY') return { label: translate('phone.stock.side.BUY'), tone: 'up' }
  if (side === 'SELL') return { label: translate('phone.stock.side.SELL'), tone: 'down' }
  reportDisplayGap('stock.trade_side', side)
  return { label: translate('phone.stock.side.other'), tone: 'flat' }
}

const CATEGORIES = new Map([
  ['blue_chip', 'phone.stock.category.blue_chip'],
  ['growth', 'phone.stock.category.growth'],
  ['speculative', 'phone.stock.category.speculative'],
  ['cyclical', 'phone.stock.category.cyclical'],
])

export function stockCategoryLabel({ category, sector }: { category?: string | null; sector?: string | null }): string {
  // Having no category is not a gap: the sector is shown, or a general word if that is empty too.
  if (!category) return sector || translate('phone.stock.sector_fallback')
  // Only reports; the fallback is chosen in the next line.
  if (!CATEGORIES.has(category)) reportDisplayGap('stock.category', category)
  return translate(CATEGORIES.get(category) ?? 'phone.stock.category.other')
}
