/*
 * Queues the farm's images under the texture keys by which the sprites and tiles look them up,
 * with the frame sizes taken from the shared tables. It only fills the loader's queue: outside a
 * scene's preload step, the caller has to start the loader.
 */
import type Phaser from 'phaser'
import { assetAddress } from '@/game/sprites/asset-images'
import type { FrameSize } from '@/game/sprites/engine-textures'
import {
  cropFrame,
  crops,
  cropTextureKey,
  farmCellSize,
  fieldTextureKeys,
  grainTextureKey,
  ranchAnimalSprites,
  ranchTextureKey,
} from './crops-and-livestock'

const square = (size: number): FrameSize => ({ frameWidth: size, frameHeight: size })

/** Queues whatever the engine still lacks of animals, crops and soil. */
export function preloadFarm({ load, textures }: Phaser.Scene): void {
  function queue(key: string, file: string, frame?: FrameSize): void {
    // Textures are shared by the whole game, so a later scene queues only what is absent.
    if (textures.exists(key)) return
    // A sheet is cut into numbered frames, which animations and tiles refer to; the grain is one
    // whole picture.
    if (frame) load.spritesheet(key, assetAddress(file), frame)
    else load.image(key, assetAddress(file))
  }
  // For example, `pig_young` becomes the key `ranch_pig_young` with frames of 64 by 64 px.
  for (const [sheet, { size }] of Object.entries(ranchAnimalSprites))
    queue(ranchTextureKey(sheet), `farm/ranch/${sheet}.png`, square(size))
  queue(grainTextureKey, 'farm/ranch/grain.png')
  for (const crop of crops) queue(cropTextureKey(crop), `farm_crops/${crop}.png`, cropFrame)
  for (const [kind, key] of Object.entries(fieldTextureKeys))
    queue(key, `maps/farm/field_${kind}.png`, square(farmCellSize))
}
