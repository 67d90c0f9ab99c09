/**
 * npm run trial -- [faults] [seed]: the test of this folder, for as many faults as asked for, in several processes.
 * With VERBOSE=1 the client's warnings are shown.
 */
import { availableParallelism } from 'node:os'
import { runStep } from '../../scripts/steps'
import { FAULTS_IN_A_LIFE } from './seeded-chance'

const [faults = 10_000, firstSeed = 1] = process.argv.slice(2).map(Number)
const lives = Math.ceil(faults / FAULTS_IN_A_LIFE)
const share = Math.ceil(lives / Math.ceil(availableParallelism() / 2))

const runs = []
for (let done = 0; done < lives; done += share) {
  const seed = firstSeed + done
  const count = Math.min(share, lives - done)
  Object.assign(process.env, { SEED: String(seed), LIVES: String(count) }) // a step takes them along as it starts
  const name = `${count * FAULTS_IN_A_LIFE} faults, seeds ${seed} to ${seed + count - 1}`
  const args = ['run', '--project', 'unit', '--reporter', 'dot', 'dev/fault-trial']
  runs.push(runStep({ name, command: 'vitest', args }, lives === 1))
}
process.exitCode = (await Promise.all(runs)).every(({ passed }) => passed) ? 0 : 1
