/**
 * What residents feel, in a bubble above their heads. Each emote has a place on the sheet and two drawings that take
 * turns; art/README.md explains their words. The drawings are 22 pixels square.
 */
import { Canvas } from '../tools/canvas'
import { cos, sin } from '../tools/maths'
import { ramps, type RampName } from '../tools/palette'
import { pixels, rows } from '../tools/pixels'

/**
 * `bubbleSheet` puts the first drawing in cell `frame` and the second in the next one, each inside
 * a fresh bubble at (5, 5). It passes text through `sketch` at 22 pixels and copies a canvas as it
 * is, so a canvas made here has to be 22 pixels square already.
 */
interface Emote {
  frame: number // the first of two neighbouring cells
  drawings: [Drawing, Drawing]
}
type Drawing = string | Canvas // text as in art/README.md, or pixels that are already drawn

/**
 * Calls `draw` with 0 and then 1. Some drawings use the number as an offset, others as a flag,
 * where 0 counts as false. Both calls happen at once, so the drawings in `EMOTES` are made while
 * this module loads.
 */
const twice = <T>(draw: (step: number) => T): [T, T] => [draw(0), draw(1)]
/** A drawing that swells and shrinks about its middle. */
const beating = (text: string): [string, string] => [`grid 24\n${text}`, `grid 21.4\n${text}`]
/** Two drawings. The second is `by` pixels higher. */
const hopping = (text: (y: number) => string, by = 1): [string, string] => [text(0), text(-by)]

/**
 * Must agree with the 22 that `bubbleSheet` passes to `sketch`, or canvases and sketched text
 * would sit differently in the bubble.
 */
const SIZE = 22

/** Puts the picture from `text` in the middle of the emote's square, and outlines it. */
function marks(text: string, colours: RampName[], lift = 0): Canvas {
  // The order of `colours` matters. The digits in a picture are tones of the first ramp, and
  // letters such as d and e belong to the second.
  const drawn = pixels(rows(text), ...colours.map((name) => ramps[name]))
  const c = new Canvas(SIZE, SIZE)
  // Halves are rounded down, so an odd remainder leaves the spare row below. The exclamation mark,
  // 6 × 17, lands at (8, 2), and at (8, 1) when lifted. That still leaves row 0 for the outline;
  // with a lift of 1, a picture of more than 18 rows would have no room for it.
  c.draw(drawn, (SIZE - drawn.w) >> 1, ((SIZE - drawn.h) >> 1) - lift)
  c.outline()
  return c
}
/**
 * The second drawing sits one pixel higher. Its outline is made after the move, so it rises with
 * the picture.
 */
const bouncing = (text: string, ...colours: RampName[]) => twice((lift) => marks(text, colours, lift))

/**
 * Digits alone, so the caller's ramp decides the colour: the same picture serves the yellow and
 * the red emote. The three empty rows keep the dot apart from the stroke.
 */
const EXCLAMATION = `
.4444.
455443
454433
454433
454433
.4433.
.4432.
.4432.
.4332.
..32..
......
......
......
.4543.
.4432.
.4332.
.3222.
`
const QUESTION = `
...444444...
.4455544433.
445543344332
4543....4432
4432....4432
.32....44332
......44332.
.....44332..
....44322...
....4332....
............
............
............
....4543....
....4432....
....4332....
....3222....
`
/** A spiral without an outline, which would fill the gaps between its turns. */
function spiral(turn: number): Canvas {
  const c = new Canvas(SIZE, SIZE)
  // The dark copy, one pixel lower, has to come first. The lighter one then covers it except along
  // the lower side of each turn, which gives the line a shaded edge.
  for (const [drop, tone] of [
    [1, 1],
    [0, 3],
  ] as const)
    for (let angle = 0; angle < 13.4; angle += 0.05) {
      // The distance from the middle grows by 0.68 a radian, so neighbouring turns lie about 4.3
      // pixels apart and the line ends about 9.7 from the middle, inside the square. Steps of 0.05
      // move the end by half a pixel at most along the curve, so no gaps appear. `turn` is left
      // out here: it rotates the whole spiral without changing its size.
      const reach = 0.6 + angle * 0.68
      c.rect(
        Math.round(10 + cos(angle + turn) * reach),
        Math.round(10 + sin(angle + turn) * reach) + drop,
        2,
        1,
        ramps.purple(tone),
      )
    }
  return c
}
/**
 * Digits are green and letters yellow, in the order that `money` names its colours. At 18 × 12 it
 * is centred at (2, 5).
 */
const BANKNOTES = `
....33333333333333
....32222222222222
4444444444444444.2
4555555555555553.2
4533333dd3333343.2
453433deed334343.2
453333effd333343.2
453333efed333343..
453433dedc334343..
4533333cc3333343..
4544444444444443..
2222222222222222..
`
/**
 * Builds four corners from one. Each row is joined to its mirror image across `gap` empty columns,
 * then the upper half is repeated upside down below `gap` empty rows. Width and height are
 * therefore both 12 + `gap`: 16 and then 18 for `angry`. Even gaps keep both sizes centred on the
 * same point.
 */
const vein = (gap: number): string => {
  const corner = ['....43', '....43', '....43', '...443', '444432', '33322.']
  const turned = (row: string) => [...row].toReversed().join('')
  const upper = corner.map((row) => row + '.'.repeat(gap) + turned(row))
  // `toReversed` returns a copy, so the upper half keeps its order. With `reverse` both halves
  // would be upside down, because the array is changed before its rows are joined.
  return ['', ...upper, ...Array<string>(gap).fill(''), ...upper.toReversed(), ''].join('\n')
}
/**
 * Begins with a line break, so that `turn 20${mallet}` puts the turn on a line of its own before
 * the shapes. What follows the mallet needs `turn 0` first, as the sparkle does in `hammer`.
 */
const mallet = `
  wood box 9.5 8 3 12 1
  steel+0.6 box 4 3 14 7 1
  red=3 box 9.5 15 3 5
`

/**
 * Shared by `heart` and the first drawing of `heartbreak`. The second one draws two separate
 * halves with its own points, so a new outline here has to be carried over to them by hand.
 */
const wholeHeart = `
  red blob =11,6.2! 8.4,3.4 4.6,3.4 1.8,7 3,12 11,19.4!
  red=5 bow 1 4.5,9 5,6.6 7,5.6
`
const moon = `
  yellow blob 13,2! 7,3 3,8 3.4,14 8,19 14,19 18.4,15! 13,15.6 9.6,12 9.6,7!
  yellow=5 bow 1 5.6,12 5.6,8.6 8,5.6
`
/**
 * A plus of five dots round (x, y), which therefore needs one free pixel on each side: (3, 18)
 * fills columns 2 to 4 and rows 17 to 19.
 */
const sparkle = (x: number, y: number) =>
  `yellow=4 dots ${x},${y - 1} ${x - 1},${y} ${x},${y} ${x + 1},${y} ${x},${y + 1}`
/**
 * Two bars, each two pixels high, and a diagonal between them. With (2, 12, 6) the bars start at
 * rows 12 and 16, and the diagonal runs from (7, 13) to (3, 17).
 */
const letterZ = (x: number, y: number, size: number) => `
  blue=2.6 box ${x} ${y} ${size} 2
  blue=2.6 box ${x} ${y + size - 2} ${size} 2
  blue=2.6 line 2 ${x + size - 1},${y + 1} ${x + 1},${y + size - 1}
`
/**
 * Must stay square, 17 × 17, because `swords` uses the number of rows as the width too. Digits are
 * the steel blade, c to f the guard and r to t the wooden grip.
 */
const SWORD = rows(`
..............455
.............4554
............45543
...........455432
..........455432.
.........455432..
........455432...
.......455432....
.ef...455432.....
.ed..455432......
..ed455432.......
..eed5432........
...eed32.........
..tseedd.........
.tsr.edddc.......
tsr....dcc.......
sr...............
`)
/** Every sword with its own outline, from back to front; mirrored ones point to the upper left. */
function swords(at: { x: number; y: number; guard: RampName; mirrored?: boolean }[], spark?: string[]): Canvas {
  const c = new Canvas(SIZE, SIZE)
  // Later entries cover earlier ones. A sword is 17 pixels wide, so `x` and `y` can be 5 at most
  // before it leaves the square.
  for (const { x, y, guard, mirrored } of at)
    c.stamp(x, y, SWORD.length, SWORD.length, (b) =>
      b.draw(pixels(SWORD, ramps.steel, ramps[guard], ramps.wood), 0, 0, mirrored),
    )
  // Comes last, so the spark lies over the blades, and goes straight onto the canvas without a
  // stamp of its own.
  if (spark) c.draw(pixels(spark, ramps.white, ramps.yellow), 8, 0)
  return c
}
const SPARK = ['..d..', '..e..', 'de5ed', '..e..', '..d..']

/**
 * Each entry takes `frame` and the cell after it. The sheet has 100 cells, and 10 to 14 hold the
 * growing bubble, so a new pair must avoid those and start at 98 at the latest. Nothing here
 * reports an overlap: the later drawing would simply land on the earlier one.
 */
export const EMOTES: Record<string, Emote> = {
  // The backend's `unknown1` and `unknown2` name no mood. Here they are a dizzy spiral and a rain cloud.
  unknown1: {
    frame: 4,
    drawings: twice((half) => spiral(half * Math.PI)),
  },
  heart: { frame: 24, drawings: beating(wholeHeart) },
  exclaim_yellow: { frame: 40, drawings: bouncing(EXCLAMATION, 'yellow') },
  money: { frame: 42, drawings: bouncing(BANKNOTES, 'green', 'yellow') },
  hammer: { frame: 44, drawings: [`turn 20${mallet}`, `turn -45${mallet}\nturn 0\n${sparkle(3, 18)}`] },
  blank: { frame: 46, drawings: ['', ''] },
  badge: {
    frame: 48,
    drawings: [
      `
      red poly 6,12 10,12 9,20 6.8,18 4,19
      red poly 12,12 16,12 18,19 15.2,18 13,20
      yellow oval 4 2 14 14
      yellow=5 poly 11,4.6 12.6,7.4 15.6,8 13.4,10.2 13.9,13.2 11,11.8 8.1,13.2 8.6,10.2 6.4,8 9.4,7.4
    `,
      `
      red poly 6,12 10,12 9,20 6.8,18 4,19
      red poly 12,12 16,12 18,19 15.2,18 13,20
      yellow+0.5 oval 4 2 14 14
      white=5 poly 11,4.6 12.6,7.4 15.6,8 13.4,10.2 13.9,13.2 11,11.8 8.1,13.2 8.6,10.2 6.4,8 9.4,7.4
    `,
    ],
  },
  exclaim_red: { frame: 50, drawings: bouncing(EXCLAMATION, 'red') },
  question_blue: { frame: 52, drawings: bouncing(QUESTION, 'blue') },
  heartbreak: {
    frame: 54,
    drawings: [
      `
      ${wholeHeart}
      white=4 line 1 11,5 9,8 12,11 10,14 11,18
    `,
      `
      turn -9
      red blob 10,6! 7.6,3.2 3.6,3.2 0.8,7 2,12 9,18.6! 8,14! 10,11! 7.6,8!
      turn 9
      red blob 12,6! 14.4,3.2 18.4,3.2 21.2,7 20,12 12,19! 11.4,15! 13.6,11.6! 11,8.4!
    `,
    ],
  },
  zzz: {
    frame: 56,
    drawings: [`${letterZ(2, 12, 6)}\n${letterZ(11, 2, 8)}`, `${letterZ(3, 13, 6)}\n${letterZ(11, 1, 8)}`],
  },
  box: {
    frame: 58,
    drawings: hopping(
      (y) => `
      woodPale-0.6 box 3 ${8 + y} 16 11 1
      woodPale+0.6 poly 5,${4 + y} 17,${4 + y} 19,${9 + y} 3,${9 + y}
      red=3 box 9 ${4 + y} 4 5
      red=2 box 9 ${9 + y} 4 4
      woodPale=1 box 5 ${16 + y} 3 1
    `,
    ),
  },
  coin: {
    frame: 60,
    drawings: [
      `
      yellow oval 3 3 16 16
      yellow=1.6 oval 6 6 10 10
      yellow=4 oval 6.6 6.6 9 9
      yellow=1.4 box 10 8 2 6
      yellow=5 dots 6,6 7,5 8,5
    `,
      `
      yellow-0.4 oval 7 3 8 16
      yellow=4.4 oval 8 4 4 14
      yellow=1.4 box 10 8 1 6
    `,
    ],
  },
  question_yellow: { frame: 62, drawings: bouncing(QUESTION, 'yellow') },
  gem: {
    frame: 64,
    drawings: twice(
      (lit) => `
      teal+0.6 poly 5.6,3 16.4,3 21,8.6 11,20 1,8.6
      teal=5 poly 6,4 9,4 7,8 3,8
      teal=4 poly 9,4 13,4 15,8 7,8
      teal=3 poly 7,8.6 15,8.6 11,19
      teal=4.6 poly 3,8.6 7,8.6 10.6,18
      teal=1.6 poly 15,8.6 19,8.6 11.4,18
      ${lit ? 'white=5 line 1 17,1 17,7\nwhite=5 line 1 14,4 20,4' : 'white=5 dots 7,5 8,5'}
    `,
    ),
  },
  note: {
    frame: 66,
    drawings: hopping(
      (y) => `
      purple box 11 ${2 + y} 3 14
      purple blob 13,${2 + y}! 15,${5 + y} 19,${7 + y} 19,${12 + y}! 16.4,${9 + y} 13,${8 + y}!
      purple oval 5 ${13 + y} 9 7
      purple=5 dots 7,${14 + y} 8,${14 + y}
    `,
      2,
    ),
  },
  envelope: {
    frame: 68,
    drawings: hopping(
      (y) => `
      cream+0.4 box 1.6 ${4 + y} 19 14 1
      cream=1.4 line 1 2,${17 + y} 8,${11 + y}
      cream=1.4 line 1 19,${17 + y} 13,${11 + y}
      cream+0.8 poly 2,${4 + y} 20,${4 + y} 11,${12.6 + y}
      red oval 8.6 ${8 + y} 5 5
      red=5 dots 10,${9 + y}
    `,
    ),
  },
  blade1: {
    frame: 72,
    drawings: [
      swords([{ x: 2, y: 3, guard: 'yellow' }]),
      swords([{ x: 3, y: 2, guard: 'yellow' }], ['.....', '.....', '.....', '..d..', '.d5d.', '..d..']),
    ],
  },
  blade2: {
    frame: 74,
    drawings: [
      swords([
        { x: 5, y: 3, guard: 'red', mirrored: true },
        { x: 0, y: 3, guard: 'blue' },
      ]),
      swords(
        [
          { x: 4, y: 4, guard: 'red', mirrored: true },
          { x: 1, y: 4, guard: 'blue' },
        ],
        SPARK,
      ),
    ],
  },
  note2: {
    frame: 76,
    drawings: hopping(
      (y) => `
      teal box 6 ${4 + y} 3 12
      teal box 17 ${3 + y} 3 11
      teal poly 6,${3 + y} 20,${1 + y} 20,${6 + y} 6,${8 + y}
      teal oval 1 ${13 + y} 8 6
      teal oval 12 ${11 + y} 8 6
      teal=5 dots 3,${14 + y} 14,${12 + y}
    `,
      -1,
    ),
  },
  unknown2: {
    frame: 80,
    drawings: hopping(
      (y) => `
      blue+0.6 box 5 ${17 - y * 2} 2 3
      blue+0.6 box 10 ${18 + y} 2 3
      blue+0.6 box 15 ${17 - y * 2} 2 3
      navy+1 blob 4,15! 1.4,12 3,8.6 6,8 8,4 12.4,3.4 15.4,7 19,8 20.6,12 18,15!
      navy=5 bow 1 8,7 10,5 12,5
    `,
    ),
  },
  boom: {
    frame: 82,
    drawings: beating(`
      red poly 11,0.6 13.4,6 19,2.6 17,8.4 21.6,11 16.6,13.4 18.6,19.4 13,16.4 11,21.4 8.6,16.6 3,19.4 5.2,13.4 0.6,11 5.4,8.4 3,2.6 8.8,6
      yellow poly 11,5.4 12.8,8.4 16,7 14.6,10 17,11.4 14,12.8 14.4,16 11.6,14 10,16.6 9.2,13.6 5.8,14.8 7.6,11.8 5,10.6 8,9.4 7.2,6.6 10,8.2
      white=5 oval 9 9 4 4
    `),
  },
  night1: { frame: 84, drawings: [`${moon}\n${sparkle(17, 6)}`, `${moon}\n${sparkle(16, 4)}\nyellow=4 dots 19,9`] },
  night2: {
    frame: 86,
    drawings: twice(
      (x) => `
      ${moon}
      plasterBlue+0.6 blob ${2 + x},20! ${0 + x},17.4 ${2 + x},14 ${5 + x},13.4 ${9 + x},10.6 ${13 + x},13 ${17 + x},14.4 ${18 + x},18 ${16 + x},20!
      ${sparkle(17 - x, 5 + x)}
    `,
    ),
  },
  angry: { frame: 90, drawings: twice((wider) => marks(vein(4 + 2 * wider), ['red'])) },
  ellipsis: {
    frame: 92,
    drawings: twice((step) =>
      [2, 9, 16].map((x, i) => `navy+0.6 box ${x} ${(i + step) % 2 ? 8 : 10} 4 4 1`).join('\n'),
    ),
  },
  shy: {
    frame: 94,
    drawings: twice(
      (up) => `
      yellow+0.6 oval 2 2 18 18
      soft yellow+0.6 oval 3 3 16 16
      both pink=3 box ${up ? 4 : 3} 11 ${up ? 3 : 4} 2
      both woodDark=1 dots 5,${10 - up} 6,${9 - up} 7,${9 - up} 8,${10 - up}
      woodDark=1 dots 9,14 10,15 11,15 12,14
    `,
    ),
  },
  droplet: {
    frame: 96,
    drawings: hopping(
      (y) => `
      blue+0.6 blob =11,${1 - y}! 7.6,${8 - y} 5,13 7,18.4 11,19.6
      white=5 bow 1.6 7.6,13 7.8,15.6 9.6,17
    `,
      2,
    ),
  },
}
