/*
 * Checks which room a spawn point is assigned to and which maps the parser refuses. The expected
 * messages are compared as substrings, so their Chinese wording has to change together with the
 * parser's.
 */
import { expect, test } from 'vitest'
import type { InteractionPoint } from './map-data'
import { parseInteractionPoints } from './map-points'

const rooms: InteractionPoint[] = [
  { class: 'room', name: 'main', x: 0, y: 0, width: 100, height: 100 },
  { class: 'room', name: 'bedroom_01', x: 100, y: 0, width: 100, height: 100 },
]
const spawns = (...xs: number[]) => xs.map((x): InteractionPoint => ({ class: 'spawn', x, y: 50 }))

test('a spawn point on the edge between two rooms belongs to the room on the right', () => {
  // Spawns stand before the rooms here, and the right one before the left, so list order must not
  // matter. `main` covers x from 0 to just under 100; x = 100 already lies in `bedroom_01`.
  const { spawnPoints } = parseInteractionPoints('flat', [...spawns(100, 99), ...rooms])
  expect([spawnPoints.get('main')?.x, spawnPoints.get('bedroom_01')?.x]).toEqual([99, 100])
})

test.each<[string, InteractionPoint[]]>([
  ['flat 没有房间分区却有 2 个 spawn', spawns(1, 2)],
  ['flat 房间 bedroom_01 有多个 spawn', [...rooms, ...spawns(1, 101, 102)]],
  ['flat 房间 bedroom_01 缺少 spawn', [...rooms, ...spawns(1)]],
  ['flat.stool sit_variant 非法: squat', [{ class: 'pose', name: 'stool', x: 0, y: 0, sit_variant: 'squat' }]],
])('an invalid map is rejected with the error "%s"', (message, points) => {
  expect(() => parseInteractionPoints('flat', points)).toThrow(`[BaseScene] ${message}`)
})
