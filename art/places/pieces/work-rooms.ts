// What shops, offices and wards have in common: swing doors, signs, lines on the floor, machines that take coins.
import { ramps, type RampName } from '../../tools/palette'
import { chance } from '../materials'
import type { Piece } from '../place'
import { emblem, EMBLEMS, glint, nth, spotInFront, type Emblem } from './indoor-parts'
import { block } from './parts'

/**
 * Paints fittings that several kinds of workplace share, from doors and signs to floor marks and
 * machines. Where colours vary, they come in as ramp names, so one drawing serves many rooms.
 * `swingDoor` paints only the frame, the dark opening and the sign, and hangs the moving leaves in
 * it as a separate part. `chance` scatters wear and litter without any stored state.
 */
const { white, steel, black, glass, yellow, blue, red } = ramps

/**
 * The 52 by 62 px match the opening that `swingDoor` paints, so both have to change together.
 * Frame 0 is shut, 1 half open and 2 open; `opening` and `closing` each end in the frame that the
 * other sets out from.
 */
const swingLeaves = (colour: RampName, exit: string): Piece => ({
  name: `swing-leaves-${colour}`,
  w: 52,
  h: 62,
  bare: true,
  frames: 3,
  states: { opening: [1, 2], closing: [1, 0] },
  spots: [{ does: 'exit', x: 26, up: -6, face: 'up', exactName: exit }],
  draw(c, frame) {
    const w = nth([26, 16, 5], frame)
    // The leaves hang on the outer edges and shrink towards them. Only the left one has x = 0, and
    // the handle's test uses that to put each handle on the side where the leaves meet.
    for (const x of [0, 52 - w]) {
      c.rect(x, 0, w, 62, ramps[colour](0.5))
      c.lit(x + 1, 0, w - 2, 61, ramps[colour], 3.5)
      c.lit(x + 1, 50, w - 2, 10, steel, 4.5)
      // At 5 px wide, the window would come out at 5 - 8 = -3 px, so an open leaf goes without it.
      if (frame === 2) continue
      c.oval(x + 4, 8, w - 8, 18, steel(5))
      c.oval(x + 6, 10, w - 12, 14, glass(3.5))
      c.rect(x + 8, 13, 2, 4, glass(5))
      c.lit(x ? x + 3 : w - 7, 31, 4, 11, steel, 4.5)
    }
  },
})

/** A swing door: two leaves with round windows. The sign above shows where it leads. */
export const swingDoor = (colour: RampName, sign: Emblem, exit: string): Piece => ({
  name: `swing-door-${colour}`,
  w: 62,
  h: 80,
  layer: 'wall',
  parts: [[swingLeaves(colour, exit), 5, 0, 'leaves']],
  draw(c) {
    c.lit(1, 14, 60, 66, steel, 4)
    c.rect(5, 18, 52, 62, (_, y) => (y < 62 ? steel(0.5) : ramps.tile(y < 68 ? 1 : 2)))
    c.stamp(13, 3, 36, 12, (b) => {
      b.lit(0, 0, 36, 12, ramps[colour], 2.5)
      emblem(b, 15, 3, EMBLEMS[sign], white(5))
    })
  },
})

export const floorEmblem = (sign: Emblem, ground: RampName, colour: RampName): Piece => ({
  name: 'floor-emblem',
  w: 84,
  h: 64,
  layer: 'floor',
  bare: true,
  draw(c) {
    c.oval(0, 0, 84, 64, ramps[ground](3))
    c.oval(3, 3, 78, 58, ramps[colour](4))
    c.oval(5, 5, 74, 54, ramps[ground](3.5))
    // The darker copy, 1 px to the right and 2 px down, goes first and shows as a shadow.
    emblem(c, 25, 16, EMBLEMS[sign], ramps[ground](2), 5)
    emblem(c, 24, 14, EMBLEMS[sign], ramps[colour](4), 5)
  },
})

/** A worn line painted on the floor. It is a frame if both `w` and `h` are larger than twice `thick`. */
export const floorLine = (w: number, h: number, colour: RampName, thick = 3): Piece => ({
  name: 'floor-line',
  w,
  h,
  layer: 'floor',
  bare: true,
  draw(c) {
    c.rect(0, 0, w, h, (x, y) => ramps[colour](chance(x >> 1, y >> 1, 5) < 0.1 ? 4.5 : 4))
    // With 60 by 40 and `thick` 3 this clears 54 by 34. For a plain bar of 90 by 3 the height
    // comes out as -3, so the bar relies on `clear` doing nothing for such sizes.
    c.clear(thick, thick, w - 2 * thick, h - 2 * thick)
  },
})

/** Dust, hair or scraps of cloth on the floor: thick in the middle, thin at the rim. */
export const sweepings = (
  w: number,
  h: number,
  kind: 'dust' | 'curls' | 'snippets',
  ...colours: RampName[]
): Piece => ({
  name: 'sweepings',
  w,
  h,
  layer: 'floor',
  bare: true,
  draw(c) {
    // Gives 1 in the middle, 0 on the oval that touches the edges, and negative values in the
    // corners.
    const near = (x: number, y: number) => 1 - ((2 * x) / w - 1) ** 2 - ((2 * y) / h - 1) ** 2
    if (kind === 'dust') {
      const r = ramps[nth(colours, 0)]
      c.rect(0, 0, w, h, (x, y) => {
        const thick = near(x, y) - chance(x >> 1, y, w) * 0.7
        return thick > 0.45 ? r(4) : thick > 0.1 ? r(3) : 0
      })
      return
    }
    const shapes =
      kind === 'curls'
        ? [
            ['.ll.', 'l..l', 'd.ld', '.d..'],
            ['ll..l', 'ddlld', '..dd.'],
          ]
        : [
            ['ll...', 'llll.', 'ddddd'],
            ['.lll', 'llld', 'dd..'],
            ['l..ll.', '.ll..l'],
          ]
    // 60 by 40 px gives 40 tries for curls, but those too near the rim are dropped. The margins of
    // 6 and 4 px are the width and height of the largest shapes, which keeps every scrap inside.
    for (let n = 0; n < (w * h) / (kind === 'curls' ? 60 : 170); n++) {
      const [x, y] = [Math.floor(chance(n, w) * (w - 6)), Math.floor(chance(n, h, 1) * (h - 4))]
      const r = ramps[nth(colours, n)]
      if (near(x, y) > 0.1) c.art(x, y, nth(shapes, n), { l: r(kind === 'curls' ? 5 : 4), d: r(2) })
    }
  },
})

/** A vending machine with a packet stuck on its hook. */
export const vendingMachine = (colour: RampName): Piece => ({
  name: `vending-machine-${colour}`,
  w: 52,
  h: 92,
  footprint: [1, 50, 22],
  glow: 90,
  frames: 2,
  loop: 700,
  spots: [spotInFront(26, 'shop')],
  draw(c, frame) {
    block(c, 1, 1, 50, 10, 80, ramps[colour], 4.5)
    c.rect(5, 15, 32, 56, black(1))
    c.rect(6, 16, 30, 54, glass(2))
    for (let row = 0; row < 4; row++) {
      for (let i = 0; i < 4; i++) {
        // Each row starts 3 colours further on, so no packet stands above its like. The length of
        // the colour's name shifts the whole set, which lets machines differ.
        const r = nth([red, yellow, ramps.green, ramps.orange, ramps.purple, white, blue], i + row * 3 + colour.length)
        // The third packet of the second row hangs 4 px low, from y = 36 to 44; the wire at 41 is
        // painted afterwards and crosses it.
        const [x, y] = [8 + i * 7, 19 + row * 13 + (row === 1 && i === 2 ? 4 : 0)]
        c.lit(x, y, 5, 9, r, 3.5)
        c.rect(x, y + 3, 5, 2, white(4))
      }
      c.rect(6, 28 + row * 13, 30, 1, steel(5))
    }
    glint(c, 10, 16, 26)
    c.rect(40, 17, 8, 6, black(1))
    c.rect(41, 19, frame ? 6 : 3, 2, ramps.green(5))
    for (let y = 27; y < 46; y += 5) c.lit(41, y, 6, 3, y === 27 + frame * 10 ? yellow : white, 4)
    c.rect(43, 51, 2, 7, black(1))
    c.lit(7, 75, 28, 10, black, 2.5)
  },
})

export const waterCooler = (): Piece => ({
  name: 'water-cooler',
  w: 30,
  h: 68,
  footprint: [3, 24, 12],
  frames: 4,
  loop: 320,
  spots: [spotInFront(15, 'rest')],
  draw(c, frame) {
    block(c, 3, 25, 22, 7, 35, white)
    c.rect(7, 37, 14, 14, steel(2))
    for (const [x, r] of [
      [9, red],
      [16, blue],
    ] as const)
      c.lit(x, 37, 3, 5, r, 4)
    c.rect(7, 50, 14, 2, steel(4))
    c.lit(25, 32, 4, 16, ramps.cream, 4)
    c.stamp(5, 2, 18, 26, (b) => {
      b.rect(6, 20, 6, 6, blue(4))
      b.round(0, 0, 18, 22, 4, glass(5))
      b.round(0, 6, 18, 16, 4, blue(5))
      for (const y of [10, 16]) b.rect(0, y, 18, 1, blue(4))
      b.rect(3, 3, 2, 16, glass(5))
      // The bubble rises from 17 to 13, 9 and 5, where it breaks the surface at y = 6.
      b.oval(9 + (frame % 2), 17 - frame * 4, 3, 3, white(5))
    })
  },
})

export const extinguisher = (): Piece => ({
  name: 'extinguisher',
  w: 16,
  h: 30,
  layer: 'wall',
  draw(c) {
    c.round(2, 8, 9, 21, 3, red(3))
    c.rect(4, 10, 1, 16, red(5))
    c.rect(2, 16, 9, 6, white(4))
    c.lit(5, 2, 3, 7, steel, 4)
    c.rect(3, 2, 9, 2, black(3))
    c.rect(12, 3, 2, 16, black(3))
  },
})
