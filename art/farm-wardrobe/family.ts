/** Bodies, eyes, hair and clothes for residents on the farm, each as one sheet with every frame; and their tools. */
import { keysOf } from '../../src/app/labels/keys-of'
import {
  farmGeneratorCatalog,
  farmSheetHeight,
  farmToolActions,
  farmToolSheets,
  type FarmStyle,
} from '../../src/game/sprites/farm/farm-catalogue'
import type { Family, Picture } from '../family'
import { drawAccessory } from '../residents/accessories'
import { drawBody } from '../residents/body'
import { drawEyes } from '../residents/eyes'
import { drawHair } from '../residents/hair'
import type { Pixels } from '../residents/layer'
import { drawOutfit } from '../residents/outfits'
import { bodyColours, clothColours, found } from '../residents/residents'
import type { Figure } from '../residents/rig'
import { drawFrames, inColours, sourceSheet } from '../residents/sheets'
import { FARM_FRAMES } from './moves'
import { FARM_ACCESSORIES, FARM_OUTFITS } from './styles/clothes'
import { FARM_HAIR, farmEyeColours, farmHairColours } from './styles/hair'
import { toolSheet } from './tools'

const ROOT = 'public/assets/farm_generator'

/** One drawing in all its colours. */
function layer(
  folder: string,
  names: string[],
  colours: string[][],
  draw: (figure: Figure) => Pixels,
  style?: unknown,
): Picture {
  // Names and colours are paired by position: file `i` gets colour set `i`. The check below stops
  // a style with too few or too many colours before its files could be mismatched.
  const files = names.map((name) => `${ROOT}/${folder}/${name}`)
  if (colours.length !== files.length)
    throw new Error(`${files[0]} comes in ${files.length} colours, but ${colours.length} are given`)
  return {
    files,
    data: [style, colours],
    // The figure is drawn once for all frames and then coloured for each file, which is why all
    // colours of a style form a single picture. A change to one colour therefore redraws the whole
    // set.
    draw() {
      const versions = inColours(sourceSheet(drawFrames(FARM_FRAMES, draw), farmSheetHeight), colours)
      return Object.fromEntries(files.map((file, i) => [file, versions[i]!]))
    },
  }
}

const files = ({ variants }: FarmStyle) => variants.map(({ file }) => file)

/**
 * Bodies, eyes and hair take their colours from the catalogue's ids or variants. Outfits and
 * accessories bring their own list, whose order has to follow the catalogue's variants.
 */
function pictures(): Picture[] {
  const { bodies, eyes, hairstyles, outfits, accessories } = farmGeneratorCatalog
  return [
    layer(
      'Bodies',
      bodies.map(({ file }) => file),
      bodies.map(({ id }) => bodyColours(id)),
      drawBody,
    ),
    layer(
      'Eyes',
      eyes.map(({ file }) => file),
      eyes.map(({ id }) => farmEyeColours(id)),
      drawEyes,
    ),
    ...outfits.map((entry) => {
      // The style is passed to `layer` twice: inside the closure to be drawn, and as plain data.
      // The latter makes a change to this outfit redraw it alone, although its folder is exempt
      // from the family's shared sources.
      const outfit = found(FARM_OUTFITS, entry.style)
      return layer(
        'Outfits',
        files(entry),
        outfit.colours.map(clothColours),
        (figure) => drawOutfit(figure, outfit),
        outfit,
      )
    }),
    ...hairstyles.map((entry) => {
      const hair = found(FARM_HAIR, entry.style)
      // Colours and files both come from `entry.variants`, so their numbers always agree here.
      const colours = entry.variants.map(({ variant }) => farmHairColours(variant ?? ''))
      return layer('Hairstyles', files(entry), colours, (figure) => drawHair(figure, hair), hair)
    }),
    ...accessories.map((entry) => {
      const worn = found(FARM_ACCESSORIES, entry.style)
      return layer(
        'Accessories',
        files(entry),
        worn.colours.map(clothColours),
        (figure) => drawAccessory(figure, worn),
        worn,
      )
    }),
    ...keysOf(farmToolActions).map((action): Picture => {
      const file = `${ROOT}/Tools/${farmToolSheets[farmToolActions[action]!.texture]}`
      return {
        files: [file],
        data: {}, // uses no style, so a changed style doesn't redraw it
        draw() {
          // The strip is made inside `draw`, because `pictures` has to stay cheap. One set of
          // colours gives one version, hence the [0].
          const { strip, colours } = toolSheet(action)
          return { [file]: inColours(strip, [colours])[0]! }
        },
      }
    }),
  ]
}

/**
 * The name must equal the key in FAMILIES, since loadFamily searches the module's exports for it.
 * The styles folders may be listed as separate only because each layer that uses a style has it in
 * its `data`.
 */
export const farmWardrobe: Family = {
  name: 'farm-wardrobe',
  separateFolders: ['art/farm-wardrobe/styles', 'art/residents/styles'],
  pictures,
}
