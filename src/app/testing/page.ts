/** Adds what the simulated page lacks, and undoes each test file's changes for the next one in the same process. */
import { PerformanceResourceTiming } from 'node:perf_hooks'
import { MessageChannel } from 'node:worker_threads'
import { afterAll, afterEach, vi } from 'vitest'

Object.assign(globalThis, { MessageChannel, PerformanceResourceTiming }) // browsers have them

/** The test files of one process share these prototypes, so that a change to them would reach the next file. */
const classes = Object.values(Object.getOwnPropertyDescriptors(globalThis)).flatMap(({ value }) =>
  typeof value === 'function' && value.prototype ? [value.prototype] : [],
)
const asFound = new Map(classes.map((prototype) => [prototype, Object.getOwnPropertyDescriptors(prototype)]))

afterEach(() => sessionStorage?.clear()) // each test opens a tab of its own

afterAll(() => {
  vi.unstubAllEnvs()
  for (const [prototype, properties] of asFound) {
    for (const name of Reflect.ownKeys(prototype)) if (!(name in properties)) Reflect.deleteProperty(prototype, name)
    Object.defineProperties(prototype, properties)
  }
})
