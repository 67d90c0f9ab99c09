/** Requests for signing up, signing in and the account. If one returns a session, pass it to `storeSessionResponse`. */
import { apiClient } from '@/app/http/api-client'
import { isClientError } from '@/app/http/error-text'
import { rawAuthPost } from '@/app/http/request'
import { currentLocale, type Locale } from '@/app/messages/catalogue'
import { deed } from '@/app/sending/deed'
import type { AccountProfile } from '@/app/session/account-profile'
import { oweSignOut, storedUserId, waitForPendingLogout } from '@/app/session/session'
import type { SessionGrant } from '@/app/session/session-grant'

const MAIL_TIMEOUT = 25_000 // the backend answers only after it has mailed the code

export interface CodeDelivery {
  delivery: 'sent' | 'failed'
}

interface NewPassword {
  email: string
  code: string // from the mail
  password: string
}

export const localized = <Fields extends object>(fields: Fields) => ({ ...fields, locale: currentLocale() })

/** Only asks for a code by e-mail. `completeAccountSignup` then creates the account. */
export const registerAccount = deed('sign-up-code', 'pregame.login.action_register', ({ post }, email: string) =>
  post<CodeDelivery>('/auth/register', localized({ email }), { timeout: MAIL_TIMEOUT }),
)

/** Signs in. If it is unknown whether that worked, the backend may have set a cookie: a sign-out will be sent later. */
async function signIn(ask: () => Promise<SessionGrant>): Promise<SessionGrant> {
  await waitForPendingLogout()
  try {
    return await ask()
  } catch (error) {
    if (!isClientError(error) && storedUserId() === null) oweSignOut() // unless another tab has signed somebody in
    throw error
  }
}

/** With `isPress`, a reload for a new client version waits for the answer. */
export const loginAccount = (email: string, password: string): Promise<SessionGrant> =>
  signIn(() =>
    apiClient.request({ method: 'POST', path: '/auth/login', body: localized({ email, password }), isPress: true }),
  )

export const completeAccountSignup = deed<[NewPassword], SessionGrant>(
  'sign-up',
  'pregame.auth.action_signup',
  ({ raw }, fields) => signIn(() => raw('/auth/complete-signup', localized(fields))),
  { secrets: ['code', 'password'] },
)

export const requestPasswordReset = deed('password-code', 'pregame.auth.action_forgot', ({ raw }, email: string) =>
  raw<CodeDelivery>('/auth/forgot-password', localized({ email }), { timeout: MAIL_TIMEOUT }),
)

export const resetPassword = deed<[NewPassword], unknown>(
  'password',
  'pregame.auth.action_reset',
  ({ raw }, fields) => raw<unknown>('/auth/reset-password', localized(fields)),
  { secrets: ['code', 'password'] },
)

/** Throws if the backend doesn't accept new guests. */
export const probeGuest = () => rawAuthPost<unknown>('/auth/guest/probe', localized({}))

/**
 * The backend creates only one guest per key, so a retry with the same key is safe. The label is empty, so that the
 * player isn't told after a reload how the request ended: pressing the button again is enough.
 */
export const createGuest = deed('guest', '', async ({ raw }, key: string): Promise<SessionGrant> => {
  await waitForPendingLogout()
  return raw('/auth/guest', localized({ key }))
})

/** Only asks for a code by e-mail. `completeGuestSignup` then registers the guest. */
export const registerGuest = deed('guest-code', 'pregame.login.action_register', ({ post }, email: string) =>
  post<CodeDelivery>('/auth/guest/register', localized({ email }), { timeout: MAIL_TIMEOUT }),
)

export const completeGuestSignup = deed<[NewPassword], SessionGrant | 'registered'>(
  'guest-registration',
  'pregame.auth.action_signup',
  async ({ post }, fields) => {
    await waitForPendingLogout()
    return post('/auth/guest/complete-signup', localized(fields))
  },
  {
    secrets: ['code', 'password'],
    async look(_, { email }) {
      const profile = await apiClient.get<AccountProfile>('/auth/me')
      return !profile.is_guest && profile.email.toLowerCase() === email.toLowerCase() ? 'registered' : null
    },
  },
)

export const reportGuestPresence = deed('presence', '', ({ post }, roleId: string, signal?: AbortSignal) =>
  post<{ success: boolean }>('/auth/guest/presence', { role_id: roleId }, { signal }),
)

export const completeRoleEntry = deed('role-entry', '', ({ post }, roleId: string) =>
  post<unknown>('/auth/role-entry-complete', { role_id: roleId }),
)

export const savePreference = deed(
  'language',
  'chrome.api.save_language',
  ({ patch }, locale: Locale) => patch<AccountProfile>('/auth/me/preferences', { locale }),
  {
    async look(_, locale) {
      const profile = await apiClient.get<AccountProfile>('/auth/me')
      return profile.locale === locale ? profile : null
    },
  },
)
