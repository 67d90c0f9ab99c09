/**
 * What happens never waits for what can't be drawn: for people and their pictures, the lanes and the scene wait only this
 * long. Whoever comes later joins when everything is there.
 */
export const CAST_PATIENCE_MS = 500

export const LATE = Symbol('late')

/** Answers `LATE` when the work takes longer. It goes on all the same, and must tell of its own failure from then on. */
export async function inTime<Result>(work: Promise<Result>): Promise<Result | typeof LATE> {
  let timer: ReturnType<typeof setTimeout> | undefined
  const patience = new Promise<typeof LATE>((resolve) => {
    timer = setTimeout(resolve, CAST_PATIENCE_MS, LATE)
  })
  try {
    return await Promise.race([work, patience])
  } finally {
    clearTimeout(timer)
  }
}
