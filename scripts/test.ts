/**
 * npm test: runs all checks and tests, and prints at the end which of them failed.
 * npm test -- <word>: runs only the test files with that word in their path, and a build if one of them needs it.
 */
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { drawPictures } from '../art/draw'
import { findChromium } from './chromium'
import { ownFiles } from './own-files'
import { showDrawing } from './show-drawing'
import { CHECKS, runStep, sumUp, type Outcome, type Step } from './steps'

const word = process.argv[2]
const reports = mkdtempSync(join(tmpdir(), 'client-tests-'))
process.env.YOUNG_WORLDS = join(reports, 'young-worlds') // the first vitest run simulates them, the second reuses them
const outcomes: Outcome[] = []
let passed = 0
let failed = 0

const BUILD: Step = { name: 'production build', command: 'vite', args: ['build', '--logLevel=warn'] }

/** `live` shows the tests as they run. */
async function runTests(name: string, project: string, live: boolean): Promise<void> {
  const report = join(reports, `${name}.json`)
  const args = ['run', ...(word ? [word] : []), '--project', project]
  args.push('--reporter=default', '--reporter=json', `--outputFile=${report}`)
  outcomes.push(await runStep({ name, command: 'vitest', args }, live))
  try {
    const { numPassedTests, numFailedTests } = JSON.parse(readFileSync(report, 'utf8'))
    passed += numPassedTests
    failed += numFailedTests
  } catch {
    // Vitest ended without a report. The step has failed then, and is listed as such.
  }
}

const runUnits = (live: boolean) => runTests('unit and component tests', '!browser', live)

async function runBrowserTests(isBuilt: Promise<Outcome>): Promise<void> {
  const build = await isBuilt
  outcomes.push(build)
  if (build.passed) await runTests('browser tests', 'browser', true)
  else console.log('The browser tests need the build, and were not run.')
}

async function runEverything(): Promise<void> {
  process.env.WITHOUT_PICTURES = 'yes' // only failed tests take a picture: nobody would look at hundreds
  // The check that uses vitest is left out here, because the unit tests include it.
  const checks = CHECKS.filter(({ command }) => command !== 'vitest').map((step) => runStep(step))
  const build = runStep(BUILD)
  await runUnits(false)
  outcomes.push(...(await Promise.all(checks)))
  await runBrowserTests(build) // after all other steps, because browser tests depend on real time
}

async function runOnly(files: string[]): Promise<void> {
  if (!files.length) throw new Error(`No test file has "${word}" in its path.`)
  const inBrowser = files.filter((file) => file.startsWith('e2e/'))
  if (inBrowser.length < files.length) await runUnits(true)
  if (inBrowser.length) await runBrowserTests(runStep(BUILD))
}

try {
  const files = ownFiles('.test.ts', word)
  if (files.some((file) => file.startsWith('e2e/'))) process.env.CHROMIUM ??= findChromium()
  await drawPictures(undefined, showDrawing)
  await (word ? runOnly(files) : runEverything())
} catch (error) {
  console.error(error instanceof Error ? error.message : error)
  outcomes.push({ name: 'preparation', passed: false })
} finally {
  rmSync(reports, { recursive: true, force: true })
}

const status = sumUp(outcomes)
console.log(`${passed} passed, ${failed} failed`)
process.exit(status)
