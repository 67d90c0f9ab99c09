/**
 * npm run trial -- [faults] [seed]: the test of this folder, for as many faults as asked for, in several processes.
 * With VERBOSE=1 the client's warnings are shown.
 */
import { availableParallelism } from 'node:os'
import { runStep } from '../../scripts/steps'
import { FAULTS_PER_SEED } from './seeded-chance'

const given = process.argv.slice(2)
if (given.length > 2 || !given.every((text) => /^[1-9]\d{0,8}$/.test(text))) {
  console.error('Usage: npm run trial -- [faults] [first seed], both whole numbers from 1 to 999999999')
  process.exit(2)
}

const [faults = 10_000, firstSeed = 1] = given.map(Number)
const seeds = Math.ceil(faults / FAULTS_PER_SEED)
const share = Math.ceil(seeds / Math.ceil(availableParallelism() / 2))

const runs = []
for (let done = 0; done < seeds; done += share) {
  const seed = firstSeed + done
  const count = Math.min(share, seeds - done)
  Object.assign(process.env, { SEED: String(seed), SEEDS: String(count) }) // a step takes them along as it starts
  const name = `${count * FAULTS_PER_SEED} faults, seeds ${seed} to ${seed + count - 1}`
  const args = ['run', '--project', 'unit', '--reporter', 'dot', 'dev/fault-trial']
  runs.push(runStep({ name, command: 'vitest', args }, seeds === 1))
}
process.exitCode = (await Promise.all(runs)).every(({ passed }) => passed) ? 0 : 1
