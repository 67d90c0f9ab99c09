/*
 * Turns a shop record into display texts: a price span, and its address with the owner.
 */
import type { DeliveryRestaurant } from '@/app/api/phone-records'
import { dotted } from '@/app/format/dotted'
import { formatMoney } from '@/app/format/money'
import { translate } from '@/app/messages/catalogue'

export function shopPriceText({ min_price: min, max_price: max }: DeliveryRestaurant): string {
  // Loose comparison catches null and undefined but lets a price of 0 through.
  if (min == null || max == null) return translate('phone.delivery.no_dishes')
  if (min === max) return formatMoney(min)
  return translate('phone.delivery.price_range', { min: formatMoney(min), max: formatMoney(max) })
}

/**
 * A missing name skips the translation, so no owner label appears without an owner.
 */
export const shopMeta = ({ address, owner_name: name }: DeliveryRestaurant): string =>
  dotted(address, name && translate('phone.delivery.owner', { name }))
