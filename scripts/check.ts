import { CHECKS, runStep, sumUp } from './steps'

const outcomes = await Promise.all(CHECKS.map((step) => runStep(step)))
process.exitCode = sumUp(outcomes)
