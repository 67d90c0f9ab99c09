import { roundMoney } from '@/app/format/money'

/** What a buyer pays. The listing's own price is without the stall's mark-up. */
export const listingPrice = (unitPrice: number, multiplier?: number | null): number =>
  roundMoney(unitPrice * (multiplier ?? 1))
