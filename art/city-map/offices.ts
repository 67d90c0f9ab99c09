/** The two office buildings. The city map shows each twice. One `officeWide` is scaled to less than half its size. */
import { ICONS } from '../icons/catalogue'
import { bricks, chance } from '../places/materials'
import type { Canvas } from '../tools/canvas'
import { ramps } from '../tools/palette'
import {
  bush,
  emblem,
  glassDoors,
  glazing,
  ledge,
  pane,
  plinth,
  signboard,
  steps,
  tub,
  wall,
  windowBox,
  type Prop,
} from './kit'
import { cooler, flatRoof, parasol, skylight, sunPanels, waterTank } from './roofs'

const { cream, white, glass, yellow, steel, red, orange, teal, blue, navy, woodDark, leaf, plaza, sand, brick, hedge } =
  ramps

/** A window with a blind, a plant, or somebody who works late. */
function office(c: Canvas, x: number, y: number, w: number, h: number): void {
  // The position of the window picks one of the kinds. 0 and 1 are lit and have somebody at a
  // desk, 2 and 3 have a blind of 8 or 12 rows, 4 has a plant, and the rest are plain glass.
  const kind = Math.floor(chance(x, y, 2) * 9)
  glazing(c, x, y, w, h, kind < 2)
  const foot = y + h
  if (kind < 2) {
    // The body reaches two rows below the window. In a ribbon, the ledge painted afterwards hides
    // that part.
    c.round(x + 2, foot - 6, 9, 8, 2, kind ? teal(2.5) : red(3))
    c.round(x + 3, foot - 13, 7, 8, 2, woodDark(kind ? 2 : 4))
    c.rect(x + 13, foot - 9, 6, 6, navy(2))
    c.rect(x + 15, foot - 3, 2, 3, navy(2))
  } else if (kind < 4) c.rect(x, y + 2, w, kind * 4, (_, j) => cream((j - y) % 4 === 1 ? 1.5 : 3))
  else if (kind === 4) {
    c.round(x + 3, foot - 12, 9, 8, 3, leaf(3.5))
    c.rect(x + 5, foot - 4, 5, 4, orange(3))
  }
}

/** One floor of a wing: a ribbon of four windows. */
function ribbon(c: Canvas, x: number, y: number): void {
  c.rect(x - 2, y - 2, 94, 26, navy(2))
  // Windows of 21 at a step of 23 leave bars of two pixels, where the navy backing shows. The four
  // take 90 columns, and the backing adds two at both ends.
  for (let i = 0; i < 4; i++) office(c, x + i * 23, y, 21, 22)
  ledge(c, x - 4, y + 22, 98, cream, 4)
}

/** A glass front that mirrors the sky: lighter towards the top, and crossed by slanting streaks of light. */
function curtainWall(c: Canvas, x: number, y: number, w: number, h: number, bay: number, floor: number): void {
  c.rect(x, y, w, h, (i, j) => {
    const [u, v] = [i - x, j - y]
    // The order of the tests matters. Floor bands win over upright bars, and both win over light
    // and reflections, so the frame is never broken by them.
    if (v % floor >= floor - 3) return navy(v % floor === floor - 3 ? 5 : 3)
    // The bar takes the last two columns of a bay. A width of whole bays less two, such as 4 * 16
    // - 2 = 62, therefore ends in glass and not in a second bar beside the wall.
    if (u % bay >= bay - 2) return navy(4)
    // The chance is asked with the numbers of the bay and floor, not with the pixel, so a whole
    // pane is lit or dark.
    if (chance(Math.floor(u / bay), Math.floor(v / floor), 6) < 0.11) return yellow(v % floor < 2 ? 3 : 4.5)
    const slant = (u + v) % 130
    if ((slant > 56 && slant < 76) || (slant > 82 && slant < 88)) return glass(v < h / 2 ? 4.5 : 3)
    // The blue loses a third of a tone with each floor down: 5 at the top, and about 2.7 on the
    // eighth floor.
    return blue(5 - Math.floor(v / floor) / 3)
  })
}

export const officeWide: Prop = {
  w: 308,
  h: 296,
  shadow: 'beside',
  draw(c) {
    flatRoof(c, 2, 22, 300, 66, cream)
    sunPanels(c, 14, 33, 7)
    for (const x of [16, 42, 68]) cooler(c, x, 59)
    // A garden with a path lies on the right half of the roof. Its plants and parasol follow, and
    // the tower later covers the roof between the garden and the sun panels.
    c.rect(200, 33, 94, 46, hedge(3.5))
    c.rect(200, 58, 94, 10, sand(3.5))
    for (const [x, foot, blossom] of [
      [202, 52, 'pink'],
      [268, 50, undefined],
      [204, 80, undefined],
      [272, 80, 'yellow'],
    ] as const)
      bush(c, x, foot, 22, blossom)
    parasol(c, 236, 40, orange)
    wall(c, 4, 89, 296, 206, bricks(brick, 4))
    // Floors are 36 rows apart, and the two wings leave columns 114 to 190 free for the tower.
    for (let floor = 0; floor < 4; floor++) for (const x of [14, 200]) ribbon(c, x, 100 + floor * 36)
    ledge(c, 3, 240, 298, cream, 7)
    for (const x of [16, 64, 204, 252]) pane(c, x, 254, { w: 36, h: 26, trim: navy, lit: x === 204 })
    plinth(c, 4, 295, 296, 9)
    // The glass tower with the stairs, one floor higher than the rest.
    c.shift(190, 26, 7, 269, -1)
    flatRoof(c, 112, 4, 80, 44, white)
    waterTank(c, 122, 1)
    cooler(c, 160, 17)
    wall(c, 114, 49, 76, 246, () => white(3))
    // The glass is centred in the tower, with seven columns of white wall on both sides. Its
    // height of 144 makes exactly eight floors of 18.
    curtainWall(c, 121, 96, 62, 144, 16, 18)
    signboard(c, 128, 56, 48, 34, navy, steel)
    emblem(c, ICONS.stocks, 137, 58, 30)
    glassDoors(c, 128, 289, 48, 38)
    steps(c, 118, 295, 68, 2)
    // The canopy covers the foot of the glass front and ends at row 251, where the doors begin. It
    // is eight pixels wider than the tower on either side.
    c.stamp(106, 238, 92, 13, (b) => {
      b.lit(0, 0, 92, 8, teal, 4)
      b.rect(0, 8, 92, 5, teal(2))
    })
    for (const x of [100, 190]) tub(c, x, 295, cream)
  },
}

export const officeTower: Prop = {
  w: 220,
  h: 304,
  shadow: 'beside',
  draw(c) {
    // The terrace roof is painted first, because the tower stands on it and hides its middle.
    flatRoof(c, 2, 186, 212, 52, plaza, ramps.woodPale)
    parasol(c, 11, 194, red)
    bush(c, 10, 231, 20, 'yellow')
    // The tower's shade comes before the skylight and the bush, which keep their full tones.
    c.shift(174, 190, 12, 36, -1)
    skylight(c, 184, 196, 2, 14)
    bush(c, 184, 231, 24, 'pink')
    // The tower is narrower at the top, and ends in a mast.
    flatRoof(c, 42, 52, 132, 26, steel)
    wall(c, 44, 79, 128, 148, () => navy(4))
    curtainWall(c, 49, 83, 118, 144, 15, 18)
    // The pillars cover the edges of the glass and divide it. The one at the right is darker, as
    // it is on the shaded side.
    for (const x of [44, 77, 135, 167]) c.lit(x, 79, 5, 148, white, x > 160 ? 2 : 3)
    c.shift(152, 56, 6, 14, -1)
    flatRoof(c, 64, 18, 88, 24, steel)
    wall(c, 66, 43, 84, 27, () => white(3))
    curtainWall(c, 71, 48, 73, 20, 15, 20)
    cooler(c, 72, 17)
    // Inside the stamp, rows count from the top of the mast, so the bands of six rows start with
    // red there.
    c.stamp(106, 1, 4, 31, (b) => b.rect(0, 0, 4, 31, (_, j) => (j % 12 < 6 ? red(3.5) : white(4))))
    c.stamp(124, 16, 16, 16, (b) => {
      b.rect(7, 8, 3, 8, steel(2))
      b.oval(0, 0, 16, 11, white(3.5))
      b.oval(4, 2, 9, 6, white(1.5))
    })
    wall(c, 4, 239, 208, 64, bricks(plaza, 4))
    for (const x of [14, 46, 146, 178]) {
      pane(c, x, 251, { w: 24, h: 32, trim: navy, lit: x === 46 })
      // The box is placed by hand, two rows lower than the pane's own flowers option would put it.
      windowBox(c, x - 1, 282, 26, 'red')
    }
    plinth(c, 4, 303, 208, 9)
    glassDoors(c, 86, 297, 44, 40)
    steps(c, 78, 303, 60, 2)
    // The sign starts three rows above the wall and overlaps the edge of the terrace, so it must
    // follow both.
    signboard(c, 78, 236, 60, 20, navy, steel)
    emblem(c, ICONS.globe, 99, 237, 18)
    for (const x of [84, 120]) c.rect(x, 245, 12, 2, yellow(4))
  },
}
