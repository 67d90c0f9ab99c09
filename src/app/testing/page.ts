/** What browsers have, and the tests' page lacks. */
import { PerformanceResourceTiming } from 'node:perf_hooks'
import { MessageChannel } from 'node:worker_threads'

Object.assign(globalThis, { MessageChannel, PerformanceResourceTiming })
