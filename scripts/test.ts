/** Everything that must hold before a change lands. Says at the end which steps failed. */
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { drawPictures } from '../art/draw'
import { findChromium } from './chromium'
import { showDrawing } from './progress'
import { CHECKS, runStep, sumUp, type Outcome } from './steps'

const reports = mkdtempSync(join(tmpdir(), 'client-tests-'))
const outcomes: Outcome[] = []
let passed = 0
let failed = 0

async function vitest(project: string, name: string) {
  const report = join(reports, `${project}.json`)
  const args = ['run', '--project', project, '--reporter=default', '--reporter=json', `--outputFile=${report}`]
  outcomes.push(await runStep({ name, command: 'vitest', args }, true))
  try {
    const { numPassedTests, numFailedTests } = JSON.parse(readFileSync(report, 'utf8'))
    passed += numPassedTests
    failed += numFailedTests
  } catch {
    // it ended before it could report; the step itself has failed then
  }
}

try {
  process.env.CHROMIUM = findChromium()
  await drawPictures(undefined, showDrawing)
  outcomes.push(...(await Promise.all(CHECKS.map((step) => runStep(step)))))
  await vitest('unit', 'unit and component tests')
  const build = await runStep({ name: 'production build', command: 'vite', args: ['build', '--logLevel=warn'] })
  outcomes.push(build)
  if (build.passed) await vitest('pages', 'browser tests')
  else console.log('The browser tests need the build, and were not run.')
} catch (error) {
  console.error(error instanceof Error ? error.message : error)
  outcomes.push({ name: 'preparation', passed: false })
} finally {
  rmSync(reports, { recursive: true, force: true })
}

const status = sumUp(outcomes)
console.log(`${passed} passed, ${failed} failed`)
process.exit(status)
