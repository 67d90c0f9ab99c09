/**
 * Limits how long the lanes and the scene wait for actors and their pictures, so that the world copy never depends on
 * what can be drawn. Late actors join once their pictures have loaded.
 */
import type { StillFits } from './stage'

export const CAST_PATIENCE_MS = 500

export const LATE = Symbol('late')

/** Resolves to `LATE` if the work takes too long. The work goes on, and must then report its own failure. */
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

const MOST_PREPARATIONS = 3 // attempts, if the pictures are outdated each time

/** The result of the preparation for one actor. */
export type Readiness = 'ready' | 'late' | { error: unknown }

interface Preparation {
  readiness: Readiness
  fits?: StillFits
}

/**
 * Prepares the pictures of several actors that start something together. Pictures that are outdated by the time the
 * last one has loaded are prepared again. The failure of one actor doesn't affect the others.
 */
export async function prepareTogether(
  actorIds: string[],
  prepare: (actorId: string) => Promise<StillFits | undefined>,
  isWanted: () => boolean,
): Promise<Map<string, Readiness>> {
  async function attempt(actorId: string): Promise<[string, Preparation]> {
    try {
      const fits = await inTime(prepare(actorId))
      return [actorId, fits === LATE ? { readiness: 'late' } : { readiness: 'ready', fits }]
    } catch (error) {
      return [actorId, { readiness: { error } }]
    }
  }
  const prepared = new Map(await Promise.all(actorIds.map(attempt)))
  const outdated = () => actorIds.filter((actorId) => prepared.get(actorId)?.fits?.() === false)

  let stale = outdated()
  for (let attempts = 1; stale.length > 0 && attempts < MOST_PREPARATIONS && isWanted(); attempts++) {
    for (const [actorId, preparation] of await Promise.all(stale.map(attempt))) prepared.set(actorId, preparation)
    stale = outdated()
  }
  for (const actorId of stale) {
    const error = new Error(`pictures were outdated after every attempt to load them: actor=${actorId}`)
    prepared.set(actorId, { readiness: { error } })
  }
  return new Map([...prepared].map(([actorId, { readiness }]) => [actorId, readiness]))
}
