/** What has changed in the market lately, in four lines at most. */
import type { MarketRow, MarketSnapshot } from '@/app/api/goods-market'
import { changeDirection, type MarketDirection } from '@/app/format/market-direction'
import { translate } from '@/app/messages/catalogue'
import { formatSignedPercent } from '@/game/shared/stocks/change-texts'
import { marketRowName } from '../market/market-wording'
import {
  compareMarketSeriesByChange,
  marketRangeLongDays,
  marketRangeShortDays,
  marketSeries,
  rangeStartDay,
  type MarketSeries,
} from '../market/price-changes'

const marketMoversPerSide = 2
/**
 * A longer list names its first three goods and then gives the total.
 */
const recapSoldOutPreviewCount = 3

/**
 * `ups` and `downs` are cut for display, while `soldOut` and `mine` cover the whole market without
 * its dishes. The two counts can therefore be larger than the lists beside them.
 */
interface MarketMovers {
  ups: MarketSeries[]
  downs: MarketSeries[]
  soldOut: MarketRow[]
  mine: { rising: number; falling: number }
}

interface MarketLine {
  text: string
  tone: 'up' | 'down' | 'muted'
  sign?: string
  icon?: string
}

/**
 * Returns the day since which price changes are shown. This is the recap's first day, or the first of the last 30 days
 * if the recap begins earlier. If the recap begins today, no price has changed since, so the last seven days are shown.
 */
export const marketWindowStart = (anchorDay: number, today: number): number =>
  anchorDay >= today
    ? rangeStartDay(today, marketRangeShortDays)
    : Math.max(anchorDay, rangeStartDay(today, marketRangeLongDays))

/**
 * Dishes are gone before the movers are picked, and `soldOut` keeps the order of the market's
 * rows. A sold-out item may also appear as rising or falling, since price and stock are looked at
 * separately.
 */
export function marketMovers(market: MarketSnapshot, startDay: number): MarketMovers {
  const all = marketSeries(market, startDay)
  const going = (direction: MarketDirection) =>
    all.filter(({ change }) => changeDirection(change) === direction).sort(compareMarketSeriesByChange)
  // Both lists arrive with the largest rise first. The reversal brings the steepest fall to the
  // front, so that the cut below keeps it, and also turns round the names of equal falls.
  const [ups, downs] = [going('up'), going('down').reverse()]
  const held = (moved: MarketSeries[]) => moved.filter(({ row }) => row.hand_quantity > 0).length
  return {
    ups: ups.slice(0, marketMoversPerSide),
    downs: downs.slice(0, marketMoversPerSide),
    soldOut: all.filter(({ stock }) => stock === 'sold_out').map(({ row }) => row),
    mine: { rising: held(ups), falling: held(downs) },
  }
}

/**
 * Holdings alone can't make a market lively, because they are counted among the goods that rise or
 * fall.
 */
export const isQuietMarketMovers = ({ ups, downs, soldOut }: MarketMovers): boolean =>
  ups.length + downs.length + soldOut.length === 0

/**
 * An empty list joins to an empty text, which the summary uses as the sign to drop the line.
 */
const goodsList = (moved: MarketSeries[]) =>
  moved
    .map(({ row, change }) =>
      translate('market.recap_item', { name: marketRowName(row), change: formatSignedPercent(change ?? 0) }),
    )
    .join(translate('market.recap_item_join'))

function soldOutText({ soldOut }: MarketMovers): string {
  const named = soldOut.slice(0, recapSoldOutPreviewCount).map(marketRowName).join(translate('recap.summary_join'))
  const n = soldOut.length
  // `n` is the total and includes the named goods: four sold out reads as three names "and 4 in
  // all", not as four more.
  const items = n > recapSoldOutPreviewCount ? translate('market.recap_more', { items: named, n }) : named
  return n ? translate('market.recap_sold_out', { items }) : ''
}

function holdingsText({ mine: { rising, falling } }: MarketMovers): string {
  // A count of 0 is falsy and is filtered out, so a bag with rising goods alone says nothing about
  // falling ones.
  const parts = [
    rising && translate('market.recap_mine_rising', { n: rising }),
    falling && translate('market.recap_mine_falling', { n: falling }),
  ].filter(Boolean)
  return parts.length ? translate('market.recap_mine', { parts: parts.join(translate('recap.summary_join')) }) : ''
}

export function marketSummary(movers: MarketMovers): MarketLine[] {
  // Without this line the filter at the end would return an empty list, and the recap would have
  // no sentence about a quiet market.
  if (isQuietMarketMovers(movers)) return [{ text: translate('market.quiet'), tone: 'muted' }]
  const [ups, downs] = [goodsList(movers.ups), goodsList(movers.downs)]
  // The order here is the order on the page. `&&` passes an empty list of goods through as an
  // empty text instead of wrapping it in a sentence.
  const lines: MarketLine[] = [
    { sign: '▲', tone: 'up', text: ups && translate('market.recap_up', { items: ups }) },
    { sign: '▼', tone: 'down', text: downs && translate('market.recap_down', { items: downs }) },
    { icon: 'store', tone: 'muted', text: soldOutText(movers) },
    { icon: 'backpack', tone: 'muted', text: holdingsText(movers) },
  ]
  // Drops the lines that have nothing to tell.
  return lines.filter(({ text }) => text)
}
