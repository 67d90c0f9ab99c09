/** Handles a session that ended without a sign-out: an event makes the router show the sign-in page. */
import type { SessionLossReason } from './login-route'
import { clearStoredSession, getAccessToken, isForbidden, isGuest } from './session'
import { LOGIN_REDIRECTS } from './session-keys'

const MOST_LOGIN_REDIRECTS = 2 // in one tab, without a successful request in between: prevents an endless loop

export function handleSessionLost(error?: unknown): void {
  const [wasSignedIn, wasGuest] = [getAccessToken() !== null, isGuest()]
  clearStoredSession()
  const redirects = Number(sessionStorage.getItem(LOGIN_REDIRECTS) ?? 0)
  if (redirects >= MOST_LOGIN_REDIRECTS) return
  sessionStorage.setItem(LOGIN_REDIRECTS, String(redirects + 1))
  // `/auth/refresh` answers 403 if the account is banned.
  const reason = isForbidden(error) ? 'account' : wasGuest ? 'guest' : 'expired'
  signalSessionExpired(wasSignedIn ? reason : null)
}

/** Makes the router show the sign-in page. Used for every lost session, not only for expired ones. */
export function signalSessionExpired(reason: SessionLossReason | null = null): void {
  window.dispatchEvent(new CustomEvent('auth:session-expired', { detail: { reason } }))
}

declare global {
  interface WindowEventMap {
    'auth:session-expired': CustomEvent<{ reason: SessionLossReason | null }>
  }
}
