/** Whether a resident counts as online, and when its player was last here. */
import type { Resident } from '../../memory'
import type { Town } from '../../town'
import { cardUntil } from '../account/month-cards'

/** The latest of these ISO times; null if there is none. */
export const latest = (times: (string | null | undefined)[]) => times.toSorted().findLast(Boolean) ?? null

const lastSeen = ({ seenAt, left }: Resident) => latest([seenAt ?? '', left?.on])

export const lastActive = ({ streams }: Town, resident: Resident) =>
  streams.isWatched(resident) ? new Date().toISOString() : lastSeen(resident)

const MINUTE = 60_000
const GOES_ON = { guest: 30 * MINUTE, registered: 600 * MINUTE } // how long it stays online after the last visit

/** A resident stays online for a while after its player has left, and for as long as its month card lasts. */
export function isOnline({ streams, memory }: Town, resident: Resident): boolean {
  const account = memory.accounts[resident.owner ?? NaN]
  if (!account || streams.isWatched(resident)) return true
  const left = Date.parse(lastSeen(resident) ?? '') || 0
  const until = Date.parse(cardUntil(account, resident.id) ?? '') || 0
  return Date.now() < Math.max(until, left + GOES_ON[account.email === null ? 'guest' : 'registered'])
}
