import { apiErrorOf } from '@/app/http/request'

/** Refusals before the backend has handled the request. They tell nothing about an earlier press. */
const TURNED_AWAY = [401, 408, 426, 428, 429]

/** “Exists already”, “is gone”, “code was used”: perhaps the browser sent the request twice, and the first worked. */
const ECHOES = [400, 404, 409, 410]

/**
 * What a failure tells about the press. 'noEffect': it changed nothing. 'echo': it was refused, perhaps because it had
 * just worked. 'unknown': it may have taken effect.
 */
export function outcomeOf(failure: unknown, isRepeat: boolean): 'noEffect' | 'echo' | 'unknown' {
  const { status = 0, hasLeft = false, isBackends = false } = apiErrorOf(failure) ?? {}
  const isTurnedAway = TURNED_AWAY.includes(status)
  if (!hasLeft || isTurnedAway) return isRepeat ? 'unknown' : 'noEffect'
  if (!isBackends || status < 400 || status >= 500) return 'unknown'
  return ECHOES.includes(status) ? 'echo' : 'noEffect'
}

/** Whether the backend may still be working on the request: after a timeout, but not after a broken connection. */
export const isHanging = (failure: unknown): boolean => {
  const { code, status } = apiErrorOf(failure) ?? {}
  return code === 'ECONNABORTED' || status === 504
}
