/*
 * Creates, moves and animates the sprite of one farm animal. The functions share a `RanchSprite`
 * record, which holds the exact position and direction that the Phaser sprite itself can't keep.
 * The sprite sheet follows from the animal's kind and stage at each call, so a change of stage
 * takes effect the next time an animation is played. Callers check `hasPicture` before they create
 * a sprite.
 */
import type Phaser from 'phaser'
import type { RanchAnimal } from '@/game/core/world/records'
import { sheetDirections } from '@/game/sprites/animations/city-animations'
import { registerAnim } from '@/game/sprites/animations/engine-animations'
import type { Direction, MapPoint } from '../map/map-data'
import type { BaseScene } from '../scenes/base-scene'
import { ranchAnimalSprites, ranchSheetColumns, ranchTextureKey, type RanchSheet } from './crops-and-livestock'

export interface RanchSprite {
  scene: BaseScene
  animal: RanchAnimal
  at: MapPoint // the exact position; the sprite's is rounded to whole screen pixels
  sprite: Phaser.GameObjects.Sprite
  direction: Direction
}

type Gait = 'idle' | 'walk'

const FRAMES = 6
/**
 * The idle row is the same in all sheets, but the walk row is not: it is 3 for an adult cow and 2
 * for the others.
 */
const IDLE_ROW = 1

const sheetOf = ({ livestock, stage }: RanchAnimal): RanchSheet => `${livestock}_${stage}`

/** An animal isn't shown before its picture is loaded. */
export const hasPicture = ({ textures }: BaseScene, animal: RanchAnimal): boolean =>
  textures.exists(ranchTextureKey(sheetOf(animal)))

export function ranchAnimKey(scene: BaseScene, animal: RanchAnimal, gait: Gait, direction: Direction): string {
  const texture = ranchTextureKey(sheetOf(animal))
  const key = `${texture}_${gait}_${direction}`
  // Phaser's animations belong to the whole game, so another scene may have registered this one
  // already.
  if (scene.anims.exists(key)) return key
  const row = gait === 'walk' ? ranchAnimalSprites[sheetOf(animal)].walkRow : IDLE_ROW
  // The directions lie side by side in one row, 6 frames each. Row 2 and the second direction give
  // 2 * 24 + 1 * 6 = 54, so frames 54 to 59.
  const first = row * ranchSheetColumns + sheetDirections.indexOf(direction) * FRAMES
  const frames = Array.from({ length: FRAMES }, (_, i) => first + i)
  registerAnim(scene, key, texture, frames, { rate: gait === 'walk' ? 9 : 5 })
  return key
}

/** Also switches to the adult's sprite sheet if the animal has grown up. */
export function playRanchAnim(ranch: RanchSprite, gait: Gait, direction = ranch.direction): void {
  const { scene, sprite, animal } = ranch
  const { size, foot } = ranchAnimalSprites[sheetOf(animal)]
  ranch.direction = direction
  // With `true`, a call in each frame doesn't restart a running animation. The origin puts the
  // feet on the sprite's position and differs by stage: 64 / 64 for a young pig, 54 / 64 for an
  // adult.
  sprite.play(ranchAnimKey(scene, animal, gait, direction), true).setOrigin(0.5, foot / size)
}

export function moveRanchSprite(ranch: RanchSprite, { x, y }: MapPoint, depthBias = 0): void {
  const { scene, sprite } = ranch
  // Slow steps must start from this unrounded point, or the rounding would add up. Depth also uses
  // the exact y, so animals lower on the map are drawn in front.
  ranch.at = { x, y }
  sprite.setPosition(scene.snapToScreen(x), scene.snapToScreen(y)).setDepth(y + depthBias)
}

export function createRanchSprite(
  scene: BaseScene,
  animal: RanchAnimal,
  point: MapPoint,
  direction: Direction = 'left',
): RanchSprite {
  const ranch = {
    scene,
    animal,
    direction,
    at: point,
    sprite: scene.add.sprite(0, 0, ranchTextureKey(sheetOf(animal))).setName(animal.animal_id),
  }
  // This also replaces `at` with a copy. The point may be the leader's live sprite, and the animal
  // must not share its position.
  moveRanchSprite(ranch, point)
  playRanchAnim(ranch, 'idle')
  return ranch
}
