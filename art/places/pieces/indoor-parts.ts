// Small parts that the pieces of shops, offices and wards share.
import { Canvas } from '../../tools/canvas'
import { cos, sin } from '../../tools/maths'
import { ramps, type Colour, type Ramp } from '../../tools/palette'
import { chance } from '../materials'
import type { Capability, Spot } from '../place'
import { block } from './parts'

const { white, cream, steel, black, wood, woodPale } = ramps

/**
 * A place just below the piece's lower edge, from where somebody looks up at it.
 */
export const spotInFront = (x: number, ...can: Capability[]): Spot => ({ does: 'use', x, up: -12, face: 'up', can })

/** The spots of a counter 28 px deep: one to serve, one to be served, and two to queue on the left. */
export const servedAt = (x: number, ...can: Capability[]): Spot[] => [
  { does: 'use', x, up: 36, face: 'down', can, baseName: 'counter' },
  { ...spotInFront(x, 'queue'), baseName: 'served' },
  ...[30, 58].map((back): Spot => ({
    does: 'use',
    x: x - back,
    up: -24,
    face: 'right',
    can: ['queue'],
    baseName: 'queue',
  })),
]

/**
 * Numbers past the end start again at the front: with three entries, 4 gives the second. An empty
 * list or a negative remainder gives undefined, in spite of the declared type.
 */
export const nth = <T>(list: readonly T[], n: number): T => list[n % list.length]!

export function mug(c: Canvas, x: number, y: number, r: Ramp): void {
  c.stamp(x, y, 8, 7, (b) => {
    b.lit(0, 0, 6, 7, r, 3.5)
    b.rect(1, 1, 4, 1, wood(1))
    b.rect(6, 2, 2, 3, r(3))
  })
}

/**
 * Each line is between 55 and 100 percent of `w`, depending on the chance for its place: with w =
 * 10 and a chance of 0.5 it is 7.75, rounded up to 8. `step` must be above 0, or the loop never
 * ends.
 */
export function writing(c: Canvas, x: number, y: number, w: number, h: number, colour: Colour, step = 3): void {
  for (let j = 0; j < h; j += step) c.rect(x, y + j, Math.ceil(w * (0.55 + 0.45 * chance(x, y + j, 3))), 1, colour)
}

/**
 * Writing on white paper is grey; on any other ramp it is a darker tone of the paper. The test
 * compares the ramp itself, so only the shared `white` counts as white.
 */
export function sheet(c: Canvas, x: number, y: number, w: number, h: number, r: Ramp = white): void {
  c.stamp(x, y, w, h, (b) => {
    b.rect(0, 0, w, h, r(5))
    writing(b, 2, 2, w - 4, h - 3, r === white ? steel(3) : r(2), 2)
  })
}

export function carton(c: Canvas, x: number, y: number, w: number, top: number, front: number): void {
  c.stamp(x, y, w, top + front, (b) => {
    block(b, 0, 0, w, top, front, woodPale)
    // The tape crosses the whole top and hangs 4 px down the front.
    b.rect((w >> 1) - 2, 0, 4, top + 4, cream(3))
  })
}

/** A sack tied at the neck; `mark` is the colour of its stripe. */
export function sack(c: Canvas, x: number, y: number, r: Ramp, mark: Ramp): void {
  // The lighter shape is smaller than the dark one beneath it, which leaves shade at the right and
  // at the bottom. The mark is a stripe of three rows with a thin one under it.
  c.stamp(x, y, 22, 28, (b) => {
    b.round(0, 6, 22, 22, 7, r(2))
    b.round(0, 6, 19, 20, 7, r(3.5))
    b.rect(3, 11, 2, 9, r(5))
    b.slant(0, 6, [6, 16], [9, 13], r(4))
    b.rect(8, 5, 6, 2, wood(1.5))
    b.line(10, 8, 8, 11, r(2))
    b.line(13, 8, 15, 11, r(2))
    for (const j of [16, 20]) b.rect(1, j, 20, j > 16 ? 1 : 3, mark(3.5))
  })
}

/** A table as wide as the picture, from y down to the picture's lower edge. */
export function trestle(c: Canvas, y: number, top: number, r: Ramp, legs: Ramp = r, tone = 4): void {
  // The legs come first, so that the top's 5 px front covers their upper ends. They stop one row
  // above the picture's lower edge.
  for (const x of [4, c.w - 9]) c.lit(x, y + top, 5, c.h - 1 - y - top, legs, 2.5)
  block(c, 1, y, c.w - 2, top, 5, r, tone)
}

/**
 * Each x is the left edge of a wheel. The height comes from the canvas, so castors sit at the foot
 * of any picture.
 */
export function castors(c: Canvas, ...xs: number[]): void {
  for (const x of xs) {
    c.round(x, c.h - 7, 6, 6, 2, black(3))
    c.rect(x + 2, c.h - 5, 2, 2, steel(5))
  }
}

/** A wheel with its centre at x, y. `turn` is a fraction of the angle between two spokes. */
export function wheel(c: Canvas, x: number, y: number, radius: number, r: Ramp, turn = 0, spokes = 6): void {
  // The rim is a sixth of the radius, but at least 2 px: 3 for a radius of 18, still 2 for a
  // radius of 6.
  const rim = Math.max(2, Math.round(radius / 6))
  c.oval(x - radius, y - radius, 2 * radius, 2 * radius, (i, j) => {
    // Materials get canvas coordinates, so the centre is subtracted here. The 0.5 measures from
    // the middle of a dot. Inside the rim the result is 0, which leaves the space between the
    // spokes open.
    const inside = (i + 0.5 - x) ** 2 + (j + 0.5 - y) ** 2 < (radius - rim) ** 2
    return inside ? 0 : r(i - x + j - y < 0 ? 4 : 2.5)
  })
  // A `turn` of 1 puts each spoke where the next one was, so values from 0 up to 1 are enough for
  // a smooth loop. With six spokes, 0.5 turns the wheel by 30 degrees.
  for (let n = 0; n < spokes; n++) {
    const angle = ((n + turn) * 2 * Math.PI) / spokes
    const [dx, dy] = [Math.round(cos(angle) * (radius - 2)), Math.round(sin(angle) * (radius - 2))]
    // A spoke is made of rim - 1 lines side by side. Copies are shifted to the left and also
    // upwards, so that both steep and flat spokes get thicker.
    for (let t = 0; t < rim - 1; t++) {
      c.line(x - t, y, x + dx - t, y + dy, r(3 + t / 2))
      if (t) c.line(x, y - t, x + dx, y + dy - t, r(3.5))
    }
  }
  // The hub goes last and hides the point where the spokes meet.
  c.oval(x - rim - 1, y - rim - 1, 2 * rim + 1, 2 * rim + 1, steel(4))
}

/** Two streaks of light on glass. */
export function glint(c: Canvas, x: number, y: number, h: number): void {
  for (let j = 0; j < h; j++) {
    // The streak leans: it starts half of `h` to the right and moves one pixel left every two
    // rows. It lightens what is already there, so call this after painting whatever lies behind
    // the glass.
    c.shift(x + ((h - j) >> 1), y + j, 4, 1, 1)
    c.shift(x + 6 + ((h - j) >> 1), y + j, 1, 1, 1)
  }
}

/** A plume of steam that curls 22 px up from x, y, in four frames. */
export function steam(c: Canvas, x: number, y: number, frame: number): void {
  // The plume is 1 px wide at the bottom and 4 px in the middle. It sways more the higher it gets.
  // Each frame moves the wave by a quarter turn, so frame 4 would look like frame 0.
  for (let up = 0; up < 22; up++) {
    const wide = 1 + Math.round(3 * sin((up * Math.PI) / 22))
    const left = x - (wide >> 1) + Math.round(sin(up / 2.6 - (frame * Math.PI) / 2) * (1 + up / 9))
    c.rect(left, y - up, wide, 1, white(5))
  }
}

// Each digit has five rows of three dots.
const FIGURES: Record<string, string> = {
  0: '####.##.##.####',
  1: '.#.##..#..#.###',
  2: '###..#####..###',
  3: '###..#.##..####',
  4: '#.##.####..#..#',
  5: '####..###..####',
  6: '####..####.####',
  7: '###..#..#.#..#.',
  8: '####.#####.####',
  9: '####.####..####',
  '%': '#.#..#.#.#..#.#',
  '-': '......###......',
  '+': '....#.###.#....',
  ':': '....#.....#....',
  '.': '.............#.',
}

/** Draws digits, which read the same in every language. */
export function figures(c: Canvas, x: number, y: number, text: string, colour: Colour, size = 1): void {
  // Digits are 3 dots wide with one dot between them, so with size 2 the second digit starts 8 px
  // further on. A character without an entry in FIGURES leaves an empty place of the same width.
  for (const [n, figure] of [...text].entries())
    for (const [i, dot] of [...(FIGURES[figure] ?? '')].entries())
      if (dot === '#') c.rect(x + (4 * n + (i % 3)) * size, y + Math.floor(i / 3) * size, size, size, colour)
}

export function emblem(c: Canvas, x: number, y: number, rows: readonly string[], colour: Colour, size = 1): void {
  for (const [j, row] of rows.entries())
    for (const [i, dot] of [...row].entries()) if (dot === '#') c.rect(x + i * size, y + j * size, size, size, colour)
}

/**
 * Seven rows of seven dots each. `as const` keeps the names exact, so Emblem follows this list by
 * itself.
 */
export const EMBLEMS = {
  bolt: ['...###.', '..###..', '.###...', '.#####.', '...##..', '..##...', '..#....'],
  cross: ['..###..', '..###..', '#######', '#######', '#######', '..###..', '..###..'],
  bowl: ['.#.#.#.', '.#.#.#.', '.......', '#######', '#######', '.#####.', '..###..'],
  star: ['...#...', '..###..', '#######', '.#####.', '..###..', '.##.##.', '.#...#.'],
  growth: ['......#', '......#', '....#.#', '....#.#', '..#.#.#', '#.#.#.#', '#.#.#.#'],
  key: ['.#####.', '.#...#.', '.#####.', '...#...', '...##..', '...#...', '...###.'],
  ear: ['...#...', '.#.#.#.', '..###..', '.#.#.#.', '..###..', '...#...', '...#...'],
  scissors: ['#.....#', '.#...#.', '..#.#..', '...#...', '###.###', '#.#.#.#', '###.###'],
} as const

export type Emblem = keyof typeof EMBLEMS

/**
 * `w` and `h` measure the case; the foot adds 5 rows below. The screen leaves 2 px of case on each
 * side, so both must be greater than 4.
 */
export function monitor(c: Canvas, x: number, y: number, w: number, h: number, shows: (b: Canvas) => void): void {
  c.stamp(x, y, w, h + 5, (b) => {
    b.lit((w >> 1) - 2, h, 4, 4, steel, 2.5)
    b.rect((w >> 1) - 6, h + 3, 12, 2, steel(3.5))
    b.lit(0, 0, w, h, black, 3)
    screen(b, 2, 2, w - 4, h - 4, shows)
  })
}

/** Whatever `shows` paints is cut off at the screen's edges. */
export function screen(c: Canvas, x: number, y: number, w: number, h: number, shows: (b: Canvas) => void): void {
  // `shows` paints on a canvas of its own, exactly as big as the screen, and counts from the
  // screen's corner instead of the corner of `c`.
  const picture = new Canvas(w, h)
  shows(picture)
  c.draw(picture, x, y)
}

export function keyboard(c: Canvas, x: number, y: number): void {
  // Keys are the dots where both coordinates are odd. The limits keep a plain border at the right
  // and bottom, which leaves two rows of nine keys.
  c.stamp(x, y, 20, 6, (b) => b.rect(0, 0, 20, 6, (i, j) => white(i % 2 && j % 2 && j < 5 && i < 19 ? 1 : 4)))
}
