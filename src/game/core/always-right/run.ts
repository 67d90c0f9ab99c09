/**
 * npm run trial -- [faults] [seed]: the test of this folder, for as many faults as asked for. With VERBOSE=1 the
 * client's warnings are shown.
 */
import { runStep } from '../../../../scripts/steps'

const [, , faults = '10000', seed = '1'] = process.argv
Object.assign(process.env, { FAULTS: faults, SEED: seed })
const args = ['run', '--project', 'unit', '--reporter', 'dot', 'src/game/core/always-right']
const { passed } = await runStep({ name: `${faults} faults from seed ${seed}`, command: 'vitest', args }, true)
process.exitCode = passed ? 0 : 1
