/** What the appearance picker offers: a row for each part of a look, and where the present look stands in it. */
import { translate } from '@/app/messages/catalogue'
import type { Appearance } from '@/game/core/world/records'
import { appearanceCatalog, portraitCatalog, type LayerStyle } from '@/game/sprites/appearance-catalogue'
import { characterGeneratorRoot, portraitGeneratorRoot } from '@/ui-kit/asset-roots'
import { hairstyleLabel } from './hairstyle-label'

const { bodies, eyes, hairstyles, outfits, accessories } = appearanceCatalog

const NOT_FOR_NEWCOMERS = [31, 32]
export const creationOutfits = outfits.filter(({ style }) => !NOT_FOR_NEWCOMERS.includes(style))

/** A picture and the part of it that shows what is worn. */
export interface Swatch {
  url: string
  sx: number
  sy: number
  sw: number
  sh: number
}

export interface LookRow {
  part: keyof Appearance
  label: string // key of its text
  value: string
  swatch: Swatch | null
  options: Partial<Appearance>[] // what each changes in the look
  at: number // the present one; -1 if the look has none of them
}

const count = (number: number | null, all: number | readonly unknown[]): string =>
  `${String(number ?? 0).padStart(2, '0')} / ${typeof all === 'number' ? all : all.length}`

const variantsOf = (styles: LayerStyle[], style: number | null) =>
  styles.find((candidate) => candidate.style === style)?.variants ?? []

/** Cut from the frame in which the resident stands and looks at the player. */
function worn(folder: string, styles: LayerStyle[], style: number | null, variant: number | null, part: Crop) {
  const file = variantsOf(styles, style).find((candidate) => candidate.variant === variant)?.file
  if (!file) return null
  const [x, y, side] = part
  return { url: `${characterGeneratorRoot}/${folder}/${file}`, sx: 576 + x, sy: 64 + y, sw: side, sh: side }
}
type Crop = [x: number, y: number, side: number]

/** Cut from the larger head of the portraits. */
function ofHead(folder: string, files: { id: number; file: string }[], id: number, [sx, sy, side]: Crop) {
  const file = files.find((candidate) => candidate.id === id)?.file
  return file ? { url: `${portraitGeneratorRoot}/${folder}/${file}`, sx, sy, sw: side, sh: side } : null
}

const WORN_LOW = [1, 2, 3, 14] // on the back or the hands

export function lookRows(look: Appearance): LookRow[] {
  const { hair_style, hair_variant, outfit_style, outfit_variant, accessory_style, accessory_variant } = look
  const hair = hairstyleLabel(hair_style, hair_variant)
  const outfitColours = variantsOf(outfits, outfit_style)
  const accessoryColours = variantsOf(accessories, accessory_style)
  const accessory = worn('Accessories', accessories, accessory_style, accessory_variant, [
    0,
    WORN_LOW.includes(accessory_style ?? 0) ? 32 : accessory_style && accessory_style > 9 ? 20 : 2,
    32,
  ])

  const rows: Omit<LookRow, 'at'>[] = [
    {
      part: 'skin',
      label: 'row_body',
      value: count(look.skin, bodies),
      swatch: ofHead('Skins', portraitCatalog.skins, look.skin, [24, 20, 16]),
      options: bodies.map(({ id }) => ({ skin: id })),
    },
    {
      part: 'eyes',
      label: 'row_eyes',
      value: count(look.eyes, eyes),
      swatch: ofHead('Eyes', portraitCatalog.eyes, look.eyes, [16, 36, 32]),
      options: eyes.map(({ id }) => ({ eyes: id })),
    },
    {
      part: 'hair_style',
      label: 'row_hair_style',
      value: `${hair.name} · ${count(hair_style, hairstyles)}`,
      swatch: worn('Hairstyles', hairstyles, hair_style, hair_variant, [0, 12, 32]),
      options: hairstyles.map(({ style }) => ({ hair_style: style, hair_variant: 1 })),
    },
    {
      part: 'hair_variant',
      label: 'row_hair_variant',
      value: hair.color,
      swatch: worn('Hairstyles', hairstyles, hair_style, hair_variant, [8, 17, 16]),
      options: variantsOf(hairstyles, hair_style).map(({ variant }) => ({ hair_variant: variant })),
    },
    {
      part: 'outfit_style',
      label: 'row_outfit_style',
      value: count(creationOutfits.findIndex(({ style }) => style === outfit_style) + 1, creationOutfits),
      swatch: worn('Outfits', outfits, outfit_style, outfit_variant, [0, 32, 32]),
      options: creationOutfits.map(({ style }) => ({ outfit_style: style, outfit_variant: 1 })),
    },
    {
      part: 'outfit_variant',
      label: 'row_outfit_variant',
      value: count(outfit_variant, outfitColours),
      swatch: worn('Outfits', outfits, outfit_style, outfit_variant, [8, 46, 16]),
      options: outfitColours.map(({ variant }) => ({ outfit_variant: variant })),
    },
    {
      part: 'accessory_style',
      label: 'row_accessory_style',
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
      label: 'row_accessory_variant',
      value: accessory_style ? count(accessory_variant, accessoryColours) : '— —',
      swatch: accessory,
      options: accessoryColours.map(({ variant }) => ({ accessory_variant: variant })),
    },
  ]
  return rows.map((row) => ({ ...row, at: row.options.findIndex((option) => option[row.part] === look[row.part]) }))
}

/** The look with the next choice of a row, or with the one before; after the last comes the first. */
export function stepLook(look: Appearance, { options, at }: LookRow, by: 1 | -1): Appearance {
  return { ...look, ...options[(Math.max(at, 0) + by + options.length) % options.length] }
}

/** Everything that one press can lead to. */
export const neighbourLooks = (look: Appearance): Appearance[] =>
  ([-1, 1] as const).flatMap((by) =>
    lookRows(look)
      .filter(({ options }) => options.length > 0)
      .map((row) => stepLook(look, row, by)),
  )
