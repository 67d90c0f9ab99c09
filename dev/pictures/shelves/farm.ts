/** Shelves for the farm, and for all animals, including pets. */
import { keysOf } from '@/app/labels/keys-of'
import {
  allRound,
  sheetDirections,
  type AnimationEntry,
  type AnimationSpec,
} from '@/game/sprites/animations/city-animations'
import {
  farmCharacterAnims,
  farmGeneratorCatalog,
  farmToolActions,
  farmToolSheets,
  type FarmStyle,
} from '@/game/sprites/farm/farm-catalogue'
import { catAnims, catFile, catVariants, dogAnims, dogFile } from '@/game/sprites/pets/pet-catalogue'
import { CROPS, FIELDS, LIVESTOCK, PETS } from '../../../art/sheets'
import { alone, only, still, stills, strip, type Item, type Part, type Shelf } from '../part'

const farmFile = (folder: string, file: string) => `farm_generator/${folder}/${file}`
const farmHand = ['Bodies/Body_3.png', 'Eyes/Eyes_Blue.png', 'Outfits/Outfit_Dungarees_Red.png']
/**
 * Frames are twice as high as they are wide, so x counts in steps of 32 and y in steps of 64. Row
 * 2 from `start` 3 begins at x 96, y 128.
 */
const farmPart = (layers: string[], spec: AnimationSpec): Part => ({
  files: layers.map((layer) => `farm_generator/${layer}`),
  width: 32,
  height: 64,
  rate: spec.rate,
  frames: Array.from({ length: spec.frames }, (_, i) => ({ x: ((spec.start ?? 0) + i) * 32, y: spec.row * 64 })),
})

const farmLooks = (folder: string, styles: FarmStyle[]): Item[] =>
  styles.flatMap(({ variants }) =>
    variants.map(({ file }) => {
      // The exchanged layer goes to the end without sorting. That suits outfits, hair and
      // accessories, which belong over body and eyes; a body added this way would cover the eyes.
      const layers = [...farmHand.filter((layer) => !layer.startsWith(folder)), `${folder}/${file}`]
      return alone(file.replace('.png', ''), farmPart(layers, farmCharacterAnims.farm_idle.down))
    }),
  )

const farmWork = keysOf(farmCharacterAnims).flatMap((action) =>
  sheetDirections.map((direction, nth): Item => {
    const spec = farmCharacterAnims[action][direction]
    const layers = [...farmHand, 'Hairstyles/Hairstyle_Short_Brown_Dark.png', 'Accessories/Accessory_Straw_Hat_Red.png']
    const tool = farmToolActions[action]
    if (!tool) return alone(`${action} ${direction}`, farmPart(layers, spec))
    // The tool's frame sets the size of the item. The worker, 32 px wide, is centred in it: a
    // frame of 96 px gives a left edge of 32.
    const { frameSize, frames, texture } = tool
    // The worker stands 32 px above the lower edge of a small tool's frame, and 64 px above that of a large one.
    const hand = { ...farmPart(layers, spec), left: frameSize / 2 - 16, top: frameSize === 96 ? 0 : 32 }
    // `nth` serves as the row, so `sheetDirections` must follow the order of the rows on the
    // tool's sheet.
    const held = strip(farmFile('Tools', farmToolSheets[texture]), frameSize, { row: nth, frames, rate: spec.rate })
    // Later parts are drawn on top: a worker who faces up hides the tool, and in the other
    // directions the tool is in front.
    const parts = direction === 'up' ? [held, hand] : [hand, held]
    return { label: `${action} ${direction}`, width: frameSize, height: frameSize, parts }
  }),
)

/**
 * Makes one item for each animation, with all specs of its entry side by side. Four specs at 64 px
 * give a width of 256 and left edges of 0, 64, 128 and 192.
 */
const animal = (label: string, file: string, size: number, animations: Record<string, AnimationEntry>): Item[] =>
  Object.entries(animations).map(([name, entry]) => ({
    label: `${label} ${name}`,
    width: size * Object.keys(entry).length,
    height: size,
    parts: Object.values(entry).map((spec, i) => ({ ...strip(file, size, spec), left: i * size })),
  }))

/**
 * The frame size isn't stored; it follows from the width, which must be 24 frames. Height divided
 * by that size is the number of rows, and one less is the last row, counted from 0.
 */
const livestock = Object.entries(LIVESTOCK).flatMap(([file, [width, height]]) =>
  animal(file.replace(/.*\/|\.png/g, ''), file, width / 24, {
    idle: allRound({ row: 1, frames: 6, rate: 4 }),
    walk: allRound({ row: height / (width / 24) - 1, frames: 6, rate: 8 }),
  }),
)

/** A field with one plant of every crop, in the stage of growth that `frame` and `scale` show. */
function plot(kind: string, frame: number, scale: number): Item {
  // The first plant's centre is at x 48 and its lower edge at y 64, whatever the scale. Lower rows
  // come later in the list, so a tall plant there covers part of the row behind it.
  const crops = Object.keys(CROPS).map((file, i): Part => ({
    files: [file],
    width: 16,
    height: 32,
    scale,
    frames: [{ x: frame * 16, y: 0 }],
    left: 32 + (i % 8) * 32 + 16 - 8 * scale,
    top: 64 + Math.floor(i / 8) * 32 - 32 * scale,
  }))
  const file = `maps/farm/field_${kind}.png`
  return { label: kind, width: 320, height: 160, parts: [...still(file, FIELDS[file]!).parts, ...crops] }
}

export const animals = (): Shelf[] => [
  { title: 'Cat portraits', ground: 'paper', items: stills(only(PETS, /portrait/)) },
  {
    title: 'Cats',
    ground: 'floor',
    items: catVariants.flatMap((cat) => animal(cat, `characters/pets/${catFile(cat)}`, 64, catAnims)),
  },
  { title: 'Dog', ground: 'grass', items: animal('dog', `characters/pets/${dogFile}`, 64, dogAnims) },
  { title: 'Livestock', ground: 'grass', items: [...livestock, ...stills(only(FIELDS, /grain/))] },
]

/**
 * The plots and the wardrobe are built anew on each call, while `farmWork` is built once, when the
 * module loads.
 */
export const farm = (): Shelf[] => [
  { title: 'Plots', ground: 'grass', items: [plot('tilled', 3, 1.65), plot('wet', 6, 2)] },
  { title: 'Work', ground: 'grass', items: farmWork },
  {
    title: 'Wardrobe',
    ground: 'grass',
    items: [
      ...farmLooks('Outfits', farmGeneratorCatalog.outfits),
      ...farmLooks('Hairstyles', farmGeneratorCatalog.hairstyles),
      ...farmLooks('Accessories', farmGeneratorCatalog.accessories),
    ],
  },
]
