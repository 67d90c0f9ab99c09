import { spawn } from 'node:child_process'

export interface Step {
  name: string
  command: string // searched for in node_modules/.bin first
  args: string[]
}

export interface Outcome {
  name: string
  passed: boolean
}

const path = `node_modules/.bin${process.platform === 'win32' ? ';' : ':'}${process.env.PATH}`

/** Runs one step. With `live`, prints its output at once; otherwise at the end, and only if the step has failed. */
export function runStep({ name, command, args }: Step, live = false): Promise<Outcome> {
  const started = performance.now()
  return new Promise((resolve) => {
    let output = ''
    const child = spawn(command, args, {
      env: { ...process.env, PATH: path },
      stdio: ['ignore', live ? 'inherit' : 'pipe', live ? 'inherit' : 'pipe'],
      shell: process.platform === 'win32',
    })
    child.stdout?.on('data', (text) => (output += text))
    child.stderr?.on('data', (text) => (output += text))
    child.on('error', (error) => (output += error.message))
    child.on('close', (status) => {
      const passed = status === 0
      const seconds = ((performance.now() - started) / 1000).toFixed(1)
      console.log(`${passed ? '✓' : '✗'} ${name} (${seconds} s)`)
      if (!passed && output) console.log(output.trimEnd())
      resolve({ name, passed })
    })
  })
}

/** Prints which steps have failed, and returns the exit status. */
export function sumUp(outcomes: Outcome[]): number {
  const broken = outcomes.filter(({ passed }) => !passed).map(({ name }) => name)
  console.log(broken.length ? `\nFailed: ${broken.join(', ')}` : '\nAll steps have passed.')
  return broken.length ? 1 : 0
}

export const CHECKS: Step[] = [
  { name: 'types', command: 'vue-tsc', args: ['--noEmit'] },
  { name: 'lint, layers and import cycles', command: 'oxlint', args: ['--deny-warnings'] },
  { name: 'templates', command: 'eslint', args: ['src', 'dev', '--no-error-on-unmatched-pattern', '--max-warnings=0'] },
  { name: 'oldest browsers', command: 'vitest', args: ['run', '--project=unit-node', 'scripts/oldest-browsers'] },
  { name: 'format', command: 'prettier', args: ['--check', '--log-level=warn', '.'] },
]
