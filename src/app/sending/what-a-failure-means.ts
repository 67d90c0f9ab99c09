/** What a failure says of the request. */
import { apiErrorOf } from '@/app/http/request'

/** Refusals at the door: they say nothing of what became of an earlier try. */
const TURNED_AWAY = [401, 408, 426, 428, 429]

/** There is one already, or none any more, or the code is spent: perhaps the echo of a request that was sent twice. */
const ECHOES = [400, 404, 409, 410]

const statusOf = (error: unknown): number | undefined => apiErrorOf(error)?.status

function hasLeft(error: unknown): boolean {
  const failed = apiErrorOf(error)
  return Boolean(failed?.requestSent && !failed.wasOffline)
}

/** Nothing came of this one try. What a gateway says in the backend's place is no answer. */
export const isRefusal = (error: unknown): boolean =>
  !hasLeft(error) || apiErrorOf(error)?.detail !== undefined || (statusOf(error) ?? 500) < 500

/** Worth a look at whether it has taken effect all the same. */
export const mayBeDone = (error: unknown): boolean => !isRefusal(error) || ECHOES.includes(statusOf(error) ?? 0)

/** The backend has answered for good, whatever became of earlier tries. */
export const isFinal = (error: unknown): boolean =>
  (statusOf(error) ?? 500) < 500 && !TURNED_AWAY.includes(statusOf(error) ?? 0)
