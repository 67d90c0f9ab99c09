const HANDOVER_MS = 500

export interface TabLock {
  name: string
  guards: string // the key of the page storage that the next tab must find as the job left it
  signal?: AbortSignal // ends the waiting
}

/**
 * Runs a job in one tab at a time. A browser passes a lock on faster than it tells other tabs of a change to the
 * storage, so after a change the lock is kept a moment longer; the caller does not wait for that.
 */
export function underTabLock<Result>({ name, guards, signal }: TabLock, job: () => Promise<Result>): Promise<Result> {
  return new Promise((resolve, reject) => {
    async function hold() {
      const before = localStorage.getItem(guards)
      await job().then(resolve, reject)
      if (localStorage.getItem(guards) !== before) await new Promise((done) => setTimeout(done, HANDOVER_MS))
    }
    navigator.locks.request(name, { signal }, hold).catch(reject)
  })
}
