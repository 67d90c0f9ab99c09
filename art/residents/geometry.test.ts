/*
 * Checks rules of the artwork on freshly drawn pixels instead of comparing them with stored
 * pictures. Small helpers pick figures out of `FRAMES` and read which pixels are opaque; the tests
 * then compare layers of the same figure, index by index. Several tests gather the offenders by
 * name and expect an empty list, so that a failure says which style or frame is wrong.
 */
import { expect, test } from 'vitest'
import { appearanceCatalog } from '@/game/sprites/looks/appearance-catalogue'
import { hypot } from '../tools/maths'
import { drawAccessory } from './accessories'
import { FRAMES } from './animations'
import { drawBody } from './body'
import { drawEyes } from './eyes'
import { drawHair } from './hair'
import type { Pixels } from './layer'
import { drawOutfit } from './outfits'
import { drawFace, drawPortraitAccessory, drawPortraitHair, PORTRAIT } from './portraits'
import { hairStyle, outfitStyle } from './residents'
import { HEIGHT, WIDTH } from './shape'
import { ACCESSORIES } from './styles/accessories/all'
import { HATS } from './styles/accessories/hats'
import { HAIR_STYLES } from './styles/hair/all'

const figuresOf = (name: string) => FRAMES.filter((frame) => frame.name === name).map(({ figure }) => figure)
/**
 * The first of every six idle frames. The tests for outlines and hats use these to see a figure
 * from its different sides.
 */
const standing = figuresOf('idle').filter((_, frame) => frame % 6 === 0)
/**
 * If no frame had this source, reading `figure` would throw and none of the tests would run.
 */
const facingDown = FRAMES.find(({ source }) => source === 74)!.figure
/**
 * The last point of an arm's path is the hand; the first is the shoulder.
 */
const handsOf = (name: string) => figuresOf(name).map(({ arms }) => arms.map(({ path }) => path.at(-1)!))

/** Colour 0 is transparent, and colour 1 is only a shadow. */
const opaque = (ink = 0) => ink > 1
/**
 * Returns the opaque columns of a row from left to right. It steps by WIDTH, so it doesn't suit
 * portraits, whose rows are PORTRAIT pixels long.
 */
const shown = (pixels: Pixels, row: number) =>
  [...pixels.subarray(row * WIDTH, (row + 1) * WIDTH)].flatMap((ink, column) => (opaque(ink) ? [column] : []))

/** How many pixels of a 16 × 16 cut are opaque. */
const swatch = (pixels: Pixels, top: number) =>
  Array.from({ length: 16 }, (_, row) => shown(pixels, top + row).filter((x) => x >= 8 && x < 24)).flat().length

test('no shoulder or arm reaches the rows of the neck, so that heads can be swapped', () => {
  const body = drawBody(facingDown)
  for (const row of [44, 45, 46, 47]) {
    expect(Math.min(...shown(body, row))).toBeGreaterThanOrEqual(8)
    expect(Math.max(...shown(body, row))).toBeLessThanOrEqual(23)
  }
})

test('a figure has no gap from head to feet, and reaches the lower edge of its frame unless it jumps or sleeps', () => {
  // Each figure becomes a string with one sign for each row, from the top down. "..####" passes
  // and "..##.#" has a gap; "..###." passes only for a throw or a sleep. At least one row above
  // the head must be clear.
  const broken = FRAMES.filter(({ name, figure }) => {
    if (figure.alone) return false
    const body = drawBody(figure)
    const drawn = Array.from({ length: HEIGHT }, (_, row) => (shown(body, row).length ? '#' : '.')).join('')
    return !(name === 'throw' || name === 'sleep' ? /^\.+#+\.*$/ : /^\.+#+$/).test(drawn)
  })
  expect(broken.map(({ name, source }) => `${name} ${source}`)).toEqual([])
})

// A swatch has 256 pixels, so hair must fill about a quarter of it and cloth about a fifth.
test('hair and clothes fill the areas that colour swatches are cut from', () => {
  const hair = appearanceCatalog.hairstyles.map(({ style }) => swatch(drawHair(facingDown, hairStyle(style)), 8))
  const cloth = appearanceCatalog.outfits.map(({ style }) => swatch(drawOutfit(facingDown, outfitStyle(style)), 38))
  expect(Math.min(...hair)).toBeGreaterThan(60)
  expect(Math.min(...cloth)).toBeGreaterThan(50)
})

test('every outfit has a distinct outline', () => {
  const outlines = appearanceCatalog.outfits.map(({ style }) =>
    standing.flatMap((figure) => {
      // The body is added to the clothes, so that only what stands out beyond it can tell two
      // outfits apart.
      const body = drawBody(figure)
      return Array.from(drawOutfit(figure, outfitStyle(style)), (ink, i) => opaque(ink) || opaque(body[i]))
    }),
  )
  // Compares each outfit with those before it, so that a pair is met once. The differing pixels
  // are summed over all standing figures: 47 are too few, 48 are enough.
  const alike = outlines.flatMap((one, i) =>
    outlines
      .slice(0, i)
      .flatMap((other, j) => (one.filter((on, at) => on !== other[at]).length < 48 ? [`${j + 1} and ${i + 1}`] : [])),
  )
  expect(alike).toEqual([])
})

test('a walker stays upright, takes equal steps, and shows two legs in a stride', () => {
  const steps = figuresOf('walk').slice(0, 6)
  // Pixels run row by row, so the first opaque one lies in the highest row. A smaller number is
  // higher up.
  const top = (pixels: Pixels) => Math.floor(pixels.findIndex(opaque) / WIDTH)
  for (const step of steps) expect(top(drawBody(step))).toBeLessThanOrEqual(top(drawBody(standing[0]!)))
  const [first = [], second = []] = [steps[0]!, steps[3]!].map((stride) => shown(drawBody(stride), 60))
  // Counts from the first to the last column, gaps included. Columns 10 to 12 and 18 to 20 span 11
  // with 6 opaque, which leaves a gap of 5 between the legs.
  const span = (columns: number[]) => columns.at(-1)! - columns[0]! + 1
  expect(span(first)).toBe(span(second))
  for (const legs of [first, second]) expect(span(legs) - legs.length).toBeGreaterThanOrEqual(3)
})

test('no fringe hides the eyes', () => {
  const eyes = drawEyes(facingDown)
  // Only rows from 36 down count; hair may overlap the eye layer above that.
  const blinding = Object.entries(HAIR_STYLES).filter(([, style]) =>
    drawHair(facingDown, style).some((ink, i) => i >= 36 * WIDTH && opaque(ink) && opaque(eyes[i])),
  )
  expect(blinding.map(([name]) => name)).toEqual([])
})

test('portraits have no gap between hair and head', () => {
  const face = drawFace()
  const slit = Object.entries(HAIR_STYLES).filter(([, style]) => {
    const hair = drawPortraitHair(style)
    const covered = (i: number) => opaque(hair[i]) || opaque(face[i])
    // A clear pixel with covered ones directly above and below. Two side by side make a slit; a
    // single one is let through.
    const pinched = (i: number) => !covered(i) && covered(i - PORTRAIT) && covered(i + PORTRAIT)
    return hair.some((_, i) => pinched(i) && pinched(i + 1))
  })
  expect(slit.map(([name]) => name)).toEqual([])
})

/**
 * These names are looked up in `ACCESSORIES`, so each must be a key there too.
 */
const COVERING_HATS = [...Object.keys(HATS).filter((name) => name !== 'Party_Cone'), 'Bataclava', 'Zombie_Brain']

test.each(COVERING_HATS)('no hair sticks out of the crown of the %s, from any side or in a portrait', (name) => {
  const hat = ACCESSORIES[name]!
  // `crown` is an index, not a row: 20 * WIDTH limits the check to rows 0 to 19. Hair below may
  // show.
  const through = (hair: Pixels, worn: Pixels, crown: number) =>
    hair.some((ink, i) => i < crown && opaque(ink) && !opaque(worn[i]))
  const misfits = Object.entries(HAIR_STYLES).flatMap(([cut, style]) => [
    ...standing
      .filter((figure) => through(drawHair(figure, style), drawAccessory(figure, hat), 20 * WIDTH))
      .map(({ view }) => `${cut}, ${view}`),
    ...(through(drawPortraitHair(style), drawPortraitAccessory(hat), 24 * PORTRAIT) ? [`${cut}, portrait`] : []),
  ])
  expect(misfits).toEqual([])
})

// Where the scene draws the ball in each frame: pixels ahead of the feet, and above them. For the bar: only above.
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

test('hands are where the scene draws the ball and the barbell that they hold', () => {
  const throwing = handsOf('throw')
  // The feet are at x = 16. In frame 0 the ball is at x = 28, 18 rows above the lower edge, and
  // both hands must be less than 8 pixels from it.
  BALL.forEach(([ahead, above], frame) => {
    for (const [x, y] of throwing[frame]!)
      expect(hypot(16 + ahead - x, HEIGHT - above - y), `ball, frame ${frame}`).toBeLessThan(8)
  })
  // `BAR` has 14 frames, so 42 skips three rounds of the lift.
  const lifting = handsOf('lift').slice(42) // facing down
  BAR.forEach((above, frame) => {
    for (const [, y] of lifting[frame]!)
      expect(Math.abs(HEIGHT - above - y), `bar, frame ${frame}`).toBeLessThanOrEqual(1)
  })
})
