/** npm run bench [word]: prints each measured figure with its unit, and its ratio to a reference from the same run. */
import { fork } from 'node:child_process'
import { availableParallelism } from 'node:os'
import { drawPictures } from '../art/draw'
import { builtClient } from '../e2e/bench-client'
import { ownFiles } from './own-files'

export interface Figure {
  name: string
  value: number
  unit: string
  ratio?: number // to a reference from the same run
  limit?: number // the highest allowed ratio; for figures without a ratio, the highest value
}

/** These run first, each alone: drawing uses all cores, and the others need an idle machine. */
const ALONE = ['art/', 'e2e/return', 'e2e/feed']
/** These take longest, so they start first. Otherwise one of them could still run after all others have ended. */
const LONGEST = ['e2e/left-open/', 'local-world/trials/', 'e2e/in-sight', 'dev/scene/', 'e2e/live-world']
const PATIENCE = 600_000 // ms for one file; enough for a busy machine

/** Runs a file in its own process, so that its city can answer while others compute. Returns null if it failed. */
const measure = (file: string): Promise<Figure[] | null> =>
  new Promise((resolve) => {
    const child = fork(new URL('bench-file.ts', import.meta.url), [file], {
      execArgv: ['--import', 'tsx'],
      timeout: PATIENCE,
    })
    let figures: Figure[] | null = null
    child.on('message', (measured: Figure[]) => (figures = measured))
    child.on('close', () => resolve(figures))
  })

function print({ name, value, unit, ratio, limit }: Figure): void {
  const late = limit !== undefined && (ratio ?? value) > limit
  if (late) process.exitCode = 1
  const reference = ratio === undefined ? '-' : `×${ratio.toFixed(2)}`
  const line = [name, Number(value.toPrecision(3)), unit, reference, late ? `above ${limit}` : '']
  console.log(line.join('\t').trimEnd())
}

async function measureInTurn(files: string[]): Promise<void> {
  for (let file = files.shift(); file; file = files.shift()) {
    const figures = await measure(file)
    figures?.forEach(print)
    if (figures) continue
    process.exitCode = 1
    console.log(`${file}\tfailed`)
  }
}

function split(files: string[], paths: string[]): [string[], string[]] {
  const isNamed = (file: string) => paths.some((path) => file.startsWith(path))
  return [files.filter(isNamed), files.filter((file) => !isNamed(file))]
}

const word = process.argv[2] ?? ''
const files = ownFiles('.bench.ts', word)
if (!files.length) {
  console.error(`No benchmark has "${word}" in its path.`)
  process.exit(1)
}
await drawPictures()
if (files.some((file) => file.startsWith('e2e/'))) process.env.BUILT_CLIENT = await builtClient()
const [alone, others] = split(files, ALONE)
await measureInTurn(alone)
// These mostly wait, so they run in parallel. Ratios stay valid, because the load slows figure and reference alike.
const lanes = Math.max(1, Math.floor(availableParallelism() * 0.65))
const waiting = split(others, LONGEST).flat()
await Promise.all(Array.from({ length: lanes }, () => measureInTurn(waiting)))
