import { expect, test } from 'vitest'
import { appearanceCatalog } from '@/game/sprites/appearance-catalogue'
import { FRAMES } from './animations'
import { drawBody } from './body'
import { drawHair } from './hair'
import type { Pixels } from './layer'
import { drawOutfit } from './outfits'
import { hairStyle, outfitStyle } from './residents'
import { HEIGHT, WIDTH } from './shape'

const facingDown = FRAMES.find(({ source }) => source === 74)!.figure
const handsOf = (name: string, first: number) =>
  FRAMES.filter((frame) => frame.name === name)
    .slice(first)
    .map(({ figure }) => figure.arms.map(({ path }) => path.at(-1)!))

/** Columns of a row that show something opaque; the second colour number is only a shadow. */
const shown = (pixels: Pixels, row: number) =>
  [...pixels.subarray(row * WIDTH, (row + 1) * WIDTH)].flatMap((ink, column) => (ink > 1 ? [column] : []))

/** How much of a 16 × 16 cut shows something. */
const swatch = (pixels: Pixels, top: number) =>
  Array.from({ length: 16 }, (_, row) => shown(pixels, top + row).filter((x) => x >= 8 && x < 24)).flat().length

test('a head can be put on another body: nothing but the neck is beside it', () => {
  const body = drawBody(facingDown)
  for (const row of [44, 45, 46, 47]) {
    expect(Math.min(...shown(body, row))).toBeGreaterThanOrEqual(8)
    expect(Math.max(...shown(body, row))).toBeLessThanOrEqual(23)
  }
  expect(shown(body, HEIGHT - 1)).not.toEqual([]) // and the feet stand on the last row
})

test('hair and clothes show in the corners that colour swatches are cut from', () => {
  const hair = appearanceCatalog.hairstyles.map(({ style }) => swatch(drawHair(facingDown, hairStyle(style)), 8))
  const cloth = appearanceCatalog.outfits.map(({ style }) => swatch(drawOutfit(facingDown, outfitStyle(style)), 38))
  expect(Math.min(...hair)).toBeGreaterThan(60)
  expect(Math.min(...cloth)).toBeGreaterThan(50)
})

// Pixels ahead of the feet and above them, as the scene places a ball and a bar.
const BALL = [
  [12, 18],
  [12, 18],
  [14, 17],
  [18, 16],
  [18, 19],
  [16, 24],
  [14, 28],
  [12, 34],
  [12, 34],
] as const
const BAR = [17, 16, 17, 19, 22, 25, 29, 32, 29, 25, 22, 19, 17, 16]

test('hands hold a ball and a bar where the scene draws them', () => {
  const throwing = handsOf('throw', 0)
  BALL.forEach(([ahead, above], frame) => {
    for (const [x, y] of throwing[frame]!)
      expect(Math.hypot(16 + ahead - x, HEIGHT - above - y), `ball, frame ${frame}`).toBeLessThan(8)
  })
  const lifting = handsOf('lift', 42) // facing down
  BAR.forEach((above, frame) => {
    for (const [, y] of lifting[frame]!)
      expect(Math.abs(HEIGHT - above - y), `bar, frame ${frame}`).toBeLessThanOrEqual(1)
  })
})
