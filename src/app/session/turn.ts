import { ACCESS_TOKEN } from './session-keys'
import { type TabLock, underTabLock } from './tab-lock'

const LONGEST_WAIT = 12_000 // ms; a frozen tab may hold the lock for good

/** Runs jobs one after the other, over all tabs. */
export function createTurns(lock: TabLock) {
  let last: Promise<unknown> = Promise.resolve()
  return function inTurn<Result>(job: () => Promise<Result>): Promise<Result> {
    const turn = last.then(() => (navigator.locks ? underLock(lock, job) : job()))
    last = turn.catch(() => {})
    return turn
  }
}

/** For whatever renews or gives up the credential: each such request replaces the one that the next needs. */
export const inTurn = createTurns({ name: 'dalmora-session-credential', guards: ACCESS_TOKEN })

async function underLock<Result>(lock: TabLock, job: () => Promise<Result>): Promise<Result> {
  const patience = new AbortController()
  const timer = setTimeout(() => patience.abort(), LONGEST_WAIT)
  let begun = false
  try {
    return await underTabLock({ ...lock, signal: patience.signal }, () => {
      begun = true
      return job()
    })
  } catch (error) {
    if (begun) throw error
    return job()
  } finally {
    clearTimeout(timer)
  }
}
