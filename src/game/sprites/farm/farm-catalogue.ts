/**
 * The picture files and animations of residents in farm clothes, and of their tools. The programs in `art/` draw these
 * files, and the client combines them into a picture of each resident.
 */
import { allRound, type AnimationSpec, type Direction } from '../animations/city-animations'

export interface FarmStyle {
  style: string
  variants: { variant: string | null; file: string }[]
}

/** In pixels. The file of each layer has 56 columns and 12 rows of frames. */
export const farmSheetWidth = 1792
export const farmSheetHeight = 768

/** Builds a file's name: `hairstyle`, `short` and `brown_light` give Hairstyle_Short_Brown_Light.png. */
const fileOf = (...words: string[]) =>
  `${words
    .join('_')
    .split('_')
    .map((word) => word.charAt(0).toUpperCase() + word.slice(1))
    .join('_')}.png`

const styled = (layer: string, styles: Record<string, string[]>): FarmStyle[] =>
  Object.entries(styles).map(([style, variants]) => ({
    style,
    variants: variants.map((variant) => ({ variant, file: fileOf(layer, style, variant) })),
  }))

const HAIR_COLOURS = [
  'blonde',
  'blonde_ash',
  'blue',
  'brown_ash',
  'brown_dark',
  'brown_hazel',
  'brown_light',
  'gray',
  'orange',
]

/** The layers of a resident's picture. Each layer has its own folder of files in `public/assets/farm_generator`. */
export const farmGeneratorCatalog = {
  bodies: Array.from({ length: 9 }, (_, i) => ({ id: i + 1, file: fileOf('body', String(i + 1)) })),
  eyes: ['blue', 'brown', 'gray', 'green', 'orange'].map((id) => ({ id, file: fileOf('eyes', id) })),
  hairstyles: styled(
    'hairstyle',
    Object.fromEntries(['balding', 'long', 'short', 'tuft', 'unkept'].map((style) => [style, HAIR_COLOURS])),
  ),
  outfits: styled('outfit', {
    braces: ['brown', 'green', 'orange'],
    dungarees: ['black', 'green', 'red', 'violet'],
    laborer: ['blue', 'red', 'violet'],
    vest: ['brown', 'brown_light', 'yellow'],
  }),
  accessories: [
    ...styled('accessory', { bamboo_hat: ['brown', 'brown_dull'] }),
    { style: 'gas_mask', variants: [{ variant: null, file: fileOf('accessory', 'gas_mask') }] },
    ...styled('accessory', { straw_hat: ['black', 'cyan', 'green', 'red', 'violet'] }),
  ],
}

export const farmCharacterAnims = {
  farm_idle: allRound({ row: 1, frames: 6, rate: 4 }),
  farm_walk: allRound({ row: 2, frames: 6, rate: 8 }),
  farm_play: allRound({ row: 3, frames: 9, rate: 8 }),
  farm_harvest: allRound({ row: 3, frames: 9, rate: 10 }),
  farm_pick_up: allRound({ row: 3, frames: 9, rate: 10, repeat: 0 }),
  farm_dig: allRound({ row: 4, frames: 9, rate: 10 }),
  farm_watering: allRound({ row: 5, frames: 14, rate: 10 }),
  farm_chopping: allRound({ row: 6, frames: 10, rate: 10 }),
  farm_fishing_throw: allRound({ row: 7, frames: 9, rate: 10, repeat: 0 }),
  farm_fishing_idle: allRound({ row: 8, frames: 6, rate: 4 }),
  farm_fishing_pull: allRound({ row: 9, frames: 2, rate: 8 }),
  farm_fishing_caught: allRound({ row: 10, frames: 9, rate: 10, repeat: 0 }),
} satisfies Record<string, Record<Direction, AnimationSpec>>

export type FarmAction = keyof typeof farmCharacterAnims

/** The phone animations. Unlike the others, they exist only as seen from the front. */
export const farmPhoneAnims = {
  phone_out: { row: 11, start: 0, frames: 3, rate: 6, repeat: 0 },
  phone_loop: { row: 11, start: 3, frames: 6, rate: 4 },
  phone_away: { row: 11, start: 9, frames: 3, rate: 6, repeat: 0 },
} satisfies Record<string, AnimationSpec>

/** Texture key → its file in the folder `public/assets/farm_generator/Tools`. */
export const farmToolSheets = {
  farm_tool_chopping: 'runtime/farm_chopping.png',
  farm_tool_dig: 'runtime/farm_dig.png',
  farm_tool_watering: 'runtime/farm_watering.png',
  farm_tool_fishing_throw: 'runtime/farm_fishing_throw.png',
  farm_tool_fishing_idle: 'runtime/farm_fishing_idle.png',
  farm_tool_fishing_pull: 'runtime/farm_fishing_pull.png',
  farm_tool_fishing_caught: 'runtime/farm_fishing_caught.png',
}

export type FarmToolTexture = keyof typeof farmToolSheets

/** A tool's sheet has a row for each direction, and a column for each frame of the resident's animation. */
export interface FarmTool {
  texture: FarmToolTexture
  frameSize: 96 | 160
  frames: number
}

export const farmToolActions: Partial<Record<FarmAction, FarmTool>> = {
  farm_chopping: { texture: 'farm_tool_chopping', frameSize: 96, frames: 10 },
  farm_dig: { texture: 'farm_tool_dig', frameSize: 96, frames: 9 },
  farm_watering: { texture: 'farm_tool_watering', frameSize: 96, frames: 14 },
  farm_fishing_throw: { texture: 'farm_tool_fishing_throw', frameSize: 160, frames: 9 },
  farm_fishing_idle: { texture: 'farm_tool_fishing_idle', frameSize: 160, frames: 6 },
  farm_fishing_pull: { texture: 'farm_tool_fishing_pull', frameSize: 160, frames: 2 },
  farm_fishing_caught: { texture: 'farm_tool_fishing_caught', frameSize: 160, frames: 9 },
}
