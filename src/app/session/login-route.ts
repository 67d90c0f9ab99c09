/** The route to the sign-in page, and the reason that this page shows. */
import type { RouteLocationRaw } from 'vue-router'
import type { SessionCheckResult } from './session'

const REASONS = {
  signed_out: null,
  expired: 'expired',
  unreachable: 'network',
  account_unavailable: 'account',
} as const

export type SessionLossReason = 'expired' | 'network' | 'account' | 'guest'

/** The reason to show when a session could not be restored. */
export function sessionRestoreReason(
  status: Exclude<SessionCheckResult['status'], 'active'>,
): SessionLossReason | null {
  if (!(status in REASONS)) throw new Error(`未知的会话恢复结果: ${status}`)
  return REASONS[status]
}

export function loginRouteFor(reason?: string | null, redirect?: string | null): RouteLocationRaw {
  const isForAnybody = redirect && !redirect.startsWith('/account/delete') // don't lead the next user to the deletion
  return { name: 'login', query: { ...(reason && { reason }), ...(isForAnybody && { redirect }) } }
}

const NOTICES = new Map<unknown, string>([
  ['expired', 'pregame.login.notice_session_expired'],
  ['network', 'pregame.login.notice_session_unreachable'],
  ['account', 'pregame.login.notice_account_unavailable'],
  ['guest', 'guest.ended'], // a guest has no password to sign in again
])

export const loginNoticeKey = (reason: unknown): string | null => NOTICES.get(reason) ?? null
