/*
 * Lists the residents' artwork as pictures, each giving the files it makes, the data its look
 * depends on, and a `draw` that returns the contents by path. The layers of a resident go through
 * `layerPicture`, which draws a shape once and then colours it for each version; performers, pool
 * and bath build their pictures directly. Styles are looked up as soon as `pictures()` is called,
 * because they belong to `data`, while pixels are worked out only in `draw`. Files and colours are
 * paired by index, so their lists must keep the same order.
 */
import {
  performerTemplates,
  soakTemplate,
  type PerformerTemplate,
} from '../../src/game/sprites/animations/musicians-and-bathers'
import {
  appearanceCatalog,
  portraitCatalog,
  type LayerStyle,
  type NumberedLayer,
} from '../../src/game/sprites/looks/appearance-catalogue'
import type { Family, Picture } from '../family'
import { drawAccessory } from './accessories'
import { FRAMES } from './animations'
import { bathWater, poolColours, poolStrip } from './bathing'
import { drawBody } from './body'
import { drawEyes } from './eyes'
import { drawHair } from './hair'
import type { Pixels } from './layer'
import { drawOutfit } from './outfits'
import { drawPerformance, type Performance } from './performers'
import { PORTRAIT, drawFace, drawPortraitAccessory, drawPortraitEyes, drawPortraitHair } from './portraits'
import { accessoryStyle, bodyColours, clothColours, eyeColours, hairColours, hairStyle, outfitStyle } from './residents'
import type { Figure } from './rig'
import { BUNDLES, bundleStrip, drawFrames, inColours, type Strip } from './sheets'

const GENERATOR = 'public/assets/character_generator'
const PORTRAITS = 'public/assets/portrait_generator'
const NO_STYLE = {} // for pictures that use nothing from `styles/`: a change there doesn't redraw them

/** One drawing in all its colours. */
interface Style {
  folder: string
  files: string[] // one for each colour
  colours: string[][]
  draw: (figure: Figure) => Pixels
  data?: unknown
  withBook?: boolean
  /**
   * Has no colours of its own: it is painted in the layer's `colours`, so `files` must name the
   * same versions in the same order.
   */
  portrait?: { folder: string; files: string[]; draw: () => Pixels }
}

function layerPicture({ folder, files, colours, draw, data, withBook, portrait }: Style): Picture {
  // Checked as the list is built, before anything is drawn: with a colour too many, `files[i]`
  // below would be undefined and end up in a path.
  if (colours.length !== files.length)
    throw new Error(`${files[0]} comes in ${files.length} colours, but ${colours.length} are given`)
  // One entry for each folder that receives files. A layer in 3 colours gives 3 files in each
  // bundle, and 3 more if it has a portrait.
  const strips: { path: string; files: string[]; cut: (frames: Map<number, Pixels>) => Strip }[] = BUNDLES.map(
    (bundle) => ({
      path: `${GENERATOR}/bundles/${bundle}/${folder}`,
      files,
      cut: (frames) => bundleStrip(frames, bundle),
    }),
  )
  if (portrait)
    strips.push({
      path: `${PORTRAITS}/${portrait.folder}`,
      files: portrait.files,
      // Ignores the frames: a portrait is a drawing of its own, not a cut from the figure.
      cut: () => ({ width: PORTRAIT, height: PORTRAIT, pixels: portrait.draw() }),
    })
  return {
    files: strips.flatMap((strip) => strip.files.map((file) => `${strip.path}/${file}`)),
    data: [data, colours],
    // The frames are drawn once, as ink numbers without colour, and shared by all bundles and
    // colours. Figures marked `alone` are left out unless the layer asks for them with `withBook`.
    draw() {
      const frames = drawFrames(
        FRAMES.filter(({ figure }) => withBook || !figure.alone),
        draw,
      )
      return Object.fromEntries(
        strips.flatMap(({ path, files, cut }) =>
          inColours(cut(frames), colours).map((bytes, i) => [`${path}/${files[i]}`, bytes]),
        ),
      )
    },
  }
}

/**
 * Bodies and eyes have one file for each entry, so a single picture holds the whole list. Layers
 * with variants get a picture for each style, because each style is a different drawing.
 */
const names = (layers: NumberedLayer[]) => layers.map(({ file }) => file)
const variants = ({ variants }: LayerStyle) => variants.map(({ file }) => file)

const skins = (): Picture =>
  layerPicture({
    folder: 'Bodies',
    files: names(appearanceCatalog.bodies),
    colours: appearanceCatalog.bodies.map(({ id }) => bodyColours(id)),
    draw: drawBody,
    withBook: true,
    portrait: { folder: 'Skins', files: names(portraitCatalog.skins), draw: drawFace },
  })

const eyes = (): Picture =>
  layerPicture({
    folder: 'Eyes',
    files: names(appearanceCatalog.eyes),
    colours: appearanceCatalog.eyes.map(({ id }) => eyeColours(id)),
    draw: drawEyes,
    portrait: { folder: 'Eyes', files: names(portraitCatalog.eyes), draw: drawPortraitEyes },
  })

const outfits = (): Picture[] =>
  appearanceCatalog.outfits.map((entry) => {
    // Looked up outside `draw`, since the same object also serves as `data`: a changed style
    // changes the picture's data.
    const outfit = outfitStyle(entry.style)
    return layerPicture({
      folder: 'Outfits',
      files: variants(entry),
      colours: outfit.colours.map(clothColours),
      draw: (figure) => drawOutfit(figure, outfit),
      data: outfit,
    })
  })

/**
 * The portrait is found by position, so both catalogues must list the hairstyles in the same
 * order. Accessories are matched by style instead.
 */
const hairstyles = (): Picture[] =>
  appearanceCatalog.hairstyles.map((entry, i) => {
    const style = hairStyle(entry.style)
    const draw = (figure: Figure) => drawHair(figure, style)
    return layerPicture({
      folder: 'Hairstyles',
      files: variants(entry),
      colours: entry.variants.map(({ variant }) => hairColours(entry.style, variant)),
      draw,
      data: style,
      portrait: {
        folder: 'Hairstyles',
        files: variants(portraitCatalog.hairstyles[i]!),
        draw: () => drawPortraitHair(style),
      },
    })
  })

const accessories = (): Picture[] =>
  appearanceCatalog.accessories.map((entry) => {
    const accessory = accessoryStyle(entry.style)
    const draw = (figure: Figure) => drawAccessory(figure, accessory)
    // Not every accessory needs a portrait: without a match this is undefined, and `layerPicture`
    // adds no portrait files.
    const head = portraitCatalog.accessories.find(({ style }) => style === entry.style)
    return layerPicture({
      folder: 'Accessories',
      files: variants(entry),
      colours: accessory.colours.map(clothColours),
      draw,
      data: accessory,
      portrait: head && { folder: 'Accessories', files: variants(head), draw: () => drawPortraitAccessory(accessory) },
    })
  })

/**
 * Body and foreground come out of the same call, so they form one picture with two files.
 */
function performance(name: Performance): Picture {
  const template: PerformerTemplate = performerTemplates[name]
  const [body, foreground] = [template.body, template.foreground].map(
    (file) => `public/assets/character_performers/${file}`,
  )
  return {
    files: [body!, foreground!],
    data: NO_STYLE,
    draw() {
      const drawn = drawPerformance(name)
      return { [body!]: drawn.body.png(), [foreground!]: drawn.foreground.png() }
    },
  }
}

/**
 * Each pair of skin and eyes appears in one suit only, chosen by whether the sum of the ids is
 * even or odd. Skin 3 with eyes 4 gives 7, so that look is in `pool(1)` as pool_3_4_1.png. Both
 * calls are needed to cover all looks.
 */
function pool(suit: number): Picture {
  const looks = appearanceCatalog.bodies.flatMap((body) =>
    appearanceCatalog.eyes.map(({ id }) => ({ skin: body.id, eyes: id })),
  )
  const sheets = looks
    .filter(({ skin, eyes }) => (skin + eyes) % 2 === suit)
    .map((look) => ({ ...look, file: `public/assets/character_pool/pool_${look.skin}_${look.eyes}_${suit}.png` }))
  return {
    files: sheets.map(({ file }) => file),
    data: NO_STYLE,
    draw() {
      // The strip depends only on the suit, so it is drawn once. The results come back in the
      // order of `sheets`, which the index below relies on.
      const drawn = inColours(
        poolStrip(suit),
        sheets.map(({ skin, eyes }) => poolColours(skin, eyes)),
      )
      return Object.fromEntries(sheets.map(({ file }, i) => [file, drawn[i]!]))
    },
  }
}

const bath = `public/assets/character_soak/${soakTemplate.file}`

export const residents: Family = {
  name: 'residents',
  separateFolders: ['art/residents/styles'],
  pictures: () => [
    ...outfits(),
    skins(),
    ...hairstyles(),
    pool(0),
    pool(1),
    ...accessories(),
    eyes(),
    performance('singing'),
    performance('guitar'),
    performance('percussion'),
    { files: [bath], data: NO_STYLE, draw: () => ({ [bath]: bathWater().png() }) },
  ],
}
