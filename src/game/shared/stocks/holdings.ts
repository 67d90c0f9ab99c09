/*
 * Joins the role's portfolio, its trading account and the market quotes into one computed value.
 * Both portfolios go through the same symbol index, so names and prices agree between the rows,
 * the summaries and the recent trades.
 */
import { computed } from 'vue'
import { useGameStore } from '@/game/core/stores/game-store'
import { recentTrades } from './recent-trades'
import { accountSummary, indexBySymbol, portfolioSummary, stockPositionRows } from './valuation'

/** The viewed role's own shares and those it trades for a firm, at the live quotes. */
export function useHoldings() {
  const game = useGameStore()

  return computed(() => {
    const quotes = game.market?.quotes ?? []
    const index = indexBySymbol(quotes)
    // Before a role is loaded these are all undefined, which gives empty personal rows and a null
    // `firm`.
    const { money, stock_portfolio: portfolio, trading_account: account } = game.role ?? {}
    const [ownRows, firmRows] = [stockPositionRows(portfolio, index), stockPositionRows(account?.portfolio, index)]
    return {
      quotes,
      // Gives undefined for a symbol without a quote.
      quoteOf: (symbol: string) => index[symbol],
      personal: { rows: ownRows, summary: portfolioSummary(ownRows, money) },
      firm: account ? { rows: firmRows, summary: accountSummary(firmRows, account) } : null,
      held: new Set([...ownRows, ...firmRows].map(({ symbol }) => symbol)),
      trades: recentTrades(portfolio?.trades, account?.portfolio?.trades, index),
    }
  })
}
