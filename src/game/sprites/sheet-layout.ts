/**
 * Where every frame of a resident is. Each layer is drawn on a source sheet, one animation a row; what ships are strips
 * that hold only the frames of a few animations that are needed together. Both the client and the drawing program read
 * these tables.
 */
export const sheetFrameWidth = 32
export const sheetFrameHeight = 64
export const sourceSheetColumns = 56
const maxBundleColumns = 32

export type Direction = 'right' | 'up' | 'left' | 'down'
export const sheetDirections: Direction[] = ['right', 'up', 'left', 'down'] // the order on every sheet

export interface AnimationSpec {
  row: number
  start?: number // column of the first frame
  frames: number
  rate: number // frames a second
  repeat?: 0 // plays once; absent: for ever
}

/** By direction, or by a word of its own for what is seen from one side only. */
export type AnimationEntry = Record<string, AnimationSpec>
export interface AnimationGroup {
  animFrames: Record<string, AnimationSpec>
}

type Spec = Omit<AnimationSpec, 'start'>

const nth = (spec: Spec, i: number): AnimationSpec => ({ ...spec, start: i * spec.frames })
const sideways = (spec: Spec) => ({ right: nth(spec, 0), left: nth(spec, 1) })
/** One row that shows all four directions, one after the other. */
export const allRound = (spec: Spec): Record<Direction, AnimationSpec> => ({
  right: nth(spec, 0),
  up: nth(spec, 1),
  left: nth(spec, 2),
  down: nth(spec, 3),
})

export const cityCharacterAnims = {
  idle: allRound({ row: 1, frames: 6, rate: 4 }),
  walk: allRound({ row: 2, frames: 6, rate: 8 }),
  sleep: { single: { row: 3, frames: 6, rate: 2 } },
  sit: sideways({ row: 4, frames: 6, rate: 4 }),
  sit2: sideways({ row: 5, frames: 6, rate: 4 }),
  phone: {
    animFrames: {
      phone_out: { row: 6, start: 0, frames: 3, rate: 6, repeat: 0 },
      phone_loop: { row: 6, start: 3, frames: 6, rate: 4 },
      phone_away: { row: 6, start: 9, frames: 3, rate: 6, repeat: 0 },
    },
  },
  read: {
    loop: { row: 7, start: 0, frames: 6, rate: 4 },
    books: { row: 7, start: 14, frames: 6, rate: 4 }, // the book alone, drawn over its reader
  },
  push_cart: allRound({ row: 8, frames: 6, rate: 8 }),
  pick_up: allRound({ row: 9, frames: 12, rate: 12, repeat: 0 }),
  play: allRound({ row: 9, frames: 12, rate: 8 }),
  gift: allRound({ row: 10, frames: 10, rate: 10, repeat: 0 }),
  lift: allRound({ row: 11, frames: 14, rate: 12, repeat: 0 }),
  lift_loop: allRound({ row: 11, frames: 14, rate: 12 }),
  throw: allRound({ row: 12, frames: 14, rate: 10, repeat: 0 }),
  renovation: allRound({ row: 13, frames: 6, rate: 5 }),
  punch: allRound({ row: 14, frames: 6, rate: 8 }),
  stab: allRound({ row: 15, frames: 6, rate: 8 }),
  hurt: allRound({ row: 19, frames: 3, rate: 8, repeat: 0 }),
} satisfies Record<string, AnimationEntry | AnimationGroup>

export type CityAnimation = keyof typeof cityCharacterAnims

export const animationBundles = {
  base: ['idle', 'walk', 'sit', 'sit2', 'sleep'],
  phone: ['phone'],
  read: ['read'],
  push_cart: ['push_cart'],
  pickup: ['pick_up', 'play'],
  gift: ['gift'],
  throw: ['throw'],
  lift: ['lift', 'lift_loop'],
  combat: ['punch', 'stab', 'hurt'],
  renovation: ['renovation'],
} satisfies Record<string, CityAnimation[]>

export type Bundle = keyof typeof animationBundles

export function isAnimGroup(entry: AnimationEntry | AnimationGroup): entry is AnimationGroup {
  return 'animFrames' in entry
}

export function cityAnimationSpecs(animation: CityAnimation): AnimationSpec[] {
  const entry: AnimationEntry | AnimationGroup = cityCharacterAnims[animation]
  return Object.values(isAnimGroup(entry) ? entry.animFrames : entry)
}

/** Frames are numbered across the source sheet: row × 56 + column. */
export const sourceFramesOf = ({ row, start = 0, frames }: AnimationSpec): number[] =>
  Array.from({ length: frames }, (_, i) => row * sourceSheetColumns + start + i)

/** The frames of a bundle in the order they have on its strip. */
export function bundleSourceFrames(bundle: Bundle): number[] {
  const frames = animationBundles[bundle].flatMap(cityAnimationSpecs).flatMap(sourceFramesOf)
  return [...new Set(frames)].sort((a, b) => a - b)
}

export interface BundleSheetLayout {
  frameCount: number
  columns: number
  width: number
  height: number
}

export function bundleSheetLayout(bundle: Bundle): BundleSheetLayout {
  const frameCount = bundleSourceFrames(bundle).length
  const columns = Math.min(maxBundleColumns, frameCount)
  return {
    frameCount,
    columns,
    width: columns * sheetFrameWidth,
    height: Math.ceil(frameCount / columns) * sheetFrameHeight,
  }
}

export function bundleFramePosition(bundle: Bundle, sourceFrame: number): { x: number; y: number } {
  const index = bundleSourceFrames(bundle).indexOf(sourceFrame)
  if (index < 0) throw new Error(`city texture bundle ${bundle} has no source frame ${sourceFrame}`)
  const { columns } = bundleSheetLayout(bundle)
  return { x: (index % columns) * sheetFrameWidth, y: Math.floor(index / columns) * sheetFrameHeight }
}

/** A resident's head on a musician's body; `headOffsets` says where the head is in each frame. */
export interface PerformerTemplate {
  frameWidth: number
  frameHeight: number
  frameCount: number
  frameRate: number
  headOffsets: { x: number; y: number }[]
  body: string
  foreground: string
  assetVersion: string
}

const bobbing = (x: number, ...heights: number[]) => heights.map((y) => ({ x, y }))

export const performerTemplates = {
  singing: {
    frameWidth: 32,
    frameHeight: 64,
    frameCount: 6,
    frameRate: 10,
    headOffsets: bobbing(0, 0, 0, -2, -2, 0, 0),
    body: 'singing-body.png',
    foreground: 'singing-foreground.png',
    assetVersion: '3547be24e0ce1481',
  },
  guitar: {
    frameWidth: 64,
    frameHeight: 64,
    frameCount: 12,
    frameRate: 10,
    headOffsets: bobbing(16, -2, -2, -4, -4, -2, -2, -2, -2, -4, -4, -2, -2),
    body: 'guitar-body.png',
    foreground: 'guitar-foreground.png',
    assetVersion: '2763d62aed3976f2',
  },
  percussion: {
    frameWidth: 32,
    frameHeight: 64,
    frameCount: 12,
    frameRate: 10,
    headOffsets: bobbing(0, -6, -6, -8, -8, -6, -6, -6, -6, -8, -8, -6, -6),
    body: 'percussion-body.png',
    foreground: 'percussion-foreground.png',
    assetVersion: '3fcda394118988d0',
  },
} satisfies Record<string, PerformerTemplate>

/** A resident's head in the water of a bath. */
export const soakTemplate = {
  file: 'water.png',
  frameWidth: 32,
  frameHeight: 64,
  frameCount: 6,
  frameRate: 4,
  headStartFrame: 74, // the first frame of standing and facing down
  headHeight: 50,
  headOffsetY: -4,
  assetVersion: 'a2bfde6392b87342',
}
