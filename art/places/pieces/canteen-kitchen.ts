// A canteen's kitchen, and the counter where the food is served.
import type { Canvas } from '../../tools/canvas'
import { ramps, type Ramp } from '../../tools/palette'
import { chance } from '../materials'
import type { Piece, Spot } from '../place'
import { figures, nth, sack, spotInFront, steam, trestle, writing } from './indoor-parts'
import { block, board } from './parts'

const { white, cream, steel, black, glass, yellow, red, blue, green, orange, wood, woodPale, teal } = ramps

/**
 * Ramps are kept here without a level, so that dish can pick the shade for each pixel. Other
 * pieces refer to a dish by its place in this list, so reordering it changes their food.
 */
const DISHES: [base: Ramp, bits: Ramp][] = [
  [white, cream],
  [red, yellow],
  [green, green],
  [wood, orange],
  [yellow, green],
  [orange, red],
]

/** The colours of the n-th dish, as a function for drawing. */
export const dish = (n: number) => (x: number, y: number) => {
  const [base, bits] = nth(DISHES, n)
  // Halving x and y gives each 2 by 2 block one value, which makes lumps instead of single dots. A
  // value of 0.1 gives the bright bits, 0.5 the plain base and 0.9 the darker base.
  const lump = chance(x >> 1, y >> 1, n)
  return lump < 0.25 ? bits(5) : base(lump > 0.8 ? 2.5 : 3.5)
}

/**
 * Sizes itself from the canvas, with y as the top edge. The top is 20 deep and the front fills the
 * rest down to 4 above the bottom edge. The feet are drawn first, so the block hides their upper
 * row.
 */
function cabinet(c: Canvas, y: number): void {
  for (const x of [4, c.w - 8]) c.rect(x, c.h - 5, 4, 4, steel(1))
  block(c, 1, y, c.w - 2, 20, c.h - y - 24, steel, 4.5)
  // Doors are 30 wide with a gap of 2, and one is added only while it ends before the right edge.
  // A width of 70 gets two, at 4 and 36; a width of 102 gets a third at 68.
  for (let x = 4; x + 30 < c.w; x += 32) {
    board(c, x, y + 23, 30, c.h - y - 29, steel, 3.5)
    c.rect(x + 10, y + 27, 10, 1, white(4))
  }
}

export const soupKettle = (soup: number): Piece => ({
  name: `soup-kettle-${soup}`,
  w: 58,
  h: 78,
  footprint: [3, 52, 22],
  frames: 4,
  loop: 250,
  spots: [{ ...spotInFront(29, 'cook', 'work'), baseName: 'stove' }],
  draw(c, frame) {
    block(c, 4, 58, 50, 6, 13, black, 4.5)
    // The step of 5 is odd, so neighbouring flames have opposite parity and one is up while the
    // next is down.
    for (let x = 12; x < 46; x += 5) c.rect(x, 69 + ((x + frame) % 2), 3, 4, blue(5))
    c.stamp(2, 22, 54, 44, (b) => {
      // This bar lies behind the body, which covers columns 3 to 50, so only 3 pixels show at each
      // end as handles.
      b.rect(0, 18, 54, 4, steel(2))
      b.round(3, 8, 48, 36, 9, (x) => steel(x < 9 ? 4 : x < 14 ? 5 : x < 40 ? 3.5 : 2.5))
      b.oval(3, 0, 48, 20, white(3))
      b.oval(6, 2, 42, 15, dish(soup))
      // The bubble visits x 12, 19, 26 and 33 and switches between rows 6 and 9. With more frames
      // it would run out of the soup.
      b.oval(12 + frame * 7, 6 + (frame % 2) * 3, 5, 4, nth(DISHES, soup)[0](5))
    })
    c.stamp(42, 10, 3, 22, (b) => b.lit(0, 0, 3, 22, woodPale, 4))
    steam(c, 18, 27, frame)
    // Two frames ahead of the first plume, so the two don't rise in step. The remainder keeps the
    // number within the four frames.
    steam(c, 31, 27, (frame + 2) % 4)
  },
})

export const steamers = (): Piece => ({
  name: 'steamers',
  w: 70,
  h: 100,
  footprint: [1, 68, 24],
  frames: 4,
  loop: 270,
  spots: [spotInFront(35, 'cook', 'work')],
  draw(c, frame) {
    cabinet(c, 50)
    for (const [x, count] of [
      [4, 5],
      [37, 2],
    ] as const)
      for (let n = 0; n < count; n++)
        c.stamp(x, 50 - n * 7, 29, 17, (b) => {
          b.round(0, 4, 29, 13, 5, woodPale(3))
          b.oval(0, 0, 29, 11, woodPale(5))
          // The test looks at the whole stack: the one of 5 gets a woven lid, the one of 2 is open
          // and shows its buns. Baskets go up from the bottom, 7 rows apart and 17 high, so each
          // hides the top of the one below and leaves its lower 7 rows in view.
          b.oval(3, 2, 23, 7, (i, j) => woodPale(count < 5 ? 1.5 : (i + j) % 3 ? 4 : 3))
          if (count < 5) for (const i of [4, 11, 18]) b.oval(i, 1 + (i % 2) * 2, 7, 6, white(5))
        })
    steam(c, 18, 26, frame)
    steam(c, 51, 43, (frame + 1) % 4)
  },
})

export const wokRange = (): Piece => ({
  name: 'wok-range',
  w: 102,
  h: 108,
  footprint: [1, 100, 24],
  glow: 150,
  lit: true,
  frames: 4,
  loop: 160,
  spots: [{ ...spotInFront(76, 'cook', 'work'), baseName: 'stove' }],
  draw(c, frame) {
    c.slant(1, 16, [22, 80], [3, 99], steel(4))
    c.lit(2, 17, 98, 7, steel, 3.5)
    c.rect(8, 20, 86, 2, (x) => steel(x % 3 ? 1 : 3))
    cabinet(c, 58)
    for (const [n, x] of [8, 56].entries()) {
      c.oval(x - 1, 64, 40, 13, black(2))
      for (let i = 0; i < 7; i++) {
        // Heights run from 22 to 30, so the tips reach rows 45 to 53, above the wok that is
        // stamped over them from row 54. The foot of each flame, rows 72 to 74, shows yellow
        // beneath it. For n 0 and frame 0, the first flame is 22 high and the second 27.
        const high = 22 + ((i * 5 + frame * 3 + n) % 9)
        c.slant(75 - high, high, [x + i * 6, x + i * 6 + 1], [x + i * 4 + 5, x + i * 4 + 10], (_, y) =>
          y > 71 ? yellow(5) : orange(4),
        )
      }
      c.stamp(x + 2, 54, 34, 18, (b) => {
        b.oval(0, 1, 34, 17, black(2.5))
        b.oval(0, 0, 34, 13, black(5))
        b.oval(5, 3, 24, 8, dish(2 + n * 2))
      })
    }
    for (let i = 0; i < 5; i++)
      c.rect(16 + i * 5, 52 - nth([2, 9, 13, 7], frame + (i % 2)), 3, 2, nth([green, red], i)(4))
  },
})

/** A worktable with vegetables, and onions on a cutting board. */
export const prepTable = (): Piece => ({
  name: 'prep-table',
  w: 92,
  h: 60,
  footprint: [2, 88, 22],
  spots: [spotInFront(60, 'cook', 'work')],
  draw(c) {
    // The sack comes before the table so that the table stands in front of it.
    sack(c, 12, 30, ramps.sand, red)
    trestle(c, 14, 20, steel, steel, 4.5)
    for (const [x, y] of [
      [6, 16],
      [19, 18],
      [12, 7],
    ] as const)
      c.stamp(x, y, 13, 12, (b) => {
        b.oval(0, 0, 13, 12, green(3.5))
        b.oval(2, 1, 7, 7, green(5))
      })
    c.stamp(40, 17, 30, 14, (b) => {
      b.lit(0, 0, 30, 14, woodPale, 4)
      for (const x of [3, 7, 11]) b.oval(x, 4, 4, 6, ramps.purple(5))
      b.rect(17, 3, 7, 6, white(4))
      b.rect(24, 3, 5, 2, black(3))
    })
    c.stamp(74, 15, 13, 14, (b) => b.oval(0, 0, 13, 14, dish(5)))
  },
})

/** A counter with `pans` hot dishes. People slide a tray along it from left to right. */
export const servingLine = (pans: number, front: 'orange' | 'steel'): Piece => {
  // Each pan takes 36 and the rest is margin, so 4 pans make 156.
  const w = pans * 36 + 12
  // There is one stop for two pans, centred in the gap between them: x 42 lies between pans that
  // end at 40 and start at 44, and the next stop is 72 further on. An odd last pan gets no stop,
  // and a single pan gives none at all. The 72 must stay twice the pan spacing.
  const stops = Array.from({ length: pans >> 1 }, (_, n) => 42 + n * 72)
  return {
    name: `serving-line-${front}`,
    w,
    h: 72,
    footprint: [1, w - 2, 28],
    frames: 4,
    loop: 290,
    spots: stops.flatMap((x): Spot[] => [
      { does: 'use', x, up: 38, face: 'down', can: ['work'], baseName: 'counter' },
      { ...spotInFront(x + 18, 'order'), baseName: 'served' },
      { does: 'use', x: x - 18, up: -22, face: 'right', can: ['queue'], baseName: 'queue' },
    ]),
    draw(c, frame) {
      block(c, 1, 24, w - 2, 22, 25, ramps[front], 4.5)
      c.lit(1, 24, w - 2, 22, steel, 4.5)
      for (const y of [48, 52]) c.lit(1, y, w - 2, 2, white, 2.5)
      for (let n = 0; n < pans; n++) {
        const x = 8 + n * 36
        c.lit(x - 1, 57, 34, 10, front === 'orange' ? cream : steel, 3)
        c.rect(x, 27, 32, 16, steel(1.5))
        // The fourth pan is filled only 11 wide instead of 28, so the dark steel below shows it as
        // nearly empty.
        c.rect(x + 2, 29, n === 3 ? 11 : 28, 13, dish(n))
        c.line(x + 20, 35, x + 27, 23, white(4))
        c.rect(x + 10, 42, 12, 4, white(5))
        // Steam rises from the third pan of every four, so a short line of two has none.
        if (n % 4 === 2) steam(c, x + 12, 30, (frame + n) % 4)
      }
    },
  }
}

export const dinnerTill = (): Piece => ({
  name: 'dinner-till',
  w: 66,
  h: 66,
  footprint: [1, 64, 28],
  spots: [{ does: 'use', x: 22, up: 38, face: 'down', can: ['checkout', 'work'] }, spotInFront(40, 'queue')],
  draw(c) {
    block(c, 1, 18, 64, 22, 25, orange, 4.5)
    c.lit(1, 18, 64, 22, steel, 4.5)
    for (const y of [42, 46]) c.lit(1, y, 64, 2, white, 2.5)
    c.lit(7, 51, 52, 10, cream, 3)
    c.stamp(39, 8, 22, 24, (b) => {
      b.lit(0, 11, 22, 13, cream, 3.5)
      // Every third column and row returns 0 instead of a colour, which splits the patch into keys
      // of 2 by 2, five across and two down.
      b.rect(3, 15, 16, 6, (x, y) => (x % 3 && y % 3 ? steel(2) : 0))
      b.lit(1, 0, 20, 11, black, 3)
      figures(b, 4, 3, '4.50', green(5))
    })
    for (const n of [0, 1, 2]) c.stamp(6 + n * 7, 28 + (n % 2) * 3, 6, 6, (b) => b.oval(0, 0, 6, 6, red(4)))
  },
})

export const trayStand = (): Piece => ({
  name: 'tray-stand',
  w: 70,
  h: 66,
  footprint: [1, 68, 28],
  spots: [spotInFront(24, 'queue')],
  draw(c) {
    // The cabinet has to come first, since the trays and glasses stand on its top.
    cabinet(c, 18)
    for (let n = 0; n < 6; n++)
      c.stamp(5, 22 - n * 3, 30, 14, (b) => b.lit(0, 0, 30, 14, nth([teal, orange], n >> 1), 4))
    for (const x of [42, 55])
      c.stamp(x, 12, 10, 22, (b) => {
        // The remainder i % 3 gives tops at 1, 0, 2 and 1, so the pieces stick out unevenly. The
        // glass is drawn afterwards and covers their lower ends.
        for (let i = 1; i < 9; i += 2) b.rect(i, i % 3, 1, 12, x > 50 ? white(4) : woodPale(5))
        b.lit(0, 10, 10, 12, glass, 3.5)
      })
  },
})

/** A lit menu with three dishes. One is crossed out, since it is sold out. */
export const menuLights = (): Piece => ({
  name: 'menu-lights',
  w: 122,
  h: 42,
  layer: 'wall',
  draw(c) {
    c.lit(1, 1, 120, 40, orange, 3)
    for (let n = 0; n < 3; n++) {
      const x = 4 + n * 39
      c.rect(x, 4, 36, 34, cream(5))
      c.stamp(x + 6, 7, 24, 17, (b) => {
        b.oval(0, 2, 24, 15, nth([blue, teal, red], n)(4))
        // Adding 1 skips the first dish, so the menu shows dishes 1, 2 and 3 of the list.
        b.oval(1, 0, 22, 10, dish(n + 1))
      })
      writing(c, x + 3, 29, 15, 6, wood(2))
      figures(c, x + 21, 29, nth(['4.5', '3.0', '6.5'], n), red(3))
    }
    // Two lines one pixel apart make one thick stroke. Its columns, 86 to 114, are fixed to the
    // third panel, which starts at 4 + 2 * 39 = 82, and it comes after the loop so that it lies
    // over the picture.
    for (const d of [0, 1]) c.line(86 + d, 26, 113 + d, 6, red(3))
  },
})
