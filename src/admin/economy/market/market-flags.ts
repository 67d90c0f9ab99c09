/** Flags for goods that are sold out, at the lowest possible price, or suddenly much dearer or cheaper. */
import type { MarketPriceRow } from '@/app/api/admin-records'

export const marketFlags = {
  sold_out: { label: '售罄', tone: 'danger' },
  floor: { label: '触底', tone: 'danger' },
  big_move: { label: '单日大动', tone: 'warn' },
} as const

export type MarketFlag = keyof typeof marketFlags

const BIG_MOVE = 20 - 1e-9 // percent; a rise from 2 to 2.4 is computed as slightly less than 20

export function flagsOf(row: MarketPriceRow, dayChange: number | null, supermarketEnabled: boolean): MarketFlag[] {
  const shelf = row.supermarket_history?.at(-1)
  const flags: MarketFlag[] = []
  if (supermarketEnabled && shelf?.real_stock && shelf.stock === 0) flags.push('sold_out')
  if (row.at_minimum_price) flags.push('floor')
  if (Math.abs(dayChange ?? 0) >= BIG_MOVE) flags.push('big_move')
  return flags
}
