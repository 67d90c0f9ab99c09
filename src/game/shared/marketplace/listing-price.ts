import { roundMoney } from '@/app/format/money'

/** What a buyer pays: a listing's own price is the one before its stall's mark-up. */
export const listingPrice = (unitPrice: number, multiplier?: number | null): number =>
  roundMoney(unitPrice * (multiplier ?? 1))
