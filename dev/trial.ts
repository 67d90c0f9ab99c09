/**
 * npm run trial -- [faults] [first seed]: the live world, while whatever can break breaks.
 * npm run trial -- sent [mishaps] [first seed]: everything that is sent, on a bad line.
 * Each is the test of its folder, for as many as asked for, in several processes. With VERBOSE=1 the client's warnings are
 * shown; ONLY=payment sends nothing else.
 */
import { availableParallelism } from 'node:os'
import { runStep } from '../scripts/steps'
import { FAULTS_PER_SEED } from './fault-trial/seeded-chance'
import { WISHES_PER_SEED } from './sent-trial/wishes-per-seed'

const given = process.argv.slice(2)
const trial =
  given[0] === 'sent'
    ? { folder: 'dev/sent-trial', perSeed: WISHES_PER_SEED, word: 'mishaps', numbers: given.slice(1) }
    : { folder: 'dev/fault-trial', perSeed: FAULTS_PER_SEED, word: 'faults', numbers: given }
if (trial.numbers.length > 2 || !trial.numbers.every((text) => /^[1-9]\d{0,8}$/.test(text))) {
  console.error('Usage: npm run trial -- [sent] [how many] [first seed], both whole numbers from 1 to 999999999')
  process.exit(2)
}

const [wanted = 10_000, firstSeed = 1] = trial.numbers.map(Number)
const seeds = Math.ceil(wanted / trial.perSeed)
const share = Math.ceil(seeds / availableParallelism())

const runs = []
for (let done = 0; done < seeds; done += share) {
  const seed = firstSeed + done
  const count = Math.min(share, seeds - done)
  Object.assign(process.env, { SEED: String(seed), SEEDS: String(count) }) // a step takes them along as it starts
  const name = `${count * trial.perSeed} ${trial.word}, seeds ${seed} to ${seed + count - 1}`
  const args = ['run', '--project', 'unit', '--reporter', 'dot', trial.folder]
  runs.push(runStep({ name, command: 'vitest', args }, seeds === 1))
}
process.exitCode = (await Promise.all(runs)).every(({ passed }) => passed) ? 0 : 1
