/** Seats and beds look different while somebody is in them. The scene hears of changes only. */
import type { SceneActor } from './scene-actor'

export interface HeldObjects {
  seat: string | null // a pose
  bed: { base: string; slot: 'left' | 'right' } | null // a swappable object
  blanket: string | null // a sleep overlay
}

/** What is not named is given back. What the scene refuses is not held. */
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
