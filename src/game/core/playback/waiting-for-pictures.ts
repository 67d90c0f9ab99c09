/**
 * What happens never waits for what can't be drawn: for people and their pictures, the lanes and the scene wait only this
 * long. Whoever comes later joins when everything is there.
 */
import type { StillFits } from './stage'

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

const MOST_PREPARATIONS = 3 // of pictures that keep becoming outdated

/** How it went for one actor. */
export type Readiness = 'ready' | 'late' | { error: unknown }

interface Preparation {
  readiness: Readiness
  fits?: StillFits
}

/**
 * Before actors do something at the same moment, the pictures for it must be there, and still fit when the last has come.
 * One actor's trouble is that actor's alone. What has become outdated meanwhile is prepared anew.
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
    const error = new Error(`actor preparation repeatedly superseded: actor=${actorId}`)
    prepared.set(actorId, { readiness: { error } })
  }
  return new Map([...prepared].map(([actorId, { readiness }]) => [actorId, readiness]))
}
