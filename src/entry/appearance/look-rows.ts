/** The rows of the appearance picker: one for each part of a look, with its options and the one chosen now. */
import { translate } from '@/app/messages/catalogue'
import type { Appearance } from '@/game/core/world/records'
import {
  appearanceCatalog,
  portraitCatalog,
  type LayerStyle,
  type NumberedLayer,
} from '@/game/sprites/looks/appearance-catalogue'
import { hairstyleLabel } from '@/game/sprites/looks/hairstyle-label'
import { idlePreviewFrame } from '@/game/sprites/portraits/full-body'
import { assetUrl, characterGeneratorRoot, portraitGeneratorRoot } from '@/ui-kit/asset-roots'

const { bodies, eyes, hairstyles, outfits, accessories } = appearanceCatalog

const NOT_FOR_NEWCOMERS = [31, 32]
export const creationOutfits = outfits.filter(({ style }) => !NOT_FOR_NEWCOMERS.includes(style))

/** The small picture in a row of the picker: an image's URL, and the part of that image to show. */
export interface Swatch {
  url: string
  sx: number
  sy: number
  sw: number
  sh: number
}

interface LookRow {
  part: keyof Appearance
  label: string // a text key, for `translate`
  value: string
  swatch: Swatch | null
  options: Partial<Appearance>[] // each option has only the values that it changes
  at: number // index of the option that the look has now; -1 if it has none of them
}

export const twoDigits = (number: number | null): string => String(number ?? 0).padStart(2, '0')
const count = (number: number | null, all: readonly unknown[]): string => `${twoDigits(number)} / ${all.length}`

type Colours = LayerStyle['variants']
const variantsOf = (styles: LayerStyle[], style: number | null): Colours =>
  styles.find((candidate) => candidate.style === style)?.variants ?? []

type Crop = Omit<Swatch, 'url'>

/** The preview loads these layers anyway, so swatches made from them need no further download. */
const LAYERS = `${characterGeneratorRoot}/bundles/base`

const WHOLE: Crop = idlePreviewFrame('down')
const square = (x: number, y: number, side: number, frame = WHOLE): Crop => ({
  sx: frame.sx + x,
  sy: frame.sy + y,
  sw: side,
  sh: side,
})
const HEAD = square(0, 14, 32)
const CROWN = square(8, 17, 16)
const CHEST = square(8, 46, 16)
const PORTRAIT: Crop = { sx: 0, sy: 0, sw: 64, sh: 64 } // for the eyes, which are too small in the other pictures
const BACK = square(0, 32, 32, idlePreviewFrame('up'))
const HAND = square(0, 48, 16)

/** Accessories that are hardly visible from the front, by style, and the part of the picture that shows them. */
const BETTER_SIDES = new Map<number | null, Crop>([
  [1, BACK], // ladybug
  [2, BACK], // bee
  [3, BACK], // backpack
  [14, HAND], // gloves
])

const swatchOf = (folder: string, layer: { file: string } | undefined, crop: Crop): Swatch | null =>
  layer ? { url: assetUrl(`${folder}/${layer.file}`), ...crop } : null

const numbered = (layers: readonly NumberedLayer[], number: number) => layers.find(({ id }) => id === number)

function worn(folder: string, colours: Colours, colour: number | null, crop: Crop): Swatch | null {
  const layer = colours.find(({ variant }) => variant === colour)
  return swatchOf(`${LAYERS}/${folder}`, layer, crop)
}

export function lookRows(look: Appearance): LookRow[] {
  const { hair_style, hair_variant, outfit_style, outfit_variant, accessory_style, accessory_variant } = look
  const hair = hairstyleLabel(hair_style, hair_variant)
  const hairColours = variantsOf(hairstyles, hair_style)
  const outfitColours = variantsOf(outfits, outfit_style)
  const accessoryColours = variantsOf(accessories, accessory_style)
  const accessory = worn('Accessories', accessoryColours, accessory_variant, BETTER_SIDES.get(accessory_style) ?? WHOLE)

  const rows: Omit<LookRow, 'at'>[] = [
    {
      part: 'skin',
      label: 'pregame.appearance.row_body',
      value: count(look.skin, bodies),
      swatch: swatchOf(`${LAYERS}/Bodies`, numbered(bodies, look.skin), HEAD),
      options: bodies.map(({ id }) => ({ skin: id })),
    },
    {
      part: 'eyes',
      label: 'pregame.appearance.row_eyes',
      value: count(look.eyes, eyes),
      swatch: swatchOf(`${portraitGeneratorRoot}/Eyes`, numbered(portraitCatalog.eyes, look.eyes), PORTRAIT),
      options: eyes.map(({ id }) => ({ eyes: id })),
    },
    {
      part: 'hair_style',
      label: 'pregame.appearance.row_hair_style',
      value: `${hair.name} · ${count(hair_style, hairstyles)}`,
      swatch: worn('Hairstyles', hairColours, hair_variant, WHOLE),
      options: hairstyles.map(({ style }) => ({ hair_style: style, hair_variant: 1 })),
    },
    {
      part: 'hair_variant',
      label: 'pregame.appearance.row_hair_variant',
      value: hair.color,
      swatch: worn('Hairstyles', hairColours, hair_variant, CROWN),
      options: hairColours.map(({ variant }) => ({ hair_variant: variant })),
    },
    {
      part: 'outfit_style',
      label: 'pregame.appearance.row_outfit_style',
      value: count(creationOutfits.findIndex(({ style }) => style === outfit_style) + 1, creationOutfits),
      swatch: worn('Outfits', outfitColours, outfit_variant, WHOLE),
      options: creationOutfits.map(({ style }) => ({ outfit_style: style, outfit_variant: 1 })),
    },
    {
      part: 'outfit_variant',
      label: 'pregame.appearance.row_outfit_variant',
      value: count(outfit_variant, outfitColours),
      swatch: worn('Outfits', outfitColours, outfit_variant, CHEST),
      options: outfitColours.map(({ variant }) => ({ outfit_variant: variant })),
    },
    {
      part: 'accessory_style',
      label: 'pregame.appearance.row_accessory_style',
      value: accessory_style
        ? count(accessory_style, accessories)
        : translate('pregame.appearance.acc_none_value', { n: accessories.length }),
      swatch: accessory,
      options: [
        { accessory_style: null, accessory_variant: null },
        ...accessories.map(({ style }) => ({ accessory_style: style, accessory_variant: 1 })),
      ],
    },
    {
      part: 'accessory_variant',
      label: 'pregame.appearance.row_accessory_variant',
      value: accessory_style ? count(accessory_variant, accessoryColours) : '— —',
      swatch: accessory,
      options: accessoryColours.map(({ variant }) => ({ accessory_variant: variant })),
    },
  ]
  return rows.map((row) => ({ ...row, at: row.options.findIndex((option) => option[row.part] === look[row.part]) }))
}

export const isOfferedLook = (look: Appearance): boolean =>
  lookRows(look).every(({ options, at }) => at >= 0 || !options.length)

export function stepLook(look: Appearance, { options, at }: LookRow, by: 1 | -1): Appearance {
  return { ...look, ...options[(Math.max(at, 0) + by + options.length) % options.length] }
}

/** All looks that one press on an arrow can lead to. */
export const neighbourLooks = (look: Appearance): Appearance[] =>
  ([-1, 1] as const).flatMap((by) =>
    lookRows(look)
      .filter(({ options }) => options.length > 0)
      .map((row) => stepLook(look, row, by)),
  )
