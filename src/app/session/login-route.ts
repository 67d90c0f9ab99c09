import type { RouteLocationRaw } from 'vue-router'
import type { SessionCheckResult } from './session'

const REASONS = {
  signed_out: null,
  expired: 'expired',
  unreachable: 'network',
  account_unavailable: 'account',
} as const

export type SessionLossReason = 'expired' | 'network' | 'account' | 'guest'

export function sessionRestoreReason(
  status: Exclude<SessionCheckResult['status'], 'active'>,
): SessionLossReason | null {
  if (!(status in REASONS)) throw new Error(`未知的会话恢复结果: ${status}`)
  return REASONS[status]
}

export function loginRouteFor(reason?: string | null, redirect?: string | null): RouteLocationRaw {
  // Another person may sign in next, and must not be led to the page that deletes the account.
  const isForAnybody = redirect && !redirect.startsWith('/account/delete')
  return { name: 'login', query: { ...(reason && { reason }), ...(isForAnybody && { redirect }) } }
}

const NOTICES = new Map<unknown, string>([
  ['expired', 'pregame.login.notice_session_expired'],
  ['network', 'pregame.login.notice_session_unreachable'],
  ['account', 'pregame.login.notice_account_unavailable'],
  ['guest', 'guest.ended'], // a text that doesn't ask to sign in again: guests have no password
])

export const loginNoticeKey = (reason: unknown): string | null => NOTICES.get(reason) ?? null
