import { reportDisplayGap } from '@/app/labels/display-gaps'

/** Whether a code is on its way to the player. An answer that we do not know is no promise. */
export function authDeliveryStatus(delivery: unknown): 'sent' | 'failed' {
  if (delivery === 'sent' || delivery === 'failed') return delivery
  reportDisplayGap('authDelivery', delivery)
  return 'failed'
}
