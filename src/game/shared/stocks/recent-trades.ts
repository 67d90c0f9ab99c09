/*
 * Builds the short list of latest trades from the personal and the firm account. Each account is
 * cut to its newest trades and labelled, then the two lists are merged by time and cut again.
 */
import { toFiniteNumber } from '@/app/format/arithmetic'
import { translate } from '@/app/messages/catalogue'
import type { StockTrade } from '@/game/core/world/role-details'
import type { QuotesBySymbol } from './valuation'

type Trades = readonly StockTrade[] | null | undefined

interface TradeRow extends StockTrade {
  key: string
  name: string
  accountLabel: string
}

const RECENT_TRADES = 4

export function recentTradeRows(
  trades: Trades,
  accountKey: string,
  accountLabel: string,
  quotes: QuotesBySymbol,
): TradeRow[] {
  // Takes the end of the list, so trades must be stored oldest first. `slice` copies, so `reverse`
  // leaves the caller's array alone.
  const latest = (trades ?? []).slice(-RECENT_TRADES).reverse()
  // The index keeps keys unique when two trades share time, symbol and side.
  return latest.map((trade, index) => ({
    ...trade,
    accountLabel,
    key: [accountKey, trade.timestamp, trade.symbol, trade.side, index].join(':'),
    name: quotes[trade.symbol]?.name || trade.symbol,
    notional: toFiniteNumber(trade.notional),
  }))
}

/**
 * Timestamps are compared as text, so they need a format whose text order is the order of time.
 */
export const recentTrades = (own: Trades, firm: Trades, quotes: QuotesBySymbol): TradeRow[] =>
  [
    ...recentTradeRows(own, 'personal', translate('phone.stock.account_personal'), quotes),
    ...recentTradeRows(firm, 'trader', translate('phone.stock.account_company'), quotes),
  ]
    .sort((a, b) => b.timestamp.localeCompare(a.timestamp))
    .slice(0, RECENT_TRADES)
