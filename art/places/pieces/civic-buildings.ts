// The town's public buildings, each in a style of its own.
import type { Canvas } from '../../tools/canvas'
import { cos, sin } from '../../tools/maths'
import { makeRamp, ramps, type Ramp } from '../../tools/palette'
import { boards, bricks, render, roofTiles, slabs } from '../materials'
import type { Part, Piece } from '../place'
import { airUnit, hallway, houseDoor, lantern, slidingDoor } from './buildings'
import { block, books } from './parts'

const { white, cream, stone, steel, glass, yellow, orange, red, teal, black, navy, sand, plaster } = ramps
/**
 * Runs from dark to light. The roofs of the clock tower and the library share it.
 */
const copper = makeRamp(['#1f5a52', '#337869', '#4c9780', '#6bb398', '#8fcbb0', '#b5e0c8'])

/** A house that is painted into the background; its doors and what moves on it are parts. */
export const house = (name: string, w: number, h: number, parts: Part[], draw: Piece['draw']): Piece => ({
  name,
  w,
  h,
  layer: 'wall',
  footprint: [0, w, h],
  shadow: 'none', // a 'box' shadow would fall on the trees behind the house
  lit: true,
  parts,
  draw,
})

/** A window pane in a frame; a large `bow` turns its top into an arch. */
export function pane(c: Canvas, x: number, y: number, w: number, h: number, frame: Ramp, lit = false, bow = 0): void {
  c.stamp(x, y, w, h, (b) => {
    // `bow` is the corner radius and also extra height, which pushes the lower round corners out
    // of the box. A pane of 38 x 92 with a bow of 17 is painted 109 high; its lower corners take
    // up rows 92 to 108, and so only the top is arched. With 0 it is a plain rectangle.
    b.round(0, 0, w, h + bow, bow, frame(4))
    b.round(2, 2, w - 4, h + bow - 4, bow, (i, j) => {
      // One upright bar in the middle and a crossbar every 16 rows, counted from the top of the
      // pane.
      if (i === w >> 1 || j % 16 === 15) return frame(3)
      // The rows above 6 are darker, like the shadow of the frame. Below them a lit pane is evenly
      // yellow, and an unlit one has diagonal reflections, 6 px out of every 30.
      return lit ? yellow(j < 6 ? 3.5 : 5) : glass(j < 6 ? 1.5 : (i + j) % 30 < 6 ? 5 : 3)
    })
  })
  c.lit(x - 2, y + h - 2, w + 4, 4, frame, 4)
  c.shift(x - 1, y + h + 2, w + 4, 2, -1)
}

/**
 * The shadow changes pixels that are already there, so call this after the wall is painted. The
 * ledge itself is 8 px high and covers the first shadow row, which leaves three below it.
 */
export function ledge(c: Canvas, x: number, y: number, w: number, r: Ramp, tone = 4): void {
  c.shift(x, y + 7, w, 4, -1)
  block(c, x, y, w, 4, 4, r, tone)
}

/**
 * Measured from the bottom of the canvas, so it fits houses of any height. `x` has to equal the x
 * of the door in the house's parts, as it does in all four callers, or the door will not stand in
 * its opening.
 */
export function portal(c: Canvas, x: number, w: number, r: Ramp): void {
  c.stamp(x - 6, c.h - 77, w + 12, 77, (b) => b.lit(0, 0, w + 12, 77, r, 3.5))
  hallway(c, x, w, 70)
}

/** The gym: a former market hall with a barrel roof. */
export const gymHall = (exit: string): Piece =>
  house('gym', 256, 236, [[slidingDoor(exit), 98, 0]], (c) => {
    // The ribs are 9 rows apart, and the tone falls in three steps from left to right to make the
    // roof look curved.
    c.round(1, 1, 254, 180, 70, (x, y) => steel(y % 9 ? (x < 90 ? 4.5 : x < 180 ? 3.5 : 2.5) : 1.5))
    // The same outline 39 px lower leaves a band of roof above it; the bricks, inset by 6 px, then
    // leave an orange rim.
    c.round(1, 40, 254, 180, 70, orange(2))
    c.round(7, 46, 242, 180, 66, bricks())
    // Squares off the wall: the rounded shapes above curve inwards again near their lower end, and
    // this fills those corners.
    c.rect(1, 130, 254, 105, bricks())
    c.stamp(44, 58, 168, 66, (b) => {
      // The oval is twice as high as its box, so just the upper half shows, as a fan-shaped
      // window.
      b.oval(0, 0, 168, 132, navy(3))
      b.oval(4, 4, 160, 124, (x, y) => (x % 21 && y % 21 ? glass((x + y) % 60 < 12 ? 5 : 3) : navy(3)))
    })
    c.stamp(84, 86, 88, 32, (b) => {
      b.lit(0, 13, 88, 6, white, 3.5)
      for (const x of [14, 64]) b.lit(x, 0, 10, 32, orange, 3.5)
      for (const x of [5, 75]) b.lit(x, 5, 8, 22, red, 3.5)
    })
    ledge(c, 1, 126, 254, orange)
    // The bag and the balls come after the pane, so they appear in front of the lit glass. The
    // balls end at y 208, just above the sill.
    for (const x of [14, 172]) {
      pane(c, x, 150, 70, 62, navy, true)
      c.rect(x + 16, 152, 1, 12, black(3))
      c.stamp(x + 10, 164, 13, 30, (b) => b.round(0, 0, 13, 30, 4, red(3.5)))
      for (const [i, r] of [teal, ramps.purple].entries())
        c.stamp(x + 38 + i * 14, 195, 13, 13, (b) => b.oval(0, 0, 13, 13, r(4)))
    }
    c.rect(1, 222, 254, 13, slabs(stone, 24, 13))
    // Comes after the plinth, which would otherwise run across the doorway.
    portal(c, 98, 60, orange)
  })

export const hospitalBlock = (exit: string): Piece =>
  house('hospital', 320, 276, [[slidingDoor(exit), 130, 0]], (c) => {
    c.lit(1, 1, 318, 56, white, 3.5)
    c.rect(7, 7, 306, 44, render(ramps.plasterBlue, 2.5))
    // A landing pad: the two posts and the crossbar form an H around 62, 29, the centre of both
    // ovals.
    c.oval(20, 9, 84, 40, yellow(3.5))
    c.oval(24, 12, 76, 34, teal(2))
    for (const x of [51, 69]) c.rect(x, 19, 4, 20, white(5))
    c.rect(51, 27, 20, 4, white(5))
    for (const x of [226, 268]) airUnit(c, x, 14)
    c.rect(1, 56, 318, 219, slabs(white, 40, 20))
    for (const y of [72, 132, 204]) {
      // The teal band is painted before the windows, so it shows between them and not across the
      // glass.
      c.rect(1, y + 22, 318, 22, boards(teal, 4.5, 6))
      for (const x of [12, 48, 84, 208, 244, 280]) {
        // Which windows are lit follows from their position, so it is the same on every draw. At
        // 12, 72 the remainder is 4, so dark; at 48, 72 it is 0, so lit.
        pane(c, x, y, 28, 38, white, (x + y) % 5 < 2)
        // Blinds hang down 4 to 20 px. For the window at 12, 72 that is 4 + 156 % 17 = 7.
        c.rect(x + 2, y + 2, 24, 4 + ((x * 7 + y) % 17), (_, j) => cream(j % 3 ? 4 : 2.5))
      }
    }
    ledge(c, 1, 54, 318, teal)
    // The shadow of the middle tower, which ends at x 200. It must come after the side windows,
    // because it also falls on the wall in front of it.
    c.shift(200, 62, 5, 213, -1)
    c.stamp(120, 24, 80, 251, (b) => block(b, 0, 0, 80, 20, 231, white, 4.5))
    c.stamp(136, 54, 48, 48, (b) => {
      b.round(0, 0, 48, 48, 8, teal(3))
      b.rect(18, 7, 12, 34, white(5))
      b.rect(7, 18, 34, 12, white(5))
    })
    pane(c, 134, 114, 52, 52, steel, true)
    c.rect(1, 262, 318, 13, slabs(stone, 24, 13))
    portal(c, 130, 60, steel)
    // The canopy's shadow has to follow the portal, as it falls on the door surround as well.
    c.shift(106, 196, 112, 8, -1)
    c.stamp(102, 174, 116, 22, (b) => {
      block(b, 0, 0, 116, 12, 10, red)
      for (let x = 6; x < 110; x += 16) b.rect(x, 15, 8, 4, white(5))
    })
  })

const hands: Piece = {
  name: 'tower-hands',
  w: 40,
  h: 40,
  frames: 12,
  loop: 2500,
  bare: true,
  draw(c, frame) {
    // A twelfth of a turn per frame, so one loop takes the long hand once around. Frame 0 points
    // up and frame 3 to the right. The short hand stays put.
    const turn = (frame * Math.PI) / 6
    for (const d of [0, 1]) {
      c.line(19 + d, 20, 19 + d + Math.round(sin(turn) * 16), 20 - Math.round(cos(turn) * 16), navy(2))
      c.line(19, 19 + d, 10, 14 + d, navy(2))
    }
  },
}

export const clockTower = (): Piece =>
  house('clock-tower', 96, 296, [[hands, 28, 136]], (c) => {
    c.rect(8, 56, 80, 239, bricks(ramps.brick, 3.5))
    for (let y = 60; y < 290; y += 12) for (const x of [8, 78]) c.lit(x, y, 10, 8, sand, 4)
    c.slant(2, 56, [47, 49], [4, 92], roofTiles(copper))
    c.oval(44, 1, 8, 8, yellow(4.5))
    // The dark opening of the belfry. The bell goes inside it, and the ledge at y 98 later covers
    // its foot.
    c.round(32, 68, 32, 36, 14, black(2))
    c.slant(76, 18, [44, 52], [37, 59], (x) => yellow(x < 46 ? 3.5 : 2.5))
    for (const y of [56, 98, 174]) ledge(c, 3, y, 90, sand)
    // The centre is at 48, 140. The hands are a 40 px part at x 28, 136 px above the ground, so
    // their centre is at 28 + 20 and 296 - 136 - 20, the same point. Move one and the other has to
    // follow.
    c.stamp(20, 112, 56, 56, (b) => {
      b.oval(0, 0, 56, 56, yellow(3.5))
      b.oval(4, 4, 48, 48, yellow(5))
      // Twelve marks, 30 degrees apart, at a radius of 20. They start at 27 and are 2 px wide,
      // which centres them on 28.
      for (let n = 0; n < 12; n++)
        b.rect(
          27 + Math.round(sin((n * Math.PI) / 6) * 20),
          27 + Math.round(cos((n * Math.PI) / 6) * 20),
          2,
          2,
          navy(3),
        )
    })
    pane(c, 36, 200, 24, 46, sand, true, 11)
    c.rect(4, 268, 88, 27, slabs(sand, 22, 9))
  })

export const libraryHall = (exit: string): Piece =>
  house('library', 304, 280, [[houseDoor('green', exit), 133, 0]], (c) => {
    c.slant(66, 56, [18, 286], [1, 303], roofTiles(copper))
    c.stamp(104, 8, 96, 76, (b) => {
      // Every twelfth column is a dark rib. Between ribs the tone drops by half a step per 16 px,
      // from 5 at the left to 2.5 at the right.
      b.oval(0, 6, 96, 96, (x) => copper(x % 12 ? 5 - Math.floor(x / 16) / 2 : 2))
      b.lit(43, 0, 10, 9, yellow, 4)
      b.lit(0, 52, 96, 24, plaster, 3.5)
      for (let x = 7; x < 90; x += 15) b.round(x, 57, 8, 14, 3, glass(1.5))
    })
    c.rect(4, 122, 296, 157, slabs(sand, 28, 12, 3))
    ledge(c, 1, 120, 302, plaster)
    for (const x of [18, 248]) {
      pane(c, x, 152, 38, 92, plaster, true, 17)
      // Shelves of books in front of the glass. `x + y` differs for each of the six shelves, so
      // they do not all get the same value.
      for (const y of [184, 204, 224]) {
        books(c, x + 3, y, 33, 15, x + y)
        c.rect(x + 2, y + 15, 34, 2, ramps.wood(3))
      }
    }
    // Darkens the wall behind the porch. It has to come before the columns and the door, which
    // keep their full brightness.
    c.shift(72, 140, 166, 139, -1.5)
    c.stamp(62, 84, 180, 60, (b) => {
      b.slant(0, 48, [88, 92], [0, 180], plaster(4.5))
      b.slant(9, 35, [89, 91], [22, 158], navy(3.5))
      block(b, 0, 47, 180, 4, 9, plaster, 4.5)
      // Two pages of an open book. Every third row is a line of text, kept 2 px clear of the
      // page's edges.
      for (const x of [74, 91]) b.rect(x, 23, 15, 17, (i, j) => cream(j % 3 || i < x + 2 || i > x + 12 ? 5 : 1))
    })
    c.rect(1, 266, 302, 13, slabs(plaster, 28, 6))
    for (const x of [72, 104, 184, 216])
      c.stamp(x - 2, 145, 20, 124, (b) => {
        // Fluting: every fourth column is dark, and the rest are lighter on the left than on the
        // right.
        b.rect(2, 0, 16, 124, (i) => plaster(i % 4 === 1 ? 2 : i < 10 ? 4.5 : 3))
        for (const y of [0, 117]) b.lit(0, y, 20, 7, plaster, 4)
      })
    portal(c, 133, 38, plaster)
    pane(c, 135, 168, 34, 28, plaster, true, 15)
  })

export const prisonGate = (exit: string): Piece =>
  house('prison', 256, 264, [[houseDoor('navy', exit), 109, 0]], (c) => {
    // Between the stone edges there are three bars, at columns 5, 9 and 13.
    const barred = (x: number, y: number) =>
      c.stamp(x, y, 20, 26, (b) => {
        b.lit(0, 0, 20, 26, stone, 4.5)
        b.rect(3, 3, 14, 19, (i) => (i % 4 === 1 ? steel(5) : black(1.5)))
      })
    // A wall with battlements, reaching from `y` to the ground. Battlements are 14 px wide and 22
    // px apart, so a width of 22 times something plus 14 ends on a full one, as 58 and 168 do.
    const keep = (x: number, y: number, w: number, tone: number) =>
      c.stamp(x, y, w, 263 - y, (b) => {
        b.rect(0, 12, w, 263, slabs(stone, 20, 10, tone))
        for (let i = 0; i < w; i += 22) block(b, i, 0, 14, 5, 9, stone, 4.5)
        ledge(b, 0, 20, w, stone, 4.5)
      })
    c.slant(14, 40, [40, 216], [26, 230], roofTiles(steel, 2))
    c.rect(30, 54, 196, 80, bricks(ramps.roof, 3.5))
    for (const x of [68, 102, 136, 170]) barred(x, 64)
    // The middle wall comes before the towers, because it runs behind both of them. Its lower tone
    // also sets it back.
    keep(46, 112, 168, 2.5)
    for (const x of [1, 197]) {
      keep(x, 56, 58, 3.5)
      for (const y of [102, 154, 206]) barred(x + 19, y)
    }
    // Knotted sheets hang down, but end far above the ground.
    for (let y = 126; y < 190; y += 13) c.stamp(224 + (y % 2), y, 5, 12, (b) => b.round(0, 0, 5, 12, 2, white(4)))
    // The arch is higher than what is left of the canvas, so its lower round corners fall off the
    // bottom and the sides reach the ground straight.
    c.round(90, 156, 76, 150, 34, slabs(stone, 10, 10, 4.5))
    c.round(98, 164, 60, 150, 28, (x, y) => (x % 7 < 2 || y % 9 < 2 ? steel(3) : black(1.5)))
    portal(c, 109, 38, steel)
    for (const x of [72, 175]) lantern(c, x, 190)
  })
