import { CHECKS, runStep } from './steps'

const outcomes = await Promise.all(CHECKS.map((step) => runStep(step)))
process.exitCode = outcomes.every(({ passed }) => passed) ? 0 : 1
