// What a gym is for: machines that go nowhere, and iron.
import type { Canvas, Material } from '../../tools/canvas'
import { makeRamp, ramps, type Ramp, type RampName } from '../../tools/palette'
import { bricks, chance, planks, WALL } from '../materials'
import type { Piece } from '../place'
import { block, cushion } from './parts'
import { silvered } from './shop-parts'

const { steel, black, orange, white, teal, yellow, red, blue, glass, woodPale, green, navy } = ramps

const slate = makeRamp(['#232c3d', '#303c50', '#3e4d63', '#4d5f76', '#5f738a', '#7a8fa3'])

/** Rubber mats with coloured flecks. */
export const rubber: Material = (x, y) => {
  if (x % 48 === 0 || y % 32 === 0) return slate(2)
  const fleck = chance(x >> 1, y, 51)
  return slate(fleck < 0.025 ? 4.5 : (Math.floor(x / 48) + (y >> 5)) % 2 ? 3 : 3.5)
}

const whitewash = bricks(white, 3)

/** Whitewashed brick with the club's stripes. */
export const clubWall: Material = (x, y) => {
  if (y < 5) return steel([0, 3, 2, 2, 1][y]!)
  if (y >= WALL - 4) return navy(2)
  if (y >= WALL - 18) return teal(x % 10 === 9 ? 2 : 2.5)
  return y >= WALL - 22 ? orange(3.5) : whitewash(x, y)
}

export const treadmill = (): Piece => ({
  name: 'treadmill',
  w: 78,
  h: 66,
  foot: [2, 74, 20],
  sort: 20,
  frames: 4,
  states: { running: [1, 2, 3] },
  spots: [{ does: 'use', x: 34, up: 13, face: 'right', can: ['treadmill'], anim: { self: '' } }],
  draw(c, frame) {
    c.slant(16, 30, [59, 62], [63, 66], steel(2))
    c.round(1, 43, 74, 22, 3, steel(1.5))
    c.round(1, 42, 74, 18, 3, steel(4.5))
    c.rect(4, 45, 58, 12, black(2))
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
      for (let i = 0; i < 5 && frame; i++) {
        const high = 2 + ((i + frame) % 4) * 2
        b.rect(3 + i * 3, 11 - high, 2, high, green(5))
      }
      for (const [i, r] of [green, yellow, red].entries()) b.rect(4 + i * 5, 13, 3, 1, r(4))
    })
  },
})

/** Twelve thousand kilometres, all of them here. */
export const spinBike = (colour: RampName): Piece => ({
  name: `spin-bike-${colour}`,
  w: 56,
  h: 50,
  foot: [3, 50, 12],
  sort: 20,
  frames: 3,
  states: { running: [1, 2] },
  spots: [{ does: 'sit', x: 19, up: 17, face: 'right', can: ['operate'], anim: { self: '' } }],
  draw(c, frame) {
    const r = ramps[colour]
    c.lit(3, 45, 50, 4, black, 4)
    c.oval(29, 23, 23, 23, steel(5))
    c.oval(32, 26, 17, 17, black(3))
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

function plate(c: Canvas, x: number, y: number, d: number, r: Ramp): void {
  c.stamp(x, y, d, d, (b) => {
    b.oval(0, 0, d, d, r(4))
    b.oval(2, 2, d - 3, d - 3, r(2))
    b.oval(3, 3, d - 5, d - 5, r(3))
    b.oval((d >> 1) - 2, (d >> 1) - 2, 4, 4, steel(5))
  })
}

function barbell(c: Canvas, x: number, y: number, w: number, r: Ramp): void {
  c.stamp(x, y, w, 20, (b) => {
    b.lit(0, 9, w, 2, steel, 4)
    for (const [inset, high, each] of [
      [9, 20, r],
      [4, 14, yellow],
    ] as const)
      for (const left of [inset, w - inset - 5]) b.lit(left, 10 - high / 2, 5, high, each, 3)
  })
}

/** Boards between two rubber strips, and the chalk of whoever was here last. */
export const liftingPlatform = (colour: RampName): Piece => ({
  name: `exercise-mat/platform-${colour}`,
  w: 92,
  h: 58,
  layer: 'floor',
  spots: [{ does: 'use', x: 46, up: 20, face: 'down', can: ['weights'] }],
  draw(c) {
    block(c, 1, 1, 90, 52, 4, black, 3)
    c.rect(20, 2, 52, 50, planks(woodPale, 200, 10))
    for (const x of [18, 72]) c.rect(x, 2, 2, 50, ramps[colour](4))
    c.oval(30, 22, 32, 20, ramps[colour](3.5))
    c.oval(33, 24, 26, 16, woodPale(4))
    plate(c, 3, 32, 14, ramps[colour])
    for (const x of [77, 83]) c.art(x, 12 + (x % 4) * 2, ['o.o.o', 'o.o.o', 'ooooo', '.ooo.'], { o: white(1.5) })
  },
})

/** Sorted by size. Behind the largest there is a doughnut. */
export const dumbbellRack = (): Piece => ({
  name: 'dumbbell-rack',
  w: 140,
  h: 52,
  foot: [2, 136, 18],
  draw(c) {
    c.stamp(120, 2, 13, 11, (b) => {
      b.oval(0, 1, 13, 10, woodPale(3))
      b.oval(0, 0, 13, 9, ramps.pink(4.5))
      b.rect(5, 3, 3, 2, woodPale(0))
    })
    for (const x of [2, 68, 133]) c.lit(x, 14, 5, 37, orange, 3)
    for (const [j, y] of [12, 31].entries()) {
      block(c, 4, y + 3, 132, 9, 3, black, 3)
      for (let i = 0; i < 6; i++) {
        if (i === 3 && j) continue
        const [r, d] = [j ? steel : [ramps.pink, yellow, green, teal, blue, red][i]!, 6 + (i >> 1) + j * 2]
        c.stamp(9 + i * 21, y + 10 - d, 17, d, (b) => {
          b.rect(4, (d >> 1) - 1, 9, 2, white(3))
          for (const x of [0, 12]) b.lit(x, 0, 5, d, r, 3)
        })
      }
    }
  },
})

export const squatRack = (): Piece => ({
  name: 'squat-rack',
  w: 88,
  h: 92,
  foot: [8, 72, 16],
  spots: [{ does: 'use', x: 44, up: -14, face: 'down', can: ['weights'] }],
  draw(c) {
    for (const x of [22, 62]) c.lit(x, 2, 4, 78, orange, 2)
    c.lit(22, 2, 44, 3, orange, 2.5)
    for (const x of [16, 67]) {
      c.lit(x, 8, 5, 81, orange, 3.5)
      for (let y = 16; y < 82; y += 6) c.dot(x + 2, y, orange(0))
      c.lit(x - 4, 87, 13, 4, black, 4)
    }
    c.lit(16, 9, 56, 3, steel, 4)
    barbell(c, 2, 36, 84, blue)
    c.stamp(46, 10, 11, 20, (b) => b.rect(0, 0, 11, 20, (_, y) => (y === 15 || y === 17 ? teal(3) : white(4))))
  },
})

/** Whoever was here has gone to ask for help. */
export const benchPress = (): Piece => ({
  name: 'bench-press',
  w: 76,
  h: 70,
  foot: [12, 52, 40],
  draw(c) {
    for (const x of [19, 53]) c.lit(x, 10, 4, 32, steel, 4)
    c.lit(19, 36, 38, 3, steel, 3)
    c.lit(35, 58, 6, 9, steel, 3)
    c.lit(27, 66, 22, 3, steel, 4)
    c.round(27, 20, 22, 42, 3, red(1.5))
    cushion(c, 27, 18, 22, 26, red)
    cushion(c, 27, 44, 22, 14, red)
    barbell(c, 2, 3, 72, green)
  },
})

export const plateTree = (): Piece => ({
  name: 'plate-tree',
  w: 44,
  h: 58,
  foot: [4, 36, 10],
  draw(c) {
    c.lit(20, 2, 4, 52, steel, 4)
    c.lit(6, 53, 32, 4, black, 4)
    for (const [y, d, r] of [
      [32, 20, red],
      [17, 16, blue],
      [5, 12, yellow],
    ] as const)
      for (const x of [22 - d, 22]) plate(c, x, y, d, r)
  },
})

/** Father, mother and child. */
export const kettlebells = (): Piece => ({
  name: 'kettlebells',
  w: 56,
  h: 28,
  foot: [2, 52, 8],
  shadow: 'round',
  draw(c) {
    for (const [x, d, r] of [
      [2, 18, teal],
      [23, 15, orange],
      [42, 11, yellow],
    ] as const) {
      c.round(x + 2, 20 - d, d - 4, 11, 3, steel(4))
      c.clear(x + 4, 22 - d, d - 8, 5)
      c.oval(x, 27 - d, d, d, r(2.5))
      c.oval(x, 27 - d, d - 2, d - 3, r(3.5))
      c.rect(x + 3, 30 - d, 3, 2, r(5))
    }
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
    for (let x = 60; x < w - 20; x += 60) c.rect(x, 3, 1, 52, steel(3))
    c.lit(10, 8, 8, 8, yellow, 4.5)
  },
})

/** Iron panes from the building's days as a factory, with the town behind them. */
export const factoryWindow = (): Piece => ({
  name: 'factory-window',
  w: 92,
  h: 50,
  layer: 'wall',
  light: true,
  draw(c) {
    c.rect(1, 1, 90, 45, glass(4.5))
    c.oval(12, 8, 24, 7, white(5))
    for (let x = 2; x < 84; x += 11) {
      const top = 18 + Math.floor(chance(x, 5) * 16)
      c.rect(x, top, 11, 46 - top, (i, j) => (i % 3 === 1 && j % 4 === 1 ? glass(5) : ramps.plasterBlue(2 + (x % 2))))
    }
    for (let x = 1; x < 92; x += 22) c.rect(x, 1, 2, 45, navy(3))
    for (const y of [1, 16, 31]) c.rect(1, y, 90, y > 1 ? 1 : 2, navy(3))
    c.lit(1, 45, 90, 4, steel, 3.5)
  },
})

/** The club's bird, on one leg, with a barbell in its beak. */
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
        b.lit(x > 50 ? 2 : 8, 0, 6, 34, black, 4)
        b.lit(x > 50 ? 8 : 3, 5, 5, 24, black, 3.5)
      })
  },
})

/** Three lanes for a run-up that ends at a wall. */
export const sprintTrack = (w: number): Piece => ({
  name: 'sprint-track',
  w,
  h: 56,
  layer: 'floor',
  bare: true,
  draw(c) {
    c.rect(0, 0, w, 56, (x, y) => (y % 18 < 2 ? ramps.cream(4) : ramps.brick(chance(x >> 1, y, 52) < 0.08 ? 3.5 : 4)))
    c.rect(w - 48, 2, 18, 52, (x, y) => ((Math.floor((x - w) / 6) + Math.floor((y - 2) / 6)) % 2 ? navy(3) : white(4)))
    c.rect(56, 0, 2, 56, ramps.cream(4))
    for (let lane = 0; lane < 3; lane++) {
      for (let i = 0; i <= lane; i++) c.rect(44 - i * 6, 6 + lane * 18, 3, 10, ramps.cream(4))
      for (let x = 170; x < w - 100; x += 150)
        for (let j = 0; j < 9; j++) c.rect(x - Math.abs(j - 4), 7 + lane * 18 + j, 4, 1, ramps.brick(5))
    }
  },
})
