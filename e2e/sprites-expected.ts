/**
 * Where each animation lies in the picture files. This is written by hand a second time, because the browser test must
 * not take it from the code that it checks.
 */
import type { ActorLook } from '../src/game/sprites/looks/actor-look'

/** Pictures that are drawn over one another, and the part of them that a frame shows. */
export interface Cut {
  /**
   * Listed from bottom to top: the test draws them in this order, so a later file covers an
   * earlier one.
   */
  files: string[]
  x: number
  y: number
  width: number
}

/**
 * `row` counts from zero, as frameCut multiplies it by the height of a row. `frames` is the length
 * of the animation in one direction, not of the whole row.
 */
type Row = [row: number, frames: number]

/**
 * Rows of the full city sheet, which is 56 columns wide. Two names may share a row: `pick_up` and
 * `play` both show row 9.
 */
const CITY: Partial<Record<string, Row>> = {
  idle: [1, 6],
  walk: [2, 6],
  sleep: [3, 6],
  sit: [4, 6],
  sit2: [5, 6],
  phone: [6, 12],
  read: [7, 6],
  push_cart: [8, 6],
  pick_up: [9, 12],
  play: [9, 12],
  gift: [10, 10],
  lift: [11, 14],
  lift_loop: [11, 14],
  throw: [12, 14],
  renovation: [13, 6],
  punch: [14, 6],
  stab: [15, 6],
  hurt: [19, 3],
}
const FARM: Partial<Record<string, Row>> = {
  farm_idle: [1, 6],
  farm_walk: [2, 6],
  farm_play: [3, 9],
  farm_harvest: [3, 9],
  farm_pick_up: [3, 9],
  farm_dig: [4, 9],
  farm_watering: [5, 14],
  farm_chopping: [6, 10],
  farm_fishing_throw: [7, 9],
  farm_fishing_idle: [8, 6],
  farm_fishing_pull: [9, 2],
  farm_fishing_caught: [10, 9],
  phone: [11, 12],
}
const CAT: Partial<Record<string, Row>> = { idle: [0, 6], walk: [1, 6], eat_drink: [2, 6], sleep: [3, 8], sit: [4, 8] }
const DOG: Partial<Record<string, Row>> = {
  idle: [0, 6],
  walk: [1, 6],
  run: [2, 6],
  eat_drink: [3, 6],
  bark: [4, 3],
  happy: [5, 6],
  sleep: [6, 8],
}

/** The frames of the full sheet that each strip contains, as ranges. */
const STRIPS = {
  base: '56-79 112-135 168-173 224-235 280-291',
  phone: '336-347',
  read: '392-397 406-411',
  push_cart: '448-471',
  pickup: '504-551',
  gift: '560-599',
  lift: '616-671',
  throw: '672-727',
  renovation: '728-751',
  combat: '784-807 840-863 1064-1075',
}

/**
 * Both ends of a range belong to it, so '168-173' gives six numbers. The order matters, because
 * the position of a number in the result is its place in the strip.
 */
const framesOf = (runs: string): number[] =>
  runs.split(' ').flatMap((run) => {
    const [first = 0, last = 0] = run.split('-').map(Number)
    return Array.from({ length: last - first + 1 }, (_, i) => first + i)
  })

/**
 * Directions follow one another in a row, each `frames` long, so `walk_left` starts at 2 * 6 = 12.
 * Sitting has two directions, which makes left the second block there. Other parts are sections of
 * one long animation: `phone_loop` starts at column 3, and a part that isn't listed starts at 0.
 */
function firstColumn(animation: string, part: string, frames: number): number {
  const sides = animation.startsWith('sit') ? ['right', 'left'] : ['right', 'up', 'left', 'down']
  if (sides.includes(part)) return sides.indexOf(part) * frames
  const later: Partial<Record<string, number>> = { phone_loop: 3, phone_away: 9, read_books: 14 }
  return later[`${animation}_${part}`] ?? 0
}

const two = (number: number) => String(number).padStart(2, '0')
const titled = (words: string) => words.replace(/(^|_)./g, (start) => start.toUpperCase())

const BALACLAVA = 7 // no hair is drawn under it
const ACCESSORIES = `Ladybug Bee Backpack Snapback Dino_Snapback Policeman_Hat Bataclava Detective_Hat Zombie_Brain Bolt
  Beanie Mustache Beard Gloves Glasses Monocle Medical_Mask Chef Party_Cone`.split(/\s+/)

/**
 * Numbers that the key leaves out become 0. Accessories count from 1, so 3 gives '03_Backpack'.
 * With 0 the name contains 'undefined', so callers must check `extra` before they use `extraName`.
 */
function numbersOf(key: string) {
  const [skin = 0, eyes = 0, hair = 0, colour = 0, outfit = 0, dye = 0, extra = 0, kind = 0] = key
    .split('-')
    .map(Number)
  return { skin, eyes, hair, colour, outfit, dye, extra, kind, extraName: `${two(extra)}_${ACCESSORIES[extra - 1]}` }
}

/**
 * The order is that of drawing: hair covers the outfit, and an accessory covers both. Here `kind`
 * has two digits, whereas portraitCut uses it unpadded.
 */
function cityFiles(key: string, strip: string): string[] {
  const { skin, eyes, hair, colour, outfit, dye, extra, kind, extraName } = numbersOf(key)
  return [
    `Bodies/Body_32x32_${two(skin)}`,
    `Eyes/Eyes_32x32_${two(eyes)}`,
    `Outfits/Outfit_${two(outfit)}_32x32_${two(dye)}`,
    ...(extra === BALACLAVA ? [] : [`Hairstyles/Hairstyle_${two(hair)}_32x32_${two(colour)}`]),
    ...(extra ? [`Accessories/Accessory_${extraName}_32x32_${two(kind)}`] : []),
  ].map((file) => `/assets/character_generator/bundles/${strip}/${file}.png`)
}

/**
 * Farm keys hold words instead of numbers. They are capitalised to match the file names, so a hat
 * of 'x' arrives here as 'X' and adds no layer.
 */
function farmFiles(key: string): string[] {
  const [skin, eyes, hair, colour, outfit, dye, hat, band] = key.split('-').map(titled)
  return [
    `Bodies/Body_${skin}`,
    `Eyes/Eyes_${eyes}`,
    `Outfits/Outfit_${outfit}_${dye}`,
    `Hairstyles/Hairstyle_${hair}_${colour}`,
    ...(hat === 'X' ? [] : [`Accessories/Accessory_${hat}_${band}`]),
  ].map((file) => `/assets/farm_generator/${file}.png`)
}

/** `key`: the eight numbers of a look. */
export function portraitCut(key: string): Cut {
  const { skin, eyes, hair, colour, extra, kind, extraName } = numbersOf(key)
  // Accessories 2, 3, 14 and 18 (Bee, Backpack, Gloves and Chef) add no layer to a portrait,
  // although cityFiles does draw them on the body.
  const files = [
    `Skins/PG_Skin_32x32_${skin}`,
    `Eyes/PG_Eyes_32x32_${two(eyes)}`,
    ...(extra === BALACLAVA ? [] : [`Hairstyles/PG_Hairstyle_${two(hair)}_32x32_${colour}`]),
    ...(extra && ![2, 3, 14, 18].includes(extra) ? [`Accessories/PG_Accessory_${extraName}_32x32_${kind}`] : []),
  ]
  return { files: files.map((file) => `/assets/portrait_generator/${file}.png`), x: 0, y: 0, width: 64 }
}

/** Returns null for musicians, bathers and swimmers, whose sheets are laid out differently. The test skips them. */
export function frameCut(look: ActorLook, sheetKey: string, suffix: string, frame: number): Cut | null {
  const table = 'kind' in look ? { cat: CAT, dog: DOG }[look.kind] : look.wardrobe === 'farm' ? FARM : CITY
  // The whole suffix is looked up first, because a name such as `farm_idle` has an underscore of
  // its own. Otherwise the greedy pattern splits at the last underscore: `pick_up_down` becomes
  // `pick_up` and `down`.
  const [, animation = suffix, part = ''] = suffix in table ? [] : (/(.+)_(.+)/.exec(suffix) ?? [])
  // This has to come before the lookup, since these animations have no row and taking one apart
  // would throw.
  if (['singing', 'guitar', 'percussion', 'soak', 'pool'].includes(animation)) return null
  const [row, frames] = table[animation]!
  const column = firstColumn(animation, part, frames) + frame
  const key = sheetKey.replace(/^[a-z]+_/, '')

  if ('kind' in look) {
    const file = look.kind === 'cat' ? `cat_${look.variant}` : 'dog_basenji_brown_64x64'
    return { files: [`/assets/characters/pets/${file}.png`], x: column * 64, y: row * 64, width: 64 }
  }
  if (table === FARM) return { files: farmFiles(key), x: column * 32, y: row * 64, width: 32 }
  // City frames are numbered across the full sheet, then found again in the strip that holds them,
  // 32 to a row. Frame 2 of `walk_left` is in column 14 of row 2, so its number is 2 * 56 + 14 =
  // 126. That is place 38 of `base`, which lies at x = 6 * 32 = 192 and y = 64.
  const source = row * 56 + column
  const [strip, runs] = Object.entries(STRIPS).find(([, held]) => framesOf(held).includes(source))!
  const place = framesOf(runs).indexOf(source)
  return { files: cityFiles(key, strip), x: (place % 32) * 32, y: Math.floor(place / 32) * 64, width: 32 }
}
