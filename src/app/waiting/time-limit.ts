/** Time limits for requests, files and phone plugins, which may never answer. */

export class TooLate extends Error {
  override name = 'TooLate'
}

/**
 * Throws `TooLate` if the work takes longer than `limitMs`, and aborts `signal`. Each call of `moved` restarts this
 * time. Work that doesn't listen to the signal goes on, and its result is ignored. If the work ends in time, `signal`
 * is aborted afterwards, too.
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
