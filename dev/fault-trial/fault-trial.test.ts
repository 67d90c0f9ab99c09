import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { liveThrough } from './trial'

// The city's files, in memory: what it writes survives its restarts.
vi.mock('../../local-world/memory-file', () => {
  let kept = { file: '', text: '' }
  return {
    openMemoryFile(file: string, empty: () => unknown) {
      const memory = kept.file === file ? JSON.parse(kept.text) : empty()
      const close = async () => void (kept = { file, text: JSON.stringify(memory) })
      return { memory, save: async () => {}, close }
    },
  }
})

// A seed means the same life whether the maps are drawn or not.
vi.mock('../../local-world/life/maps', () => ({ spotsOf: () => [], mapFile: () => 'not-drawn' }))

const { SEED = '1', LIVES = '4', VERBOSE } = process.env
const seeds = Array.from({ length: Number(LIVES) }, (_, index) => Number(SEED) + index)

function tidyUp(): void {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
}

function hush(): void {
  if (!VERBOSE) for (const level of ['warn', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {})
}

beforeEach(hush)
afterEach(tidyUp)

test.each(seeds)(
  'whatever breaks, the copy of the world is right again (seed %i)',
  { timeout: 180_000 },
  async (seed) => {
    await liveThrough(seed)
  },
)

test('a seed leads the same life again', { timeout: 180_000 }, async () => {
  const first = await liveThrough(Number(SEED), 20)
  tidyUp()
  hush()
  expect(await liveThrough(Number(SEED), 20)).toEqual(first)
})
