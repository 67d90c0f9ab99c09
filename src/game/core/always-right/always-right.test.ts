/*
 * Runs `liveThrough` once for each seed, with files kept in memory and a clock that starts at the
 * same moment in each test. The environment can set the first seed and the number of faults, so a
 * failing seed can be run alone.
 */
import { afterEach, beforeEach, test, vi } from 'vitest'
import { liveThrough } from './trial'

// The city's files, in memory: what it writes survives its restarts.
vi.mock('../../../../local-world/memory-file', () => {
  const files = new Map<string, string>()
  return {
    openMemoryFile(file: string, empty: () => unknown) {
      // Kept as JSON text, so reopening gives a separate copy, as a real file would. Only `close`
      // stores it.
      const kept = files.get(file)
      const memory = kept ? JSON.parse(kept) : empty()
      return { memory, save: async () => {}, close: async () => void files.set(file, JSON.stringify(memory)) }
    },
  }
})

// Its maps may not be drawn yet.
vi.mock('../../../../local-world/life/maps', () => ({ spotsOf: () => [] }))

const FAULTS_EACH = 50
const { SEED = '1', FAULTS = '150' } = process.env
/**
 * 150 faults give seeds 1, 2 and 3 with 50 each. The runs are rounded up: 120 also gives three
 * full runs, but 20 gives one run of 20.
 */
const seeds = Array.from({ length: Math.ceil(Number(FAULTS) / FAULTS_EACH) }, (_, index) => Number(SEED) + index)

beforeEach(() => void vi.useFakeTimers({ now: new Date('2030-04-02T08:00:00Z') }))
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test.each(seeds)('whatever breaks, the copy of the world is right again (seed %i)', { timeout: 120_000 }, (seed) =>
  liveThrough({ seed, faults: Math.min(FAULTS_EACH, Number(FAULTS)) }),
)
