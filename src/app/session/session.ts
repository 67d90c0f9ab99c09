/**
 * Who is signed in. The session is in localStorage, which all tabs share. The credential that renews it is a cookie on
 * the web, and a keychain entry in the native shell.
 */
import { ApiError, rawAuthPost } from '@/app/http/request'
import { preferredPlayerLocale, savePlayerLocale } from '@/app/messages/catalogue'
import {
  PUSH_DEVICE_TOKEN,
  readPendingLogout,
  readPushDeviceToken,
  readRefreshToken,
  removePendingLogout,
  removeRefreshToken,
  savePendingLogout,
  saveRefreshToken,
} from '@/app/native/secure-storage'
import { isNativeApp } from '@/app/native/shell'
import { clearAllWorldEntryRequests } from '@/app/session/kept-invites'
import { resetIdentity, trackEvent } from '@/app/telemetry/analytics'
import { errorText } from '@/app/telemetry/error-for-logs'
import { checkGrant, type SessionGrant } from './session-grant'
import {
  ACCESS_TOKEN,
  ACCOUNT_DELETION,
  getAccessToken,
  GUEST_CREATION_KEY,
  IS_ADMIN,
  IS_GUEST,
  LOGIN_REDIRECTS,
  SIGN_OUT_OWED,
  storedUserId,
  SURVEY_GATE,
  USER_ID,
} from './session-keys'
import { emptyTab } from './tab-contents'
import { inTurn } from './tab-turns'
import { clearWidgetSession, updateWidgetSession } from './widget-session'

export { getAccessToken, isAdmin, isGuest, storedUserId } from './session-keys'

/** An answer may change the player's language only if this number is the same as when its request was sent. */
let localeEpoch = 0
let storedLocale = preferredPlayerLocale()
let sessionNumber = 0 // raised when a session ends or a player signs in, but not when the credential is renewed

export function currentLocaleEpoch(): number {
  const locale = preferredPlayerLocale() // the player may have changed the language in another tab
  if (locale !== storedLocale) localeEpoch++
  storedLocale = locale
  return localeEpoch
}

export const raiseLocaleEpoch = (): number => (localeEpoch = currentLocaleEpoch() + 1)

/** The session at one moment, to find out later whether it is still the same. */
export interface SessionMark {
  token: string | null
  userId: string | null
  number: number
}

export const markSession = (): SessionMark => ({
  token: getAccessToken(),
  userId: storedUserId(),
  number: sessionNumber,
})

/** Whether the same user as in `mark` is signed in (or still nobody), with no sign-in or sign-out in this tab since. */
export const isSameSession = (mark: SessionMark): boolean =>
  mark.number === sessionNumber && mark.userId === storedUserId()

/**
 * Whether another tab has ended the session of `mark`, and nobody has signed in since. An unchanged `sessionNumber`
 * means that this tab hasn't ended the session.
 */
export const wasEndedElsewhere = (mark: SessionMark): boolean =>
  mark.number === sessionNumber && mark.userId !== null && storedUserId() === null

const owesSignOut = (): boolean => localStorage.getItem(SIGN_OUT_OWED) !== null

/** Signs a player in with the answer to a sign-in, a sign-up or the start of a guest session. */
export async function storeSessionResponse(grant: SessionGrant): Promise<void> {
  checkGrant(grant, isNativeApp())
  if (grant.refresh_token && isNativeApp()) await saveRefreshToken(grant.refresh_token)
  sessionNumber++
  for (const key of [SIGN_OUT_OWED, ACCOUNT_DELETION]) localStorage.removeItem(key)
  await writeStoredSession(grant, currentLocaleEpoch())
}

async function writeStoredSession(grant: SessionGrant, epoch: number): Promise<void> {
  const userId = String(grant.user_id)
  const userChanges = storedUserId() !== userId
  const isNew = userChanges || getAccessToken() === null
  if (epoch === currentLocaleEpoch()) savePlayerLocale(grant.locale)
  if (userChanges) localeEpoch++
  localStorage.setItem(USER_ID, userId)
  localStorage.setItem(IS_ADMIN, grant.is_admin ? '1' : '0')
  localStorage.setItem(IS_GUEST, grant.is_guest ? '1' : '0')
  localStorage.removeItem(SURVEY_GATE)
  localStorage.setItem(ACCESS_TOKEN, grant.access_token) // last: a tab that sees the token also sees the other keys
  sessionStorage.removeItem(LOGIN_REDIRECTS)
  if (!isNativeApp()) return
  if (isNew) window.dispatchEvent(new Event('auth:native-session-stored'))
  await updateWidgetSession(grant.access_token, grant.user_id)
}

/** Forgets the session, but not the credential that renews it. `logout` ends both. */
export function clearStoredSession(): void {
  clearAllWorldEntryRequests()
  localeEpoch++
  sessionNumber++
  for (const key of [ACCESS_TOKEN, USER_ID, IS_ADMIN, IS_GUEST, SURVEY_GATE]) localStorage.removeItem(key)
  resetIdentity()
  clearWidgetSession().catch((error: unknown) => console.error('[widget]', error))
}

/** Like `clearStoredSession`, but also deletes what the tab stores for the player, such as drafts. */
export function forgetPlayer(): void {
  if (storedUserId()) emptyTab()
  clearStoredSession()
}

type RefreshOutcome =
  | { status: 'refreshed'; token: string }
  | { status: 'refused'; error?: unknown } // the credential is not valid any more
  | { status: 'unreachable'; error: unknown } // no clear answer: the session stays
  | { status: 'overtaken' } // somebody has signed out or in meanwhile

const refreshes = new Map<string, Promise<RefreshOutcome>>()

/** Exchanges the credential for a new access token. Requests that wait at the same time share one exchange. */
export function refreshSession(mark: SessionMark): Promise<RefreshOutcome> {
  const session = `${mark.number}:${mark.userId}`
  const refresh = refreshes.get(session) ?? inTurn(() => renewCredential(mark)).finally(() => refreshes.delete(session))
  refreshes.set(session, refresh)
  return refresh
}

async function renewCredential(mark: SessionMark): Promise<RefreshOutcome> {
  if (!isSameSession(mark)) return { status: 'overtaken' }
  const renewed = renewedElsewhere(mark)
  if (renewed) return renewed
  if (owesSignOut()) {
    await giveUpCredential().catch(() => {})
    return { status: 'refused' }
  }
  const epoch = currentLocaleEpoch()
  try {
    const credential = isNativeApp() ? { refresh_token: await readRefreshToken() } : undefined // the web has a cookie
    if (credential && !credential.refresh_token)
      return { status: 'refused', error: new Error('原生 App 没有可用的 refresh token') }
    const grant = await rawAuthPost<SessionGrant>('/auth/refresh', credential)
    checkGrant(grant, isNativeApp())
    // Saved even if the player has signed out meanwhile: the sign-out waits its turn, and then revokes this credential.
    if (grant.refresh_token && isNativeApp()) await saveRefreshToken(grant.refresh_token)
    if (!isSameSession(mark) || owesSignOut()) return { status: 'overtaken' }
    await writeStoredSession(grant, epoch)
    const isTheirs = mark.userId === null || mark.userId === String(grant.user_id) // else another player has signed in
    const isHeld = isTheirs && getAccessToken() === grant.access_token // the player may have signed out meanwhile
    return isHeld ? { status: 'refreshed', token: grant.access_token } : { status: 'overtaken' }
  } catch (error) {
    if (!isSameSession(mark)) return { status: 'overtaken' }
    return renewedElsewhere(mark) ?? { status: isCredentialRefused(error) ? 'refused' : 'unreachable', error }
  }
}

function renewedElsewhere(mark: SessionMark): RefreshOutcome | null {
  const token = getAccessToken()
  return token && token !== mark.token ? { status: 'refreshed', token } : null
}

/** Whether the backend has refused the credential for good, and not because it is busy or this client is outdated. */
const isCredentialRefused = (error: unknown): boolean =>
  error instanceof ApiError &&
  error.status !== undefined &&
  error.status >= 400 &&
  error.status < 500 &&
  ![408, 426, 429].includes(error.status)

export type SessionCheckResult =
  { status: 'active'; token: string } | { status: 'unreachable' | 'expired' | 'account_unavailable' | 'signed_out' }

/** Finds out whether somebody is signed in, and renews the session if necessary. Never throws. */
export async function checkSession(): Promise<SessionCheckResult> {
  const hadToken = getAccessToken() !== null
  const pauses = [1000, 2000] // ms before the second and the third try
  for (;;) {
    const mark = markSession()
    if (mark.token && mark.userId) return { status: 'active', token: mark.token }
    const outcome = await refreshSession(mark)
    if (outcome.status === 'refreshed') return { status: 'active', token: outcome.token }
    if (outcome.status === 'overtaken') continue
    if (outcome.status === 'refused') {
      if (isSameSession(mark)) clearStoredSession()
      if (!hadToken) return { status: 'signed_out' }
      return { status: isForbidden(outcome.error) ? 'account_unavailable' : 'expired' }
    }
    const pause = pauses.shift()
    const timedOut = outcome.error instanceof ApiError && outcome.error.code === 'ECONNABORTED'
    if (timedOut || pause === undefined) return { status: 'unreachable' }
    await new Promise((resolve) => setTimeout(resolve, pause))
  }
}

export const isForbidden = (error: unknown): boolean => error instanceof ApiError && error.status === 403

/**
 * Remembers, even after a reload, that the backend must still be told of a sign-out. A sign-in without an answer needs
 * a sign-out, too, because the backend may have set a session cookie.
 */
export const oweSignOut = (leaver = ''): void => localStorage.setItem(SIGN_OUT_OWED, leaver)

let signOut: Promise<void> | null = null

/** Signs out on this device, then tells the backend. If that fails, it is tried again later. */
export function logout(): Promise<void> {
  const leaver = storedUserId() ?? ''
  for (const key of [GUEST_CREATION_KEY, ACCOUNT_DELETION]) localStorage.removeItem(key)
  forgetPlayer()
  sessionStorage.removeItem(LOGIN_REDIRECTS)
  oweSignOut(leaver)
  signOut ??= inTurn(giveUpCredential).finally(() => (signOut = null))
  return signOut
}

/** Whether the session is already over for the backend, for example because an earlier sign-out has reached it. */
const isSignedOut = (error: unknown): boolean => error instanceof ApiError && error.status === 401 && error.isBackends

async function giveUpCredential(): Promise<void> {
  if (isNativeApp()) {
    await deferSignOut()
    localStorage.removeItem(SIGN_OUT_OWED)
    return sendPendingLogout()
  }
  try {
    await rawAuthPost('/auth/logout')
  } catch (error) {
    if (!isSignedOut(error)) {
      window.addEventListener('online', waitForPendingLogout, { once: true })
      throw error // the sign-out is retried, even if refused: the cookie may still be valid
    }
  }
  localStorage.removeItem(SIGN_OUT_OWED)
}

async function deferSignOut(): Promise<void> {
  const refresh_token = await readRefreshToken()
  const push_device_token = readPushDeviceToken()
  localStorage.removeItem(PUSH_DEVICE_TOKEN)
  if (refresh_token) await savePendingLogout({ refresh_token, push_device_token })
  await removeRefreshToken()
}

let delivery: Promise<void> | null = null

/** Sends the stored sign-out to the backend, if there is one. Native shell only. */
export const sendPendingLogout = (): Promise<void> =>
  (delivery ??= deliverPendingLogout().finally(() => (delivery = null)))

async function deliverPendingLogout(): Promise<void> {
  const pending = await readPendingLogout()
  if (!pending) return
  try {
    await rawAuthPost('/auth/logout', pending, { credentials: 'omit' })
  } catch (error) {
    if (!isCredentialRefused(error)) {
      trackEvent('app.native_logout_deferred', { message: errorText(error) })
      return
    }
  }
  const stored = await readPendingLogout()
  if (stored?.refresh_token === pending.refresh_token) await removePendingLogout()
  else await deliverPendingLogout() // another sign-out may have been stored meanwhile
}

/**
 * Sends a sign-out that failed before, and waits for a running refresh or sign-out. Every sign-in calls this first:
 * otherwise, an older answer could replace the new credential.
 */
export const waitForPendingLogout = (): Promise<void> =>
  (
    signOut ??
    inTurn(async () => {
      if (isNativeApp()) await sendPendingLogout()
      else if (owesSignOut()) await giveUpCredential()
    })
  ).catch(() => {})
