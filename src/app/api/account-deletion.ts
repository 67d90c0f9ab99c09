/** Deleting the account. Its session ends with it, so whoever got no answer reads on the sign-in page what became of it. */
import { apiClient } from '@/app/http/api-client'
import { isClientError } from '@/app/http/error-text'
import { apiErrorOf } from '@/app/http/request'
import { deed } from '@/app/sending/deed'
import { fetchMe } from '@/app/session/account-profile'
import { isGuest, isSameSession, markSession } from '@/app/session/session'
import { ACCOUNT_DELETION } from '@/app/session/session-keys'
import { localized } from './auth'

interface AccountDeletionReceipt {
  queued_active_roles: number
}

const closeAccount = deed(
  'no-account',
  'pregame.account_delete.action',
  ({ post }, password: string | null) =>
    post<AccountDeletionReceipt>(
      '/auth/delete-account',
      localized({ password, confirm_guest_deletion: password === null }),
    ),
  {
    about: () => '',
    /** Without an account, this ends the session. */
    async look() {
      await apiClient.get('/auth/me')
      return null
    },
  },
)

/** A guest has no password and confirms instead. */
export async function deleteAccount(password: string): Promise<AccountDeletionReceipt> {
  const player = markSession()
  await fetchMe() // a session that has merely expired ends here
  if (!isSameSession(player)) throw new Error('Somebody else is signed in by now')
  localStorage.setItem(ACCOUNT_DELETION, String(Date.now()))
  try {
    return await closeAccount(isGuest() ? null : password)
  } catch (error) {
    if (isClientError(error) && apiErrorOf(error)?.status !== 401) localStorage.removeItem(ACCOUNT_DELETION)
    throw error
  }
}

/** For a session that was refused after its player had asked for that. Says so once. */
export function hasGoneWithAccount(): boolean {
  const wasAsked = localStorage.getItem(ACCOUNT_DELETION) !== null
  localStorage.removeItem(ACCOUNT_DELETION)
  return wasAsked
}
