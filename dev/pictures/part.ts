/** The pictures page shows shelves of items. An item has parts: pictures on top of one another, perhaps animated. */
import type { AnimationSpec } from '@/game/sprites/animations/city-animations'
import {
  bundleFramePosition,
  sheetFrameHeight,
  sheetFrameWidth,
  sourceFramesOf,
  type Bundle,
} from '@/game/sprites/sheets/sheet-layout'
import type { Sheets } from '../../art/sheets'

export interface Frame {
  x: number // px on the sheet
  y: number
  dx?: number // px by which the whole part is moved during this frame
  dy?: number
}

export interface Part {
  files: string[] // paths below /assets or whole addresses, from back to front; the frames are the same for all
  width: number
  height: number
  frames: Frame[]
  rate?: number // frames a second
  left?: number
  top?: number
  scale?: number
}

export interface Item {
  label: string
  width: number
  height: number
  parts: Part[]
}

export type Ground = 'floor' | 'grass' | 'pavement' | 'paper' | 'leather' | 'night'

export interface Shelf {
  title: string
  ground: Ground
  items: Item[]
}

export const alone = (label: string, part: Part): Item => ({
  label,
  width: part.width * (part.scale ?? 1),
  height: part.height * (part.scale ?? 1),
  parts: [part],
})

const nameOf = (file: string) =>
  file
    .split('/')
    .at(-1)!
    .replace(/\.png.*/, '')

export const still = (file: string, [width, height]: readonly [number, number]): Item =>
  alone(nameOf(file), { files: [file], width, height, frames: [{ x: 0, y: 0 }] })

/** For a sheet with rows of square frames. `row` and `start` count from 0. */
export const strip = (file: string, size: number, { row, start = 0, frames, rate }: AnimationSpec): Part => ({
  files: [file],
  width: size,
  height: size,
  rate,
  frames: Array.from({ length: frames }, (_, i) => ({ x: (start + i) * size, y: row * size })),
})

/** Shows a resident's animation with the sheets that the client loads. */
export function resident(layers: string[], bundle: Bundle, spec: AnimationSpec): Part {
  return {
    files: layers.map((layer) => `character_generator/bundles/${bundle}/${layer}`),
    width: sheetFrameWidth,
    height: sheetFrameHeight,
    rate: spec.rate,
    frames: sourceFramesOf(spec).map((frame) => bundleFramePosition(bundle, frame)),
  }
}

export const row = (start: number, frames: number, rate: number): AnimationSpec => ({ row: 0, start, frames, rate })

export const stills = (sheets: Sheets): Item[] => Object.entries(sheets).map(([file, size]) => still(file, size))
export const only = (sheets: Sheets, pattern: RegExp): Sheets =>
  Object.fromEntries(Object.entries(sheets).filter(([file]) => pattern.test(file)))
