/** Checks that every room has one spawn point, and that each point lies in the room that its name says. */
import type { MapPoint } from '@/game/scene/map/map-data'
import { parseRoomPartition, roomAtPoint } from '@/game/scene/map/room-partition'
import { at, pointsOf, type Shipped } from './rule'

export function* rooms(place: Shipped) {
  const partition = parseRoomPartition(place.data.interactions)
  const roomOf = ({ x, y }: MapPoint): string | null => {
    try {
      return roomAtPoint(partition, x, y)
    } catch {
      return null
    }
  }
  const spawns = pointsOf(place, 'spawn')
  for (const room of partition.size ? partition.keys() : ['main']) {
    const count = spawns.filter((spawn) => roomOf(spawn) === room).length
    if (count !== 1) yield `the room ${room} has ${count} spawn points, not one`
  }
  const conditional = place.data.objects.filter(
    (object) =>
      object.requires_appliance ?? object.requires_workstation ?? object.seat_pose ?? object.requires_bed_capacity,
  )
  for (const { file, x, y } of conditional)
    if (!roomOf({ x, y: y - 1 })) yield `${file} at ${at({ x, y })} lies in no room or in several`
  for (const point of pointsOf(place, 'transition', 'doorway', 'target', 'pose')) {
    const room = roomOf(point)
    const claimed = point.name.includes('.') ? point.name.split('.')[0] : 'main'
    if (!room) yield `${point.name} at ${at(point)} lies in no room or in several`
    else if (room !== claimed) yield `${point.name} at ${at(point)} lies in ${room}, not in ${claimed}`
  }
}
