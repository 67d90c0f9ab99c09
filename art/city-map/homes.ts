/** Where people live, on the city map: villas, cabins, the farm and whatever children build. */
import { boards, render } from '../places/materials'
import { foliage } from '../places/pieces/parts'
import { ramps } from '../tools/palette'
import { bush, chimney, door, gable, pane, plinth, roof, type Prop } from './kit'

const {
  cream,
  white,
  wood,
  woodPale,
  woodDark,
  stone,
  red,
  teal,
  navy,
  yellow,
  orange,
  plasterBlue,
  leaf,
  soil,
  green,
  steel,
} = ramps

export const villa: Prop = {
  w: 198,
  h: 180,
  draw(c) {
    chimney(c, 146, 6, 40)
    roof(c, 4, 16, 190, 58, ramps.roof, 26)
    c.rect(12, 74, 174, 105, render(cream, 3))
    c.rect(12, 74, 174, 4, cream(2))
    for (const x of [24, 52, 130, 158]) {
      pane(c, x, 84, { flowers: 'red' })
      if (x !== 52 && x !== 130) pane(c, x, 132, { h: 24, shutters: 'teal' })
    }
    pane(c, 52, 132, { h: 24, lit: true })
    pane(c, 130, 132, { h: 24 })
    // The middle stands forward, under a gable of its own.
    c.rect(74, 62, 50, 117, render(cream, 3.5))
    c.rect(122, 62, 2, 117, cream(2))
    gable(c, 68, 34, 62, 34, render(cream, 4))
    c.stamp(91, 50, 16, 14, (b) => {
      b.round(0, 0, 16, 14, 7, cream(4.5))
      b.round(2, 2, 12, 12, 5, yellow(4.5))
      b.rect(7, 2, 2, 12, cream(4.5))
    })
    pane(c, 84, 80, { w: 30, h: 24 })
    c.stamp(76, 116, 46, 8, (b) => {
      b.lit(0, 0, 46, 8, stone, 4)
      b.rect(0, 6, 46, 2, stone(2))
    })
    door(c, 88, 172, 22, 40, red, white)
    for (const x of [78, 115]) {
      c.lit(x, 124, 6, 50, white, 4)
      c.rect(x - 1, 170, 8, 4, white(3))
    }
    c.rect(70, 172, 58, 7, stone(4.5))
    c.rect(70, 176, 58, 3, stone(2.5))
    plinth(c, 12, 179, 58)
    plinth(c, 128, 179, 58)
    for (const [x, w] of [
      [12, 26],
      [40, 22],
      [136, 24],
      [162, 26],
    ] as const)
      bush(c, x, 179, w, 'pink')
  },
}

export const villaBlue: Prop = {
  w: 198,
  h: 180,
  draw(c) {
    chimney(c, 34, 4, 44, stone)
    roof(c, 4, 18, 140, 54, navy, 20)
    c.rect(12, 72, 124, 107, (_, y) => {
      const at = y % 8
      return plasterBlue(at === 7 ? 1.5 : at === 0 ? 4.5 : 3.5)
    })
    c.rect(12, 72, 124, 4, plasterBlue(1.5))
    gable(c, 12, 30, 58, 42, boards(plasterBlue, 3.5))
    pane(c, 33, 52, { w: 16, h: 18, trim: white, lit: true })
    for (const x of [24, 50]) pane(c, x, 86, { trim: white, flowers: 'yellow' })
    for (const x of [86, 112]) pane(c, x, 86, { trim: white, shutters: 'navy' })
    door(c, 30, 174, 22, 40, yellow, white)
    pane(c, 84, 132, { w: 40, h: 26, trim: white, flowers: 'pink' })
    plinth(c, 62, 179, 74)
    // The garage, with its door never quite shut.
    roof(c, 134, 88, 62, 26, navy, 8)
    c.rect(140, 114, 52, 65, plasterBlue(3))
    c.rect(140, 114, 52, 4, plasterBlue(1.5))
    c.lit(145, 126, 42, 53, white, 4)
    for (let y = 136; y < 170; y += 10) c.rect(146, y, 40, 2, white(2))
    c.rect(147, 172, 38, 7, ramps.black(2))
    for (const [x, w] of [
      [10, 20],
      [64, 24],
      [112, 26],
    ] as const)
      bush(c, x, 179, w)
  },
}

export const villaBrown: Prop = {
  w: 170,
  h: 188,
  draw(c) {
    chimney(c, 128, 10, 40)
    roof(c, 4, 22, 162, 66, ramps.roof, 18)
    c.rect(12, 88, 146, 99, render(cream, 3.5))
    // Beams, as straight as the carpenter could make them.
    const beam = (x: number, y: number, w: number, h: number) => {
      c.rect(x, y, w, h, woodDark(3))
      c.rect(x, y, w > h ? w : 1, w > h ? 1 : h, woodDark(5))
    }
    for (const y of [88, 130, 180]) beam(12, y, 146, 6)
    for (const x of [12, 62, 104, 152]) beam(x, 88, 6, 96)
    for (const [x0, x1] of [
      [18, 61],
      [151, 110],
    ] as const)
      for (let i = 0; i < 36; i++) c.rect(Math.round(x0 + ((x1 - x0) * i) / 36), 166 - i, 5, 2, woodDark(3))
    gable(c, 48, 34, 74, 56, render(cream, 4))
    beam(72, 62, 26, 5)
    pane(c, 76, 68, { w: 18, h: 18, lit: true })
    for (const x of [24, 42, 116, 134]) pane(c, x, 98, { w: 14, h: 22, flowers: x < 80 ? 'red' : undefined })
    pane(c, 76, 98, { w: 18, h: 24, flowers: 'red' })
    door(c, 72, 184, 24, 42, teal, woodDark)
    pane(c, 28, 142, { w: 20, h: 24 })
    pane(c, 122, 142, { w: 20, h: 24, lit: true })
    bush(c, 12, 187, 26, 'yellow')
    bush(c, 38, 187, 22)
    bush(c, 112, 187, 22)
    bush(c, 134, 187, 26, 'yellow')
  },
}

export const cabin: Prop = {
  w: 118,
  h: 104,
  draw(c) {
    chimney(c, 84, 4, 34, stone)
    roof(c, 2, 14, 114, 42, ramps.hedge, 14)
    for (let y = 56; y < 100; y += 8) {
      c.rect(10, y, 98, 8, wood(3))
      c.rect(10, y, 98, 2, wood(4.5))
      c.rect(10, y + 6, 98, 2, wood(1.5))
      for (const x of [6, 106])
        c.stamp(x, y, 7, 7, (b) => {
          b.oval(0, 0, 7, 7, woodPale(3.5))
          b.rect(2, 3, 3, 1, woodPale(1.5))
        })
    }
    c.rect(10, 56, 98, 3, wood(1))
    door(c, 48, 100, 20, 34, red, woodPale)
    pane(c, 22, 68, { trim: woodPale, lit: true })
    pane(c, 82, 68, { trim: woodPale })
    for (let i = 0; i < 6; i++)
      c.stamp(78 + (i % 3) * 8 + (i > 2 ? 4 : 0), i > 2 ? 89 : 95, 7, 7, (b) => b.oval(0, 0, 7, 7, woodPale(4)))
  },
}

export const farmhouse: Prop = {
  w: 172,
  h: 150,
  draw(c) {
    // A barn with a hay door, and the house that grew onto it.
    c.rect(6, 62, 84, 87, boards(red, 3, 8))
    for (const [y, h, top, low] of [
      [14, 18, 16, 32],
      [32, 30, 32, 42],
    ] as const)
      for (let i = 0; i < h; i++) {
        const reach = Math.round(top + ((low - top) * i) / h)
        c.rect(48 - reach, y + i, 2 * reach, 1, boards(red, 3, 8))
        c.rect(48 - reach - 4, y + i, 6, 1, white(4.5))
        c.rect(48 + reach - 2, y + i, 6, 1, white(3))
      }
    c.rect(30, 11, 36, 5, white(4.5))
    c.lit(36, 34, 24, 26, white, 4)
    c.rect(39, 37, 18, 20, woodDark(1.5))
    c.stamp(40, 47, 16, 10, (b) => {
      b.round(0, 0, 16, 10, 2, yellow(4))
      for (let i = 1; i < 15; i += 3) b.rect(i, 2, 1, 7, yellow(2.5))
    })
    c.lit(20, 84, 56, 65, white, 4)
    c.rect(24, 88, 48, 61, red(2.5))
    for (const x of [24, 48]) {
      c.rect(x, 88, 24, 4, white(4))
      c.rect(x, 116, 24, 3, white(4))
      c.rect(x === 24 ? 46 : 48, 88, 2, 61, white(4))
      for (let i = 0; i < 24; i++) {
        c.rect(x + i, 92 + i, 2, 3, white(3.5))
        c.rect(x + i, 119 + i, 2, 3, white(3.5))
      }
    }
    chimney(c, 136, 28, 34)
    roof(c, 84, 42, 86, 42, ramps.hedge, 12)
    c.rect(90, 84, 74, 65, render(cream, 3.5))
    c.rect(90, 84, 74, 4, cream(2))
    door(c, 98, 144, 20, 36, ramps.green, white)
    pane(c, 132, 104, { w: 20, h: 22, flowers: 'red', lit: true })
    plinth(c, 122, 149, 42)
    c.stamp(142, 132, 14, 17, (b) => {
      b.round(0, 0, 14, 17, 3, steel(4))
      b.rect(2, 1, 2, 14, steel(5))
      b.rect(0, 4, 14, 2, steel(2))
    })
  },
}
export const shed: Prop = {
  w: 102,
  h: 92,
  draw(c) {
    roof(c, 2, 4, 98, 34, woodDark, 8)
    c.rect(8, 38, 86, 53, boards(woodPale, 3, 9))
    c.rect(8, 38, 86, 4, woodPale(1.5))
    c.rect(16, 50, 34, 41, woodDark(1))
    // Hay to the ceiling, a fork in it.
    c.stamp(18, 58, 30, 32, (b) => {
      b.round(0, 0, 30, 32, 8, yellow(3.5))
      b.round(2, 1, 18, 12, 6, yellow(4.5))
      for (const [x, y] of [
        [5, 12],
        [14, 8],
        [22, 15],
        [8, 22],
        [18, 24],
        [25, 26],
      ] as const)
        b.rect(x, y, 5, 1, yellow(2))
    })
    c.line(42, 46, 34, 70, wood(4))
    c.line(43, 46, 35, 70, wood(2))
    pane(c, 62, 52, { trim: wood })
    c.stamp(60, 76, 12, 14, (b) => {
      b.rect(0, 0, 12, 14, teal(3.5))
      b.rect(0, 0, 12, 3, teal(5))
      b.rect(2, 5, 8, 4, cream(4))
    })
    c.stamp(76, 72, 14, 18, (b) => {
      b.round(0, 0, 14, 18, 3, wood(3))
      for (const y of [4, 12]) b.rect(0, y, 14, 2, steel(3))
      b.rect(2, 0, 2, 18, wood(4.5))
    })
  },
}

export const treehouse: Prop = {
  w: 134,
  h: 166,
  draw(c) {
    foliage(c, 4, 2, 126, 96, leaf, 5, 6)
    c.rect(54, 70, 26, 95, wood(2.5))
    c.rect(56, 70, 5, 95, wood(4))
    c.rect(72, 70, 8, 95, wood(1.5))
    c.slant(150, 15, [52, 82], [42, 92], wood(2.5))
    for (const [x0, x1, y] of [
      [56, 26, 104],
      [78, 110, 102],
    ] as const)
      for (let i = 0; i < 20; i++) c.rect(Math.round(x0 + ((x1 - x0) * i) / 20), y - i, 6, 5, wood(2))
    // A house of what was left over, a rope for going down in a hurry.
    c.stamp(28, 34, 78, 52, (b) => {
      b.rect(4, 14, 70, 34, boards(woodPale, 3.5, 9))
      b.slant(0, 18, [14, 64], [0, 78], (_, y) => (y % 6 === 5 ? red(1.5) : red(y % 6 === 0 ? 4.5 : 3.5)))
      b.rect(4, 18, 70, 3, woodPale(1.5))
      pane(b, 12, 26, { w: 18, h: 16, trim: wood, lit: true })
      b.lit(46, 24, 18, 24, wood, 3.5)
      b.rect(58, 36, 2, 3, yellow(5))
      b.rect(0, 46, 78, 6, wood(3.5))
      b.rect(0, 46, 78, 2, wood(5))
    })
    for (const x of [84, 96]) {
      c.rect(x, 84, 3, 80, woodPale(3))
      c.rect(x, 84, 1, 80, woodPale(5))
    }
    for (let y = 92; y < 160; y += 9) {
      c.rect(87, y, 9, 3, woodPale(4))
      c.rect(87, y + 2, 9, 1, woodPale(1.5))
    }
    c.rect(38, 86, 2, 44, cream(3))
    c.stamp(32, 128, 14, 14, (b) => {
      b.oval(0, 0, 14, 14, ramps.black(3))
      b.oval(4, 4, 6, 6, ramps.grass(3))
    })
    foliage(c, 2, 58, 34, 30, leaf, 5, 3)
    foliage(c, 98, 54, 34, 32, leaf, 5, 4)
  },
}

export const tent: Prop = {
  w: 80,
  h: 60,
  draw(c) {
    c.slant(4, 54, [44, 52], [20, 78], orange(2.5))
    c.slant(4, 54, [38, 46], [3, 58], orange(3.5))
    c.slant(4, 54, [38, 41], [3, 8], orange(5))
    for (const y of [18, 36]) c.slant(y, 3, [39 - y * 0.6, 46 + y * 0.22], [38 - y * 0.65, 46.6 + y * 0.22], cream(4))
    c.slant(18, 40, [40, 42], [22, 44], woodDark(1.5))
    c.slant(18, 40, [42, 43], [40, 46], orange(4.5))
    c.slant(18, 40, [40, 41], [20, 24], orange(4.5))
    c.stamp(26, 46, 12, 10, (b) => {
      b.round(0, 0, 12, 10, 3, soil(3))
      b.rect(3, 2, 6, 2, green(4))
    })
  },
}
