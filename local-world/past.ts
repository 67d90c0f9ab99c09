/** The worlds that a city opens with, and the days that they have behind them. */
import { fork } from 'node:child_process'
import { livedInWorld, settledWorld } from './life/founding'
import type { World } from './memory'
import type { Locale } from './words'

export const FIRST_WORLDS: Record<string, [name: string, locale: Locale]> = {
  willow_quay: ['Willow Quay', 'en'],
  liu_an: ['柳岸', 'zh'],
}

let young: World[] | null = null // living a day takes a moment; tests open many cities

/** On their second morning. */
export function youngWorlds(): World[] {
  young ??= Object.entries(FIRST_WORLDS).map(([id, names]) => livedInWorld(id, ...names))
  return structuredClone(young)
}

export const OPENING_DAY = 30

/** Its name, its day and its locals, without a past. */
export const worldToCome = (id: string): World => settledWorld(id, ...FIRST_WORLDS[id]!, OPENING_DAY).world

/**
 * On its thirtieth morning. That takes seconds, so a process of its own does it while this one serves the first page.
 * Null when it was stopped.
 */
export function worldWithPast(id: string, signal: AbortSignal): Promise<World | null> {
  const child = fork(new URL('past-process.ts', import.meta.url), [id], { execArgv: ['--import', 'tsx'], signal })
  return new Promise((resolve, reject) => {
    const ended = (why: unknown) => (signal.aborted ? resolve(null) : reject(new Error(`${id} has no past: ${why}`)))
    child.once('message', (world: World) => resolve(signal.aborted ? null : world))
    child.on('error', ended).once('close', ended)
  })
}
