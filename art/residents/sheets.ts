/** Puts the frames of a layer, such as hair, on sheets: one with all frames, and one for each animation bundle. */
import { keysOf } from '../../src/app/labels/keys-of'
import {
  animationBundles,
  bundleSheetLayout,
  bundleSourceFrames,
  sheetFrameHeight,
  sheetFrameWidth,
  sourceSheetColumns,
  type Bundle,
} from '../../src/game/sprites/sheets/sheet-layout'
import { makePlate, writePlate } from '../tools/png'
import type { Posed } from './animations'
import type { Pixels } from './layer'
import type { Figure } from './rig'

export interface Strip {
  width: number
  height: number
  pixels: Pixels
}

export const BUNDLES = keysOf(animationBundles)

/** Draws a layer's frames, and returns them by their numbers on the source sheet. */
export function drawFrames(posed: Posed[], draw: (figure: Figure) => Pixels): Map<number, Pixels> {
  const drawn = new Map<Figure, Pixels>()
  const frames = new Map<number, Pixels>()
  for (const { source, figure } of posed) {
    const pixels = drawn.get(figure) ?? draw(figure)
    drawn.set(figure, pixels)
    frames.set(source, pixels)
  }
  return frames
}

export function lay(
  width: number,
  height: number,
  frames: { x: number; y: number; pixels?: Pixels }[],
  wide = sheetFrameWidth,
): Strip {
  const sheet = new Uint8Array(width * height)
  for (const { x, y, pixels } of frames)
    if (pixels)
      for (let row = 0; row * wide < pixels.length; row++)
        sheet.set(pixels.subarray(row * wide, (row + 1) * wide), (y + row) * width + x)
  return { width, height, pixels: sheet }
}

export function bundleStrip(frames: Map<number, Pixels>, bundle: Bundle): Strip {
  const { width, height, columns } = bundleSheetLayout(bundle)
  return lay(
    width,
    height,
    bundleSourceFrames(bundle).map((source, i) => ({
      x: (i % columns) * sheetFrameWidth,
      y: Math.floor(i / columns) * sheetFrameHeight,
      pixels: frames.get(source),
    })),
  )
}

/** The source sheet: all frames of a layer, in the order of their numbers. */
export function sourceSheet(frames: Map<number, Pixels>, height: number): Strip {
  const placed = [...frames].map(([source, pixels]) => ({
    x: (source % sourceSheetColumns) * sheetFrameWidth,
    y: Math.floor(source / sourceSheetColumns) * sheetFrameHeight,
    pixels,
  }))
  return lay(sourceSheetColumns * sheetFrameWidth, height, placed)
}

/** Returns a strip as one PNG for each colour version. The pixels are compressed only once. */
export function inColours({ width, height, pixels }: Strip, versions: string[][]): Uint8Array[] {
  const numbers = new Uint8Array(256)
  for (const ink of pixels) numbers[ink] = 1
  numbers[0] = 1
  const used = [...numbers.keys()].filter((ink) => numbers[ink])
  used.forEach((ink, number) => (numbers[ink] = number))
  const numbered = pixels.map((ink) => numbers[ink]!)
  const plate = makePlate(width, height, numbered, used.length)
  return versions.map((colours) =>
    writePlate(
      plate,
      used.map((ink) => colours[ink]!),
    ),
  )
}
