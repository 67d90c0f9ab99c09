/** The animal that a resident leads from its pen to the butcher's block. Its copy in the pen is hidden meanwhile. */
import type { FarmAnimalCue, StandingBody } from '@/game/core/playback/beats'
import { eachFrame, type Stop } from '../actor/each-frame'
import { distance, stepTowards } from '../actor/movement-arithmetic'
import type { Spot } from '../actor/pose'
import type { SceneActor } from '../actor/scene-actor'
import type { MapPoint } from '../map/map-data'
import type { BaseScene } from '../scenes/base-scene'
import { directionOf } from '../walk/direction'
import type { PathWalker } from '../walk/walker'
import {
  createRanchSprite,
  hasPicture,
  moveRanchSprite,
  playRanchAnim,
  ranchAnimKey,
  type RanchSprite,
} from './farm-animal-sprite'
import { followTrail, steadyDirection } from './trail'

const LED_SPEED = 0.08 // px per ms, while the animal walks onto the butcher's block
const STANDS_AFTER_MS = 180

/** Makes the actor lead the animal that `body` names, or none. An animal without a loaded picture is left out. */
export function syncCompanion(actor: SceneActor, body: StandingBody | null): void {
  const cue = body && 'farm_animal' in body ? body.farm_animal : null
  if (actor.farmAnimalCompanion?.animalId !== cue?.animal.animal_id) {
    actor.farmAnimalCompanion?.destroy()
    actor.farmAnimalCompanion = null
  }
  if (!cue || !actor.scene || !actor.sprite || !hasPicture(actor.scene, cue.animal)) return
  actor.farmAnimalCompanion ??= new FarmAnimalCompanion(actor.scene, actor, actor.sprite, cue)
  actor.farmAnimalCompanion.setCue(cue)
}

export class FarmAnimalCompanion {
  readonly animalId: string
  private readonly ranch: RanchSprite
  private phase: FarmAnimalCue['phase'] | null = null
  private trail: MapPoint[] | null = null // the leader's recent path; null unless the animal follows its leader
  private stopMoving: Stop | null = null

  constructor(
    private readonly scene: BaseScene,
    private readonly actor: SceneActor,
    private readonly leader: MapPoint,
    { animal, phase }: FarmAnimalCue,
  ) {
    this.animalId = animal.animal_id
    // The farm's state may be newer than the playback and no longer contain the animal. It then starts at its leader.
    const inPen = phase === 'follow' ? scene.farm?.penPointOf(this.animalId) : null
    this.ranch = createRanchSprite(scene, animal, inPen ?? leader)
    scene.farm?.setLedAway(this.animalId, true)
  }

  setCue({ phase, at }: FarmAnimalCue): void {
    this.halt()
    this.phase = phase
    this.ranch.sprite.setVisible(phase !== 'meat')
    if (phase !== 'follow') this.trail = null
    if (this.trail) this.follow(this.trail)
    if (phase !== 'wait' && phase !== 'place') return

    const spot = this.scene.anchors.resolveAnchorStaticPoint(at, this.actor.actorId)
    if (!spot) throw new Error('Missing slaughter animal anchor')
    if (phase === 'wait') return this.standAt(spot)
    const approach = this.scene.anchors.resolveAnchorWalkPoint(at, this.actor.actorId)
    if (!approach) throw new Error('Missing slaughter animal approach')
    this.leadOnto(spot, approach)
  }

  /** Brings the animal to its leader, who waits for it. */
  joinLeader(onJoined: () => void, onError: (error: unknown) => void): void {
    if (this.trail) return onJoined()
    const { scene, ranch, leader } = this
    const walker: PathWalker = {
      actorId: this.animalId,
      actionId: 0,
      sprite: ranch.sprite,
      setPosition: (x, y) => moveRanchSprite(ranch, { x, y }),
      animKey: (_gait, direction) => ranchAnimKey(scene, ranch.animal, 'walk', direction),
      updateDecorations: () => (ranch.at = { x: ranch.sprite.x, y: ranch.sprite.y }),
    }
    const arrive = () => {
      this.trail = [ranch.at]
      this.follow(this.trail)
      onJoined()
    }
    this.stopMoving = () => scene.pathfinder.stopWalk(walker)
    scene.pathfinder.findPathAndWalk(walker, leader.x, leader.y, arrive, {
      onError,
      onDirectionChange: (direction) => (ranch.direction = direction),
    })
  }

  halt(): void {
    this.stopMoving?.()
    this.stopMoving = null
    this.stand()
  }

  destroy(): void {
    this.ranch.sprite.destroy()
    this.halt()
    const { scene } = this.actor // null while the scene shuts down
    scene?.farm?.setLedAway(this.animalId, false)
    if (this.phase === 'meat') scene?.setObjectState('butcher_meat', 'idle')
  }

  private stand(): void {
    if (this.ranch.sprite.active) playRanchAnim(this.ranch, 'idle')
  }

  private standAt(spot: Spot): void {
    moveRanchSprite(this.ranch, spot, spot.delta)
    playRanchAnim(this.ranch, 'idle', spot.direction ?? 'left')
  }

  private move(step: (deltaMs: number) => void): void {
    this.stopMoving = eachFrame(this.scene, (_time, delta) => step(delta), { sprite: this.ranch.sprite })
  }

  private leadOnto(spot: Spot, approach: Spot): void {
    const { ranch } = this
    // If the cue is repeated, the animal is there already and doesn't walk back to the approach point.
    const way = distance(ranch.at, spot) < 1 ? [] : [approach, spot]
    this.move((delta) => {
      const [target] = way
      if (!target) {
        this.standAt(spot)
        return this.halt()
      }
      const { x, y } = ranch.at
      if (distance(ranch.at, target) > 0.5) playRanchAnim(ranch, 'walk', directionOf(target.x - x, target.y - y))
      const next = stepTowards(ranch.at, target, delta * LED_SPEED)
      moveRanchSprite(ranch, next, target.delta)
      if (next === target) way.shift()
    })
  }

  private follow(trail: MapPoint[]): void {
    const { ranch } = this
    let turnedAt = ranch.at
    let stillMs = 0
    this.stand()
    this.move((delta) => {
      const next = followTrail(trail, this.leader)
      if (distance(ranch.at, next) <= 0.1) {
        stillMs += delta
        if (stillMs >= STANDS_AFTER_MS) this.stand()
        return
      }
      stillMs = 0
      moveRanchSprite(ranch, next)
      if (distance(turnedAt, next) >= 6) {
        ranch.direction = steadyDirection(next.x - turnedAt.x, next.y - turnedAt.y, ranch.direction)
        turnedAt = next
      }
      playRanchAnim(ranch, 'walk')
    })
  }
}
