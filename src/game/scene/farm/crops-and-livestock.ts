/** The farm's crops and animals, and the frames of their sprite sheets. `art/` reads this file to draw them. */
import type { RanchAnimal } from '@/game/core/world/records'
import type { Decoration } from '../scenes/common-pictures'

export const crops: readonly string[] = [
  'vegetable',
  'potato',
  'tomato',
  'chili',
  'garlic',
  'onion',
  'green_onion',
  'cotton',
  'indigo',
  'rice',
  'wheat',
  'soybean',
  'sugarcane',
]
const cropFrame = { frameWidth: 16, frameHeight: 32 }
export const cropTextureKey = (crop: string): string => `farm_crop_${crop}`

/** Each is the picture of a whole plot, with a rim one cell wide. */
export const fieldTextureKeys = { tilled: 'farm_field_tilled', wet: 'farm_field_wet' }
export const farmCellSize = 32

export type RanchSheet = `${RanchAnimal['livestock']}_${RanchAnimal['stage']}`

/** Frames are square. `foot`: px from a frame's top to the animal's feet. */
export const ranchAnimalSprites: Record<RanchSheet, { size: number; foot: number; walkRow: number }> = {
  chicken_young: { size: 32, foot: 30, walkRow: 2 },
  chicken_adult: { size: 32, foot: 30, walkRow: 2 },
  pig_young: { size: 64, foot: 64, walkRow: 2 },
  pig_adult: { size: 64, foot: 54, walkRow: 2 },
  cow_young: { size: 64, foot: 64, walkRow: 2 },
  cow_adult: { size: 96, foot: 74, walkRow: 3 },
}
export const ranchSheetColumns = 24
export const ranchTextureKey = (sheet: string): string => `ranch_${sheet}`
export const grainTextureKey = 'ranch_grain'

const square = (size: number) => ({ frameWidth: size, frameHeight: size })

export const farmPictures: readonly [key: string, Decoration][] = [
  ...Object.entries(ranchAnimalSprites).map(([sheet, { size }]): [string, Decoration] => [
    ranchTextureKey(sheet),
    { file: `farm/ranch/${sheet}.png`, frame: square(size) },
  ]),
  [grainTextureKey, { file: 'farm/ranch/grain.png' }],
  ...crops.map((crop): [string, Decoration] => [
    cropTextureKey(crop),
    { file: `farm_crops/${crop}.png`, frame: cropFrame },
  ]),
  ...Object.entries(fieldTextureKeys).map(([kind, key]): [string, Decoration] => [
    key,
    { file: `maps/farm/field_${kind}.png`, frame: square(farmCellSize) },
  ]),
]

/** speed: px per second; clearance: free px on each side of an animal; slotsInRow: animals in one row of a pen. */
export const livestockMotion = {
  chicken: { speed: 24, clearance: 10, slotsInRow: 4 },
  pig: { speed: 28, clearance: 22, slotsInRow: 2 },
  cow: { speed: 22, clearance: 32, slotsInRow: 1 },
}
