/** The animals of one pen: they rest, walk a few steps, and rest again. */
import type { ScenePenState } from '@/game/core/world/records'
import { distance, firstGood, randomBetween, stepTowards } from '../actor/movement-arithmetic'
import type { MapPoint, MapRect } from '../map/map-data'
import type { BaseScene } from '../scenes/base-scene'
import { directionOf } from '../walk/direction'
import { livestockMotion } from './crops-and-livestock'
import { createRanchSprite, hasPicture, moveRanchSprite, playRanchAnim, type RanchSprite } from './farm-animal-sprite'
import { penPathClear, penSlotPosition } from './pen-rules'

/**
 * An animal walks while it has a target and rests while that is null. `restMs` runs down only
 * during a rest.
 */
interface PenAnimal extends RanchSprite {
  target: MapPoint | null
  restMs: number
}

export interface Pen {
  scene: BaseScene
  area: MapRect
  animals: Map<string, PenAnimal>
}

/**
 * After a long pause between frames, such as 3000 ms in a hidden tab, animals move on by 100 ms
 * instead of leaping.
 */
const LONGEST_FRAME_MS = 100

const penRestMs = () => randomBetween(2000, 5000)

/** Adds and removes animals; those that stay keep their place. Returns false if some still lack their picture. */
export function updatePen({ scene, area, animals }: Pen, state: ScenePenState): boolean {
  const { livestock } = state
  // Thrown before any animal changes, so the pen goes on showing the previous ones.
  if (state.heads !== state.animals.length) throw new Error('Farm animal count does not match projection')
  // A pen that isn't built or has no livestock counts as empty: its sprites are removed below, and
  // the result is true.
  const present = state.construction === 'built' && livestock ? state.animals.map((one) => ({ ...one, livestock })) : []
  const shown = present.filter((animal) => hasPicture(scene, animal))
  for (const [id, { sprite }] of animals) {
    if (shown.some(({ animal_id }) => animal_id === id)) continue
    sprite.destroy()
    animals.delete(id)
  }
  for (const { slot, ...animal } of shown) {
    const known = animals.get(animal.animal_id)
    if (known) {
      // Takes over the new record but leaves position, target and rest alone. The slot matters
      // only for an animal that is new here.
      known.animal = animal
      playRanchAnim(known, known.target ? 'walk' : 'idle')
    } else {
      const point = penSlotPosition(area, animal.livestock, slot)
      const ranch = createRanchSprite(scene, animal, point, slot % 2 === 0 ? 'right' : 'left')
      // The random rest keeps new animals from setting off in step.
      animals.set(animal.animal_id, { ...ranch, target: null, restMs: penRestMs() })
    }
  }
  return shown.length === present.length
}

export function advancePen(pen: Pen, deltaMs: number): void {
  const ms = Math.min(deltaMs, LONGEST_FRAME_MS)
  for (const one of pen.animals.values()) {
    // While hidden, an animal neither walks nor uses up its rest. Once shown again, it rests
    // first.
    if (!one.sprite.visible) {
      if (one.target) rest(one) // the animal is hidden because a resident is leading it away
    } else if (one.target) {
      // The speed is in px per second: at 20, a frame of 50 ms moves the animal by 1 px.
      const next = stepTowards(one.at, one.target, (livestockMotion[one.animal.livestock].speed * ms) / 1000)
      moveRanchSprite(one, next)
      // Compares objects, not coordinates: arrival means that `stepTowards` returned the target
      // itself.
      if (next === one.target) rest(one)
    } else {
      one.restMs -= ms
      if (one.restMs <= 0) setOff(pen, one)
    }
  }
}

function rest(one: PenAnimal): void {
  one.target = null
  one.restMs = penRestMs()
  playRanchAnim(one, 'idle')
}

function setOff({ scene, area, animals }: Pen, one: PenAnimal): void {
  const from = one.at
  const { clearance } = livestockMotion[one.animal.livestock]
  const others = [...animals.values()].filter((other) => other !== one && other.sprite.visible)
  function nearby(): MapPoint {
    const [angle, length] = [randomBetween(0, 2 * Math.PI), randomBetween(24, 64)]
    return { x: from.x + Math.cos(angle) * length, y: from.y + Math.sin(angle) * length }
  }
  // Keeps two clearances from where the others stand and from where they are going, so two animals
  // don't pick the same spot. The way there is checked only against the pen and the ground.
  const isFree = (point: MapPoint) =>
    others.every(({ at, target }) => [at, target ?? at].every((taken) => distance(taken, point) >= 2 * clearance)) &&
    penPathClear(from, point, area, clearance, scene.pathfinder.ground)

  // Set before the search, so that an animal that finds no free point waits another 2 to 5 seconds
  // instead of searching again in each frame.
  one.restMs = penRestMs()
  one.target = firstGood(12, nearby, isFree)
  if (one.target) playRanchAnim(one, 'walk', directionOf(one.target.x - from.x, one.target.y - from.y))
}
