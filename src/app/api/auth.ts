/** Signing up, signing in and what belongs to the account. The answers are stored by `storeSessionResponse`. */
import { currentLocale } from '@/app/messages/catalogue'
import { clearStoredSession, isGuest, waitForPendingLogout } from '@/app/session/session'
import type { SessionGrant } from '@/app/session/session-grant'
import { apiClient } from './api-client'
import { rawAuthPost } from './http'

const MAIL_TIMEOUT = 25_000 // these requests wait until the code is mailed

export interface CodeDelivery {
  delivery: 'sent' | 'failed'
}

interface AccountDeletionReceipt {
  queued_active_roles: number
}

const localized = <Fields extends object>(fields: Fields) => ({ ...fields, locale: currentLocale() })

export const registerAccount = (email: string) =>
  apiClient.post<CodeDelivery>('/auth/register', localized({ email }), { timeout: MAIL_TIMEOUT })

/** How long the session lasts is the backend's to say. */
export async function loginAccount(email: string, password: string): Promise<SessionGrant> {
  await waitForPendingLogout()
  return apiClient.post('/auth/login', localized({ email, password }))
}

export async function completeAccountSignup(email: string, code: string, password: string): Promise<SessionGrant> {
  await waitForPendingLogout()
  return rawAuthPost('/auth/complete-signup', localized({ email, code, password }))
}

export const requestPasswordReset = (email: string) =>
  rawAuthPost<CodeDelivery>('/auth/forgot-password', localized({ email }), { timeout: MAIL_TIMEOUT })

export async function resetPassword(email: string, code: string, password: string): Promise<void> {
  await rawAuthPost('/auth/reset-password', localized({ email, code, password }))
  if (!isGuest()) clearStoredSession()
}

/** Fails when this deployment makes no guests just now. */
export const probeGuest = () => rawAuthPost<unknown>('/auth/guest/probe', localized({}))

export async function createGuest(key: string): Promise<SessionGrant> {
  await waitForPendingLogout()
  return rawAuthPost('/auth/guest', localized({ key }))
}

export const registerGuest = (email: string) =>
  apiClient.post<CodeDelivery>('/auth/guest/register', localized({ email }), { timeout: MAIL_TIMEOUT })

export async function completeGuestSignup(email: string, code: string, password: string): Promise<SessionGrant> {
  await waitForPendingLogout()
  return apiClient.post('/auth/guest/complete-signup', localized({ email, code, password }))
}

export const reportGuestPresence = (roleId: string, signal?: AbortSignal) =>
  apiClient.post<{ success: boolean }>('/auth/guest/presence', { role_id: roleId }, { signal })

/** A guest has no password and confirms instead. */
export async function deleteAccount(password: string): Promise<AccountDeletionReceipt> {
  const guest = isGuest()
  const body = localized({ password: guest ? null : password, confirm_guest_deletion: guest })
  const receipt = await apiClient.post<AccountDeletionReceipt>('/auth/delete-account', body)
  clearStoredSession()
  return receipt
}

export const completeRoleEntry = (roleId: string) =>
  apiClient.post<unknown>('/auth/role-entry-complete', { role_id: roleId })
