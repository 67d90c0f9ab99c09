/** Decides whether a map object is shown. That can depend on the place's equipment, and on who uses the object. */
import type { WorldPlace } from '@/game/core/world/records'
import type { MapObject } from '../../map/map-data'
import { mainRoomId, roomOfFootPoint, type RoomPartition } from '../../map/room-partition'

export type Equipment = Pick<WorldPlace, 'installed_appliances' | 'active_workstations' | 'fitout_stage'>

/** For each seat pose or blanket, the ids of the actors that use it; for each double bed, the taken sides. */
type Occupancy = Map<string, Set<string>>

export interface ObjectSituation {
  seats: Occupancy
  overlays: Occupancy
  swaps: Occupancy
  isIdle(name: string): boolean
  equipmentOf(room: string): Equipment | undefined
}

export const sleepVariants = ['', '_sleep_left', '_sleep_right', '_sleep_both']

export function occupy(occupancy: Occupancy, name: string, holder: string, occupied: boolean): void {
  const holders = occupancy.get(name) ?? new Set()
  if (occupied) holders.add(holder)
  else holders.delete(holder)
  if (holders.size) occupancy.set(name, holders)
  else occupancy.delete(name)
}

/**
 * Returns the object's room, if the room's beds, equipment or taken seats decide whether the object is shown. For all
 * other objects, returns `main`, because they may lie outside all rooms.
 */
export function roomOfObject(rooms: RoomPartition, object: MapObject): string {
  const { requires_bed_capacity, requires_appliance, requires_workstation, seat_pose } = object
  const belongs = requires_bed_capacity !== undefined || requires_appliance || requires_workstation || seat_pose
  return belongs ? roomOfFootPoint(rooms, object) : mainRoomId
}

export const isConditional = (object: MapObject): boolean =>
  Boolean(object.requires_appliance || object.requires_workstation || object.seat_pose || object.fitout_stage) ||
  Boolean(object.name && (object.class === 'swappable' || object.class === 'sleep_overlay' || object.hidden_when_idle))

function fitsState({ name, class: kind, hidden_when_idle }: MapObject, situation: ObjectSituation): boolean {
  if (!name) return true
  if (kind === 'sleep_overlay') return situation.overlays.has(name)
  if (kind === 'animated') return !hidden_when_idle || !situation.isIdle(name)
  if (kind !== 'swappable') return true
  const base = name.replace(/_sleep_(left|right|both)$/, '')
  const slots = situation.swaps.get(base)
  return name === base + sleepVariants[(slots?.has('left') ? 1 : 0) + (slots?.has('right') ? 2 : 0)]
}

/** Treats a home as finished until its state is known: otherwise a building site might appear for a moment. */
const fitoutStageOf = (home: Equipment | undefined) => (home?.installed_appliances ? home.fitout_stage : 'finished')

export function isObjectShown(object: MapObject, room: string, situation: ObjectSituation): boolean {
  const { requires_appliance: appliance, requires_workstation: workstation, fitout_stage: stage, seat_pose } = object
  const { installed_appliances, active_workstations } = situation.equipmentOf(room) ?? {}
  if (appliance && !installed_appliances?.some(({ template_id }) => template_id === appliance)) return false
  if (workstation && !active_workstations?.includes(workstation)) return false
  if (stage && stage !== fitoutStageOf(situation.equipmentOf(mainRoomId))) return false
  if (seat_pose && !situation.seats.has(seat_pose)) return false
  return fitsState(object, situation)
}
