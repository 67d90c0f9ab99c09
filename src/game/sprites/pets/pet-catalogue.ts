/** The animations and picture files of the cats and the farm's dog, in the folder `public/assets/characters/pets`. */
import { allRound, type AnimationEntry } from '../animations/city-animations'

export const petFrameSize = 64
export const petSheetColumns = 24

export const catVariants = [
  'angel',
  'balu',
  'balu_both_eyes',
  'hugo',
  'kira',
  'kitkat',
  'rengy',
  'roxy',
  'snacks',
  'summer',
  'truffle',
  'truffle_no_cap',
] as const

export type CatVariant = (typeof catVariants)[number]

export const catFile = (variant: CatVariant) => `cat_${variant}.png`
export const catPortraitFile = (variant: CatVariant) => `cat_${variant}_portrait.png`

/** A cat's feet are 48 pixels below the top of its 64-pixel frame; a dog's are at the bottom. */
export const catOriginY = 0.75

export const catAnims = {
  idle: allRound({ row: 0, frames: 6, rate: 4 }),
  walk: allRound({ row: 1, frames: 6, rate: 8 }),
  eat_drink: allRound({ row: 2, frames: 6, rate: 4 }),
  sleep: { down: { row: 3, frames: 8, rate: 4 } },
  sit: { down: { row: 4, frames: 8, rate: 4 } },
} satisfies Record<string, AnimationEntry>

export const dogFile = 'dog_basenji_brown_64x64.png' // the only breed

export const dogAnims = {
  idle: allRound({ row: 0, frames: 6, rate: 4 }),
  walk: allRound({ row: 1, frames: 6, rate: 8 }),
  run: allRound({ row: 2, frames: 6, rate: 10 }),
  eat_drink: allRound({ row: 3, frames: 6, rate: 5 }),
  bark: allRound({ row: 4, frames: 3, rate: 7 }),
  happy: { front: { row: 5, frames: 6, rate: 6 } },
  sleep: { curl: { row: 6, frames: 8, rate: 3 } },
} satisfies Record<string, AnimationEntry>
