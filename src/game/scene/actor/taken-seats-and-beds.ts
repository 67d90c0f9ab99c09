/** Tells the scene which seats and beds are taken, because they look different then. Reports only changes. */
import type { SceneActor } from './scene-actor'

export interface HeldObjects {
  seat: string | null // the name of a `MapPose`
  bed: { base: string; slot: 'left' | 'right' } | null // base: a map object of class "swappable"
  blanket: string | null // a map object of class "sleep_overlay"
}

/** Takes the given objects and releases all others. If the scene throws, the new object doesn't count as held. */
export function holdObjects(
  actor: SceneActor,
  { seat = null, bed = null, blanket = null }: Partial<HeldObjects>,
): void {
  const { held, scene, actorId } = actor
  if (held.seat !== seat) {
    if (held.seat) scene?.setSeatPoseOccupied(held.seat, actorId, false)
    held.seat = null
    if (seat) scene?.setSeatPoseOccupied(seat, actorId, true)
    held.seat = seat
  }
  if (held.bed?.base !== bed?.base || held.bed?.slot !== bed?.slot) {
    if (held.bed) scene?.setSwappableSleep(held.bed.base, held.bed.slot, false)
    held.bed = null
    if (bed) scene?.setSwappableSleep(bed.base, bed.slot, true)
    held.bed = bed
  }
  if (held.blanket !== blanket) {
    if (held.blanket) scene?.setSleepOverlay(held.blanket, actorId, false)
    held.blanket = null
    if (blanket) scene?.setSleepOverlay(blanket, actorId, true)
    held.blanket = blanket
  }
}
