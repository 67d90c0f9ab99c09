/** Requests of which nobody knows whether they took effect. */
import { translate } from '@/app/messages/catalogue'
import { actionErrorText } from './error-text'
import { apiErrorOf } from './http'

/** The request may have arrived: the line broke after it had left, or a gateway answered in the backend's place. */
export function isAnswerLost(error: unknown): boolean {
  const failed = apiErrorOf(error)
  if (!failed?.requestSent || failed.wasOffline || failed.detail !== undefined) return false
  return failed.status === undefined || failed.status >= 500
}

/** `actionErrorText` for what costs something or can't be undone: it never calls failed what may have happened. */
export const sendErrorText = (error: unknown, action: string): string =>
  isAnswerLost(error) ? translate('common.error_unanswered') : actionErrorText(error, action)
