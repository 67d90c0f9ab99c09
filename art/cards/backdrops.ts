/** What stands behind the subject of a card: calm in the middle, where the subject goes, with details near the top. */
import { chance } from '../places/materials'
import type { Canvas } from '../tools/canvas'
import { atan2, hypot, sin } from '../tools/maths'
import { ramps, shade, type Colour, type Ramp } from '../tools/palette'

/**
 * The size of the picture inside the frame. Faces and back both use it, which makes the two sides
 * of a card equally large.
 */
export const VIEW = { w: 84, h: 116 }
/** The row on which the subject stands. */
export const FOOT = 106
const { w: W, h: H } = VIEW
const { cream, white, yellow, wood, woodPale, woodDark, navy, red, hedge, leaf, pink, teal, orange, glass } = ramps

/** Paints bands of colour from the top down. Where two bands meet, two rows are chequered. */
function sky(c: Canvas, r: Ramp, tones: number[], height = H): void {
  const band = height / tones.length
  // On a chequerboard, every other pixel is looked up two rows further down. With bands of 20
  // rows, those pixels of rows 18 and 19 already take the second tone. Rows below the given height
  // keep the last tone.
  c.rect(0, 0, W, H, (x, y) => r(tones[Math.min(tones.length - 1, Math.floor((y + ((x + y) % 2) * 2) / band))]!))
}

/**
 * Darkens what is already there, so the ground must be painted first. The oval is centred on the
 * row where the subject stands.
 */
function shadow(c: Canvas): void {
  c.oval(12, FOOT - 5, 62, 10, (x, y) => shade(c.get(x, y), -1))
}

function twinkle(c: Canvas, x: number, y: number, colour: Colour, reach = 2): void {
  c.rect(x - reach, y, 2 * reach + 1, 1, colour)
  c.rect(x, y - reach, 1, 2 * reach + 1, colour)
  if (reach > 2) c.rect(x - 1, y - 1, 3, 3, colour)
}

function stars(c: Canvas, height: number): void {
  // Every third star is bright, 8 of the 22.
  for (let i = 0; i < 22; i++)
    c.dot(Math.floor(chance(i, 1) * W), Math.floor(chance(i, 2) * height), cream(i % 3 ? 1 : 4))
  twinkle(c, 11, 11, yellow(5))
  twinkle(c, 34, 20, cream(4), 1)
}

function cloud(c: Canvas, x: number, y: number, r: Ramp, tone = 4): void {
  // The darker shape is a pixel wider and reaches two rows lower than the one laid over it, and
  // what sticks out becomes the cloud's shaded edge.
  c.round(x, y + 6, 30, 7, 3, r(tone - 1))
  c.round(x, y + 5, 29, 6, 3, r(tone))
  c.oval(x + 5, y, 12, 10, r(tone))
  c.oval(x + 14, y + 2, 10, 8, r(tone))
}

/**
 * A larger level puts the hills lower on the card. One wave is about 94 pixels long, a little more
 * than the width of the view, and the phase keeps two ranges from rising in the same places.
 */
function hills(c: Canvas, level: number, swell: number, phase: number, r: Ramp, tone: number): void {
  for (let x = 0; x < W; x++) {
    const top = Math.round(level + sin(x / 15 + phase) * swell)
    // Each column is filled down past the bottom edge, so hills cover whatever was painted lower
    // down; distant ones must come first.
    c.rect(x, top, 1, H, r(tone))
    c.dot(x, top, r(tone + 0.5))
  }
}

function floorboards(c: Canvas, top: number, r: Ramp): void {
  c.rect(0, top, W, H, (x, y) => {
    const board = Math.floor((y - top) / 7)
    // A dark seam closes every seventh row. The joints move by 23 from board to board so that they
    // don't line up: the first board has them at 0 and 48, the second at 25 and 73.
    return r((y - top) % 7 === 6 || (x + board * 23) % 48 === 0 ? 2 : 3 + (board % 2) / 2)
  })
  c.shift(0, top, W, 2, -1)
  shadow(c)
}

/** A string that sags from edge to edge. */
function garland(c: Canvas, colour: Colour, places: number[], hang: (x: number, y: number, nth: number) => void): void {
  // The sine runs through half a wave, so the string hangs at row 3 at the edges and row 9 in the
  // middle.
  const height = (x: number) => Math.round(3 + sin((x / W) * Math.PI) * 6)
  for (let x = 0; x < W; x++) c.dot(x, height(x), colour)
  places.forEach((x, nth) => hang(x, height(x) + 1, nth))
}

function parlour(c: Canvas, hue: Ramp): void {
  c.rect(0, 0, W, H, (x) => hue(x % 14 < 7 ? 4.5 : 4))
  // Every second column is moved down by half a step. The lowest motif ends at row 71, just above
  // the rail.
  for (let y = 4; y < 72; y += 12) for (let x = 3; x < W; x += 14) twinkle(c, x, y + (x % 28 < 14 ? 0 : 6), hue(5), 1)
  c.rect(0, 74, W, 18, (x) => cream(x % 12 ? 3 : 2))
  c.lit(-1, 72, W + 2, 4, cream, 3)
  floorboards(c, 92, woodPale)
  garland(c, woodDark(3), [8, 22, 36, 49, 63, 77], (x, y, nth) => {
    const flag = [red, cream, yellow][nth % 3]!
    c.slant(y, 9, [x - 4, x + 5], [x, x + 1], flag(3.5))
    c.rect(x - 4, y, 9, 1, flag(2))
  })
}

function meadow(c: Canvas, hue: Ramp): void {
  sky(c, hue, [3.5, 4, 4.5, 5], 80)
  c.oval(60, 6, 17, 17, yellow(5))
  c.oval(62, 8, 13, 13, cream(4))
  cloud(c, 4, 9, white)
  cloud(c, 62, 34, white)
  hills(c, 70, 5, 1, teal, 4.5)
  for (let x = 1; x < W; x += 8) c.round(x, 74, 5, 18, 1, white(3.5))
  c.rect(0, 79, W, 2, white(2.5))
  // Comes after the fence, whose posts reach row 91, so that the near slope hides their feet.
  hills(c, 88, 2, 4, hedge, 3.5)
  for (let i = 0; i < 14; i++) {
    const [x, y] = [2 + i * 6, 94 + Math.floor(chance(i, 3) * 19)]
    if (i % 3) c.art(x, y, ['g.g', '.g.'], { g: hedge(2.5) })
    else c.art(x, y, ['.w.', 'wyw', '.w.'], { w: white(4), y: yellow(3.5) })
  }
  shadow(c)
}

function boutique(c: Canvas, hue: Ramp): void {
  c.rect(0, 0, W, H, hue(1.5))
  c.slant(0, 94, [32, 52], [-4, W + 4], hue(2.5))
  c.slant(0, 94, [36, 48], [10, W - 10], hue(3.5))
  floorboards(c, 94, wood)
  const pleats = (x: number) => red([1.5, 2.5, 3, 2][Math.floor(x / 2) % 4]!)
  for (let y = 0; y < 96; y++) {
    // Each curtain narrows from 18 pixels at the top to 5 above the tie at rows 56 to 58, then
    // widens from 4 to 8 below it.
    const wide = Math.round(y < 58 ? 18 - (y * y) / 250 : 4 + (y - 58) / 10)
    for (const x of [0, W - wide]) c.rect(x, y, wide, 1, y > 55 && y < 59 ? yellow(3.5) : pleats)
  }
  // The scallops are 23 wide but stand 21 apart, so they overlap and leave no gaps. They start
  // above the card, and only their lower parts show.
  for (let x = 0; x < W; x += 21) {
    c.oval(x - 1, -9, 23, 20, yellow(3.5))
    c.oval(x - 1, -11, 23, 20, red(2))
    c.oval(x + 2, -10, 17, 15, red(3))
  }
}

function treetop(c: Canvas, hue: Ramp): void {
  sky(c, hue, [3.5, 4, 4.5, 5, 5])
  cloud(c, 56, 24, white)
  cloud(c, -10, 52, white)
  hills(c, 98, 4, 2, teal, 4.5)
  hills(c, 108, 3, 5, hedge, 3)
  for (const lift of [0, 1]) c.line(0, 14 + lift, 44, 3 + lift, woodDark(4 - lift))
  c.line(16, 11, 26, 19, woodDark(3))
  for (const [x, y] of [
    [3, 9],
    [11, 14],
    [17, 5],
    [26, 18],
    [29, 8],
    [40, 3],
  ] as const) {
    c.round(x + 2, y + 2, 5, 3, 1, leaf(4))
    c.art(x - 2, y - 2, ['.pp..', 'ppppp', 'ppypP', '.pppP', '.PP..'], { p: pink(5), P: pink(3.5), y: yellow(4) })
  }
}

/**
 * The houses are 12 wide and stand 13 apart, with a strip of sky between them. They run on below
 * the ground row, so the caller has to paint a floor or roof over their feet afterwards.
 */
function skyline(c: Canvas, ground: number, colour: Colour): void {
  for (let x = -3, n = 0; x < W; x += 13, n++) {
    const top = ground - 16 - Math.floor(chance(n, 7) * 26)
    c.rect(x, top, 12, H, colour)
    for (let y = top + 4; y < ground; y += 6)
      for (const i of [2, 7]) if (chance(x + i, y) < 0.35) c.rect(x + i, y, 2, 3, yellow(3))
  }
}

function nightMarket(c: Canvas, hue: Ramp): void {
  sky(c, hue, [0, 0.5, 1, 1.5], 88)
  skyline(c, 88, navy(1))
  floorboards(c, 88, wood)
  garland(c, navy(4), [13, 42, 71], (x, y, nth) => {
    const paper = nth === 1 ? orange : red
    // The glow lightens every other pixel of the scene behind, so it must follow the background
    // and precede the lantern.
    c.oval(x - 11, y - 3, 22, 22, (i, j) => ((i + j) % 2 ? shade(c.get(i, j), 1) : 0))
    c.rect(x - 3, y, 6, 15, yellow(2.5))
    c.oval(x - 7, y + 2, 14, 11, paper(3))
    c.oval(x - 5, y + 3, 9, 9, paper(4.5))
    c.oval(x - 2, y + 4, 4, 7, yellow(5))
    c.rect(x - 1, y + 15, 2, 3, paper(3))
  })
}

function rooftop(c: Canvas, hue: Ramp): void {
  sky(c, hue, [0.5, 1, 1.5, 2, 2.5], 100)
  stars(c, 60)
  c.oval(14, 16, 60, 60, yellow(5))
  c.oval(15, 16, 56, 56, cream(3.5))
  for (const [x, y, size] of [
    [52, 24, 9],
    [62, 38, 5],
    [24, 26, 6],
  ] as const)
    c.oval(x, y, size, size, cream(2.5))
  skyline(c, 112, navy(2))
  c.rect(0, FOOT - 4, W, H, (x, y) => ramps.roof(y % 6 === 5 || (x + Math.floor(y / 6) * 4) % 8 === 0 ? 1 : 2.5))
  c.lit(-1, FOOT - 5, W + 2, 4, ramps.roof, 3)
}

function peaks(c: Canvas, hue: Ramp): void {
  sky(c, hue, [1, 1.5, 2, 2.5, 3.5, 4.5], 100)
  stars(c, 44)
  c.oval(56, 7, 20, 20, cream(3.5))
  c.oval(66, 12, 5, 5, cream(2.5))
  for (const [x, top, tone] of [
    [10, 58, 2],
    [70, 52, 2],
    [38, 72, 1.5],
    [84, 78, 1],
    [0, 82, 1],
  ] as const) {
    // The peaks are listed from far to near, each covering those before it, and the near ones are
    // darker. The second, lighter slant shares the left edge but is only 16 wide at the base, so
    // just the left flank is lit.
    c.slant(top, H - top, [x - 2, x + 2], [x - 30, x + 30], hue(tone))
    c.slant(top, H - top, [x - 2, x], [x - 30, x - 14], hue(tone + 0.5))
  }
  c.rect(0, 104, W, H, glass(3))
  for (const [x, y] of [
    [-8, 96],
    [58, 94],
    [12, 102],
    [38, 101],
    [-6, 107],
    [62, 106],
    [26, 108],
  ] as const)
    cloud(c, x, y, glass, y > 104 ? 5 : 4)
}

/** Rays and stars, for the rarest card of each set. */
function glory(c: Canvas, hue: Ramp): void {
  c.rect(0, 0, W, H, (x, y) => {
    // The half pixels put the centre between columns 41 and 42, which makes both halves of the
    // card alike.
    const [dx, dy] = [x + 0.5 - W / 2, y + 0.5 - 62]
    // Twenty rays of 18 degrees, alternately light and dark. Adding 20.5 keeps the number between
    // 10.5 and 30.5, so the remainder is never negative, and its half centres a ray on the
    // vertical.
    const ray = Math.floor((atan2(dx, dy) / Math.PI) * 10 + 20.5) % 2
    const ring = Math.floor((hypot(dx, dy) + ((x + y) % 2) * 2) / 17)
    // Each ring of 17 pixels is 0.75 darker than the one inside it, and a light ray gains the same
    // amount. The corners lie in ring 4, so the tone stays between 1 and 4.75.
    return hue(4 - ring * 0.75 + ray * 0.75)
  })
  shadow(c)
  for (const [x, y, reach] of [
    [42, 13, 5],
    [16, 20, 3],
    [69, 18, 3],
    [28, 9, 1],
    [57, 8, 2],
    [8, 40, 2],
    [77, 38, 1],
  ] as const)
    twinkle(c, x, y, yellow(5), reach)
  for (const [x, y] of [
    [2, 2],
    [W - 3, 2],
  ] as const)
    c.rect(x, y, 1, H - 4, yellow(4))
  for (const y of [2, H - 3]) c.rect(2, y, W - 4, 1, yellow(4))
}

/**
 * The keys are the names a card may give as its backdrop. Each function must fill the whole view,
 * as the subject is drawn straight on top.
 */
export const BACKDROPS = { parlour, meadow, boutique, treetop, nightMarket, rooftop, peaks, glory }
export type BackdropName = keyof typeof BACKDROPS
