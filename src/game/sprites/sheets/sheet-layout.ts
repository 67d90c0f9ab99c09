/**
 * Finds the frames of a resident's animations in the picture files. Each layer, such as the hair, is drawn on one large
 * source sheet. The client loads smaller pictures cut from it, each with one animation or a few that are needed
 * together. The programs in `art/` use this file, too.
 */
import { cityAnimationSpecs, type AnimationSpec, type CityAnimation } from '../animations/city-animations'

export const sheetFrameWidth = 32
export const sheetFrameHeight = 64
export const sourceSheetColumns = 56
const maxBundleColumns = 32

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

export const sourceFramesOf = ({ row, start = 0, frames }: AnimationSpec): number[] =>
  Array.from({ length: frames }, (_, i) => row * sourceSheetColumns + start + i)

/** Returns the numbers of a bundle's frames on the source sheet, in their order in the bundle's own picture. */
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
