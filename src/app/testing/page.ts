/** Prepares the simulated browser before each test file, and cleans up after it. */
import { PerformanceResourceTiming } from 'node:perf_hooks'
import { MessageChannel } from 'node:worker_threads'
import { afterAll, afterEach, vi } from 'vitest'

Object.assign(globalThis, { MessageChannel, PerformanceResourceTiming }) // the simulated browser lacks them

/** The next test file in this process shares classes such as `Element`, so changes to them are undone below. */
const classes = Object.values(Object.getOwnPropertyDescriptors(globalThis)).flatMap(({ value }) =>
  typeof value === 'function' && value.prototype ? [value.prototype] : [],
)
const asFound = new Map(classes.map((prototype) => [prototype, Object.getOwnPropertyDescriptors(prototype)]))

afterEach(() => sessionStorage?.clear()) // each test starts as in a new tab

afterAll(() => {
  vi.unstubAllEnvs()
  for (const [prototype, properties] of asFound) {
    for (const name of Reflect.ownKeys(prototype)) if (!(name in properties)) Reflect.deleteProperty(prototype, name)
    Object.defineProperties(prototype, properties)
  }
})
