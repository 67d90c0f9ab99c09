/** A scene full of residents and animals that walk about, and stop now and then to do something. */
import * as Phaser from 'phaser'
import type { StandingBody } from '@/game/core/playback/beats'
import { sheetDirections, type Direction } from '@/game/sprites/animations/city-animations'
import { appearanceSheetKey, type ActorLook } from '@/game/sprites/looks/actor-look'
import { catVariants } from '@/game/sprites/pets/pet-catalogue'
import { catAnimKey, dogAnimKey } from '@/game/sprites/pets/pets'
import { registerActorTexture } from '@/game/sprites/actor-textures'
import { randomLook } from './random-look'
import { StageScene } from './stage'

const FARM_HANDS = 6
const SPEED = 40 // pixels a second
const STEPS: Record<Direction, [number, number]> = { right: [1, 0], up: [0, -1], left: [-1, 0], down: [0, 1] }

/** Something to do, and the animation that shows it. */
const PASTIMES: [StandingBody, string][] = [
  [{ action: 'idle' }, 'idle_down'],
  [{ action: 'sit' }, 'sit_right'],
  [{ action: 'phone', phone_phase: 'loop' }, 'phone_loop'],
  [{ action: 'read' }, 'read_loop'],
  [{ action: 'workout', workout_kind: 'weights' }, 'lift_loop_down'],
  [{ action: 'workout', workout_kind: 'punching_bag' }, 'punch_left'],
  [{ action: 'work', work_kind: 'singing' }, 'singing_down'],
  [{ action: 'work', work_kind: 'guitar' }, 'guitar_down'],
  [{ action: 'work', work_kind: 'percussion' }, 'percussion_down'],
  [{ action: 'work', work_kind: 'renovation' }, 'renovation_up'],
  [{ action: 'soak' }, 'soak_down'],
]

/**
 * Only the first group grows with `residents`: `everybody(60)` gives 60 residents, 6 farm hands,
 * one cat of each variant and the dog.
 */
export const everybody = (residents: number): ActorLook[] => [
  ...Array.from({ length: residents }, randomLook),
  ...Array.from({ length: FARM_HANDS }, (): ActorLook => ({ ...randomLook(), wardrobe: 'farm' })),
  ...catVariants.map((variant): ActorLook => ({ kind: 'cat', variant })),
  { kind: 'dog' },
]

export class CrowdScene extends StageScene {
  constructor(private readonly first: ActorLook[]) {
    super('crowd')
  }

  create(): Promise<void> {
    return this.welcome(this.first)
  }

  /**
   * Can be called again while the scene runs, to add more actors. It resolves when each newcomer
   * has its texture and has set off, and rejects as soon as one registration fails, though the
   * others carry on.
   */
  async welcome(looks: ActorLook[]): Promise<void> {
    await Promise.all(looks.map((look) => this.arrive(look)))
  }

  private async arrive(look: ActorLook): Promise<void> {
    await registerActorTexture(this, look, { isActive: this.isActive })
    // The scene may have stopped while the texture was loading, and then it must not get new
    // sprites.
    if (!this.isActive()) return
    const { width, height } = this.scale
    this.walk(this.addActor(look, Phaser.Math.Between(20, width - 20), Phaser.Math.Between(70, height - 10)), look)
  }

  /**
   * Walks one straight stretch and hands over to `pause`, whose timer calls `walk` again. This
   * loop keeps each sprite going without any central update.
   */
  private walk(sprite: Phaser.GameObjects.Sprite, look: ActorLook): void {
    const { width, height } = this.scale
    const far = Phaser.Math.Between(30, 80)
    const goal = (name: Direction) => ({ x: sprite.x + STEPS[name][0] * far, y: sprite.y + STEPS[name][1] * far })
    const street = new Phaser.Geom.Rectangle(16, 64, width - 32, height - 64)
    // Drops the directions that would lead off the street. With x = 30 and far = 50, left would
    // end at -20, which is less than 16, so it can't be picked.
    const direction = Phaser.Math.RND.pick(
      sheetDirections.filter((name) => street.contains(goal(name).x, goal(name).y)),
    )
    sprite.play(animationOf(look, 'walk', direction))
    // The time follows from the distance, so that all walk equally fast: 60 pixels at 40 a second
    // take 1500 ms.
    this.tweens.add({
      targets: sprite,
      ...goal(direction),
      duration: (far / SPEED) * 1000,
      // Whoever stands lower on the screen is nearer, and must cover those behind. As y changes
      // during the walk, the depth has to follow it.
      onUpdate: () => sprite.setDepth(sprite.y),
      onComplete: () => void this.pause(sprite, look, direction),
    })
  }

  private async pause(sprite: Phaser.GameObjects.Sprite, look: ActorLook, direction: Direction): Promise<void> {
    // Pets and farm hands just stand, facing the way they walked. Only the other residents get a
    // pastime.
    if ('kind' in look || look.wardrobe === 'farm') sprite.play(animationOf(look, 'idle', direction))
    else {
      const [body, animation] = Phaser.Math.RND.pick(PASTIMES)
      // The pastime may need a sheet that isn't loaded yet, so its animation can be played only
      // after this.
      await registerActorTexture(this, look, { body, priority: 'playback', isActive: this.isActive })
      if (!this.isActive()) return
      sprite.play({ key: `${appearanceSheetKey(look)}_${animation}`, repeat: -1 })
    }
    // The 1 to 5 seconds count from here, after any loading, so a slow sheet doesn't shorten the
    // pastime.
    this.time.delayedCall(Phaser.Math.Between(1000, 5000), () => this.walk(sprite, look))
  }
}

function animationOf(look: ActorLook, action: 'walk' | 'idle', direction: Direction): string {
  const key = appearanceSheetKey(look)
  if ('kind' in look)
    return look.kind === 'cat' ? catAnimKey(key, action, direction) : dogAnimKey(key, action, direction)
  // A farm hand's walk to the left ends in `_farm_walk_left`, another resident's in `_walk_left`.
  return `${key}_${look.wardrobe === 'farm' ? 'farm_' : ''}${action}_${direction}`
}
