import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { deeds } from '@/app/sending/deed'
import { runSentTrial } from './trial'
import { WISHES } from './wishes'

// The city keeps its state in memory and writes no file.
vi.mock('../../local-world/memory-file', () => ({
  openMemoryFile: (_file: string, empty: () => unknown) => ({
    memory: empty(),
    save: async () => {},
    close: async () => {},
  }),
}))

// The trial needs the homes' maps, but no spots, because nobody walks.
vi.mock('../../local-world/ground/maps', () => ({
  spotsOf: () => [],
  mapFile: (map: string, file: string) => `public/assets/maps/${map}/${file}`,
}))

// Hashing passwords for real would take longer than all the rest.
vi.mock('../../local-world/ground/secrets', async (original) => ({
  ...(await original<typeof import('../../local-world/ground/secrets')>()),
  hashPassword: async (password: string) => ({ salt: '', hash: password }),
  isPassword: async (password: string, kept?: { hash: string } | null) => kept?.hash === password,
}))

const { SEED = '1', SEEDS = '1', ONLY, VERBOSE } = process.env
const seeds = Array.from({ length: Number(SEEDS) }, (_, index) => Number(SEED) + index)

beforeEach(() => {
  if (!VERBOSE) for (const level of ['warn', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {})
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

test('the list of requests for the trial with random faults contains every request that changes data', async () => {
  await Promise.all(
    Object.entries(import.meta.glob('../../src/app/api/*.ts')).map(
      ([file, load]) => file.endsWith('.test.ts') || load(),
    ),
  )
  expect([...deeds.keys()].sort()).toEqual(Object.keys(WISHES).sort())
})

test.each(seeds)(
  'after random faults, the player is told correctly whether each request took effect (seed %i)',
  { timeout: 900_000 },
  (seed) => runSentTrial(seed, ONLY),
)
