// What stands on a farm outside its buildings: machines, hay, beehives, fruit.
import type { Canvas, Material } from '../../tools/canvas'
import { cos, hypot, sin } from '../../tools/maths'
import { ramps } from '../../tools/palette'
import { boards, chance, cobbles, roofTiles } from '../materials'
import type { Piece } from '../place'
import { tree } from './nature'
import { wheel } from './indoor-parts'
import { beam, clapboard, pairs, rounded, shape, straw } from './outdoor-parts'
import { block, foliage } from './parts'

/**
 * Paints a farm's machines, crops and stores, mostly through functions that return a piece with
 * its size, footprint and draw method. Helpers for a repeated thing, such as a flower, a tyre or a
 * bale, take the canvas and a position, and the draw methods call them from back to front so that
 * nearer things cover farther ones. Moving pieces work out positions from the frame number alone
 * and store nothing between frames, so the last frame has to lead back into the first. Inside a
 * stamp, coordinates count from the corner of the stamp, not of the piece.
 */
const { yellow, orange, leaf, hedge, wood, woodPale, woodDark, red, black, steel, white, cream, blue, green, water } =
  ramps

/**
 * The stem ends at y + high, so that is the foot of the plant. A leaf pair follows every 10 px
 * down to 6 px above the foot: a plant 44 px high gets three pairs, one of 37 px two. The head
 * goes on last and hides the top of the stem.
 */
function sunflower(c: Canvas, x: number, y: number, high: number): void {
  c.rect(x + 6, y + 8, 2, high - 8, leaf(3))
  for (let j = y + 16; j < y + high - 6; j += 10) {
    c.oval(x - 2, j, 9, 5, hedge(3.5))
    c.oval(x + 7, j + 4, 9, 5, hedge(2))
  }
  const head = [
    '....l.ll.l....',
    '..l.llllll.y..',
    '..lllyyyyyyy..',
    'lllyyddddyyyy.',
    '.llydbbdddyyoo',
    'lllydbddddyyo.',
    'llyyddddddyooo',
    '.lyyddddddyoo.',
    'yyyyyddddyoooo',
    '..yyyyyyoooo..',
    '..y.yooooo.o..',
    '....o.oo.o....',
  ]
  c.art(x, y, head, { l: yellow(5), y: yellow(4), o: yellow(2.5), d: woodDark(3), b: wood(3) })
}

export const sunflowerField = (w: number, h: number): Piece => ({
  name: `sunflower-field-${w}`,
  w,
  h,
  layer: 'wall',
  bare: true,
  draw(c) {
    c.round(2, 18, w - 4, h - 22, 8, leaf(1))
    // Rows run from back to front, so nearer flowers cover the stems behind. Odd rows start 9 px
    // further right, about half the spacing of 19, which closes the gaps of the row before.
    for (let y = 0, row = 0; y < h - 44; y += 15, row++)
      for (let x = 2 + (row % 2) * 9; x < w - 18; x += 19) {
        // What the head sinks is taken off the height, so a row keeps one foot line: with down at
        // 5 the flower starts at y + 5, is 39 px high and still ends at y + 44.
        const down = Math.floor(chance(x, y, 201) * 8)
        sunflower(c, x + Math.floor(chance(x, y, 202) * 4), y + down, 44 - down)
      }
  },
})

function crow(c: Canvas, x: number, y: number, caws: boolean): void {
  // Both heads have three rows, so the body below stays in place when the beak opens.
  const head = caws ? ['.....kk.o', '....kweo.', '....kkk.o'] : ['.........', '.....kk..', '....kweoo']
  c.art(x, y, [...head, '..kkkkk..', 'kkkllkk..', '.kkkkk...', '...o.o...'], {
    k: black(3),
    l: black(5),
    w: white(4),
    e: black(0),
    o: yellow(4),
  })
}

export const scarecrow = (): Piece => ({
  name: 'scarecrow',
  w: 60,
  h: 80,
  footprint: [25, 10, 6],
  shadow: 'round',
  frames: 4,
  loop: 520,
  draw(c, frame) {
    c.lit(28, 40, 4, 39, wood, 3)
    c.rect(2, 33, 56, 5, straw())
    c.slant(52, 10, [22, 38], [19 + (frame % 2), 40 + (frame % 2)], straw())
    // A darker line on every fifth column and row. Sleeves and chest share the material and its
    // canvas coordinates, so the checks run on from one to the other without a break.
    const plaid: Material = (x, y) => red(x % 5 && y % 5 ? 4 : 2)
    c.rect(7, 31, 46, 9, plaid)
    c.rect(21, 30, 18, 12, plaid)
    c.lit(21, 40, 18, 16, blue, 3.5)
    for (const x of [23, 34]) c.rect(x, 30, 3, 10, blue(4))
    c.lit(31, 47, 5, 5, yellow, 4)
    c.round(21, 14, 18, 17, 5, ramps.sand(3.5))
    c.art(25, 20, ['kk......kk', 'kk......kk', '....oo....', '....oo....', 'k........k', '.k.k.k.kk.'], {
      k: black(2),
      o: orange(3),
    })
    c.stamp(14, 3, 32, 15, (b) => {
      b.oval(0, 8, 32, 7, straw(yellow, 4))
      b.round(8, 0, 16, 11, 3, yellow(4))
      b.rect(8, 7, 16, 3, green(2))
    })
    // The crows call by turns, the left one in frame 1 and the right one in frame 3, with a silent
    // frame after each. The hat and trouser legs are separate: the legs shift 1 px on odd frames.
    crow(c, 4, 24, frame === 1)
    crow(c, 45, 24, frame === 3)
  },
})

function tyre(c: Canvas, x: number, y: number, d: number): void {
  c.stamp(x, y, d, d, (b) => {
    // Light tread marks appear just in the outer 4 px, where the distance from the centre exceeds
    // d / 2 - 4. This works on coordinates within the stamp, so the tyre can be placed anywhere.
    b.oval(0, 0, d, d, (i, j) => black(hypot(i - d / 2, j - d / 2) > d / 2 - 4 && (i + j) % 6 < 2 ? 5 : 3))
    const inset = Math.round(d / 4)
    b.oval(inset, inset, d - 2 * inset, d - 2 * inset, yellow(3))
    b.oval(inset + 2, inset + 2, d - 2 * inset - 3, d - 2 * inset - 3, yellow(4.5))
    b.oval((d >> 1) - 2, (d >> 1) - 2, 5, 5, steel(2))
  })
}

export const tractor = (): Piece => ({
  name: 'tractor',
  w: 112,
  h: 84,
  footprint: [4, 104, 22],
  sort: 8,
  draw(c) {
    // The exhaust comes before the bonnet, which starts at y 28 and covers the lower end of the
    // pipe.
    c.lit(84, 8, 4, 26, steel, 3)
    c.lit(83, 14, 6, 11, steel, 4)
    c.lit(40, 52, 62, 14, black, 4)
    for (let x = 60; x < 84; x += 5) c.lit(x, 53, 3, 9, steel, 3.5)
    c.round(52, 28, 54, 25, 5, green(3))
    c.round(52, 28, 54, 9, 4, green(4.5))
    c.rect(54, 41, 44, 2, yellow(4.5))
    c.rect(99, 38, 7, 15, (_, y) => steel(y % 3 ? 4.5 : 1))
    c.oval(102, 30, 7, 7, cream(5))
    beam(c, 54, 32, 47, 19, black, 2, 4)
    beam(c, 42, 21, 52, 14, black, 3, 4)
    c.round(14, 12, 7, 20, 2, yellow(3.5))
    c.round(14, 26, 24, 7, 2, yellow(4.5))
    // The mudguard has to precede the rear tyre, which would otherwise vanish behind it.
    c.round(2, 31, 54, 28, 16, green(4))
    // Both tyres end at y 83 (37 + 46 and 55 + 28). A new diameter needs a new y to stay on the
    // ground.
    tyre(c, 6, 37, 46)
    tyre(c, 76, 55, 28)
  },
})

function bale(c: Canvas, x: number, y: number): void {
  c.stamp(x, y, 34, 24, (b) => {
    const [top, front] = [straw(yellow, 4.5), straw(yellow, 3)]
    // Swapping i and j turns the straw pattern by a quarter. The first 9 rows are the lit top of
    // the bale, the rest its front.
    b.round(0, 0, 34, 24, 2, (i, j) => (j < 9 ? top : front)(j, i))
    for (const i of [9, 24]) b.rect(i, 0, 1, 24, wood(2))
  })
}

export const hayBales = (): Piece => ({
  name: 'hay-bales',
  w: 110,
  h: 62,
  footprint: [2, 106, 22],
  sort: 16,
  bare: true,
  spots: [
    { does: 'sit', x: 16, up: 8, face: 'left' },
    { does: 'sit', x: 94, up: 8, face: 'right' },
  ],
  draw(c) {
    // Three bales stand at y 36. The fourth comes last at y 20 and overlaps the middle one by 8
    // px, so it seems to lie on it.
    for (const [x, y] of pairs(2, 36, 38, 36, 74, 36, 38, 20)) bale(c, x, y)
    c.stamp(50, 1, 9, 24, (b) => {
      b.rect(4, 0, 2, 16, woodPale(4))
      // Two solid rows form the bar of the fork, then columns 0, 4 and 8 its tines. The 0 leaves
      // no colour between them.
      b.rect(0, 15, 9, 9, (x, y) => (y < 17 || x % 4 === 0 ? steel(5) : 0))
    })
  },
})

export const well = (): Piece => ({
  name: 'well',
  w: 64,
  h: 88,
  footprint: [5, 54, 24],
  shadow: 'round',
  spots: [{ does: 'use', x: -8, up: 8, face: 'right', can: ['operate'] }],
  draw(c) {
    c.round(5, 56, 54, 31, 10, rounded(cobbles(), 5, 54))
    // Rim, dark shaft and water are nested ovals, so they must be painted in this order.
    c.oval(5, 48, 54, 22, ramps.stone(4.5))
    c.oval(12, 52, 40, 14, ramps.stone(0))
    c.oval(16, 58, 32, 8, water(2))
    for (const x of [7, 53]) c.lit(x, 20, 4, 40, wood, 3)
    c.lit(9, 31, 52, 4, woodPale, 3)
    c.rect(26, 30, 10, 6, (x) => cream(x % 2 ? 1 : 3))
    // The rope ends at y 43, exactly where the bucket's stamp begins.
    c.rect(31, 36, 1, 7, cream(2))
    c.stamp(26, 43, 11, 10, (b) =>
      b.slant(
        0,
        10,
        [0, 11],
        [1, 10],
        rounded(() => steel(4), 0, 11),
      ),
    )
    c.slant(2, 23, [10, 54], [1, 63], roofTiles(ramps.brick, 3))
  },
})

export const windPump = (): Piece => ({
  name: 'wind-pump',
  w: 84,
  h: 156,
  footprint: [8, 68, 16],
  frames: 3,
  loop: 150,
  draw(c, frame) {
    // Three bays of 24 px, at y 56, 80 and 104. The braces cross from half on one side to half + 4
    // on the other, which is the half width of the next bay, so the lattice joins up and roughly
    // follows the sloping legs.
    for (let y = 56, half = 7; y < 130; y += 24, half += 4) {
      for (const side of [-1, 1]) c.line(34 + side * half, y, 34 - side * (half + 4), y + 24, wood(3))
      c.lit(34 - half, y, 2 * half, 2, woodPale)
    }
    for (const side of [-1, 1]) beam(c, 33 + side * 3, 32, 33 + side * 22, 154, woodPale, 3)
    c.rect(34, 28, 34, 2, steel(3))
    shape(c, red(3.5), 62, 25, 82, 17, 78, 29, 82, 40, 62, 33)
    for (let n = 0; n < 10; n++) {
      const at = (out: number, ahead: number) => {
        // Blades are 36 degrees apart and a frame turns the wheel by a third of that, 12 degrees.
        // After three frames each blade stands where the next one was, so the loop shows no jump.
        // That holds while the divisor equals the number of frames.
        const turn = ((n + frame / 3 + ahead) * Math.PI) / 5
        return [34 + cos(turn) * out, 29 + sin(turn) * out]
      }
      // A blade is 0.62 of its 36 degrees wide, which leaves a gap before the next one.
      shape(c, white(3.5), ...at(5, 0), ...at(27, 0), ...at(27, 0.62), ...at(5, 0.62))
    }
    c.oval(29, 24, 10, 10, red(3))
    c.stamp(36, 132, 44, 22, (b) => {
      b.round(
        0,
        4,
        44,
        18,
        6,
        rounded((_, y) => steel(y % 5 ? 4 : 3), 0, 44),
      )
      b.oval(0, 0, 44, 13, steel(5))
      b.oval(3, 2, 38, 9, water(3.5))
      b.rect(12 + frame * 2, 6, 8, 1, water(5))
    })
  },
})

export const beehives = (): Piece => ({
  name: 'beehives',
  w: 92,
  h: 60,
  footprint: [2, 88, 14],
  frames: 4,
  loop: 180,
  bare: true,
  draw(c, frame) {
    for (const [i, r] of [ramps.teal, ramps.pink, yellow].entries()) {
      c.stamp(3 + i * 30, 20, 26, 39, (b) => {
        for (const x of [3, 20]) b.rect(x, 32, 3, 7, wood(2))
        b.rect(2, 10, 22, 24, clapboard(r, 4))
        block(b, 0, 0, 26, 8, 3, white)
        b.rect(8, 29, 10, 2, black(1))
      })
      // A bee moves a quarter circle per frame, so four frames close its round. Adding i starts
      // each hive's bee a quarter later than the last, which keeps them from flying in step.
      const turn = ((frame + i) * Math.PI) / 2
      c.art(14 + i * 29 + Math.round(cos(turn) * 8), 8 + Math.round(sin(turn) * 5), ['.ww.', 'ykyk', 'ykyk'], {
        w: white(5),
        y: yellow(5),
        k: black(2),
      })
    }
  },
})

export function pumpkin(c: Canvas, x: number, y: number, w: number): void {
  const h = Math.round(w * 0.78)
  c.stamp(x, y, w, h + 2, (b) => {
    b.oval(0, 2, w, h, orange(3))
    // Each rib is a dark oval with one on top that is 1 px narrower on either side, so thin dark
    // lines remain. At a width of 38 the insets are 4 and 9, and the inner rib is the lighter.
    for (const inset of [w >> 3, w >> 2]) {
      b.oval(inset + 1, 2, w - 2 * inset - 2, h, orange(2))
      b.oval(inset + 2, 2, w - 2 * inset - 4, h - 1, orange(inset < w >> 2 ? 3.5 : 4))
    }
    b.rect((w >> 1) - 1, 0, 3, 4, leaf(3))
  })
}

export const pumpkinPatch = (): Piece => ({
  name: 'pumpkin-patch',
  w: 116,
  h: 56,
  footprint: [4, 108, 26],
  shadow: 'none',
  bare: true,
  draw(c) {
    c.oval(0, 18, 116, 38, ramps.soil(2))
    for (const [i, [x, y]] of pairs(4, 20, 26, 12, 72, 14, 88, 24, 14, 34, 62, 36).entries())
      foliage(c, x, y, 24, 17, hedge, 5, i)
    pumpkin(c, 38, 8, 38)
    for (const [x, y] of pairs(10, 24, 82, 20, 30, 38, 88, 36)) pumpkin(c, x, y, 18)
    c.art(62, 24, ['.bbb.', 'bbybb', '.bbb.', '.b.b.', '.b.b.'], { b: blue(4), y: yellow(5) })
  },
})

export function appleTree(salt = 1): Piece {
  const plain = tree('hedge', 0.9, salt)
  return {
    ...plain,
    name: `apple-tree-${salt}`,
    draw(c, frame) {
      // The plain tree is painted first with the same frame, then the apples over it. Their places
      // do not follow the frame; the salt moves them by 0 to 2 px. The last two pairs, at y 105
      // and 103, lie far below the others, on the ground.
      plain.draw(c, frame)
      for (const [x, y] of pairs(
        36,
        12,
        18,
        28,
        52,
        24,
        34,
        36,
        64,
        42,
        12,
        50,
        46,
        52,
        26,
        62,
        56,
        66,
        12,
        105,
        62,
        103,
      ))
        c.art(x + (salt % 3), y, ['.rrr.', 'rlrrr', 'rrrrd', '.rdd.'], { r: red(3.5), l: white(4), d: red(1.5) })
    },
  }
}

export const kennel = (): Piece => ({
  name: 'kennel',
  w: 70,
  h: 60,
  footprint: [4, 44, 20],
  draw(c) {
    shape(c, boards(woodPale, 3.5, 6), 26, 18, 47, 36, 47, 59, 5, 59, 5, 36)
    shape(c, red(4), 26, 1, 26, 20, 1, 40, 1, 21)
    shape(c, red(2.5), 26, 1, 51, 21, 51, 40, 26, 20)
    // The door reaches y 66 in a piece 60 px high, so most of the rounding at its foot falls
    // outside and its sides look straight.
    c.round(16, 36, 20, 30, 9, woodDark(0.5))
    c.art(21, 28, ['ww......ww', '.wwwwwwww.', 'ww......ww'], { w: white(5) })
    c.slant(52, 6, [55, 67], [53, 69], blue(4))
    c.rect(56, 51, 10, 2, wood(2))
  },
})

export const milkChurns = (): Piece => ({
  name: 'milk-churns',
  w: 44,
  h: 36,
  footprint: [2, 40, 10],
  bare: true,
  draw(c) {
    for (const [x, y] of pairs(3, 2, 23, 5))
      c.stamp(x, y, 18, 30, (b) => {
        // Rows 3, 13 and 25 are the dark hoops. They are counted within the stamp, so both churns
        // match.
        const tin = rounded((_, j) => ramps.tile(j === 13 || j === 25 || j === 3 ? 1 : 3), 0, 18)
        shape(b, tin, 3, 0, 15, 0, 15, 3, 13, 7, 18, 12, 18, 30, 0, 30, 0, 12, 5, 7, 3, 3)
        b.rect(5, 17, 7, 5, blue(4))
      })
  },
})

export const harvestCrates = (): Piece => ({
  name: 'harvest-crates',
  w: 66,
  h: 34,
  footprint: [1, 64, 14],
  draw(c) {
    for (const [i, r] of [red, green].entries()) crate(c, 1 + i * 33, 8, r)
  },
})

export function crate(c: Canvas, x: number, y: number, fruit: typeof red): void {
  block(c, x, y, 31, 12, 13, woodPale)
  c.rect(x + 2, y + 2, 27, 9, wood(1))
  c.rect(x + 1, y + 18, 29, 1, woodPale(1))
  // The back three fruits come first and the front three over them. Some start 2 px above y, so a
  // caller has to leave that much room over the crate.
  for (const [dx, dy] of pairs(3, -1, 11, -2, 20, -1, 6, 4, 14, 3, 22, 4))
    c.stamp(x + dx, y + dy, 7, 7, (b) => {
      b.oval(0, 0, 7, 7, fruit(3.5))
      b.rect(2, 1, 2, 2, fruit(5))
    })
}

export const hayCart = (): Piece => ({
  name: 'hay-cart',
  w: 132,
  h: 84,
  footprint: [6, 100, 22],
  draw(c) {
    beam(c, 92, 56, 129, 74, wood, 3, 3.5)
    // The edge between lit and shaded hay slopes: at x 8 the light reaches down to y 32, at x 88
    // just to y 12.
    c.round(6, 6, 92, 46, 20, (x, y) => straw(yellow, y + x / 4 < 34 ? 4.5 : 3.5)(x, y))
    for (const y of [36, 45, 54]) c.lit(3, y, 98, y > 50 ? 7 : 4, blue, 4)
    for (let x = 6; x < 100; x += 22) c.lit(x, 32, 4, 26, blue, 3)
    for (const x of [26, 78]) wheel(c, x, 66, 16, red, 0, 8)
  },
})
