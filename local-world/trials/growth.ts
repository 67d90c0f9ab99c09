/** Measures how fast a city starts and saves, and whether its file and memory stop growing. */
import { fork } from 'node:child_process'
import { once } from 'node:events'
import type { Figure } from '../../scripts/bench'

export interface Weights {
  openMs: number // until the city answers requests
  pastMs: number // until the past of all its worlds is simulated
  saveMs: number // duration of a request that makes the city save its whole file
  file: Record<number, number> // bytes, by day
  held: Record<number, number>
}

const MB = 2 ** 20

export async function growth(file: string): Promise<Figure[]> {
  const child = fork(new URL('growing-old.ts', import.meta.url), [file], {
    execArgv: ['--import', 'tsx', '--expose-gc'],
  })
  const [weights]: (Weights | undefined)[] = await Promise.race([
    once(child, 'message'),
    once(child, 'close').then(() => []),
  ])
  if (!weights) throw new Error('The city ended before day 120')
  const bounded = (name: string, { 75: before = 0, 120: after = 0 }: Record<number, number>): Figure => ({
    name: `city: ${name} after 120 days, compared with 75`,
    value: after / MB,
    unit: 'MB',
    ratio: after / before,
    limit: 1.1,
  })
  return [
    { name: 'city: starts to answer after', value: weights.openMs, unit: 'ms' },
    { name: 'city: its past is simulated after', value: weights.pastMs, unit: 'ms' },
    { name: 'city: file with its simulated past', value: weights.file[0]! / MB, unit: 'MB' },
    bounded('file', weights.file),
    bounded('memory', weights.held),
    { name: 'city: request that saves the file', value: weights.saveMs, unit: 'ms' },
  ]
}
