import { apiErrorOf } from '@/app/http/request'

/**
 * Statuses of requests that are refused before the backend handles them. If the player has pressed a button twice, such
 * a refusal of the second request doesn't tell whether the first one took effect.
 */
const TURNED_AWAY = [401, 408, 426, 428, 429]

/** Refusals such as “exists already”. Perhaps the browser sent the request twice, and the first one worked. */
const MAYBE_ALREADY_DONE = [400, 404, 409, 410]

/**
 * Tells whether the player's action may have taken effect although its request failed. 'noEffect': it has not.
 * 'maybeAlreadyDone': the backend refused the request, perhaps because the same request had just worked.
 * 'unknown': the failure doesn't tell.
 */
export function outcomeOf(failure: unknown, isRepeat: boolean): 'noEffect' | 'maybeAlreadyDone' | 'unknown' {
  const { status = 0, hasLeft = false, isBackends = false } = apiErrorOf(failure) ?? {}
  const isTurnedAway = TURNED_AWAY.includes(status)
  if (!hasLeft || isTurnedAway) return isRepeat ? 'unknown' : 'noEffect'
  if (!isBackends || status < 400 || status >= 500) return 'unknown'
  return MAYBE_ALREADY_DONE.includes(status) ? 'maybeAlreadyDone' : 'noEffect'
}

/** Whether the backend may still be working on the request: after a timeout, but not after a broken connection. */
export const isHanging = (failure: unknown): boolean => {
  const { code, status } = apiErrorOf(failure) ?? {}
  return code === 'ECONNABORTED' || status === 504
}
