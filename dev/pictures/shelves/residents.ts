/** Residents, drawn with the sheets and portraits that the client loads. */
import { keysOf } from '@/app/labels/keys-of'
import { cityCharacterAnims, sheetDirections, cityAnimationSpecs } from '@/game/sprites/animations/city-animations'
import { performerTemplates, soakTemplate } from '@/game/sprites/animations/musicians-and-bathers'
import { appearanceCatalog, portraitCatalog } from '@/game/sprites/looks/appearance-catalogue'
import { animationBundles } from '@/game/sprites/sheets/sheet-layout'
import { alone, row, resident, strip, type Item, type Part, type Shelf } from '../part'
import { CITIZEN } from './citizen'

/** The sample resident with another garment or hair style. */
function wearing(folder: string, file: string): Item[] {
  // The sample's own layers from this folder go first, so that the new one replaces them and is
  // not added on top.
  const layers = CITIZEN.filter((layer) => !layer.startsWith(folder))
  // The new layer is appended last, so sorting by folder puts it back in its place: an `Outfits`
  // file moves before `Hairstyles`. A folder that is not in this list has index -1 and would come
  // first.
  const order = ['Bodies', 'Eyes', 'Outfits', 'Hairstyles', 'Accessories']
  const dressed = [...layers, `${folder}/${file}`].sort(
    (a, b) => order.indexOf(a.split('/')[0]!) - order.indexOf(b.split('/')[0]!),
  )
  return [alone(file.replace('.png', ''), resident(dressed, 'base', cityCharacterAnims.idle.down))]
}

const looks = (folder: string, entries: { file: string }[]) => entries.flatMap(({ file }) => wearing(folder, file))

/**
 * Makes one walker for each outfit style. The index also picks the other layers, and the remainder
 * wraps the shorter lists: with six bodies, outfit index 7 gets body 1.
 */
function walkers(): Item[] {
  const { outfits, hairstyles, bodies, eyes } = appearanceCatalog
  return outfits.map(({ style, variants }, i) => {
    const hair = hairstyles[i % hairstyles.length]!.variants
    // These are already in the folder order that `wearing` sorts into, so they need no sorting.
    // Keep that order when adding a layer.
    const layers = [
      `Bodies/${bodies[i % bodies.length]!.file}`,
      `Eyes/${eyes[i % eyes.length]!.file}`,
      `Outfits/${variants[i % variants.length]!.file}`,
      `Hairstyles/${hair[i % hair.length]!.file}`,
    ]
    // Each direction is a part of its own, 32 px further right than the last. The item's width of
    // 128 has room for four.
    const parts = sheetDirections.map((direction, nth) => ({
      ...resident(layers, 'base', cityCharacterAnims.walk[direction]),
      left: nth * 32,
    }))
    return { label: `outfit ${style}`, width: 128, height: 64, parts }
  })
}

/**
 * An animation can have several specs. Each becomes a part beside the others, so three specs make
 * an item 96 px wide.
 */
function actions(): Item[] {
  return keysOf(animationBundles).flatMap((bundle) =>
    animationBundles[bundle].map((name): Item => {
      const specs = cityAnimationSpecs(name)
      const parts = specs.map((spec, i) => ({ ...resident(CITIZEN, bundle, spec), left: i * 32 }))
      return { label: name, width: specs.length * 32, height: 64, parts }
    }),
  )
}

/**
 * Makes one portrait for each variant of each hair style. The style's index picks the skin and the
 * variant's number picks the eyes, so the variants of a style share a skin.
 */
const portraits = (): Item[] =>
  portraitCatalog.hairstyles.flatMap(({ variants }, i) =>
    variants.map(({ file, variant }) => {
      const { skins, eyes, accessories } = portraitCatalog
      // Only variant 1 wears an accessory, so the styles take groups 1, 4, 7 and so on, wrapped at
      // the end of the list. The style's index then picks the variant within the group.
      const worn = accessories[(i * 3 + variant) % accessories.length]!.variants
      const layers = [
        `Skins/${skins[i % skins.length]!.file}`,
        `Eyes/${eyes[variant % eyes.length]!.file}`,
        `Hairstyles/${file}`,
        ...(variant === 1 ? [`Accessories/${worn[i % worn.length]!.file}`] : []),
      ].map((layer) => `portrait_generator/${layer}`)
      return alone(`hair ${i + 1}.${variant}`, { files: layers, width: 64, height: 64, frames: [{ x: 0, y: 0 }] })
    }),
  )

/**
 * The first frame of the idle animation, which `head` repeats.
 */
const [STANDING] = resident(CITIZEN, 'base', cityCharacterAnims.idle.down).frames
/**
 * Repeats one standing frame, shifted by a different offset each time, so the head moves although
 * its picture doesn't change. The outfit is left out because another sheet shows the body.
 * `height`, `rate` and `frames` must follow the spread to replace the resident's own values.
 */
const head = (offsets: { x: number; y: number }[], rate: number, height: number): Part => ({
  ...resident(
    CITIZEN.filter((layer) => !layer.startsWith('Outfits')),
    'base',
    cityCharacterAnims.idle.down,
  ),
  height,
  rate,
  frames: offsets.map(({ x, y }) => ({ ...STANDING!, dx: x, dy: y })),
})

const performers = keysOf(performerTemplates).map((name): Item => {
  // The frames of a performer's sheet lie in one row, so frame 3 starts at three times
  // `frameWidth`.
  const { frameWidth, frameHeight, frameCount, frameRate, headOffsets, body, foreground } = performerTemplates[name]
  const sheet = (file: string): Part => ({
    files: [`character_performers/${file}`],
    width: frameWidth,
    height: frameHeight,
    rate: frameRate,
    frames: Array.from({ length: frameCount }, (_, i) => ({ x: i * frameWidth, y: 0 })),
  })
  // The head goes between the two sheets, so that the foreground can cover it. All three parts
  // have the same rate, which keeps head offset n with body frame n.
  const parts = [sheet(body), head(headOffsets, frameRate, 47), sheet(foreground)]
  return { label: name, width: frameWidth, height: frameHeight, parts }
})

/**
 * Built once when the module loads, like `performers`, while walkers and actions are built at each
 * call.
 */
const bathers: Item[] = [
  {
    label: 'bath',
    width: 32,
    height: 64,
    parts: [
      head([{ x: 0, y: soakTemplate.headOffsetY }], 1, soakTemplate.headHeight),
      { ...strip(`character_soak/${soakTemplate.file}`, 32, row(0, 6, soakTemplate.frameRate)), height: 64 },
    ],
  },
  ...appearanceCatalog.bodies.flatMap(({ id: skin }) =>
    appearanceCatalog.eyes.map(({ id: eyes }): Item => {
      // The last number in the name is the parity of the sum: skin 2 with eyes 3 reads
      // `pool_2_3_1.png`.
      const file = `character_pool/pool_${skin}_${eyes}_${(skin + eyes) % 2}.png`
      // The same sum chooses one of four runs of six frames, starting at 0, 6, 12 or 18. Skin 2
      // with eyes 3 has the sum 5, remainder 1, and starts at 6.
      const part = { ...strip(file, 32, row(((skin + eyes) % 4) * 6, 6, 6)), height: 64 }
      return alone(`pool ${skin}.${eyes}`, part)
    }),
  ),
]

export const residents = (): Shelf[] => [
  { title: 'Walking', ground: 'pavement', items: walkers() },
  { title: 'What they do', ground: 'floor', items: actions() },
  { title: 'Performers', ground: 'floor', items: performers },
  { title: 'In the water', ground: 'paper', items: bathers },
]

/**
 * Bodies and eyes are flat lists of files, but the other catalogues group variants by style. Those
 * are flattened first, so that each variant gets its own picture.
 */
export const wardrobe = (): Shelf[] => [
  { title: 'Skins', ground: 'floor', items: looks('Bodies', appearanceCatalog.bodies) },
  { title: 'Eyes', ground: 'floor', items: looks('Eyes', appearanceCatalog.eyes) },
  {
    title: 'Outfits',
    ground: 'floor',
    items: looks(
      'Outfits',
      appearanceCatalog.outfits.flatMap((style) => style.variants),
    ),
  },
  {
    title: 'Hair',
    ground: 'floor',
    items: looks(
      'Hairstyles',
      appearanceCatalog.hairstyles.flatMap((style) => style.variants),
    ),
  },
  {
    title: 'Accessories',
    ground: 'floor',
    items: looks(
      'Accessories',
      appearanceCatalog.accessories.flatMap((style) => style.variants),
    ),
  },
]

export const faces = (): Shelf[] => [{ title: 'Portraits', ground: 'leather', items: portraits() }]
