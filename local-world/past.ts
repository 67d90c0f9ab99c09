/** The worlds of a new local city, and the simulation of their past. */
import { fork } from 'node:child_process'
import { readFileSync } from 'node:fs'
import { deserialize } from 'node:v8'
import type { Locale } from './ground/words'
import { livedInWorld, settledWorld } from './life/new-city'
import type { World } from './memory'

export const FIRST_WORLDS: Record<string, [name: string, locale: Locale]> = {
  willow_quay: ['Willow Quay', 'en'],
  liu_an: ['柳岸', 'zh'],
}

export const liveYoungWorlds = () => Object.entries(FIRST_WORLDS).map(([id, names]) => livedInWorld(id, ...names))

let young: World[] | null = null

/** The worlds on their second morning. A test run simulates them only once, and stores them in a file, to save time. */
export function youngWorlds(): World[] {
  const kept = process.env.YOUNG_WORLDS
  young ??= kept ? (deserialize(readFileSync(kept)) as World[]) : liveYoungWorlds()
  return structuredClone(young)
}

export const OPENING_DAY = 30

/** Stands in for a world whose past is still being simulated. */
export const worldToCome = (id: string): World => settledWorld(id, ...FIRST_WORLDS[id]!, OPENING_DAY).world

/**
 * The world on its 30th morning; null if `signal` was aborted. Simulating its past takes seconds, so a child process
 * does it while this one serves the first page.
 */
export function worldWithPast(id: string, signal: AbortSignal): Promise<World | null> {
  const child = fork(new URL('past-process.ts', import.meta.url), [id], { execArgv: ['--import', 'tsx'], signal })
  return new Promise((resolve, reject) => {
    const ended = (why: unknown) =>
      signal.aborted ? resolve(null) : reject(new Error(`The past of ${id} could not be simulated: ${why}`))
    child.once('message', (world: World) => resolve(signal.aborted ? null : world))
    child.on('error', ended).once('close', ended)
  })
}
