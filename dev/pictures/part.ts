/** What the page's shelves consist of: items, each made of pictures on top of one another, with animation frames. */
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
  x: number // on the sheet
  y: number
  dx?: number // moves the part itself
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

/** Square frames in rows; `row` and `start` count from 0. */
export const strip = (file: string, size: number, { row, start = 0, frames, rate }: AnimationSpec): Part => ({
  files: [file],
  width: size,
  height: size,
  rate,
  frames: Array.from({ length: frames }, (_, i) => ({ x: (start + i) * size, y: row * size })),
})

/** A resident in an animation, from the strips that the client loads. */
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
