/**
 * Limits how long playback waits for actors and their pictures. The client updates its copy of the world as playback
 * goes on, so a picture that doesn't load must not stop playback. Late actors join once their pictures have loaded.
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

const MOST_PREPARATIONS = 3 // how many times an actor's pictures are loaded if they keep becoming outdated

export type Readiness = 'ready' | 'late' | { error: unknown }

interface Preparation {
  readiness: Readiness
  fits?: StillFits
}

/**
 * Loads the pictures of several actors that must act at the same moment. While the last pictures load, the first ones
 * may become outdated: these are then loaded again. The failure of one actor doesn't affect the others.
 */
export async function prepareTogether(
  actorIds: string[],
  prepare: (actorId: string) => Promise<StillFits | undefined>,
  isWanted: () => boolean,
  what: string, // what is prepared, for the error message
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
    const error = new Error(`${what} repeatedly superseded: actor=${actorId}`)
    prepared.set(actorId, { readiness: { error } })
  }
  return new Map([...prepared].map(([actorId, { readiness }]) => [actorId, readiness]))
}
