/** Remembers which users have seen the guide for new players, even after a sign-out. */
import { storeIfRoom } from './store-if-room'

const ACTIVE_USER = 'new_user_guide.active_user_id'
const SEEN = 'new_user_guide.seen.v2.'

type UserId = string | number | null

const activeUser = (): string | null => localStorage.getItem(ACTIVE_USER)

export function rememberNewUserGuideUser(userId: UserId): void {
  if (hasId(userId)) storeIfRoom(localStorage, ACTIVE_USER, String(userId))
}

export const hasSeenNewUserGuide = (userId: UserId = activeUser()): boolean =>
  hasId(userId) && localStorage.getItem(SEEN + userId) === '1'

export function markNewUserGuideSeen(userId: UserId = activeUser()): void {
  if (hasId(userId)) storeIfRoom(localStorage, SEEN + userId, '1')
}

const hasId = (userId: UserId): boolean => userId !== null && String(userId) !== ''
