/** Trees, gardens and what stands in streets, on the city map. */
import { chance } from '../places/materials'
import type { Canvas } from '../tools/canvas'
import { ramps, type Ramp, type RampName } from '../tools/palette'
import { crown, type Prop } from './kit'

const { wood, woodDark, woodPale, leaf, hedge, stone, steel, black, yellow, red, orange, white, cream } = ramps
const { glass, water, pink, blue, teal, plaza, green } = ramps

function trunk(c: Canvas, x: number, y: number, w: number, h: number): void {
  c.rect(x, y, w, h, wood(2.5))
  c.rect(x, y, 2, h, wood(4))
  c.rect(x + w - 2, y, 2, h, wood(1.5))
  c.rect(x - 2, y + h - 3, w + 4, 3, wood(2))
}

const broad = (leaves: RampName, salt: number, fruits?: RampName): Prop => ({
  w: 50,
  h: 62,
  draw(c) {
    trunk(c, 21, 40, 8, 21)
    c.shift(21, 42, 8, 5, -1)
    crown(c, 1, 1, 48, 48, ramps[leaves], salt)
    if (fruits)
      for (let i = 0; i < 12; i++) {
        const [x, y] = [6 + Math.floor(chance(i, salt, 1) * 36), 7 + Math.floor(chance(i, salt, 2) * 32)]
        if (!c.get(x, y) || !c.get(x + 3, y + 3)) continue
        c.rect(x, y, 4, 4, ramps[fruits](3))
        c.rect(x, y, 2, 2, ramps[fruits](5))
      }
  },
})

export const tree = broad('leaf', 1)
export const treeAutumn = broad('orange', 3)
export const fruit = broad('hedge', 5, 'red')

export const fruitSmall: Prop = {
  w: 38,
  h: 46,
  draw(c) {
    trunk(c, 16, 28, 6, 17)
    crown(c, 1, 1, 36, 34, hedge, 6)
    for (const [x, y] of [
      [8, 9],
      [18, 5],
      [26, 13],
      [12, 19],
      [22, 22],
    ] as const) {
      c.rect(x, y, 4, 4, yellow(3.5))
      c.rect(x, y, 2, 2, yellow(5))
    }
  },
}

/** Clipped into a ball by the city's gardeners. */
export const treeRound: Prop = {
  w: 44,
  h: 58,
  draw(c) {
    trunk(c, 19, 38, 6, 19)
    crown(c, 2, 1, 40, 41, hedge, 4, true)
  },
}

export const pine: Prop = {
  w: 44,
  h: 76,
  draw(c) {
    c.rect(18, 62, 8, 13, woodDark(3))
    c.rect(18, 62, 2, 13, woodDark(5))
    for (let k = 3; k >= 0; k--) {
      const [top, half, h] = [2 + k * 14, 10 + k * 3.6, 24]
      for (let j = 0; j < h; j++) {
        const reach = Math.round((half * (j + 2)) / h + (j % 4 === 3 ? 1 : 0))
        for (let i = -reach; i <= reach; i++) {
          const lit = -i / half - (j / h) * 0.8 + (chance((i + 40) >> 2, j >> 1, 8 + k) - 0.5) * 0.8
          c.dot(22 + i, top + j, leaf(j > h - 3 ? 1 : lit > 0.35 ? 4.5 : lit > -0.25 ? 3.5 : lit > -0.9 ? 2.5 : 1.5))
        }
      }
    }
  },
}

export const rock: Prop = {
  w: 40,
  h: 28,
  draw(c) {
    c.round(1, 7, 38, 20, 7, stone(2))
    c.round(2, 4, 30, 19, 7, stone(3.5))
    c.round(6, 2, 18, 10, 4, stone(5))
    c.line(24, 12, 29, 20, stone(1.5))
    c.line(25, 12, 30, 20, stone(1.5))
    c.rect(4, 23, 9, 3, hedge(3.5))
  },
}

export const lily: Prop = {
  w: 26,
  h: 16,
  draw(c) {
    c.oval(1, 4, 24, 11, hedge(2.5))
    c.oval(2, 4, 20, 8, hedge(4))
    c.slant(4, 6, [11, 15], [12, 13], water(2))
    c.stamp(12, 2, 8, 6, (b) => {
      b.slant(0, 6, [0, 8], [2, 6], pink(4))
      b.rect(1, 0, 2, 2, white(4))
      b.rect(3, 1, 2, 3, yellow(4.5))
    })
  },
}

export const crop: Prop = {
  w: 14,
  h: 16,
  draw(c) {
    c.oval(1, 5, 12, 10, green(2.5))
    c.oval(2, 3, 10, 9, green(4))
    c.rect(4, 4, 4, 3, green(5))
    c.rect(6, 7, 2, 6, green(5))
  },
}

export const carrot: Prop = {
  w: 14,
  h: 16,
  draw(c) {
    for (const [x, y] of [
      [3, 3],
      [6, 1],
      [9, 3],
    ] as const) {
      c.rect(x, y, 2, 9, leaf(3.5))
      c.rect(x - 1, y + 1, 1, 3, leaf(4.5))
    }
    c.round(3, 10, 8, 5, 2, orange(3.5))
    c.rect(4, 10, 3, 2, orange(5))
  },
}

// ---- in the streets -----------------------------------------------------------------------------------------

export const lamp: Prop = {
  w: 22,
  h: 78,
  draw(c) {
    c.rect(9, 20, 4, 52, black(3.5))
    c.rect(9, 20, 2, 52, black(5))
    c.round(6, 68, 10, 9, 2, black(3.5))
    c.slant(8, 14, [3, 19], [7, 15], yellow(4.5))
    c.slant(9, 11, [5, 9], [8, 10], white(5))
    c.rect(2, 6, 18, 3, black(4))
    c.slant(1, 5, [9, 13], [4, 18], black(3))
    c.rect(6, 21, 10, 3, black(4))
  },
}

export const bench: Prop = {
  w: 50,
  h: 32,
  draw(c) {
    for (const x of [5, 41]) c.rect(x, 4, 4, 27, black(3.5))
    for (const [y, tone] of [
      [2, 4],
      [8, 3.5],
      [16, 4],
      [20, 3.5],
    ] as const) {
      c.rect(2, y, 46, 4, wood(tone))
      c.rect(2, y, 46, 1, wood(5))
      c.rect(2, y + 4, 46, 1, wood(1.5))
    }
  },
}

const car = (r: Ramp): Prop => ({
  w: 74,
  h: 44,
  draw(c) {
    c.slant(2, 18, [22, 52], [14, 60], r(3.5))
    c.rect(23, 2, 28, 2, r(5))
    c.slant(6, 12, [23, 35], [18, 35], glass(3.5))
    c.slant(6, 12, [39, 51], [39, 57], glass(3.5))
    c.slant(7, 10, [30, 33], [24, 27], glass(5))
    c.slant(7, 10, [46, 49], [42, 45], glass(5))
    c.round(1, 18, 72, 19, 5, r(3))
    c.round(1, 18, 72, 8, 4, r(4))
    c.rect(4, 19, 64, 1, r(5))
    c.rect(36, 20, 2, 14, r(2))
    c.rect(2, 32, 70, 4, r(2))
    c.rect(68, 23, 5, 5, yellow(5))
    c.rect(1, 23, 3, 5, ramps.red(3))
    c.rect(29, 24, 5, 2, steel(4))
    for (const x of [10, 50])
      c.stamp(x, 27, 15, 15, (b) => {
        b.oval(0, 0, 15, 15, black(2.5))
        b.oval(4, 4, 7, 7, steel(4.5))
        b.rect(6, 6, 3, 3, steel(2))
      })
  },
})
export const carBlue = car(blue)
export const carRed = car(red)

export const scarecrow: Prop = {
  w: 48,
  h: 62,
  draw(c) {
    c.rect(22, 22, 4, 39, wood(3))
    c.rect(3, 26, 42, 4, wood(3.5))
    c.rect(3, 26, 42, 1, wood(5))
    c.stamp(8, 24, 32, 24, (b) => {
      b.rect(0, 0, 32, 8, teal(3.5))
      b.rect(7, 0, 18, 22, teal(3.5))
      b.rect(7, 0, 3, 22, teal(4.5))
      b.rect(14, 12, 7, 6, red(3.5))
      b.rect(7, 20, 18, 2, woodPale(3))
    })
    for (const x of [4, 39]) for (let i = 0; i < 5; i += 2) c.rect(x + i, 30 - (i % 4), 2, 6, yellow(4))
    c.stamp(16, 10, 16, 15, (b) => {
      b.round(0, 0, 16, 15, 4, cream(3.5))
      b.rect(4, 6, 2, 3, black(1))
      b.rect(10, 6, 2, 3, black(1))
      b.rect(5, 11, 7, 1, woodDark(1.5))
      b.rect(7, 9, 2, 2, orange(3))
    })
    c.stamp(10, 1, 28, 13, (b) => {
      b.round(7, 0, 14, 10, 4, yellow(3.5))
      b.oval(0, 7, 28, 6, yellow(4))
      b.rect(7, 6, 14, 2, red(3))
    })
    // The one it should frighten.
    c.stamp(37, 18, 9, 8, (b) => {
      b.oval(0, 2, 7, 6, black(2.5))
      b.rect(5, 0, 4, 4, black(2.5))
      b.rect(7, 1, 1, 1, white(4))
    })
  },
}

export const well: Prop = {
  w: 48,
  h: 58,
  draw(c) {
    for (const x of [6, 38]) c.lit(x, 16, 4, 26, wood, 3)
    c.slant(2, 16, [10, 38], [1, 47], (_, y) => (y % 5 === 4 ? red(1.5) : red(y % 5 === 0 ? 4.5 : 3.5)))
    c.rect(10, 24, 28, 3, woodPale(3.5))
    c.rect(23, 27, 2, 9, cream(3))
    c.stamp(19, 34, 10, 8, (b) => {
      b.rect(0, 0, 10, 8, steel(3.5))
      b.rect(0, 0, 10, 2, steel(5))
    })
    c.oval(3, 34, 42, 14, stone(4.5))
    c.oval(8, 37, 32, 8, water(1))
    c.stamp(19, 32, 10, 9, (b) => {
      b.slant(0, 9, [0, 10], [1, 9], steel(3.5))
      b.rect(0, 0, 10, 2, steel(5))
    })
    c.rect(3, 42, 42, 12, stone(3))
    c.oval(3, 46, 42, 11, stone(3))
    for (const [x, y] of [
      [6, 46],
      [16, 49],
      [27, 48],
      [36, 46],
      [11, 52],
      [31, 53],
    ] as const) {
      c.rect(x, y, 7, 3, stone(4))
      c.rect(x, y + 3, 7, 1, stone(1.5))
    }
  },
}

/** Large slabs, seen from above; the map lays them side by side without a seam. */
export const paving: Prop = {
  w: 32,
  h: 32,
  bare: true,
  draw(c) {
    for (const [x, y, w, tone] of [
      [0, 0, 20, 3.5],
      [20, 0, 12, 4],
      [0, 16, 12, 4],
      [12, 16, 20, 3.5],
    ] as const) {
      c.rect(x, y, w, 16, plaza(tone))
      c.rect(x, y + 15, w, 1, plaza(3))
      c.rect(x + w - 1, y, 1, 16, plaza(3))
    }
    for (const [x, y] of [
      [5, 6],
      [26, 22],
    ] as const)
      c.rect(x, y, 2, 1, plaza(3))
  },
}
