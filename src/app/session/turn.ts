import { ACCESS_TOKEN } from './session-keys'
import { underTabLock } from './tab-lock'

const LOCK = { name: 'dalmora-session-credential', guards: ACCESS_TOKEN }
const LONGEST_WAIT = 12_000 // ms; a frozen tab may hold the lock for good

let last: Promise<unknown> = Promise.resolve()

/**
 * Runs whatever renews or gives up the credential one after the other, over all tabs: each such request replaces the
 * credential that the next one needs.
 */
export function inTurn<Result>(job: () => Promise<Result>): Promise<Result> {
  const turn = last.then(() => (navigator.locks ? underLock(job) : job()))
  last = turn.catch(() => {})
  return turn
}

async function underLock<Result>(job: () => Promise<Result>): Promise<Result> {
  const patience = new AbortController()
  const timer = setTimeout(() => patience.abort(), LONGEST_WAIT)
  let begun = false
  try {
    return await underTabLock({ ...LOCK, signal: patience.signal }, () => {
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
