/** The market's movements in four lines at most. */
import { translate } from '@/app/messages/catalogue'
import { formatSignedPercent } from '@/game/shared/stocks/figures'
import { marketRowName } from '../market/market-wording'
import { isQuietMarketMovers, type MarketMovers, type MarketSeries } from '../market/price-series'

const recapSoldOutPreviewCount = 3

interface MarketLine {
  text: string
  tone: 'up' | 'down' | 'muted'
  sign?: string
  icon?: string
}

const goodsList = (moved: MarketSeries[]) =>
  moved
    .map(({ row, change }) =>
      translate('market.recap_item', { name: marketRowName(row), change: formatSignedPercent(change ?? 0) }),
    )
    .join(translate('market.recap_item_join'))

function soldOutText({ soldOut }: MarketMovers): string {
  const named = soldOut.slice(0, recapSoldOutPreviewCount).map(marketRowName).join(translate('recap.summary_join'))
  const n = soldOut.length
  const items = n > recapSoldOutPreviewCount ? translate('market.recap_more', { items: named, n }) : named
  return n ? translate('market.recap_sold_out', { items }) : ''
}

function holdingsText({ mine: { rising, falling } }: MarketMovers): string {
  const parts = [
    rising && translate('market.recap_mine_rising', { n: rising }),
    falling && translate('market.recap_mine_falling', { n: falling }),
  ].filter(Boolean)
  return parts.length ? translate('market.recap_mine', { parts: parts.join(translate('recap.summary_join')) }) : ''
}

export function marketSummary(movers: MarketMovers): MarketLine[] {
  if (isQuietMarketMovers(movers)) return [{ text: translate('market.quiet'), tone: 'muted' }]
  const [ups, downs] = [goodsList(movers.ups), goodsList(movers.downs)]
  const lines: MarketLine[] = [
    { sign: '▲', tone: 'up', text: ups && translate('market.recap_up', { items: ups }) },
    { sign: '▼', tone: 'down', text: downs && translate('market.recap_down', { items: downs }) },
    { icon: 'store', tone: 'muted', text: soldOutText(movers) },
    { icon: 'backpack', tone: 'muted', text: holdingsText(movers) },
  ]
  return lines.filter(({ text }) => text)
}
