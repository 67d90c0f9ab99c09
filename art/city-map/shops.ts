/** The shopping district on the city map. Every shop has a different roof, so that it is recognised from afar. */
import { DOCK } from '../icons/drawings/dock'
import { ITEMS } from '../icons/drawings/items'
import { ICONS } from '../icons/catalogue'
import { boards, bricks, render } from '../places/materials'
import type { Canvas } from '../tools/canvas'
import { ramps, type Ramp } from '../tools/palette'
import {
  arch,
  awning,
  display,
  door,
  emblem,
  glassDoors,
  lantern,
  ledge,
  pane,
  plinth,
  signboard,
  tub,
  wall,
  bush,
  type Prop,
} from './kit'
import { chimney, cooler, flatRoof, gable, parasol, roof, skylight, sunPanels } from './roofs'

const { cream, white, glass, yellow, red, orange, teal, navy, green, woodDark, pink, brick, purple, blue, sand } = ramps

/** The ground floor that the three small shops share. */
function shopFloor(c: Canvas, cloth: Ramp, goods: string[]): void {
  plinth(c, 4, 119, 80, 5)
  display(c, 9, 85, 44, 29, goods)
  door(c, 61, 119, 16, 31, cloth)
  awning(c, 5, 73, 78, 10, cloth)
}

/** The bakery, with a gable in its roof. */
export const shopCream: Prop = {
  w: 90,
  h: 120,
  shadow: 'beside',
  draw(c) {
    roof(c, 2, 8, 84, 36, ramps.roof, 6)
    chimney(c, 66, 1, 20)
    wall(c, 4, 45, 80, 74, render(cream, 3))
    // The gable reaches down to 50 while the wall starts at 45, so it has to follow the wall. Both
    // use the same render, which lets the front run into the wall without a seam.
    gable(c, 20, 20, 48, 30, render(cream, 3), ramps.roof)
    for (const x of [10, 64]) pane(c, x, 51, { w: 14, h: 16, curtains: 'red', lit: x > 20 })
    signboard(c, 31, 42, 26, 26, teal, ramps.wood)
    emblem(c, ICONS.snack, 32, 43, 24)
    shopFloor(c, red, [ICONS.ice_cream, ITEMS.food])
  },
}

/** The bookshop, with two arched windows in its roof. */
export const shopGold: Prop = {
  w: 90,
  h: 120,
  shadow: 'beside',
  draw(c) {
    roof(c, 2, 5, 84, 40, navy, 9)
    for (const x of [19, 53]) arch(c, x, 18, 16, 20, cream, x < 20)
    wall(c, 4, 46, 80, 73, bricks(yellow, 3.5))
    for (const x of [10, 64]) pane(c, x, 52, { w: 14, h: 15, flowers: 'red' })
    signboard(c, 30, 48, 28, 23, navy)
    emblem(c, DOCK.wiki, 33, 48, 22)
    shopFloor(c, navy, [ITEMS.book, ICONS.globe])
  },
}

/** The florist, with flower beds on the roof. */
export const shopGreen: Prop = {
  w: 90,
  h: 120,
  shadow: 'beside',
  draw(c) {
    flatRoof(c, 2, 8, 84, 36, cream, ramps.soil)
    skylight(c, 9, 5, 3, 26)
    bush(c, 46, 24, 20, 'pink')
    bush(c, 60, 35, 20, 'yellow')
    wall(c, 4, 45, 80, 74, boards(teal, 4, 8))
    for (const x of [10, 64]) pane(c, x, 52, { w: 14, h: 15, flowers: 'pink' })
    signboard(c, 31, 46, 26, 25, woodDark)
    emblem(c, ICONS.spring, 33, 47, 22)
    shopFloor(c, green, [ICONS.indigo, ICONS.farm])
  },
}

/** The café, with a very large sign on its roof. */
export const coffee: Prop = {
  w: 112,
  h: 164,
  shadow: 'beside',
  draw(c) {
    flatRoof(c, 2, 22, 104, 44, woodDark, ramps.woodPale)
    parasol(c, 74, 30, teal)
    tub(c, 58, 46)
    // At 56 pixels the emblem starts 21 above the back edge of the roof and ends at 57, before the
    // wall begins at 67.
    emblem(c, ICONS.coffee, 3, 1, 56)
    wall(c, 4, 67, 100, 96, bricks(brick))
    for (const x of [14, 45, 76]) arch(c, x, 75, 18, 25, cream, x === 45)
    ledge(c, 3, 102, 102, cream, 4)
    plinth(c, 4, 163, 100, 5)
    display(c, 10, 123, 56, 34, [ICONS.coffee, ICONS.snack, ICONS.drink])
    door(c, 76, 163, 20, 36, teal)
    awning(c, 6, 109, 96, 12, teal)
  },
}

/**
 * `x` is the left edge of a shop window 48 wide. The awnings stick out by 3 on both sides, so the
 * inner ones end at 119 and start at 201, which leaves 3 pixels beside the arcade, from 122 to
 * 198. Moving a shop or widening the arcade uses up that gap.
 */
const BOUTIQUES: [x: number, cloth: Ramp, sign: string, goods: string[]][] = [
  [12, red, ICONS.shoe, [ITEMS.clothing, ICONS.shoe]],
  [68, teal, ICONS.game, [ICONS.television, ICONS.game]],
  [204, purple, ICONS.gift, [ITEMS.collectible, ICONS.gift]],
  [260, green, ITEMS.vegetable, [ITEMS.tomato, ITEMS.vegetable]],
]

const SHOPPING_BAG = `
  wood bow 2 11,12 11,5 16,3.6 21,5 21,12
  pink poly 5,10 27,10 29,29 3,29
  white=4 blob =16,17! 13.6,15 10.6,16.6 11,20 16,25!
  pink=5 box 6 11 19 1
  wood=1 dots 11,12 20,12
`

/** A vault of glass over the mall's middle aisle; its front is a great round window. */
function arcade(c: Canvas, x: number, w: number): void {
  c.shift(x + w, 14, 6, 46, -1)
  c.stamp(x, 1, w, 176, (b) => {
    // The white bars are tested before the glass, so they run unbroken through its bands of light.
    // They are two pixels thick, repeat every 12 and turn darker in the last 16 columns.
    b.round(0, 0, w, 120, 30, (i, j) => {
      if (j % 12 === 11 || j % 12 === 10 || i % 12 === 1 || i % 12 === 2) return white(i < w - 16 ? 3.5 : 2)
      return glass(i < 14 ? 4 : i < 26 ? 5 : i < 50 ? 3 : 1.5)
    })
    // The front is a stack of rounded shapes, each set further in than the one before, so their
    // order makes the frame. They are 180 high and run past the foot of the canvas at 176; their
    // lower corners fall outside and the sides end straight.
    b.round(0, 43, w, 180, 36, orange(0.5))
    b.round(0, 44, w, 180, 36, orange(4.5))
    b.round(3, 47, w - 3, 180, 35, orange(3))
    b.round(7, 52, w - 14, 180, 30, orange(1))
    b.round(8, 54, w - 16, 180, 29, (i, j) => (j % 16 < 2 || (i - 6) % 16 < 2 ? cream(3) : blue(j < 80 ? 1.5 : 2)))
  })
  emblem(c, SHOPPING_BAG, x + w / 2 - 22, 64, 44)
  glassDoors(c, x + 12, 175, w - 24, 42, cream)
  ledge(c, x + 4, 122, w - 8, red, 8)
  // Small lights along the red ledge, 8 pixels apart. For the mall, with `x` 122 and `w` 76, they
  // stand from 131 to 187, eight in all.
  for (let i = x + 9; i < x + w - 8; i += 8) c.rect(i, 125, 3, 2, yellow(5))
}

export const mall: Prop = {
  w: 324,
  h: 178,
  shadow: 'beside',
  draw(c) {
    flatRoof(c, 2, 14, 316, 58, cream)
    sunPanels(c, 14, 24, 5)
    for (const x of [16, 40]) cooler(c, x, 45)
    skylight(c, 72, 47, 3)
    skylight(c, 212, 26, 4)
    cooler(c, 214, 45)
    for (const [x, cloth] of [
      [246, pink],
      [280, teal],
    ] as const)
      parasol(c, x, x > 250 ? 26 : 42, cloth)
    bush(c, 284, 64, 24, 'pink')
    wall(c, 4, 73, 312, 104, bricks(sand, 4))
    ledge(c, 3, 108, 314, orange)
    plinth(c, 4, 177, 312, 6)
    for (const [x, cloth, sign, goods] of BOUTIQUES) {
      signboard(c, x + 6, 80, 36, 24, cloth, white)
      emblem(c, sign, x + 13, 81, 22)
      display(c, x, 132, 48, 37, goods)
      awning(c, x - 3, 118, 54, 12, cloth)
    }
    // The arcade cuts through roof, wall and ledge, so it is painted over them. The lanterns at
    // 125 and 189 stand within its width and must come after it.
    arcade(c, 122, 76)
    for (const x of [125, 189]) lantern(c, x, 140)
  },
}
