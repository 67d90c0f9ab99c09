/** Every wait has an end: a request, a plugin of the phone or a lock may simply never answer. */

export class TooLate extends Error {
  override name = 'TooLate'
}

/** Fails with `TooLate` when the work takes longer than that. Its signal ends what can be ended; the rest is not waited for. */
export async function withinLimit<Value>(
  limitMs: number,
  work: (signal: AbortSignal) => Promise<Value>,
): Promise<Value> {
  const stop = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  const limit = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new TooLate(`No answer within ${limitMs} ms`)), limitMs)
  })
  try {
    return await Promise.race([work(stop.signal), limit])
  } finally {
    clearTimeout(timer)
    stop.abort()
  }
}
