/** Everything there is to see, by family: from the client's own catalogues, so that nothing new is left out. */
import {
  bubbleBaseInFrames,
  bubbleBaseRestFrame,
  cartFrameRate,
  cartFrames,
  cartOverlayOffsets,
  emoteBubbleFrames,
} from '@/game/sprites/animations'
import { appearanceCatalog, portraitCatalog } from '@/game/sprites/appearance-catalogue'
import {
  farmCharacterAnims,
  farmGeneratorCatalog,
  farmToolActions,
  farmToolSheets,
  type FarmStyle,
} from '@/game/sprites/farm-catalogue'
import { keysOf } from '@/game/sprites/keys-of'
import { catAnims, catFile, catVariants, dogAnims, dogFile } from '@/game/sprites/pet-catalogue'
import {
  allRound,
  animationBundles,
  cityCharacterAnims,
  directions,
  performerTemplates,
  soakTemplate,
  specsOf,
  type AnimationEntry,
  type AnimationSpec,
} from '@/game/sprites/sheet-layout'
import { iconAssetSources } from '@/ui-kit/icons/icon-registry'
import {
  BADGES,
  CROPS,
  ENTRANCE,
  FIELDS,
  FURNITURE,
  LIVESTOCK,
  PETS,
  PROPS,
  SCENE,
  type Sheets,
} from '../../art/sheets'
import { alone, resident, still, strip, type Item, type Part, type Shelf } from './part'

const stills = (sheets: Sheets) => Object.entries(sheets).map(([file, size]) => still(file, size))
/**
 * The pattern is tested against the whole key, so a folder name can match as well as a file name.
 */
const only = (sheets: Sheets, pattern: RegExp) =>
  Object.fromEntries(Object.entries(sheets).filter(([file]) => pattern.test(file)))

// ---- in every scene -----------------------------------------------------------------------------------------

const bubblePart = (frames: number[], rate: number, top = 0): Part => ({
  files: ['ui/bubbles_32x32.png'],
  width: 32,
  height: 32,
  rate,
  top,
  frames: frames.map((frame) => ({ x: (frame % 10) * 32, y: Math.floor(frame / 10) * 32 })),
})

/**
 * The bubble's base is the first part, so the emote is drawn over it. The base starts at 32 px,
 * and the item counts 40 px of height, which takes in the upper 8 px of the base.
 */
const emotes = keysOf(emoteBubbleFrames).map((name): Item => ({
  label: name,
  width: 32,
  height: 40,
  parts: [bubblePart([bubbleBaseRestFrame], 1, 32), bubblePart(emoteBubbleFrames[name], 4)],
}))
emotes.push(alone('popping in', bubblePart([...bubbleBaseInFrames, bubbleBaseRestFrame], 10)))

const CITIZEN = [
  'Bodies/Body_32x32_03.png',
  'Eyes/Eyes_32x32_02.png',
  'Outfits/Outfit_01_32x32_01.png',
  'Hairstyles/Hairstyle_01_32x32_03.png',
]

const carts = directions.map((direction): Item => {
  const { x, y, inFront } = cartOverlayOffsets[direction]
  const cart: Part = {
    files: ['characters/push_cart_items.png'],
    width: 64,
    height: 64,
    rate: cartFrameRate,
    left: 32 + x,
    top: y,
    frames: cartFrames[direction].map((frame) => ({ x: frame * 64, y: 0 })),
  }
  const pushing = { ...resident(CITIZEN, 'push_cart', cityCharacterAnims.push_cart[direction]), left: 48 }
  // Later parts cover earlier ones, so `inFront` decides whether the cart hides the resident or
  // the resident hides the cart.
  return { label: direction, width: 128, height: 100, parts: inFront ? [pushing, cart] : [cart, pushing] }
})

/**
 * A sample from a sheet with ten frames to a row. Frame 139 is in column 9 of row 13, counted from
 * 0, so it is cut out at x 288, y 416.
 */
const carried = [2, 16, 84, 96, 112, 139].map((frame) =>
  alone(`item ${frame}`, {
    files: ['sprites/pickup_items.png'],
    width: 32,
    height: 32,
    frames: [{ x: (frame % 10) * 32, y: Math.floor(frame / 10) * 32 }],
  }),
)

// ---- residents ----------------------------------------------------------------------------------------------

/** A resident with one garment or hair style exchanged, standing and walking. */
function wearing(folder: string, file: string): Item[] {
  // For accessories nothing is removed here, because the sample resident wears none; the new file
  // is then one layer more.
  const layers = CITIZEN.filter((layer) => !layer.startsWith(folder))
  // The new file is appended last and would cover everything, so the layers are sorted back into
  // this order: new eyes return to their place between body and outfit. A folder missing from this
  // list would get index -1 and land at the very back.
  const order = ['Bodies', 'Eyes', 'Outfits', 'Hairstyles', 'Accessories']
  const dressed = [...layers, `${folder}/${file}`].sort(
    (a, b) => order.indexOf(a.split('/')[0]!) - order.indexOf(b.split('/')[0]!),
  )
  return [alone(file.replace('.png', ''), resident(dressed, 'base', cityCharacterAnims.idle.down))]
}

const looks = (folder: string, entries: { file: string }[]) => entries.flatMap(({ file }) => wearing(folder, file))

function walkers(): Item[] {
  const { outfits, hairstyles, bodies, eyes } = appearanceCatalog
  // There is one item for each outfit style. The other lists have lengths of their own, so the
  // index wraps round: with 9 bodies, index 11 would take body 2. In an empty list the index would
  // be NaN, and reading the entry would throw.
  return outfits.map(({ style, variants }, i) => {
    const hair = hairstyles[i % hairstyles.length]!.variants
    const layers = [
      `Bodies/${bodies[i % bodies.length]!.file}`,
      `Eyes/${eyes[i % eyes.length]!.file}`,
      `Outfits/${variants[i % variants.length]!.file}`,
      `Hairstyles/${hair[i % hair.length]!.file}`,
    ]
    const parts = directions.map((direction, nth) => ({
      ...resident(layers, 'base', cityCharacterAnims.walk[direction]),
      left: nth * 32,
    }))
    return { label: `outfit ${style}`, width: 128, height: 64, parts }
  })
}

function actions(): Item[] {
  return keysOf(animationBundles).flatMap((bundle) =>
    animationBundles[bundle].map((name): Item => {
      // The specs of one name stand side by side, so three of them make an item 96 px wide.
      // `bundle` must be the one that lists the name, because it determines both the folder of the
      // sheets and the place of the frames on them.
      const specs = specsOf(name)
      const parts = specs.map((spec, i) => ({ ...resident(CITIZEN, bundle, spec), left: i * 32 }))
      return { label: name, width: specs.length * 32, height: 64, parts }
    }),
  )
}

const portraits = (): Item[] =>
  portraitCatalog.hairstyles.flatMap(({ variants }, i) =>
    variants.map(({ file, variant }) => {
      const { skins, eyes, accessories } = portraitCatalog
      // Accessories advance by three styles with each hair style: if there were ten, variant 1
      // would get styles 1, 4, 7, 0 and so on. The result is used for variant 1 alone, so the
      // other variants show their hair without anything on it.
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

const [STANDING] = resident(CITIZEN, 'base', cityCharacterAnims.idle.down).frames
/**
 * Every frame is cut from the same place on the sheet, and the movement comes from `dx` and `dy`,
 * with one frame for each offset. The outfit is left out, and `height` replaces the full height of
 * the resident, counted from the top of the frame.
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
  const { frameWidth, frameHeight, frameCount, frameRate, headOffsets, body, foreground } = performerTemplates[name]
  const sheet = (file: string): Part => ({
    files: [`character_performers/${file}`],
    width: frameWidth,
    height: frameHeight,
    rate: frameRate,
    frames: Array.from({ length: frameCount }, (_, i) => ({ x: i * frameWidth, y: 0 })),
  })
  // The head goes over the body and under the foreground. It has the same rate as both sheets, and
  // stays in step with them as long as there are as many offsets as frames.
  const parts = [sheet(body), head(headOffsets, frameRate, 47), sheet(foreground)]
  return { label: name, width: frameWidth, height: frameHeight, parts }
})

const row = (start: number, frames: number, rate: number): AnimationSpec => ({ row: 0, start, frames, rate })
/**
 * `strip` makes square frames, so the height is set to 64 afterwards. That works because these
 * animations are in row 0, where y is 0 whatever the height of a frame.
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
      // The last number in the file name tells whether skin plus eyes is even or odd. The same sum
      // chooses one of four groups of six frames. Skin 2 with eyes 3 gives 5: the name ends in 1,
      // and the group starts at frame 6, which is x 192.
      const file = `character_pool/pool_${skin}_${eyes}_${(skin + eyes) % 2}.png`
      const part = { ...strip(file, 32, row(((skin + eyes) % 4) * 6, 6, 6)), height: 64 }
      return alone(`pool ${skin}.${eyes}`, part)
    }),
  ),
]

// ---- the farm and its animals -------------------------------------------------------------------------------

const farmFile = (folder: string, file: string) => `farm_generator/${folder}/${file}`
const farmHand = ['Bodies/Body_3.png', 'Eyes/Eyes_Blue.png', 'Outfits/Outfit_Dungarees_Red.png']
/**
 * `strip` would not do here, because a row is 64 px high while a column is 32 px wide. A spec
 * without `start` begins at the first column.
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
      const layers = [...farmHand.filter((layer) => !layer.startsWith(folder)), `${folder}/${file}`]
      return alone(file.replace('.png', ''), farmPart(layers, farmCharacterAnims.farm_idle.down))
    }),
  )

const farmWork = keysOf(farmCharacterAnims).flatMap((action) =>
  directions.map((direction, nth): Item => {
    const spec = farmCharacterAnims[action][direction]
    const layers = [...farmHand, 'Hairstyles/Hairstyle_Short_Brown_Dark.png', 'Accessories/Accessory_Straw_Hat_Red.png']
    const tool = farmToolActions[action]
    // Without a tool, the item is as large as the worker. With one, it takes the size of the
    // tool's frame, and the worker is centred in that width.
    if (!tool) return alone(`${action} ${direction}`, farmPart(layers, spec))
    const { frameSize, frames, texture } = tool
    // A hand's feet are 32 pixels above the lower edge of a small tool's frame, 64 above that of a large one.
    const hand = { ...farmPart(layers, spec), left: frameSize / 2 - 16, top: frameSize === 96 ? 0 : 32 }
    // The tool's sheet is read with one row for each direction, so `directions` must be in the
    // order of those rows. Sharing the worker's rate keeps the two in step.
    const held = strip(farmFile('Tools', farmToolSheets[texture]), frameSize, { row: nth, frames, rate: spec.rate })
    const parts = direction === 'up' ? [held, hand] : [hand, held]
    return { label: `${action} ${direction}`, width: frameSize, height: frameSize, parts }
  }),
)

const animal = (label: string, file: string, size: number, animations: Record<string, AnimationEntry>): Item[] =>
  Object.entries(animations).map(([name, entry]) => ({
    label: `${label} ${name}`,
    width: size * Object.keys(entry).length,
    height: size,
    parts: Object.values(entry).map((spec, i) => ({ ...strip(file, size, spec), left: i * size })),
  }))

/**
 * The sheet's width is taken as 24 square frames, and the walk is in its last row. A sheet of 768
 * by 192 px would have frames of 32 px in six rows, with the walk in row 5.
 */
const livestock = Object.entries(LIVESTOCK).flatMap(([file, [width, height]]) =>
  animal(file.replace(/.*\/|\.png/g, ''), file, width / 24, {
    idle: allRound({ row: 1, frames: 6, rate: 4 }),
    walk: allRound({ row: height / (width / 24) - 1, frames: 6, rate: 8 }),
  }),
)

/** A plot as the farm lays it, with every crop in one of its two stages. */
function plot(kind: string, frame: number, scale: number): Item {
  // Plants stand eight to a row in cells of 32 px, each centred in its cell, with a lower edge
  // that doesn't depend on the scale. Plant 9 at scale 2 is in column 1 of row 1: left 64, top 32,
  // lower edge 96.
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
  // The path must be a key of `FIELDS`, or there is no size to unpack and `still` throws. The
  // ground comes first so that the crops are drawn over it.
  return { label: kind, width: 320, height: 160, parts: [...still(file, FIELDS[file]!).parts, ...crops] }
}

// ---- the interface ------------------------------------------------------------------------------------------

const kitPictures = import.meta.glob<string>('/src/ui-kit/assets/skin/*.png', {
  eager: true,
  query: '?url',
  import: 'default',
})
const icon = (pattern: RegExp) =>
  Object.entries(iconAssetSources)
    .filter(([path]) => pattern.test(path))
    .map(([path, source]) => ({ ...still(source, [32, 32]), label: path.replace(/.*\/|\.png/g, '') }))

/**
 * Each family is a function, so its shelves are put together when it is called, though lists such
 * as `emotes` and `farmWork` are built as soon as the module loads. `residents` is also the view
 * that main.ts falls back to.
 */
export const FAMILIES: Record<string, () => Shelf[]> = {
  scene: () => [
    { title: 'Emotes', ground: 'grass', items: emotes },
    { title: 'Badges', ground: 'pavement', items: stills(BADGES) },
    { title: 'Carried and given', ground: 'grass', items: carried },
    { title: 'Push cart', ground: 'pavement', items: carts },
    {
      title: 'Bubbles and street things',
      ground: 'pavement',
      items: stills(only(SCENE, /panel|dots|bar|stall|ball|plate/)),
    },
  ],
  residents: () => [
    { title: 'Walking', ground: 'pavement', items: walkers() },
    { title: 'What they do', ground: 'floor', items: actions() },
    { title: 'Performers', ground: 'floor', items: performers },
    { title: 'In the water', ground: 'paper', items: bathers },
  ],
  wardrobe: () => [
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
  ],
  portraits: () => [{ title: 'Portraits', ground: 'leather', items: portraits() }],
  animals: () => [
    { title: 'Cat portraits', ground: 'paper', items: stills(only(PETS, /portrait/)) },
    {
      title: 'Cats',
      ground: 'floor',
      items: catVariants.flatMap((cat) => animal(cat, `characters/pets/${catFile(cat)}`, 64, catAnims)),
    },
    { title: 'Dog', ground: 'grass', items: animal('dog', `characters/pets/${dogFile}`, 64, dogAnims) },
    { title: 'Livestock', ground: 'grass', items: [...livestock, ...stills(only(FIELDS, /grain/))] },
  ],
  // `frame` selects the picture of each crop: 3 is cut out at x 48, 6 at x 96. Scale 1.65 makes
  // the plants 26.4 px wide, and scale 2 fills the 32 px of a cell.
  farm: () => [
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
  ],
  furniture: () => [{ title: 'Furniture', ground: 'floor', items: stills(FURNITURE) }],
  'city-map': () => [{ title: 'City map', ground: 'grass', items: stills(PROPS) }],
  // An icon whose path matches two of these patterns is shown on both shelves. The skin pictures
  // are all given 64 by 64 px, because the glob yields addresses and no sizes.
  interface: () => [
    { title: 'Icons', ground: 'leather', items: icon(/icons/) },
    { title: 'Dock', ground: 'leather', items: icon(/dock/) },
    { title: 'Items', ground: 'paper', items: icon(/items/) },
    { title: 'Skin', ground: 'leather', items: Object.values(kitPictures).map((file) => still(file, [64, 64])) },
    {
      title: 'Before the game',
      ground: 'night',
      items: [
        alone('passer-by', { ...strip('characters/char_01.png', 32, row(0, 6, 9.7)), height: 64 }),
        ...stills(ENTRANCE),
      ],
    },
  ],
}
