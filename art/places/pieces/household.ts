// What gathers in a home that several people share.
import type { Canvas } from '../../tools/canvas'
import { sin } from '../../tools/maths'
import { ramps, type RampName } from '../../tools/palette'
import type { Piece } from '../place'
import { block, board, books, cushion, foliage, folds, grain, knob } from './parts'

/**
 * A ramp is called with a tone number to get a colour. These ramps are used by name below, while
 * pieces that take a RampName look theirs up in `ramps`.
 */
const { wood, woodPale, woodDark, cream, white, steel, yellow, black, red } = ramps

type Plate = 'star' | 'moon' | 'heart' | 'cat'
/**
 * Five rows of seven dots for each sign. The size matters because roomDoorLeaf puts the art at 4,
 * 3 on a plate of 16 by 11, which leaves three rows free above and below. Adding a name to Plate
 * without art here is a type error.
 */
const plates: Record<Plate, string[]> = {
  star: ['...o...', '..ooo..', 'ooooooo', '.ooooo.', '.oo.oo.'],
  moon: ['..ooo..', '.oo....', '.oo....', '.ooo...', '..oooo.'],
  heart: ['.oo.oo.', 'ooooooo', '.ooooo.', '..ooo..', '...o...'],
  cat: ['o.....o', 'ooooooo', 'o.ooo.o', 'ooooooo', '.ooooo.'],
}

/** The door to somebody's room, in their colour and with their sign. */
export const roomDoor = (colour: RampName, plate: Plate, exit?: string): Piece => ({
  name: `room-door-${colour}-${plate}`,
  w: 52,
  h: 78,
  layer: 'wall',
  bare: true,
  parts: [[roomDoorLeaf(colour, plate, exit), 6, 0, 'leaf']],
  // Paints only the frame and what shows through the doorway. The leaf is a piece of its own in
  // `parts`, so it can change frames while this picture stays as it is.
  draw(c) {
    c.rect(0, 0, 52, 78, cream(1))
    c.rect(1, 1, 50, 77, cream(4))
    c.rect(1, 1, 50, 1, cream(5))
    c.rect(5, 5, 42, 73, cream(1))
    // The opening is 40 by 72, the size of the leaf, so the two must change together. Wall shows
    // down to row 55, then a darker strip of floor for rows 56 to 61, and lighter floor from row
    // 62 on.
    c.rect(6, 6, 40, 72, (_, y) => (y < 56 ? ramps.plaster(0.5) : woodPale(y < 62 ? 1 : 2)))
  },
})

/**
 * roomDoor uses this constant although it is declared later. That works because the name is read
 * only when roomDoor is called, so no door may be built while this module is still loading. Frames
 * and states exist only when `exit` is given; without it the spread adds nothing and the door has
 * no opening or closing. The spot is there either way, with exactName left undefined.
 */
const roomDoorLeaf = (colour: RampName, plate: Plate, exit?: string): Piece => ({
  name: `room-door-leaf-${colour}-${plate}`,
  w: 40,
  h: 72,
  bare: true,
  ...(exit && { frames: 3, states: { opening: [1, 2], closing: [1, 0] } }),
  spots: [{ does: 'exit', x: 20, up: -6, face: 'up', exactName: exit }],
  // Frame 0 is shut, frame 1 half open and frame 2 seen almost edge on. Opening therefore plays 1,
  // 2 and closing plays 1, 0, each ending on the frame where the door rests.
  draw(c, frame) {
    const r = ramps[colour]
    // Only the width changes and the left edge stays at 0, so the door seems to turn on hinges at
    // the left.
    const w = [40, 22, 7][frame]!
    c.rect(0, 0, w, 72, r(3.5))
    c.rect(1, 1, 1, 70, r(5))
    c.rect(w - 2, 1, 2, 70, r(2))
    c.rect(0, 71, w, 1, r(0))
    // At 7 px the leaf has no room for panels: their width, w - 10, would be -3.
    if (frame === 2) return
    board(c, 5, 6, w - 10, 24, r, 3.5)
    board(c, 5, 36, w - 10, 30, r, 3.5)
    knob(c, w - 8, 34, yellow, 3)
    // The things below sit at fixed places for a leaf 40 px wide. The sign covers columns 12 to
    // 27, which would stick out past the 22 px of frame 1.
    if (frame) return
    c.stamp(12, 10, 16, 11, (b) => {
      b.lit(0, 0, 16, 11, cream, 4)
      // The sign is yellow, except on a yellow door, where it turns red so that it doesn't repeat
      // the door's own colour.
      b.art(4, 3, plates[plate], { o: ramps[colour === 'yellow' ? 'red' : 'yellow'](colour === 'yellow' ? 3 : 2.5) })
    })
    // The loop of this tag begins at column 29 + 3 = 32, which is also where the knob of a shut
    // door is placed (40 - 8). If the knob moves, the tag has to move with it.
    if (plate === 'moon')
      c.stamp(29, 36, 9, 13, (b) => {
        b.rect(3, 0, 3, 3, red(2))
        b.rect(0, 3, 9, 10, red(3.5))
        b.rect(2, 6, 5, 1, white(4))
        b.rect(2, 9, 5, 1, white(4))
      })
    if (plate === 'star')
      c.stamp(6, 40, 13, 15, (b) => {
        b.rect(0, 0, 13, 15, yellow(5))
        b.line(2, 3, 9, 3, black(3))
        b.line(2, 6, 10, 6, black(3))
        b.oval(4, 8, 6, 5, red(4))
      })
  },
})

/** A pinboard with a plan of household duties, notes and a photo. */
export const pinboard = (): Piece => ({
  name: 'pinboard',
  w: 66,
  h: 42,
  layer: 'wall',
  draw(c) {
    c.lit(1, 1, 64, 40, wood, 3)
    c.rect(4, 4, 58, 34, woodPale(4))
    // Flecks in the cork. The rows are 4 px apart, so y % 8 is 6 and 2 in turn, and rows start at
    // column 12 or 8. The shift keeps the flecks from lining up in columns.
    for (let y = 6; y < 37; y += 4) for (let x = 6 + (y % 8); x < 60; x += 9) c.rect(x, y, 2, 1, woodPale(2.5))
    // A note pinned at the middle of its top edge. The lines of writing get uneven lengths from j
    // % 4: on a note 13 px wide, row 4 has 9 px and row 7 has 6 px. A note needs to be wider than
    // 7 px, or a line can shrink to nothing.
    const note = (x: number, y: number, w: number, h: number, name: RampName, pin: RampName): void =>
      c.stamp(x, y, w, h, (b) => {
        b.rect(0, 0, w, h, ramps[name](4.5))
        for (let j = 4; j < h - 2; j += 3) b.rect(2, j, w - 4 - (j % 4), 1, ramps[name](1))
        b.rect(w >> 1, 0, 2, 2, ramps[pin](3))
      })
    c.stamp(7, 7, 19, 25, (b) => {
      b.rect(0, 0, 19, 25, white(4))
      b.rect(0, 0, 19, 5, ramps.teal(3.5))
      // Sixteen days in four rows. The red one moves a column to the right in each row and wraps
      // round: columns 1, 2, 3, 0. Red is tested before yellow, so of the two cells where i * j is
      // 2, the one in column 2 of row 1 turns red and only column 1 of row 2 is yellow.
      for (let j = 0; j < 4; j++)
        for (let i = 0; i < 4; i++)
          b.rect(
            2 + i * 4,
            7 + j * 4,
            3,
            3,
            (i + j * 3) % 4 === 1 ? red(4) : (i * j) % 3 === 2 ? yellow(4) : white(2.5),
          )
    })
    note(30, 6, 13, 11, 'yellow', 'red')
    note(47, 9, 12, 13, 'pink', 'blue')
    c.stamp(31, 21, 14, 13, (b) => {
      b.rect(0, 0, 14, 13, white(4))
      b.rect(2, 2, 10, 7, ramps.glass(4))
      b.rect(2, 6, 10, 3, ramps.leaf(4))
      b.rect(4, 4, 2, 4, red(3))
      b.rect(8, 4, 2, 4, ramps.navy(3))
    })
    note(49, 26, 10, 9, 'blue', 'yellow')
  },
})

/** Small pictures in frames that don't match. */
export const photoWall = (): Piece => ({
  name: 'photo-wall',
  w: 78,
  h: 46,
  layer: 'wall',
  bare: true,
  draw(c) {
    // Each entry holds x, y, width and height, then the ramp of the frame and the ramp of the
    // picture's background.
    const frames: [number, number, number, number, RampName, RampName][] = [
      [2, 4, 18, 22, 'woodDark', 'glass'],
      [24, 2, 24, 17, 'yellow', 'orange'],
      [52, 5, 16, 16, 'white', 'pink'],
      [8, 29, 20, 15, 'red', 'leaf'],
      [32, 23, 16, 20, 'teal', 'cream'],
      [53, 26, 23, 17, 'woodPale', 'blue'],
    ]
    for (const [i, [x, y, w, h, frame, sky]] of frames.entries())
      c.stamp(x, y, w, h, (b) => {
        b.lit(0, 0, w, h, ramps[frame], 3.5)
        b.rect(2, 2, w - 4, h - 4, ramps[sky](4.5))
        b.rect(2, h - 6, w - 4, 4, ramps[sky](3))
        // Odd entries show a person and even ones a hill. The body starts at row 10 and is h - 12
        // high, so it ends at the inner edge of the frame: a picture 17 px high gets 5 rows. The
        // lower limit of 1 keeps a body in pictures of 12 px or less.
        if (i % 2) {
          b.oval((w >> 1) - 3, 4, 6, 6, ramps.orange(5))
          b.rect((w >> 1) - 3, 4, 6, 2, woodDark(3))
          b.rect((w >> 1) - 4, 10, 8, Math.max(1, h - 12), ramps.purple(4))
        } else b.slant(5, h - 9, [w * 0.4, w * 0.5], [3, w - 3], ramps[sky](2))
      })
  },
})

/** Bulbs on a string, which light up in turn. */
export const fairyLights = (w = 120): Piece => ({
  name: `fairy-lights-${w}`,
  w,
  h: 16,
  bare: true,
  sort: -60,
  frames: 2,
  loop: 700,
  // The cord touches its highest point every 30 px and sags 5 px between, so the default width of
  // 120 has four loops. Bulbs use the same curve one pixel lower, which makes them hang from the
  // cord; change both formulas together.
  draw(c, frame) {
    const colours = ['yellow', 'pink', 'glass', 'orange'] as const
    for (let x = 0; x < w; x++) c.dot(x, 2 + Math.round(Math.abs(sin((x / 30) * Math.PI)) * 5), black(4))
    // Bulbs are 3 px wide and stand 9 px apart. Stopping before w - 3 keeps the last one inside
    // the picture: at width 120 it starts at column 112.
    for (let i = 0, x = 4; x < w - 3; i++, x += 9) {
      const y = 3 + Math.round(Math.abs(sin((x / 30) * Math.PI)) * 5)
      const r = ramps[colours[i % 4]!]
      // Neighbouring bulbs take turns. Frame 0 lights the odd ones and frame 1 the even ones, so
      // two frames make a full loop.
      const on = (i + frame) % 2
      c.rect(x, y, 3, 4, r(on ? 5 : 3))
      c.rect(x, y, 2, 2, on ? white(5) : r(4))
      c.dot(x + 1, y + 4, r(2))
    }
  },
})

export const umbrellaStand = (): Piece => ({
  name: 'umbrella-stand',
  w: 26,
  h: 46,
  footprint: [4, 18, 8],
  shadow: 'round',
  draw(c) {
    // Each umbrella is placed by its column and the row of its handle. The cloth starts 6 rows
    // below the handle and is 24 rows long, so the red one reaches from row 10 to row 33.
    for (const [x, name, top] of [
      [6, 'red', 4],
      [12, 'blue', 1],
      [17, 'yellow', 7],
    ] as const) {
      c.rect(x, top, 1, 6, wood(3))
      c.rect(x, top, 3, 1, wood(4))
      c.slant(top + 6, 24, [x, x + 2], [x - 2, x + 4], ramps[name](3.5))
      c.rect(x, top + 8, 1, 18, ramps[name](5))
      c.rect(x + 2, top + 10, 1, 16, ramps[name](2))
    }
    // The stand begins at row 24 and is painted after the umbrellas, so it hides their lower ends
    // and they seem to stand inside it.
    c.slant(24, 20, [3, 23], [5, 21], ramps.teal(3.5))
    c.slant(24, 20, [4, 7], [6, 8], ramps.teal(5))
    c.slant(24, 20, [19, 23], [17, 21], ramps.teal(2))
    c.rect(3, 24, 20, 2, ramps.teal(4.5))
    c.rect(5, 34, 16, 2, cream(4))
  },
})

export const shoes = (): Piece => ({
  name: 'shoes',
  w: 56,
  h: 26,
  layer: 'floor',
  draw(c) {
    // The last number tells how a shoe lies: 0 gives an upright shoe of 6 by 9, anything else one
    // on its side, 9 by 6. The yellow shoe has no partner.
    const pairs: [number, number, RampName, number][] = [
      [2, 3, 'red', 0],
      [10, 5, 'red', 0],
      [21, 12, 'white', 2],
      [29, 14, 'white', 1],
      [38, 2, 'black', 0],
      [46, 8, 'black', 1],
      [6, 16, 'yellow', 1],
    ]
    for (const [x, y, name, turned] of pairs) {
      const r = ramps[name]
      const [w, h] = turned ? [9, 6] : [6, 9]
      c.round(x, y, w, h, 2, r(3.5))
      // The dark opening goes with the direction: across the lower end of an upright shoe, and
      // along the left end of a turned one.
      c.rect(x + 1, y + (turned ? 1 : h - 4), turned ? 3 : w - 2, turned ? h - 2 : 3, r(1))
      c.rect(x + 1, y + 1, 2, 1, r(5))
    }
  },
})

export const dryingRack = (): Piece => ({
  name: 'drying-rack',
  w: 84,
  h: 58,
  footprint: [6, 72, 14],
  // Painted from back to front: crossed legs, both rails, the washing on the upper rail, then that
  // on the lower one. Long things from above, such as the white one that ends at row 23, pass over
  // the lower rail at row 18 and behind whatever hangs there.
  draw(c) {
    for (const x of [8, 70]) {
      c.line(x, 22, x + 7, 55, steel(3))
      c.line(x + 7, 22, x, 55, steel(2))
    }
    c.lit(2, 6, 80, 2, steel, 4)
    c.lit(2, 18, 80, 2, steel, 4)
    const wash = (x: number, y: number, w: number, h: number, name: RampName, stripes = false): void =>
      c.stamp(x, y, w, h, (b) => {
        b.lit(0, 0, w, h, ramps[name], 3.5)
        folds(b, 0, 2, w, h - 2, 8)
        // Stripes come after the folds, so the folds don't shade them. The first lies at row 4,
        // which leaves the top edge plain where the cloth goes over the rail.
        if (stripes) for (let j = 4; j < h - 1; j += 4) b.rect(0, j, w, 1, white(4))
      })
    wash(6, 6, 13, 14, 'pink')
    wash(23, 6, 17, 18, 'white')
    wash(45, 6, 10, 12, 'navy')
    wash(60, 6, 16, 16, 'green', true)
    wash(4, 18, 18, 22, 'blue', true)
    wash(26, 18, 12, 27, 'orange')
    wash(42, 18, 20, 18, 'cream')
    wash(66, 18, 7, 13, 'red')
    wash(74, 18, 7, 13, 'red')
  },
})

export const guitar = (): Piece => ({
  name: 'guitar',
  w: 28,
  h: 68,
  footprint: [6, 16, 8],
  shadow: 'round',
  // The stand's legs come first so that the body covers their upper ends. The neck also runs on
  // under the body, from row 4 to row 35, while the body starts at row 28, so no gap shows at the
  // joint.
  draw(c) {
    for (const [x, d] of [
      [9, -4],
      [17, 4],
    ] as const)
      c.line(x, 52, x + d, 66, black(4))
    c.rect(12, 4, 4, 32, woodDark(3))
    c.rect(11, 1, 6, 7, wood(3))
    for (const y of [2, 5]) {
      c.rect(10, y, 1, 1, yellow(4))
      c.rect(17, y, 1, 1, yellow(4))
    }
    c.oval(7, 28, 14, 14, ramps.orange(3))
    c.oval(4, 38, 20, 22, ramps.orange(3))
    c.oval(8, 29, 8, 10, ramps.orange(4))
    c.oval(6, 40, 13, 15, ramps.orange(4))
    c.oval(11, 38, 6, 6, woodDark(1))
    c.rect(10, 51, 8, 2, woodDark(2))
    // Strings go last, over the neck and the sound hole. They start at row 8 and are 43 rows long,
    // so they stop at row 50, just above the bridge.
    c.rect(13, 8, 1, 43, cream(4))
    c.rect(15, 8, 1, 43, cream(3))
  },
})

/**
 * `face` is the way the sitter looks, so the high back of the bag is on the other side. Colour and
 * direction are both part of the name, which keeps the variants apart.
 */
export const beanBag = (cloth: RampName, face: 'left' | 'right' = 'right'): Piece => ({
  name: `bean-bag-${cloth}-${face}`,
  w: 48,
  h: 40,
  footprint: [4, 40, 18],
  shadow: 'round',
  sort: 16,
  spots: [{ does: 'sit', x: 24, up: 14, face, lounging: true, can: ['rest', 'read'] }],
  draw(c) {
    const r = ramps[cloth]
    c.oval(1, 10, 46, 29, r(2.5))
    c.oval(2, 9, 43, 26, r(3.5))
    // The back is 26 px wide in a picture of 48, so 2 px from the left mirrors to 48 - 26 - 2 =
    // 20. The highlight moves by the same 18 px but isn't mirrored, so the light still comes from
    // the left.
    c.oval(face === 'right' ? 2 : 20, 1, 26, 26, r(3.5))
    c.oval(face === 'right' ? 4 : 22, 2, 18, 14, r(4.5))
    c.oval(14, 16, 22, 11, r(2.5))
    c.oval(15, 18, 20, 9, r(4))
    c.line(12, 35, 20, 28, r(2))
    c.line(36, 34, 32, 27, r(2))
  },
})

/** A dining table for many people, with last night's leftovers. */
export const longTable = (w = 172): Piece => ({
  name: `long-table-${w}`,
  w,
  h: 62,
  footprint: [3, w - 6, 36],
  table: true,
  // Things are placed from the left edge, the right edge or the middle, so they spread out as the
  // table gets wider. At 172 the pizza box starts at 86 - 32 = 54, clear of the red mug in columns
  // 38 to 43. Below a width of 152 these two would overlap.
  draw(c) {
    for (const x of [7, w - 14]) {
      c.rect(x, 46, 7, 15, woodDark(3))
      c.rect(x, 46, 2, 15, woodDark(5))
    }
    // The darker shape is 5 px taller than the table top painted over it, and what stays visible
    // is the front edge. It also covers the upper ends of the legs.
    c.round(1, 1, w - 2, 50, 3, woodDark(2.5))
    c.round(1, 1, w - 2, 45, 3, wood(4))
    c.rect(4, 2, w - 8, 1, wood(5))
    c.rect(3, 45, w - 6, 1, wood(5))
    for (const y of [12, 23, 34]) c.rect(3, y, w - 6, 1, wood(3))
    grain(c, 5, 3, w - 10, 41, 8)
    // Without `food` the plate is left empty. The greyer oval is one row taller than the white
    // one, which gives the plate its lower rim.
    const plate = (x: number, y: number, food?: RampName): void =>
      c.stamp(x, y, 15, 11, (b) => {
        b.oval(0, 0, 15, 11, white(3))
        b.oval(0, 0, 15, 10, white(4))
        b.oval(3, 2, 9, 6, white(3))
        if (food) b.oval(4, 2, 7, 5, ramps[food](4))
      })
    plate(18, 4, 'orange')
    plate(18, 29)
    plate(w - 34, 4)
    plate(w - 34, 29, 'leaf')
    plate((w >> 1) - 8, 31, 'red')
    c.stamp((w >> 1) - 32, 8, 24, 18, (b) => {
      b.lit(0, 0, 24, 18, woodPale, 4)
      b.oval(2, 2, 20, 14, ramps.orange(4))
      b.oval(4, 3, 16, 11, yellow(5))
      for (const [x, y] of [
        [6, 5],
        [13, 4],
        [16, 9],
        [9, 10],
      ] as const)
        b.rect(x, y, 3, 2, red(4))
      // Cardboard colour painted over the pizza makes the gap where a slice has been taken, so it
      // must follow the toppings.
      b.slant(2, 8, [15, 22], [12, 13], woodPale(3.5))
    })
    c.stamp((w >> 1) + 4, 2, 13, 22, (b) => {
      foliage(b, 0, 0, 13, 12, ramps.leaf, 4, 3)
      b.rect(2, 2, 2, 2, ramps.pink(5))
      b.rect(8, 4, 2, 2, ramps.pink(5))
      b.slant(11, 11, [3, 10], [2, 11], ramps.blue(4))
    })
    c.stamp((w >> 1) + 24, 12, 20, 13, (b) => {
      b.rect(0, 0, 20, 9, steel(4))
      b.rect(1, 1, 18, 7, ramps.blue(4))
      b.rect(0, 9, 20, 4, steel(3))
      for (let x = 2; x < 18; x += 3) b.rect(x, 10, 2, 1, steel(5))
    })
    for (const [x, y, name] of [
      [38, 16, 'red'],
      [w - 44, 16, 'teal'],
      [50, 36, 'yellow'],
    ] as const)
      c.stamp(x, y, 6, 7, (b) => b.lit(0, 0, 6, 7, ramps[name], 4))
  },
})

/** Coats, a tote bag and a scarf on hooks. */
export const coatHooks = (): Piece => ({
  name: 'coat-hooks',
  w: 92,
  h: 62,
  layer: 'wall',
  draw(c) {
    c.lit(1, 3, 90, 6, wood, 3.5)
    // The shoulders widen from the middle two fifths of the width at the top to the full width at
    // row 7. The coat starts at row 6, on the rail, so the rail has to be painted first.
    const coat = (x: number, w: number, h: number, name: RampName): void =>
      c.stamp(x, 6, w, h, (b) => {
        const r = ramps[name]
        b.slant(0, 7, [w * 0.3, w * 0.7], [0, w], r(4))
        b.rect(0, 7, w, h - 7, r(3.5))
        folds(b, 0, 6, w, h - 6, 8)
        b.rect(w >> 1, 3, 1, h - 4, r(1.5))
      })
    coat(5, 17, 46, 'navy')
    coat(26, 15, 38, 'red')
    c.stamp(45, 8, 14, 30, (b) => {
      b.rect(3, 0, 1, 12, cream(3))
      b.rect(10, 0, 1, 12, cream(3))
      b.lit(0, 11, 14, 19, cream, 4)
      b.art(4, 17, ['.oo.oo', 'oooooo', '.oooo.', '..oo..'], { o: ramps.leaf(3) })
    })
    coat(63, 17, 50, 'yellow')
    c.stamp(83, 6, 6, 34, (b) => {
      b.rect(0, 0, 6, 34, ramps.purple(4))
      for (let y = 3; y < 34; y += 6) b.rect(0, y, 6, 2, ramps.pink(5))
    })
  },
})

/** Two crates of bottles. */
export const crates = (): Piece => ({
  name: 'crates',
  w: 44,
  h: 42,
  footprint: [2, 40, 16],
  draw(c) {
    // The dark inside comes before the bottles, which rise above the crate by one to three rows.
    // Their colours alternate between green and brown.
    const crate = (x: number, y: number, name: RampName): void => {
      block(c, x, y, 38, 8, 14, ramps[name], 4)
      c.rect(x + 2, y + 1, 34, 6, ramps[name](1))
      for (let i = 0; i < 6; i++) c.rect(x + 4 + i * 5, y - 3 + (i % 3), 3, 7, ramps[i % 2 ? 'green' : 'wood'](3))
      c.rect(x + 12, y + 12, 14, 4, ramps[name](1))
    }
    // The lower crate goes first. The upper one fills rows 5 to 26 and so covers the top and the
    // bottles of the lower, whose front starts at row 19 + 8 = 27. In the other order the lower
    // bottles would show through the front of the upper crate.
    crate(3, 19, 'yellow')
    crate(2, 5, 'red')
  },
})

export const wallShelfOfJars = (): Piece => ({
  name: 'jar-shelf',
  w: 62,
  h: 30,
  layer: 'wall',
  draw(c) {
    // Subtracting the height from 22 stands jars of different sizes on the same shelf, whose top
    // is at row 22.
    const jar = (x: number, h: number, name: RampName): void => c.stamp(x, 22 - h, 7, h, jarOf(h, name))
    jar(4, 13, 'orange')
    jar(13, 10, 'leaf')
    jar(22, 15, 'red')
    jar(31, 11, 'cream')
    jar(40, 14, 'soil')
    jar(50, 9, 'yellow')
    c.lit(1, 22, 60, 3, wood, 4)
    c.rect(1, 25, 60, 1, wood(1))
    for (const x of [8, 50]) c.rect(x, 26, 3, 3, wood(2))
  },
})

/**
 * Returns a painter for `stamp`, with 0, 0 at the jar's own corner. The contents start at row 5
 * and leave one row of glass at the bottom. They are h - 6 high, so a jar must be taller than 6
 * px; the smallest here is 9.
 */
const jarOf = (h: number, name: RampName) => (b: Canvas) => {
  b.round(0, 2, 7, h - 2, 1, ramps.glass(4.5))
  b.rect(0, 5, 7, h - 6, ramps[name](3.5))
  b.rect(1, 3, 1, h - 4, white(5))
  b.rect(0, 0, 7, 3, woodPale(4))
}

/** Table football, with the score of the last game still on it. */
export const tableFootball = (): Piece => ({
  name: 'table-football',
  w: 92,
  h: 62,
  footprint: [10, 72, 30],
  spots: [
    { does: 'use', x: 30, up: 44, face: 'down', can: ['operate'] },
    { does: 'use', x: 62, up: 44, face: 'down', can: ['operate'] },
    { does: 'use', x: 30, up: -10, face: 'up', can: ['operate'] },
    { does: 'use', x: 62, up: -10, face: 'up', can: ['operate'] },
  ],
  draw(c) {
    for (const x of [14, 70]) {
      c.rect(x, 44, 7, 17, woodDark(2))
      c.rect(x, 44, 2, 17, woodDark(4))
    }
    block(c, 10, 8, 72, 34, 12, woodDark, 4)
    c.rect(14, 12, 64, 26, ramps.green(3))
    // Light bands 8 px wide over the darker green make the mown stripes.
    for (let x = 14; x < 78; x += 16) c.rect(x, 12, 8, 26, ramps.green(3.5))
    c.rect(45, 12, 1, 26, white(4))
    c.oval(39, 19, 13, 12, white(4))
    // The inner green oval turns the white one into a ring. It also wipes the halfway line inside
    // the circle, which is why the line is painted first.
    c.oval(40, 20, 11, 10, ramps.green(3))
    // Even rods are blue with handles at the lower edge, odd rods are red with handles at the
    // upper edge, so each side of the table plays one colour. The remainders shift the figures
    // from rod to rod: rod 4, at column 61, is blue and has them at rows 18 and 27.
    for (const [i, x] of [20, 29, 38, 52, 61, 70].entries()) {
      c.rect(x, 3, 1, 46, steel(4))
      c.rect(x - 1, i % 2 ? 2 : 46, 3, 5, red(3))
      for (const y of [16 + (i % 3) * 2, 27 + (i % 2) * 3]) {
        c.rect(x - 1, y, 3, 5, ramps[i % 2 ? 'red' : 'blue'](4))
        c.dot(x, y, cream(5))
      }
    }
    c.rect(48, 26, 2, 2, white(5))
    // Five counters on the front edge show the score: three for blue and two for red.
    for (let i = 0; i < 5; i++) c.rect(30 + i * 6, 44, 4, 4, i < 3 ? ramps.blue(4) : red(4))
  },
})

/** A board game on a low table, between two cushions. */
export const boardGame = (): Piece => ({
  name: 'board-game',
  w: 124,
  h: 50,
  footprint: [36, 52, 20],
  sort: 22,
  spots: [
    { does: 'sit', x: 19, up: 11, face: 'right', lounging: true },
    { does: 'sit', x: 105, up: 11, face: 'left' },
  ],
  draw(c) {
    cushion(c, 2, 26, 30, 18, ramps.yellow)
    cushion(c, 92, 26, 30, 18, ramps.teal)
    for (const x of [39, 81]) c.lit(x, 38, 4, 10, ramps.wood, 2.5)
    block(c, 35, 6, 54, 30, 4, ramps.wood)
    c.stamp(43, 9, 38, 23, (b) => {
      const fields = ['red', 'cream', 'blue', 'cream', 'yellow'] as const
      // Fields of 5 px in diagonal bands of colour: at 12, 3 the sum is 2 + 0, which gives blue.
      // The green painted next leaves exactly 5 px free on each side, so only a ring of fields
      // remains as the track.
      b.rect(0, 0, 38, 23, (x, y) => ramps[fields[(Math.floor(x / 5) + Math.floor(y / 5)) % 5]!](4))
      b.rect(5, 5, 28, 13, ramps.green(4.5))
      for (const x of [14, 21]) {
        b.rect(x, 9, 4, 4, ramps.white(5))
        b.dot(x + 1, 10, ramps.black(0))
      }
    })
  },
})

/** Three pizza boxes with one slice left. */
export const pizzaBoxes = (): Piece => ({
  name: 'pizza-boxes',
  w: 36,
  h: 30,
  footprint: [2, 30, 12],
  draw(c) {
    // The boxes are stacked from the bottom up. Each is 4 px higher than the last, so the 3 px
    // front of the box below stays visible with one row of its lid. The uneven x values make the
    // stack look careless.
    for (const [i, x] of [2, 4, 1].entries())
      c.stamp(x + 1, 11 - i * 4, 29, 17, (b) => {
        block(b, 0, 0, 29, 14, 3, ramps.cream, 3.5)
        b.rect(3, 15, 9, 1, ramps.red(3))
      })
    c.stamp(11, 5, 11, 9, (b) => {
      b.slant(0, 9, [0, 11], [5, 6], ramps.yellow(4.5))
      b.rect(0, 0, 11, 2, ramps.woodPale(3))
      b.rect(4, 3, 2, 2, ramps.red(3.5))
    })
  },
})

export const movingBoxes = (): Piece => ({
  name: 'moving-boxes',
  w: 66,
  h: 62,
  footprint: [1, 62, 18],
  draw(c) {
    // The third box must come last, because it stands on the first: its front ends at row 31, on
    // the first box's top, which covers rows 28 to 37.
    for (const [x, y, w, h] of [
      [2, 28, 34, 22],
      [37, 34, 27, 16],
      [6, 8, 27, 14],
    ] as const)
      c.stamp(x, y, w, h + 10, (b) => {
        block(b, 0, 0, w, 10, h, ramps.woodPale, 3.5)
        // Every box has a top 10 px deep, so 15 rows of tape run across it and 5 px down the
        // front.
        b.rect((w >> 1) - 2, 0, 4, 15, ramps.cream(3.5))
        b.rect(4, h + 3, 9, 1, ramps.black(3))
        b.rect(4, h + 5, 6, 1, ramps.black(3))
      })
    books(c, 41, 27, 19, 12, 5)
  },
})

export const bookPile = (): Piece => ({
  name: 'book-pile',
  w: 24,
  h: 32,
  draw(c) {
    // Each book lies 4 px above the one before, as much as its front is high, so just the fronts
    // of the lower books show. The sideways shift is 0, 2, 1 and 0 px.
    for (const [i, name] of (['navy', 'red', 'yellow', 'teal'] as const).entries())
      c.stamp(2 + ((i * 2) % 3), 20 - i * 4, 18, 10, (b) => {
        block(b, 0, 0, 18, 6, 4, ramps[name], 3.5)
        b.rect(2, 7, 16, 2, ramps.cream(4))
      })
    c.stamp(8, 3, 8, 8, (b) => {
      b.lit(0, 0, 6, 8, ramps.white, 3.5)
      b.rect(1, 1, 4, 1, ramps.wood(1))
      b.rect(6, 2, 2, 4, ramps.white(3))
    })
  },
})
