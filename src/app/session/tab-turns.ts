import { DEFAULT_TIMEOUT } from '@/app/http/request'
import { ACCESS_TOKEN } from './session-keys'

const HANDOVER_MS = 500
const LONGEST_WAIT = DEFAULT_TIMEOUT + 2000 // by then the other tab's request has ended, or the tab is frozen

interface TabLock {
  name: string
  guards: string // localStorage key that a job may change; the next tab's job needs the new value
  signal?: AbortSignal
}

/** Returns a function that runs jobs one after the other, if possible also across tabs. */
export function createTurns(lock: TabLock) {
  let last: Promise<unknown> = Promise.resolve()
  return function inTurn<Result>(job: () => Promise<Result>): Promise<Result> {
    const turn = last.then(() => (navigator.locks ? underLock(lock, job) : job()))
    last = turn.catch(() => {})
    return turn
  }
}

/** For requests that renew or give up the credential: each changes the credential that the next one has to send. */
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

/**
 * Runs a job in one tab at a time. If the job changes `guards`, the lock is kept a moment longer, because other tabs
 * see the change late. The caller doesn't wait for that.
 */
function underTabLock<Result>({ name, guards, signal }: TabLock, job: () => Promise<Result>): Promise<Result> {
  return new Promise((resolve, reject) => {
    async function hold() {
      const before = localStorage.getItem(guards)
      await job().then(resolve, reject)
      if (localStorage.getItem(guards) !== before) await new Promise((done) => setTimeout(done, HANDOVER_MS))
    }
    navigator.locks.request(name, { signal }, hold).catch(reject)
  })
}
