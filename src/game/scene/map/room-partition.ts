/** The rooms of a map: rectangles by name. A map without rooms counts as a single room, `main`. */
import type { InteractionPoint, MapPoint, MapRect } from './map-data'

// Repeats the constant of scene-registry.ts, which needs a browser. The programs in art/ run this file without one.
export const mainRoomId = 'main'

export type RoomPartition = Map<string, MapRect[]>

export function parseRoomPartition(points: InteractionPoint[]): RoomPartition {
  const rooms: RoomPartition = new Map()
  for (const point of points) {
    if (point.class !== 'room') continue
    const { name, x, y, width, height } = point
    if (!name) throw new Error('[sceneRooms] room 对象缺少 name')
    if (![x, y, width, height].every(Number.isFinite) || width <= 0 || height <= 0)
      throw new Error(`[sceneRooms] room ${name} 的矩形不合法`)
    rooms.set(name, [...(rooms.get(name) ?? []), { x, y, width, height }])
  }
  if (rooms.size && !rooms.has(mainRoomId)) throw new Error('[sceneRooms] 房间分区必须包含 main（入户门所在的公共区）')
  return rooms
}

const holds = (rect: MapRect, x: number, y: number) =>
  x >= rect.x && x < rect.x + rect.width && y >= rect.y && y < rect.y + rect.height

export function roomAtPoint(rooms: RoomPartition, x: number, y: number): string {
  if (!rooms.size) return mainRoomId
  const found = [...rooms].filter(([, rects]) => rects.some((rect) => holds(rect, x, y)))
  if (found.length !== 1) throw new Error(`[sceneRooms] 坐标 (${x}, ${y}) 落在 ${found.length} 个房间里`)
  return found[0]![0]
}

/** Returns the room one pixel above the point, because an object's lower edge may already lie in the next room. */
export const roomOfFootPoint = (rooms: RoomPartition, { x, y }: MapPoint): string => roomAtPoint(rooms, x, y - 1)

export const roomQualifiedName = (room: string, name: string): string =>
  room === mainRoomId ? name : `${room}.${name}`
