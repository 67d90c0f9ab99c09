/** Deleting the account. Its session ends with it, so whoever got no answer reads on the sign-in page what became of it. */
import { isClientError } from '@/app/http/error-text'
import { apiErrorOf } from '@/app/http/request'
import { deed } from '@/app/sending/deed'
import { fetchMe } from '@/app/session/account-profile'
import { isGuest, isSameSession, markSession } from '@/app/session/session'
import { ACCOUNT_DELETION } from '@/app/session/session-keys'
import { localized } from './auth'

const DAY_MS = 24 * 3600_000 // later, a session has other reasons to end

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
    secretFrom: 0,
    /** Without an account, this ends the session; with one, it forgets that its end was asked for. */
    async look() {
      await fetchMe()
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
    const isRefused = isClientError(error) && isSameSession(player) // else it may have ended with the account
    if (!apiErrorOf(error)?.hasLeft || isRefused) localStorage.removeItem(ACCOUNT_DELETION)
    throw error
  }
}

/** It may have gone through, unless the account is seen later. A session that is refused then has ended with it. */
export const isDeletionAsked = (): boolean => Date.now() - Number(localStorage.getItem(ACCOUNT_DELETION)) < DAY_MS
