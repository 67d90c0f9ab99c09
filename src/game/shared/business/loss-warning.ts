/** A shop that goes on making losses is closed down. Its owner is warned first. */
import type { Business, LossStatus } from '@/app/api/business-records'
import { translate } from '@/app/messages/catalogue'

const LOSS_TONES = { normal: 'default', warning: 'warn', imminent: 'danger' } as const

export const isLosing = ({ loss_status }: Pick<Business, 'loss_status'>): boolean => loss_status !== 'normal'

export function lossStatusTone(status: LossStatus): 'default' | 'warn' | 'danger' {
  if (!Object.hasOwn(LOSS_TONES, status)) throw new Error(`Unknown business loss status: ${status}`)
  return LOSS_TONES[status]
}

export const lossWarning = ({ consecutive_loss_days: days, loss_liquidation_days: limit }: Business): string =>
  translate('phone.business.loss_risk', { days, limit }, days)
