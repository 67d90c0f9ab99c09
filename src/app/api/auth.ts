/** Signing up, signing in and what belongs to the account. The answers are stored by `storeSessionResponse`. */
import { apiClient } from '@/app/http/api-client'
import { apiErrorOf, rawAuthPost } from '@/app/http/request'
import { currentLocale, type Locale } from '@/app/messages/catalogue'
import { deed } from '@/app/sending/deed'
import type { AccountProfile } from '@/app/session/account-profile'
import { clearStoredSession, isGuest, waitForPendingLogout } from '@/app/session/session'
import type { SessionGrant } from '@/app/session/session-grant'

const MAIL_TIMEOUT = 25_000 // these requests wait until the code is mailed

export interface CodeDelivery {
  delivery: 'sent' | 'failed'
}

/** What a sign-up ends in. One that was only seen to have gone through signs nobody in: that takes the password. */
export type SignUp = Partial<SessionGrant>

export const localized = <Fields extends object>(fields: Fields) => ({ ...fields, locale: currentLocale() })

/** One more mail to the same address is no harm; the newest code counts. */
const MAILS = { staysInPage: true, about: (email: string) => email }

export const registerAccount = deed(
  'sign-up-code',
  'pregame.login.action_register',
  ({ post }, email: string) => post<CodeDelivery>('/auth/register', localized({ email }), { timeout: MAIL_TIMEOUT }),
  MAILS,
)

/** How long the session lasts is the backend's to say. A lost answer signs nobody in. */
export const loginAccount = deed(
  'sign-in',
  'pregame.login.action_login',
  async ({ post }, email: string, password: string): Promise<SessionGrant> => {
    await waitForPendingLogout()
    return post('/auth/login', localized({ email, password }))
  },
  { isQuiet: true },
)

/** Asks without a cookie, so that whoever is signed in here stays so. */
async function isPasswordOf(email: string, password: string): Promise<SignUp | null> {
  try {
    await apiClient.ask('/auth/login', localized({ email, password }), { credentials: 'omit' })
    return {}
  } catch (error) {
    const status = apiErrorOf(error)?.status ?? 500
    if (status < 500 && ![408, 426, 429].includes(status)) return null
    throw error
  }
}

export const completeAccountSignup = deed(
  'sign-up',
  'pregame.auth.action_signup',
  async ({ raw }, email: string, code: string, password: string): Promise<SignUp> => {
    await waitForPendingLogout()
    return raw('/auth/complete-signup', localized({ email, code, password }))
  },
  {
    staysInPage: true,
    isSo: (email, _code, password) => isPasswordOf(email, password),
  },
)

export const requestPasswordReset = deed(
  'password-code',
  'pregame.auth.action_forgot',
  ({ raw }, email: string) =>
    raw<CodeDelivery>('/auth/forgot-password', localized({ email }), { timeout: MAIL_TIMEOUT }),
  MAILS,
)

/** A new password ends every session but a guest's. Also for whoever learns late that it is set. */
export function endOldSession(): void {
  if (!isGuest()) clearStoredSession()
}

export const resetPassword = deed(
  'password',
  'pregame.auth.action_reset',
  async ({ raw }, email: string, code: string, password: string): Promise<object> => {
    await raw('/auth/reset-password', localized({ email, code, password }))
    endOldSession()
    return {}
  },
  {
    staysInPage: true,
    isSo: (email, _code, password) => isPasswordOf(email, password),
  },
)

/** Fails when this deployment makes no guests just now. */
export const probeGuest = () => rawAuthPost<unknown>('/auth/guest/probe', localized({}))

/** One key makes one guest. */
export const createGuest = deed(
  'guest',
  'guest.title',
  async ({ raw }, key: string): Promise<SessionGrant> => {
    await waitForPendingLogout()
    return raw('/auth/guest', localized({ key }))
  },
  { isQuiet: true },
)

export const registerGuest = deed(
  'guest-code',
  'pregame.login.action_register',
  ({ post }, email: string) =>
    post<CodeDelivery>('/auth/guest/register', localized({ email }), { timeout: MAIL_TIMEOUT }),
  MAILS,
)

export const completeGuestSignup = deed(
  'guest-sign-up',
  'pregame.auth.action_signup',
  async ({ post }, email: string, code: string, password: string): Promise<SignUp> => {
    await waitForPendingLogout()
    return post('/auth/guest/complete-signup', localized({ email, code, password }))
  },
  {
    staysInPage: true,
    // Not by the password: it may be that of another account, which the address has already.
    async isSo(email) {
      const profile = await apiClient.get<AccountProfile>('/auth/me')
      return !profile.is_guest && profile.email === email.toLowerCase() ? {} : null
    },
  },
)

export const reportGuestPresence = deed(
  'presence',
  'guest.title',
  ({ post }, roleId: string, signal?: AbortSignal) =>
    post<{ success: boolean }>('/auth/guest/presence', { role_id: roleId }, { signal }),
  { isQuiet: true },
)

export const completeRoleEntry = deed(
  'role-entry',
  'chrome.api.enter_game',
  ({ post }, roleId: string) => post<unknown>('/auth/role-entry-complete', { role_id: roleId }),
  { isQuiet: true },
)

export const savePreference = deed(
  'language',
  'chrome.api.save_language',
  ({ patch }, locale: Locale) => patch<AccountProfile>('/auth/me/preferences', { locale }),
  {
    about: () => '',
    async isSo(locale) {
      const profile = await apiClient.get<AccountProfile>('/auth/me')
      return profile.locale === locale ? profile : null
    },
  },
)
