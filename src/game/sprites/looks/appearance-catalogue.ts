/**
 * Everything a resident can look like in the city, as plain numbers and file names. The client composes residents from
 * it, and the programs in `art/` draw exactly these files: a style added here can't be forgotten there.
 */

export interface NumberedLayer {
  id: number
  file: string
}

/** A style that comes in several colours; its variants are counted from 1. */
export interface LayerStyle {
  style: number
  name: string | null // part of an accessory's file name; null for other layers
  variants: { variant: number; file: string }[]
}

const twoDigits = (number: number) => String(number).padStart(2, '0')

const numbered = (count: number, file: (id: number) => string): NumberedLayer[] =>
  Array.from({ length: count }, (_, i) => ({ id: i + 1, file: file(i + 1) }))

function styled(
  variantCounts: number[],
  file: (style: number, variant: number) => string,
  names: string[] = [],
): LayerStyle[] {
  return variantCounts.map((count, i) => ({
    style: i + 1,
    name: names[i] ?? null,
    variants: Array.from({ length: count }, (_, j) => ({ variant: j + 1, file: file(i + 1, j + 1) })),
  }))
}

const SKINS = 9
const EYES = 7
const HAIR_COLOURS = Array.from({ length: 29 }, (_, i) => (i < 26 ? 7 : 6)) // per style: 7 natural or 6 vivid colours
const OUTFIT_COLOURS = [
  10, 4, 4, 3, 5, 4, 4, 3, 3, 5, 4, 3, 4, 5, 3, 3, 3, 4, 4, 3, 4, 4, 4, 4, 5, 3, 3, 4, 4, 3, 5, 5, 3,
]

/** The backend saves an accessory as its position in this list, so add new ones at the end. */
const ACCESSORIES: { name: string; colours: number; portrait: boolean }[] = [
  { name: 'Ladybug', colours: 4, portrait: true },
  { name: 'Bee', colours: 3, portrait: false },
  { name: 'Backpack', colours: 10, portrait: false },
  { name: 'Snapback', colours: 6, portrait: true },
  { name: 'Dino_Snapback', colours: 3, portrait: true },
  { name: 'Policeman_Hat', colours: 6, portrait: true },
  { name: 'Bataclava', colours: 3, portrait: true }, // a balaclava; the picture files have this spelling
  { name: 'Detective_Hat', colours: 3, portrait: true },
  { name: 'Zombie_Brain', colours: 3, portrait: true },
  { name: 'Bolt', colours: 3, portrait: true },
  { name: 'Beanie', colours: 5, portrait: true },
  { name: 'Mustache', colours: 5, portrait: true },
  { name: 'Beard', colours: 5, portrait: true },
  { name: 'Gloves', colours: 4, portrait: false },
  { name: 'Glasses', colours: 6, portrait: true },
  { name: 'Monocle', colours: 3, portrait: true },
  { name: 'Medical_Mask', colours: 5, portrait: true },
  { name: 'Chef', colours: 3, portrait: false },
  { name: 'Party_Cone', colours: 4, portrait: true },
]
const accessoryNames = ACCESSORIES.map(({ name }) => name)
const accessoryColours = ACCESSORIES.map(({ colours }) => colours)

/** Whether to leave out the hair. It would show beside a balaclava, whose picture is too small to hide it. */
export const coversHair = (accessoryStyle?: number | null): boolean =>
  accessoryStyle === accessoryNames.indexOf('Bataclava') + 1

/** The layers of a whole body, in the folders Bodies, Eyes, Hairstyles, Outfits and Accessories. */
export const appearanceCatalog = {
  bodies: numbered(SKINS, (id) => `Body_32x32_${twoDigits(id)}.png`),
  eyes: numbered(EYES, (id) => `Eyes_32x32_${twoDigits(id)}.png`),
  hairstyles: styled(HAIR_COLOURS, (style, variant) => `Hairstyle_${twoDigits(style)}_32x32_${twoDigits(variant)}.png`),
  outfits: styled(OUTFIT_COLOURS, (style, variant) => `Outfit_${twoDigits(style)}_32x32_${twoDigits(variant)}.png`),
  accessories: styled(
    accessoryColours,
    (style, variant) => `Accessory_${twoDigits(style)}_${accessoryNames[style - 1]}_32x32_${twoDigits(variant)}.png`,
    accessoryNames,
  ),
}

/** The layers of a portrait, in the folders Skins, Eyes, Hairstyles and Accessories: only the head, so no clothes. */
export const portraitCatalog = {
  skins: numbered(SKINS, (id) => `PG_Skin_32x32_${id}.png`),
  eyes: numbered(EYES, (id) => `PG_Eyes_32x32_${twoDigits(id)}.png`),
  hairstyles: styled(HAIR_COLOURS, (style, variant) => `PG_Hairstyle_${twoDigits(style)}_32x32_${variant}.png`),
  accessories: styled(
    accessoryColours,
    (style, variant) => `PG_Accessory_${twoDigits(style)}_${accessoryNames[style - 1]}_32x32_${variant}.png`,
    accessoryNames,
  ).filter(({ style }) => ACCESSORIES[style - 1]!.portrait),
}
