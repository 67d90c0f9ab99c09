/** Computes the value and the profit of shares. Missing quantities, costs and account balances count as 0. */
import { percentOf, sumBy, toFiniteNumber } from '@/app/format/arithmetic'
import type { StockPortfolio, TradingAccount } from '@/game/core/world/role-details'

interface PricedStock {
  symbol: string
  name?: string
  current_price?: number | null
}

export type QuotesBySymbol<Quote = PricedStock> = Record<string, Quote | undefined>

export interface StockPositionRow {
  symbol: string
  name: string
  quantity: number
  avgCost: number
  marketValue: number
  costValue: number
  pnl: number // the profit; negative for a loss
  pnlPct: number
}

export interface PortfolioSummary {
  cash: number
  marketValue: number
  netValue: number
  pnl: number
  pnlPct: number
}

export interface AccountSummary extends PortfolioSummary {
  principal: number // the money that the resident's employer, a trading firm, has put into the account
}

/** Returns an object without a prototype: a symbol may come from the URL, and could be `constructor`. */
export function indexBySymbol<Quote extends PricedStock>(quotes?: readonly Quote[] | null): QuotesBySymbol<Quote> {
  const index: QuotesBySymbol<Quote> = Object.create(null)
  for (const quote of quotes ?? []) index[quote.symbol] = quote
  return index
}

/** The shares in a portfolio, the most valuable first. Without a quote, a share is valued at its average cost. */
export function stockPositionRows(
  portfolio: Partial<StockPortfolio> | null | undefined,
  quotes: QuotesBySymbol,
): StockPositionRow[] {
  return Object.values(portfolio?.positions ?? {})
    .map(({ symbol, ...position }) => {
      const [quantity, avgCost] = [toFiniteNumber(position.quantity), toFiniteNumber(position.avg_cost)]
      const currentPrice = toFiniteNumber(quotes[symbol]?.current_price ?? avgCost)
      const [marketValue, costValue] = [quantity * currentPrice, quantity * avgCost]
      const pnl = marketValue - costValue
      const name = quotes[symbol]?.name || symbol
      return {
        symbol,
        name,
        quantity,
        avgCost,
        marketValue,
        costValue,
        pnl,
        pnlPct: percentOf(pnl, costValue),
      }
    })
    .sort((a, b) => b.marketValue - a.marketValue)
}

function worthOf(rows: readonly StockPositionRow[], money: unknown) {
  const [cash, marketValue] = [toFiniteNumber(money), sumBy(rows, (row) => row.marketValue)]
  return { cash, marketValue, netValue: cash + marketValue }
}

export function portfolioSummary(rows: readonly StockPositionRow[], cash: unknown): PortfolioSummary {
  const [worth, cost] = [worthOf(rows, cash), sumBy(rows, (row) => row.costValue)]
  const pnl = worth.marketValue - cost
  return { ...worth, pnl, pnlPct: percentOf(pnl, cost) }
}

export function accountSummary(
  rows: readonly StockPositionRow[],
  account: Partial<TradingAccount> | null | undefined,
): AccountSummary {
  const [worth, principal] = [worthOf(rows, account?.cash), toFiniteNumber(account?.principal)]
  const pnl = worth.netValue - principal
  return { ...worth, principal, pnl, pnlPct: percentOf(pnl, principal) }
}
