/**
 * Time limits for requests, files and phone plugins, which may never answer. The modules that load them set a limit; a
 * caller that wants to go on sooner sets a shorter one of its own.
 */

export class TooLate extends Error {
  override name = 'TooLate'
}

/**
 * Throws `TooLate` when the work takes longer than `limitMs`; each call of `moved` starts the time again. The signal
 * aborts the work if it listens; otherwise the work goes on, and its result is ignored.
 */
export async function withinLimit<Value>(
  limitMs: number,
  work: (signal: AbortSignal, moved: () => void) => Promise<Value>,
): Promise<Value> {
  const stop = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  let moved = () => {}
  const limit = new Promise<never>((_, reject) => {
    moved = () => {
      clearTimeout(timer)
      timer = setTimeout(() => reject(new TooLate(`No answer within ${limitMs} ms`)), limitMs)
    }
  })
  moved()
  try {
    return await Promise.race([work(stop.signal, moved), limit])
  } finally {
    clearTimeout(timer)
    stop.abort()
  }
}
