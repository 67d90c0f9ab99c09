import { roundMoney } from '@/app/format/money'

/** What a buyer pays for one piece. The listing's own price is without the stall's mark-up or discount. */
export const listingPrice = (unitPrice: number, multiplier?: number | null): number =>
  roundMoney(unitPrice * (multiplier ?? 1))
