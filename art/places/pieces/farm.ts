// A farm's pens and its butcher's block. The scene shows each pen as built or not, and draws crops and animals itself.
import type { MapObject } from '@/game/scene/map/map-data'
import type { Canvas } from '../../tools/canvas'
import { sin } from '../../tools/maths'
import { ramps, type RampName } from '../../tools/palette'
import { boards, chance, cobbles, earth, lawn, roofTiles } from '../materials'
import type { Box, Piece, Placed } from '../place'
import { beam, boulder, logEnd, pairs, rounded, shape, straw } from './outdoor-parts'
import { block, grain } from './parts'

/**
 * Builds the pieces of an animal pen and of a butcher's stall, as plain objects whose draw method
 * paints them on a canvas. The small builders take a flag such as built or filled and give one
 * piece per state. The pen then lays both states on the same spot and tags them with fields, from
 * which the scene can pick. PEN and WING set the fence pieces, their places and the barrier boxes
 * alike, so a change to either moves picture and barrier together. Within a draw method later
 * calls cover earlier ones, so their order is the order of depth.
 */
const { wood, woodPale, woodDark, yellow, white, red, soil, stone, steel, cream, pink, sand } = ramps

export const PEN = { w: 192, h: 128 }
/**
 * Wings start 8 px outside the ground, so the left one ends at x + 64 and the right one begins at
 * x + 192 + 8 - 72 = x + 128, which leaves a gap of 64 px.
 */
const WING = 72 // px of front fence on either side of the gap

/** Bare ground: an unused field with weeds, or a pen with wisps of straw. */
export const bareEarth = (w: number, h: number, on: 'weeds' | 'straw', salt = 0): Piece => ({
  name: 'bare-earth',
  w,
  h,
  layer: 'floor',
  bare: true,
  draw(c) {
    const ground = on === 'weeds' ? earth(soil, 3.5) : earth(sand, 2)
    c.round(0, 0, w, h, 10, (x, y) => {
      // Distance to the nearest edge, less a random bite of up to 4 px that is shared by blocks of
      // 4 x 4 px, so the border looks nibbled and not noisy. With a chance of 0.5, a pixel 2 px
      // from the edge gets 2 - 2 = 0 and turns to grass; with 0.75 it gets -1 and no colour.
      const rim = Math.min(x, y, w - 1 - x, h - 1 - y) - chance(x >> 2, y >> 2, 181) * 4
      if (rim < 1.5) return rim < 0 ? 0 : lawn(2)
      // Two slow waves plus fine noise make the dark patches. The higher limit for straw keeps
      // them rarer in a pen. The salt moves the waves, and since a pen passes its id, neighbouring
      // pens differ.
      const isDark =
        sin(x / 23 + salt * 2) + sin(y / 13 + x / 51 + salt) + chance(x >> 1, y, 182) * 0.8 >
        (on === 'weeds' ? 1.1 : 1.7)
      return isDark ? soil(3) : ground(x, y)
    })
    for (let i = 0; i < (on === 'weeds' ? 44 : 70); i++) {
      // The seeds are the index and the size, without the salt, so two fields of equal size get
      // the same scatter. The margins keep tufts and wisps off the ragged rim.
      const [x, y] = [8 + Math.floor(chance(i, w, 183) * (w - 22)), 6 + Math.floor(chance(i, h, 184) * (h - 16))]
      if (on === 'weeds') c.art(x, y, ['l...l', '.l.l.', '.ddd.'], { l: lawn(4), d: lawn(1.5) })
      else c.line(x, y, x + 4, y + (i % 3) - 1, yellow(4 + (i % 2)))
    }
  },
})

const shed = (colour: RampName): Piece => ({
  name: `shed-${colour}`,
  w: 120,
  h: 100,
  draw(c) {
    c.rect(8, 40, 104, 59, boards(ramps[colour], 3.5, 7))
    for (const x of [8, 108]) c.lit(x, 40, 4, 59, white, 3.5)
    c.shift(8, 42, 104, 7, -1)
    c.slant(6, 36, [10, 110], [1, 119], roofTiles(woodDark, 4))
    c.lit(9, 3, 102, 4, woodPale, 3)
    c.lit(1, 40, 118, 4, white, 3.5)
    c.lit(20, 53, 44, 46, white, 3.5)
    c.rect(23, 56, 38, 43, woodDark(0.5))
    // The straw oval reaches down to y 110 in a piece 100 px high, so just its upper part lies
    // inside the doorway.
    c.oval(23, 86, 38, 24, straw(yellow, 3))
    c.lit(74, 58, 26, 20, white, 3.5)
    // The material gets canvas coordinates, not ones relative to the pane: 87 and 68 are the bars
    // of a pane that starts at 77, 61. Moving the window means changing these numbers and 152 too.
    c.rect(77, 61, 20, 14, (x, y) => (x === 87 || y === 68 ? white(3) : ramps.glass(x + y < 152 ? 4 : 2)))
    c.art(39, 46, ['s....s', 's....s', 'ss..ss', '.ssss.'], { s: steel(5) }) // a horseshoe
  },
})

const trough = (filled: boolean): Piece => ({
  name: `trough-${filled ? 'full' : 'empty'}`,
  w: 52,
  h: 26,
  sort: 20,
  draw(c) {
    for (const x of [5, 42]) c.lit(x, 18, 5, 7, wood, 2)
    block(c, 1, 4, 50, 10, 8, wood)
    c.rect(4, 6, 44, 6, wood(0.5))
    if (filled) c.round(4, 2, 44, 10, 4, straw(yellow, 4))
    for (const x of [10, 40]) c.rect(x, 14, 2, 8, steel(3))
  },
})

const nest: Piece = {
  name: 'nest',
  w: 30,
  h: 20,
  sort: 16,
  draw(c) {
    c.oval(1, 4, 28, 15, straw(yellow, 3))
    c.oval(5, 6, 20, 8, yellow(0.5))
    // The egg at x 18 is picked out as the brown one by its position, so the number in the list
    // and the one in the test below must change together.
    for (const [x, y] of pairs(7, 4, 18, 4, 12, 7))
      c.stamp(x, y, 6, 7, (b) => b.oval(0, 0, 6, 7, x === 18 ? woodPale(5) : white(4)))
  },
}

/**
 * The stake starts 12 px lower than the finished post but ends at the same y + 27, so both stand
 * on one ground line.
 */
function post(c: Canvas, x: number, y: number, built: boolean): void {
  if (built) return c.stamp(x, y, 6, 27, (b) => block(b, 0, 0, 6, 3, 24, white, 4))
  c.lit(x + 2, y + 12, 3, 15, woodPale, 3.5)
  c.rect(x + 4, y + 13, 4, 3, red(4))
}

/** One side of a pen: its fence or, before the pen is built, the string that marks it out. */
const across = (w: number, built: boolean): Piece => ({
  name: `pen-${built ? 'fence' : 'string'}-${w}`,
  w,
  h: 30,
  bare: !built,
  draw(c) {
    if (built) for (const y of [8, 18]) c.lit(2, y, w - 4, 4, white, 3.5)
    else c.rect(3, 18, w - 6, 1, cream(4))
    // Bays are about 36 px wide: 208 px gives 6 bays and 7 posts, 72 px gives 2 bays and 3 posts
    // at x 1, 33 and 64. A width below 18 would round to no bays and divide by zero.
    const bays = Math.round(w / 36)
    for (let i = 0; i <= bays; i++) post(c, 1 + Math.round((i * (w - 9)) / bays), 2, built)
  },
})

const along = (built: boolean): Piece => ({
  name: `pen-${built ? 'fence' : 'string'}-side`,
  w: 10,
  h: PEN.h + 24,
  sort: PEN.h - 8,
  bare: !built,
  draw(c) {
    if (built) c.lit(2, 6, 4, PEN.h + 4, white, 3)
    else c.rect(4, 10, 1, PEN.h + 8, cream(4))
    for (let y = 24; y < PEN.h - 16; y += 34) post(c, 1, y, built)
  },
})

const stones: Piece = {
  name: 'field-stones',
  w: 48,
  h: 28,
  bare: true,
  draw(c) {
    // The large boulder comes first, so the two small ones stand in front of its lower corners.
    for (const [i, [x, y]] of pairs(10, 2, 2, 14, 28, 14).entries()) boulder(c, x, y, i ? 17 : 26, i ? 12 : 20, stone)
  },
}

const timber: Piece = {
  name: 'timber',
  w: 84,
  h: 40,
  draw(c) {
    // Planks go from the lowest to the highest, 6 px apart and 12 px tall, so each new one lies
    // over the top of the one before.
    for (const [x, y] of pairs(2, 25, 6, 19, 1, 13, 8, 7))
      c.stamp(x + 1, y, 72, 12, (b) => block(b, 0, 0, 72, 7, 5, woodPale))
    c.stamp(30, 3, 26, 11, (b) => {
      b.rect(0, 0, 26, 11, ramps.blue(4))
      shape(b, white(4), 13, 1, 20, 6, 18, 10, 8, 10, 6, 6) // a building plan
    })
  },
}

/** All pieces of one pen. x, y is the upper left corner of its ground. */
export function pen(id: number, x: number, y: number, colour: RampName): Placed[] {
  // Copies the piece and replaces its objectFields outright. The pieces passed here have none of
  // their own; one that did would lose them.
  const when = (piece: Piece, built: boolean, more: Partial<MapObject> = {}): Piece => ({
    ...piece,
    objectFields: { farm_pen_id: id, farm_pen_built: built, ...more },
  })
  const [right, foot] = [x + PEN.w, y + PEN.h + 6]
  // The bare earth carries no pen fields, as it serves both states. Shed, troughs and nest are
  // tagged as built, timber and stones as not built. Both troughs share one place and differ in
  // farm_pen_filled.
  return [
    [bareEarth(PEN.w + 12, PEN.h + 16, 'straw', id), x - 6, foot + 2],
    ...[true, false].flatMap((built): Placed[] => [
      [when(across(PEN.w + 16, built), built), x - 8, y - 2],
      [when(along(built), built), x - 8, foot - 4],
      [when(along(built), built), right - 1, foot - 4],
      [when(across(WING, built), built), x - 8, foot],
      [when(across(WING, built), built), right + 8 - WING, foot],
    ]),
    [when(shed(colour), true), x + 54, y + 2],
    ...[true, false].map((filled): Placed => [
      when(trough(filled), true, { farm_pen_resource: 'feed', farm_pen_filled: filled }),
      x + 4,
      y + 22,
    ]),
    [when(nest, true, { farm_pen_resource: 'eggs', farm_pen_filled: true }), right - 36, y + 22],
    [when(timber, false), x + 84, y + 48],
    [when(stones, false), x + 18, y + 56],
    [when(stones, false), x + 120, y + 104],
  ]
}

/** The ground at a pen's edge, which people can't cross even before the fence is built. */
export const penBounds = (x: number, y: number): Box[] => [
  [x - 8, y, 8, PEN.h + 8],
  [x + PEN.w, y, 8, PEN.h + 8],
  [x, y + PEN.h, WING - 8, 8],
  [x + PEN.w + 8 - WING, y + PEN.h, WING - 8, 8],
]

const meat: Piece = {
  name: 'meat',
  w: 28,
  h: 18,
  states: { ready: [0] },
  objectFields: { hidden_when_idle: true },
  draw(c) {
    // The bone is painted first, so that the meat covers its near end.
    c.lit(16, 7, 9, 4, white, 4)
    for (const y of [5, 9]) c.oval(23, y, 4, 4, white(4))
    c.oval(1, 2, 19, 14, red(3))
    c.oval(2, 4, 10, 10, cream(4))
    c.oval(3, 5, 8, 8, pink(3))
  },
}

const yard: Piece = {
  name: 'butchers-yard',
  w: 124,
  h: 62,
  layer: 'floor',
  bare: true,
  draw: (c) => c.round(0, 0, 124, 62, 16, cobbles(ramps.plaza)),
}

/** The animal stands on the cobbles in front, 34 px from the butcher. */
export const butchersBlock = (): Piece => ({
  name: 'butchers-block',
  w: 96,
  h: 92,
  footprint: [3, 90, 18],
  parts: [
    [yard, -14, -46],
    [meat, 32, -28, 'meat'],
  ],
  spots: [{ does: 'use', x: 12, up: -26, face: 'right', can: ['work'], anim: { self: 'meat' } }],
  draw(c) {
    for (const x of [6, 85]) c.lit(x, 16, 5, 75, wood, 3)
    c.lit(8, 26, 80, 3, steel, 3)
    // The odd x of the middle string raises its limit from 44 to 52, so it gets three sausages (y
    // 30, 38, 46) and its neighbours two.
    for (const x of [16, 25, 34])
      for (let y = 30; y < 44 + (x % 2) * 8; y += 8)
        c.round(
          x,
          y,
          5,
          8,
          2,
          rounded(() => red(2.5), x, 5),
        )
    c.rect(53, 29, 2, 7, cream(3))
    c.oval(
      46,
      34,
      16,
      20,
      rounded(() => ramps.brick(4), 46, 16),
    )
    for (const [x, y] of pairs(72, 30, 75, 36, 71, 42)) c.stamp(x, y, 6, 6, (b) => b.oval(0, 0, 6, 6, cream(4)))
    // The roof follows the posts and hides their tops, which begin at y 16.
    c.slant(2, 18, [7, 89], [1, 95], roofTiles(ramps.roof, 4))
    block(c, 3, 62, 90, 13, 6, woodPale)
    grain(c, 5, 63, 86, 11, 3)
    logEnd(c, 20, 62, 26, 11)
    c.stamp(30, 58, 12, 8, (b) => b.lit(0, 0, 12, 8, steel, 4.5))
    beam(c, 42, 58, 50, 56, woodDark)
    c.lit(64, 66, 14, 19, white, 4)
    for (const y of [78, 81]) c.rect(64, y, 14, 1, red(4))
  },
})
