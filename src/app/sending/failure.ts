import { apiErrorOf } from '@/app/http/request'

/** Refusals at the door: they say nothing of what became of an earlier press. */
const TURNED_AWAY = [401, 408, 426, 428, 429]

/** There is one already, or none any more, or the code is spent: perhaps the browser has sent it twice. */
const ECHOES = [400, 404, 409, 410]

/** What a failure tells: that nothing was done, that it may be the echo of what was, or nothing at all. */
export function meaningOf(failure: unknown, isRepeat: boolean): 'refused' | 'echo' | 'nothing' {
  const { status = 0, hasLeft = false, isBackends = false } = apiErrorOf(failure) ?? {}
  const isTurnedAway = TURNED_AWAY.includes(status)
  if (!hasLeft || isTurnedAway) return isRepeat ? 'nothing' : 'refused'
  if (!isBackends || status < 400 || status >= 500) return 'nothing'
  return ECHOES.includes(status) ? 'echo' : 'refused'
}

/** Whether the backend may still be busy with it. A line that breaks loses what it carries. */
export const isHanging = (failure: unknown): boolean => {
  const { code, status } = apiErrorOf(failure) ?? {}
  return code === 'ECONNABORTED' || status === 504
}
