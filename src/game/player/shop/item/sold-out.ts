import type { ShopProduct } from '@/app/api/shop'
import { formatDateTime } from '@/app/format/times'
import { translate } from '@/app/messages/catalogue'

export function quotaText({ limit, available_again_at: again }: ShopProduct['quota']): string {
  if (limit === 0) return translate('shop.quota_no_roles')
  const full = translate('shop.quota_full')
  return again ? `${full} · ${translate('shop.quota_again', { time: formatDateTime(again) })}` : full
}
