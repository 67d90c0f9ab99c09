/** Homes on the city map: villas, a cabin, the farm, and also a treehouse and a tent. */
import { boards, bricks, render } from '../places/materials'
import { foliage } from '../places/pieces/parts'
import type { Canvas, Material } from '../tools/canvas'
import { ramps, type Ramp } from '../tools/palette'
import { arch, bush, door, lantern, ledge, pane, plinth, quoins, steps, tub, wall, type Prop } from './kit'
import { chimney, gable, roof } from './roofs'

const { cream, white, wood, woodPale, woodDark, stone, red, teal, navy, yellow, orange, blue, sand } = ramps
const { plasterBlue, hedge, steel, black } = ramps

/**
 * The pattern repeats after seven rows: a dark joint at remainder 6, a light edge at 0 and the
 * plain tone between. Rows count from the top of the canvas, not of the wall, so the garage and
 * the house of villaBlue share their joints although the walls start at 117 and 75. Row 118 is
 * dark in both, and row 119 is light.
 */
const siding =
  (r: Ramp): Material =>
  (_, y) =>
    r(y % 7 === 6 ? 2 : y % 7 === 0 ? 4.5 : 3.5)

function logEnd(c: Canvas, x: number, y: number): void {
  c.stamp(x, y, 7, 7, (b) => {
    b.oval(0, 0, 7, 7, woodPale(4))
    b.rect(2, 2, 3, 3, woodPale(2.5))
  })
}

function hay(c: Canvas, x: number, y: number): void {
  c.stamp(x, y, 16, 10, (b) => {
    b.lit(0, 0, 16, 10, yellow, 3.5)
    b.rect(1, 1, 14, 3, yellow(5))
    for (const band of [4, 11]) b.rect(band, 0, 1, 10, wood(2))
  })
}

export const villa: Prop = {
  w: 198,
  h: 180,
  shadow: 'beside',
  draw(c) {
    // The order runs from back to front: roof, chimneys and dormers, then the wall and its
    // trimmings. The wall ends at column 186 of 198, which leaves room for a shadow that falls
    // five columns to the right.
    roof(c, 4, 14, 188, 62, ramps.brick, 26)
    for (const x of [40, 146]) chimney(c, x, 3, 24)
    for (const x of [32, 148]) arch(c, x, 44, 16, 20, cream, x > 100)
    wall(c, 10, 77, 176, 102, render(sand, 4))
    quoins(c, 10, 186, 82, 91, cream)
    ledge(c, 10, 119, 176, cream, 4)
    for (const x of [36, 144]) {
      pane(c, x, 87, { h: 22, flowers: 'red', shutters: 'teal' })
      pane(c, x, 131, { h: 28, shutters: 'teal', curtains: 'pink', lit: x < 100 })
    }
    plinth(c, 10, 179, 176)
    // The middle stands forward, with a balcony on two columns.
    c.shift(126, 77, 5, 102, -1)
    c.stamp(70, 70, 56, 109, (b) => b.rect(0, 0, 56, 109, render(cream, 3)))
    gable(c, 68, 44, 60, 30, render(cream, 3), ramps.brick)
    arch(c, 91, 59, 14, 14, wood, true)
    arch(c, 86, 82, 24, 36, white)
    c.shift(70, 124, 56, 8, -1)
    // The foot is 173 and not 179, because the two steps painted below raise the threshold. They
    // come later and cover the lower part of the door's own step.
    door(c, 87, 173, 22, 38, red, white)
    for (const x of [73, 117]) c.stamp(x, 124, 6, 48, (b) => b.lit(0, 0, 6, 48, white, 3))
    // Eleven balusters, 3 wide with gaps of 2, stand between a thin rail and a thicker floor. The
    // gaps stay unpainted, so this comes after the glass door behind it.
    c.stamp(70, 107, 56, 17, (b) => {
      for (let x = 1; x < 56; x += 5) b.rect(x, 2, 3, 11, white(3))
      for (const y of [0, 12]) b.lit(0, y, 56, y ? 5 : 3, white, 3)
    })
    steps(c, 66, 179, 64, 2)
    for (const x of [12, 42, 132, 162]) bush(c, x, 179, 22, 'pink')
  },
}

export const villaBlue: Prop = {
  w: 198,
  h: 180,
  shadow: 'beside',
  draw(c) {
    // The garage, with a car behind its half-open door.
    roof(c, 126, 82, 67, 34, navy, 8)
    wall(c, 134, 117, 56, 62, siding(plasterBlue))
    // The white panels stop at row 38 of 49. Below that, the dark strip and the front of the car
    // replace them.
    c.stamp(142, 130, 42, 49, (b) => {
      b.rect(0, 0, 42, 49, (_, y) => white(y % 10 > 7 ? 1.5 : 3))
      for (let x = 4; x < 38; x += 9) b.rect(x, 2, 7, 4, ramps.glass(2))
      b.rect(2, 38, 38, 11, black(2))
      b.round(7, 38, 28, 8, 2, red(3))
      for (const x of [9, 29]) b.rect(x, 40, 4, 3, yellow(5))
    })
    // The house throws this shade on the garage. It must come after the garage and before the
    // house, whose roof overlaps the garage roof from column 126 to 142.
    c.shift(136, 82, 6, 97, -1)
    roof(c, 4, 14, 138, 60, blue, 18)
    chimney(c, 104, 3, 26, stone)
    wall(c, 10, 75, 126, 104, siding(plasterBlue))
    gable(c, 12, 42, 62, 38, boards(white, 3, 6), blue)
    arch(c, 35, 60, 16, 19, navy, true)
    for (const x of [22, 48]) pane(c, x, 88, { trim: white, flowers: 'yellow' })
    pane(c, 94, 88, { w: 20, trim: white, shutters: 'navy', curtains: 'yellow' })
    plinth(c, 10, 179, 126)
    door(c, 31, 177, 22, 38, yellow, white)
    // The porch roof comes after the door because it hangs in front of the wall above it.
    roof(c, 18, 118, 48, 15, blue, 5)
    lantern(c, 61, 142)
    pane(c, 82, 132, { w: 42, h: 26, trim: white, flowers: 'pink', lit: true, curtains: 'teal' })
    tub(c, 10, 179)
    bush(c, 62, 179, 22)
  },
}

/** The beams of a half-timbered wall. */
function timbering(c: Canvas): void {
  // These columns are fixed to the wall of villaBrown, which runs from 10 to 158: the last post
  // ends at 153 + 5 = 158. Moving that wall means moving the beams too.
  for (const x of [10, 56, 107, 153]) c.lit(x, 88, 5, 44, woodDark, 3.5)
  for (const x of [15, 112]) {
    // Each outer bay is 41 wide, such as 15 to 56. The two braces spread downwards until they
    // touch the posts, and leave the middle free for a window.
    c.slant(92, 38, [x + 6, x + 10], [x, x + 4], woodDark(3.5))
    c.slant(92, 38, [x + 31, x + 35], [x + 37, x + 41], woodDark(3.5))
  }
  // This beam comes last, as it covers the feet of the braces. It also closes the gap between the
  // upper wall, which ends at row 130, and the bricks, which start at 132.
  ledge(c, 8, 128, 152, woodDark, 6)
}

export const villaBrown: Prop = {
  w: 170,
  h: 188,
  shadow: 'beside',
  draw(c) {
    roof(c, 3, 18, 161, 69, ramps.roof, 18)
    chimney(c, 126, 6, 28)
    wall(c, 10, 88, 148, 42, render(cream, 3))
    // The brick storey is two pixels narrower on both sides, so the timbered one overhangs it.
    wall(c, 12, 132, 144, 55, bricks(ramps.brick, 3.5))
    gable(c, 52, 48, 64, 46, render(cream, 3), ramps.roof)
    timbering(c)
    c.lit(58, 90, 52, 4, woodDark, 3.5)
    arch(c, 76, 68, 16, 20, woodDark, true)
    for (const x of [27, 124]) pane(c, x, 99, { trim: woodPale, flowers: 'red' })
    pane(c, 70, 100, { w: 28, trim: woodPale, flowers: 'pink', curtains: 'red' })
    plinth(c, 12, 187, 144, 6)
    door(c, 72, 187, 24, 42, teal, woodPale)
    for (const x of [58, 104]) lantern(c, x, 148)
    for (const x of [24, 122]) pane(c, x, 143, { w: 22, h: 24, lit: x > 100, curtains: 'teal' })
    for (const x of [12, 132]) bush(c, x, 187, 24, 'yellow')
  },
}

export const cabin: Prop = {
  w: 118,
  h: 104,
  shadow: 'beside',
  draw(c) {
    roof(c, 2, 12, 110, 44, teal, 12)
    chimney(c, 80, 2, 24, stone)
    // One log takes eight rows: two light, four plain and two dark.
    wall(c, 9, 57, 96, 46, (_, y) => wood(y % 8 < 2 ? 1.5 : y % 8 < 4 ? 4.5 : 3))
    // The ends follow the same step of eight as the logs in the wall. The last one would start at
    // 98 and reach below the wall, so it is held at 96 and ends at row 103 with it.
    for (let y = 58; y < 100; y += 8) for (const x of [5, 102]) logEnd(c, x, Math.min(y, 96))
    gable(c, 36, 40, 42, 20, boards(woodPale, 3, 6), teal)
    door(c, 47, 103, 20, 34, red, woodPale)
    pane(c, 20, 68, { trim: woodPale, lit: true, curtains: 'red', flowers: 'yellow' })
    pane(c, 79, 66, { h: 16, trim: woodPale })
    // The lower row of the pile is painted first, and the upper one is moved by half a step of
    // eight to lie in the hollows.
    for (const [x, y] of [
      [76, 96],
      [84, 96],
      [92, 96],
      [80, 89],
      [88, 89],
    ] as const)
      logEnd(c, x, y)
  },
}

function barnDoor(c: Canvas, x: number, y: number, w: number, h: number): void {
  c.stamp(x, y, w, h, (b) => {
    b.rect(0, 0, w, h, white(3))
    b.rect(3, 3, w - 6, h - 6, boards(red, 2, 5))
    // The second brace is lighter and is painted over the first, so the two read as crossed
    // planks.
    b.slant(3, h - 6, [2, 5], [w - 5, w - 2], white(2.5))
    b.slant(3, h - 6, [w - 5, w - 2], [2, 5], white(3))
  })
}

/** A barn with a hay door, and a house built against it. */
export const farmhouse: Prop = {
  w: 172,
  h: 150,
  shadow: 'beside',
  draw(c) {
    // The house is painted before the barn, which then covers its left end.
    roof(c, 78, 44, 88, 46, ramps.roof, 12)
    chimney(c, 134, 34, 24)
    wall(c, 88, 91, 74, 58, render(cream, 3))
    plinth(c, 88, 149, 74, 6)
    door(c, 101, 149, 18, 36, ramps.green, white)
    pane(c, 132, 104, { w: 20, h: 22, flowers: 'red', lit: true, curtains: 'red' })
    c.shift(92, 44, 5, 105, -1)
    // The barn shows its gable end: the roof has two slopes on either side.
    const eaves = (x: number) => {
      const out = Math.abs(x - 47.5)
      return Math.round(out < 28 ? 34 + out * 0.5 : 48 + (out - 28) * 1.7)
    }
    for (let x = 2; x < 94; x++) {
      const tone = x < 20 ? 5 : x < 48 ? 4 : x < 76 ? 2.5 : 1.5
      // Roof columns are 32 tall and follow the eaves. The tone falls in four bands from left to
      // right, and a column with remainder 5 is one tone darker, as a seam.
      c.rect(x, eaves(x) - 32, 1, 32, steel(x % 7 === 5 ? tone - 1 : tone))
      // The wall spans columns 6 to 89, so the roof overhangs it by four on either side.
      if (x > 5 && x < 90) c.rect(x, eaves(x), 1, 149 - eaves(x), boards(red, 3, 7))
      c.rect(x, eaves(x), 1, 5, white(x < 48 ? 4 : 2.5))
      c.shift(x, eaves(x) + 5, 1, 4, -1)
    }
    c.stamp(36, 54, 24, 26, (b) => {
      b.rect(0, 0, 24, 26, white(3))
      b.rect(3, 3, 18, 21, woodDark(1))
    })
    // The bale ends at row 78, exactly where the dark opening ends.
    hay(c, 40, 68)
    plinth(c, 6, 149, 84, 6)
    for (const x of [21, 48]) barnDoor(c, x, 96, 27, 53)
    // The rail comes after the doors because its shade falls on their top row.
    ledge(c, 16, 91, 64, black, 4)
    for (const [x, y] of [
      [3, 139],
      [78, 139],
      [80, 128],
    ] as const)
      hay(c, x, y)
    c.stamp(146, 134, 12, 15, (b) => {
      b.round(0, 3, 12, 12, 3, steel(4))
      b.rect(3, 0, 6, 4, steel(5))
      b.rect(0, 8, 12, 2, steel(2))
    })
  },
}

export const shed: Prop = {
  w: 102,
  h: 92,
  shadow: 'beside',
  draw(c) {
    roof(c, 2, 4, 94, 36, ramps.roof, 8)
    wall(c, 7, 41, 84, 50, boards(woodPale, 3, 9))
    c.stamp(14, 50, 40, 41, (b) => {
      b.lit(0, 0, 40, 41, wood, 3)
      b.rect(3, 3, 34, 38, woodDark(1))
    })
    // Bales lie eleven rows apart, one more than their height, and the lowest end at the foot of
    // the shed.
    for (const [x, y] of [
      [18, 81],
      [35, 81],
      [19, 70],
      [34, 70],
      [25, 59],
    ] as const)
      hay(c, x, y)
    pane(c, 66, 51, { h: 16, trim: wood })
    c.stamp(58, 77, 12, 14, (b) => {
      b.round(0, 2, 12, 12, 3, cream(2.5))
      b.rect(3, 0, 6, 3, cream(3))
      b.rect(4, 6, 4, 4, ramps.green(3))
    })
    c.stamp(76, 74, 14, 17, (b) => {
      b.round(0, 0, 14, 17, 3, wood(3))
      b.rect(2, 0, 2, 17, wood(4.5))
      for (const y of [3, 12]) b.rect(0, y, 14, 2, steel(3))
    })
  },
}

function oldTrunk(c: Canvas): void {
  for (let y = 70; y < 141; y++) {
    // The roots start below row 121 and widen the trunk equally on both sides: by 11 at row 140,
    // where it is 46 wide instead of 24.
    const root = Math.round(Math.max(0, y - 121) ** 2 / 34)
    // The trunk leans to the right as it rises: the offset is 0 at row 120 and 4 at row 70.
    const bend = Math.round(((y - 120) * (y - 120)) / 600)
    const [left, w] = [54 - root + bend, 24 + 2 * root]
    c.rect(left, y, w, 1, (x) => {
      const across = (x - left) / w
      // Subtracting the bend makes the furrows follow the lean. Moving them by three in alternate
      // bands of eleven rows breaks them up like bark.
      const furrow = (x - bend + (Math.floor(y / 11) % 2) * 3) % 7 === 0
      return wood((across < 0.2 ? 4 : across < 0.7 ? 2.5 : 1.5) - (furrow ? 1 : 0))
    })
  }
  c.slant(88, 22, [28, 36], [52, 62], wood(2.5))
  c.slant(88, 22, [98, 106], [72, 80], wood(1.5))
  c.oval(61, 112, 9, 13, wood(4))
  c.oval(62, 114, 7, 10, woodDark(0.5))
}

/** A hut of old boards in a tree, with a tyre as a swing. */
export const treehouse: Prop = {
  w: 134,
  h: 146,
  shadow: 'below',
  draw(c) {
    // A dark mass goes first, so that any gap between the leaves shows shade.
    c.oval(14, 14, 106, 76, hedge(1.5))
    foliage(c, 4, 7, 126, 88, hedge, 6, 6)
    oldTrunk(c)
    // This is the shade under the platform, which ends at row 92. It needs the trunk and boughs to
    // be there already.
    c.shift(30, 92, 76, 10, -1)
    c.stamp(40, 54, 56, 34, (b) => wall(b, 0, 0, 56, 34, boards(woodPale, 3.5, 8)))
    roof(c, 34, 32, 68, 23, red, 9)
    pane(c, 47, 62, { h: 14, trim: wood, lit: true })
    c.round(73, 62, 16, 30, 7, woodDark(1))
    c.slant(64, 22, [75, 85], [73, 77], teal(3.5))
    c.stamp(26, 77, 82, 15, (b) => {
      for (let x = 0; x < 44; x += 7) b.rect(x, 0, 3, 10, wood(4))
      // The handrail ends at column 71 of the picture, just before the doorway at 73.
      b.rect(0, 1, 45, 2, wood(5))
      b.lit(0, 10, 82, 5, wood, 3.5)
    })
    c.stamp(84, 88, 15, 54, (b) => {
      for (const x of [0, 12]) b.rect(x, 0, 3, 54, woodPale(x ? 3 : 4.5))
      for (let y = 6; y < 52; y += 9) b.rect(3, y, 9, 3, woodPale(4))
    })
    c.rect(30, 93, 2, 20, sand(3))
    c.stamp(22, 112, 18, 18, (b) => {
      b.oval(0, 0, 18, 18, black(4))
      b.rect(3, 2, 4, 2, steel(2))
      // Two crossing rectangles clear a hole of 8 by 8 without its corners, which looks round at
      // this size.
      b.clear(5, 6, 8, 6)
      b.clear(6, 5, 6, 8)
    })
    foliage(c, 2, 52, 32, 28, hedge, 5, 3)
    foliage(c, 100, 54, 32, 30, hedge, 5, 4)
  },
}

export const tent: Prop = {
  w: 80,
  h: 64,
  draw(c) {
    // The ridge runs away to the right; the front flaps are tied back.
    for (let i = 26; i >= 0; i--) {
      // Counting down paints the far end first, so nearer strips cover those behind. The ridge
      // drops one row for two columns: from 53, 2 at the far end to 27, 15 at the front.
      const [x, y] = [27 + i, 15 - (i >> 1)]
      c.slant(y, 44, [x, x + 2], [x + 22, x + 24], i > 9 && i < 15 ? cream(2) : orange(i > 24 ? 2 : 2.5))
      c.rect(x - 1, y, 3, 2, orange(5))
    }
    // The front covers the near end of the side. Both reach column 51 at the foot, so no gap opens
    // between them.
    c.slant(15, 44, [26, 29], [3, 51], orange(4))
    c.slant(26, 33, [27, 28], [14, 41], woodDark(1))
    c.slant(26, 26, [26, 27], [11, 18], cream(4))
    c.slant(26, 26, [28, 29], [37, 43], cream(2.5))
    c.round(20, 52, 16, 7, 3, teal(3))
    c.rect(22, 53, 6, 3, cream(3))
    c.rect(26, 7, 2, 9, wood(4))
    c.slant(6, 5, [17, 26], [23, 26], teal(4))
    lantern(c, 56, 51)
  },
}
