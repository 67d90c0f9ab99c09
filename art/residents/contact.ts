/**
 * Contact sheets, to look at everybody enlarged: npx tsx art/residents/contact.ts [sheet …]
 * They are written to .drawn/contact.
 */
import { mkdirSync, writeFileSync } from 'node:fs'
import { appearanceCatalog, portraitCatalog } from '../../src/game/sprites/appearance-catalogue'
import { hairstyleDescriptions } from '../../src/game/sprites/hairstyle-descriptions'
import { performerTemplates, type PerformerTemplate } from '../../src/game/sprites/sheet-layout'
import { FRAMES } from './animations'
import { bathWater, poolColours, poolStrip } from './bathing'
import { CAST } from './cast'
import type { Pixels } from './layer'
import { drawPerformance, type Performance } from './performers'
import { Picture } from './picture'
import { PORTRAIT, drawFace, drawPortraitAccessory, drawPortraitEyes, drawPortraitHair } from './portraits'
import { accessoryStyle, layersOf, outfitStyle, type Look } from './residents'
import type { Figure } from './rig'
import { HEIGHT, WIDTH } from './shape'
import { ACCESSORIES } from './styles/accessories/all'
import { HAIR_STYLES } from './styles/hair/all'
import { OUTFIT_ORDER } from './styles/outfits/all'

const GROUND = '#8fb573'
const cast: Look[] = Object.values(CAST)
const plain: Look = { skin: 3, eyes: 1, hair: ['Close crop', 3], outfit: ['hoodie and jeans', 1] }
const frames = (name: string): Figure[] => FRAMES.filter((frame) => frame.name === name).map(({ figure }) => figure)
const [right, up, left, down] = [0, 6, 12, 18].map((i) => frames('idle')[i]!)

const styleNames = hairstyleDescriptions.map(({ name }) => name.en)
const colourOf = (style: number, step: number) => 1 + ((style * 3 + step) % (style < 26 ? 7 : 6))

/** A grid of residents; a row may be shorter than the others, and empty rows above tall hats are left out. */
function people(rows: { figure: Figure; look: Look }[][], top = 8): Picture {
  const height = HEIGHT - top
  const sheet = new Picture(Math.max(...rows.map((row) => row.length)) * WIDTH, rows.length * height, GROUND)
  rows.forEach((row, j) =>
    row.forEach(({ figure, look }, i) => {
      for (const { draw, colours } of layersOf(look))
        sheet.lay(draw(figure).subarray(top * WIDTH), colours, i * WIDTH, j * height, WIDTH)
    }),
  )
  return sheet
}

/** Cuts a long list into rows. */
const inRows = <T>(list: T[], length: number): T[][] =>
  Array.from({ length: Math.ceil(list.length / length) }, (_, i) => list.slice(i * length, (i + 1) * length))

function portrait({ skin, eyes, hair, accessory, outfit }: Look): Picture {
  const picture = new Picture(PORTRAIT, PORTRAIT)
  const lay = (pixels: Pixels, colours: string[]) => picture.lay(pixels, colours, 0, 0, PORTRAIT)
  const colours = layersOf({ skin, eyes, hair, outfit, accessory }).map((layer) => layer.colours)
  lay(drawFace(), colours[0]!)
  lay(drawPortraitEyes(), colours[1]!)
  lay(drawPortraitHair(HAIR_STYLES[hair[0]]!), colours[3]!)
  if (accessory && portraitCatalog.accessories.some(({ name }) => name === accessory[0]))
    lay(drawPortraitAccessory(ACCESSORIES[accessory[0]]!), colours[4]!)
  return picture
}

/** Without smoothing, as the client shows it. */
function scaled(picture: Picture, size: number): Picture {
  const small = new Picture(size, size)
  const from = (i: number) => Math.floor(((i + 0.5) * picture.width) / size)
  for (let y = 0; y < size; y++) for (let x = 0; x < size; x++) small.dot(x, y, picture.at(from(x), from(y)))
  return small
}

function portraits(looks: Look[]): Picture {
  const sheet = new Picture(10 * 66, Math.ceil(looks.length / 10) * 94, '#f4ead5')
  looks.forEach((look, i) => {
    const [x, y] = [(i % 10) * 66 + 1, Math.floor(i / 10) * 94]
    const picture = portrait(look)
    sheet.draw(picture, x, y)
    sheet.draw(scaled(picture, 24), x, y + 67)
    sheet.draw(scaled(picture, 32), x + 28, y + 66)
  })
  return sheet
}

/** A resident's head on a musician's body, the way the client puts them together. */
function performer(name: Performance, look: Look): Picture {
  const { headOffsets, frameWidth }: PerformerTemplate = performerTemplates[name]
  const { body, foreground } = drawPerformance(name)
  const picture = new Picture(body.width, body.height, GROUND)
  picture.draw(body, 0, 0)
  headOffsets.forEach(({ x, y }, frame) =>
    layersOf(look).forEach(({ draw, colours }, layer) => {
      if (layer === 2) return
      const head = draw(down!).map((ink, i) => {
        const [column, row] = [i % WIDTH, Math.floor(i / WIDTH)]
        return layer || row < 46 || (row < 48 && column >= 8 && column < 24) ? ink : 0
      })
      picture.lay(head, colours, frame * frameWidth + x, y, WIDTH)
    }),
  )
  picture.draw(foreground, 0, 0)
  return picture
}

function stacked(pictures: Picture[], ground = GROUND): Picture {
  const sheet = new Picture(Math.max(...pictures.map(({ width }) => width)), pictures.length * HEIGHT, ground)
  pictures.forEach((picture, i) => sheet.draw(picture, 0, i * HEIGHT))
  return sheet
}

function bath(look: Look): Picture {
  const water = bathWater()
  const picture = new Picture(water.width, water.height, '#4c9caf')
  frames('idle')
    .slice(18)
    .forEach((figure, i) =>
      layersOf(look).forEach(({ draw, colours }, layer) => {
        if (layer !== 2) picture.lay(draw(figure).subarray(4 * WIDTH, 50 * WIDTH), colours, i * WIDTH, 0, WIDTH)
      }),
    )
  picture.draw(water, 0, 0)
  return picture
}

function pool(skin: number, eyes: number): Picture {
  const { width, height, pixels } = poolStrip((skin + eyes) % 2)
  const picture = new Picture(width, height)
  picture.lay(pixels, poolColours(skin, eyes), 0, 0, width)
  return picture
}

const everyHair = styleNames.map((name, i): Look => ({
  skin: 1 + (i % 7),
  eyes: 1 + (i % 7),
  hair: [name, colourOf(i, 0)],
  outfit: ['hoodie and jeans', 1 + (i % 10)],
}))
const everyOutfit = OUTFIT_ORDER.map((name, i): Look => ({
  ...plain,
  skin: 1 + (i % 7),
  hair: [styleNames[[5, 9, 13, 15, 0, 21][i % 6]!]!, colourOf(i, 2)],
  outfit: [name, 1],
}))
const everyAccessory = appearanceCatalog.accessories.flatMap(({ name, style }) =>
  accessoryStyle(style).colours.map((_, i): Look => ({
    ...everyHair[(style * 5 + i) % 29]!,
    outfit: ['denim jacket', 1 + (i % 4)],
    accessory: [name!, i + 1],
  })),
)
const hats = [
  'Snapback',
  'Dino_Snapback',
  'Policeman_Hat',
  'Bataclava',
  'Detective_Hat',
  'Zombie_Brain',
  'Beanie',
  'Chef',
]

const turned = (looks: Look[], length: number) =>
  inRows(looks, length).flatMap((row) =>
    [down, right, up].map((figure) => row.map((look) => ({ look, figure: figure! }))),
  )

const SHEETS: Record<string, () => [Picture, scale: number]> = {
  residents: () => [people(turned(cast, 11), 1), 4],
  hair: () => [people(turned(everyHair, 15), 9), 3],
  outfits: () => [people(turned(everyOutfit, 11), 14), 4],
  colours: () => [
    people(
      inRows(
        OUTFIT_ORDER.flatMap((name, i) =>
          outfitStyle(i + 1).colours.map((_, colour) => ({
            figure: down!,
            look: { ...everyOutfit[i]!, outfit: [name, colour + 1] satisfies Look['outfit'] },
          })),
        ),
        17,
      ),
      30,
    ),
    3,
  ],
  accessories: () => [
    people(
      inRows(everyAccessory, 14).map((row) =>
        row.map((look) => ({ look, figure: look.accessory![0].match(/Lady|Bee|Back/) ? up! : down! })),
      ),
      0,
    ),
    3,
  ],
  hats: () => [
    people(
      hats.map((hat, j) =>
        everyHair.map((look, i) => ({
          look: { ...look, accessory: [hat, 1 + (i % 3)] satisfies Look['accessory'] },
          figure: [down, right, up, left][(i + j) % 4]!,
        })),
      ),
      0,
    ),
    2,
  ],
  portraits: () => [portraits([...cast, ...everyHair, ...everyAccessory]), 2],
  stage: () => [
    stacked([performer('singing', CAST.Rosa), performer('guitar', CAST.Kit), performer('percussion', CAST.Zola)]),
    3,
  ],
  water: () => [stacked([pool(3, 1), pool(4, 3), bath(CAST.Juno), bath(CAST.Otis)], '#68afba'), 3],
  ...Object.fromEntries(
    [...new Set(FRAMES.map(({ name }) => name))].map((name) => [
      name,
      () => {
        const all = frames(name)
        return [
          people(
            inRows(
              all.map((figure, i) => ({ figure, look: cast[Math.floor(i / 6) % 4]! })),
              14,
            ),
          ),
          4,
        ] as const
      },
    ]),
  ),
}

const wanted = process.argv.slice(2)
mkdirSync('.drawn/contact', { recursive: true })
for (const [name, draw] of Object.entries(SHEETS))
  if (!wanted.length || wanted.includes(name)) {
    const [picture, scale] = draw()
    writeFileSync(`.drawn/contact/${name}.png`, picture.enlarged(scale).png())
  }
