/** Deleting the account, and finding out whether it is gone: no session of it is left to ask with. */
import { apiErrorOf } from '@/app/http/request'
import { deed } from '@/app/sending/deed'
import { pageShelf } from '@/app/sending/kept-requests'
import {
  clearStoredSession,
  isGuest,
  markSession,
  refreshSession,
  type SessionMark,
  storedUserId,
  wasEndedElsewhere,
} from '@/app/session/session'
import { localized } from './auth'

interface AccountDeletionReceipt {
  queued_active_roles: number
}

const GONE: AccountDeletionReceipt = { queued_active_roles: 0 }
const CLOSING = 'no-account:'
const closing = pageShelf<[password: string | null]>()

/** An account takes its sessions along. */
async function isAccountGone(): Promise<AccountDeletionReceipt | null> {
  const outcome = await refreshSession(markSession())
  if (outcome.status === 'refused') return GONE
  if (outcome.status === 'refreshed') return null
  throw new Error('Nobody can tell', { cause: 'error' in outcome && outcome.error })
}

/** The browser may have sent the deletion twice, and the second finds nobody. */
const findsNobody = (error: unknown, sentBy: SessionMark): boolean =>
  apiErrorOf(error)?.status === 401 && storedUserId() === null && !wasEndedElsewhere(sentBy)

const closeAccount = deed<[password: string | null], AccountDeletionReceipt>(
  'no-account',
  'pregame.account_delete.action',
  async ({ post }, password: string | null): Promise<AccountDeletionReceipt> => {
    const body = localized({ password, confirm_guest_deletion: password === null })
    const sentBy = markSession()
    try {
      const receipt = await post<AccountDeletionReceipt>('/auth/delete-account', body)
      clearStoredSession()
      return receipt
    } catch (error) {
      if (findsNobody(error, sentBy)) return GONE
      throw error
    }
  },
  { staysInPage: true, shelf: closing, prefix: () => CLOSING, isSo: isAccountGone },
)

/** Nobody knows yet whether the account is still there. */
export const isDeletionUnanswered = (): boolean => closing.read(CLOSING) !== null

/** For a session that was refused in the meantime: it went with its account. Says so once. */
export function hasGoneWithAccount(): boolean {
  const isGone = isDeletionUnanswered()
  closing.remove(CLOSING)
  return isGone
}

/** For somebody whose session has just been seen to hold. A guest has no password and confirms instead. */
export const deleteAccount = (password: string): Promise<AccountDeletionReceipt> =>
  closeAccount(isGuest() ? null : password)
