import { capitalized } from '@/app/format/capitalized'
import { translate } from '@/app/messages/catalogue'
import { isNativeApp } from '@/app/native/shell'
import { NeverArrived, Unanswered } from '@/app/sending/unanswered'
import { apiErrorOf } from './request'

const BY_STATUS: Record<number, string> = {
  403: 'common.error_forbidden',
  404: 'common.error_not_found',
  422: 'common.error_bad_request',
}

/** Whether the request was refused. After any other failure, it may still have taken effect. */
export const isClientError = (error: unknown): boolean => (apiErrorOf(error)?.status ?? 500) < 500

/** Whether the request was refused, and a retry would probably be refused, too. */
export const isFinalRefusal = (error: unknown): boolean =>
  isClientError(error) && ![408, 429].includes(apiErrorOf(error)?.status ?? 0)

export function apiErrorText(error: unknown, fallback?: string | null): string {
  const { status, isBackends } = apiErrorOf(error) ?? {}
  if (error instanceof Unanswered && !(status && isBackends))
    return translate(`common.error_unanswered${error.countsOnce ? '_once' : ''}`)
  if (error instanceof NeverArrived) return translate('common.error_never_arrived')
  return backendText(error) ?? (translateKind(error) || fallback || translate('common.error_generic'))
}

/** `action`: what has failed, in the player's language, such as "signing in". */
export const actionErrorText = (error: unknown, action?: string | null): string =>
  apiErrorText(error, action && capitalized(translate('common.action_failed', { action })))

function backendText(error: unknown): string | undefined {
  const detail = apiErrorOf(error)?.detail
  const text: unknown = typeof detail === 'object' ? detail.message : detail
  return typeof text === 'string' && text.trim() ? text : undefined
}

function translateKind(error: unknown): string {
  const failed = apiErrorOf(error)
  const timedOut = failed?.code === 'ECONNABORTED' || (error instanceof Error && /timeout/i.test(error.message))
  if (timedOut) return translate('common.error_timeout')
  if (!failed) return ''
  const { status, requestSent, appVersionStale } = failed
  if (appVersionStale) return translate(`chrome.boot.app_outdated_desc${isNativeApp() ? '_native' : ''}`)
  if (status === undefined) return requestSent ? translate('common.error_network') : ''
  const key = status >= 500 ? 'common.error_server_busy' : BY_STATUS[status]
  return key ? translate(key) : ''
}
