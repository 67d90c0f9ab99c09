import { expect, test } from 'vitest'
import { createMapTextureRecycler } from './map-textures'

/** Visits maps with one texture each, whose `sizes` are in MiB. Returns which textures are still held. */
function visit(sizes: Record<string, number>, displayed: string[] = []): string[] {
  const held = new Map<string, number>()
  const textures = {
    exists: (key: string) => held.has(key),
    get: (key: string) => ({ source: [{ width: 512, height: 512 * held.get(key)! }] }),
    remove: (key: string) => held.delete(key),
  }
  const sweep = createMapTextureRecycler()
  for (const [visited, size] of Object.entries(sizes)) {
    held.set(visited, size)
    const maps = Object.keys(sizes).map((key) => ({ assetKey: key, textureKeys: [key], isInUse: key === visited }))
    sweep(textures, maps, new Set(displayed))
  }
  return [...held.keys()]
}

test.each([
  ['textures of the current map do not count towards the memory limit', { a: 16, here: 40 }, [], ['a', 'here']],
  [
    'if the textures of a map exceed the memory limit, they are freed, and those of all maps visited before it',
    { a: 3, b: 8, c: 10, here: 1 },
    [],
    ['c', 'here'],
  ],
  ['textures that are still on the screen are kept', { a: 20, b: 2, here: 1 }, ['a'], ['a', 'b', 'here']],
])('%s', (_, sizes, displayed, held) => {
  expect(visit(sizes, displayed)).toEqual(held)
})
