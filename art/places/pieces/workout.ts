// A gym's floor, walls and exercise machines.
import type { Material } from '../../tools/canvas'
import { makeRamp, ramps, type RampName } from '../../tools/palette'
import { bricks, chance, WALL } from '../materials'
import type { Piece } from '../place'
import { block, cushion, nightWindow, stars } from './parts'
import { silvered } from './shop-parts'

/**
 * Paints a gym: colour functions for its floor and wall, then machines, pictures and track as
 * `Piece` records. The functions give a colour for a point, while the pieces lay shapes at set
 * places, later ones over earlier ones. The treadmill and the bike rest in frame 0 and move in the
 * frames of their `running` state; the rower loops through all its frames. `factoryWindow` is told
 * day or night instead of a frame.
 */
const { steel, black, orange, white, teal, yellow, red, glass, green, navy } = ramps

const slate = makeRamp(['#232c3d', '#303c50', '#3e4d63', '#4d5f76', '#5f738a', '#7a8fa3'])

/** Rubber mats with coloured flecks. */
export const rubber: Material = (x, y) => {
  if (x % 48 === 0 || y % 32 === 0) return slate(2)
  const fleck = chance(x >> 1, y, 51)
  // The mats form a chequerboard, where an odd sum of column and row is darker. At x = 50, y = 10
  // that is 1 + 0, so tone 3.
  return slate(fleck < 0.025 ? 4.5 : (Math.floor(x / 48) + (y >> 5)) % 2 ? 3 : 3.5)
}

const whitewash = bricks(white, 3)

export const clubWall: Material = (x, y) => {
  if (y < 5) return steel([0, 3, 2, 2, 1][y]!)
  // From here the tests climb from the skirting, and each relies on the ones before it: that is
  // how teal ends up 14 rows high and orange 4.
  if (y >= WALL - 4) return navy(2)
  if (y >= WALL - 18) return teal(x % 10 === 9 ? 2 : 2.5)
  return y >= WALL - 22 ? orange(3.5) : whitewash(x, y)
}

export const treadmill = (): Piece => ({
  name: 'treadmill',
  w: 78,
  h: 66,
  footprint: [2, 74, 20],
  sort: 20,
  frames: 4,
  states: { running: [1, 2, 3] },
  spots: [{ does: 'use', x: 34, up: 13, face: 'right', can: ['treadmill'], anim: { self: '' } }],
  draw(c, frame) {
    c.slant(16, 30, [59, 62], [63, 66], steel(2))
    c.round(1, 43, 74, 22, 3, steel(1.5))
    c.round(1, 42, 74, 18, 3, steel(4.5))
    c.rect(4, 45, 58, 12, black(2))
    // Marks lie 9 px apart and move 3 px to the left per frame, so the three running frames repeat
    // without a jump. A mark that passes the belt's end at 62 is covered by the hood.
    for (let x = 13 - frame * 3; x < 62; x += 9) c.rect(x, 45, 2, 12, black(4))
    c.rect(5, 61, 52, 1, orange(4))
    c.round(60, 39, 17, 25, 4, orange(2))
    c.round(60, 39, 17, 18, 4, orange(4))
    for (const y of [44, 47, 50]) c.rect(64, y, 9, 1, orange(2))
    c.slant(18, 38, [63, 67], [68, 72], steel(5))
    c.lit(44, 27, 22, 3, black, 4)
    c.stamp(54, 5, 21, 16, (b) => {
      b.round(0, 0, 21, 16, 3, black(3))
      b.rect(2, 2, 17, 9, frame ? teal(1) : black(1))
      // In frame 0 the condition on `frame` stops the loop at once, so the idle display stays
      // dark. The bars are 2 to 8 px high and share their lower edge at y = 11.
      for (let i = 0; i < 5 && frame; i++) {
        const high = 2 + ((i + frame) % 4) * 2
        b.rect(3 + i * 3, 11 - high, 2, high, green(5))
      }
      for (const [i, r] of [green, yellow, red].entries()) b.rect(4 + i * 5, 13, 3, 1, r(4))
    })
  },
})

export const spinBike = (colour: RampName): Piece => ({
  name: `spin-bike-${colour}`,
  w: 56,
  h: 50,
  footprint: [3, 50, 12],
  sort: 20,
  frames: 3,
  states: { running: [1, 2] },
  spots: [{ does: 'sit', x: 19, up: 17, face: 'right', can: ['operate'], anim: { self: '' } }],
  draw(c, frame) {
    const r = ramps[colour]
    c.lit(3, 45, 50, 4, black, 4)
    c.oval(29, 23, 23, 23, steel(5))
    c.oval(32, 26, 17, 17, black(3))
    // One spoke through 40, 34 is upright in even frames and level in odd ones, so two running
    // frames are enough to suggest a turn.
    c.rect(frame % 2 ? 33 : 40, frame % 2 ? 34 : 27, frame % 2 ? 15 : 1, frame % 2 ? 1 : 15, steel(5))
    c.slant(28, 18, [14, 18], [19, 24], r(3))
    c.slant(12, 24, [37, 41], [39, 43], r(4))
    c.round(17, 34, 26, 7, 3, r(3.5))
    c.rect(20, 35, 19, 1, r(5))
    c.round(8, 25, 17, 5, 2, black(4))
    c.lit(32, 11, 17, 3, black, 4)
    c.lit(47, 5, 3, 8, black, 4)
    c.rect(22, 40 + frame, 7, 2, black(1))
  },
})

export const mirrorWall = (w: number): Piece => ({
  name: 'mirror-wall',
  w,
  h: 58,
  layer: 'wall',
  draw(c) {
    c.lit(1, 1, w - 2, 56, steel, 4)
    c.rect(3, 3, w - 6, 52, silvered)
    c.shift(3, 40, w - 6, 15, -1)
    // The limit of `w - 20` prevents a narrow last strip: a width of 140 gets one joint, at 60.
    for (let x = 60; x < w - 20; x += 60) c.rect(x, 3, 1, 52, steel(3))
    for (const [i, r] of [yellow, ramps.pink].entries()) c.lit(10 + i * 9, 8 + i * 5, 8, 8, r, 4.5)
  },
})

/** An iron-framed window from the time when the gym was a factory, with a view of the town. */
export const factoryWindow = (): Piece => ({
  name: 'factory-window',
  w: 92,
  h: 50,
  layer: 'wall',
  light: true,
  night: true,
  // The order is sky, houses, then bars, so that the bars cross the whole view.
  draw(c, night) {
    c.rect(1, 1, 90, 45, night ? navy(2) : glass(4.5))
    if (night) stars(c, 2, 3, 88, 14)
    else c.oval(12, 8, 24, 7, white(5))
    for (let x = 2; x < 84; x += 11) {
      const top = 18 + Math.floor(chance(x, 5) * 16)
      c.rect(x, top, 11, 46 - top, (i, j) => {
        // `i` and `j` count from the corner of the piece, so the windows of all houses sit on one
        // grid. Houses step by 11, an odd number, so `x % 2` gives neighbours different tones.
        if (i % 3 !== 1 || j % 4 !== 1) return night ? navy(0.5 + (x % 2) / 2) : ramps.plasterBlue(2 + (x % 2))
        return night ? nightWindow(i, j) : glass(5)
      })
    }
    for (let x = 1; x < 92; x += 22) c.rect(x, 1, 2, 45, navy(3))
    for (const y of [1, 16, 31]) c.rect(1, y, 90, y > 1 ? 1 : 2, navy(3))
    c.lit(1, 45, 90, 4, steel, 3.5)
  },
})

/** A mural of the club's emblem: a heron on one leg, between the ends of a barbell. */
export const heronMural = (): Piece => ({
  name: 'heron-mural',
  w: 104,
  h: 72,
  layer: 'wall',
  draw(c) {
    c.oval(16, 1, 72, 70, navy(3))
    c.oval(19, 4, 66, 64, (_, y) => (y > 54 ? teal(y % 4 ? 3 : 4.5) : orange(y < 22 ? 3.5 : y < 40 ? 4 : 5)))
    c.rect(51, 48, 2, 16, navy(2))
    c.line(49, 49, 41, 55, navy(2))
    c.line(41, 55, 51, 57, navy(2))
    c.stamp(28, 8, 50, 42, (b) => {
      b.slant(30, 9, [8, 20], [0, 10], steel(3))
      b.oval(8, 25, 27, 16, white(4))
      b.oval(7, 27, 20, 11, steel(4.5))
      for (const [x, y] of [
        [29, 24],
        [29, 20],
        [26, 16],
        [23, 12],
        [23, 8],
      ] as const)
        b.oval(x, y, 6, 8, white(4))
      b.oval(22, 3, 13, 9, white(4))
      b.slant(7, 3, [34, 38], [34, 49], yellow(5))
      b.rect(22, 4, 12, 2, red(3.5))
      b.line(22, 5, 15, 9, red(3.5))
      b.rect(30, 7, 2, 2, black(1))
    })
    for (const x of [2, 86])
      c.stamp(x, 20, 16, 34, (b) => {
        b.lit(0, 15, 16, 4, steel, 4)
        // The tests on x mirror the two ends, so the large plate is always on the side nearer to
        // the heron.
        b.lit(x > 50 ? 2 : 8, 0, 6, 34, black, 4)
        b.lit(x > 50 ? 8 : 3, 5, 5, 24, black, 3.5)
      })
  },
})

/** Three lanes for sprinting that end at a wall. */
export const sprintTrack = (w: number): Piece => ({
  name: 'sprint-track',
  w,
  h: 56,
  layer: 'floor',
  bare: true,
  draw(c) {
    c.rect(0, 0, w, 56, (x, y) => (y % 18 < 2 ? ramps.cream(4) : ramps.brick(chance(x >> 1, y, 52) < 0.08 ? 3.5 : 4)))
    // Squares are counted back from the right end, so they stay whole for any `w`. `x - w` is
    // negative, and an odd sum may leave -1, which counts as true just as 1 does.
    c.rect(w - 48, 2, 18, 52, (x, y) => ((Math.floor((x - w) / 6) + Math.floor((y - 2) / 6)) % 2 ? navy(3) : white(4)))
    c.rect(56, 0, 2, 56, ramps.cream(4))
    for (let lane = 0; lane < 3; lane++) {
      for (let i = 0; i <= lane; i++) c.rect(44 - i * 6, 6 + lane * 18, 3, 10, ramps.cream(4))
      for (let x = 170; x < w - 100; x += 150)
        for (let j = 0; j < 9; j++) c.rect(x - Math.abs(j - 4), 7 + lane * 18 + j, 4, 1, ramps.brick(5))
    }
  },
})

/** Cones for a slalom. The last one has been knocked over. */
export const cones = (): Piece => ({
  name: 'cones',
  w: 104,
  h: 16,
  sort: 2,
  draw(c) {
    for (const x of [2, 30, 58]) {
      c.slant(1, 11, [x + 5, x + 7], [x + 2, x + 10], (_, y) => (y > 5 && y < 9 ? white(4) : yellow(4.5)))
      c.rect(x, 12, 12, 3, yellow(3))
    }
    // Paints the cone on its side, column by column: heights of 8, 6 and 4 px, each starting 1 px
    // lower, stay centred on y = 10.
    for (let i = 0; i < 11; i++)
      c.rect(90 + i, 6 + (i >> 2), 1, 8 - (i >> 2) * 2, i > 3 && i < 7 ? white(4) : yellow(4.5))
    c.rect(87, 4, 3, 11, yellow(3))
  },
})

/** A rowing machine with water in its drum. */
export const rower = (): Piece => ({
  name: 'rower',
  w: 92,
  h: 40,
  footprint: [2, 88, 12],
  sort: 16,
  frames: 3,
  loop: 420,
  spots: [{ does: 'sit', x: 30, up: 12, face: 'right', can: ['operate'] }],
  draw(c, frame) {
    for (const x of [4, 82]) c.lit(x, 32, 5, 7, black, 4)
    block(c, 1, 26, 90, 5, 4, ramps.wood, 3)
    cushion(c, 19, 21, 20, 7, black, 4)
    c.slant(16, 12, [53, 58], [48, 53], black(4))
    c.oval(61, 3, 28, 28, ramps.wood(2.5))
    // The water line turns about x = 75, the middle of the drum, at y = 15. The factor `frame - 1`
    // is -1, 0 and 1, so at x = 85 the line lies at 13, 15 and 17, and the water rocks.
    c.oval(64, 6, 22, 22, (x, y) => (y > 15 + ((x - 75) * (frame - 1)) / 5 ? ramps.water(4) : glass(5)))
    c.oval(72, 14, 6, 6, steel(2))
    c.line(46, 13, 72, 16, black(3))
    c.lit(44, 9, 3, 9, orange, 4)
  },
})
