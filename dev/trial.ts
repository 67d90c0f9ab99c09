/**
 * npm run trial -- [faults] [first seed]: the live world under random faults.
 * npm run trial -- sent [mishaps] [first seed]: every request that changes something, on a bad connection.
 * npm run trial -- pages [mishaps] [seed]: every screen in a browser, each time with one of its requests going wrong.
 * Without a number, `pages` tries all mishaps, otherwise that many at random.
 * What a trial inflicts is a fault or a mishap; what it finds is a defect.
 * The first two run in several processes. VERBOSE=1 shows the client's warnings. ONLY=payment sends only payments,
 * ONLY=map.city,phone.news opens only these screens.
 */
import { availableParallelism } from 'node:os'
import { runStep } from '../scripts/steps'
import { FAULTS_PER_SEED } from './fault-trial/seeded-chance'
import { WISHES_PER_SEED } from './sent-trial/wishes-per-seed'

const TRIALS = {
  live: () => trySeeds('dev/fault-trial', FAULTS_PER_SEED, 'faults'),
  sent: () => trySeeds('dev/sent-trial', WISHES_PER_SEED, 'mishaps'),
  pages: tryPages,
}

const given = process.argv.slice(2)
const trial = given[0] === 'sent' || given[0] === 'pages' ? given[0] : 'live'
const numbers = trial === 'live' ? given : given.slice(1)
if (numbers.length > 2 || !numbers.every((text) => /^[1-9]\d{0,8}$/.test(text))) {
  console.error(
    'Usage: npm run trial -- [sent | pages] [how many] [first seed], both whole numbers from 1 to 999999999',
  )
  process.exit(2)
}

async function trySeeds(folder: string, perSeed: number, word: string): Promise<boolean> {
  const [wanted = 10_000, firstSeed = 1] = numbers.map(Number)
  const seeds = Math.ceil(wanted / perSeed)
  const share = Math.ceil(seeds / availableParallelism())

  const runs = []
  for (let done = 0; done < seeds; done += share) {
    const seed = firstSeed + done
    const count = Math.min(share, seeds - done)
    Object.assign(process.env, { SEED: String(seed), SEEDS: String(count) }) // each step copies them when it starts
    const name = `${count * perSeed} ${word}, seeds ${seed} to ${seed + count - 1}`
    const args = ['run', '--project', 'unit', '--reporter', 'dot', folder]
    runs.push(runStep({ name, command: 'vitest', args }, seeds === 1))
  }
  return (await Promise.all(runs)).every(({ passed }) => passed)
}

/** Runs the browser test `page-trial`, which draws and builds what it needs, and uses all cores by itself. */
async function tryPages(): Promise<boolean> {
  const [mishaps = 'Infinity', seed = '1'] = numbers
  Object.assign(process.env, { MISHAPS: mishaps, SEED: seed })
  return (await runStep({ name: 'pages', command: 'npm', args: ['test', '--', 'page-trial'] }, true)).passed
}

process.exitCode = (await TRIALS[trial]()) ? 0 : 1
