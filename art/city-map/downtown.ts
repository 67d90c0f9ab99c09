/** What stands round the square in the middle of the city map. */
import { ICONS } from '../icons/catalogue'
import { bricks } from '../places/materials'
import type { Canvas } from '../tools/canvas'
import { cos, sin } from '../tools/maths'
import { ramps } from '../tools/palette'
import {
  arch,
  awning,
  bush,
  door,
  emblem,
  glassDoors,
  glazing,
  lantern,
  ledge,
  pane,
  plinth,
  quoins,
  signboard,
  steps,
  tub,
  wall,
  type Prop,
} from './kit'
import { cooler, flatRoof, roof, skylight } from './roofs'

/**
 * Each ramp is a function from a tone to a colour. The drawings give lit sides high tones and
 * shaded sides low ones, and fractions such as 4.5 are allowed.
 */
const {
  cream,
  white,
  yellow,
  stone,
  steel,
  black,
  red,
  orange,
  teal,
  blue,
  navy,
  wood,
  sand,
  water,
  plasterBlue,
  brick,
} = ramps

function flag(c: Canvas, x: number, y: number, h: number): void {
  c.stamp(x, y, 2, h, (b) => b.rect(0, 0, 2, h, steel(5)))
  c.stamp(x + 3, y + 1, 22, 15, (b) => {
    for (let i = 0; i < 22; i++) {
      // The wave moves each column down by 0 to 2 rows, so the 13 rows of cloth just fit the
      // stamp's height of 15. Over 22 columns it makes slightly more than one full wave.
      const top = Math.round(1 + sin(i / 3))
      // Columns at the very top of the wave have `top` 0 and get the lighter tone.
      b.rect(i, top, 1, 13, blue(top ? 3 : 4))
      if (i > 7 && i < 14) b.rect(i, top + 4, 1, 5, white(4))
    }
  })
}

export const police: Prop = {
  w: 178,
  h: 228,
  shadow: 'beside',
  draw(c) {
    flatRoof(c, 2, 24, 170, 56, blue)
    for (const x of [14, 38]) cooler(c, x, 36)
    skylight(c, 118, 38, 4)
    flag(c, 86, 2, 56)
    wall(c, 4, 81, 166, 146, bricks(plasterBlue, 4))
    quoins(c, 4, 170, 86, 77, white)
    // The sum picks out a single lit window: only 43 + 130 makes 173.
    for (const y of [92, 130])
      for (const x of [19, 43, 115, 139]) pane(c, x, y, { h: 24, trim: white, lit: x + y === 173 })
    // The band painted next covers rows 163 to 170 and so hides the seam where this stone wall
    // begins.
    wall(c, 4, 170, 166, 57, bricks(stone, 4))
    // The chequered band of the police.
    c.rect(3, 163, 168, 8, (x, y) => ((((x - 3) >> 2) + ((y - 163) >> 2)) % 2 ? white(4) : navy(3)))
    for (const x of [18, 128]) {
      pane(c, x, 184, { w: 28, h: 22, trim: steel })
      // Three bars to a window: for x 18 they stand at 23, 31 and 39.
      for (let bar = x + 5; bar < x + 26; bar += 8) c.rect(bar, 184, 2, 22, steel(1))
    }
    plinth(c, 4, 227, 166)
    // The tower's shade on the wall, one tone down. It starts at 108, where the tower ends (66 +
    // 42), and has to follow the wall it darkens.
    c.shift(108, 81, 4, 146, -1)
    c.stamp(66, 62, 42, 165, (b) => {
      // The shapes are 200 high in a stamp of 165, so their lower corners fall outside it and only
      // the top looks rounded.
      b.round(0, 0, 42, 200, 14, blue(4.5))
      b.round(3, 4, 39, 200, 12, blue(2))
      b.round(4, 5, 35, 200, 11, white(3))
    })
    emblem(c, BADGE, 68, 74, 38)
    // Badge, arch, doors, ledge and steps are all centred on x 87, the middle of the tower, so
    // they have to move together.
    arch(c, 76, 120, 22, 36, navy)
    glassDoors(c, 70, 219, 34, 38, navy)
    ledge(c, 62, 172, 50, blue, 8)
    steps(c, 60, 227, 54, 2)
    for (const x of [55, 114]) lantern(c, x, 186, blue)
  },
}

/**
 * Declared below its user, which works because `draw` reads it only when called, after the module
 * has loaded. The middle of an emblem is x 16, not 20 as on the cards.
 */
const BADGE = `
  navy+1 blob =16,3! 11,5.6 5,5! 5.4,17 9.6,25 16,30!
  yellow+0.4 poly =16,8 13.8,13.4 8.4,13.8 12.6,17.4 11.2,23 16,20
`

function dial(c: Canvas, x: number, y: number): void {
  c.oval(x + 2, y + 2, 42, 42, sand(2))
  c.stamp(x, y, 42, 42, (b) => {
    b.oval(0, 0, 42, 42, yellow(2.5))
    b.oval(0, 0, 40, 40, yellow(4.5))
    b.oval(4, 4, 34, 34, cream(1.5))
    b.oval(5, 6, 33, 32, cream(4))
    for (let hour = 0; hour < 12; hour++) {
      // Hour 0 lands at 33,20, the three o'clock mark, and the count goes on clockwise. Every
      // third mark is black.
      const turn = (hour / 6) * Math.PI
      b.rect(Math.round(20 + cos(turn) * 13), Math.round(20 + sin(turn) * 13), 2, 2, hour % 3 ? cream(0.5) : black(2))
    }
    b.rect(20, 10, 2, 12, black(2))
    b.slant(20, 7, [20, 23], [26, 29], black(2))
    // Goes on last, to cover the spot where the hands meet.
    b.rect(19, 19, 4, 4, red(3.5))
  })
}

export const clock: Prop = {
  w: 128,
  h: 228,
  shadow: 'beside',
  draw(c) {
    roof(c, 2, 130, 120, 34, teal, 14)
    wall(c, 5, 165, 114, 62, bricks(brick, 3.5))
    quoins(c, 5, 119, 170, 49, cream)
    for (const x of [17, 95]) arch(c, x, 176, 14, 32, cream, x > 20)
    plinth(c, 5, 227, 114)
    c.shift(92, 130, 6, 97, -1)
    // The tower and everything on it are centred on x 64, while the wall behind is centred on 62.
    c.stamp(36, 70, 56, 157, (b) => {
      wall(b, 0, 0, 56, 157, bricks(sand, 4))
      quoins(b, 0, 56, 58, 91, cream)
    })
    // The bell hangs in the open, under a spire of green copper.
    c.stamp(44, 42, 40, 26, (b) => {
      wall(b, 0, 0, 40, 26, () => cream(3))
      b.round(8, 5, 24, 40, 11, navy(1.5))
    })
    emblem(c, ICONS.bell, 54, 48, 20)
    c.stamp(63, 1, 2, 12, (b) => b.rect(0, 0, 2, 12, yellow(4.5)))
    c.stamp(66, 2, 9, 5, (b) => b.slant(0, 5, [0, 9], [0, 5], red(3.5)))
    c.stamp(39, 11, 50, 31, (b) => {
      for (let y = 0; y < 31; y++) {
        // The spire flares towards its foot: `reach` is 2 in the first row and 25 in the last,
        // which fills the stamp's width of 50 exactly. More rows or a steeper curve would need a
        // wider stamp.
        const reach = Math.round(2 + y * 0.3 + (y * y) / 66)
        b.rect(25 - reach, y, 2 * reach, 1, (x) =>
          teal((x < 25 - reach / 3 ? 4.5 : x < 25 + reach / 3 ? 3.5 : 2) - (y % 6 === 5 ? 1 : 0)),
        )
      }
    })
    // The upper ledge also hides the gap between the bell chamber, which ends at y 68, and the
    // tower, which starts at 70.
    for (const y of [66, 122]) c.stamp(33, y, 62, 5, (b) => b.lit(0, 0, 62, 5, cream, 3.5))
    dial(c, 43, 76)
    arch(c, 56, 136, 16, 26, cream)
    c.stamp(47, 174, 34, 47, (b) => {
      b.round(0, 0, 34, 80, 17, cream(4))
      // The callback gets x within the stamp, not within the door. The door covers 4 to 29, so 16
      // and 17 are the dark split down its middle.
      b.round(4, 4, 26, 80, 13, (x) => wood(x === 16 || x === 17 ? 0.5 : x % 4 ? 2.5 : 1.5))
      for (const y of [18, 36]) b.rect(4, y, 26, 2, black(3))
      for (const x of [12, 20]) b.rect(x, 26, 2, 3, yellow(5))
    })
    steps(c, 40, 227, 48, 2)
    for (const x of [22, 90]) bush(c, x, 227, 16, 'red')
  },
}

/**
 * Each letter is looked up in the colours passed along with the picture. Keep the rows 13 long and
 * 18 in number, the size of the stamp it is drawn into.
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
]

/** A floor of the gym, all glass. */
function hall(c: Canvas, y: number, inside: (b: Canvas) => void): void {
  c.stamp(12, y, 102, 36, (b) => {
    b.lit(0, 0, 102, 36, navy, 3.5)
    glazing(b, 2, 2, 98, 32, true)
    inside(b)
    // Painted after the people, so that they stand behind the frame. The posts at 33 and 67 make
    // three bays, and what is put inside is spaced to fit them.
    for (const x of [33, 67]) b.rect(x, 0, 2, 36, navy(3.5))
  })
}

function treadmills(c: Canvas): void {
  for (const [nth, shirt] of [red, teal, ramps.purple].entries()) {
    // Machines start at 6, 39 and 72 and are 24 wide, so each stays clear of the posts.
    const x = 6 + nth * 33
    c.rect(x, 30, 24, 4, black(4))
    c.rect(x + 21, 17, 2, 14, black(4))
    c.rect(x + 17, 15, 7, 3, black(4))
    const colours = { h: ramps.woodDark(1 + nth * 2), s: ramps.woodPale(4 - nth), t: shirt(3), k: navy(3), w: white(4) }
    c.stamp(x + 3, 11, 13, 18, (b) => b.art(0, 0, RUNNER, colours))
  }
}

function boxingRoom(c: Canvas): void {
  c.rect(16, 2, 2, 8, black(4))
  c.stamp(12, 10, 10, 19, (b) => {
    b.round(0, 0, 10, 19, 3, red(3))
    b.rect(2, 2, 2, 14, red(5))
  })
  emblem(c, ICONS.gym, 39, 14, 24)
  // Subtracting the size from 33 rests both balls on the same floor, with tops at 19 and 23. `as
  // const` keeps each row a tuple, so `size` and `r` have their own types.
  for (const [x, size, r] of [
    [72, 14, teal],
    [87, 10, ramps.pink],
  ] as const)
    c.stamp(x, 33 - size, size, size, (b) => {
      b.oval(0, 0, size, size, r(3))
      b.oval(2, 2, 5, 4, r(5))
    })
}

export const gym: Prop = {
  w: 128,
  h: 228,
  shadow: 'beside',
  draw(c) {
    // A basketball court on the roof, and a sign with a dumbbell above it.
    flatRoof(c, 2, 28, 120, 50, orange, teal)
    c.rect(14, 44, 96, 24, white(3))
    // The two halves leave 2 pixels of the white beneath showing, as the outline and the centre
    // line.
    for (const x of [16, 63]) c.rect(x, 46, 45, 20, teal(3.5))
    c.oval(52, 49, 20, 14, white(3))
    c.oval(54, 51, 16, 10, orange(3.5))
    for (const x of [36, 85]) c.rect(x, 30, 3, 12, steel(1))
    signboard(c, 28, 2, 68, 32, navy, white)
    // The negative y is intended: the emblem is a square of 52 and the dumbbell fills only its
    // middle, which lands at 18, the middle of the sign.
    emblem(c, DUMBBELL, 36, -8, 52)
    wall(c, 4, 79, 116, 148, bricks(orange, 3.5))
    hall(c, 88, treadmills)
    hall(c, 132, boxingRoom)
    ledge(c, 3, 173, 118, navy)
    plinth(c, 4, 227, 116, 6)
    for (const x of [12, 96]) pane(c, x, 188, { w: 18, h: 22, trim: white })
    door(c, 44, 227, 36, 34, navy, white)
    c.rect(61, 194, 2, 29, navy(1))
    awning(c, 35, 179, 54, 9, navy, white)
    for (const x of [24, 86]) tub(c, x, 227, navy)
  },
}

const DUMBBELL = `
  steel+1 box 3 14.6 26 2.8; both red+0.4 box 7.4 9.4 3.6 13.2 1; both red box 3.8 11.4 3.2 9.2 1
`

/** Water that falls in an arc from `x` to one side, and breaks into drops. */
function jet(c: Canvas, x: number, y: number, side: number, length: number, rise: number): void {
  for (let i = 0; i < length; i++) {
    // A parabola that is 0 at the start and again at twice `rise`. With a rise of 6 it peaks 5
    // rows up at i 6 and is 12 rows down at i 17.
    const drop = Math.round(((i - rise) ** 2 - rise ** 2) / 7)
    // Pieces get longer on the way down, where neighbouring columns lie up to 3 rows apart, so the
    // stream does not break up.
    c.rect(x + side * i, y + drop, 2, i > rise + 3 ? 5 : 3, i % 5 === 4 ? water(5) : white(4))
  }
}

export const fountain: Prop = {
  w: 108,
  h: 92,
  draw(c) {
    c.oval(1, 51, 106, 40, (x) => stone(x % 14 === 4 ? 1.5 : x < 30 ? 3.5 : x < 76 ? 3 : 2))
    c.oval(1, 42, 106, 40, cream(2.5))
    c.oval(1, 42, 104, 38, cream(3.5))
    c.oval(8, 46, 92, 30, stone(1.5))
    c.oval(9, 50, 90, 26, water(3))
    // Ripples, from large to small, each covering the middle of the one before. The formulas keep
    // them all centred on 54, 62.5, and insets that divide by 4 give whole pixels: 20 makes y 51
    // and height 23.
    for (const [inset, tone] of [
      [20, 5],
      [24, 3.5],
      [32, 5],
      [36, 4],
    ] as const)
      c.oval(inset, 46 + inset / 4, 108 - 2 * inset, 33 - inset / 2, water(tone))
    for (const x of [24, 76]) c.rect(x, 68, 4, 2, yellow(4.5)) // coins that people threw in
    c.stamp(45, 38, 18, 28, (b) => {
      b.oval(0, 20, 18, 8, cream(2))
      b.rect(4, 0, 10, 24, (x) => cream(x < 7 ? 3.5 : x < 11 ? 2 : 1))
    })
    c.stamp(28, 24, 52, 20, (b) => {
      b.oval(2, 2, 48, 18, cream(1.5))
      b.oval(0, 0, 52, 14, cream(3.5))
      b.oval(4, 2, 44, 9, water(4))
    })
    for (const x of [29, 40, 65, 76]) {
      // The outer streams start higher because the rim of the bowl curves up towards its ends.
      const top = x === 29 || x === 76 ? 34 : 37
      // Adding the stream's own x shifts the white flecks, so the four streams do not flicker in
      // step.
      c.rect(x, top, 3, 24, (_, y) => ((y + x) % 7 < 2 ? white(4) : ramps.glass(4)))
      c.oval(x - 3, top + 22, 9, 4, white(4))
    }
    c.rect(52, 3, 4, 28, (x) => (x < 54 ? white(4) : ramps.glass(4)))
    // The jets start at 51 and 55, evenly about the middle of the fountain, and come down inside
    // the upper bowl.
    for (const side of [-1, 1]) jet(c, 53 + side * 2, 8, side, 18, 6)
  },
}
