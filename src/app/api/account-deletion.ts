/** Deletes the account. This also ends the session, so if the answer gets lost, the sign-in page tells the result. */
import { isClientError } from '@/app/http/error-text'
import { apiErrorOf } from '@/app/http/request'
import { deed } from '@/app/sending/deed'
import { fetchMe } from '@/app/session/account-profile'
import { isGuest, isSameSession, markSession } from '@/app/session/session'
import { ACCOUNT_DELETION } from '@/app/session/session-keys'
import { storeIfRoom } from '@/app/session/store-if-room'
import { localized } from './auth'

/** For this long after a deletion request, a refused session is taken to mean that the account is gone. */
const DAY_MS = 24 * 3600_000

interface AccountDeletionReceipt {
  queued_active_roles: number
}

const closeAccount = deed<[{ password: string | null }], AccountDeletionReceipt>(
  'no-account',
  'pregame.account_delete.action',
  ({ post }, { password }) =>
    post<AccountDeletionReceipt>(
      '/auth/delete-account',
      localized({ password, confirm_guest_deletion: password === null }),
    ),
  {
    secrets: ['password'],
    /** Called if the account may be deleted already. If it is, `fetchMe` ends the session. Null: it still exists. */
    async look() {
      await fetchMe()
      return null
    },
  },
)

export async function deleteAccount(password: string): Promise<AccountDeletionReceipt> {
  const player = markSession()
  // `fetchMe` ends the session if it has expired. Without this check, a refused deletion would look like a success.
  await fetchMe()
  if (!isSameSession(player)) throw new Error('The session has ended: the account was not deleted')
  storeIfRoom(localStorage, ACCOUNT_DELETION, String(Date.now()))
  try {
    return await closeAccount({ password: isGuest() ? null : password })
  } catch (error) {
    const isRefused = isClientError(error) && isSameSession(player) // if the session has ended, the account may be gone
    if (!apiErrorOf(error)?.hasLeft || isRefused) localStorage.removeItem(ACCOUNT_DELETION)
    throw error
  }
}

/** Whether a deletion was requested, and may have worked. If the session is refused now, the account is gone. */
export const isDeletionAsked = (): boolean => Date.now() - Number(localStorage.getItem(ACCOUNT_DELETION)) < DAY_MS
