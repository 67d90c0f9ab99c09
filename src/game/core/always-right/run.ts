/**
 * node scripts/run.mjs src/game/core/always-right/run.ts [faults] [seed]: the same as the test of this folder, for as
 * many faults as asked for. To see one life again, give 50 and its seed.
 */
import { runStep } from '../../../../scripts/steps'

const [, , faults = '10000', seed = '1'] = process.argv
Object.assign(process.env, { FAULTS: faults, SEED: seed })
const args = ['run', '--project', 'unit', '--reporter', 'dot', 'src/game/core/always-right']
const { passed } = await runStep({ name: `${faults} faults from seed ${seed}`, command: 'vitest', args }, true)
process.exitCode = passed ? 0 : 1
