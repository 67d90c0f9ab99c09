import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { runTrial } from './trial'
import { EVERY_SORT } from './update-sorts'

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

// Leaves the maps out, so that a seed gives the same run whether they have been drawn or not.
vi.mock('../../local-world/ground/maps', () => ({ spotsOf: () => [], mapFile: () => 'not-drawn' }))

// Varies how long walks take. Strangers appear only if they can cross a place before the player's resident leaves it.
vi.mock('../../local-world/life/moving/spots', async (original) => {
  const real = await original<typeof import('../../local-world/life/moving/spots')>()
  const walkingTime: typeof real.walkingTime = (...way) =>
    real.walkingTime(...way) * (0.5 + (JSON.stringify(way.slice(2)).length % 5) / 4)
  return { ...real, walkingTime }
})

// Without maps, the city places no furniture. Here it shows the pieces that the trial has moved, where they were put.
vi.mock('../../local-world/state/home/furniture-placement', async (original) => {
  const real = await original<typeof import('../../local-world/state/home/furniture-placement')>()
  const furnitureIn: typeof real.furnitureIn = (world, flat, place) =>
    real
      .livingIn(world, place === flat ? flat : '')
      .flatMap(({ household }) => household.furniture)
      .flatMap(({ id, template_id, position }) => (position ? [{ id, template_id, position }] : []))
  return { ...real, furnitureIn }
})

const { SEED = '1', SEEDS = '2', VERBOSE } = process.env
const seeds = Array.from({ length: Number(SEEDS) }, (_, index) => Number(SEED) + index)

const LONG_TIMEOUT = { timeout: 900_000 } // a seed takes seconds, so only a trial that hangs should reach this

function tidyUp(): void {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
}

function silenceConsole(): void {
  if (!VERBOSE) for (const level of ['warn', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {})
}

const sent = new Set<string>()

beforeEach(silenceConsole)
afterEach(tidyUp)

test.each(seeds)(
  "after random faults, the client's world state matches the server's again (seed %i)",
  LONG_TIMEOUT,
  async (seed) => {
    for (const sort of (await runTrial(seed)).sent) sent.add(sort)
  },
)

test.runIf(seeds.length > 1)('the runs of all seeds together contain every kind of stream update', () => {
  expect(EVERY_SORT.filter((sort) => !sent.has(sort))).toEqual([])
})

test('the same seed repeats the same run', LONG_TIMEOUT, async () => {
  const first = await runTrial(Number(SEED), 20)
  tidyUp()
  silenceConsole()
  expect(await runTrial(Number(SEED), 20)).toEqual(first)
})
