/** Before actors do something at the same moment, the pictures for it must be there, and still fit when the last has come. */
import { inTime, LATE } from './patience'
import type { StillFits } from './stage'

const MOST_PREPARATIONS = 3 // of pictures that keep becoming outdated

/** How it went for one actor. */
export type Readiness = 'ready' | 'late' | { error: unknown }

interface Preparation {
  readiness: Readiness
  fits?: StillFits
}

/** One actor's trouble is that actor's alone. What has become outdated meanwhile is prepared anew. */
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
