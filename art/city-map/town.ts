/** Shops, offices and squares, on the city map. */
import { boards, bricks, render } from '../places/materials'
import { Canvas } from '../tools/canvas'
import { ramps, type Ramp, type RampName } from '../tools/palette'
import { board, bush, door, metal, pane, plinth, shade, terrace, type Prop } from './kit'

const { cream, white, glass, yellow, stone, steel, black, red, orange, teal, blue, navy, green, woodDark, wood } = ramps
const { leaf, plaza, pink, plasterBlue, tile, water, brick, purple } = ramps

/** Glass from floor to ceiling, with something to buy behind it. */
function display(c: Canvas, x: number, y: number, w: number, h: number, goods: RampName[]): void {
  c.lit(x, y, w, h, woodDark, 3)
  c.rect(x + 3, y + 3, w - 6, h - 6, yellow(4.5))
  c.rect(x + 3, y + 3, w - 6, 3, yellow(3))
  goods.forEach((name, i) => {
    // The goods share the width equally, less two pixels of gap. In a window 44 wide, four of them
    // get 9 each and are drawn 7 wide.
    const wide = Math.floor((w - 8) / goods.length)
    // Gives uneven heights without chance, so that every drawing comes out the same: 7, 12, 11 and
    // 10 for the first four. All of them stand on the lower edge of the frame.
    const high = 7 + ((i * 5) % 6)
    c.lit(x + 4 + i * wide, y + h - 3 - high, wide - 2, high, ramps[name], 3.5)
  })
  c.slant(y + 4, h - 8, [x + w - 12, x + w - 7], [x + w - 20, x + w - 15], yellow(5))
}

/**
 * What tells one small shop from another; `shop` supplies the building itself. `goods` holds names
 * of ramps, laid out from left to right, and a name may occur more than once. `sign` paints on the
 * canvas that `board` hands to it.
 */
interface Trade {
  front: Ramp
  cloth: Ramp
  goods: RampName[]
  sign: (b: Canvas) => void
}

/**
 * Builds a shop from its trade. The roof ends at 30, where the wall begins, and the sign, the
 * awning and the window are then laid over the wall from top to bottom.
 */
const shop = ({ front, cloth, goods, sign }: Trade): Prop => ({
  w: 90,
  h: 120,
  draw(c) {
    terrace(c, 2, 8, 86, 22, front)
    metal(c, 58, 4, 18, 18)
    c.rect(4, 30, 82, 89, front(3))
    c.rect(4, 30, 82, 4, front(1.5))
    c.rect(83, 30, 3, 89, front(2))
    for (const x of [14, 60]) pane(c, x, 40, { flowers: x < 30 ? 'red' : 'pink' })
    board(c, 34, 38, 22, 22, cream, sign)
    shade(c, 8, 70, 74, 12, cloth)
    display(c, 10, 84, 44, 32, goods)
    door(c, 62, 116, 16, 30, cloth)
    // The plinth ends at 56, so that it does not run across the door at 62.
    plinth(c, 4, 119, 52, 4)
  },
})

export const shopCream = shop({
  front: cream,
  cloth: red,
  goods: ['wood', 'woodPale', 'orange', 'wood'],
  sign(b) {
    // Bread.
    b.round(3, 7, 16, 9, 4, wood(3.5))
    b.round(4, 7, 12, 4, 2, wood(4.5))
    for (const x of [7, 11, 15]) b.line(x, 8, x - 2, 13, wood(1.5))
  },
})
export const shopGold = shop({
  front: yellow,
  cloth: navy,
  goods: ['blue', 'red', 'green', 'purple', 'blue'],
  sign(b) {
    // A book.
    b.rect(4, 5, 14, 12, blue(3))
    b.rect(5, 5, 6, 10, white(4))
    b.rect(12, 5, 5, 10, white(3))
    for (const y of [7, 10]) b.rect(6, y, 4, 1, black(3))
  },
})
export const shopGreen = shop({
  front: ramps.hedge,
  cloth: green,
  goods: ['pink', 'yellow', 'red', 'white'],
  sign(b) {
    // A flower.
    b.rect(10, 11, 2, 8, ramps.leaf(3))
    // Four petals around the point 11, 9. The yellow centre is painted last and covers the place
    // where they meet.
    for (const [x, y] of [
      [8, 3],
      [4, 6],
      [12, 6],
      [8, 9],
    ] as const)
      b.round(x, y, 6, 6, 2, pink(3.5))
    b.rect(9, 7, 4, 4, yellow(4))
  },
})

/** The café at the corner: its sign can be read from the other side of the river. */
export const coffee: Prop = {
  w: 112,
  h: 164,
  draw(c) {
    // The cup stands on the roof: its canvas ends at 46, exactly where the terrace starts.
    c.stamp(32, 2, 48, 44, (b) => {
      b.oval(0, 34, 48, 10, white(3))
      b.oval(0, 33, 48, 9, white(4.5))
      // The body narrows from 34 pixels to 22. The dark and the light strip below repeat its outer
      // edges, so all three have to change together. The body starts at the middle of the rim,
      // which is painted afterwards and hides the straight upper edge.
      b.slant(6, 32, [4, 38], [10, 32], white(4))
      b.slant(6, 32, [30, 38], [26, 32], white(2.5))
      b.slant(6, 32, [4, 8], [10, 13], white(5))
      b.oval(4, 1, 34, 10, white(3))
      b.oval(7, 3, 28, 6, woodDark(3))
      b.rect(7, 20, 26, 5, red(3.5))
      for (const [x, y, w, h] of [
        [38, 12, 7, 3],
        [43, 14, 3, 9],
        [36, 22, 8, 3],
      ] as const)
        b.rect(x, y, w, h, white(3.5))
    })
    terrace(c, 4, 46, 104, 20, woodDark)
    c.rect(6, 66, 100, 97, bricks(brick))
    c.rect(6, 66, 100, 4, brick(1))
    for (const x of [16, 48, 80]) pane(c, x, 76, { lit: x === 48, flowers: 'yellow' })
    shade(c, 8, 108, 96, 14, woodDark)
    display(c, 12, 124, 52, 36, ['white', 'orange', 'white', 'wood'])
    door(c, 76, 160, 20, 36, teal)
    plinth(c, 6, 163, 62, 4)
  },
}

/**
 * A wall of windows, `columns` by `floors`, on a ground of `r` that shows between the panes as
 * bars. `late` picks the lit windows: those where `(i * 7 + j * 5) % 11` equals it. A remainder
 * here is not negative, so -1 lights none, and it also keeps the rooms empty, as the entrance
 * halls need.
 */
const sheet = (
  c: Canvas,
  x: number,
  y: number,
  w: number,
  h: number,
  columns: number,
  floors: number,
  r: Ramp,
  late = 3,
): void => {
  c.rect(x, y, w, h, r(2))
  // These steps may be fractions. Each edge is rounded from the start of the wall, not added to
  // the last one, so errors do not pile up.
  const [dx, dy] = [w / columns, h / floors]
  for (let j = 0; j < floors; j++)
    for (let i = 0; i < columns; i++) {
      const [px, py] = [Math.round(x + i * dx) + 2, Math.round(y + j * dy) + 2]
      // A pane ends where the next cell starts, and the next pane begins two pixels later, which
      // leaves the bar. With 272 pixels in 12 columns from 18, the first pane runs from 20 to 41
      // and the second from 43 to 63: their widths differ by one, the bars do not.
      const [pw, ph] = [Math.round(x + (i + 1) * dx) - px, Math.round(y + (j + 1) * dy) - py]
      // Some people work late; the sky stands in the other windows.
      const lit = (i * 7 + j * 5) % 11 === late
      c.rect(px, py, pw, ph, lit ? yellow(4.5) : glass((i + j) % 3 === 0 ? 3.5 : 3))
      c.rect(px, py, pw, 2, lit ? yellow(3) : glass(1.5))
      if (!lit) c.slant(py + 3, ph - 4, [px + pw - 5, px + pw - 2], [px + 2, px + 5], glass(4.5))
      if (late < 0 || pw < 14) continue
      // A blind, a plant, a screen with somebody before it.
      const desk = (i * 5 + Math.round(py / 7)) % 9
      // `desk` is worked out from the height `py`, not from `j`, because the wide office draws its
      // floors one by one and `j` is 0 in each. In the first column there, `py` 62 gives 0, a
      // short blind, and `py` 98 gives 5, which adds nothing. Blinds and plants come first, even
      // in a lit window.
      if (desk < 2) {
        c.rect(px, py, pw, 9 + desk * 4, white(3.5))
        // A slat every 3 pixels. A blind is 9 or 13 high and so gets three or four of them.
        for (let k = 2; k < 9 + desk * 4; k += 3) c.rect(px, py + k, pw, 1, white(2))
      } else if (desk === 4) {
        c.rect(px + 4, py + ph - 9, 7, 6, leaf(3.5))
        c.rect(px + 4, py + ph - 9, 3, 3, leaf(5))
        c.rect(px + 5, py + ph - 4, 5, 4, orange(3))
      } else if (lit || desk === 7) {
        // Head, shoulders, screen and its foot. Whoever works late wears teal, the others red.
        c.rect(px + 3, py + ph - 10, 6, 6, woodDark(2.5))
        c.rect(px + 2, py + ph - 5, 8, 5, lit ? teal(2.5) : red(3))
        c.rect(px + 12, py + ph - 8, 6, 5, steel(1.5))
        c.rect(px + 14, py + ph - 3, 2, 3, steel(1.5))
      }
    }
}

export const officeWide: Prop = {
  w: 308,
  h: 296,
  draw(c) {
    terrace(c, 6, 14, 296, 34, plasterBlue)
    for (const x of [28, 70, 232]) metal(c, x, 8, 32, 30)
    c.stamp(130, 2, 62, 36, (b) => {
      b.rect(0, 10, 62, 26, steel(3))
      b.lit(0, 0, 62, 12, steel, 4)
      for (let x = 6; x < 58; x += 9) b.rect(x, 16, 5, 14, steel(1.5))
    })
    c.rect(8, 48, 292, 247, plasterBlue(3))
    c.rect(8, 48, 292, 5, plasterBlue(1.5))
    // Floors are 36 apart: 26 of glass, then a white ledge and its shadow. The last shadow ends at
    // 238 and the hall starts at 236, so the hall is drawn after this loop and covers it there.
    for (let floor = 0; floor < 5; floor++) {
      const y = 60 + floor * 36
      // One number for each floor, chosen so that one window is lit on each and no two are in the
      // same column: 2, 9, 8, 3 and 7, counted from 0. A sixth floor needs a sixth number; without
      // one, `late` falls back to 3.
      sheet(c, 18, y, 272, 26, 12, 1, plasterBlue, [3, 8, 1, 10, 5][floor])
      c.rect(8, y + 28, 292, 4, white(4))
      c.rect(8, y + 32, 292, 2, plasterBlue(1.5))
    }
    // The hall: tall glass, a roof over the steps.
    c.rect(92, 236, 124, 59, steel(2))
    sheet(c, 96, 240, 116, 52, 8, 1, steel, -1)
    // A post in the middle of the hall, over the central bar of the glass, where the two halves
    // meet.
    c.rect(150, 240, 8, 55, white(4))
    // The canopy sticks out by 10 pixels on both sides of the hall and overlaps its top, so it
    // follows the glass.
    c.stamp(82, 226, 144, 12, (b) => {
      b.lit(0, 0, 144, 12, teal, 3.5)
      b.rect(0, 9, 144, 3, teal(1.5))
    })
    for (const x of [28, 232]) pane(c, x, 248, { w: 46, h: 28, trim: white })
    // The two plinths stop at 92 and start again at 216, the sides of the hall, and so leave the
    // way in free.
    plinth(c, 8, 295, 84, 10)
    plinth(c, 216, 295, 84, 10)
    for (const [x, w] of [
      [14, 30],
      [50, 26],
      [224, 28],
      [262, 32],
    ] as const)
      bush(c, x, 295, w)
  },
}

export const officeTower: Prop = {
  w: 220,
  h: 304,
  draw(c) {
    c.rect(108, 2, 4, 30, steel(3))
    c.rect(106, 2, 8, 5, red(4))
    terrace(c, 44, 30, 132, 26, navy)
    metal(c, 60, 24, 30, 26)
    metal(c, 134, 26, 26, 24)
    c.rect(46, 56, 128, 180, navy(3))
    // The sheet runs down to 234, but the terrace drawn later starts at 208 and lies over its end.
    // With the usual `late` of 3, the lit windows are in columns 2, 3, 0 and 4 of floors 0, 3, 5
    // and 6, counted from the top.
    sheet(c, 52, 62, 116, 172, 6, 9, navy)
    for (const x of [46, 168]) {
      c.rect(x, 56, 6, 180, navy(4))
      // A narrow strip along the outer edge of each corner pillar: light on the left one, dark on
      // the right one, where it is moved by 4 to end at 174 with the wall.
      c.rect(x + (x > 100 ? 4 : 0), 56, 2, 180, navy(x > 100 ? 1.5 : 5))
    }
    terrace(c, 6, 208, 208, 28, plaza)
    for (const x of [14, 178]) bush(c, x, 226, 24, 'yellow')
    c.rect(8, 236, 204, 67, plaza(3.5))
    c.rect(8, 236, 204, 4, plaza(1))
    for (const x of [20, 54, 142, 176]) pane(c, x, 248, { w: 24, h: 34, trim: white })
    c.rect(86, 244, 48, 59, steel(2))
    sheet(c, 89, 247, 42, 56, 4, 1, steel, -1)
    c.rect(108, 247, 4, 56, white(4))
    shade(c, 80, 240, 60, 8, navy, white)
    plinth(c, 8, 303, 76, 8)
    plinth(c, 136, 303, 76, 8)
  },
}

export const mall: Prop = {
  w: 324,
  h: 178,
  draw(c) {
    terrace(c, 4, 10, 316, 46, tile)
    // A glass roof over the middle.
    c.stamp(116, 2, 92, 42, (b) => {
      b.round(0, 0, 92, 42, 18, glass(3))
      b.round(4, 2, 60, 14, 7, glass(4.5))
      for (let x = 10; x < 92; x += 12) b.rect(x, 0, 2, 42, white(3.5))
      b.rect(0, 20, 92, 2, white(3.5))
    })
    for (const x of [24, 64, 232, 272]) metal(c, x, 14, 30, 26)
    c.rect(6, 56, 312, 121, tile(4))
    c.rect(6, 56, 312, 5, tile(1.5))
    c.rect(6, 66, 312, 8, orange(3.5))
    c.rect(6, 72, 312, 2, orange(2))
    // Each shop is 50 wide. The inner ones end at 124 and start at 202, on either side of the
    // entrance, which takes 130 to 196.
    const shops: [number, Ramp, RampName[]][] = [
      [14, red, ['red', 'white', 'pink', 'red']],
      [74, teal, ['teal', 'yellow', 'blue', 'green']],
      [202, purple, ['purple', 'pink', 'yellow', 'white']],
      [262, green, ['orange', 'green', 'red', 'yellow']],
    ]
    for (const [x, cloth, goods] of shops) {
      shade(c, x, 104, 50, 12, cloth)
      display(c, x, 120, 50, 50, goods)
    }
    // The entrance, under a sign with a bag that is always full.
    c.rect(130, 82, 66, 95, white(4))
    c.rect(130, 82, 3, 95, white(5))
    c.rect(193, 82, 3, 95, white(2))
    sheet(c, 136, 124, 54, 52, 4, 1, steel, -1)
    c.rect(161, 124, 4, 52, white(4))
    // The sign starts 4 pixels above the white entrance and overlaps it, so it has to be painted
    // after it.
    board(c, 142, 78, 42, 40, orange, (b) => {
      b.slant(14, 20, [10, 32], [8, 34], white(4.5))
      b.rect(8, 32, 26, 3, white(2.5))
      b.rect(15, 7, 3, 9, white(4.5))
      b.rect(24, 7, 3, 9, white(4.5))
      b.rect(15, 6, 12, 3, white(4.5))
      b.rect(17, 20, 8, 8, red(3.5))
    })
    plinth(c, 6, 177, 122, 6)
    plinth(c, 198, 177, 120, 6)
  },
}

export const police: Prop = {
  w: 178,
  h: 228,
  draw(c) {
    c.rect(87, 2, 3, 26, steel(4))
    c.stamp(91, 3, 24, 14, (b) => {
      b.rect(0, 0, 24, 14, blue(3.5))
      b.rect(0, 5, 24, 4, white(4))
    })
    terrace(c, 4, 28, 170, 32, blue)
    metal(c, 20, 24, 28, 26)
    metal(c, 128, 24, 28, 26)
    c.rect(6, 60, 166, 167, white(3.5))
    c.rect(6, 60, 166, 5, white(1.5))
    for (const y of [112, 164]) {
      c.rect(6, y, 166, 8, blue(3.5))
      c.rect(6, y + 6, 166, 2, blue(1.5))
    }
    for (const y of [74, 126])
      for (const x of [20, 46, 112, 138]) pane(c, x, y, { w: 20, h: 26, trim: white, lit: x + y === 172 })
    // The middle part covers the two blue bands, so it must follow them. The badge, a window and
    // the door are then placed on it.
    c.rect(70, 62, 38, 165, plasterBlue(4))
    c.rect(106, 62, 2, 165, plasterBlue(2))
    c.stamp(74, 74, 30, 32, (b) => {
      b.slant(0, 20, [0, 30], [0, 30], blue(3))
      // Continues the shield from the same width of 30 and closes it to a blunt tip of 6.
      b.slant(20, 12, [0, 30], [12, 18], blue(3))
      b.rect(2, 1, 26, 2, blue(5))
      // A star in steps: a narrow point, arms 16 wide, and two feet in the last two entries.
      for (const [x, y, w] of [
        [14, 6, 2],
        [12, 10, 6],
        [7, 13, 16],
        [10, 16, 10],
        [9, 19, 4],
        [17, 19, 4],
      ] as const)
        b.rect(x, y, w, 3, yellow(4.5))
    })
    pane(c, 76, 124, { w: 26, h: 28, trim: white })
    door(c, 74, 222, 30, 44, blue, white)
    for (const x of [64, 108])
      c.stamp(x, 180, 8, 12, (b) => {
        b.rect(0, 0, 8, 3, steel(3))
        b.rect(0, 3, 8, 9, blue(5))
      })
    for (const x of [20, 124]) pane(c, x, 180, { w: 34, h: 28, trim: white })
    plinth(c, 6, 227, 58)
    plinth(c, 114, 227, 58)
  },
}

/** Everybody downtown is late by this clock. */
export const clock: Prop = {
  w: 128,
  h: 228,
  draw(c) {
    c.rect(62, 2, 4, 16, yellow(3.5))
    // The tiles repeat every 7 rows: a light row on top, five plain ones and a dark joint.
    c.slant(14, 34, [56, 72], [34, 94], (_, y) => (y % 7 === 6 ? green(1) : teal(y % 7 === 0 ? 4.5 : 3)))
    c.slant(14, 34, [56, 60], [34, 42], teal(4.5))
    c.rect(30, 48, 68, 6, cream(4.5))
    c.rect(30, 52, 68, 2, cream(1))
    c.rect(36, 54, 56, 76, render(cream, 3.5))
    c.rect(36, 54, 3, 76, cream(5))
    c.rect(89, 54, 3, 76, cream(2))
    c.stamp(42, 60, 44, 44, (b) => {
      b.oval(0, 0, 44, 44, yellow(3))
      b.oval(2, 2, 40, 40, yellow(4.5))
      b.oval(5, 5, 34, 34, white(4))
      for (let i = 0; i < 12; i++) {
        const t = (i / 12) * Math.PI * 2
        // Angles start at the right and, since `y` grows downwards, run clockwise: mark 0 is three
        // o'clock at 35, 21 and mark 3 is six o'clock at 21, 35. The corner of each dot is counted
        // from 21, which centres the ring on 22, the middle of the 44-pixel face.
        b.rect(Math.round(21 + Math.cos(t) * 14), Math.round(21 + Math.sin(t) * 14), 2, 2, black(2))
      }
      b.rect(21, 11, 2, 12, black(2))
      b.slant(21, 7, [21, 24], [27, 30], black(2))
      // The red hub is last, because it hides the ends of both hands.
      b.rect(20, 20, 4, 4, red(3.5))
    })
    pane(c, 54, 108, { w: 20, h: 16 })
    terrace(c, 4, 126, 120, 18, cream)
    c.rect(6, 144, 116, 83, render(cream, 3))
    c.rect(6, 144, 116, 4, cream(1.5))
    for (const x of [14, 94]) pane(c, x, 156, { w: 20, h: 34, flowers: 'red' })
    // Three arches; the middle one is open.
    for (const [x, w] of [[46, 36]] as const) {
      // Dark outline, light frame and opening lie on top of each other, each narrower than the one
      // before. The frame fills 42 to 86, just the gap between the two plinths below.
      c.round(x - 4, 158, w + 8, 80, 20, cream(1))
      c.round(x - 3, 159, w + 6, 80, 19, cream(4.5))
      c.round(x, 163, w, 80, 18, woodDark(1.5))
      c.rect(x, 196, w, 31, woodDark(1.5))
      c.slant(206, 21, [x + 6, x + w - 6], [x, x + w], wood(2))
    }
    c.rect(6, 227, 116, 1, stone(2))
    plinth(c, 6, 227, 36)
    plinth(c, 86, 227, 36)
  },
}

/**
 * One letter is one pixel, coloured by `kitOf`; the dots have no colour there. The drawing is 13
 * wide and 23 high, and the gym stamps it on a canvas of that size, so both must change together.
 * The `m` and `M` rows are the treadmill.
 */
const RUNNER = [
  '....hhhh.....',
  '...hhhhhh....',
  '...hhssss....',
  '...hhssss....',
  '....hsss.....',
  '.....ss......',
  '...ttttt.....',
  '..tttttt..s..',
  '.ss.ttttsss..',
  '.ss.tttt.s...',
  '..ss.ttt.....',
  '....kkkk.....',
  '...kkkkkk....',
  '...kkk.kkk...',
  '..kkk...ss...',
  '.ss.....ss...',
  'sss....ss....',
  'ww.....www...',
  '.............',
  'mmmmmmmmmmmmm',
  'MMMMMMMMMMMMM',
  'MMMMMMMMMMMMM',
  'MMMMMMMMMMMMM',
]
const kitOf = (shirt: Ramp) => ({
  h: woodDark(2.5),
  s: ramps.woodPale(4.5),
  t: shirt(3.5),
  k: navy(3),
  w: white(4.5),
  m: steel(4.5),
  M: steel(2),
})

export const gym: Prop = {
  w: 128,
  h: 228,
  draw(c) {
    terrace(c, 4, 32, 120, 28, orange)
    c.stamp(26, 2, 76, 40, (b) => {
      b.lit(0, 0, 76, 40, navy, 3)
      b.rect(16, 18, 44, 5, steel(4.5))
      // The discs are centred on row 20, like the bar behind them: one of 26 runs from 7 to 33.
      // The list is symmetrical, with 8 pixels left free at both ends.
      for (const [x, h] of [
        [8, 26],
        [15, 20],
        [55, 20],
        [62, 26],
      ] as const) {
        b.rect(x, 20 - (h >> 1), 6, h, red(3.5))
        b.rect(x, 20 - (h >> 1), 2, h, red(5))
      }
    })
    c.rect(6, 60, 116, 167, boards(orange, 3.5, 14))
    c.rect(6, 60, 116, 5, orange(1.5))
    for (const y of [74, 122])
      for (const x of [14, 68]) {
        pane(c, x, y, { w: 46, h: 34, trim: white })
        // Somebody is running and does not get any further.
        if (x === 14) c.stamp(x + 16, y + 7, 13, 23, (b) => b.art(0, 0, RUNNER, kitOf(y === 74 ? red : teal)))
      }
    c.rect(6, 168, 116, 8, navy(3))
    shade(c, 36, 176, 56, 10, navy, white)
    door(c, 46, 224, 36, 36, navy, white)
    for (const x of [12, 98]) pane(c, x, 190, { w: 18, h: 24, trim: white })
    plinth(c, 6, 227, 34, 6)
    plinth(c, 88, 227, 34, 6)
  },
}

export const fountain: Prop = {
  w: 108,
  h: 92,
  draw(c) {
    // Four ovals make the basin: outer side, rim, inner wall and water. The last two end on the
    // same row, 79, but the water starts two lower, so the inner wall shows at the far side.
    c.oval(1, 50, 106, 41, stone(2))
    c.oval(1, 44, 106, 40, stone(4.5))
    c.oval(7, 48, 94, 31, stone(1.5))
    c.oval(7, 50, 94, 29, water(3.5))
    for (const [x, y, w] of [
      [18, 60, 16],
      [70, 58, 18],
      [34, 70, 14],
      [62, 72, 16],
    ] as const)
      c.rect(x, y, w, 2, water(5))
    c.rect(48, 34, 12, 34, stone(3))
    c.rect(48, 34, 3, 34, stone(5))
    c.rect(57, 34, 3, 34, stone(1.5))
    c.oval(26, 26, 56, 18, stone(2.5))
    c.oval(26, 22, 56, 17, stone(4.5))
    c.oval(31, 24, 46, 12, water(4))
    c.rect(50, 12, 8, 16, stone(4))
    // Every jet rises, bends and falls apart into drops.
    for (const dx of [-1, 1])
      for (let i = 0; i < 22; i++) {
        // A parabola with its top at `i` 7. It starts at height 9, rises to 5 and has dropped to
        // 20 at `i` 20, above the bowl. Both jets mirror each other around the column.
        const [x, y] = [Math.round(53 + dx * (3 + i)), Math.round(5 + (i - 7) ** 2 / 11)]
        // Leaves out steps 15, 18 and 21, which breaks the falling end into drops.
        if (i > 14 && i % 3 === 0) continue
        c.rect(x, y, 2, i > 10 ? 3 : 2, i < 12 ? white(4) : water(5))
      }
    c.rect(52, 4, 4, 9, white(4))
    c.rect(55, 4, 1, 9, water(5))
    // Water that runs over the edge of the bowl, in three pieces with gaps of two pixels, down
    // into the basin.
    for (const x of [30, 75])
      for (const [y, h] of [
        [35, 6],
        [43, 4],
        [49, 5],
      ] as const) {
        c.rect(x, y, 3, h, water(5))
        c.rect(x, y, 1, h, white(4))
      }
  },
}
