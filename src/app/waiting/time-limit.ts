/**
 * How the doors end their waits: a request, a file or a plugin of the phone may simply never answer. Whoever would go on
 * without it sooner than its door gives up has a limit of their own.
 */

export class TooLate extends Error {
  override name = 'TooLate'
}

/**
 * Fails with `TooLate` when the work takes longer than that, or longer since it last said that it `moved`. Its signal
 * ends what can be ended; the rest is not waited for.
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
