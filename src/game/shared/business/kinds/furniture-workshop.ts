/*
 * Turns the record of a furniture workshop into what the interface shows: labelled facts about
 * benches, orders and prices, and one row for each material in stock. The two exported functions
 * only read the record and return new arrays, so neither depends on the other.
 */
import type { FurnitureWorkshopDetail } from '@/app/api/business-records'
import { formatMoney } from '@/app/format/money'
import { translate } from '@/app/messages/catalogue'
import { type Fact, fact, type Row } from '../../rows/rows'

const hourly = (fee: number): string => translate('phone.furniture.hourly', { money: formatMoney(fee) })

/** Rounds 0.285 to 29 percent. Without `toFixed`, it would be 28, because 0.285 * 100 is slightly less than 28.5. */
const wholePercent = (share: number): number => Math.round(Number((share * 100).toFixed(6)))

export function workbenchFacts(shop: FurnitureWorkshopDetail): Fact[] {
  const benches = { free: shop.free_bench_count, total: shop.bench_count, max: shop.max_benches }
  // A multiplier of 1 gives 100 and 1.2 gives 120, so the text receives the whole price level and
  // not a surcharge.
  const percent = wholePercent(shop.material_price_multiplier)
  return [
    fact('phone.furniture.benches', translate('phone.furniture.benches_value', benches)),
    fact('phone.furniture.pending', translate('phone.furniture.pending_n', { n: shop.pending_order_count })),
    fact('phone.furniture.materials_price', translate('phone.furniture.materials_value', { percent })),
    fact('phone.furniture.self_service_fee', hourly(shop.self_service_hourly_fee)),
    fact('phone.furniture.commission_fee', hourly(shop.commission_hourly_fee)),
  ]
}

/**
 * The material's name is also the row's key, so names must be unique within the stock.
 */
export const materialRows = ({ stock }: FurnitureWorkshopDetail): Row[] =>
  stock.map(({ name, quantity: n }) => ({ key: name, title: name, side: translate('phone.furniture.quantity', { n }) }))
