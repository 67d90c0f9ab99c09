import { expect, test, vi } from 'vitest'
import { reportError } from '@/app/telemetry/crash-reports'
import type { FurnitureItem } from '@/game/core/world/records'
import { furnish, type Home } from './home-furniture'
import { solidRects } from './pieces'
import { piece, sampleBundle } from './testing/sample-home'

vi.mock('@/app/telemetry/crash-reports', () => ({ reportError: vi.fn() }))

const picture = piece('picture', 'wall_picture', { x: 30, y: 20 })
const table = piece('table', 'decorative_table', { x: 60, y: 120 })
const lamp = piece('lamp', 'table_lamp', { x: 0, y: -18, supportId: 'table' })
const footprint = (standing: typeof table) => solidRects(standing, { [standing.id]: standing.position })

/** Opens a home in a fake scene, which only keeps track of what is put into it. */
function visit() {
  vi.mocked(reportError).mockClear()
  let furniture: FurnitureItem[] = []
  const groups = new Set<{ x: number; images: unknown[] }>()
  const image = { setOrigin: () => image, setDisplaySize: () => image }
  const setObstacles = vi.fn()
  const missing = new Set<string>() // what isn't loaded: keys of pictures, or "walls"
  const scene = {
    assetKey: 'unit_one_bedroom',
    points: { rooms: new Map() },
    placeOfRoom: () => ({ furniture }),
    setObstacles,
    cache: {
      json: {
        exists: () => !missing.has('walls'),
        get: () => (missing.has('walls') ? undefined : sampleBundle.furniture),
      },
    },
    textures: { exists: (key: string) => !missing.has(key), get: () => ({ has: () => true }) },
    add: {
      image: () => image,
      container(x: number, _y: number, images: unknown[]) {
        const group = { x, images, setDepth: () => group, destroy: (): boolean => groups.delete(group) }
        groups.add(group)
        return group
      },
    },
  }
  const sync = furnish(scene as unknown as Home)
  function tell(...pieces: FurnitureItem[]) {
    furniture = pieces
    sync()
    return [...groups].map(({ x, images }) => `${images.length} at ${x}`)
  }
  return { tell, setObstacles, missing }
}

test('furniture that is moved during a visit is redrawn, and its obstacle moves along', () => {
  const { tell, setObstacles } = visit()
  expect(tell(picture, table, lamp)).toEqual(['1 at 30', '2 at 60'])
  tell(picture, table, lamp)
  expect(setObstacles.mock.calls).toEqual([[footprint(table)]])

  const moved = { ...table, position: { x: 100, y: 120 } }
  expect(tell(picture, moved, lamp)).toEqual(['1 at 30', '2 at 100'])
  expect(setObstacles).toHaveBeenLastCalledWith(footprint(moved))
  expect(tell()).toEqual([])
  expect(setObstacles).toHaveBeenLastCalledWith([])
  expect(reportError).not.toHaveBeenCalled()
})

test('furniture whose images have not loaded is left out, and drawn once they have', () => {
  const { tell, setObstacles, missing } = visit()
  missing.add('furniture:table_lamp.png').add('walls')
  expect(tell(picture, table, lamp)).toEqual(['1 at 60'])
  expect(setObstacles).toHaveBeenLastCalledWith(footprint(table))
  missing.clear()
  expect(tell(picture, table, lamp)).toEqual(['1 at 30', '2 at 60'])
  expect(reportError).not.toHaveBeenCalled()
})

test.each([
  ['of an unknown kind', piece('odd', 'harp', { x: 200, y: 120 })],
  ['of an unknown kind on a table', piece('odd', 'snow_globe', { x: 8, y: -18, supportId: 'table' })],
  ['that hangs beyond the edge of its wall', piece('odd', 'wall_picture', { x: 300, y: 200 })],
  ['whose table is gone', piece('odd', 'table_lamp', { x: 0, y: -18, supportId: 'sold' })],
  ['that needs a table and has none', piece('odd', 'table_lamp', { x: 200, y: 120 })],
])('a piece %s is reported once and left out, and the others stay', (_, odd) => {
  const { tell, setObstacles } = visit()
  tell(odd, picture, table, lamp)
  expect(tell(odd, picture, table, lamp)).toEqual(['1 at 30', '2 at 60'])
  expect(setObstacles).toHaveBeenLastCalledWith(footprint(table))
  expect(reportError).toHaveBeenCalledOnce()
})
