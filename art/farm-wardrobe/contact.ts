/**
 * The farm's wardrobe enlarged, to look at it: npx tsx art/farm-wardrobe/contact.ts [sheet …]
 * The sheets are written to .drawn/contact.
 */
import { mkdirSync, writeFileSync } from 'node:fs'
import { farmToolActions, type FarmAction } from '../../src/game/sprites/farm-catalogue'
import { keysOf } from '../../src/game/sprites/keys-of'
import { drawAccessory } from '../residents/accessories'
import { drawBody } from '../residents/body'
import { clothRamp, inks } from '../residents/colours'
import { drawEyes } from '../residents/eyes'
import { drawHair } from '../residents/hair'
import { drawOutfit } from '../residents/outfits'
import { Picture } from '../residents/picture'
import { bodyColours, clothColours } from '../residents/residents'
import type { Figure } from '../residents/rig'
import { HEIGHT, WIDTH } from '../residents/shape'
import { FARM_ACCESSORIES, FARM_OUTFITS } from './clothes'
import { FARM_HAIR, farmEyeColours, farmHairColours } from './hair'
import { FARM_FRAMES, toolFrames } from './moves'
import { drawTool, TOOLS } from './tools'

const GROUND = '#8fb573'

/**
 * In `outfit` and `accessory` the colour is an index into the style's own `colours`, but hair
 * colours go by name.
 */
interface Hand {
  skin: number
  outfit: [style: string, colour: number]
  hair: [style: string, colour: string]
  accessory?: [style: string, colour: number]
}

/**
 * Lays one figure in layers from the body outwards. The order matters, because clothes belong over
 * the body, hair over the clothes and a hat over the hair. All layers share x and y, as each is
 * drawn for the same frame of WIDTH pixels.
 */
function person(to: Picture, figure: Figure, { skin, outfit, hair, accessory }: Hand, x: number, y: number): void {
  const clothes = FARM_OUTFITS[outfit[0]]!
  const cut = FARM_HAIR[hair[0]]!
  to.lay(drawBody(figure), bodyColours(skin), x, y, WIDTH)
  to.lay(drawEyes(figure), farmEyeColours('brown'), x, y, WIDTH)
  to.lay(drawOutfit(figure, clothes), clothColours(clothes.colours[outfit[1]]), x, y, WIDTH)
  to.lay(drawHair(figure, cut), farmHairColours(hair[1]), x, y, WIDTH)
  if (!accessory) return
  const worn = FARM_ACCESSORIES[accessory[0]]!
  to.lay(drawAccessory(figure, worn), clothColours(worn.colours[accessory[1]]), x, y, WIDTH)
}

const styles = keysOf(FARM_HAIR)
const hats = [
  ['straw_hat', 0],
  ['straw_hat', 3],
  ['bamboo_hat', 0],
  ['gas_mask', 0],
] as const
const colours = [
  'brown_light',
  'brown_ash',
  'brown_hazel',
  'brown_dark',
  'gray',
  'blonde_ash',
  'blue',
  'blonde',
  'orange',
]
/**
 * One person for each colour of each outfit. The other traits cycle at different lengths, so
 * neighbours differ: person 10 gets skin 1 + 10 % 7 = 4, the first hairstyle, the second hair
 * colour and, as 10 % 3 is 1, hat (10 >> 2) % 4 = 2, the bamboo one.
 */
const everybody = keysOf(FARM_OUTFITS)
  .flatMap((style) => FARM_OUTFITS[style]!.colours.map((_, i) => [style, i] as const))
  .map(([style, colour], i): Hand => ({
    skin: 1 + (i % 7),
    outfit: [style, colour],
    hair: [styles[i % 5]!, colours[i % 9]!],
    accessory: i % 3 === 1 ? [...hats[(i >> 2) % 4]!] : undefined,
  }))

/**
 * Three poses as rows, with the same person in the same column of each.
 */
function wardrobe(): Picture {
  const standing = [18, 0, 6].map((i) => FARM_FRAMES[i]!.figure)
  const sheet = new Picture(everybody.length * WIDTH, 3 * HEIGHT, GROUND)
  standing.forEach((figure, row) =>
    everybody.forEach((hand, i) => person(sheet, figure, hand, i * WIDTH, row * HEIGHT)),
  )
  return sheet
}

function work(action: FarmAction): Picture {
  const { frameSize: size, frames } = farmToolActions[action]!
  const [wide, high] = size === 96 ? [76, 70] : [128, 128] // without the empty edges
  const sheet = new Picture(frames * wide, 4 * high, GROUND)
  const tint = inks(TOOLS[action]!.ramps.map(clothRamp))
  toolFrames(action).forEach((frame, i) => {
    const cell = new Picture(wide, high, GROUND)
    // The offset is negative, which crops the frame. A 96-pixel frame in a cell 76 wide starts at
    // x = -10 and loses 10 columns on either side and 4 rows at the top; a 160-pixel frame in a
    // cell of 128 starts at x = -16.
    const [x, y] = [(wide - size) / 2, size === 96 ? -4 : 0]
    const tool = () => cell.lay(drawTool(action, frame), tint, x, y, size)
    // Seen from behind, the tool is in front of the body and must be laid first, so that the
    // person covers it. In the other directions it goes on top.
    if (frame.direction === 'up') tool()
    // Each row of the sheet is one direction and shows another person: 0, 4, 8 and 12. The body's
    // offset has to follow the tool's, or the hands would miss the shaft.
    person(cell, frame.figure, everybody[(Math.floor(i / frames) * 4) % 13]!, wide / 2 - 16, y + (size === 96 ? 0 : 32))
    if (frame.direction !== 'up') tool()
    sheet.draw(cell, (i % frames) * wide, Math.floor(i / frames) * high)
  })
  return sheet
}

const SHEETS: Record<string, () => Picture> = {
  farm: wardrobe,
  farm_pick_up: () => {
    // The sheet has 56 frames in a row, so this picks sources 168 to 223. They are laid out nine
    // to a row, with a different person in each row.
    const frames = FARM_FRAMES.filter(({ source }) => Math.floor(source / 56) === 3)
    const sheet = new Picture(9 * WIDTH, 4 * HEIGHT, GROUND)
    frames.forEach(({ figure }, i) =>
      person(sheet, figure, everybody[Math.floor(i / 9) * 3]!, (i % 9) * WIDTH, Math.floor(i / 9) * HEIGHT),
    )
    return sheet
  },
  ...Object.fromEntries(keysOf(TOOLS).map((action) => [action, () => work(action)])),
}

const wanted = process.argv.slice(2)
mkdirSync('.drawn/contact', { recursive: true })
// Sheets are made by functions, so only those asked for are drawn; without arguments, all are.
for (const [name, draw] of Object.entries(SHEETS))
  if (!wanted.length || wanted.includes(name)) writeFileSync(`.drawn/contact/${name}.png`, draw().enlarged(3).png())
