import { computed } from 'vue'
import { translate } from '@/app/messages/catalogue'
import { useGameStore } from '@/game/core/stores/game-store'
import {
  accountSummary,
  indexBySymbol,
  portfolioSummary,
  RECENT_TRADES,
  recentTradeRows,
  stockPositionRows,
} from './valuation'

/** The viewed role's own shares and those it trades for a firm, at the live quotes. */
export function useHoldings() {
  const game = useGameStore()

  return computed(() => {
    const quotes = game.market?.quotes ?? []
    const index = indexBySymbol(quotes)
    const { money, stock_portfolio: portfolio, trading_account: account } = game.role ?? {}
    const [ownRows, firmRows] = [stockPositionRows(portfolio, index), stockPositionRows(account?.portfolio, index)]
    const trades = [
      ...recentTradeRows(portfolio?.trades, 'personal', translate('phone.stock.account_personal'), index),
      ...recentTradeRows(account?.portfolio?.trades, 'trader', translate('phone.stock.account_company'), index),
    ]
    return {
      quotes,
      quoteOf: (symbol: string) => index[symbol],
      personal: { rows: ownRows, summary: portfolioSummary(ownRows, money) },
      firm: account ? { rows: firmRows, summary: accountSummary(firmRows, account) } : null,
      held: new Set([...ownRows, ...firmRows].map(({ symbol }) => symbol)),
      trades: trades.sort((a, b) => b.timestamp.localeCompare(a.timestamp)).slice(0, RECENT_TRADES),
    }
  })
}
