import type { Backend } from '../../backend'
import type { Resident } from '../../memory'
import { cardUntil } from '../account/month-cards'

/** The latest of these ISO times. */
export const latest = (times: (string | null | undefined)[]) => times.toSorted().findLast(Boolean) ?? null

const lastSeen = ({ seenAt, playerLeft }: Resident) => latest([seenAt ?? '', playerLeft?.on])

export const lastActive = ({ streams }: Backend, resident: Resident) =>
  streams.isWatched(resident) ? new Date().toISOString() : lastSeen(resident)

const REAL_MINUTE = 60_000
/** How long a resident stays online after its player has left. */
const GOES_ON = { guest: 30 * REAL_MINUTE, registered: 600 * REAL_MINUTE }

/** Residents without a player are always online. */
export function isOnline({ streams, memory }: Backend, resident: Resident): boolean {
  const account = memory.accounts[resident.owner ?? NaN]
  if (!account || streams.isWatched(resident)) return true
  const left = Date.parse(lastSeen(resident) ?? '') || 0
  const until = Date.parse(cardUntil(account, resident.id) ?? '') || 0
  return Date.now() < Math.max(until, left + GOES_ON[account.email === null ? 'guest' : 'registered'])
}
