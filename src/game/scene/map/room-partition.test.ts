/*
 * Covers the edges of rooms, the fallback for a map without rooms, and the errors for invalid
 * partitions.
 */
import { expect, test } from 'vitest'
import type { InteractionPoint } from './map-data'
import { parseRoomPartition, roomAtPoint, roomOfFootPoint } from './room-partition'

const room = (name: string, x: number, width = 100): InteractionPoint => ({
  class: 'room',
  name,
  x,
  y: 0,
  width,
  height: 50,
})

test('a room includes its left and top edges, and objects that stand on its bottom edge', () => {
  // Two entries named `main` form one room of two rectangles, with the bedroom between them.
  const rooms = parseRoomPartition([room('main', 0), room('bedroom_01', 100), room('main', 200)])
  expect([99.5, 100, 200].map((x) => roomAtPoint(rooms, x, 0))).toEqual(['main', 'bedroom_01', 'main'])
  // Rooms are 50 high, so y = 50 is already outside. The foot point is looked up at y = 49, which
  // is still inside.
  expect(roomOfFootPoint(rooms, { x: 150, y: 50 })).toBe('bedroom_01')
  expect(() => roomAtPoint(rooms, 150, 50)).toThrow('[sceneRooms] 坐标 (150, 50) 落在 0 个房间里')
})

test('in a map without rooms, every point belongs to the main room', () => {
  expect(roomAtPoint(parseRoomPartition([]), 5, 5)).toBe('main')
})

test.each<[string, InteractionPoint[]]>([
  ['[sceneRooms] room 对象缺少 name', [room('', 0)]],
  ['[sceneRooms] room main 的矩形不合法', [room('main', 0, 0)]],
  ['[sceneRooms] 房间分区必须包含 main（入户门所在的公共区）', [room('bedroom_01', 0)]],
  ['[sceneRooms] 坐标 (1, 1) 落在 2 个房间里', [room('main', 0), room('bedroom_01', 0)]],
])('invalid rooms are rejected with the error "%s"', (message, points) => {
  // Both calls belong in the callback: the first three cases fail while parsing, the last one at
  // the lookup.
  expect(() => roomAtPoint(parseRoomPartition(points), 1, 1)).toThrow(message)
})
