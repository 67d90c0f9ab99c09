import { apiErrorOf } from '@/app/http/request'

/** Refusals before the backend has handled the request. They tell nothing about an earlier press. */
const TURNED_AWAY = [401, 408, 426, 428, 429]

/** “Exists already”, “is gone”, “code was used”: perhaps the browser sent the request twice, and the first worked. */
const ECHOES = [400, 404, 409, 410]

/** 'refused': the request had no effect. 'echo': refused, perhaps because it had just worked. 'nothing': unknown. */
export function meaningOf(failure: unknown, isRepeat: boolean): 'refused' | 'echo' | 'nothing' {
  const { status = 0, hasLeft = false, isBackends = false } = apiErrorOf(failure) ?? {}
  const isTurnedAway = TURNED_AWAY.includes(status)
  if (!hasLeft || isTurnedAway) return isRepeat ? 'nothing' : 'refused'
  if (!isBackends || status < 400 || status >= 500) return 'nothing'
  return ECHOES.includes(status) ? 'echo' : 'refused'
}

/** Whether the backend may still be working on the request: after a timeout, but not after a broken connection. */
export const isHanging = (failure: unknown): boolean => {
  const { code, status } = apiErrorOf(failure) ?? {}
  return code === 'ECONNABORTED' || status === 504
}
